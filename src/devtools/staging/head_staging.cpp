/*
 * Stages what is seen on and above people: capes, flags, party and pet, name plates and rising
 * numbers. Capes and flags go out as orders for the own character and for the players in view,
 * with a take-back that sends orders again. The cape change and the plates take time, so they are
 * routines that wait between steps and run through stage.Run. Their scenes join what that returns
 * with a step of their own, which undoes what the routine has begun in the realm.
 */
#include "devtools/staging/head_staging.h"

#include <array>
#include <fmt/format.h>
#include <glm/geometric.hpp>

#include "combat/actions/action_playback.h"
#include "devtools/staging/entity_staging.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "engine/graphics/camera.h"
#include "engine/log/app_log.h"
#include "engine/log/log.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "hud/game_hud.h"
#include "hud/windows/free_pvp/free_pvp_window.h"
#include "net/records/own_character.h"
#include "net/records/party.h"
#include "options/option_values.h"
#include "realm/groups/changes.h"
#include "realm/groups/parties.h"
#include "realm/realm.h"
#include "rules/enmity.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace devtools {

using net::EntityKind;

namespace {

// Hands over the spawn records of other players. The callers put the own character in front
// themselves.
template <class Visit>
void EachPlayer(const Stage& stage, const Visit& visit) {
  stage.Entities().Entities.Each([&](const world::EntityRecord& one) {
    if (one.Kind() == EntityKind::Character) visit(one.Spawn);
  });
}

// Without the word "slowly" that StagePkCape adds to start a change. The order wants the colour
// before the id.
void WearCape(const Stage& stage, std::uint32_t id, std::uint8_t cape) {
  stage.Order(fmt::format("!cape {} {}", cape, id));
}

// Text that is no number, such as "cancel", and a number that the rules don't know as a cape both
// give `otherwise`.
std::uint8_t CapeOf(const std::string& choice, std::uint8_t otherwise) {
  const auto cape = engine::ParseInteger<std::uint8_t>(choice);
  return cape && rules::CapeIsValid(*cape) ? *cape : otherwise;
}

bool IsInPicture(const world::EntityRecord& one) {
  const engine::Camera* camera = engine::MainCamera();
  if (!camera) return false;
  const engine::Vec3 at = camera->WorldToScreen(one.Position);
  const engine::Vec2 size = camera->TargetSize();
  // A point behind the camera could still land inside the frame, so its depth is asked as well. It
  // is the entity's position that counts, not the whole figure.
  return at.z > 0 && at.x >= 0 && at.y >= 0 && at.x <= size.x && at.y <= size.y;
}

// Somebody whom one sees; else one is made up before the camera. 0: nobody is there at all.
std::uint32_t FindOpponent(Stage& stage) {
  constexpr std::uint32_t Player = 1911;
  constexpr float Ahead = 30, Aside = 12;
  const auto& entities = stage.Entities().Entities;
  const auto isPlayer = [](const auto& one) { return one.Kind() == EntityKind::Character; };
  if (const auto* seen =
          entities.First([&](const auto& one) { return isPlayer(one) && IsInPicture(one); }))
    return seen->UniqueId();
  const world::EntityRecord* hidden = entities.First(isPlayer);
  const engine::Camera* camera = engine::MainCamera();
  // With no player at all the answer is 0, and nobody is made up. Without a camera there is no
  // "ahead", so the hidden player has to do.
  if (!hidden || !camera) return hidden ? hidden->UniqueId() : 0;
  const engine::Vec3 forward = camera->Owner().Forward(), right = camera->Owner().Right();
  // Laid flat and brought to length 1, so that the distance doesn't shrink when the camera tilts:
  // forward (0, -0.6, 0.8) becomes (0, 1), and the rival stands 30 ahead instead of 24.
  const engine::Vec2 flat = glm::normalize(engine::Vec2(forward.x, forward.z));
  StageEntity(stage, EntityKind::Character, Player,
              flat * Ahead + engine::Vec2(right.x, right.z) * Aside, "Rival");
  const auto* made = world::FindPlayerByName(stage.Entities(), "Rival");
  // If the rival can't be found by name, the player out of the picture takes his place.
  return made ? made->UniqueId() : hidden->UniqueId();
}

}  // namespace

void CallOffChange(const Stage& stage) {
  stage.Ask([](realm::Realm& realm, realm::Client& player) {
    realm.Use<realm::Changes>().CallOff(*player.Body);
  });
}

