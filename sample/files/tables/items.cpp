/*
 * Gathers the game's items from blocks of plain rows and writes them as two data files, two text
 * files and one list. Equipment comes from EquipmentRows; the other goods are the four constants
 * below, split by the columns they need, so that scrolls can have cast times without an empty
 * field in other rows. An ObjectTable reads each block by the titles in its first row and sets
 * names and descriptions aside. ItemTables fills both tables before it asks them for files, and
 * itemdata.txt names the data files that the same call returns.
 */
#include "gamedata/file_layouts.h"
#include "sample/files/tables/equipment.h"
#include "sample/files/tables/object_table.h"
#include "sample/files/tables/subjects.h"

namespace sample {
namespace {

// Each field belongs to the title at the same place. A row may end early, as the gold rows do
// after Level, but a gap before a later field needs its bars: Weapon Elixir has four empty fields
// for Mall, Scroll, Seconds and UseSkill, so that its sentence lands in About. Some numbers stand
// twice and must change together. The Small Red Draught has 120 both in Scroll and in its text,
// and the Larger Bag has 2419200 Seconds, which is 28 days of 86400, for the four weeks of its
// text.
constexpr std::string_view Goods = R"(
Id | Code | English | Korean | Types | Class | Stack | Price | SellPrice | Icon | Level | Mall | Scroll | Seconds | UseSkill | About | Effects
61401 | ITEM_ETC_HP_POTION_01 | Small Red Draught | 작은 붉은 물약 | 3.3.1.1 | 0 | 250 | 60 | 12 | item/hp.ddj | 1 | | 120 | | | Restores 120 health. | ITEM_HP_POTION
61402 | ITEM_ETC_HP_POTION_02 | Red Draught | 붉은 물약 | 3.3.1.1 | 0 | 250 | 150 | 30 | item/hp.ddj | 10 | | 370 | | | Restores 370 health. | ITEM_HP_POTION
61404 | ITEM_ETC_HP_POTION_04 | Large Red Draught | 큰 붉은 물약 | 3.3.1.1 | 0 | 250 | 480 | 96 | item/hp.ddj | 40 | | 1200 | | | Restores 1,200 health. | ITEM_HP_POTION
61411 | ITEM_ETC_MP_POTION_01 | Small Blue Draught | 작은 푸른 물약 | 3.3.1.2 | 0 | 250 | 60 | 12 | item/mp.ddj | 1 | | 120 | | | Restores 120 mana. | ITEM_MP_POTION
61412 | ITEM_ETC_MP_POTION_02 | Blue Draught | 푸른 물약 | 3.3.1.2 | 0 | 250 | 150 | 30 | item/mp.ddj | 10 | | 370 | | | Restores 370 mana. | ITEM_MP_POTION
61421 | ITEM_ETC_VIGOR_POTION_01 | Green Draught | 초록 물약 | 3.3.1.3 | 0 | 100 | 900 | 180 | item/vigor.ddj | 20 | | 500 | | | Restores health and mana. | ITEM_VIGOR_POTION
61431 | ITEM_ETC_CURE_ALL_01 | Plum Pill | 자두 알약 | 3.3.2.1 | 0 | 100 | 200 | 40 | item/pill.ddj | 1 | | 3 | | | Cures poison, fire and frost.
61432 | ITEM_ETC_CURE_RANDOM_01 | Bitter Root | 쓴 뿌리 | 3.3.2.2 | 0 | 100 | 400 | 80 | item/herb.ddj | 1 | | 3 | | | Clears the head and lifts curses.
61441 | ITEM_ETC_GOLD_01 | Gold | 골드 | 3.3.5.0 | 0 | 1 | 0 | 0 | item/coin.ddj | 1 |
61442 | ITEM_ETC_GOLD_02 | Gold | 골드 | 3.3.5.0 | 0 | 1 | 0 | 0 | item/coin.ddj | 1 |
61443 | ITEM_ETC_GOLD_03 | Heap of Gold | 금더미 | 3.3.5.0 | 0 | 1 | 0 | 0 | item/coin.ddj | 1 |
61452 | ITEM_ETC_AMMO_ARROW_01 | Arrows | 화살 | 3.3.4.1 | 0 | 1000 | 1 | 0 | item/arrows.ddj | 1 |
61453 | ITEM_ETC_FOOD_01 | Oat Bread | 귀리빵 | 3.3.1.9 | 0 | 50 | 120 | 24 | item/food.ddj | 1 | | 2500 | | | Every pet likes it.
61454 | ITEM_ETC_COS_HP_POTION_01 | Herb Mash | 약초 죽 | 3.3.1.4 | 0 | 50 | 180 | 36 | item/herb.ddj | 1 | | 300 | | | Restores 300 health of a pet.
61455 | ITEM_ETC_COS_REVIVAL_01 | Grass of Life | 생명의 풀 | 3.3.1.5 | 0 | 50 | 1200 | 240 | item/herb.ddj | 1 | | 50 | | | Brings a fallen pet back.
61461 | ITEM_ETC_ARCHEMY_REINFORCE_RECIPE_WEAPON_A | Weapon Elixir | 무기 강화제 | 3.3.10.1 | 0 | 50 | 3000 | 600 | item/powder.ddj | 1 | | | | | Strengthens a weapon by one step.
61462 | ITEM_ETC_ARCHEMY_REINFORCE_PROB_UP_A_08 | Lucky Powder | 행운의 가루 | 3.3.10.2 | 0 | 250 | 900 | 180 | item/powder_2.ddj | 64 | | | | | A pinch helps the elixir along.
61463 | ITEM_ETC_ARCHEMY_MAGICSTONE_STR_08 | Stone of Strength | 힘의 돌 | 3.3.11.1 | 0 | 50 | 2600 | 520 | item/gem.ddj | 64 |
61464 | ITEM_ETC_ARCHEMY_MAGICSTONE_ATHANASIA_11 | Stone of Long Life | 장수의 돌 | 3.3.11.1 | 1 | 50 | 9000 | 1800 | item/gem_2.ddj | 88 |
61465 | ITEM_ETC_ARCHEMY_TABLET_08 | Carved Tablet | 새긴 석판 | 3.3.11.5 | 0 | 50 | 1200 | 240 | item/tablet.ddj | 64 |
61471 | ITEM_ETC_COLLECTION_RAMHORN | Curled Ram Horn | 말린 양뿔 | 3.3.12.5 | 1 | 1 | 0 | 500 | item/horn.ddj | 1 | | | | | One of the nine finds of the meadow.
61472 | ITEM_ETC_COLLECTION_LAMP | Dented Lantern | 찌그러진 등불 | 3.3.12.5 | 1 | 1 | 0 | 500 | item/lantern.ddj | 1 | | | | | One of the nine finds of the barrow.
61473 | ITEM_ETC_COLLECTION_FEATHER | Heron Feather | 왜가리 깃털 | 3.3.12.5 | 1 | 1 | 0 | 500 | item/feather.ddj | 1 | | | | | One of the nine finds of the shore.
61487 | ITEM_ETC_FIREWORK_01 | Paper Rocket | 종이 불꽃 | 3.3.9.9 | 0 | 50 | 300 | 60 | item/powder_3.ddj | 1 | | | | | Bursts in three colours over the meadow. | EFFECT_FIREWORK_MEADOW
2147 | ITEM_ETC_TRADE_CH_01 | Bale of Wool | 양털 꾸러미 | 3.3.8.2 | 0 | 100 | 450 | 450 | item/bale.ddj | 20 |
2148 | ITEM_ETC_TRADE_CH_02 | Bale of Dyed Cloth | 물들인 천 꾸러미 | 3.3.8.2 | 0 | 100 | 980 | 980 | item/bale_2.ddj | 20 |
35906 | ITEM_ETC_GHOST_TRAP | Paper Trap | 종이 덫 | 3.3.6.1 | 0 | 50 | 0 | 0 | item/lantern.ddj | 1 | | | | | Catches what has no body.
61481 | ITEM_ETC_STRUCTURE_BARRICADE | Manual of Barricades | 방책 설명서 | 3.3.9.1 | 0 | 10 | 20000 | 4000 | item/book.ddj | 40 | | | | | Names every beam of a good barricade.
61482 | ITEM_ETC_GUILD_CREST_USER | Guild Crest | 길드 문장 | 3.3.9.2 | 0 | 1 | 50000 | 0 | item/letter.ddj | 1 |
61483 | ITEM_ETC_GUILD_CREST_DELETE | Crest Remover | 문장 지우개 | 3.3.9.2 | 0 | 1 | 5000 | 0 | item/letter.ddj | 1 |
61484 | ITEM_ETC_UNION_CREST_USER | Union Crest | 연합 문장 | 3.3.9.2 | 0 | 1 | 80000 | 0 | item/letter.ddj | 1 |
61485 | ITEM_ETC_UNION_CREST_DELETE | Union Crest Remover | 연합 문장 지우개 | 3.3.9.2 | 0 | 1 | 5000 | 0 | item/letter.ddj | 1 |
61488 | ITEM_ETC_FIREWORK_02 | Long Fuse | 긴 심지 | 3.3.9.9 | 0 | 50 | 900 | 180 | item/powder_3.ddj | 1 | | | | SKILL_ETC_FUSE_01 | Light it, stand still, and look up. | EFFECT_FIREWORK_MEADOW
61501 | ITEM_QSP_ALL_POTION_1_01 | Coarse Wool | 거친 양털 | 3.3.7.1 | 0 | 50 | 0 | 0 | item/wool.ddj | 1 |
61502 | ITEM_QSP_ALL_POTION_1_02 | Marsh Mint | 늪 박하 | 3.3.7.1 | 0 | 50 | 0 | 0 | item/herb.ddj | 1 |
61503 | ITEM_QNO_RM_OLDWOMAN_2_02 | Letter with a Red Seal | 붉은 인장의 편지 | 3.3.7.1 | 0 | 1 | 0 | 0 | item/letter.ddj | 1 |
61603 | ITEM_MALL_REPAIR_HAMMER | Repair Hammer | 수리 망치 | 3.3.13.1 | 1 | 50 | 0 | 0 | item/hammer.ddj | 1 | 1 | | | | Mends all that you wear, anywhere.
61604 | ITEM_MALL_GLOBAL_CHATTING | Town Crier's Bell | 포고꾼의 종 | 3.3.3.5 | 1 | 100 | 0 | 0 | item/bell.ddj | 1 | 1 | | | | Everybody in the vale hears you.
61606 | ITEM_MALL_SKILL_RESTORATION_POTION | Draught of Second Thoughts | 다시 생각의 물약 | 3.3.13.2 | 1 | 50 | 0 | 0 | item/vigor.ddj | 1 | 1 | | | | Takes a skill back and returns its points.
61607 | ITEM_MALL_MOVE_SPEED_UP_100 | Swift Feet | 날쌘 발 | 3.3.13.3 | 1 | 50 | 0 | 0 | item/feet_2.ddj | 1 | 1 | | 3600 | SKILL_MALL_MOVE_SPEED_UP_100_01 | You run twice as fast for an hour.
61608 | ITEM_MALL_INVENTORY_ADDITION | Larger Bag | 더 큰 가방 | 3.3.13.4 | 1 | 1 | 0 | 0 | item/bag.ddj | 1 | 1 | | 2419200 | | One more page in your bag for four weeks.
61609 | ITEM_MALL_WAREHOUSE_ADDITION | Storage Room | 창고 한 칸 | 3.3.13.4 | 1 | 1 | 0 | 0 | item/chest_box.ddj | 1 | 1 | | 2419200 | | One more page in your storage for four weeks.
61610 | ITEM_MALL_NASRUN_EXTENSION | Thread of the First Weaver | 첫 직조공의 실 | 3.3.13.5 | 1 | 10 | 0 | 0 | item/wool.ddj | 1 | 1 |
61611 | ITEM_MALL_ARCHEMY_POTION_SPEED_01 | Quick Kettle | 빠른 솥 | 3.3.13.6 | 1 | 50 | 0 | 0 | item/powder.ddj | 1 | 1 | | 3600 |
61612 | ITEM_MALL_SKILL_GOLD_TIME_SERVICE_TICKET_4W | Golden Hours, Four Weeks | 황금 시간 4주 | 3.3.13.7 | 2 | 1 | 0 | 0 | item/ticket.ddj | 1 | 1 | 1 | 2419200 | | More experience and a lighter purse for nobody.
9278 | ITEM_MALL_BOOST_TICKET_01 | Weaver's Luck | 직조공의 행운 | 3.3.13.7 | 1 | 10 | 0 | 0 | item/ticket.ddj | 1 | 1 | 3 | 7200 |
22928 | ITEM_MALL_BOOST_TICKET_02 | Weaver's Great Luck | 직조공의 큰 행운 | 3.3.13.7 | 2 | 10 | 0 | 0 | item/ticket_2.ddj | 1 | 1 | 9 | 259200 |
61613 | ITEM_COS_P_EXTENSION | Pet's Long Leash | 펫의 긴 끈 | 3.3.13.8 | 1 | 10 | 0 | 0 | item/ticket.ddj | 1 | 1 | | 2419200 |
61614 | ITEM_COS_P_SPOT_RABBIT_SCROLL | Call of the Spotted Hare | 점박이 토끼 부르기 | 3.2.1.2 | 1 | 1 | 0 | 0 | item/egg.ddj | 1 | 1 | | 2419200 | COS_P_SPOT_RABBIT | Gathers for you what falls, for four weeks.
61615 | ITEM_COS_C_HORSE_SCROLL | Call of the Vale Horse | 골짜기 말 부르기 | 3.2.1.1 | 0 | 1 | 5000 | 1000 | item/egg_2.ddj | 10 | | | | COS_C_HORSE_1 | Carries you until you let it go.
61616 | ITEM_COS_T_CART_SCROLL | Hire of an Ox Cart | 소달구지 빌리기 | 3.2.1.3 | 0 | 1 | 8000 | 1600 | item/egg_3.ddj | 20 | | | | COS_T_CART_1 | Carries your trade goods.
61617 | ITEM_COS_P_RAM_SCROLL | Call of the Young Ram | 새끼 산양 부르기 | 3.2.1.4 | 0 | 1 | 12000 | 2400 | item/egg_2.ddj | 5 | | | | COS_P_RAM_1 | Fights beside you and grows with you.
61618 | ITEM_COS_C_RAM_SCROLL | Call of the Riding Ram | 탈것 산양 부르기 | 3.2.1.1 | 0 | 1 | 9000 | 1800 | item/egg_3.ddj | 15 | | | | COS_C_RAM_1 | Carries you, and fights when you say so.
)";

// What may not be done with each of them, by the bits of "Allowed": 1 drop, 2 store, 4 guild store.
constexpr std::string_view Kept = R"(
Id | Code | English | Korean | Types | Class | Stack | Price | SellPrice | CanSell | Allowed | Icon | Level | About
61491 | ITEM_ETC_FERRY_TOKEN | Ferry Token | 나룻배 표 | 3.3.5.1 | 0 | 250 | 500 | 0 | 0 | 255 | item/ticket.ddj | 1 | Some merchants of the quay want these in place of gold.
61492 | ITEM_ETC_THIMBLE | Grandmother's Thimble | 할머니의 골무 | 3.3.6.2 | 1 | 1 | 0 | 0 | 0 | 0 | item/ring.ddj | 1 | It stays with you.
61493 | ITEM_ETC_LAMP_OIL | Lamp Oil | 등잔 기름 | 3.3.6.3 | 0 | 50 | 20 | 4 | 1 | 249 | item/lantern.ddj | 1 | No storekeeper wants it under his roof.
)";

