/*
 * Draws the own character's frame and turns taps on its parts into callbacks. Draw sets position
 * and scale once, so the helpers work in frame units. It offers hit areas on each call but paints
 * only on repaints, back to front. The values come from the shared kit, the options and the
 * server's character record, and the last two may be null. What is open or visible below the frame
 * decides the rectangle that is returned to the layout.
 */
#include "hud/panels/player/player_frame.h"

#include <algorithm>

#include "engine/platform/text_format.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/hud_kit.h"
#include "hud/kit/picture_buttons.h"
#include "hud/kit/picture_sheet.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/layout/rects.h"
#include "hud/panels/player/stats_panel.h"
#include "net/records/own_character.h"
#include "net/records/world.h"
#include "options/game_options.h"

namespace hud {

using engine::Align;
using engine::Rect;
using TextEffect = engine::GuiStyle::TextEffect;

namespace {

constexpr Rect Frame{0, 0, 212, 70}, FrameSkin{741, 0, 212, 70};
constexpr Rect Portrait{15, 7, 48, 48};
constexpr Rect StatsPanel{72, 70, 135, 189}, PkIcon{11, 103, 20, 20};
constexpr float BarLeft = 79, BarWidth = 124, HpTop = 25, MpTop = 41, ExpTop = 57;

// Without a known maximum the bar is full.
float Share(std::uint32_t value, std::uint32_t most) {
  // The zero check also prevents a division by zero. A value above its maximum is held at 1: 150
  // of 100 fills the bar and no more.
  return most == 0 ? 1 : std::min(1.0f, static_cast<float>(value) / static_cast<float>(most));
}

}  // namespace

Rect PlayerFrame::Draw(engine::Gui& gui, const HudScreen& screen, Rect at) {
  const auto corner = gui.Move({at.x, at.y});
  const auto units = gui.Scale(screen.HudUnit());
  // What is heard later lies in front.
  if (gui.HitButton("self", Frame)) Select();
  // HitButton stands first so that the portrait is offered as a button on each call; RevivePending
  // is asked only after a tap.
  if (gui.HitButton("portrait", Portrait) && RevivePending()) ReopenRevive();
  if (gui.Repainting()) {
    // The portrait goes first, so that the frame's picture lies over its edges.
    portrait_.Draw(gui, PortraitTexture(), Portrait);
    FrameSheet.Draw(gui, skin_, FrameSkin, Frame);
    if (IsSelected()) DrawSelectionRing(gui);
    DrawBars(gui);
    DrawExpBar(gui);
    DrawNameAndLevel(gui);
    if (IsPartyLeader()) skin_.Draw(gui, "interface/ifcommon/com_pt_leader", {53, 12, 12, 12});
  }
  DrawButtons(gui);
  const bool killed = DrawPkStatus(gui);
  // The numbers are asked for only while the panel is wanted. If they are null, the frame is drawn
  // without the panel and StatsShown stays set, so it appears once they arrive.
  const net::CharacterStats* stats = StatsShown ? Stats() : nullptr;
  const PanelFrame panel{{at.x, at.y}, screen.HudUnit()};
  // The icon ends at 103 + 20 = 123, so with it the rectangle is 212 by 123 instead of 212 by 70.
  if (!stats) return MapPanelRect(panel, killed ? UnionRect(Frame, PkIcon) : Frame);
  gui.Block(StatsPanel);
  if (gui.Repainting()) DrawStatsPanel(gui, skin_, StatsPanel, *stats);
  // No union with PkIcon is needed: the panel reaches down to 70 + 189 = 259, and the icon ends at
  // 123 within the same width.
  return MapPanelRect(panel, {0, 0, Frame.width, StatsPanel.Bottom()});
}

void PlayerFrame::DrawSelectionRing(engine::Gui& gui) const {
  constexpr PictureSheet Ring{"interface/playerminiinfo/pmi_select", {256, 128}};
  constexpr Rect Pieces[] = {{0, 0, 66, 80}, {66, 0, 154, 30}, {66, 30, 154, 1}, {66, 31, 154, 49}};
  for (const Rect& piece : Pieces) {
    // The sheet holds the row in the middle once; it shows between two others.
    const float above = piece.y >= 30 ? -3 : piece.y - 3;
    // The pieces must meet without a gap: the top one covers -3 to 27, the single row 27 to 28,
    // and the last one 28 to 77, which is also where the left piece ends.
    const float top = piece.y == 30 ? 27 : piece.y == 31 ? 28 : above;
    Ring.Draw(gui, skin_, piece, {piece.x - 4, top, piece.width, piece.height});
  }
}

void PlayerFrame::DrawBars(engine::Gui& gui) {
  const options::GameOptions* options = Options();
  const auto bar = [&](float top, std::uint32_t value, std::uint32_t most, std::string_view fill,
                       std::string_view caution, LowBarAlarm& alarm, bool warns) {
    const float share = Share(value, most);
    skin_.DrawTextureFill(gui, fill, {BarLeft, top, BarWidth, 12}, share);
    // Follow has to come first: it must see each share even while warnings are off, or its state
    // would go stale. With a maximum of 100, 30 is not low, 29 sounds once and 28 stays silent; a
    // rise to 30 or a fall to 0 arms it again. `warns` is true only with options present, which
    // guards the pointer. WarningSound silences the sound alone, not the flash.
    if (alarm.Follow(share) && warns && options->WarningSound) SoundAlarm();
    if (warns && alarm.IsLow()) DrawCautionFlash(gui, top, caution);
    const ShortText now = GroupedNumber(value);
    // An unknown maximum repeats the value, such as "250 / 250", to agree with the full bar.
    const ShortText full = GroupedNumber(most == 0 ? value : most);
    DrawText(
        gui, {BarLeft, top, BarWidth, 12},
        ShortText("{} / {}", std::string_view(now), std::string_view(full)),
        {.Size = 10.8f, .At = Align::MiddleCenter, .Bold = true, .Effect = TextEffect::Outline});
  };
  bar(HpTop, kit_.Hp, kit_.MaxHp, "interface/playerminiinfo/pmi_hp",
      "interface/playerminiinfo/pmi_hp_cha_effect_caution", hpAlarm_,
      options && options->HpWarning);
  bar(MpTop, kit_.Mp, kit_.MaxMp, "interface/playerminiinfo/pmi_mp",
      "interface/playerminiinfo/pmi_mp_cha_effect_caution", mpAlarm_,
      options && options->MpWarning);
}

// Eight frames on one picture, ten of them a second.
void PlayerFrame::DrawCautionFlash(engine::Gui& gui, float top, std::string_view picture) const {
  // At 1.35 s, 13.5 mod 8 gives frame 5: column 1, so u is 0.25, and v is 0. Frames 0 to 3 use v
  // 0.5.
  const int frame = static_cast<int>(std::fmod(gui.RealTime() * 10, 8));
  skin_.Draw(gui, picture, {BarLeft - 4, top, 128, 32},
             {.Uv = {0.25f * static_cast<float>(frame % 4), frame < 4 ? 0.5f : 0, 0.25f, 0.5f}});
}

void PlayerFrame::DrawExpBar(engine::Gui& gui) const {
  // 37.5 percent gives a share of 0.375 and a width of 46.5. The same share limits the picture's u
  // range, so the bar is cut off rather than squeezed. The text below prints the unclamped
  // percentage.
  const float share = std::clamp(static_cast<float>(kit_.ExpPercent / 100), 0.0f, 1.0f);
  if (share > 0)
    skin_.Draw(gui, "interface/underbar/ub_new_exp_bar", {BarLeft, ExpTop, BarWidth * share, 9},
               {.Uv = {0, 0.375f, share, 0.625f}});
  DrawText(gui, {BarLeft, ExpTop, BarWidth, 9}, ShortText("{:.2f} %", kit_.ExpPercent),
           {.Size = 8.8f, .At = Align::MiddleCenter, .Bold = true, .Effect = TextEffect::Outline});
}

void PlayerFrame::DrawNameAndLevel(engine::Gui& gui) {
  DrawText(gui, {71, 5, 94, 15}, kit_.Name,
           {.Size = 13.4f, .Bold = true, .LeastSize = 9, .Effect = TextEffect::Shadow});
  DrawText(gui, {166, 5, 38, 15}, level_.Of(skin_, kit_.Level),
           {.Size = 12.4f,
            .Ink = ink::Rare,
            .At = Align::MiddleRight,
            .Bold = true,
            .Effect = TextEffect::Shadow});
}

void PlayerFrame::DrawButtons(engine::Gui& gui) {
  const net::OwnCharacterState* own = kit_.OwnCharacter();
  if (gui.Repainting()) {
    const gamedata::ReferenceData& data = skin_.Data().Data();
    const gamedata::ObjectRow* body = own ? data.ObjectById(own->RefObjId) : nullptr;
    // Without a character record or a known object row this is false, and the other emblem is
    // drawn.
    const bool european = body && body->Country == gamedata::ObjectRow::Origin::European;
    skin_.Draw(
        gui,
        european ? "interface/ifcommon/com_kindred_europe" : "interface/ifcommon/com_kindred_china",
        {53, 41, 24, 24});
  }
  // A thumb finds them, though they are small.
  constexpr float Thumb = 34;
  // Only the hit area is enlarged to 34 by 34; the picture keeps the size of `at`. The pressed
  // state is looked up by `id`, so each button needs its own.
  const auto button = [&](std::string_view id, Rect at, std::string_view picture) {
    const bool pressed = gui.HitButton(id, CenteredRect(at, Thumb, Thumb));
    if (gui.Repainting()) gui.Draw(ButtonPicture(skin_, picture, StateOf(gui, id)), at);
    return pressed;
  };
  if (button("stats", {41, 56, 20, 20}, "interface/playerminiinfo/pmi_button"))
    StatsShown = !StatsShown;
  // The button exists only while there are points to spend; otherwise its place belongs to the
  // frame's own hit area.
  if (own && own->StatPoints > 0 &&
      button("points", {150, 3, 16, 16}, "interface/ifcommon/com_plus_button"))
    OpenCharacterInfo();
}

// Who has killed players sees it, and learns by a tap for how long.
bool PlayerFrame::DrawPkStatus(engine::Gui& gui) {
  constexpr int MostADay = 15;
  const net::OwnCharacterState* own = kit_.OwnCharacter();
  // Either number alone keeps the icon: a penalty can remain when today's count is 0.
  if (!own || (own->PkToday == 0 && own->PkPenalty == 0)) return false;
  if (gui.Repainting()) skin_.Draw(gui, "icon/etc/stwin_pk", PkIcon);
  // True whether tapped or not, because Draw uses the answer to make room for the icon. The log
  // line is written only on a tap.
  if (!gui.HitButton("pk", PkIcon)) return true;
  kit_.AddSystemLogLine(
      engine::FillText(skin_.Text("UIIT_TOOLTIP_PK_DAY"),
                       {std::to_string(own->PkToday), std::to_string(MostADay)}) +
          "  " +
          engine::FillText(skin_.Text("UIIT_TOOLTIP_PK_PENALTY_TIME"),
                           {std::to_string(own->PkPenalty), std::to_string(own->PkPenaltyLevel)}),
      0);
  return true;
}

void PlayerFrame::Members(MemberTable& table) {
  table.Add("StatsShown", StatsShown);
}

}  // namespace hud
