#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "gamedata/tables/item_wear.h"

namespace features {
class OwnCharacterSource;
class PetList;
class PetTimes;
class PingWatch;
class RunningBuffs;
}  // namespace features
namespace gamedata {
class GameDataContext;
}
namespace engine {
class Clocks;
}
namespace world {
struct Surroundings;
}

namespace automation {

class HuntRights;

struct SleepPetEntry {
  std::string Name;
  std::uint32_t Id = 0, Health = 0, MaxHealth = 0;
  bool HasBag = false;
  int BagUsed = 0, BagSlots = 0;
  std::optional<double> RentLeft = {};  // seconds; none: it stays for good

  bool IsBagFull() const { return HasBag && BagSlots > 0 && BagUsed >= BagSlots; }
};

struct SleepTimedEntry {
  enum class Right : std::uint8_t { Premium, Ticket, Buff };
  std::string Name;
  std::optional<double> Left;  // seconds; none: nobody knows
  Right Kind = Right::Buff;
};

enum class ThreatKind : std::uint8_t { None, Cape, Attacker, Murderer, GameMaster };
ThreatKind ThreatKindOf(std::string_view name, std::uint8_t pvpState, std::uint8_t cape);
std::string_view TextKeyOf(ThreatKind kind);

struct SleepThreatEntry {
  std::uint32_t Id = 0;
  std::string Name;
  ThreatKind Kind = ThreatKind::None;
  float Distance = 0;  // m
};

// How it stands with what he has, and who is near.
struct SleepStatusData {
  int PingMs = -1;                            // negative: unknown
  std::vector<SleepPetEntry> Pets;            // in the order in which they came
  std::vector<SleepTimedEntry> TimedEntries;  // rights first; of one kind, what ends first
  std::vector<SleepThreatEntry> Threats;      // the nearest first
  std::array<gamedata::ItemWear, 8> SlotWear{};

  int Worn(gamedata::ItemWear how) const;
  void SortTimed();
};

// Asks the features that know. Part of the `SleepJournal`.
class SleepStatusSource {
 public:
  struct Services {
    features::OwnCharacterSource& Own;
    const features::PetList& Pets;
    const features::PetTimes& PetTimes;
    const features::RunningBuffs& Buffs;
    const features::PingWatch& Ping;
    const HuntRights& Rights;
    const gamedata::GameDataContext& Data;
    const engine::Clocks& Time;
  };
  explicit SleepStatusSource(const Services& services) : services_(services) {}

  // `data` still tells who was near before: he goes only some steps farther away.
  void FillSleepStatusPanel(SleepStatusData& data, const world::Surroundings& around) const;

 private:
  void FillPets(SleepStatusData& data) const;
  void FillTimed(SleepStatusData& data) const;
  void FillWear(SleepStatusData& data) const;

  Services services_;
};

}  // namespace automation
