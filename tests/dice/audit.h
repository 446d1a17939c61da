#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "realm/things/ledger.h"

namespace dice {

// Over everybody, the ground and whatever keeps things, none and no coin comes or goes but by what
// makes and consumes them.
class Audit {
 public:
  explicit Audit(realm::Realm& realm) : realm_(realm) {}

  std::string Look();  // what has come or gone otherwise since the last time; empty: nothing
  // What somebody has lived through since he was asked last.
  std::map<std::string, int> Lived(const std::string& name) {
    return std::exchange(lived_[name], {});
  }

 private:
  using Change = realm::Ledger::Change;
  Change Elsewhere() const;  // what is in nobody's own bag
  Change OnShelves() const;  // what was sold and can be had back

  realm::Realm& realm_;
  Change before_, shelves_;
  std::uint64_t people_ = 0, silk_ = 0;
  std::map<std::string, std::map<std::string, int>> lived_;
};

}  // namespace dice
