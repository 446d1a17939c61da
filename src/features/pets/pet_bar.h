#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "hud/panels/pets/cos_bar_panel.h"
#include "hud/panels/pets/pet_frame.h"
#include "net/records/pets.h"
#include "world/player/surroundings.h"

namespace engine {
class Preferences;
}
namespace hud {
class GameHud;
}

namespace features {

class OwnServants;
class PetList;
class PetOrders;
class RunningBuffs;

// Shows the own servants on the HUD: all of them in their bar, and the one that fights below the
// own character's frame. Owned by the app; main thread only.
class PetBar {
 public:
  struct Services {
    hud::HudKit& Kit;
    const PetList& Pets;
    OwnServants& Servants;
    PetOrders& Orders;
    const RunningBuffs& Buffs;
    engine::Preferences& Stored;
  };
  explicit PetBar(const Services& services);

  // Asked before a tap chooses somebody; true: the tap meant something else.
  engine::Callback<bool(std::uint32_t id)> CosCtrlClick;
  engine::Callback<void(std::uint32_t id)> Chosen;

  void OnHud(hud::GameHud& hud);
  void OnWorld(const world::Surroundings& around);
  void Tick(double now);
  void OnLeaveWorld();

  void SelectPetBarEntry(std::uint32_t id);
  hud::PetEntryView ViewOf(const net::PetRecord& pet) const;

 private:
  struct State {
    std::uint64_t Pets = 0;
    std::uint32_t Mount = 0, Soldier = 0, Data = 0;
    bool operator==(const State&) const = default;
  };
  void ShowFighter();
  void UsePetQuickCommand() const;

  Services services_;
  world::Surroundings around_;
  State shown_;
  double lookedAt_ = -1;
  std::uint32_t askedAbout_ = 0;  // a mount of which nobody has told more
  std::vector<hud::PetEntryView> entries_;
  hud::PetEntryView fighter_;  // id 0: none is out
  hud::CosBarPanel bar_;
  hud::PetFrame frame_;
};

}  // namespace features
