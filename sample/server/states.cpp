/*
 * Runs the states that a character can be put in: buffs, death and rising, and berserk. AddStates
 * shares one Buffs and one Rage between typed orders, the client's own messages and the tick. Both
 * note when a state ends, and their Tick compares that with the time and announces what is over.
 * Orders and messages count only for a client with a body.
 */
#include <algorithm>
#include <map>
#include <memory>

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "net/records/actions.h"
#include "net/records/buffs.h"
#include "net/records/entities.h"
#include "net/records/world.h"
#include "sample/server/features.h"
#include "sample/server/realm.h"

// What stays on a character for a while. Whoever plays can have it by saying so.
namespace sample {
namespace {

using Change = net::EntityStateChanged::Change;

// Buffs are kept by token, not by skill, so the same skill begun twice runs twice, each with its
// own end.
class Buffs {
 public:
  explicit Buffs(Realm& realm) : realm_(realm) {}

  void Begin(Client& client, std::uint32_t skill, std::uint32_t seconds) {
    const Time end = std::chrono::steady_clock::now() + std::chrono::seconds(seconds);
    const std::uint32_t token = realm_.NewUniqueId();
    running_[token] = {client.UniqueId(), end};
    net::BuffBegan buff;
    buff.TargetId = client.UniqueId();
    buff.SkillId = skill;
    buff.Token = token;
    realm_.Announce(buff);
    // The buff itself is announced, while its length goes to its owner alone, in milliseconds: 60
    // seconds are sent as 60,000.
    client.Send(net::BuffTime{token, seconds * 1'000});
  }
  void Cancel(const Client& client, std::uint32_t token) {
    const auto found = running_.find(token);
    // The token comes from the client's message, so it may be over already or belong to somebody
    // else; both are passed over without an answer.
    if (found != running_.end() && found->second.Who == client.UniqueId()) End(token);
  }
  void Tick(Time now) {
    // The tokens are collected first because End erases from running_, which would break the loop
    // that walks through it.
    std::vector<std::uint32_t> over;
    for (const auto& [token, buff] : running_)
      if (now >= buff.Until) over.push_back(token);
    for (const std::uint32_t token : over) End(token);
  }

 private:
  void End(std::uint32_t token) {
    running_.erase(token);
    realm_.Announce(net::BuffEnded{{token}});
  }
  struct Buff {
    std::uint32_t Who;
    Time Until;
  };
  Realm& realm_;
  std::map<std::uint32_t, Buff> running_;  // by token
};

// Changes the server's state before telling of it, as TellHealth is handed that same state. With a
// MaxHp of 300, rising gives 300 Hp and dying 0.
void Live(Realm& realm, Client& client, bool alive) {
  constexpr std::uint8_t Alive = 1, Dead = 2;
  net::OwnCharacterState& own = client.Character->State;
  own.Hp = alive ? own.MaxHp : 0;
  own.LifeState = alive ? Alive : Dead;
  realm.TellHealth(own);
  realm.Announce(net::EntityStateChanged{own.UniqueId, Change::Life, own.LifeState});
}

// Whoever has a full gauge goes berserk, for a while.
class Rage {
 public:
  explicit Rage(Realm& realm) : realm_(realm) {}

  void Fill(Client& client, std::uint8_t gauge) const {
    client.Character->State.BerserkGauge = std::min(gauge, Full);
    client.Send(
        net::OwnValue{net::OwnValue::Which::BerserkGauge, client.Character->State.BerserkGauge});
  }
  void Begin(Client& client) {
    // Begins only with a full gauge and empties it at once, so a second wish does nothing until
    // the gauge is filled again. If it is filled and used during a rage, the new end replaces the
    // old one, 60 seconds from then.
    if (client.Character->State.BerserkGauge < Full) return;
    Fill(client, 0);
    Tell(client.UniqueId(), true);
    until_[client.UniqueId()] = std::chrono::steady_clock::now() + Length;
  }
  void Tick(Time now) {
    // The test also announces the end. It runs once for each entry, and the same comparison
    // decides on erasing, so nobody is told twice.
    std::erase_if(until_, [&](const auto& one) {
      if (now >= one.second) Tell(one.first, false);
      return now >= one.second;
    });
  }

 private:
  static constexpr std::uint8_t Full = 5;
  static constexpr std::chrono::seconds Length{60};
  void Tell(std::uint32_t who, bool rages) const {
    realm_.Announce(net::EntityStateChanged{who, Change::Visibility, rages});
  }
  Realm& realm_;
  std::map<std::uint32_t, Time> until_;  // by unique id
};

// "/buff 274 60": a skill for so many seconds; "/gauge 5" for berserk; "/die" and "/rise".
bool Obey(Realm& realm, Buffs& buffs, const Rage& rage, Client& client, std::string_view said) {
  const auto words = engine::Split(said, ' ');
  // Gives nothing for a word that is absent or no number; "/buff 274" therefore isn't obeyed. A
  // gauge is cut to 255 before it becomes a byte, since 300 would wrap to 44, and Fill then cuts
  // it to 5.
  const auto number = [&](std::size_t i) {
    return i < words.size() ? engine::ParseInteger<std::uint32_t>(words[i]) : std::nullopt;
  };
  if (words[0] == "/buff" && number(1) && number(2))
    buffs.Begin(client, *number(1), *number(2));
  else if (words[0] == "/gauge" && number(1))
    rage.Fill(client, static_cast<std::uint8_t>(std::min(*number(1), 255u)));
  else if (said == "/die" || said == "/rise")
    Live(realm, client, said == "/rise");
  else
    return false;
  return true;
}

}  // namespace

void AddStates(Realm& realm) {
  auto buffs = std::make_shared<Buffs>(realm);
  auto rage = std::make_shared<Rage>(realm);
  realm.OnOrder([&realm, buffs, rage](Client& client, std::string_view said) {
    return client.Body && Obey(realm, *buffs, *rage, client, said);
  });
  realm.On<net::Berserk>([rage](Client& client, const net::Berserk&) {
    if (client.Body) rage->Begin(client);
  });
  realm.On<net::CancelBuff>([buffs](Client& client, const net::CancelBuff& wish) {
    if (client.Body) buffs->Cancel(client, wish.Token);
  });
  realm.OnTick([buffs, rage](Time now) {
    buffs->Tick(now);
    rage->Tick(now);
  });
}

}  // namespace sample
