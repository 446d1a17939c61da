#include "hud/overlay/talk_bubble.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>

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

// The game's pointers by their numbers, and the pixel of each that points.
struct Shape {
  int Id;
  Vec2 Tip;
};
constexpr Shape Fist{150, {11, 10}}, Talk{152, {2, 26}}, Hand{174, {3, 22}};
constexpr Shape Shapes[] = {Fist, Talk, Hand};

int ShapeFor(const world::EntityRecord& entity) {
  using enum net::EntityKind;
  switch (entity.Kind()) {
    case Npc:
    case Gate:
      return Talk.Id;
    case Monster:
      return Fist.Id;
    case Item:
      return Hand.Id;
    default:
      return 0;
  }
}

}  // namespace

void TalkBubble::ShowTalkBubbleAt(Vec2 point, std::uint32_t uniqueId) {
  HideTalkBubble();
  const world::EntityManager* registry = hud_.World().Entities.Get();
  const world::EntityRecord* entity = registry ? registry->Entities.Find(uniqueId) : nullptr;
  const int shape = entity ? ShapeFor(*entity) : 0;
  if (shape == 0) return;
  shape_ = shape;
  entity_ = uniqueId;
  point_ = point;
  frame_ = OwnEngine().Time().Frame();
}

void TalkBubble::OnFrame() {
  if (!IsShown() || frame_ == OwnEngine().Time().Frame()) return;
  const engine::Input& input = OwnEngine().Inputs();
  const bool pressed = input.Pointer().WentDown[0] ||
                       std::ranges::any_of(input.Touches(), [](const engine::Touch& touch) {
                         return touch.Phase == engine::TouchPhase::Began;
                       });
  const world::EntityManager* registry = hud_.World().Entities.Get();
  if (pressed || !registry || !registry->Entities.Find(entity_)) HideTalkBubble();
}

void TalkBubble::OnGui(engine::Gui& gui) {
  constexpr float Pixel = 1.25f;  // of the picture, in frame units
  if (!gui.Repainting() || !IsShown()) return;
  const auto picture = art_.Find(fmt::format("Cursors/{}", shape_));
  const auto shape = std::ranges::find(Shapes, shape_, &Shape::Id);
  if (!picture || shape == std::end(Shapes)) return;
  const auto front = gui.Depth(InFrontOfWindows);
  const float scale = Pixel * hud_.Screen().HudUnit();
  const Vec2 corner = Vec2(point_.x, gui.ScreenSize().y - point_.y) - shape->Tip * scale;
  gui.Draw(picture, {corner.x, corner.y, static_cast<float>(picture->Width()) * scale,
                     static_cast<float>(picture->Height()) * scale});
}

}  // namespace hud
