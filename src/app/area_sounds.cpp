/*
 * Sets the volume of the ambience on every tick once the game data is ready, and about once a
 * second looks up the area under the player to choose its music and ambience. The tables behind
 * this come from two text files and are read again whenever the generation of the data changes.
 * The same look also gives the player the hook that plays the sounds of its steps.
 */
#include "app/area_sounds.h"

#include "app/world_entry.h"
#include "app/world_owner.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/platform/texts.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/game_snapshot.h"
#include "options/options_store.h"
#include "render/sound/sound_player.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_settings.h"

namespace app {

namespace {

constexpr double Every = 1;
constexpr const char* Areas = "regioninfo.txt";
constexpr const char* Sounds = "server_dep/dezozoru/textdata/effectenvsnd.txt";

}  // namespace

AreaSounds::AreaSounds(const Services& services)
    : services_(services),
      ambient_(services.Sounds, services.Engine.Sounds(), services.Engine.Dice()) {}

void AreaSounds::LoadAmbientSounds() {
  // Noted before anything is read, so that a missing file is tried again with the next generation
  // of the data and not on every tick. The old tables go first as well: nothing of them survives a
  // failed load.
  generation_ = services_.Data.Generation();
  regions_ = {};
  ambient_.Table = {};
  const auto files = services_.Data.Snapshot();
  const auto areas = files ? files->TryReadFile(Areas) : std::nullopt;
  if (!areas) return;
  regions_ = render::RegionSoundTable::ParseRegionInfo(*areas);
  const auto sounds = files->TryReadFile(Sounds);
  if (!sounds) return;
  regions_.LoadAreaMusic(*sounds);
  ambient_.Table = render::AmbientTable::ParseAmbientSets(*sounds);
}

std::string_view AreaSounds::AreaOf(const world::WorldTerrain& world,
                                    const world::PlayerController& player) const {
  const engine::Vec3 at = player.Position();
  if (world.IsDungeon())
    return regions_.AreaAt(world.DungeonId() & 0xFF, world.DungeonId() >> 8, at.x, at.z);
  const world::RegionPlace region = world.RegionOf(at);
  const engine::Vec3 local = at - world.RegionOrigin(region.Column, region.Row);
  return regions_.AreaAt(region.Column, region.Row, local.x, local.z);
}

void AreaSounds::HearSteps(world::PlayerController& player) {
  player.ClipSound = [this, &player](std::string_view event) {
    // Asked for at each step, since the hook stays with the player while the viewer may come and
    // go.
    const render::WorldViewer* view = services_.Worlds.Viewer();
    if (!view) return;
    const std::string name = engine::ToUpper(event);
    services_.Sounds.FindEffectSoundRow(
        {"PLAYER", name, "-", "FIELD", view->World()->GroundKindAt(player.Position()), "-"},
        player.Position());
  };
}

void AreaSounds::Tick(double) {
  if (services_.Data.State() != gamedata::StoreState::Ready) return;
  if (generation_ != services_.Data.Generation()) LoadAmbientSounds();
  const options::GameOptions& options = services_.Options.Current();
  ambient_.SetAmbientVolume(
      options::GameOptions::VolumeGain(options.Environment, options.MuteEnvironment),
      options.MuteEnvironment);
  const double now = services_.Engine.Time().Time();
  ambient_.Tick(now);
  if (now < nextLook_) return;
  nextLook_ = now + Every;
  world::PlayerController* player = services_.Entry.Player();
  const render::WorldViewer* view = services_.Worlds.Viewer();
  // Without a player or a world the ambience is asked for no area, by day.
  if (!player || !view) return ambient_.PlayAmbientFor("", false, now);
  // Only an empty hook is filled, so a player object made anew gets its own at the next look.
  if (!player->ClipSound) HearSteps(*player);
  const std::string_view area = AreaOf(*view->World(), *player);
  if (const auto music = regions_.MusicOf(area); PlayMusic && !music.empty()) PlayMusic(music);
  ambient_.PlayAmbientFor(area, render::AmbientTable::IsNight(services_.Settings.TimeOfDay), now);
}

void AreaSounds::OnLeaveWorld() {
  // Lets the next tick look at once instead of waiting out the rest of the second.
  nextLook_ = 0;
}

}  // namespace app
