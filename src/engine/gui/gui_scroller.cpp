#include "engine/gui/gui_scroller.h"

#include <algorithm>
#include <cmath>

#include "engine/gui/gui.h"
#include "engine/gui/gui_painter.h"

namespace engine {
namespace {

constexpr float kTakeOverAfter = 12;  // units of movement
constexpr float kWheelStep = 48;      // units for one of the wheel's three steps a notch
constexpr float kBarWidth = 6;
constexpr float kLeastThumb = 24;
constexpr float kBrake = 4;       // a second
constexpr float kLeastSpeed = 8;  // units a second
constexpr std::uint64_t kBarKey = 0x5C0B11B4A55A6E2Cu;

}  // namespace

void GuiScroller::Begin(std::uint64_t key, const Rect& at, Vec2& position, Vec2 contents,
                        bool group) {
  const Vec2 range = glm::max(contents - Vec2(at.width, at.height), Vec2(0));
  const Vec2 inside = glm::clamp(position, Vec2(0), range);
  if (inside != position) std::erase_if(in_.motions, [&](auto& m) { return m.key == key; });
  position = inside;
  GuiOpenScroll& open = in_.openScrolls.emplace_back();
  open.group = group;
  open.barKey = key ^ kBarKey;
  float thumbHeight = 0;
  if (range.y > 0) {
    open.bar = {at.Right() - kBarWidth, at.y, kBarWidth, at.height};
    thumbHeight = std::min(std::max(kLeastThumb, at.height * at.height / contents.y), at.height);
  }
  const float way = open.bar.height - thumbHeight;

  if (in_.event.kind == GuiEventKind::Repaint) {
    in_.Hears(key, at, GuiRecord::Kind::Control);
    Coast(key, position, range);
  } else {
    Gui gui(in_);
    const GuiEvent event = in_.event;
    TakeOver(key, at, range);
    if (way > 0 && in_.Hears(open.barKey, open.bar, GuiRecord::Kind::Control)) {
      position.y = (gui.Pointer().y - at.y - thumbHeight / 2) / way * range.y;
      gui.Use();
    } else if (in_.Hears(key, at, GuiRecord::Kind::Control)) {
      const GuiMatrix& m = in_.state.matrix;
      if (event.kind == GuiEventKind::Wheel) {
        position += event.delta * kWheelStep;
      } else if (event.kind == GuiEventKind::Drag) {
        const Vec2 moved = m.Undo(event.point) - m.Undo(event.point - event.delta);
        position -= moved;
        MotionOf(key).moved -= moved;
      }
      gui.Use();
    }
    position = glm::clamp(position, Vec2(0), range);
  }
  if (way > 0) open.thumb = {open.bar.x, at.y + way * position.y / range.y, kBarWidth, thumbHeight};
}

void GuiScroller::End() {
  const GuiOpenScroll open = in_.openScrolls.back();
  in_.openScrolls.pop_back();
  if (open.group) in_.layout.Close();
  if (in_.event.kind != GuiEventKind::Repaint || open.thumb.height <= 0) return;
  in_.Hears(open.barKey, open.bar, GuiRecord::Kind::Control);
  const GuiStyle& style = in_.skin.scrollBar;
  GuiPainter painter(in_);
  painter.Background(open.bar, style, style.normal);
  if (style.pressed) painter.Background(open.thumb, style, *style.pressed);
}

// A finger that pressed a button in the contents, and moves on, scrolls.
void GuiScroller::TakeOver(std::uint64_t key, const Rect& at, Vec2 range) {
  if (in_.event.kind != GuiEventKind::Drag || !in_.state.enabled || at.width <= 0) return;
  GuiFinger* finger = in_.FingerOf(in_.event);
  if (!finger || finger->scroller != key || finger->owner == key) return;
  const GuiMatrix& m = in_.state.matrix;
  const Vec2 moved = glm::abs(m.Undo(finger->point) - m.Undo(finger->pressedAt));
  if ((range.x > 0 && moved.x > kTakeOverAfter) || (range.y > 0 && moved.y > kTakeOverAfter))
    finger->owner = key;
}

GuiMotion& GuiScroller::MotionOf(std::uint64_t key) {
  const auto known = std::ranges::find(in_.motions, key, &GuiMotion::key);
  return known != in_.motions.end() ? *known : in_.motions.emplace_back(GuiMotion{.key = key});
}

void GuiScroller::Coast(std::uint64_t key, Vec2& position, Vec2 range) {
  const auto motion = std::ranges::find(in_.motions, key, &GuiMotion::key);
  if (motion == in_.motions.end()) return;
  const auto time = static_cast<float>(in_.frameTime);
  if (time <= 0) return;
  if (in_.HolderOf(key) || motion->moved != Vec2(0)) {
    motion->speed = glm::mix(motion->speed, motion->moved / time, 0.5f);
    motion->moved = {0, 0};
    return;
  }
  const Vec2 wanted = position + motion->speed * time;
  position = glm::clamp(wanted, Vec2(0), range);
  motion->speed *= std::exp(-kBrake * time);
  if (position != wanted || glm::length(motion->speed) < kLeastSpeed) in_.motions.erase(motion);
}

Gui::Scope Gui::Scroll(GuiId id, Rect at, Vec2& position, Vec2 contents) {
  const GuiState before = in_.state;
  GuiScroller(in_).Begin(in_.KeyOf(id), at, position, contents, false);
  in_.state.clip = in_.next.clips.Cut(before.clip, before.matrix, at);
  in_.state.matrix.at = before.matrix.Apply(Vec2(at.x, at.y) - glm::floor(position));
  return {in_, Scope::Kind::Scroll, before};
}

Gui::Scope Gui::Scroll(GuiId id, Vec2& position, float width, float height) {
  const GuiState before = in_.state;
  const Rect at = in_.layout.Open(GuiLayout::Kind::Scroll, {width, height});
  const Vec2 contents{at.width, in_.layout.ContentsOfOpen().y};
  // While the places are being worked out there is nothing yet to keep the position inside.
  Vec2 unknown{0};
  const bool known = in_.event.kind != GuiEventKind::Layout && !in_.layout.Missed();
  GuiScroller(in_).Begin(in_.KeyOf(id), at, known ? position : unknown, contents, true);
  in_.state.clip = in_.next.clips.Cut(before.clip, before.matrix, at);
  in_.state.matrix.at = before.matrix.Apply(Vec2(at.x, at.y) - glm::floor(position));
  return {in_, Scope::Kind::Scroll, before};
}

}  // namespace engine
