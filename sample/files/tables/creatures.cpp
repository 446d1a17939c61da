/*
 * Builds the tables of characters, monsters, people, pets, structures and gates, with their names
 * and notices. Rows are text with bars between the cells, either typed as literals or put together
 * by small functions, and each block opens with its own titles because the columns differ.
 * CreatureTables() feeds all blocks but the gates to one ObjectTable and the gates to a second,
 * then takes a data file and a names file from both.
 */
#include <fmt/format.h>

#include "gamedata/file_layouts.h"
#include "sample/files/data_rows.h"
#include "sample/files/tables/object_table.h"
#include "sample/files/tables/subjects.h"

namespace sample {
namespace {

// The first index is the sex, 0 for men and 1 for women, the second the figure. The place in a row
// decides the id and the number of the model, so a name put in the middle would shift the figures
// after it. A name left out would compile as an empty one and give the code CHAR_CH_MAN_.
constexpr std::string_view Figures[2][13] = {
    {"ADVENTURER", "BOGY", "FIGHTER", "MERCHANT", "MONK", "MONKEY", "NECROMANCER", "NOBLEBOY",
     "PERFORMER", "PRIEST", "SCHOLAR", "TATTOO", "WARRIOR"},
    {"ADVENTURER", "ASSASSIN", "BOGY", "FIGHTER", "FOX", "KANGSI", "KISAENG", "MERCHANT",
     "NECROMANCERB", "NECROMANCERW", "NOBLEGIRL", "SCHOLAR", "WARRIOR"}};
// Men take 1907 to 1919, women 1920 to 1932, and the first monster follows at 1933. A fourteenth
// figure would run into the next block.
constexpr int FirstMan = 1907, FirstWoman = 1920;

// Tilt: four-legged bodies lie with the ground, 0x64 for 100 % both ways; the others stand upright.
constexpr std::string_view Monsters = R"(
Id | Code | English | Korean | Types | Class | Level | Hp | Mp | Walk | Run | PlateHeight | Range | Tilt | Attacks | Skill | Model | Icon | Scale
1933 | MOB_CH_MANGNYANG | Crag Ram | 바위 산양 | 1.2.1.1 | 0 | 3 | 200 | 40 | 12 | 38 | 13 | 120 | 1684275200 | 1 | 0 | mob/china/mangnyang.bsr
1934 | MOB_CH_MANGNYANG_STRONG | Horned Crag Ram | 뿔 산양 | 1.2.1.1 | 7 | 5 | 420 | 60 | 12 | 40 | 15 | 120 | 1684275200 | 1 | 0 | mob/china/mangnyang.bsr | | 115
1935 | MOB_CH_REEDHOPPER | Reed Hopper | 갈대 토끼 | 1.2.1.1 | 0 | 1 | 70 | 10 | 14 | 42 | 7 | 80 | 1684275200 | 0 | 0 | mob/china/rabbit.bsr
1936 | MOB_CH_MARSHCROW | Marsh Crow | 늪 까마귀 | 1.2.1.1 | 0 | 7 | 310 | 80 | 16 | 46 | 14 | 160 | 0 | 1 | 0 | mob/china/crow.bsr
1937 | MOB_CH_TOLLMAN | Road Robber | 길목 도적 | 1.2.1.1 | 1 | 10 | 680 | 120 | 16 | 48 | 20 | 160 | 0 | 1 | 61003 | mob/china/rider.bsr | item/soldier.ddj
1938 | MOB_CH_TOLLRIDER | Mounted Robber | 말 탄 도적 | 1.2.1.1 | 1 | 11 | 740 | 120 | 20 | 70 | 10 | 200 | 0 | 1 | 0 | mob/china/horseman.bsr
1939 | MOB_CH_OUTRIDER | Robber Outrider | 도적 선봉 | 1.2.1.1 | 1 | 12 | 820 | 120 | 20 | 64 | 26 | 200 | 0 | 1 | 0 | mob/china/outrider.bsr
1947 | MOB_CH_SCARECROW | Straw Sentry | 허수아비 파수병 | 1.2.1.1 | 0 | 12 | 900 | 200 | 10 | 30 | 19 | 140 | 0 | 1 | 61002 | mob/china/scarecrow.bsr
1954 | MOB_CH_TOMBSTONE | The Sleepless Stone | 잠들지 못하는 비석 | 1.2.1.1 | 3 | 20 | 28000 | 4000 | 8 | 24 | 30 | 200 | 0 | 1 | 61002 | mob/china/scarecrow.bsr | | 158
1982 | MOB_CH_TIGERWOMAN | The Striped Queen | 줄무늬 여왕 | 1.2.1.1 | 3 | 20 | 36000 | 6000 | 18 | 60 | 26 | 240 | 0 | 1 | 61001 | mob/china/rider.bsr | | 130
2002 | MOB_OA_URUCHI | Old Thornback | 늙은 가시등 | 1.2.1.1 | 3 | 40 | 90000 | 9000 | 12 | 44 | 28 | 220 | 1684275200 | 1 | 61001 | mob/china/mangnyang.bsr | | 215
3810 | MOB_KK_ISYUTARU | The Mistwife | 안개 여인 | 1.2.1.1 | 3 | 60 | 160000 | 20000 | 14 | 50 | 26 | 260 | 0 | 1 | 61002 | mob/china/scarecrow.bsr | | 137
7550 | MOB_TK_BONELORD | Lord of the Barrow | 고분의 군주 | 1.2.1.1 | 3 | 55 | 140000 | 16000 | 12 | 46 | 30 | 240 | 0 | 1 | 61001 | mob/china/scarecrow.bsr | | 158
7557 | MOB_DH_NACHAL | Ashwing | 잿빛 날개 | 1.2.1.1 | 3 | 80 | 260000 | 30000 | 20 | 70 | 34 | 300 | 0 | 1 | 61001 | mob/china/crow.bsr | | 240
44074 | MOB_CH_MANGNYANG_UNIQUE | Grandfather Ram | 할아버지 산양 | 1.2.1.1 | 3 | 10 | 12000 | 900 | 12 | 40 | 26 | 200 | 1684275200 | 1 | 0 | mob/china/mangnyang.bsr | | 200
44075 | MOB_CH_LAMPTHIEF | The Lamp Thief | 등불 도둑 | 1.2.1.1 | 3 | 30 | 52000 | 8000 | 18 | 64 | 22 | 220 | 0 | 1 | 61002 | mob/china/rider.bsr | | 110
35909 | MOB_GHOST_1 | Pale Guest | 창백한 손님 | 1.2.1.5 | 0 | 15 | 1100 | 300 | 12 | 36 | 18 | 160 | 0 | 1 | 0 | mob/china/scarecrow.bsr
35910 | MOB_GHOST_2 | Grey Guest | 잿빛 손님 | 1.2.1.5 | 0 | 25 | 2300 | 500 | 12 | 36 | 18 | 160 | 0 | 1 | 0 | mob/china/scarecrow.bsr
35911 | MOB_GHOST_3 | Red Guest | 붉은 손님 | 1.2.1.5 | 1 | 35 | 4100 | 800 | 12 | 38 | 18 | 160 | 0 | 1 | 0 | mob/china/scarecrow.bsr
35912 | MOB_GHOST_4 | Black Guest | 검은 손님 | 1.2.1.5 | 1 | 45 | 6600 | 1100 | 12 | 38 | 18 | 160 | 0 | 1 | 0 | mob/china/scarecrow.bsr
35913 | MOB_GHOST_5 | Nameless Guest | 이름 없는 손님 | 1.2.1.5 | 4 | 55 | 15000 | 2400 | 12 | 40 | 24 | 180 | 0 | 1 | 0 | mob/china/scarecrow.bsr | | 126
61101 | MOB_EVENT_PANDORA | Chest of Surprises | 놀람 상자 | 1.2.1.5 | 0 | 1 | 500 | 0 | 0 | 0 | 14 | 0 | 0 | 0 | 0 | structure/chest.bsr
)";

// A person without a shop keeps the empty cell between two bars, or the zone would slide into the
// Shop column.
constexpr std::string_view People = R"(
Id | Code | English | Korean | Types | PlateHeight | Shop | Zone | Model | About
2000 | NPC_CH_SMITH | Smith Oswin | 대장장이 오스윈 | 1.2.2.0 | 19 | GROUP_SMITH | ZONE_HARROW_FORD | npc/smith.bsr | The fire never goes out here.
2001 | NPC_CH_POTION | Weaver Anwen | 직조공 안웬 | 1.2.2.0 | 18 | GROUP_POTION | ZONE_HARROW_FORD | npc/weaver.bsr | Herbs for the road, and news for nothing.
2003 | NPC_CH_ARMOR | Tailor Piers | 재단사 피어스 | 1.2.2.0 | 19 | GROUP_ARMOR | ZONE_HARROW_FORD | npc/tailor.bsr | A good coat is half a shield.
2004 | NPC_CH_WAREHOUSE_M | Storekeeper Edda | 창고지기 에다 | 1.2.2.0 | 18 | | ZONE_HARROW_FORD | npc/storekeeper.bsr | What lies here is yours tomorrow too.
2005 | NPC_CH_HORSE | Stablemaster Joss | 마구간지기 조스 | 1.2.2.0 | 19 | GROUP_STABLE | ZONE_HARROW_FORD | npc/stablemaster.bsr | Every horse here knows the way home.
2006 | NPC_CH_GUILD_MANAGER | Guild Scribe Hale | 길드 서기 헤일 | 1.2.2.0 | 19 | | ZONE_HARROW_FORD | npc/scribe.bsr | A name, a seal, and the guild stands.
2007 | NPC_CH_SPECIALTY | Trader Ilse | 교역상 일세 | 1.2.2.0 | 18 | GROUP_TRADE | ZONE_HARROW_FORD | npc/trader.bsr | Wool goes out, spice comes in.
2008 | NPC_CH_ACCESSORY | Jeweller Bram | 보석상 브램 | 1.2.2.0 | 19 | GROUP_ACCESSORY | ZONE_HARROW_FORD | npc/jeweller.bsr | Small things carry far.
2009 | NPC_CH_FORTRESS_MANAGER | Steward Maud | 집사 모드 | 1.2.2.0 | 18 | | ZONE_HARROW_FORD | npc/steward.bsr | The keep remembers who defends it.
2010 | NPC_SANDS_WAREHOUSE | Storekeeper Wenna | 창고지기 웨나 | 1.2.2.0 | 18 | | ZONE_SANDS | npc/storekeeper.bsr | The tide takes nothing out of my hut.
2011 | NPC_SANDS_PEDDLER | Peddler Tam | 행상 탐 | 1.2.2.0 | 18 | GROUP_SANDS | ZONE_SANDS | npc/trader.bsr | What I can carry, I can sell.
2012 | NPC_HERONS_HERMIT | Hermit Osk | 은둔자 오스크 | 1.2.2.0 | 19 | | ZONE_HERONS | npc/scribe.bsr | Whoever hears me is too near.
9251 | NPC_CH_GACHA_MACHINE | Old Lotte's Wheel | 로테 할머니의 물레 | 1.2.2.0 | 18 | | ZONE_HARROW_FORD | npc/spinner.bsr | One turn, one surprise.
)";

