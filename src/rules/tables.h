#pragma once

#include "net/records/fields.h"

namespace gamedata {
class ObjectTable;
struct ReferenceData;
}

namespace rules {

// The game's tables for whoever reads records or decides by them, on either side of the line.
class Tables : public net::RecordTables {
 public:
  virtual const gamedata::ReferenceData& Data() const = 0;
  const gamedata::ObjectTable& Items() const;

  std::optional<ItemKind> ItemKindOf(std::uint32_t refId) const override;
  std::uint64_t ExperienceOf(int level) const override;
  std::uint8_t SkillFlagsOf(std::uint32_t skill) const override;
};

}  // namespace rules