// How long they are read, in milliseconds.
constexpr std::string_view Scrolls = R"(
Id | Code | English | Korean | Types | Class | Stack | Price | SellPrice | Icon | Level | Mall | CastTime | About
61451 | ITEM_ETC_SCROLL_RETURN_01 | Return Scroll | 귀환 두루마리 | 3.3.3.1 | 0 | 50 | 800 | 160 | item/scroll.ddj | 1 | | 30000 | Takes you back to town after half a minute.
61601 | ITEM_MALL_RETURN_SCROLL_HIGH_SPEED | Swift Return Scroll | 빠른 귀환 두루마리 | 3.3.3.1 | 1 | 50 | 0 | 0 | item/scroll_2.ddj | 1 | 1 | 5000 | Takes you back to town after five seconds.
61602 | ITEM_MALL_REVERSE_RETURN_SCROLL | Reverse Return Scroll | 역귀환 두루마리 | 3.3.3.3 | 1 | 50 | 0 | 0 | item/scroll_3.ddj | 1 | 1 | 1000 | Takes you where you came from.
61605 | ITEM_MALL_RESURRECTION_100P_SCROLL | Scroll of Return to Life | 부활 두루마리 | 3.3.3.6 | 1 | 50 | 0 | 0 | item/scroll_3.ddj | 1 | 1 | | Calls a fallen friend back with all experience.
)";

