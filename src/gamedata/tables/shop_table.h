#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "gamedata/text_arena.h"

namespace gamedata {

class ObjectTable;
class TableFiles;

// What a thing is paid with; the numbers are the tables'.
enum class Currency : std::uint8_t { Gold = 1, Silk = 2, Tokens = 4 };

// Something on offer.
struct ShopGood {
  std::uint8_t Slot = 0;  // in its tab, page after page
  std::uint32_t RefId = 0;
  std::uint16_t Count = 1;  // of it, for one price
  std::uint8_t Plus = 0;
  std::int64_t Price = 0;  // without taxes
  Currency PaidIn = Currency::Gold;
};

struct ShopTab {
  std::string_view NameKey;
  std::vector<ShopGood> Goods;  // by their slots

  const ShopGood* Find(std::uint8_t slot) const;  // null: nothing lies there
};

// Who sells what. Joined from seven tables once, when they are read.
class ShopTable {
 public:
  static constexpr std::string_view Mall = "MALL";  // in place of a merchant

  ShopTable() = default;
  ShopTable(const TableFiles& files, const ObjectTable& objects);

  // By the merchant's code name; empty: he sells nothing.
  std::span<const ShopTab> TabsOf(std::string_view merchant) const;
  const ShopGood* Find(std::string_view merchant, std::uint8_t tab, std::uint8_t slot) const;

 private:
  TextArena texts_;
  std::unordered_map<std::string_view, std::vector<ShopTab>> tabs_;
};

}  // namespace gamedata
