#pragma once

#include <cstdint>
#include <string_view>

// Whom the own character belongs to, as its state says.
namespace net {

struct FortressHolder;
struct GuildMember;
struct OwnCharacterState;
struct SpawnRecord;

bool IsInOwnParty(const OwnCharacterState& own, std::string_view name);
std::uint32_t OwnGuildId(const OwnCharacterState& own);          // 0: none
const GuildMember* OwnMembership(const OwnCharacterState& own);  // in his guild; null: none
bool IsOwnGuildOrUnion(const OwnCharacterState& own, const FortressHolder& holder);
bool IsAtWarWith(const OwnCharacterState& own, std::uint32_t guildId);

// Whether he may take what lies on the ground. A party that shares its things has them in common.
enum class PickRight : std::uint8_t {
  Free = 0,
  Nobodys = 1,  // may take it
  Others = 2,
};
PickRight PickRightOf(const OwnCharacterState& own, const SpawnRecord& thing);

}  // namespace net