TakeBack StageCapes(const Stage& stage) {
  // Who wore what before, with the own character first. The loop below relies on that place, and
  // the take-back on the old capes.
  std::vector<std::pair<std::uint32_t, std::uint8_t>> worn{
      {stage.Own().UniqueId, stage.Own().CapeKind}};
  EachPlayer(stage, [&](const net::SpawnRecord& player) {
    worn.emplace_back(player.UniqueId, player.Cape);
  });
  std::uint8_t cape = 1;
  for (const auto& [id, before] : worn) {
    WearCape(stage, id, cape);
    // He gets 1, and the colour stays 1 after him; from the next one on it alternates. Four others
    // so wear 1, 2, 1, 2, and the first of them has his colour.
    cape = cape == 1 && id != worn.front().first ? 2 : 1;
  }
  return [&stage, worn] {
    for (const auto& [id, before] : worn) WearCape(stage, id, before);
  };
}

TakeBack StageFlags(const Stage& stage, const std::string& told) {
  constexpr std::array Codes{"de", "tr", "es", "vn", "eg", "kr"};
  std::vector<std::string> names{stage.Own().Name};
  EachPlayer(stage, [&](const net::SpawnRecord& player) { names.push_back(player.Name); });
  // The codes start over when there are more names than codes: the seventh name gets "de" again.
  for (std::size_t i = 0; i < names.size(); ++i)
    stage.Order(fmt::format("!flag {} {}", names[i], Codes[i % Codes.size()]));
  // Told flags come after the dealt ones, so they replace them. An entry without "=" is passed
  // over.
  for (const std::string_view entry : engine::Split(told, ','))
    if (const auto at = entry.find('='); at != entry.npos) {
      // Kept among the names, so that the flag of somebody who isn't in view is cleared as well.
      names.emplace_back(engine::Trim(entry.substr(0, at)));
      stage.Order(fmt::format("!flag {} {}", names.back(), engine::Trim(entry.substr(at + 1))));
    }
  return [&stage, names] {
    // An order without a code clears the flag. What flag was there before isn't remembered.
    for (const std::string& name : names) stage.Order("!flag " + name);
  };
}

// The texts are taken by value: the routine goes on after its caller has returned, and references
// to the caller's words would then point to nothing.
engine::Routine StagePkCape(Stage& stage, std::string choice, std::string othersChoice) {
  constexpr int Seconds = 10;
  constexpr std::string_view Name = "-fakepkcape: ";
  const bool cancels = choice == "cancel";
  // Unless told otherwise the two differ: 1 stands against 3, and 2 against 1. With "cancel" he
  // begins with 1.
  const std::uint8_t cape = CapeOf(choice, 1), othersCape = CapeOf(othersChoice, cape == 1 ? 3 : 1);
  const std::uint32_t own = stage.Own().UniqueId;
  const auto begin = [&stage](std::uint32_t id, std::uint8_t color) {
    stage.Order(fmt::format("!cape {} {} slowly", color, id));
  };
  stage.Hud().FreePvp->Open = true;
  stage.Hud().FreePvp->Select(cape);
  engine::LogGame(fmt::format("{}colour {}, 0x3041 sub 1, {} s{}", Name, cape, Seconds,
                              cancels ? ", cancelled after 4 s" : ""));
  begin(own, cape);
  if (cancels) {
    co_await engine::Seconds(4);
    CallOffChange(stage);
    co_return engine::LogGame(fmt::format("{}0x3042 kind 2", Name));
  }
  // The other begins a second later. His own change is done at 1 + 9 = 10 s and the other's at 11
  // s, so both take the same ten seconds.
  co_await engine::Seconds(1);
  const std::uint32_t other = FindOpponent(stage);
  if (other != 0) begin(other, othersCape);
  co_await engine::Seconds(Seconds - 1);
  WearCape(stage, own, cape);
  engine::LogGame(fmt::format("{}0xB516 colour {}", Name, cape));
  // He has changed his cape all the same; what follows needs two.
  if (other == 0) co_return;
  co_await engine::Seconds(1);
  WearCape(stage, other, othersCape);
  const world::EntityManager& registry = stage.Entities();
  const world::Figure* opponent = registry.FigureOf(other);
  // Looked up after the last wait, since the opponent may have left in the meantime.
  if (!opponent) co_return;
  const auto word = [](bool allowed) { return allowed ? "allowed" : "refused"; };
  // Both directions are told, as they are worked out differently: ours asks the targets whether he
  // is open to us, his applies the rule to the two sides.
  engine::LogGame(fmt::format("{}other {:X} cape {}, our attack on him {}, his on us {}", Name,
                              other, othersCape, word(registry.Targets.IsOpenTo(other, false)),
                              word(rules::RelationRule(rules::SideOf(opponent->Spawn),
                                                       rules::SideOf(registry.OwnLook()), {}))));
}

