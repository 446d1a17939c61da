/*
 * Builds the tables of the world: regions with their zones, town and field areas, fortresses,
 * teleports and the looks of some people during a feast. A small map of zone names is the source
 * for the land: PlaceTables computes a region number for each of its cells and looks up the zone's
 * texts and loading picture. The fixed tables have such numbers written out, so a zone that moves
 * on the map has to be moved there too. Texts made from zones and texts written by hand end up in
 * separate files.
 */
#include <fmt/format.h>

#include "engine/platform/texts.h"
#include "gamedata/file_layouts.h"
#include "sample/files/data_rows.h"
#include "sample/files/table_writer.h"
#include "sample/files/tables/subjects.h"

namespace sample {
namespace {

// The land from west to east (columns 166 to 170) and from north to south (rows 100 to 95).
constexpr int FirstColumn = 166, LastRow = 100;
constexpr std::string_view Land[6][5] = {{"PEAKS", "PEAKS", "SNOWGATE", "SNOWGATE", "PEAKS"},
                                         {"PINES", "PINES", "TERRACES", "TERRACES", "CRAGS"},
                                         {"PINES", "HERONS", "HARROW", "HARROW", "CRAGS"},
                                         {"HERONS", "HERONS", "HARROW", "EASTROAD", "CRAGS"},
                                         {"SANDS", "MEADOW", "MEADOW", "MEADOW", "EASTROAD"},
                                         {"SANDS", "SANDS", "SANDS", "BARROWS", "BARROWS"}};

// The zone, its name and its note, both in English and Korean, then the loading picture without
// folder or ending. BARROW and FERRY have no cell in Land and get their regions from FarRegions.
constexpr std::string_view Zones = R"(
HARROW | Harrow Ford | 해로 포드 | Town on the river | 강가의 마을 | loading_default
MEADOW | South Meadow | 남쪽 초원 | Crag rams graze here | 바위 산양의 풀밭 | loading_china_3
HERONS | Heron Shore | 왜가리 물가 | Reeds and quiet water | 갈대와 고요한 물 | loading_china_3
PINES | Pine Slopes | 소나무 비탈 | Keep to the path | 길을 벗어나지 마세요 | loading_europe_1
TERRACES | Upper Terraces | 윗 계단밭 | Wind from the pass | 고개에서 부는 바람 | loading_default
SNOWGATE | Snowgate Pass | 눈문 고개 | Cold beyond the wall | 성벽 너머의 추위 | loading_europe_2
PEAKS | Torn Peaks | 찢긴 봉우리 | No way on | 길이 없습니다 | loading_europe_2
CRAGS | Layered Crags | 층층 바위 | Mind the edge | 가장자리를 조심하세요 | loading_europe_1
EASTROAD | East Road | 동쪽 길 | Robbers by night | 밤에는 도적이 나옵니다 | loading_europe_1
SANDS | Long Sands | 긴 모래톱 | The sea comes twice a day | 바닷물이 하루 두 번 듭니다 | loading_china_3
BARROWS | The Barrows | 고분 언덕 | Old doors, new dust | 오래된 문, 새 먼지 | loading_europe_2
BARROW | Below the Barrow | 고분 아래 | Carry a light | 불을 들고 가세요 | loading_europe_2
FERRY | Ferry House | 나루터 | The boat leaves when it is full | 배는 차면 떠납니다 | loading_default
)";

// Each line gives column and row, the other way round from the region number: 168 and 97 mean 97 *
// 256 + 168 = 25000. The 30 cells of Land each stand under exactly one heading, so a larger Land
// needs more lines here. The last line, 18 and 128, is 32786, the dungeon of FarRegions. The text
// becomes a file byte for byte, which is why tabs and line ends are spelled out.
constexpr std::string_view Areas =
    "#TOWN\tharrow ford\r\n"
    "168\t97\tALL\r\n"
    "168\t98\tALL\r\n"
    "#FIELD\tsouth meadow\r\n"
    "167\t96\tALL\r\n"
    "168\t96\tALL\r\n"
    "169\t96\tALL\r\n"
    "#FIELD\tsnowgate pass\r\n"
    "168\t100\tALL\r\n"
    "169\t100\tALL\r\n"
    "#FIELD\tthe vale\r\n"
    "166\t95\tALL\r\n167\t95\tALL\r\n168\t95\tALL\r\n169\t95\tALL\r\n"
    "170\t95\tALL\r\n166\t96\tALL\r\n170\t96\tALL\r\n166\t97\tALL\r\n"
    "167\t97\tALL\r\n169\t97\tALL\r\n170\t97\tALL\r\n166\t98\tALL\r\n"
    "167\t98\tALL\r\n169\t98\tALL\r\n170\t98\tALL\r\n166\t99\tALL\r\n"
    "167\t99\tALL\r\n168\t99\tALL\r\n169\t99\tALL\r\n170\t99\tALL\r\n"
    "166\t100\tALL\r\n167\t100\tALL\r\n170\t100\tALL\r\n"
    "#DUNGEON\tbelow the barrow\r\n"
    "18\t128\tALL\r\n";

// Regions outside the land above: the dungeon, and two that old scrolls lead back to.
constexpr std::pair<int, std::string_view> FarRegions[] = {
    {32786, "BARROW"}, {26265, "SNOWGATE"}, {23687, "FERRY"}};

constexpr std::string_view TownZone = "HARROW";

// The town's key doesn't follow the pattern of the others, where MEADOW becomes RN_VALE_MEADOW.
// Zone names and region rows both get their keys here, so they agree; teleportplace.txt has the
// same keys written out and must follow any change.
std::string ZoneKey(std::string_view zone) {
  return zone == TownZone ? "RN_CH_JANGAN" : fmt::format("RN_VALE_{}", zone);
}

// Rows refer to each other by number or code. teleportlink.txt opens with two ids from
// teleportplace.txt, so the row with 1 and 2 joins the barrow door with the first hall, and the
// way back is a row of its own. Each SPOT_ code in siegestructupgradedata.txt has its region and
// position in eventzonedata.txt.
constexpr PlainTable Tables[] = {
    {"siegefortress.txt", R"(
1 | FORT_HARROW | SN_FORT_HARROW | 25000;25256 | NPC_CH_SMITH;NPC_CH_POTION;NPC_CH_ARMOR;STORE_CH_FERRY | 10
2 | FORT_SNOWGATE | SN_FORT_SNOWGATE | 25768;25769 | | 5
3 | FORT_SANDS | SN_FORT_SANDS | 24486;24487 | | 5
)"},
    {"siegefortressreward.txt", R"(
1 | 1 | ITEM_ETC_ARCHEMY_MAGICSTONE_ATHANASIA_11 | 3
1 | 2 | ITEM_ETC_ARCHEMY_REINFORCE_RECIPE_WEAPON_A | 10
1 | 3 | ITEM_ETC_HP_POTION_04 | 100
)"},
    {"siegeservice.txt", R"(
1 | 1 | 1 | SN_FORT_BLESSING_FEET | 20000 | SKILL_MALL_MOVE_SPEED_UP_100_01
1 | 1 | 2 | SN_FORT_BLESSING_WATER | 35000 | SKILL_CH_WATER_HARMONY_D_02
1 | 2 | 1 | SN_FORT_DUNGEON_CELLAR | 50000 |
1 | 3 | 1 | SN_ITEM_ETC_ARCHEMY_REINFORCE_RECIPE_WEAPON_A | 3000 | ITEM_ETC_ARCHEMY_REINFORCE_RECIPE_WEAPON_A
1 | 3 | 2 | SN_ITEM_ETC_STRUCTURE_BARRICADE | 20000 | ITEM_ETC_STRUCTURE_BARRICADE
)"},
    {"siegefortressbattlerank.txt", R"(
1 | 0 | 99 | SN_BATTLERANK_1
2 | 100 | 499 | SN_BATTLERANK_2
3 | 500 | 99999 | SN_BATTLERANK_3
)"},
    {"siegestructupgradedata.txt", R"(
1 | SPOT_HARROW_GATE_01 | GATE | STRUCTURE_GATE_01 | | 1 | WORLD_VALE | 1
2 | SPOT_HARROW_TOWER_01 | TOWER | STRUCTURE_TOWER_01 | STRUCTURE_TOWER_01 | 1 | WORLD_VALE | 1
3 | SPOT_HARROW_BARRICADE_01 | BARRICADE | STRUCTURE_BARRICADE_05 | | 1 | WORLD_VALE | 1
4 | SPOT_HARROW_HEART_01 | HEART | STRUCTURE_HEART_01 | | 1 | WORLD_VALE | 1
)"},
    {"eventzonedata.txt", R"(
SPOT_HARROW_GATE_01 | 25256 | 960 | 0 | 1100 | 0
SPOT_HARROW_TOWER_01 | 25256 | 1100 | 0 | 1100 | 1.5708
SPOT_HARROW_BARRICADE_01 | 25256 | 820 | 0 | 1160 | 0
SPOT_HARROW_HEART_01 | 25256 | 960 | 0 | 1400 | 3.1416
)"},
    {"atstructeffect.txt", R"(
STRUCTURE_GATE_01 | GATE | system/smoke_small.efp | snd_crack | 1
STRUCTURE_GATE_01 | 2 | system/smoke_large.efp | snd_fire | 2
STRUCTURE_GATE_01 | 3 | system/dust.efp | snd_fall | 1
)"},
    {"teleportplace.txt", R"(
1 | 2094 | SN_PLACE_BARROW_DOOR | RN_VALE_BARROWS | 0 | 24489 | 900 | 10 | 900 | 0 | 90 | 0 | 70
2 | 2095 | SN_PLACE_BARROW_HALL | RN_VALE_BARROW | 0 | 32786 | 0 | 0 | -108 | 0 | 90 | 0 | 60
3 | 2096 | SN_PLACE_FERRY_TOWN | RN_CH_JANGAN | 1 | 25000 | 820 | 12.6 | 540 | 1 | 270 | 0 | 50
4 | 2098 | SN_PLACE_FERRY_SANDS | RN_VALE_SANDS | 0 | 24487 | 600 | 2 | 1200 | 1 | 270 | 0 | 60
5 | 2099 | SN_PLACE_SNOWGATE | RN_VALE_SNOWGATE | 0 | 25768 | 960 | 60 | 500 | 1 | 270 | 0 | -70
6 | 2097 | SN_PLACE_SUNKEN_HALL | RN_VALE_BARROWS | 0 | 24489 | 1080 | 10 | 900 | 0 | 90
)"},
    {"teleportlink.txt", R"(
1 | 2 | 0 | 0 | 0 | 0 | 1:10:120
2 | 1 | 0 | 0 | 0 | 0 |
3 | 4 | 500 | 0 | 0 | 0 |
3 | 5 | 2000 | 0 | 0 | 0 | 1:20:120
4 | 3 | 500 | 0 | 0 | 0 |
5 | 3 | 500 | 0 | 0 | 0 |
)"},
    {"spiritskill.txt", "24409 | 0 | 5412\n24409 | 3 | 5412;140\n24409 | 5 | 5412;140;134\n"},
    {"groupworld_config_forclient.txt", R"(
1 | WORLD_VALE | SN_WORLD_VALE |
2 | WORLD_BARROW | SN_WORLD_BARROW | 5412
3 | WORLD_GAMES | SN_WORLD_GAMES | 5501
)"},
};

// How some people of the town look during a feast: model, yaw, scale.
constexpr std::string_view EventLooks = R"(
NPC_CH_SMITH | npc/smith_feast.bsr | 0 | 1
NPC_CH_POTION | npc/weaver_feast.bsr | 0 | 1
NPC_CH_GACHA_MACHINE | npc/weaver_feast.bsr | 180 | 1.2
)";

