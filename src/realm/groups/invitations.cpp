#include "realm/groups/invitations.h"

#include "net/records/party.h"
#include "realm/realm.h"

namespace realm {

namespace {

constexpr std::chrono::seconds Patience{30};

net::InvitationKind AnsweredAs(net::InvitationKind kind) {
  using enum net::InvitationKind;
  return kind == Exchange ? Party : kind;
}

}  // namespace

Invitations::Invitations(Realm& realm) : realm_(realm) {
  realm.Keep(realm.Left.Subscribe([this](Client& client) {
    for (auto next = questions_.lower_bound({client.UniqueId(), {}});
         next != questions_.end() && next->first.first == client.UniqueId();
         next = questions_.lower_bound({client.UniqueId(), {}}))
      Lapse(client, next->first.second);
  }));
}

void Invitations::Ask(Client& asked, const net::Invited& invited) {
  const Key key{asked.UniqueId(), AnsweredAs(invited.Kind)};
  Lapse(asked, key.second);
  questions_[key] = {invited.AskerId, invited.Kind, ++asked_};
  asked.Send(invited);
  realm_.Clock.After(Patience, [this, key, number = asked_] {
    const auto question = questions_.find(key);
    if (question != questions_.end() && question->second.Number == number)
      Lapse(*realm_.Entities.FindPlayer(key.first), key.second);
  });
}

void Invitations::Lapse(Client& asked, net::InvitationKind kind) {
  Hear(asked, kind, {.Accepts = false, .Code = net::AnswerInvitation::NoAnswer});
}

void Invitations::Hear(Client& asked, net::InvitationKind kind,
                       const net::AnswerInvitation& answer) {
  const auto found = questions_.extract({asked.UniqueId(), AnsweredAs(kind)});
  if (found.empty()) return;
  if (Client* asker = realm_.Entities.FindPlayer(found.mapped().Asker))
    Give(found.mapped().Kind, *asker, asked, answer);
}

void AddInvitations(Realm& realm) {
  auto& invitations = realm.Use<Invitations>();
  realm.On<net::AnswerInvitation>(
      [&invitations](Client& client, const net::AnswerInvitation& answer) {
        invitations.Hear(client, net::InvitationKind::Party, answer);
      });
}

}  // namespace realm
