#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/handle.h"
#include "net/records/characters.h"
#include "world/body/body_model.h"

namespace engine {
class Camera;
}
namespace gamedata {
class GameDataContext;
}
namespace devtools {

// Shows one object of the game data as a body that turns, before any world stands: what it is made
// of, what it wears, and all that it can do. On an object of its own.
class ModelViewer : public engine::Component {
 public:
  // `animation`: what it does at first: "stand", "run", "attack" or a part of a clip's name.
  ModelViewer(const gamedata::GameDataContext& data, world::ModelStore& models,
              std::string animation)
      : data_(data), models_(models), animation_(std::move(animation)) {}

  void DescribeModel(std::uint32_t refId, const std::vector<net::WornItem>& worn = {});
  void ReleaseViewerModel();
  bool Shows() const { return active_; }
  const world::BodyModel* Body() const { return body_.get(); }
  const std::string& Report() const { return report_; }
  engine::Vec2 Orbit() const { return {yaw_, pitch_}; }  // degrees

  std::function<void(bool shows)> OnChange;

  void OnFrame() override { RotateViewerByDrag(); }
  void OnGui(engine::Gui& gui) override;

 private:
  void RotateViewerByDrag();
  void PlaceCamera();
  void DrawAnimationPicker(engine::Gui& gui);
  void ChooseAnimation();
  int Wear(const std::vector<net::WornItem>& worn);
  std::string Describe(int worn, double seconds) const;

  const gamedata::GameDataContext& data_;
  world::ModelStore& models_;
  std::string animation_;
  std::unique_ptr<world::BodyModel> body_;
  engine::Handle<engine::Camera> camera_;
  bool active_ = false;
  std::vector<net::WornItem> gear_;
  bool tinted_ = false, faded_ = false, bare_ = false;
  std::string title_, report_;
  engine::Vec3 centre_{0};
  float radius_ = 1;
  float yaw_ = 0, pitch_ = 8;  // stay from one model to the next
};

}  // namespace devtools
