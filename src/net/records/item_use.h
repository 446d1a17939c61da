#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "net/records/items.h"
#include "net/records/own_character.h"
#include "net/records/places.h"
#include "net/records/result.h"
#include "net/records/variant.h"

// Things that are used, lie about or change, and the quick slots that hold them.
namespace net {

// What the use of a thing has to say besides, by its type.
enum class UsePart : std::uint8_t { End, Target, Pet, Item, Return, Spot, Place, Look, Swap, Text };

namespace uses {
// The last two type numbers of a consumable; none for all other things.
enum class Type : std::uint16_t { None };
constexpr Type Of(int type3, int type4) {
  return static_cast<Type>(type3 << 8 | type4);
}
constexpr Type TypeOf(std::uint16_t word) {
  constexpr int Consumable = 3 << 2 | 3 << 5, FirstTwo = 0x7C;
  return (word & FirstTwo) == Consumable ? Of(word >> 7 & 0xF, word >> 11) : Type::None;
}
using Body = VariantBody<Type, UsePart>;
inline constexpr Body Tails[] = {
    {Of(1, 4), {UsePart::Pet}},     // remedies,
    {Of(1, 5), {UsePart::Pet}},     // revival
    {Of(1, 9), {UsePart::Pet}},     // and food for pets
    {Of(3, 3), {UsePart::Return}},  // back to where one came from
    {Of(3, 5), {UsePart::Text}},    // for everybody to hear
    {Of(3, 6), {UsePart::Target}},  // calls the fallen back
    {Of(9, 1), {UsePart::Spot}},    // builds a structure
    {Of(9, 3), {UsePart::Place}},   // is set on the ground
    {Of(13, 5), {UsePart::Item}},   // prolongs another thing,
    {Of(13, 8), {UsePart::Pet}},    // or the time of a pet
    {Of(13, 11), {UsePart::Swap}},  // makes another weapon of one
    {Of(13, 12), {UsePart::Look}},  // changes the character's looks
};
}  // namespace uses

struct UseItem {
  std::uint8_t Slot = 0;
  std::uint16_t TypeWord = 0;  // of its object row; decides which of the others are sent
  std::uint32_t TargetId = 0;  // whom it is used on, also the own pet
  std::uint8_t ItemSlot = 0;   // of another thing
  std::uint8_t ReturnTo = LastReturn;
  std::uint32_t Point = 0;  // of a return to a place in the list or to a shared one; of a structure
  PlaceF Place = {};
  std::uint32_t Becomes = 0;  // the new model, or weapon
  std::uint8_t Scale = 0;
  std::string Text = {};

  static constexpr std::uint8_t LastReturn = 2, LastDeath = 3, ToPoint = 7, ToShared = 0x2F;

  void Fields(auto& f) {
    f("Slot", Slot);
    f("TypeWord", TypeWord);
    const auto type = uses::TypeOf(TypeWord);
    if (FindBody(std::span<const uses::Body>(uses::Tails), type))
      ListVariant(f, uses::Tails, type, [&](UsePart part) { List(f, part); });
  }

 private:
  static constexpr std::uint32_t OnTheGround = 3;

  void List(auto& f, UsePart part) {
    switch (part) {
      case UsePart::Target:
      case UsePart::Pet:
        return f("TargetId", TargetId);
      case UsePart::Item:
        return f("ItemSlot", ItemSlot);
      case UsePart::Return:
        f("ReturnTo", ReturnTo);
        if (ReturnTo == ToPoint || ReturnTo == ToShared) f("Point", Point);
        return;
      case UsePart::Spot:
        f.Constant(OnTheGround);
        return f("Point", Point);
      case UsePart::Place:
        f.Constant(OnTheGround);
        return f("Place", Place);
      case UsePart::Look:
        f("Becomes", Becomes);
        return f("Scale", Scale);
      case UsePart::Swap:
        f("ItemSlot", ItemSlot);
        return f("Becomes", Becomes);
      case UsePart::Text:
        return f("Text", Text);
      case UsePart::End:
        return;
    }
  }
};

struct ItemUsed {
  net::Result Result;
  std::uint8_t Slot = 0;
  std::uint16_t CountLeft = 0;
  void Fields(auto& f) {
    f("Result", Result);
    if (!Result.Done()) return;
    f("Slot", Slot);
    f("CountLeft", CountLeft);
  }
};

// Takes the place of what lay in its slot.
struct ItemChanged : InventoryItem {};

struct ItemGained {
  std::uint32_t RefId = 0, Count = 0;
  void Fields(auto& f) {
    f("RefId", RefId);
    f("Count", Count);
  }
};

struct PickUp {
  std::uint32_t UniqueId = 0;
  void Fields(auto& f) { f("UniqueId", UniqueId); }
};

// The whole bar.
struct SaveQuickSlots {
  std::vector<QuickSlotRecord> Slots;
  void Fields(auto& f) { f("Slots", Slots); }
};

// States that change what the quick slots offer.
struct OwnStateNotice {
  static constexpr std::uint8_t Last = 12;
  std::uint8_t State = 0;
  void Fields(auto& f) { f("State", State); }
};

}  // namespace net
