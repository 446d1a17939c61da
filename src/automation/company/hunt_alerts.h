#pragma once

#include <array>
#include <cstdint>
#include <set>
#include <string>
#include <vector>

#include "automation/hunt/hunt_permit.h"
#include "engine/core/event.h"
#include "world/player/surroundings.h"

namespace engine {
class Clocks;
class PhoneLayer;
}  // namespace engine
namespace features {
class Chat;
class GameMessages;
class OwnCharacterSource;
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

class ActionWatch;
class AutoHuntEngine;
class HuntSettings;

// Tells the player what he should know, wherever he is: by a line and a sound, by his phone, or by
// ending the hunt. Works whenever it is on, also without a hunt. Owned by the app; main thread
// only.
class HuntAlerts {
 public:
  static constexpr bool RunsInBackground = true;

  enum class Kind : std::uint8_t { Unique, GameMaster, Attack, Whisper, FullBag, LowHealth };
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
    ActionWatch& Actions;
    features::Chat& Talks;
    features::GameMessages& Messages;
    features::OwnCharacterSource& Own;
    render::SoundPlayer& Sounds;
    engine::PhoneLayer& Phone;
    const gamedata::GameDataContext& Data;
    const engine::Clocks& Time;
  };
  explicit HuntAlerts(const Services& services);

  void OnAlertUniqueNotice(const net::UniqueMonsterNotice& notice);
  void OnAlertChat(const net::ChatMessage& message);
  // `name`: of whom it is about; empty: of nobody. At most one of each kind in half a minute.
  void RaiseAutoHuntAlert(Kind kind, const std::string& name);

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void OnLeaveWorld() { around_ = {}; }
  void OnOtherCharacter();
  void Tick(double now);

 private:
  void HearAction(const net::ActionRecord& action);
  void LookForGameMasters();
  void LookAtHimself();
  void AskForNotices();

  Services services_;
  HuntPermit permit_;
  world::Surroundings around_;
  std::vector<engine::Subscription> heard_;
  std::array<double, Kinds> raised_;
  std::set<std::string> masters_;  // in view, and told
  bool on_ = false, wasFull_ = false, wasLow_ = false, asked_ = false;
  double looked_ = 0;
};

}  // namespace automation
