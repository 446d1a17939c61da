/*
 * Checks the hunt's potion drinking from two sides: a draught that he takes by himself must be due
 * by his settings, and a draught that is due must be taken while he has one. Both rules hang
 * callbacks on the Witness and report through its Fail. Character, bag and settings are read
 * afresh in each callback, so only the times that DrinksAtAll keeps outlive one. IsOf decides
 * throughout which kind an item belongs to.
 */
#include <array>
#include <fmt/format.h>

#include "app/session/session_owner.h"
#include "automation/hunt/auto_potion_rules.h"
#include "automation/hunt/hunt_rights.h"
#include "automation/hunt/hunt_rules.h"
#include "automation/hunt/hunt_settings.h"
#include "dice/rules.h"
#include "features/items/item_use.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "net/records/bag_rules.h"
#include "net/records/item_use.h"
#include "net/records/own_character.h"
#include "rules/influences.h"
#include "rules/laid_out.h"
#include "world/entities/entity_manager.h"

namespace dice {
namespace {

using automation::AutoPotionRules::Kind;

// He drinks by himself at what he has set, not before.
void DrinksInTime(Witness& see) {
  see.Asks<net::UseItem>([&see](const net::UseItem& ask) {
    constexpr double Own = 2;  // seconds in which it may have been his own hand
    const net::OwnCharacterState& own = see.Client.Session().OwnCharacter();
    const net::InventoryItem* thing = net::ItemIn(own.Inventory, ask.Slot);
    const auto& data = see.Client.Get<gamedata::GameDataContext>().Data();
    const auto* row = thing ? data.ObjectById(thing->RefId) : nullptr;
    // Without a row the item can't be judged, and if his hand moved within the last two seconds,
    // he may have used it himself; both cases pass.
    if (!row || see.HandsIdle() < Own) return;
    const auto& wish = see.Client.Get<automation::HuntSettings>().Macro().Potion;
    const auto check = [&](Kind kind, bool on, std::uint64_t now, std::uint64_t most, int percent) {
      if (!automation::AutoPotionRules::IsOf(*row, kind)) return;
      // Multiplied out, so that no division rounds: at 50 %, 500 of 1000 gives 50000 >= 50000 and
      // is too early, while 499 gives 49900 and passes. That is the exact opposite of low() in
      // LacksOf, so the two rules never contradict each other at the limit.
      if (!on || now * 100 >= most * static_cast<std::uint64_t>(percent))
        see.Fail(fmt::format("He drinks {} by himself at {} of {}, and has said at {} %", row->Id,
                             now, most, on ? percent : 0));
    };
    check(Kind::Health, wish.On && wish.Hp, own.Hp, own.MaxHp, wish.HpPercent);
    check(Kind::Mana, wish.On && wish.Mp, own.Mp, own.MaxMp, wish.MpPercent);
  });
}

// What he lacks now, by kind, and has said that he will drink for.
struct Lack {
  Kind For;
  const char* Of;
  bool Now;
};
std::array<Lack, 3> LacksOf(Witness& see, std::uint32_t states) {
  const net::OwnCharacterState& own = see.Client.Session().OwnCharacter();
  const auto& wish = see.Client.Get<automation::HuntSettings>().Macro().Potion;
  const auto low = [](std::uint64_t now, std::uint64_t most, int percent) {
    // A maximum of 0 is no lack, as nothing is less than 0 here.
    return now * 100 < most * static_cast<std::uint64_t>(percent);
  };
  // DrinksAtAll stores its times under the number of the Kind and reads them by the position in
  // this array, so the two orders have to agree.
  return {{{Kind::Health, "health", wish.Hp && low(own.Hp, own.MaxHp, wish.HpPercent)},
           {Kind::Mana, "mana", wish.Mp && low(own.Mp, own.MaxMp, wish.MpPercent)},
           {Kind::Cure, "a cure", wish.Cure && states != 0}}};
}

// Whatever he has for it, be it another one than he likes best; what lies in a stall is no longer
// his to drink.
bool HasFor(Witness& see, Kind kind, std::uint32_t states) {
  const net::OwnCharacterState& own = see.Client.Session().OwnCharacter();
  const auto& data = see.Client.Get<gamedata::GameDataContext>().Data();
  bool has = false;
  for (const net::InventoryItem& item : own.Inventory) {
    const auto* row = item.Slot >= net::FirstBagSlot ? data.ObjectById(item.RefId) : nullptr;
    if (!row || !automation::AutoPotionRules::IsOf(*row, kind)) continue;
    // One fitting item in the stall settles it for the whole kind, even if another was found
    // before it.
    if (rules::IsLaidOut(own, item.Slot)) return false;
    // A cure must lift at least one state that he has: with states 0110 an item for 0100 counts,
    // and one for 1000 doesn't.
    has |= kind != Kind::Cure || (rules::CuredBy(*row) & states) != 0;
  }
  return has;
}

// And he does drink, as long as he has anything for it.
void DrinksAtAll(Witness& see) {
  constexpr double Longest = 8;  // seconds; each makes him wait for some
  // For each kind the last moment at which no draught was owed; shared, because both callbacks
  // outlive this function.
  const auto since = std::make_shared<std::array<double, 3>>();
  see.Asks<net::UseItem>([&see, since](const net::UseItem& ask) {
    const net::OwnCharacterState& own = see.Client.Session().OwnCharacter();
    const net::InventoryItem* thing = net::ItemIn(own.Inventory, ask.Slot);
    const auto& data = see.Client.Get<gamedata::GameDataContext>().Data();
    const auto* row = thing ? data.ObjectById(thing->RefId) : nullptr;
    // An item that fits several kinds restarts the clock of each. The ask alone counts, whatever
    // is answered.
    for (std::size_t kind = 0; row && kind < since->size(); ++kind)
      if (automation::AutoPotionRules::IsOf(*row, static_cast<Kind>(kind)))
        (*since)[kind] = see.Now();
  });
  see.EachFrame([&see, since] {
    const net::OwnCharacterState& own = see.Client.Session().OwnCharacter();
    const auto* shown = see.Client.Get<app::SessionOwner>().Registry();
    const bool may = see.IsQuiet() && shown && own.LifeState != 2 &&
                     see.Client.Get<automation::HuntSettings>().Macro().Potion.On &&
                     see.Client.Get<automation::HuntRights>().CheckAutoHuntAllowed(
                         automation::HuntFeature::Potion) == automation::AutoHuntBlock::None &&
                     !see.Client.Get<features::ItemUse>().Busy();
    // Any obstacle restarts all three clocks, so he has the full eight seconds again once it is
    // gone. The lines below also rely on this return, as they use the registry without another
    // test.
    if (!may) return since->fill(see.Now());
    const std::uint32_t states = shown->States.BitsOf(shown->OwnUniqueId);
    const auto lacks = LacksOf(see, states);
    for (std::size_t i = 0; i < lacks.size(); ++i) {
      double& began = (*since)[i];
      // Reset before the test, so that a kind without a lack is always 0 seconds late. A lack that
      // begins at 100 fails once the time is past 108.
      if (!lacks[i].Now || !HasFor(see, lacks[i].For, states)) began = see.Now();
      if (see.Now() - began > Longest)
        see.Fail(fmt::format("He lacks {}, has what helps, and takes none", lacks[i].Of));
    }
  });
}

constexpr Rule Rows[] = {DrinksInTime, DrinksAtAll};

}  // namespace

std::span<const Rule> DraughtRules() {
  return Rows;
}

}  // namespace dice
