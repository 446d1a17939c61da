/*
 * Gives the own character a made-up outfit, bag, storage and skills, and stages the windows that
 * show them. MadeUpCharacter builds the whole state from the reference data; StageOwnThings puts
 * it in place of the present one and hands back the way to the old. StageInventory then changes
 * parts of it according to the switches. The rest opens windows, shows tips, taps a slot or moves
 * an item in what is there by then.
 */
#include "devtools/staging/own_things_staging.h"

#include <algorithm>
#include <array>

#include "engine/core/routine.h"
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
// Has to be no smaller than Things, since those take one slot each from FirstBagSlot on.
constexpr int BagSize = 64;
constexpr int Things = 30;  // of all kinds, in the bag

// The row must be that of an item. A MaxStack of 0 gives a count of 1, 20 gives 20, and 1000 gives
// 50.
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
    // Level has to be set before this loop: things above 42 are left out, as are rows that are no
    // items or not in service.
    if (!item || !row.Service || row.Level > own.Level) continue;
    // Packs three type ids into one number to compare: 3, 1 and 6 make 0x30106.
    const std::uint32_t kind = std::uint32_t{row.TypeId2} << 16 | row.TypeId3 << 8 | row.TypeId4;
    // The first fitting item for a slot is worn. A second one for the same slot falls through to
    // the bag, if its kind isn't there yet.
    if (item->Slot >= 0 && item->Slot < FirstBagSlot &&
        !worn[static_cast<std::size_t>(item->Slot)]) {
      worn[static_cast<std::size_t>(item->Slot)] = true;
      own.Inventory.push_back(Made(row, item->Slot));
    } else if (kinds.size() < Things && std::ranges::find(kinds, kind) == kinds.end()) {
      // The slot comes from how many kinds there are so far, so the kind is added only afterwards:
      // the first lies in FirstBagSlot, the tenth in FirstBagSlot + 9.
      own.Inventory.push_back(Made(row, FirstBagSlot + static_cast<int>(kinds.size())));
      kinds.push_back(kind);
    }
  }
  net::Bag& stored = own.Bags[{net::BagKind::Storage}];
  stored.Size = 150;
  stored.Gold = 250'000;
  // The storage gets a copy of the bag without what is worn. Its slots count from 0, so
  // FirstBagSlot + 2 becomes 2.
  for (const net::InventoryItem& item : own.Inventory) {
    if (item.Slot < FirstBagSlot) continue;
    stored.Items.push_back(item);
    stored.Items.back().Slot -= FirstBagSlot;
  }
  for (const gamedata::MasteryRow& mastery : data.Masteries->All())
    own.Masteries.push_back({mastery.Id, own.Level});
  // Half his level is the limit: at 42, skills that ask for up to 21 in their first mastery. Those
  // without a first mastery are left out.
  for (const gamedata::SkillRow& skill : data.Skills->All())
    if (skill.Masteries[0] != 0 && skill.MasteryLevels[0] <= own.Level / 2)
      own.Skills.push_back(skill.Id);
  return own;
}

// An empty TakeBack means that a server is there, and StageOwnThings relies on that. The whole
// state is copied now; the session is asked again when taking back, because a server may have come
// in between.
TakeBack OwnAsNow(const Stage& stage) {
  if (stage.Session().IsOnline()) return {};
  return [&stage, before = stage.Own()] {
    if (!stage.Session().IsOnline())
      stage.Change([&before](net::OwnCharacterState& own) { own = before; });
  };
}

// The copy has to be made before the change, or it would hold the made-up character.
TakeBack StageOwnThings(const Stage& stage) {
  TakeBack before = OwnAsNow(stage);
  if (before)
    stage.Change([&](net::OwnCharacterState& own) { own = MadeUpCharacter(stage.Data()); });
  return before;
}

// Erasing comes first because insert doesn't replace an entry that exists. If there was no such
// bag before, erasing is all that is needed.
TakeBack BagAsNow(const Stage& stage, net::BagId id) {
  return [&stage, id, bags = stage.Own().Bags] {
    stage.Change([&](net::OwnCharacterState& own) {
      own.Bags.erase(id);
      if (const auto before = bags.find(id); before != bags.end()) own.Bags.insert(*before);
    });
  };
}

