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

// How long the services of pets still run. The server says it once, with the thing that called
// them: from then on time passes, whether somebody looks at it or not. Owned by the app; main
// thread only.
class PetTimes {
 public:
  static constexpr bool RunsInBackground = true;

  PetTimes(const PetList& pets, OwnCharacterSource& own) : pets_(pets), own_(own) {}

  void Tick(double now);
  void OnOtherCharacter() { since_.clear(); }

  // Seconds of the pet itself; negative: it stays for good.
  double PetPeriodRemaining(const net::PetRecord& pet) const;
  struct Service {
    std::string_view TextKey;
    double SecondsLeft = 0;
  };
  void PetPeriodList(const net::PetRecord& pet, std::vector<Service>& into) const;

 private:
  const net::InventoryItem* ScrollOf(const net::PetRecord& pet) const;
  double Passed(const net::InventoryItem& scroll) const;  // seconds since it came

  const PetList& pets_;
  OwnCharacterSource& own_;
  // By what the thing says of its times: the same words again are no new ones.
  std::map<std::uint64_t, double> since_;
  double now_ = 0, lookedAt_ = -1;
};

}  // namespace features
