/*
 * Stages what a town offers: things on the ground, a filled storage and the talk options of NPCs.
 * Scenes that change something hand back a TakeBack that undoes it, and several are joined into
 * one. Talk options, trade lines and storage are set when the HUD is built, whereas drops and the
 * picking of them wait for the spawns to be placed.
 */
#include "devtools/staging/town_staging.h"

#include <algorithm>
#include <fmt/format.h>

#include "app/session/lone_realm.h"
#include "devtools/staging/own_things_staging.h"
#include "engine/core/routine.h"
#include "engine/log/app_log.h"
#include "engine/platform/hex_numbers.h"
#include "engine/platform/texts.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/object_table.h"
#include "net/records/bag_rules.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace devtools {

namespace {

// The first thing for feasts that has an effect of its own; 0: there is none.
std::uint32_t FindEtcType9RowId(const gamedata::ReferenceData& data) {
  const auto& rows = data.Objects->All();
  const auto found = std::ranges::find_if(rows, [](const gamedata::ObjectRow& row) {
    return row.TypeId1 == 3 && row.TypeId2 == 3 && row.TypeId3 == 9 && !row.EffectSet.empty();
  });
  return found == rows.end() ? 0 : found->Id;
}

// What lies around, one thing after the other, as taps would have it.
engine::Routine PickDrops(const Stage& stage) {
  // Bounds the number of tries, as a drop that cannot be taken stays in the registry and could be
  // found again each time.
  constexpr int Most = 12;
  for (int picked = 0; picked < Most; ++picked) {
    // Searched anew in every round, because the registry may have changed during the wait and an
    // old pointer may no longer hold.
    const auto* drop = stage.Entities().Entities.First(
        [](const world::EntityRecord& one) { return one.Kind() == net::EntityKind::Item; });
    if (!drop) co_return;
    stage.Entities().Taps.PickupRequested(drop->UniqueId());
    co_await engine::Seconds(1);
    std::string bag;
    // Each entry reads slot, id, count and plus: one piece of item 6 in slot 13 without a plus
    // becomes " 13=6x1+0".
    for (const net::InventoryItem& item : stage.Own().Inventory)
      bag += fmt::format(" {}={}x{}+{}", item.Slot, item.RefId, item.Count, item.PlusLevel);
    engine::LogGame(fmt::format("FAKEPICK gold {} bag{}", stage.Own().Gold, bag));
  }
}

}  // namespace

// Reads hexadecimal numbers parted by commas and skips what does not parse: "14,16,15" gives the
// options 20, 22 and 21. If nothing usable is left the result is empty, so that callers can tell
// it from a list.
std::optional<std::vector<net::TalkOption>> ParseFakeNpcOptions(std::string_view text) {
  std::vector<net::TalkOption> options;
  for (const std::string_view item : engine::Split(text, ','))
    if (const auto option = engine::ParseHex<std::uint8_t>(item))
      options.push_back(net::TalkOption{*option});
  return options.empty() ? std::nullopt : std::optional(std::move(options));
}

