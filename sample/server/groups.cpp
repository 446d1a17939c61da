/*
 * Keeps the parties and the open invitations of a realm in one Groups object, which the realm's
 * handlers share. Ask and AskExchange note a question under the id of whoever must answer; Hear
 * takes it out again and either opens an exchange or joins the two in a party. Leaving, being
 * expelled and disconnecting all end in Leave, which also dissolves a party of one. Guild and
 * academy messages depend on the character's level alone, and friend requests store nothing here.
 */
#include <algorithm>
#include <map>
#include <memory>

#include "net/records/exchange.h"
#include "net/records/friends.h"
#include "net/records/party.h"
#include "net/records/world.h"
#include "sample/server/features.h"
#include "sample/server/realm.h"

// Parties are formed and left; whoever has left the first level behind belongs to one guild with
// its union, and to an academy. Friends are asked, but no list of them is kept.
namespace sample {
namespace {

constexpr std::uint8_t MostMembers = 8;
constexpr std::uint16_t RefusedCode = 0x2C0C, NoAnswerCode = 0x2C10, ExchangeRefused = 0x182C;

using Party = std::vector<std::uint32_t>;  // unique ids, the leader first

struct Groups {
  explicit Groups(Realm& all) : Realm(all) {}

  Realm& Realm;
  std::vector<Party> Parties;
  struct Question {
    std::uint32_t Asker = 0;
    net::InvitationKind Kind = net::InvitationKind::Party;
  };
  // One place per asked player: a second question, be it for a party or an exchange, overwrites
  // the first, and the answer then goes to the later asker.
  std::map<std::uint32_t, Question> Questions;  // by who must answer
  Time NextPlaces{};

  Client* Find(std::uint32_t id) { return Realm.FindPlayer(id); }
  // Searches every party, and gives null for a player without one. The pointer leads into Parties,
  // so it must not be used after a party has been added or erased.
  Party* PartyOf(std::uint32_t id) {
    const auto found =
        std::ranges::find_if(Parties, [id](auto& p) { return std::ranges::count(p, id) > 0; });
    return found == Parties.end() ? nullptr : &*found;
  }

  // Sends the whole party to all its members who can be found. The party must not be empty, since
  // its first id is taken as the leader.
  void Tell(const Party& party) {
    net::PartyReceived told;
    told.InParty = true;
    told.LeaderId = party.front();
    told.Kind = net::SharesExperience | net::AnyoneInvites;
    told.MaxMembers = MostMembers;
    for (const std::uint32_t id : party) {
      const Client* member = Find(id);
      // A member who can't be found is left out of the list, though his id stays in the party.
      if (!member) continue;
      const auto& state = member->Character->State;
      told.Members.push_back({.MemberId = id,
                              .UniqueId = id,
                              .RefId = state.RefObjId,
                              .Name = state.Name,
                              .GuildName = {},
                              .Level = state.Level,
                              .Hp = 10,
                              .Mp = 10,
                              .Position = state.Position});
    }
    for (const std::uint32_t id : party) {
      // The same message serves everybody; just the receiver's own id is changed before each
      // sending.
      told.OwnMemberId = id;
      if (Client* member = Find(id)) member->Send(told);
    }
  }

  // The members see each other on their maps, however far away.
  void TellPlaces(Time now) {
    if (now < NextPlaces) return;
    // Places go out at most every two seconds: after a round at second 10, ticks before second 12
    // return above.
    NextPlaces = now + std::chrono::seconds(2);
    for (const Party& party : Parties)
      for (const std::uint32_t id : party) {
        const Client* member = Find(id);
        if (!member) continue;
        const net::PartyMemberChanged place{
            .What = net::PartyMemberChanged::Change::Place,
            .Member = {.MemberId = id, .Position = net::PlaceF(member->Body->At(now))}};
        for (const std::uint32_t other : party)
          if (Client* hears = Find(other); hears && other != id) hears->Send(place);
      }
  }

  // Any member may invite, not just the leader. Refused are unknown players, the asker himself,
  // those already in a party, and everybody once the asker's party has eight members. An asker
  // without a party passes, for his party is made when the answer is yes.
  void Ask(Client& asker, std::uint32_t id) {
    Client* asked = Find(id);
    const Party* party = PartyOf(asker.UniqueId());
    if (!asked || asked == &asker || PartyOf(id) || (party && party->size() >= MostMembers))
      return asker.Send(net::PartyInviteFailed{NoAnswerCode});
    // The kind is left at its default, Party, by which Hear tells this question from an exchange.
    Questions[id] = {asker.UniqueId()};
    asked->Send(net::Invited{.AskerId = asker.UniqueId(), .AcademyName = {}});
  }

  void AskExchange(Client& asker, std::uint32_t id) {
    Client* asked = Find(id);
    if (!asked || asked == &asker)
      return asker.Send(net::ExchangeOpened{net::Result::Refused(ExchangeRefused)});
    Questions[id] = {asker.UniqueId(), net::InvitationKind::Exchange};
    asked->Send(net::Invited{
        .Kind = net::InvitationKind::Exchange, .AskerId = asker.UniqueId(), .AcademyName = {}});
  }
  static void Exchange(Client& asker, Client& asked, const net::AnswerInvitation& answer) {
    if (!answer.Accepts)
      return asker.Send(net::ExchangeOpened{net::Result::Refused(ExchangeRefused)});
    // Each side is told the id of the other one; a refusal goes to the asker alone.
    asker.Send(net::ExchangeOpened{{}, asked.UniqueId()});
    asked.Send(net::ExchangeOpened{{}, asker.UniqueId()});
  }

