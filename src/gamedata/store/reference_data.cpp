/*
 * Holds the lookups of `ReferenceData`, which pass each question on to the table concerned, and
 * the shared empty instance that snapshots start with. The row types and tables are complete here,
 * while the header only declares them.
 */
#include "gamedata/store/reference_data.h"

#include "gamedata/store/game_snapshot.h"
#include "gamedata/tables/action_row.h"
#include "gamedata/tables/buff_rows.h"
#include "gamedata/tables/goods_tree.h"
#include "gamedata/tables/level_table.h"
#include "gamedata/tables/look_rows.h"
#include "gamedata/tables/market_rows.h"
#include "gamedata/tables/mastery_table.h"
#include "gamedata/tables/object_table.h"
#include "gamedata/tables/quest_reward_rows.h"
#include "gamedata/tables/quest_walk_table.h"
#include "gamedata/tables/region_rows.h"
#include "gamedata/tables/region_sound_table.h"
#include "gamedata/tables/row_table.h"
#include "gamedata/tables/shop_table.h"
#include "gamedata/tables/skill_table.h"
#include "gamedata/tables/structure_table.h"
#include "gamedata/tables/teleport_rows.h"
#include "gamedata/texts/game_texts.h"

namespace gamedata {

// Defined here because making the empty tables needs their full types.
ReferenceData::ReferenceData() = default;

const std::shared_ptr<const ReferenceData>& EmptyReferenceData() {
  // Made at the first call and kept to the end of the program, so the returned reference stays
  // valid.
  static const auto data = std::make_shared<const ReferenceData>();
  return data;
}

// Works before a load too: `Objects` starts as an empty table, not as null.
const ObjectRow* ReferenceData::ObjectById(std::uint32_t id) const {
  return Objects->Find(id);
}
const ObjectRow* ReferenceData::ObjectByCodeName(std::string_view codeName) const {
  return Objects->FindByCode(codeName);
}
const SkillRow* ReferenceData::SkillById(std::uint32_t id) const {
  return Skills->Find(id);
}
const SkillRow* ReferenceData::SkillByCodeName(std::string_view codeName) const {
  return Skills->FindByCode(codeName);
}
std::string_view ReferenceData::Text(std::string_view key) const {
  return Texts->Text(key);
}

}  // namespace gamedata