// In the order of the arguments in Pets(). A new column needs a value in that format and in the
// row typed after the loop.
constexpr std::string_view PetTitles =
    "Id | Code | English | Korean | Types | Level | Hp | Walk | Run | Growth | Attacks | CanSell | "
    "Tilt | Model | Icon\n";

// What the pets of one family share. Families are filled by position, so the order of the fields
// matters, and the last ones may be left out: the heron stops at Ids and has no hunger, no attack
// and no sale.
struct PetFamily {
  std::string_view Code, English, Korean, Types, Model, Icon;
  int Hp, Run;
  // The place in this list gives a pet its number, so an id put in the middle changes the code and
  // Hp of those behind it.
  std::vector<int> Ids;
  int Hunger = 0;  // that it gets in a minute
  bool Attacks = false, CanSell = false;
};

std::string Pets() {
  const PetFamily families[] = {
      {"COS_T_CART",
       "Ox Cart",
       "소달구지",
       "1.2.3.2",
       "cos/cart.bsr",
       "item/cart.ddj",
       4000,
       40,
       {2183, 2184, 2185, 2186, 2187, 2188, 2189},
       0,
       false,
       true},
      {"COS_C_HORSE",
       "Vale Horse",
       "골짜기 말",
       "1.2.3.1",
       "cos/horse.bsr",
       "item/horse.ddj",
       900,
       100,
       {2190, 2191, 2192, 2193, 2194, 2195, 2196, 3912, 3913, 3914, 3915},
       0,
       false,
       true},
      {"COS_C_RAM",
       "Riding Ram",
       "탈것 산양",
       "1.2.3.1",
       "cos/ram.bsr",
       "item/ram.ddj",
       1400,
       110,
       {3916, 3917, 3918, 3919, 3920, 19569, 22691, 22692, 22873, 23230, 23240},
       0,
       true,
       true},
      {"COS_C_BIRD",
       "Stilt Heron",
       "장다리 왜가리",
       "1.2.3.1",
       "cos/bird.bsr",
       "item/heron.ddj",
       1100,
       120,
       {23249, 23250, 23258, 23310, 23319, 23865, 23875, 23905, 24349}},
      {"COS_P_RAM",
       "Young Ram",
       "새끼 산양",
       "1.2.3.3",
       "cos/ram.bsr",
       "item/ram.ddj",
       600,
       70,
       {6106, 9523, 22864, 23087, 23309},
       100,
       true},
      {"COS_P_CROW",
       "Marsh Crow",
       "늪 까마귀",
       "1.2.3.3",
       "cos/bird.bsr",
       "item/crow.ddj",
       500,
       80,
       {7063, 22865, 23576, 23716},
       100,
       true},
      {"COS_P_HARE",
       "Brown Hare",
       "갈색 토끼",
       "1.2.3.4",
       "cos/rabbit.bsr",
       "item/hare.ddj",
       100,
       90,
       {10369, 23857, 23858}},
  };
  std::string rows(PetTitles);
  for (const PetFamily& family : families) {
    int number = 0;
    for (const int id : family.Ids) {
      ++number;
      // Hp grows by 50 with the number: the first cart, 2183, gets 4000 + 50 = 4050 and the
      // seventh, 2189, gets 4350. Hunger goes under Growth. The {:d} writes the two flags as 1 or
      // 0, where fmt would otherwise print true or false. 1684275200 is 0x64640000, the same tilt
      // as that of the four-legged monsters.
      rows += fmt::format("{}|{}_{}|{}|{}|{}|1|{}|16|{}|{}|{:d}|{:d}|1684275200|{}|{}\n", id,
                          family.Code, number, family.English, family.Korean, family.Types,
                          family.Hp + 50 * number, family.Run, family.Hunger, family.Attacks,
                          family.CanSell, family.Model, family.Icon);
    }
  }
  // Typed apart because its code ends without a number, which the loop would add. Its Hp is the
  // bare 100 of the hares, without a step of 50.
  rows +=
      "7493|COS_P_SPOT_RABBIT|Spotted Hare|점박이 "
      "토끼|1.2.3.4|1|100|16|90|0|0|0|1684275200|cos/rabbit.bsr|item/hare.ddj\n";
  return rows;
}

