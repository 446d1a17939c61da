#include "hud/kit/texts.h"

#include <algorithm>

namespace hud {

engine::GuiStyle StyleOf(const TextLook& look) {
  engine::GuiStyle style;
  style.text = {.size = look.Size, .bold = look.Bold, .wrap = look.Wrap, .align = look.At};
  style.effect = look.Effect;
  style.normal.text = look.Ink;
  return style;
}

void DrawText(engine::Gui& gui, engine::Rect at, std::string_view text, const TextLook& look) {
  if (!gui.Repainting() || text.empty()) return;
  engine::GuiStyle style = StyleOf(look);
  if (look.LeastSize > 0 && look.LeastSize < look.Size) {
    const float width = gui.MeasureText(text, style).x;
    if (width > at.width) {
      style.text.size = std::max(look.LeastSize, look.Size * at.width / width * 0.98f);
      // Letters are whole pixels high: they may not have shrunk as far as that.
      if (gui.MeasureText(text, style).x > at.width) style.text.size = look.LeastSize;
    }
  }
  gui.Text(at, look.Wrap ? text : gui.ShortenText(text, style, at.width), style);
}

}  // namespace hud
