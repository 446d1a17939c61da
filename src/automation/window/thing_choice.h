#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <vector>

#include "automation/window/hunt_page.h"

namespace gamedata {
struct ObjectRow;
}

namespace automation {

// Slots that hold one kind of thing each, chosen among those in the bag. What he has used up stays,
// grey. Pages own it.
class ThingChoice {
 public:
  explicit ThingChoice(const HuntPageParts& parts) : parts_(parts) {}

  // `none` stands for no choice; `kept` are offered though he may have none of them.
  void AskRows(std::string_view none, const std::function<bool(const gamedata::ObjectRow&)>& fits,
               std::span<const std::uint32_t> kept);
  // The list opens by a tap on `at`. Without a choice the slot shows `usual`.
  bool Draw(engine::Gui& gui, engine::GuiId id, engine::Rect at, engine::Rect slot,
            std::uint32_t& item, std::uint32_t usual = 0);
  std::string_view NameOf(std::uint32_t item) const;

 private:
  int PlaceOf(std::uint32_t item) const;

  HuntPageParts parts_;
  std::vector<std::uint32_t> things_;
  std::vector<int> counts_;
  WordList names_;
};

}  // namespace automation
