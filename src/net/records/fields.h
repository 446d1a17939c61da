#pragma once

#include <cstdint>
#include <limits>
#include <optional>

// How a record describes itself. It lists its fields once, in the order of the wire:
//
//   struct Gesture {
//     std::uint32_t UniqueId = 0;
//     Action Kind = Action::Wave;
//     void Fields(auto& f) {
//       f("UniqueId", UniqueId);
//       f.Byte("Kind", Kind, UpTo(6));
//     }
//   };
//
// FieldReader, FieldWriter and FieldPrinter walk that list, and all of them offer:
//
//   f("Name", value)          numbers as wide as their type, bool as one byte, text as Windows-1252
//                             behind its length, records field by field, a vector behind a count of
//                             one byte, an optional behind a byte that tells whether it is there
//   f.Byte                    a number or enumerator that is one byte on the wire
//   f.Whole(name, x, wide)    a coordinate without fraction: two bytes, or four when wide
//   f.Many                    a vector behind a count of two bytes
//   f.Utf8                    a text that travels as UTF-8
//   f.Note                    a UTF-8 text for the player at the end; damaged, it reads as empty
//   f.Secret                  as f(...), never printed
//   f.Constant(number)        always sent, never looked at
//   f.Rest                    all bytes to the end
//   f.More(wanted)            whether a trailing part follows: reading, whether bytes are left,
//                             else what the record says
//   f.Chat                    a line of chat: Windows-1252 when that has every letter, else UTF-8
//   f.Tables()                what the game's tables know, for fields that depend on it; none when
//                             the record itself says it
//   f.Fail, f.Stop            the record finds a fault by itself, or can't be read any further
namespace net {

// The greatest number, or the most characters or entries, that a field may have.
struct UpTo {
  constexpr UpTo() = default;
  constexpr explicit UpTo(std::uint64_t most) : Most(most) {}
  std::uint64_t Most = std::numeric_limits<std::uint64_t>::max();
};

// Answers from the game's tables that a few records need to be read.
struct RecordTables {
  struct ItemKind {
    std::uint8_t TypeId2 = 0;
    bool CarriesOptions = false;  // alchemy stones and elixirs do, though they stack
    int WornSlot = -1;            // -1: nowhere
    int MostInStack = 1;
    int WeaponKind = 0;    // 0: no weapon
    bool Costume = false;  // worn over the rest, in slots of its own
  };
  virtual ~RecordTables() = default;
  virtual std::optional<ItemKind> ItemKindOf(std::uint32_t refId) const = 0;  // none: unknown
  // What a character's level takes; 0: there is no such level.
  virtual std::uint64_t ExperienceOf(int /*level*/) const { return 0; }
  // Which fields follow where such a skill takes hold.
  virtual std::uint8_t SkillFlagsOf(std::uint32_t /*skill*/) const { return 0; }
};

// The field list of a record that is only looked at, as writer and printer do. A list changes its
// record by itself only where reading needs it.
template <class Record, class Fields>
void ListFields(const Record& record, Fields& fields) {
  const_cast<Record&>(record).Fields(fields);
}

}  // namespace net
