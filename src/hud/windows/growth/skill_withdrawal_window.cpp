/*
 * Lets the player pick the level a skill is to fall back to and shows what that returns and costs.
 * AskRows takes the contents, fits level_ to them and asks the price; the stepper in DrawBody
 * changes level_ and asks the price again. So price_ belongs to the current level_, which is what
 * Withdraw receives.
 */
#include "hud/windows/growth/skill_withdrawal_window.h"

#include <algorithm>

#include "gamedata/store/game_data_context.h"
#include "hud/hud_kit.h"
#include "hud/kit/buttons.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "net/records/own_character.h"

namespace hud {

void SkillWithdrawalWindow::AskRows() {
  // Copied before shown_ is replaced, to tell whether it is still the same skill.
  const std::string before = shown_.Name;
  shown_ = Chosen();
  // At least one level has to go: level 5 allows 0 to 4. Level 0 gives 0 instead of -1.
  const int most = std::max(0, shown_.Level - 1);
  // The same skill keeps the player's choice, cut to the new limit: after a fall from 5 to 4, a
  // chosen 4 becomes 3. Another skill starts with one level taken back.
  level_ = shown_.Name == before ? std::min(level_, most) : most;
  price_ = PriceOf(level_);
}

void SkillWithdrawalWindow::DrawBody(engine::Gui& gui, engine::Vec2 size) {
  constexpr float Margin = 16, Top = 46, Icon = 48, Rows = 108, Row = 32;
  const float wide = size.x - 2 * Margin;
  if (shown_.Name.empty())
    return DrawText(gui, {Margin, Top, wide, size.y - 2 * Top},
                    skin_.Word("Choose what to take back."),
                    {.Ink = ink::Hint, .At = engine::Align::MiddleCenter, .Wrap = true});
  gui.Draw(skin_.Data().Textures().InterfaceTexture(shown_.IconPath), {Margin, Top, Icon, Icon});
  DrawText(gui, {Margin + Icon + 12, Top, wide - Icon - 12, 26}, shown_.Name,
           {.Size = text_size::Title, .Bold = true, .LeastSize = text_size::Note});
  DrawText(gui, {Margin + Icon + 12, Top + 26, wide - Icon - 12, 22},
           ShortText("{} {}", skin_.Word("Level"), shown_.Level),
           {.Size = text_size::Note, .Ink = ink::Saffron});
  const int most = std::max(0, shown_.Level - 1);
  if (form_.Stepper(gui, "level", {Margin, Rows, wide, FormRowHeight},
                    skin_.Word("Level afterwards"), level_, {0, most}))
    price_ = PriceOf(level_);
  const net::OwnCharacterState* own = kit_.OwnCharacter();
  // Without an own character the gold counts as 0, so a price above that shows as too high.
  const std::uint64_t gold = own ? own->Gold : 0;
  float top = Rows + FormRowHeight + 10;
  const auto pair = [&](std::string_view label, std::string_view value, engine::Color ink) {
    DrawPair(gui, {Margin, top, wide, Row}, label, value, ink);
    top += Row;
  };
  pair(skin_.Word("Points back"), GroupedNumber(price_.Points), ink::Rare);
  pair(shown_.Potion, ShortText("1 / {}", shown_.Held), shown_.Held > 0 ? ink::Good : ink::Bad);
  pair(skin_.TextOr("SN_ITEM_ETC_GOLD_01", "Gold"),
       ShortText("{} / {}", std::string_view(GroupedNumber(static_cast<std::int64_t>(price_.Gold))),
                 std::string_view(GroupedNumber(static_cast<std::int64_t>(gold)))),
       gold >= price_.Gold ? ink::Good : ink::Bad);
  if (DrawButton(gui, skin_, "withdraw", {Margin, size.y - 60, wide, 44}, skin_.Word("Withdraw"),
                 {.Main = Dye::Madder, .Enabled = shown_.Level > 0}))
    Withdraw(level_);
}

}  // namespace hud
