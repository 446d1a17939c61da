#pragma once

#include <cstdint>
#include <string>

#include "net/records/result.h"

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

struct SetPetOptions {
  std::uint32_t PetId = 0, Options = 0;
  void Fields(auto& f) {
    f("PetId", PetId);
    f("Options", Options);
  }
};

// Answers what one is set to, its mode or its options.
struct PetSettingsAnswer {
  enum class Setting : std::uint8_t { Mode = 1, Options = 2 };
  std::uint8_t Result = 1;  // 2: refused
  Setting Kind = Setting::Mode;
  std::uint32_t PetId = 0, Value = 0;
  std::uint16_t Code = 0;
  bool Done() const { return Result == 1; }
  void Fields(auto& f) {
    f("Result", Result);
    f("Kind", Kind);
    f("PetId", PetId);
    f("Value", Value);
    f("Code", Code);
  }
};

struct PetGrab {
  std::uint32_t PetId = 0, ItemId = 0;
  void Fields(auto& f) {
    f("PetId", PetId);
    f("ItemId", ItemId);
  }
};

// What has come of an order to fight or to fetch something; also of what a pet fetches by itself.
struct PetCommandAnswer {
  enum class Order : std::uint8_t { Grab = 2, Attack = 8 };
  std::uint8_t Result = 1;  // 2: refused
  Order Command = Order::Grab;
  std::uint16_t Code = 0;
  std::uint32_t PetId = 0, ItemId = 0;
  bool Done() const { return Result == 1; }
  void Fields(auto& f) {
    f("Result", Result);
    f("Command", Command);
    f("Code", Code);
    f("PetId", PetId);
    f("ItemId", ItemId);
  }
};

// Every pet that is out shall be told anew.
struct ListPets : Empty {};

struct RenamePet {
  std::uint32_t PetId = 0;
  std::string Name;
  void Fields(auto& f) {
    f("PetId", PetId);
    f("Name", Name);
  }
};

// The one horse or cart that is out, to whoever deals in them.
struct SellPet {
  std::uint32_t NpcId = 0;
  void Fields(auto& f) {
    f("NpcId", NpcId);
    f.Constant(std::uint8_t{3});
  }
};

}  // namespace net
