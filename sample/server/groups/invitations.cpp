/*
 * Stores each question under the asked player and the kind of answer expected, then hands the
 * answer to whoever registered for the question's real kind.
 */
#include "sample/server/groups/invitations.h"

#include "sample/server/features.h"
#include "sample/server/realm.h"

namespace sample {

namespace {

// Used for keys only: an exchange is filed under Party, while its Question still says Exchange,
// which Hear passes to Give.
net::InvitationKind AnsweredAs(net::InvitationKind kind) {
  using enum net::InvitationKind;
  return kind == Exchange ? Party : kind;
}

}  // namespace

void Invitations::Ask(Client& asked, const net::Invited& invited) {
  questions_[{asked.UniqueId(), AnsweredAs(invited.Kind)}] = {invited.AskerId, invited.Kind};
  asked.Send(invited);
}

void Invitations::Hear(Client& asked, net::InvitationKind kind,
                       const net::AnswerInvitation& answer) {
  // Taking the entry out first lets a question be answered once.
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

}  // namespace sample
