#include "realm/fights/blows.h"

#include <algorithm>
#include <memory>

#include "gamedata/tables/skill_row.h"
#include "realm/life/health.h"
#include "realm/realm.h"
#include "realm/world/movement.h"
#include "rules/berserk.h"
#include "rules/ranks.h"
#include "rules/strength.h"

namespace realm {

using gamedata::SkillRow;
using net::HitRecord;
using std::chrono::milliseconds;

namespace {

// Until he leaves the place: the damage that is on its way to him.
struct Stay {
  std::shared_ptr<std::uint32_t> Coming = std::make_shared<std::uint32_t>(0);
};

// Who was told first to end it, until that blow has landed.
struct Doom {
  std::uint32_t By = 0;
  Time Until{};
};

int LevelOf(const Realm& realm, const Entity& one) {
  if (one.Kind() == net::EntityKind::Pet) return one.Shown.Level;
  const gamedata::ObjectRow* row = realm.Tables.Data().ObjectById(one.Shown.RefId);
  return row ? row->Level : 1;
}

// In percent of what he is.
int FuryOf(const Realm& realm, const Entity& one) {
  if (one.Character) return one.Shown.ShowLevel == 1 ? rules::BerserkStrength : 100;
  const gamedata::ObjectRow* row = realm.Tables.Data().ObjectById(one.Shown.RefId);
  return row && one.Kind() == net::EntityKind::Monster
             ? rules::RankOf(*row, one.Shown.Rarity).Strength
             : 100;
}

rules::Attack AttackOf(const Realm& realm, const Entity& one, bool force) {
  rules::Attack attack = one.Character
                             ? rules::AttackOf(StatsOf(*one.Character, realm.Tables), force)
                             : rules::AttackOfLevel(LevelOf(realm, one), one.Shown.HasOwner);
  const int percent = FuryOf(realm, one);
  attack.Least = attack.Least * percent / 100;
  attack.Most = attack.Most * percent / 100;
  return attack;
}

int DefenceOf(const Realm& realm, const Entity& one, bool force) {
  if (one.Character) return rules::DefenceOf(StatsOf(*one.Character, realm.Tables), force);
  return rules::DefenceOfLevel(LevelOf(realm, one)) * FuryOf(realm, one) / 100;
}

bool Costs(const HitRecord& blow) {
  return blow.Kind != HitRecord::Way::Blocked && !(blow.Flags & HitRecord::Resisted);
}

// Others may heal themselves before a blow lands.
bool IsMonster(const Entity& one) {
  return one.Kind() == net::EntityKind::Monster;
}

// Of a monster, once all has landed that was told.
std::uint32_t HealthLeft(Entity& one) {
  return IsMonster(one) ? one.Hp() - std::min(one.Hp(), *one.Kept.Of<Stay>().Coming) : one.Hp();
}

}  // namespace

bool Flies(const SkillRow& skill) {
  constexpr int Close = 30;
  return skill.Reach > Close;
}

bool IsPlain(const SkillRow& skill) {
  const bool lasts = skill.Duration > 0;
  return skill.CastTime == 0 && skill.Cooldown == 0 && skill.Mp == 0 && !skill.Hidden && !lasts;
}

Blows::Hits Blows::Plan(const Entity& one, Entity& target, const SkillRow& skill) {
  Dice& dice = realm_.Dice;
  const bool force = rules::IsOfForce(skill, realm_.Tables);
  const rules::Attack attack = AttackOf(realm_, one, force);
  const int defence = DefenceOf(realm_, target, force);
  const bool throws = skill.CodeName.find("KNOCKDOWN") != std::string_view::npos;
  const std::uint32_t first = one.Player && !IsPlain(skill) ? realm_.Settings.FirstBlow : 0;
  std::uint32_t left = HealthLeft(target);
  const bool doomed = left == 0;  // by another blow: none of these ends it
  Hits blows;
  for (int i = 0; i < std::max(1, skill.Hits); ++i) {
    int damage =
        rules::DamageOf(attack.Least + dice.Below(attack.Most - attack.Least + 1), defence);
    constexpr std::uint32_t Strength = gamedata::SkillTag("att");
    const int percent = skill.Parameters.Value(Strength);
    if (percent > 0)
      damage = damage * percent / 100;
    else if (!IsPlain(skill))
      damage = damage * 8 / 5;
    HitRecord blow{.TargetId = target.Id(), .Damage = static_cast<std::uint32_t>(damage)};
    if (Laid) {
      blow.Kind = Laid->Kind;
      blow.Flags = Laid->Flags;
      Laid.reset();
    } else if (first != 0) {
      blow.Flags |= HitRecord::Critical;
    } else if (dice.OneIn(12)) {
      blow.Kind = HitRecord::Way::Blocked;
    } else if (dice.OneIn(8)) {
      blow.Flags |= HitRecord::Critical;
    } else if (throws) {
      blow.Kind = HitRecord::Way::KnockedDown;
    }
    if (first != 0)
      blow.Damage = first + static_cast<std::uint32_t>(i);
    else if (blow.Flags & HitRecord::Critical)
      blow.Damage *= 2;
    if (blow.Kind == HitRecord::Way::KnockedBack) {
      constexpr float Far = 40;
      const WorldPoint from = one.Walk.PointAt(realm_.Now()),
                       at = target.Walk.PointAt(realm_.Now());
      const float distance = std::max(1.f, Distance(from, at));
      blow.Knock = net::PlaceF(realm_.Ground.OnGround(
          Aside(ToPlace(at), (at.X - from.X) / distance * Far, (at.Z - from.Z) / distance * Far)));
    }
    if (Costs(blow)) left -= std::min(left, blow.Damage);
    blow.Ends = left == 0 && !doomed;
    blows.push_back(blow);
    if (blow.Ends && i + 1 < skill.Hits) {
      // A record has as many for each target: the rest finds nobody.
      blows.resize(static_cast<std::size_t>(skill.Hits),
                   {.TargetId = target.Id(), .Kind = HitRecord::Way::Unseen});
      break;
    }
  }
  return blows;
}

void Blows::Apply(std::uint32_t by, const Hits& hits) {
  for (const HitRecord& hit : hits) {
    Entity* target = realm_.Entities.Find(hit.TargetId);
    if (!target || hit.Kind == HitRecord::Way::Unseen) continue;
    if (hit.Kind == HitRecord::Way::KnockedDown || hit.Knock) realm_.Use<Movement>().Rise(*target);
    if (hit.Knock) {
      target->Walk.StopAt(*hit.Knock);
      realm_.Use<Movement>().TakeAlong(*target);
    }
    Entity* striker = realm_.Entities.Find(by);  // null: he has left meanwhile
    if (striker) Struck.Raise(target, striker);
    if (!Costs(hit)) continue;
    // What was told to end somebody does so, though he has drunk since, or others have struck first
    // that will land later.
    const std::uint32_t damage = hit.Ends ? std::max(hit.Damage, target->Hp()) : hit.Damage;
    realm_.Use<Health>().Hurt(*target, damage, KillerOf(*target, striker));
  }
}

// Two may end it at once, and the later of them be the quicker: all were told that it is the
// other's.
Entity* Blows::KillerOf(Entity& target, Entity* striker) const {
  const Doom& doom = target.Kept.Of<Doom>();
  Entity* first = realm_.Now() <= doom.Until ? realm_.Entities.Find(doom.By) : nullptr;
  return first ? first : striker;
}

void Blows::GoOff(std::uint32_t by, const Entity& trap, const SkillRow& skill, Entity& target) {
  const Entity* owner = realm_.Entities.Find(by);
  if (!owner) return;
  net::SkillImpact impact;
  impact.Kind = net::SkillImpactRecord::Way::Strikes;
  impact.BodyId = trap.Id();
  impact.SkillId = skill.Id;
  impact.Targets = {target.Id()};
  impact.Hits = Plan(*owner, target, skill);
  realm_.Entities.Tell(trap, impact);
  Apply(by, impact.Hits);
}

Time::duration Blows::FlightTo(const Entity& one, const Entity& target) const {
  constexpr float Speed = 300;
  const Time now = realm_.Now();
  const float seconds = Distance(one.Walk.PointAt(now), target.Walk.PointAt(now)) / Speed;
  return milliseconds(static_cast<int>(seconds * 1000));
}

// Whoever has gone by then, also to another place, isn't struck.
void Blows::ApplyLater(Time::duration wait, std::uint32_t by, const Hits& hits) {
  constexpr milliseconds Late{500};  // as a step of the realm may be
  for (const HitRecord& hit : hits)
    if (Entity* target = realm_.Entities.Find(hit.TargetId)) {
      Doom& doom = target->Kept.Of<Doom>();
      if (hit.Ends && realm_.Now() > doom.Until) {
        doom = {by, realm_.Now() + wait + Late};
        if (IsMonster(*target)) Doomed.Raise(target, realm_.Entities.Find(by));
      }
      const std::uint32_t damage = Costs(hit) ? hit.Damage : 0;
      const auto& coming = target->Kept.Of<Stay>().Coming;
      *coming += damage;
      realm_.Clock.After(wait, [this, by, hit, damage, here = std::weak_ptr(coming)] {
        const auto stays = here.lock();
        if (!stays) return;
        *stays -= damage;
        Apply(by, {hit});
      });
    }
}

// A blow counts in the middle of its motion, when one sees it land; several follow each other
// through it. What strikes from afar has to get there as well.
void Blows::ApplyOnArrival(Entity& one, const Entity& target, const SkillRow& skill,
                           const Hits& hits) {
  const Time::duration flight = Flies(skill) ? FlightTo(one, target) : Time::duration(0);
  const int count = std::max(1, skill.Hits);  // on each target
  int number = 0;
  for (const HitRecord& hit : hits) {
    const int landed = 1 + number++ % count;
    ApplyLater(flight + milliseconds(skill.ActionTime * landed / (count + 1)), one.Id(), {hit});
  }
}

Blows::Hits Blows::SendBack(const Entity& target, const SkillRow& skill, Hits& hits) {
  if (!Flies(skill) || skill.GroundRadius != 0 || hits.empty() || !SendsBack(target)) return {};
  Hits returned = hits;
  for (HitRecord& hit : hits) {
    hit.Flags |= HitRecord::Resisted;
    hit.Ends = false;
  }
  return returned;
}

// With so many of a hundred.
bool Blows::SendsBack(const Entity& one) {
  if (std::exchange(Returned, false)) return true;
  return std::ranges::any_of(one.Shown.Buffs, [this](const net::SpawnBuff& buff) {
    const SkillRow* guard = realm_.Tables.Data().SkillById(buff.SkillId);
    const int percent = guard ? guard->Parameters.Value(gamedata::SkillTag("refl")) : 0;
    return percent > 0 && realm_.Dice.Below(100) < percent;
  });
}

void Blows::ReturnOnArrival(const Entity& one, const Entity& target, const SkillRow& skill,
                            const Hits& hits) {
  realm_.Clock.After(FlightTo(one, target), [this, by = target.Id(), id = one.Id(), &skill, hits] {
    Return(by, id, skill, hits);
  });
}

// Whoever threw it is struck by it, as hard.
void Blows::Return(std::uint32_t by, std::uint32_t to, const SkillRow& skill, Hits hits) {
  const Entity* from = realm_.Entities.Find(by);
  Entity* target = realm_.Entities.Find(to);
  if (!from || !target || !target->Alive()) return;
  std::uint32_t left = HealthLeft(*target);
  const bool doomed = left == 0;
  std::erase_if(hits, [by](const HitRecord& hit) { return hit.TargetId != by; });
  for (HitRecord& hit : hits) {
    hit.TargetId = to;
    hit.Knock.reset();
    left -= std::min(left, hit.Damage);
    hit.Ends = left == 0 && !doomed;
  }
  net::SkillImpact impact;
  impact.Kind = net::SkillImpactRecord::Way::Returns;
  impact.BodyId = by;
  impact.SkillId = skill.Id;
  impact.Targets = {to};
  impact.Hits = hits;
  realm_.Entities.Tell(*from, impact);
  ApplyLater(FlightTo(*from, *target), by, hits);
}

}  // namespace realm
