#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "rules/quests/quests.h"

// What people of the town say about quests.
namespace rules {

// Somebody who gives quests, takes them or has a part in them.
bool TalksAboutQuests(const Tables& tables, std::string_view npc);

// An answer means what stood on the page, whatever has changed since.
struct QuestDialog {
  std::string Npc;                    // code name
  std::vector<std::uint32_t> Listed;  // on the page
  std::uint32_t Offered = 0;          // the quest that is asked about
};
QuestMessages BeginTalk(QuestDialog& dialog, const net::OwnCharacterState& own,
                        const Tables& tables, std::string_view npc);
QuestMessages AnswerTalk(QuestDialog& dialog, const net::OwnCharacterState& own,
                         const Tables& tables, std::uint8_t answer);

// From the player's own list, wherever he is.
QuestMessages TalkAbout(const net::OwnCharacterState& own, const Tables& tables,
                        std::uint32_t quest);

}  // namespace rules