// Stalls need StallLook and Model, which Goods has no titles for, and do without others, such as
// Price, Level and About. A column with no title here isn't set from these rows, and without About
// the description key becomes xxx. Both Types begin with 3, so ObjectTable still gives these items
// the pouch as their model on the ground; Model is a column of its own.
constexpr std::string_view Stalls = R"(
Id | Code | English | Korean | Types | Stack | Icon | Mall | StallLook | Model
3847 | ITEM_ETC_STALL_LOOK_01 | Striped Awning | 줄무늬 차양 | 3.3.13.9 | 1 | item/stall.ddj | 1 | 1 | item/china/item/cj_store_striped.bsr
3848 | ITEM_ETC_STALL_LOOK_02 | Harbour Awning | 항구 차양 | 3.3.13.9 | 1 | item/stall.ddj | 1 | 2 | item/europe/item/euro_streetstall01.bsr
)";

}  // namespace

// All rows have to be added before the return, since File and Names give only what their table
// holds at that moment. A row with more fields than its title row makes Add throw, and then no
// item file is returned at all. A new block of goods needs one more Add; a third ObjectTable would
// need its File, its Names and a row in itemdata.txt.
GameFiles ItemTables() {
  // There are two tables because one ObjectTable makes one data file and one text file. The split
  // follows the source of the rows and not their ids: the Bale of Wool has id 2147 but is added to
  // goods, and so lands in itemdata_65000.txt.
  ObjectTable equipment, goods;
  // EquipmentRows returns a string by value, which lives only until the end of this statement.
  // Whatever the table keeps of it has to be copied by then, while the constants below last as
  // long as the program.
  equipment.Add(EquipmentRows());
  goods.Add(Goods);
  // Allowed is a sum of bits, and a missing bit forbids. The Ferry Token has 255, with all three
  // named bits set. The thimble has 0, so it can be neither dropped nor stored. Lamp Oil has 249,
  // which is 255 less 2 and 4, so it can be dropped but goes into neither storage. CanSell is
  // separate from this: the token has 0 there in spite of its 255.
  goods.Add(Kept);
  // CastTime and About tell the same time and must change together: 30000 is the half minute of
  // the Return Scroll, and 5000 the five seconds of the swift one. The Scroll of Return to Life
  // leaves CastTime empty, and Add skips empty fields, so nothing is set there.
  goods.Add(Scrolls);
  goods.Add(Stalls);
  // The list isn't an object table, so its folder is put in front by hand and its rows are written
  // directly, one file name in each. File adds the same folder, which puts the list beside the
  // data files. The names in the rows carry no folder and must equal those given to File below.
  return {{std::string(gamedata::TextDataFolder) + "itemdata.txt",
           TableWriter().Row({"itemdata_5000.txt"}).Row({"itemdata_65000.txt"}).Bytes()},
          equipment.File("itemdata_5000.txt"),
          goods.File("itemdata_65000.txt"),
          equipment.Names("textdata_equipment.txt"),
          goods.Names("textdata_goods.txt")};
}

}  // namespace sample
