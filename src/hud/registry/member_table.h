#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace hud {

class HudPart;

// One thing of a part that scripts, the console and tests reach by its name.
struct Member {
  enum class Kind { Value, Operation, Part };
  std::string Name;
  Kind Is = Kind::Value;
  std::function<std::string()> Get;                // a value as text
  std::function<bool(std::string_view text)> Set;  // false: the text is no such value
  std::function<void(std::string_view argument)> Run;
  HudPart* Inner = nullptr;  // of a part
};

// Filled by a part when somebody asks; what it holds refers to the part and dies with it.
class MemberTable {
 public:
  void Add(std::string_view name, bool& value);
  void Add(std::string_view name, int& value);
  void Add(std::string_view name, float& value);
  void Add(std::string_view name, std::string& value);
  void AddOperation(std::string_view name, std::function<void(std::string_view argument)> run);
  void AddPart(std::string_view name, HudPart& inner);

  const Member* Find(std::string_view name) const;
  std::vector<Member> Members;
};

}  // namespace hud
