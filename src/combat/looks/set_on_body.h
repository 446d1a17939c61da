#pragma once

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "combat/effects/skill_effect_rows.h"
#include "engine/core/geometry.h"
#include "engine/core/handle.h"
#include "world/entities/attachments.h"

namespace engine {
class Clocks;
class Object;
}  // namespace engine
namespace world {
class BodyModel;
}

namespace combat {

class RowPlayer;

// The effects and models of one set on somebody, for as long as it lasts, and what it shows when it
// ends. One whose effects have stopped though time goes on is made anew, and the log tells of it.
class SetOnBody final : public world::Attachment {
 public:
  using Rows = std::span<const SkillEffectSetRow>;
  struct Look {
    std::string Name;           // for the log
    std::function<Rows()> Ask;  // again, since the game data may have been read anew
    bool ByOthers = false;      // it was somebody else who has given it
  };
  SetOnBody(const RowPlayer& player, const engine::Clocks& time, Look look, world::Figure& on);
  ~SetOnBody() override;

  bool ShowsAnything() const { return !shown_.empty() || !models_.empty(); }

  void Follow(world::Figure& of) override;
  void End(world::Figure& of) override;
  void Leave() override { shown_.clear(); }

 private:
  struct Shown {
    engine::Handle<engine::Object> Effect;
    bool WhileHeMoves = false;
  };
  void Show(world::Figure& on);
  void Hang(const SkillEffectSetRow& row, const world::BodyModel& body);
  void FollowSteps(const world::Figure& of);
  void WatchForStalls(world::Figure& of);

  const RowPlayer& player_;
  const engine::Clocks& time_;
  Look look_;
  std::vector<Shown> shown_;
  std::vector<std::unique_ptr<world::BodyModel>> models_;  // wings and the like
  engine::Vec3 place_{0};
  bool moves_ = true;
  double nextLook_ = 0;  // game time
  int ticks_ = 0;        // of all effects, at the last look
  int stalledLooks_ = 0, madeAnew_ = 0;
};

}  // namespace combat
