#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/callback.h"
#include "engine/core/event.h"
#include "features/pets/pet_filter.h"
#include "hud/windows/pets/pet_filter_window.h"
#include "net/records/pets.h"
#include "world/player/surroundings.h"

namespace engine {
class Preferences;
}
namespace net {
class GameSession;
}
namespace rules {
class Tables;
}
namespace world {
struct EntityRecord;
}

namespace features {

class OwnCharacterSource;
class PetGrabs;
class PetList;
class PetOrders;

// Sends the pet that gathers for what lies around, as its filter says. Where it may take
// everything, the server does it by itself. Owned by the app; main thread only.
class PetPickUp {
 public:
  static constexpr bool RunsInBackground = true;

  struct Services {
    hud::HudKit& Kit;
    OwnCharacterSource& Own;
    const rules::Tables& Tables;
    const PetList& Pets;
    PetOrders& Orders;
    PetGrabs& Grabs;
    engine::Preferences& Stored;
  };
  explicit PetPickUp(const Services& services);

  engine::Callback<bool()> MayFilter;  // he has the right to it; else the filter sends nobody

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void Tick(double now);

  const PetFilter& Filter() const { return filter_; }
  bool HasPet() const { return PickPet() != nullptr; }
  bool Gathers() const;     // one is out that does, and has room: nobody else needs to
  bool IsSorting() const {  // by the filter, which a server doesn't know
    return HasPet() && filter_.Has(PetFilter::Kind::PicksUp) && !filter_.TakesAll();
  }
  // By the filter, and because it belongs to nobody else. What the player has thrown away stays.
  bool Wants(const world::EntityRecord& thing) const;
  void SetFilter(const PetFilter& filter);  // and keeps it for this character
  void ReadFilter();                        // somebody else has stored another one
  bool Gathers(const net::PetRecord& pet) const;
  void SetGathers(bool on);
  void ToggleGathering();  // and says what it does now
  void OpenPetFilter() { window_.Open = true; }

 private:
  const net::PetRecord* PickPet() const;  // null: none is out
  void LoadFilter();
  void TellServer(const net::PetRecord& pet);
  std::uint32_t ChooseThing() const;  // 0: nothing lies there for it

  Services services_;
  world::Surroundings around_;
  std::vector<engine::Subscription> heard_;
  PetFilter filter_;
  struct Asked {
    std::uint32_t Pet = 0, Options = 0;
  };
  std::optional<Asked> asked_;  // of the server, which hasn't answered yet
  std::string whose_;           // filter it is
  double lookedAt_ = -1;
  bool leftToServer_ = false;  // at the last look
  hud::PetFilterWindow window_;
};

}  // namespace features
