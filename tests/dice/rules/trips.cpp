/*
 * Judges how the automatic hunt deals with town. One TripJudge hears the orders for moving and
 * using things and the end of a hunt, and looks at the engine each frame to notice when its mode
 * changes. The start of a trip fixes a time and a reason, and the errands and the way home are
 * measured against them. Judgements wait until the player's hands have been idle long enough,
 * because what he does himself is no fault of the hunt.
 */
#include <algorithm>
#include <fmt/format.h>
#include <map>
#include <optional>

#include "app/session/session_owner.h"
#include "app/world/world_hud.h"
#include "automation/hunt/auto_hunt.h"
#include "automation/hunt/hunt_settings.h"
#include "automation/town/supplies.h"
#include "automation/town/town_people.h"
#include "dice/rules/hunt_rules.h"
#include "features/npc/shop.h"
#include "features/pets/pet_filter.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/shop_table.h"
#include "hud/game_hud.h"
#include "net/records/bag_rules.h"
#include "net/records/item_moves.h"
#include "net/records/item_use.h"
#include "net/records/own_character.h"
#include "net/records/quick_slots.h"
#include "rules/basic_attack.h"
#include "rules/pets.h"
#include "rules/revival.h"
#include "rules/skill_use.h"
#include "rules/trade.h"
#include "world/entities/entity_manager.h"
#include "world/terrain/world_terrain.h"

// Trips to town: why he goes, what he gives away there, and what he brings home.
namespace dice {
namespace {

using automation::Supply;
using automation::TownLoopSettings;
using Mode = automation::AutoHuntEngine::Mode;

// With less than this, an unfilled wish, unmended gear or a hunt that ends in town isn't held
// against him, as the money may have run out.
constexpr std::uint64_t Enough = 200'000;  // gold, for all that he wishes

// Lives as long as its handlers and carries the state of a trip from frame to frame. It holds
// references to the watch and its witness, so both must outlive it.
class TripJudge {
 public:
  explicit TripJudge(const HuntWatch& watch) : watch_(watch), see_(watch.See) {}

  void Look() {
    const automation::AutoHuntEngine& hunt = Hunt();
    const Mode before = std::exchange(mode_, hunt.Now());
    const bool dead = rules::IsDead(Own());
    // Renewed in each frame that he is dead, so it marks the end of the last death and not its
    // beginning.
    if (dead) fell_ = see_.Now();
    if (mode_ == Mode::Town && !onTrip_) SetsOut();
    // Since the flag outlasts a death, a change from Town to Dead and back to Town doesn't set out
    // anew, and the first time and reason stay.
    if (mode_ != Mode::Dead) onTrip_ = mode_ == Mode::Town;  // a fall ends no trip
    const bool errands = hunt.RunsErrands();
    // Judged once, in the first frame of the errands, but by the reason noted when he set out. An
    // unset reason means that no start was seen, and an empty one that nothing was lacking.
    if (errands && !std::exchange(errands_, errands) && reason_ && reason_->empty() && IsAlone())
      see_.Fail("He has gone to town, and lacks nothing");
    errands_ = errands;
    // Only a change from Town straight to Travel with the shopping done counts as coming home.
    if (before == Mode::Town && mode_ == Mode::Travel && hunt.IsRestocked()) {
      home_ = see_.Now();
      if (IsAlone()) ComesHome();
    }
    JudgeStaying();
  }

  void HearMove(const net::ItemMove& ask) {
    constexpr double Own = 3;
    // After a recent input the order may be the player's own, so it is left out.
    if (!Hunt().RunsErrands() || see_.HandsIdle() < Own) return;
    if (ask.Kind == net::MoveKind::Buy) return HearPurchase(ask);
    const bool sells = ask.Kind == net::MoveKind::Sell;
    if (!sells && ask.Kind != net::MoveKind::Deposit) return;
    // The constant above hides the method of the same name, hence this->.
    const net::InventoryItem* thing = net::ItemIn(this->Own().Inventory, ask.Source);
    const auto* row = thing ? Data().ObjectById(thing->RefId) : nullptr;
    if (!row) return;
    if (const std::string why = WhyKeep(*thing, *row, sells); !why.empty())
      see_.Fail(fmt::format("He {} {} by himself, and {}", sells ? "sells" : "stores",
                            row->CodeName, why));
  }

  void HearUse(const net::UseItem& ask) {
    const net::InventoryItem* thing = net::ItemIn(Own().Inventory, ask.Slot);
    const auto* row = thing ? Data().ObjectById(thing->RefId) : nullptr;
    // Counts orders to use a thing, not pieces that have left the bag.
    for (const Supply kind : {Supply::Health, Supply::Mana, Supply::ReturnScroll})
      if (row && automation::IsOf(kind, *row)) ++used_[kind];
  }

