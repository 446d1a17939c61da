#pragma once

#include <array>
#include <cstdint>
#include <set>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "gamedata/tables/row_table.h"

namespace gamedata {
class GameDataContext;
}
namespace hud {
class GameHud;
class HudKit;
}  // namespace hud
namespace net {
class GameSession;
struct OwnCharacterState;
}  // namespace net

namespace features {

class GameMessages;
class NpcTalk;
class OwnCharacterSource;

// Advice for what the player does for the first time, once for each character: which ones he has
// had the server knows. It waits beside the minimap until he reads it. Owned by the app; main
// thread only.
class EventGuides {
 public:
  static constexpr bool RunsInBackground = false;

  // What happened, by the numbers of the game's table, and what `value` is of it.
  enum Kind : int {
    Level = 1,
    Quest = 2,
    Somebody = 3,  // who is talked to; his row
    Thing = 4,     // its type
    Life = 5,      // as the server counts states
    Growth = 6,
    Group = 8,
    Step = 9,
  };
  enum Steps : std::uint32_t { Enters = 1, Walks = 2, WalksIn = 3, SeesWorld = 4, Plays = 5 };

  EventGuides(const gamedata::GameDataContext& data, OwnCharacterSource& own,
              GameMessages& messages, hud::HudKit& kit, const NpcTalk& talk)
      : data_(data), own_(own), messages_(messages), kit_(kit), talk_(talk) {}

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud);
  void Tick();
  void OnOtherCharacter();

  void TriggerEventGuide(int kind, std::uint32_t value, std::uint16_t region = 0);

 private:
  struct Row {
    std::uint32_t Guide = 0;
    int Kind = 0;
    std::string_view From, To;  // a number, or the code of a quest or an object
    std::uint16_t Region = 0;   // 0: any
    std::string_view TextKey;
    std::uint32_t Least = 0, Most = 0;

    std::uint32_t Key() const { return Guide; }
    static Row Read(const gamedata::TextTableReader& table, gamedata::TextArena& texts);
  };
  void Load();
  bool NumberOf(std::string_view text, std::uint32_t& number) const;
  void Watch(const net::OwnCharacterState& own);
  void Show(std::uint32_t guide);
  void ReadNext();

  const gamedata::GameDataContext& data_;
  OwnCharacterSource& own_;
  GameMessages& messages_;
  hud::HudKit& kit_;
  const NpcTalk& talk_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  gamedata::RowTable<Row> rows_;
  std::vector<Row> guides_;        // those whose values are known
  std::uint32_t generation_ = 0;   // of the data that they were read from
  std::set<std::uint32_t> asked_;  // for, since he entered
  std::vector<std::string_view> unread_;
  int level_ = 0;  // 0: he hasn't been looked at
  std::uint32_t talksTo_ = 0;
  std::array<std::uint32_t, 4> growth_{};
  bool inParty_ = false, inAcademy_ = false;
};

}  // namespace features
