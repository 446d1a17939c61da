#include "features/items/bag.h"

#include <algorithm>

#include "engine/log/log.h"
#include "features/items/item_info.h"
#include "features/items/own_character.h"
#include "features/items/preview_moves.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/game_hud.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/inventory/inventory_window.h"
#include "hud/windows/tooltip/tooltip_window.h"

namespace features {

using hud::DragSource;

namespace {

constexpr int kFirstBagSlot = hud::InventoryWindow::kFirstBagSlot;
constexpr int kFirstRing = 11, kSecondRing = 12;
constexpr std::uint64_t kMostGoldDropped = 100'000'000;

// A request that nobody carries to the server yet is said, not swallowed.
template <class Request, class... Values>
void Send(const Request& request, const char* what, const Values&... values) {
  if (request)
    request(values...);
  else
    engine::Log(std::string("[Tornvale] Nobody asks the server to ") + what);
}

}  // namespace

Bag::Bag(gamedata::GameDataContext& data, OwnCharacterSource& own, world::ModelStore& models)
    : data_(data), own_(own), body_(models, "Body preview") {}

void Bag::OnHud(hud::GameHud& hud) {
  hud_ = &hud;
  hud.OwnCharacter = [this] { return own_.OwnCharacter(); };
  hud.Drag.DroppedOutside = [this](const hud::ItemDragState::Cargo& cargo) {
    if (cargo.From == DragSource::BagItem) AskDropItem(cargo.Item);
  };

  auto window = std::make_shared<hud::InventoryWindow>(hud.Skin(), hud.Drag, *hud.Tooltip);
  window->Own = [this] { return own_.OwnCharacter(); };
  window->TapItem = [this](const Item& item) { TapItem(item); };
  window->WearItem = [this](const Item& item) { WearItem(item); };
  window->DropItem = [this](const Item& item, int slot, bool split) {
    DropOnSlot(item, slot, split);
  };
  window->SplitItem = [this](const Item& item) { AskSplit(item, FirstFreeSlot()); };
  window->DropToGround = [this](const Item& item) { AskDropItem(item); };
  if (Server.Link) window->Link = [this](const Item& item) { Server.Link(item); };
  window->DropGold = [this] { AskDropGold(); };
  window->ActionLabel = [this](const Item& item) { return TapLabel(item); };
  window->ItemLines = [this](const Item& item) {
    return ItemInfoLines(data_, item, own_.OwnCharacter(), LongTips);
  };
  window->Mark = [this](const Item& item) {
    const gamedata::ObjectRow* row = RowOf(item);
    const net::OwnCharacterState* own = own_.OwnCharacter();
    const bool worn = row && row->AsItem() && row->AsItem()->Slot >= 0;
    return worn && own && row->Level > own->Level ? 1 : 0;
  };
  window->BodyTurn = [this](float degrees) { hud_->BodyYaw += degrees; };
  window->BodyTurnReset = [this] { hud_->BodyYaw = 0; };
  window->BodyPicture = [this] { return body_.Picture(); };
  hud.Inventory = std::move(window);
}

void Bag::OnLeaveWorld() {
  hud_ = nullptr;
  body_.Release();
}

void Bag::Tick(double now) {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  if (!hud_ || !own || !hud_->Inventory || !hud_->Inventory->Open) return;
  body_.Show(own->RefObjId, own->Inventory, own->AvatarItems);
  body_.Yaw = hud_->BodyYaw;
  body_.Render(now);
}

const gamedata::ObjectRow* Bag::RowOf(const Item& item) const {
  return data_.Data() ? data_.Data()->ObjectById(item.RefId) : nullptr;
}

const net::InventoryItem* Bag::OwnItem(int slot) const {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  return own ? hud::BagView(&own->Inventory).At(slot) : nullptr;
}

int Bag::FirstFreeSlot() const {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  if (!own) return -1;
  const hud::BagView bag(&own->Inventory);
  for (int slot = kFirstBagSlot; slot < own->BagSize; ++slot)
    if (!bag.At(slot)) return slot;
  return -1;
}

int Bag::SlotToWear(const Item& item) const {
  const gamedata::ObjectRow* row = RowOf(item);
  const int slot = row && row->AsItem() ? row->AsItem()->Slot : -1;
  return slot == kFirstRing && OwnItem(kFirstRing) && !OwnItem(kSecondRing) ? kSecondRing : slot;
}

std::string Bag::TapLabel(const Item& item) const {
  const gamedata::ObjectRow* row = RowOf(item);
  if (!row) return {};
  if (item.Slot < kFirstBagSlot) return std::string(hud::WordOf(data_, "Take off"));
  if (SlotToWear(item) >= 0) return std::string(hud::WordOf(data_, "Wear"));
  return row->Usable ? std::string(hud::WordOf(data_, "Use")) : std::string();
}

void Bag::MoveInventoryItem(const Item& item, int slot, int count) {
  if (slot < 0 || slot == item.Slot) return;
  if (count == 0 && item.Slot >= kFirstBagSlot && slot >= kFirstBagSlot) count = item.Count;
  if (own_.IsInWorld()) return Send(Server.Move, "move things", item, slot, count);
  if (net::OwnCharacterState* own = own_.PreviewNow())
    MovePreviewItem(*own, *data_.Data(), item.Slot, slot, count);
}

void Bag::WearItem(const Item& item) {
  if (item.Slot >= kFirstBagSlot) MoveInventoryItem(item, SlotToWear(item), 0);
}

void Bag::TapItem(const Item& item) {
  if (item.Slot < kFirstBagSlot) return MoveInventoryItem(item, FirstFreeSlot(), 0);
  SlotToWear(item) >= 0 ? WearItem(item) : UseItem(item);
}

void Bag::UseItem(const Item& item) {
  const gamedata::ObjectRow* row = RowOf(item);
  if (!row || !row->Usable) return;
  if (own_.IsInWorld()) return Send(Server.Use, "use things", item);
  if (net::OwnCharacterState* own = own_.PreviewNow()) TakePreviewItem(*own, item.Slot, 1);
}

void Bag::AskSplit(const Item& item, int slot) {
  if (!hud_ || slot < 0 || item.Count < 2) return;
  hud_->StoreBox->AskCount({ItemName(data_, item), item.RefId}, item.Count,
                           [this, item, slot](std::int64_t count) {
                             const bool part = count < item.Count;
                             MoveInventoryItem(item, slot, part ? static_cast<int>(count) : 0);
                           });
}

void Bag::DropOnSlot(const Item& item, int slot, bool split) {
  const Item* there = OwnItem(slot);
  const bool fits = !there || there->RefId == item.RefId;
  if (split && fits && item.Count > 1 && item.Slot >= kFirstBagSlot && slot >= kFirstBagSlot)
    return AskSplit(item, slot);
  MoveInventoryItem(item, slot, 0);
}

void Bag::AskDropItem(const Item& item) {
  if (!hud_ || item.Slot < kFirstBagSlot) return;
  hud_->Questions.AskYesNo(
      std::string(data_.LookUpTextOr("UIIT_MSG_DROP_WARNING_1", "Drop it on the ground?")),
      std::string(data_.LookUpTextOr("UIIT_MSG_DROP_WARNING_2", "Anyone can pick it up.")),
      [this, item] {
        if (own_.IsInWorld()) return Send(Server.Drop, "drop things", item);
        if (net::OwnCharacterState* own = own_.PreviewNow()) TakePreviewItem(*own, item.Slot, 0);
      });
}

void Bag::AskDropGold() {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  if (!hud_ || !own || own->Gold == 0) return;
  const auto most = static_cast<std::int64_t>(std::min(own->Gold, kMostGoldDropped));
  hud_->StoreBox->AskGold(hud::GoldAmountBox::Mode::Drop, most, [this](std::int64_t amount) {
    const auto gold = static_cast<std::uint64_t>(amount);
    hud_->Questions.AskYesNo(
        std::string(data_.LookUpTextOr("UIIT_MSG_DROP_WARNING_GOLD", "Drop this gold?")),
        std::string(data_.LookUpTextOr("UIIT_MSG_DROP_WARNING_2", "Anyone can pick it up.")),
        [this, gold] {
          if (own_.IsInWorld()) return Send(Server.DropGold, "drop gold", gold);
          if (net::OwnCharacterState* now = own_.PreviewNow())
            now->Gold -= std::min(now->Gold, gold);
        });
  });
}

}  // namespace features