TakeBack StageDrops(Stage& stage) {
  constexpr std::uint32_t Stranger = 777;
  // The fallback id is used when the game data has no row with that code name.
  const auto idOf = [&stage](std::string_view code, std::uint32_t otherwise) {
    const gamedata::ObjectRow* row = stage.Data().ObjectByCodeName(code);
    return row ? row->Id : otherwise;
  };
  const std::uint32_t gold = idOf("ITEM_ETC_GOLD_02", 1);
  // The rows below are filled by position, so the order of these members matters: {4035, {-8,
  // -34}, 0, 0, 1, 2} has amount 0, plus 0, flag 1 and rarity 2.
  const struct {
    std::uint32_t RefId;
    engine::Vec2 Aside;
    std::uint32_t Amount = 0;
    std::uint8_t Plus = 0, Flag = 0, Rarity = 0;
    std::uint32_t Owner = 0;
    std::string_view OwnerName = {};
  } drops[] = {{gold, {14, 12}, 12'500},
               {6, {-10, 14}},
               {71, {0, 18}, 0, 3},
               {gold, {-24, -30}, 3'456, 0, 1},
               {4035, {-8, -34}, 0, 0, 1, 2},
               {92, {8, -34}, 0, 0, 0, 1},
               {FindEtcType9RowId(stage.Data()), {24, -30}, 0, 0, 0, 0, 0, "Corvin"},
               {4036, {0, -46}, 0, 0, 0, 2, Stranger}};
  std::vector<TakeBack> laid;
  for (const auto& drop : drops) {
    // Ids without a row in the game data are left out, so fewer things may lie there than are
    // listed.
    if (!stage.Data().ObjectById(drop.RefId)) continue;
    net::SpawnRecord shown;
    shown.Kind = net::EntityKind::Item;
    shown.RefId = drop.RefId;
    shown.UniqueId = stage.NewId();
    shown.Position = stage.Land().ToRegion(stage.Player().Position +
                                           engine::Vec3(drop.Aside.x, 0, drop.Aside.y));
    shown.Amount = drop.Amount;
    shown.Plus = drop.Plus;
    shown.ItemFlag = drop.Flag;
    shown.DropRarity = drop.Rarity;
    // Ownership follows from the owner's number alone: the thing with the name "Corvin" has number
    // 0 and counts as unowned, while the last one belongs to 777.
    shown.HasOwner = drop.Owner != 0;
    shown.OwnerId = drop.Owner;
    shown.OwnerName = drop.OwnerName;
    // Each drop brings its own undo; together they are returned as one.
    laid.push_back(stage.Bring(shown));
  }
  return AllOf(std::move(laid));
}

TakeBack StageStorage(const Stage& stage) {
  // The storage is remembered before it is changed, or taking it back would restore the made-up
  // contents.
  TakeBack before = BagAsNow(stage, {net::BagKind::Storage});
  stage.Change([&stage](net::OwnCharacterState& own) {
    net::Bag& storage = own.Bags[{net::BagKind::Storage}];
    storage.Items.clear();
    for (net::InventoryItem item : MadeUpCharacter(stage.Data()).Inventory) {
      // Slots are numbered afresh from 0, since the items come from a bag with its own numbering.
      // The size is read before the item is added, so the third one gets slot 2.
      item.Slot = static_cast<std::uint8_t>(storage.Items.size());
      storage.Items.push_back(std::move(item));
    }
    storage.Gold = 420'000;
  });
  // Ordered after the filling, so that the new contents are already there when it is carried out.
  stage.Order("!storage");
  return before;
}

TakeBack StageOffers(const Stage& stage, std::string_view options) {
  auto offers = ParseFakeNpcOptions(options);
  // Without a usable option the setting is left alone, and there is nothing to take back.
  if (!offers) return {};
  return Put(stage.Get<app::LoneRealm>().Settings.OnlyOffers, std::move(*offers));
}

void AddTownStaging(Stage& stage) {
  using enum app::SwitchMoment;
  // Each lambda copies the pointer to its text; the literals live as long as the program, so the
  // scenes can use them after this loop.
  for (const auto& [name, options] : {std::pair("-fakejob", "14,16,15"), {"-fakeguildnpc", "1,F"}})
    stage.Scene(name, HudBuilt, [&stage, options] { return StageOffers(stage, options); });
  stage.Scene("-fakenpcoptions", HudBuilt,
              [&stage](const Words& words) { return StageOffers(stage, words.Value()); });
  stage.Scene("-faketradelines", HudBuilt,
              [&stage] { return Put(stage.Get<app::LoneRealm>().Settings.SafeTrade, true); });
  stage.Scene("-fakenpccustom", HudBuilt, {"!lines"}, {"!lines off"});
  stage.Scene("-openstorage", HudBuilt, [&stage] { return StageStorage(stage); });
  stage.Scene("-fakedrops", SpawnsPlaced, [&stage] { return StageDrops(stage); });
  // Leaves time for drops staged at the same moment to lie there before the first is picked.
  constexpr double BeforePicks = 8;
  stage.Scene(
      "-fakepick", SpawnsPlaced, [&stage] { return PickDrops(stage); }, BeforePicks);
}

}  // namespace devtools
