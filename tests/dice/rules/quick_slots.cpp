#include "net/records/quick_slots.h"

#include <array>
#include <fmt/format.h>

#include "dice/rules.h"
#include "net/records/bag_rules.h"
#include "net/records/item_use.h"
#include "net/records/own_character.h"
#include "net/records/world.h"

namespace dice {
namespace {

// What lies in the quick slots, and where that is.
struct Held {
  std::uint32_t Thing = 0;
  std::uint8_t At = 0;
  int Has = 0;  // of it, wherever it lies
};
using Bar = std::array<Held, net::QuickSlotCount>;

int CountOf(const net::OwnCharacterState& own, std::uint32_t thing) {
  int count = 0;
  for (const net::InventoryItem& item : own.Inventory)
    if (item.RefId == thing) count += std::max<int>(1, item.Count);
  return count;
}

Bar BarOf(const net::OwnCharacterState& own) {
  Bar bar;
  for (const net::QuickSlotRecord& record : own.QuickSlots)
    if (const auto* item = record.Slot < bar.size() ? net::ThingOf(own, record) : nullptr)
      bar[record.Slot] = {item->RefId, item->Slot, CountOf(own, item->RefId)};
  return bar;
}

// Wherever things go, a quick slot stays with its own: it neither loses it nor gets another one.
void StayWithTheirThings(Witness& see) {
  const auto last = std::make_shared<std::optional<Bar>>();  // before the message
  const auto judge = [&see, last] {
    const auto before = std::exchange(*last, std::nullopt);
    const net::OwnCharacterState& own = see.Client.Session().OwnCharacter();
    if (!before) return;
    const Bar now = BarOf(own);
    for (std::size_t slot = 0; slot < now.size(); ++slot) {
      const Held &was = (*before)[slot], &is = now[slot];
      const net::InventoryItem* there = net::ItemIn(own.Inventory, was.At);
      const bool stays = (there && there->RefId == was.Thing) || CountOf(own, was.Thing) == was.Has;
      if (is.Thing != 0 ? is.Thing != was.Thing : was.Thing != 0 && stays)
        see.Fail(fmt::format("Something has moved, and quick slot {} holds {} in place of {}", slot,
                             is.Thing, was.Thing));
    }
  };
  const auto look = [&see, last, judge] {
    judge();
    *last = BarOf(see.Client.Session().OwnCharacter());
  };
  see.Before<net::OwnCharacterReceived>([last] { last->reset(); });
  see.Before<net::ItemMoved>(look);
  see.Before<net::ItemUsed>(look);
  // He may have filled one himself in this frame.
  see.EachFrame([&see, last, judge] {
    if (see.HandsIdle() == 0) last->reset();
    judge();
  });
}

constexpr Rule Rows[] = {StayWithTheirThings};

}  // namespace

std::span<const Rule> QuickSlotRules() {
  return Rows;
}

}  // namespace dice
