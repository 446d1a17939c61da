#pragma once

#include <cstdint>

#include "rules/pets.h"
#include "world/player/surroundings.h"

namespace engine {
class Input;
}
namespace hud {
class GameHud;
class HudKit;
}  // namespace hud
namespace net {
class GameSession;
}

namespace features {

class NpcTalk;
class OwnCharacterSource;
class OwnServants;
class PetBar;
class PetList;
class Shop;

// Sells the horse or cart that is out, to whoever deals in them. Owned by the app; main thread
// only.
class PetSale {
 public:
  struct Services {
    hud::HudKit& Kit;
    const engine::Input& Keys;
    OwnCharacterSource& Own;
    const rules::Tables& Tables;
    const PetList& Pets;
    OwnServants& Servants;
    PetBar& Bar;
    NpcTalk& Talk;
    Shop& Store;
  };
  explicit PetSale(const Services& services);

  void OnSession(net::GameSession& session) { session_ = &session; }
  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void OnHud(hud::GameHud& hud) { hud_ = &hud; }

  void SellCos(std::uint32_t petId);

 private:
  struct Offer {
    rules::CosSaleVerdict Verdict;
    const gamedata::ObjectRow* Row = nullptr;  // null: nobody knows it
  };
  Offer Judge(std::uint32_t petId) const;
  void Refuse(const rules::CosSaleVerdict& verdict) const;
  void Confirm(std::uint32_t petId, std::uint32_t npc, std::int64_t price);

  Services services_;
  net::GameSession* session_ = nullptr;
  world::Surroundings around_;
  hud::GameHud* hud_ = nullptr;
};

}  // namespace features
