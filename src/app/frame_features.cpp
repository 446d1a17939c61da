/*
 * Adds the features behind the frames of the HUD to the table. They take their services from it,
 * so the messages, the own character's source, the options, the models, the sounds and the skill
 * info must have been made before. Among themselves only one order matters: the running buffs come
 * before the target, which takes them.
 */
#include "app/frame_features.h"

#include "app/tornvale_app.h"
#include "engine/core/engine.h"
#include "features/map/map_pings.h"
#include "features/map/minimap.h"
#include "features/menu/server_ping.h"
#include "features/messages/game_messages.h"
#include "features/messages/side_notices.h"
#include "features/own/own_character.h"
#include "features/own/own_events.h"
#include "features/own/own_frame.h"
#include "features/skills/running_buffs.h"
#include "features/skills/skill_info.h"
#include "features/targets/target_watch.h"
#include "options/options_store.h"
#include "render/sound/sound_player.h"
#include "world/body/model_store.h"

namespace app {

void MakeFrameFeatures(TornvaleApp& app) {
  features::FeatureTable& all = app.Features;
  all.Make<features::Minimap>("minimap", app.OwnEngine().Time());
  all.Make<features::MapPings>("map pings", app.OwnEngine().Time(),
                               all.Get<features::GameMessages>());
  // The services are named one by one, so a mix-up of them would show at the call.
  all.Make<features::OwnFrame>(
      "own frame", features::OwnFrame::Services{.Own = all.Get<features::OwnCharacterSource>(),
                                                .Options = all.Get<options::OptionsStore>(),
                                                .Models = all.Get<world::ModelStore>(),
                                                .Sounds = all.Get<render::SoundPlayer>()});
  all.Make<features::OwnEvents>("own events", all.Get<features::GameMessages>(),
                                all.Get<render::SoundPlayer>());
  // Kept in a variable for the target below; the others are left to the table alone.
  const auto& buffs = all.Make<features::RunningBuffs>(
      "running buffs", all.Get<features::SkillInfo>(), all.Get<render::SoundPlayer>());
  // It holds to the buffs made above. The table drops its rows from the back, so the target goes
  // before them.
  all.Make<features::TargetWatch>("target", buffs);
  all.Make<features::SideNotices>("side notices");
  all.Make<features::ServerPing>("server ping", app.OwnEngine().Time());
}

}  // namespace app
