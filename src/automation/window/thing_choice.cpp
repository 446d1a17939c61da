/*
 * Offers fitting things from the bag as a list and shows the chosen one in a slot. AskRows builds
 * three parallel lists, things_, counts_ and names_, whose place 0 stands for no choice; Draw and
 * NameOf look an id up in them through PlaceOf. The counts shown are those of the last AskRows, so
 * it must run again when the bag changes.
 */
#include "automation/window/thing_choice.h"

#include <algorithm>

#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/kit/item_slot.h"
#include "hud/kit/object_name.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "net/records/bag_rules.h"
#include "net/records/own_character.h"

namespace automation {

void ThingChoice::AskRows(std::string_view none,
                          const std::function<bool(const gamedata::ObjectRow&)>& fits,
                          std::span<const std::uint32_t> kept) {
  const hud::SkinPainter& skin = parts_.Kit.Skin();
  things_ = {0};
  counts_ = {0};
  // Stacks are added up: 50 and 20 of one thing make one entry of 70. A new thing gets its count
  // in the same step, which keeps both lists equally long.
  const auto add = [this](std::uint32_t thing, int count) {
    const auto place = std::ranges::find(things_, thing) - things_.begin();
    if (place == std::ssize(things_)) {
      things_.push_back(thing);
      counts_.push_back(0);
    }
    counts_[static_cast<std::size_t>(place)] += count;
  };
  if (const net::OwnCharacterState* own = parts_.Kit.OwnCharacter())
    for (const net::InventoryItem& item : own->Inventory) {
      const gamedata::ObjectRow* row = skin.Data().Data().ObjectById(item.RefId);
      // The row is checked before the call, so fits gets a real one.
      if (item.Slot >= net::FirstBagSlot && row && fits(*row)) add(item.RefId, item.Count);
    }
  // Adding 0 lists a kept thing that the bag lacks, and leaves the count of one already listed as
  // it was.
  for (const std::uint32_t thing : kept) add(thing, 0);
  std::vector<std::string> names{std::string(none)};
  for (std::size_t i = 1; i < things_.size(); ++i)
    names.push_back(hud::NameOfObject(skin, things_[i]));
  names_.Set(std::move(names));
}

int ThingChoice::PlaceOf(std::uint32_t item) const {
  const auto found = std::ranges::find(things_, item);
  return found == things_.end() ? -1 : static_cast<int>(found - things_.begin());
}

std::string_view ThingChoice::NameOf(std::uint32_t item) const {
  const int place = PlaceOf(item);
  return place < 0 ? std::string_view() : names_.Words()[static_cast<std::size_t>(place)];
}

bool ThingChoice::Draw(engine::Gui& gui, engine::GuiId id, engine::Rect at, engine::Rect slot,
                       std::uint32_t& item, std::uint32_t usual) {
  // An item that is not listed gives -1, which is no place in the list.
  int place = PlaceOf(item);
  const bool changed = parts_.Form.List(gui, id, at, names_.Words(), place);
  if (changed) item = things_[static_cast<std::size_t>(place)];
  // The choice is stored by now; what follows only paints the slot.
  if (!gui.Repainting()) return changed;
  const std::uint32_t shown = item != 0 ? item : usual;
  // `usual` need not be listed: its count is then 0, and the slot is drawn as Held.
  const int where = PlaceOf(shown);
  const int count = where < 0 ? 0 : counts_[static_cast<std::size_t>(where)];
  const auto* row = parts_.Kit.Skin().Data().Data().ObjectById(shown);
  const float waits = row && parts_.Kit.Quick ? parts_.Kit.Quick->WaitOf(*row).Share() : 0;
  hud::DrawSlot(gui, parts_.Kit.Skin(), slot,
                {.RefId = shown,
                 .Count = count,
                 .Frame = gui.IsHovered(id) ? hud::SlotFrame::Chosen : hud::SlotFrame::Plain,
                 .Waiting = waits,
                 .Held = count == 0});
  return changed;
}

}  // namespace automation
