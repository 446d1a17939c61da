#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "net/records/own_character.h"

namespace engine {
class Preferences;
}
namespace net {
class GameSession;
}

namespace features {

class OwnCharacterSource;

// What the server keeps of the quick slots. It hears of changes once they rest; those that a lost
// connection has kept from it, after the next login, even if the app has ended meanwhile. Owned by
// `QuickSlots`; main thread only.
class SavedSlots {
 public:
  SavedSlots(const OwnCharacterSource& own, engine::Preferences& stored)
      : own_(own), stored_(stored) {}

  void OnSession(net::GameSession& session);
  void Changed();  // by the player
  void Tick(double now);

 private:
  using Bar = std::vector<net::QuickSlotRecord>;
  struct LeftBar {
    std::string Character;
    Bar Slots;
  };
  void HearState(const net::GameSession& session);
  void HearGiven(const std::string& character, const Bar& given);
  void Remember(const Bar& told);
  void Store();
  void ReadStored(const std::string& character);

  const OwnCharacterSource& own_;
  engine::Preferences& stored_;
  std::vector<Bar> told_;        // the server has one of these, unless he has played elsewhere
  std::optional<LeftBar> left_;  // as they were when the connection ended
  std::string changedOf_;        // whose slots the server hasn't been told of; empty: nobody's
  double saveAt_ = -1;           // real seconds
  std::vector<engine::Subscription> heard_;
};

}  // namespace features
