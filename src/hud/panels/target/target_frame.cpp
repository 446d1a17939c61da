/*
 * Draws the window of the selected target at the top middle and offers the actions on it. Draw
 * picks a layout by the target's kind, paints head, bar and the line for monsters or players, then
 * stacks the buffs and the rows of buttons below. `Target` is filled in from outside and is read
 * anew each time, and choices leave through the callbacks. Positions are in frame units with the
 * window's corner as origin; only the answer of Draw is mapped back to the panel's place on the
 * screen.
 */
#include "hud/panels/target/target_frame.h"

#include <algorithm>
#include <fmt/format.h>

#include "engine/platform/texts.h"
#include "hud/hud_kit.h"
#include "hud/kit/buttons.h"
#include "hud/kit/picture_buttons.h"
#include "hud/kit/picture_sheet.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/layout/rects.h"

namespace hud {

using engine::Align;
using engine::Color;
using engine::Rect;
using net::EntityKind;
using TextEffect = engine::GuiStyle::TextEffect;

// The height of Skin is also the height of the window, so what is stacked below moves with it. Bar
// tells whether DrawHpBar runs.
struct TargetFrame::Layout {
  Rect Skin;  // a piece of the frames' sheet
  bool Bar = false;
};

namespace {

constexpr float Width = 236, Top = 7;

struct Grade {
  std::string_view Gem;
  Color Ink;
};
// Ordered from weak to strong, since GemGradeOfLevelGap's answer of 0 to 4 is the index. A monster
// of level 25 against an own level of 20 has a gap of 5 and takes entry 3; from a gap of 6 on it
// is entry 4.
constexpr Grade Grades[] = {{"interface/targetwindow/tw_gem_weak2", Color::Rgb(0x87D2FF)},
                            {"interface/targetwindow/tw_gem_weak1", Color::Rgb(0xA5E0CE)},
                            {"interface/targetwindow/tw_gem_normal", Color::Rgb(0xFFFFFF)},
                            {"interface/targetwindow/tw_gem_strong1", Color::Rgb(0xFFB387)},
                            {"interface/targetwindow/tw_gem_strong2", Color::Rgb(0xFF8787)}};
constexpr Grade Player{"interface/targetwindow/tw_gem_player", Color::Rgb(0xFFFFFF)};
constexpr Grade Pet{"interface/targetwindow/tw_gem_animal", Color::Rgb(0xFFFFFF)};
constexpr Grade Others{"", Color::Rgb(0xF0D9A4)};

const Grade& GradeOf(const TargetView& target, int ownLevel) {
  switch (target.Kind) {
    case EntityKind::Monster:
      return Grades[GemGradeOfLevelGap(target.Level - ownLevel)];
    case EntityKind::Character:
      return Player;
    case EntityKind::Pet:
      return Pet;
    default:
      return Others;
  }
}

// Has to agree with the value for "none" in TargetView::Job, which is also its default there.
constexpr std::uint8_t NoJob = 4;

}  // namespace

TargetFrame::TargetFrame(HudKit& kit) : HudPanel("TargetFrame", kit), Buffs(*this, kit) {}

const TargetFrame::Layout& TargetFrame::LayoutNow() const {
  // Job has no bar because the job line, at y 33, fills the room where the bar would lie at y 37.
  // Only Tall has a second line below the bar, for level, rank and percent.
  static constexpr Layout Tall{{741, 374, Width, 78}, true}, Plain{{741, 321, Width, 51}, true},
      Job{{741, 113, Width, 51}}, Short{{741, 453, Width, 36}};
  switch (Target.Kind) {
    case EntityKind::Monster:
      return Tall;
    case EntityKind::Character:
      return Target.Job == NoJob ? Plain : Job;
    case EntityKind::Pet:
    case EntityKind::Structure:
      return Plain;
    default:
      return Short;
  }
}

Rect TargetFrame::Draw(engine::Gui& gui, const HudScreen& screen, Rect) {
  if (Target.UniqueId == 0) return {};
  const float unit = screen.HudUnit();
  // Centred on the safe area: with its middle at 960 and a unit of 2, the left edge is 960 - 236 =
  // 724 pixels.
  const PanelFrame panel{{screen.Safe.Center().x - Width / 2 * unit, screen.Safe.y + Top * unit},
                         unit};
  const auto corner = gui.Move(panel.Corner);
  const auto units = gui.Scale(unit);
  const Layout& layout = LayoutNow();
  const Rect window{0, 0, Width, layout.Skin.height};
  gui.Block(window);
  if (gui.Repainting()) {
    FrameSheet.Draw(gui, skin_, layout.Skin, window);
    DrawHead(gui);
    if (layout.Bar) DrawHpBar(gui, layout);
    if (Target.Kind == EntityKind::Monster) DrawMonsterLine(gui);
    if (Target.Kind == EntityKind::Character) DrawJobLine(gui);
    gui.Draw(skin_.Picture("interface/ifcommon/com_windowclose"), {217, 10, 13, 13});
  }
  // The area that hears the finger is 36 by 34, far larger than the 13 by 13 cross painted above.
  // The answer is only remembered here, because the rows below still read Target; Deselect comes
  // after them.
  const bool closed = gui.HitButton("close", {200, 0, 36, 34});

  const float buffs = Buffs.Draw(gui, {1, window.height + 1}, Target.Buffs);
  // Buffs.Draw answers the height it took. Under a window of 78 the next row begins at 81 without
  // buffs, and at 103 with buffs 20 high.
  float below = window.height + (buffs > 0 ? buffs + 5 : 3);
  if (Target.Kind == EntityKind::Character && !Target.Own && PlayerMenu)
    below = DrawPlayerButtons(gui, below);
  if (GmTargetRow && !Target.Own) GmTargetRow(gui, Target, {0, below, Width, 22});
  if (closed) Deselect();
  return MapPanelRect(panel, {0, 0, Width, std::max(below, window.height)});
}

void TargetFrame::DrawHead(engine::Gui& gui) const {
  const Grade& grade = GradeOf(Target, kit_.Level);
  if (!grade.Gem.empty()) skin_.Draw(gui, grade.Gem, {8, 6, 20, 20});
  DrawText(gui, {30, 8, 176, 17}, Target.Name,
           {.Size = 14,
            .Ink = grade.Ink,
            .At = Align::MiddleCenter,
            .Bold = true,
            .LeastSize = 10,
            .Effect = TextEffect::Shadow});
}

void TargetFrame::DrawHpBar(engine::Gui& gui, const Layout& layout) const {
  constexpr Rect Bar{14, 37, 208, 4};
  // An unknown maximum counts as a full bar and avoids dividing by zero. More Hp than the maximum
  // is held at 1, so the bar can't run out of its frame. 300 of 1200 gives 0.25, or 52 of the 208
  // units.
  const float share =
      Target.MaxHp == 0
          ? 1
          : std::min(1.0f, static_cast<float>(Target.Hp) / static_cast<float>(Target.MaxHp));
  if (skin_.Picture("interface/targetwindow/tw_hp"))
    skin_.DrawTextureFill(gui, "interface/targetwindow/tw_hp", Bar, share);
  else
    gui.Fill({Bar.x, Bar.y, Bar.width * share, Bar.height}, {0.78f, 0.12f, 0.1f, 1});
  // The percent text reaches down to y 69, so it needs the window of 78; those of 51 have the bar
  // alone.
  constexpr float RoomForText = 70;
  if (Target.MaxHp != 0 && layout.Skin.height > RoomForText)
    DrawText(gui, {164, 54, 60, 15}, ShortText("{}%", HpPercent(Target.Hp, Target.MaxHp)),
             {.Size = 12, .At = Align::MiddleRight, .Bold = true});
}

void TargetFrame::DrawMonsterLine(engine::Gui& gui) {
  constexpr float Middle = 118, Side = 12;
  if (Target.Level > 0)
    DrawText(gui, {12, 54, 50, 15}, level_.Of(skin_, Target.Level),
             {.Size = 12, .Ink = ink::Second, .Bold = true});
  if (Target.Rank.empty()) return;
  const TextLook look{.Size = 12, .Ink = ink::Rare, .Bold = true};
  // A long rank is given at most 100 units. Text and icon are centred together: a rank 60 wide
  // with an icon starts at 118 - 30 + 10 = 98, and the icon takes 80 to 92.
  const float wide = std::min(gui.MeasureText(Target.Rank, StyleOf(look)).x, 100.0f);
  const auto icon = skin_.Picture("interface/targetwindow/tw_icon_", Target.RankIcon);
  const float left = Middle - wide / 2 + (icon ? 10 : 0);
  gui.Draw(icon, {left - 18, 55, Side, Side});
  DrawText(gui, {left, 54, wide + 4, 15}, Target.Rank, look);
}

void TargetFrame::DrawJobLine(engine::Gui& gui) const {
  // Runs after DrawHead, so the emblem lies over the gem painted there. Players without a job get
  // this much and no more.
  skin_.Draw(gui,
             Target.European ? "interface/ifcommon/com_kindred_europe"
                             : "interface/ifcommon/com_kindred_china",
             {4, 4, 24, 24});
  if (Target.Job == NoJob) return;
  constexpr std::string_view Signs[] = {"interface/targetwindow/tw_job_merchant",
                                        "interface/targetwindow/tw_job_thief",
                                        "interface/targetwindow/tw_job_hunter"};
  // Jobs 1 to 3 become 0 to 2; the clamp keeps any other number within the array.
  skin_.Draw(gui, Signs[std::clamp(Target.Job - 1, 0, 2)], {13, 32, 16, 16});
  DrawText(gui, {34, 33, 115, 14}, Target.JobTitle, {.Size = 11.4f});
  DrawText(
      gui, {149, 33, 73, 14},
      ShortText("{} {}", Target.JobGrade, engine::Trim(skin_.TextOr("UIIT_STT_GRADE", "grade"))),
      {.Size = 11.4f, .Ink = ink::Second, .At = Align::MiddleRight});
}

// Draws up to two rows and answers the lower edge of the last one, without the extra room for the
// thumb. The first row always has five buttons, greyed when not offered; the second holds only
// what is possible now.
float TargetFrame::DrawPlayerButtons(engine::Gui& gui, float top) {
  struct Entry {
    std::string_view Key, Otherwise;
    float Width;
  };
  // The position in this array is the number given to PlayerMenuOffered and PlayerMenu, so the
  // order must match theirs. The widths with their gaps add up to 232 of the 236 units.
  constexpr Entry Entries[] = {{"", "PM", 43},
                               {"UIIT_CTL_EXCHANGE_TT", "Exchange", 63},
                               {"UIIT_CTL_FRIEND", "Friend", 43},
                               {"UIIT_CTL_PARTY", "Party", 38},
                               {"UIIT_CTL_AUTOTRACE_TT", "Trace", 41}};
  constexpr float Height = 22, TextSize = 10.6f, Wide = 63;
  // A thumb is higher than these rows: the last one also hears what comes down below it.
  constexpr float Above = 5, Below = 18;
  const auto press = [&](engine::GuiId id, const Rect& at, std::string_view label, bool offered,
                         float above, float below) {
    const auto possible = gui.Enabled(offered);
    const Rect thumb{at.x, at.y - above, at.width, at.height + above + below};
    const bool near = gui.HitButton(id.In("thumb"), thumb);
    // DrawButton has to stand first: with `near` in front, a hit on the thumb's area would skip
    // drawing the button.
    return DrawButton(gui, skin_, id, at, label, {.TextSize = TextSize, .Enabled = offered}) ||
           near;
  };
  // Settled before the first row, because a second row takes the room below it. Alone, a button
  // hears 5 + 22 + 18 = 45 units of height; with a second row beneath, 27.
  const bool calls = VoiceOffered(Target.Name), challenges = BountyChallenge && BountyOn();
  float x = 0;
  for (int i = 0; i < 5; ++i) {
    const Entry& entry = Entries[i];
    const std::string_view label =
        entry.Key.empty() ? entry.Otherwise : skin_.TextOr(entry.Key, entry.Otherwise);
    if (press(engine::GuiId("player", i), {x, top, entry.Width, Height}, label,
              PlayerMenuOffered(i), Above, calls || challenges ? 0 : Below))
      PlayerMenu(i, Target.UniqueId);
    x += entry.Width + 1;
  }
  float bottom = top + Height;
  x = 0;
  // Each call takes the next place and moves `x` on. As the conditions below are tested before the
  // call, a button that isn't offered leaves no gap: the challenge starts at 64 beside the voice
  // button and at 0 without it.
  const auto second = [&](engine::GuiId id, std::string_view text) {
    const Rect at{x, top + Height + 1, Wide, Height};
    x += Wide + 1;
    bottom = at.Bottom();
    return press(id, at, text, true, 0, Below);
  };
  if (calls && second("voice", InVoice() ? skin_.TextOr("TVM_VOICE_LEAVE", "Leave call")
                                         : skin_.TextOr("TVM_VOICE_CALL", "Voice call")))
    ToggleVoice();
  if (challenges && second("challenge", skin_.TextOr("TVM_BOUNTY_CHALLENGE", "Challenge")))
    BountyChallenge(Target.UniqueId);
  return bottom;
}

}  // namespace hud
