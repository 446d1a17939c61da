#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

namespace gamedata {
class GameDataContext;
}
namespace net {
struct OwnCharacterState;
}

namespace features {

// What somebody wants to say in a talk about quests.
enum class QuestTalkKind : std::uint8_t { Accept, TurnIn, Confirm };
std::string_view NameOf(QuestTalkKind kind);

// The line for that among those with these keys; -1: there is none. Without a code any quest fits
// that he may take or has done.
int PickQuestOption(const gamedata::GameDataContext& data, const net::OwnCharacterState& own,
                    std::span<const std::string> keys, QuestTalkKind kind, std::string_view code);
void LogQuestOption(QuestTalkKind kind, std::string_view code, int line, std::string_view label,
                    std::string_view key);

}  // namespace features
