#include "features/items/bag.h"

#include <algorithm>
#include <fmt/format.h>

#include "engine/log/app_log.h"
#include "features/items/item_info.h"
#include "features/items/item_mark.h"
#include "features/items/item_use.h"
#include "features/own/own_character.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/game_hud.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/inventory/inventory_window.h"
#include "hud/windows/tooltip/tooltip_window.h"
#include "net/records/bag_rules.h"
#include "net/session/game_session.h"

namespace features {

using hud::DragSource;

namespace {

constexpr int FirstBagSlot = hud::InventoryWindow::FirstBagSlot;
constexpr int FirstRing = 11, SecondRing = 12;
constexpr int Items = 1;  // the category of their game messages
constexpr std::uint64_t MostGoldDropped = 100'000'000;

}  // namespace

Bag::Bag(const Services& services)
    : data_(services.Data),
      own_(services.Own),
      use_(services.Use),
      tables_(services.Tables),
      moved_(own_.ThingsMoved.Subscribe(
          [this](const net::ItemMoveRecord& moved) { OnInventoryOperation(moved); })),
      body_(services.Models, "Body preview") {}

void Bag::OnHud(hud::GameHud& hud) {
  hud_ = &hud;
  hud.OwnCharacter = [this] { return own_.OwnCharacter(); };
  hud.Drag.DroppedOutside = [this](const hud::ItemDragState::Cargo& cargo) {
    if (cargo.From == DragSource::BagItem) AskDropItem(cargo.Item);
  };

  auto window = std::make_shared<hud::InventoryWindow>(hud.Skin(), hud.Drag, *hud.Tooltip);
  window->Own = [this] { return own_.OwnCharacter(); };
  window->TapItem = [this](const Item& item) { RouteItemToOpenWindow(item); };
  window->WearItem = [this](const Item& item) { WearItem(item); };
  window->TakeOffCostume = [this](const Item& costume) { TakeOffCostume(costume); };
  window->DropItem = [this](const Item& item, int slot, bool split) {
    DropOnSlot(item, slot, split);
  };
  window->SplitItem = [this](const Item& item) { AskSplit(item, FreeSlot()); };
  window->DropToGround = [this](const Item& item) { AskDropItem(item); };
  if (Link) window->Link = [this](const Item& item) { Link(item); };
  window->DropGold = [this] { AskDropGold(); };
  window->ActionLabel = [this](const Item& item) { return TapLabel(item); };
  window->ItemLines = [this](const Item& item) {
    return ItemInfoLines(data_, item, own_.OwnCharacter(), LongTips);
  };
  window->Mark = [this](const Item& item) {
    return static_cast<int>(InventoryItemMark(data_, item, own_.OwnCharacter()));
  };
  window->BagPages = [this] { return Pages(); };
  window->TargetTitle = [this] { return TargetTitle(); };
  window->Waiting = [this](const Item& item) {
    const gamedata::ObjectRow* row = RowOf(item);
    return row && hud_ ? hud_->Quick->WaitOf(*row).Share() : 0.0f;
  };
  window->WaitOfSkill = [this](std::uint32_t skill) { return hud_->Quick->WaitOfSkill(skill); };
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

int Bag::FreeSlot() const {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  return own ? net::FirstFreeSlot(*own).value_or(-1) : -1;
}

int Bag::SlotToWear(const Item& item) const {
  const gamedata::ObjectRow* row = RowOf(item);
  const int slot = row && row->AsItem() ? row->AsItem()->Slot : -1;
  return slot == FirstRing && OwnItem(FirstRing) && !OwnItem(SecondRing) ? SecondRing : slot;
}

std::string_view Bag::TargetTitle() const {
  const ItemTargets::Open open = Targets.FindOpen();
  return open ? data_.LookUpTextOr(open.TitleKey, hud::WordOf(data_, open.Title)) : "";
}

std::string Bag::TapLabel(const Item& item) const {
  const gamedata::ObjectRow* row = RowOf(item);
  if (!row) return {};
  const ItemTargets::Open open = Targets.FindOpen();
  if (open && (open.TakesWorn || item.Slot >= FirstBagSlot)) return std::string(TargetTitle());
  if (item.Slot < FirstBagSlot) return std::string(hud::WordOf(data_, "Take off"));
  if (SlotToWear(item) >= 0) return std::string(hud::WordOf(data_, "Wear"));
  return row->Usable ? std::string(hud::WordOf(data_, "Use")) : std::string();
}

// What lies on a table or in a furnace stays where it is.
bool Bag::IsInventoryMoveBlocked(int from, int to) const {
  for (const std::string_view window : {"MagicPop", "Stall", "Alchemy", "GrantMagic"})
    if (hud_ && hud_->IsWindowOpen(window)) return true;
  const bool worn = std::min(from, to) < FirstBagSlot;
  return worn && hud_ && hud_->IsWindowOpen("Exchange");
}

void Bag::MoveInventoryItem(const Item& item, int slot, int count) {
  if (slot < 0 || slot == item.Slot || IsInventoryMoveBlocked(item.Slot, slot)) return;
  if (count == 0 && item.Slot >= FirstBagSlot && slot >= FirstBagSlot) count = item.Count;
  const net::ItemMove wish{.Source = item.Slot,
                           .Target = static_cast<std::uint8_t>(slot),
                           .Count = static_cast<std::uint16_t>(count)};
  if (net::GameSession* session = own_.Online()) {
    session->Send(wish);
  } else if (const net::OwnCharacterState* own = own_.PreviewNow()) {
    for (const net::ItemMoveRecord& move :
         net::PlanMoves(*own, tables_, wish.Source, wish.Target, wish.Count))
      own_.MovePreview(move);
  }
}

void Bag::MoveCostume(const std::optional<net::ItemMoveRecord>& move) {
  if (!move || IsInventoryMoveBlocked(0, move->Target)) return;
  if (net::GameSession* session = own_.Online())
    session->Send(
        net::ItemMove{.Kind = move->Kind, .Source = move->Source, .Target = move->Target});
  else
    own_.MovePreview(*move);
}

void Bag::OnInventoryOperation(const net::ItemMoveRecord& moved) {
  if (moved.Result.Done() || moved.Result.Code == 0) return;
  engine::AppendLogLine(fmt::format("Inventory error {}", moved.Result.Code));
  if (hud_) hud_->ShowGameMessage(Items, moved.Result.Code);
}

void Bag::WearItem(const Item& item) {
  if (item.Slot < FirstBagSlot) return;
  const gamedata::ObjectRow* row = RowOf(item);
  if (!row || !row->IsCostume()) return MoveInventoryItem(item, SlotToWear(item), 0);
  if (const net::OwnCharacterState* own = own_.OwnCharacter())
    MoveCostume(net::PlanCostumeOn(*own, tables_, item.Slot));
}

void Bag::TakeOffCostume(const Item& costume) {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  if (const int slot = SlotToTakeOff(); own && slot >= 0)
    MoveCostume(net::PlanCostumeOff(*own, costume.Slot, static_cast<std::uint8_t>(slot)));
}

int Bag::SlotToTakeOff() const {
  constexpr int Full = 0x1807;
  const int free = FreeSlot();
  if (free < 0 && hud_) hud_->ShowGameMessage(Items, Full);
  return free;
}

void Bag::RouteItemToOpenWindow(const Item& item) {
  if (Targets.TakeItem(item)) return;
  if (item.Slot < FirstBagSlot) return MoveInventoryItem(item, SlotToTakeOff(), 0);
  SlotToWear(item) >= 0 ? WearItem(item) : use_.UseItem(item);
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
  if (split && fits && item.Count > 1 && item.Slot >= FirstBagSlot && slot >= FirstBagSlot)
    return AskSplit(item, slot);
  MoveInventoryItem(item, slot, 0);
}

void Bag::Ask(std::string_view question, std::string_view otherwise, std::function<void()> yes) {
  hud_->Questions.AskYesNo(
      std::string(data_.LookUpTextOr(question, otherwise)),
      std::string(data_.LookUpTextOr("UIIT_MSG_DROP_WARNING_2", "Anyone can pick it up.")),
      std::move(yes));
}

void Bag::AskDropItem(const Item& item) {
  if (!hud_ || IsInventoryMoveBlocked(item.Slot, item.Slot)) return;
  if (item.Slot < FirstBagSlot)
    return hud_->AddSystemLogLine(
        data_.LookUpTextOr("UIIT_MSG_STRGERR_CANT_DROP_EQUIPED_ITEM_DIRECTLY",
                           "Take it off before you drop it."),
        0);
  Ask("UIIT_MSG_DROP_WARNING_1", "Drop it on the ground?", [this, item] {
    // The bag may have changed meanwhile.
    const Item* there = OwnItem(item.Slot);
    if (!there || there->RefId != item.RefId) return;
    if (net::GameSession* session = own_.Online())
      session->Send(net::ItemMove{.Kind = net::MoveKind::Drop, .Source = item.Slot});
    else
      own_.MovePreview({.Kind = net::MoveKind::Drop, .Source = item.Slot});
  });
}

void Bag::AskDropGold() {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  if (!hud_ || !own || own->Gold == 0) return;
  for (const std::string_view window : {"Exchange", "Stall", "Npc", "Store"})
    if (hud_->IsWindowOpen(window)) return;
  if (DepositGold()) return;
  const auto most = static_cast<std::int64_t>(std::min(own->Gold, MostGoldDropped));
  hud_->StoreBox->AskGold(hud::GoldAmountBox::Mode::Drop, most, [this](std::int64_t amount) {
    const auto gold = static_cast<std::uint64_t>(amount);
    Ask("UIIT_MSG_DROP_WARNING_GOLD", "Drop this gold?", [this, gold] {
      if (net::GameSession* session = own_.Online())
        session->Send(net::ItemMove{.Kind = net::MoveKind::DropGold, .Gold = gold});
      else
        own_.MovePreview({.Kind = net::MoveKind::DropGold, .Gold = gold});
    });
  });
}

}  // namespace features
