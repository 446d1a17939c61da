#pragma once

#include <cstdint>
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
struct QuestRow;
}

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

// Of an entry.
inline constexpr std::uint8_t QuestRuns = 1, QuestEnded = 2, QuestComplete = 8;

const net::QuestEntry* HeldQuest(const net::OwnCharacterState& own, std::uint32_t quest);
bool IsFinished(const net::QuestEntry& entry);  // nothing is left but to turn it in
bool CanTakeQuest(const net::OwnCharacterState& own, const gamedata::QuestRow& quest);
// Quests and rewards may be for one people alone; below 0: for all.
bool IsOfCountry(const net::OwnCharacterState& own, const Tables& tables, int country);

// Rows name people, creatures and things by their code names.
bool Names(const std::vector<std::string_view>& codes, std::string_view code);

// Said where a quest has no words of its own.
inline constexpr std::string_view Farewell = "SN_TALK_COMMON_END";

}  // namespace rules
