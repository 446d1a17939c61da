#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/geometry.h"
#include "world/entities/side_questions.h"

// How names look over heads, as plain decisions.
namespace hud {

// Names are read so far away; those of whom the player points at, farther.
constexpr bool InDrawRange(float distance, bool chosen) {
  return distance <= (chosen ? 800.0f : 400.0f);
}

// What a player is to the own character.
struct Standing {
  bool Attackable = false;  // without force
  bool InParty = false, OwnGuild = false;
};
engine::Color PlayerNameColor(std::string_view name, const Standing& standing);
engine::Color GuildColor(bool atWar, bool own);
// By the gap between the levels.
engine::Color FoeColor(int levelGap);

// A picture over those of a fortress war; empty: none.
std::string_view FortressMarkPath(bool wanted, std::optional<world::FortressRelation> relation,
                                  std::uint8_t guildGrade);

// Where the middles of two texts go that stand side by side, and together over `middle`.
struct PlatePair {
  float First, Second;
};
PlatePair PlateLayout(float middle, float firstWidth, float secondWidth, float gap);

engine::Color DropRarityColor(std::uint8_t rarity);
constexpr bool RarityPasses(std::uint8_t rarity) {  // told without being asked for
  return rarity >= 1;
}
struct DropFacts {
  bool DropperInView = false;  // whoever has left it lies there still
  bool Chosen = false;         // the mouse rests on it, or a finger has tapped it
  bool NamesHeld = false;      // the player asks for all names
  bool OnPhone = false;
  std::uint8_t Rarity = 0;
  float Distance = 0;
};
bool DropLabelShown(const DropFacts& drop);

}  // namespace hud