// The SN_ITEM_ keys of siegeservice.txt aren't here, because ObjectTable makes them from the item
// codes and writes them with the texts of the goods.
constexpr std::string_view Names = R"(
SN_FORT_HARROW | Harrow Keep | 해로 성
SN_FORT_SNOWGATE | Snowgate Wall | 눈문 성벽
SN_FORT_SANDS | Tide Tower | 밀물 탑
SN_BATTLERANK_1 | Recruit | 신병
SN_BATTLERANK_2 | Banner Bearer | 기수
SN_BATTLERANK_3 | Wall Captain | 성벽 대장
SN_PLACE_BARROW_DOOR | The Old Barrow | 옛 고분
SN_PLACE_BARROW_HALL | First Hall | 첫째 방
SN_PLACE_FERRY_TOWN | Harrow Ford, quay | 해로 포드 부두
SN_PLACE_FERRY_SANDS | Long Sands | 긴 모래톱
SN_PLACE_SNOWGATE | Snowgate Pass | 눈문 고개
SN_PLACE_SUNKEN_HALL | The Sunken Hall | 가라앉은 전당
SN_FORT_BLESSING_FEET | Blessing of the road | 길의 축복
SN_FORT_BLESSING_WATER | Blessing of the water | 물의 축복
SN_FORT_DUNGEON_CELLAR | Cellars of the keep | 성의 지하실
SN_WORLD_VALE | The Vale | 골짜기
SN_WORLD_BARROW | Below the Barrow | 고분 아래
SN_WORLD_GAMES | The Games | 경기장
)";

}  // namespace

