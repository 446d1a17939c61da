/*
 * Brings made-up characters, monsters, pets and gates into the world around the player, and stages
 * what can be done with them. A Spawns object makes the records, brings them in and gathers how to
 * take each one back; the functions fill in further fields between Make and Put, and hand over the
 * lot with All. Selecting, menus and talking go through the client's own taps and targets, while
 * walking and buffs are asked of the practice realm by the entity's unique id. The switches at the
 * end put these pieces together.
 */
#include "devtools/staging/entity_staging.h"

#include <algorithm>
#include <fmt/format.h>

#include "devtools/staging/town_staging.h"
#include "engine/core/engine.h"
#include "engine/graphics/display.h"
#include "engine/log/app_log.h"
#include "engine/log/log.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/game_hud.h"
#include "net/records/entities.h"
#include "options/option_values.h"
#include "realm/life/buffs.h"
#include "realm/realm.h"
#include "realm/world/movement.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace devtools {

using engine::Vec2;
using engine::Vec3;
using net::EntityKind;

namespace {

constexpr float FarAway = 300;  // further than anybody talks

// The second number of `aside` goes along z, and the height stays the player's: from (100, 5,
// 200), {25, -30} leads to (125, 5, 170).
Vec3 Beside(const Stage& stage, Vec2 aside) {
  return stage.Player().Position + Vec3(aside.x, 0, aside.y);
}

// Puts made-up entities into the world, and knows them for taking them back.
class Spawns {
 public:
  explicit Spawns(Stage& stage) : stage_(stage) {}

  net::SpawnRecord Make(EntityKind kind, std::uint32_t refId, Vec2 aside) {
    return MakeAt(kind, refId, Beside(stage_, aside));
  }
  net::SpawnRecord MakeAt(EntityKind kind, std::uint32_t refId, Vec3 point) {
    net::SpawnRecord made;
    made.Kind = kind;
    made.RefId = refId;
    // Each record gets a new id, known before it is put into the world, so that another record can
    // already refer to it.
    made.UniqueId = stage_.NewId();
    made.Position = stage_.Land().ToRegion(point);
    made.Hp = made.MaxHp = 500;
    made.WalkSpeed = made.RunSpeed = 50;
    const gamedata::ObjectRow* row = stage_.Data().ObjectById(refId);
    // Characters keep the speed of 50 set above, and so does whatever has no row or a walk speed
    // below 1. Otherwise both speeds come from the row.
    if (kind == EntityKind::Character || !row || row->WalkSpeed < 1) return made;
    made.WalkSpeed = static_cast<float>(row->WalkSpeed);
    made.RunSpeed = static_cast<float>(row->RunSpeed);
    return made;
  }
  // The id is returned so that callers can select or lead what they have just put there.
  std::uint32_t Put(const net::SpawnRecord& made) {
    placed_.push_back(stage_.Bring(made));
    return made.UniqueId;
  }
  // Moves the list out, so it belongs after the last Put.
  TakeBack All() { return AllOf(std::move(placed_)); }

 private:
  Stage& stage_;
  std::vector<TakeBack> placed_;
};

void Lead(const Stage& stage, std::uint32_t id, const net::PlaceF& to) {
  // The entity is looked up again by its id, and nothing happens if it has gone.
  stage.Ask([&](realm::Realm& realm, realm::Client&) {
    if (realm::Entity* one = realm.Entities.Find(id))
      realm.Use<realm::Movement>().WalkTo(*one, to, one->Shown.WalkSpeed);
  });
}

}  // namespace

TakeBack StageEntity(Stage& stage, EntityKind kind, std::uint32_t refId, Vec2 aside,
                     std::string name) {
  Spawns spawns(stage);
  net::SpawnRecord made = spawns.Make(kind, refId, aside);
  made.Name = std::move(name);
  spawns.Put(made);
  return spawns.All();
}

