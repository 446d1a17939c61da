/*
 * Works out the level tables by formula, with one row for each level from 1 to 120, and adds five
 * honour titles with their texts from constants. Both level tables grow in one loop, so they cover
 * the same levels.
 */
#include <cstdint>

#include "gamedata/file_layouts.h"
#include "sample/files/data_rows.h"
#include "sample/files/table_writer.h"
#include "sample/files/tables/subjects.h"

namespace sample {
namespace {

constexpr int LastLevel = 120, LastJobLevel = 7;

constexpr PlainTable Titles[] = {{"hwanleveldata.txt", R"(
1 | SN_HONOUR_1 | -1
2 | SN_HONOUR_2 | -1
3 | SN_HONOUR_3 | -1
4 | SN_HONOUR_4 | -1
5 | SN_HONOUR_5 | -1
)"}};

constexpr std::string_view TitleTexts = R"(
SN_HONOUR_1 | Friend of the Vale | 골짜기의 벗
SN_HONOUR_2 | Keeper of the Ford | 여울의 파수꾼
SN_HONOUR_3 | Light on the Hill | 언덕의 등불
SN_HONOUR_4 | Shield of Nine Towns | 아홉 마을의 방패
SN_HONOUR_5 | Name in the Song | 노래 속의 이름
)";

}  // namespace

GameFiles LevelTables() {
  TableWriter levels, gold;
  for (std::int64_t level = 1; level <= LastLevel; ++level) {
    // Whole-number division drops the remainder: level 1 gives 90 + 0 = 90, and level 2 gives 360
    // + 5 = 365.
    const std::int64_t experience = 90 * level * level + level * level * level * level / 3;
    TableRow& row = levels.Row();
    row.Set(0, {level, experience, level * (level + 1) / 4 + 1});
    row.Set(5, 25 * level * level);
    // Job levels share the rows of the ordinary levels: row 7 holds 196000 three times, and from
    // row 8 on the values are 0.
    const std::int64_t job = level <= LastJobLevel ? 4000 * level * level : 0;
    row.Set(6, {job, job, job});
    gold.Row({level, 4 + 3 * level});
  }
  const std::string folder(gamedata::TextDataFolder);
  GameFiles files = TableFiles(Titles);
  files.push_back({folder + "leveldata.txt", levels.Bytes()});
  files.push_back({folder + "levelgold.txt", gold.Bytes()});
  files.push_back(TextFile("texthelp.txt", TitleTexts));
  return files;
}

}  // namespace sample
