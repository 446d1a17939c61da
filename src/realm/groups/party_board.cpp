/*
 * Runs the board on which leaders look for people. A leader has one listing at most; it holds his
 * terms, and Describe adds what his party is like at the moment. Follow hears of each change in
 * Parties and drops listings or hands them on, so that one listing goes with one party. A wish to
 * join passes from AskToJoin through Invitations to Answer and Hear, and ends in Parties::Join
 * with the leader as host. Register returns its refusals as codes, and the message handlers turn
 * them into the reply that fits.
 */
#include "realm/groups/party_board.h"

#include "net/records/guild.h"
#include "net/records/messages.h"
#include "realm/groups/companies.h"
#include "realm/groups/parties.h"
#include "realm/realm.h"
#include "rules/parties.h"
#include "rules/party_match.h"

namespace realm {
namespace {

using enum net::InvitationKind;

// Kept with the leader, so that Answer can tell a reply to the present request from one to an
// earlier request.
struct LastRequest {
  std::uint32_t Number = 0;  // that he was asked with
};

}  // namespace

PartyBoard::PartyBoard(Realm& realm) : realm_(realm) {
  realm.Keep(realm.Use<Parties>().Changed.Subscribe(
      [this](const net::PartyInfo* party, std::uint32_t ledBefore) { Follow(*party, ledBefore); }));
  // Whose line is lost keeps his place in his party, and so his listing.
  realm.Keep(realm.Away.Subscribe([this](PracticeCharacter& one, bool) {
    const Listing* listing = board_.Of(one.Number);
    if (listing && !realm_.Use<Parties>().Of(one)) Delete(listing->Number);
  }));
  realm.Keep(realm.Joined.Subscribe([this](Client& client) {
    // Whoever comes back to a listing that still stands is told of it as if he had just made it.
    if (const Listing* listing = board_.Of(client.Character->Number))
      client.Send(net::MatchRegistered{{}, listing->Number, listing->Says});
  }));
}

net::PartyMatchEntry PartyBoard::Describe(const Listing& listing) const {
  const PracticeCharacter& leader = *realm_.Characters.Find(listing.Leader);
  const net::PartyInfo* party = realm_.Use<Parties>().Of(leader);
  // Stands in for the party of a leader who has none yet: the kind comes from his terms, and he
  // counts as its single member. Once there is a party, its own kind is shown, whatever the terms
  // say.
  const net::PartyInfo alone{.Kind = listing.Says.PartyKind, .Members = {}};
  const net::PartyInfo& group = party ? *party : alone;
  return {.Number = listing.Number,
          .LeaderId = leader.State.UniqueId,
          .LeaderName = leader.State.Name,
          .Title = listing.Says.Title,
          .Purpose = listing.Says.Purpose,
          .PartyKind = group.Kind,
          .Members = static_cast<std::uint8_t>(party ? party->Members.size() : 1),
          .MaxMembers = static_cast<std::uint8_t>(rules::MostMembers(group)),
          .MinLevel = listing.Says.MinLevel,
          .MaxLevel = listing.Says.MaxLevel};
}

net::MatchPageReceived PartyBoard::Page(std::uint8_t page) const {
  net::MatchPageReceived told;
  told.Pages = board_.Pages();
  // Pages count from 0, and one past the end becomes the last: of 3 pages, a wish for page 7 gets
  // page 2.
  told.Page = std::min<std::uint8_t>(page, told.Pages - 1);
  for (const Listing& listing : board_.Page(told.Page)) told.Listings.push_back(Describe(listing));
  return told;
}

// Serves new listings and changed ones alike. Whoever has a listing keeps its number and gets new
// terms; otherwise one is added. Success is told from here, while a refusal is only returned,
// since the two requests answer it with different messages.
std::uint16_t PartyBoard::Register(PracticeCharacter& leader, const net::MatchTerms& terms) {
  if (const std::uint16_t code = rules::WhyNoListing(leader.State, terms)) return code;
  if (Listing* listing = board_.Of(leader.Number)) {
    listing->Says = terms;
    leader.Send(net::MatchModified{{{}, listing->Number, terms}});
  } else {
    leader.Send(net::MatchRegistered{{}, board_.Add(leader.Number, terms).Number, terms});
  }
  return 0;
}

void PartyBoard::Delete(std::uint32_t number) {
  board_.Remove(number);
  // Everybody hears of it, as anybody may have the page open.
  realm_.Announce(net::MatchDeleted{{}, number});
}

void PartyBoard::Follow(const net::PartyInfo& party, std::uint32_t ledBefore) {
  const bool parts = party.Members.size() < 2;
  // Somebody who had a listing of his own and then joined another's party loses it here. Only the
  // one who led before is spared, as his is dealt with below.
  for (const net::PartyMember& member : party.Members)
    if (const Listing* other = board_.Of(member.MemberId); other && member.MemberId != ledBefore)
      Delete(other->Number);  // from before he came along
  Listing* listing = board_.Of(ledBefore);
  if (!listing) return;
  if (parts) return Delete(listing->Number);
  PracticeCharacter* leader = realm_.Characters.Find(party.LeaderId);
  if (party.LeaderId != ledBefore) {
    // Copied, because Delete destroys the listing they are in. The new leader's listing gets a new
    // number, so clients see the old one go.
    const net::MatchTerms terms = listing->Says;
    Delete(listing->Number);
    leader->Send(net::MatchRegistered{{}, board_.Add(leader->Number, terms).Number, terms});
  } else if (!leader->Player && party.Members.size() >= rules::MostMembers(party)) {
    Delete(listing->Number);  // as his client would
  }
}

void PartyBoard::AskToJoin(PracticeCharacter& asker, std::uint32_t number) {
  constexpr std::uint8_t Refused = 2;
  const auto refuse = [&](std::uint16_t code) { asker.Send(net::MatchJoinAnswer{Refused, code}); };
  const Listing* listing = board_.Find(number);
  // A listing may have ended since the page was sent, and nobody joins his own.
  if (!listing || listing->Leader == asker.Number) return refuse(net::ListingEnded);
  if (const std::uint16_t code = rules::WhyNoMatch(asker.State, Describe(*listing)))
    return refuse(code);
  auto& invitations = realm_.Use<Invitations>();
  PracticeCharacter& leader = *realm_.Characters.Find(listing->Leader);
  // A newer question of this kind would end the one the leader is still thinking about, so the
  // second asker is turned away instead.
  if (invitations.IsAsked(leader, Match)) return refuse(net::LeaderIsAsked);
  // Only after the checks above: a wish that is refused leaves his earlier one standing.
  invitations.CallOff(asker, Match);  // one at a time
  leader.Kept.Of<LastRequest>().Number = ++lastRequest_;
  leader.Send(net::PartyMatchJoinRequest{.RequestId = lastRequest_,
                                         .Number = number,
                                         .AskerId = asker.State.UniqueId,
                                         .RefId = asker.State.RefObjId,
                                         .Name = asker.State.Name,
                                         .GuildName = asker.State.Guild->Name,
                                         .Level = asker.State.Level});
  // The kind is copied now, since the listing may be gone when the answer comes. The question
  // stands as long as the listing does and the asker has no party.
  invitations.Expect(
      asker, leader, Match,
      [this, kind = listing->Says.PartyKind](PracticeCharacter& one, PracticeCharacter& other,
                                             Invitations::Reply reply) {
        Hear(one, other, reply, kind);
      },
      [this, number](const PracticeCharacter& one, const auto&) {
        return board_.Find(number) && !realm_.Use<realm::Parties>().Of(one);
      });
}

void PartyBoard::Answer(PracticeCharacter& leader, const net::AnswerMatchJoin& answer) {
  // A late answer must not count for somebody else. If request 7 has run out and 8 is waiting, a
  // yes to 7 is dropped here; otherwise it would let in the asker of 8.
  if (answer.RequestId == leader.Kept.Of<LastRequest>().Number)
    realm_.Use<Invitations>().Answer(leader, Match, answer.Accepts);
}

void PartyBoard::Hear(PracticeCharacter& asker, PracticeCharacter& leader, Invitations::Reply reply,
                      std::uint8_t kind) {
  using enum Invitations::Reply;
  // This Parties hides the class of that name, hence realm::Parties below.
  constexpr std::uint8_t Done = 1, Refused = 2, Parties = 2;
  constexpr std::uint16_t Request = 0x306E;
  // Silence and a no go out as Done, with the reason as the code; Refused is for a joining that
  // couldn't come about.
  if (reply == None) return asker.Send(net::MatchJoinAnswer{Done, net::MatchJoinAnswer::NoAnswer});
  if (reply == No) return asker.Send(net::MatchJoinAnswer{Done, net::AnswerInvitation::Refused});
  auto& parties = realm_.Use<realm::Parties>();
  // Much may have changed since he asked, and he may have come along otherwise.
  const std::uint16_t code = reply == Yes ? parties.Join(leader, asker, kind)
                             : parties.AreTogether(leader, asker) ? std::uint16_t{0}
                             : parties.Of(asker) ? std::uint16_t{net::InAnotherParty}
                                                 : std::uint16_t{net::ListingEnded};
  // An Over counts as success if the two are in one party by now, for he has what he asked for.
  asker.Send(code == 0 ? net::MatchJoinAnswer() : net::MatchJoinAnswer{Refused, code});
  // The leader is told as well, for he may have said yes, or still have the question before him.
  if (code != 0) leader.Send(net::RequestRefused{Request, Parties, code});
}

void AddPartyBoard(Realm& realm) {
  auto& board = realm.Use<PartyBoard>();
  realm.On<net::AskMatchPage>([&realm, &board](Client& client, const net::AskMatchPage& wish) {
    realm.Use<Companies>().Come();
    client.Send(board.Page(wish.Page));
  });
  realm.On<net::RegisterMatch>([&board](Client& client, const net::RegisterMatch& wish) {
    if (const std::uint16_t code = board.Register(*client.Character, wish))
      client.Send(net::MatchRegistered{net::Result::Refused(code)});
  });
  realm.On<net::ModifyMatch>([&board](Client& client, const net::ModifyMatch& wish) {
    const auto* own = board.Of(*client.Character);
    // The number has to be that of his own listing, so nobody changes another's, nor one of his
    // that has been replaced since. Register answers a success itself.
    const std::uint16_t code = own && own->Number == wish.Number
                                   ? board.Register(*client.Character, wish.Terms)
                                   : net::ListingEnded;
    if (code != 0) client.Send(net::MatchModified{{net::Result::Refused(code)}});
  });
  realm.On<net::DeleteMatch>([&board](Client& client, const net::DeleteMatch& wish) {
    const auto* own = board.Of(*client.Character);
    // No reply of its own is needed here: the announcement in Delete reaches him with the others.
    if (own && own->Number == wish.Number) return board.Delete(wish.Number);
    client.Send(net::MatchDeleted{net::Result::Refused(net::ListingEnded)});
  });
  realm.On<net::JoinMatch>([&board](Client& client, const net::JoinMatch& wish) {
    board.AskToJoin(*client.Character, wish.Number);
  });
  realm.On<net::AnswerMatchJoin>([&board](Client& client, const net::AnswerMatchJoin& answer) {
    board.Answer(*client.Character, answer);
  });
  // "!as Isolde list Slow hunting by the river": she looks for people; "!as Isolde list" no more.
  // "!as Isolde joins Corvin": she asks whether he takes her along.
  realm.OnDeed("list", [&board](Entity& one, const Order& order) {
    // With a text the listing is made or changed, as Register decides; without one it is taken
    // down, if there is any.
    const auto* own = board.Of(*one.Character);
    if (!order.Text.empty())
      board.Register(*one.Character,
                     {.PartyKind = net::SharesExperience, .Title = std::string(order.Text)});
    else if (own)
      board.Delete(own->Number);
  });
  realm.OnDeed("joins", [&realm, &board](Entity& one, const Order& order) {
    const PracticeCharacter* leader = realm.Characters.Find(order.Text);
    if (const auto* listing = leader ? board.Of(*leader) : nullptr)
      board.AskToJoin(*one.Character, listing->Number);
  });
}

}  // namespace realm
