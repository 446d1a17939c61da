#include "features/items/item_cues.h"

#include "features/own/own_character.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/item_wear.h"
#include "gamedata/tables/object_row.h"
#include "net/records/bag_rules.h"
#include "net/session/game_session.h"
#include "render/sound/sound_player.h"

namespace features {

std::string_view ItemTypeText(const gamedata::ObjectRow& row) {
  constexpr int Equipment = 1, Weapon = 6;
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
  moved_ = session.On<net::ItemMoved>([this](const net::ItemMoved& moved) { ShowWorn(moved); });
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
  const bool off = costume ? moved.Kind == AvatarOff
                           : moved.Source < net::FirstBagSlot && moved.Target >= net::FirstBagSlot;
  const std::uint8_t place = off ? moved.Source : moved.Target;
  if (!costume && place >= net::FirstBagSlot) return;  // from one place of the bag to another
  if (const auto* on = net::ItemIn(costume ? own->AvatarItems : own->Inventory, place)) {
    const gamedata::ObjectRow* row = data_.Data().ObjectById(on->RefId);
    if (!row) return;
    PlayEquipSound(*row, costume ? -1 : place, on->Durability);
    if (PlayEffect) PlayEffect("ITEM_EQUIP");
  } else if (const auto* taken = net::ItemIn(own->Inventory, moved.Target)) {
    if (const gamedata::ObjectRow* row = data_.Data().ObjectById(taken->RefId)) PlayRustle(*row);
  }
}

void ItemCues::PlayRustle(const gamedata::ObjectRow& row) const {
  if (const std::string_view kind = ItemTypeText(row); !kind.empty())
    sounds_.PlayItemSound("SND_EQUIP", kind);
}

void ItemCues::PlayEquipSound(const gamedata::ObjectRow& row, int slot,
                              std::uint32_t durability) const {
  if (row.AsItem()->MaxDurability > 0 &&
      gamedata::WearOf(slot, &row, durability) != gamedata::ItemWear::Fine)
    return sounds_.PlayUiSound("SND_EQDANGER");
  PlayRustle(row);
}

}  // namespace features
