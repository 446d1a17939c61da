#pragma once

#include <cstdint>

namespace realm {

class Client;
class Entity;
class Realm;

// Who sits on a horse or a cart is carried by it: what moves is the ride.
class Riding {
 public:
  explicit Riding(Realm& realm) : realm_(realm) {}

  // 0: he sits on it; else why not, as the game messages of pets know it.
  std::uint16_t Refusal(Client& client, std::uint32_t ride) const;
  void Mount(Client& client, std::uint32_t ride);
  void Dismount(Client& client);  // where the ride stands
  // Somebody whom nobody plays: where he is. Answers what he sat on, which is still there; 0: none.
  std::uint32_t GetOff(Entity& rider) const;
  // Somebody sits there, or with 0 no more: nothing but the looks of it.
  void Seat(Entity& rider, std::uint32_t ride) const;

 private:
  Realm& realm_;
};

}  // namespace realm
