/*
 * Chooses in each frame which rings to draw: one at the tapped place while the own figure has an
 * order, and one under the selected entity or else under the own figure. Each picture has a ring
 * of its own, so two can show at once.
 */
#include "render/scene/target_ring.h"

#include <algorithm>

#include "world/body/model_store.h"
#include "world/entities/entity_manager.h"

namespace render {

using engine::Vec3;

namespace {

constexpr float Size = 12, Largest = 40;
constexpr float RoundBody = 0.9f;  // of its length

enum Picture { Point, Talker, Player, Fighter };
constexpr const char* Pictures[] = {"effect/select_01.ddj", "effect/select_02.ddj",
                                    "effect/select_03.ddj", "effect/select_04.ddj"};

Picture PictureOf(net::EntityKind kind) {
  using enum net::EntityKind;
  if (kind == Character) return Player;
  return kind == Monster || kind == Pet ? Fighter : Talker;
}

// A body 20 long at scale 1 gets 0.9 * 20 = 18; one of 60 would get 54 and is held at 40. Without
// a usable shape it is `Size`.
float SizeAround(const world::BodyModel* body) {
  if (!body || !body->Shape() || body->Shape()->RestBounds().Empty()) return Size;
  const Vec3 half = body->Shape()->RestBounds().Extent();
  const float length = 2 * std::max(half.x, half.z) * body->Root().LocalScale().x;
  return std::clamp(RoundBody * length, Size, Largest);
}

}  // namespace

void TargetRing::LateShow(double now, float) {
  auto& mark = registry_.Taps.GroundMark;
  const world::Figure* own = registry_.OwnFigure();
  if (!registry_.World || !own || !own->HasOrder()) mark.reset();
  if (!registry_.World) return;
  if (mark) Draw(Point, *mark, Size, now);
  // Stays set after the mark is gone, until something is selected. So the ring doesn't jump back
  // under the own feet when the walk ends.
  pointed_ = mark || (pointed_ && registry_.Selected == 0);
  if (const world::EntityRecord* selected = registry_.Entities.Find(registry_.Selected)) {
    // A dead selection ends the frame here: the own figure gets no ring in its place.
    if (selected->Dead) return;
    // A gate without a body hangs in the air.
    const bool hangs = selected->Kind() == net::EntityKind::Gate && !selected->Body;
    const Vec3 down(0, hangs ? selected->PlateHeight : 0, 0);
    Draw(PictureOf(selected->Kind()), selected->Position - down, SizeAround(selected->Body.get()),
         now);
  } else if (own && !own->Dead && (registry_.Selected != 0 || !pointed_)) {
    Draw(Player, own->Position, Size, now);
  }
}

// Needs a world, which `LateShow` has checked, because the ring asks for the floor's height at its
// points.
void TargetRing::Draw(int picture, Vec3 place, float size, double now) {
  rings_[picture].Size = size;
  const auto heightAt = [this](Vec3 point) { return registry_.World->FloorAt(point); };
  rings_[picture].Draw(models_.Textures(), Pictures[picture], place, heightAt, now);
}

}  // namespace render
