/*
 * Scrolls a view by finger, wheel and bar. `Gui::Scroll` calls `Begin`, which keeps the position
 * in range, handles the event and pushes an entry on `OpenScrolls`; then it sets clip and matrix
 * for the contents. `End` pops that entry, so views nest and have to close in reverse order. Drags
 * collect movement in a `GuiMotion`, which `Coast` turns into speed on repaint and spends once the
 * finger is gone.
 */
#include "engine/gui/gui_scroller.h"

#include <algorithm>
#include <cmath>

#include "engine/gui/gui.h"
#include "engine/gui/gui_painter.h"

namespace engine {
namespace {

constexpr float TakeOverAfter = 12;  // units of movement
constexpr float WheelStep = 48;      // units for one of the wheel's three steps a notch
constexpr float BarWidth = 6;
constexpr float LeastThumb = 24;
constexpr float Brake = 4;        // a second
constexpr float LeastSpeed = 8;   // units a second
constexpr float Rounding = 0.5f;  // contents that stand out by less do fit
constexpr std::uint64_t BarKey = 0x5C0B11B4A55A6E2Cu;

}  // namespace

void GuiScroller::Begin(std::uint64_t key, const Rect& at, Vec2& position, Vec2 contents,
                        bool group) {
  Vec2 range = contents - Vec2(at.width, at.height);
  // Zero in each direction where the contents fit: 300 in 200 leaves 100, while 200.4 in 200
  // leaves 0.
  range *= Vec2(glm::greaterThan(range, Vec2(Rounding)));
  const Vec2 inside = glm::clamp(position, Vec2(0), range);
  // Out of range, for instance because the contents shrank: the old motion would only push against
  // the edge.
  if (inside != position) std::erase_if(in_.Motions, [&](auto& m) { return m.Key == key; });
  position = inside;
  GuiOpenScroll& open = in_.OpenScrolls.emplace_back();
  open.Group = group;
  open.BarKey = key ^ BarKey;
  float thumbHeight = 0;
  if (range.y > 0) {
    open.Bar = {at.Right() - BarWidth, at.y, BarWidth, at.height};
    // The thumb's share of the bar is the view's share of the contents: 200 of 800 gives 50, and
    // 200 of 2000 would give 20 but gets 24. In a view lower than that it fills the bar.
    thumbHeight = std::min(std::max(LeastThumb, at.height * at.height / contents.y), at.height);
  }
  const float way = open.Bar.height - thumbHeight;

  if (in_.Event.Kind == GuiEventKind::Repaint) {
    // The view is recorded before its contents and the bar after them, in `End`: at equal depth
    // the later record is on top.
    in_.Hears(key, at, GuiRecordKind::Control);
    Coast(key, position, range);
  } else {
    Gui gui(in_);
    const GuiEvent event = in_.Event;
    // Has to come before `Hears`, so that a new owner is already set when that asks.
    TakeOver(key, at, range);
    if (way > 0 && in_.Hears(open.BarKey, open.Bar, GuiRecordKind::Control)) {
      // Brings the thumb's middle to the pointer. With a bar of 200 from y = 0, a thumb of 50 and
      // a range of 600, a pointer at 100 gives (100 - 25) / 150 * 600 = 300. The clamp below
      // catches the ends.
      position.y = (gui.Pointer().y - at.y - thumbHeight / 2) / way * range.y;
      gui.Use();
    } else if (in_.Hears(key, at, GuiRecordKind::Control)) {
      const GuiMatrix& m = in_.State.Matrix;
      if (event.Kind == GuiEventKind::Wheel) {
        position += event.Delta * WheelStep;
      } else if (event.Kind == GuiEventKind::Drag) {
        // The difference of two undone points drops the origin and leaves the movement in local
        // units: 10 pixels at scale 2 are 5.
        const Vec2 moved = m.Undo(event.Point) - m.Undo(event.Point - event.Delta);
        position -= moved;
        // Several drags may come between two repaints, so they add up until `Coast` reads them.
        MotionOf(key).Moved -= moved;
      }
      gui.Use();
    }
    position = glm::clamp(position, Vec2(0), range);
  }
  if (way > 0) open.Thumb = {open.Bar.x, at.y + way * position.y / range.y, BarWidth, thumbHeight};
}

void GuiScroller::End() {
  const GuiOpenScroll open = in_.OpenScrolls.back();
  in_.OpenScrolls.pop_back();
  if (open.Group) in_.Layout.Close();
  if (in_.Event.Kind != GuiEventKind::Repaint || open.Thumb.height <= 0) return;
  in_.Hears(open.BarKey, open.Bar, GuiRecordKind::Control);
  const GuiStyle& style = in_.Skin.ScrollBar;
  GuiPainter painter(in_);
  painter.Background(open.Bar, style, style.Normal);
  if (style.Pressed) painter.Background(open.Thumb, style, *style.Pressed);
}

// A finger that pressed a button in the contents, and moves on, scrolls.
void GuiScroller::TakeOver(std::uint64_t key, const Rect& at, Vec2 range) {
  if (in_.Event.Kind != GuiEventKind::Drag || !in_.State.Enabled || at.width <= 0) return;
  GuiFinger* finger = in_.FingerOf(in_.Event);
  if (!finger || finger->Scroller != key || finger->Owner == key) return;
  const GuiMatrix& m = in_.State.Matrix;
  // Measured from the press, not from the last event, so slow drags count too; only directions
  // with something to scroll can take over.
  const Vec2 moved = glm::abs(m.Undo(finger->Point) - m.Undo(finger->PressedAt));
  if ((range.x > 0 && moved.x > TakeOverAfter) || (range.y > 0 && moved.y > TakeOverAfter))
    finger->Owner = key;
}

GuiMotion& GuiScroller::MotionOf(std::uint64_t key) {
  const auto known = std::ranges::find(in_.Motions, key, &GuiMotion::Key);
  return known != in_.Motions.end() ? *known : in_.Motions.emplace_back(GuiMotion{.Key = key});
}

void GuiScroller::Coast(std::uint64_t key, Vec2& position, Vec2 range) {
  const auto motion = std::ranges::find(in_.Motions, key, &GuiMotion::Key);
  if (motion == in_.Motions.end()) return;
  const auto time = static_cast<float>(in_.FrameTime);
  if (time <= 0) return;
  if (in_.HolderOf(key) || motion->Moved != Vec2(0)) {
    // Half old speed, half new: 10 units in 0.02 seconds from rest give 250 a second. A finger
    // that holds still halves the speed at each repaint, so letting go after a pause hardly
    // coasts.
    motion->Speed = glm::mix(motion->Speed, motion->Moved / time, 0.5f);
    motion->Moved = {0, 0};
    return;
  }
  const Vec2 wanted = position + motion->Speed * time;
  position = glm::clamp(wanted, Vec2(0), range);
  // Exponential in time, so the slowing doesn't depend on the frame rate: after a quarter of a
  // second about 37% is left.
  motion->Speed *= std::exp(-Brake * time);
  if (position != wanted || glm::length(motion->Speed) < LeastSpeed) in_.Motions.erase(motion);
}

Gui::Scope Gui::Scroll(GuiId id, Rect at, Vec2& position, Vec2 contents) {
  const GuiState before = in_.State;
  GuiScroller(in_).Begin(in_.KeyOf(id), at, position, contents, false);
  in_.State.Clip = in_.Next.Clips.Cut(before.Clip, before.Matrix, at);
  // The contents move by whole units, while `position` keeps its fraction so that slow coasting
  // still adds up. `Begin` comes first because it may change the position.
  in_.State.Matrix.At = before.Matrix.Apply(Vec2(at.x, at.y) - glm::floor(position));
  return {in_, Scope::Kind::Scroll, before};
}

Gui::Scope Gui::Scroll(GuiId id, Vec2& position, float width, float height) {
  const GuiState before = in_.State;
  const Rect at = in_.Layout.Open(GuiLayout::Kind::Scroll, {width, height});
  const Vec2 contents{at.width, in_.Layout.ContentsOfOpen().y};
  // While the places are being worked out there is nothing yet to keep the position inside.
  Vec2 unknown{0};
  const bool known = in_.Event.Kind != GuiEventKind::Layout && !in_.Layout.Missed();
  // With `unknown` the clamping hits a throwaway value and the caller's position survives. The
  // last argument makes `End` close the layout group opened above.
  GuiScroller(in_).Begin(in_.KeyOf(id), at, known ? position : unknown, contents, true);
  in_.State.Clip = in_.Next.Clips.Cut(before.Clip, before.Matrix, at);
  in_.State.Matrix.At = before.Matrix.Apply(Vec2(at.x, at.y) - glm::floor(position));
  return {in_, Scope::Kind::Scroll, before};
}

}  // namespace engine
