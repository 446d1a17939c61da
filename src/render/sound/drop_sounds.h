#pragma once

#include "render/sound/sound_player.h"
#include "world/entities/entity_service.h"

namespace render {

// Whatever falls to the ground is heard there. Joined to the registry of entities.
class DropSounds final : public world::EntityService {
 public:
  explicit DropSounds(SoundPlayer& sounds) : sounds_(sounds) {}

  void Came(world::EntityRecord& entity) override {
    if (entity.Kind() == net::EntityKind::Item)
      sounds_.FindEffectSoundRow({"ITEM", "SND_DROPITEM", "*", "*", "*", "*"}, entity.Position);
  }

 private:
  SoundPlayer& sounds_;
};

}  // namespace render