  void HearEnd(const automation::HuntEnd& end) {
    constexpr double Calm = 65;  // seconds: a hand lets go after a minute
    // The least of the three times decides: 300 idle seconds don't help if it has been quiet for
    // only 40. An end because no way was found is accepted.
    if (end.Key == "TOWN_FAILED" && end.Value != "WALK_NO_WAY" && Own().Gold >= Enough &&
        std::min({see_.HandsIdle(), see_.Quiet(), see_.Now() - fell_}) > Calm)
      see_.Fail(
          fmt::format("His hunt has ended in town, though nothing came between: {}", end.Value));
  }

 private:
  automation::AutoHuntEngine& Hunt() const {
    return see_.Client.Get<automation::AutoHunt>().Engine();
  }
  const automation::HuntSettings& Wishes() const {
    return see_.Client.Get<automation::HuntSettings>();
  }
  const TownLoopSettings& Town() const { return Wishes().Town(); }
  const net::OwnCharacterState& Own() const { return see_.Client.Session().OwnCharacter(); }
  const gamedata::ReferenceData& Data() const {
    return see_.Client.Get<gamedata::GameDataContext>().Data();
  }
  int Has(Supply kind) const { return automation::CountOf(Own(), Data(), kind); }
  int Wished(Supply kind) const {
    int all = 0;
    // Wishes for one particular item are left out, since they don't ask for supplies of that kind
    // in general.
    for (const auto& wish : Town().Buys)
      if (wish.Kind == static_cast<int>(kind) && wish.Item == 0) all += wish.Count;
    return all;
  }
  // Since he has set out.
  bool IsAlone() const {
    // If he set out at 100 and it is 160, both hands and surroundings must have been quiet for
    // more than 60 seconds, and his last death must lie before 100.
    return std::min(see_.HandsIdle(), see_.Quiet()) > see_.Now() - setOut_ && fell_ < setOut_;
  }

  // Empty: nothing that the settings know.
  std::string Reason() const {
    // The first reason found is enough, as Look only asks whether there is one. With 9 health
    // draughts and a wish for 50 the answer is "health"; without a wish, only an empty stock is a
    // reason.
    constexpr int FewDraughts = 10, FewArrows = 50, NearlyBroken = 3;
    if (Has(Supply::Health) < FewDraughts && Wished(Supply::Health) > 0) return "health";
    if (Has(Supply::Mana) < FewDraughts && Wished(Supply::Mana) > 0) return "mana";
    if (rules::Shoots(rules::WornWeaponKind(Own(), Data())) &&
        Has(Supply::Ammunition) < FewArrows && Wished(Supply::Ammunition) > 0)
      return "arrows";
    if (Has(Supply::Health) == 0) return "nothing to drink";
    const auto* stroke = rules::BasicAttack(Data(), rules::WornWeaponKind(Own(), Data()));
    if (stroke && rules::RefusalOfWeapon(*stroke, Own(), Data()) != 0) return "a weapon that works";
    if (Town().WhenFull && net::CountFreeBagSlots(Own()) <= Town().FreeSlots) return "room";
    for (const net::InventoryItem& thing : Own().Inventory)
      if (thing.Slot < net::FirstBagSlot && thing.Durability < NearlyBroken) return "mending";
    return {};
  }

  // The reason has to be taken now, because the bag and the gear can change before the errands
  // begin.
  void SetsOut() {
    setOut_ = see_.Now();
    reason_ = Reason();
  }

  // Not every town has one, and he doesn't go to the next for a scratch.
  bool HasSmithHere() const {
    const auto& land = see_.Client.Get<app::WorldHud>().Hud()->World().World;
    const auto& self = *see_.Client.Get<app::SessionOwner>().Registry()->OwnFigure();
    const engine::Vec2 here = land->GameCoordinates(self.Position);
    const auto towns = automation::ListTownPeople(Data());
    // Takes the town nearest to where he stands as the one he is in. If no towns are listed, there
    // is no smith either.
    const auto nearest = std::ranges::min_element(towns, {}, [here](const auto& people) {
      return std::hypot(people.Town.At.x - here.x, people.Town.At.y - here.y);
    });
    return nearest != towns.end() && !nearest->Smiths.empty();
  }

  void ComesHome() {
    if (Own().Gold < Enough || !Town().On) return;
    const bool room = net::FirstFreeSlot(Own()).has_value();
    // What he used since buying counts as brought: with 50 wished, 43 left and 7 drunk, nothing is
    // missing. With a full bag he couldn't have bought more, so that isn't judged.
    for (const Supply kind : {Supply::Health, Supply::Mana, Supply::ReturnScroll})
      if (Has(kind) + used_[kind] < Wished(kind) && room)
        see_.Fail(fmt::format("He comes home from town with {} of supply {}, and wants {}",
                              Has(kind), static_cast<int>(kind), Wished(kind)));
    const bool mends = Town().Repairs && HasSmithHere();
    for (const net::InventoryItem& thing : Own().Inventory)
      if (const auto* row = Data().ObjectById(thing.RefId);
          mends && thing.Slot < net::FirstBagSlot && row && rules::RepairCost(*row, thing) > 0)
        see_.Fail(fmt::format("He comes home from town, and his {} isn't mended", row->CodeName));
  }

