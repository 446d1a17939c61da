/*
 * Carries out what the player does in the bag window and gives the window its contents. Window and
 * kit call in through callbacks set by the constructor; the methods check the own character's
 * state, then send moves through the shared moves_ and drops to the ground straight through
 * session_. OwnChanged events have the window refreshed, and ItemMoved events bring the outcome of
 * a move. Slots below FirstBagSlot are worn places, and a default BagId is the own bag. Answers to
 * questions come later, so those about a thing look at its slot again. OnSession has to come
 * before anything is dropped.
 */
#include "features/items/bag.h"

#include <algorithm>
#include <fmt/format.h>

#include "engine/log/app_log.h"
#include "features/items/grid_items.h"
#include "features/items/item_info.h"
#include "features/items/item_use.h"
#include "features/items/moves_under_way.h"
#include "features/own/own_character.h"
#include "features/own/server_time.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/hud_kit.h"
#include "hud/windows/amount/store_amount_box.h"
#include "net/records/bag_rules.h"
#include "net/records/same_item.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"
#include "rules/bag_moves.h"
#include "rules/laid_out.h"
#include "rules/revival.h"
#include "rules/things.h"

namespace hud {
// The names are enough, since they only serve IsOpen as type arguments.
class ExchangeWindow;
class NpcWindow;
class StallWindow;
class StoreWindow;
}  // namespace hud

namespace features {

using hud::DragSource;

namespace {

using net::FirstBagSlot;
constexpr int FirstRing = 11, SecondRing = 12;
constexpr int ItemMessages = 1;  // the category of their game messages
constexpr std::uint64_t MostGoldDropped = 100'000'000;

}  // namespace

Bag::Bag(const Services& services)
    : kit_(services.Kit),
      data_(services.Data),
      own_(services.Own),
      use_(services.Use),
      tables_(services.Tables),
      moves_(services.Moves),
      time_(services.Time),
      body_(services.Models, "Body preview"),
      window_(kit_) {
  // Comes before the window is shown, so that it finds its callbacks in place.
  FillWindow();
  kit_.ItemLines = [this](const Item& item) {
    // The lines are made from a copy with its times brought up to now; the item itself keeps the
    // times as they were told.
    Item now = item;
    if (item.EndTime != 0)
      now.RemainingSeconds = static_cast<std::uint32_t>(time_.SecondsLeft(item));
    const double passed = item.Services.empty() ? 0 : TimePassed(item);
    // Time passed is in seconds, services count in milliseconds: 90000 left when told, 30 seconds
    // ago, makes 60000. The floor of 0 is needed because a negative number can't be cast to an
    // unsigned one.
    for (net::PetService& service : now.Services)
      service.Milliseconds =
          static_cast<std::uint32_t>(std::max(0.0, service.Milliseconds - passed * 1000));
    return ItemInfoLines(data_, now, own_.OwnCharacter(), LongTips);
  };
  kit_.Drag.DroppedOutside = [this](const hud::ItemDragState::Cargo& cargo) {
    if (cargo.From != DragSource::BagItem) return;
    // Things from the own bag and from a pet's bag can be dropped this way; cargo from another
    // kind of bag, such as the costumes, stays where it is.
    if (cargo.Bag == net::BagId{}) AskDropItem(cargo.Item);
    if (cargo.Bag.Kind == net::BagKind::Pet) DropFromPet(cargo.Item, cargo.Bag.Owner);
  };
  kit_.Show(window_);
}

void Bag::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  heard_.push_back(session.On<net::ItemMoved>(
      [this](const net::ItemMoved& moved) { OnInventoryOperation(moved); }));
  heard_.push_back(session.On<net::OwnChanged>([this](const net::OwnChanged& changed) {
    if (changed.HasAny({net::OwnPart::Bag, net::OwnPart::Level})) window_.Changed();
  }));
}

