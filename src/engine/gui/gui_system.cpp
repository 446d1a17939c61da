/*
 * Stands between the engine's frame and the interface's inner state in `GuiInternals`. Input is
 * queued by `Take` as it comes, `RunPass` sends it and repaints, and `Render` draws what that
 * left. Questions from the world are answered from `Last`, the records of the last repaint, so
 * they can be asked before this frame's pass. Inside, points count from the upper left corner, and
 * the methods for the world turn y around.
 */
#include "engine/gui/gui_system.h"

#include <algorithm>
#include <limits>

#include "engine/gui/gui.h"
#include "engine/gui/gui_calls.h"
#include "engine/gui/gui_internals.h"
#include "engine/gui/gui_renderer.h"
#include "engine/text/text_engine.h"

namespace engine {

GuiSystem::GuiSystem(TextEngine& texts) : in_(std::make_unique<GuiInternals>(texts)) {
  in_->Skin = DefaultSkin();
  in_->Skin.Font = texts.BuiltIn("Fonts/LiberationSans-Regular");
  in_->Skin.BoldFont = texts.BuiltIn("Fonts/LiberationSans-Bold");
}

GuiSystem::~GuiSystem() = default;

// Notes the state of the finger and button first, then queues the event. A touch is known by both
// together, so two buttons of one mouse are two touches.
void GuiSystem::Take(const GuiEvent& event) {
  auto& touches = in_->Touches;
  const auto touch = std::ranges::find_if(touches, [&](const GuiTouch& known) {
    return known.Finger == event.Finger && known.Button == event.Button;
  });
  if (event.Kind == GuiEventKind::Press) {
    // The claims are looked up once, at the press, and kept with the touch. `WentDownOnClaim`
    // therefore gives the same answer wherever the finger moves later.
    const GuiTouch down{event.Finger, event.Button, true, false, in_->Last.ClaimsAt(event.Point)};
    if (touch != touches.end())
      *touch = down;
    else
      touches.push_back(down);
  } else if (touch != touches.end() && touch->Down &&
             (event.Kind == GuiEventKind::Drag || event.Kind == GuiEventKind::Release)) {
    // Read before the release clears it, so that the release of a captured touch is swallowed too.
    const bool captured = touch->Captured;
    if (event.Kind == GuiEventKind::Release) touch->Down = touch->Captured = false;
    if (captured) return;
  }
  if (GuiEvent* earlier = in_->WaitingMove(event)) {
    // A mouse may report a thousand moves a second: one a frame is enough.
    const Vec2 delta = earlier->Delta + event.Delta;
    *earlier = event;
    // The newest event wins, but the way adds up: deltas of 3 and 4 become 7, and no movement is
    // lost.
    earlier->Delta = delta;
    return;
  }
  in_->Waiting.push_back(event);
}

void GuiSystem::SetComposition(std::string text) {
  in_->Composition = std::move(text);
}

void GuiSystem::RunPass(std::span<Component* const> components, Vec2 screenSize, double realTime) {
  GuiInternals& in = *in_;
  // There is no earlier moment to measure from before the first pass, so its frame time is 0. A
  // clock that runs backwards gives 0 as well, never a negative time.
  in.FrameTime = in.Passes ? std::max(0.0, realTime - in.Now) : 0;
  in.Now = realTime;
  in.Screen = screenSize;
  GuiCalls calls(in, Failed);
  calls.TakeParts(components);
  // Goes by index and sends a copy, so the loop stays valid even if `Waiting` grows while a
  // handler runs.
  for (std::size_t i = 0; i < in.Waiting.size(); ++i) calls.Send(GuiEvent(in.Waiting[i]));
  in.Waiting.clear();
  calls.Repaint();
}

std::vector<GuiShown> GuiSystem::RepaintAgain() {
  std::vector<GuiShown> shown;
  in_->FrameTime = 0;
  in_->Shown = &shown;
  GuiCalls(*in_, Failed).Repaint();
  // `shown` is a local of this call, so the pointer must not outlast it.
  in_->Shown = nullptr;
  return shown;
}

void GuiSystem::Render() {
  if (!renderer_) renderer_ = std::make_unique<GuiRenderer>();
  in_->Sheet.CopyNew();
  renderer_->Draw(in_->Drawing, in_->Texts, in_->Screen);
}

bool GuiSystem::IsClaimed(Vec2 screenPoint, std::uint32_t layers) const {
  if (Alone) return layers & 1;
  // With a screen 1080 high, y = 200 from below is looked up at 880 from above. The result is a
  // mask, and one common bit with `layers` is enough.
  return in_->Last.ClaimsAt({screenPoint.x, in_->Screen.y - screenPoint.y}) & layers;
}

bool GuiSystem::WentDownOnClaim(int finger, int button, std::uint32_t layers) const {
  return std::ranges::any_of(in_->Touches, [&](const GuiTouch& touch) {
    return touch.Finger == finger && touch.Button == button && (touch.Claims & layers);
  });
}

void GuiSystem::CaptureForWorld(int finger, int button) {
  const auto isIts = [&](const auto& thing) {
    return thing.Finger == finger && thing.Button == button;
  };
  // An earlier tap of the same finger may still wait: only what began with its last press goes.
  auto& waiting = in_->Waiting;
  // For press, release, press, drag of one finger, `from` ends at the second press and the first
  // tap stays. Without a waiting press it stays at the beginning, and all waiting drags and
  // releases of the finger go.
  auto from = waiting.begin();
  bool pressWaits = false;
  for (auto event = waiting.begin(); event != waiting.end(); ++event)
    if (isIts(*event) && event->Kind == GuiEventKind::Press) from = event, pressWaits = true;
  waiting.erase(std::remove_if(from, waiting.end(),
                               [&](const GuiEvent& event) {
                                 return isIts(event) && (event.Kind == GuiEventKind::Press ||
                                                         event.Kind == GuiEventKind::Drag ||
                                                         event.Kind == GuiEventKind::Release);
                               }),
                waiting.end());
  // With no press in the queue, the interface may already know this finger and has to forget it.
  // Otherwise its entry stays for an earlier tap.
  if (!pressWaits) std::erase_if(in_->Fingers, isIts);
  // Only a touch that is still down is captured; `Take` then drops its drags and its release.
  for (GuiTouch& touch : in_->Touches)
    if (isIts(touch)) touch.Captured = touch.Down;
}

std::optional<Vec2> GuiSystem::PointOn(const Component& component, GuiId id) const {
  const GuiRecord* record = in_->Last.Find(GuiInternals::KeyOf(id, component.Id()));
  if (!record) return std::nullopt;
  // `Place` maps the unit square onto the control, so this is the middle even of a turned one.
  const Vec2 middle = record->Place.Apply({0.5f, 0.5f});
  if (in_->Last.TopmostAt(middle) != record) return std::nullopt;
  return Vec2(middle.x, in_->Screen.y - middle.y);
}

std::vector<Vec2> GuiSystem::ControlPoints() const {
  std::vector<Vec2> points;
  for (const GuiRecord& record : in_->Last.All()) {
    if (record.Kind == GuiRecordKind::Closed || record.Kind == GuiRecordKind::Claim) continue;
    const Vec2 middle = record.Place.Apply({0.5f, 0.5f});
    if (in_->Last.TopmostAt(middle) == &record)
      points.emplace_back(middle.x, in_->Screen.y - middle.y);
  }
  return points;
}

std::uint64_t GuiSystem::Pressed() const {
  return in_->Pressed;
}

bool GuiSystem::HasKeyboard() const {
  // Focus alone isn't enough: a text field sets `KeyboardKey` and `KeyboardField` when it draws
  // itself focused, so the two belong together.
  return in_->Focus != 0 && in_->Focus == in_->KeyboardKey;
}
Rect GuiSystem::KeyboardField() const {
  return in_->KeyboardField;
}
void GuiSystem::SetClipboard(Clipboard clipboard) {
  in_->Clipboard = std::move(clipboard);
}
GuiSkin& GuiSystem::Skin() {
  return in_->Skin;
}
std::int64_t GuiSystem::Passes() const {
  return in_->Passes;
}

}  // namespace engine
