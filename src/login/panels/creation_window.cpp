/*
 * Lays out and draws the screen on which a character is made, and writes presses straight into the
 * CharacterCreation it is given. Places::Of finds the place and scale of each piece from the shape
 * of the screen, and Draw moves and scales gui for each, so that the helpers work in fixed units.
 * Sliders and sexes change the choices and ask for a new preview. They also note the touched row
 * in explained_, from which Explain picks its text. The explanation is drawn before the choices,
 * so a change shows there from the next pass on.
 */
#include "login/panels/creation_window.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>

#include "engine/platform/maths.h"
#include "engine/platform/texts.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/kit/buttons.h"
#include "hud/kit/text_fields.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"
#include "rules/names.h"

namespace login {
namespace {

using engine::Align;
using engine::GuiEventKind;
using engine::Rect;
using engine::Vec2;

// The game's pictures with their own units.
constexpr Vec2 Window{264, 372}, ExplanationSize{264, 128}, TurningSize{184, 48},
    RegionSize{264, 84};
// SliderY has one entry for each Row, in the order of the enum; a new row needs its height here
// and its names in DrawSlider.
constexpr float SliderX = 88, SliderWidth = 162, Arrow = 20, SliderY[] = {131, 162, 193, 224, 255};
constexpr float Gap = 24;
constexpr hud::TextLook Label{.Size = 12.5f, .Ink = hud::ink::Second};

}  // namespace

// Where the pieces stand; each is drawn in its own units.
struct CharacterCreationWindow::Places {
  struct Piece {
    Vec2 At;
    float Scale;
  };
  Piece Choices, Region, Explanation, Turning;
  Rect Figure;  // of the preview, which is as broad and high as the screen

