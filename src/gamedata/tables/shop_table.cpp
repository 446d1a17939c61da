/*
 * Follows codes through seven tables to work out what each merchant sells: from group to shop, tab
 * and goods, then to the item and its price. All of this is resolved once in the constructor,
 * while the tables read from the files exist. Later look-ups use only the finished tabs, whose
 * names lie in the table's own arena.
 */
#include "gamedata/tables/shop_table.h"

#include <algorithm>

#include "gamedata/tables/object_table.h"
#include "gamedata/tables/row_table.h"
#include "gamedata/tables/table_files.h"

namespace gamedata {
namespace {

// All of these tables lead from one code to another one, some with two numbers behind.
struct CodeRow {
  std::string_view From, To;
  // Means something else in each table: the slot in `Goods`, the order in `Tabs`, the count in
  // `Contents`, the price in `Prices`.
  std::int64_t First = 0;
  std::int32_t Second = 0;

  std::string_view Key() const { return From; }
  static CodeRow Read(const TextTableReader& table, TextArena& texts) {
    return {.From = texts.Keep(table.TextField(1)),
            .To = texts.Keep(table.TextField(2)),
            .First = table.NumberField<std::int64_t>(3).value_or(0),
            .Second = table.IntField(4)};
  }
};
using CodeTable = RowTable<CodeRow>;

// A file that can't be opened counts as an empty table, so the shops just lack what it would give.
CodeTable Read(const TableFiles& files, std::string_view name) {
  auto table = files.Open(name);
  return table ? CodeTable(*table) : CodeTable();
}

struct Tables {
  explicit Tables(const TableFiles& files)
      : Groups(Read(files, "refshopgroup.txt")),
        Shops(Read(files, "refmappingshopgroup.txt")),
        ShopTabs(Read(files, "refmappingshopwithtab.txt")),
        Tabs(Read(files, "refshoptab.txt")),
        Goods(Read(files, "refshopgoods.txt")),
        Contents(Read(files, "refscrapofpackageitem.txt")),
        Prices(Read(files, "refpricepolicyofitem.txt")) {}

  CodeTable Groups, Shops, ShopTabs, Tabs, Goods, Contents, Prices;
};

Currency CurrencyOf(std::string_view number) {
  return number == "2" ? Currency::Silk : number == "4" ? Currency::Tokens : Currency::Gold;
}

std::vector<ShopGood> GoodsOf(const Tables& tables, const ObjectTable& objects,
                              std::string_view tab) {
  std::vector<ShopGood> goods;
  for (const CodeRow& row : tables.Goods.Of(tab)) {
    // `Find` takes the last row of a code, while the price below comes from the first.
    const CodeRow* content = tables.Contents.Find(row.To);
    const ObjectRow* item = content ? objects.FindByCode(content->To) : nullptr;
    const auto prices = tables.Prices.Of(row.To);
    // A good needs a package content, an item row, a price and a slot that fits into a byte;
    // otherwise it's left out.
    if (!item || !item->AsItem() || prices.empty() || row.First < 0 || row.First > 255) continue;
    const auto count = std::clamp<std::int64_t>(content->First, 1, 0xFFFF);
    goods.push_back({.Slot = static_cast<std::uint8_t>(row.First),
                     .RefId = item->Id,
                     .Count = static_cast<std::uint16_t>(count),
                     .Plus = static_cast<std::uint8_t>(content->Second),
                     .Price = std::max<std::int64_t>(0, prices.front().First),
                     .PaidIn = CurrencyOf(prices.front().To)});
  }
  // `ShopTab::Find` returns the first match, so of two goods in one slot the one earlier in the
  // file wins.
  std::ranges::stable_sort(goods, {}, &ShopGood::Slot);
  return goods;
}

}  // namespace

const ShopGood* ShopTab::Find(std::uint8_t slot) const {
  const auto found = std::ranges::find(Goods, slot, &ShopGood::Slot);
  return found == Goods.end() ? nullptr : &*found;
}

ShopTable::ShopTable(const TableFiles& files, const ObjectTable& objects) {
  const Tables tables(files);
  for (const CodeRow& group : tables.Groups.All()) {
    // Groups that name the same merchant add their tabs to one list.
    std::vector<ShopTab>& tabs = tabs_[texts_.Keep(group.To)];
    for (const CodeRow& shop : tables.Shops.Of(group.From)) {
      std::vector<const CodeRow*> named;
      for (const CodeRow& tab : tables.ShopTabs.Of(shop.To))
        if (const CodeRow* row = tables.Tabs.Find(tab.To)) named.push_back(row);
      // Orders the tabs within one shop only; those of the group's next shop follow after them.
      std::ranges::stable_sort(named, {}, [](const CodeRow* tab) { return tab->First; });
      for (const CodeRow* tab : named)
        tabs.push_back({texts_.Keep(tab->To), GoodsOf(tables, objects, tab->From)});
    }
  }
}

std::span<const ShopTab> ShopTable::TabsOf(std::string_view merchant) const {
  const auto found = tabs_.find(merchant);
  return found == tabs_.end() ? std::span<const ShopTab>() : found->second;
}

const ShopGood* ShopTable::Find(std::string_view merchant, std::uint8_t tab,
                                std::uint8_t slot) const {
  const auto tabs = TabsOf(merchant);
  // `tab` is the position in the list, not the number from the file: a shop's tabs numbered 5 and
  // 9 become 0 and 1 if it is the merchant's only one.
  return tab < tabs.size() ? tabs[tab].Find(slot) : nullptr;
}

}  // namespace gamedata
