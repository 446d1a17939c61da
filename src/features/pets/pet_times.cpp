/*
 * Works out how many seconds a pet and its services have left, from inventory figures that
 * themselves stand still. Tick notes when each set of undated times was first seen, keyed by a
 * hash of those times, and Passed turns that, or the calendar for dated items, into seconds gone
 * by. Both queries take that off what the item says and stop at zero.
 */
#include "features/pets/pet_times.h"

#include <algorithm>
#include <functional>
#include <string>
#include <utility>

#include "features/own/own_character.h"
#include "features/own/server_time.h"
#include "features/pets/pet_list.h"
#include "net/records/own_character.h"
#include "rules/pets.h"

namespace features {

namespace {

// An FNV-1a-like mix of whole words, so their order counts. Two items that say exactly the same
// get one key and share one start.
std::uint64_t WordsOf(const net::InventoryItem& scroll) {
  std::uint64_t sum = 14695981039346656037u;
  const auto mix = [&sum](std::uint64_t value) { sum = (sum ^ value) * 1099511628211u; };
  mix(scroll.RefId);
  mix(scroll.RemainingSeconds);
  mix(std::hash<std::string>()(scroll.PetName));
  for (const net::PetService& service : scroll.Services)
    mix(std::uint64_t{service.Kind} << 48 | std::uint64_t{service.SubKind} << 40 |
        service.Milliseconds);
  return sum;
}

bool HasTimes(const net::InventoryItem& item) {
  return item.Class == net::ItemClass::Pet && item.EndTime == 0 && !item.Services.empty();
}

}  // namespace

void PetTimes::Tick(double now) {
  constexpr double Every = 0.5;
  // Set before the early return, so Passed moves on with each tick though the inventory is looked
  // at twice a second at most.
  now_ = now;
  const net::OwnCharacterState* own = own_.OwnCharacter();
  if (!own || now - lookedAt_ < Every) return;
  lookedAt_ = now;
  // One that comes later begins anew, though it says the same.
  std::map<std::uint64_t, double> before = std::exchange(since_, {});
  for (const net::InventoryItem& item : own->Inventory)
    if (HasTimes(item)) {
      // First seen at 10 and still there at 25, it keeps 10; new words start at 25.
      const auto known = before.find(WordsOf(item));
      since_.try_emplace(WordsOf(item), known == before.end() ? now : known->second);
    }
}

const net::InventoryItem* PetTimes::ScrollOf(const net::PetRecord& pet) const {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  return own ? rules::ScrollOf(own->Inventory, pet) : nullptr;
}

double PetTimes::Passed(const net::InventoryItem& scroll) const {
  // 3600 seconds told and 3000 left by the calendar make 600 passed.
  if (scroll.EndTime != 0)
    return std::max(0.0, scroll.RemainingSeconds - calendar_.SecondsLeft(scroll));
  const auto found = since_.find(WordsOf(scroll));
  return found == since_.end() ? 0 : now_ - found->second;
}

double PetTimes::PetPeriodRemaining(const net::PetRecord& pet) const {
  if (!pet.HasInventory || pet.SecondKind != 0) return -1;
  const net::InventoryItem* scroll = ScrollOf(pet);
  // Without its scroll the pet counts as run out, not as one that stays.
  if (!scroll) return 0;
  if (scroll->RentKind == 0) return -1;
  return std::max(0.0, scroll->RemainingSeconds - Passed(*scroll));
}

void PetTimes::PetPeriodList(const net::PetRecord& pet, std::vector<Service>& into) const {
  into.clear();
  const net::InventoryItem* scroll = ScrollOf(pet);
  if (!scroll) return;
  for (const net::PetService& service : scroll->Services) {
    constexpr std::uint8_t Skill = 0, Bag = 5, Carries = 1;
    const double left = std::max(0.0, service.Milliseconds / 1000.0 - Passed(*scroll));
    if (service.Kind == Skill) into.push_back({"UIIT_STT_SKILL", left});
    if (service.Kind == Bag && service.SubKind == Carries)
      into.push_back({"UIIT_STT_INVENTORY", left});
  }
}

}  // namespace features
