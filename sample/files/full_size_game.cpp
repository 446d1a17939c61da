/*
 * Pads a finished set of game files with made-up rows, texts and icons until it has the size of a
 * large game. GrowToFullSize sends one table after another through AddParts, which has worker
 * threads fill the parts and enters their names in the list file that is already there. The icons
 * come last, because their number depends on how many Media files exist by then. Code gives rows
 * and texts the same keys, which is how a text finds its object or skill.
 */
#include "sample/files/full_size_game.h"

#include <algorithm>
#include <fmt/format.h>
#include <future>
#include <stdexcept>

#include "engine/platform/texts.h"
#include "engine/platform/thread_pool.h"
#include "gamedata/file_layouts.h"
#include "sample/files/paint/canvas.h"
#include "sample/files/paint/picture_file.h"
#include "sample/files/table_writer.h"

namespace sample {
namespace {

using gamedata::ObjectColumn;
using gamedata::SkillColumn;
using gamedata::SkillTag;

// Characters and items together make the 40,000 objects. They share one range of ids, skills have
// a table of their own and start again at FirstId.
constexpr int Characters = 14'000, Items = 26'000, Skills = 60'000, Texts = 150'000;
constexpr int MediaFiles = 100'000;
constexpr int FirstId = 100'000;  // above all ids of the sample game
// The last part of a table may be shorter: 14,000 characters make parts of 5,000, 5,000 and 4,000
// rows.
constexpr int RowsInPart = 5'000, TextsInPart = 30'000;
constexpr int FilesInFolder = 400;

// Code("ITEM", 42) gives ITEM_FULL_000042_A_RARE. Tables and texts must both build their keys
// here, or the names would no longer meet.
std::string Code(std::string_view kind, int number) {
  return fmt::format("{}_FULL_{:06}_A_RARE", kind, number);
}

// The rows `first` to `last` of some table.
using Fill = void (*)(TableWriter& table, int first, int last);

// `last` itself is not made, so neighbouring parts neither overlap nor leave a gap. The loop first
// puts a number into each column, and the named columns are written over it afterwards; the other
// way round they would be lost.
void FillObjects(TableWriter& table, std::string_view kind, int first, int last) {
  const bool isItem = kind == "ITEM";
  for (int i = first; i < last; ++i) {
    TableRow& row = table.Row();
    for (int column = 0; column < ObjectColumn::Count; ++column) row.Set(column, i % (column + 7));
    const std::string code = Code(kind, i);
    // Items start behind the characters: the last character has id 113,999 and item 0 has 114,000.
    // Without the shift both kinds would use the same ids.
    row.Set(ObjectColumn::Service, {"1", FirstId + i + (isItem ? Characters : 0), code});
    row.Set(ObjectColumn::ResourceKey, {code, "SN_" + code, "SN_" + code + "_TT_DESC"});
    row.Set(ObjectColumn::TypeId1, {isItem ? 3 : 1, isItem ? 1 : 2, 1 + i % 8, 1 + i % 5});
    // The icon follows the numbering of GrowToFullSize: number 401 gives full\001\000401.ddj,
    // which is icon/full/001/000401.ddj there.
    row.Set(ObjectColumn::Model,
            {fmt::format("item\\china\\weapon\\full_{:06}.bsr", i), "xxx",
             fmt::format("full\\{:03}\\{:06}.ddj", i / FilesInFolder, i), "xxx"});
  }
}

void FillCharacters(TableWriter& table, int first, int last) {
  FillObjects(table, "MOB", first, last);
}

void FillItems(TableWriter& table, int first, int last) {
  FillObjects(table, "ITEM", first, last);
}

void FillSkills(TableWriter& table, int first, int last) {
  constexpr int Columns = 118;
  for (int i = first; i < last; ++i) {
    TableRow& row = table.Row();
    // From the parameters on the cells start as 0, so whatever lies behind the few parameters set
    // below stays 0.
    for (int column = 0; column < Columns; ++column)
      row.Set(column, column < SkillColumn::Parameters ? i % (column + 5) : 0);
    const std::string code = Code("SKILL", i);
    // Ten skills in a row form a group and count up its levels: skill 23 is level 4 of group 2.
    row.Set(SkillColumn::Service, {"1", FirstId + i, i / 10, code, "SWORD", Code("GROUP", i / 10)});
    row.Set(SkillColumn::Level, 1 + i % 10);
    row.Set(SkillColumn::Icon,
            {"skill\\china\\full.ddj", "SN_" + code, "xxx", "SN_" + code + "_D"});
    row.Set(SkillColumn::Parameters,
            {SkillTag("dura"), 60000, SkillTag("reqn"), 6, i % 14, SkillTag("heal"), i, 0, 0});
  }
}

void FillTexts(TableWriter& table, int first, int last) {
  for (int i = first; i < last; ++i) {
    // Odd numbers name items and even ones skills: text 7 belongs to item 7, text 8 to skill 8.
    TableRow& row = table.Row().Set(0, {"1", "SN_" + Code(i % 2 ? "ITEM" : "SKILL", i)});
    for (int column = 2; column < gamedata::TextColumns; ++column) row.Set(column, 0);
    row.Set(2, fmt::format("오래된 골짜기의 {}번째 이야기", i));
    row.Set(8, fmt::format("The old story of the valley that they tell number {}", i));
    row.Set(9, fmt::format("Chuyện cũ của thung lũng số {}", i));
    row.Set(12, fmt::format("Vadinin {} numaralı eski hikayesi", i));
  }
}

// Parts of a table and the lines that name them in its list.
void AddParts(GameFiles& files, std::string_view list, std::string_view part, int rows,
              int rowsInPart, Fill fill) {
  // Throws when the list is missing, before any part is begun. `listFile` points into `files`, so
  // nothing may be added to `files` until the names are in the list.
  const std::string folder(gamedata::TextDataFolder);
  const auto listFile = std::ranges::find(files, folder + std::string(list), &GameFile::Path);
  if (listFile == files.end()) throw std::runtime_error("No such list: " + std::string(list));
  std::string names;
  std::vector<std::future<GameFile>> parts;
  engine::ThreadPool workers("FullSize");
  for (int first = 0; first < rows; first += rowsInPart) {
    const std::string name = fmt::format("{}_full_{}.txt", part, first);
    names += name + "\r\n";
    // Takes copies, since `name` and `first` are gone or changed by the time a worker runs this.
    parts.push_back(workers.Run([=] {
      TableWriter table;
      fill(table, first, std::min(first + rowsInPart, rows));
      return GameFile{folder + name, table.Bytes()};
    }));
  }
  // The names go straight behind the bytes already in the list, so its last line has to be ended
  // before.
  const engine::Bytes lines = engine::ToUtf16Le(names);
  listFile->Bytes.insert(listFile->Bytes.end(), lines.begin(), lines.end());
  // Collected in the order of their start, whichever worker is done first. An exception from a
  // worker comes out of get() here.
  for (auto& made : parts) files.push_back(made.get());
}

// 4 x 4 pixels: what counts is their number.
engine::Bytes SmallIcon() {
  Canvas canvas(4, 4, 1);
  canvas.Fill(Outline::Box(0, 0, 4, 4), dye::Saffron);
  return PictureFile(canvas, PictureCode::Blocks);
}

}  // namespace

// The tables add 3 + 6 + 12 + 5 = 26 files, which lie in Media by default and so are part of the
// count below. If Media already holds MediaFiles or more, no icons are added.
void GrowToFullSize(GameFiles& files) {
  AddParts(files, "characterdata.txt", "characterdata", Characters, RowsInPart, FillCharacters);
  AddParts(files, "itemdata.txt", "itemdata", Items, RowsInPart, FillItems);
  AddParts(files, "skilldata.txt", "skilldata", Skills, RowsInPart, FillSkills);
  AddParts(files, "textdataname.txt", "textdata", Texts, TextsInPart, FillTexts);
  const engine::Bytes icon = SmallIcon();
  const auto inMedia = std::ranges::count(files, Place::Media, &GameFile::In);
  for (int i = 0; i < MediaFiles - static_cast<int>(inMedia); ++i)
    files.push_back({fmt::format("icon/full/{:03}/{:06}.ddj", i / FilesInFolder, i), icon});
}

}  // namespace sample
