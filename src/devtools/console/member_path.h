#pragma once

#include <string>
#include <string_view>

#include "hud/registry/member_table.h"

namespace hud {
class GameHud;
}

namespace devtools {

// Parts of the interface by their names, for scripts. Each throws `std::runtime_error` with a plain
// message when there is no such thing or the text doesn't fit it; then nothing has changed.
std::string GetMemberByReflection(const hud::MemberTable& on, std::string_view name);
void SetMemberByReflection(const hud::MemberTable& on, std::string_view name,
                           std::string_view text);

// "Quest" opens it, "Quest.Open=false" writes, "Quest.SaveTracked()" runs an operation.
void InvokeDevMethodPath(hud::GameHud& hud, std::string_view path);

}  // namespace devtools
