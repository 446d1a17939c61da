/*
 * Lets a player offer somebody the place where he stands, and keeps these offers in one queue.
 * Share checks the wish, files an offer and tells both sides; PlaceOf reads an offer without using
 * it up, and Use takes it away. Offers also go when their sender is away, and old ones are swept
 * out at the next Share. As that sweep comes late, PlaceOf checks the age itself.
 */
#include "realm/groups/shared_locations.h"

#include <algorithm>

#include "net/records/friends.h"
#include "realm/groups/parties.h"
#include "realm/realm.h"
#include "world/terrain/region_place.h"

namespace realm {
namespace {

using net::ShareLocationRefusal;
// Pause must stay shorter than Lasts: the sweep in Share would otherwise drop offers that the
// check for haste still needs.
constexpr std::chrono::seconds Lasts{120}, Pause{3};

// The same region or the next one will do. Offers are not made in dungeons, so a sender who has
// since entered one is no longer near.
bool AreNear(const net::Place& one, const net::Place& other) {
  return one.InDungeon() == other.InDungeon() &&
         world::RegionPlace::Of(one.Region).DistanceTo(world::RegionPlace::Of(other.Region)) <= 1;
}

}  // namespace

SharedLocations::SharedLocations(Realm& realm) : realm_(realm) {
  realm.Keep(realm.Away.Subscribe([this](PracticeCharacter& one, bool) {
    // The test also sends the news; erase_if runs it once for each offer, so each receiver hears
    // of each offer once.
    std::erase_if(offers_, [&](const Offer& offer) {
      if (offer.From != one.Number) return false;
      End(offer, net::ShareLocationGone::Why::Left);
      return true;
    });
  }));
}

// Only tells the receiver, if he can be found; taking the offer out is up to the caller.
void SharedLocations::End(const Offer& offer, net::ShareLocationGone::Why reason) const {
  if (const PracticeCharacter* told = realm_.Characters.Find(offer.To))
    told->Send(net::ShareLocationGone{offer.Id, reason});
}

// The order matters: other may be null until the second check has passed. The sharer himself must
// have a body.
std::uint16_t SharedLocations::RefusalOf(const PracticeCharacter& one,
                                         const PracticeCharacter* other) const {
  if (other == &one) return ShareLocationRefusal::Oneself;
  if (!other || !(other->Player || other->Body)) return ShareLocationRefusal::Offline;
  if (!one.State.Friends->Find(other->Number) && !realm_.Use<Parties>().AreTogether(one, *other))
    return ShareLocationRefusal::NoFriend;
  if (!one.Body->Alive()) return ShareLocationRefusal::Dead;
  if (one.Body->Walk.At(realm_.Now()).InDungeon()) return ShareLocationRefusal::Dungeon;
  // Counts for the sender, whomever he told: after an offer at second 10, the next to anybody is
  // refused until second 13.
  const bool again = std::ranges::any_of(offers_, [&](const Offer& offer) {
    return offer.From == one.Number && realm_.Now() < offer.Since + Pause;
  });
  return again ? ShareLocationRefusal::TooFast : 0;
}

void SharedLocations::Share(PracticeCharacter& one, std::string_view name) {
  std::erase_if(offers_,
                [this](const Offer& offer) { return realm_.Now() >= offer.Since + Lasts; });
  const PracticeCharacter* other = realm_.Characters.Find(name);
  // The name goes back as it was asked, since there may be nobody of that name.
  if (const std::uint16_t code = RefusalOf(one, other))
    return one.Send(ShareLocationRefusal{.Code = code, .Detail = std::string(name)});
  const Offer& offer = offers_.emplace_back(++last_, one.Number, other->Number,
                                            one.Body->Walk.At(realm_.Now()), realm_.Now());
  constexpr auto Seconds = static_cast<std::int32_t>(Lasts.count());
  other->Send(net::ShareLocationOffer{offer.Id, one.State.Name, Seconds, offer.At.Region});
  one.Send(net::ShareLocationSentAnswer{offer.Id, other->State.Name, offer.At.Region, Seconds});
}

std::optional<net::Place> SharedLocations::PlaceOf(const PracticeCharacter& one,
                                                   std::uint32_t id) const {
  const auto offer = std::ranges::find(offers_, id, &Offer::Id);
  if (offer == offers_.end() || offer->To != one.Number || realm_.Now() >= offer->Since + Lasts)
    return std::nullopt;
  const PracticeCharacter* there = realm_.Characters.Find(offer->From);
  // The sender's present place only decides whether the offer still holds; the answer is the place
  // where he stood when he made it.
  if (!there || !there->Body || !AreNear(there->Body->Walk.At(realm_.Now()), offer->At))
    return std::nullopt;
  return offer->At;
}

void SharedLocations::Use(const PracticeCharacter& one, std::uint32_t id) {
  std::erase_if(offers_, [&](const Offer& offer) {
    // The id alone is not enough: only the one who was told can use the offer up.
    if (offer.Id != id || offer.To != one.Number) return false;
    End(offer, net::ShareLocationGone::Why::Used);
    return true;
  });
}

void AddSharedLocations(Realm& realm) {
  auto& shared = realm.Use<SharedLocations>();
  realm.On<net::ShareLocation>([&shared](Client& client, const net::ShareLocation& wish) {
    shared.Share(*client.Character, wish.Name);
  });
  // It stays open: the answer may get lost.
  realm.On<net::AskLocationPoint>([&shared](Client& client, const net::AskLocationPoint& asks) {
    const auto place = shared.PlaceOf(*client.Character, asks.OfferId);
    if (!place) return client.Send(ShareLocationRefusal{.Code = ShareLocationRefusal::Gone});
    client.Send(net::ShareLocationPoint{.OfferId = asks.OfferId,
                                        .Region = place->Region,
                                        .X = place->X,
                                        .Y = place->Y,
                                        .Z = place->Z});
  });
  // "!as Isolde location Corvin": she tells him where she is.
  realm.OnDeed("location", [&shared](Entity& one, const Order& order) {
    shared.Share(*one.Character, order.Text);
  });
}

}  // namespace realm
