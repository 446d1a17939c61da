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
constexpr const char* PointPicture = "effect/select_01.ddj";

}  // namespace

void TargetRing::LateStep(double now, float) {
  auto& mark = registry_.Taps.GroundMark;
  if (!registry_.World || !registry_.Self.SelfHasOrder()) mark.reset();
  if (mark) Draw(PointPicture, *mark, now);
}

void TargetRing::Draw(const char* picture, Vec3 place, double now) {
  const auto texture = models_.Textures().InterfaceTexture(picture);
  if (!texture) return;
  if (!mesh_) {
    constexpr float half = Size / 2;
    mesh_ = std::make_unique<engine::Mesh>("target ring");
    mesh_->SetPositions(
        std::vector<Vec3>{{-half, 0, -half}, {half, 0, -half}, {half, 0, half}, {-half, 0, half}});
    mesh_->SetUvs(std::vector<Vec2>{{0, 0}, {1, 0}, {1, 1}, {0, 1}});
    mesh_->SetIndices(std::vector<std::uint32_t>{0, 2, 1, 0, 3, 2});
    material_ = engine::Material::Make("Tornvale/Additive", "target ring");
  }
  material_->SetMainTexture(texture);
  const auto degrees = static_cast<float>(std::fmod(now * Turns, 360));
  const Mat4 lying = glm::translate(Mat4(1), place + Vec3(0, AboveGround, 0)) *
                     glm::mat4_cast(world::GroundSlopeRotation(registry_.World, place));
  engine::renderWorld.Draw(*mesh_, *material_,
                           glm::rotate(lying, glm::radians(degrees), Vec3(0, 1, 0)));
}

}  // namespace render
