/*
 * Joins four blocks of interface texts into one file, gives OwnTexts its own, and writes
 * textdataname.txt, which lists the files with the names of things.
 */
#include "gamedata/file_layouts.h"
#include "sample/files/data_rows.h"
#include "sample/files/table_writer.h"
#include "sample/files/texts/text_rows.h"

namespace sample {

GameFiles InterfaceTexts() {
  std::string rows;
  for (const std::string_view part : {StartTexts, MessageTexts, LabelTexts, CommonTexts})
    rows += part;
  TableWriter names;  // the files with the names of things, each written beside its table
  // These must match the names under which the tables write their texts, as SkillTables does with
  // textdata_skills.txt.
  for (const char* part : {"textdata_creatures.txt", "textdata_gates.txt", "textdata_equipment.txt",
                           "textdata_goods.txt", "textdata_skills.txt", "textdata_places.txt",
                           "textdata_shops.txt", "textdata_features.txt"})
    names.Row({part});
  return {TextFile("textuisystem.txt", rows),
          TextFile("texttornvale.txt", OwnTexts),
          {std::string(gamedata::TextDataFolder) + "textdataname.txt", names.Bytes()}};
}

}  // namespace sample
