/*
 * Paints the status page in three panels: the character, what the night has brought with its pace
 * per hour, and a taller third one. `DrawStatusTab` does nothing but on a repaint, and takes the
 * titles first because the methods after it read `titles_`. Life, mana, name and level come from
 * the kit, while activity, place and gains come from the journal. Positions and sizes are shares
 * of the screen, which the painter turns into pixels.
 */
#include "automation/powersave/status_tab.h"

#include <cmath>

#include "automation/powersave/party_cards.h"
#include "automation/powersave/sleep_journal.h"
#include "automation/powersave/sleep_numbers.h"
#include "engine/platform/texts.h"
#include "gamedata/store/game_data_context.h"
#include "hud/hud_kit.h"
#include "hud/kit/short_text.h"
#include "hud/kit/skin_painter.h"
#include "net/records/own_character.h"
#include "net/records/party.h"

namespace automation {

using engine::Align;
using engine::Rect;
using hud::ShortText;

namespace {

constexpr float Width = 0.29f, Column = 0.314f;  // of what is written, and its panel

// "1,906  |  594/h"
ShortText WithPace(const ShortText& amount, const ShortText& pace) {
  return ShortText("{}  |  {}/h", std::string_view(amount), std::string_view(pace));
}

// The pace is worked out in double and rounded only for the text, so 594.4 an hour is written as
// 594.
ShortText Gain(std::int64_t gained, double seconds) {
  const double pace = PerHour(static_cast<double>(gained), seconds);
  return WithPace(SignedNumber(gained), SignedNumber(std::llround(pace)));
}

// A most of 0 stands for "not known": the value is then written on both sides, as in "350 / 350",
// which agrees with the full bar that `ShareOf` gives for it.
ShortText OfMost(std::uint32_t value, std::uint32_t most) {
  return ShortText("{} / {}", std::string_view(hud::GroupedNumber(value)),
                   std::string_view(hud::GroupedNumber(most == 0 ? value : most)));
}

// The cast keeps this from being a division of whole numbers, which would give 0 for anything
// below the most: 150 of 600 is 0.25. A value above its most gives more than 1, as nothing is
// clamped here.
double ShareOf(std::uint32_t value, std::uint32_t most) {
  return most == 0 ? 1 : static_cast<double>(value) / most;
}

}  // namespace

void StatusTab::TakeTitles(bool classic, const hud::SkinPainter& skin) {
  // One number holds both the language and the look: generation 4 gives 9, or 10 in the classic
  // look, so a change of either is noticed. The last 1 keeps generation 0 away from 0, with which
  // `language_` starts, so the first call fills the titles.
  const std::uint32_t language = skin.Data().Generation() * 2 + (classic ? 1 : 0) + 1;
  if (std::exchange(language_, language) == language) return;
  const auto title = [&](std::string_view key) {
    return classic ? std::string(skin.Text(key)) : engine::ToUpper(skin.Text(key));
  };
  // The order must be that of `Title`, by which the titles are looked up. The text for deaths
  // keeps its letters in both looks.
  titles_ = {title("TVM_SLEEP_WHERE"), title("TVM_SLEEP_HOURLY"), title("TVM_SLEEP_PARTY"),
             gamedata::FormatGameText(skin.Text("TVM_SLEEP_DEATHS_N"), {"x"})};
}

void StatusTab::DrawStatusTab(const SleepPainter& paint, const hud::HudKit& kit,
                              const SleepJournal& journal) {
  constexpr float Upper = 0.4f;
  if (!paint.Gui.Repainting()) return;
  const hud::SkinPainter& skin = kit.Skin();
  // This has to come before the panels are filled, or the headers would be empty on the first
  // repaint and in the old language after a change.
  TakeTitles(paint.Classic, skin);
  paint.DrawPanelBox(paint.ScreenRect(0.018f, night::Top, Column, Upper));
  paint.DrawPanelBox(paint.ScreenRect(0.338f, night::Top, Column, Upper));
  paint.DrawPanelBox(paint.ScreenRect(0.668f, night::Top, Column, night::Bottom - night::Top));
  DrawCharacter(paint, kit, journal);
  DrawHour(paint, skin, journal);
  // There may be no own character, so the pointer is tested before his party is asked for. Without
  // a party that part is left out, and the gear rows are drawn all the same.
  const net::OwnCharacterState* own = kit.OwnCharacter();
  if (own && own->Party->InParty)
    DrawPartyTab(paint, skin, journal, *own, titles_[Party], titles_[Deaths]);
  GearColumn(paint, skin, gear_).DrawStatusRows(journal.Status);
}

void StatusTab::DrawCharacter(const SleepPainter& paint, const hud::HudKit& kit,
                              const SleepJournal& journal) {
  constexpr float X = 0.03f, BarHeight = 0.026f;
  using enum SleepPainter::Gauge;
  const SleepSnapshot& now = journal.LastSnapshot;
  const hud::SkinPainter& skin = kit.Skin();
  Rect head = paint.ScreenRect(X, 0.272f, Width, 0.05f);
  const std::string& level = level_.Of(skin, kit.Level);
  paint.Text(head, level, 0.03f, {night::Gold, false, Align::MiddleRight});
  // The level is written at the right edge first, and its width and a gap of 1% of the screen are
  // then taken off the line, so a long name cannot run into it.
  head.width -= paint.WidthOf(level, 0.03f, false) + 0.01f * paint.Size().x;
  paint.Text(head, kit.Name, 0.04f, {night::Bright, true, Align::MiddleLeft});

  const engine::Color ink = ColorOf(now.Activity);
  const float dot = 0.017f * paint.Size().y;
  Rect doing = paint.ScreenRect(X, 0.33f, Width, 0.046f);
  paint.Gui.Fill({doing.x, doing.Center().y - dot / 2, dot, dot}, paint.Shade(ink));
  // The text begins 1.6 dots from the left, which leaves a gap of 0.6 of a dot. The width shrinks
  // by as much, so the right edge stays where it was.
  doing.x += 1.6f * dot;
  doing.width -= 1.6f * dot;
  paint.Text(doing, skin.Text(TextKeyOf(now.Activity)), 0.027f, {ink, false, Align::MiddleLeft});

  const auto bar = [&](float y) { return paint.ScreenRect(X, y, Width, BarHeight); };
  paint.DrawBar(bar(0.388f), ShareOf(kit.Hp, kit.MaxHp), Health, OfMost(kit.Hp, kit.MaxHp));
  paint.DrawBar(bar(0.4235f), ShareOf(kit.Mp, kit.MaxMp), Mana, OfMost(kit.Mp, kit.MaxMp));
  const double percent = journal.Progress.ExpPercent;
  // The journal counts from 0 to 100 and the bar takes a share, so 37.5 fills it to 0.375.
  paint.DrawBar(bar(0.459f), percent / 100, Experience, ShortText("{:.2f} %", percent));

  paint.DrawSectionHeader(X, 0.496f, Width, titles_[Where]);
  const std::string_view region = journal.RegionName(now.Region);
  // A region without a name falls back to the name of the zone that the kit knows.
  paint.DrawPairRow(
      X, 0.548f, Width,
      {region.empty() ? std::string_view(kit.ZoneName) : region, 0.026f, {night::Button, true}},
      {skin.Text(now.InTown ? "TVM_SLEEP_TOWN" : "TVM_SLEEP_FIELD"),
       0.025f,
       {now.InTown ? night::Gold : night::Green}});
  paint.DrawLabelValueRow(X, 0.584f, Width, skin.Text("TVM_SLEEP_AREA"),
                          now.AreaName.empty() ? std::string_view("-") : now.AreaName);
  paint.DrawLabelValueRow(X, 0.62f, Width, "X / Y",
                          ShortText("{} / {}", std::lround(now.MapX), std::lround(now.MapY)));
}

void StatusTab::DrawHour(const SleepPainter& paint, const hud::SkinPainter& skin,
                         const SleepJournal& journal) const {
  constexpr float X = 0.35f, Step = 0.0367f;
  const HuntExpStatistics& hunt = journal.HuntStats;
  const HuntProgress& now = journal.Progress;
  const double seconds = journal.SleepElapsedSeconds(), exp = hunt.ExpGained(now);
  const double pace = PerHour(exp, seconds);
  paint.DrawSectionHeader(X, 0.2695f, Width, titles_[Hourly]);
  float y = 0.323f;
  // Each call moves `y` one step down, so the order of the calls below is the order on the screen,
  // and a row put in between shifts the rest by itself.
  const auto row = [&](std::string_view key, const ShortText& value,
                       engine::Color ink = night::Button) {
    paint.DrawLabelValueRow(X, y, Width, skin.Text(key), value, ink);
    y += Step;
  };
  const auto warns = [](bool holds) { return holds ? night::Alarm : night::Button; };
  row("TVM_PS_EXP", WithPace(SignedPercent(exp), SignedPercent(pace)));
  row("TVM_PS_SP", Gain(hunt.SpGained(now), seconds));
  row("TVM_PS_GOLD", Gain(hunt.GoldGained(now), seconds));
  // Both numbers are percents of a level: at 40 percent 60 are still to go, set against the
  // unrounded pace per hour.
  row("TVM_SLEEP_ETA", DurationText(TimeToLevel(100 - now.ExpPercent, pace)));
  row("TVM_PS_KILLS", WithPace(ShortText("{}", hunt.Kills),
                               ShortText("{}", std::lround(PerHour(hunt.Kills, seconds)))));
  row("TVM_SLEEP_MY_DEATHS", ShortText("{}", journal.EventLog.OwnDeaths),
      warns(journal.EventLog.OwnDeaths > 0));
  row("TVM_PS_POTIONS",
      ShortText("{} / {}", std::string_view(hud::GroupedNumber(journal.HpPotions)),
                std::string_view(hud::GroupedNumber(journal.MpPotions))));
  row("TVM_SLEEP_POTION_TIME", DurationText(journal.PotionUse.TimeLeft(seconds)));
  // A negative count means that it is not known: it is written as a dash and raises no alarm. Only
  // a bag with exactly 0 free slots turns the row to the alarm colour.
  const int free = journal.FreeBagSlots;
  row("TVM_SLEEP_FREE_SLOTS", free < 0 ? ShortText("-") : ShortText("{}", free), warns(free == 0));
}

}  // namespace automation