TakeBack StageWanderer(Stage& stage) {
  constexpr std::uint32_t worn[] = {1301, 1409, 1373, 1481, 1445, 1517, 113,
                                    257,  1841, 1877, 1805, 1805, 22913};
  // Goes with `worn` by index, so both need the same length: the seventh item, 113, has plus 9.
  // The loop below counts by `worn` alone.
  constexpr std::uint8_t plus[] = {7, 7, 7, 7, 7, 7, 9, 5, 3, 3, 3, 3, 0};
  Spawns spawns(stage);
  net::SpawnRecord player = spawns.Make(EntityKind::Character, 1920, {25, -30});
  player.Name = "Corvin";
  player.GuildName = "Ravens";
  player.WarByte = 4;
  player.Level = 40;
  for (std::size_t i = 0; i < std::size(worn); ++i) player.WornItems.push_back({worn[i], plus[i]});
  // He has to be in the world before he can be led. He starts at {25, -30} and walks to {25, 200},
  // past the player on one side.
  Lead(stage, spawns.Put(player), stage.Land().ToRegion(Beside(stage, {25, 200})));
  return spawns.All();
}

TakeBack StageMonsters(Stage& stage) {
  Spawns spawns(stage);
  for (const Vec2 at : {Vec2(40, 30), Vec2(-35, 45), Vec2(10, 70), Vec2(-60, -10)})
    spawns.Put(spawns.Make(EntityKind::Monster, 1947, at));
  float east = -45;
  for (const char* name :
       {"MOB_CH_MANGNYANG", "MOB_CH_TOMBSTONE", "MOB_TK_BONELORD", "MOB_DH_NACHAL"}) {
    // These are looked up by code name, and one that the data doesn't have is left out.
    if (const gamedata::ObjectRow* row = stage.Data().ObjectByCodeName(name))
      spawns.Put(spawns.Make(EntityKind::Monster, row->Id, {east, 55}));
    // Moves on even when a row was missing, so the others keep their places at -45, -15, 15 and
    // 45.
    east += 30;
  }
  return spawns.All();
}

TakeBack StageRarities(Stage& stage, std::uint32_t monster) {
  Spawns spawns(stage);
  // Ten monsters, 40 apart, reach from -180 to 180 and so stand evenly to both sides.
  float east = -180;
  for (const std::uint8_t rarity : {0, 1, 3, 4, 5, 6, 7, 16, 17, 20}) {
    net::SpawnRecord one = spawns.Make(EntityKind::Monster, monster, {east, 90});
    one.Rarity = rarity;
    spawns.Put(one);
    east += 40;
  }
  return spawns.All();
}

TakeBack StageMonstersAt(Stage& stage, const std::string& list) {
  Spawns spawns(stage);
  const world::WorldTerrain& land = stage.Land();
  // Game coordinates aren't used in dungeons here; nothing comes, and the TakeBack is empty.
  if (land.IsDungeon()) return spawns.All();
  // The list reads like "1947@100,200;MOB_CH_MANGNYANG@110,200".
  for (const std::string_view entry : engine::Split(list, ';')) {
    const auto at = entry.find('@');
    // Passes over entries without a name or without '@', such as the empty text when the switch
    // isn't given.
    if (at == 0 || at == entry.npos) continue;
    const auto numbers = engine::Split(entry.substr(at + 1), ',');
    const auto x = engine::ParseNumber(numbers[0]);
    // A missing y leaves this empty, so "1947@100" is skipped by the next check.
    const auto y = numbers.size() > 1 ? engine::ParseNumber(numbers[1]) : std::nullopt;
    if (!x || !y) continue;
    const std::string_view name = engine::Trim(entry.substr(0, at));
    // What reads as a number is an id, everything else a code name.
    const auto id = engine::ParseInteger<std::uint32_t>(name);
    const auto* row = id ? stage.Data().ObjectById(*id) : stage.Data().ObjectByCodeName(name);
    if (!row) {
      engine::LogGame(fmt::format("-fakemobsat: no monster {}", name));
      continue;
    }
    // Pets need their own kind, or they would come as monsters.
    const bool pet = row->TypeId1 == 1 && row->TypeId2 == 2 && row->TypeId3 == 3;
    // The game's coordinates give a flat point; the height is then taken from the terrain at that
    // x and z.
    const Vec3 flat = land.PointOfGame(static_cast<float>(*x), static_cast<float>(*y));
    spawns.Put(spawns.MakeAt(pet ? EntityKind::Pet : EntityKind::Monster, row->Id,
                             land.TerrainPointAt(flat.x, flat.z)));
    engine::LogGame(fmt::format("-fakemobsat {} at {:.0f},{:.0f}", row->CodeName, *x, *y));
  }
  return spawns.All();
}

