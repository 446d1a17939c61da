/*
 * Hears a button's press and paints its looks. DrawButton asks the gui for the hit on every event,
 * and only on a repaint turns hold and hover into a State. That picks the ending of the picture,
 * or the light of a plain box where no picture can be used. Sign and text go on top and move down
 * with a pressed face. Nothing is kept here between calls: the hold is looked up in the gui by id,
 * so a button needs the same id from one event to the next.
 */
#include "hud/kit/buttons.h"

#include "hud/kit/texts.h"

namespace hud {
namespace {

using engine::Color;
using engine::Rect;

enum class State : std::uint8_t { Plain, Focus, Press, Disabled };
// In the order of State, whose value is the index.
constexpr std::string_view Endings[] = {"", "_focus", "_press", "_disable"};
constexpr float Border = 12;  // pixels of the picture that are not stretched

State StateOf(const engine::Gui& gui, engine::GuiId id, bool enabled) {
  if (!enabled) return State::Disabled;
  if (gui.HoldOf(id).Pressed) return State::Press;
  return gui.IsHovered(id) ? State::Focus : State::Plain;
}

// Where the game has no picture for it.
void DrawPlain(engine::Gui& gui, Rect at, Dye dye, State state) {
  Color face = ColorOf(dye);
  if (state == State::Disabled) face = Color::Rgb(0x241D17);
  const float light = state == State::Focus ? 1.25f : state == State::Press ? 0.75f : 1;
  face = face * Color{light, light, light, 1};
  gui.Box(at, {.Fill = face, .Line = Color::Rgb(0x7A634B), .LineWidth = 1, .Radius = 4});
}

// Tries the dyed picture for this state, then the undyed one, then the one without an ending, and
// at last the plain box.
void DrawFace(engine::Gui& gui, const SkinPainter& skin, Rect at, const ButtonLook& look,
              State state) {
  const std::string_view ending = Endings[static_cast<std::size_t>(state)];
  engine::Handle<engine::Texture> picture;
  if (look.Picture.empty() && look.Main && state != State::Disabled) {
    const std::string_view dye = NameOf(*look.Main);
    // At most 1 + 12 + 8 = 21 characters are written, so 24 are enough; a longer dye name would be
    // cut.
    char name[24] = "_";
    const std::size_t length = 1 + dye.copy(name + 1, 12);
    picture = skin.Picture("interface/ifcommon/com_button",
                           {name, length + ending.copy(name + length, 8)});
  }
  const std::string_view base =
      look.Picture.empty() ? "interface/ifcommon/com_button" : look.Picture;
  if (!picture) picture = skin.Picture(base, ending);
  if (!picture) picture = skin.Picture(base);
  // Two borders of 12 take 24 pixels, so a narrower picture can't be split into borders and a
  // middle.
  if (!picture || picture->Width() < 2 * Border)
    return DrawPlain(gui, at, look.Main.value_or(Dye::Walnut), state);
  gui.Draw(picture, at,
           {.Border = engine::Edges::All(Border), .BorderScale = 1 / SkinPainter::PixelsPerUnit});
}

}  // namespace

bool DrawButton(engine::Gui& gui, const SkinPainter& skin, engine::GuiId id, Rect at,
                std::string_view text, const ButtonLook& look) {
  const bool pressed = [&] {
    const auto enabled = gui.Enabled(look.Enabled);
    return gui.HitButton(id, at);
  }();
  // A press is answered here; a call that paints ends in false.
  if (!gui.Repainting()) return pressed;
  const State state = StateOf(gui, id, look.Enabled);
  DrawFace(gui, skin, at, look, state);
  const TextLook words{.Size = look.TextSize,
                       .Ink = look.Enabled ? ink::OnButton : ink::Disabled,
                       .At = engine::Align::MiddleCenter,
                       .Bold = true,
                       .LeastSize = text_size::Count,
                       .Effect = engine::GuiStyle::TextEffect::Shadow};
  // The lip below the face is no part of it; a pressed face has moved down onto it.
  Rect face{at.x + 4, at.y, at.width - 8, at.height - 2.4f};
  if (state == State::Press) face.y += 1.4f;
  if (!look.Sign.empty()) {
    const float side = look.TextSize * 1.15f, gap = look.TextSize * 0.45f;
    const float wide = gui.MeasureText(text, StyleOf(words)).x;
    // Sign, gap and text are centred as one. Where they are wider than the face, the sign starts
    // at its left edge and the text gets what remains.
    const float left = face.x + std::max(0.0f, (face.width - wide - side - gap) / 2);
    skin.Draw(gui, look.Sign, {left, face.Center().y - side / 2, side, side});
    face = {left + side + gap, face.y, std::min(wide + 2, face.Right() - left - side - gap),
            face.height};
  }
  DrawText(gui, face, text, words);
  return false;
}

}  // namespace hud
