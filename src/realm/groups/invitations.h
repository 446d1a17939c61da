#pragma once

#include <map>
#include <utility>

#include "net/records/party.h"
#include "realm/client.h"
#include "realm/desk/answers.h"

namespace realm {

class Realm;

// Questions that one player asks another one. What his answer means is the business of whatever he
// was invited to. A new question makes the older one of its kind void (exchanges and parties count
// as one), and so do time and his leaving: then the answer is `NoAnswer`.
class Invitations : public Answers<net::InvitationKind, Client& /*asker*/, Client& /*asked*/,
                                   const net::AnswerInvitation&> {
 public:
  explicit Invitations(Realm& realm);

  void Ask(Client& asked, const net::Invited& invited);
  void Hear(Client& asked, net::InvitationKind kind, const net::AnswerInvitation& answer);

 private:
  using Key = std::pair<std::uint32_t, net::InvitationKind>;
  struct Question {
    std::uint32_t Asker = 0;
    net::InvitationKind Kind{};
    int Number = 0;
  };
  void Lapse(Client& asked, net::InvitationKind kind);
  Realm& realm_;
  // By who must answer, and what.
  std::map<Key, Question> questions_;
  int asked_ = 0;  // so many
};

}  // namespace realm