std::string Flags() {
  std::string rows = "Id | Code | English | Korean | Types | Hp | Model\n";
  // Counts from 1, so that ids 23921 to 23928 go with codes 01 to 08.
  for (int number = 1; number <= 8; ++number)
    rows += fmt::format(
        "{}|STRUCTURE_FLAG_{:02}|Field Banner|전장의 깃발|4.1.0.0|5000|structure/flag.bsr\n",
        23920 + number, number);
  // These rows come under the titles above, so their cells keep the order of the banners.
  return rows + R"(
61201 | STRUCTURE_BARRICADE_05 | Barricade | 방책 | 4.1.0.0 | 20000 | structure/barricade.bsr
61202 | STRUCTURE_TOWER_01 | Watchtower | 망루 | 4.1.0.0 | 60000 | structure/tower.bsr
61203 | STRUCTURE_GATE_01 | Fortress Gate | 요새 성문 | 4.1.0.0 | 80000 | structure/gate.bsr
61204 | STRUCTURE_HEART_01 | Heart of the Fortress | 요새의 심장 | 4.1.0.0 | 120000 | structure/heart.bsr
)";
}

// Characters() and CharacterCodes() both come here, so the table and the list spell a code alike.
// Takes sex 0 or 1 and figure 0 to 12, the bounds of Figures.
std::string CodeOf(int sex, int figure) {
  return fmt::format("CHAR_CH_{}_{}", sex == 0 ? "MAN" : "WOMAN", Figures[sex][figure]);
}

