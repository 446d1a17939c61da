#include "sample/server/game_tables.h"

#include "gamedata/tables/text_table_reader.h"
#include "sample/files/game_files.h"

namespace sample {

const GameTables& GameTables::Get() {
  static const GameTables tables;
  return tables;
}

GameTables::GameTables() {
  constexpr std::string_view subjects[] = {"items", "levels"};
  std::vector<gamedata::ObjectPart> parts;
  for (GameFile& file : MakeGameFiles(subjects)) {
    const bool items = file.Path.find("itemdata_") != file.Path.npos;
    const bool levels = file.Path.ends_with("leveldata.txt");
    if (!items && !levels) continue;
    gamedata::TextTableReader table(std::move(file.Bytes));
    if (levels)
      levels_.ReadLevels(table);
    else
      parts.push_back(gamedata::ReadObjectPart(table));
  }
  items_ = gamedata::ObjectTable(std::move(parts));
}

std::optional<net::RecordTables::ItemKind> GameTables::ItemKindOf(std::uint32_t refId) const {
  const gamedata::ObjectRow* row = items_.Find(refId);
  if (!row) return {};
  const gamedata::ItemDetails& item = *row->AsItem();
  return ItemKind{row->TypeId2,  row->StacksWithOptions(), item.Slot,
                  item.MaxStack, item.WeaponKind,          row->IsCostume()};
}

}  // namespace sample
