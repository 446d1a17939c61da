/*
 * Surrounds the own character with invented entities and can then target or tap one of them. Spawn
 * records are built by a SpawnMaker, which gives them ids, region positions and speeds, and go
 * into the session's entity registry like other spawns. The target and far NPC switches act four
 * seconds later through a HUD routine, and the target is picked from whatever the registry holds
 * by then.
 */
#include "devtools/staging/staged_entities.h"

#include <algorithm>
#include <fmt/format.h>

#include "app/session/session_owner.h"
#include "app/tornvale_app.h"
#include "app/world/world_entry.h"
#include "app/world/world_hud.h"
#include "app/world/world_owner.h"
#include "engine/core/engine.h"
#include "engine/core/routine.h"
#include "engine/graphics/display.h"
#include "engine/log/app_log.h"
#include "engine/log/log.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/game_hud.h"
#include "net/records/entities.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace devtools {

using engine::Vec2;
using engine::Vec3;
using net::EntityKind;

namespace {

constexpr float FarAway = 300;  // further than anybody talks

// Puts made-up entities around the own character, as if a server had announced them.
class SpawnMaker {
 public:
  // The game data, the world viewer, its world and the session registry must all exist, as they
  // are dereferenced here. The middle is read once, so the layout stays put even if the character
  // moves while entities are being placed.
  SpawnMaker(const app::TornvaleApp& app, world::PlayerController& own)
      : data_(*app.Features.Get<gamedata::GameDataContext>().Data()),
        world_(*app.Features.Get<app::WorldOwner>().Viewer()->World()),
        registry_(*app.Features.Get<app::SessionOwner>().Registry()),
        middle_(own.Position()) {}

  net::SpawnRecord Make(EntityKind kind, std::uint32_t refId, Vec2 aside) {
    return MakeAt(kind, refId, middle_ + Vec3(aside.x, 0, aside.y));
  }
  net::SpawnRecord MakeAt(EntityKind kind, std::uint32_t refId, Vec3 point) {
    net::SpawnRecord made;
    made.Kind = kind;
    made.RefId = refId;
    // Ids count up from 1000 within one maker. Another maker starts at 1000 again, so records from
    // two makers need ids set apart by hand.
    made.UniqueId = next_++;
    made.Position = world_.ToRegion(point);
    made.Hp = made.MaxHp = 500;
    made.WalkSpeed = made.RunSpeed = 50;
    const gamedata::ObjectRow* row = data_.ObjectById(refId);
    // Characters keep the speed of 50, and so does anything without a row or with a walk speed
    // below 1. Others take both speeds from their row.
    if (kind == EntityKind::Character || !row || row->WalkSpeed < 1) return made;
    made.WalkSpeed = static_cast<float>(row->WalkSpeed);
    made.RunSpeed = static_cast<float>(row->RunSpeed);
    return made;
  }
  std::uint32_t Put(const net::SpawnRecord& made) {
    registry_.SpawnOrQueue(made);
    return made.UniqueId;
  }
  void Put(EntityKind kind, std::uint32_t refId, Vec2 aside) { Put(Make(kind, refId, aside)); }

  const gamedata::ReferenceData& Data() const { return data_; }
  const world::WorldTerrain& World() const { return world_; }
  world::EntityManager& Registry() { return registry_; }
  net::Place Place(Vec2 aside) const {
    return world_.ToRegion(middle_ + Vec3(aside.x, 0, aside.y));
  }

