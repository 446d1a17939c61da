/*
 * Lets characters spend points on stats, skills and masteries. Each handler checks the request,
 * changes the character's state and sends the client the new values; skills and masteries are paid
 * for through Pay at one fixed price.
 */
#include "net/records/growth.h"

#include <algorithm>

#include "net/records/world.h"
#include "sample/server/features.h"
#include "sample/server/realm.h"

// Characters learn. What a level needs besides its points is the game's business, not practice.
namespace sample {
namespace {

constexpr std::uint16_t NotEnoughPoints = 2;
constexpr std::uint32_t PointsForLevel = 100;

// Takes the price or leaves the points alone: 250 points pay twice, leaving 150 and then 50, and
// the third call returns false without a message.
bool Pay(Client& client) {
  std::uint32_t& points = client.Character->State.SkillPoints;
  if (points < PointsForLevel) return false;
  points -= PointsForLevel;
  client.Send(net::OwnValue{net::OwnValue::Which::SkillPoints, points});
  return true;
}

}  // namespace

void AddGrowth(Realm& realm) {
  realm.On<net::RaiseStat>([](Client& client, const net::RaiseStat& raise) {
    // Without the check for zero, the unsigned count would wrap around when lowered.
    if (!client.Body || client.Character->State.StatPoints == 0) return;
    PracticeCharacter& character = *client.Character;
    --character.State.StatPoints;
    // Whatever is not Strength counts as intelligence.
    ++(raise.Stat == net::RaisedStat::Strength ? character.RaisedStrength
                                               : character.RaisedIntelligence);
    client.Send(net::OwnValue{net::OwnValue::Which::StatPoints, character.State.StatPoints});
    client.Send(StatsOf(character));
  });
  realm.On<net::LearnSkill>([](Client& client, const net::LearnSkill& learn) {
    if (!client.Body) return;
    if (!Pay(client)) return client.Send(net::SkillLearned{net::Result::Refused(NotEnoughPoints)});
    auto& skills = client.Character->State.Skills;
    if (std::ranges::find(skills, learn.Skill) == skills.end()) skills.push_back(learn.Skill);
    client.Send(net::SkillLearned{{}, learn.Skill});
  });
  realm.On<net::RaiseMastery>([](Client& client, const net::RaiseMastery& raise) {
    if (!client.Body) return;
    auto& masteries = client.Character->State.Masteries;
    const auto known = std::ranges::find(masteries, raise.Mastery, &net::MasteryLevel::Mastery);
    // Pay stands last, so that points are taken only once the mastery is known and still below the
    // character's level. At character level 5, a mastery rises from 4 to 5 and is then refused.
    if (known == masteries.end() || known->Level >= client.Character->State.Level || !Pay(client))
      return client.Send(net::MasteryRaised{net::Result::Refused(NotEnoughPoints)});
    client.Send(net::MasteryRaised{{}, raise.Mastery, ++known->Level});
  });
}

}  // namespace sample
