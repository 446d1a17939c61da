#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/platform/member_text.h"

namespace engine {

class MemberTable;

// What scripts, the console and tests reach by name lists its members when somebody asks:
//
//   void Members(MemberTable& table) override {
//     table.Add("Open", Open);
//     table.Add("List", list_);  // lists its own
//     table.AddOperation("SetPage", [this](int page) { SetPage(page); });  // or takes nothing
//   }
class NamedMembers {
 public:
  virtual void Members(MemberTable&) {}

 protected:
  ~NamedMembers() = default;
};

// One of them: a value, an operation, or something with members of its own.
struct Member {
  std::string Name;
  std::function<std::string()> Get;           // a value as text
  std::function<void(std::string_view)> Set;  // throws when the text is no such value
  std::function<void(std::string_view argument)> Run;
  bool TakesArgument = false;
  NamedMembers* Inner = nullptr;
};

// Refers to whoever has filled it, and holds no longer.
class MemberTable {
 public:
  explicit MemberTable(NamedMembers& of);

  template <ReadableText Value>
  void Add(std::string_view name, Value& value) {
    Members.push_back({.Name = std::string(name), .Get = [&value] { return TextOfValue(value); }});
    if constexpr (!std::is_const_v<Value>)
      Members.back().Set = [&value](std::string_view text) { value = ValueOfText<Value>(text); };
  }
  void Add(std::string_view name, NamedMembers& inner) {
    Members.push_back({.Name = std::string(name), .Inner = &inner});
  }
  template <class Operation>
  void AddOperation(std::string_view name, Operation run) {
    Join(name, std::function(std::move(run)));
  }

  // The first of that name; throws "no member X on Window".
  const Member& Find(std::string_view name) const;

  std::string ClassName;  // whose they are
  std::vector<Member> Members;

 private:
  void Join(std::string_view name, std::function<void()> run);
  template <class Value>
  void Join(std::string_view name, std::function<void(Value)> run) {
    Members.push_back({.Name = std::string(name),
                       .Run =
                           [run = std::move(run)](std::string_view text) {
                             if constexpr (std::is_same_v<Value, std::string_view>)
                               run(text);
                             else
                               run(ValueOfText<std::remove_cvref_t<Value>>(text));
                           },
                       .TakesArgument = true});
  }
};

}  // namespace engine
