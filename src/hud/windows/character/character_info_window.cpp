/*
 * Draws the character's sheet from top to bottom: name and level, bars, the two stats, figures,
 * job and the automatic spending of points. What it shows is read anew in each pass from the kit
 * and the Figures callback; of this only the Auto settings are kept here. Raising a stat goes
 * straight out through a callback, while the controls for automatic spending change Auto first and
 * report it once at the end of the pass.
 */
#include "hud/windows/character/character_info_window.h"

#include <algorithm>
#include <array>

#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/level_table.h"
#include "hud/hud_kit.h"
#include "hud/kit/bars.h"
#include "hud/kit/buttons.h"
#include "hud/kit/check_box.h"
#include "hud/kit/choice_row.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "net/records/own_character.h"
#include "net/records/world.h"

namespace hud {

using engine::Align;
using engine::Rect;

namespace {

constexpr float Left = 16, PageWidth = 356;
// Fixed tops, each leaving room for the section above: four rows of figures from 218 end at 322, a
// rule follows at 326 and the job starts at 330. A section that grows pushes down all tops below
// it.
constexpr float BarsTop = 76, StatsTop = 150, FiguresTop = 218, JobTop = 330, AutoTop = 384;

void DrawRule(engine::Gui& gui, float top) {
  gui.Fill({Left - 4, top, PageWidth + 8, 1}, ink::Line);
}

}  // namespace

void CharacterInfoWindow::DrawBars(engine::Gui& gui, const net::OwnCharacterState& own) const {
  // Bars are 19 high and 23 apart, which leaves 4 between them; the experience bar below takes the
  // place of row 2, at 46.
  const auto bar = [&](int row, BarKind kind, std::int64_t now, std::int64_t most) {
    // A maximum that has not come yet is a full bar.
    const float share = most > 0 ? static_cast<float>(now) / static_cast<float>(most) : 1;
    DrawBar(gui, {Left, BarsTop + static_cast<float>(row) * 23, PageWidth, 19}, kind, share,
            ShortText("{} / {}", std::string_view(GroupedNumber(now)),
                      std::string_view(GroupedNumber(most))));
  };
  bar(0, BarKind::Health, own.Hp, own.MaxHp);
  bar(1, BarKind::Mana, own.Mp, own.MaxMp);
  const std::uint64_t needed = skin_.Data().Data().Levels->Experience(own.Level);
  // A level that needs nothing gives 0 instead of a division by zero. With 50 of 200 the share is
  // 0.25 and the text reads 25.00 %, which is capped at 100.
  const double share =
      needed > 0 ? static_cast<double>(own.Exp) / static_cast<double>(needed) : 0.0;
  DrawBar(gui, {Left, BarsTop + 46, PageWidth, 19}, BarKind::Experience, static_cast<float>(share),
          ShortText("{:.2f} %", std::min(share, 1.0) * 100));
}

void CharacterInfoWindow::DrawStat(engine::Gui& gui, Rect at, Stat stat, int value, bool mayRaise) {
  gui.Box(at, {.Fill = ink::Sunk.WithAlpha(0.7f), .Line = ink::Line, .LineWidth = 1, .Radius = 4});
  const bool strength = stat == Stat::Strength;
  DrawText(gui, {at.x + 12, at.y, 50, at.height},
           strength ? skin_.TextOr("PARAM_STR", "STR") : skin_.TextOr("PARAM_INT", "INT"),
           {.Size = text_size::Note, .Ink = ink::Second});
  // Room is kept for the button whether or not it is drawn, so the number doesn't jump when points
  // run out: in a box 172 wide it ends at 116, and the button starts at 126.
  DrawText(gui, {at.x + 58, at.y, at.width - 58 - 56, at.height}, ShortText("{}", value),
           {.Size = text_size::Title, .At = Align::MiddleRight, .Bold = true});
  // Without free points there is no button at all; with points but nobody listening to RaiseStat
  // it is there but disabled, so the empty callback isn't reached.
  if (!mayRaise) return;
  // The stat is part of the id, which keeps the two raise buttons apart.
  const engine::GuiId id{"raise", static_cast<std::uint64_t>(stat)};
  if (DrawButton(gui, skin_, id, {at.Right() - 46, at.y + 4, 42, at.height - 8}, "+",
                 {.Main = Dye::Madder, .TextSize = 20, .Enabled = static_cast<bool>(RaiseStat)}))
    RaiseStat(stat);
}

void CharacterInfoWindow::DrawFigures(engine::Gui& gui, const net::CharacterStats& stats) const {
  const auto figure = [&](int place, std::string_view key, std::string_view name,
                          const ShortText& value) {
    constexpr float Wide = (PageWidth - 24) / 2;
    // Even places go left and odd ones right, two to a row: place 5 lands in column 1, row 2, at a
    // height of 218 + 2 * 26 = 270.
    const auto column = static_cast<float>(place % 2), row = static_cast<float>(place / 2);
    DrawPair(gui, {Left + column * (Wide + 24), FiguresTop + row * 26, Wide, 26},
             skin_.TextOr(key, name), value);
  };
  const auto span = [](std::uint32_t least, std::uint32_t most) {
    return ShortText("{}–{}", least, most);
  };
  figure(0, "UIIT_STT_PHYSICAL_ATTACK", "P. attack",
         span(stats.PhysicalAttackMin, stats.PhysicalAttackMax));
  figure(1, "UIIT_STT_MAGICAL_ATTACK", "M. attack",
         span(stats.MagicalAttackMin, stats.MagicalAttackMax));
  figure(2, "UIIT_STT_PHYSICAL_DEFENCE", "P. defence", ShortText("{}", stats.PhysicalDefence));
  figure(3, "UIIT_STT_MAGICAL_DEFENCE", "M. defence", ShortText("{}", stats.MagicalDefence));
  figure(4, "UIIT_STT_PHYSICAL_BALANCE", "P. balance", ShortText("{} %", stats.PhysicalBalance));
  figure(5, "UIIT_STT_MAGICAL_BALANCE", "M. balance", ShortText("{} %", stats.MagicalBalance));
  figure(6, "UIIT_STT_HIT_RATIO", "Hit rate", ShortText("{}", stats.HitRatio));
  figure(7, "UIIT_STT_PARRY_RATIO", "Parry rate", ShortText("{}", stats.ParryRatio));
}

void CharacterInfoWindow::DrawJob(engine::Gui& gui, const net::OwnCharacterState& own) const {
  constexpr std::array<std::string_view, 4> Kinds{"", "Trader", "Thief", "Hunter"};
  // Checked before Kinds is indexed: 0 and anything from 4 up count as no job.
  const bool hasJob = own.JobKind > 0 && own.JobKind < Kinds.size();
  const Rect at{Left, JobTop, PageWidth, 24};
  // Takes the height of both lines that a job would fill, so the section stays 48 high.
  if (!hasJob)
    return DrawPair(gui, {at.x, at.y, at.width, 2 * at.height}, skin_.Word("Job"),
                    skin_.Word("None"));
  DrawPair(gui, at, skin_.Word(Kinds[own.JobKind]),
           ShortText("{} {}", skin_.Word("Level"), own.JobLevel));
  DrawPair(gui, {at.x, at.Bottom(), at.width, at.height}, own.JobAlias,
           ShortText("{} {}", std::string_view(GroupedNumber(own.JobExp)), skin_.Word("EXP")));
}

void CharacterInfoWindow::DrawShare(engine::Gui& gui, engine::GuiId id, Rect at,
                                    std::string_view label, int& share) {
  // Both shares use the ids "less" and "more"; this scope keeps them apart.
  const auto names = gui.Names(id);
  // The shares matter to the ratio plan alone, so under the others they are greyed and can't be
  // changed.
  const bool counts = AutoStatsChanged && Auto.Way == AutoStats::Plan::Ratio;
  DrawText(gui, {at.x, at.y, 38, at.height}, label,
           {.Size = text_size::Note, .Ink = counts ? ink::Second : ink::Disabled});
  const Rect less{at.x + 40, at.y, 40, at.height}, more{at.Right() - 40, at.y, 40, at.height};
  // The limits 0 and 10 are held by disabling the button at either end; nothing clamps the number
  // afterwards.
  if (DrawButton(gui, skin_, "less", less, "−", {.Enabled = counts && share > 0})) --share;
  if (DrawButton(gui, skin_, "more", more, "+", {.Enabled = counts && share < 10})) ++share;
  DrawText(gui, {less.Right(), at.y, more.x - less.Right(), at.height}, ShortText("{}", share),
           {.Ink = counts ? ink::Linen : ink::Disabled, .At = Align::MiddleCenter, .Bold = true});
}

void CharacterInfoWindow::DrawAutoStats(engine::Gui& gui) {
  // Holds for the rest of the method: while nobody listens to AutoStatsChanged the controls are
  // disabled, so the call at the end has no change to report.
  const auto possible = gui.Enabled(static_cast<bool>(AutoStatsChanged));
  // Compared at the end, so that several changes in one pass make a single report, and none makes
  // no report.
  const AutoStats before = Auto;
  const bool on = DrawCheckBox(gui, "auto", {Left, AutoTop + 4, 150, 40}, Auto.On,
                               skin_.Word("Auto stats"), text_size::Note);
  // Asked only at the moment of switching on. A refusal leaves Auto.On false, so the box is
  // unticked again in the next pass; switching off needs no leave.
  if (on && !Auto.On && CheckAutoStats() > 0)
    AutoStatsRefused();
  else
    Auto.On = on;
  // The order has to be that of AutoStats::Plan, since the chosen index is cast to it.
  const std::array plans{skin_.TextOr("PARAM_STR", "STR"), skin_.TextOr("PARAM_INT", "INT"),
                         skin_.Word("Ratio")};
  int way = static_cast<int>(Auto.Way);
  if (DrawChoice(gui, "plan", {Left + 158, AutoTop + 4, PageWidth - 158, 40}, plans, way))
    Auto.Way = static_cast<AutoStats::Plan>(way);
  DrawShare(gui, "str", {Left, AutoTop + 50, 168, 40}, plans[0], Auto.Strength);
  DrawShare(gui, "int", {Left + 188, AutoTop + 50, 168, 40}, plans[1], Auto.Intelligence);
  if (Auto != before) AutoStatsChanged(Auto);
}

void CharacterInfoWindow::DrawBody(engine::Gui& gui, engine::Vec2) {
  const net::OwnCharacterState* own = kit_.OwnCharacter();
  if (!own) return;
  const ShortText level("{} {}", skin_.Word("Level"), own->Level);
  const TextLook levelLook{.Ink = ink::Saffron, .At = Align::MiddleRight, .Bold = true};
  DrawText(gui, {Left, 46, PageWidth, 26}, level, levelLook);
  // The name gets what the level leaves over: if that measures 60, 356 - 60 - 8 = 288. Measuring
  // uses the same look as drawing, or the two could overlap.
  DrawText(gui, {Left, 46, PageWidth - gui.MeasureText(level, StyleOf(levelLook)).x - 8, 26},
           own->Name, {.Size = text_size::Title, .Bold = true});
  DrawBars(gui, *own);

  // Null until the figures have been sent: the stats then read 0 and an ellipsis fills the 104
  // units of the four rows.
  const net::CharacterStats* stats = Figures();
  const bool free = own->StatPoints > 0;
  DrawStat(gui, {Left, StatsTop, 172, 40}, Stat::Strength, stats ? stats->Strength : 0, free);
  DrawStat(gui, {Left + 184, StatsTop, 172, 40}, Stat::Intelligence,
           stats ? stats->Intelligence : 0, free);
  DrawPair(gui, {Left, StatsTop + 41, PageWidth, 22}, skin_.Word("Free points"),
           ShortText("{}", own->StatPoints));
  DrawRule(gui, FiguresTop - 3);
  if (stats)
    DrawFigures(gui, *stats);
  else
    DrawText(gui, {Left, FiguresTop, PageWidth, 104}, "…",
             {.Ink = ink::Hint, .At = Align::MiddleCenter});
  DrawRule(gui, JobTop - 4);
  DrawJob(gui, *own);
  DrawRule(gui, AutoTop - 2);
  DrawAutoStats(gui);
}

void CharacterInfoWindow::ForgetCharacter() {
  FramedWindow::ForgetCharacter();
  // Back to the defaults for the next character, set directly and so without a call to
  // AutoStatsChanged.
  Auto = {};
}

}  // namespace hud