 private:
  const gamedata::ReferenceData& data_;
  const world::WorldTerrain& world_;
  world::EntityManager& registry_;
  Vec3 middle_;
  std::uint32_t next_ = 1000;
};

// A dressed player who walks past. The two arrays run in parallel, and the loop goes by the length
// of the first, so both must stay equally long: the seventh thing, 113, gets plus 9 and the
// eighth, 257, plus 5.
void PutWanderer(SpawnMaker& maker) {
  constexpr std::uint32_t worn[] = {1301, 1409, 1373, 1481, 1445, 1517, 113,
                                    257,  1841, 1877, 1805, 1805, 22913};
  constexpr std::uint8_t plus[] = {7, 7, 7, 7, 7, 7, 9, 5, 3, 3, 3, 3, 0};
  net::SpawnRecord player = maker.Make(EntityKind::Character, 1920, {25, -30});
  player.Name = "Corvin";
  player.GuildName = "Ravens";
  player.WarByte = 4;
  player.Level = 40;
  for (std::size_t i = 0; i < std::size(worn); ++i) player.WornItems.push_back({worn[i], plus[i]});
  net::EntityMoved walk;
  walk.UniqueId = maker.Put(player);
  // The start is 30 behind the middle and the goal 200 ahead on the same line, a walk of 230. The
  // order to move names the entity by its id, so the record has to be put in first.
  walk.Destination = maker.Place({25, 200});
  maker.Registry().Movement.ApplyMovement(walk);
}

void PutMonsters(SpawnMaker& maker) {
  for (const Vec2 at : {Vec2(40, 30), Vec2(-35, 45), Vec2(10, 70), Vec2(-60, -10)})
    maker.Put(EntityKind::Monster, 1947, at);
  float east = -45;
  for (const char* name :
       {"MOB_CH_MANGNYANG", "MOB_CH_TOMBSTONE", "MOB_TK_BONELORD", "MOB_DH_NACHAL"}) {
    if (const gamedata::ObjectRow* row = maker.Data().ObjectByCodeName(name))
      maker.Put(EntityKind::Monster, row->Id, {east, 55});
    // Moves on even when the name has no row, so the others keep their places at -45, -15, 15 and
    // 45.
    east += 30;
  }
}

// One row of the same creature, in which only the rarity differs from one to the next. Ten of them
// stand 40 apart, from -180 to -180 + 9 * 40 = 180, so the line is centred on the character.
void PutRarities(SpawnMaker& maker, std::uint32_t refId) {
  float east = -180;
  for (const std::uint8_t rarity : {0, 1, 3, 4, 5, 6, 7, 16, 17, 20}) {
    net::SpawnRecord monster = maker.Make(EntityKind::Monster, refId, {east, 90});
    monster.Rarity = rarity;
    maker.Put(monster);
    east += 40;
  }
}

// "MOB_CH_MANGNYANG@6420,1030;1947@6425,1030"
void PutMonstersAt(SpawnMaker& maker, const std::string& list) {
  // Takes entries of the form name@x,y parted by semicolons, with the position in game
  // coordinates; in a dungeon none is placed. In "1947@6425,1030" the sign is at index 4, so the
  // name is "1947" and the numbers are 6425 and 1030.
  if (maker.World().IsDungeon()) return;
  for (const std::string_view entry : engine::Split(list, ';')) {
    const auto at = entry.find('@');
    // Skips entries with no name before the sign or with no sign at all.
    if (at == 0 || at == entry.npos) continue;
    const auto numbers = engine::Split(entry.substr(at + 1), ',');
    const auto x = engine::ParseNumber(numbers[0]);
    // A missing second number becomes an empty optional, so the check below drops the entry
    // without a log line, just like text that is no number.
    const auto y = numbers.size() > 1 ? engine::ParseNumber(numbers[1]) : std::nullopt;
    if (!x || !y) continue;
    const std::string_view name = engine::Trim(entry.substr(0, at));
    // A name that parses as a number is looked up as an id, anything else as a code name. A code
    // name made only of digits could therefore not be reached.
    const auto id = engine::ParseInteger<std::uint32_t>(name);
    const auto* row = id ? maker.Data().ObjectById(*id) : maker.Data().ObjectByCodeName(name);
    if (!row) {
      engine::Log(fmt::format("[Tornvale] -fakemobsat: no monster {}", name));
      continue;
    }
    // Rows typed 1, 2, 3 are announced as pets, the rest as monsters.
    const bool pet = row->TypeId1 == 1 && row->TypeId2 == 2 && row->TypeId3 == 3;
    const Vec3 flat = maker.World().PointOfGame(static_cast<float>(*x), static_cast<float>(*y));
    // Only x and z of the converted point are used; the height comes from the terrain there, so
    // that the creature stands on the ground.
    maker.Put(maker.MakeAt(pet ? EntityKind::Pet : EntityKind::Monster, row->Id,
                           maker.World().TerrainPointAt(flat.x, flat.z)));
    engine::Log(fmt::format("[Tornvale] -fakemobsat {} at {:.0f},{:.0f}", row->CodeName, *x, *y));
  }
}

// Places everything in one go with a single maker, so all ids differ. The wanderer, the monsters
// and one NPC come every time; the ride, the listed monsters, the rarities and the gate depend on
// their own switches.
void RunFakeSpawnSwitches(const app::TornvaleApp& app) {
  world::PlayerController* own = app.Features.Get<app::WorldEntry>().Player();
  if (!own) return;
  SpawnMaker maker(app, *own);
  // Gives the default both when the switch is absent and when its text is not a whole number.
  const auto number = [&app](const char* name, std::uint32_t otherwise) {
    return engine::ParseInteger<std::uint32_t>(app.Switches.SwitchValue(name).value_or(""))
        .value_or(otherwise);
  };
  PutWanderer(maker);
  PutMonsters(maker);
  if (app.Switches.HasSwitch("-fakeride"))
    maker.Put(EntityKind::Pet, number("-fakeride", 2191), {12, 12});
  PutMonstersAt(maker, app.Switches.SwitchValue("-fakemobsat").value_or(""));
  // The flag alone decides whether the row appears; the other switch merely changes which creature
  // is shown, 1933 by default.
  if (app.Switches.HasSwitch("-fakerarity")) PutRarities(maker, number("-fakerarityid", 1933));
  maker.Put(EntityKind::Npc, number("-fakenpcid", 2000), {-50, -20});
  if (app.Switches.HasSwitch("-fakegate")) maker.Put(EntityKind::Gate, 2094, {-30, 25});
  int count = 0;
  // Counts everything in the registry at this point, not just what was put in above.
  maker.Registry().Entities.Each([&count](const auto&) { ++count; });
  engine::AppendLogLine(fmt::format("Fake spawns: {}", count));
}

// Adds a buff with a fixed token to the record itself. Text that is not a number leaves the record
// as it is.
void StageTargetBuff(world::EntityRecord& target, const std::string& skill) {
  constexpr std::uint32_t Token = 99'999;
  if (const auto id = engine::ParseInteger<std::uint32_t>(skill))
    target.Spawn.Buffs.push_back({*id, Token, 1});
}

// The first one of that kind, by its name: "monster".
void FaceFirst(const app::TornvaleApp& app, const std::string& kind) {
  world::EntityManager& registry = *app.Features.Get<app::SessionOwner>().Registry();
  const world::EntityRecord* first =
      registry.Entities.First([&](const world::EntityRecord& entity) {
        return engine::EqualIgnoringCase(net::NameOf(entity.Kind()), kind);
      });
  if (!first) return;
  // The id is kept instead of the pointer, and the record is looked up anew after the selection,
  // so nothing here relies on the pointer surviving that call.
  const std::uint32_t id = first->UniqueId();
  registry.Taps.SelectEntity(id);
  StageTargetBuff(*registry.Entities.Find(id),
                  app.Switches.SwitchValue("-faketargetbuff").value_or(""));
  const engine::Display& screen = app.OwnEngine().Screen();
  // The menu opens at 60 % of the width and 75 % of the height: on a screen of 1000 by 800 that is
  // the point 600, 600.
  if (app.Switches.HasSwitch("-fakeplayermenu"))
    registry.Taps.PlayerMenu(id, Vec2(screen.Width(), screen.Height()) * Vec2(0.6f, 0.75f));
}

// Somebody too far away to talk to is tapped: the character has to go there first.
void TapFarNpc(const app::TornvaleApp& app) {
  // Needs a player controller, which is dereferenced at once.
  SpawnMaker maker(app, *app.Features.Get<app::WorldEntry>().Player());
  net::SpawnRecord npc = maker.Make(EntityKind::Npc, 2000, {0, FarAway});
  // This maker counts from 1000 again, which would repeat the id of the wanderer from
  // "-fakespawn"; the fixed number keeps the two apart.
  npc.UniqueId = 60'000;
  maker.Registry().Taps.NpcClicked(maker.Put(npc), {});
}

}  // namespace

