/*
 * Shows the worn spirit as a touch button with its remaining time on a label, and a tip with its
 * name and the time in words. Each Draw asks the callbacks anew for the item, its time and its
 * skill; without an item or time left it draws nothing and closes the tip. Taps are handled on
 * whatever event brings them, while pictures and the tip's clock wait for a repaint. The two time
 * formatters share one split into days, hours, minutes and seconds.
 */
#include "hud/panels/berserk/spirit_button.h"

#include <algorithm>
#include <fmt/format.h>

#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/skill_row.h"
#include "hud/hud_kit.h"
#include "hud/kit/colors.h"
#include "hud/kit/texts.h"
#include "hud/kit/touch_button.h"
#include "hud/layout/rects.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"

namespace hud {

using engine::Color;
using engine::Rect;

namespace {

struct Parts {
  std::int64_t Days, Hours, Minutes, Seconds;
};
// Drops fractions and counts anything negative as 0. 90,061 seconds give 1 day, 1 hour, 1 minute
// and 1 second: each unit is what the larger ones leave over.
Parts PartsOf(double seconds) {
  const auto whole = static_cast<std::int64_t>(std::max(0.0, seconds));
  return {whole / 86'400, whole / 3600 % 24, whole / 60 % 60, whole % 60};
}

}  // namespace

std::string ShortRemainingTime(double seconds) {
  const Parts left = PartsOf(seconds);
  // Only for time that is up; half a second still falls through to the last line and reads "0m
  // 00s".
  if (seconds <= 0) return "0:00";
  if (left.Days > 0) return fmt::format("{}d {}h", left.Days, left.Hours);
  // Hours and minutes, not minutes and seconds: 3725 seconds read "1:02". The letters in the last
  // line keep the two apart.
  if (left.Hours > 0) return fmt::format("{}:{:02}", left.Hours, left.Minutes);
  return fmt::format("{}m {:02}s", left.Minutes, left.Seconds);
}

std::string LongRemainingTime(double seconds, const SkinPainter& skin) {
  const Parts left = PartsOf(seconds);
  const auto part = [&](std::int64_t count, std::string_view key, std::string_view otherwise) {
    return fmt::format("{} {}", count, skin.TextOr(key, otherwise));
  };
  // Hours and minutes are in every form, even as zeros; days come before them, and seconds follow
  // only below one hour.
  const std::string hours = fmt::format("{} {}", part(left.Hours, "PARAM_HOUR", "h"),
                                        part(left.Minutes, "PARAM_MINUTE", "m"));
  if (left.Days > 0) return fmt::format("{} {}", part(left.Days, "PARAM_DAY", "d"), hours);
  if (left.Hours > 0) return hours;
  return fmt::format("{} {}", hours, part(left.Seconds, "PARAM_SECOND", "s"));
}

Rect SpiritButton::Draw(engine::Gui& gui, const HudScreen& screen, Rect full) {
  constexpr double TipStays = 5;
  const net::InventoryItem* spirit = WornDevilSpirit();
  // Stays 0 without a spirit, so the return below also guarantees that the pointer isn't null
  // where it is dereferenced further down.
  const double seconds = spirit ? SecondsLeft() : 0;
  if (seconds <= 0) {
    ShowsTip = false;
    return {};
  }
  const float unit = screen.TouchUnit();
  const auto units = gui.Scale(unit);
  // The place comes in pixels, but everything is drawn under the scale of unit. Dividing first
  // makes it land where it was: 120 pixels at a unit of 2 become 60, drawn as 120.
  const Rect at{full.x / unit, full.y / unit, full.width / unit, full.height / unit};
  const Rect label = CenteredRect(at, at.width + 6, 16);
  const std::uint32_t skill = Skill();
  const bool tapped = gui.HitButton("spirit", at), asked = gui.HitButton("time", label);
  // The label toggles the tip in any case. The button does so only when the spirit has no skill,
  // since a tap would otherwise have nothing to do.
  if (asked || (tapped && skill == 0)) {
    ShowsTip = !ShowsTip;
    // Negative means that the clock hasn't started; the first repaint that shows the tip sets the
    // end, 5 seconds on.
    tipUntil_ = -1;
  } else if (tapped) {
    UseSkill(skill);
  }
  if (!gui.Repainting()) return full;
  DrawFace(gui, at, *spirit, skill);
  gui.Box(label, {.Fill = ink::Sunk.WithAlpha(0.72f), .Radius = 5});
  DrawText(gui, label, ShortRemainingTime(seconds),
           {.Size = 12,
            .Ink = Color::Rgb(0xF0CD78),
            .At = engine::Align::MiddleCenter,
            .Bold = true,
            .LeastSize = 8});
  if (!ShowsTip) return full;
  if (tipUntil_ < 0) tipUntil_ = gui.RealTime() + TipStays;
  ShowsTip = gui.RealTime() < tipUntil_;
  if (ShowsTip) DrawRemainingTimeTip(gui, screen, UnionRect(at, label), *spirit, seconds);
  return full;
}

void SpiritButton::DrawFace(engine::Gui& gui, Rect at, const net::InventoryItem& spirit,
                            std::uint32_t skillId) {
  DrawTouchDisc(gui, at);
  const gamedata::SkillRow* skill = skin_.Data().Data().SkillById(skillId);
  auto& pictures = skin_.Data().Textures();
  // When no skill row is found, the icon of the item itself takes its place.
  round_.Draw(gui,
              skill ? pictures.InterfaceTexture(skill->IconPath) : pictures.ItemIcon(spirit.RefId),
              at.Grown(-3));
  const QuickSlotBar::Wait wait = kit_.Quick->WaitOfSkill(skillId);
  DrawWait(gui, at, wait.Left, wait.Total, true);
}

void SpiritButton::DrawRemainingTimeTip(engine::Gui& gui, const HudScreen& screen, Rect beside,
                                        const net::InventoryItem& spirit, double seconds) {
  constexpr float Height = 56, Gap = 8, Edge = 4;
  const gamedata::ObjectRow* row = skin_.Data().Data().ObjectById(spirit.RefId);
  std::string name = row ? std::string(skin_.Text(row->NameKey)) : std::to_string(spirit.RefId);
  if (row && name.empty()) name = row->CodeName;
  const std::string time =
      fmt::format("{}: {}", skin_.TextOr("UIIT_STT_REMAIN_TIME", "Remaining time"),
                  LongRemainingTime(seconds, skin_));
  const TextLook title{.Size = 17, .Ink = Color::Rgb(0xFFCC58), .Bold = true}, line{.Size = 15};
  const float width = 24 + std::max(gui.MeasureText(name, StyleOf(title)).x,
                                    gui.MeasureText(time, StyleOf(line)).x);
  float x = beside.x - Gap - width;
  // The tip stands to the left of the button and changes sides when it would come closer than 4
  // units to the screen's left edge.
  if (x < Edge) x = beside.Right() + Gap;
  const float lowest = screen.Size.y / screen.TouchUnit() - Height - Edge;
  // On a screen too low for the tip, lowest falls below Edge. The max keeps the bounds in order,
  // as std::clamp requires, and the tip then sits at the top edge.
  const float y = std::clamp(beside.Center().y - Height / 2, Edge, std::max(Edge, lowest));
  const Rect box{x, y, width, Height};
  gui.Box(box, {.Fill = Color::Rgb(0x140F08).WithAlpha(0.82f),
                .Line = Color::Rgb(0xC9A15A),
                .LineWidth = 2,
                .Radius = 8});
  DrawText(gui, {x + 12, y + 5, width - 12, 24}, name, title);
  DrawText(gui, {x + 12, y + 28, width - 12, 22}, time, line);
}

}  // namespace hud
