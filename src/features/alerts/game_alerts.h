#pragma once

#include <array>
#include <cstdint>
#include <set>
#include <string>
#include <vector>

#include "engine/core/callback.h"
#include "engine/core/event.h"
#include "features/alerts/unique_alert_selection.h"
#include "hud/windows/options/game_settings_page.h"
#include "world/player/surroundings.h"

namespace engine {
class Clocks;
class PhoneLayer;
class Preferences;
}  // namespace engine
namespace gamedata {
class GameDataContext;
}
namespace hud {
class GameHud;
}
namespace net {
struct ActionRecord;
struct UniqueMonsterNotice;
}  // namespace net
namespace options {
class OptionsStore;
}
namespace render {
class SoundPlayer;
}
namespace world {
struct ViewState;
}

namespace features {

class ActionWatch;
class NpcTalk;
class OwnCharacterSource;
class PeopleInView;
class UniqueNews;

// What the player wants to be called for, by his options: a sound, or a notice of his phone while
// another app is in front. Owned by the app; main thread only.
class GameAlerts {
 public:
  static constexpr bool RunsInBackground = true;

  struct Services {
    const gamedata::GameDataContext& Data;
    options::OptionsStore& Options;
    OwnCharacterSource& Own;
    const PeopleInView& People;
    UniqueNews& Uniques;
    ActionWatch& Actions;
    const NpcTalk& Talk;
    render::SoundPlayer& Sounds;
    engine::PhoneLayer& Phone;
    engine::Preferences& Stored;
    const world::ViewState& View;
    const engine::Clocks& Time;
  };
  explicit GameAlerts(const Services& services);

  enum class Kind : std::uint8_t { UniqueInRange, Attacked, UniqueSpawned, AttackedOnJob };

  engine::Callback<bool()> IsHunting;  // then the hunt says who is selected

  void OnHud(hud::GameHud& hud);
  void OnOtherCharacter() { struckAt_ = {LongAgo, LongAgo}; }
  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void OnLeaveWorld();
  void Tick(double now);

 private:
  static constexpr double LongAgo = -1e9;
  using Unique = hud::GameSettingsPage::Unique;

  UniqueAlertSelection& Selection();  // of whoever plays
  std::vector<Unique> KnownUniques();
  void Select(const Unique& unique);
  void OnUniqueSpawnedAlert(std::uint32_t refId);
  void CheckUniquesInRange();
  void KeepUniqueSelected() const;
  void CheckUnderAttackAlert(const net::ActionRecord& action);
  void RaiseGameSettingsAlert(Kind kind, const std::string& name);
  void AskForNotices();
  bool IsOn(Kind kind) const;
  std::string NameOf(std::uint32_t refId) const;

  Services services_;
  world::Surroundings around_;
  std::vector<engine::Subscription> heard_;
  UniqueAlertSelection selection_;
  std::set<std::uint32_t> seen_;  // uniques in view, by their ids
  double scanned_ = 0, kept_ = 0;
  // When he was last struck by a player, and by one in a job's suit.
  std::array<double, 2> struckAt_{LongAgo, LongAgo};
  bool asked_ = false;  // the phone, whether notices may show
};

}  // namespace features
