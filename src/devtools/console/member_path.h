#pragma once

#include <set>
#include <string>
#include <string_view>

#include "engine/platform/member_table.h"

namespace devtools {

// Parts of the game by their names, for scripts. Each throws with a plain message when there is no
// such thing or the text doesn't fit it; then nothing has changed.
std::string GetMemberByReflection(engine::NamedMembers& on, std::string_view name);
void SetMemberByReflection(engine::NamedMembers& on, std::string_view name, std::string_view text);

// From the interface, or from the app behind "@": "Quest" opens it, "Quest.Open=false" writes,
// "Quest.SaveTracked()" runs an operation.
void InvokeDevMethodPath(engine::NamedMembers& hud, engine::NamedMembers& app,
                         std::string_view path);

// Closes it, what it holds, and what that holds; `visited` spares those of earlier walks.
void CloseOpenFlagsByReflection(engine::NamedMembers& target, int depth,
                                std::set<engine::NamedMembers*>& visited);

}  // namespace devtools
