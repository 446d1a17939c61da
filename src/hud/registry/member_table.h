#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/callback.h"

namespace hud {

class HudPart;

// One thing of a part that scripts, the console and tests reach by its name.
struct Member {
  enum class Kind { Value, Operation, Callback, Part };
  std::string Name;
  Kind Is = Kind::Value;
  std::function<std::string()> Get;                // a value as text
  std::function<bool(std::string_view text)> Set;  // false: the text is no such value
  std::function<void(std::string_view argument)> Run;
  bool Filled = true;        // of a callback
  HudPart* Inner = nullptr;  // of a part
};

// Filled by a part when somebody asks; what it holds refers to the part and dies with it.
class MemberTable {
 public:
  void Add(std::string_view name, bool& value);
  void Add(std::string_view name, int& value);
  void Add(std::string_view name, float& value);
  void Add(std::string_view name, std::string& value);
  // Never pressed by name: whoever checks the wiring counts those that nobody filled.
  template <class Signature>
  void Add(std::string_view name, const engine::Callback<Signature>& callback) {
    Members.push_back({.Name = std::string(name),
                       .Is = Member::Kind::Callback,
                       .Filled = static_cast<bool>(callback)});
  }
  void AddOperation(std::string_view name, std::function<void(std::string_view argument)> run);
  void AddPart(std::string_view name, HudPart& inner);

  const Member* Find(std::string_view name) const;
  std::vector<Member> Members;
};

}  // namespace hud
