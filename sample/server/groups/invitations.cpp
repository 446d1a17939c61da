#include "sample/server/groups/invitations.h"

#include "sample/server/features.h"
#include "sample/server/realm.h"

namespace sample {

namespace {

constexpr std::chrono::seconds Patience{30};

}  // namespace

Invitations::Invitations(Realm& realm) : realm_(realm) {
  realm.Keep(realm.Left.Subscribe([this](Client& client) { Lapse(client); }));
}

void Invitations::Ask(Client& asked, const net::Invited& invited) {
  Lapse(asked);
  const std::uint32_t id = asked.UniqueId();
  questions_[id] = {invited.AskerId, invited.Kind, ++asked_};
  asked.Send(invited);
  realm_.Clock.After(Patience, [this, id, number = asked_] {
    const auto question = questions_.find(id);
    if (question != questions_.end() && question->second.Number == number)
      Lapse(*realm_.Entities.FindPlayer(id));
  });
}

void Invitations::Lapse(Client& asked) {
  Hear(asked, {.Accepts = false, .Code = net::AnswerInvitation::NoAnswer});
}

void Invitations::Hear(Client& asked, const net::AnswerInvitation& answer) {
  const auto found = questions_.extract(asked.UniqueId());
  if (found.empty()) return;
  if (Client* asker = realm_.Entities.FindPlayer(found.mapped().Asker))
    Give(found.mapped().Kind, *asker, asked, answer);
}

void AddInvitations(Realm& realm) {
  auto& invitations = realm.Use<Invitations>();
  realm.On<net::AnswerInvitation>(
      [&invitations](Client& client, const net::AnswerInvitation& answer) {
        invitations.Hear(client, answer);
      });
}

}  // namespace sample
