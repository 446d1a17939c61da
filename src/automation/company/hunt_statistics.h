#pragma once

#include <cstdint>
#include <set>
#include <string>
#include <vector>

#include "automation/hunt/hunt_permit.h"
#include "engine/core/event.h"

namespace engine {
class Clocks;
}
namespace features {
class OwnCharacterSource;
}
namespace gamedata {
class GameDataContext;
}
namespace net {
class GameSession;
struct ActionRecord;
}  // namespace net

namespace automation {

class ActionWatch;
class AutoHuntEngine;
class HuntRights;
class HuntSettings;

// What a hunt has brought. Below 0: nobody can say yet.
struct HuntStatisticsView {
  std::string TargetName;
  std::uint32_t TargetId = 0;
  bool Shown = false;
  std::string RunTime;
  bool Running = false;
  double ExperienceAnHour = -1;
  std::int32_t Kills = -1;
  double HoursToLevel = -1;
  std::int32_t KillsToLevel = -1, KillsAnHour = -1;
  bool Premium = false, Paused = false;
  std::int32_t Deaths = -1, Items = -1;
};

// Counts what a hunt brings, from its start on, wherever it leads. Owned by the app; main thread
// only.
class HuntStatistics {
 public:
  static constexpr bool RunsInBackground = true;

  struct Services {
    AutoHuntCallbacks& App;
    const AutoHuntEngine& Hunt;
    const HuntSettings& Settings;
    const HuntRights& Rights;
    ActionWatch& Actions;
    features::OwnCharacterSource& Own;
    const gamedata::GameDataContext& Data;
    const engine::Clocks& Time;
  };
  explicit HuntStatistics(const Services& services);

  const HuntStatisticsView& View() const { return view_; }  // a new one each second

  void OnSession(net::GameSession& session);
  void OnOtherCharacter();
  void Tick(double now);

 private:
  void Count(const net::ActionRecord& action);
  void Begin();
  void Tell();

  Services services_;
  HuntPermit permit_;
  engine::Subscription seen_;
  std::vector<engine::Subscription> heard_;
  HuntStatisticsView view_;
  bool on_ = false, ran_ = false, wasDead_ = false;
  double now_ = 0, told_ = 0, seconds_ = 0;  // of hunting
  std::int64_t learnt_ = 0, lastGain_ = 0;
  int kills_ = 0, deaths_ = 0, items_ = 0;
  std::set<std::uint32_t> ended_;  // by his blows, and nothing was learned of it yet
};

}  // namespace automation
