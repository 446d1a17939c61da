/*
 * Sorts the people of each town by what the shop tables list for them. Whoever has no shop tabs
 * may be a storage keeper; the others become merchants, and smiths too if they sell a weapon,
 * unless they deal in trade goods. Single consumables sold for gold are gathered as offers along
 * the way.
 */
#include "automation/town/town_people.h"

#include <algorithm>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/shop_table.h"
#include "rules/trade.h"
#include "rules/trade_goods.h"

namespace automation {

using gamedata::ObjectRow;

namespace {

bool IsWeapon(const ObjectRow& row) {
  constexpr int Equipment = 1, Weapon = 6;
  return row.TypeId2 == Equipment && row.TypeId3 == Weapon;
}

void Describe(TownPeople& people, const gamedata::ReferenceData& data, const ObjectRow& npc) {
  constexpr int Consumable = 3;
  const auto tabs = data.Shops->TabsOf(npc.CodeName);
  if (tabs.empty()) return people.Keepers.push_back(npc.Id);
  bool weapons = false, tradeGoods = false;
  for (std::size_t tab = 0; tab < tabs.size(); ++tab)
    for (const gamedata::ShopGood& good : tabs[tab].Goods) {
      const ObjectRow* row = data.ObjectById(good.RefId);
      if (!row) continue;
      weapons |= IsWeapon(*row);
      tradeGoods |= rules::IsTradeGood(*row);
      // Only goods sold one by one fit, since an offer's price is for one. The tax is 0 here;
      // TownTrip::Buy works out the price again with the shop's current rate.
      if (row->TypeId2 == Consumable && good.PaidIn == gamedata::Currency::Gold && good.Count == 1)
        people.Offers.push_back({npc.Id, static_cast<std::uint8_t>(tab), good.Slot, good.RefId,
                                 rules::PriceOf(good, 0)});
    }
  if (tradeGoods) return;  // he wants nothing else
  people.Merchants.push_back(npc.Id);
  if (weapons) people.Smiths.push_back(npc.Id);
}

}  // namespace

std::vector<TownPeople> ListTownPeople(const gamedata::ReferenceData& data) {
  std::vector<TownPeople> all;
  for (MacroTown& town : ListMacroTowns(data)) {
    TownPeople& people = all.emplace_back();
    people.Town = std::move(town);
    for (const MacroTown::Npc& npc : people.Town.Npcs)
      if (const ObjectRow* row = data.ObjectById(npc.RefId)) Describe(people, data, *row);
    // Only asking tells who keeps things; but their names say it, as a rule.
    std::ranges::stable_partition(people.Keepers, [&data](std::uint32_t npc) {
      // Describe puts only ids of rows that were found into Keepers. Within both groups the order
      // stays.
      return data.ObjectById(npc)->CodeName.find("WAREHOUSE") != std::string_view::npos;
    });
  }
  return all;
}

}  // namespace automation
