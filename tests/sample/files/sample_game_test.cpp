/*
 * Generates the files of the sample game and checks them against one another: the codes, texts,
 * pictures, models and sounds that tables name have to exist, translations must take the same
 * marks as the English text, and ids must not repeat. ReadTables turns the tab-separated files
 * into rows under their file names, and the tests pick out fields by column, by beginning or by
 * ending. It generates everything anew at each call, so the tests share no state.
 */
#include <algorithm>
#include <gtest/gtest.h>
#include <initializer_list>
#include <map>
#include <set>

#include "engine/platform/texts.h"
#include "gamedata/file_layouts.h"
#include "sample/files/game_files.h"

namespace sample {
namespace {

using Rows = std::vector<std::vector<std::string>>;

// The text tables of the whole game, by the name that they have in their folder.
std::map<std::string, Rows> ReadTables() {
  constexpr std::string_view subjects[] = {"texts",  "creatures", "items", "skills",   "levels",
                                           "places", "quests",    "shops", "features", "effects"};
  std::map<std::string, Rows> tables;
  for (const GameFile& file : MakeGameFiles(subjects)) {
    if (!file.Path.starts_with(gamedata::TextDataFolder) || !file.Path.ends_with(".txt")) continue;
    // A first byte of 0xFF is taken for the start of the UTF-16 little-endian mark FF FE; a file
    // without it is used as narrow text.
    const bool wide = file.Bytes.size() > 1 && file.Bytes[0] == std::byte{0xFF};
    const std::string text =
        wide ? engine::FromUtf16Le(file.Bytes) : std::string(engine::AsText(file.Bytes));
    Rows& rows = tables[file.Path.substr(gamedata::TextDataFolder.size())];
    for (const std::string_view line : engine::SplitLines(text)) {
      // A blank line would become a row too short for the columns that the tests index directly.
      if (line.empty()) continue;
      auto& row = rows.emplace_back();
      for (const std::string_view field : engine::Split(line, '\t')) row.emplace_back(field);
    }
  }
  return tables;
}

bool BeginsWithAny(std::string_view word, std::initializer_list<std::string_view> beginnings) {
  return std::ranges::any_of(beginnings, [&](auto it) { return word.starts_with(it); });
}

bool IsTextFile(std::string_view name) {
  // Goes by the start of the name, so the folder must be cut off already, as it is in the keys of
  // ReadTables.
  return name.starts_with("text");
}

TEST(SampleGame, NamesNothingThatItDoesNotHold) {
  const auto tables = ReadTables();
  // Both sets are filled from all tables before the first lookup, since a table may name something
  // that stands in a later one.
  std::set<std::string> texts, codes;
  for (const auto& [name, rows] : tables)
    for (const auto& row : rows) {
      if (IsTextFile(name) && row.size() > 8) texts.insert(row[1]);
      const bool objects = name.starts_with("characterdata_") || name.starts_with("itemdata_") ||
                           name == "teleportbuilding.txt";
      if (objects) codes.insert(row[2]);
      if (name.starts_with("skilldata_")) {
        codes.insert(row[3]);
        // From a code such as SKILL_A_02 the cut at the last underscore leaves SKILL_A, and tables
        // may name either. Without an underscore the whole code goes in again, which changes
        // nothing.
        codes.insert(row[3].substr(0, row[3].find_last_of('_')));  // all its levels
      }
      if (name == "questdata.txt") codes.insert(row[2]);
      if (name == "skilleffect.txt") codes.insert(row[0]);
    }
  // With too few tables the loops below would pass by checking next to nothing, so the test stops
  // here.
  ASSERT_GT(texts.size(), 900u);
  for (const auto& [name, rows] : tables) {
    if (IsTextFile(name)) continue;
    for (const auto& row : rows)
      for (const std::string& field : row) {
        // A field may hold a list with either separator: "MOB_A,MOB_B;3" becomes three words, and
        // the last is passed over because it has none of the beginnings below.
        const std::string words = engine::ReplaceAll(field, ",", ";");
        for (const std::string_view part : engine::Split(words, ';')) {
          const std::string word(part);
          if (name == "skilleffect.txt" && word == row[0]) continue;  // the name of a set
          if (BeginsWithAny(word, {"SN_", "RN_", "UIIT_", "UIO_", "PARAM_"}))
            EXPECT_TRUE(texts.contains(word)) << name << " asks for the text " << word;
          else if (BeginsWithAny(word, {"ITEM_", "MOB_", "NPC_", "SKILL_", "STRUCTURE_", "QNO_"}))
            EXPECT_TRUE(codes.contains(word)) << name << " names " << word;
        }
      }
  }
}

// What is filled into a text: marks without a number in their order, the others in any.
std::pair<std::string, std::set<char>> Marks(std::string_view text) {
  std::pair<std::string, std::set<char>> marks;
  // Looks at pairs of neighbours, so it stops one character before the end, and an empty text
  // gives no marks. "%s hits {0} for %d" gives "sd" and the set with 0.
  for (std::size_t i = 0; i + 1 < text.size(); ++i) {
    if (text[i] == '%' && std::string_view("dsu").find(text[i + 1]) != std::string_view::npos)
      marks.first += text[i + 1];
    if (text[i] == '{') marks.second.insert(text[i + 1]);
  }
  return marks;
}

TEST(SampleGame, SaysTheSameInEveryLanguage) {
  constexpr auto English = static_cast<std::size_t>(gamedata::TextLanguage::English);
  std::size_t translated = 0;
  for (const auto& [name, rows] : ReadTables())
    for (const auto& row : rows) {
      if (!IsTextFile(name) || row.size() < gamedata::TextColumns) continue;
      // The texts begin at column 2; column 1 is the name under which the other tables ask for
      // them.
      for (std::size_t column = 2; column < row.size(); ++column) {
        // A missing translation is no error here; the count at the end makes sure that enough of
        // them are filled in.
        if (row[column].empty() || column == English) continue;
        ++translated;
        EXPECT_EQ(Marks(row[column]), Marks(row[English])) << row[1] << " in column " << column;
      }
    }
  EXPECT_GT(translated, 10'000u);
}

TEST(SampleGame, HasEveryPictureThatItsTablesName) {
  std::set<std::string> pictures;
  constexpr std::string_view Subjects[] = {"item icons", "deed icons", "effect pictures"};
  for (const GameFile& file : MakeGameFiles(Subjects)) pictures.insert(file.Path);
  // A .ddj field may lie below icon/ or textures/, and those that begin with interface/ are not
  // looked up. The action table leaves out folder and ending: icon_x is looked up as
  // icon/action/icon_x.ddj.
  for (const auto& [name, rows] : ReadTables())
    for (const auto& row : rows)
      for (const std::string& field : row)
        if (field.ends_with(".ddj") && !field.starts_with("interface/"))
          EXPECT_TRUE(pictures.contains("icon/" + field) || pictures.contains("textures/" + field))
              << name << " shows " << field;
        else if (name == "actionwnddata.txt" && BeginsWithAny(field, {"icon_"}))
          EXPECT_TRUE(pictures.contains("icon/action/" + field + ".ddj")) << field;
}

TEST(SampleGame, HasEveryModelThatItsTablesName) {
  std::set<std::string> models;
  constexpr std::string_view Makers[] = {"people", "clothes", "weapons", "beasts", "things"};
  for (const GameFile& file : MakeGameFiles(Makers)) models.insert(file.Path);
  for (const auto& [name, rows] : ReadTables())
    for (const auto& row : rows)
      for (const std::string& field : row)
        if (field.ends_with(".bsr"))
          EXPECT_TRUE(models.contains("res/" + field)) << name << " shows " << field;
}

TEST(SampleGame, IsHeardWhereTheClientAsksForASound) {
  constexpr std::string_view Subjects[] = {"interface sounds"};
  std::string table;
  std::set<std::string> sounds;
  for (const GameFile& file : MakeGameFiles(Subjects))
    if (file.Path.ends_with("effectsound.txt"))
      table = engine::AsText(file.Bytes);
    else
      sounds.insert(file.Path);
  // The tabs on both sides make an event match a whole field; without them SND_QUEST would already
  // be found inside SND_QUEST_END.
  for (const char* event :
       {"SND_EQBREAK", "SND_REPAIR", "SND_QUEST", "SND_QUEST_END", "SND_COS_SUMMON",
        "SND_SETITEM_ACTIVE", "SND_SETITEM_DEACTIVE", "SND_ACTIVATE"})
    EXPECT_NE(table.find("\t" + std::string(event) + "\t"), std::string::npos) << event;
  for (const std::string_view line : engine::SplitLines(table)) {
    const auto fields = engine::Split(line, '\t');
    // Index 9 needs ten fields, so shorter rows are passed over, as are those commented out.
    if (fields.size() < 10 || line.starts_with("//")) continue;
    // The two fields are joined as they stand, so the first has to bring its own separator: "ui\"
    // and "a.wav" become prim/snd/ui/a.wav.
    const std::string file =
        engine::ReplaceAll(std::string(fields[8]) + std::string(fields[9]), "\\", "/");
    EXPECT_TRUE(sounds.contains("prim/snd/" + file)) << line;
  }
}

TEST(SampleGame, GivesEveryIdOnce) {
  // Characters, items and teleport buildings share one range of ids while skills have their own,
  // so an item and a skill may both be 90. A failed emplace leaves the first owner in place, which
  // is how the message can name both.
  std::map<std::string, std::string> objects, skills;
  for (const auto& [name, rows] : ReadTables())
    for (const auto& row : rows) {
      if (name.starts_with("characterdata_") || name.starts_with("itemdata_") ||
          name == "teleportbuilding.txt")
        EXPECT_TRUE(objects.emplace(row[1], row[2]).second)
            << row[2] << " and " << objects[row[1]] << " are both " << row[1];
      if (name.starts_with("skilldata_"))
        EXPECT_TRUE(skills.emplace(row[1], row[3]).second) << row[3] << " takes a used id";
    }
  EXPECT_GT(objects.size(), 250u);
}

}  // namespace
}  // namespace sample
