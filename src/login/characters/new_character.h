#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

#include "login/scene/figure.h"
#include "net/records/characters.h"

namespace gamedata {
struct ReferenceData;
}

namespace login {

// What the player has chosen for a character that is being made.
struct NewCharacter {
  static constexpr int Figures = 13, Steps = 5, Cloths = 3, Weapons = 5;

  std::string NameText;
  bool Female = false;
  int FigureIndex = 0;
  int HeightStep = 2, VolumeStep = 2;  // 0 to 4, the middle is natural
  int ClothIndex = 0;                  // heavy, light, cloth
  int WeaponIndex = 0;                 // 0: none yet, then sword, blade, spear, glaive, bow

  std::string_view FigureName() const;  // as the keys of texts hold it: "ADVENTURER"
  std::string Name() const;             // without blanks around it
  bool HasWeapon() const { return WeaponIndex > 0; }

  std::uint32_t ModelId() const;
  std::uint8_t ScaleByte() const { return static_cast<std::uint8_t>(VolumeStep * 16 + HeightStep); }
  std::array<std::uint32_t, 3> ClothIds() const;  // chest, legs, feet
  std::uint32_t WeaponId() const;                 // 0: none
  FigureLook Look() const;
  net::CharacterOp Request() const;
};

// What is wrong with a name, as "@key|English"; empty: nothing that the client can tell.
std::string_view NameProblem(std::string_view name, const gamedata::ReferenceData& data);

}  // namespace login
