#include "devtools/console/member_path.h"

#include <fmt/format.h>
#include <stdexcept>

#include "engine/platform/texts.h"
#include "hud/game_hud.h"

namespace devtools {

using hud::Member;
using hud::MemberTable;

namespace {

const Member& MemberOf(const MemberTable& on, std::string_view name) {
  if (const Member* found = on.Find(name)) return *found;
  throw std::runtime_error(fmt::format("no member {}", name));
}

void Run(const MemberTable& on, std::string_view call) {
  const std::size_t open = call.find('(');
  const Member* found = open == call.npos ? nullptr : on.Find(call.substr(0, open));
  if (!found || !found->Run) throw std::runtime_error(fmt::format("no method {}", call));
  found->Run(call.substr(open + 1, call.size() - open - 2));
}

}  // namespace

std::string GetMemberByReflection(const MemberTable& on, std::string_view name) {
  const Member& member = MemberOf(on, name);
  if (!member.Get) throw std::runtime_error(fmt::format("{} has no value", name));
  return member.Get();
}

void SetMemberByReflection(const MemberTable& on, std::string_view name, std::string_view text) {
  const Member& member = MemberOf(on, name);
  if (!member.Set || !member.Set(text))
    throw std::runtime_error(fmt::format("{} can't be \"{}\"", name, text));
}

void InvokeDevMethodPath(hud::GameHud& hud, std::string_view path) {
  const std::size_t sign = path.find('=');
  const bool writes = sign != path.npos && sign > 0;
  const std::string_view value = writes ? path.substr(sign + 1) : "";
  const auto segments = engine::Split(writes ? path.substr(0, sign) : path, '.');
  const bool calls = !writes && segments.back().ends_with(')');

  MemberTable table;
  hud.Members(table);
  for (std::size_t i = 0; i + (writes || calls ? 1 : 0) < segments.size(); ++i) {
    hud::HudPart* inner = MemberOf(table, segments[i]).Inner;
    if (!inner) throw std::runtime_error(fmt::format("nothing at {}", path));
    table = {};
    inner->Members(table);
  }
  if (calls)
    Run(table, segments.back());
  else if (writes)
    SetMemberByReflection(table, segments.back(), value);
  else
    SetMemberByReflection(table, "Open", "true");
}

}  // namespace devtools
