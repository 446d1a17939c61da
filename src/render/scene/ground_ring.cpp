/*
 * Lays a grid of 9 by 9 points on the ground and draws a picture over it that turns about the
 * middle. Draw does nothing without the picture, makes the mesh once, lets Lie place the points
 * and then renews positions and uvs at each call.
 */
#include "render/scene/ground_ring.h"

#include <cmath>

#include "engine/graphics/render_world.h"
#include "gamedata/store/game_textures.h"

namespace render {

using engine::Vec2;
using engine::Vec3;

namespace {

constexpr float AboveGround = 0.35f;
constexpr double Turns = 20;  // degrees a second

}  // namespace

// Where the ground falls off beside it, it stays with the middle.
void GroundRing::Lie(Vec3 place, const std::function<float(Vec3)>& heightAt) {
  // `place_` begins as NAN, which equals nothing, so the first call gets past this. Afterwards
  // `heightAt` is asked only when the place or the size has changed.
  if (place == place_ && Size == size_) return;
  place_ = place;
  size_ = Size;
  for (int i = 0; i < Side * Side; ++i) {
    // From -0.5 to 0.5 on both axes, with the middle at point 40; a size of 12 reaches 6 to each
    // side.
    const Vec2 part = Vec2(i % Side, i / Side) / static_cast<float>(Side - 1) - 0.5f;
    Vec3 point = place + Vec3(part.x, 0, part.y) * Size;
    const float height = heightAt(point);
    if (std::abs(height - place.y) < Size / 2) point.y = height;
    point.y += AboveGround;
    points_[static_cast<std::size_t>(i)] = point;
  }
}

void GroundRing::Draw(gamedata::GameTextures& textures, const char* picture, Vec3 place,
                      const std::function<float(Vec3)>& heightAt, double now) {
  const auto texture = textures.InterfaceTexture(picture);
  if (!texture) return;
  if (!mesh_) {
    std::vector<std::uint32_t> indices;
    for (std::uint32_t z = 1; z < Side; ++z)
      for (std::uint32_t x = 1; x < Side; ++x) {
        const std::uint32_t at = z * Side + x;
        indices.insert(indices.end(), {at, at - 1 - Side, at - 1, at, at - Side, at - 1 - Side});
      }
    mesh_ = std::make_unique<engine::Mesh>("ground ring");
    mesh_->SetOftenChanging(true);
    mesh_->SetPositions(points_);
    mesh_->SetIndices(indices);
    material_ = engine::Material::Make("Tornvale/Sprite", "ground ring");
  }
  material_->SetMainTexture(texture);
  Lie(place, heightAt);
  // The picture turns, not the points.
  const auto turn = static_cast<float>(glm::radians(std::fmod(now * Turns, 360)));
  const float cosine = std::cos(turn), sine = std::sin(turn);
  std::array<Vec2, Side * Side> uvs;
  for (std::size_t i = 0; i < uvs.size(); ++i) {
    const Vec2 part = Vec2(i % Side, i / Side) / static_cast<float>(Side - 1) - 0.5f;
    uvs[i] = Vec2(part.x * cosine - part.y * sine, part.x * sine + part.y * cosine) + 0.5f;
  }
  mesh_->SetPositions(points_);
  mesh_->SetUvs(uvs);
  engine::renderWorld.Draw(*mesh_, *material_, engine::Mat4(1));
}

}  // namespace render
