/*
 * Shows what the guild's next level brings and costs, and asks for it with one button. AskRows
 * copies the contents from Next, and DrawBody compares needed with present amounts from that copy,
 * so the figures and the button agree.
 */
#include "hud/windows/guild/guild_level_up_window.h"

#include "hud/kit/buttons.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"

namespace hud {

void GuildLevelUpWindow::DrawBody(engine::Gui& gui, engine::Vec2 size) {
  constexpr float Row = 34;
  const WindowBody body = DivideWindow(size);
  const engine::Rect& all = body.Contents;
  if (shown_.Guild.empty())
    return DrawText(gui, all, skin_.Word("You are in no guild."),
                    {.At = engine::Align::MiddleCenter, .Wrap = true});
  DrawText(gui, {all.x, all.y, all.width, 30}, shown_.Guild,
           {.Size = text_size::Heading, .Bold = true});
  float top = all.y + 34;
  // Draws one line and moves top on, so the order of the calls is the order on screen.
  const auto pair = [&](std::string_view label, std::string_view value, engine::Color color) {
    DrawPair(gui, {all.x, top, all.width, Row}, label, value, color);
    top += Row;
  };
  // Writes the needed amount first, then the present one. Having exactly enough is fine: 500 / 500
  // shows as good.
  const auto cost = [&](std::string_view label, std::uint64_t needed, std::uint64_t there) {
    pair(label,
         ShortText("{} / {}", std::string_view(GroupedNumber(static_cast<std::int64_t>(needed))),
                   std::string_view(GroupedNumber(static_cast<std::int64_t>(there)))),
         there >= needed ? ink::Good : ink::Bad);
  };
  pair(skin_.Word("Level"), ShortText("{} → {}", shown_.Level, shown_.Level + 1), ink::Saffron);
  pair(skin_.Word("Members"), ShortText("{} → {}", shown_.Members, shown_.MembersThen), ink::Linen);
  cost(skin_.TextOr("SN_ITEM_ETC_GOLD_01", "Gold"), shown_.Gold, shown_.OwnGold);
  cost(skin_.Word("Guild points"), shown_.Points, shown_.GuildPoints);
  // The same comparisons as in the two cost lines, so the button is on just when both show as
  // good.
  const bool may = shown_.OwnGold >= shown_.Gold && shown_.GuildPoints >= shown_.Points;
  if (DrawButton(gui, skin_, "raise", {all.x, size.y - 58, all.width, 44}, skin_.Word("Raise"),
                 {.Main = row_.Strip, .Enabled = may}))
    Confirm();
}

}  // namespace hud
