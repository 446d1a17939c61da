#pragma once

#include <memory>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/object_table.h"
#include "net/records/fields.h"

namespace sample {

// All tables of the sample game, as clients read them: what the practice server hands out, who
// lives where, and what its clients send.
class GameTables : public net::RecordTables {
 public:
  static const GameTables& Get();  // read at the first call

  const gamedata::ReferenceData& Data() const { return *data_; }
  const gamedata::ObjectTable& Items() const { return *data_->Objects; }
  std::optional<ItemKind> ItemKindOf(std::uint32_t refId) const override;
  std::uint64_t ExperienceOf(int level) const override;
  std::uint8_t SkillFlagsOf(std::uint32_t skill) const override;

 private:
  GameTables();
  std::shared_ptr<const gamedata::ReferenceData> data_;
};

}  // namespace sample
