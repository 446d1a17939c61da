/*
 * Lets two players agree to a duel, marks them with capes and decides who may strike whom
 * meanwhile. Challenge asks through Invitations, Hear takes the answer, and Begin writes a Side
 * for each into sides_, which IsFighting and RefusalOfBlow read. A death, a departure or a common
 * party leads to End, which gives both their capes back and turns the entries into a truce.
 * Entries stay in sides_ afterwards, so having one doesn't mean fighting: an unset Truce does.
 */
#include "net/guard/duels.h"

#include <algorithm>
#include <array>
#include <utility>

#include "net/records/messages.h"
#include "realm/fights/fights.h"
#include "realm/groups/changes.h"
#include "realm/groups/duels.h"
#include "realm/groups/parties.h"
#include "realm/life/health.h"
#include "realm/realm.h"

namespace realm {
namespace {

constexpr std::uint16_t NotNow = 0x30F4, OthersFight = 0x30F5, Declined = 0x30F6,
                        Unanswered = 0x30F7;
constexpr std::int32_t GiftSilk = 2, MostSilk = 10'000;
// A Side with this value is still fighting; End replaces it with a real time.
constexpr Time NotOver{};

void Refuse(const PracticeCharacter& one, std::uint16_t code) {
  one.Send(net::CodedMessage{Fights::SkillMessages, code});
}

}  // namespace

Duels::Duels(Realm& realm) : realm_(realm) {
  realm.Keep(realm.Use<Health>().Died.Subscribe([this](Entity* one, Entity*) {
    if (one->Character) End(*one->Character, true);
  }));
  realm.Keep(realm.Left.Subscribe([this](Client& client) { End(*client.Character, false); }));
  realm.Keep(realm.Away.Subscribe([this](PracticeCharacter& one, bool) { End(one, false); }));
  // Nobody fights his own party.
  realm.Keep(realm.Use<Parties>().Changed.Subscribe([this](const net::PartyInfo* party, auto) {
    for (const net::PartyMember& member : party->Members) {
      const PracticeCharacter* one = realm_.Characters.Find(member.MemberId);
      // IsFighting comes first, so that sides_[] finds an entry and makes no empty one. Ending one
      // side ends the opponent's too, and his own turn in the loop then does nothing.
      if (one && IsFighting(*one) &&
          std::ranges::count(party->Members, sides_[one->Number].Opponent,
                             &net::PartyMember::MemberId) > 0)
        End(*one, false);
    }
  }));
}

bool Duels::IsFighting(const PracticeCharacter& one) const {
  const auto side = sides_.find(one.Number);
  return side != sides_.end() && side->second.Truce == NotOver;
}

bool Duels::MayBegin(const PracticeCharacter& one, const PracticeCharacter& other) const {
  const auto free = [this](const PracticeCharacter& who) {
    const auto side = sides_.find(who.Number);
    // A truce doesn't stand in the way of a new duel, even with the same opponent.
    return who.Body && who.Body->Alive() && (side == sides_.end() || side->second.Truce != NotOver);
  };
  const Time now = realm_.Now();
  // free comes before Distance, which needs both bodies.
  return &one != &other && free(one) && free(other) &&
         Distance(one.Body->Walk.PointAt(now), other.Body->Walk.PointAt(now)) <
             Entities::SeenWithin &&
         !realm_.Use<Parties>().AreTogether(one, other);
}

void Duels::Challenge(PracticeCharacter& asker, std::string_view name, std::int32_t amount) {
  PracticeCharacter* asked = realm_.Characters.Find(name);
  if (!asked || amount < 1 || amount > MostSilk || !MayBegin(asker, *asked))
    return Refuse(asker, NotNow);
  auto& invitations = realm_.Use<Invitations>();
  if (invitations.AskerOf(*asked, net::InvitationKind::Duel) == &asker) return;  // he asks him now
  invitations.Expect(
      asker, *asked, net::InvitationKind::Duel,
      [this](PracticeCharacter& one, PracticeCharacter& other, Invitations::Reply reply) {
        Hear(one, other, reply);
      },
      [this](const PracticeCharacter& one, const PracticeCharacter& other) {
        return !IsFighting(one) && !IsFighting(other);
      });
  asked->Send(net::BountyChallengeRecord{asker.State.Name, amount,
                                         static_cast<std::uint16_t>(Invitations::Patience.count()),
                                         GiftSilk});
}

void Duels::Hear(PracticeCharacter& asker, PracticeCharacter& asked, Invitations::Reply reply) {
  if (reply == Invitations::Reply::None) return Refuse(asker, Unanswered);
  if (reply == Invitations::Reply::No) return Refuse(asker, Declined);
  // Looked at again, since either may have died, gone off or begun another duel while the answer
  // was awaited. A yes that comes too late falls through to the loop below.
  if (reply == Invitations::Reply::Yes && MayBegin(asker, asked)) return Begin(asker, asked);
  for (const PracticeCharacter* one : {&asker, &asked})
    if (!IsFighting(*one)) Refuse(*one, NotNow);
}

void Duels::Begin(PracticeCharacter& one, PracticeCharacter& other) {
  constexpr std::uint8_t Red = 1, Blue = 3;
  const auto prepare = [this](PracticeCharacter& who, const PracticeCharacter& against,
                              std::uint8_t cape) {
    // The cape must be read before WearCape puts the duel's over it, or End would give back the
    // wrong one. An old truce entry is overwritten here.
    sides_[who.Number] = {against.Number, Changes::CapeOf(*who.Body), NotOver};
    realm_.Use<Changes>().WearCape(*who.Body, cape);
    who.Send(net::SystemText{"TVM_DUEL_BEGUN", against.State.Name});
  };
  prepare(one, other, Red);
  prepare(other, one, Blue);
}

void Duels::End(const PracticeCharacter& loser, bool fallen) {
  constexpr std::chrono::minutes Truce{1};  // longer than a blow is remembered
  // Events call this for those without a duel as well, and for the second of two who was ended
  // with the first; both stop here.
  if (!IsFighting(loser)) return;
  const std::array both{loser.Number, sides_[loser.Number].Opponent};
  const PracticeCharacter* winner = realm_.Characters.Find(both[1]);
  for (const std::uint32_t number : both) {
    Side& his = sides_[number];
    // From here on IsFighting is false for this side; the opponent stays in the entry, as
    // RefusalOfBlow needs him for the truce.
    his.Truce = realm_.Now() + Truce;
    PracticeCharacter* one = realm_.Characters.Find(number);
    if (!one) continue;
    if (one->Body) {
      realm_.Use<Fights>().End(*one->Body);
      realm_.Use<Changes>().WearCape(*one->Body, his.Cape);
    }
    // Set here too, since WearCape is passed by when he has no body.
    one->State.CapeKind = his.Cape;
    one->Send(fallen && winner ? net::SystemText{"TVM_DUEL_WON", winner->State.Name}
                               : net::SystemText{"TVM_DUEL_OVER", {}});
  }
}

std::uint16_t Duels::RefusalOfBlow(const PracticeCharacter& one,
                                   const PracticeCharacter& other) const {
  const auto side = sides_.find(one.Number);
  const bool opponents = side != sides_.end() && side->second.Opponent == other.Number;
  // After a duel that ended at second 100 the two may not strike each other up to and including
  // second 160; after that the answer is 0.
  if (!IsFighting(one) && !IsFighting(other))
    return opponents && realm_.Now() <= side->second.Truce ? Fights::CannotAttackNow : 0;
  // Only opponents reach each other: if the first fights the second, a blow between either of them
  // and a third gets OthersFight.
  return IsFighting(one) && opponents ? 0 : OthersFight;
}

void AddDuels(Realm& realm) {
  auto& duels = realm.Use<Duels>();
  realm.On<net::BountyChallenge>([&duels](Client& client, const net::BountyChallenge& wish) {
    duels.Challenge(*client.Character, wish.Name, wish.Amount);
  });
  realm.On<net::BountyAnswer>([&realm](Client& client, const net::BountyAnswer& answer) {
    realm.Use<Invitations>().Answer(*client.Character, net::InvitationKind::Duel, answer.Accepts);
  });
  realm.Keep(realm.Joined.Subscribe([&realm](Client& client) {
    realm.Grant(client, net::GuardFeature::Duels, 1);
    realm.Grant(client, net::GuardFeature::DuelCurrency, GiftSilk);
    realm.Grant(client, net::GuardFeature::DuelMost, MostSilk);
  }));
  // "!as Isolde duel Corvin 50": she challenges him for so much silk.
  realm.OnDeed("duel", [&duels](Entity& one, const Order& order) {
    if (!order.Words.empty())
      duels.Challenge(*one.Character, order.Words[0], order.Number<std::int32_t>(1, 1));
  });
}

}  // namespace realm
