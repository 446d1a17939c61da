#pragma once

#include <cstdint>
#include <map>
#include <string_view>
#include <vector>

#include "net/records/items.h"
#include "net/records/pets.h"

namespace features {

class OwnCharacterSource;
class PetList;
class ServerTime;

// How long the services of pets still run. The server says it once, with the thing that called
// them: from then on time passes, whether somebody looks at it or not. What ends at a date does so
// by the server's calendar. Owned by the app; main thread only.
class PetTimes {
 public:
  static constexpr bool RunsInBackground = true;

  PetTimes(const PetList& pets, OwnCharacterSource& own, const ServerTime& calendar)
      : pets_(pets), own_(own), calendar_(calendar) {}

  void Tick(double now);
  void OnOtherCharacter() { since_.clear(); }

  // Seconds of the pet itself; negative: it stays for good.
  double PetPeriodRemaining(const net::PetRecord& pet) const;
  struct Service {
    std::string_view TextKey;
    double SecondsLeft = 0;
  };
  void PetPeriodList(const net::PetRecord& pet, std::vector<Service>& into) const;
  double Passed(const net::InventoryItem& scroll) const;  // seconds since its times were told

 private:
  const net::InventoryItem* ScrollOf(const net::PetRecord& pet) const;

  const PetList& pets_;
  OwnCharacterSource& own_;
  const ServerTime& calendar_;
  // Of those without a date. By what the thing says of its times: the same words again are no new
  // ones.
  std::map<std::uint64_t, double> since_;
  double now_ = 0, lookedAt_ = -1;
};

}  // namespace features
