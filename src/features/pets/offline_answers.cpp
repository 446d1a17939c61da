/*
 * Plays the server's part for requests about pets. OnSession registers an answer for each kind of
 * request, and the answers raise on the same session the records that a server would send, so the
 * listeners update as they do online. Mounting and dismissing share Ride and LetGo, while a grab
 * is answered after a delay. State is mostly read from the pet list, the things on the ground and
 * the entities, and changed by raising records.
 */
#include "features/pets/offline_answers.h"

#include <fmt/format.h>
#include <utility>

#include "engine/log/log.h"
#include "features/items/offline_answers.h"
#include "features/pets/pet_list.h"
#include "gamedata/tables/object_row.h"
#include "net/records/entities.h"
#include "net/records/item_moves.h"
#include "net/records/movement.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"
#include "rules/things.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace features {

using net::PetSettingsAnswer;

void PetAnswers::OnSession(net::GameSession& session) {
  session_ = &session;
  session.Answer<net::Ride>([this](const net::Ride& wish) { Ride(wish.Mounts, wish.PetId); });
  session.Answer<net::Unsummon>([this](const net::Unsummon& wish) { LetGo(wish.PetId); });
  session.Answer<net::EndRide>([this](const net::EndRide& wish) { LetGo(wish.PetId); });
  // This request and the two after it are taken without any record in return, so nothing changes.
  session.Answer<net::PetFollow>([](const net::PetFollow&) {});
  session.Answer<net::ListPets>([](const net::ListPets&) {});
  session.Answer<net::PetAttack>([](const net::PetAttack&) {});
  session.Answer<net::SetPetMode>([&session](const net::SetPetMode& wish) {
    session.Raise(PetSettingsAnswer{.Kind = PetSettingsAnswer::Setting::Mode,
                                    .PetId = wish.PetId,
                                    .Value = wish.Aggressive ? net::PetRecord::Aggressive : 0});
  });
  session.Answer<net::SetPetOptions>([&session](const net::SetPetOptions& wish) {
    session.Raise(PetSettingsAnswer{
        .Kind = PetSettingsAnswer::Setting::Options, .PetId = wish.PetId, .Value = wish.Options});
  });
  session.Answer<net::RenamePet>([&session](const net::RenamePet& wish) {
    session.Raise(net::PetUpdated{
        .PetId = wish.PetId, .Kind = net::PetUpdated::Change::Name, .Name = wish.Name});
  });
  session.Answer<net::PetGrab>([this](const net::PetGrab& wish) {
    constexpr std::chrono::milliseconds Way{800};
    // The wish is copied into the delayed call, since the reference ends with this one. Pet and
    // thing are looked up only after the 800 ms, as either may have gone meanwhile.
    session_->After(Way, [this, wish] { Fetch(wish); });
  });
  session.Answer<net::SellPet>([this](const net::SellPet&) { Sell(); });
}

void PetAnswers::Ride(bool mounts, std::uint32_t pet) const {
  const std::uint32_t own = session_->OwnCharacter().UniqueId;
  session_->Raise(net::RideChanged{own, mounts, pet});
  // Mounting needs no new place. Getting off does, or he would stand inside the animal.
  if (mounts || !around_.Player) return;
  // A quarter turn less is his left: facing 90 gives a direction of 0. The placing below sends his
  // old facing, so he steps aside without turning.
  const world::Yaw facing = around_.Player->Facing, left{facing.Degrees - 90};
  const engine::Vec3 beside = around_.Player->Position + left.Direction() * rules::GetsOffBeside;
  session_->Raise(net::EntityPlaced{
      {own, around_.World->ToRegion(beside), world::HeadingUnits(facing.ToHeading())}});
}

void PetAnswers::LetGo(std::uint32_t pet) const {
  // He gets down first, and only then is the animal reported gone and its body removed; otherwise
  // he would still be riding something that no longer exists.
  if (around_.Entities && around_.Entities->OwnMount == pet) Ride(false, pet);
  session_->Raise(net::PetGone{pet});
  session_->Raise(net::EntitiesDespawned{{pet}});
}

void PetAnswers::Fetch(const net::PetGrab& wish) const {
  // The answer starts as a refusal with result 2 and becomes 1 only at the very end, so a return
  // on the way with a code still says no.
  net::PetCommandAnswer answer{.Result = 2, .PetId = wish.PetId, .ItemId = wish.ItemId};
  const auto thing = things_.Lies(wish.ItemId);
  const net::PetRecord* pet = pets_.Find(wish.PetId);
  if (!pet) return;
  // A copy: LayInto tries the item in it, and a refusal leaves the real bag as it was. On success
  // the copy's contents go out as the pet's new bag.
  net::Bag bag = session_->ChangeOwn({}).Bags[{net::BagKind::Pet, wish.PetId}];
  if (!thing)
    answer.Code = rules::ItemGone;
  else if (thing->Gold == 0 && !rules::LayInto(bag, tables_, thing->Item))
    answer.Code = rules::PetBagFull;
  if (answer.Code != 0) return session_->Raise(answer);
  if (thing->Gold > 0)
    session_->Raise(net::ItemMoved{
        {.Kind = net::MoveKind::Gained, .Target = net::PurseSlot, .Gold = thing->Gold}});
  net::PetUpdated told;
  told.PetId = wish.PetId;
  told.Kind = net::PetUpdated::Change::Bag;
  told.BagSize = bag.Size;
  told.BagItems = std::move(bag.Items);
  if (thing->Gold == 0) session_->Raise(told);
  things_.Taken(wish.ItemId);
  engine::Log(fmt::format("[Tornvale] FAKEMACRO pet grabbed {}", wish.ItemId));
  answer.Result = 1;
  session_->Raise(answer);
}

// The request's own content isn't looked at: the first hired pet in the list is sold, and without
// one nothing happens.
void PetAnswers::Sell() const {
  for (const net::PetRecord& pet : pets_.All()) {
    if (!rules::IsHired(pets_.KindOf(pet))) continue;
    net::ItemMoved paid;
    paid.Kind = net::MoveKind::Gained;
    paid.Target = net::PurseSlot;
    // The price is worked out before LetGo, because pet refers into a list that the records raised
    // there may change. Afterwards only paid is used, and the return leaves the loop before it
    // takes another step.
    paid.Gold = static_cast<std::uint64_t>(rules::SellPriceOfPet(*pets_.RowOf(pet), tables_));
    LetGo(std::uint32_t{pet.UniqueId});
    session_->Raise(paid);
    return;
  }
}

}  // namespace features
