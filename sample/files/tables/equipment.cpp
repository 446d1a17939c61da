/*
 * Makes the rows of what a character can put on, as text with bars between the cells. Clothes()
 * and FirstClothes() cross small tables of parts and kinds and work out ids, defence and icons
 * from them; weapons, shields, jewels and cloaks are typed by hand, and Costumes() deals three
 * looks out over a list of ids. EquipmentRows() joins the blocks under one line of titles, so all
 * of them must keep the same order of columns.
 */
#include "sample/files/tables/equipment.h"

#include <fmt/format.h>
#include <string_view>

#include "sample/files/models/clothes_dyes.h"

namespace sample {
namespace {

// An item that lacks a value in the middle needs an empty cell there, while a row may stop early
// at its end: only Clothes() fills Set.
constexpr std::string_view Titles =
    "Id | Code | English | Korean | Types | Class | Slot | WeaponKind | Level | Degree | "
    "Durability "
    "| Attack | Defence | MagicDefence | Reach | Critical | Price | SellPrice | Options | Stack "
    "| Icon | Model | Set\n";

// Offset is added to the first id of a set. Slot counts from 0, but the last number in Types from
// 1, so the rows write Slot + 1 there.
struct Part {
  std::string_view Code, English, Korean, Model;
  // The six covers add up to 600, which makes 100 the average; the coat alone meets 240.
  int Offset, Slot, Cover;  // how much of a blow it meets, in percent of the average
  WornSlot Place;
  std::string_view Icons[3];  // by cut
};
// FirstClothes() picks parts by their place here, so another order would change what new
// characters wear.
constexpr Part Parts[] = {
    {"HA", "cap", "모자", "helm", 0, 0, 70, WornSlot::Head, {"hood", "cap", "helm"}},
    {"SA",
     "shoulders",
     "어깨 보호대",
     "shoulder",
     72,
     2,
     70,
     WornSlot::Shoulders,
     {"pads", "pads", "pads"}},
    {"BA", "coat", "상의", "chest", 108, 1, 240, WornSlot::Chest, {"chest", "chest", "chest"}},
    {"LA", "trousers", "하의", "legs", 144, 4, 120, WornSlot::Legs, {"legs", "legs", "legs"}},
    {"AA", "gloves", "장갑", "hands", 180, 3, 50, WornSlot::Hands, {"hands", "hands", "hands"}},
    {"FA", "boots", "신발", "feet", 216, 5, 50, WornSlot::Feet, {"feet", "feet", "feet"}}};

// Type is the third number in Types. Magic defence is 29 less Defence, so a kind that gains in one
// loses in the other: cloth has 8 and 21, heavy 17 and 12.
struct Kind {
  std::string_view Code, English, Korean;
  int Type, Defence;
};
// Set::Cut and Part::Icons use this order, and Icon() casts the same number to Cut, so the three
// must change together.
constexpr Kind Kinds[] = {{"CLOTHES", "Weaver's", "직조공", 1, 8},
                          {"LIGHT", "Rover's", "방랑자", 2, 12},
                          {"HEAVY", "Warden's", "파수꾼", 3, 17}};

struct Set {
  // The id of the cap; the other parts follow at their offsets. The sets at 287 and 313 overlap in
  // range but share no id, because offsets are multiples of 36 and the two lie 26 apart.
  int First;
  char Sex;
  int Cut, Degree;
};
constexpr Set Sets[] = {{287, 'M', 0, 1},  {313, 'M', 1, 3},  {4254, 'M', 0, 8}, {4506, 'M', 1, 8},
                        {4758, 'M', 2, 8}, {1069, 'W', 0, 1}, {1301, 'W', 1, 3}, {5010, 'W', 0, 8},
                        {5262, 'W', 1, 8}, {5514, 'W', 2, 8}};

// As it is worn.
std::string Icon(const Part& part, int cut, int degree, char sex) {
  // Degrees below 3 give 0, 3 to 7 give 1, and 8 or more give 2, so the three degrees in Sets each
  // have a look of their own.
  const int third = degree < 3 ? 0 : degree < 8 ? 1 : 2;
  const Cloth cloth = ClothOf(static_cast<Cut>(cut), part.Place, third, sex == 'W');
  return fmt::format("item/{}_{}.ddj", part.Icons[cut], NameOf(cloth));
}

std::string Clothes() {
  std::string rows;
  for (const Set& set : Sets) {
    const Kind& cut = Kinds[set.Cut];
    for (const Part& part : Parts) {
      // Goes by the set and not by the part, so a cap costs as much as a coat. Cloth of degree 1
      // costs 120 * 1 * 2 = 240, heavy of degree 8 costs 120 * 64 * 4 = 30720 and sells for a
      // fifth, 6144.
      const int price = 120 * set.Degree * set.Degree * (set.Cut + 2);
      // Defence is multiplied out before the division by 100, so whole numbers lose less: the
      // heavy coat of degree 8 gets 17 * 8 * 240 / 100 = 326, and 12 * 8 * 240 / 100 = 230 against
      // magic. Levels step by 8, which makes degrees 1, 3 and 8 start at 1, 17 and 57. The last
      // cell is the same for the six parts and marks them as one set.
      rows += fmt::format(
          "{}|ITEM_CH_{}_{}_{:02}_{}|{} {}|{} {}|3.1.{}.{}|0|{}||{}|{}|{}||{}|{}|||{}|{}|3|1|{}|"
          "item/{}_{}_{:02}.bsr|SET_{}_{}_{:02}\n",
          set.First + part.Offset, set.Sex, cut.Code, set.Degree, part.Code, cut.English,
          part.English, cut.Korean, part.Korean, cut.Type, part.Slot + 1, part.Slot,
          set.Degree * 8 - 7, set.Degree, 40 + 4 * set.Degree,
          cut.Defence * set.Degree * part.Cover / 100,
          (29 - cut.Defence) * set.Degree * part.Cover / 100, price, price / 5,
          Icon(part, set.Cut, set.Degree, set.Sex),
          cut.Code == "CLOTHES" ? "clothes"
          : cut.Code == "LIGHT" ? "light"
                                : "heavy",
          part.Model, set.Degree, set.Sex, cut.Code, set.Degree);
    }
  }
  return rows;
}

// What a new character can wear: heavy, light and cloth, for men and women.
std::string FirstClothes() {
  // The numbers in PartsWorn are places in Parts: coat, trousers and boots.
  constexpr int FirstOfMen = 3637, PartsWorn[] = {2, 3, 5};
  std::string rows;
  // Ids follow the order of the loops, from the men's heavy coat at 3637 to the women's cloth
  // boots at 3654. Turning the loops round would give these ids to other clothes.
  int id = FirstOfMen;
  for (const char sex : {'M', 'W'})
    for (const int kind : {2, 1, 0})
      for (const int worn : PartsWorn) {
        const Kind& cut = Kinds[kind];
        const Part& part = Parts[worn];
        // Dividing by 300 leaves about a third of what degree 1 has: 17 * 240 / 300 = 13 for the
        // heavy coat, against 40. Cloth boots get 8 * 50 / 300 = 1; with a cover below 38 they
        // would get 0.
        rows += fmt::format(
            "{}|ITEM_CH_{}_{}_DEF_{}|Plain {}|소박한 "
            "{}|3.1.{}.{}|0|{}||1|1|30||{}|{}|||20|4|0|1|{}|"
            "item/{}_{}_01.bsr\n",
            id++, sex, cut.Code, part.Code, part.English, part.Korean, cut.Type, part.Slot + 1,
            part.Slot, cut.Defence * part.Cover / 300, (29 - cut.Defence) * part.Cover / 300,
            Icon(part, kind, 1, sex),
            kind == 0   ? "clothes"
            : kind == 1 ? "light"
                        : "heavy",
            part.Model);
      }
  return rows;
}

// Attack is a range with a colon. Shields and jewels leave the weapon kind, attack, reach and
// critical empty and fill the two defences. Selling prices are typed too and keep to a fifth of
// the price, as in Clothes().
constexpr std::string_view Weapons = R"(
3632 | ITEM_CH_SWORD_DEF | Plain Sword | 소박한 검 | 3.1.6.2 | 0 | 6 | 2 | 1 | 1 | 30 | 8:11 | | | 6 | 2 | 40 | 8 | 0 | 1 | item/sword.ddj | item/weapon/sword.bsr
3633 | ITEM_CH_BLADE_DEF | Plain Blade | 소박한 도 | 3.1.6.3 | 0 | 6 | 3 | 1 | 1 | 30 | 9:12 | | | 6 | 4 | 40 | 8 | 0 | 1 | item/blade.ddj | item/weapon/blade.bsr
3634 | ITEM_CH_SPEAR_DEF | Plain Spear | 소박한 창 | 3.1.6.4 | 0 | 6 | 4 | 1 | 1 | 30 | 10:15 | | | 18 | 2 | 40 | 8 | 0 | 1 | item/spear.ddj | item/weapon/spear.bsr
3635 | ITEM_CH_TBLADE_DEF | Plain Glaive | 소박한 언월도 | 3.1.6.5 | 0 | 6 | 5 | 1 | 1 | 30 | 11:16 | | | 18 | 3 | 40 | 8 | 0 | 1 | item/glaive.ddj | item/weapon/glaive.bsr
3636 | ITEM_CH_BOW_DEF | Plain Bow | 소박한 활 | 3.1.6.6 | 0 | 6 | 6 | 1 | 1 | 30 | 7:14 | | | 180 | 5 | 40 | 8 | 0 | 1 | item/bow.ddj | item/weapon/bow.bsr
71 | ITEM_CH_SWORD_01_A | Ford Sword | 여울의 검 | 3.1.6.2 | 0 | 6 | 2 | 1 | 1 | 42 | 14:19 | | | 6 | 3 | 240 | 48 | 3 | 1 | item/sword_2.ddj | item/weapon/sword.bsr
80 | ITEM_CH_SWORD_02_A | Harrow Sword | 써레 검 | 3.1.6.2 | 0 | 6 | 2 | 8 | 2 | 46 | 26:34 | | | 6 | 3 | 1200 | 240 | 3 | 1 | item/sword_2.ddj | item/weapon/sword.bsr
107 | ITEM_CH_BLADE_01_A | Ford Blade | 여울의 도 | 3.1.6.3 | 0 | 6 | 3 | 1 | 1 | 42 | 15:21 | | | 6 | 5 | 240 | 48 | 3 | 1 | item/blade_2.ddj | item/weapon/blade.bsr
143 | ITEM_CH_SPEAR_01_A | Ford Spear | 여울의 창 | 3.1.6.4 | 0 | 6 | 4 | 1 | 1 | 42 | 16:24 | | | 18 | 3 | 240 | 48 | 3 | 1 | item/spear_2.ddj | item/weapon/spear.bsr
179 | ITEM_CH_TBLADE_01_A | Ford Glaive | 여울의 언월도 | 3.1.6.5 | 0 | 6 | 5 | 1 | 1 | 42 | 17:26 | | | 18 | 4 | 240 | 48 | 3 | 1 | item/glaive_2.ddj | item/weapon/glaive.bsr
215 | ITEM_CH_BOW_01_A | Ford Bow | 여울의 활 | 3.1.6.6 | 0 | 6 | 6 | 1 | 1 | 42 | 12:22 | | | 180 | 6 | 240 | 48 | 3 | 1 | item/bow_2.ddj | item/weapon/bow.bsr
113 | ITEM_CH_BLADE_03_A | Reed Cutter | 갈대 베는 도 | 3.1.6.3 | 1 | 6 | 3 | 16 | 3 | 50 | 44:58 | | | 6 | 6 | 3900 | 780 | 3 | 1 | item/blade_2.ddj | item/weapon/blade.bsr
4038 | ITEM_CH_SWORD_08_A | Lantern Sword | 등불의 검 | 3.1.6.2 | 0 | 6 | 2 | 64 | 8 | 72 | 286:352 | | | 6 | 8 | 98000 | 19600 | 5 | 1 | item/sword_3.ddj | item/weapon/lantern_sword.bsr
4074 | ITEM_CH_BLADE_08_A | Gull Wing | 갈매기 날개 | 3.1.6.3 | 0 | 6 | 3 | 64 | 8 | 72 | 298:370 | | | 6 | 12 | 98000 | 19600 | 5 | 1 | item/blade_3.ddj | item/weapon/blade.bsr
4110 | ITEM_CH_SPEAR_08_A | Ridge Spear | 산등성이 창 | 3.1.6.4 | 0 | 6 | 4 | 64 | 8 | 72 | 320:431 | | | 18 | 6 | 98000 | 19600 | 5 | 1 | item/spear_3.ddj | item/weapon/spear.bsr
4146 | ITEM_CH_TBLADE_08_A | Heronbill | 왜가리 부리 | 3.1.6.5 | 0 | 6 | 5 | 64 | 8 | 72 | 318:402 | | | 18 | 12 | 98000 | 19600 | 5 | 1 | item/glaive_3.ddj | item/weapon/glaive.bsr
4182 | ITEM_CH_BOW_08_A | Evening Bow | 저녁의 활 | 3.1.6.6 | 0 | 6 | 6 | 64 | 8 | 72 | 210:396 | | | 200 | 16 | 98000 | 19600 | 5 | 1 | item/bow_3.ddj | item/weapon/bow.bsr
61301 | ITEM_CH_SWORD_09_B_RARE | Seal of Moon Sword | 달의 인장 검 | 3.1.6.2 | 2 | 6 | 2 | 72 | 9 | 80 | 384:470 | | | 6 | 12 | 240000 | 48000 | 7 | 1 | item/sword_3.ddj | item/weapon/sword.bsr
61302 | ITEM_CH_BLADE_09_B_RARE | Seal of Moon Blade | 달의 인장 도 | 3.1.6.3 | 2 | 6 | 3 | 72 | 9 | 80 | 398:492 | | | 6 | 16 | 240000 | 48000 | 7 | 1 | item/blade_3.ddj | item/weapon/blade.bsr
61303 | ITEM_CH_SPEAR_09_B_RARE | Seal of Moon Spear | 달의 인장 창 | 3.1.6.4 | 2 | 6 | 4 | 72 | 9 | 80 | 426:570 | | | 18 | 8 | 240000 | 48000 | 7 | 1 | item/spear_3.ddj | item/weapon/spear.bsr
61304 | ITEM_CH_TBLADE_09_B_RARE | Seal of Moon Glaive | 달의 인장 언월도 | 3.1.6.5 | 2 | 6 | 5 | 72 | 9 | 80 | 422:536 | | | 18 | 15 | 240000 | 48000 | 7 | 1 | item/glaive_3.ddj | item/weapon/glaive.bsr
61305 | ITEM_CH_BOW_09_B_RARE | Seal of Moon Bow | 달의 인장 활 | 3.1.6.6 | 2 | 6 | 6 | 72 | 9 | 80 | 282:528 | | | 200 | 20 | 240000 | 48000 | 7 | 1 | item/bow_3.ddj | item/weapon/bow.bsr
251 | ITEM_CH_SHIELD_01_A | Millwheel Shield | 물레방아 방패 | 3.1.4.1 | 0 | 7 | | 1 | 1 | 42 | | 12 | 8 | | | 220 | 44 | 3 | 1 | item/shield.ddj | item/weapon/shield.bsr
257 | ITEM_CH_SHIELD_03_A | Blue Kite Shield | 푸른 연 방패 | 3.1.4.1 | 1 | 7 | | 16 | 3 | 58 | | 38 | 26 | | | 3600 | 720 | 3 | 1 | item/shield_2.ddj | item/weapon/shield.bsr
4218 | ITEM_CH_SHIELD_08_A | Evening Gate | 저녁의 문 | 3.1.4.1 | 0 | 7 | | 64 | 8 | 76 | | 142 | 98 | | | 92000 | 18400 | 5 | 1 | item/shield_3.ddj | item/weapon/shield.bsr
1841 | ITEM_CH_EARRING_03_A | River Drop | 강물 방울 | 3.1.5.1 | 0 | 9 | | 16 | 3 | 0 | | 6 | 9 | | | 2800 | 560 | 3 | 1 | item/ear.ddj |
1877 | ITEM_CH_NECKLACE_03_A | Ember Pendant | 불씨 목걸이 | 3.1.5.2 | 1 | 10 | | 16 | 3 | 0 | | 8 | 12 | | | 3400 | 680 | 3 | 1 | item/neck.ddj |
1805 | ITEM_CH_RING_03_A | Ford Ring | 여울의 반지 | 3.1.5.3 | 0 | 11 | | 16 | 3 | 0 | | 4 | 7 | | | 2200 | 440 | 3 | 1 | item/ring.ddj |
61310 | ITEM_EU_RING_07_A | Harbour Ring | 항구의 반지 | 3.1.12.3 | 0 | 11 | | 56 | 7 | 0 | | 18 | 30 | | | 44000 | 8800 | 4 | 1 | item/ring_2.ddj |
22913 | ITEM_CH_M_TRADE_TRADER_01 | Trader's Cloak | 상인의 망토 | 3.1.7.1 | 0 | 8 | | 20 | 1 | 60 | | 30 | 30 | | | 5000 | 1000 | 0 | 1 | item/hood_saffron.ddj | item/suit_trader.bsr
22914 | ITEM_CH_M_TRADE_THIEF_01 | Thief's Cloak | 도적의 망토 | 3.1.7.2 | 0 | 8 | | 20 | 1 | 60 | | 30 | 30 | | | 5000 | 1000 | 0 | 1 | item/hood_night.ddj | item/suit_thief.bsr
22915 | ITEM_CH_M_TRADE_HUNTER_01 | Hunter's Cloak | 사냥꾼의 망토 | 3.1.7.3 | 0 | 8 | | 20 | 1 | 60 | | 30 | 30 | | | 5000 | 1000 | 0 | 1 | item/hood_moss.ddj | item/suit_hunter.bsr
24409 | ITEM_MALL_DEVIL_SPIRIT_01 | Barrow Spirit | 고분의 정령 | 3.1.14.1 | 1 | 4 | | 1 | 1 | 0 | | 40 | 40 | | | 0 | 0 | 0 | 1 | item/lantern.ddj | item/spirit.bsr
)";

std::string Costumes() {
  struct Costume {
    std::string_view English, Korean, Icon;
    // The last number in Types; one less is the slot.
    int Type;
  };
  constexpr Costume Costumes[] = {{"Festival Hat", "축제 모자", "hat_madder", 1},
                                  {"Festival Coat", "축제 외투", "chest_plum", 2},
                                  {"Paper Wings", "종이 날개", "wings", 3}};
  // Each id stands for a pair, the man's and, one higher, the woman's, so neighbours must lie at
  // least 2 apart, as 24266 and 24268 do.
  constexpr int Ids[] = {23272, 24262, 24266, 24268, 24272, 24298, 24306, 36919,
                         36925, 36931, 39286, 39292, 39298, 41473, 41481, 41489,
                         41497, 41513, 41830, 41832, 41866, 41868, 41870};
  std::string rows;
  int number = 0;
  for (const int id : Ids) {
    // The count picks the look before it is raised and goes into the code after. The second id,
    // 24262, takes Costumes[1], the coat, and becomes ITEM_MALL_AVATAR_M_02, with 24263 for women.
    const Costume& costume = Costumes[number++ % 3];
    for (const int sex : {0, 1})
      rows += fmt::format(
          "{}|ITEM_MALL_AVATAR_{}_{:02}|{}|{}|3.1.13.{}|1|{}||1|1|0||||||0|0|4|1|item/{}.ddj|"
          "item/avatar_{}.bsr\n",
          id + sex, sex == 0 ? 'M' : 'W', number, costume.English, costume.Korean, costume.Type,
          costume.Type - 1, costume.Icon, costume.Type);
  }
  // Typed by hand because it leaves the rule of the loop: type 4 would give slot 3, but the robe
  // goes in slot 1 like the coat, whose model it shares.
  return rows +
         "61320|ITEM_MALL_AVATAR_M_NASRUN|Robe of the First Weaver|첫 직조공의 "
         "예복|3.1.13.4|2|1||1|1|"
         "0||||||0|0|6|1|item/chest_plum.ddj|item/avatar_2.bsr\n";
}

}  // namespace

std::string EquipmentRows() {
  // Titles come first, as the blocks have none. Each piece ends with a line break, so the next
  // begins on a new line.
  return std::string(Titles) + Clothes() + FirstClothes() + std::string(Weapons) + Costumes();
}

}  // namespace sample
