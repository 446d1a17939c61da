#include "net/records/exchange.h"
#include "net/records/party.h"
#include "realm/groups/invitations.h"
#include "realm/realm.h"

// Two players may lay things before each other; there is no table yet.
namespace realm {
namespace {

constexpr std::uint16_t ExchangeRefused = 0x182C;

}  // namespace

void AddExchanges(Realm& realm) {
  auto& invitations = realm.Use<Invitations>();
  realm.On<net::AskExchange>([&](Client& asker, const net::AskExchange& asks) {
    Client* asked = realm.Entities.FindPlayer(asks.UniqueId);
    if (!asked || asked == &asker)
      return asker.Send(net::ExchangeOpened{net::Result::Refused(ExchangeRefused)});
    invitations.Ask(
        *asked,
        {.Kind = net::InvitationKind::Exchange, .AskerId = asker.UniqueId(), .AcademyName = {}});
  });
  invitations.On(net::InvitationKind::Exchange,
                 [](Client& asker, Client& asked, const net::AnswerInvitation& answer) {
                   if (!answer.Accepts)
                     return asker.Send(net::ExchangeOpened{net::Result::Refused(ExchangeRefused)});
                   asker.Send(net::ExchangeOpened{{}, asked.UniqueId()});
                   asked.Send(net::ExchangeOpened{{}, asker.UniqueId()});
                 });
  realm.On<net::CancelExchange>([](Client&, const net::CancelExchange&) {});
}

}  // namespace realm
