#include "gamedata/store/reference_data.h"

#include "gamedata/tables/object_table.h"
#include "gamedata/tables/skill_table.h"
#include "gamedata/texts/game_texts.h"

namespace gamedata {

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
