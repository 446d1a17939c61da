/*
 * Plays sounds and body effects for what the own character puts on, takes off or drinks. Each
 * reported move goes to ShowWorn, which works out what was put on or taken off, and then, if it
 * succeeded, to FollowSets, which compares the number of sets worn with setItems_. Both read the
 * own character's items, so the move has to be applied to those before its report gets here.
 */
#include "features/items/item_cues.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

#include "engine/log/app_log.h"
#include "features/own/own_character.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/item_wear.h"
#include "gamedata/tables/look_rows.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/row_table.h"
#include "net/records/bag_rules.h"
#include "net/records/own_character.h"
#include "net/records/world.h"
#include "net/session/game_session.h"
#include "render/sound/sound_player.h"
#include "rules/worn_sets.h"

namespace features {

std::string_view ItemTypeText(const gamedata::ObjectRow& row) {
  constexpr int Equipment = 1, Weapon = 6;
  // Indexed by TypeId4: 6 gives "BOW". The empty entries and numbers from 16 on make no sound.
  constexpr std::string_view Weapons[] = {
      "",       "",        "SWORD", "BLADE", "SPEAR",    "SPEAR",  "BOW",  "EUSWORD",
      "TSWORD", "DUELAXE", "WAND",  "STAFF", "CROSSBOW", "DAGGER", "HARP", "WAND"};
  if (row.TypeId2 != Equipment) return {};
  if (row.TypeId3 == Weapon) return row.TypeId4 < std::size(Weapons) ? Weapons[row.TypeId4] : "";
  switch (row.TypeId3) {
    case 1:
    case 7:   // a job's suit
    case 13:  // a costume
      return "CLOTHES";
    case 2:
      return "LIGHT";
    case 3:
      return "HEAVY";
    case 4:
      return "SHIELD";
    case 5:
    case 12:
      return "ACCESSORY";
    default:
      return {};
  }
}

ItemCues::ItemCues(const gamedata::GameDataContext& data, OwnCharacterSource& own,
                   render::SoundPlayer& sounds)
    : data_(data), own_(own), sounds_(sounds) {}

void ItemCues::OnSession(net::GameSession& session) {
  moved_ = session.On<net::ItemMoved>([this](const net::ItemMoved& moved) {
    ShowWorn(moved);
    if (moved.Result.Done()) FollowSets();
  });
  // Sets the count without an effect, so sets already worn on entering aren't announced as newly
  // put on.
  entered_ = session.On<net::OwnCharacterReceived>(
      [this](const net::OwnCharacterReceived& own) { setItems_ = CountSetItems(own); });
}

int ItemCues::CountSetItems(const net::OwnCharacterData& own) const {
  const gamedata::ReferenceData& data = data_.Data();
  const auto isSet = [&data](const net::InventoryItem& item) {
    const gamedata::ObjectRow* row = data.ObjectById(item.RefId);
    const auto* look = row ? data.VisualChanges->Find(row->CodeName) : nullptr;
    return look && !look->FullSet.empty();
  };
  const auto isWorn = [](const net::InventoryItem& item) { return item.Slot < net::FirstBagSlot; };
  // Adds up three sorts: worn things that are a whole set in one piece, avatar items of that kind,
  // and sets put together from several pieces. One of each gives 3.
  return static_cast<int>(
      std::ranges::count_if(own.Inventory,
                            [&](const auto& item) { return isWorn(item) && isSet(item); }) +
      std::ranges::count_if(own.AvatarItems, isSet) + std::ssize(rules::WholeSets(own, data)));
}

void ItemCues::FollowSets() {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  if (!own) return;
  // Going from 1 to 2 plays the active effect, from 2 to 1 the other one. Swapping one set for
  // another in a single move leaves the count as it was and stays silent.
  const int before = std::exchange(setItems_, CountSetItems(*own));
  if (setItems_ != before) PlaySetItemEffect(setItems_ > before);
}

void ItemCues::PlaySetItemEffect(bool active) const {
  if (PlayEffect) PlayEffect(active ? "ITEM_SETITEM_ACTIVE" : "ITEM_SETITEM_DEACTIVE");
  sounds_.PlayUiSound(active ? "SND_SETITEM_ACTIVE" : "SND_SETITEM_DEACTIVE");
}

void ItemCues::PlayItemStateEffect(const gamedata::ObjectRow& row, bool worn) const {
  const std::string_view effect = worn ? "ITEM_EQUIP" : "ITEM_UNEQUIP";
  // Logged only when the effect was really played.
  if (PlayEffect && PlayEffect(effect))
    engine::LogGame(fmt::format("ITEMSTATE {} state {} plays {}", row.CodeName,
                                static_cast<int>(worn), effect));
}

void ItemCues::PlayPotion() const {
  sounds_.PlayItemSound("SND_POTION", "*");
}

// Where one thing takes another one's place, only what is put on counts.
void ItemCues::ShowWorn(const net::ItemMoveRecord& moved) const {
  using enum net::MoveKind;
  const net::OwnCharacterState* own = own_.OwnCharacter();
  const bool costume = moved.Kind == AvatarOn || moved.Kind == AvatarOff;
  if (!own || !moved.Result.Done() || (!costume && moved.Kind != Inside)) return;
  // A costume's direction is told by the kind of move. Other things come off when they go from a
  // worn place into the bag.
  const bool off = costume ? moved.Kind == AvatarOff
                           : moved.Source < net::FirstBagSlot && moved.Target >= net::FirstBagSlot;
  // The worn end of the move, whichever of the two it is.
  const std::uint8_t place = off ? moved.Source : moved.Target;
  if (!costume && place >= net::FirstBagSlot) return;  // from one place of the bag to another
  // Looks at what lies there now. If taking something off brought another thing in from the bag,
  // that one is found here and counts as put on. Only a place left empty leads to the other
  // branch, where the thing taken off is looked up at the target.
  if (const auto* on = net::ItemIn(costume ? own->AvatarItems : own->Inventory, place)) {
    const gamedata::ObjectRow* row = data_.Data().ObjectById(on->RefId);
    if (!row) return;
    PlayEquipSound(*row, costume ? -1 : place, on->Durability);
    PlayItemStateEffect(*row, true);
  } else if (const auto* taken = net::ItemIn(own->Inventory, moved.Target)) {
    const gamedata::ObjectRow* row = data_.Data().ObjectById(taken->RefId);
    if (!row) return;
    PlayRustle(*row);
    PlayItemStateEffect(*row, false);
  }
}

void ItemCues::PlayRustle(const gamedata::ObjectRow& row) const {
  if (const std::string_view kind = ItemTypeText(row); !kind.empty())
    sounds_.PlayItemSound("SND_EQUIP", kind);
}

void ItemCues::PlayEquipSound(const gamedata::ObjectRow& row, int slot,
                              std::uint32_t durability) const {
  // Things without durability can't wear out and just rustle. For one that isn't fine any more the
  // warning replaces its own sound instead of joining it.
  if (row.AsItem()->MaxDurability > 0 &&
      gamedata::WearOf(slot, &row, durability) != gamedata::ItemWear::Fine)
    return sounds_.PlayUiSound("SND_EQDANGER");
  PlayRustle(row);
}

}  // namespace features
