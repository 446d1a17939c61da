#pragma once

#include <memory>
#include <string_view>

#include "engine/gui/gui.h"
#include "hud/kit/masked_picture.h"
#include "hud/kit/skin_painter.h"

namespace hud {

// The pictures of one button: "name.ddj", "name_focus.ddj" and "name_press.ddj". A missing one
// falls back to the first.
enum class ButtonState : std::uint8_t { Normal, Focus, Press };
ButtonState StateOf(const engine::Gui& gui, engine::GuiId id);
engine::Handle<engine::Texture> ButtonPicture(const SkinPainter& skin, std::string_view name,
                                              ButtonState state);

// True once, on release inside.
bool DrawImageButton(engine::Gui& gui, const SkinPainter& skin, engine::GuiId id, engine::Rect at,
                     std::string_view name);
// The same, of which only the disc shows, whatever the picture has beside it. Whoever draws such
// buttons owns one of these; main thread only.
class RoundImageButtons {
 public:
  bool DrawRoundImageButton(engine::Gui& gui, const SkinPainter& skin, engine::GuiId id,
                            engine::Rect at, std::string_view name);

 private:
  MaskedPicture round_;
  std::unique_ptr<engine::Texture> mask_;
};

// The dark disc behind round buttons.
void DrawRoundBackdrop(engine::Gui& gui, engine::Rect at);

}  // namespace hud