// The window pulls what it shows: each callback answers from the state at the time of the call, so
// nothing has to be pushed to it beyond Changed. They hold this Bag, which therefore must not
// move.
void Bag::FillWindow() {
  window_.Items = [this] { return Items(); };
  window_.Costumes = [this] {
    const net::OwnCharacterState* own = own_.OwnCharacter();
    return own ? GridItems(data_, own->AvatarItems, own) : std::vector<hud::ItemGrid::Item>();
  };
  window_.Skills = [this] { return Skills(); };
  window_.TapItem = [this](const Item& item) { RouteItemToOpenWindow(item); };
  window_.WearItem = [this](const Item& item) { WearItem(item); };
  window_.TakeOffCostume = [this](const Item& costume) { TakeOffCostume(costume); };
  window_.DropItem = [this](const hud::ItemDragState::Cargo& cargo, int slot) {
    DropOnSlot(cargo, slot);
  };
  window_.SplitItem = [this](const Item& item) { AskSplit(item, FreeSlot()); };
  window_.DropToGround = [this](const Item& item) { AskDropItem(item); };
  window_.Link = [this](const Item& item) { Link(item); };
  window_.MayDropGold = [this] { return MayDropGold(); };
  window_.DropGold = [this] { AskDropGold(); };
  window_.ActionLabel = [this](const Item& item) { return TapLabel(item); };
  window_.BagPages = [this] { return Pages(); };
  window_.TargetTitle = [this] { return TargetHeading(); };
  window_.StoresGold = [this] { return StoresGold(); };
  window_.BodyPicture = [this] { return body_.Picture(); };
}

std::vector<hud::ItemGrid::Item> Bag::Items() {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  // Noted whenever the items are handed out, so that Tick can compare it with what the window
  // shows.
  withTime_ = ThingsWithTime();
  if (!own) return {};
  auto items = GridItems(data_, own->Inventory, own);
  for (hud::ItemGrid::Item& item : items) {
    item.Shown.Held = IsHeld(item.Thing);
    if (IsMarked(item.Thing)) item.Shown.Frame = hud::SlotFrame::Chosen;
  }
  return items;
}

std::vector<std::uint32_t> Bag::Skills() const {
  std::vector<std::uint32_t> skills;
  const net::OwnCharacterState* own = own_.OwnCharacter();
  if (!own || !SkillsOf) return skills;
  // The inventory holds worn and carried things in one list, so the slot decides. The avatar items
  // need no such test.
  for (const Item& item : own->Inventory)
    if (item.Slot < FirstBagSlot)
      for (const std::uint32_t skill : SkillsOf(item)) skills.push_back(skill);
  for (const Item& item : own->AvatarItems)
    for (const std::uint32_t skill : SkillsOf(item)) skills.push_back(skill);
  return skills;
}

// What its time is over for does less, until it gets new time.
int Bag::ThingsWithTime() const {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  if (!own) return 0;
  const auto runs = [this](const Item& item) {
    // Things without a rent never count, whatever their time.
    return item.RentKind != 0 && time_.SecondsLeft(item) > 0;
  };
  return static_cast<int>(std::ranges::count_if(own->Inventory, runs) +
                          std::ranges::count_if(own->AvatarItems, runs));
}

void Bag::Tick(double now) {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  if (!window_.Open || !own) return;
  // With two rented things running, the count falls to 1 when one runs out and the window is told.
  // Items then notes the 1, which ends the telling.
  if (ThingsWithTime() != withTime_) window_.Changed();
  body_.Show(own->RefObjId, own->Inventory, own->AvatarItems);
  body_.Yaw = kit_.BodyYaw;
  body_.Render(now);
}

void Bag::OnLeaveWorld() {
  body_.Release();
}

const gamedata::ObjectRow* Bag::RowOf(const Item& item) const {
  return data_.Data().ObjectById(item.RefId);
}

const net::InventoryItem* Bag::OwnItem(int slot) const {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  return own ? net::ItemIn(own->Inventory, slot) : nullptr;
}

int Bag::FreeSlot() const {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  // Without an own character the answer is -1 as well, just as for a full bag.
  return own ? moves_.FreeSlot(*own, {}) : -1;
}

