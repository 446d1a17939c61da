/*
 * Edits when potions are drunk for the own HP and MP and for the HP of the pet, and which item is
 * used. A table ties a label and a potion kind to members of the settings, so one drawing method
 * serves the three rows. AskRows finds the usual item and the possible ones for each row, and Draw
 * then lets the controls write straight into the draft.
 */
#include "automation/window/potion_page.h"

#include <algorithm>

#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "hud/kit/item_slot.h"
#include "hud/kit/short_text.h"
#include "net/records/own_character.h"
#include "rules/laid_out.h"

namespace automation {

using engine::Rect;
using hud::FormRowHeight;

// Holds pointers to members instead of values, so a row can be applied to whatever PotionSettings
// the draft holds when it is drawn.
struct PotionPage::Row {
  std::string_view Label;
  AutoPotionRules::Kind Kind;
  bool PotionSettings::*On;
  int PotionSettings::*Percent;
  std::uint32_t PotionSettings::*Item;
};
// The place in here also indexes draughts_ and usual_, so a new row needs room in those arrays
// too.
const std::array<PotionPage::Row, 3> PotionPage::Rows{
    {{"HP", AutoPotionRules::Kind::Health, &PotionSettings::Hp, &PotionSettings::HpPercent,
      &PotionSettings::HpItem},
     {"MP", AutoPotionRules::Kind::Mana, &PotionSettings::Mp, &PotionSettings::MpPercent,
      &PotionSettings::MpItem},
     {"Pet HP", AutoPotionRules::Kind::PetHealth, &PotionSettings::PetHp,
      &PotionSettings::PetHpPercent, &PotionSettings::PetHpItem}}};

void PotionPage::AskRows() {
  const net::OwnCharacterState* own = parts_.Kit.OwnCharacter();
  const gamedata::ReferenceData& data = parts_.Kit.Skin().Data().Data();
  for (std::size_t i = 0; i < Rows.size(); ++i) {
    const Row& row = Rows[i];
    const net::InventoryItem* usual =
        own ? AutoPotionRules::Choose(
                  *own, data, {.For = row.Kind},
                  [own](const net::InventoryItem& item) { return rules::IsAtHand(*own, item); })
            : nullptr;
    // 0 stands for no usual item, be it for want of a character or of a fitting potion at hand.
    usual_[i] = usual ? usual->RefId : 0;
    // The present choice goes along beside the filter, whether or not the filter would let it
    // through.
    const std::uint32_t kept[] = {parts_.Draft.Macro.Potion.*row.Item};
    draughts_[i].AskRows(
        Word("Any that fits"),
        [&row](const gamedata::ObjectRow& item) { return AutoPotionRules::IsOf(item, row.Kind); },
        kept);
  }
}

void PotionPage::DrawRow(engine::Gui& gui, Rect at, std::size_t place) {
  constexpr float Label = 0.34f;
  const Row& row = Rows[place];
  PotionSettings& wish = parts_.Draft.Macro.Potion;
  // The check and the slider have the same names in each row; the place keeps their identities
  // apart.
  const auto names = gui.Names({"potion", place});
  const Rect slot{at.Right() - hud::SlotSide - 4, at.y + 2, hud::SlotSide, hud::SlotSide};
  const Rect on{at.x, at.y, at.width * Label, at.height};
  parts_.Form.Check(gui, "on", on, Word(row.Label), wish.*row.On);
  int& percent = wish.*row.Percent;
  const hud::ShortText shown("{} %", percent);
  // The slider takes what the label and the slot leave free. Its text was made beforehand, so it
  // shows the percentage from before this call.
  parts_.Form.Slider(gui, "percent", {on.Right(), at.y, slot.x - on.Right() - 4, at.height}, "",
                     percent, {.Least = 1, .Greatest = 100}, shown);
  draughts_[place].Draw(gui, {"draught", place}, slot.Grown(2), slot, wish.*row.Item,
                        usual_[place]);
}

void PotionPage::Draw(engine::Gui& gui, Rect at) {
  PotionSettings& wish = parts_.Draft.Macro.Potion;
  Rect row{at.x, at.y, at.width, FormRowHeight};
  parts_.Form.Check(gui, "drinks", row,
                    parts_.Kit.Skin().TextOr("UIIT_PAG_MACROPOTION_TITLE", "Automatic potions"),
                    wish.On);
  const auto faint = gui.Opacity(wish.On ? 1 : 0.6f);
  for (std::size_t i = 0; i < Rows.size(); ++i) {
    // Moved on before drawing, since the main switch has the first row. The three potions take
    // rows 1 to 3 and the cure row 4, counted from 0.
    row.y += FormRowHeight;
    DrawRow(gui, row, i);
  }
  row.y += FormRowHeight;
  parts_.Form.Check(gui, "cure", row, Word("Cures for bad states"), wish.Cure);
}

bool PotionPage::SetView(std::string_view key, int value) {
  // The opened row is remembered, because "potionFirst" brings just a scroll position and applies
  // it to the row that "potion" named before, or to row 0 at the start.
  if (key == "potion") open_ = std::clamp(value, -1, static_cast<int>(Rows.size()) - 1);
  if (key != "potion" && key != "potionFirst") return false;
  const auto place = static_cast<std::uint64_t>(std::max(0, open_));
  // The same name and place that DrawRow gives to its item choice; both must change together.
  Unfold({"draught", place}, open_, key == "potionFirst" ? value : 0);
  return true;
}

}  // namespace automation
