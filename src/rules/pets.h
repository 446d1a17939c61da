#pragma once

#include <chrono>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "net/records/bags.h"
#include "net/records/pets.h"

namespace gamedata {
struct ObjectRow;
}

// Those who serve a character: whom a scroll calls, what helps them, how their days go, and what a
// stable pays. The practice server decides by it, and so does the client where there is no server.
namespace rules {

class Tables;

enum class PetKind : std::uint8_t { None, Ride, Transport, Fighter, Gatherer, Other };
PetKind PetKindOf(const gamedata::ObjectRow& pet);
// Horses and carts: they know no hunger, keep nothing of themselves, and one of them is out at a
// time.
bool IsHired(PetKind kind);

// Refusals of orders, as the game messages of pets know them.
inline constexpr std::uint16_t PetTooFar = 0x4408, PetRidden = 0x4409, PetUnknown = 0x440A,
                               PetLoaded = 0x440B, PetFallen = 0x440C, PetCannot = 0x440D,
                               PetNameRefused = 0x440E, PetBagFull = 0x18B5;
inline constexpr int MountWithin = 100;     // units; told with the first of them
inline constexpr float GetsOffBeside = 13;  // units to the left of his mount
// Refusals of things, as their game messages know them.
inline constexpr std::uint16_t NotForSale = 0x1845, NoPetNeedsIt = 0x1848, PetIsOut = 0x1849,
                               OneIsHired = 0x184A, PetTimeIsOver = 0x184B;
// Why one has gone by itself, as a game message of those who come and go.
inline constexpr std::uint16_t PetWentHome = 1;

bool CallsPet(const gamedata::ObjectRow& item);
// Whom such a thing calls; null: nobody.
const gamedata::ObjectRow* WhomItCalls(const gamedata::ObjectRow& item, const Tables& tables);
bool IsOut(const net::InventoryItem& scroll);  // whoever it called
// The one that called this pet, or would call it again; null: none.
const net::InventoryItem* ScrollOf(std::span<const net::InventoryItem> items,
                                   const net::PetRecord& pet);
// Why it doesn't call now, with those who are out; 0: it does. Time is Unix seconds.
std::uint16_t RefusalOfCall(const net::InventoryItem& scroll, const gamedata::ObjectRow& called,
                            std::span<const net::PetRecord> out, const Tables& tables,
                            std::int64_t now);

// What one does for pets.
enum class PetAid : std::uint8_t { None, Food, Remedy, Revival, Time };
PetAid PetAidOf(const gamedata::ObjectRow& item);
bool Helps(PetAid aid, const net::PetRecord& pet, const Tables& tables);
// The chosen one, when it helps him, else the first whom it does; null: nobody needs it.
const net::PetRecord* WhomItHelps(PetAid aid, std::span<const net::PetRecord> pets,
                                  std::uint32_t chosen, const Tables& tables);
// What comes of it, on his record.
void Help(net::PetRecord& pet, const gamedata::ObjectRow& item);

// Where a thing that comes into the bag of one of them lies: on its kind where all of it fits, else
// where nothing does; none: there is no room.
std::optional<std::uint8_t> SlotFor(const net::Bag& bag, const Tables& tables,
                                    const net::InventoryItem& item);
bool LayInto(net::Bag& bag, const Tables& tables, net::InventoryItem item);  // false: no room

inline constexpr std::uint16_t FullHunger = 10'000, HungryBelow = 3'001;
std::uint16_t HungerAfter(std::uint16_t hunger, const gamedata::ObjectRow& pet,
                          std::chrono::milliseconds passed);

std::uint32_t GreatestHealth(const gamedata::ObjectRow& pet, int level);
bool IsPetName(std::string_view name);

// Whether a stable buys what is out.
enum class CosSaleOutcome : std::uint32_t { Allowed, Refused, NotHere };
struct CosSaleVerdict {
  CosSaleOutcome Outcome = CosSaleOutcome::Allowed;
  std::uint8_t Category = 0;  // of the game message that says why not
  std::uint16_t Code = 0;
  bool operator==(const CosSaleVerdict&) const = default;
};
struct CosSaleFacts {
  bool TakesPets = false;  // whoever one talks to
  bool Riding = false, Known = false, Loaded = false;
  const gamedata::ObjectRow* Row = nullptr;  // of the pet
};
CosSaleVerdict DecideCosSale(const CosSaleFacts& facts);
std::string ToText(const CosSaleVerdict& verdict);
// What its scroll is worth; 0: nothing.
std::int64_t SellPriceOfPet(const gamedata::ObjectRow& pet, const Tables& tables);

}  // namespace rules
