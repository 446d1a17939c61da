/*
 * Picks music and ambience by the area in which the player stands. Tick keeps the volume and the
 * ambient player going on each call, but looks up the area only once a second. OnWorld and the
 * server's clock push that look back, so that the time of day can be set before night or day is
 * chosen.
 */
#include "features/map/area_sounds.h"

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/region_sound_table.h"
#include "net/records/world.h"
#include "net/session/game_session.h"
#include "options/options_store.h"
#include "render/sound/sound_player.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_settings.h"
#include "world/terrain/world_terrain.h"

namespace features {

namespace {

constexpr double Every = 1;
constexpr const char* Sounds = "server_dep/dezozoru/textdata/effectenvsnd.txt";

}  // namespace

AreaSounds::AreaSounds(const Services& services)
    : services_(services),
      ambient_(services.Sounds, services.Engine.Sounds(), services.Engine.Dice()) {}

void AreaSounds::LoadAmbientSounds() {
  // The generation is noted first, so a missing file isn't tried again on every tick. The table is
  // emptied before reading, so sounds of the previous data don't stay behind.
  generation_ = services_.Data.Generation();
  ambient_.Table = {};
  const auto files = services_.Data.Snapshot();
  const auto sounds = files ? files->TryReadFile(Sounds) : std::nullopt;
  if (sounds) ambient_.Table = render::AmbientTable::ParseAmbientSets(*sounds);
}

std::string_view AreaSounds::OwnArea() const {
  const gamedata::RegionSoundTable& areas = *services_.Data.Data().Areas;
  const world::WorldTerrain& world = *around_.World;
  const engine::Vec3 at = around_.Player->Position;
  // In a dungeon the id takes the place of the region: 0x0203 gives 3 from the low byte and 2 from
  // the high byte, and the position is used as it is. Above ground it is made relative to the
  // region's origin.
  if (world.IsDungeon())
    return areas.AreaAt(world.DungeonId() & 0xFF, world.DungeonId() >> 8, at.x, at.z);
  const world::RegionPlace region = world.RegionOf(at);
  const engine::Vec3 local = at - world.RegionOrigin(region.Column, region.Row);
  return areas.AreaAt(region.Column, region.Row, local.x, local.z);
}

// Gives nothing without a player or land, and also when the region isn't a town's.
std::optional<std::uint16_t> AreaSounds::Town() const {
  if (!around_.Player || !around_.World) return std::nullopt;
  const std::uint16_t region = around_.World->ToRegion(around_.Player->Position).Region;
  if (!services_.Data.Data().Areas->IsTownRegion(region)) return std::nullopt;
  return region;
}

void AreaSounds::OnSession(net::GameSession& session) {
  clock_ = session.On<net::ServerClock>([this](const net::ServerClock&) {
    ambient_.ClockWasSet();
    LookLater();
  });
}

// The server's clock comes right after the world has opened, and tells whether it is night.
void AreaSounds::OnWorld(const world::Surroundings& around) {
  around_ = around;
  LookLater();
}

void AreaSounds::LookLater() {
  // Each call starts the second afresh: called at 50.4, the next look is due at 51.4.
  nextLook_ = services_.Engine.Time().Time() + Every;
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
  LookLater();
  // OwnArea uses the player and the land unchecked, so this return has to come before it.
  if (!around_.Player || !around_.World) return ambient_.PlayAmbientFor("", false, now);
  const std::string_view area = OwnArea();
  // The name is passed on at every look, changed or not, so whoever sets PlayMusic must cope with
  // repeats. An area without music leaves the current piece alone.
  if (const auto music = services_.Data.Data().Areas->MusicOf(area); PlayMusic && !music.empty())
    PlayMusic(music);
  ambient_.PlayAmbientFor(area, render::AmbientTable::IsNight(services_.Settings.TimeOfDay), now);
}

}  // namespace features
