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
  for (int i = 0; i < AutoPotionRules::Kinds; ++i) {
    const auto kind = static_cast<Kind>(i);
    if (!Needs(kind)) continue;
    const auto* item =
        AutoPotionRules::Choose(*own, services_.Data.Data(), kind, Chosen(kind), States());
    double& asked = asked_[static_cast<std::size_t>(i)];
    if (!item || (services_.Use.Awaits(item->Slot) && now - asked < AnswersWithin)) continue;
    if (services_.Use.TryUse(*item) == features::ItemUse::Refusal::None) asked = now;
  }
}

std::uint32_t AutoPotion::Chosen(Kind kind) const {
  const PotionSettings& wish = services_.Settings.Macro().Potion;
  switch (kind) {
    case Kind::Health:
      return wish.HpItem;
    case Kind::Mana:
      return wish.MpItem;
    case Kind::PetHealth:
      return wish.PetHpItem;
    default:
      return 0;
  }
}

bool AutoPotion::Needs(Kind kind) const {
  using AutoPotionRules::IsLow;
  const PotionSettings& wish = services_.Settings.Macro().Potion;
  const net::OwnCharacterState& own = *services_.Own.OwnCharacter();
  switch (kind) {
    case Kind::Health:
      return wish.Hp && IsLow(own.Hp, own.MaxHp, wish.HpPercent);
    case Kind::Mana:
      return wish.Mp && IsLow(own.Mp, own.MaxMp, wish.MpPercent);
    case Kind::Cure:
      return wish.Cure && States() != 0;
    case Kind::PetHealth:
      return wish.PetHp && IsAnyPetLow(wish.PetHpPercent);
  }
  return false;
}

std::uint32_t AutoPotion::States() const {
  return around_.Entities->States.BitsOf(around_.Entities->OwnUniqueId);
}

bool AutoPotion::IsAnyPetLow(int percent) const {
  return std::ranges::any_of(services_.Pets.All(), [&](const net::PetRecord& pet) {
    const auto health = services_.Pets.HpOf(pet.UniqueId);
    return health && *health * 100 < static_cast<float>(percent);
  });
}

}  // namespace automation