int Bag::SlotToWear(const Item& item) const {
  const gamedata::ObjectRow* row = RowOf(item);
  const int slot = row && row->AsItem() ? row->AsItem()->Slot : -1;
  // The table names the first ring slot, 11. With 11 taken and 12 free the ring goes to 12; with
  // both taken it stays 11, and the move is aimed at the ring worn there.
  return slot == FirstRing && OwnItem(FirstRing) && !OwnItem(SecondRing) ? SecondRing : slot;
}

std::string_view Bag::TargetTitle() const {
  const ItemTargets::Open open = Targets.FindOpen();
  if (!open) return "";
  // A title of the window's own goes before the looked-up text.
  return open.Way->Title ? open.Way->Title()
                         : data_.LookUpTextOr(open.TitleKey, hud::WordOf(data_, open.Title));
}

std::string_view Bag::TargetHeading() {
  const ItemTargets::Open open = Targets.FindOpen();
  if (!open || !open.Way->Whose) return TargetTitle();
  // Kept in a member because a view of it is returned; the next call overwrites it.
  heading_.assign(TargetTitle()).append(": ").append(open.Way->Whose());
  return heading_;
}

// Asks in the same order as RouteItemToOpenWindow acts: an open window first, then taking off,
// wearing and using. Change the two together, or the label promises something other than what the
// tap does.
std::string Bag::TapLabel(const Item& item) const {
  const gamedata::ObjectRow* row = RowOf(item);
  if (!row) return {};
  const ItemTargets::Open open = Targets.FindOpen();
  if (open && (open.TakesWorn || item.Slot >= FirstBagSlot)) return std::string(TargetTitle());
  if (item.Slot < FirstBagSlot) return std::string(hud::WordOf(data_, "Take off"));
  if (SlotToWear(item) >= 0) return std::string(hud::WordOf(data_, "Wear"));
  return row->Usable ? std::string(hud::WordOf(data_, "Use")) : std::string();
}

bool Bag::IsHeld(const Item& item) const {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  return own && rules::IsLaidOut(*own, item.Slot);
}

// What lies on a table or in a furnace stays where it is.
bool Bag::IsInventoryMoveBlocked(int from, int to) const {
  // The lower of the two slots tells whether either end is a worn place.
  const bool worn = std::min(from, to) < FirstBagSlot;
  const net::OwnCharacterState* own = own_.OwnCharacter();
  if (own && (rules::IsLaidOut(*own, from) || rules::IsLaidOut(*own, to))) return true;
  // Windows that hold things block every move. An open exchange blocks only those to or from a
  // worn place.
  return kit_.WindowsHoldThings() || (worn && kit_.IsOpen<hud::ExchangeWindow>());
}

// For moves the player asks for directly. MoveInventoryItem refuses without a word, so callers who
// want the reason told ask here first.
bool Bag::SaysWhyBlocked(int from, int to) const {
  const bool blocked = IsInventoryMoveBlocked(from, to);
  if (blocked) kit_.ShowGameMessage(ItemMessages, rules::CannotLieThere);
  return blocked;
}

void Bag::MoveInventoryItem(const Item& item, int slot, int count) {
  // A slot of -1, from a full bag or a thing that can't be worn, ends here, so callers may pass it
  // on unchecked.
  if (slot < 0 || slot == item.Slot || IsInventoryMoveBlocked(item.Slot, slot)) return;
  // Only between two bag slots does 0 become the whole count: a stack of 40 is sent as 40, while a
  // sword to be worn is sent with 0.
  if (count == 0 && item.Slot >= FirstBagSlot && slot >= FirstBagSlot) count = item.Count;
  const gamedata::ObjectRow* row = slot < FirstBagSlot ? RowOf(item) : nullptr;
  const net::OwnCharacterState* own = own_.OwnCharacter();
  // The move is sent even if the level is too low, and the level is kept for the message should it
  // be refused. Every move sets it anew, so one from an earlier attempt doesn't linger.
  neededLevel_ = row && own && !rules::MayWear(*own, *row) ? row->Level : 0;
  moves_.Send({.Source = item.Slot,
               .Target = static_cast<std::uint8_t>(slot),
               .Count = static_cast<std::uint16_t>(count)},
              {}, {});
}