  static Places Of(const StartArea& area) {
    const Rect& safe = area.Safe;
    const float top = safe.y + BarHeight + 4, bottom = safe.Bottom() - BarHeight - 4;
    if (area.Upright()) {
      // The choices get 1.24 / 2 = 62 % of the width between the gaps, and the column beside them
      // the rest. A safe width of 720 leaves 648, so the scale is 1.52 and the window 402 wide.
      // From a width of 732 on the cap of 1.55 holds, and what is left over goes to the right
      // column.
      const float scale = std::min(1.55f, (safe.width - 3 * Gap) / (2 * Window.x) * 1.24f);
      const float high = Window.y * scale, y = bottom - high;
      const float small = (safe.width - 3 * Gap - Window.x * scale) / Window.x;
      const float right = safe.x + 2 * Gap + Window.x * scale;
      // The preview has the shape of the screen, so one share shrinks both its sides to fit
      // between the upper bar and the choices. With top at 100, y at 600 and a screen 1000 high it
      // is 0.5: half as broad and high, starting at a quarter of the width.
      const float share = (y - top) / area.Size.y;
      return {{{safe.x + Gap, y}, scale},
              {{right, y}, small},
              {{right, y + (RegionSize.y + 12) * small}, small},
              {{right, bottom - TurningSize.y * 1.2f}, 1.2f},
              {area.Size.x * (1 - share) / 2, top, area.Size.x * share, area.Size.y * share}};
    }
    // Broad screens leave room beside the figure.
    const float broad = engine::Clamp01((area.Size.x / area.Size.y - 1.33f) / 0.44f);
    // broad goes from 0 at a ratio of 1.33 to 1 at 1.77. At 1.55 it is 0.5, so the choices take
    // 0.95 of the height between the bars and the right column is scaled by 1.165. A narrower
    // screen thus makes both smaller and keeps the figure in view.
    const float scale = (bottom - top - 8) / Window.y * std::lerp(0.9f, 1.0f, broad);
    const float side = std::lerp(0.98f, 1.35f, broad);
    const float right = safe.Right() - Gap - ExplanationSize.x * side;
    return {{{safe.x + Gap, top + 4}, scale},
            {{right, top + 14}, side},
            {{right, top + 14 + (RegionSize.y + 14) * side}, side},
            {{safe.Right() - Gap - TurningSize.x * 1.4f, bottom - TurningSize.y * 1.4f - 4}, 1.4f},
            {0, 0, area.Size.x, area.Size.y}};
  }
};

void CharacterCreationWindow::Draw(engine::Gui& gui, const StartArea& area,
                                   CharacterCreation& creation, const View& view) {
  const Places places = Places::Of(area);
  gui.Block({0, 0, area.Size.x, area.Size.y});
  // Has to come first, as its background covers the whole screen and would hide whatever was drawn
  // before.
  DrawPreview(gui, area, places, view.Preview);
  DrawBars(gui, skin_, area, "interface/outer/text-custom");
  // The move and the scale end with each call, so they do not add up from piece to piece.
  const auto at = [&](const Places::Piece& piece, const auto& draw) {
    const auto moved = gui.Move(piece.At);
    const auto scaled = gui.Scale(piece.Scale);
    draw();
  };
  at(places.Region, [&] {
    DrawPictureOfWords(gui, skin_, "interface/outer/text-region", {42, 0, 180, 20}, 11);
    const Rect tab{52, 24, 160, 36};
    hud::DrawButton(gui, skin_, "chinese", tab, skin_.TextOr("UIO_NEWCHAR_CTL_CHINESE", "Chinese"),
                    {.Picture = "interface/outer/china", .TextSize = 15});
    gui.Hint(tab, skin_.TextOr("UIO_NEWCHAR_CTL_CHINESE_TT", ""));
  });
  at(places.Explanation, [&] { DrawExplanation(gui, creation.Choices); });
  at(places.Turning, [&] { DrawTurning(gui, creation); });
  Places::Piece choices = places.Choices;
  // KeyboardLift is asked in screen units, hence the scaled size. Only the choices are lifted,
  // because they hold the text field; the lift is applied before drawing, so the places that take
  // presses move along with the picture.
  const Rect window{choices.At.x, choices.At.y, Window.x * choices.Scale, Window.y * choices.Scale};
  choices.At.y -= hud::KeyboardLift(gui, window, view.KeyboardHeight);
  at(choices, [&] { DrawChoices(gui, creation); });
}

void CharacterCreationWindow::DrawPreview(engine::Gui& gui, const StartArea& area,
                                          const Places& places,
                                          const engine::Handle<engine::Texture>& picture) {
  if (!gui.Repainting()) return;
  skin_.Draw(gui, "interface/outer/back_image", {0, 0, area.Size.x, area.Size.y});
  if (picture) gui.Draw(picture, places.Figure);
}

void CharacterCreationWindow::DrawChoices(engine::Gui& gui, CharacterCreation& creation) {
  const Rect window{0, 0, Window.x, Window.y};
  hud::DrawShadow(gui, window);
  if (!skin_.Draw(gui, "interface/outer/customize_window", window))
    gui.Box(window,
            {.Fill = hud::ink::Window, .Line = hud::ink::Edge, .LineWidth = 1, .Radius = 5});
  const std::string_view name = engine::Trim(creation.Choices.NameText);
  // The name stands in the title as it is typed; a name of nothing but blanks counts as none and
  // shows the word for creating.
  hud::DrawText(gui, {10, 0, Window.x - 20, 24},
                name.empty() ? skin_.TextOr("UIO_COMMON_CTL_CREATE", "Create") : name,
                {.Size = 14,
                 .At = Align::MiddleCenter,
                 .Bold = true,
                 .Effect = engine::GuiStyle::TextEffect::Shadow});
  DrawName(gui, creation);
  DrawSexes(gui, creation);
  NewCharacter& choices = creation.Choices;
  bool changed = DrawSlider(gui, Row::Figure, choices.FigureIndex, NewCharacter::Figures);
  // Gathered with |= because || would skip the remaining sliders once one had changed, and they
  // would neither be drawn nor hear the event.
  changed |= DrawSlider(gui, Row::Height, choices.HeightStep, NewCharacter::Steps);
  changed |= DrawSlider(gui, Row::Volume, choices.VolumeStep, NewCharacter::Steps);
  changed |= DrawSlider(gui, Row::Cloth, choices.ClothIndex, NewCharacter::Cloths);
  // Looked up before its slider is drawn, so after a change the new name shows in the next pass.
  // If no object is found, the row has no second line. The slider has one place more than Weapons,
  // so its index runs from 0 to Weapons.
  const auto* weapon = skin_.Data().Data().ObjectById(choices.WeaponId());
  changed |= DrawSlider(gui, Row::Weapon, choices.WeaponIndex, NewCharacter::Weapons + 1,
                        weapon ? skin_.Text(weapon->NameKey) : std::string_view());
  // Asked for once after all five rows, and only when a value really changed.
  if (changed) creation.UpdateCreationPreview();
  DrawAnswers(gui, creation);
}

void CharacterCreationWindow::DrawName(engine::Gui& gui, CharacterCreation& creation) {
  constexpr Rect Field{86, 38, 150, 24};
  hud::DrawText(gui, {14, Field.y, 70, Field.height}, skin_.TextOr("UIO_NEWCHAR_STT_NAME", "Name"),
                Label);
  // The field gets NameText itself to work on, so ChangeName is called with the new text already
  // in place.
  if (hud::DrawTextField(gui, skin_, "name", Field, creation.Choices.NameText,
                         {.GreatestLength = rules::LongestName, .Framed = false, .TextSize = 13}))
    creation.ChangeName();
}

void CharacterCreationWindow::DrawSexes(engine::Gui& gui, CharacterCreation& creation) {
  constexpr float Y = 69, Width = 72, High = 36;
  hud::DrawText(gui, {14, Y, 70, High}, skin_.TextOr("UIO_NEWCHAR_STT_SEX", "Sex"), Label);
  const struct {
    const char *Id, *Picture, *Key, *Text;
    bool Female;
  } sexes[] = {{"male", "interface/outer/man", "UIO_NEWCHAR_CTL_MALE", "Male", false},
               {"female", "interface/outer/woman", "UIO_NEWCHAR_CTL_FEMALE", "Female", true}};
  // The pictures start at 86 and 164, and the second ends at 236, flush with the name field above.
  float x = 86;
  for (const auto& sex : sexes) {
    const bool on = creation.Choices.Female == sex.Female;
    const Rect at{x, Y, Width, High};
    x += Width + 6;
    gui.Draw(skin_.Picture(sex.Picture, on ? "_on" : "_off"), at);
    hud::DrawText(gui, {at.x, at.Bottom() + 1, at.width, 15}, skin_.TextOr(sex.Key, sex.Text),
                  {.Size = 11.5f,
                   .Ink = on ? hud::ink::Saffron : hud::ink::Second,
                   .At = Align::MiddleCenter,
                   .Bold = on});
    // HitButton stands before the test of on, so the button of the chosen sex is still asked in
    // each pass. A press on it changes nothing and spares a new preview.
    if (!gui.HitButton(sex.Id, at) || on) continue;
    creation.Choices.Female = sex.Female;
    // The figure's text depends on the sex, so that is the one to explain after a switch, whatever
    // row was touched before.
    explained_ = Row::Figure;
    creation.UpdateCreationPreview();
  }
}

// Arrows and track only set wanted; the end of the method brings it into range and decides whether
// anything changed. count must be at least 2, as the step divides by count - 1, and value should
// come in between 0 and count - 1.
bool CharacterCreationWindow::DrawSlider(engine::Gui& gui, Row row, int& value, int count,
                                         std::string_view chosen) {
  constexpr struct {
    const char *Id, *Key, *Text;
  } Rows[] = {{"figure", "UIO_NEWCHAR_STT_FIGURE", "Look"},
              {"height", "UIO_NEWCHAR_STT_HEIGHT", "Height"},
              {"volume", "UIO_NEWCHAR_STT_VOLUME", "Build"},
              {"cloth", "UIO_NEWCHAR_STT_PROTECTOR", "Clothes"},
              {"weapon", "UIO_NEWCHAR_STT_WEAPON", "Weapon"}};
  // The row's number picks both the names and the height, so Rows has to keep the order of the
  // enum.
  const auto number = static_cast<std::size_t>(row);
  const auto& [id, key, text] = Rows[number];
  const float y = SliderY[number];
  // With a name for the choice, the label moves up by 7 and the name stands 7 below the middle, so
  // both fit in one row. Without one the label stays centred.
  const float apart = chosen.empty() ? 0 : 7;
  hud::DrawText(gui, {14, y - apart, 72, Arrow}, skin_.TextOr(key, text), Label);
  hud::DrawText(gui, {14, y + apart, 72, Arrow}, chosen,
                {.Size = 11.5f, .Ink = hud::ink::Saffron, .LeastSize = 8});

  int wanted = value;
  if (DrawPictureButton(gui, {id, 0}, {SliderX, y, Arrow, Arrow}, "interface/outer/arrow_left"))
    --wanted;
  if (DrawPictureButton(gui, {id, 1}, {SliderX + SliderWidth - Arrow, y, Arrow, Arrow},
                        "interface/outer/arrow_right"))
    ++wanted;
  const Rect track{SliderX + Arrow + 4, y, SliderWidth - 2 * Arrow - 8, Arrow};
  // The middle of the knob travels the track less one knob width: 114 - 20 = 94. With 5 steps they
  // lie 23.5 apart, and a pointer at 170 gives (170 - 112 - 10) / 23.5 = 2.04, so step 2.
  const float step = (track.width - Arrow) / static_cast<float>(count - 1);
  if (gui.Hears(id, track)) {
    const float from = (gui.Pointer().x - track.x - Arrow / 2) / step;
    if (gui.Event().Kind == GuiEventKind::Press || gui.Event().Kind == GuiEventKind::Drag)
      wanted = static_cast<int>(std::lround(std::clamp(from, 0.0f, static_cast<float>(count))));
    gui.Use();
  }
  if (gui.Repainting()) {
    gui.Box({track.x, y + Arrow / 2 - 2, track.width, 4},
            {.Fill = hud::ink::Sunk, .Line = hud::ink::Edge, .LineWidth = 0.6f, .Radius = 2});
    for (int i = 0; i < count; ++i)
      gui.Fill({track.x + Arrow / 2 + step * static_cast<float>(i) - 0.5f, y + Arrow / 2 - 3, 1, 6},
               hud::ink::Edge);
    // The knob stands at value, not wanted, so a change made in this pass moves it in the next
    // one.
    skin_.Draw(gui, "interface/outer/slider",
               {track.x + step * static_cast<float>(value), y, Arrow, Arrow});
  }
  wanted = std::clamp(wanted, 0, count - 1);
  // An arrow pressed at either end is clamped back to the old value and ends here, so it causes no
  // new preview and leaves explained_ as it was.
  if (wanted == value) return false;
  value = wanted;
  explained_ = row;
  return true;
}

void CharacterCreationWindow::DrawAnswers(engine::Gui& gui, CharacterCreation& creation) {
  hud::DrawText(gui, {10, 279, Window.x - 20, 26}, creation.MessageText,
                {.Size = 11.5f,
                 .Ink = creation.MessageIsError ? hud::ink::Bad : hud::ink::Good,
                 .At = Align::MiddleCenter,
                 .Wrap = true});
  // While a request is out, checking and confirming are greyed so that no second one is sent.
  // Cancelling stays open, so the player can leave without waiting for the answer.
  const bool free = !creation.RequestOut;
  if (hud::DrawButton(gui, skin_, "overlap", {12, 308, 116, 24},
                      skin_.TextOr("UIO_NEWCHAR_CTL_CHECK_OVERLAP", "Unique check"),
                      {.Picture = "interface/outer/overlap", .TextSize = 11.5f, .Enabled = free}))
    creation.CheckNewCharacterName();
  if (hud::DrawButton(gui, skin_, "cancel", {136, 308, 116, 24},
                      skin_.TextOr("UIO_COMMON_CTL_CANCEL", "Cancel"),
                      {.Picture = "interface/outer/overlap", .TextSize = 11.5f}))
    creation.CancelCharacterCreation();
  if (hud::DrawButton(gui, skin_, "confirm", {12, 337, Window.x - 24, 28},
                      free ? skin_.TextOr("UIO_NEWCHAR_CTL_CONFIRM", "Confirm") : "...",
                      {.Picture = "interface/outer/button", .TextSize = 14, .Enabled = free}))
    creation.ConfirmNewCharacter();
}

CharacterCreationWindow::Explanation CharacterCreationWindow::Explain(
    const NewCharacter& choices) const {
  // Explanation holds views only, so the fallback title must outlive this call as well as the
  // texts of the skin.
  const auto of = [this](std::string_view title, std::string_view otherwise,
                         std::string_view text) {
    return Explanation{skin_.TextOr(title, otherwise), skin_.TextOr(text, "")};
  };
  switch (explained_) {
    case Row::Height:
      return of("UIO_NEWCHAR_STT_HEIGHT", "Height", "UIO_NEWCHAR_EXPLANATION_HEIGHT");
    case Row::Volume:
      return of("UIO_NEWCHAR_STT_VOLUME", "Build", "UIO_NEWCHAR_EXPLANATION_VOLUME");
    case Row::Weapon:
      return of("UIO_NEWCHAR_STT_WEAPON", "Weapon", "UIO_NEWCHAR_EXPLANATION_ARMY_SELECT");
    case Row::Figure:
    // Clothes have no text of their own here and share that of the figure.
    case Row::Cloth:
      break;
  }
  char title[64], text[64];
  // Builds a key such as UIO_NEWCHAR_STT_MAN_ followed by the figure's name. The array is taken by
  // reference so that sizeof gives 64 and not the size of a pointer.
  const auto write = [&](char(&key)[64], std::string_view kind) {
    const auto end = fmt::format_to_n(key, sizeof key, "UIO_NEWCHAR_{}_{}_{}", kind,
                                      choices.Female ? "FEMALE" : "MAN", choices.FigureName());
    // format_to_n tells the length the whole text would have had, even when it was cut, so the
    // view is capped at the buffer. It also writes no closing zero, which is why the length is
    // passed along.
    return std::string_view(key, std::min(end.size, sizeof key));
  };
  // Both keys live in buffers that end with this call; they may serve for looking up and must not
  // end up in the result.
  return of(write(title, "STT"), choices.FigureName(), write(text, "EXPLANATION"));
}

void CharacterCreationWindow::DrawExplanation(engine::Gui& gui, const NewCharacter& choices) {
  if (!gui.Repainting()) return;
  const Rect window{0, 0, ExplanationSize.x, ExplanationSize.y};
  hud::DrawShadow(gui, window);
  if (!skin_.Draw(gui, "interface/outer/explain-window", window))
    gui.Box(window,
            {.Fill = hud::ink::Window, .Line = hud::ink::Edge, .LineWidth = 1, .Radius = 5});
  const Explanation words = Explain(choices);
  hud::DrawText(gui, {14, 10, ExplanationSize.x - 28, 22}, words.Title,
                {.Size = 15, .Ink = hud::ink::Rare, .Bold = true});
  hud::DrawText(gui, {14, 36, ExplanationSize.x - 28, ExplanationSize.y - 46}, words.Text,
                {.Size = 12.5f, .At = Align::UpperLeft, .Wrap = true});
}

void CharacterCreationWindow::DrawTurning(engine::Gui& gui, CharacterCreation& creation) {
  skin_.Draw(gui, "interface/outer/rotate_window", {0, 0, TurningSize.x, TurningSize.y});
  constexpr float Side = 36, Y = (TurningSize.y - Side) / 2, Step = 44;
  // The four buttons start at 8, 52, 96 and 140; the last ends at 176, which leaves 8 free on the
  // right as on the left.
  const auto place = [](int i) { return Rect{8 + Step * static_cast<float>(i), Y, Side, Side}; };
  DrawPictureButton(gui, "rotate left", place(0), "interface/outer/rotate_left");
  DrawPictureButton(gui, "rotate right", place(1), "interface/outer/rotate_right");
  // Takes the held state and not the press, so the figure turns for as long as a finger is down: 1
  // for left, -1 for right, 0 for neither or both. It is set anew in each pass, after both buttons
  // have seen the event, so letting go stops the turning.
  creation.Rotating = static_cast<int>(gui.HoldOf("rotate left").Pressed) -
                      static_cast<int>(gui.HoldOf("rotate right").Pressed);
  // Zoom is a switch with two states, so pressing the same button again changes nothing.
  if (DrawPictureButton(gui, "zoom in", place(2), "interface/outer/zoomin")) creation.Zoomed = true;
  if (DrawPictureButton(gui, "zoom out", place(3), "interface/outer/zoomout"))
    creation.Zoomed = false;
}

bool CharacterCreationWindow::DrawPictureButton(engine::Gui& gui, engine::GuiId id, Rect at,
                                                std::string_view picture) {
  // Asked in each pass, before the test for repainting, because presses arrive with other events.
  const bool pressed = gui.HitButton(id, at);
  if (!gui.Repainting()) return pressed;
  // Pressed is tested before hovered, since a button under the finger can be both.
  const std::string_view ending = gui.HoldOf(id).Pressed ? "_press"
                                  : gui.IsHovered(id)    ? "_focus"
                                                         : "";
  const auto shown = skin_.Picture(picture, ending);
  // A picture without a version for this state is shown in its plain form, so the button does not
  // vanish when touched.
  gui.Draw(shown ? shown : skin_.Picture(picture), at);
  return pressed;
}

}  // namespace login
