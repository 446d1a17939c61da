#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "automation/hunt/hunt_permit.h"
#include "automation/hunt/hunt_warning.h"
#include "engine/core/event.h"
#include "world/player/surroundings.h"

namespace engine {
class Clocks;
class PhoneLayer;
}  // namespace engine
namespace features {
class ActionWatch;
class Chat;
class GameMessages;
class OwnCharacterSource;
class PeopleInView;
class UniqueNews;
}  // namespace features
namespace gamedata {
class GameDataContext;
}
namespace net {
class GameSession;
struct ActionRecord;
struct ChatMessage;
struct UniqueMonsterNotice;
}  // namespace net
namespace render {
class SoundPlayer;
}

namespace automation {

class AutoHuntEngine;
class HuntSettings;
class PhoneBuzz;

// Tells the player what he should know, wherever he is: by a line and a sound, by his phone, or by
// ending the hunt. Works whenever it is on, also without a hunt. Owned by the app; main thread
// only.
class HuntAlerts {
 public:
  static constexpr bool RunsInBackground = true;

  using Kind = WarningKind;
  static constexpr std::size_t Kinds = 6;
  enum class Deed : std::uint8_t {
    Nothing,
    Line,
    Phone,
    StopsHunt
  };  // each also does the one before

  struct Services {
    AutoHuntCallbacks& App;
    AutoHuntEngine& Hunt;
    const HuntSettings& Settings;
    features::ActionWatch& Actions;
    features::Chat& Talks;
    features::UniqueNews& Uniques;
    features::PeopleInView& People;
    features::GameMessages& Messages;
    features::OwnCharacterSource& Own;
    render::SoundPlayer& Sounds;
    engine::PhoneLayer& Phone;
    PhoneBuzz& Buzz;
    const gamedata::GameDataContext& Data;
    const engine::Clocks& Time;
  };
  explicit HuntAlerts(const Services& services);

  void OnAlertUniqueNotice(const net::UniqueMonsterNotice& notice);
  void OnAlertChat(const net::ChatMessage& message);
  // `name`: of whom it is about; empty: of nobody. False: it is too soon after the last one of that
  // kind.
  bool RaiseAutoHuntAlert(Kind kind, const std::string& name);
  engine::Event<const HuntWarning&> Warned;

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void OnLeaveWorld() { around_ = {}; }
  void OnOtherCharacter();
  void Tick(double now);
  void Check() const;

 private:
  void HearAction(const net::ActionRecord& action);
  void Forget();
  void LookForGameMasters(double now);
  void LookIntoBag();
  void HeedHealth();
  void AskForNotices();

  Services services_;
  HuntPermit permit_;
  world::Surroundings around_;
  std::vector<engine::Subscription> heard_;
  engine::Subscription felt_;
  std::array<double, Kinds> raised_;
  std::map<std::string, double> masters_;  // that he knows of, and when they were last in view
  bool knowsOfBag_ = false, knowsOfHealth_ = false;
  bool on_ = false, asked_ = false;
  double looked_ = 0, began_ = 0;
  int count_ = 0;  // of warnings since then
  std::string last_;
};

}  // namespace automation
