/*
 * Edits the purchases in the draft's town settings, one form row for each, up to Rows. AskRows
 * fills in the names of the kinds and, for each purchase, a ThingChoice with what fits its kind.
 * DrawRow writes kind, item and count straight into the purchase, and calls AskRows again when the
 * kind changes, as the choices depend on it.
 */
#include "automation/window/supply_page.h"

#include <algorithm>
#include <utility>

#include "gamedata/tables/object_row.h"
#include "hud/kit/item_slot.h"
#include "hud/kit/texts.h"

namespace automation {

using engine::Rect;
using hud::FormRowHeight;

void SupplyPage::AskRows() {
  constexpr std::array<std::string_view, Supplies> Names{
      "Nothing", "HP", "MP", "Cures", "Ammunition", "Return scrolls", "Something else"};
  std::ranges::transform(Names, kinds_.begin(),
                         [this](std::string_view name) { return Word(name); });
  const auto& wishes = parts_.Draft.Town.Buys;
  for (std::size_t i = 0; i < std::min(Rows, wishes.size()); ++i) {
    const auto kind = static_cast<Supply>(wishes[i].Kind);
    // An item wished for stays on offer though the bag has none of it. 0 means any that fits, so
    // nothing is kept then.
    const std::uint32_t kept[] = {wishes[i].Item};
    things_[i].AskRows(
        Word("Any that fits"),
        [kind](const gamedata::ObjectRow& item) {
          // "Something else" has a test of its own, consumables that are no mall items; the other
          // kinds ask IsOf.
          constexpr int Consumable = 3;
          return kind == Supply::Other ? item.TypeId2 == Consumable && !item.MallItem
                                       : IsOf(kind, item);
        },
        std::span(kept).first(wishes[i].Item != 0 ? 1 : 0));
  }
}

void SupplyPage::DrawRow(engine::Gui& gui, Rect at, std::size_t place) {
  constexpr float Kinds = 230, Name = 190, Space = 12;
  TownLoopSettings::Purchase& wish = parts_.Draft.Town.Buys[place];
  hud::Form& form = parts_.Form;
  const float share = std::exchange(form.LabelShare, 0.0f);  // these rows have no words before them
  const int before = wish.Kind;
  if (form.DropDown(gui, {"what", place}, {at.x, at.y, Kinds, at.height}, "", kinds_, wish.Kind) &&
      wish.Kind != before) {
    // The old item was chosen for the old kind, so it goes. A count of 0 becomes 1, so that the
    // new wish asks for something, while 20 stays 20.
    wish.Item = 0;
    if (wish.Count == 0) wish.Count = 1;
    AskRows();
  }
  const auto kind = static_cast<Supply>(wish.Kind);
  if (kind != Supply::None) {
    const Rect slot{at.x + Kinds + Space, at.y + 2, hud::SlotSide, hud::SlotSide};
    const Rect name{slot.Right() + Space, at.y, Name, at.height};
    things_[place].Draw(gui, {"which", place}, {slot.x, at.y, name.Right() - slot.x, at.height},
                        slot, wish.Item);
    hud::DrawText(gui, name, things_[place].NameOf(wish.Item),
                  {.Ink = wish.Item != 0 ? hud::ink::Linen : hud::ink::Hint,
                   .LeastSize = hud::text_size::Count});
    // These go up to 100 by ones, the rest up to 2000 by tens.
    const bool few = kind == Supply::ReturnScroll || kind == Supply::Other;
    form.Stepper(gui, {"count", place},
                 {name.Right() + Space, at.y, at.Right() - name.Right() - Space, at.height}, "",
                 wish.Count, {0, few ? 100 : 2000, few ? 1 : 10});
  }
  form.LabelShare = share;
}

void SupplyPage::Draw(engine::Gui& gui, Rect at) {
  // The smaller number keeps the index within both things_ and the draft's list.
  const std::size_t rows = std::min(Rows, parts_.Draft.Town.Buys.size());
  for (std::size_t i = 0; i < rows; ++i)
    DrawRow(gui, {at.x, at.y + static_cast<float>(i) * FormRowHeight, at.width, FormRowHeight}, i);
}

bool SupplyPage::SetView(std::string_view key, int value) {
  // townCombo unfolds the row that townBuyRow set before, so scripts send the row first. A value
  // of 9 becomes 5, the last of six.
  if (key == "townBuyRow") row_ = std::clamp(value, 0, static_cast<int>(Rows) - 1);
  if (key == "townCombo") Unfold({"what", static_cast<std::uint64_t>(row_)}, value);
  return key == "townBuyRow" || key == "townCombo";
}

}  // namespace automation
