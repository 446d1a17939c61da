/*
 * Makes and ends friendships, and keeps the entries in each friend list in step with the
 * characters they stand for. A request goes through Ask, waits in Invitations, and ends in a
 * callback that calls Join on a yes. Renew compares the stored entries with the characters as they
 * are now and sends only the differences; it runs at login, when a friend comes or goes, and once
 * a second for all players.
 */
#include "realm/groups/friendships.h"

#include <algorithm>

#include "net/records/messages.h"
#include "realm/groups/invitations.h"
#include "realm/realm.h"

namespace realm {
namespace {

using Outcome = net::FriendRequestResult::Answer;
constexpr auto Question = net::InvitationKind::Friend;

// The second id of what he was asked last.
struct AskedLast {
  // Ask overwrites it with each new question, so an answer to an earlier one no longer matches in
  // Answer.
  std::uint32_t Id = 0;
};

bool IsHere(const PracticeCharacter& one) {
  return one.Player || one.Body;
}

net::FriendEntry EntryOf(const PracticeCharacter& one) {
  return {one.Number, one.State.RefObjId, one.State.Name, IsHere(one)};
}

Outcome OutcomeOf(Invitations::Reply reply) {
  return reply == Invitations::Reply::Yes  ? Outcome::Accepted
         : reply == Invitations::Reply::No ? Outcome::Refused
                                           : Outcome::Cancelled;
}

}  // namespace

// At login his own entries are renewed before the list is sent, so he gets it up to date; only
// then do his friends hear of him.
Friendships::Friendships(Realm& realm) : realm_(realm) {
  realm.Keep(realm.Joined.Subscribe([this](Client& client) {
    PracticeCharacter& one = *client.Character;
    Renew(one);
    one.Send(*one.State.Friends);
    TellFriendsOf(one);
  }));
  realm.Keep(realm.Away.Subscribe([this](PracticeCharacter& one, bool) { TellFriendsOf(one); }));
  // New names, and whoever is deleted.
  realm.Clock.Every(std::chrono::seconds(1), [this] {
    for (const Entity* player : realm_.Entities.Players()) Renew(*player->Character);
    return true;
  });
}

void Friendships::Renew(PracticeCharacter& one) {
  auto& friends = one.State.Friends->Friends;
  for (auto entry = friends.begin(); entry != friends.end();) {
    const PracticeCharacter* other = realm_.Characters.Find(entry->Number);
    if (!other) {
      // Built before the erase, which ends the life of what `entry` points to.
      const net::FriendDeleted gone{{}, entry->Number};
      entry = friends.erase(entry);
      one.Send(gone);
      continue;
    }
    // Only an entry that differs is stored and sent, so the check each second is silent as long as
    // nothing changes.
    if (net::FriendEntry now = EntryOf(*other); now != *entry) {
      *entry = std::move(now);
      one.Send(net::FriendChanged{*entry});
    }
    ++entry;
  }
}

// It goes by his own list to find whose lists name him, which works because Join and Part change
// both sides together.
void Friendships::TellFriendsOf(PracticeCharacter& one) {
  for (const net::FriendEntry& entry : one.State.Friends->Friends)
    if (PracticeCharacter* other = realm_.Characters.Find(entry.Number)) Renew(*other);
}

std::uint16_t Friendships::Ask(PracticeCharacter& asker, std::string_view name) {
  PracticeCharacter* asked = realm_.Characters.Find(name);
  if (!asked || asked == &asker || !IsHere(*asked)) return net::NobodyToBefriend;
  if (asker.State.Friends->Find(asked->Number)) return net::IsFriendAlready;
  // Both lists need room, since a friendship takes a place in each.
  if (asker.State.Friends->IsFull() || asked->State.Friends->IsFull()) return net::TooManyFriends;
  auto& invitations = realm_.Use<Invitations>();
  if (invitations.AskerOf(*asked, Question) == &asker) return 0;  // he has pressed it twice
  // If Aldis has asked Isolde and Isolde now asks Aldis, no second question is opened: hers counts
  // as a yes to his. The callback left by his request joins them and sends him the result, so hers
  // has to be sent here.
  if (invitations.AskerOf(asker, Question) == asked) {            // both want it
    asker.Send(net::InvitationVoid{Question});
    invitations.Answer(asker, Question, true);
    asker.Send(net::FriendRequestResult{Outcome::Accepted});
    return 0;
  }
  invitations.Expect(
      asker, *asked, Question,
      [this](PracticeCharacter& one, PracticeCharacter& other, Invitations::Reply reply) {
        // Either list may have filled up while the question was open, so the room is checked again
        // before Join, which does not check it.
        if (reply == Invitations::Reply::Yes &&
            (one.State.Friends->IsFull() || other.State.Friends->IsFull())) {
          other.Send(net::SystemText{"TVM_FRIENDERR_FULL", {}});  // he has asked for nothing
          return one.Send(net::FriendFailed{net::TooManyFriends});
        }
        if (reply == Invitations::Reply::Yes) {
          const std::string key(net::FriendMessage::Concluded);
          Join(one, other);
          one.Send(net::FriendMessage{key, other.State.Name});
          other.Send(net::FriendMessage{key, one.State.Name});
        }
        one.Send(net::FriendRequestResult{OutcomeOf(reply)});
      });
  // Counted up before use, so the first question has 1, which differs from the 0 of somebody who
  // was never asked.
  asked->Kept.Of<AskedLast>().Id = ++lastQuestion_;
  asked->Send(net::FriendRequested{asker.Number, lastQuestion_, asker.State.Name});
  return 0;
}

void Friendships::Answer(PracticeCharacter& asked, const net::AnswerFriend& answer) {
  auto& invitations = realm_.Use<Invitations>();
  const PracticeCharacter* asker = invitations.AskerOf(asked, Question);
  // The asker's number alone is not enough: if the same one asks as question 7 and later as 8, an
  // answer that still carries 7 is dropped without a word.
  if (asker && asker->Number == answer.RequestId &&
      asked.Kept.Of<AskedLast>().Id == answer.SecondId)
    invitations.Answer(asked, Question, answer.Accepts);
}

void Friendships::Join(PracticeCharacter& one, PracticeCharacter& other) {
  // Those who are friends already get no second entry.
  if (one.State.Friends->Find(other.Number)) return;
  const auto add = [](PracticeCharacter& to, const PracticeCharacter& whom) {
    const net::FriendEntry entry = EntryOf(whom);
    to.State.Friends->Friends.push_back(entry);
    to.Send(net::FriendChanged{entry});
  };
  add(one, other);
  add(other, one);
}

// The one who parts hears the result from the caller, as a refusal or a success; only the other
// side is told here.
net::Result Friendships::Part(PracticeCharacter& one, std::uint32_t other) {
  if (!one.State.Friends->Find(other)) return net::Result::Refused(net::IsNoFriend);
  one.State.Friends->Remove(other);
  PracticeCharacter* left = realm_.Characters.Find(other);
  // The other may have been deleted since, and is told only if an entry was really taken from his
  // list.
  if (left && left->State.Friends->Remove(one.Number))
    left->Send(net::FriendDeleted{{}, one.Number});
  return {};
}

void AddFriends(Realm& realm) {
  auto& friendships = realm.Use<Friendships>();
  realm.On<net::AskFriend>([&friendships](Client& client, const net::AskFriend& asks) {
    if (const std::uint16_t code = friendships.Ask(*client.Character, asks.Name))
      client.Send(net::FriendFailed{code});
  });
  realm.On<net::AnswerFriend>([&friendships](Client& client, const net::AnswerFriend& answer) {
    friendships.Answer(*client.Character, answer);
  });
  realm.On<net::DeleteFriend>([&friendships](Client& client, const net::DeleteFriend& wish) {
    client.Send(net::FriendDeleted{friendships.Part(*client.Character, wish.Number), wish.Number});
  });
  // "!as Isolde friend Aldis": she would like to be his.
  realm.OnDeed("friend", [&friendships](Entity& one, const Order& order) {
    // The refusal code is dropped here: nobody is told why a made-up person's request came to
    // nothing.
    friendships.Ask(*one.Character, order.Text);
  });
}

}  // namespace realm