void StageParty(Stage& stage) {
  constexpr std::uint32_t Pet = 10369;
  const auto* mate = stage.Entities().Entities.First(
      [](const world::EntityRecord& one) { return one.Kind() == EntityKind::Character; });
  if (!mate) return;
  const net::SpawnRecord& player = mate->Spawn;
  net::SpawnRecord pet;
  pet.Kind = EntityKind::Pet;
  pet.RefId = Pet;
  // A new id, so that the pet is a being of its own. It stands 12 beside its owner and carries his
  // id and name.
  pet.UniqueId = stage.NewId();
  pet.Hp = pet.MaxHp = 500;
  pet.Position = player.Position;
  pet.Position.X += 12;
  pet.HasOwner = true;
  pet.OwnerId = player.UniqueId;
  pet.OwnerName = player.Name;
  // The job takes the id and looks the player up in the realm. Who isn't there, or has no
  // character behind him, can't join.
  stage.Ask([id = player.UniqueId](realm::Realm& realm, realm::Client& own) {
    const realm::Entity* there = realm.Entities.Find(id);
    if (there && there->Character)
      realm.Use<realm::Parties>().Join(*own.Character, *there->Character, 0);
  });
  stage.Bring(pet);
  StageTarget(stage, "monster");
}

engine::Routine StagePlates(Stage& stage) {
  constexpr double BetweenNumbers = 1.2;
  // StageParty needs both: it does nothing without a player, and it selects a monster at its end.
  co_await engine::Until([&stage] {
    return world::FirstUniqueIdOfKind(stage.Entities(), EntityKind::Character) != 0 &&
           world::FirstUniqueIdOfKind(stage.Entities(), EntityKind::Monster) != 0;
  });
  StageParty(stage);
  // This loop has no end of its own; the routine runs until it is stopped. "2209" as a critical
  // hit comes first, then "320" as a plain one, and so on in turn.
  for (bool critical = true;; critical = !critical) {
    const world::EntityManager& registry = stage.Entities();
    // Asked anew in each round, because the selection may change or vanish between two numbers.
    // With nobody selected the round passes without one.
    if (const world::Figure* selected = registry.FigureOf(registry.Selected))
      registry.FindService<combat::ActionPlayback>()->Show.Numbers.Add(
          {.UniqueId = selected->UniqueId(),
           .Kind = critical ? combat::NumberKind::Critical : combat::NumberKind::Plain,
           .Digits = critical ? "2209" : "320",
           .Ink = world::FloatingTextColor(true, false),
           .Start = stage.App().OwnEngine().Time().Time(),
           .Height = selected->PlateHeight});
    co_await engine::Seconds(BetweenNumbers);
  }
}

void AddHeadStaging(Stage& stage) {
  using enum app::SwitchMoment;
  stage.Details({"-fakepkcapeother", "-fakeflagtab"});
  stage.Scene("-fakepk", SpawnsPlaced, [&stage] {
    stage.Change([](net::OwnCharacterState& own) {
      own.PvpState = 3;
      own.PkToday = 2;
      own.PkPenalty = 120;
    });
    stage.Hud().FreePvp->Open = true;
  });
  // The same switch again: the scene above sets his state and opens the window, this one adds the
  // capes and has something to take back.
  stage.Scene(
      "-fakepk", SpawnsPlaced, [&stage] { return StageCapes(stage); }, 3);
  stage.Scene(
      "-fakepkcape", SpawnsPlaced,
      [&stage](const Words& words) {
        // Stopping the routine ends its waiting, but a change that has begun goes on in the realm.
        // So that is called off too.
        return AllOf(
            {[&stage] { CallOffChange(stage); },
             stage.Run(StagePkCape(stage, words.Value(), words.Text("-fakepkcapeother")))});
      },
      4);
  stage.Scene("-fakeflags", SpawnsPlaced, [&stage](const Words& words) {
    return StageFlags(stage, words.Text("-fakeflagtab"));
  });
  stage.Scene("-beginnermark", HudBuilt,
              [&stage] { return PutOption(stage, &options::OptionValues::BeginnerMark, true); });
  stage.Scene("-fakeplates", SpawnsPlaced, [&stage] {
    // Asked before the routine puts him in a party. If he was in one already, he stays in it
    // afterwards.
    const bool alone = !stage.Own().Party->InParty;
    return AllOf({[&stage, alone] {
                    if (alone) stage.Order("!party leave");
                  },
                  stage.Run(StagePlates(stage))});
  });
}

}  // namespace devtools
