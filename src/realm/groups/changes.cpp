/*
 * Runs timed changes of cape or job suit, one for an entity at a time, and puts capes on. Begin
 * notes a fresh number with the entity and tells of the start; the timer acts only if that number
 * is still there. The Struck and Died events lead to CallOff, which clears the number and tells
 * the result, while End clears it silently.
 */
#include "realm/groups/changes.h"

#include <utility>

#include "realm/fights/blows.h"
#include "realm/life/health.h"
#include "realm/realm.h"
#include "rules/capes.h"

namespace realm {
namespace {

struct Running {
  int Number = 0;  // 0: none
  Changes::What What{};
};

}  // namespace

Changes::Changes(Realm& realm) : realm_(realm) {
  realm.Keep(realm.Use<Blows>().Struck.Subscribe([this](Entity* one, Entity*) { CallOff(*one); }));
  realm.Keep(realm.Use<Health>().Died.Subscribe([this](Entity* one, Entity*) { CallOff(*one); }));
}

bool Changes::Runs(Entity& one) {
  return one.Kept.Of<Running>().Number != 0;
}

void Changes::Begin(Entity& one, What what, std::function<void(Entity&)> done) {
  one.Kept.Of<Running>() = {++last_, what};
  realm_.Entities.Tell(one, net::ChangeStarted{.UniqueId = one.Id(),
                                               .Kind = what,
                                               .Step = static_cast<std::uint8_t>(what),
                                               .Seconds = rules::CapeChange.count()});
  realm_.Clock.After(rules::CapeChange,
                     [this, id = one.Id(), number = last_, done = std::move(done)] {
                       Entity* now = realm_.Entities.Find(id);
                       // Begin, CallOff, End and WearCape leave another number or 0, so the timer
                       // of an earlier change finds no match: if change 5 replaces 4, the timer of
                       // 4 stops here.
                       if (!now || now->Kept.Of<Running>().Number != number) return;
                       // Cleared before done runs, so that done may begin another change without
                       // losing it.
                       End(*now);
                       done(*now);
                     });
}

void Changes::CallOff(Entity& one) {
  using Result = net::ChangeResult::What;
  if (!Runs(one)) return;
  const bool cape = one.Kept.Of<Running>().What == What::Cape;
  End(one);
  realm_.Entities.Tell(
      one, net::ChangeResult{one.Id(), cape ? Result::CapeCalledOff : Result::JobSuitCalledOff});
}

void Changes::End(Entity& one) {
  one.Kept.Of<Running>() = {};
}

std::uint8_t Changes::CapeOf(const Entity& wearer) {
  return wearer.Own() ? wearer.Own()->CapeKind : wearer.Shown.Cape;
}

void Changes::WearCape(Entity& wearer, std::uint8_t cape) {
  (wearer.Own() ? wearer.Own()->CapeKind : wearer.Shown.Cape) = cape;
  End(wearer);
  realm_.Entities.Tell(wearer, net::CapeChanged{wearer.Id(), cape});
}

}  // namespace realm
