/*
 * Turns the choices for a new character into the ids that the preview and the create request
 * share, and checks the name before it is sent. Ids are a first number plus the chosen index, so
 * the order of the tables matters.
 */
#include "login/characters/new_character.h"

#include "engine/platform/texts.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/look_rows.h"
#include "gamedata/tables/row_table.h"
#include "rules/names.h"

namespace login {
namespace {

// The position here is also the offset of the model: "BOGY" is second, so its model is 1907 + 1 =
// 1908. Reordering the names would part them from their models.
constexpr std::array<std::string_view, NewCharacter::Figures> Men = {
    "ADVENTURER", "BOGY",      "FIGHTER", "MERCHANT", "MONK",   "MONKEY", "NECROMANCER",
    "NOBLEBOY",   "PERFORMER", "PRIEST",  "SCHOLAR",  "TATTOO", "WARRIOR"};
constexpr std::array<std::string_view, NewCharacter::Figures> Women = {
    "ADVENTURER", "ASSASSIN",     "BOGY",         "FIGHTER",   "FOX",     "KANGSI", "KISAENG",
    "MERCHANT",   "NECROMANCERB", "NECROMANCERW", "NOBLEGIRL", "SCHOLAR", "WARRIOR"};
constexpr std::uint32_t FirstMan = 1907, FirstWoman = 1920;
constexpr std::uint32_t MansCloths = 3637, WomansCloths = 3646, FirstWeapon = 3632;

}  // namespace

std::string_view NewCharacter::FigureName() const {
  return (Female ? Women : Men)[static_cast<std::size_t>(FigureIndex)];
}

std::string NewCharacter::Name() const {
  return std::string(engine::Trim(NameText));
}

std::uint32_t NewCharacter::ModelId() const {
  return (Female ? FirstWoman : FirstMan) + static_cast<std::uint32_t>(FigureIndex);
}

// Three ids in a row make one set: chest, legs, feet. A woman's `ClothIndex` 2 gives 3646 + 6 =
// 3652, 3653 and 3654.
std::array<std::uint32_t, 3> NewCharacter::ClothIds() const {
  const std::uint32_t first =
      (Female ? WomansCloths : MansCloths) + 3 * static_cast<std::uint32_t>(ClothIndex);
  return {first, first + 1, first + 2};
}

// Weapons count from 1, so index 1 is 3632 itself; without a weapon the id is 0.
std::uint32_t NewCharacter::WeaponId() const {
  return HasWeapon() ? FirstWeapon + static_cast<std::uint32_t>(WeaponIndex) - 1 : 0;
}

FigureLook NewCharacter::Look() const {
  FigureLook look{ModelId(), ScaleByte(), {}};
  for (const std::uint32_t id : ClothIds()) look.Worn.push_back({id, 0});
  if (HasWeapon()) look.Worn.push_back({WeaponId(), 0});
  return look;
}

// Uses the same ids as `Look`, so the server is asked for what the player saw. The name goes out
// trimmed.
net::CharacterOp NewCharacter::Request() const {
  const auto [chest, legs, feet] = ClothIds();
  return {.Action = net::CharacterAction::Create,
          .Name = Name(),
          .ModelId = ModelId(),
          .Scale = ScaleByte(),
          .Chest = chest,
          .Legs = legs,
          .Feet = feet,
          .Weapon = WeaponId()};
}

// Empty means that no fault was found. The texts are constants, so the returned view stays valid.
std::string_view NameProblem(std::string_view name, const gamedata::ReferenceData& data) {
  constexpr std::string_view Length =
      "@UIO_MSG_ERROR_CHARACTER_NAME_STRING|The name must have 2 to 12 letters.";
  constexpr std::string_view Invalid =
      "@UIO_MSG_ERROR_CHARACTER_WRONGSTRING|Invalid character name.";
  const rules::NameFault fault = rules::FaultOfName(name);
  if (fault != rules::NameFault::None) return fault == rules::NameFault::Length ? Length : Invalid;
  // A listed word counts anywhere in the name, in capitals or not. Empty rows are skipped, as an
  // empty word is part of every name.
  for (const auto& row : data.AbuseWords->Of(gamedata::AbuseWordRow::Place::Name))
    if (!row.Word.empty() && engine::ContainsIgnoringCase(name, row.Word)) return Invalid;
  return {};
}

}  // namespace login
