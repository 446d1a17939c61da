/*
 * Takes a client from choosing a character to standing in the world, and out again. JoinGame leads
 * to Join, which binds the character and describes him; WorldReady leads to Enter, which gives him
 * a body. IsNew links the two, so greetings go out only at the first entry after a join. Logout
 * starts a countdown that a cancel, a journey or a newer wish makes void.
 */
#include <utility>

#include "net/records/characters.h"
#include "net/records/world.h"
#include "realm/realm.h"
#include "realm/world/returns.h"

// The ways into the world and out of it.
namespace realm {
namespace {

constexpr std::uint16_t CannotJoin = 6;

// Refused unless the client is logged in without a character yet, and the named one is neither
// being deleted nor has a body.
void Join(Realm& realm, Client& client, const std::string& name) {
  PracticeCharacter* chosen = nullptr;
  if (client.LoggedIn && !client.Character)
    for (auto& character : client.LoggedIn->Characters)
      if (character.Entry.Name == name && !character.Entry.Deleting && !character.Body)
        chosen = &character;
  if (!chosen) return client.Send(net::JoinAnswer{net::Result::Refused(CannotJoin)});
  client.Play(chosen);
  client.IsNew = true;
  net::OwnCharacterState& own = chosen->State;
  own.UniqueId = realm.Settings.OwnId != 0 ? realm.Settings.OwnId : realm.Entities.NewId();
  own.PositionValid = true;
  client.Shown = {.RefId = own.RefObjId, .UniqueId = own.UniqueId};
  auto& home = chosen->Kept.Of<Returns>().Home;
  // Set only when empty; it is kept with the character, so a later join finds the home he had.
  if (!home) home = realm.Settings.Square;
  client.Send(net::JoinAnswer{});
  // Subscribers complete the state here, among them the one that sets ServerTime, so this must
  // come before the state is sent.
  realm.Describing.Raise(client);
  client.Send(net::OwnCharacterReceived{own});
  client.Send(StatsOf(*chosen, realm.Tables));
  client.Send(net::OwnIdReceived{own.UniqueId});
}

void Enter(Realm& realm, Client& client) {
  // A second WorldReady while he has a body changes nothing.
  if (!client.Character || client.Body) return;
  if (client.IsNew) {
    client.Send(net::ServerInfo{64, 1, "Tornvale", 0});
    // Date counts seconds: 93784 gives 1563 minutes, which is hour 26 % 24 = 2 and minute 3.
    const auto minutes = static_cast<std::uint32_t>(realm.Date() / 60);
    client.Send(net::ServerClock{minutes / 60 % 24, minutes % 60});
    realm.Joined.Raise(client);
  }
  client.Shown.Position = client.Character->State.Position;
  client.Body = &realm.Entities.Add(client.Shown, client.Character);
  realm.Entities.LookAround(client);
  realm.Entered.Raise(client);
  // Cleared only now, so subscribers to Joined and Entered still see a newcomer; whoever comes
  // back from a journey stops here.
  if (!std::exchange(client.IsNew, false)) return;
  for (const auto& message : realm.Settings.OnEntry) client.SendPacket(message);
}

}  // namespace

void AddWorldEntry(Realm& realm) {
  realm.Keep(realm.Describing.Subscribe([&realm](Client& client) {
    client.Character->State.ServerTime = static_cast<std::uint32_t>(realm.Date());
  }));
  realm.Keep(realm.Later.Subscribe([&realm](Client& client) {
    client.Send(net::OwnValue{net::OwnValue::Which::ServerTime, realm.Date()});
  }));
  // Each wish gets a new number, and a timer acts only if its own still counts. Say wish 1 is
  // cancelled and wish 2 follows: the first timer finds 2 and does nothing. Last isn't reset, so
  // an old timer can't match a newer wish.
  struct Leaving {
    int Number = 0;  // of the wish that counts; 0: he stays
    int Last = 0;
  };
  // A journey calls it off, and so does a line that breaks.
  realm.Keep(realm.Left.Subscribe([](Client& client) {
    if (std::exchange(client.Character->Kept.Of<Leaving>().Number, 0) != 0)
      client.Send(net::LogoutCancelled{});
  }));
  realm.OnAnyone<net::JoinGame>([&realm](Client& client, const net::JoinGame& join) {
    // When HoldsJoin is set and answers true, the join isn't carried out here.
    if (!realm.HoldsJoin || !realm.HoldsJoin(client, join.Name)) Join(realm, client, join.Name);
  });
  realm.OnAnyone<net::WorldReady>(
      [&realm](Client& client, const net::WorldReady&) { Enter(realm, client); });
  realm.OnAnyone<net::EnterDone>([](Client&, const net::EnterDone&) {});
  realm.OnAnyone<net::Ping>(
      [](Client& client, const net::Ping& ping) { client.Send(net::PingAnswer{ping}); });

  realm.OnAnyone<net::Logout>([&realm](Client& client, const net::Logout& logout) {
    if (!client.Character) return client.Cut();
    int seconds = realm.Settings.LogoutSeconds;
    // A restart has its own wait if one is set, else that of a logout.
    if (logout.Mode == net::LogoutMode::Restart)
      seconds = realm.Settings.RestartSeconds.value_or(seconds);
    Leaving& leaving = client.Character->Kept.Of<Leaving>();
    leaving.Number = ++leaving.Last;
    client.Send(net::LogoutCountdown{{}, static_cast<std::uint8_t>(seconds), logout.Mode});
    // Holds the client's number, not a reference, since he may be gone when the time is up.
    realm.Clock.After(std::chrono::seconds(seconds),
                      [&realm, client = client.Number, wish = leaving.Number, mode = logout.Mode] {
                        Client* one = realm.FindClient(client);
                        if (!one || !one->Character) return;
                        Leaving& now = one->Character->Kept.Of<Leaving>();
                        if (now.Number != wish) return;
                        // Cleared before EndGame, or a Left raised on the way out would tell him
                        // that the logout was cancelled.
                        now.Number = 0;
                        one->Send(net::LogoutDone{mode});
                        realm.EndGame(*one);
                      });
  });
  // Answered even when no countdown runs, unlike the cancelling in Left.
  realm.OnAnyone<net::CancelLogout>([](Client& client, const net::CancelLogout&) {
    if (client.Character) client.Character->Kept.Of<Leaving>().Number = 0;
    client.Send(net::LogoutCancelled{});
  });
}

}  // namespace realm
