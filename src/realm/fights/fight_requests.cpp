/*
 * Turns what clients ask for in fights into calls to Fights, and answers with a code when the wish
 * is refused. Strokes are checked here before Fights::Attack is called, while for casts this code
 * only settles whether the player has the skill at all and leaves the other checks to
 * Fights::Cast. An order for trying out blows sets the next one in Blows, and a death breaks off
 * the fight of whoever died.
 */
#include <algorithm>

#include "gamedata/tables/skill_row.h"
#include "net/records/bag_rules.h"
#include "net/records/world.h"
#include "realm/fights/blows.h"
#include "realm/fights/fights.h"
#include "realm/life/health.h"
#include "realm/realm.h"
#include "rules/influences.h"

// What players ask for in fights, and why not.
namespace realm {
namespace {

using gamedata::SkillRow;
using net::HitRecord;
using enum Fights::Refusal;

// By a worn one that has time left.
bool GrantedBySpirit(const Realm& realm, const net::OwnCharacterState& own, std::uint32_t skill) {
  const net::InventoryItem* spirit = net::ItemIn(own.AvatarItems, rules::SpiritSlot);
  // An empty slot grants nothing, nor does an item whose end lies before the realm's date.
  if (!spirit || spirit->EndTime < realm.Date()) return false;
  const auto skills = rules::SkillsOfSpirit(realm.Tables.Data(), *spirit);
  return std::ranges::find(skills, skill) != skills.end();
}

}  // namespace

void AddFights(Realm& realm) {
  auto& fights = realm.Use<Fights>();
  realm.On<net::Attack>([&](Client& client, const net::Attack& wish) {
    const auto refuse = [&client](std::uint16_t code) {
      client.Send(net::RequestRefused{Fights::AttackRequest, Fights::SkillMessages, code});
    };
    const Entity* target = realm.Entities.Find(wish.TargetId);
    // A target that isn't found is answered with CannotAttackNow; one that is found but dead gets
    // NoTarget from RefusalOfBlow.
    if (!target || !client.Body->Alive() || client.Body->KeepsStall())
      return refuse(CannotAttackNow);
    if (client.Body->Shown.RideId != 0) return refuse(NotWhileRiding);
    if (const std::uint16_t code = fights.RefusalOfBlow(*client.Body, *target)) return refuse(code);
    if (const std::uint16_t code = fights.RefusalOfStroke(*client.Body)) return refuse(code);
    fights.Attack(*client.Body, *target);
  });
  realm.On<net::CancelAction>([&fights](Client& client, const net::CancelAction&) {
    // The player's cast is broken off as well, but a separate ride only loses its orders.
    fights.BreakOff(*client.Body);
    fights.EndWithRide(client);
    fights.GivenUp.Raise(client.Body);
  });
  const auto cast = [&realm, &fights](Client& client, std::uint32_t skill, std::uint32_t target,
                                      const std::optional<net::PlaceF>& aim) {
    const SkillRow* row = realm.Tables.Data().SkillById(skill);
    const auto& known = client.Character->State.Skills;
    // Plain strokes need no learning. This is false without a row, so the row may be used below
    // once it is true.
    const bool knows = row && (IsPlain(*row) || std::ranges::find(known, skill) != known.end() ||
                               GrantedBySpirit(realm, client.Character->State, skill));
    const std::uint16_t code = knows && !client.Body->KeepsStall()
                                   ? fights.Cast(*client.Body, *row, target, aim)
                                   : CannotAttackNow;
    if (code == 0) return;
    net::ActionStarted refused;
    refused.Success = false;
    refused.ErrorCode = code;
    client.Send(refused);
  };
  realm.On<net::CastSkill>([cast](Client& client, const net::CastSkill& wish) {
    cast(client, wish.Skill, wish.TargetId, {});
  });
  // Whoever stands there is meant, unless it is the place itself.
  realm.On<net::CastSkillAt>([&realm, &fights, cast](Client& client, const net::CastSkillAt& wish) {
    constexpr float Wide = 60;
    const SkillRow* row = realm.Tables.Data().SkillById(wish.Skill);
    // The first one found that may be struck is taken, not the nearest, and the aim is dropped
    // then.
    if (row && row->NeedsTarget)
      for (const Entity* near : realm.Entities.Near(ToWorld(wish.Target), Wide))
        if (fights.MayStrike(*client.Body, *near, false))
          return cast(client, wish.Skill, near->Id(), {});
    // Target 0 is nobody; a skill that needs one is refused with NoTarget.
    cast(client, wish.Skill, 0, wish.Target);
  });

  // "!blow critical": what the next blow is, or "blocked", "resisted", "down", "back"; "returned":
  // the next thing that flies comes back.
  realm.OnOrder("blow", [&blows = realm.Use<Blows>()](Client&, const Order& order) {
    if (order.Text == "returned") {
      blows.Returned = true;
      return;
    }
    // Any other word lays a blow with neither flag nor special kind, and Plan rolls no dice for
    // that one.
    HitRecord blow;
    if (order.Text == "critical") blow.Flags |= HitRecord::Critical;
    if (order.Text == "resisted") blow.Flags |= HitRecord::Resisted;
    if (order.Text == "blocked") blow.Kind = HitRecord::Way::Blocked;
    if (order.Text == "down") blow.Kind = HitRecord::Way::KnockedDown;
    if (order.Text == "back") blow.Kind = HitRecord::Way::KnockedBack;
    blows.Laid = blow;
  });

  // Whoever gets up again begins anew.
  realm.Keep(realm.Use<Health>().Died.Subscribe(
      [&fights](Entity* one, Entity*) { fights.BreakOff(*one); }));
}

}  // namespace realm
