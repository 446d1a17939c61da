#include "devtools/staging/own_things_staging.h"

#include <algorithm>
#include <array>

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "features/items/bag.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/mastery_table.h"
#include "gamedata/tables/object_table.h"
#include "gamedata/tables/skill_table.h"
#include "hud/game_hud.h"
#include "hud/windows/character/character_info_window.h"
#include "hud/windows/inventory/inventory_window.h"
#include "hud/windows/skills/skills_window.h"
#include "net/records/bag_rules.h"
#include "net/records/world.h"
#include "net/session/own_changed.h"
#include "rules/things.h"

namespace devtools {

namespace {

using net::FirstBagSlot;
constexpr int BagSize = 64;
constexpr int Things = 30;  // of all kinds, in the bag

net::InventoryItem Made(const gamedata::ObjectRow& row, int slot) {
  return rules::NewItem(row, static_cast<std::uint8_t>(slot),
                        static_cast<std::uint16_t>(std::clamp(row.AsItem()->MaxStack, 1, 50)));
}

}  // namespace

// Something for each slot, then one of each kind.
net::OwnCharacterState MadeUpCharacter(const gamedata::ReferenceData& data) {
  net::OwnCharacterState own;
  own.Name = "Aldis";
  own.RefObjId = 1911;
  own.Level = 42;
  own.Gold = 1'284'560;
  own.SkillPoints = 42'000;
  own.StatPoints = 6;
  own.Hp = own.MaxHp = 5'960;
  own.Mp = own.MaxMp = 2'180;
  own.BagSize = BagSize;
  std::array<bool, FirstBagSlot> worn{};
  std::vector<std::uint32_t> kinds;
  for (const gamedata::ObjectRow& row : data.Objects->All()) {
    const gamedata::ItemDetails* item = row.AsItem();
    if (!item || !row.Service || row.Level > own.Level) continue;
    const std::uint32_t kind = std::uint32_t{row.TypeId2} << 16 | row.TypeId3 << 8 | row.TypeId4;
    if (item->Slot >= 0 && item->Slot < FirstBagSlot &&
        !worn[static_cast<std::size_t>(item->Slot)]) {
      worn[static_cast<std::size_t>(item->Slot)] = true;
      own.Inventory.push_back(Made(row, item->Slot));
    } else if (kinds.size() < Things && std::ranges::find(kinds, kind) == kinds.end()) {
      own.Inventory.push_back(Made(row, FirstBagSlot + static_cast<int>(kinds.size())));
      kinds.push_back(kind);
    }
  }
  net::Bag& stored = own.Bags[{net::BagKind::Storage}];
  stored.Size = 150;
  stored.Gold = 250'000;
  for (const net::InventoryItem& item : own.Inventory) {
    if (item.Slot < FirstBagSlot) continue;
    stored.Items.push_back(item);
    stored.Items.back().Slot -= FirstBagSlot;
  }
  for (const gamedata::MasteryRow& mastery : data.Masteries->All())
    own.Masteries.push_back({mastery.Id, own.Level});
  for (const gamedata::SkillRow& skill : data.Skills->All())
    if (skill.Masteries[0] != 0 && skill.MasteryLevels[0] <= own.Level / 2)
      own.Skills.push_back(skill.Id);
  return own;
}

TakeBack StageOwnThings(const Stage& stage) {
  if (stage.Session().IsOnline()) return [] {};
  net::OwnCharacterState before;
  stage.Change([&](net::OwnCharacterState& own) {
    before = std::exchange(own, MadeUpCharacter(stage.Data()));
  });
  return [&stage, before] {
    if (!stage.Session().IsOnline())
      stage.Change([&before](net::OwnCharacterState& own) { own = before; });
  };
}

namespace {

// "61401:20,61301" in place of what lies in the bag; what can't be read is left out.
void FillBag(const Stage& stage, std::vector<net::InventoryItem>& things, std::string_view list) {
  int slot = FirstBagSlot;
  for (const std::string_view entry : engine::Split(list, ',')) {
    const auto parts = engine::Split(entry, ':');
    const auto id = engine::ParseInteger<std::uint32_t>(parts[0]);
    const gamedata::ObjectRow* row = id ? stage.Data().ObjectById(*id) : nullptr;
    if (!row || !row->AsItem()) continue;
    if (slot == FirstBagSlot)
      std::erase_if(things, [](const auto& item) { return item.Slot >= FirstBagSlot; });
    const int count =
        parts.size() > 1 ? engine::ParseInteger<std::uint16_t>(parts[1]).value_or(1) : 1;
    things.push_back(
        rules::NewItem(*row, static_cast<std::uint8_t>(slot++), static_cast<std::uint16_t>(count)));
  }
}

void StageInventory(const Stage& stage, std::string_view things) {
  StageOwnThings(stage);
  const app::LaunchSwitches& all = stage.App().Switches;
  const auto level = engine::ParseInteger(all.SwitchValue("-fakecharlevel").value_or(""));
  stage.Change([&](net::OwnCharacterState& own) {
    FillBag(stage, own.Inventory, things);
    if (level && *level >= 1) own.Level = static_cast<std::uint8_t>(*level);
    if (!all.HasSwitch("-fakedur")) return;
    constexpr std::uint32_t Worn = 50, Broken = 3;
    for (net::InventoryItem& item : own.Inventory)
      if (item.Slot < FirstBagSlot) item.Durability = item.Slot % 2 == 0 ? Broken : Worn;
  });
}

// "13:20"
void StageMove(const Stage& stage, std::string_view slots) {
  const auto parts = engine::Split(slots, ':');
  const auto from = engine::ParseInteger(parts[0]);
  const auto to = parts.size() > 1 ? engine::ParseInteger(parts[1]) : std::nullopt;
  const auto* item = from && to ? net::ItemIn(stage.Own().Inventory, *from) : nullptr;
  if (item) stage.Get<features::Bag>().MoveInventoryItem(*item, *to, 0);
}

}  // namespace

void AddOwnThingsStaging(Stage& stage) {
  using enum app::SwitchMoment;
  using Text = const std::string&;
  stage.App().Switches.Add({.Name = "-fakecharlevel"});
  stage.App().Switches.Add({.Name = "-fakedur", .Takes = app::SwitchRow::Kind::Flag});
  stage.Value("-fakeinv", HudBuilt, [&stage](Text things) { StageInventory(stage, things); });
  stage.Value(
      "-fakemove", HudBuilt, [&stage](Text slots) { StageMove(stage, slots); }, 4);
  stage.Flag("-openinv", HudBuilt, [&stage] { stage.Hud().Inventory->Open = true; });
  stage.Flag("-opencharacter", HudBuilt, [&stage] { stage.Hud().CharacterInfo->Open = true; });
  stage.Flag("-openskill", HudBuilt, [&stage] { stage.Hud().Skills->Open = true; });
  stage.Flag("-fakeavatarview", HudBuilt, [&stage] { stage.Hud().Inventory->Sample("avatar"); });
  stage.Value("-fakeautostatsbox", HudBuilt,
              [&stage](Text plan) { stage.Hud().CharacterInfo->Sample(plan); });
  // The slot whose tip shows.
  stage.Value("-faketip", HudBuilt, [&stage](Text slot) {
    stage.Hud().Inventory->ShowTipOf(engine::ParseInteger<int>(slot).value_or(FirstBagSlot));
  });
  stage.Value("-invtap", HudBuilt, [&stage](Text slot) {
    if (const auto number = engine::ParseInteger<int>(slot))
      stage.Hud().Inventory->TapSlot(*number);
  });
  stage.Value("-fakeskilltip", HudBuilt, [&stage](Text code) {
    if (const auto* skill = stage.Data().SkillByCodeName(code))
      stage.Hud().Skills->ShowTipOf(*skill);
  });
}

}  // namespace devtools
