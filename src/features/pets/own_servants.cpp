#include "features/pets/own_servants.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "features/pets/pet_list.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "net/session/game_session.h"
#include "world/entities/entity_manager.h"

namespace features {

namespace {

// Goes by the object row alone, so it also works for a mount that the pet list doesn't know.
bool IsRideOrCart(const gamedata::ObjectRow& row) {
  return rules::IsHired(rules::PetKindOf(row));
}

}  // namespace

OwnServants::OwnServants(gamedata::GameDataContext& data, const PetList& pets)
    : data_(data), pets_(pets) {}

void OwnServants::OnSession(net::GameSession& session) {
  // Dropped before the new ones are added, so that handlers of an earlier session don't pile up
  // beside them.
  heard_.clear();
  heard_.push_back(session.On<net::GuildSoldier>([this](const net::GuildSoldier& soldier) {
    soldier.RefId != 0 ? SetOwnSoldier(soldier.UniqueId, soldier.RefId)
                       : ClearOwnSoldier(soldier.UniqueId);
  }));
  heard_.push_back(session.On<net::SessionRestarted>([this](const auto&) { OnOtherCharacter(); }));
  heard_.push_back(
      session.On<net::SessionStateChanged>([this](const net::SessionStateChanged& change) {
        // Only the soldier is forgotten on the way to another place; the choice stays, and goes
        // when the character changes.
        if (change.State == net::SessionState::LoadingWorld) ClearOwnSoldier(0);
      }));
  // What has just been called to ride on is meant next; its health is told again and again.
  heard_.push_back(session.On<net::PetHp>([this](const net::PetHp& told) {
    const gamedata::ObjectRow* row = RowOf(told.RefId);
    // The exchange notes the ride and tells whether it is new. Health told for 7 three times
    // chooses 7 once, so a player who then picks 9 keeps it.
    if (row && IsRideOrCart(*row) && std::exchange(called_, told.PetId) != told.PetId)
      Choose(told.PetId);
  }));
}

void OwnServants::OnOtherCharacter() {
  ClearOwnSoldier(0);
  chosen_ = called_ = 0;
}

const std::vector<std::uint32_t>& OwnServants::Ids() const {
  ids_.clear();
  const world::EntityManager* registry = around_.Entities.Get();
  const std::uint32_t mount = registry ? registry->OwnMount : 0;
  if (mount != 0 && !pets_.Find(mount)) ids_.push_back(mount);
  // Two passes over the pets, hired ones first. A fighter 5, a horse 8 and a soldier 12 come out
  // as 8, 5, 12.
  for (const bool hired : {true, false})
    for (const net::PetRecord& pet : pets_.All())
      if (rules::IsHired(pets_.KindOf(pet)) == hired) ids_.push_back(pet.UniqueId);
  if (soldier_ != 0) ids_.push_back(soldier_);
  return ids_;
}

std::uint32_t OwnServants::Current() const {
  const std::vector<std::uint32_t>& ids = Ids();
  if (ids.empty()) return 0;
  // A choice that has gone isn't wiped, only passed over for the first in line; it counts again if
  // the same id comes back.
  return std::ranges::find(ids, chosen_) != ids.end() ? chosen_ : ids.front();
}

bool OwnServants::SelectNextPet() {
  const std::uint32_t current = Current();
  // Current fills the same list that this returns, so it has to be asked before the reference is
  // taken and walked.
  const std::vector<std::uint32_t>& ids = Ids();
  if (ids.size() < 2) return false;
  // With two or more ids the current one is surely among them, so the step can reach the end but
  // not pass it. In 8, 5, 12 it goes from 12 back to 8.
  const auto next = std::next(std::ranges::find(ids, current));
  Choose(next == ids.end() ? ids.front() : *next);
  return true;
}

void OwnServants::SetOwnSoldier(std::uint32_t uniqueId, std::uint32_t refId) {
  // The same soldier may be told again with another RefId; a different one is ignored.
  if (soldier_ != 0 && soldier_ != uniqueId) return;
  soldier_ = uniqueId;
  soldierRef_ = refId;
}

void OwnServants::ClearOwnSoldier(std::uint32_t uniqueId) {
  if (uniqueId == 0 || uniqueId == soldier_) soldier_ = soldierRef_ = 0;
}

engine::Handle<engine::Texture> OwnServants::SoldierIcon() const {
  const gamedata::ObjectRow* row = RowOf(soldierRef_);
  if (!row) return {};
  return data_.Textures().InterfaceTexture(row->IconPath);
}

float OwnServants::SoldierHealth() const {
  const world::EntityRecord* soldier = Find(soldier_);
  // A maximum of 0 counts as unknown, which also keeps it out of the division below.
  if (!soldier || soldier->MaxHp == 0) return 1;
  return std::min(1.0f, static_cast<float>(soldier->Hp) / static_cast<float>(soldier->MaxHp));
}

const net::PetRecord* OwnServants::PetInfoFor(std::uint32_t uniqueId) {
  const net::PetRecord* pet = pets_.Find(uniqueId);
  return pet ? pet : TransportInfoFor(uniqueId);
}

const net::PetRecord* OwnServants::TransportInfoFor(std::uint32_t uniqueId) {
  const world::EntityRecord* entity = Find(uniqueId);
  // An entity that was found proves that the registry is there, so the second test may use it.
  if (!entity || around_.Entities->OwnMount != uniqueId) return nullptr;
  const gamedata::ObjectRow* row = RowOf(entity->Spawn.RefId);
  if (!row || !row->AsCreature() || !IsRideOrCart(*row)) return nullptr;
  const auto most = static_cast<std::uint32_t>(std::max(0, row->AsCreature()->MaxHp));
  // There is one such record for all calls: the pointer stays good, but the next call that gets
  // this far overwrites what it shows.
  transport_ = {.UniqueId = uniqueId,
                .RefId = row->Id,
                .Hp = entity->Hp,
                .MaxHp = most > 0 ? most : entity->MaxHp};
  return &transport_;
}

const world::EntityRecord* OwnServants::Find(std::uint32_t uniqueId) const {
  const world::EntityManager* registry = around_.Entities.Get();
  return registry ? registry->Entities.Find(uniqueId) : nullptr;
}

const gamedata::ObjectRow* OwnServants::RowOf(std::uint32_t refId) const {
  return refId != 0 ? data_.Data().ObjectById(refId) : nullptr;
}

}  // namespace features
