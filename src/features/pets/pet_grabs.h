#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "engine/core/event.h"
#include "net/records/pet_orders.h"
#include "net/records/pets.h"

namespace net {
class GameSession;
}

namespace features {

class OwnCharacterSource;
class PetList;

// Pets that fetch things are not pressed with what was refused: each waits its time, or until
// there is room, and a thing that can't be fetched is given up. Owned by the app; main thread only.
class PetGrabs {
 public:
  static constexpr bool RunsInBackground = true;

  PetGrabs(const PetList& pets, OwnCharacterSource& own) : pets_(pets), own_(own) {}

  void OnSession(net::GameSession& session);
  void OnOtherCharacter();
  void Tick(double now);

  // What a refusal means.
  enum class Refusal : std::uint8_t { None, TryLater, GiveUp, NoRoom, Wait };
  static Refusal ClassifyGrabAnswer(const net::PetCommandAnswer& answer);

  bool IsPetGrabBlocked(const net::PetRecord& pet);  // it isn't to be sent now
  bool MayTry(std::uint32_t item) const;
  bool HasRoom(const net::PetRecord& pet) const;     // for what it would bring
  void Grab(std::uint32_t pet, std::uint32_t item);  // sends it

 private:
  static constexpr std::uint16_t OwnBagFull = 0x18B4;
  struct Order {
    std::uint32_t Item = 0;
    double At = 0;
  };
  struct Thing {
    double NotBefore = 0;
    int Missed = 0;  // so often nothing came of it
  };
  void GiveUpLate();
  void OnPetGrabResult(const net::PetCommandAnswer& answer);
  bool HasRoom(const net::PetRecord& pet, std::uint16_t refusal) const;

  const PetList& pets_;
  OwnCharacterSource& own_;
  net::GameSession* session_ = nullptr;
  double now_ = 0;
  std::map<std::uint32_t, double> waits_;          // by pet, until then
  std::map<std::uint32_t, std::uint16_t> errors_;  // by pet: for want of room
  std::map<std::uint32_t, Order> orders_;          // by pet: under way
  std::map<std::uint32_t, Thing> items_;
  std::vector<engine::Subscription> heard_;
};

}  // namespace features
