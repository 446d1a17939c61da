/*
 * Applies experience and spends points on stats, skills and masteries. Learn lets the rules change
 * the experience and level, reports the change and calls Rise for levels gained. The handlers for
 * skills and masteries ask rules::PlanAnswer for a price and a reply, take the price, change the
 * character if the reply says done, and send it either way.
 */
#include "sample/server/life/growth.h"

#include <algorithm>

#include "net/records/entities.h"
#include "net/records/growth.h"
#include "net/records/world.h"
#include "rules/learning.h"
#include "sample/server/features.h"
#include "sample/server/life/health.h"
#include "sample/server/realm.h"

namespace sample {
namespace {

// The price must not exceed the points, since the subtraction is unsigned and not checked here. A
// price of zero sends nothing.
void Pay(Client& client, std::uint32_t price) {
  if (price == 0) return;
  std::uint32_t& points = client.Character->State.SkillPoints;
  points -= price;
  client.Send(net::OwnValue{net::OwnValue::Which::SkillPoints, points});
}

}  // namespace

// Expects own.Level to be the new level already, with levels as the number gained. Two levels
// bring 6 stat points, 120 more maximum health and 100 more maximum mana.
void Growth::Rise(Client& client, int levels) {
  net::OwnCharacterState& own = client.Character->State;
  client.Character->Entry.Level = own.Level;
  own.StatPoints = static_cast<std::uint16_t>(own.StatPoints + 3 * levels);
  // Raises the maximum first and then fills health up to it; the next line does the same for mana.
  own.Hp = own.MaxHp += 60u * static_cast<unsigned>(levels);
  own.Mp = own.MaxMp += 50u * static_cast<unsigned>(levels);
  client.Send(net::OwnValue{net::OwnValue::Which::StatPoints, own.StatPoints});
  client.Send(StatsOf(*client.Character));
  realm_.Use<Health>().Tell(*client.Body);
  realm_.Entities.Tell(*client.Body, net::LevelUp{own.UniqueId});
}

void Growth::Learn(Client& client, std::int64_t experience, std::int64_t skill,
                   std::uint32_t from) {
  net::OwnCharacterState& own = client.Character->State;
  // Kept because ApplyExperience may change the level in place; the difference is what Rise needs.
  const int before = own.Level;
  net::ExpChanged change;
  change.SourceId = from;
  change.Experience = experience;
  change.SkillExperience = skill;
  net::ApplyExperience(own, change, GameTables::Get());
  change.Level = own.Level;
  // Only a rise counts: from 5 to 7 Rise gets 2, while an unchanged or lower level leaves stats as
  // they are.
  change.TellsLevel = own.Level > before;
  client.Send(change);
  if (change.TellsLevel) Rise(client, own.Level - before);
}

void AddGrowth(Realm& realm) {
  // "!exp 500" or "!exp -500 20": experience, and that of skills.
  realm.OnOrder("exp", [&realm](Client& client, const Order& order) {
    realm.Use<Growth>().Learn(client, order.Number<std::int64_t>(0), order.Number<std::int64_t>(1));
  });
  realm.On<net::RaiseStat>([](Client& client, const net::RaiseStat& raise) {
    if (client.Character->State.StatPoints == 0) return;
    PracticeCharacter& character = *client.Character;
    --character.State.StatPoints;
    ++(raise.Stat == net::RaisedStat::Strength ? character.RaisedStrength
                                               : character.RaisedIntelligence);
    client.Send(net::OwnValue{net::OwnValue::Which::StatPoints, character.State.StatPoints});
    client.Send(StatsOf(character));
  });
  realm.On<net::LearnSkill>([](Client& client, const net::LearnSkill& learn) {
    net::OwnCharacterState& own = client.Character->State;
    const auto answer = rules::PlanAnswer(own, GameTables::Get(), learn);
    Pay(client, answer.Points);
    // A refused skill is not added, and one already known is not listed twice.
    if (answer.Message.Result.Done() &&
        std::ranges::find(own.Skills, learn.Skill) == own.Skills.end())
      own.Skills.push_back(learn.Skill);
    client.Send(answer.Message);
  });
  realm.On<net::RaiseMastery>([](Client& client, const net::RaiseMastery& raise) {
    net::OwnCharacterState& own = client.Character->State;
    const auto answer = rules::PlanAnswer(own, GameTables::Get(), raise);
    Pay(client, answer.Points);
    if (answer.Message.Result.Done())
      std::ranges::find(own.Masteries, raise.Mastery, &net::MasteryLevel::Mastery)->Level =
          answer.Message.Level;
    client.Send(answer.Message);
  });
}

}  // namespace sample
