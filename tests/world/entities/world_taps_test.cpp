/*
 * Sends taps through WorldTaps and checks which actions they lead to, and in what order. The scope
 * holds entities of several kinds, and the callbacks that stand for an action append to one log.
 * Each case sets the entity hit, whether it is already selected and whether the tap is long, then
 * compares the whole log.
 */
#include "world/entities/world_taps.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include "engine/core/clock.h"
#include "world/entities/entity_settings.h"

namespace tests {
namespace {

using net::EntityKind;

TEST(WorldTaps, WhoWasHitDecides) {
  world::EntityScope scope;
  const world::EntitySettings settings;
  world::WorldTaps taps(scope, settings);
  scope.OwnUniqueId = 1;
  const engine::Clocks time;
  std::uint32_t next = 10;
  const auto add = [&](EntityKind kind, const char* stall = "", std::uint32_t owner = 0) {
    auto entity = std::make_unique<world::EntityRecord>(time);
    entity->Spawn.Kind = kind;
    entity->Spawn.UniqueId = next;
    entity->Spawn.StallTitle = stall;
    entity->Spawn.OwnerId = owner;
    scope.Entities.Add(std::move(entity));
    return next++;
  };
  // The declarators run in order, so the ids count up from 10: the NPC is 10, the wolf 11, the
  // fallen one 19. None of them meets 0, which is nobody, or 1, the player.
  const std::uint32_t nobody = 0, npc = add(EntityKind::Npc), wolf = add(EntityKind::Monster),
                      pet = add(EntityKind::Pet), own = add(EntityKind::Pet, "", 1),
                      soldier = add(EntityKind::Monster, "", 1), thing = add(EntityKind::Item),
                      friendly = add(EntityKind::Character), enemy = add(EntityKind::Character),
                      seller = add(EntityKind::Character, "Wool"),
                      fallen = add(EntityKind::Character);
  scope.Entities.Find(fallen)->Dead = true;

  std::string done;
  std::uint32_t hit = 0;
  bool busy = false;
  const auto note = [&](const char* what) {
    // The pointer is copied because the returned lambda outlives this call; the log is shared by
    // reference.
    return [&done, what](std::uint32_t id) { done += fmt::format("{} {};", what, id); };
  };
  taps.InputBusy = [&] { return busy; };
  taps.PickEntityAtScreenPoint = [&](engine::Vec2, bool) { return hit; };
  taps.SelectEntity = [&](std::uint32_t id) {
    scope.Selected = id;
    done += "select;";
  };
  // Says yes to the fallen one too, so the menu expected for it must come from its Dead flag.
  taps.MayAttack = [&](std::uint32_t id, bool force) {
    return id == enemy || id == fallen || force;
  };
  taps.GroundTapped = [&](const world::WorldTap&) { done += "ground;"; };
  taps.PickupRequested = note("take");
  taps.StallTapped = note("stall");
  taps.AttackRequested = note("attack");
  taps.NpcClicked = [&](std::uint32_t, engine::Vec2) { done += "talk;"; };
  taps.PlayerMenu = [&](std::uint32_t, engine::Vec2) { done += "menu;"; };
  taps.SelfPicked = [&] { done += "self;"; };

  // Does is the full log, so a missing, extra or misplaced call fails: a first tap on the NPC
  // selects and then talks, a second one only talks.
  const struct {
    const char* Name;
    std::uint32_t Hit;
    bool Selected, Long;
    std::string Does;
  } cases[] = {
      {"ground", nobody, false, false, "ground;"},
      {"ground, long", nobody, false, true, ""},
      {"oneself", 1, false, false, "select;self;"},
      {"an NPC", npc, false, false, "select;talk;"},
      {"the same again", npc, true, false, "talk;"},
      {"an NPC, long", npc, false, true, ""},
      {"a monster", wolf, false, false, fmt::format("select;attack {};", wolf)},
      {"a pet", pet, false, false, "select;"},
      {"a pet again", pet, true, false, fmt::format("attack {};", pet)},
      {"the own pet again", own, true, false, "select;"},
      {"the own soldier", soldier, false, false, "select;"},
      {"a thing", thing, false, true, fmt::format("take {};", thing)},
      {"a friend", friendly, false, false, "select;"},
      {"a friend again", friendly, true, false, "menu;"},
      {"a friend, long", friendly, false, true, "select;"},
      {"an enemy", enemy, true, false, fmt::format("attack {};", enemy)},
      {"a fallen enemy again", fallen, true, false, "menu;"},
      {"a stall", seller, false, true, fmt::format("select;stall {};", seller)},
  };
  for (const auto& [name, who, selected, lasts, does] : cases) {
    hit = who;
    // Set afresh for each case, because SelectEntity has written the last one's choice here.
    scope.Selected = selected ? who : 0;
    done.clear();
    taps.HandleWorldTap({.Long = lasts});
    EXPECT_EQ(done, does) << name;
  }
  // The hit is still the seller of the last case, so a tap that got past InputBusy would leave its
  // mark in the log.
  busy = true;
  done.clear();
  taps.HandleWorldTap({});
  EXPECT_EQ(done, "");
}

}  // namespace
}  // namespace tests
