/*
 * Carries out fights step by step, from an order to the blows. Attack and Cast note the wish in
 * the Fight kept with the entity and call Begin, which leads to Step. Step waits, walks nearer or
 * acts, and comes back through Again while there is something to wait for or a target to strike
 * on. Act tells that an action starts; a plain stroke has its hits planned at once, while a cast
 * comes to Land after its casting time. Delayed calls carry the number of their plan or action and
 * do nothing once another has replaced it.
 */
#include "realm/fights/fights.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "gamedata/tables/skill_chain.h"
#include "gamedata/tables/skill_row.h"
#include "net/records/guild.h"
#include "net/records/own_groups.h"
#include "net/records/revival.h"
#include "net/records/world.h"
#include "realm/fights/blows.h"
#include "realm/groups/duels.h"
#include "realm/groups/parties.h"
#include "realm/life/buffs.h"
#include "realm/life/health.h"
#include "realm/life/revival.h"
#include "realm/life/states.h"
#include "realm/realm.h"
#include "realm/things/possessions.h"
#include "realm/world/movement.h"
#include "rules/basic_attack.h"
#include "rules/enmity.h"
#include "rules/pets.h"
#include "rules/revival.h"
#include "rules/skill_use.h"

namespace realm {
namespace {

using gamedata::SkillRow;
using net::EntityKind;
using net::HitRecord;
using std::chrono::milliseconds;
using Action = net::ActionState::Action;

// Counted in waits that Step adds up: at the full 300 ms each, 40 of them make exactly 12 seconds
// and still pass, and the 41st ends the fight.
constexpr std::chrono::seconds LongestChase{12};  // without a blow
constexpr milliseconds BetweenSteps{300};
// Of a game without skills.
constexpr SkillRow Punch{
    .Id = 1, .ActionTime = 1'200, .Reach = 10, .Hits = 1, .NeedsTarget = true, .OnMonster = true};

// Skills of one group share their cooldown. A group not used before gets a value-initialised Time
// on first access.
struct Waits {
  std::map<std::uint32_t, Time> Until;  // by group of skills
};
// A player keeps his when he comes back.
Time& ReadyAt(Entity& one, const SkillRow& skill) {
  Keepsakes& kept = one.Character ? one.Character->Kept : one.Kept;
  return kept.Of<Waits>().Until[skill.Group];
}

// From the middle of somebody to who stands before him. Whatever lies along the ground is as long
// there as it is high.
float BodyBefore(const Realm& realm, const Entity& one) {
  // Step adds this for both sides to the reach of the skill: with a reach of 10, two players may
  // stand 10 + 7 + 7 = 24 apart.
  constexpr float Upright = 7;
  const gamedata::ObjectRow* row =
      one.Character ? nullptr : realm.Tables.Data().ObjectById(one.Shown.RefId);
  if (!row) return Upright;
  const bool lies = row->GroundTilt != 0 && row->PlateHeight > 0;
  return (lies ? static_cast<float>(row->PlateHeight) : Upright * row->Size()) * one.Size;
}

// How long it keeps somebody busy.
milliseconds TimeOf(const SkillRow& skill) {
  // An action time of 0 still counts as 300 ms, so that Step never plans its next stroke without a
  // pause.
  constexpr int Least = 300;
  return milliseconds(skill.PreparationTime + skill.CastTime + std::max(skill.ActionTime, Least));
}

const SkillRow& PlainSkillOf(const gamedata::ReferenceData& data, const Entity& one) {
  const int weapon = one.Own() ? rules::WornWeaponKind(*one.Own(), data) : 0;
  // First the stroke for the worn weapon, then the skill with the number of Punch from the tables,
  // and Punch itself if they have none.
  const SkillRow* skill = rules::BasicAttack(data, weapon);
  if (!skill) skill = data.SkillById(Punch.Id);
  return skill ? *skill : Punch;
}

// What comes next without an order: a monster uses its own skill whenever it can.
const SkillRow& NextSkillOf(const gamedata::ReferenceData& data, Entity& one, Time now) {
  const gamedata::ObjectRow* row = one.Character ? nullptr : data.ObjectById(one.Shown.RefId);
  const SkillRow* own =
      row && row->AsCreature() ? data.SkillById(row->AsCreature()->DefaultSkill) : nullptr;
  // While its own skill cools down, a creature falls back on the plain stroke.
  return own && now >= ReadyAt(one, *own) ? *own : PlainSkillOf(data, one);
}

}  // namespace

// Returns 0 if the blow is allowed, otherwise the code for the client. Owners are judged in place
// of what they own, so a pet can't strike what its owner may not.
std::uint16_t Fights::RefusalOfBlow(const Entity& one, const Entity& target, bool meant) const {
  if (!target.Alive()) return NoTarget;
  const auto side = [this](const Entity& of) -> const Entity* {
    // Null when the owner can't be found; such an attacker is refused, and such a target is tested
    // for null below.
    return of.Shown.HasOwner ? realm_.Entities.Find(of.Shown.OwnerId) : &of;
  };
  // Servants and whoever lends them are on one side.
  const Entity *by = side(one), *of = side(target);
  if (!by || by == of || target.MaxHp() == 0) return WrongTarget;
  const bool together = by->Character && of && of->Character &&
                        realm_.Use<Parties>().AreTogether(*by->Character, *of->Character);
  if (together) return of == &target ? OfTheParty : PetOfTheParty;
  if (target.Kind() == EntityKind::Monster) return 0;
  const bool pet = target.Kind() == EntityKind::Pet;
  if (!by->Character) return pet || target.Character ? 0 : WrongTarget;  // nobody leads a monster
  if (!of || !of->Character) return WrongTarget;
  const gamedata::ObjectRow* row = realm_.Tables.Data().ObjectById(target.Shown.RefId);
  // Among the pets of other players only transports can be struck.
  if (pet && (!row || rules::PetKindOf(*row) != rules::PetKind::Transport)) return WrongTarget;
  if (const std::uint16_t code = realm_.Use<Duels>().RefusalOfBlow(*by->Character, *of->Character))
    return code;
  const net::OwnCharacterState &own = *by->Own(), &other = *of->Own();
  // Only the attacker's own blows count for RecentOpponent: having been struck by the other
  // doesn't set it.
  const rules::Verdict verdict =
      rules::MayAttack(rules::SideOf(own), rules::SideOf(other),
                       {.GuildWar = net::IsAtWarWith(own, other.Guild->GuildId),
                        .RecentOpponent = HasStruck(by->Id(), of->Id()),
                        .Force = meant});
  if (verdict == rules::Verdict::TooYoung) return rules::TooYoungToFight;
  return verdict == rules::Verdict::Yes ? 0 : WrongTarget;
}

struct Fights::Fight {
  std::uint32_t Target = 0;         // struck until it is dead; 0: nobody
  // Points to a row that has to outlive the fight. While it waits, a newer cast simply takes its
  // place.
  const SkillRow* Skill = nullptr;  // comes first
  std::uint32_t SkillTarget = 0;
  std::optional<net::PlaceF> Aim;  // of a skill for a place
  // No action begins earlier. End leaves it as it is, so a new order can't cut short the motion of
  // the last one.
  Time Free{};                     // from the last action
  Time::duration Chased{0};        // without a blow
  // What was planned for another number doesn't count any more. Nobody ever has one again, not even
  // who comes back from another place.
  std::uint32_t Round = 0, Deed = 0;
  bool Casts = false;        // and was told so
  // Set by Act and cleared by Land. If it isn't 0 when the cast is broken off, those who saw it
  // start still need a result.
  std::uint32_t Untold = 0;  // the cast of which nothing has come so far
};

Fights::Fights(Realm& realm) : realm_(realm) {
  realm.Keep(realm.Use<Blows>().Struck.Subscribe([this](Entity* one, Entity* by) {
    constexpr std::chrono::seconds Remembered{20};
    if (!by || !by->Character || !one->Character) return;
    // A war is no quarrel between two of them: with its end it is over.
    if (net::IsAtWarWith(*by->Own(), one->Own()->Guild->GuildId)) return;
    // Old entries are swept with each new blow, so the map doesn't grow with everyone who ever
    // fought.
    std::erase_if(struck_, [now = realm_.Now()](const auto& blow) { return blow.second < now; });
    struck_[{by->Id(), one->Id()}] = realm_.Now() + Remembered;
  }));
  // Walking off drops the orders, but through End and not BreakOff: a cast already begun still
  // lands.
  realm.Keep(
      realm.Use<Movement>().Walked.Subscribe([this](Client& client) { EndWithRide(client); }));
}

bool Fights::HasStruck(std::uint32_t by, std::uint32_t other) const {
  // The pair is ordered, striker first. Entries may outlast their time until the next sweep, hence
  // the look at the clock.
  const auto blow = struck_.find({by, other});
  return blow != struck_.end() && realm_.Now() <= blow->second;
}

Fights::Fight& Fights::Of(Entity& one) {
  return one.Kept.Of<Fight>();
}

bool Fights::Casts(Entity& one) {
  return Of(one).Casts;
}

std::uint32_t Fights::TargetOf(Entity& one) {
  return Of(one).Target;
}

void Fights::Tell(const Entity& one, std::uint8_t state, Action kind) const {
  one.Send(net::ActionState{state, kind});
}

void Fights::Attack(Entity& one, const Entity& target) {
  Tell(one, net::ActionState::Begun, Action::Attack);  // each wish is answered
  // Asking again for the same target changes nothing; a new Begin would reset the time of the
  // chase.
  if (std::exchange(Of(one).Target, target.Id()) != target.Id()) Begin(one);
}

std::uint16_t Fights::RefusalOfWeapon(const Entity& one, const SkillRow& skill) const {
  return one.Own() ? rules::RefusalOfWeapon(skill, *one.Own(), realm_.Tables.Data())
                   : std::uint16_t{0};
}

std::uint16_t Fights::RefusalOfStroke(const Entity& one) const {
  return RefusalOfWeapon(one, PlainSkillOf(realm_.Tables.Data(), one));
}

std::uint16_t Fights::Cast(Entity& one, const SkillRow& skill, std::uint32_t targetId,
                           const std::optional<net::PlaceF>& aim) {
  const Entity* target = realm_.Entities.Find(targetId);
  if (!one.Alive() || realm_.Use<States>().IsHelpless(one)) return CannotAttackNow;
  if (one.Shown.RideId != 0) return NotWhileRiding;
  if (skill.Passive) return WrongTarget;
  if (skill.NeedsTarget && !target) return NoTarget;
  const bool callsBack = rules::CallsBack(skill);
  // Alive must be the opposite of callsBack: a usual skill finds no target in the dead, and one
  // that calls back none in the living.
  if (skill.NeedsTarget && target->Alive() == callsBack) return NoTarget;
  // A skill for friends asks nobody whether they could be foes.
  if (skill.NeedsTarget && !skill.Strikes() && !target->Character) return WrongTarget;
  if (skill.NeedsTarget && skill.Strikes())
    if (const std::uint16_t code = RefusalOfBlow(one, *target)) return code;
  // Mana is only compared here and taken in Act, when the skill really starts.
  if (net::OwnCharacterState* own = one.Own()) {
    if (!rules::SkillUsableWithEquipment(skill, *own, realm_.Tables.Data())) return WrongWeapon;
    if (const std::uint16_t code = RefusalOfWeapon(one, skill)) return code;
    if (own->Mp < static_cast<std::uint32_t>(skill.Mp)) return TooLittleMana;
    if (!IsReady(one, skill)) return NotReadyYet;
  }
  // Target stays untouched, so the strokes go on after the skill.
  Of(one).Skill = &skill;
  Of(one).Aim = aim;
  const bool helps = target && target->Character && target->Alive() && skill.OnAlly;
  // Skills that need no target go to the caster himself, unless they can help the living player he
  // has chosen. With himself as the target, Step has no way to walk.
  Of(one).SkillTarget = skill.NeedsTarget || helps ? targetId : one.Id();
  Begin(one);
  return 0;
}

bool Fights::IsReady(Entity& one, const SkillRow& skill) const {
  return realm_.Now() >= ReadyAt(one, skill);
}

void Fights::End(Entity& one) {
  Fight& fight = Of(one);
  // A new number makes the waiting call of Again void. Deed stays, so whatever has already begun
  // runs to its end.
  fight.Round = ++numbers_;
  fight.Skill = nullptr;
  if (std::exchange(fight.Target, 0) != 0) Tell(one, net::ActionState::Ended, Action::Attack);
}

void Fights::EndWithRide(Client& client) {
  Entity& legs = realm_.Use<Movement>().LegsOf(*client.Body);
  End(*client.Body);
  if (&legs != client.Body) End(legs);
}

// Also in the middle of a skill.
void Fights::BreakOff(Entity& one) {
  End(one);
  Fight& fight = Of(one);
  if (!std::exchange(fight.Casts, false)) return;
  // StillAt now turns away the steps, the landing and the closing word that were planned for this
  // cast. Mana and cooldown were spent in Act and aren't given back.
  fight.Deed = 0;
  Tell(one, net::ActionState::Ended, Action::Skill);
  net::ActionResult nothing;
  nothing.CastId = std::exchange(fight.Untold, 0);
  if (nothing.CastId == 0) return;
  // Broken off before its result, the cast no longer holds him up. After the result he waits out
  // the rest of the motion.
  fight.Free = realm_.Now();
  realm_.Entities.Tell(one, nothing);
}

void Fights::Begin(Entity& one) {
  Of(one).Chased = {};
  Of(one).Round = ++numbers_;
  Step(one);
}

Entity* Fights::StillAt(std::uint32_t id, std::uint32_t deed) {
  // Looked up by number, as the entity may have left during the wait.
  Entity* one = realm_.Entities.Find(id);
  return one && one->Alive() && Of(*one).Deed == deed ? one : nullptr;
}

void Fights::Again(Entity& one, Time::duration wait) {
  // Only the id and the round are kept, no reference: he may be gone, dead or busy with another
  // plan by then.
  realm_.Clock.After(wait, [this, id = one.Id(), round = Of(one).Round] {
    Entity* now = realm_.Entities.Find(id);
    if (now && now->Alive() && Of(*now).Round == round) Step(*now);
  });
}

void Fights::Step(Entity& one) {
  Fight& fight = Of(one);
  // An order given during an action waits here until that is over.
  if (const Time now = realm_.Now(); now < fight.Free) return Again(one, fight.Free - now);
  if (realm_.Use<States>().IsHelpless(one)) return Again(one, BetweenSteps);
  const gamedata::ReferenceData& data = realm_.Tables.Data();
  const SkillRow& skill = fight.Skill ? *fight.Skill : NextSkillOf(data, one, realm_.Now());
  // It has broken in the middle of the fight, or this was the last arrow.
  if (const std::uint16_t code = RefusalOfWeapon(one, skill)) {
    one.Send(net::RequestRefused{AttackRequest, SkillMessages, code});
    return End(one);
  }
  // An ordered skill brings its own target, chosen in Cast. Without one, Target is struck, or he
  // acts on himself if the skill needs nobody.
  const std::uint32_t targetId = fight.Skill         ? fight.SkillTarget
                                 : skill.NeedsTarget ? fight.Target
                                                     : one.Id();
  Entity* target = realm_.Entities.Find(targetId);
  if (!target || target->Alive() == rules::CallsBack(skill)) {
    if (!fight.Skill) return End(one);
    fight.Skill = nullptr;
    // The skill is cleared by now, so this goes one level deep at most and takes up the strokes
    // again.
    return fight.Target != 0 ? Step(one) : void();
  }
  const float reach =
      static_cast<float>(skill.Reach) + BodyBefore(realm_, one) + BodyBefore(realm_, *target);
  // Shots and skills that don't strike aren't held up by a fence.
  if (target != &one && !ComesNear(one, *target, reach, Flies(skill) || !skill.Strikes())) {
    const Time::duration wait = UntilTheyMeet(one, *target, reach);
    if ((fight.Chased += wait) > LongestChase) return End(one);
    return Again(one, wait);
  }
  // Who does it for himself stands for it, too.
  if (target == &one && one.Walk.Walks(realm_.Now())) realm_.Use<Movement>().Stop(one, one.Angle());
  fight.Chased = {};
  // His last skill is over, and what he asks for now may come before the word of that.
  if (fight.Casts) Tell(one, net::ActionState::Ended, Action::Skill);
  // Only ordered skills are told as casts; a creature's own skill comes from NextSkillOf and
  // leaves this false.
  fight.Casts = std::exchange(fight.Skill, nullptr) != nullptr && !IsPlain(skill);
  // From here on, delayed calls of the action before find another number and do nothing.
  const std::uint32_t deed = fight.Deed = ++numbers_;
  Time::duration takes{0};
  // Each step of a chain is a cast of its own.
  for (const SkillRow* step :
       gamedata::SkillChain(skill, [&data](std::uint32_t id) { return data.SkillById(id); })) {
    if (step == &skill)
      Act(one, targetId, skill);
    else
      realm_.Clock.After(takes, [this, id = one.Id(), deed, targetId, step] {
        if (Entity* caster = StillAt(id, deed)) Act(*caster, targetId, *step);
      });
    // Each step starts when those before it are over: with steps of 1,200 and 800 ms, the second
    // starts after 1,200 and Free lies 2,000 ms ahead.
    takes += TimeOf(*step);
  }
  fight.Free = realm_.Now() + takes;
  if (fight.Casts) {
    Tell(one, net::ActionState::Begun, Action::Skill);
    realm_.Clock.After(takes, [this, id = one.Id(), deed] {
      Entity* caster = StillAt(id, deed);
      if (caster && std::exchange(Of(*caster).Casts, false))
        Tell(*caster, net::ActionState::Ended, Action::Skill);
    });
  }
  // A skill without a lasting target ends here, with no further step planned.
  if (fight.Target != 0) Again(one, takes);
}

// Two who run at each other would run past each other between two steps.
Time::duration Fights::UntilTheyMeet(const Entity& one, const Entity& target, float reach) const {
  constexpr float Fastest = 100;  // both together
  const Time now = realm_.Now();
  // Who has gone through a gate is endlessly far away.
  const float apart =
      std::clamp(Distance(one.Walk.PointAt(now), target.Walk.PointAt(now)) - reach, 0.0f, 1'000.0f);
  // A gap of 20 gives 200 ms. One of 50 would give 500 and is cut to 300, and one of 2 is raised
  // from 20 to 50. The bound of 1,000 above keeps an endless distance from overflowing the int.
  const auto soonest = milliseconds(static_cast<int>(1'000 * apart / Fastest));
  return std::clamp<Time::duration>(soonest, milliseconds(50), BetweenSteps);
}

// Nobody strikes over a fence what lies behind it.
bool Fights::HasFreeWay(const Entity& one, const Entity& target) const {
  constexpr float Step = 2;
  const Time now = realm_.Now();
  const net::Place goal = target.Walk.At(now);
  // The way along the ground has to end within 2 of the target; if something stops it sooner, he
  // has to walk on.
  return Distance(realm_.Ground.WayTo(one.Walk.At(now), goal).back(), ToWorld(goal)) < Step;
}

// False: he is on his way.
bool Fights::ComesNear(Entity& one, const Entity& target, float reach, bool flies) {
  constexpr float Moved = 10;
  const Time now = realm_.Now();
  const WorldPoint at = one.Walk.PointAt(now), there = target.Walk.PointAt(now);
  const float distance = Distance(at, there);
  auto& movement = realm_.Use<Movement>();
  if (distance <= reach && (flies || HasFreeWay(one, target))) {
    if (one.Walk.Walks(now)) movement.Stop(one, AngleTo(at, there));
    return true;
  }
  // There is no walking to another dungeon: Step keeps waiting until the chase has lasted too
  // long.
  if (at.Dungeon != there.Dungeon) return false;
  // A player sets out a little aside of the straight line: his own back would hide a small foe.
  constexpr float MostAside = 12;
  // He aims at nine tenths of the reach, so that a small move of the target doesn't put it out of
  // reach again. For a reach of 24 from 100 away, rest is 21.6, aside 12 and before about 18; both
  // together lie 21.6 from the target again. From no more than twice the rest he goes straight.
  const float rest = reach * 0.9f,
              aside = one.Player && distance > 2 * rest ? std::min(MostAside, rest * 0.7f) : 0,
              before = std::sqrt(rest * rest - aside * aside);
  const float x = (at.X - there.X) / distance, z = (at.Z - there.Z) / distance;
  WorldPoint goal = there;
  // Along the line back from the target to him, then at a right angle to it.
  goal.X += x * before - z * aside;
  goal.Z += z * before + x * aside;
  // While he walks, a new way is told only if the goal has shifted by more than 10, not at each
  // step.
  if (!one.Walk.Walks(now) || Distance(ToWorld(one.Walk.Goal()), goal) > Moved)
    movement.WalkTo(one, ToPlace(goal), one.Own() ? one.Own()->RunSpeed : one.Shown.RunSpeed);
  return false;
}

void Fights::Act(Entity& one, std::uint32_t targetId, const SkillRow& skill) {
  realm_.Use<Movement>().Rise(one);
  if (one.Player)
    if (const net::InventoryItem* arrows =
            rules::ArrowsFor(skill, *one.Own(), realm_.Tables.Data()))
      realm_.Use<Possessions>().Take(*one.Player, arrows->Slot, 1);
  // Searched anew, since a later step of a chain may find the target gone.
  Entity* target = realm_.Entities.Find(targetId);
  net::ActionStarted started;
  started.SkillId = skill.Id;
  started.CasterId = one.Id();
  started.CastId = realm_.Entities.NewId();
  started.TargetId = targetId == one.Id() ? 0 : targetId;
  if (target && target != &one)
    one.SetAngle(AngleTo(one.Walk.PointAt(realm_.Now()), target->Walk.PointAt(realm_.Now())));
  // The hits of a stroke are told together with its start. It costs no mana, sets no cooldown and
  // never comes to Land.
  if (IsPlain(skill) && target) {
    started.Hits = realm_.Use<Blows>().Plan(one, *target, skill);
    started.HitsPerTarget = static_cast<std::uint8_t>(started.Hits.size());
    realm_.Entities.Tell(one, started);
    return realm_.Use<Blows>().ApplyOnArrival(one, *target, skill, started.Hits);
  }
  realm_.Use<Health>().TireOut(one, static_cast<std::uint32_t>(skill.Mp));
  Time& ready = ReadyAt(one, skill);
  // Never shortens a wait: if the group has 10 seconds left, a step with a cooldown of 3 leaves
  // them at 10.
  ready = std::max(ready, realm_.Now() + milliseconds(skill.Cooldown));
  // A dash leads there at once, as far as the land lets it.
  std::optional<net::PlaceF> aim = std::exchange(Of(one).Aim, std::nullopt);
  if (aim) aim = ToPlace(realm_.Ground.WayTo(one.Walk.At(realm_.Now()), *aim).back());
  if (aim && rules::LeadsThere(skill)) {
    one.Walk.StopAt(*aim);
    started.Slide = aim;
  }
  realm_.Entities.Tell(one, started);
  if (aim && !started.Slide) Placed.Raise(&one, &skill, *aim);
  Of(one).Untold = started.CastId;
  // The row is held by reference through the wait, so it has to stay where it is. Preparation of
  // 200 and casting of 1,000 ms land after 1,200.
  realm_.Clock.After(milliseconds(skill.PreparationTime + skill.CastTime),
                     [this, id = one.Id(), deed = Of(one).Deed, targetId, &skill] {
                       if (Entity* caster = StillAt(id, deed)) Land(*caster, targetId, skill);
                     });
}

void Fights::Land(Entity& one, std::uint32_t targetId, const SkillRow& skill) {
  auto& blows = realm_.Use<Blows>();
  Entity* target = realm_.Entities.Find(targetId);
  net::ActionResult result;
  result.CastId = std::exchange(Of(one).Untold, 0);
  // Asked again, because the target may have died or changed sides during the cast.
  if (target && skill.Hits > 0 && skill.Strikes() && MayStrike(one, *target)) {
    std::vector<Entity*> targets{target};
    // Includes the chosen target, so a skill with a radius strikes up to four others of the same
    // kind around it.
    constexpr std::size_t Most = 5;
    if (skill.GroundRadius > 0)
      for (Entity* near : realm_.Entities.Near(target->Walk.PointAt(realm_.Now()),
                                               static_cast<float>(skill.GroundRadius)))
        if (near != target && near->Kind() == target->Kind() && MayStrike(one, *near, false) &&
            targets.size() < Most)
          targets.push_back(near);
    for (Entity* struck : targets) {
      const Blows::Hits hits = blows.Plan(one, *struck, skill);
      const bool harmed = std::ranges::any_of(hits, [](const HitRecord& blow) {
        return blow.Kind != HitRecord::Way::Blocked && (blow.Flags & HitRecord::Resisted) == 0;
      });
      // A state needs at least one blow that was neither blocked nor resisted.
      if (harmed) realm_.Use<States>().Strike(*struck, skill, one);
      result.HitsPerTarget = static_cast<std::uint8_t>(hits.size());
      result.Hits.insert(result.Hits.end(), hits.begin(), hits.end());
    }
  }
  // Must come before the telling: SendBack marks the hits as resisted in the result itself and
  // hands back a copy of them as they were.
  const Blows::Hits returned = target ? blows.SendBack(*target, skill, result.Hits) : Blows::Hits();
  // Sent even without hits or target, since the start was told and its cast needs a result.
  realm_.Entities.Tell(one, result);
  if (!target) return;
  // A skill thrown back has no other effects either.
  if (!returned.empty()) return blows.ReturnOnArrival(one, *target, skill, returned);
  blows.ApplyOnArrival(one, *target, skill, result.Hits);
  TakeEffect(one, *target, skill);
}

// What a skill does besides its blows.
void Fights::TakeEffect(Entity& one, Entity& target, const SkillRow& skill) {
  if (rules::CallsBack(skill) && target.Character && !target.Alive())
    return realm_.Use<Revival>().Offer(one.Id(), target, net::ResurrectionOffered::BySkill);
  if (skill.TimedBuff && skill.Duration > 0) {
    // One day in milliseconds: 24 * 60 * 60 * 1,000.
    constexpr std::int64_t Longest = 86'400'000;
    realm_.Use<Buffs>().Begin(skill.OnAlly ? target : one, skill.Id,
                              milliseconds(std::min(skill.Duration, Longest)), &one);
  }
  constexpr std::uint32_t Heals = gamedata::SkillTag("heal");
  const auto heal = static_cast<std::uint32_t>(std::max(0, skill.Parameters.Value(Heals)));
  if (heal == 0) return;
  Entity& healed = target.Character ? target : one;
  // Measured before healing, so that only what was really missing is told: of a heal of 500 with
  // 120 lost, 120.
  const std::uint32_t lost = healed.MaxHp() - healed.Hp();
  realm_.Use<Health>().Heal(healed, heal);
  realm_.Entities.Tell(healed, net::SkillEffect{healed.Id(), skill.Id, std::min(heal, lost)});
}

}  // namespace realm
