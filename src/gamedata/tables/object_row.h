#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <variant>

#include "gamedata/text_arena.h"

namespace gamedata {

class TextTableReader;

// What a creature, pet, structure or gate adds to its row.
struct CreatureDetails {
  std::int32_t MaxHp = 0, MaxMp = 0;
  std::uint32_t DefaultSkill = 0;
  std::int32_t DownTime = 0;  // ms
  bool Party = false;
  std::int32_t Academy = 0;
  bool MayAttack = false;
  std::int32_t GrowthFactor = 0;
  std::string_view AnimationGroup;
  std::uint8_t SceneFlags = 0;

  // Of a place that opens anew for each party.
  struct InstanceNumbers {
    int Class = 0, Number = 0, LevelFrom = 0, LevelTo = 0;
  };
  std::optional<InstanceNumbers> Instance;
};

struct ItemDetails {
  struct Span {
    std::int32_t Min = 0, Max = 0;
  };

  std::int32_t MaxStack = 0;
  std::int64_t Price = 0, SellPrice = 0;
  std::int32_t Slot = -1;  // where it's worn; -1: nowhere
  std::int32_t WeaponKind = 0, Degree = 0, MaxDurability = 0;
  Span PhysicalAttack, MagicalAttack;
  std::int32_t PhysicalDefence = 0, MagicalDefence = 0;
  std::int32_t Hit = 0, Parry = 0, Block = 0, Critical = 0, Reach = 0;
  std::string_view SkillCode, SetCode;
  std::uint16_t ScrollValue = 0;
  std::int32_t StallLook = 0;
  std::int32_t Duration = 0;  // s
};

// One row of the object tables: a character, monster, NPC, pet, structure, gate or item. Its texts
// live as long as the loaded game data.
struct ObjectRow {
  enum class Origin : std::uint8_t { Chinese, European };

  std::uint32_t Id = 0;
  bool Service = false;
  std::string_view CodeName;
  std::string_view ResourceKey, NameKey, DescriptionKey;
  bool MallItem = false, Creature = false;
  std::uint8_t TypeId1 = 0, TypeId2 = 0, TypeId3 = 0, TypeId4 = 0;
  std::int32_t DecayTime = 0;  // ms on the ground
  Origin Country = Origin::Chinese;
  std::uint8_t Class = 0;  // rarity
  std::uint8_t CanSell = 1, CanTrade = 1;
  std::uint8_t Allowed = 255;  // bits: 1 drop, 2 store, 4 guild store, 8 exchange, 16 stall
  std::uint8_t Usable = 1;
  std::uint8_t Bound = 0;
  std::int32_t WalkSpeed = 0, RunSpeed = 0;
  std::int32_t Scale = 0;  // %; 0: natural
  float Size() const { return Scale < 1 ? 1 : static_cast<float>(Scale) / 100; }
  std::int32_t PlateHeight = 0;
  std::int32_t CastTime = 0;            // ms
  std::string_view Model, GroundModel;  // under "res/"; several models are variants, joined by ";"
  std::string_view IconPath;            // in Media, with its "icon/"; empty: none
  std::string_view EffectSet;
  std::uint8_t Level = 0;
  std::int32_t PickWidth = 2;
  std::uint32_t GroundTilt = 0;
  std::int32_t Range = 0;
  std::variant<std::monostate, CreatureDetails, ItemDetails> Details;

  const CreatureDetails* AsCreature() const { return std::get_if<CreatureDetails>(&Details); }
  const ItemDetails* AsItem() const { return std::get_if<ItemDetails>(&Details); }
  bool StacksWithOptions() const;  // elixirs and alchemy stones
  // What kind of pet, ride or transport; 0: none of them.
  std::uint8_t CosKind() const {
    return TypeId1 == 1 && TypeId2 == 2 && TypeId3 == 3 ? TypeId4 : std::uint8_t{0};
  }
  // Worn in the places for costumes; so is a spirit.
  bool IsCostume() const {
    return TypeId1 == 3 && TypeId2 == 1 && (TypeId3 == 13 || TypeId3 == 14);
  }
  // Type numbers and flags as packets carry them.
  std::uint16_t TypeWord() const;
};

// "1907 CHAR_CH_MAN_1 [1,1,0,0]"
std::string ToText(const ObjectRow& row);

// The row that the reader stands at; its texts move into `texts`.
ObjectRow ReadObjectRow(const TextTableReader& table, TextArena& texts);

}  // namespace gamedata
