#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "net/records/item_moves.h"
#include "net/records/item_use.h"
#include "net/records/merchants.h"
#include "net/records/own_character.h"
#include "net/records/quest_talks.h"
#include "net/records/world.h"

namespace gamedata {
struct QuestGoalRow;
struct QuestRow;
}  // namespace gamedata

// Who may take which quest, what counts for it and what comes of it. The practice server decides by
// it, and so does the client where there is no server.
namespace rules {

class Tables;

// Refusals, as the general game messages know them.
inline constexpr std::uint8_t GeneralMessages = 25;
inline constexpr std::uint16_t NobodyForIt = 0x6401, ChooseFirst = 0x6402;

// What a server says about quests and what changes hands, in this order.
using QuestMessage = std::variant<net::TalkPage, net::QuestChanged, net::QuestText, net::QuestSound,
                                  net::QuestTalk, net::ItemMoved, net::ItemGained, net::OwnValue,
                                  net::TalkBroken, net::RequestRefused>;
using QuestMessages = std::vector<QuestMessage>;
// The server's own record of them; a client's session keeps its own.
void Apply(net::OwnCharacterState& own, const QuestMessages& messages);

const net::QuestEntry* HeldQuest(const net::OwnCharacterState& own, std::uint32_t quest);
bool IsFinished(const net::QuestEntry& entry);  // nothing is left but to turn it in
bool CanTakeQuest(const net::OwnCharacterState& own, const gamedata::QuestRow& quest);
// Things have to be brought, no deeds done.
bool AsksForThings(const Tables& tables, const gamedata::QuestGoalRow& goal);
// Somebody of the town who gives quests, takes them or has a part in them.
bool TalksAboutQuests(const Tables& tables, std::string_view npc);

// A talk about quests with somebody of the town. An answer means what stood on the page, whatever
// has changed since.
struct QuestDialog {
  std::string Npc;                    // code name
  std::vector<std::uint32_t> Listed;  // on the page
  std::uint32_t Offered = 0;          // the quest that is asked about
};
QuestMessages BeginTalk(QuestDialog& dialog, const net::OwnCharacterState& own,
                        const Tables& tables, std::string_view npc);
QuestMessages AnswerTalk(QuestDialog& dialog, const net::OwnCharacterState& own,
                         const Tables& tables, std::uint8_t answer);

QuestMessages CountKill(const net::OwnCharacterState& own, const Tables& tables,
                        std::string_view monster);
// What the bag holds by now of the things that are wanted.
QuestMessages CountFinds(const net::OwnCharacterState& own, const Tables& tables);
// What such a monster has about it for somebody who looks for that; code names.
std::vector<std::string_view> FindsOf(const net::OwnCharacterState& own, const Tables& tables,
                                      std::string_view monster);

QuestMessages TalkAbout(const net::OwnCharacterState& own, const Tables& tables,
                        std::uint32_t quest);
QuestMessages GiveUp(const net::OwnCharacterState& own, const Tables& tables, std::uint32_t quest);

struct QuestReward {
  QuestMessages Messages;       // one refusal, or what is given and taken
  std::int64_t Experience = 0;  // last of all: it may raise his level
};
QuestReward PlanReward(const net::OwnCharacterState& own, const Tables& tables,
                       const net::ChooseQuestReward& wish);

// Who waits for the character, and where his goals lie. Of people only their kind and their usual
// place are known here: whoever sees them adds their ids.
std::vector<net::QuestMapMark> QuestMarks(const net::OwnCharacterState& own, const Tables& tables);
bool SameMarks(const std::vector<net::QuestMapMark>& some,
               const std::vector<net::QuestMapMark>& others);

}  // namespace rules
