#pragma once

#include <cstdint>

// What the own pets are told. What is refused comes back as `RequestRefused`.
namespace net {

struct PetOrder {
  std::uint32_t PetId = 0;
  void Fields(auto& f) { f("PetId", PetId); }
};
struct PetFollow : PetOrder {};
struct Unsummon : PetOrder {};
struct EndRide : PetOrder {};  // a transport or ride is let go

struct Ride {
  bool Mounts = true;
  std::uint32_t PetId = 0;
  void Fields(auto& f) {
    f("Mounts", Mounts);
    f("PetId", PetId);
  }
};

struct PetAttack {
  std::uint32_t PetId = 0, TargetId = 0;
  void Fields(auto& f) {
    f("PetId", PetId);
    f("TargetId", TargetId);
  }
};

struct SetPetMode {
  std::uint32_t PetId = 0;
  bool Aggressive = false;
  void Fields(auto& f) {
    f("PetId", PetId);
    f("Aggressive", Aggressive);
  }
};

}  // namespace net
