/*
 * Changes what characters have learned: experience, skill points, stat points, skills and
 * masteries. Gains and losses of experience go through Learn, which adds the boost, applies the
 * sum to the character's state, turns skill experience into points and calls Rise once a level is
 * reached. AddGrowth ties this to orders, events and the client's requests. Those for skills and
 * masteries are first planned by the rules; then points are paid, the state changes and the answer
 * goes out. The boost is kept with the character, the end of the last fight and the offer to take
 * skills back with the body.
 */
#include "realm/life/growth.h"

#include <algorithm>
#include <limits>

#include "gamedata/tables/level_table.h"
#include "gamedata/tables/skill_row.h"
#include "net/guard/exp_boost.h"
#include "net/guard/guard_values.h"
#include "net/guard/skill_pause.h"
#include "net/records/entities.h"
#include "net/records/growth.h"
#include "net/records/world.h"
#include "realm/fights/blows.h"
#include "realm/fights/last_fight.h"
#include "realm/life/health.h"
#include "realm/realm.h"
#include "realm/things/ledger.h"
#include "realm/things/possessions.h"
#include "realm/world/talks.h"
#include "rules/learning.h"

namespace realm {
namespace {

// Kept with the body. TakeBack reads it to let him do without a special potion.
struct Offered {
  bool ToTakeBack = false;  // by whom he has talked to
};

// All that a character learns counts more for a while.
struct Boost {
  // With 200, a gain of 500 brings 1000 more, so 1500 in all.
  int Percent = 0;  // on top
  Time Until{};
  int Length = 0;  // seconds, of the whole

