/*
 * Draws the stock controls and answers for them. On a repaint they record their rectangle under
 * their key, pick a look by the state of fingers and pointer, and paint; on other events they only
 * work out an answer. Values such as `on` or the slider's number belong to the caller, who must
 * pass the returned one in again. `Hint` is different: it records nothing and draws in a state of
 * its own.
 */
#include <algorithm>

#include "engine/gui/gui_painter.h"

namespace engine {
namespace {

constexpr double HintAfter = 0.3;  // seconds of rest
constexpr float HintWidth = 260;   // units, at most
constexpr Vec2 BesidePointer{14, 18};
constexpr float Knob = 20;

// What a control looks like now.
const GuiStyle::Look& LookNow(const GuiInternals& in, std::uint64_t key, const Rect& at,
                              const GuiStyle& style) {
  const auto orNormal = [&](const std::optional<GuiStyle::Look>& look) -> const GuiStyle::Look& {
    return look ? *look : style.Normal;
  };
  if (!in.State.Enabled) return orNormal(style.Disabled);
  // While any finger is down nothing looks hovered. The held control looks pressed only as long as
  // its finger is over it, which is also where a release would count.
  if (!in.Fingers.empty()) {
    if (const GuiFinger* holder = in.HolderOf(key))
      return at.Contains(in.State.Matrix.Undo(holder->Point)) ? orNormal(style.Pressed)
                                                              : style.Normal;
    return style.Normal;
  }
  return in.Hovered == key ? orNormal(style.Hover) : style.Normal;
}

}  // namespace

void Gui::Label(Rect at, std::string_view text) {
  Text(at, text, in_.Skin.Label);
}

// The repaint answers false, so what the caller does on true happens on the release and not with
// each drawing.
bool Gui::Button(GuiId id, Rect at, std::string_view text, const GuiStyle* style) {
  if (!Repainting()) return HitButton(id, at);
  const std::uint64_t key = in_.KeyOf(id);
  in_.Hears(key, at, GuiRecordKind::Tap);
  const GuiStyle& set = style ? *style : in_.Skin.Button;
  const GuiStyle::Look& look = LookNow(in_, key, at, set);
  GuiPainter painter(in_);
  painter.Background(at, set, look);
  painter.Text(at, text, set, look.Text);
  return false;
}

bool Gui::Toggle(GuiId id, Rect at, bool on, std::string_view text, const GuiStyle* style) {
  if (!Repainting()) return HitButton(id, at) ? !on : on;
  const std::uint64_t key = in_.KeyOf(id);
  in_.Hears(key, at, GuiRecordKind::Tap);
  const GuiStyle& set = style ? *style : in_.Skin.Toggle;
  const GuiStyle::Look& look = LookNow(in_, key, at, set);
  GuiPainter painter(in_);
  // The box follows the text size but never exceeds the height: size 20 in a height of 40 gives
  // 29, centred with 5.5 above. Without a text size it takes the full height.
  const float side = std::min(at.height, set.Text.Size > 0 ? set.Text.Size * 1.45f : at.height);
  const Rect box{at.x, at.y + (at.height - side) / 2, side, side};
  painter.Background(box, set, look);
  if (on) {
    const Color color = in_.State.Enabled ? in_.Skin.Accent : look.Text;
    const Vec2 corner{box.x, box.y};
    const Vec2 bend = corner + Vec2(0.42f, 0.74f) * side;
    // Runs 0.03 of the side past the bend, in its own direction, so that the two strokes overlap
    // and leave no notch.
    Line(corner + Vec2(0.2f, 0.52f) * side, bend + Vec2(0.03f) * side, side * 0.12f, color);
    Line(bend, corner + Vec2(0.8f, 0.26f) * side, side * 0.12f, color);
  }
  const float textAt = box.Right() + side * 0.4f;
  painter.Text({textAt, at.y, at.Right() - textAt, at.height}, text, set, look.Text);
  return on;
}

float Gui::Slider(GuiId id, Rect at, float value, float least, float greatest) {
  const float range = greatest - least;
  // An empty or reversed range, or one that is not a number, leaves the value alone; nothing is
  // recorded or drawn then.
  if (!(range > 0)) return value;
  // The way is what the knob's centre can travel; at least 1, because it is divided by.
  const float knob = std::min(Knob, at.height), way = std::max(at.width - knob, 1.0f);
  const std::uint64_t key = in_.KeyOf(id);
  // Asked on repaint too, since this call also records the rectangle. The wheel is not used up
  // here.
  if (in_.Hears(key, at, GuiRecordKind::Control) && in_.Event.Kind != GuiEventKind::Wheel) {
    // A cancelled event is used but changes nothing. Otherwise, with x 100, width 220 and a knob
    // of 20, a pointer at 160 gives (160 - 100 - 10) / 200 = 0.25, which is 2 in a range from 0 to
    // 8. The clamp matters because a drag may leave the rectangle.
    if (!in_.Event.Cancelled)
      value = least + std::clamp((Pointer().x - at.x - knob / 2) / way, 0.0f, 1.0f) * range;
    Use();
  }
  if (!Repainting()) return value;
  const GuiStyle& style = in_.Skin.Slider;
  const GuiStyle::Look& look = LookNow(in_, key, at, style);
  // A value outside the range is drawn at the end of the track but returned as it came.
  const float share = std::clamp((value - least) / range, 0.0f, 1.0f);
  const Rect ground{at.x, at.y + at.height / 2 - 3, at.width, 6};
  GuiPainter painter(in_);
  painter.Background(ground, style, style.Normal);
  painter.Box({ground.x, ground.y, knob / 2 + share * way, ground.height},
              {.Fill = in_.State.Enabled ? in_.Skin.Accent : look.Text, .Radius = 3});
  painter.Background({at.x + share * way, at.y + (at.height - knob) / 2, knob, knob}, style,
                     in_.State.Enabled && style.Pressed ? *style.Pressed : look);
  return value;
}

void Gui::Hint(Rect at, std::string_view text) {
  if (!Repainting() || !in_.Fingers.empty() || !in_.Holds(at)) return;
  if (in_.Now - in_.PointerRests < HintAfter) return;
  // What the last repaint recorded later than this, or farther in front, covers the rectangle.
  const GuiRecord* top = in_.Last.TopmostAt(in_.Event.Point);
  // Equal depths are told apart by order, taking this repaint to record as the last one did: with
  // 12 records so far, a top of order 12 or more comes later. So call this after the control it
  // explains, or that control itself would hide the hint.
  if (top && (top->Depth < in_.State.Depth ||
              (top->Depth == in_.State.Depth && in_.Last.OrderOf(*top) >= in_.Next.Count())))
    return;
  const GuiStyle& style = in_.Skin.Hint;
  const GuiState before = in_.State;
  const float factor = std::max(before.Matrix.Factor(), 0.01f);
  // Keeps the size of the surrounding matrix but drops its turn and offset, and with the smallest
  // depth lies in front. The lower limit on the factor protects the divisions below.
  in_.State = {.Matrix = {{factor, 0}, {0, factor}, {0, 0}}, .Depth = INT32_MIN};
  const Edges& pad = style.Padding;
  const Vec2 size = glm::ceil(MeasureText(text, style, HintWidth)) +
                    Vec2(pad.Left + pad.Right, pad.Top + pad.Bottom);
  const Vec2 room = in_.Screen / factor - size;
  // Held inside the screen: 800 pixels at factor 2 and a width of 150 leave 250, so a pointer at
  // 500 gives 264 and then 250. The zero is applied last, so a hint larger than the screen still
  // shows its beginning.
  const Vec2 place = glm::max(Vec2(0), glm::min(in_.Event.Point / factor + BesidePointer, room));
  GuiPainter painter(in_);
  painter.Background({place.x, place.y, size.x, size.y}, style, style.Normal);
  painter.Text({place.x, place.y, size.x + 1, size.y}, text, style, style.Normal.Text);
  in_.State = before;
}

}  // namespace engine
