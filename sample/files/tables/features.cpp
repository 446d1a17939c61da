/*
 * Turns text constants into the files behind the game's smaller features: action buttons, event
 * guides, tips, collection books, rankings and a few more lists. Many of the words shown to the
 * player stand in the tables as SN_ keys, and a second constant gives those keys their English and
 * Korean texts. FeatureTables makes the table files first, adds one text file for the keys and
 * returns them together. A key finds its text only if both are spelled alike, so a rename has to
 * reach both constants, and item codes have to follow the item tables.
 */
#include "sample/files/data_rows.h"
#include "sample/files/tables/subjects.h"

namespace sample {
namespace {

constexpr PlainTable Tables[] = {
    {"actionwnddata.txt", R"(
1000 | SN_ACTION_SIT | icon_cha_sit | 0
1001 | SN_ACTION_WALK | icon_cha_walk | 0
1004 | SN_ACTION_PICKUP | icon_cha_pickup | 0
1002 | SN_ACTION_ATTACK | icon_cha_attack | 0
1003 | SN_ACTION_TRACE | icon_cha_trace | 0
1006 | SN_ACTION_EXCHANGE | icon_cha_exchange | 0
1007 | SN_ACTION_PARTY | icon_cha_party | 0
1008 | SN_ACTION_STALL | icon_cha_stall | 0
1009 | SN_ACTION_FREEPVP | icon_cha_freepvp | 0
1012 | SN_ACTION_ASSIST | icon_cha_assist | 0
1014 | SN_ACTION_MATCHING | icon_cha_matching | 0
1017 | SN_ACTION_GUILD | icon_cha_guild | 0
4000 | SN_ACTION_GREET | icon_act_greet | 1
4001 | SN_ACTION_LAUGH | icon_act_laugh | 1
4002 | SN_ACTION_BOW | icon_act_bow | 1
4003 | SN_ACTION_RUSH | icon_act_rush | 1
4004 | SN_ACTION_YES | icon_act_yes | 1
4005 | SN_ACTION_NO | icon_act_no | 1
)"},
    {"abusefilter.txt", R"(
0 | rotwool
0 | mudface
1 | rotwool
1 | gamemaster
)"},
    {"itemeffect.txt", R"(
6:2 | 5 | ai_start | item/weapon_glow_1.efp
6:3 | 5 | ai_start | item/weapon_glow_1.efp
ITEM_CH_SWORD_09_B_RARE | 0 | ai_end | item/weapon_moon.efp
)"},
    {"usableresobjiddata.txt", "61481 | BARRICADE\n61482 | CREST\n61484 | CREST\n"},
    {"force_addobject.txt", "1954 | 1947\n3810 | 1935\n7550 | 1936\n"},
    {"charactervisualchange.txt", R"(
ITEM_MALL_AVATAR_M_NASRUN | 5 | 1;2;3;4;5 | item/avatar_2.bsr | SET_FIRST_WEAVER
ITEM_CH_M_TRADE_TRADER_01 | 3 | 1;2 | item/suit_trader.bsr |
SKILL_MALL_WING_01 | 1 | | item/avatar_3.bsr |
FORTRESS_UNIFORM_0 | 9 | 1;2 | item/uniform_0.bsr | FORTRESS_UNIFORM_0
FORTRESS_UNIFORM_3 | 9 | 1;2 | item/uniform_3.bsr | FORTRESS_UNIFORM_3
)"},
    {"eventguidedata.txt", R"(
50001 | 1 | 1 | 1 | 0 | SN_GUIDE_WELCOME | etc/eventguide_1
50002 | 1 | 5 | 5 | 0 | SN_GUIDE_SKILLS | etc/eventguide_1
50003 | 9 | 2 | | 0 | SN_GUIDE_QUEST | etc/eventguide_1
50004 | 3 | NPC_CH_GUILD_MANAGER | | 0 | SN_GUIDE_GUILD | etc/eventguide_1
50005 | 2 | QNO_CA_POTION_1 | | 0 | SN_GUIDE_TRACKER | etc/eventguide_1
)"},
    {"messagetipdata.txt", R"(
1 | SN_TIP_MAP | 1 | 20 | -1
2 | SN_TIP_PARTY | 5 | 120 | 0
3 | SN_TIP_REPAIR | 1 | 120 | -1
4 | SN_TIP_SHARE | 5 | 120 | 1
5 | SN_TIP_SIGNS | 1 | 10 | -1
6 | SN_TIP_DRAUGHTS | 1 | 10 | -1
7 | SN_TIP_SKILLS | 2 | 20 | -1
8 | SN_TIP_POINTS | 2 | 20 | -1
9 | SN_TIP_SPOILS | 1 | 10 | -1
10 | SN_TIP_STORE | 1 | 20 | -1
11 | SN_TIP_SELL | 1 | 20 | -1
12 | SN_TIP_VIEW | 1 | 5 | -1
13 | SN_TIP_SCROLL | 1 | 20 | -1
14 | SN_TIP_HORSE | 1 | 20 | -1
15 | SN_TIP_TASKS | 1 | 10 | -1
)"},
    {"collectionbook_theme.txt", R"(
1 | SN_THEME_MEADOW | SN_THEME_MEADOW_STORY | item/horn.ddj
2 | SN_THEME_BARROW | SN_THEME_BARROW_STORY | item/lantern.ddj
3 | SN_THEME_SHORE | SN_THEME_SHORE_STORY | item/feather.ddj
)"},
    {"collectionbook_item.txt", R"(
1 | 1 | ITEM_ETC_COLLECTION_RAMHORN | SN_FIND_RAMHORN
2 | 1 | ITEM_ETC_COLLECTION_LAMP | SN_FIND_LAMP
3 | 1 | ITEM_ETC_COLLECTION_FEATHER | SN_FIND_FEATHER
)"},
    {"gopro/refranking.txt", R"(
1 | TOP_PLAYERS_RANK | SN_RANK_PLAYERS |
2 | TOP_GUILDS_RANK | SN_RANK_GUILDS |
3 | TOP_TRADERS_RANK | SN_RANK_TRADERS |
4 | TOP_ROBBERS_RANK | SN_RANK_ROBBERS |
5 | TOP_HUNTERS_RANK | SN_RANK_HUNTERS |
6 | TOP_UNIQUES_RANK | SN_RANK_UNIQUES |
)"},
    {"gopro/refrankingcolumns.txt", R"(
1 | 1 | SN_RANK_COLUMN_CHARNAME | 40
1 | 2 | SN_RANK_COLUMN_GUILDNAME | 35
1 | 3 | SN_RANK_COLUMN_POINTS | 25
2 | 1 | SN_RANK_COLUMN_GUILDNAME | 65
2 | 2 | SN_RANK_COLUMN_POINTS | 35
3 | 1 | SN_RANK_COLUMN_CHARNAME | 65
3 | 2 | SN_RANK_COLUMN_POINTS | 35
)"},
    {"gopro/refrankingconfig.txt", "ROWS | 50\nREFRESH | 60\nSHOW_OWN | 1\n"},
    {"gopro/refgameguides.txt", R"(
1 | 2 | 1 | SN_GUIDE_WELCOME | etc/eventguide_1
2 | 4 | 0 | SN_GUIDE_SKILLS | etc/eventguide_1
3 | 5 | 0 | SN_GUIDE_QUEST | etc/eventguide_1
)"},
    {"gopro/refwebinterfaces.txt", R"(
1 | Website | https://tornvale.example/
2 | Discord | https://tornvale.example/chat
3 | Help | https://tornvale.example/help
)"},
};

// One row for each key: the key, then English, then Korean. Rows needn't follow the order of the
// tables, since they are matched by key. A text has to stay on one line and hold no bar, or it
// would be taken for another row or field. Quotes can stand as they are, as around the exclamation
// mark in SN_GUIDE_WELCOME, because this is a raw string; only a closing parenthesis directly
// before a quote would end it. A new SN_ key above needs a row here, and a collection theme needs
// two, such as SN_THEME_MEADOW and SN_THEME_MEADOW_STORY.
constexpr std::string_view Names = R"(
SN_ACTION_SIT | Sit or stand | 앉기/서기
SN_ACTION_WALK | Walk or run | 걷기/뛰기
SN_ACTION_PICKUP | Pick up | 줍기
SN_ACTION_ATTACK | Attack | 공격
SN_ACTION_TRACE | Follow | 따라가기
SN_ACTION_EXCHANGE | Exchange | 교환
SN_ACTION_PARTY | Invite to party | 파티 초대
SN_ACTION_ASSIST | Take his target | 대상 따라 선택
SN_ACTION_GUILD | Invite to guild | 길드 초대
SN_ACTION_STALL | Open a stall | 노점 열기
SN_ACTION_FREEPVP | Free battle | 자유 대전
SN_ACTION_MATCHING | Find a party | 파티 찾기
SN_ACTION_GREET | Greet | 인사
SN_ACTION_LAUGH | Laugh | 웃기
SN_ACTION_BOW | Bow | 절하기
SN_ACTION_RUSH | Forward! | 돌격!
SN_ACTION_YES | Yes | 예
SN_ACTION_NO | No | 아니요
SN_GUIDE_WELCOME | Welcome to the vale. Touch the ground to walk there, and a creature to fight it. Somebody with a "!" over his head needs your help. | 골짜기에 오신 것을 환영합니다. 땅을 누르면 걷고 몬스터를 누르면 싸웁니다. 머리 위에 "!"가 있는 사람은 도움이 필요합니다.
SN_GUIDE_SKILLS | You have skill points. Open your skills and learn the first one. | 스킬 포인트가 있습니다. 스킬 창을 열고 첫 스킬을 배우세요.
SN_GUIDE_QUEST | Weaver Anwen looks for help at the bridge. | 직조공 안웬이 다리에서 도움을 구합니다.
SN_GUIDE_TRACKER | What is left to do stands beside the minimap. Touch it to read more. | 남은 일은 작은 지도 옆에 있습니다. 누르면 더 읽을 수 있습니다.
SN_GUIDE_GUILD | Scribe Hale writes down new guilds, for those who have friends and gold. | 서기 헤일은 친구와 금화가 있는 이들의 새 길드를 기록합니다.
SN_GUIDE_UNIQUE | Some creatures have names. Don't meet them alone. | 이름이 있는 몬스터는 혼자 상대하지 마세요.
SN_TIP_MAP | Tap the round map to see the whole vale. | 둥근 지도를 누르면 골짜기 전체가 보입니다.
SN_TIP_PARTY | A party of four earns more than four alone. | 넷이 모인 파티는 혼자 넷보다 더 많이 얻습니다.
SN_TIP_REPAIR | Smith Oswin mends what has worn out. | 대장장이 오스윈이 낡은 장비를 고쳐 줍니다.
SN_TIP_SHARE | Share the spoils: the leader chooses how. | 전리품 분배 방식은 파티장이 정합니다.
SN_TIP_SIGNS | Somebody with a "!" over his head needs your help. | 머리 위에 "!"가 있는 사람은 도움이 필요합니다.
SN_TIP_DRAUGHTS | A draught in a quick slot is drunk with one touch. | 퀵 슬롯의 물약은 한 번 누르면 마십니다.
SN_TIP_SKILLS | Skill points become skills in the skills window. | 스킬 포인트는 스킬 창에서 스킬이 됩니다.
SN_TIP_POINTS | Each level brings points for strength or wit. The character window takes them. | 레벨마다 힘이나 지능에 쓸 포인트를 얻습니다. 캐릭터 창에서 씁니다.
SN_TIP_SPOILS | What a creature leaves lies where it fell. Touch it to pick it up. | 몬스터가 남긴 것은 쓰러진 자리에 있습니다. 누르면 줍습니다.
SN_TIP_STORE | Storekeeper Edda keeps what your bag can't hold. | 창고지기 에다는 가방에 안 들어가는 것을 맡아 줍니다.
SN_TIP_SELL | The traders on the quay buy what you don't need. | 부두의 상인들은 필요 없는 물건을 사 줍니다.
SN_TIP_VIEW | Drag to look around. Two fingers bring you closer. | 끌면 둘러보고, 두 손가락으로 가까이 봅니다.
SN_TIP_SCROLL | A return scroll carries you back to town. | 귀환 주문서는 마을로 데려다줍니다.
SN_TIP_HORSE | Stablemaster Joss has horses for long ways. | 먼 길에는 마구간지기 조스의 말이 있습니다.
SN_TIP_TASKS | What is left to do for a quest stands beside the round map. | 퀘스트에서 남은 일은 둥근 지도 옆에 있습니다.
SN_THEME_MEADOW | Finds of the Meadow | 초원의 발견
SN_THEME_MEADOW_STORY | What rams and rain leave in the grass. | 산양과 비가 풀밭에 남긴 것들.
SN_THEME_BARROW | Finds of the Barrow | 고분의 발견
SN_THEME_BARROW_STORY | Things that still wait for their owners. | 아직 주인을 기다리는 것들.
SN_THEME_SHORE | Finds of the Shore | 물가의 발견
SN_THEME_SHORE_STORY | The river gives back what it likes. | 강은 내키는 것만 돌려줍니다.
SN_FIND_RAMHORN | Grown in nine winters. | 아홉 겨울을 자랐습니다.
SN_FIND_LAMP | It still smells of oil. | 아직 기름 냄새가 납니다.
SN_FIND_FEATHER | Herons lose one a year. | 왜가리는 한 해에 하나만 떨굽니다.
SN_RANK_PLAYERS | Players | 플레이어
SN_RANK_GUILDS | Guilds | 길드
SN_RANK_TRADERS | Traders | 상인
SN_RANK_ROBBERS | Robbers | 도적
SN_RANK_HUNTERS | Hunters | 사냥꾼
SN_RANK_UNIQUES | Unique hunters | 유니크 사냥
SN_RANK_COLUMN_CHARNAME | Name | 이름
SN_RANK_COLUMN_GUILDNAME | Guild | 길드
SN_RANK_COLUMN_POINTS | Points | 점수
)";

}  // namespace

// Takes no input and draws on nothing but the two constants above. A new table therefore needs
// just an entry in Tables and its texts in Names, while the function stays as it is.
GameFiles FeatureTables() {
  GameFiles files = TableFiles(Tables);
  // The texts go last, under a file name that the other subjects don't use: goods have
  // textdata_goods.txt and places have textdata_places.txt. A shared name would give two files the
  // same path.
  files.push_back(TextFile("textdata_features.txt", Names));
  return files;
}

}  // namespace sample
