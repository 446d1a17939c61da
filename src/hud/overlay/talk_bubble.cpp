/*
 * Shows a cursor picture as a bubble, either at a tapped spot until the next press or, while a
 * shape is forced, where the finger or mouse is. ShowTalkBubbleAt sets the tapped one, OnFrame
 * hides it and moves the forced one, and OnGui draws whichever counts, the forced one first.
 */
#include "hud/overlay/talk_bubble.h"

#include <algorithm>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/gui/gui.h"
#include "engine/input/input.h"
#include "hud/game_hud.h"
#include "world/entities/entity_manager.h"

namespace hud {

using engine::Vec2;

namespace {

constexpr int InFrontOfWindows = -100;

}  // namespace

void TalkBubble::ShowTalkBubbleAt(Vec2 point, std::uint32_t uniqueId) {
  // The old bubble goes first, so a spot with the plain pointer or without a picture ends with
  // none.
  HideTalkBubble();
  const int shape = ShapeAt(point);
  if (shape == pointer_shape::Plain || !pictures_.Find(shape)) return;
  shape_ = shape;
  entity_ = uniqueId;
  point_ = point;
  // OnFrame skips its checks in this frame, or the very press that opened the bubble would close
  // it.
  frame_ = OwnEngine().Time().Frame();
}

void TalkBubble::FollowPointer() {
  const engine::Input& input = OwnEngine().Inputs();
  const int forced = ForcedShape();
  const bool begins = forced != forced_;
  forced_ = forced;
  if (forced == 0) return;
  // A finger goes before the mouse. The mouse counts only when the forcing begins or its button is
  // held; otherwise the last place stays.
  if (!input.Touches().empty())
    forcedAt_ = input.Touches().front().Point;
  else if (begins || input.Pointer().Held[0])
    forcedAt_ = input.Pointer().Point;
}

void TalkBubble::OnFrame() {
  FollowPointer();
  if (!IsShown() || frame_ == OwnEngine().Time().Frame()) return;
  const engine::Input& input = OwnEngine().Inputs();
  const bool pressed = input.Pointer().WentDown[0] ||
                       std::ranges::any_of(input.Touches(), [](const engine::Touch& touch) {
                         return touch.Phase == engine::TouchPhase::Began;
                       });
  const world::EntityManager* registry = hud_.World().Entities.Get();
  // The bubble also goes when its entity is no longer found.
  if (pressed || !registry || !registry->Entities.Find(entity_)) HideTalkBubble();
}

void TalkBubble::OnGui(engine::Gui& gui) {
  constexpr float Size = 32 * 1.25f;  // frame units, whatever the picture's own size
  const int shape = forced_ != 0 ? forced_ : shape_;
  if (!gui.Repainting() || shape == pointer_shape::None) return;
  const gamedata::CursorImage* image = pictures_.Find(shape);
  const auto picture = pictures_.TextureOf(shape);
  if (!image || !picture) return;
  const auto front = gui.Depth(InFrontOfWindows);
  // Pictures narrower than 32 count as 32 and so aren't blown up to full size: 64 wide gives 40
  // units, 16 wide gives 20.
  const float scale =
      Size / static_cast<float>(std::max(32, picture->Width())) * hud_.Screen().HudUnit();
  const Vec2 point = forced_ != 0 ? forcedAt_ : point_;
  // Input counts y from the bottom and the gui from the top: 300 on a screen 1080 high becomes
  // 780. The hotspot is scaled along with the picture, so it stays on the point.
  const Vec2 corner = Vec2(point.x, gui.ScreenSize().y - point.y) - image->Hotspot * scale;
  gui.Draw(picture, {corner.x, corner.y, static_cast<float>(picture->Width()) * scale,
                     static_cast<float>(picture->Height()) * scale});
}

}  // namespace hud
