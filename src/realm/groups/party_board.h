#pragma once

#include "net/records/party_match.h"
#include "realm/groups/board.h"
#include "realm/groups/invitations.h"

namespace net {
struct PartyInfo;
}

namespace realm {

class Realm;

// Where parties look for people, wherever those are. A listing is its party's: whoever leads that
// has it, and it ends with it. Somebody who hunts alone may look for company too.
class PartyBoard {
 public:
  explicit PartyBoard(Realm& realm);

  // 0, or why not. Whoever has a listing changes it.
  std::uint16_t Register(PracticeCharacter& leader, const net::MatchTerms& terms);
  void Delete(std::uint32_t number);
  net::MatchPageReceived Page(std::uint8_t page) const;

  // He hears the leader's answer, or that there was none.
  void AskToJoin(PracticeCharacter& asker, std::uint32_t number);
  void Answer(PracticeCharacter& leader, const net::AnswerMatchJoin& answer);
  const Board<net::MatchTerms>::Listing* Of(const PracticeCharacter& leader) {
    return board_.Of(leader.Number);
  }

 private:
  using Listing = Board<net::MatchTerms>::Listing;
  net::PartyMatchEntry Describe(const Listing& listing) const;
  void Hear(PracticeCharacter& asker, PracticeCharacter& leader, Invitations::Reply reply,
            std::uint8_t kind);
  void Follow(const net::PartyInfo& party, std::uint32_t ledBefore);

  Realm& realm_;
  Board<net::MatchTerms> board_;
  std::uint32_t lastRequest_ = 0;
};

}  // namespace realm
