/*
 * Turns one compact list of shops into the linked tables that a shop window needs, and adds fixed
 * tables for item options, chance draws and item categories. Split walks the list once and appends
 * rows to ten strings, making up the codes that join group, shop, tab, goods and price on the way.
 * ShopTables then packs nine of these strings as table files and the tenth, the names, as part of
 * a text file. Split relies on the order of the list: the tabs of a group have to stand together.
 */
#include <algorithm>
#include <fmt/format.h>

#include "engine/platform/texts.h"
#include "sample/files/data_rows.h"
#include "sample/files/tables/subjects.h"

namespace sample {
namespace {

// Shop group, its owner, the shop's name, then its tabs: name and goods with their prices. "MALL"
// sells for silk, and "12t" are tokens.
constexpr std::string_view Shops = R"(
GROUP_SMITH | NPC_CH_SMITH | Weapons | 무기 | ITEM_CH_SWORD_01_A 1200, ITEM_CH_SWORD_02_A 3400, ITEM_CH_BLADE_DEF 120, ITEM_CH_BLADE_03_A 9800, ITEM_CH_SPEAR_DEF 120, ITEM_CH_TBLADE_DEF 130, ITEM_CH_BOW_DEF 120, ITEM_ETC_AMMO_ARROW_01 1, ITEM_CH_BLADE_01_A 1200, ITEM_CH_SPEAR_01_A 1200, ITEM_CH_TBLADE_01_A 1200, ITEM_CH_BOW_01_A 1200
GROUP_SMITH | NPC_CH_SMITH | Masterwork | 명품 | ITEM_CH_SWORD_08_A 98000, ITEM_CH_BLADE_08_A 98000, ITEM_CH_SPEAR_08_A 98000, ITEM_CH_TBLADE_08_A 98000, ITEM_CH_BOW_08_A 98000
GROUP_SMITH | NPC_CH_SMITH | Shields | 방패 | ITEM_CH_SHIELD_01_A 1100, ITEM_CH_SHIELD_03_A 8900, ITEM_CH_SHIELD_08_A 92000
GROUP_ARMOR | NPC_CH_ARMOR | For men | 남성용 | ITEM_CH_M_CLOTHES_01_HA 240, ITEM_CH_M_CLOTHES_01_SA 240, ITEM_CH_M_CLOTHES_01_BA 240, ITEM_CH_M_CLOTHES_01_LA 240, ITEM_CH_M_CLOTHES_01_AA 240, ITEM_CH_M_CLOTHES_01_FA 240, ITEM_CH_M_LIGHT_03_HA 3240, ITEM_CH_M_LIGHT_03_SA 3240, ITEM_CH_M_LIGHT_03_BA 3240, ITEM_CH_M_LIGHT_03_LA 3240, ITEM_CH_M_LIGHT_03_AA 3240, ITEM_CH_M_LIGHT_03_FA 3240, ITEM_CH_M_CLOTHES_08_HA 15360, ITEM_CH_M_CLOTHES_08_SA 15360, ITEM_CH_M_CLOTHES_08_BA 15360, ITEM_CH_M_CLOTHES_08_LA 15360, ITEM_CH_M_CLOTHES_08_AA 15360, ITEM_CH_M_CLOTHES_08_FA 15360, ITEM_CH_M_LIGHT_08_HA 23040, ITEM_CH_M_LIGHT_08_SA 23040, ITEM_CH_M_LIGHT_08_BA 23040, ITEM_CH_M_LIGHT_08_LA 23040, ITEM_CH_M_LIGHT_08_AA 23040, ITEM_CH_M_LIGHT_08_FA 23040, ITEM_CH_M_HEAVY_08_HA 30720, ITEM_CH_M_HEAVY_08_SA 30720, ITEM_CH_M_HEAVY_08_BA 30720, ITEM_CH_M_HEAVY_08_LA 30720, ITEM_CH_M_HEAVY_08_AA 30720, ITEM_CH_M_HEAVY_08_FA 30720, ITEM_CH_M_TRADE_TRADER_01 5000, ITEM_CH_M_TRADE_THIEF_01 5000, ITEM_CH_M_TRADE_HUNTER_01 5000
GROUP_ARMOR | NPC_CH_ARMOR | For women | 여성용 | ITEM_CH_W_CLOTHES_01_HA 240, ITEM_CH_W_CLOTHES_01_SA 240, ITEM_CH_W_CLOTHES_01_BA 240, ITEM_CH_W_CLOTHES_01_LA 240, ITEM_CH_W_CLOTHES_01_AA 240, ITEM_CH_W_CLOTHES_01_FA 240, ITEM_CH_W_LIGHT_03_HA 3240, ITEM_CH_W_LIGHT_03_SA 3240, ITEM_CH_W_LIGHT_03_BA 3240, ITEM_CH_W_LIGHT_03_LA 3240, ITEM_CH_W_LIGHT_03_AA 3240, ITEM_CH_W_LIGHT_03_FA 3240, ITEM_CH_W_CLOTHES_08_HA 15360, ITEM_CH_W_CLOTHES_08_SA 15360, ITEM_CH_W_CLOTHES_08_BA 15360, ITEM_CH_W_CLOTHES_08_LA 15360, ITEM_CH_W_CLOTHES_08_AA 15360, ITEM_CH_W_CLOTHES_08_FA 15360, ITEM_CH_W_LIGHT_08_HA 23040, ITEM_CH_W_LIGHT_08_SA 23040, ITEM_CH_W_LIGHT_08_BA 23040, ITEM_CH_W_LIGHT_08_LA 23040, ITEM_CH_W_LIGHT_08_AA 23040, ITEM_CH_W_LIGHT_08_FA 23040, ITEM_CH_W_HEAVY_08_HA 30720, ITEM_CH_W_HEAVY_08_SA 30720, ITEM_CH_W_HEAVY_08_BA 30720, ITEM_CH_W_HEAVY_08_LA 30720, ITEM_CH_W_HEAVY_08_AA 30720, ITEM_CH_W_HEAVY_08_FA 30720, ITEM_CH_M_TRADE_TRADER_01 5000, ITEM_CH_M_TRADE_THIEF_01 5000, ITEM_CH_M_TRADE_HUNTER_01 5000
GROUP_POTION | NPC_CH_POTION | Draughts | 물약 | ITEM_ETC_HP_POTION_01 60, ITEM_ETC_HP_POTION_02 150, ITEM_ETC_HP_POTION_04 480, ITEM_ETC_MP_POTION_01 60, ITEM_ETC_MP_POTION_02 150, ITEM_ETC_VIGOR_POTION_01 900, ITEM_ETC_CURE_ALL_01 200
GROUP_POTION | NPC_CH_POTION | Journeys | 여행 | ITEM_ETC_SCROLL_RETURN_01 800, ITEM_ETC_FOOD_01 120
GROUP_ACCESSORY | NPC_CH_ACCESSORY | Jewels | 장신구 | ITEM_CH_RING_03_A 2200, ITEM_CH_EARRING_03_A 2800, ITEM_CH_NECKLACE_03_A 3400, ITEM_EU_RING_07_A 44000
GROUP_ACCESSORY | NPC_CH_ACCESSORY | For tokens | 표로 사기 | ITEM_ETC_FERRY_TOKEN 500, ITEM_CH_RING_03_A 4t, ITEM_CH_NECKLACE_03_A 6t, ITEM_EU_RING_07_A 80t, ITEM_ETC_VIGOR_POTION_01 1t
GROUP_STABLE | NPC_CH_HORSE | Stable | 마구간 | ITEM_COS_C_HORSE_SCROLL 5000, ITEM_COS_C_RAM_SCROLL 9000, ITEM_COS_T_CART_SCROLL 8000, ITEM_COS_P_RAM_SCROLL 12000, ITEM_ETC_FOOD_01 120, ITEM_ETC_COS_HP_POTION_01 180, ITEM_ETC_COS_REVIVAL_01 1200
GROUP_SANDS | NPC_SANDS_PEDDLER | Draughts | 물약 | ITEM_ETC_HP_POTION_01 60, ITEM_ETC_MP_POTION_01 60, ITEM_ETC_FOOD_01 120
GROUP_TRADE | NPC_CH_SPECIALTY | Trade goods | 교역품 | ITEM_ETC_TRADE_CH_01 450, ITEM_ETC_TRADE_CH_02 980
GROUP_MALL | MALL | Journeys | 여행 | ITEM_MALL_RETURN_SCROLL_HIGH_SPEED 4, ITEM_MALL_REVERSE_RETURN_SCROLL 8, ITEM_MALL_RESURRECTION_100P_SCROLL 15, ITEM_MALL_MOVE_SPEED_UP_100 6
GROUP_MALL | MALL | Comfort | 편의 | ITEM_MALL_REPAIR_HAMMER 12, ITEM_MALL_GLOBAL_CHATTING 3, ITEM_MALL_INVENTORY_ADDITION 60, ITEM_MALL_WAREHOUSE_ADDITION 60, ITEM_MALL_SKILL_RESTORATION_POTION 40, ITEM_MALL_SKILL_GOLD_TIME_SERVICE_TICKET_4W 160
GROUP_MALL | MALL | Pets | 펫 | ITEM_COS_P_SPOT_RABBIT_SCROLL 90, ITEM_COS_P_EXTENSION 45
GROUP_MALL | MALL | Costumes | 의상 | ITEM_MALL_AVATAR_M_01 120, ITEM_MALL_AVATAR_M_02 150, ITEM_MALL_AVATAR_M_03 180, ITEM_MALL_AVATAR_W_01 120, ITEM_MALL_AVATAR_W_02 150, ITEM_MALL_AVATAR_W_03 180, ITEM_MALL_AVATAR_M_NASRUN 400, ITEM_MALL_NASRUN_EXTENSION 80
)";

// Some of these tables lean on each other. The last column of fmntidgroupmapdata.txt is a category
// number from the fourth column of fmncategorytreedata.txt: "3 | 1 | 6 | 2 | 11" leads to 11,
// WK_CH_WEAPON_SWORD. Several rows may share a category, as two do with 26. A child's number is
// its parent's times ten plus its own position, so the third child of 4 is 43. Likewise the second
// column of gachanpcmap.txt picks the set in the first column of gachaitemset.txt.
constexpr PlainTable Tables[] = {
    {"magicoption.txt", R"(
1 | MATTR_STR | 3 | PARAM_STR | 1 | 4 | 1;2;3;4;5;6;12
2 | MATTR_INT | 3 | PARAM_INT | 1 | 4 | 1;2;3;4;5;6;12
3 | MATTR_DUR | 3 | SN_MATTR_DUR | 10 | 60 | 1;2;3;4;6
4 | MATTR_HR | 3 | UIIT_STT_HIT_RATIO | 5 | 30 | 6
5 | MATTR_ER | 3 | UIIT_STT_PARRY_RATIO | 5 | 30 | 1;2;3
6 | MATTR_LUCK | 3 | SN_MATTR_LUCK | 1 | 3 | 1;2;3;4;5;6;12
7 | MATTR_ATHANASIA | 11 | SN_MATTR_ATHANASIA | 1 | 1 | 1;2;3;4;6
8 | MATTR_AVATAR_HP | 1 | SN_MATTR_HP | 50 | 300 | 13
)"},
    {"item_grouping.txt", R"(
GROUP_HP | ITEM_ETC_HP_POTION_01
GROUP_HP | ITEM_ETC_HP_POTION_02
GROUP_HP | ITEM_ETC_HP_POTION_04
GROUP_MP | ITEM_ETC_MP_POTION_01
GROUP_MP | ITEM_ETC_MP_POTION_02
)"},
    {"gachanpcmap.txt", "9251 | 1 | 0\n2000 | 2 | 0\n2001 | 3 | 0\n"},
    {"gachaitemset.txt", R"(
1 | 61301 | 0 | 1 | 40 | 0 | 1 | 5 | 0 | 0 | 0 | 0 | 0 | 0
1 | 61464 | 0 | 3 | 200 | 0 | 0 | 0 | 0 | 0 | 0 | 0 | 0 | 0
1 | 61614 | 0 | 1 | 100 | 0 | 0 | 0 | 0 | 0 | 0 | 0 | 0 | 0
1 | 61404 | 0 | 50 | 600 | 0 | 0 | 0 | 0 | 0 | 0 | 0 | 0 | 0
2 | 61461 | 0 | 5 | 500 | 0 | 0 | 0 | 0 | 0 | 0 | 0 | 0 | 0
3 | 61421 | 0 | 20 | 500 | 0 | 0 | 0 | 0 | 0 | 0 | 0 | 0 | 0
)"},
    {"refgachatreeforclientuidata.txt", R"(
3 | 1 | 6 | 2 | 1 | SN_CATEGORY_WEAPON | 1 | SN_CATEGORY_WEAPON | 0 | 0
3 | 3 | 1 | 1 | 2 | SN_CATEGORY_DRAUGHT | 2 | SN_CATEGORY_DRAUGHT | 0 | 0
3 | 3 | 11 | 1 | 3 | SN_CATEGORY_ALCHEMY | 3 | SN_CATEGORY_ALCHEMY | 0 | 0
)"},
    {"fmncategorytreedata.txt", R"(
WK_ROOT | WK_CH_WEAPON | SN_CATEGORY_WEAPON | 1 | 1
WK_CH_WEAPON | WK_CH_WEAPON_SWORD | SN_CATEGORY_SWORD | 11 | 1
WK_CH_WEAPON | WK_CH_WEAPON_BLADE | SN_CATEGORY_BLADE | 12 | 2
WK_CH_WEAPON | WK_CH_WEAPON_SPEAR | SN_CATEGORY_SPEAR | 13 | 3
WK_CH_WEAPON | WK_CH_WEAPON_TBLADE | SN_CATEGORY_GLAIVE | 14 | 4
WK_CH_WEAPON | WK_CH_WEAPON_BOW | SN_CATEGORY_BOW | 15 | 5
WK_ROOT | WK_CH_ARMOR | SN_CATEGORY_ARMOUR | 2 | 2
WK_CH_ARMOR | WK_CH_ARMOR_CLOTHES | SN_CATEGORY_CLOTH | 21 | 1
WK_CH_ARMOR | WK_CH_ARMOR_LIGHT | SN_CATEGORY_LIGHT | 22 | 2
WK_CH_ARMOR | WK_CH_ARMOR_HEAVY | SN_CATEGORY_HEAVY | 23 | 3
WK_CH_ARMOR | WK_CH_ARMOR_SHIELD | SN_CATEGORY_SHIELD | 24 | 4
WK_CH_ARMOR | WK_CH_ARMOR_CLOAK | SN_CATEGORY_CLOAK | 25 | 5
WK_CH_ARMOR | WK_CH_ARMOR_COSTUME | SN_CATEGORY_COSTUME | 26 | 6
WK_ROOT | WK_CH_ACCESSORY | SN_CATEGORY_JEWEL | 4 | 3
WK_CH_ACCESSORY | WK_CH_ACCESSORY_EARRING | SN_CATEGORY_EARRING | 41 | 1
WK_CH_ACCESSORY | WK_CH_ACCESSORY_NECKLACE | SN_CATEGORY_NECKLACE | 42 | 2
WK_CH_ACCESSORY | WK_CH_ACCESSORY_RING | SN_CATEGORY_RING | 43 | 3
WK_ROOT | WK_COS | SN_CATEGORY_BEAST | 5 | 4
WK_COS | WK_COS_RIDE | SN_CATEGORY_RIDE | 51 | 1
WK_COS | WK_COS_PET | SN_CATEGORY_PET | 52 | 2
WK_COS | WK_COS_CART | SN_CATEGORY_CART | 53 | 3
WK_ROOT | WK_ETC | SN_CATEGORY_OTHER | 3 | 5
WK_ETC | WK_ETC_DRAUGHT | SN_CATEGORY_DRAUGHT | 31 | 1
WK_ETC | WK_ETC_ALCHEMY | SN_CATEGORY_ALCHEMY | 32 | 2
WK_ETC | WK_ETC_SCROLL | SN_CATEGORY_SCROLL | 33 | 3
WK_ETC | WK_ETC_ARROW | SN_CATEGORY_ARROW | 34 | 4
WK_ETC | WK_ETC_SERVICE | SN_CATEGORY_SERVICE | 35 | 5
WK_ETC | WK_ETC_FIND | SN_CATEGORY_FIND | 36 | 6
)"},
    {"fmntidgroupmapdata.txt", R"(
3 | 1 | 6 | 2 | 11
3 | 1 | 6 | 3 | 12
3 | 1 | 6 | 4 | 13
3 | 1 | 6 | 5 | 14
3 | 1 | 6 | 6 | 15
3 | 1 | 1 | 0 | 21
3 | 1 | 2 | 0 | 22
3 | 1 | 3 | 0 | 23
3 | 1 | 4 | 0 | 24
3 | 1 | 7 | 0 | 25
3 | 1 | 13 | 0 | 26
3 | 1 | 14 | 0 | 26
3 | 1 | 5 | 1 | 41
3 | 1 | 5 | 2 | 42
3 | 1 | 5 | 3 | 43
3 | 1 | 12 | 1 | 41
3 | 1 | 12 | 2 | 42
3 | 1 | 12 | 3 | 43
3 | 2 | 1 | 1 | 51
3 | 2 | 1 | 2 | 52
3 | 2 | 1 | 3 | 53
3 | 2 | 1 | 4 | 52
3 | 3 | 1 | 0 | 31
3 | 3 | 2 | 0 | 31
3 | 3 | 3 | 0 | 33
3 | 3 | 4 | 0 | 34
3 | 3 | 5 | 1 | 36
3 | 3 | 6 | 0 | 36
3 | 3 | 7 | 0 | 0
3 | 3 | 8 | 0 | 36
3 | 3 | 9 | 0 | 35
3 | 3 | 10 | 0 | 32
3 | 3 | 11 | 0 | 32
3 | 3 | 12 | 0 | 36
3 | 3 | 13 | 0 | 35
)"},
};

// Key, English and Korean for the categories and for those item options whose key begins with SN_.
// The closing line break matters, because ShopTables appends the generated names directly behind
// this string.
constexpr std::string_view Names = R"(
SN_MATTR_DUR | Durability | 내구도
SN_MATTR_LUCK | Luck | 행운
SN_MATTR_ATHANASIA | Long life | 장수
SN_MATTR_HP | Health | 체력
SN_CATEGORY_WEAPON | Weapons | 무기
SN_CATEGORY_SWORD | Swords | 검
SN_CATEGORY_BLADE | Blades | 도
SN_CATEGORY_SPEAR | Spears | 창
SN_CATEGORY_GLAIVE | Glaives | 언월도
SN_CATEGORY_BOW | Bows | 활
SN_CATEGORY_ARMOUR | Armour | 방어구
SN_CATEGORY_CLOTH | Cloth | 천
SN_CATEGORY_LIGHT | Light armour | 경갑
SN_CATEGORY_HEAVY | Heavy armour | 중갑
SN_CATEGORY_SHIELD | Shields | 방패
SN_CATEGORY_CLOAK | Cloaks | 망토
SN_CATEGORY_COSTUME | Costumes | 의상
SN_CATEGORY_JEWEL | Jewels | 장신구
SN_CATEGORY_EARRING | Earrings | 귀걸이
SN_CATEGORY_NECKLACE | Necklaces | 목걸이
SN_CATEGORY_RING | Rings | 반지
SN_CATEGORY_BEAST | Pets and mounts | 펫과 탈것
SN_CATEGORY_RIDE | Mounts | 탈것
SN_CATEGORY_PET | Pets | 펫
SN_CATEGORY_CART | Carts | 수레
SN_CATEGORY_OTHER | Other goods | 기타
SN_CATEGORY_SCROLL | Scrolls | 두루마리
SN_CATEGORY_ARROW | Arrows | 화살
SN_CATEGORY_SERVICE | Tools and services | 도구와 서비스
SN_CATEGORY_FIND | Finds | 수집품
SN_CATEGORY_DRAUGHT | Draughts | 물약
SN_CATEGORY_ALCHEMY | Alchemy | 연금술
)";

