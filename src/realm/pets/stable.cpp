/*
 * Lets a player sell his horse or cart to an NPC he is talking with. Buy collects what is known
 * about the NPC, the rider, the servant and its load, and rules::DecideCosSale judges it. The
 * answer is a refusal, or the servant is let go and the gold paid.
 */
#include "net/records/pet_orders.h"
#include "net/records/world.h"
#include "realm/features.h"
#include "realm/pets/servants.h"
#include "realm/realm.h"
#include "realm/things/possessions.h"
#include "realm/world/talks.h"

// The stable takes horses and carts back, for what their scrolls are worth.
namespace realm {
namespace {

bool IsStable(const gamedata::ObjectRow& npc) {
  return npc.CodeName == "NPC_CH_HORSE";
}

void Buy(Realm& realm, Client& client, const net::SellPet& wish) {
  constexpr std::uint16_t Sells = 0x70C7;
  auto& talks = realm.Use<Talks>();
  const Entity* stable = talks.PartnerOf(client, wish.NpcId);
  const Servant* hired = Servants::HiredBy(client);
  const auto& bags = client.Character->State.Bags;
  // Without a hired servant the key is 0, and the verdict learns through Known that there is none.
  const auto carried = bags.find({net::BagKind::Pet, hired ? hired->Id() : 0});
  const rules::CosSaleVerdict verdict = rules::DecideCosSale(
      {.TakesPets = stable && talks.IsOffered(*stable, net::TalkOption::PetSale),
       .Riding = client.Body->Shown.RideId != 0,
       .Known = hired != nullptr,
       .Loaded = carried != bags.end() && !carried->second.Items.empty(),
       .Row = hired ? hired->Row : nullptr});
  if (verdict.Outcome == rules::CosSaleOutcome::NotHere)
    return client.Send(net::RequestRefused{Sells, 1, rules::CannotLieThere});
  if (verdict.Outcome == rules::CosSaleOutcome::Refused)
    return client.Send(net::RequestRefused{Sells, verdict.Category, verdict.Code});
  // The price is reckoned before LetGo, which destroys the servant that hired points to. Getting
  // here relies on the verdict having turned down a null one.
  const std::int64_t price = rules::SellPriceOfPet(*hired->Row, realm.Tables);
  realm.Use<Servants>().LetGo(client, hired->Id());
  realm.Use<Possessions>().GiveGold(client, static_cast<std::uint64_t>(price));
}

}  // namespace

void AddStable(Realm& realm) {
  realm.Use<Talks>().Offer(net::TalkOption::PetSale, IsStable);
  realm.On<net::SellPet>(
      [&realm](Client& client, const net::SellPet& wish) { Buy(realm, client, wish); });
}

}  // namespace realm