// Selects the first entity whose kind has this name, in capitals or not. 0 means that there was
// none, which the caller has to check before using the id.
std::uint32_t StageTarget(const Stage& stage, std::string_view kind) {
  const world::EntityRecord* first =
      stage.Entities().Entities.First([&](const world::EntityRecord& entity) {
        return engine::EqualIgnoringCase(net::NameOf(entity.Kind()), kind);
      });
  if (!first) return 0;
  const std::uint32_t id = first->UniqueId();
  stage.Entities().Taps.SelectEntity(id);
  return id;
}

TakeBack StageBuffOn(const Stage& stage, std::uint32_t uniqueId, std::uint32_t skill) {
  // Filled in by the function passed to Ask and copied into the closure afterwards, so it relies
  // on Ask having run by then. It stays 0 when the entity isn't found.
  std::uint32_t token = 0;
  stage.Ask([&](realm::Realm& realm, realm::Client&) {
    if (realm::Entity* one = realm.Entities.Find(uniqueId))
      token = realm.Use<realm::Buffs>().Begin(*one, skill, std::chrono::hours(1));
  });
  return [&stage, token] {
    stage.Ask(
        [token](realm::Realm& realm, realm::Client&) { realm.Use<realm::Buffs>().End(token); });
  };
}

TakeBack StagePlayerMenu(const Stage& stage, std::uint32_t uniqueId) {
  const engine::Display& screen = stage.App().OwnEngine().Screen();
  // The option is switched on before the menu is opened, and put back together with closing it.
  TakeBack option = PutOption(stage, &options::OptionValues::ActionShortcut, true);
  // The menu's place depends on the size of the screen: at 1920 by 1080 it is (1152, 810).
  stage.Entities().Taps.PlayerMenu(uniqueId,
                                   Vec2(screen.Width(), screen.Height()) * Vec2(0.6f, 0.75f));
  return AllOf({std::move(option), [&stage] { stage.Entities().Taps.PlayerMenuClose(); }});
}

engine::Routine StageFlagGame(Stage& stage) {
  constexpr std::uint32_t Flag = 23921, Enemy = 23922, Others[] = {23928, 23924};
  constexpr double BetweenSteps = 0.25;
  Spawns spawns(stage);
  const auto put = [&spawns](std::uint32_t refId, Vec2 aside) {
    net::SpawnRecord made = spawns.Make(EntityKind::Npc, refId, aside);
    // Set after Make, so that it replaces the walk speed from the row; Lead uses it for the flag.
    made.WalkSpeed = 100;
    return spawns.Put(made);
  };
  const std::uint32_t flag = put(Flag, {0, 0});
  put(Others[0], {30, 25});
  stage.Entities().Targets.SelectEntity(put(Enemy, {-40, 30}));
  put(Others[1], {70, -30});
  // Sends the flag to where the player is now, four times a second, so that it follows him. The
  // loop has no end of its own: the wait is where the routine gives way to the rest of the app,
  // and without it the app would stand still.
  for (;;) {
    Lead(stage, flag, stage.Land().ToRegion(stage.Player().Position));
    co_await engine::Seconds(BetweenSteps);
  }
}

