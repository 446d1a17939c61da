/*
 * Draws buttons from pictures that follow their state, either whole or through a round mask.
 * Presses are tested at every event, but pictures are looked up and drawn only in a repaint, after
 * the press test.
 */
#include "hud/kit/picture_buttons.h"

#include "hud/layout/rects.h"

namespace hud {

using engine::Rect;

ButtonState StateOf(const engine::Gui& gui, engine::GuiId id) {
  // Pressed comes before hovered, as both can hold at once.
  if (gui.HoldOf(id).Pressed) return ButtonState::Press;
  return gui.IsHovered(id) ? ButtonState::Focus : ButtonState::Normal;
}

engine::Handle<engine::Texture> ButtonPicture(const SkinPainter& skin, std::string_view name,
                                              ButtonState state) {
  constexpr std::string_view Endings[] = {"", "_focus", "_press"};
  // The state is the index, so the endings must keep the order of `ButtonState`.
  auto picture = skin.Picture(name, Endings[static_cast<std::size_t>(state)]);
  return picture ? picture : skin.Picture(name);
}

bool DrawImageButton(engine::Gui& gui, const SkinPainter& skin, engine::GuiId id, Rect at,
                     std::string_view name) {
  const bool pressed = gui.HitButton(id, at);
  if (gui.Repainting()) gui.Draw(ButtonPicture(skin, name, StateOf(gui, id)), at);
  return pressed;
}

bool RoundImageButtons::DrawRoundImageButton(engine::Gui& gui, const SkinPainter& skin,
                                             engine::GuiId id, Rect at, std::string_view name) {
  const bool pressed = gui.HitButton(id, at);
  if (!gui.Repainting()) return pressed;
  // Built at the first repaint and again when its texture is no longer valid. Passing it on keeps
  // `round_` from using its own centred disc.
  if (!mask_ || !mask_->StillValid()) mask_ = MakeRoundMask();
  round_.Draw(gui, ButtonPicture(skin, name, StateOf(gui, id)), at, mask_.get());
  return pressed;
}

void DrawRoundBackdrop(engine::Gui& gui, Rect at) {
  if (!gui.Repainting()) return;
  const Rect disc = ScaleRectAboutCenter(at, 1.1f);
  gui.Box(disc, {.Fill = {0.08f, 0.06f, 0.03f, 0.6f}, .Radius = disc.width / 2});
}

}  // namespace hud
