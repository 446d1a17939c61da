#pragma once

#include <cstdint>
#include <deque>
#include <optional>
#include <string_view>

#include "net/guard/shared_locations.h"
#include "net/records/places.h"
#include "realm/world/entities.h"

namespace realm {

class Realm;

// Players tell each other where they stand. Whoever is told may go there for a while, as long as
// the other one stays near.
class SharedLocations {
 public:
  explicit SharedLocations(Realm& realm);

  void Share(PracticeCharacter& one, std::string_view name);
  // None: nobody has told him that, or no more.
  std::optional<net::Place> PlaceOf(const PracticeCharacter& one, std::uint32_t offer) const;
  void Use(const PracticeCharacter& one, std::uint32_t offer);  // he is there

 private:
  struct Offer {
    std::uint32_t Id = 0, From = 0, To = 0;  // by their numbers
    net::Place At;
    Time Since{};
  };
  std::uint16_t RefusalOf(const PracticeCharacter& one, const PracticeCharacter* other) const;
  void End(const Offer& offer, net::ShareLocationGone::Why reason) const;

  Realm& realm_;
  std::deque<Offer> offers_;  // the newest last
  std::uint32_t last_ = 0;
};

}  // namespace realm
