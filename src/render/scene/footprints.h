#pragma once

#include <array>
#include <cstdint>
#include <deque>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/geometry.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "world/entities/entity_service.h"

namespace engine {
class Camera;
class Clocks;
}  // namespace engine
namespace world {
struct EntityScope;
class ModelStore;
}  // namespace world

namespace render {

// What whoever walks over sand or snow leaves there for a while. Lies on the ground, and goes with
// its world. Joined to the registry of entities; main thread only.
class Footprints final : public world::EntityService {
 public:
  static constexpr std::size_t Most = 2000;
  static constexpr float LifeMs = 20'000, FadingMs = 1020;

  Footprints(const world::EntityScope& scope, world::ModelStore& models,
             const engine::Clocks& time);
  ~Footprints() override;

  struct FootprintRecord {
    engine::Vec3 Position;  // of the toe
    float Heading;          // where it points, from +z towards +x
    bool Right, Snow;
    double Birth;  // game time
  };
  void AddFootprint(const FootprintRecord& made);
  // Eight of them ahead, in view: four on sand, four on snow.
  void StampFootprints(const world::Figure& figure);
  void Clear();
  std::size_t Count() const { return prints_.size(); }
  const FootprintRecord& At(std::size_t number) const { return prints_[number].Made; }

  void ClipEvent(world::Figure& figure, const gamedata::ModelFile::Event& event) override;
  void Forget(std::uint32_t uniqueId) override;

  static int FootprintFade(int remainingMs);  // 0 to 255
  static float FootprintTurnOut(float heading, bool right);
  // To the right of it on the ground, and to where it points: x and z of each.
  static std::array<float, 4> FootprintAxes(float heading);

 private:
  static constexpr int Side = 4;
  // Most ground is flat enough below a foot for four corners.
  struct Print {
    FootprintRecord Made;
    std::array<engine::Vec3, Side * Side> Corners;
    bool Flat;
  };
  struct Step {
    engine::Vec3 Place;
    double Time;
  };
  engine::Vec3 PlaceThen(const world::Figure& figure, double late);
  void Lay(Print& print) const;
  void Expire(double now);
  void Draw(engine::Camera& camera);
  void Add(const Print& print, std::uint8_t alpha);
  void BuildFootprintMaterials();

  const world::EntityScope& scope_;
  world::ModelStore& models_;
  const engine::Clocks& time_;
  std::deque<Print> prints_;                       // the oldest first
  std::unordered_map<std::uint32_t, Step> steps_;  // the last one of each walker
  std::unique_ptr<engine::Material> sand_, snow_;
  engine::Mesh mesh_{"Footprints"};  // sand, then snow
  engine::Subscription drawing_;     // while there are any

  std::vector<engine::Vec3> places_;
  std::vector<engine::Vec2> uvs_;
  std::vector<engine::Mesh::Bytes4> colors_;
  std::array<std::vector<std::uint32_t>, 2> indices_;
  std::array<std::uint8_t, 3> light_{};
};

}  // namespace render
