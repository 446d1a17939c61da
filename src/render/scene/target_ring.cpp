#include "render/scene/target_ring.h"

#include <cmath>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/graphics/render_world.h"
#include "gamedata/store/game_textures.h"
#include "world/body/model_store.h"
#include "world/entities/entity_manager.h"

namespace render {

using engine::Mat4;
using engine::Vec2;
using engine::Vec3;

namespace {

constexpr float Size = 12, AboveGround = 0.5f;
constexpr double Turns = 40;  // degrees a second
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
  const auto texture = models_.Textures().InterfaceTexture(Pictures[picture]);
  if (!texture) return;
  if (!mesh_) {
    constexpr float half = Size / 2;
    mesh_ = std::make_unique<engine::Mesh>("target ring");
    mesh_->SetPositions(
        std::vector<Vec3>{{-half, 0, -half}, {half, 0, -half}, {half, 0, half}, {-half, 0, half}});
    mesh_->SetUvs(std::vector<Vec2>{{0, 0}, {1, 0}, {1, 1}, {0, 1}});
    mesh_->SetIndices(std::vector<std::uint32_t>{0, 2, 1, 0, 3, 2});
  }
  auto& material = materials_[picture];
  if (!material) material = engine::Material::Make("Tornvale/Additive", "target ring");
  material->SetMainTexture(texture);
  const auto degrees = static_cast<float>(std::fmod(now * Turns, 360));
  const Mat4 lying = glm::translate(Mat4(1), place + Vec3(0, AboveGround, 0)) *
                     glm::mat4_cast(world::GroundSlopeRotation(registry_.World, place));
  engine::renderWorld.Draw(*mesh_, *material,
                           glm::rotate(lying, glm::radians(degrees), Vec3(0, 1, 0)));
}

}  // namespace render
