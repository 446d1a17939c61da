#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>

#include "engine/core/handle.h"
#include "engine/graphics/render_target.h"
#include "net/records/items.h"
#include "world/body/body_model.h"

namespace engine {
class Camera;
}
namespace net {
struct SpawnRecord;
}

namespace hud {

// A character drawn apart from the world, in even light, into a picture of its own. Whoever shows
// it owns it; main thread only.
class BodyPreview {
 public:
  static constexpr int Width = 462, Height = 924, Layer = 30;
  static constexpr double Every = 1.0 / 15;  // seconds between two pictures

  // How much of it is seen, in world units. Two that are seen at once stand apart: 0 is the own
  // body, 1000 a pet, 2000 the own face.
  struct Frame {
    float Middle = 9.4f, Tall = 22;  // of a person 18 units high
    float Aside = 0;
    float Fills = 0;  // of any creature so much: its greatest measure; 0: as large as it is
  };
  BodyPreview(world::ModelStore& models, std::string name, const Frame& frame);
  BodyPreview(world::ModelStore& models, std::string name);
  ~BodyPreview();

  // Nothing changes when it wears that already. `worn` may hold the bag too.
  void Show(std::uint32_t body, std::span<const net::InventoryItem> worn,
            std::span<const net::InventoryItem> avatar);
  void Show(const net::SpawnRecord& player);  // as everybody sees him
  void Release();

  float Yaw = 0;  // degrees; 0 looks at who looks
  // Draws a new picture when it is time; only while somebody sees it.
  void Render(double now);
  engine::Handle<engine::Texture> Picture() const { return picture_.get(); }

 private:
  // Whether there is a new body to be dressed; the sum is over all that shows.
  bool Begin(std::uint32_t body, std::uint64_t sum);
  void Stand();
  void Dress(std::span<const net::InventoryItem> items, bool avatar);
  void MakeCamera();
  void ReleasePicture();

  world::ModelStore& models_;
  std::string name_;
  Frame frame_;
  std::unique_ptr<world::BodyModel> body_;
  std::unique_ptr<engine::RenderTarget> picture_;
  engine::Handle<engine::Camera> camera_;
  std::uint64_t shown_ = 0;  // a sum over body and clothes
  double drawnAt_ = -1;
};

}  // namespace hud
