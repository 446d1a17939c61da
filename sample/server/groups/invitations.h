#pragma once

#include <map>

#include "net/records/party.h"
#include "sample/server/client.h"
#include "sample/server/desk/answers.h"

namespace sample {

class Realm;

// Questions that one player asks another one. What his answer means is the business of whatever he
// was invited to; a new question makes the older one of its kind void, and exchanges and parties
// count as one.
class Invitations : public Answers<net::InvitationKind, Client& /*asker*/, Client& /*asked*/,
                                   const net::AnswerInvitation&> {
 public:
  explicit Invitations(Realm& realm) : realm_(realm) {}

  void Ask(Client& asked, const net::Invited& invited);
  void Hear(Client& asked, net::InvitationKind kind, const net::AnswerInvitation& answer);

 private:
  struct Question {
    std::uint32_t Asker = 0;
    net::InvitationKind Kind{};
  };
  Realm& realm_;
  // By who must answer, and what.
  std::map<std::pair<std::uint32_t, net::InvitationKind>, Question> questions_;
};

}  // namespace sample
