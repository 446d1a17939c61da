#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace gamedata {
class GameDataContext;
struct QuestRow;
}  // namespace gamedata
namespace net {
struct OwnCharacterState;
struct QuestEntry;
}  // namespace net

// Quests as text, for the console.
namespace features {

// By its number, its code, or a part of its name: of those that are held first. Null: none.
const gamedata::QuestRow* FindQuest(const gamedata::GameDataContext& data,
                                    const net::OwnCharacterState* own, std::string_view text);
std::vector<std::string> DumpQuestState(const gamedata::GameDataContext& data,
                                        const net::QuestEntry& entry);
std::vector<std::string> DumpCharacterQuests(const gamedata::GameDataContext& data,
                                             const net::OwnCharacterState* own);

}  // namespace features
