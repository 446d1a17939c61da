#include <algorithm>

#include "engine/gui/gui_painter.h"

namespace engine {
namespace {

constexpr double kHintAfter = 0.3;  // seconds of rest
constexpr float kHintWidth = 260;   // units, at most
constexpr Vec2 kBesidePointer{14, 18};
constexpr float kKnob = 20;

// What a control looks like now.
const GuiStyle::Look& LookNow(const GuiInternals& in, std::uint64_t key, const Rect& at,
                              const GuiStyle& style) {
  const auto orNormal = [&](const std::optional<GuiStyle::Look>& look) -> const GuiStyle::Look& {
    return look ? *look : style.normal;
  };
  if (!in.state.enabled) return orNormal(style.disabled);
  if (!in.fingers.empty()) {
    if (const GuiFinger* holder = in.HolderOf(key))
      return at.Contains(in.state.matrix.Undo(holder->point)) ? orNormal(style.pressed)
                                                              : style.normal;
    return style.normal;
  }
  return in.hovered == key ? orNormal(style.hover) : style.normal;
}

}  // namespace

void Gui::Label(Rect at, std::string_view text) {
  Text(at, text, in_.skin.label);
}

bool Gui::Button(GuiId id, Rect at, std::string_view text, const GuiStyle* style) {
  if (!Repainting()) return HitButton(id, at);
  const std::uint64_t key = in_.KeyOf(id);
  in_.Hears(key, at, GuiRecord::Kind::Tap);
  const GuiStyle& set = style ? *style : in_.skin.button;
  const GuiStyle::Look& look = LookNow(in_, key, at, set);
  GuiPainter painter(in_);
  painter.Background(at, set, look);
  painter.Text(at, text, set, look.text);
  return false;
}

bool Gui::Toggle(GuiId id, Rect at, bool on, std::string_view text, const GuiStyle* style) {
  if (!Repainting()) return HitButton(id, at) ? !on : on;
  const std::uint64_t key = in_.KeyOf(id);
  in_.Hears(key, at, GuiRecord::Kind::Tap);
  const GuiStyle& set = style ? *style : in_.skin.toggle;
  const GuiStyle::Look& look = LookNow(in_, key, at, set);
  GuiPainter painter(in_);
  const float side = std::min(at.height, set.text.size > 0 ? set.text.size * 1.45f : at.height);
  const Rect box{at.x, at.y + (at.height - side) / 2, side, side};
  painter.Background(box, set, look);
  if (on) {
    const Color color = in_.state.enabled ? in_.skin.accent : look.text;
    const Vec2 corner{box.x, box.y};
    const Vec2 bend = corner + Vec2(0.42f, 0.74f) * side;
    Line(corner + Vec2(0.2f, 0.52f) * side, bend + Vec2(0.03f) * side, side * 0.12f, color);
    Line(bend, corner + Vec2(0.8f, 0.26f) * side, side * 0.12f, color);
  }
  const float textAt = box.Right() + side * 0.4f;
  painter.Text({textAt, at.y, at.Right() - textAt, at.height}, text, set, look.text);
  return on;
}

float Gui::Slider(GuiId id, Rect at, float value, float least, float greatest) {
  const float range = greatest - least;
  if (!(range > 0)) return value;
  const float knob = std::min(kKnob, at.height), way = std::max(at.width - knob, 1.0f);
  const std::uint64_t key = in_.KeyOf(id);
  if (in_.Hears(key, at, GuiRecord::Kind::Control) && in_.event.kind != GuiEventKind::Wheel) {
    if (!in_.event.cancelled)
      value = least + std::clamp((Pointer().x - at.x - knob / 2) / way, 0.0f, 1.0f) * range;
    Use();
  }
  if (!Repainting()) return value;
  const GuiStyle& style = in_.skin.slider;
  const GuiStyle::Look& look = LookNow(in_, key, at, style);
  const float share = std::clamp((value - least) / range, 0.0f, 1.0f);
  const Rect ground{at.x, at.y + at.height / 2 - 3, at.width, 6};
  GuiPainter painter(in_);
  painter.Background(ground, style, style.normal);
  painter.Box({ground.x, ground.y, knob / 2 + share * way, ground.height},
              {.fill = in_.state.enabled ? in_.skin.accent : look.text, .radius = 3});
  painter.Background({at.x + share * way, at.y + (at.height - knob) / 2, knob, knob}, style,
                     in_.state.enabled && style.pressed ? *style.pressed : look);
  return value;
}

void Gui::Hint(Rect at, std::string_view text) {
  if (!Repainting() || !in_.fingers.empty() || !in_.Holds(at)) return;
  if (in_.now - in_.pointerRests < kHintAfter) return;
  // What the last repaint recorded later than this, or farther in front, covers the rectangle.
  const GuiRecord* top = in_.last.TopmostAt(in_.event.point);
  if (top && (top->depth < in_.state.depth ||
              (top->depth == in_.state.depth && in_.last.OrderOf(*top) >= in_.next.Count())))
    return;
  const GuiStyle& style = in_.skin.hint;
  const GuiState before = in_.state;
  const float factor = std::max(before.matrix.Factor(), 0.01f);
  in_.state = {.matrix = {{factor, 0}, {0, factor}, {0, 0}}, .depth = INT32_MIN};
  const Edges& pad = style.padding;
  const Vec2 size = glm::ceil(MeasureText(text, style, kHintWidth)) +
                    Vec2(pad.left + pad.right, pad.top + pad.bottom);
  const Vec2 room = in_.screen / factor - size;
  const Vec2 place = glm::max(Vec2(0), glm::min(in_.event.point / factor + kBesidePointer, room));
  GuiPainter painter(in_);
  painter.Background({place.x, place.y, size.x, size.y}, style, style.normal);
  painter.Text({place.x, place.y, size.x + 1, size.y}, text, style, style.normal.text);
  in_.state = before;
}

}  // namespace engine
