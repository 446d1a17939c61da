/*
 * Feeds the pet window and carries out what is done in it. The window asks through callbacks set
 * in the constructor, and Shown decides which pet they speak of. Look copies that pet's state into
 * view_, on each Tick while the window is open and earlier if another pet has taken its place.
 * Commands go on to the orders, moved items to the transfers and sorting to the tidying, while
 * this class keeps little beyond the view and the preview picture.
 */
#include "features/pets/pet_page.h"

#include <algorithm>
#include <utility>

#include "features/items/bag.h"
#include "features/items/bag_transfers.h"
#include "features/items/grid_items.h"
#include "features/items/tidying.h"
#include "features/own/own_character.h"
#include "features/pets/own_servants.h"
#include "features/pets/pet_bar.h"
#include "features/pets/pet_list.h"
#include "features/pets/pet_orders.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/level_table.h"
#include "gamedata/tables/object_row.h"
#include "hud/hud_kit.h"
#include "net/guard/guard_values.h"
#include "net/records/bag_rules.h"
#include "net/records/same_item.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"

namespace features {

using Way = hud::CosPageWindow::Tidying;
using net::PetRecord;

PetPage::PetPage(const Services& services)
    : services_(services),
      window_(services.Kit),
      body_(services.Models, "pet preview", {.Middle = 8, .Tall = 50, .Aside = 1000, .Fills = 22}) {
  // The callbacks are set before the window is shown, so that it finds its answers from the start.
  // They hold this, so the page must outlive whoever may call them.
  FillWindow();
  FillBag();
  services_.Orders.TogglePage = [this](std::uint32_t id) { Toggle(id); };
  // An open window goes along with the bar.
  services_.Bar.Chosen = [this](std::uint32_t id) {
    if (window_.Open && services_.Servants.PetInfoFor(id)) window_.ShowPet(id);
  };
  services.Kit.Show(window_);
}

void PetPage::FillWindow() {
  window_.Pet = [this]() -> const hud::CosPageWindow::View* {
    const PetRecord* pet = Shown();
    // Another pet may have become the shown one since the last Tick; without this the window would
    // draw the former one's values under it.
    if (pet && view_.Pet.Id != pet->UniqueId) Look(*pet);
    return pet ? &view_ : nullptr;
  };
  window_.Picture = [this] {
    // Only a request. Tick renders the next picture when it finds this set, so a window that
    // doesn't draw the pet costs no rendering.
    pictureSeen_ = true;
    return body_.Picture();
  };
  window_.Command = [this](hud::PetCommand command) {
    if (const PetRecord* pet = Shown()) services_.Orders.Carry(command, pet->UniqueId);
  };
  window_.Rename = [this] {
    if (const PetRecord* pet = Shown()) services_.Orders.Rename(pet->UniqueId);
  };
  window_.OpenFilter = [this] { OpenFilter(); };
  // Both switches arrive together, and only what differs from view_ is acted on. With Aggressive
  // off and PicksUp on, a call with true and true sends just the Aggressive command.
  window_.Set = [this](bool aggressive, bool picksUp) {
    const PetRecord* pet = Shown();
    if (!pet) return;
    if (aggressive != view_.Aggressive)
      services_.Orders.Carry(aggressive ? hud::PetCommand::Aggressive : hud::PetCommand::Defensive,
                             pet->UniqueId);
    if (picksUp != view_.PicksUp) SetGathers(picksUp);
  };
}

void PetPage::FillBag() {
  window_.Carried = [this] {
    const net::OwnCharacterState* own = services_.Own.OwnCharacter();
    const auto* things = own ? net::FindItems(*own, ShownBag()) : nullptr;
    // Without a character or such a bag the id is still given, with no contents.
    if (!things) return hud::CosPageWindow::Contents{.Id = ShownBag()};
    return hud::CosPageWindow::Contents{ShownBag(), GridItems(services_.Data, *things, own),
                                        net::SlotsOf(*own, ShownBag()).End};
  };
  window_.BagPages = [this] {
    // A value that isn't there counts as 0 pages.
    return services_.Guard.GuardValueOf(net::GuardFeature::PetPages).value_or(0);
  };
  window_.Take = [this](const Item& item) {
    // A tap sells only from a cart while somebody buys. CarriesGoods is asked first, so for other
    // pets MaySellGoods isn't even called.
    view_.CarriesGoods&& MaySellGoods() ? SellGood(item)
                                        : services_.Transfers.Carry(item, ShownBag(), {});
  };
  window_.MaySellAll = [this] {
    const net::OwnCharacterState* own = services_.Own.OwnCharacter();
    const auto* things = own ? net::FindItems(*own, ShownBag()) : nullptr;
    return things && !things->empty() && MaySellGoods();
  };
  window_.SellAll = [this] { SellAllGoods(); };
  window_.DropItem = [this](const hud::ItemDragState::Cargo& cargo, int slot) {
    services_.Transfers.Drop(cargo, ShownBag(), slot);
  };
  window_.DropToGround = [this](const Item& item) { AskDrop(item); };
  window_.MayTidy = [this](Way way) { return MayTidy(way); };
  window_.HasToMove = [this] { return services_.Tidy.HasToMove(ShownBag()); };
  window_.Tidy = [this](Way way) { StartTidying(way); };
  window_.Tidies = [this] { return services_.Tidy.Runs(ShownBag()); };
  window_.StopTidying = [this] { services_.Tidy.Stop(); };
  // Through this door an item from elsewhere finds its way to the pet. It is open only while the
  // bag page of a pet that has a bag is in view, so nothing vanishes into a bag the player doesn't
  // see.
  ItemTargets::Door& door = services_.Bag.Targets[ItemTarget::PetBag];
  door.IsOpen = [this] {
    return window_.Open && window_.Page == hud::CosPageWindow::Bag && view_.HasBag;
  };
  door.Take = [this](const Item& item) {
    // An item that is being held stays where it is.
    if (!services_.Bag.IsHeld(item)) services_.Transfers.Carry(item, {}, ShownBag());
  };
  services_.Bag.DropFromPet = [this](const Item& item, std::uint32_t) { AskDrop(item); };
}

void PetPage::OnSession(net::GameSession& session) {
  session_ = &session;
  changed_ = session.On<net::OwnChanged>([this](const net::OwnChanged& changed) {
    // The own level matters too, since GridItems is given the own character along with the things.
    if (changed.HasAny({net::OwnPart::PetBags, net::OwnPart::Level})) window_.Changed();
  });
}

// Closes the window only for the pet it shows: with 7 shown, 7 closes it and 9 switches to 9. It
// compares with Shown, so a pet that merely stands in for a missing one can be closed by its id as
// well.
void PetPage::Toggle(std::uint32_t petId) {
  const PetRecord* pet = Shown();
  if (window_.Open && pet && pet->UniqueId == petId)
    window_.Open = false;
  else
    window_.ShowPet(petId);
}

void PetPage::ShowInBagsPlace(std::uint32_t petId) {
  window_.Stands.Aside = true;
  window_.ShowPet(petId);
  window_.SetPage(hud::CosPageWindow::Bag);
}

void PetPage::LeaveBagsPlace() {
  // A window that doesn't stand aside is left open.
  if (window_.Stands.Aside) window_.Open = false;
}

// Falls back from the pet asked for to the current one and then to the first in the list, so an
// open window moves on when its pet goes. The pointer leads into others' records: use it at once
// and don't keep it.
const PetRecord* PetPage::Shown() const {
  if (const PetRecord* asked = services_.Servants.PetInfoFor(window_.PetId)) return asked;
  if (const PetRecord* pet = services_.Servants.PetInfoFor(services_.Servants.Current()))
    return pet;
  return services_.Pets.All().empty() ? nullptr : &services_.Pets.All().front();
}

net::BagId PetPage::ShownBag() const {
  const PetRecord* pet = Shown();
  // Owner 0 when nobody is out.
  return {net::BagKind::Pet, pet ? pet->UniqueId : 0};
}

void PetPage::Look(const PetRecord& pet) {
  const rules::PetKind kind = services_.Pets.KindOf(pet);
  const gamedata::ObjectRow* row = services_.Pets.RowOf(pet);
  const std::uint64_t need = services_.Data.Data().Levels->Experience(pet.Level);
  view_.Pet = services_.Bar.ViewOf(pet);
  view_.Kind = row ? services_.Data.LookUpText(row->NameKey) : std::string_view();
  view_.Hp = pet.Hp;
  view_.MaxHp = pet.MaxHp;
  view_.Fights = kind == rules::PetKind::Fighter;
  view_.Gathers = kind == rules::PetKind::Gatherer;
  // A share from 0 to 1, or -1 for pets that don't fight. The test for 0 keeps the division from
  // having no divisor. With 600 needed, 150 gives 0.25, and 700 is capped at 1.
  view_.Experience = !view_.Fights ? -1
                     : need == 0
                         ? 0
                         : std::min(1.0, static_cast<double>(pet.Exp) / static_cast<double>(need));
  view_.HasBag = pet.HasInventory;
  view_.CarriesGoods = kind == rules::PetKind::Transport;
  view_.Aggressive = pet.Options == PetRecord::Aggressive;
  view_.PicksUp = view_.Gathers && Gathers(pet);
  view_.MayRename = !rules::IsHired(kind);
  // Built anew at each look; without clearing, the lines would pile up with every Tick.
  view_.Services.clear();
  // A negative remainder gives no line, while 0 still shows one.
  if (const double left = services_.Times.PetPeriodRemaining(pet); left >= 0)
    view_.Services.push_back({services_.Kit.Skin().Word("Time left"), left});
  services_.Times.PetPeriodList(pet, times_);
  for (const PetTimes::Service& service : times_)
    view_.Services.push_back({services_.Data.LookUpText(service.TextKey), service.SecondsLeft});
}

void PetPage::Tick(double now) {
  const PetRecord* pet = window_.Open ? Shown() : nullptr;
  if (!pet) return;
  Look(*pet);
  // Stores the bag and compares it with the last in one step. When another pet is shown its bag
  // hasn't itself changed, so no OwnChanged need come and the window must be told here.
  if (const net::BagId bag = ShownBag(); std::exchange(bag_, bag) != bag) window_.Changed();
  // The request is used up by each Tick, so rendering stops by itself once the window no longer
  // asks for the picture.
  if (!std::exchange(pictureSeen_, false)) return;
  constexpr float FromTheSide = 125;
  body_.Show(pet->RefId, {}, {});
  body_.Yaw = FromTheSide;
  body_.Render(now);
}

// The same question as about the own things: whatever lies there, anybody can pick it up.
void PetPage::AskDrop(const Item& item) {
  // Remembered now, because another pet may be shown by the time the question is answered.
  const net::BagId bag = ShownBag();
  services_.Bag.AskDrop([this, item, bag] {
    const net::OwnCharacterState* own = services_.Own.OwnCharacter();
    const auto* things = own ? net::FindItems(*own, bag) : nullptr;
    // The slot may hold something else after the wait. Unless the same item still lies there
    // nothing is sent, or the wrong thing would be dropped.
    const Item* there = things ? net::ItemIn(*things, item.Slot) : nullptr;
    if (net::IsStill(there, item))
      session_->Send(net::ItemMove{
          .Kind = net::MoveKind::DropFromPet, .Source = item.Slot, .PetId = bag.Owner});
  });
}

bool PetPage::MayTidy(Way way) const {
  using enum net::GuardFeature;
  // Indexed by the window's way of tidying, so the order here has to follow that enum, as do the
  // texts in StartTidying.
  constexpr net::GuardFeature Features[] = {PetMove, PetOrder, PetSort};
  return services_.Guard.IsGuardValueOn(Features[static_cast<std::size_t>(way)]);
}

void PetPage::StartTidying(Way way) {
  if (!window_.Open || !MayTidy(way)) return;
  constexpr std::string_view Started[] = {"TVM_PB_MOVE_STARTED", "TVM_PB_ORDER_STARTED",
                                          "TVM_PB_SORT_STARTED"};
  constexpr std::string_view Ended[] = {"TVM_PB_MOVE_ENDED", "TVM_PB_ORDER_ENDED",
                                        "TVM_PB_SORT_ENDED"};
  const auto mode = static_cast<std::size_t>(way);
  // The mode is cast from the window's enum to that of Tidying, so both must keep the same order.
  // GoesOn holds the bag of the start: closing the window or showing another pet ends the run.
  services_.Tidy.Start(
      {.Bag = ShownBag(),
       .Mode = static_cast<Tidying::Way>(way),
       .GoesOn = [this, bag = ShownBag()] { return window_.Open && ShownBag() == bag; },
       .Log = "PETAUTO",
       .Started = Started[mode],
       .Ended = Ended[mode],
       .Full = "TVM_PB_MOVE_FULL"});
}

}  // namespace features
