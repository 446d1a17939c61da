/*
 * Gives entity tests a registry on a headless engine, with ground they can shape and a clock that
 * advances only by frames. A test spawns records, usually calls PlayAs first if it needs an own
 * character, and lets time pass with Play.
 */
#pragma once

#include <functional>
#include <gtest/gtest.h>
#include <memory>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "gamedata/store/game_textures.h"
#include "net/records/own_character.h"
#include "world/entities/entity_manager.h"

namespace tests {

// Ground whose height is a function. Regions lie as they do around 0, 0.
struct MadeGround : world::EntityGround {
  // Height gets the whole point, y included, so it can answer differently for two floors above
  // each other.
  bool Dungeon = false;
  std::function<float(engine::Vec3)> Height = [](engine::Vec3) { return 0.0f; };
  engine::Vec3 Normal{0, 1, 0};

  bool IsDungeon() const override { return Dungeon; }
  engine::Vec3 RegionOrigin(int column, int row) const override {
    return {column * 1920.0f, 0, row * 1920.0f};
  }
  float FloorAt(engine::Vec3 point) const override { return Height(point); }
  engine::Vec3 GroundNormal(engine::Vec3) const override { return Normal; }
};

// Height comes last here but second in the place: At(100, 0, 21) is x 100, y 21, z 0.
inline net::Place At(float x, float z, float y = 0) {
  return {0, x, y, z};
}

inline net::SpawnRecord Somebody(std::uint32_t uniqueId,
                                 net::EntityKind kind = net::EntityKind::Monster) {
  net::SpawnRecord record;
  record.Kind = kind;
  record.UniqueId = uniqueId;
  return record;
}

// The registry without game data: nobody has a body. Each frame lasts 0.1 s.
class EntityTester : public testing::Test {
 protected:
  EntityTester() {
    engine_.Time().SetCaptureRate(10);
    registry_.World = &ground_;
  }

  world::EntityRecord* Find(std::uint32_t uniqueId) { return registry_.Entities.Find(uniqueId); }
  // Only for records that are admitted at once, since the entity is looked up and dereferenced
  // right away.
  world::EntityRecord& Spawn(const net::SpawnRecord& record) {
    registry_.SpawnOrQueue(record);
    return *Find(record.UniqueId);
  }
  // The own character, as if it were one of the others.
  world::EntityRecord& PlayAs(std::uint32_t uniqueId) {
    // The state and the figure must carry the same id. The spawn record is replaced whole, so set
    // its fields after this call.
    ownState_.UniqueId = uniqueId;
    own_.Spawn = Somebody(uniqueId, net::EntityKind::Character);
    registry_.OwnState = &ownState_;
    registry_.SetOwnFigure(own_);
    return own_;
  }
  // A part of a frame counts as a whole one: 0.25 s gives three frames.
  void Play(double seconds) {
    for (int frame = 0; frame < seconds * 10; ++frame) engine_.StepFrame();
  }

  // The order matters: models_ needs engine_ and textures_, registry_ needs models_ and settings_,
  // and own_ needs the engine's clock.
  MadeGround ground_;
  engine::Engine engine_{{.Screen = engine::ScreenKind::None}};
  gamedata::GameTextures textures_;
  world::ModelStore models_{engine_.Objects(), textures_};
  world::EntitySettings settings_;
  world::EntityManager& registry_ =
      engine_.Objects().Create("Entities").Add<world::EntityManager>(engine_, models_, settings_);
  net::OwnCharacterState ownState_;
  world::EntityRecord own_{engine_.Time()};
};

}  // namespace tests