GameFiles PlaceTables() {
  std::string names, regions;
  // Each zone gives two lines, its name and its note. The note key takes the bare zone and not
  // ZoneKey, so the town has RN_CH_JANGAN for its name but RN_NOTE_HARROW for its note; the region
  // rows below build both keys in the same way.
  for (const DataRow& zone : DataRows(Zones))
    names += fmt::format("{0}|{1}|{2}\nRN_NOTE_{3}|{4}|{5}\n", ZoneKey(zone[0]), zone[1], zone[2],
                         zone[0], zone[3], zone[4]);
  names += "RN_VALE|The Vale|골짜기\n";
  names += "RN_VALE_BARROW_FLOOR_1|B1|B1\nRN_VALE_BARROW_FLOOR_2|B2|B2\n";
  // Adds the row for one region by looking up its zone. A code that no zone carries adds nothing,
  // so the names in Land and FarRegions have to match Zones to the letter. Region 25256 with
  // HARROW gets ZONE_HARROW, RN_CH_JANGAN, the picture loading_default and WORLD_VALE; only 32786
  // belongs to WORLD_BARROW.
  const auto addRegion = [&](int id, std::string_view code) {
    for (const DataRow& zone : DataRows(Zones))
      if (zone[0] == code)
        regions +=
            fmt::format("{}|ZONE_{}|{}|RN_VALE|RN_NOTE_{}|interface/loading/{}.ddj|{}\n", id, code,
                        ZoneKey(code), code, zone[5], id == 32786 ? "WORLD_BARROW" : "WORLD_VALE");
  };
  for (int row = 0; row < 6; ++row)
    for (int column = 0; column < 5; ++column)
      addRegion((LastRow - row) * 256 + FirstColumn + column, Land[row][column]);
  for (const auto& [id, code] : FarRegions) addRegion(id, code);
  GameFiles files = TableFiles(Tables);
  files.push_back(TableFile({"regioncode.txt", regions}));
  GameFile looks = TableFile({"event_npc_look.txt", EventLooks});
  // TableFile chooses a path by itself, but this table belongs in another folder, so the path is
  // replaced before the file joins the list.
  looks.Path = "server_dep/dezozoru/event/event_npc_look.txt";
  files.push_back(std::move(looks));
  const engine::ByteView named = engine::AsBytes(Areas);
  files.push_back({"regioninfo.txt", engine::Bytes(named.begin(), named.end())});
  files.push_back(TextFile("textzonename.txt", names));
  files.push_back(TextFile("textdata_places.txt", Names));
  return files;
}

}  // namespace sample
