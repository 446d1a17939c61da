/*
 * Runs timed skills on entities. Each running one has a token that ties its entry in running_,
 * which holds the end, to the one in Shown.Buffs, which others see; both must be added and removed
 * together. Begin and GoOn create entries and Start sets their clock; the clock, death, a cancel
 * or a replacement leads to End. When a player quits, his remaining times are put aside, and
 * Describe starts them again under new tokens.
 */
#include "realm/life/buffs.h"

#include <algorithm>
#include <utility>

#include "gamedata/tables/skill_row.h"
#include "net/records/buffs.h"
#include "realm/life/health.h"
#include "realm/realm.h"
#include "realm/world/movement.h"

namespace realm {

struct Buffs::Resting {
  struct One {
    std::uint32_t SkillId;
    std::uint8_t Own;
    // A length and not a point in time, so time away doesn't count: 60 seconds left after 20 gives
    // 40, whether he returns in a minute or a day.
    Time::duration Left;
  };
  std::vector<One> All;
};

Buffs::Buffs(Realm& realm) : realm_(realm) {
  realm.Keep(
      realm.Use<Health>().Died.Subscribe([this](Entity* one, Entity*) { EndAll(one->Id()); }));
  realm.Keep(realm.Quit.Subscribe([this](Client& client) {
    // Rest reads running_, so it must come before EndAll empties it for him.
    Rest(client);
    // Whoever still stands there is seen with them until they end; his own time rests.
    if (!client.Character->Body) EndAll(client.UniqueId());
  }));
  realm.Keep(realm.Describing.Subscribe([this](Client& client) { Describe(client); }));
}

std::uint32_t Buffs::Begin(Entity& one, std::uint32_t skillId, Time::duration length,
                           const Entity* by) {
  const gamedata::ReferenceData& data = realm_.Tables.Data();
  const gamedata::SkillRow* skill = data.SkillById(skillId);
  // Skills with the same BuffCode exclude each other; code 0 stands beside everything, and so does
  // an unknown skill.
  if (skill && skill->BuffCode != 0) {
    std::vector<std::uint32_t> weaker;
    for (const net::SpawnBuff& running : one.Shown.Buffs) {
      const gamedata::SkillRow* other = data.SkillById(running.SkillId);
      if (!other || other->BuffCode != skill->BuffCode) continue;
      // Against a running level 3, level 2 is refused with 0, while another level 3 or a 4
      // replaces it.
      if (other->Level > skill->Level) return 0;
      // Only collected here, since End erases from the very list this loop walks through.
      weaker.push_back(running.Token);
    }
    for (const std::uint32_t token : weaker) End(token);
  }
  const std::uint32_t token = realm_.Entities.NewId();
  const auto own = static_cast<std::uint8_t>(by == &one);
  const Buff buff{one.Id(), realm_.Now() + length, skillId, own};
  one.Shown.Buffs.push_back({skillId, token, own});
  net::BuffBegan begun;
  begun.TargetId = one.Id();
  begun.SkillId = skillId;
  begun.Token = token;
  begun.Flag = own;
  begun.CasterId = by ? by->Id() : 0;
  begun.Flags = realm_.Tables.SkillFlagsOf(skillId);
  realm_.Entities.Tell(one, begun);
  // The time left goes only to the player who has it; the others just see that it began.
  if (one.Player) one.Player->Send(net::BuffTime{token, LeftMs(buff)});
  Start(token, buff);
  if (skill && skill->Freezes && one.Walk.Walks(realm_.Now()))
    realm_.Use<Movement>().Stop(one, one.Angle());
  return token;
}

void Buffs::Start(std::uint32_t token, const Buff& buff) {
  running_[token] = buff;
  // The clock is not called off when a buff ends early. It then finds no entry for its token and
  // does nothing, which relies on tokens not being used again.
  realm_.Clock.At(buff.Until, [this, token] { End(token); });
}

void Buffs::Rest(Client& client) {
  if (!client.Character) return;
  auto& resting = client.Character->Kept.Of<Resting>().All;
  for (const auto& [token, buff] : running_)
    if (buff.On == client.UniqueId())
      resting.push_back({buff.SkillId, buff.Own, buff.Until - realm_.Now()});
}

void Buffs::GoOn(Client& client) {
  // The exchange empties the store, so nothing is taken up twice.
  for (const auto& one : std::exchange(client.Character->Kept.Of<Resting>().All, {})) {
    const std::uint32_t token = realm_.Entities.NewId();
    client.Shown.Buffs.push_back({one.SkillId, token, one.Own});
    Start(token, {client.UniqueId(), realm_.Now() + one.Left, one.SkillId, one.Own});
  }
}

void Buffs::End(std::uint32_t token) {
  // The number is passed by value, because the entry it comes from is erased inside.
  if (const auto found = running_.find(token); found != running_.end())
    End(found->second.On, {token});
}

void Buffs::EndAll(std::uint32_t id) {
  std::vector<std::uint32_t> tokens;
  for (const auto& [token, buff] : running_)
    if (buff.On == id) tokens.push_back(token);
  // With nothing running no message goes out.
  if (!tokens.empty()) End(id, std::move(tokens));
}

// They are told at once, however many they are.
void Buffs::End(std::uint32_t on, std::vector<std::uint32_t> tokens) {
  const auto isIt = [&tokens](const net::SpawnBuff& buff) {
    return std::ranges::find(tokens, buff.Token) != tokens.end();
  };
  for (const std::uint32_t token : tokens) running_.erase(token);
  if (Entity* one = realm_.Entities.Find(on)) {
    // This has to come before the move below, because the test looks into the same tokens.
    std::erase_if(one->Shown.Buffs, isIt);
    return realm_.Entities.Tell(*one, net::BuffEnded{std::move(tokens)});
  }
  for (Client& client : realm_.Clients)  // between two places
    if (client.Character && client.UniqueId() == on) {
      std::erase_if(client.Shown.Buffs, isIt);
      client.Send(net::BuffEnded{tokens});  // he may have been told of it already
    }
}

bool Buffs::IsOn(std::uint32_t id, std::uint32_t token) const {
  const auto found = running_.find(token);
  return found != running_.end() && found->second.On == id;
}

Time::duration Buffs::LeftOf(std::uint32_t token) const {
  const auto found = running_.find(token);
  // Gives zero for an unknown token, but can fall below zero when the end is due and its clock has
  // not run yet.
  return found == running_.end() ? Time::duration{} : found->second.Until - realm_.Now();
}

std::uint32_t Buffs::LeftMs(const Buff& buff) const {
  using std::chrono::milliseconds;
  const auto left = std::chrono::duration_cast<milliseconds>(buff.Until - realm_.Now());
  // Without the floor at 0, one millisecond too late would become 4294967295.
  return static_cast<std::uint32_t>(std::max<milliseconds::rep>(0, left.count()));
}

void Buffs::Describe(Client& client) {
  // Must come first: it puts the rested buffs into Shown, from which the list for the client is
  // then built anew.
  GoOn(client);
  client.Character->State.Buffs.clear();
  for (const net::SpawnBuff& buff : client.Shown.Buffs)
    if (const auto found = running_.find(buff.Token); found != running_.end())
      client.Character->State.Buffs.push_back(
          {buff.SkillId, buff.Token, LeftMs(found->second), buff.Flag});
}

// "!buff 274 60": a skill for so many seconds.
void AddBuffs(Realm& realm) {
  auto& buffs = realm.Use<Buffs>();
  realm.OnOrder("buff", [&buffs](Client& client, const Order& order) {
    buffs.Begin(*client.Body, order.Number(0), std::chrono::seconds(order.Number(1)), client.Body);
  });
  realm.On<net::CancelBuff>([&buffs](Client& client, const net::CancelBuff& wish) {
    // The token comes from the client, so it counts only if that buff is on himself.
    if (buffs.IsOn(client.UniqueId(), wish.Token)) buffs.End(wish.Token);
  });
}

}  // namespace realm
