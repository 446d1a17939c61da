#include "render/scene/ground_ring.h"

#include <cmath>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/graphics/render_world.h"
#include "gamedata/store/game_textures.h"

namespace render {

using engine::Mat4;
using engine::Vec2;
using engine::Vec3;

namespace {

constexpr float AboveGround = 0.5f;
constexpr double Turns = 40;  // degrees a second

}  // namespace

void GroundRing::Draw(gamedata::GameTextures& textures, const char* picture, Vec3 place,
                      engine::Quat slope, double now) {
  const auto texture = textures.InterfaceTexture(picture);
  if (!texture) return;
  if (!mesh_) {
    constexpr float half = 0.5f;
    mesh_ = std::make_unique<engine::Mesh>("ground ring");
    mesh_->SetPositions(
        std::vector<Vec3>{{-half, 0, -half}, {half, 0, -half}, {half, 0, half}, {-half, 0, half}});
    mesh_->SetUvs(std::vector<Vec2>{{0, 0}, {1, 0}, {1, 1}, {0, 1}});
    mesh_->SetIndices(std::vector<std::uint32_t>{0, 2, 1, 0, 3, 2});
    material_ = engine::Material::Make("Tornvale/Sprite", "ground ring");
  }
  material_->SetMainTexture(texture);
  const auto degrees = static_cast<float>(std::fmod(now * Turns, 360));
  const Mat4 lying =
      glm::translate(Mat4(1), place + Vec3(0, AboveGround, 0)) * glm::mat4_cast(slope);
  const Mat4 turned = glm::rotate(lying, glm::radians(degrees), Vec3(0, 1, 0));
  engine::renderWorld.Draw(*mesh_, *material_, glm::scale(turned, Vec3(Size)));
}

}  // namespace render
