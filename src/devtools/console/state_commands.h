#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace devtools {

class DevConsole;

// "state" and "close". What they tell of and close belongs to others, who add it; the order is
// fixed. Owned by the app.
class StateCommands {
 public:
  explicit StateCommands(DevConsole& console);

  // Lines of the report, in the order of their numbers; the first one also outside the world.
  enum class Line { Client, Place, Character, Target, Macro, NpcWindow, Walk, Camera };
  void AddLine(Line line, std::function<std::optional<std::string>()> text);

  // "npc", "quest", "skills", "inventory", "character", "party", "friends", "action", "worldmap",
  // "system", "macro", "autopotion" or "questwalkbox"; any other throws.
  void AddWindow(const std::string& name, std::function<bool()> isOpen,
                 std::function<void()> close);
  // What is open besides those: closes it, and answers with the names.
  std::function<std::vector<std::string>()> CloseOthers;

 private:
  struct Window {
    std::string Name;
    std::function<bool()> IsOpen;
    std::function<void()> Close;
  };
  std::vector<std::string> StateLines() const;
  std::string CloseAll();

  DevConsole& console_;
  std::map<Line, std::function<std::optional<std::string>()>> lines_;
  std::vector<Window> windows_;
};

}  // namespace devtools