TakeBack StageFarTalk(Stage& stage) {
  Spawns spawns(stage);
  // The click is passed on directly, as if he had tapped somebody that far off.
  stage.Entities().Taps.NpcClicked(spawns.Put(spawns.Make(EntityKind::Npc, 2000, {0, FarAway})),
                                   {});
  return spawns.All();
}

namespace {

// Somebody has caught it; the second tap would be a blow.
void StageCapturedMonster(Stage& stage) {
  constexpr std::uint32_t Player = 1911, Caught = 2183;
  Spawns spawns(stage);
  net::SpawnRecord keeper = spawns.Make(EntityKind::Character, Player, {20, 15});
  keeper.Name = "Ulf";
  net::SpawnRecord caught = spawns.Make(EntityKind::Pet, Caught, {32, 15});
  caught.HasOwner = true;
  // The keeper's id was given by Make, so the pet can name its owner before either is in the
  // world.
  caught.OwnerId = keeper.UniqueId;
  caught.OwnerName = keeper.Name;
  caught.CaptureState = 4;
  spawns.Put(keeper);
  const std::uint32_t id = spawns.Put(caught);
  // Selecting stands for the first tap and the request to attack for the second.
  stage.Entities().Targets.SelectEntity(id);
  stage.Entities().Taps.AttackRequested(id);
}

}  // namespace

void AddEntityStaging(Stage& stage) {
  using enum app::SwitchMoment;
  stage.Details({"-fakerarity", "-fakerarityid", "-fakegate", "-fakenpcid", "-fakemobsat",
                 "-faketargetbuff"});
  stage.Scene("-fakespawn", WorldEntered, [&stage](const Words& words) {
    // StageMonstersAt gets an empty text without its switch and then brings nothing, so it needs
    // no check here.
    std::vector<TakeBack> come{StageWanderer(stage), StageMonsters(stage),
                               StageMonstersAt(stage, words.Text("-fakemobsat"))};
    if (words.Has("-fakerarity"))
      come.push_back(StageRarities(stage, words.NumberOr("-fakerarityid", 1933u)));
    come.push_back(
        StageEntity(stage, EntityKind::Npc, words.NumberOr("-fakenpcid", 2000u), {-50, -20}));
    if (words.Has("-fakegate")) {
      come.push_back(StageOffers(stage, "7,9,8"));
      come.push_back(StageEntity(stage, EntityKind::Gate, 2094, {-30, 25}));
    }
    // Counts the entities that the client knows, those that were there before included.
    int count = 0;
    stage.Entities().Entities.Each([&count](const auto&) { ++count; });
    engine::AppendLogLine(fmt::format("Fake spawns: {}", count));
    return AllOf(std::move(come));
  });
  stage.Scene(
      "-faketarget", SpawnsPlaced,
      [&stage](const Words& words) {
        std::vector<TakeBack> staged;
        const std::uint32_t id = StageTarget(stage, words.Value());
        const std::uint32_t skill = words.NumberOr("-faketargetbuff", 0u);
        // Both extras need a target: with an id of 0 neither is staged, and a skill of 0 means no
        // buff.
        if (id != 0 && skill != 0) staged.push_back(StageBuffOn(stage, id, skill));
        if (id != 0 && words.Has("-fakeplayermenu")) staged.push_back(StagePlayerMenu(stage, id));
        return AllOf(std::move(staged));
      },
      4);
  stage.Scene(
      "-fakecapture", SpawnsPlaced, [&stage] { StageCapturedMonster(stage); }, 5);
  stage.Scene("-fakectf", SpawnsPlaced, [&stage] { return StageFlagGame(stage); });
  stage.Scene(
      "-fakefarnpc", SpawnsPlaced, [&stage] { return StageFarTalk(stage); }, 4);
}

}  // namespace devtools
