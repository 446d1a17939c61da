/*
 * Finds the line to press in a talk about quests, from the text keys of its lines, and logs the
 * choice. Accepting and turning in look for a quest's line, by code or by what the character may
 * do; confirming looks for one of a few fixed keys.
 */
#include "features/quests/quest_lines.h"

#include <algorithm>
#include <fmt/format.h>

#include "engine/log/app_log.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/quest_walk_table.h"
#include "rules/quests/quests.h"

namespace features {

namespace {

// Not as the beginning of another one: the tenth quest of a family isn't its first.
bool HasCode(std::string_view key, std::string_view code) {
  // For a code ending in _1, a key that goes on with 0 at that place is refused, while one that
  // ends there or goes on with _ fits.
  const std::size_t at = key.find(code);
  if (at == std::string_view::npos) return false;
  const std::string_view rest = key.substr(at + code.size());
  return rest.empty() || rest.front() < '0' || rest.front() > '9';
}

}  // namespace

std::string_view NameOf(QuestTalkKind kind) {
  constexpr std::string_view Names[] = {"Accept", "TurnIn", "Confirm"};
  // The value is the index, without a check: the names have to follow the enum, and the kind has
  // to be one of its values.
  return Names[static_cast<std::size_t>(kind)];
}

int PickQuestOption(const gamedata::GameDataContext& data, const net::OwnCharacterState& own,
                    std::span<const std::string> keys, QuestTalkKind kind, std::string_view code) {
  const auto find = [keys](auto fits) {
    const auto found = std::ranges::find_if(keys, fits);
    return found == keys.end() ? -1 : static_cast<int>(found - keys.begin());
  };
  if (kind != QuestTalkKind::Confirm)
    return find([&](const std::string& key) {
      // With a code the key alone decides; whether he may take the quest or has finished it isn't
      // asked.
      if (!code.empty()) return HasCode(key, code);
      const auto quests = data.Data().QuestWalks->Quests().All();
      // Without one, the key has to be exactly the name key of a quest, so other lines of the talk
      // drop out.
      const auto quest = std::ranges::find(quests, key, &gamedata::QuestRow::NameKey);
      if (quest == quests.end()) return false;
      const net::QuestEntry* held = rules::HeldQuest(own, quest->Id);
      return kind == QuestTalkKind::TurnIn ? held && rules::IsFinished(*held)
                                           : rules::CanTakeQuest(own, *quest);
    });
  for (const std::string_view wanted :
       {"SN_TALK_COMMON_ACCEPT", "UIIT_CTL_CONFIRM", "SN_TALK_COMMON_OK", "UIIT_CTL_YES",
        "QUESTPAGE_NEXT", "UIIT_STT_NPC_CHATTING_WND_TALKSTART"})
    if (const int line = find([&](const std::string& key) { return key == wanted; }); line >= 0)
      return line;
  return -1;
}

void LogQuestOption(QuestTalkKind kind, std::string_view code, int line, std::string_view label,
                    std::string_view key) {
  // Lines count from 0 in the code and from 1 in the log.
  engine::LogGame(fmt::format("NPCACT quest {} {}: press {}. {} [{}]", NameOf(kind), code, line + 1,
                              label, key));
}

}  // namespace features
