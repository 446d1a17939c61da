#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <utility>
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
}

namespace automation {

class AutoHuntEngine;
class HuntRights;
class HuntSettings;
class HuntSpoils;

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
    features::OwnCharacterSource& Own;
    const gamedata::GameDataContext& Data;
    const engine::Clocks& Time;
  };
  explicit HuntStatistics(const Services& services)
      : services_(services), permit_(services.App, HuntFeature::Statistics) {}

  void Join(HuntSpoils& spoils);  // which knows whose a kill was

  const HuntStatisticsView& View() const { return view_; }  // a new one each second

  std::int64_t ExperienceAKill = 0;  // that the last one of his own has brought
  // Has the last word when a hunt is staged.
  std::function<void(HuntStatisticsView&)> StagedView;

  void OnSession(net::GameSession& session);
  void OnOtherCharacter();
  void Tick(double now);

 private:
  void Begin();
  void NoticeLife();
  void Tell();
  void TellFigures();

  Services services_;
  HuntPermit permit_;
  engine::Subscription killed_, found_;
  std::vector<engine::Subscription> heard_;
  HuntStatisticsView view_;
  // Whether this hunt has figures, and whether they grow now.
  bool on_ = false, begun_ = false, ran_ = false, wasDead_ = false;
  double now_ = 0, told_ = 0, seconds_ = 0;  // of hunting
  std::int64_t learnt_ = 0;
  int kills_ = 0, deaths_ = 0, items_ = 0;
  std::uint32_t lastKill_ = 0;
  std::pair<std::uint32_t, std::int64_t> lastLesson_;  // by whom, and what it was worth
};

}  // namespace automation
