/*
 * Gets fallen players up again. Dying, or coming in dead, has the client told the current Option,
 * and its choice goes to Choose, which raises him at once, or on to ChooseAtFortress, which lets
 * him wait first. The other path is an offer by somebody else, kept under the id of the fallen
 * until Answer takes it out. Both paths end in Rise, which clears whatever was pending; where he
 * has to be moved, Bring follows it.
 */
#include "realm/life/revival.h"

#include "net/records/messages.h"
#include "net/records/revival.h"
#include "net/records/world.h"
#include "realm/life/growth.h"
#include "realm/life/health.h"
#include "realm/realm.h"
#include "realm/town/fortresses.h"
#include "realm/world/movement.h"
#include "realm/world/returns.h"

namespace realm {
namespace {

constexpr std::uint16_t Choosing = 0x8226, Answering = 0x8227;  // requests
constexpr std::uint8_t Skills = 4;                              // the category of their refusals

// Kept with the body, so that a second choice during the wait starts no second timer. Rise clears
// it.
struct Waits {
  bool AtFortress = false;
};

// Gate and post lie 90 from the square, each along another axis; the courtyard is the square
// itself.
net::Place PlaceOf(const rules::FortressWay& way, const net::Place& lies, const net::Place& home,
                   const net::Place& square) {
  using enum rules::FortressWay::Place;
  constexpr float Away = 90;
  switch (way.To) {
    case Gate:
      return Aside(square, Away, 0);
    case Courtyard:
      return square;
    case Post:
      return Aside(square, 0, Away);
    case Town:
      return home;
    case Here:
      return lies;
  }
  // For a value that no case names he stays where he lies.
  return lies;
}

}  // namespace

Revival::Revival(Realm& realm) : realm_(realm) {
  realm.Keep(realm.Use<Health>().Died.Subscribe([this](Entity* one, Entity*) {
    if (!one->Player) return;
    // The spot where he fell, noted before any way up can move him.
    one->Player->Character->Kept.Of<Returns>().LastDeath = one->Walk.At(realm_.Now());
    TellWays(*one->Player);
  }));
  // Whoever fell before he left is still dead.
  realm.Keep(realm.Entered.Subscribe([this](Client& client) {
    if (!client.Body->Alive()) TellWays(client);
  }));
  realm.Keep(realm.Left.Subscribe([this](Client& client) {
    // Goes both ways: offers made to him and those he has made to others.
    std::erase_if(offers_, [id = client.UniqueId()](const auto& offer) {
      return offer.first == id || offer.second.By == id;
    });
  }));
}

void Revival::TellWays(Client& client) const {
  client.Send(net::ReviveOption{Option});
}

void Revival::Refuse(Client& client, std::uint16_t request, std::uint16_t code) {
  client.Send(net::RequestRefused{request, Skills, code});
}

// The loss goes through Learn as a sum below 0, which no boost enlarges. Health comes last, as the
// share that the way up grants.
void Revival::Rise(Client& client, const rules::Rising& how) {
  offers_.erase(client.UniqueId());
  client.Body->Kept.Of<Waits>() = {};
  if (how.Experience > 0)
    realm_.Use<Growth>().Learn(client, -static_cast<std::int64_t>(how.Experience), 0);
  realm_.Use<Health>().Raise(*client.Body, how.Health);
  client.Send(net::StateSound{net::StateSound::Service, 0, net::StateSound::Served});
}

// Near by he is set there; anywhere else opens as through a gate.
void Revival::Bring(Client& client, const net::Place& to) {
  constexpr float Near = 1'000;
  auto& movement = realm_.Use<Movement>();
  if (Distance(client.Body->Walk.At(realm_.Now()), to) < Near)
    movement.Put(*client.Body, to);
  else
    movement.Travel(client, to);
}

void Revival::Choose(Client& client, std::uint8_t choice) {
  using net::ReviveChoice;
  // A choice that comes late, when he has been raised already, is dropped without an answer.
  if (client.Body->Alive()) return;
  // From here on the choices count the fortress's ways: FirstOfFortress + 2 is number 2, the third
  // of them.
  if (choice >= ReviveChoice::FirstOfFortress)
    return ChooseAtFortress(client, choice - std::size_t{ReviveChoice::FirstOfFortress});
  const net::OwnCharacterState& own = client.Character->State;
  if (choice == ReviveChoice::Here && !rules::MayRiseHere(own, Option))
    return Refuse(client, Choosing, rules::CannotRiseHere);
  Rise(client, rules::RisingBy(choice, own, realm_.Tables));
  // Only this choice moves him, and only after he is up.
  if (choice == ReviveChoice::AtPoint) Bring(client, *client.Character->Kept.Of<Returns>().Home);
}

void Revival::ChooseAtFortress(Client& client, std::size_t number) {
  const auto ways =
      realm_.Use<Fortresses>().WaysFor(client, client.Body->Walk.At(realm_.Now()).Region);
  if (number >= ways.size()) return Refuse(client, Choosing, rules::CannotRiseHere);
  // Sets the mark and looks at what it was before: if he is waiting already, the first choice
  // stands.
  if (std::exchange(client.Body->Kept.Of<Waits>().AtFortress, true)) return;
  realm_.Clock.After(rules::FortressWait, [this, id = client.UniqueId(), &way = ways[number]] {
    // Looked up again by id, since he may have left during the wait, or somebody may have called
    // him back.
    Client* one = realm_.Entities.FindPlayer(id);
    if (!one || one->Body->Alive()) return;
    const net::Place lies = one->Body->Walk.At(realm_.Now());
    Rise(*one, rules::RisingBy(way, one->Character->State, realm_.Tables));
    Bring(*one,
          PlaceOf(way, lies, *one->Character->Kept.Of<Returns>().Home, realm_.Settings.Square));
  });
}

void Revival::Offer(std::uint32_t by, Client& fallen, std::uint8_t kind) {
  // A newer offer takes the place of an older one, with its own time.
  offers_[fallen.UniqueId()] = {by, kind, realm_.Now() + rules::OfferLasts};
  fallen.Send(net::ResurrectionOffered{by, kind});
}

void Revival::Answer(Client& client, std::uint8_t kind) {
  // Taken out whatever he answers, so each offer can be answered once; this comes before the test
  // for life, so that it goes even if he is up already.
  const auto found = offers_.extract(client.UniqueId());
  if (client.Body->Alive()) return;
  // 0 is a no: whoever offered hears of it if he is still there.
  if (kind == 0) {
    if (Client* by = found ? realm_.Entities.FindPlayer(found.mapped().By) : nullptr)
      by->Send(net::CodedMessage{Skills, rules::HelpRefused});
    return;
  }
  // The kind must be the one offered, and the last moment itself still counts.
  if (!found || found.mapped().Kind != kind || realm_.Now() > found.mapped().Until)
    return Refuse(client, Answering, rules::OfferIsOver);
  Rise(client, rules::RisingByHelp(kind));
}

// "!here 1": from now on everybody may rise where he lies; "!here 0": beginners only. "!call 1
// 1004": whoever has that id calls him back, by a scroll; with a 2 by a skill.
void AddRevival(Realm& realm) {
  auto& revival = realm.Use<Revival>();
  realm.On<net::ReviveChoice>([&revival](Client& client, const net::ReviveChoice& choice) {
    revival.Choose(client, choice.Choice);
  });
  realm.On<net::AnswerResurrection>(
      [&revival](Client& client, const net::AnswerResurrection& answer) {
        revival.Answer(client, answer.Kind);
      });
  realm.OnOrder("call", [&revival](Client& client, const Order& order) {
    if (!client.Body->Alive())
      revival.Offer(order.Number(1), client, order.Number<std::uint8_t>(0, 1));
  });
  realm.OnOrder("here", [&revival](Client& client, const Order& order) {
    // Holds for the whole realm, but only whoever gave the order hears of it now; others are told
    // when they next fall or come in dead.
    revival.Option = order.Number<std::uint8_t>(0);
    client.Send(net::ReviveOption{revival.Option});
  });
}

}  // namespace realm
