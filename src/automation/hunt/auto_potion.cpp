/*
 * At most once every quarter of a second, checks whether the own character or a pet of his needs
 * something, and uses one fitting item for each need found. Tick has NeedOf measure the need,
 * AutoPotionRules::Choose pick the item and ItemUse request its use. NeedOf reads the own
 * character and the entities without null checks, so it relies on the guards at the top of Tick.
 */
#include "automation/hunt/auto_potion.h"

#include <algorithm>

#include "automation/hunt/hunt_rights.h"
#include "automation/hunt/hunt_settings.h"
#include "features/items/item_use.h"
#include "features/own/own_character.h"
#include "features/pets/pet_list.h"
#include "gamedata/store/game_data_context.h"
#include "net/records/own_character.h"
#include "rules/revival.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace automation {

namespace {

constexpr double Every = 0.25, AnswersWithin = 5;  // seconds

}  // namespace

void AutoPotion::Tick(double now) {
  if (now < next_) return;
  next_ = now + Every;
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  if (!services_.Settings.Macro().Potion.On || !own || !around_.Player || !around_.Entities ||
      rules::IsDead(*own) ||
      services_.Rights.CheckAutoHuntAllowed(HuntFeature::Potion) != AutoHuntBlock::None)
    return;
  const auto may = [this](const net::InventoryItem& item) { return services_.Use.MayChoose(item); };
  for (int i = 0; i < AutoPotionRules::Kinds; ++i) {
    const auto kind = static_cast<Kind>(i);
    const auto need = NeedOf(kind);
    if (!need) continue;
    const auto* item = AutoPotionRules::Choose(*own, services_.Data.Data(), *need, may);
    double& asked = asked_[static_cast<std::size_t>(i)];
    // An unanswered request for the slot holds this kind back only until five seconds after its
    // last accepted one; then it tries again, so a lost answer can't stop the drinking for good.
    if (!item || (services_.Use.Awaits(item->Slot) && now - asked < AnswersWithin)) continue;
    // Not null here: NeedOf yields a need for PetHealth only if LowPet has found one.
    const std::uint32_t pet = kind == Kind::PetHealth ? LowPet()->UniqueId : 0;
    if (services_.Use.TryUse(*item, pet) == features::ItemUse::Refusal::None) asked = now;
  }
}

std::optional<AutoPotionRules::Need> AutoPotion::NeedOf(Kind kind) const {
  const PotionSettings& wish = services_.Settings.Macro().Potion;
  const net::OwnCharacterState& own = *services_.Own.OwnCharacter();
  // Enough is what brings him back to where he begins to drink.
  const auto lacks = [kind](std::uint32_t chosen, std::uint64_t now, std::uint64_t most,
                            int percent) -> std::optional<AutoPotionRules::Need> {
    if (!AutoPotionRules::IsLow(now, most, percent)) return std::nullopt;
    // With 450 of 1000 left and 60 percent set, 600 is wanted and 150 lacks. Rounding down can
    // leave 0: 50 of 101 is low at 50 percent, yet 50 is wanted, so any strength will do.
    const std::uint64_t wanted = most * static_cast<std::uint64_t>(percent) / 100;
    return AutoPotionRules::Need{
        .For = kind, .Chosen = chosen, .Lacks = wanted - std::min(now, wanted)};
  };
  switch (kind) {
    case Kind::Health:
      if (wish.Hp) return lacks(wish.HpItem, own.Hp, own.MaxHp, wish.HpPercent);
      break;
    case Kind::Mana:
      if (wish.Mp) return lacks(wish.MpItem, own.Mp, own.MaxMp, wish.MpPercent);
      break;
    case Kind::Cure: {
      const std::uint32_t states = around_.Entities->States.BitsOf(around_.Entities->OwnUniqueId);
      if (wish.Cure && states != 0) return AutoPotionRules::Need{.For = kind, .States = states};
      break;
    }
    case Kind::PetHealth:
      if (const net::PetRecord* pet = wish.PetHp ? LowPet() : nullptr)
        return lacks(wish.PetHpItem, pet->Hp, pet->MaxHp, wish.PetHpPercent);
      break;
  }
  return std::nullopt;
}

const net::PetRecord* AutoPotion::LowPet() const {
  const int percent = services_.Settings.Macro().Potion.PetHpPercent;
  const net::PetRecord* found = nullptr;
  for (const net::PetRecord& pet : services_.Pets.All()) {
    // A pet with no health left is passed over, or it would have the least share and hide those
    // that can still be helped.
    if (pet.Hp == 0 || !AutoPotionRules::IsLow(pet.Hp, pet.MaxHp, percent)) continue;
    // Compares shares by cross-multiplying in 64 bits, without division: 50 of 200 is less than 30
    // of 100, as 5000 < 6000.
    if (!found || std::uint64_t{pet.Hp} * found->MaxHp < std::uint64_t{found->Hp} * pet.MaxHp)
      found = &pet;
  }
  return found;
}

}  // namespace automation
