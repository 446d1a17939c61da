/*
 * Keeps the parties of the realm in all_; a character is in one at most. Ask puts a question
 * through Invitations, Hear gets the answer, and Join forms a party or adds to one. Leave and
 * Expel both end in Remove, which passes the lead on where needed or dissolves what is left. While
 * a party lasts, Settle copies each change of members or leader into the members' own states, and
 * Changed tells the listeners. Refresh runs when Health reports somebody and once a second, and
 * sends the others just what differs from what they were told last.
 */
#include "realm/groups/parties.h"

#include <algorithm>

#include "net/records/guild.h"
#include "net/records/messages.h"
#include "realm/life/health.h"
#include "realm/realm.h"
#include "realm/world/outfits.h"
#include "realm/world/stand_ins.h"
#include "rules/parties.h"

namespace realm {
namespace {

using net::PartyInfo;
using net::PartyMember;

constexpr std::uint8_t Messages = 2;  // the category of refusals

// Nobody alive has nothing left.
std::uint8_t Tenths(std::uint32_t now, std::uint32_t most) {
  // Rounded up, so 1 of 250 still shows a tenth: (10 + 249) / 250 = 1, while 0 gives 0. Full is 64
  // bits wide, which keeps now * Full from overflowing. More than the most is cut to 10, and a
  // most of 0 counts as full.
  constexpr std::uint64_t Full = 10;
  return most == 0 ? Full
                   : static_cast<std::uint8_t>(std::min(Full, (now * Full + most - 1) / most));
}

std::uint16_t CodeOf(Invitations::Reply reply) {
  return reply == Invitations::Reply::No ? net::AnswerInvitation::Refused
                                         : net::AnswerInvitation::NoAnswer;
}

}  // namespace

Parties::Parties(Realm& realm) : realm_(realm) {
  realm.Keep(realm.Use<Health>().Felt.Subscribe([this](const Entity* one) {
    if (one->Character) Refresh(*one->Character);
  }));
  // Where they walk; and whatever else becomes of them.
  realm.Clock.Every(std::chrono::seconds(1), [this] {
    for (const PartyInfo& party : all_)
      for (const PracticeCharacter* member : MembersOf(party)) Refresh(*member);
    return true;
  });
  realm.Keep(realm.Joined.Subscribe([this](Client& client) { Return(*client.Character); }));
  realm.Keep(realm.Away.Subscribe([this](PracticeCharacter& one, bool lost) {
    // KeepPlaceOf takes it for granted that he is in a party, so those without one stop here.
    if (!Of(one)) return;
    lost ? KeepPlaceOf(one) : Leave(one);
  }));
}

// The pointer stays good while other parties form or part, because all_ is a list; it ends with
// its own party, in Dissolve.
Parties::Party* Parties::Find(std::uint32_t member) {
  const auto found = std::ranges::find_if(all_, [member](const PartyInfo& party) {
    return std::ranges::count(party.Members, member, &PartyMember::MemberId) > 0;
  });
  return found == all_.end() ? nullptr : &*found;
}

const PartyInfo* Parties::Of(const PracticeCharacter& one) const {
  return const_cast<Parties*>(this)->Find(one.Number);
}

int Parties::NumberOf(const PracticeCharacter& one) {
  const Party* party = Find(one.Number);
  return party ? party->Number : 0;
}

bool Parties::StillAsks(const PracticeCharacter& host, const PracticeCharacter& guest, int party,
                        std::uint8_t kind) {
  if (Of(guest)) return false;
  const Party* now = Find(host.Number);
  // Asked into a party that exists, he can come as long as the host is in that same one, whoever
  // leads it by now.
  if (party != 0) return now && now->Number == party;
  // Asked to form one, the question outlives the forming: a host who asked two people and got a
  // yes from the first now leads a party of that kind, and the second can still join it.
  return !now || (now->LeaderId == host.Number && now->Kind == kind);
}

// Somebody in a party is together with himself too; whoever minds that has to check for it, as
// Expel does.
bool Parties::AreTogether(const PracticeCharacter& one, const PracticeCharacter& other) const {
  const PartyInfo* party = Of(one);
  return party && party == Of(other);
}

std::vector<PracticeCharacter*> Parties::MembersOf(const PartyInfo& party) const {
  std::vector<PracticeCharacter*> members;
  // Members whose character can't be found are skipped, so this may be shorter than party.Members.
  for (const PartyMember& member : party.Members)
    if (PracticeCharacter* one = realm_.Characters.Find(member.MemberId)) members.push_back(one);
  return members;
}

PartyMember Parties::Describe(const PracticeCharacter& one) const {
  const net::OwnCharacterState& state = one.State;
  // Without a body, his stored state says whether he is dead and where he was.
  return {.MemberId = one.Number,
          .UniqueId = state.UniqueId,
          .RefId = state.RefObjId,
          .Name = state.Name,
          .GuildName = state.Guild->Name,
          .Level = state.Level,
          .Hp = Tenths(state.Hp, state.MaxHp),
          .Mp = Tenths(state.Mp, state.MaxMp),
          .Dead = one.Body ? !one.Body->Alive() : state.LifeState == 2,
          .Position = one.Body ? net::PlaceF(one.Body->Walk.At(realm_.Now())) : state.Position,
          .WorldId = state.WorldId};
}

void Parties::TellOthers(const PartyInfo& party, std::uint32_t about,
                         const net::PartyMemberChanged& change) const {
  // PassOn gives 0 as `about`, so that the new leader hears of it like the others.
  for (const PracticeCharacter* member : MembersOf(party))
    if (member->Number != about) member->Send(change);
}

void Parties::Notify(const PartyInfo& party, std::string_view key, const std::string& name) const {
  for (const PracticeCharacter* member : MembersOf(party))
    member->Send(net::PartyNotice{std::string(key), name});
}

// The rules get no more than a character's State, so after a change of members or leader this has
// to run before they are asked again. Each member gets the same copy but for OwnMemberId, which is
// therefore set after the copying.
void Parties::Settle(const PartyInfo& party) const {
  for (PracticeCharacter* member : MembersOf(party)) {
    *member->State.Party = party;
    member->State.Party->OwnMemberId = member->Number;
  }
}

void Parties::Refresh(const PracticeCharacter& one) {
  constexpr float Step = 5;  // less nobody sees on a map
  PartyInfo* party = Find(one.Number);
  if (!party || (!one.Player && !one.Body)) return;  // his line is lost
  PartyMember& told = *std::ranges::find(party->Members, one.Number, &PartyMember::MemberId);
  PartyMember now = Describe(one);
  // Each message carries the whole of `now`; `what` says which part of it is news.
  const auto tell = [&](Change what) { TellOthers(*party, one.Number, {what, now}); };
  if (now.Hp != told.Hp || now.Mp != told.Mp || now.Dead != told.Dead) tell(Change::Gauges);
  const bool whole = now.GuildName != told.GuildName;
  if (whole) tell(Change::Whole);
  if (now.Level != told.Level) tell(Change::Level);
  // Small steps have to add up. Somebody who walks 3 and then 3 more is compared with the place
  // told before both, and the second time 6 is over Step. Were the new place kept after each small
  // step, a slow walker would seem to stand still. A Whole message has already told the place, so
  // then it is kept.
  if (now.Position.Region != told.Position.Region || now.WorldId != told.WorldId ||
      Distance(now.Position, told.Position) > Step)
    tell(Change::Place);
  else if (!whole)
    now.Position = told.Position;
  told = std::move(now);
}

void Parties::Ask(PracticeCharacter& asker, std::uint32_t uniqueId, std::uint8_t kind) {
  const auto refuse = [&asker](std::uint16_t code) {
    asker.Send(net::PartyRequestAnswer{net::Result::Refused(code)});
  };
  const Entity* asked = realm_.Entities.Find(uniqueId);
  if (!asked || !asked->Character || asked->Character == &asker) return refuse(net::NobodyToInvite);
  if (const std::uint16_t code = rules::WhyNoInvitation(asker.State)) return refuse(code);
  if (Of(*asked->Character)) return refuse(net::InAnotherParty);
  const PartyInfo* party = Of(asker);
  // A party that exists is offered with its own kind, and `kind` counts only where a new one would
  // be formed. The party's number is taken now, so that StillAsks can tell it from another one
  // that the host may be in later.
  realm_.Use<Invitations>().Ask(
      asker, *asked->Character, {.PartyKind = party ? party->Kind : kind, .AcademyName = {}},
      [this, kind](PracticeCharacter& host, PracticeCharacter& guest, Invitations::Reply reply) {
        Hear(host, guest, reply, kind);
      },
      [this, number = NumberOf(asker), kind](const auto& host, const auto& guest) {
        return StillAsks(host, guest, number, kind);
      });
}

void Parties::Hear(PracticeCharacter& asker, PracticeCharacter& asked, Invitations::Reply reply,
                   std::uint8_t kind) {
  using enum Invitations::Reply;
  if (reply == None) return asker.Send(net::PartyInviteFailed{CodeOf(reply)});
  if (reply == Over && AreTogether(asker, asked)) return;  // they have asked each other
  // An Over that gets here has two readings: the guest has found another party, or the host's
  // offer no longer holds.
  const std::uint16_t code = reply == Yes  ? Join(asker, asked, kind)
                             : reply == No ? CodeOf(reply)
                             : Of(asked)   ? std::uint16_t{net::InAnotherParty}
                                           : net::AnswerInvitation::Over;
  asker.Send(net::PartyRequestAnswer{code == 0 ? net::Result() : net::Result::Refused(code)});
  // He may have agreed, and would wait for it.
  if (code != 0 && reply != No && !(reply == Over && Of(asked)))
    asked.Send(net::PartyRequestAnswer{net::Result::Refused(code)});
}

// Much may have changed since he was asked.
std::uint16_t Parties::Join(PracticeCharacter& host, PracticeCharacter& guest, std::uint8_t kind) {
  // Both refusals come before anything is changed, so a code other than 0 leaves the parties as
  // they were.
  if (Of(guest)) return net::InAnotherParty;
  if (const std::uint16_t code = rules::WhyNoInvitation(host.State)) return code;
  PartyInfo* party = Find(host.Number);
  const bool isNew = party == nullptr;
  if (isNew) {
    Party& formed = all_.emplace_back();
    formed.Number = ++last_;
    party = &formed;
    party->InParty = true;
    party->LeaderId = host.Number;
    party->Kind = kind;
    // Asked of the party itself, so its kind has to be set first.
    party->MaxMembers = static_cast<std::uint8_t>(rules::MostMembers(*party));
    // The host comes first: Members stays in the order of joining, and PassOn goes by that.
    party->Members.push_back(Describe(host));
  }
  party->Members.push_back(Describe(guest));
  // Before the messages below, which are made from the members' own copies.
  Settle(*party);
  guest.Send(net::PartyReceived{*guest.State.Party});
  if (isNew)
    host.Send(net::PartyReceived{*host.State.Party});
  else
    TellOthers(*party, guest.Number, {Change::Whole, party->Members.back()});
  Notify(*party, "TVM_PARTY_JOINED", guest.State.Name);
  Changed.Raise(party, party->LeaderId);
  return 0;
}

void Parties::Leave(PracticeCharacter& member) {
  Remove(member, false);
}

std::uint16_t Parties::Expel(PracticeCharacter& leader, std::uint32_t number) {
  PracticeCharacter* member = realm_.Characters.Find(number);
  if (!rules::IsOwnPartyLeader(leader.State)) return net::NotTheLeader;
  // Nobody expels himself; for that there is Leave.
  if (!member || member == &leader || !AreTogether(leader, *member)) return net::NobodyToInvite;
  Remove(*member, true);
  return 0;
}

void Parties::Remove(PracticeCharacter& member, bool expelled) {
  PartyInfo* party = Find(member.Number);
  if (!party) return;
  // Remembered now, because PassOn may change it and the listeners of Changed want to know who led
  // before.
  const std::uint32_t led = party->LeaderId;
  const auto isHe = [&](const PartyMember& one) { return one.MemberId == member.Number; };
  // He is struck off first, so that Notify reaches just those who stay; he gets words of his own.
  std::erase_if(party->Members, isHe);
  *member.State.Party = {};
  member.Send(net::PartyReceived());
  const std::string& name = member.State.Name;
  member.Send(net::PartyNotice{expelled ? "TVM_PARTY_YOU_EXPELLED" : "TVM_PARTY_YOU_LEFT", name});
  Notify(*party, expelled ? "TVM_PARTY_EXPELLED" : "TVM_PARTY_LEFT", name);
  // One alone is no party: when one of two goes, the other is freed as well. Changed is raised
  // first, as Dissolve destroys the party that the listeners are given.
  if (party->Members.size() < 2) {
    Changed.Raise(party, led);
    return Dissolve(*party);
  }
  TellOthers(*party, member.Number,
             {expelled ? Change::Expelled : Change::Left, {.MemberId = member.Number}});
  // Ahead of Settle, so that the copies name the new leader.
  if (party->LeaderId == member.Number) PassOn(*party);
  Settle(*party);
  Changed.Raise(party, led);
}

// To whoever came first of those who are there.
void Parties::PassOn(PartyInfo& party) {
  // KeepPlaceOf has emptied the place of those whose line is lost, so they are passed over. If
  // that goes for everybody, the first in the list leads all the same. There must be a member
  // left; Remove sees to that.
  const auto here = [](const PartyMember& one) { return one.Position.Region != 0; };
  auto next = std::ranges::find_if(party.Members, here);
  if (next == party.Members.end()) next = party.Members.begin();
  party.LeaderId = next->MemberId;
  TellOthers(party, 0, {Change::Leads, {.MemberId = next->MemberId}});
  Notify(party, "TVM_PARTY_LEADS", next->Name);
}

void Parties::Dissolve(PartyInfo& party) {
  // While they are still members, or it would reach nobody.
  Notify(party, "TVM_PARTY_DISSOLVED", {});
  for (PracticeCharacter* last : MembersOf(party)) {
    *last->State.Party = {};
    last->Send(net::PartyReceived());
  }
  // By address, since `party` is the very element in the list. The reference is dead after this,
  // so nothing may use it later.
  all_.remove_if([&party](const Party& one) { return &one == &party; });
}

void Parties::KeepPlaceOf(PracticeCharacter& lost) {
  struct Losses {
    int Count = 0;
  };
  PartyInfo& party = *Find(lost.Number);
  PartyMember& told = *std::ranges::find(party.Members, lost.Number, &PartyMember::MemberId);
  // An empty place marks him as away, for PassOn too. Refresh leaves it so while he has neither a
  // player nor a body.
  told.Position = {};
  TellOthers(party, lost.Number, {Change::Place, told});
  // Each loss has its own count, so an old timer can't cut a later minute short. Lost at second 0
  // as 1, back at 20 and lost again at 50 as 2: the timer at 60 finds 2 and does nothing, and the
  // one at 110 lets him go.
  realm_.Clock.After(KeepsPlace,
                     [this, number = lost.Number, loss = ++lost.Kept.Of<Losses>().Count] {
                       PracticeCharacter* one = realm_.Characters.Find(number);
                       if (one && !one->Player && one->Kept.Of<Losses>().Count == loss) Leave(*one);
                     });
}

void Parties::Return(PracticeCharacter& one) {
  PartyInfo* party = Find(one.Number);
  // His place may have gone while he was away, so what his state still says of a party is emptied.
  if (!party) {
    *one.State.Party = {};
    return;
  }
  PartyMember& told = *std::ranges::find(party->Members, one.Number, &PartyMember::MemberId);
  // The record is renewed before Settle copies it; this also ends the empty place that KeepPlaceOf
  // left.
  told = Describe(one);
  Settle(*party);
  one.Send(net::PartyReceived{*one.State.Party});
  TellOthers(*party, one.Number, {Change::Whole, told});
}

// Never empty. In a party that shares experience it is those alive and near the beaten one, and
// `by` is among them only if that holds for him too. If it holds for none, or nothing is shared,
// `by` stands there alone, wherever he is.
std::vector<Entity*> Parties::LearnersOf(Entity& by, const Entity& beaten) {
  const PartyInfo* party = by.Character ? Of(*by.Character) : nullptr;
  std::vector<Entity*> learners;
  if (party && (party->Kind & net::SharesExperience) != 0)
    for (const PracticeCharacter* member : MembersOf(*party))
      if (member->Body && member->Body->Alive() &&
          Distance(member->Body->Walk.PointAt(realm_.Now()), beaten.Walk.PointAt(realm_.Now())) <
              Entities::SeenWithin)
        learners.push_back(member->Body);
  if (learners.empty()) learners.push_back(&by);
  return learners;
}

void AddParties(Realm& realm) {
  auto& parties = realm.Use<Parties>();
  realm.On<net::FormParty>([&parties](Client& client, const net::FormParty& asks) {
    parties.Ask(*client.Character, asks.UniqueId, asks.Kind);
  });
  // No kind comes with this wish. Ask puts the party's own in its place if the asker has one, and
  // otherwise the two would form one of kind 0.
  realm.On<net::InviteToParty>([&parties](Client& client, const net::InviteToParty& asks) {
    parties.Ask(*client.Character, asks.UniqueId, 0);
  });
  realm.On<net::LeaveParty>(
      [&parties](Client& client, const net::LeaveParty&) { parties.Leave(*client.Character); });
  realm.On<net::ExpelFromParty>([&parties](Client& client, const net::ExpelFromParty& wish) {
    constexpr std::uint16_t Request = 0x7063;
    if (const std::uint16_t code = parties.Expel(*client.Character, wish.MemberId))
      client.Send(net::RequestRefused{Request, Messages, code});
  });
  // "!as Isolde party Corvin": she asks him; "!as Isolde party expel Corvin", "party leave".
  realm.OnDeed("party", [&](Entity& one, const Order& order) {
    if (order.Words.empty()) return;
    if (order.Words[0] == "leave") return parties.Leave(*one.Character);
    // The name is the last word in both forms, with "expel" before it or without.
    const PracticeCharacter* other = realm.Characters.Find(order.Words.back());
    if (!other) return;
    if (order.Words[0] == "expel")
      parties.Expel(*one.Character, other->Number);
    else
      parties.Ask(*one.Character, other->State.UniqueId,
                  net::SharesExperience | net::SharesItems | net::AnyoneInvites);
  });
  // "!mate 300 400": somebody made up stands there, so far to the east and north, and is in the own
  // party.
  realm.OnOrder("mate", [&](Client& client, const Order& order) {
    net::SpawnRecord shown = MadeUpPlayer("Isolde");
    shown.Position = realm.Ground.OnGround(
        Aside(client.Body->Walk.At(realm.Now()), order.Measure(0), order.Measure(1)));
    auto& people = realm.Use<StandIns>();
    // The one from an earlier order goes first, so that there is one of that name at a time.
    // Nobody is asked here: Join is called directly.
    if (PracticeCharacter* there = people.Find(shown.Name)) people.Go(*there);
    parties.Join(*client.Character, people.Come(shown), net::SharesExperience);
  });
}

}  // namespace realm
