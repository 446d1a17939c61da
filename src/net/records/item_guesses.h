#pragma once

#include <vector>

#include "net/records/fields.h"

namespace net {

// Items that the game's tables lack, as when the server knows newer ones: their shape on the wire
// is tried out. A guess is right when the whole body reads to its end with it.
class ItemGuesses : public RecordTables {
 public:
  ItemGuesses(const RecordTables& known, std::size_t bodySize);

  std::optional<ItemKind> ItemKindOf(std::uint32_t refId) const override;
  std::uint64_t ExperienceOf(int level) const override { return known_.ExperienceOf(level); }
  std::uint8_t SkillFlagsOf(std::uint32_t skill) const override {
    return known_.SkillFlagsOf(skill);
  }
  bool TryNext();  // false: nothing is left to try

 private:
  struct Guess {
    std::uint32_t RefId;
    std::size_t Shape;
  };
  const RecordTables& known_;
  std::size_t triesLeft_;
  mutable std::vector<Guess> guesses_;  // in the order in which the body brings them
};

}  // namespace net
