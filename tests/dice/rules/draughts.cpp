#include <fmt/format.h>

#include "automation/hunt/auto_potion_rules.h"
#include "automation/hunt/hunt_settings.h"
#include "dice/rules.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "net/records/bag_rules.h"
#include "net/records/item_use.h"
#include "net/records/own_character.h"

namespace dice {
namespace {

// He drinks by himself at what he has set, not before.
void DrinksInTime(Witness& see) {
  see.Asks<net::UseItem>([&see](const net::UseItem& ask) {
    using automation::AutoPotionRules::Kind;
    constexpr double Own = 2;  // seconds in which it may have been his own hand
    const net::OwnCharacterState& own = see.Client.Session().OwnCharacter();
    const net::InventoryItem* thing = net::ItemIn(own.Inventory, ask.Slot);
    const auto& data = see.Client.Get<gamedata::GameDataContext>().Data();
    const auto* row = thing ? data.ObjectById(thing->RefId) : nullptr;
    if (!row || see.HandsIdle() < Own) return;
    const auto& wish = see.Client.Get<automation::HuntSettings>().Macro().Potion;
    const auto check = [&](Kind kind, bool on, std::uint64_t now, std::uint64_t most, int percent) {
      if (!automation::AutoPotionRules::IsOf(*row, kind)) return;
      if (!on || now * 100 >= most * static_cast<std::uint64_t>(percent))
        see.Fail(fmt::format("He drinks {} by himself at {} of {}, and has said at {} %", row->Id,
                             now, most, on ? percent : 0));
    };
    check(Kind::Health, wish.On && wish.Hp, own.Hp, own.MaxHp, wish.HpPercent);
    check(Kind::Mana, wish.On && wish.Mp, own.Mp, own.MaxMp, wish.MpPercent);
  });
}

constexpr Rule Rows[] = {DrinksInTime};

}  // namespace

std::span<const Rule> DraughtRules() {
  return Rows;
}

}  // namespace dice
