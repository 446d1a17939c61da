#pragma once

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "combat/effects/skill_effect_rows.h"
#include "combat/looks/stall_watch.h"
#include "engine/core/geometry.h"
#include "engine/core/handle.h"
#include "world/entities/attachments.h"

namespace engine {
class Object;
}
namespace world {
class BodyModel;
}

namespace combat {

class RowPlayer;

// The effects and models of one set on somebody, for as long as it lasts, and what it shows when it
// ends.
class SetOnBody final : public world::Attachment {
 public:
  using Rows = std::span<const SkillEffectSetRow>;
  struct Look {
    std::string Name;           // for the log
    std::function<Rows()> Ask;  // again, since the game data may have been read anew
    bool ByOthers = false;      // it was somebody else who has given it
  };
  SetOnBody(const RowPlayer& player, StallWatch& watch, Look look, world::Figure& on);
  ~SetOnBody() override;

  bool ShowsAnything() const { return !shown_.empty() || !models_.empty(); }

  void Follow(world::Figure& of) override;
  void End(world::Figure& of) override;
  void Leave() override;

 private:
  struct Shown {
    engine::Handle<engine::Object> Effect;
    bool WhileHeMoves = false;
    StallWatch::Progress Progress = {};
  };
  struct Hung {
    std::unique_ptr<world::BodyModel> Model;  // wings and the like
    StallWatch::Progress Progress = {};
  };
  void Show(world::Figure& on);
  void Hang(const SkillEffectSetRow& row, const world::BodyModel& body);
  void FollowSteps(const world::Figure& of);
  bool IsToBeMadeAnew(double now);

  const RowPlayer& player_;
  StallWatch& watch_;
  Look look_;
  std::vector<Shown> shown_;
  std::vector<Hung> models_;
  engine::Vec3 place_{0};
  bool moves_ = true;
  StallWatch::Rhythm rhythm_;
};

}  // namespace combat
