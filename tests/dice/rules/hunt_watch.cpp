/*
 * Keeps the recent past of the hunt, on which the judges lean: who struck him, who fights which
 * monster, what he has had as target and since when he is left to himself. Hear notes blows from
 * started actions; Look brings the rest up to date every frame and raises Chose for a new target.
 * The other methods answer from those notes or straight from the client, and where they measure
 * time since a blow, 1e9 stands for never.
 */
#include "dice/rules/hunt_watch.h"

#include <algorithm>

#include "app/session/session_owner.h"
#include "app/world/world_hud.h"
#include "automation/hunt/auto_hunt.h"
#include "automation/walk/map_walker.h"
#include "engine/phone/phone_layer.h"
#include "engine/platform/texts.h"
#include "features/npc/npc_talk.h"
#include "gamedata/store/game_data_context.h"
#include "hud/game_hud.h"
#include "net/records/actions.h"
#include "net/records/exchange.h"
#include "rules/revival.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace dice {

// Both handlers hold this, so the watch must stay at its address for as long as See may call them.
HuntWatch::HuntWatch(Witness& see) : See(see) {
  see.Hears<net::ActionStarted>([this](const net::ActionStarted& begun) { Hear(begun); });
  see.EachFrame([this] { Look(); });
}

automation::AutoHuntEngine& HuntWatch::Engine() const {
  return See.Client.Get<automation::AutoHunt>().Engine();
}
const automation::HuntSettings& HuntWatch::Wishes() const {
  return See.Client.Get<automation::HuntSettings>();
}
const gamedata::ReferenceData& HuntWatch::Data() const {
  return See.Client.Get<gamedata::GameDataContext>().Data();
}
// Needs a registry; Hear tests for one before it comes here.
world::EntityManager& HuntWatch::Entities() const {
  return *See.Client.Get<app::SessionOwner>().Registry();
}

std::string HuntWatch::NameOf(const world::EntityRecord& one) const {
  const auto* row = Data().ObjectById(one.Spawn.RefId);
  return std::string(row ? See.Client.Get<gamedata::GameDataContext>().LookUpText(row->NameKey)
                         : "?");
}

void HuntWatch::Hear(const net::ActionRecord& action) {
  if (!action.Success || !See.Client.Get<app::SessionOwner>().Registry()) return;
  const world::EntityManager& entities = Entities();
  const std::uint32_t own = Own().UniqueId;
  const auto strikes = [&action](std::uint32_t whom) {
    return action.TargetId == whom ||
           std::ranges::find(action.Hits, whom, &net::HitRecord::TargetId) != action.Hits.end();
  };
  // Noted before the caster is looked up, so a blow from one who isn't among the entities counts
  // too.
  if (action.CasterId != own && strikes(own)) strikers_[action.CasterId] = Now();
  const world::EntityRecord* by = entities.Entities.Find(action.CasterId);
  const bool stranger =
      by && by->Kind() == net::EntityKind::Character && !entities.IsInParty(by->Spawn.Name);
  // What a monster does claims no monster; a caster who isn't found goes on, and counts as ours.
  if (by && !stranger && by->Kind() == net::EntityKind::Monster) return;
  const auto note = [&](std::uint32_t id) {
    // Several hits at one moment shift the times once: the first makes Lately equal to Now, and
    // the rest find nothing earlier.
    Fight& fight = fights_[id];
    if (!stranger)
      fight.Ours = true;
    else if (fight.Lately < Now())
      fight.Before = std::exchange(fight.Lately, Now());
  };
  note(action.TargetId);
  for (const net::HitRecord& hit : action.Hits) note(hit.TargetId);
}

