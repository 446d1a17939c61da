#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/handle.h"
#include "engine/graphics/render_target.h"
#include "net/records/spawn_record.h"
#include "world/body/body_model.h"

namespace engine {
class Camera;
}

namespace hud {

// The living face of a character: a second body far below the world, in a light of its own. Whoever
// shows it owns it; main thread only.
class Portrait {
 public:
  static constexpr int Side = 128, Layer = 30;
  static constexpr double Every = 1.0 / 15;  // seconds between two pictures

  explicit Portrait(world::ModelStore& models) : models_(models) {}
  ~Portrait();

  bool IsDue(double now) const { return !drawnAt_ || now - *drawnAt_ >= Every; }
  // As others see him. The body stays as long as he looks the same.
  void BuildPortraitScene(const net::SpawnRecord& look);
  void Release();
  // A new picture when it is time for one; call it only while somebody sees it.
  void Render(double now);
  engine::Handle<engine::Texture> PortraitTexture() const;  // none until the first one
  int Renders() const { return renders_; }

 private:
  void MakeCamera();
  void Aim() const;

  world::ModelStore& models_;
  std::unique_ptr<world::BodyModel> body_;
  std::unique_ptr<engine::RenderTarget> picture_;
  engine::Handle<engine::Camera> camera_;
  std::vector<std::string> shown_;            // of what his look consists
  std::vector<std::uint32_t> known_, asked_;  // the same in numbers: all that may change it
  std::uint32_t shownBody_ = 0;
  std::optional<double> drawnAt_;
  int renders_ = 0;
};

}  // namespace hud
