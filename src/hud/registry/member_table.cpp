/*
 * Turns references to a part's fields into named entries that read and write them as text, and
 * lists operations and inner parts beside them. `ValueMember` does the shared work; each `Add` for
 * a value supplies the two conversions for its type.
 */
#include "hud/registry/member_table.h"

#include <algorithm>
#include <optional>

#include "engine/platform/numbers.h"

namespace hud {

namespace {

template <class Value, class Read, class Write>
Member ValueMember(std::string_view name, Value& value, Read read, Write write) {
  // Both lambdas hold `value` by reference, so the field must outlive the entry; the name is
  // copied.
  return {.Name = std::string(name),
          .Get = [&value, write] { return std::string(write(value)); },
          .Set =
              [&value, read](std::string_view text) {
                const auto found = read(text);
                // Text that can't be read leaves the field as it was.
                if (found) value = static_cast<Value>(*found);
                return found.has_value();
              }};
}

}  // namespace

void MemberTable::Add(std::string_view name, bool& value) {
  Members.push_back(ValueMember(name, value, engine::ParseTruth, engine::TruthText));
}
void MemberTable::Add(std::string_view name, int& value) {
  Members.push_back(ValueMember(name, value, engine::ParseInteger<int>,
                                [](int now) { return std::to_string(now); }));
}
void MemberTable::Add(std::string_view name, float& value) {
  Members.push_back(ValueMember(name, value, engine::ParseNumber,
                                [](float now) { return engine::ShortestText(now); }));
}
void MemberTable::Add(std::string_view name, std::string& value) {
  // Any text is a valid string, even an empty one, so `Set` never answers false here.
  const auto same = [](std::string_view text) { return std::optional(std::string(text)); };
  Members.push_back(ValueMember(name, value, same, [](const std::string& now) { return now; }));
}

void MemberTable::AddOperation(std::string_view name, std::function<void(std::string_view)> run) {
  Members.push_back(
      {.Name = std::string(name), .Is = Member::Kind::Operation, .Run = std::move(run)});
}

void MemberTable::AddPart(std::string_view name, HudPart& inner) {
  Members.push_back({.Name = std::string(name), .Is = Member::Kind::Part, .Inner = &inner});
}

// Exact case, first match. A later `Add` may move the elements and leave the pointer dangling.
const Member* MemberTable::Find(std::string_view name) const {
  const auto found = std::ranges::find(Members, name, &Member::Name);
  return found == Members.end() ? nullptr : &*found;
}

}  // namespace hud
