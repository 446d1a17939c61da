#pragma once

#include <cstdint>
#include <functional>
#include <initializer_list>
#include <map>
#include <string>
#include <vector>

#include "engine/core/callback.h"
#include "engine/core/event.h"
#include "hud/panels/pets/pet_entry.h"
#include "net/records/pet_orders.h"
#include "net/records/pets.h"
#include "world/player/surroundings.h"

namespace engine {
class Input;
}
namespace hud {
class HudKit;
}
namespace net {
class GameSession;
}

namespace features {

class OwnServants;
class PetList;

// What the own servants are told, whichever part of the interface says it: bar, frame, window, keys
// or chat. Owned by the app; main thread only.
class PetOrders {
 public:
  static constexpr bool RunsInBackground = true;

  struct Services {
    hud::HudKit& Kit;
    const engine::Input& Keys;
    PetList& Pets;
    OwnServants& Servants;
  };
  explicit PetOrders(const Services& services) : services_(services) {}

  engine::Callback<void(std::uint32_t petId)> TogglePage;

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void Tick(double now) { now_ = now; }
  void OnLeaveWorld() { asked_.clear(); }

  // What this one can be told now, as its buttons.
  void ListCommands(const net::PetRecord& pet, hud::PetEntryView& into) const;
  bool MayDo(hud::PetCommand command, const net::PetRecord& pet) const;
  void Carry(hud::PetCommand command, std::uint32_t petId);
  // To the current one, or else to the first who can do one of these; false: nobody can.
  bool CarryAny(std::initializer_list<hud::PetCommand> commands);

  void Attack(std::uint32_t petId, std::uint32_t target);  // whoever may be attacked
  void Send(std::uint32_t petId, std::uint32_t target);    // the same, without a question
  bool IsFree(const net::PetRecord& pet) const;            // it fights nobody, and isn't to
  // In the saddle the mount fights. True: this was its business, whatever comes of it.
  bool RideAttack(std::uint32_t target);
  void SetOptions(std::uint32_t petId, std::uint32_t options);
  void Rename(std::uint32_t petId);  // asks for the name
  void AskWhoIsOut() const;          // the server tells of all of them once more

 private:
  struct Asked {
    std::uint32_t Target = 0;
    double At = 0;
  };
  bool IsRidden(const net::PetRecord& pet) const;
  bool CanAttackEntity(std::uint32_t target) const;  // says why not
  void Hear(const net::PetCommandAnswer& answer);

  Services services_;
  net::GameSession* session_ = nullptr;
  world::Surroundings around_;
  double now_ = 0;
  std::map<std::uint32_t, Asked> asked_;  // by pet: to fight, not answered yet
  std::vector<engine::Subscription> heard_;
};

}  // namespace features
