#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace automation {

struct MacroSettings;

// Settings by words, as scripts say them. The ids of what a text means; 0: of nothing.
using ResolveId = std::function<std::uint32_t(std::string_view text)>;
// Changes `settings`; else what is wrong.
std::optional<std::string> ApplyMacroKey(MacroSettings& settings, std::string_view name,
                                         std::string_view value, const ResolveId& skill,
                                         const ResolveId& item);
std::string MacroKeyNames();  // "attack, buffs, ..."

}  // namespace automation