void Bag::MoveCostume(const std::optional<net::ItemMoveRecord>& move) {
  // Slot 0 stands in for a worn place, so an open exchange blocks costumes as it does other worn
  // things.
  if (!move || IsInventoryMoveBlocked(0, move->Target)) return;
  const net::BagId costumes{net::BagKind::Costumes}, own;
  // Putting on goes from the own bag to the costumes, taking off the other way round.
  const bool on = move->Kind == net::MoveKind::AvatarOn;
  moves_.Send({.Kind = move->Kind, .Source = move->Source, .Target = move->Target},
              on ? own : costumes, on ? costumes : own);
}

void Bag::OnInventoryOperation(const net::ItemMoveRecord& moved) {
  // Taken out before the result is looked at, so that a success clears it too.
  const int needed = std::exchange(neededLevel_, 0);
  if (moved.Result.Done() || moved.Result.Code == 0) return;
  engine::AppendLogLine(fmt::format("Inventory error {}", moved.Result.Code));
  // The level that is missing says more than the code, so it is told in place of the game message.
  if (needed > 0)
    return kit_.AddSystemLogLine(fmt::format("{} {}", kit_.Skin().Word("From level"), needed), 0);
  kit_.ShowGameMessage(ItemMessages, moved.Result.Code);
}

void Bag::WearItem(const Item& item) {
  if (item.Slot < FirstBagSlot) return;
  const gamedata::ObjectRow* row = RowOf(item);
  // What isn't a costume takes the common way. If it can't be worn at all, the slot is -1 and
  // nothing is sent.
  if (!row || !row->IsCostume()) return MoveInventoryItem(item, SlotToWear(item), 0);
  // Costumes need a plan; if there is none, MoveCostume does nothing.
  if (const net::OwnCharacterState* own = own_.OwnCharacter())
    MoveCostume(rules::PlanCostumeOn(*own, tables_, item.Slot));
}

void Bag::TakeOffCostume(const Item& costume) {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  // A second quick tap on the same costume ends here, before it could ask for another slot.
  if (moves_.Touch({net::BagKind::Costumes}, costume.Slot)) return;
  if (const int slot = SlotToTakeOff(); own && slot >= 0)
    MoveCostume(rules::PlanCostumeOff(*own, costume.Slot, static_cast<std::uint8_t>(slot)));
}

int Bag::SlotToTakeOff() const {
  const int free = FreeSlot();
  if (free < 0) kit_.ShowGameMessage(ItemMessages, rules::BagFull);
  return free;
}

// The second of two quick taps finds it gone, or on its way.
void Bag::RouteItemToOpenWindow(const Item& item) {
  // The item comes from the window and may be out of date, so it is compared with what lies in the
  // slot now.
  if (!net::IsStill(OwnItem(item.Slot), item) || moves_.Touch({}, item.Slot)) return;
  if (Targets.TakeItem(item)) return;
  // If the bag is full, SlotToTakeOff has said so and its -1 stops the move.
  if (item.Slot < FirstBagSlot) return MoveInventoryItem(item, SlotToTakeOff(), 0);
  SlotToWear(item) >= 0 ? WearItem(item) : use_.UseItem(item);
}

void Bag::AskSplit(const Item& item, int slot) {
  // A single thing has nothing to split off.
  if (item.Count < 2 || SaysWhyBlocked(item.Slot, slot)) return;
  if (slot < 0) return kit_.ShowGameMessage(ItemMessages, rules::BagFull);
  kit_.StoreBox->AskCount({ItemName(data_, item), item.RefId}, item.Count,
                          [this, item, slot](std::int64_t count) {
                            // The bag may have changed meanwhile.
                            const Item* there = OwnItem(item.Slot);
                            if (!net::IsStill(there, item)) return;
                            // Of a stack of 50, an answer of 20 moves 20. An answer of 50 becomes
                            // 0, which MoveInventoryItem turns back into the whole count.
                            const bool part = count < there->Count;
                            MoveInventoryItem(*there, slot, part ? static_cast<int>(count) : 0);
                          });
}