// The nine tables that together make one shop window.
struct ShopRows {
  // Each string holds finished rows, with bars between the columns and a line break at the end.
  // Names differs from the rest: it holds texts in two languages and not a table.
  std::string Groups, Shops, ShopTabs, Tabs, Goods, Packages, Contents, Prices, Menu, Names;
};

// Expects five fields in each row, without blanks around them: group, owner, English name, Korean
// name and the goods. It reads them by index and doesn't check how many there are.
ShopRows Split(std::string_view rows) {
  ShopRows out;
  // A view into the list itself, which is a constant and outlives the call. It starts out empty,
  // so the first row opens a group.
  std::string_view lastGroup;
  std::vector<std::string> packages;
  int group = 0, tab = 0;
  for (const DataRow& row : DataRows(rows)) {
    const bool mall = row[1] == "MALL";
    // A new group begins where the first field changes. If a group came back after another one, it
    // would get a second number and its tabs would count from 1 again, giving the same codes
    // twice. The shop has no name field of its own and takes that of its first tab, so GROUP_SMITH
    // is called Weapons.
    if (row[0] != lastGroup) {
      lastGroup = row[0];
      tab = 0;
      ++group;
      out.Groups += fmt::format("{}|{}|{}\n", row[0], row[1], group);
      out.Shops += fmt::format("{0}|STORE_{0}|SN_STORE_{0}\n", row[0]);
      out.Names += fmt::format("SN_STORE_{}|{}|{}\n", row[0], row[2], row[3]);
    }
    // Tabs count from 1, so the second row of GROUP_SMITH becomes GROUP_SMITH_TAB2. This code is
    // what links the tab, its name, its goods and, for the mall, its menu entry.
    const std::string code = fmt::format("{}_TAB{}", row[0], ++tab);
    out.ShopTabs += fmt::format("STORE_{}|{}\n", row[0], code);
    out.Tabs += fmt::format("{0}|SN_{0}|{1}\n", code, tab);
    out.Names += fmt::format("SN_{}|{}|{}\n", code, row[2], row[3]);
    if (mall) out.Menu += fmt::format("{0}|0|{1}|SN_{1}\n", tab, code);
    int slot = 0;
    // The engine:: prefix is needed, since a bare Split here would mean this very function.
    for (const std::string_view offer : engine::Split(row[4], ',')) {
      const auto words = engine::Split(engine::Trim(offer), ' ');
      const bool tokens = words[1].ends_with('t');
      // The way of paying is part of the package name, which lets one item have several prices.
      // ITEM_EU_RING_07_A costs 44000 in one tab and 80 tokens in the next, as two packages.
      const std::string package = fmt::format("PACKAGE_{}{}", words[0],
                                              mall     ? "_MALL"
                                              : tokens ? "_TOKENS"
                                                       : "");
      // The last number is built from group, tab and slot: the third offer in the second tab of
      // the first group gets 1000 + 200 + 2 = 1202. It stays unique while a tab has at most 100
      // offers and a group at most 9 tabs. The longest tab now has 33.
      out.Goods +=
          fmt::format("{}|{}|{}|{}\n", code, package, slot, group * 1000 + tab * 100 + slot);
      // Counted before the check below, which may leave this pass early. Otherwise the offer after
      // a known package would land in the same slot.
      ++slot;
      // A package sold in several places gets a goods row for each, but is described and priced
      // once. The first price met counts and a different one later would be ignored, so keep them
      // equal, as with ITEM_ETC_HP_POTION_01 at 60 in two shops.
      if (std::ranges::find(packages, package) != packages.end()) continue;
      packages.push_back(package);
      out.Packages += fmt::format("{}|SN_{}||xxx\n", package, words[0]);
      out.Contents += fmt::format("{}|{}|1|0|\n", package, words[0]);
      // The middle column follows the way of paying: 2 for the mall's silk, 4 for tokens, 1 for
      // the rest. The t is cut off, so "80t" is written as 80.
      out.Prices += fmt::format("{}|{}|{}\n", package,
                                mall     ? 2
                                : tokens ? 4
                                         : 1,
                                words[1].substr(0, words[1].size() - (tokens ? 1 : 0)));
    }
  }
  return out;
}

}  // namespace

GameFiles ShopTables() {
  // Has to stay alive until the text file is made at the end, because the table list and the names
  // are both read from it.
  const ShopRows shops = Split(Shops);
  const PlainTable shopTables[] = {{"refshopgroup.txt", shops.Groups},
                                   {"refmappingshopgroup.txt", shops.Shops},
                                   {"refmappingshopwithtab.txt", shops.ShopTabs},
                                   {"refshoptab.txt", shops.Tabs},
                                   {"refshopgoods.txt", shops.Goods},
                                   {"refpackageitem.txt", shops.Packages},
                                   {"refscrapofpackageitem.txt", shops.Contents},
                                   {"refpricepolicyofitem.txt", shops.Prices},
                                   {"mallitemmenulistdata.txt", shops.Menu}};
  GameFiles files = TableFiles(shopTables);
  for (const PlainTable& table : Tables) files.push_back(TableFile(table));
  // Fixed and generated names share one file. The view is turned into a std::string first so that
  // + can join the two.
  files.push_back(TextFile("textdata_shops.txt", std::string(Names) + shops.Names));
  return files;
}

}  // namespace sample
