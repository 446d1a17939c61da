#include "net/records/exchange.h"
#include "realm/groups/invitations.h"
#include "realm/realm.h"

// Two players may lay things before each other; there is no table yet.
namespace realm {
namespace {

constexpr std::uint16_t ExchangeRefused = 0x182C;

}  // namespace

void AddExchanges(Realm& realm) {
  realm.On<net::AskExchange>([&realm](Client& client, const net::AskExchange& asks) {
    const net::ExchangeOpened refused{net::Result::Refused(ExchangeRefused)};
    const Entity* body = realm.Entities.Find(asks.UniqueId);
    if (!body || !body->Character || body == client.Body) return client.Send(refused);
    const auto hear = [refused](PracticeCharacter& asker, PracticeCharacter& asked,
                                Invitations::Reply reply) {
      if (reply != Invitations::Reply::Yes) return asker.Send(refused);
      asker.Send(net::ExchangeOpened{{}, asked.State.UniqueId});
      asked.Send(net::ExchangeOpened{{}, asker.State.UniqueId});
    };
    realm.Use<Invitations>().Ask(*client.Character, *body->Character,
                                 {.Kind = net::InvitationKind::Exchange, .AcademyName = {}}, hear);
  });
  realm.On<net::CancelExchange>([](Client&, const net::CancelExchange&) {});
}

}  // namespace realm
