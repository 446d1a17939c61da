/*
 * Picks a random tip that suits the own character's level and party, and writes it to the system
 * log. Tick keeps the pace; Show has the table loaded when needed, filters it and draws one.
 */
#include "features/quests/tips.h"

#include <utility>

#include "engine/core/random.h"
#include "features/messages/game_messages.h"
#include "features/own/own_character.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/tables/table_files.h"
#include "net/records/party.h"
#include "net/session/game_session.h"
#include "options/options_store.h"

namespace features {

Tips::Tip Tips::Tip::Read(const gamedata::TextTableReader& table, gamedata::TextArena& texts) {
  // The text is kept in the arena because TextKey is only a view.
  return {.TextKey = texts.Keep(table.TextField(2)),
          .LevelFrom = table.IntField(3),
          .LevelTo = table.IntField(4),
          .InParty = table.IntField(5, -1)};
}

void Tips::Load() {
  // The new generation is noted before reading, so a table that can't be opened isn't tried again
  // until the data changes.
  if (std::exchange(generation_, data_.Generation()) == data_.Generation()) return;
  tips_ = {};
  if (!data_.Media()) return;
  if (auto table = gamedata::TableFiles(*data_.Media()).Open("messagetipdata.txt"))
    tips_ = gamedata::RowTable<Tip>(*table);
}

// After a long pause one comes, not all that were missed.
void Tips::Tick(double now) {
  if (!own_.OwnCharacter() || !own_.Session().IsInWorld()) return;
  // 0 means that no wait has begun: entering at 100 brings the first tip at 160.
  if (since_ == 0) since_ = now;
  if (now < since_ + Interval) return;
  // Also moved on while the guide is off, so switching it on brings no tip out of turn.
  since_ = now;
  if (options_.Current().GameGuide) Show();
}

void Tips::Show() {
  constexpr int TipLine = 6;
  Load();
  const net::OwnCharacterState& own = *own_.OwnCharacter();
  std::vector<std::string_view> fitting;
  // Both level bounds are included: 5 to 10 fits level 10 but not 11.
  for (const Tip& tip : tips_.All())
    if (own.Level >= tip.LevelFrom && own.Level <= tip.LevelTo &&
        (tip.InParty < 0 || (tip.InParty != 0) == own.Party->InParty))
      fitting.push_back(tip.TextKey);
  if (fitting.empty()) return;
  std::string text = messages_.TextOf(
      fitting[static_cast<std::size_t>(dice_.Integer(0, static_cast<int>(fitting.size())))]);
  if (!text.empty()) messages_.AddSystemLogLine(std::move(text), TipLine);
}

}  // namespace features
