#pragma once

#include <cstdint>
#include <map>
#include <utility>
#include <vector>

#include "automation/hunt/hunt_permit.h"
#include "automation/hunt/hunt_records.h"
#include "engine/core/event.h"

namespace features {
class OwnCharacterSource;
class Practice;
class SkillInfo;
class SkillPause;
}  // namespace features
namespace gamedata {
class GameDataContext;
}
namespace net {
class GameSession;
struct Result;
}  // namespace net
namespace rules {
class Tables;
}

namespace automation {

class HuntSettings;

// Learns what the player has planned, in that order and level by level, as soon as the points are
// there. Owned by the app; main thread only.
class SkillPlan {
 public:
  static constexpr bool RunsInBackground = true;
  using Goal = MacroExtras::SkillUpPart::Goal;

  struct Services {
    AutoHuntCallbacks& App;
    const HuntSettings& Settings;
    const gamedata::GameDataContext& Data;
    const rules::Tables& Tables;
    features::OwnCharacterSource& Own;
    features::SkillInfo& Info;
    features::Practice& Practice;
    const features::SkillPause& Pause;
  };
  explicit SkillPlan(const Services& services)
      : services_(services), permit_(services.App, HuntFeature::SkillUp) {}

  void OnSession(net::GameSession& session);
  void OnOtherCharacter();
  void Tick(double now);

  int LevelOf(const Goal& goal) const;  // that he has; somebody must play

 private:
  enum class Can : std::uint8_t { Now, Later, NotYet };  // later: he saves the points for it
  Can Try(const Goal& goal, std::uint32_t& next) const;
  void Hear(const net::Result& answer);

  Services services_;
  HuntPermit permit_;
  double now_ = 0, next_ = 0;
  double asked_ = -1;                                       // below 0: no question is open
  Goal wish_;                                               // the last one
  std::map<std::pair<bool, std::uint32_t>, double> rests_;  // refused; until then
  std::vector<engine::Subscription> heard_;
};

}  // namespace automation
