#pragma once

#include <functional>
#include <map>
#include <utility>

#include "net/records/invitations.h"
#include "realm/client.h"
#include "realm/desk/timetable.h"

namespace realm {

class Realm;

// Whatever one character asks another one: into a party or a guild, for an exchange, a duel, a
// friendship. A question belongs to what it was asked for, and ends with that. Time ends it too,
// somebody else's newer one of its kind, and the going of either; a gate doesn't. What the answer
// means is the business of whoever lets him ask.
class Invitations {
 public:
  static constexpr std::chrono::seconds Patience{30};
  enum class Reply : std::uint8_t {
    No,
    Yes,
    None,  // it has ended before he said anything
    Over   // what he was asked for is no more; neither has heard why yet
  };
  using Heard = std::function<void(PracticeCharacter& asker, PracticeCharacter& asked, Reply)>;
  // Whether he can still be asked that; none: nothing comes between.
  using Stands = std::function<bool(PracticeCharacter& asker, PracticeCharacter& asked)>;
  using Kind = net::InvitationKind;

  explicit Invitations(Realm& realm);

  // `heard` isn't called when the asker himself has gone, or has called it off. Whoever asks the
  // same one twice has asked once.
  void Ask(PracticeCharacter& asker, PracticeCharacter& asked, net::Invited question, Heard heard,
           Stands stands);
  // The same for kinds that come by a message of their own: the caller sends it, before or after.
  void Expect(PracticeCharacter& asker, PracticeCharacter& asked, Kind kind, Heard heard,
              Stands stands = {}, std::chrono::seconds patience = Patience);
  void Answer(PracticeCharacter& asked, Kind kind, bool accepts);  // nobody may have asked him
  void AnswerLast(PracticeCharacter& asked, bool accepts);  // the newest question of any kind
  void CallOff(PracticeCharacter& asker, Kind kind);
  // Who waits for his answer; null: nobody.
  const PracticeCharacter* AskerOf(const PracticeCharacter& one, Kind kind) const;
  bool IsAsked(const PracticeCharacter& one, Kind kind) const { return AskerOf(one, kind); }

 private:
  // By who must answer, and what counts as one question to him.
  using Key = std::pair<std::uint32_t, Kind>;
  struct Question {
    std::uint32_t Asker = 0;
    Invitations::Kind Kind{};
    int Number = 0;
    Invitations::Heard Heard;
    Invitations::Stands Stands;
  };
  using Questions = std::map<Key, Question>;
  void End(const Key& key, Reply reply);
  void EndWhatIsOver();
  void Void(Questions::iterator question);  // and whoever was asked is told
  void Forget(const PracticeCharacter& gone);
  void LetStandInAnswer(const Key& key, int number);

  Realm& realm_;
  Questions questions_;
  int last_ = 0;
};

}  // namespace realm
