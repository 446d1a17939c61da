#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "hud/panels/messages/notices_panel.h"
#include "hud/panels/messages/system_log_panel.h"

namespace gamedata {
class GameDataContext;
}
namespace hud {
class GameHud;
}
namespace net {
class GameSession;
struct EventPhase;
struct Punished;
}  // namespace net

namespace features {

// What the game tells the player: lines of the system log, large notices, and the words for what
// the server says in codes. Owned by the app; main thread only.
class GameMessages {
 public:
  using Values = std::initializer_list<std::string>;
  GameMessages(const gamedata::GameDataContext& data, hud::HudKit& kit);

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud);

  void AddSystemLogLine(std::string text, int kind = 0);
  // Whatever goes on by itself says so in an ink of its own, and in the log.
  void AutoHuntSay(const std::string& text, engine::Color ink);
  void AddNoticeLine(std::string text);  // as a warning
  void Tell(const std::string& text);    // both

  // The same by the key of a text; one that the game doesn't have says nothing.
  std::string TextOf(std::string_view key, Values values = {}) const;

  void ShowPunishmentNotice(const net::Punished& notice);
  void ShowGameMessage(std::uint8_t category, std::uint16_t code, Values values = {});
  // Why something was refused; empty: that is never said.
  std::string ReasonOf(std::uint8_t category, std::uint16_t code, Values values = {}) const;
  // Of a code without a category; empty: unknown.
  std::string ServerTextOf(std::uint16_t code, const std::string& argument = {}) const;

 private:
  void ShowEventStartEnd(const net::EventPhase& event);

  const gamedata::GameDataContext& data_;
  hud::SystemLogPanel log_;
  hud::NoticesPanel notices_;
  std::vector<engine::Subscription> heard_;
};

}  // namespace features
