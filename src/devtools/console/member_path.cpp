/*
 * Reaches members of live objects by their names, through the MemberTable built for each object.
 * InvokeDevMethodPath walks a dotted path along the Inner links, then calls, writes or opens what
 * it arrives at. What can't be found, read, written or called ends in an exception, which the
 * caller turns into a reply.
 */
#include "devtools/console/member_path.h"

#include <algorithm>
#include <fmt/format.h>
#include <stdexcept>

#include "engine/platform/texts.h"
#include "hud/registry/hud_window.h"

namespace devtools {

using engine::Member;
using engine::MemberTable;
using engine::NamedMembers;

namespace {

void Run(NamedMembers& on, std::string_view call) {
  // "SaveTracked()" has 13 characters and open is 11, so the argument is empty. Without a "(", as
  // in "Quest)", open falls on the last character, the name is "Quest" and the argument is empty
  // too.
  const std::size_t open = std::min(call.find('('), call.size() - 1);
  const std::string_view argument = call.substr(open + 1, call.size() - open - 2);
  auto* window = dynamic_cast<hud::HudWindow*>(&on);
  if (window && call.substr(0, open) == "Sample") return window->Sample(argument);
  // An empty argument fits only a member that takes none, so two members of one name can differ by
  // that.
  for (const Member& member : MemberTable(on).Members)
    if (member.Name == call.substr(0, open) && member.Run &&
        member.TakesArgument == !argument.empty())
      return member.Run(argument);
  throw std::runtime_error(fmt::format("no method {}", call));
}

}  // namespace

std::string GetMemberByReflection(NamedMembers& on, std::string_view name) {
  const MemberTable table(on);
  const Member& member = table.Find(name);
  if (!member.Get) throw std::runtime_error(fmt::format("{} has no value", name));
  return member.Get();
}

void SetMemberByReflection(NamedMembers& on, std::string_view name, std::string_view text) {
  const MemberTable table(on);
  const Member& member = table.Find(name);
  if (!member.Set) throw std::runtime_error(fmt::format("{} can't be written", name));
  member.Set(text);
}

void InvokeDevMethodPath(NamedMembers& hud, NamedMembers& app, std::string_view path) {
  const bool fromApp = path.starts_with('@');
  path.remove_prefix(fromApp ? 1 : 0);
  // The value is cut off before the path is split, so the dot in "Part.Size=1.5" doesn't count as
  // a step.
  const std::size_t sign = path.find('=');
  const bool writes = sign != path.npos && sign > 0;
  const std::string_view value = writes ? path.substr(sign + 1) : "";
  if (writes) path = path.substr(0, sign);
  const auto segments = engine::Split(path, '.');
  const bool calls = segments.back().ends_with(')');

  NamedMembers* at = fromApp ? &app : &hud;
  // For a write or a call the last segment names the member, so the walk stops one short:
  // "Quest.Open=false" steps into Quest only. A plain "Quest" is walked to its end, and its Open
  // is set below.
  for (std::size_t i = 0; i + (writes || calls ? 1 : 0) < segments.size(); ++i) {
    at = MemberTable(*at).Find(segments[i]).Inner;
    if (!at) throw std::runtime_error(fmt::format("nothing at {}", path));
  }
  if (calls)
    Run(*at, segments.back());
  else if (writes)
    SetMemberByReflection(*at, segments.back(), value);
  else
    SetMemberByReflection(*at, "Open", "true");
}

void CloseOpenFlagsByReflection(NamedMembers& target, int depth, std::set<NamedMembers*>& visited) {
  constexpr int Deepest = 3;
  // The depth is tested first, so an object that lies too deep isn't marked as visited and can
  // still be closed by a shorter way. The set also ends loops between objects that hold each
  // other.
  if (depth >= Deepest || !visited.insert(&target).second) return;
  for (const Member& member : MemberTable(target).Members) {
    if (member.Name == "Open" && member.Set) member.Set("false");
    if (member.Inner) CloseOpenFlagsByReflection(*member.Inner, depth + 1, visited);
  }
}

}  // namespace devtools
