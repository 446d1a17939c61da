#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "dice/player.h"
#include "engine/core/event.h"

namespace net {
class GameSession;
}

namespace dice {

// What has come of the deeds, by the realm's own words: a deed that was done may still have led
// nowhere. Each row is there from the beginning, so that a table shows what never happens.
class Accomplished {
 public:
  Accomplished();

  void Hear(net::GameSession& session);  // of a client that has just started
  void Look(Player& player);             // while he is in the world

  // How often; what windows he had open begins with `Window`.
  static constexpr std::string_view Window = "window ";
  // So does what he has asked the server for with `Request`.
  static constexpr std::string_view Request = "asks ";
  const std::map<std::string, int>& All() const { return all_; }
  // All that the game can ask for in the world: what never was is a feature that isn't played.
  static std::vector<std::string_view> EveryRequest();

 private:
  template <class Message, class Fits>
  void Count(net::GameSession& session, const char* what, Fits fits);

  std::map<std::string, int> all_;
  std::vector<engine::Subscription> heard_;
  std::string last_;                                     // who has entered last
  std::map<std::uint32_t, int> hunger_;                  // of each pet, when it was told last
  std::map<std::string, std::vector<std::size_t>> had_;  // by each character
};

}  // namespace dice