void HuntWatch::Look() {
  constexpr double Remembers = 90, Settled = 10, Moment = 1;
  const automation::AutoHuntEngine& engine = Engine();
  const bool ordered = !engine.Ground().Kinds.empty() || !engine.Ground().Things.empty();
  // Where he has sent his character himself it goes first.
  const auto* self = dynamic_cast<const world::PlayerController*>(Entities().OwnFigure());
  const bool walks = self && (self->IsWalking() || self->HasOrder() ||
                              See.Client.Get<automation::MapWalker>().IsWalking());
  // A walk counts as sent by hand if it goes on within a second of his input, and stays so until
  // it ends.
  sent_ = walks && (sent_ || See.HandsIdle() < Moment);
  const auto& talk = See.Client.Get<features::NpcTalk>();
  const bool talks = talk.Current() || talk.IsPending() || Own().Exchange->Active;
  if (!engine.IsHunting() || ordered || sent_ || (talks && !engine.RunsErrands()) ||
      rules::IsDead(Own()) || (self && self->Held) || See.Client.Engine().Phone().IsPaused())
    begun_ = Now();
  if (!IsInField()) arrived_ = Now();
  const std::uint32_t target = engine.Target();
  // The exchange comes first, so a target taken before he was alone for 10 s is noted all the
  // same, and isn't raised later.
  if (std::exchange(target_, target) != target && target != 0 && Alone() > Settled)
    if (const auto* one = Entities().Entities.Find(target)) Chose.Raise(*one);
  // Written after Chose, so its handlers find had_ as it was before this choice.
  if (target != 0) had_[target] = Now();
  // Sightings start over when the player steps in; otherwise SinceSeen would count time in which
  // the hunt wasn't left to itself.
  if (Alone() < Moment) seen_.clear();
  if (Alone() > Moment)
    Entities().Entities.Each([this](const world::EntityRecord& one) {
      if (one.Kind() == net::EntityKind::Monster) seen_.try_emplace(one.UniqueId(), Now());
    });
  const auto isOver = [this](const auto& one) { return Now() - one.second > Remembers; };
  std::erase_if(had_, isOver);
  std::erase_if(strikers_, isOver);
}

double HuntWatch::Alone() const {
  // Hands idle for 40 s, quiet for 25 and begun_ 12 s ago give 12.
  return std::min({See.HandsIdle(), See.Quiet(), Now() - begun_});
}

bool HuntWatch::GoesAlone() const {
  const automation::MacroExtras& extras = Wishes().Extras();
  return !extras.Follow.On && !extras.Lure.On;
}

bool HuntWatch::IsPrey(const world::EntityRecord& one) const {
  return one.Kind() == net::EntityKind::Monster && !one.Dead && !one.Spawn.Unseen &&
         !Entities().IsOwnServant(one.Spawn);
}

float HuntWatch::Away(const world::EntityRecord& one) const {
  constexpr float UnitsOfMetre = 10;
  // Height is left out: 60 units along x and 80 along z make 100, which is 10 m.
  const engine::Vec3 way = one.Position - Entities().OwnFigure()->Position;
  return std::hypot(way.x, way.z) / UnitsOfMetre;
}

float HuntWatch::FromMiddle(const world::EntityRecord& one) const {
  const auto& land = See.Client.Get<app::WorldHud>().Hud()->World().World;
  return glm::distance(land->GameCoordinates(one.Position), Engine().Ground().Centre.At);
}

bool HuntWatch::IsWayOpen(const world::EntityRecord& one) const {
  const auto& land = See.Client.Get<app::WorldHud>().Hud()->World().World;
  return !land->TraceWalk(Entities().OwnFigure()->Position, one.Position).Stopped();
}

double HuntWatch::SinceBlowOf(std::uint32_t monster) const {
  const auto found = strikers_.find(monster);
  return found == strikers_.end() ? 1e9 : Now() - found->second;
}

double HuntWatch::SinceSeen(std::uint32_t one) const {
  const auto found = seen_.find(one);
  // Here the answer is 0 and not 1e9: a monster not yet noted counts as only just seen, so Better
  // passes it over.
  return found == seen_.end() ? 0 : Now() - found->second;
}

double HuntWatch::SinceStruck() const {
  double least = 1e9;
  for (const auto& [who, when] : strikers_) least = std::min(least, Now() - when);
  return least;
}

bool HuntWatch::IsAvoided(const world::EntityRecord& one) const {
  return std::ranges::any_of(Wishes().Extras().Avoid, [&](const std::string& name) {
    return engine::EqualIgnoringCase(name, NameOf(one)) ||
           engine::EqualIgnoringCase(name, one.CodeName);
  });
}

double HuntWatch::TakenFor(std::uint32_t monster) const {
  const auto found = fights_.find(monster);
  if (found == fights_.end() || found->second.Ours) return 1e9;
  const Fight& fight = found->second;
  // A blow at this very moment gives way to the one before. With blows at 5 and 9 s, the answer at
  // 9 is 4 s, from Before, and at 10 it is 1.
  const double known = fight.Lately < Now() ? fight.Lately : fight.Before;
  return known < 0 ? 1e9 : Now() - known;
}

}  // namespace dice
