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
  in_->skin = DefaultSkin();
  in_->skin.font = texts.BuiltIn("Fonts/LiberationSans-Regular");
  in_->skin.boldFont = texts.BuiltIn("Fonts/LiberationSans-Bold");
}

GuiSystem::~GuiSystem() = default;

void GuiSystem::Take(const GuiEvent& event) {
  auto& touches = in_->touches;
  const auto touch = std::ranges::find_if(touches, [&](const GuiTouch& known) {
    return known.finger == event.finger && known.button == event.button;
  });
  if (event.kind == GuiEventKind::Press) {
    const GuiTouch down{event.finger, event.button, true, false, in_->last.ClaimsAt(event.point)};
    if (touch != touches.end())
      *touch = down;
    else
      touches.push_back(down);
  } else if (touch != touches.end() && touch->down &&
             (event.kind == GuiEventKind::Drag || event.kind == GuiEventKind::Release)) {
    const bool captured = touch->captured;
    if (event.kind == GuiEventKind::Release) touch->down = touch->captured = false;
    if (captured) return;
  }
  if (GuiEvent* earlier = in_->WaitingMove(event)) {
    // A mouse may report a thousand moves a second: one a frame is enough.
    const Vec2 delta = earlier->delta + event.delta;
    *earlier = event;
    earlier->delta = delta;
    return;
  }
  in_->waiting.push_back(event);
}

void GuiSystem::SetComposition(std::string text) {
  in_->composition = std::move(text);
}

void GuiSystem::RunPass(std::span<Component* const> components, Vec2 screenSize, double realTime) {
  GuiInternals& in = *in_;
  in.frameTime = in.passes ? std::max(0.0, realTime - in.now) : 0;
  in.now = realTime;
  in.screen = screenSize;
  GuiCalls calls(in, Failed);
  calls.TakeParts(components);
  for (std::size_t i = 0; i < in.waiting.size(); ++i) calls.Send(GuiEvent(in.waiting[i]));
  in.waiting.clear();
  calls.Repaint();
}

void GuiSystem::Render() {
  if (!renderer_) renderer_ = std::make_unique<GuiRenderer>();
  in_->sheet.CopyNew();
  renderer_->Draw(in_->drawing, in_->texts, in_->screen);
}

bool GuiSystem::IsClaimed(Vec2 screenPoint, std::uint32_t layers) const {
  return in_->last.ClaimsAt({screenPoint.x, in_->screen.y - screenPoint.y}) & layers;
}

bool GuiSystem::WentDownOnClaim(int finger, int button, std::uint32_t layers) const {
  return std::ranges::any_of(in_->touches, [&](const GuiTouch& touch) {
    return touch.finger == finger && touch.button == button && (touch.claims & layers);
  });
}

void GuiSystem::CaptureForWorld(int finger, int button) {
  const auto isIts = [&](const auto& thing) {
    return thing.finger == finger && thing.button == button;
  };
  // An earlier tap of the same finger may still wait: only what began with its last press goes.
  auto& waiting = in_->waiting;
  auto from = waiting.begin();
  bool pressWaits = false;
  for (auto event = waiting.begin(); event != waiting.end(); ++event)
    if (isIts(*event) && event->kind == GuiEventKind::Press) from = event, pressWaits = true;
  waiting.erase(std::remove_if(from, waiting.end(),
                               [&](const GuiEvent& event) {
                                 return isIts(event) && (event.kind == GuiEventKind::Press ||
                                                         event.kind == GuiEventKind::Drag ||
                                                         event.kind == GuiEventKind::Release);
                               }),
                waiting.end());
  if (!pressWaits) std::erase_if(in_->fingers, isIts);
  for (GuiTouch& touch : in_->touches)
    if (isIts(touch)) touch.captured = touch.down;
}

std::optional<Vec2> GuiSystem::PointOn(const Component& component, GuiId id) const {
  const GuiRecord* record = in_->last.Find(GuiInternals::KeyOf(id, component.Id()));
  if (!record) return std::nullopt;
  const Vec2 middle = record->place.Apply({0.5f, 0.5f});
  if (in_->last.TopmostAt(middle) != record) return std::nullopt;
  return Vec2(middle.x, in_->screen.y - middle.y);
}

bool GuiSystem::HasKeyboard() const {
  return in_->focus != 0 && in_->focus == in_->keyboardKey;
}
Rect GuiSystem::KeyboardField() const {
  return in_->keyboardField;
}
void GuiSystem::SetClipboard(Clipboard clipboard) {
  in_->clipboard = std::move(clipboard);
}
GuiSkin& GuiSystem::Skin() {
  return in_->skin;
}
std::int64_t GuiSystem::Passes() const {
  return in_->passes;
}

}  // namespace engine
