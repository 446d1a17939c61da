#pragma once

#include <vector>

#include "automation/hunt/hunt_permit.h"
#include "automation/hunt/hunt_records.h"
#include "engine/core/event.h"

namespace features {
class CharacterSheet;
class OwnCharacterSource;
}  // namespace features
namespace net {
class GameSession;
enum class RaisedStat : std::uint8_t;
}  // namespace net

namespace automation {

class HuntSettings;

// Which one the plan raises next: of a ratio the one that lags behind. None: neither.
std::optional<net::RaisedStat> NextStat(const MacroExtras::StatPart& plan, int strength,
                                        int intelligence);

// Spends the free points of a character by the player's plan, one after the other: nobody gives
// them back. Owned by the app; main thread only.
class StatPlan {
 public:
  static constexpr bool RunsInBackground = true;

  struct Services {
    AutoHuntCallbacks& App;
    const HuntSettings& Settings;
    features::OwnCharacterSource& Own;
    features::CharacterSheet& Sheet;
  };
  explicit StatPlan(const Services& services)
      : services_(services), permit_(services.App, HuntFeature::Stats) {}

  void OnSession(net::GameSession& session);
  void Tick(double now);

 private:
  Services services_;
  HuntPermit permit_;
  double now_ = 0;
  double asked_ = -1;  // below 0: no question is open
  double next_ = 0;
  std::vector<engine::Subscription> heard_;
};

}  // namespace automation
