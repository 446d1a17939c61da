/*
 * Brings a client into the world and out again. Joining picks one of his account's characters and
 * sends its state; the body is made only when the client reports that its world is ready. Logging
 * out starts a countdown that can be cancelled, and the tick carries it out once the time is over.
 * The countdowns are held by unique id, which is drawn anew with each join.
 */
#include <algorithm>
#include <map>
#include <memory>

#include "net/records/characters.h"
#include "net/records/world.h"
#include "sample/server/features.h"
#include "sample/server/realm.h"

// The ways into the world and out of it.
namespace sample {
namespace {

constexpr std::uint16_t CannotJoin = 6;

std::uint32_t UnixNow() {
  using namespace std::chrono;
  return static_cast<std::uint32_t>(
      duration_cast<seconds>(system_clock::now().time_since_epoch()).count());
}

// A character that is being deleted counts as not found, and so does every name while the client
// has a character already; all get the same refusal. The chosen one is pointed at, not copied, so
// the new id and time are written into the account's own character.
void Join(Realm& realm, Client& client, const std::string& name) {
  PracticeCharacter* chosen = nullptr;
  if (client.LoggedIn && !client.Character)
    for (auto& character : client.LoggedIn->Characters)
      if (character.Entry.Name == name && !character.Entry.Deleting) chosen = &character;
  if (!chosen) return client.Send(net::JoinAnswer{net::Result::Refused(CannotJoin)});
  client.Character = chosen;
  auto& own = chosen->State;
  own.UniqueId = realm.NewUniqueId();
  own.ServerTime = UnixNow();
  own.PositionValid = true;
  client.Send(net::JoinAnswer{});
  client.Send(net::OwnCharacterReceived{own});
  client.Send(StatsOf(*chosen));
  client.Send(net::OwnIdReceived{own.UniqueId});
}

void Enter(Realm& realm, Client& client) {
  // A body that exists already makes a repeated WorldReady do nothing.
  if (!client.Character || client.Body) return;
  client.Body.emplace(client.Character->State.Position);
  client.Send(net::ServerInfo{64, 1, "Tornvale", 0});
  // Hours and minutes of the day in UTC: 90,000 seconds are 1,500 minutes, thus hour 25 % 24 = 1
  // and minute 0.
  auto minutes = UnixNow() / 60;
  client.Send(net::ServerClock{minutes / 60 % 24, minutes % 60});
  realm.Entered.Raise(client);
  for (const auto& message : realm.Settings.OnEntry) client.SendPacket(message);
}

}  // namespace

void AddWorldEntry(Realm& realm) {
  struct Leaving {
    Time When;
    net::LogoutMode Mode;
  };
  // Shared, because the handlers below go on using it after this function has returned.
  auto leaving = std::make_shared<std::map<std::uint32_t, Leaving>>();  // by unique id

  realm.On<net::JoinGame>([&realm](Client& client, const net::JoinGame& join) {
    if (!realm.HoldsJoin(client, join.Name)) Join(realm, client, join.Name);
  });
  realm.On<net::WorldReady>(
      [&realm](Client& client, const net::WorldReady&) { Enter(realm, client); });
  realm.On<net::EnterDone>([](Client&, const net::EnterDone&) {});
  realm.On<net::Ping>(
      [](Client& client, const net::Ping& ping) { client.Send(net::PingAnswer{ping}); });

  // Without a character there is nothing to count down for, so the connection is cut at once. A
  // second wish replaces the first and starts the time anew.
  realm.On<net::Logout>([&realm, leaving](Client& client, const net::Logout& logout) {
    if (!client.Character) return client.Cut();
    auto seconds = realm.Settings.LogoutSeconds;
    (*leaving)[client.UniqueId()] = {
        std::chrono::steady_clock::now() + std::chrono::seconds(seconds), logout.Mode};
    client.Send(net::LogoutCountdown{{}, static_cast<std::uint8_t>(seconds), logout.Mode});
  });
  realm.On<net::CancelLogout>([leaving](Client& client, const net::CancelLogout&) {
    if (client.Character) leaving->erase(client.UniqueId());
    client.Send(net::LogoutCancelled{});
  });
  realm.OnTick([&realm, leaving](Time now) {
    for (auto& client : realm.Clients) {
      if (!client.Character) continue;
      auto entry = leaving->find(client.UniqueId());
      if (entry == leaving->end() || now < entry->second.When) continue;
      client.Send(net::LogoutDone{entry->second.Mode});
      // The character is let go only after Leave, and the entry is erased by its iterator, so the
      // id isn't needed again.
      realm.Leave(client);
      client.Character = nullptr;
      leaving->erase(entry);
    }
  });
}

}  // namespace sample
