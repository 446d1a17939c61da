#include "render/scene/target_ring.h"

#include "world/body/model_store.h"
#include "world/entities/entity_manager.h"

namespace render {

using engine::Vec3;

namespace {

enum Picture { Point, Talker, Player, Fighter };
constexpr const char* Pictures[] = {"effect/select_01.ddj", "effect/select_02.ddj",
                                    "effect/select_03.ddj", "effect/select_04.ddj"};

Picture PictureOf(net::EntityKind kind) {
  using enum net::EntityKind;
  if (kind == Character) return Player;
  return kind == Monster || kind == Pet ? Fighter : Talker;
}

}  // namespace

void TargetRing::LateStep(double now, float) {
  auto& mark = registry_.Taps.GroundMark;
  if (!registry_.World || !registry_.Self.SelfHasOrder()) mark.reset();
  if (!registry_.World) return;
  if (mark) Draw(Point, *mark, now);
  pointed_ = mark || (pointed_ && registry_.Selected == 0);
  if (const world::EntityRecord* selected = registry_.Entities.Find(registry_.Selected)) {
    if (selected->Dead) return;
    // A gate without a body hangs in the air.
    const bool hangs = selected->Kind() == net::EntityKind::Gate && !selected->Body;
    const Vec3 down(0, hangs ? selected->PlateHeight : 0, 0);
    Draw(PictureOf(selected->Kind()), selected->Position - down, now);
  } else if (!registry_.Self.SelfDead() && (registry_.Selected != 0 || !pointed_)) {
    Draw(Player, registry_.Self.SelfPosition(), now);
  }
}

void TargetRing::Draw(int picture, Vec3 place, double now) {
  rings_[picture].Draw(models_.Textures(), Pictures[picture], place,
                       world::GroundSlopeRotation(registry_.World, place), now);
}

}  // namespace render
