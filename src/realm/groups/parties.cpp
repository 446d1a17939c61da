#include <algorithm>
#include <map>

#include "net/records/academy.h"
#include "net/records/guild.h"
#include "net/records/party.h"
#include "net/records/world.h"
#include "realm/groups/invitations.h"
#include "realm/realm.h"

// Parties are formed and left; whoever has left the first level behind belongs to an academy.
namespace realm {
namespace {

constexpr std::uint8_t MostMembers = 8;

using Party = std::vector<std::uint32_t>;  // unique ids, the leader first

class Parties {
 public:
  explicit Parties(Realm& realm) : realm_(realm) {}

  Party* Of(std::uint32_t id) {
    const auto found =
        std::ranges::find_if(all_, [id](auto& party) { return std::ranges::count(party, id) > 0; });
    return found == all_.end() ? nullptr : &*found;
  }

  // The members see each other on their maps, however far away.
  void TellPlaces() {
    for (const Party& party : all_)
      for (const std::uint32_t id : party) {
        const Entity* member = realm_.Entities.Find(id);
        if (!member) continue;
        const net::PartyMemberChanged place{
            .What = net::PartyMemberChanged::Change::Place,
            .Member = {.MemberId = id, .Position = net::PlaceF(member->Walk.At(realm_.Now()))}};
        for (const std::uint32_t other : party)
          if (Client* hears = realm_.FindPlayer(other); hears && other != id) hears->Send(place);
      }
  }

  // `kind` is of the party that they would form.
  void Ask(Client& asker, std::uint32_t id, std::uint8_t kind = 0) {
    Client* asked = realm_.Entities.FindPlayer(id);
    const Party* party = Of(asker.UniqueId());
    if (!asked || asked == &asker || Of(id) || (party && party->size() >= MostMembers))
      return asker.Send(net::PartyInviteFailed{net::AnswerInvitation::NoAnswer});
    wished_[asker.UniqueId()] = kind;
    realm_.Use<Invitations>().Ask(*asked, {.AskerId = asker.UniqueId(), .AcademyName = {}});
  }

  void Hear(Client& asker, const Client& asked, const net::AnswerInvitation& answer) {
    if (answer.Code == net::AnswerInvitation::NoAnswer)
      return asker.Send(net::PartyInviteFailed{answer.Code});
    if (!answer.Accepts)
      return asker.Send(
          net::PartyRequestAnswer{net::Result::Refused(net::AnswerInvitation::Refused)});
    asker.Send(net::PartyRequestAnswer{});
    Party* party = Of(asker.UniqueId());
    const std::uint8_t kind = party ? KindOf(*party) : wished_[asker.UniqueId()];
    if (!party) party = &all_.emplace_back(Party{asker.UniqueId()});
    party->push_back(asked.UniqueId());
    Tell(*party, kind);
  }

  void Leave(Client& client) {
    Party* party = Of(client.UniqueId());
    if (!party) {
      if (client.Character->State.Party->InParty) Show(client, {});  // the others were made up
      return;
    }
    const std::uint8_t kind = KindOf(*party);
    std::erase(*party, client.UniqueId());
    Show(client, {});
    if (party->size() > 1) return Tell(*party, kind);
    if (Client* last = realm_.FindPlayer(party->front())) Show(*last, {});
    all_.erase(all_.begin() + (party - all_.data()));
  }

  // Somebody made up, from whoever leads him. False: there is no such one.
  static bool Dismiss(Client& client, std::uint32_t member) {
    net::PartyReceived party{*client.Character->State.Party};
    if (!party.InParty || party.LeaderId != party.OwnMemberId || member == party.OwnMemberId ||
        std::erase_if(party.Members, [&](auto& one) { return one.MemberId == member; }) == 0)
      return false;
    Show(client, party.Members.size() > 1 ? party : net::PartyReceived());
    return true;
  }

 private:
  std::uint8_t KindOf(const Party& party) const {
    const Client* leader = realm_.FindPlayer(party.front());
    return leader ? leader->Character->State.Party->Kind : std::uint8_t{0};
  }
  void Tell(const Party& party, std::uint8_t kind) {
    net::PartyReceived told;
    told.InParty = true;
    told.LeaderId = party.front();
    told.Kind = kind;
    told.MaxMembers = MostMembers;
    for (const std::uint32_t id : party) {
      const Client* member = realm_.FindPlayer(id);
      if (!member) continue;
      const net::OwnCharacterState& state = member->Character->State;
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
      told.OwnMemberId = id;
      if (Client* member = realm_.FindPlayer(id)) Show(*member, told);
    }
  }
  static void Show(Client& member, const net::PartyReceived& party) {
    *member.Character->State.Party = party;
    member.Send(party);
  }

  Realm& realm_;
  std::vector<Party> all_;
  std::map<std::uint32_t, std::uint8_t> wished_;  // by whoever asked
};

void Welcome(Client& client) {
  if (client.Character->State.Level < 2) return;
  net::AcademyReceived academy;
  academy.InAcademy = true;
  academy.AcademyId = 1;
  academy.Guardian = "Tamsin";
  client.Send(academy);
}

}  // namespace

void AddParties(Realm& realm) {
  auto& parties = realm.Use<Parties>();
  realm.Keep(realm.Joined.Subscribe([](Client& client) { Welcome(client); }));
  realm.Keep(realm.Quit.Subscribe([&parties](Client& client) { parties.Leave(client); }));
  realm.Clock.Every(std::chrono::seconds(2), [&parties] {
    parties.TellPlaces();
    return true;
  });
  realm.HearsChannel = [&parties](Client& speaker, Client& other, net::ChatKind kind) {
    const net::OwnCharacterState &own = speaker.Character->State, &his = other.Character->State;
    switch (kind) {
      case net::ChatKind::Party: {
        const Party* party = parties.Of(speaker.UniqueId());
        return party && std::ranges::count(*party, other.UniqueId()) > 0;
      }
      case net::ChatKind::Guild:
        return own.Guild->InGuild && own.Guild->GuildId == his.Guild->GuildId;
      case net::ChatKind::Union:
        return !own.Guild->UnionName.empty() && own.Guild->UnionName == his.Guild->UnionName;
      default:
        return own.Level > 1 && his.Level > 1;
    }
  };

  realm.On<net::FormParty>([&parties](Client& client, const net::FormParty& asks) {
    parties.Ask(client, asks.UniqueId, asks.Kind);
  });
  realm.On<net::InviteToParty>([&parties](Client& client, const net::InviteToParty& asks) {
    parties.Ask(client, asks.UniqueId);
  });
  realm.Use<Invitations>().On(
      net::InvitationKind::Party,
      [&parties](Client& asker, const Client& asked, const net::AnswerInvitation& answer) {
        parties.Hear(asker, asked, answer);
      });
  realm.On<net::LeaveParty>(
      [&parties](Client& client, const net::LeaveParty&) { parties.Leave(client); });
  realm.On<net::ExpelFromParty>([&](Client& client, const net::ExpelFromParty& wish) {
    const Party* party = parties.Of(client.UniqueId());
    Client* member = realm.FindPlayer(wish.MemberId);
    if (party && member && party->front() == client.UniqueId() &&
        parties.Of(wish.MemberId) == party)
      return parties.Leave(*member);
    if (!party && Parties::Dismiss(client, wish.MemberId)) return;
    client.Send(net::RequestRefused{0x7063, 1, 1});
  });
}

}  // namespace realm
