#include "net/records/friends.h"

#include "realm/realm.h"

// Friends are asked, but no list of them is kept.
namespace realm {

void AddFriends(Realm& realm) {
  realm.On<net::AskFriend>([&realm](Client& client, const net::AskFriend& asks) {
    Client* other = realm.FindPlayer(asks.Name);
    if (!other || other == &client) return client.Send(net::FriendRequestResult{});
    other->Send(net::FriendRequested{client.UniqueId(), 0, client.Character->State.Name});
  });
  realm.On<net::AnswerFriend>([&realm](Client&, const net::AnswerFriend& answer) {
    using Outcome = net::FriendRequestResult::Answer;
    if (Client* asker = realm.Entities.FindPlayer(answer.RequestId))
      asker->Send(net::FriendRequestResult{answer.Accepts ? Outcome::Accepted : Outcome::Refused});
  });
}

}  // namespace realm
