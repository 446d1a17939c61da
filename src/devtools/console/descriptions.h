#pragma once

#include <cstdint>
#include <string>

namespace devtools {

class Stage;

// Things and people in the words of the console's answers.
std::string DisplayName(const Stage& stage, std::uint32_t refId);  // "#7" for an unknown one
std::string CodeOf(const Stage& stage, std::uint32_t refId, std::string otherwise);
// Somebody of the town or a gate, as `gamedata::Wanted` reads the text; 0: none.
std::uint32_t FindNpcRefId(const Stage& stage, const std::string& text);
std::string DescribeEntity(const Stage& stage, std::uint32_t uniqueId);

}  // namespace devtools