namespace {

// "61401:20,61301" in place of what lies in the bag; what can't be read is left out.
void FillBag(const Stage& stage, std::vector<net::InventoryItem>& things, const std::string& list) {
  int slot = FirstBagSlot;
  for (const std::string_view entry : engine::Split(list, ',')) {
    const auto parts = engine::Split(entry, ':');
    const auto id = engine::ParseInteger<std::uint32_t>(parts[0]);
    const gamedata::ObjectRow* row = id ? stage.Data().ObjectById(*id) : nullptr;
    if (!row || !row->AsItem()) continue;
    // True only until the first readable entry has been placed, so the old bag is cleared once,
    // and not at all if nothing can be read. In "x,61301" the x is skipped, then 61301 clears the
    // bag and takes its first slot.
    if (slot == FirstBagSlot)
      std::erase_if(things, [](const auto& item) { return item.Slot >= FirstBagSlot; });
    const int count =
        parts.size() > 1 ? engine::ParseInteger<std::uint16_t>(parts[1]).value_or(1) : 1;
    things.push_back(
        rules::NewItem(*row, static_cast<std::uint8_t>(slot++), static_cast<std::uint16_t>(count)));
  }
}

// "4866,4902+7": each in the place of what he wears there.
void Wear(const Stage& stage, std::vector<net::InventoryItem>& things, const std::string& list) {
  for (const std::string_view entry : engine::Split(list, ',')) {
    const auto parts = engine::Split(entry, '+');
    const auto id = engine::ParseInteger<std::uint32_t>(parts[0]);
    const gamedata::ObjectRow* row = id ? stage.Data().ObjectById(*id) : nullptr;
    // Unknown ids and things that aren't items become -1, so the one test below drops them
    // together with what can't be worn.
    const int slot = row && row->AsItem() ? row->AsItem()->Slot : -1;
    if (slot < 0 || slot >= FirstBagSlot) continue;
    // Keeps it to one item per slot; FillBag leaves these slots alone.
    std::erase_if(things, [slot](const auto& item) { return item.Slot == slot; });
    things.push_back(Made(*row, slot));
    // "4902+7" gives 7, an unreadable number after the plus gives 0, and without a plus the item
    // stays as Made left it.
    if (parts.size() > 1)
      things.back().PlusLevel = engine::ParseInteger<std::uint8_t>(parts[1]).value_or(0);
  }
}

TakeBack StageInventory(const Stage& stage, const Words& words) {
  // Taken before the steps below, so the one TakeBack covers them too.
  TakeBack before = StageOwnThings(stage);
  const int level = words.NumberOr("-fakecharlevel", 0);
  stage.Change([&](net::OwnCharacterState& own) {
    FillBag(stage, own.Inventory, words.Value());
    Wear(stage, own.Inventory, words.Text("-equip"));
    if (level >= 1) own.Level = static_cast<std::uint8_t>(level);
    // Leaves only the lambda, so whatever doesn't depend on this switch must stand above. It comes
    // after Wear so that things from "-equip" are worn down as well: even slots get 3, odd ones
    // 50.
    if (!words.Has("-fakedur")) return;
    constexpr std::uint32_t Worn = 50, Broken = 3;
    for (net::InventoryItem& item : own.Inventory)
      if (item.Slot < FirstBagSlot) item.Durability = item.Slot % 2 == 0 ? Broken : Worn;
  });
  return before;
}

// "13:20"
void StageMove(const Stage& stage, std::string_view slots) {
  const auto parts = engine::Split(slots, ':');
  const auto from = engine::ParseInteger(parts[0]);
  const auto to = parts.size() > 1 ? engine::ParseInteger(parts[1]) : std::nullopt;
  const auto* item = from && to ? net::ItemIn(stage.Own().Inventory, *from) : nullptr;
  // Nothing moves unless both numbers can be read and something lies in the first slot.
  if (item) stage.Get<features::Bag>().MoveInventoryItem(*item, *to, 0);
}

// The tip of what lies in that slot, which gets better while one reads.
engine::Routine ShowChangingTip(const Stage& stage, int slot) {
  constexpr double Reads = 3;  // seconds
  stage.Hud().Inventory->ShowTipOf(slot);
  co_await engine::Seconds(Reads);
  stage.Change([slot](net::OwnCharacterState& own) {
    // Looked up again after the wait, since the thing may have been moved or used up while the tip
    // was shown.
    const auto item = std::ranges::find(own.Inventory, slot, &net::InventoryItem::Slot);
    if (item == own.Inventory.end()) return;
    if (item->Class == net::ItemClass::Equipment)
      ++item->PlusLevel;
    else
      ++item->Count;
  });
  stage.Hud().Inventory->ShowTipOf(slot);
}

}  // namespace

void AddOwnThingsStaging(Stage& stage) {
  using enum app::SwitchMoment;
  // These two have no scene of their own: StageInventory reads them while it serves "-fakeinv".
  stage.Details({"-fakecharlevel", "-fakedur"});
  stage.Scene("-fakeinv", HudBuilt,
              [&stage](const Words& words) { return StageInventory(stage, words); });
  stage.Scene(
      "-fakemove", HudBuilt, [&stage](const Words& words) { StageMove(stage, words.Value()); }, 4);
  stage.Scene("-openinv", HudBuilt, {"open Inventory"}, {});
  stage.Scene("-opencharacter", HudBuilt, {"open Character"}, {});
  stage.Scene("-openskill", HudBuilt, {"open Skills"}, {});
  stage.Scene("-fakeavatarview", HudBuilt, {"open Inventory avatar"}, {});
  // "int" or a ratio: how free points are spent.
  stage.Scene("-fakeautostatsbox", HudBuilt, [&stage](const Words& words) {
    using enum hud::CharacterInfoWindow::AutoStats::Plan;
    hud::CharacterInfoWindow& window = *stage.Hud().CharacterInfo;
    window.Open = true;
    const std::string way = words.Value();
    // Without a value the window just opens and the plan stays; "int" chooses Intelligence, any
    // other word Ratio.
    return way.empty() ? TakeBack() : Put(window.Auto.Way, way == "int" ? Intelligence : Ratio);
  });
  stage.Scene("-faketip", HudBuilt, [&stage](const Words& words) {
    return ShowChangingTip(stage, words.ValueOr(FirstBagSlot));
  });
  constexpr double OnceAllIsOpen = 3;
  stage.Scene(
      "-invtap", HudBuilt,
      [&stage](const Words& words) {
        if (const int slot = words.ValueOr(-1); slot >= 0) stage.Hud().Inventory->TapSlot(slot);
      },
      OnceAllIsOpen);
  stage.Scene("-fakeskilltip", HudBuilt, [&stage](const Words& words) {
    if (const auto* skill = stage.Data().SkillByCodeName(words.Value()))
      stage.Hud().Skills->ShowTipOf(*skill);
  });
}

}  // namespace devtools
