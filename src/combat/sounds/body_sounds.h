#pragma once

#include "world/entities/entity_service.h"

namespace render {
class SoundPlayer;
}
namespace world {
struct EntityScope;
}

namespace combat {

// What bodies are heard to do, as their clips tell it: steps, by the ground below them. Joined to
// the registry of entities; main thread only.
class BodySounds final : public world::EntityService {
 public:
  BodySounds(const world::EntityScope& scope, render::SoundPlayer& sounds)
      : scope_(scope), sounds_(sounds) {}

  void ClipEvent(world::Figure& figure, const gamedata::ModelFile::Event& event) override;

 private:
  const world::EntityScope& scope_;
  render::SoundPlayer& sounds_;
};

}  // namespace combat
