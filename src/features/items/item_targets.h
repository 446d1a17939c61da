#pragma once

#include <array>
#include <cstdint>
#include <string_view>

#include "engine/core/callback.h"
#include "net/records/items.h"

namespace features {

// Whatever takes a thing that is tapped in the bag while it is open. The first one in this order
// has it: an exchange before all windows, as both sides watch it.
enum class ItemTarget : std::uint8_t {
  SecondItem,  // something that was used asks for another thing
  Exchange,
  Store,
  GuildStorage,
  Storage,
  AutoAlchemy,
  Alchemy,
  OwnStall,
  GrantMagic,
  PetBag,
};

// Each feature fills the door of its own window. Owned by the `Bag`; main thread only.
class ItemTargets {
 public:
  struct Door {
    engine::Callback<bool()> IsOpen;  // for things: neither closed nor busy with something else
    engine::Callback<void(const net::InventoryItem&)> Take;
    engine::Callback<bool()> TakesWorn;          // now also what is worn
    engine::Callback<std::string_view()> Title;  // what it does now, in place of the usual word
    engine::Callback<std::string_view()> Whose;  // stands behind that, above the bag
  };
  Door& operator[](ItemTarget target) { return doors_[static_cast<std::size_t>(target)]; }

  struct Open {
    const Door* Way = nullptr;  // null: none
    std::string_view TitleKey, Title;
    bool TakesWorn = false;
    explicit operator bool() const { return Way != nullptr; }
  };
  Open FindOpen() const;
  bool TakeItem(const net::InventoryItem& item) const;  // false: it goes nowhere

 private:
  static constexpr std::size_t Count = static_cast<std::size_t>(ItemTarget::PetBag) + 1;
  std::array<Door, Count> doors_;
};

}  // namespace features