void Bag::DropOnSlot(const hud::ItemDragState::Cargo& cargo, int slot) {
  if (cargo.From != DragSource::BagItem) return;
  // Cargo from a pet or another bag is not looked up in the own slots; whoever set the callback
  // handles it.
  if (cargo.Bag != net::BagId{}) return TakeFromOther(cargo, slot);
  const Item& item = cargo.Item;
  const Item* there = OwnItem(slot);
  // A part can go to an empty slot or onto the same kind of thing. Over anything else the split is
  // passed over and the whole stack is moved.
  const bool fits = !there || there->RefId == item.RefId;
  if (cargo.Split && fits && item.Count > 1 && item.Slot >= FirstBagSlot && slot >= FirstBagSlot)
    return AskSplit(item, slot);
  if (slot != item.Slot && !SaysWhyBlocked(item.Slot, slot)) MoveInventoryItem(item, slot, 0);
}

void Bag::Ask(std::string_view question, std::string_view otherwise, std::function<void()> yes) {
  kit_.Questions.AskYesNo(
      std::string(data_.LookUpTextOr(question, otherwise)),
      std::string(data_.LookUpTextOr("UIIT_MSG_DROP_WARNING_2", "Anyone can pick it up.")),
      std::move(yes));
}

// A missing own character counts as not allowed and brings the same message as being dead.
bool Bag::MayDrop() const {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  const bool may = own && !rules::IsDead(*own);
  if (!may) kit_.ShowGameMessage(ItemMessages, rules::CannotLieThere);
  return may;
}

void Bag::AskDrop(std::function<void()> yes) {
  if (MayDrop()) Ask("UIIT_MSG_DROP_WARNING_1", "Drop it on the ground?", std::move(yes));
}

void Bag::AskDropItem(const Item& item) {
  // Both ends are the thing's own slot, since it has no target in the bag; this catches things
  // laid out elsewhere. The dead are turned away here already, so they aren't advised to take
  // something off first.
  if (SaysWhyBlocked(item.Slot, item.Slot) || !MayDrop()) return;
  if (item.Slot < FirstBagSlot)
    return kit_.AddSystemLogLine(
        data_.LookUpTextOr("UIIT_MSG_STRGERR_CANT_DROP_EQUIPED_ITEM_DIRECTLY",
                           "Take it off before you drop it."),
        0);
  // The answer carries a copy of the item. If the slot holds something else by then, nothing is
  // dropped.
  AskDrop([this, item] {
    if (!net::IsStill(OwnItem(item.Slot), item)) return;
    session_->Send(net::ItemMove{.Kind = net::MoveKind::Drop, .Source = item.Slot});
  });
}

bool Bag::MayDropGold() const {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  return own && own->Gold != 0 && !kit_.IsOpen<hud::ExchangeWindow>() &&
         !kit_.IsOpen<hud::StallWindow>() && !kit_.IsOpen<hud::NpcWindow>() &&
         !kit_.IsOpen<hud::StoreWindow>();
}

void Bag::AskDropGold() {
  if (!MayDropGold()) return;
  // Comes before the check for the dead, because a deposit puts nothing on the ground.
  if (StoresGold()) return DepositGold();
  if (!MayDrop()) return;
  const net::OwnCharacterState* own = own_.OwnCharacter();
  // At most 100 million go in one drop: with 250 million the box offers 100 million, with 3
  // million all of it. The limit also keeps the amount well within a signed number.
  const auto most = static_cast<std::int64_t>(std::min(own->Gold, MostGoldDropped));
  kit_.StoreBox->AskGold(hud::GoldAmountBox::Mode::Drop, most, [this](std::int64_t amount) {
    const auto gold = static_cast<std::uint64_t>(amount);
    // The amount is chosen first and confirmed second; nothing is sent until the second answer is
    // yes.
    Ask("UIIT_MSG_DROP_WARNING_GOLD", "Drop this gold?", [this, gold] {
      session_->Send(net::ItemMove{.Kind = net::MoveKind::DropGold, .Gold = gold});
    });
  });
}

}  // namespace features