std::string Characters() {
  std::string rows = "Id | Code | Types | Country | Walk | Run | PlateHeight | Hp | Mp | Model\n";
  for (int sex = 0; sex < 2; ++sex)
    for (int figure = 0; figure < 13; ++figure) {
      const std::string_view body = sex == 0 ? "man" : "woman";
      // The figure counts from 0 in the id and from 1 in the model: sex 1 and figure 4 give 1924,
      // CHAR_CH_WOMAN_FOX and char/woman_05.bsr.
      rows += fmt::format("{}|{}|1.1.0.0|0|16|50|18|200|200|char/{}_{:02}.bsr\n",
                          (sex == 0 ? FirstMan : FirstWoman) + figure, CodeOf(sex, figure), body,
                          figure + 1);
    }
  return rows;
}

// Codes of the monsters whose coming and end everybody hears of.
std::string UniqueNotices() {
  std::string texts;
  // Reads the literal that also fills the table, so a monster raised to class 3 gets its notices
  // without a change here.
  for (const DataRow& row : DataRows(Monsters)) {
    // Cell 5 is Class, counted from Id as 0; a column put in before it would break this test.
    // Eight monsters pass and give three texts each.
    if (row[5] != "3") continue;
    // The cells are key, English and Korean. Numbered places let one argument stand in several
    // spots, and %s means nothing to fmt, so it stays in the text as it is.
    texts += fmt::format(
        "UIIT_MSG_APPEAR_{0} | {1} was seen in the vale! | {2}이(가) 나타났습니다!\n"
        "UIIT_MSG_DEAD_{0} | %s has defeated {1}! | %s님이 {2}을(를) 쓰러뜨렸습니다!\n"
        "UIIT_MSG_ANYONE_DEAD_{0} | {1} has fallen. | {2}이(가) 쓰러졌습니다.\n",
        row[1], row[2], row[3]);
  }
  return texts;
}

