#include "app/session/record_tables.h"

#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/level_table.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/skill_row.h"
#include "net/session/game_session.h"

namespace app {

std::optional<net::RecordTables::ItemKind> GameRecordTables::ItemKindOf(std::uint32_t refId) const {
  constexpr int Item = 3;
  const gamedata::ReferenceData* tables = data_.Data();
  const gamedata::ObjectRow* row = tables ? tables->ObjectById(refId) : nullptr;
  if (!row || row->TypeId1 != Item) return {};
  const gamedata::ItemDetails& item = *row->AsItem();
  return ItemKind{row->TypeId2,  row->StacksWithOptions(), item.Slot,
                  item.MaxStack, item.WeaponKind,          row->IsCostume()};
}

std::uint64_t GameRecordTables::ExperienceOf(int level) const {
  const gamedata::ReferenceData* tables = data_.Data();
  return tables && tables->Levels ? tables->Levels->Experience(level) : 0;
}

std::uint8_t GameRecordTables::SkillFlagsOf(std::uint32_t skill) const {
  const gamedata::ReferenceData* tables = data_.Data();
  const gamedata::SkillRow* row = tables ? tables->SkillById(skill) : nullptr;
  return row ? row->BuffKind : 0;
}

void GameRecordTables::OnSession(net::GameSession& session) {
  session.Tables = this;
}

}  // namespace app