void AddEntityStaging(app::TornvaleApp& app) {
  using enum app::SwitchMoment;
  using Kind = app::SwitchRow::Kind;
  for (const char* flag : {"-fakerarity", "-fakegate", "-fakeride"})
    app.Switches.Add({.Name = flag, .Takes = Kind::Flag});
  for (const char* value :
       {"-fakeride", "-fakerarityid", "-fakenpcid", "-fakemobsat", "-faketargetbuff"})
    app.Switches.Add({.Name = value});
  app.Switches.Add(
      {.Name = "-fakespawn", .Takes = Kind::Flag, .At = SpawnsPlaced, .Act = [&app](auto&) {
         RunFakeSpawnSwitches(app);
       }});
  // Runs an action some seconds later as a HUD routine; without a HUD the action is dropped. The
  // lambda itself is handed to Start rather than its result, because a coroutine lambda reaches
  // its captures through the closure, which has to live until the routine ends.
  const auto later = [&app](double seconds, std::function<void()> act) {
    hud::GameHud* hud = app.Features.Get<app::WorldHud>().Hud();
    if (!hud) return;
    hud->Start([seconds, act = std::move(act)]() -> engine::Routine {
      co_await engine::Seconds(seconds);
      act();
    });
  };
  app.Switches.Add({.Name = "-faketarget", .At = SpawnsPlaced, .Act = [&app, later](auto& kind) {
                      // The kind is captured by copy, since the callback that received it has
                      // returned long before the four seconds are over.
                      later(4, [&app, kind] { FaceFirst(app, kind); });
                    }});
  app.Switches.Add(
      {.Name = "-fakefarnpc", .Takes = Kind::Flag, .At = SpawnsPlaced, .Act = [&app, later](auto&) {
         later(4, [&app] { TapFarNpc(app); });
       }});
}

}  // namespace devtools