// Instance is the last column, so the gates without one can end at Model.
constexpr std::string_view Gates = R"(
Id | Code | English | Korean | Types | PlateHeight | Zone | Model | Instance
2094 | STORE_TOMB_GATE_IN | Door of the Old Barrow | 옛 고분의 문 | 4.2.0.0 | 30 | ZONE_HARROW_FORD | structure/barrow_door.bsr
2095 | STORE_TOMB_GATE_OUT | Way back to the Vale | 골짜기로 돌아가는 길 | 4.2.0.0 | 30 | ZONE_BARROW | structure/barrow_door.bsr
2096 | STORE_CH_FERRY | Ferry of Harrow Ford | 해로 포드 나룻배 | 4.2.0.0 | 20 | ZONE_HARROW_FORD | structure/ferry.bsr
2098 | STORE_SANDS_FERRY | Ferry of Long Sands | 긴 모래톱 나룻배 | 4.2.0.0 | 20 | ZONE_SANDS | structure/ferry.bsr
2099 | STORE_SNOWGATE_COACH | Sledge of Snowgate | 눈문 썰매 | 4.2.0.0 | 20 | ZONE_SNOWGATE | structure/ferry.bsr
2097 | STORE_HALL_GATE | Door of the Sunken Hall | 가라앉은 전당의 문 | 4.1.1.0 | 30 | ZONE_BARROWS | structure/barrow_door.bsr | 1;1;10;60
)";

}  // namespace

// Men first, in the order of the ids: place i belongs to id 1907 + i, because the women start 13
// after the men. Place 17 is the fox, 1924.
std::vector<std::string> CharacterCodes() {
  std::vector<std::string> codes;
  for (int sex = 0; sex < 2; ++sex)
    for (int figure = 0; figure < 13; ++figure) codes.push_back(CodeOf(sex, figure));
  return codes;
}

GameFiles CreatureTables() {
  // Two tables, since the gates go to a data file and a names file of their own.
  ObjectTable creatures, gates;
  creatures.Add(Characters());
  creatures.Add(Monsters);
  creatures.Add(People);
  creatures.Add(Pets());
  creatures.Add(Flags());
  gates.Add(Gates);
  // The first file is a list with a single row, the name of the second, so a new name for that one
  // has to be set in both places. Files are made after the last Add(), when the tables hold all
  // their rows.
  return {{std::string(gamedata::TextDataFolder) + "characterdata.txt",
           TableWriter().Row({"characterdata_5000.txt"}).Bytes()},
          creatures.File("characterdata_5000.txt"),
          creatures.Names("textdata_creatures.txt"),
          gates.File("teleportbuilding.txt"),
          gates.Names("textdata_gates.txt"),
          TextFile("textevent.txt", UniqueNotices())};
}

}  // namespace sample
