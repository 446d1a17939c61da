/*
 * Keeps pets from asking again and again for things they were refused. Grab sends an order and
 * notes it; the answer, or its absence, decides whether the pet, the thing or both are held back.
 * Callers are meant to ask IsPetGrabBlocked for the pet and MayTry for the thing before they call
 * Grab. All times are measured against the value of the last Tick, so Tick has to run for pauses
 * to end and for late orders to be dropped.
 */
#include "features/pets/pet_grabs.h"

#include <limits>

#include "features/own/own_character.h"
#include "features/pets/pet_list.h"
#include "net/records/bag_rules.h"
#include "net/records/entities.h"
#include "net/session/game_session.h"

namespace features {

namespace {

// No time reaches infinity, so MayTry stays false for such a thing until its entry is erased.
constexpr double Never = std::numeric_limits<double>::infinity();

}  // namespace

PetGrabs::Refusal PetGrabs::ClassifyGrabAnswer(const net::PetCommandAnswer& answer) {
  if (answer.Done()) return Refusal::None;
  switch (answer.Code) {
    case 0x1899:
    case 0x1813:
      return Refusal::TryLater;
    case 1:
    case 2:
    case 3:
    case 0x1812:
    case 0x1839:
    case 0x18B1:
      return Refusal::GiveUp;
    case OwnBagFull:
    case rules::PetBagFull:
      return Refusal::NoRoom;
    case 0x4414:
    case 0x189C:
      return Refusal::Wait;
    // A code not listed holds nothing back beyond the pause that Grab has already set on the
    // thing.
    default:
      return Refusal::None;
  }
}

void PetGrabs::OnOtherCharacter() {
  waits_.clear();
  errors_.clear();
  orders_.clear();
  items_.clear();
}

void PetGrabs::OnSession(net::GameSession& session) {
  session_ = &session;
  OnOtherCharacter();
  heard_.clear();
  heard_.push_back(session.On<net::PetCommandAnswer>([this](const net::PetCommandAnswer& answer) {
    if (answer.Command == net::PetCommandAnswer::Order::Grab) OnPetGrabResult(answer);
  }));
  // Somebody has told it to gather again: what it was refused before is forgotten.
  heard_.push_back(session.On<net::PetSettingsAnswer>([this](const net::PetSettingsAnswer& answer) {
    if (!answer.Done() || (answer.Value & net::PetRecord::PicksUp) == 0) return;
    waits_.erase(answer.PetId);
    errors_.erase(answer.PetId);
  }));
  heard_.push_back(session.On<net::EntitiesDespawned>([this](const net::EntitiesDespawned& gone) {
    // A thing that appears again under the same id starts afresh, even if it had been given up.
    for (const std::uint32_t id : gone.UniqueIds) items_.erase(id);
  }));
}

void PetGrabs::OnPetGrabResult(const net::PetCommandAnswer& answer) {
  constexpr double Pause = 3, ShortPause = 1, Again = 5;  // seconds
  const bool names = answer.ItemId != 0;
  // Whatever the answer says, the order is over, so GiveUpLate won't count it as missed.
  orders_.erase(answer.PetId);
  switch (ClassifyGrabAnswer(answer)) {
    case Refusal::None:
      return;
    case Refusal::TryLater:
      if (names) items_[answer.ItemId].NotBefore = now_ + Again;
      return;
    case Refusal::GiveUp:
      if (names) items_[answer.ItemId].NotBefore = Never;
      return;
    case Refusal::Wait:
      waits_[answer.PetId] = now_ + Pause;
      // The trouble lies with the pet and not with the thing, so the pause set by Grab is lifted
      // and another pet may try it at once.
      items_.erase(answer.ItemId);
      return;
    case Refusal::NoRoom: {
      waits_[answer.PetId] = now_ + ShortPause;
      // Outlasts the short pause: the pet stays blocked until HasRoom finds space in the bag that
      // this code names.
      errors_[answer.PetId] = answer.Code;
      items_.erase(answer.ItemId);
      const net::PetRecord* pet = pets_.Find(answer.PetId);
      // Gathering is switched off at the server only while the list still shows it as on, and the
      // other options are sent back unchanged.
      if (pet && (pet->Options & net::PetRecord::PicksUp) != 0)
        session_->Send(net::SetPetOptions{pet->UniqueId, pet->Options & ~net::PetRecord::PicksUp});
      return;
    }
  }
}

bool PetGrabs::HasRoom(const net::PetRecord& pet, std::uint16_t refusal) const {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  if (!own) return false;
  // The refusal tells whose bag was full: the character's own, or else the pet's. A pet whose bag
  // isn't known has no room.
  if (refusal == OwnBagFull) return net::FirstFreeSlot(*own).has_value();
  const auto bag = own->Bags.find({net::BagKind::Pet, pet.UniqueId});
  return bag != own->Bags.end() && bag->second.Items.size() < bag->second.Size;
}

bool PetGrabs::HasRoom(const net::PetRecord& pet) const {
  return HasRoom(pet, pet.HasInventory ? rules::PetBagFull : OwnBagFull);
}

void PetGrabs::Grab(std::uint32_t pet, std::uint32_t item) {
  constexpr double Pause = 10;  // before the same one is asked for again
  // OnSession must have run before, as session_ is null until then. If sending fails, nothing is
  // noted and the same thing may be tried again at once.
  if (!session_->Send(net::PetGrab{pet, item})) return;
  orders_[pet] = {item, now_};
  items_[item].NotBefore = now_ + Pause;
}

void PetGrabs::Tick(double now) {
  now_ = now;
  GiveUpLate();
}

// What hasn't come by then may lie where nobody gets to it.
void PetGrabs::GiveUpLate() {
  constexpr double Patience = 5, Pause = 60;
  std::erase_if(orders_, [this](const auto& entry) {
    const Order& order = entry.second;
    if (now_ - order.At < Patience) return false;
    if (const auto item = items_.find(order.Item); item != items_.end())
      item->second.NotBefore = ++item->second.Missed > 1 ? Never : now_ + Pause;
    return true;
  });
}

// Looks at the order under way, then the pause, then the want of room. Pauses and refusals that no
// longer hold are erased on the way, so asking also tidies up.
bool PetGrabs::IsPetGrabBlocked(const net::PetRecord& pet) {
  if (orders_.contains(pet.UniqueId)) return true;
  if (const auto wait = waits_.find(pet.UniqueId); wait != waits_.end()) {
    if (now_ < wait->second) return true;
    waits_.erase(wait);
  }
  const auto error = errors_.find(pet.UniqueId);
  if (error == errors_.end()) return false;
  if (!HasRoom(pet, error->second)) return true;
  errors_.erase(error);
  return false;
}

bool PetGrabs::MayTry(std::uint32_t item) const {
  const auto found = items_.find(item);
  return found == items_.end() || now_ >= found->second.NotBefore;
}

}  // namespace features