  void Hear(Client& asked, const net::AnswerInvitation& answer) {
    const auto found = Questions.find(asked.UniqueId());
    if (found == Questions.end()) return;
    // Copied because erasing the entry ends the life of what found points to. Erasing it before
    // anything else also makes a second answer find no question.
    const Question question = found->second;
    Questions.erase(found);
    Client* asker = Find(question.Asker);
    if (!asker) return;
    if (question.Kind == net::InvitationKind::Exchange) return Exchange(*asker, asked, answer);
    if (!answer.Accepts)
      return asker->Send(net::PartyRequestAnswer{net::Result::Refused(RefusedCode)});
    asker->Send(net::PartyRequestAnswer{});
    Party* party = PartyOf(asker->UniqueId());
    // The asker comes first and so leads: when 7 accepts the invitation of 5, who has no party
    // yet, the result is {5, 7}. The pointer is taken anew from emplace_back, which may move the
    // other parties.
    if (!party) party = &Parties.emplace_back(Party{asker->UniqueId()});
    party->push_back(asked.UniqueId());
    Tell(*party);
  }

  // Does nothing for a player without a party, so it can be called for everyone who disconnects.
  void Leave(Client& client) {
    Party* party = PartyOf(client.UniqueId());
    if (!party) return;
    // The order of the others stays, so the next in line leads when the leader goes: {5, 7, 9}
    // without 5 becomes {7, 9}, led by 7. If 7 leaves too, 9 is told that the party is over and
    // the entry goes.
    std::erase(*party, client.UniqueId());
    client.Send(net::PartyReceived{});
    if (party->size() > 1) return Tell(*party);
    if (Client* last = Find(party->front())) last->Send(net::PartyReceived{});
    // Comes last, since party points at the element erased here. The pointer's distance from the
    // start of the vector gives the iterator that erase needs.
    Parties.erase(Parties.begin() + (party - Parties.data()));
  }
};

void Welcome(Client& client) {
  const auto& own = client.Character->State;
  if (own.Level < 2) return;
  net::GuildReceived guild;
  guild.InGuild = true;
  guild.GuildId = 2;
  guild.Name = "Weavers";
  guild.Level = 3;
  guild.UnionName = "Vale";
  client.Send(guild);
  net::AcademyReceived academy;
  academy.InAcademy = true;
  academy.AcademyId = 1;
  academy.Guardian = "Tamsin";
  client.Send(academy);
}

}  // namespace

void AddGroups(Realm& realm) {
  // The handlers below hold copies of this pointer, so the parties live as long as the handlers
  // do.
  auto groups = std::make_shared<Groups>(realm);
  realm.Keep(realm.Entered.Subscribe([](Client& client) { Welcome(client); }));
  realm.Keep(realm.Left.Subscribe([groups](Client& client) { groups->Leave(client); }));
  realm.OnTick([groups](Time now) { groups->TellPlaces(now); });
  // Party talk reaches members of the speaker's own party and nobody when he has none. For other
  // kinds both must be above level 1, the same bound that Welcome sets for guild and academy.
  realm.HearsChannel = [groups](Client& speaker, Client& other, net::ChatKind kind) {
    if (kind == net::ChatKind::Party) {
      const Party* party = groups->PartyOf(speaker.UniqueId());
      return party && std::ranges::count(*party, other.UniqueId()) > 0;
    }
    return speaker.Character->State.Level > 1 && other.Character->State.Level > 1;
  };

  realm.On<net::FormParty>(
      [groups](Client& client, const net::FormParty& asks) { groups->Ask(client, asks.UniqueId); });
  realm.On<net::InviteToParty>([groups](Client& client, const net::InviteToParty& asks) {
    groups->Ask(client, asks.UniqueId);
  });
  realm.On<net::LeaveParty>(
      [groups](Client& client, const net::LeaveParty&) { groups->Leave(client); });
  // Only the leader may expel, and only from his own party, which comparing the two pointers
  // proves. Member ids are the players' unique ids, as Tell sends them. A leader who names himself
  // simply leaves.
  realm.On<net::ExpelFromParty>([groups](Client& client, const net::ExpelFromParty& wish) {
    const Party* party = groups->PartyOf(client.UniqueId());
    Client* member = groups->Find(wish.MemberId);
    if (party && member && party->front() == client.UniqueId() &&
        groups->PartyOf(wish.MemberId) == party)
      return groups->Leave(*member);
    client.Send(net::RequestRefused{0x7063, 1, 1});
  });
  realm.On<net::AskExchange>([groups](Client& client, const net::AskExchange& asks) {
    groups->AskExchange(client, asks.UniqueId);
  });
  // Groups stores no open exchange, so there is nothing to undo here.
  realm.On<net::CancelExchange>([](Client&, const net::CancelExchange&) {});
  realm.On<net::AnswerInvitation>([groups](Client& client, const net::AnswerInvitation& answer) {
    groups->Hear(client, answer);
  });

  realm.On<net::AskFriend>([&realm](Client& client, const net::AskFriend& asks) {
    Client* other = realm.FindPlayer(asks.Name);
    if (!other || other == &client) return client.Send(net::FriendRequestResult{});
    other->Send(net::FriendRequested{client.UniqueId(), 0, client.Character->State.Name});
  });
  // Nothing was stored when the friend was asked: the request carried the asker's unique id, and
  // RequestId is looked up as such an id. If he has left, the answer is dropped.
  realm.On<net::AnswerFriend>([groups](Client&, const net::AnswerFriend& answer) {
    if (Client* asker = groups->Find(answer.RequestId))
      asker->Send(net::FriendRequestResult{answer.Accepts
                                               ? net::FriendRequestResult::Answer::Accepted
                                               : net::FriendRequestResult::Answer::Refused});
  });
}

}  // namespace sample
