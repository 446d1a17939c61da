/*
 * Carries a friend request from one player to another and the reply back. AskFriend leaves a
 * callback with Invitations before the question goes out, and AnswerFriend passes the answer to
 * Invitations, which holds that callback; the asker then reads how it ended.
 */
#include "net/records/friends.h"

#include "realm/groups/invitations.h"
#include "realm/realm.h"

// Friends are asked, but no list of them is kept.
namespace realm {
namespace {

using Outcome = net::FriendRequestResult::Answer;

// Whatever is neither Yes nor No counts as Cancelled, so the asker gets a result for each kind of
// reply.
Outcome OutcomeOf(Invitations::Reply reply) {
  switch (reply) {
    case Invitations::Reply::Yes:
      return Outcome::Accepted;
    case Invitations::Reply::No:
      return Outcome::Refused;
    default:
      return Outcome::Cancelled;
  }
}

}  // namespace

void AddFriends(Realm& realm) {
  auto& invitations = realm.Use<Invitations>();
  realm.On<net::AskFriend>([&](Client& client, const net::AskFriend& asks) {
    PracticeCharacter* other = realm.Characters.Find(asks.Name);
    // An unknown name, the asker himself, or a character with neither player nor body gets the
    // default result at once, and no question is left open.
    if (!other || other == client.Character || !(other->Player || other->Body))
      return client.Send(net::FriendRequestResult{});
    invitations.Expect(*client.Character, *other, net::InvitationKind::Friend,
                       [](PracticeCharacter& asker, PracticeCharacter&, Invitations::Reply reply) {
                         asker.Send(net::FriendRequestResult{OutcomeOf(reply)});
                       });
    other->Send(net::FriendRequested{client.UniqueId(), 0, client.Character->State.Name});
  });
  realm.On<net::AnswerFriend>([&invitations](Client& client, const net::AnswerFriend& answer) {
    invitations.Answer(*client.Character, net::InvitationKind::Friend, answer.Accepts);
  });
}

}  // namespace realm
