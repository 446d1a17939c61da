#include "combat/sounds/body_sounds.h"

#include "engine/platform/texts.h"
#include "render/sound/sound_player.h"
#include "world/entities/entity_scope.h"

namespace combat {

void BodySounds::ClipEvent(world::Figure& figure, const gamedata::ModelFile::Event& event) {
  using enum gamedata::ModelFile::Event::Kind;
  if (event.What != Sound && event.What != LeftStep && event.What != RightStep) return;
  if (figure.Kind() != net::EntityKind::Character || !figure.Body->IsShown() || !scope_.World)
    return;
  const std::string name = engine::ToUpper(event.Value);
  sounds_.FindEffectSoundRow(
      {"PLAYER", name, "-", "FIELD", scope_.World->GroundKindAt(figure.Position), "-"},
      figure.Position);
}

}  // namespace combat
