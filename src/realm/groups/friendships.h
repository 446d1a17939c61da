#pragma once

#include <string_view>

#include "net/records/friends.h"
#include "realm/client.h"

namespace realm {

class Realm;

// Who is whose friend, over logins and new names: the list in each one's state is what is kept of
// it, and what he has been told.
class Friendships {
 public:
  explicit Friendships(Realm& realm);

  std::uint16_t Ask(PracticeCharacter& asker, std::string_view name);  // a `FriendRefusal`; 0: none
  // Believed only as the answer to the question that he was asked last.
  void Answer(PracticeCharacter& asked, const net::AnswerFriend& answer);
  void Join(PracticeCharacter& one, PracticeCharacter& other);
  net::Result Part(PracticeCharacter& one, std::uint32_t other);

 private:
  void Renew(PracticeCharacter& one);          // who has a new name, has come, or is no more
  void TellFriendsOf(PracticeCharacter& one);  // that he has come, or gone

  Realm& realm_;
  std::uint32_t lastQuestion_ = 0;
};

}  // namespace realm
