#pragma once

#include <functional>
#include <memory>
#include <span>
#include <vector>

#include "login/scene/figure.h"
#include "login/scene/stage_layout.h"

namespace engine {
class Camera;
}
namespace world {
class WorldTerrain;
}

namespace login {

struct StageCharacter {
  std::unique_ptr<world::BodyModel> Model;  // none: its place stays empty
  net::CharacterEntry Entry;
  engine::Vec3 Position{0};
  float Height = 18;  // for fingers
  float SlotYaw = 0;  // radians
  bool Woman = false;
  double PoseEndsAt = 0;  // 0: it holds its pose
};

// The account's characters, each in its gear at its place. Owned by the `LoginScene`.
class StageFigures {
 public:
  struct Look {
    float YawSign = -1;
    bool Wide = false;
    std::string Animation;  // a part of the name of what they do; empty: they stand
    int Plus = 0;           // of items that have none
  };
  explicit StageFigures(world::ModelStore& models) : models_(models) {}

  void Show(std::span<const net::CharacterEntry> entries, const world::WorldTerrain& world,
            const Look& look);
  void Clear() { all_.clear(); }
  std::span<const StageCharacter> All() const { return all_; }

  // Whether these stand there already. If so, they take the news: who is being deleted sits down.
  bool Same(std::span<const net::CharacterEntry> entries, double now);
  void Step(double now);
  // By a point from the upper left corner; -1: none.
  int At(const engine::Camera& camera, engine::Vec2 point) const;

 private:
  world::ModelStore& models_;
  std::vector<StageCharacter> all_;
};

}  // namespace login