  // He lacks what he has said that he wants, and can pay.
  void JudgeStaying() {
    constexpr double Longest = 180, TriesAgain = 1900;
    constexpr int Few = 10, WorthIt = 40;
    // All of this has to hold at once. For 1900 seconds after coming home he isn't expected to go
    // again; home_ starts far in the past, so this doesn't delay the first trip.
    const bool lacks = Has(Supply::Health) < Few && Wished(Supply::Health) >= WorthIt &&
                       Town().On && Town().WhenPotionsAreLow && Own().Gold >= Enough &&
                       mode_ == Mode::Fight && see_.Now() - home_ > TriesAgain &&
                       net::FirstFreeSlot(Own()).has_value();
    // Where he has sent his character himself it goes first, and he may still keep a stall.
    if (!lacks || watch_.IsSent()) had_ = see_.Now();
    // had_ is the last moment without such a lack, so the lack itself must have lasted more than
    // 180 seconds. If it began at 2500, nothing is said before 2680.
    if (std::min({see_.HandsIdle(), see_.Quiet(), see_.Now() - had_}) > Longest)
      see_.Fail(
          fmt::format("He hunts on with {} draughts and {} gold", Has(Supply::Health), Own().Gold));
  }

  // Empty: it may go.
  std::string WhyKeep(const net::InventoryItem& thing, const gamedata::ObjectRow& row,
                      bool sells) const {
    const auto kind = static_cast<int>(features::PetFilterKindOf(row));
    // Each setting is a row of bits, one for each kind of thing. For kind 2 the value 4 gives 1
    // after the shift, so it may go; the value 3 gives 0.
    if (((sells ? Town().Sells : Town().Stores) >> kind & 1) == 0) return "has never marked it";
    if (thing.Slot < net::FirstBagSlot) return "wears it";
    // This and the next test apply to selling alone, since a stored thing isn't lost.
    if (sells && thing.PlusLevel > 0) return fmt::format("it has a plus of {}", thing.PlusLevel);
    if (sells && !(thing.MagicOptions.empty() && thing.Sockets.empty()))
      return "somebody has worked on it";
    if (rules::CallsPet(row) || row.CodeName.find("_HAMMER") != std::string_view::npos)
      return "uses it out there";
    // A quick slot counts from the first bag slot, while the thing's slot counts the worn ones
    // too, so the offset is added before they are compared.
    for (const net::QuickSlotRecord& slot : Own().QuickSlots)
      if (slot.Kind == static_cast<std::uint8_t>(net::QuickSlotKind::BagItem) &&
          slot.Value + net::FirstBagSlot == thing.Slot)
        return "has it in a quick slot";
    for (const auto& wish : Town().Buys)
      if (automation::HasUseFor(Own(), Data(), wish, row)) return "buys such things";
    return {};
  }

  void HearPurchase(const net::ItemMove& ask) {
    const auto* good = see_.Client.Get<features::Shop>().FindGood(ask.Tab, ask.ShopSlot);
    const auto* row = good ? Data().ObjectById(good->RefId) : nullptr;
    if (!row) return;
    int most = 0, has = 0;
    for (const auto& wish : Town().Buys)
      if (wish.Item == row->Id || automation::IsOf(static_cast<Supply>(wish.Kind), *row)) {
        // What he used before is what this purchase makes up for. If it stayed counted, ComesHome
        // would add it to the new stock and overlook a shortage.
        used_.erase(static_cast<Supply>(wish.Kind));
        most += wish.Count;
        has = wish.Item == 0 ? Has(static_cast<Supply>(wish.Kind))
                             : net::CountBagItems(Own(), wish.Item);
      }
    // With 50 wished and 30 at hand he may buy 20, but not 25. If no wish fits, the limit stays 0
    // and any purchase is too much.
    if (has + ask.Count > most)
      see_.Fail(fmt::format("He has {} of {}, wants {}, and buys {}", has, row->CodeName, most,
                            ask.Count));
  }

  const HuntWatch& watch_;
  Witness& see_;
  Mode mode_ = Mode::Stopped;
  bool errands_ = false, onTrip_ = false;
  double setOut_ = 0, fell_ = -1, home_ = -1e9, had_ = 0;
  std::optional<std::string> reason_;
  std::map<Supply, int> used_;  // since he last bought such
};

}  // namespace

void JudgeTrips(const SharedWatch& watch) {
  Witness& see = watch->See;
  const auto judge = std::make_shared<TripJudge>(*watch);
  see.Asks<net::ItemMove>([judge](const net::ItemMove& ask) { judge->HearMove(ask); });
  see.Asks<net::UseItem>([judge](const net::UseItem& ask) { judge->HearUse(ask); });
  // The watch is captured although the body doesn't use it: the judge has only a reference to it,
  // and this keeps it alive.
  see.EachFrame([watch, judge] { judge->Look(); });
  see.Keep(see.Client.Get<automation::AutoHunt>().Engine().Ended.Subscribe(
      [judge](const automation::HuntEnd& end) { judge->HearEnd(end); }));
}

}  // namespace dice
