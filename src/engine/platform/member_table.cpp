/*
 * Lets an object list its own members into a table and finds them there by name, in the order they
 * were added.
 */
#include "engine/platform/member_table.h"

#include <algorithm>
#include <stdexcept>

#include "engine/log/type_name.h"

namespace engine {

MemberTable::MemberTable(NamedMembers& of) : ClassName(TypeName(typeid(of))) {
  of.Members(*this);
}

const Member& MemberTable::Find(std::string_view name) const {
  const auto found = std::ranges::find(Members, name, &Member::Name);
  if (found == Members.end())
    throw std::runtime_error("no member " + std::string(name) + " on " + ClassName);
  return *found;
}

void MemberTable::Join(std::string_view name, std::function<void()> run) {
  // The wrapper drops the text it gets; `TakesArgument` stays false.
  Members.push_back(
      {.Name = std::string(name), .Run = [run = std::move(run)](std::string_view) { run(); }});
}

}  // namespace engine
