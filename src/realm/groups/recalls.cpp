/*
 * Keeps at most one call for each character, stored with the one who is called, and carries it
 * from question to journey. Ask records the call and leaves the question to Invitations; a yes
 * leads to Begin, which starts a timer, and the timer leads to Bring, which sends him to the
 * caller. The call ends early through End, which a fight, a death or a departure may bring about.
 * Call ids tell a standing call from older ones, both in answers and in timers.
 */
#include <optional>
#include <utility>

#include "net/records/messages.h"
#include "net/records/server_questions.h"
#include "realm/fights/fights.h"
#include "realm/groups/invitations.h"
#include "realm/life/health.h"
#include "realm/realm.h"
#include "realm/world/movement.h"

// A guild calls its people together: whoever agrees is brought to the one who has called.
namespace realm {
namespace {

constexpr net::InvitationKind Kind = net::InvitationKind::Recall;

// Of whoever is called.
struct Call {
  net::GuildRecallRecord Recall;  // id 0: nobody calls him
  std::uint32_t Caller = 0;       // by his number
  // Set by his yes. Until then the call only waits for an answer.
  bool Runs = false;
};

class Recalls {
 public:
  explicit Recalls(Realm& realm) : realm_(realm) {
    // Only an accepted call is ended this way; one that still waits for its answer is left alone
    // here.
    const auto callOff = [this](PracticeCharacter* one) {
      if (one && one->Kept.Of<Call>().Runs) End(*one);
    };
    realm.Keep(
        realm.Use<Fights>().GivenUp.Subscribe([callOff](Entity* one) { callOff(one->Character); }));
    realm.Keep(realm.Use<Health>().Died.Subscribe(
        [callOff](Entity* one, Entity*) { callOff(one->Character); }));
    realm.Keep(realm.Left.Subscribe([callOff](Client& client) { callOff(client.Character); }));
    // A caller who is away but still has a body keeps his calls.
    realm.Keep(realm.Away.Subscribe([this](const PracticeCharacter& one, bool) {
      if (!one.Body) EndCallsOf(one);
    }));
  }

  void Ask(PracticeCharacter& caller, PracticeCharacter& called, std::uint32_t seconds) {
    constexpr std::chrono::seconds Patience{180};
    Call& call = called.Kept.Of<Call>();
    if (call.Recall.RecallId != 0 && call.Caller == caller.Number) return;  // the first one stands
    // A call by somebody else gives way to this one, and he hears that the old one is over.
    End(called);
    realm_.Use<Invitations>().Expect(
        caller, called, Kind,
        [this](PracticeCharacter&, PracticeCharacter& one, Invitations::Reply reply) {
          if (reply == Invitations::Reply::Yes) return Begin(one);
          Forget(one);
        },
        {}, Patience);
    call = {{++last_, caller.State.UniqueId, seconds}, caller.Number};
    called.Send(net::RecallAsked{call.Recall});
  }
  void Answer(PracticeCharacter& called, const net::AnswerRecall& answer) {
    // With call 6 standing, a late answer to call 5 is dropped.
    if (called.Kept.Of<Call>().Recall.RecallId == answer.Recall.RecallId)
      realm_.Use<Invitations>().Answer(called, Kind, answer.Accepts);
  }
  void End(PracticeCharacter& called) {
    if (Forget(called)) called.Send(net::RecallEnded());
  }

 private:
  static bool Forget(PracticeCharacter& called) {
    // Empties the call and says whether there was one, so End may be called at any time and sends
    // its message once.
    return std::exchange(called.Kept.Of<Call>(), {}).Recall.RecallId != 0;
  }
  void EndCallsOf(const PracticeCharacter& caller) {
    realm_.Characters.Each([&](PracticeCharacter& one) {
      // A copy, because End wipes the call and Runs is still needed after it.
      const Call call = one.Kept.Of<Call>();
      if (call.Recall.RecallId == 0 || call.Caller != caller.Number) return;
      End(one);
      if (call.Runs) one.Send(net::SystemText{"TVM_RECALL_OVER", caller.State.Name});
    });
  }
  void Begin(PracticeCharacter& called) {
    Call& call = called.Kept.Of<Call>();
    call.Runs = true;
    called.Send(net::RecallStarted());
    // The timer keeps numbers, not a reference, since he may be gone by then. The id stops a stale
    // timer: if call 5 is called off and call 6 begins before 5 runs out, the timer of 5 finds id
    // 6 and does nothing.
    realm_.Clock.After(std::chrono::seconds(call.Recall.Seconds),
                       [this, number = called.Number, id = call.Recall.RecallId] {
                         PracticeCharacter* one = realm_.Characters.Find(number);
                         if (one && one->Kept.Of<Call>().Recall.RecallId == id) Bring(*one);
                       });
  }
  void Bring(PracticeCharacter& called) {
    // Looked up before End, which wipes the caller's number.
    const PracticeCharacter* caller = realm_.Characters.Find(called.Kept.Of<Call>().Caller);
    End(called);
    if (caller && !caller->Body)  // between two places
      return called.Send(net::SystemText{"TVM_RECALL_OVER", caller->State.Name});
    if (called.Player && called.Body && caller)
      realm_.Use<Movement>().Travel(*called.Player, caller->Body->Walk.At(realm_.Now()));
  }

  Realm& realm_;
  std::uint32_t last_ = 0;
};

}  // namespace

void AddRecalls(Realm& realm) {
  auto& recalls = realm.Use<Recalls>();
  realm.On<net::AnswerRecall>([&recalls](Client& client, const net::AnswerRecall& answer) {
    recalls.Answer(*client.Character, answer);
  });
  // "!as Isolde recall Corvin 10": she calls him, who is with her after so many seconds; "!as
  // Isolde recall Corvin off": no more.
  realm.OnDeed("recall", [&realm, &recalls](Entity& one, const Order& order) {
    PracticeCharacter* called =
        order.Words.empty() ? nullptr : realm.Characters.Find(order.Words[0]);
    if (!called || called == one.Character) return;
    if (order.Words.size() > 1 && order.Words[1] == "off") {
      realm.Use<Invitations>().CallOff(*one.Character, Kind);
      return recalls.End(*called);
    }
    recalls.Ask(*one.Character, *called, order.Number(1, 10));
  });
}

}  // namespace realm
