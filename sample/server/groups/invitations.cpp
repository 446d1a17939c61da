#include "sample/server/groups/invitations.h"

#include "sample/server/features.h"
#include "sample/server/realm.h"

namespace sample {

void Invitations::Ask(Client& asked, const net::Invited& invited) {
  questions_[asked.UniqueId()] = {invited.AskerId, invited.Kind};
  asked.Send(invited);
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
