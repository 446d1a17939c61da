#include <fmt/format.h>

#include "automation/hunt/auto_hunt.h"
#include "automation/hunt/hunt_rules.h"
#include "automation/quest/auto_quest.h"
#include "dice/rules.h"
#include "dice/rules/hunt_rules.h"
#include "net/guard/guard_values.h"

// Hunting by itself: when it goes on, and when it has to end.
namespace dice {
namespace {

void HuntsWell(Witness& see) {
  const auto watch = std::make_shared<HuntWatch>(see);
  JudgeTargets(watch);
  JudgeSkills(watch);
  JudgeLoot(watch);
  JudgeDeaths(watch);
  JudgeTrips(watch);
}

// Whoever stops the hunt wants nothing more to be done for him. A quest that has hunted for him
// leaves his skills as they were.
void StopsWhole(Witness& see) {
  see.EachFrame([&see, hunted = false, cast = false, forQuest = false]() mutable {
    const auto& hunt = see.Client.Get<automation::AutoHunt>().Engine();
    const bool stopped = std::exchange(hunted, hunt.IsHunting()) && !hunted;
    if (stopped && hunt.UsesSkills() && !(forQuest && cast))
      see.Fail("He hunts no more, and skills are still cast for him");
    if (!hunted) cast = hunt.UsesSkills();
    forQuest = see.Client.Get<automation::AutoQuest>().Quest() != 0;
  });
}

// Nobody hunts where the server has said that he may not.
void HeedsRights(Witness& see) {
  constexpr double Moment = 2;
  see.EachFrame([&see, since = see.Now()]() mutable {
    using automation::HuntFeature;
    const auto state = see.Client.Get<net::GuardValueTable>().GuardValueOf(
        net::HuntFeatureKey(static_cast<int>(HuntFeature::Hunt)));
    if (state != 0 || !see.Client.Get<automation::AutoHunt>().Engine().IsHunting() ||
        !see.IsQuiet())
      since = see.Now();
    if (see.Now() - since > Moment) see.Fail("He hunts, and the server has forbidden it");
  });
}

constexpr Rule Rows[] = {HuntsWell, StopsWhole, HeedsRights};

}  // namespace

std::span<const Rule> HuntRules() {
  return Rows;
}

}  // namespace dice
