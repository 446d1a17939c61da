#pragma once

#include <cstdint>
#include <string>

#include "automation/town/errand.h"
#include "engine/core/event.h"
#include "features/quests/quest_lines.h"

namespace features {
class OwnCharacterSource;
class QuestTalks;
}  // namespace features

namespace automation {

// Says to somebody of the town what a quest needs: line by line, as his pages allow it. Whoever
// sends him knows by the list of quests when that is enough. Part of the `AutoQuest`.
class QuestVisit {
 public:
  struct Services {
    Errand::Services Errand;
    const gamedata::GameDataContext& Data;
    features::OwnCharacterSource& Own;
    features::QuestTalks& Pages;
  };
  explicit QuestVisit(const Services& services);

  void Begin(std::uint32_t whom, features::QuestTalkKind kind, std::string_view quest, double now);
  Errand::State Step(double now);
  bool Runs() const { return errand_.Runs(); }
  void End() { errand_.End(); }
  void Greet(std::uint32_t whom);  // and leave the rest to the player

  void OnWorld(const world::Surroundings& around);
  void OnLeaveWorld();

 private:
  Errand::Deed Speak();

  Services services_;
  world::Surroundings around_;
  Errand errand_;
  engine::Subscription heard_;
  features::QuestTalkKind kind_ = features::QuestTalkKind::Accept;
  std::string quest_;    // its code
  bool chosen_ = false;  // its line: what follows is about it
  int asked_ = 0;        // in vain, one after the other
};

}  // namespace automation
