/*
 * Draws the chosen character's panel, the bars of the screen and the row of buttons at its foot.
 * Draw paints the bars, then moves and scales gui so that the panel can be drawn in fixed units of
 * 358 by 440, and returns to screen units for the buttons. Presses go out through the five event
 * functions, and a pending join greys every button. Helpers that only paint leave at once unless
 * gui is repainting, while the buttons are gone through for each event. FreeArea is worked out
 * from PanelArea, so the characters and the panel keep clear of each other.
 */
#include "login/panels/character_select_panel.h"

#include <algorithm>
#include <fmt/format.h>
#include <optional>
#include <utility>

#include "engine/platform/numbers.h"
#include "engine/platform/text_format.h"
#include "engine/platform/texts.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/level_table.h"
#include "hud/kit/bars.h"
#include "hud/kit/buttons.h"
#include "hud/kit/item_slot.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"

namespace login {
namespace {

using engine::Align;
using engine::Rect;
using engine::Vec2;

constexpr Vec2 Panel{358, 440};
constexpr float Margin = 24;
constexpr std::uint32_t Week = 7 * 24 * 60;  // minutes
constexpr float Emblem = 36;

// Of the way to the next level.
double ExperienceShare(const gamedata::GameDataContext& data,
                       const net::CharacterEntry& character) {
  const gamedata::ReferenceData& tables = data.Data();
  const std::uint64_t whole = tables.Levels->Experience(character.Level);
  // A level that needs no experience gives 0 instead of a division by zero. The share is not
  // capped, so Exp above the need shows as more than 100 %.
  return whole == 0 ? 0 : static_cast<double>(character.Exp) / static_cast<double>(whole);
}

}  // namespace

// Splits the minutes into whole days, the hours left over and the minutes left over. 4000 minutes
// give 2 days, 66 % 24 = 18 hours and 40 minutes, with 1 - 4000 / 10080 = 0.60 of the week passed.
// The clamp holds the share at 0 when more than a week is left.
DeletionTime DeletionTime::Of(std::uint32_t minutesLeft) {
  const float left = static_cast<float>(minutesLeft) / Week;
  return {minutesLeft / 1440, minutesLeft / 60 % 24, minutesLeft % 60,
          std::clamp(1 - left, 0.0f, 1.0f)};
}

// Upright, the panel is 1.4 times as large, centred, and ends 76 above the lower bar. Otherwise it
// keeps its own size at the right edge, 24 above the middle. Both sides grow by the same factor,
// which Draw relies on when it takes one scale from the width alone.
Rect CharacterSelectPanel::PanelArea(const StartArea& area) {
  const Rect& safe = area.Safe;
  if (area.Upright())
    return {safe.Center().x - Panel.x * 0.7f, safe.Bottom() - BarHeight - Panel.y * 1.4f - 76,
            Panel.x * 1.4f, Panel.y * 1.4f};
  return {safe.Right() - Margin - Panel.x, safe.y + (safe.height - Panel.y) / 2 - 24, Panel.x,
          Panel.y};
}

// Upright, this is the space between the upper bar and the panel; otherwise the space to the left
// of the panel. The panel's room is left out even while nobody is chosen, so the characters need
// not shift when somebody is.
Rect CharacterSelectPanel::FreeArea(const StartArea& area) {
  const Rect& safe = area.Safe;
  const Rect panel = PanelArea(area);
  const float top = safe.y + BarHeight + 10;
  if (area.Upright()) return {safe.x + 20, top, safe.width - 40, panel.y - 24 - top};
  return {safe.x + Margin, top, panel.x - 20 - safe.x - Margin,
          safe.Bottom() - BarHeight - 10 - top};
}

void CharacterSelectPanel::Draw(engine::Gui& gui, const StartArea& area, const View& view) {
  DrawBars(gui, skin_, area, "interface/outer/text-characterselect");
  if (view.Chosen) {
    const Rect panel = PanelArea(area);
    gui.Block(panel);
    // The move and the scale last until the end of this block. Block comes before them because
    // panel is in screen units, and DrawButtons comes after them for the same reason.
    const auto moved = gui.Move({panel.x, panel.y});
    const auto scaled = gui.Scale(panel.width / Panel.x);
    DrawChosen(gui, view);
  }
  DrawButtons(gui, area, view);
}

void CharacterSelectPanel::DrawChosen(engine::Gui& gui, const View& view) {
  const net::CharacterEntry& character = *view.Chosen;
  const Rect window{0, 0, Panel.x, Panel.y};
  hud::DrawShadow(gui, window);
  // Without the skin's picture a plain box is drawn, so that the texts still have a ground.
  if (!skin_.Draw(gui, "interface/outer/info_europe", window))
    gui.Box(window,
            {.Fill = hud::ink::Window, .Line = hud::ink::Edge, .LineWidth = 1, .Radius = 6});
  hud::DrawText(gui, {16, 0, Panel.x - 32, 42}, character.Name,
                {.Size = hud::text_size::Title,
                 .At = Align::MiddleCenter,
                 .Bold = true,
                 .Effect = engine::GuiStyle::TextEffect::Shadow});
  DrawFace(gui, view);
  DrawValues(gui, character);

  gui.Fill({Margin, 240, Panel.x - 2 * Margin, 1}, hud::ink::Line);
  Rect start{Margin, 324, Panel.x - 2 * Margin, 58};
  if (character.Deleting) {
    DrawDeletion(gui, view.MinutesLeft);
    // The deletion box ends at 248 + 120 = 368, so the button has to start below that and be less
    // high to end at 426, inside the 440 of the panel.
    start.y = 376;
    start.height = 50;
  } else {
    constexpr std::size_t Shown = 6;
    // The last slot needs no gap after it, hence the 6 added before dividing: 316 / 6 gives steps
    // of 52.7 for slots of 46, and the sixth ends at 333, just inside the margin. Fewer worn items
    // leave empty slots, and items past the sixth are not shown.
    const float step = (Panel.x - 2 * Margin + 6) / Shown;
    for (std::size_t i = 0; i < Shown; ++i) {
      hud::SlotItem item;
      if (i < character.Worn.size())
        item = {.RefId = character.Worn[i].RefId, .Plus = character.Worn[i].Plus};
      hud::DrawSlot(gui, skin_, {Margin + step * static_cast<float>(i), 256, 46, 46}, item);
    }
    hud::DrawText(gui, {12, 388, Panel.x - 24, 40},
                  skin_.TextOr("TVM_W_TAP_TWICE", "Tap the chosen one twice to start at once."),
                  {.Size = hud::text_size::Note,
                   .Ink = hud::ink::Second,
                   .At = Align::MiddleCenter,
                   .Wrap = true});
  }
  // The dots show that a press was taken, and the greyed button stops a second one while the join
  // is pending. Testing Start also matters because calling an empty std::function throws.
  const std::string_view text =
      view.JoinPending ? "..." : skin_.TextOr("UIO_SELCHAR_CTL_START", "Start");
  if (hud::DrawButton(gui, skin_, "start", start, text,
                      {.Main = hud::Dye::Madder,
                       .TextSize = 24,
                       .Enabled = !view.JoinPending && static_cast<bool>(Start)}))
    Start();
}

void CharacterSelectPanel::DrawFace(engine::Gui& gui, const View& view) {
  if (!gui.Repainting()) return;
  constexpr Rect Face{20, 60, 100, 100};
  gui.Box(Face, {.Fill = engine::Color::Rgb(0x2E3F4A), .Radius = Face.width / 2});
  if (view.Face) round_.Draw(gui, view.Face, Face);
  // The rings come after the face to cover its rim, and the emblem after the rings, since it hangs
  // over the lower right edge of the circle.
  gui.Box(Face.Grown(2), {.Line = hud::ink::Sunk, .LineWidth = 5, .Radius = Face.width / 2 + 2});
  gui.Box(Face, {.Line = hud::ink::Linen, .LineWidth = 2.6f, .Radius = Face.width / 2});
  gui.Draw(skin_.Data().Textures().InterfaceTexture(view.RacePicture),
           {Face.Right() - Emblem * 0.8f, Face.Bottom() - Emblem * 0.9f, Emblem, Emblem});
}

void CharacterSelectPanel::DrawValues(engine::Gui& gui, const net::CharacterEntry& character) {
  if (!gui.Repainting()) return;
  // The emblem beside the face reaches to about 127, so the rows begin at 130.
  constexpr float Left = 130, Right = Panel.x - Margin;
  const auto row = [&](float y, std::string_view label, const std::string& value,
                       engine::Color color, float size) {
    hud::DrawText(gui, {Left, y, 90, 28}, label, {.Ink = hud::ink::Second});
    hud::DrawText(gui, {Left + 70, y, Right - Left - 70, 28}, value,
                  {.Size = size, .Ink = color, .At = Align::MiddleRight, .Bold = true});
  };
  row(62, skin_.TextOr("UIO_CHARINFO_STT_LEVEL", "Level"), std::to_string(character.Level),
      hud::ink::Rare, 22);
  row(94, "EXP", engine::FormatNumber(ExperienceShare(skin_.Data(), character) * 100, "0.00") + "%",
      hud::ink::Linen, 18);
  row(126, skin_.TextOr("UIO_CHARINFO_STT_SP", "Stat"), std::to_string(character.StatPoints),
      hud::ink::Linen, 18);
  // The list tells what a character has now, and nobody rests below that.
  const auto gauge = [&](float y, const char* label, hud::BarKind kind, std::uint32_t value) {
    // No greatest value is at hand here, so the bar is either full or empty and the number tells
    // the rest.
    hud::DrawText(gui, {Margin, y, 36, 20}, label, {.Ink = hud::ink::Second});
    hud::DrawBar(gui, {62, y, Right - 62, 20}, kind, value > 0 ? 1 : 0,
                 engine::FormatNumber(value, "N0"), 14);
  };
  gauge(174, "HP", hud::BarKind::Health, character.Hp);
  gauge(204, "MP", hud::BarKind::Mana, character.Mp);
}

void CharacterSelectPanel::DrawDeletion(engine::Gui& gui, std::uint32_t minutesLeft) {
  if (!gui.Repainting()) return;
  constexpr Rect At{19, 248, 320, 120};
  const DeletionTime time = DeletionTime::Of(minutesLeft);
  skin_.Draw(gui, "interface/outer/delete_time_window", At);
  const auto line = [&](float y, float height, std::string_view text, const hud::TextLook& look) {
    hud::DrawText(gui, {At.x + 10, At.y + y, At.width - 20, height}, text, look);
  };
  line(1, 22, skin_.TextOr("UIO_MSG_CHAR_DEL_WND", ""),
       {.Size = 15,
        .At = Align::MiddleCenter,
        .Bold = true,
        .Effect = engine::GuiStyle::TextEffect::Shadow});
  std::string left = engine::FillText(
      skin_.Text("UIO_MSG_CHAR_DEL_TIME"),
      {std::to_string(time.Days), std::to_string(time.Hours), std::to_string(time.Minutes)});
  left = engine::ReplaceAll(engine::ReplaceAll(left, "<sml2>", ""), "</sml2>", "");
  // The text holds a backslash and an n as two letters; they become a real line break here.
  const std::string waiting =
      engine::ReplaceAll(skin_.Text("UIO_STT_CHAR_DEL_WAITING"), "\\n", "\n");
  // Spaces at the end would push the centred text aside. For a text of nothing but spaces the
  // search gives npos, and npos + 1 wraps to 0, which leaves an empty string.
  line(34, 20, waiting.substr(0, waiting.find_last_not_of(' ') + 1),
       {.Size = 14, .Ink = hud::ink::Second, .At = Align::MiddleCenter, .Wrap = true});
  line(54, 24, left, {.Size = 17, .At = Align::MiddleCenter, .Bold = true});
  const Rect gauge{At.x + 20, At.y + 88, 280, 18};
  gui.Box(gauge, {.Fill = hud::ink::Sunk, .Radius = 4});
  // Painted in layers: the sunk ground, the fill up to the passed share, then the frame over both.
  skin_.DrawTextureFill(gui, "interface/outer/delete_time_gauge", gauge, time.Passed);
  skin_.Draw(gui, "interface/outer/delete_time_gauge_up", gauge.Grown(2));
}

void CharacterSelectPanel::DrawButtons(engine::Gui& gui, const StartArea& area, const View& view) {
  const Rect& safe = area.Safe;
  const float y = safe.Bottom() - 48;
  const auto button = [&](const char* id, float x, std::string_view text, bool enabled,
                          std::optional<hud::Dye> dye = {}) {
    return hud::DrawButton(gui, skin_, id, {x, y, 150, 42}, text,
                           {.Main = dye, .TextSize = 18, .Enabled = enabled && !view.JoinPending});
  };
  // Whoever has nobody yet is led there.
  if (button("create", safe.x + Margin, skin_.TextOr("UIO_COMMON_CTL_CREATE", "Create"),
             static_cast<bool>(Create),
             view.Count == 0 ? std::optional(hud::Dye::Madder) : std::nullopt))
    Create();
  // The entry is read again after Start and Create may have run, so their handlers must leave it
  // alive until Draw is done. One place on the screen serves both deleting and restoring, with an
  // id for each.
  const bool deleting = view.Chosen && view.Chosen->Deleting;
  const auto& act = deleting ? Restore : Delete;
  // The order of the tests matters: the flag is cleared only once somebody is chosen and gui is
  // repainting, and until then it stays set. It is then spent even if act is empty, so the press
  // cannot come twice.
  const bool byItself = view.Chosen && gui.Repainting() && std::exchange(PressDeleteOnce, false);
  if (button(deleting ? "restore" : "delete", safe.x + Margin + 162,
             deleting ? skin_.TextOr("UIO_STT_CHAR_RECOVERY", "Restore")
                      : skin_.TextOr("UIO_SELCHAR_CTL_DELETE", "Delete"),
             view.Chosen && act) ||
      (byItself && act))
    act();
  if (button("back", safe.Right() - Margin - 150, skin_.TextOr("UIO_COMMON_CTL_CANCEL", "Cancel"),
             static_cast<bool>(Back)))
    Back();
  if (area.Upright() || !gui.Repainting()) return;
  // The dot stands only behind a server name; without one the text is just the count, such as
  // "Characters: 3".
  const std::string text =
      fmt::format("{}{}{}", view.ServerName, view.ServerName.empty() ? "" : "  ·  ",
                  engine::FillText(skin_.TextOr("TVM_CHARACTER_COUNT", "Characters: %s"),
                                   {std::to_string(view.Count)}));
  hud::DrawText(gui, {safe.Center().x - 200, y + 6, 400, 30}, text,
                {.Ink = hud::ink::Second, .At = Align::MiddleCenter});
}

}  // namespace login