  // Only gains grow: a loss gives 0 here, so a boost never makes it worse. Fractions are dropped:
  // 50% on top of 1 is 0.
  std::int64_t Of(std::int64_t learned, Time now) const {
    return learned > 0 && now < Until ? learned * Percent / 100 : 0;
  }
};

// Rounded up, so that a boost still running never shows 0 seconds: 1.2 left are told as 2. One
// that ended 5 seconds ago would give -5 and is told as 0.
void TellBoost(const Realm& realm, Client& client) {
  using std::chrono::seconds;
  const Boost& boost = client.Character->Kept.Of<Boost>();
  const auto left = std::chrono::ceil<seconds>(boost.Until - realm.Now()).count();
  client.Send(net::BoostRecord{boost.Percent, boost.Percent,
                               static_cast<std::int32_t>(std::max<seconds::rep>(0, left)),
                               boost.Length});
}

// True, and he is told how long: he has fought too lately to learn. As the end still lies ahead
// when it is rounded up, he is told at least 1 second. A realm without guard knows no such pause.
bool MustRest(Realm& realm, Client& client) {
  const Time until = client.Body->Kept.Of<LastFight>().Until;
  if (realm.Now() >= until || !realm.Settings.HasGuard) return false;
  const auto left = std::chrono::ceil<std::chrono::seconds>(until - realm.Now()).count();
  client.Send(net::SkillUpPaused{static_cast<std::uint16_t>(left)});
  return true;
}

// Counts in 64 bits with a sign, so that a change below 0 can't wrap round: 3 points and a change
// of -5 leave 0, and the top is what 32 bits hold. A change of 0 sends nothing.
void AddPoints(PracticeCharacter& character, std::int64_t change) {
  if (change == 0) return;
  std::uint32_t& points = character.State.SkillPoints;
  constexpr std::int64_t Most = std::numeric_limits<std::uint32_t>::max();
  points = static_cast<std::uint32_t>(std::clamp<std::int64_t>(points + change, 0, Most));
  character.Send(net::OwnValue{net::OwnValue::Which::SkillPoints, points});
}

// False, and he is told: it isn't done.
template <class Answer>
bool TakeBack(Realm& realm, Client& client, const rules::TakenBack<Answer>& back,
              std::uint32_t potion) {
  const gamedata::ObjectRow* row = realm.Tables.Items().Find(potion);
  const bool offered = client.Body->Kept.Of<Offered>().ToTakeBack;
  // Even a plan that could be done is turned down here if the thing named is known but doesn't
  // take skills back, unless he has been offered it in a talk.
  if (back.Message.Result.Done() && row && !rules::TakesSkillsBack(*row) && !offered) {
    // A fresh answer, so that none of the planned changes reach the client along with the refusal.
    Answer refused;
    refused.Result = net::Result::Refused(rules::PotionMissing);
    client.Send(refused);
    return false;
  }
  // The rules' own refusal goes out as it is, before anything has been taken from him.
  if (!back.Message.Result.Done()) {
    client.Send(back.Message);
    return false;
  }
  // From here on it costs him: one potion from the planned slot and the gold, while the points
  // come back. The skill or mastery itself is left to the caller, who changes it when this returns
  // true.
  auto& possessions = realm.Use<Possessions>();
  possessions.Take(client, back.PotionSlot, 1);
  if (back.Gold > 0) possessions.TakeGold(client, back.Gold);
  AddPoints(*client.Character, back.Points);
  client.Send(back.Message);
  return true;
}

void AddWithdrawal(Realm& realm) {
  realm.Use<Talks>().Offer(
      net::TalkOption::SkillWithdrawal,
      [](const gamedata::ObjectRow& npc) { return npc.CodeName == "NPC_CH_GUILD_MANAGER"; },
      [](Client& client, Entity&) {
        // This mark is what lets TakeBack pass without a potion of the special kind.
        client.Body->Kept.Of<Offered>().ToTakeBack = true;
        client.Send(net::WithdrawalOffered{});
      });
  realm.On<net::WithdrawSkill>([&realm](Client& client, const net::WithdrawSkill& wish) {
    net::OwnCharacterState& own = client.Character->State;
    const auto back = rules::PlanAnswer(own, realm.Tables, wish);
    if (TakeBack(realm, client, back, wish.Potion))
      rules::SetKnownLevel(own, realm.Tables, *realm.Tables.Data().SkillById(wish.Skill),
                           wish.Level);
  });
  realm.On<net::WithdrawMastery>([&realm](Client& client, const net::WithdrawMastery& wish) {
    net::OwnCharacterState& own = client.Character->State;
    const auto back = rules::PlanAnswer(own, realm.Tables, wish);
    // The record that the client has been sent is also the one applied here, so both sides follow
    // the same change.
    if (TakeBack(realm, client, back, wish.Potion)) net::ApplyMastery(own, back.Message);
  });
}

}  // namespace

// Wants a player whose new level is already in his state; `levels` is how many he has gained at
// once. Two of them bring 6 stat points, 120 health and 100 mana at most.
void Growth::Rise(Entity& one, int levels) {
  net::OwnCharacterState& own = *one.Own();
  one.Character->Entry.Level = own.Level;
  own.StatPoints = static_cast<std::uint16_t>(own.StatPoints + 3 * levels);
  own.MaxHp += 60u * static_cast<unsigned>(levels);
  own.MaxMp += 50u * static_cast<unsigned>(levels);
  // The dead get the higher limits but no health, or they would have some without having been
  // raised.
  if (one.Alive()) {  // his last blow may land after his fall
    own.Hp = own.MaxHp;
    own.Mp = own.MaxMp;
  }
  one.Send(net::OwnValue{net::OwnValue::Which::StatPoints, own.StatPoints});
  one.Send(StatsOf(*one.Character, realm_.Tables));
  realm_.Use<Health>().Tell(one);
  // Others count along.
  for (int level = 0; level < levels; ++level)
    realm_.Entities.Tell(one, net::LevelUp{own.UniqueId});
}

// Wants a player, since his own state is used unchecked. The sums may be below 0, and then no
// boost counts.
void Growth::Learn(Entity& one, std::int64_t experience, std::int64_t skill, std::uint32_t from) {
  net::OwnCharacterState& own = *one.Own();
  const int before = own.Level;
  const Boost& boost = one.Character->Kept.Of<Boost>();
  experience += boost.Of(experience, realm_.Now());
  skill += boost.Of(skill, realm_.Now());
  constexpr std::int64_t ForAPoint = 100;  // of the experience of skills, which goes on counting
  // Taken before the change, to be compared with the hundreds afterwards: from 250 to 420 is 4 -
  // 2, so 2 points, and the 20 left over count towards the next. A loss takes points back the same
  // way.
  const std::int64_t earned = own.SkillExp / ForAPoint;
  net::ExpChanged change;
  change.SourceId = from;
  change.Experience = experience;
  change.SkillExperience = skill;
  net::ApplyExperience(own, change, realm_.Tables);
  // The level is known only after the experience has been applied, so it is filled in between that
  // and sending.
  change.Level = own.Level;
  change.TellsLevel = own.Level > before;
  one.Send(change);
  Ledger::Learnt(*one.Character, experience, own.Level - before);
  AddPoints(*one.Character, own.SkillExp / ForAPoint - earned);
  // A level that stays or falls doesn't get here, so Rise is never called with 0 or less.
  if (change.TellsLevel) Rise(one, own.Level - before);
}

void AddGrowth(Realm& realm) {
  // "!exp 500" or "!exp -500 20": experience, and that of skills.
  realm.OnDeed("exp", [&realm](Entity& one, const Order& order) {
    realm.Use<Growth>().Learn(one, order.Number<std::int64_t>(0), order.Number<std::int64_t>(1));
  });
  // "!level": it learns what it needs for the next one.
  realm.OnDeed("level", [&realm](Entity& one, const Order&) {
    const net::OwnCharacterState& own = *one.Own();
    const std::uint64_t whole = realm.Tables.Data().Levels->Experience(own.Level);
    // Nothing to do if he has enough already; the difference of unsigned numbers would wrap round.
    // As it goes through Learn, a running boost adds to it.
    if (whole > own.Exp)
      realm.Use<Growth>().Learn(one, static_cast<std::int64_t>(whole - own.Exp), 0);
  });
  // "!boost 200 3600": all that it learns counts three times for so many seconds; "!boost 200 3600
  // 86400": of so many.
  realm.OnOrder("boost", [&realm](Client& client, const Order& order) {
    const int seconds = order.Number<int>(1);
    // Takes the place of a boost still running instead of adding to it. Without a third number the
    // whole is as long as what is left.
    client.Character->Kept.Of<Boost>() = {order.Number<int>(0),
                                          realm.Now() + std::chrono::seconds(seconds),
                                          order.Number<int>(2, seconds)};
    TellBoost(realm, client);
  });
  realm.Keep(realm.Joined.Subscribe([&realm](Client& client) {
    if (realm.Now() < client.Character->Kept.Of<Boost>().Until) TellBoost(realm, client);
  }));
  realm.Keep(realm.Later.Subscribe([&realm](Client& client) {
    // Unlike on joining, one that has run out is told too, with 0 seconds left.
    if (client.Character->Kept.Of<Boost>().Length > 0) TellBoost(realm, client);
  }));
  realm.On<net::RaiseStat>([&realm](Client& client, const net::RaiseStat& raise) {
    // Without points the request is dropped and no answer is sent.
    if (client.Character->State.StatPoints == 0) return;
    PracticeCharacter& character = *client.Character;
    --character.State.StatPoints;
    // Whatever isn't strength counts as intelligence.
    ++(raise.Stat == net::RaisedStat::Strength ? character.RaisedStrength
                                               : character.RaisedIntelligence);
    client.Send(net::OwnValue{net::OwnValue::Which::StatPoints, character.State.StatPoints});
    client.Send(StatsOf(character, realm.Tables));
  });
  realm.Keep(realm.Joined.Subscribe([&realm](Client& client) {
    realm.Grant(client, net::GuardFeature::SkillUpPause,
                static_cast<std::int32_t>(LastFight::Pause.count()));
  }));
  realm.Keep(realm.Use<Blows>().Struck.Subscribe([&realm](Entity* one, Entity* by) {
    // Both sides of a blow must rest, and each new blow starts their pause again. MustRest reads
    // it here, and Breathe waits for it as well.
    for (Entity* fighter : {one, by})
      if (fighter->Player) fighter->Kept.Of<LastFight>().Until = realm.Now() + LastFight::Pause;
  }));
  realm.On<net::LearnSkill>([&realm](Client& client, const net::LearnSkill& learn) {
    if (MustRest(realm, client)) return;
    net::OwnCharacterState& own = client.Character->State;
    const auto answer = rules::PlanAnswer(own, realm.Tables, learn);
    // Widened before the sign is turned, so that the cost can't wrap round as an unsigned number.
    AddPoints(*client.Character, -std::int64_t{answer.Points});
    if (answer.Message.Result.Done()) {
      const auto& skill = *realm.Tables.Data().SkillById(learn.Skill);
      // Learning only raises: whoever knows level 5 and asks for 3 keeps 5.
      if (rules::KnownLevel(own, realm.Tables, skill) < skill.Level)
        rules::SetKnownLevel(own, realm.Tables, skill, skill.Level);
    }
    client.Send(answer.Message);
  });
  realm.On<net::RaiseMastery>([&realm](Client& client, const net::RaiseMastery& raise) {
    // Asked before anything is planned or paid, as for skills.
    if (MustRest(realm, client)) return;
    net::OwnCharacterState& own = client.Character->State;
    const auto answer = rules::PlanAnswer(own, realm.Tables, raise);
    AddPoints(*client.Character, -std::int64_t{answer.Points});
    net::ApplyMastery(own, answer.Message);
    client.Send(answer.Message);
  });
  AddWithdrawal(realm);
}

}  // namespace realm
