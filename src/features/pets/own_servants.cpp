#include "features/pets/own_servants.h"

#include <algorithm>

#include "features/pets/pet_list.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/hud_kit.h"
#include "net/session/game_session.h"
#include "world/entities/entity_manager.h"

namespace features {

namespace {

// Which of the creatures that serve players.
constexpr int Ride = 1, Cart = 2;

bool IsRideOrCart(const gamedata::ObjectRow& row) {
  return row.CosKind() == Ride || row.CosKind() == Cart;
}

}  // namespace

OwnServants::OwnServants(hud::HudKit& kit, gamedata::GameDataContext& data, const PetList& pets)
    : data_(data), pets_(pets) {
  kit.OwnSoldier = [this] { return soldier_; };
  kit.SoldierIcon = [this]() -> engine::Handle<engine::Texture> {
    const gamedata::ObjectRow* row = RowOf(soldierRef_);
    if (!row) return {};
    return data_.Textures().InterfaceTexture(row->IconPath);
  };
  kit.SoldierHealth = [this] { return SoldierHealth(); };
  kit.PetInfoFor = [this](std::uint32_t uniqueId) { return PetInfoFor(uniqueId); };
}

void OwnServants::OnSession(net::GameSession& session) {
  heard_.clear();
  heard_.push_back(session.On<net::GuildSoldier>([this](const net::GuildSoldier& soldier) {
    soldier.RefId != 0 ? SetOwnSoldier(soldier.UniqueId, soldier.RefId)
                       : ClearOwnSoldier(soldier.UniqueId);
  }));
  heard_.push_back(session.On<net::SessionRestarted>([this](const auto&) { ClearOwnSoldier(0); }));
}

void OwnServants::SetOwnSoldier(std::uint32_t uniqueId, std::uint32_t refId) {
  if (soldier_ != 0 && soldier_ != uniqueId) return;
  soldier_ = uniqueId;
  soldierRef_ = refId;
}

void OwnServants::ClearOwnSoldier(std::uint32_t uniqueId) {
  if (uniqueId == 0 || uniqueId == soldier_) soldier_ = soldierRef_ = 0;
}

float OwnServants::SoldierHealth() const {
  const world::EntityRecord* soldier = Find(soldier_);
  if (!soldier || soldier->MaxHp == 0) return 1;
  return std::min(1.0f, static_cast<float>(soldier->Hp) / static_cast<float>(soldier->MaxHp));
}

const net::PetRecord* OwnServants::PetInfoFor(std::uint32_t uniqueId) {
  const net::PetRecord* pet = pets_.Find(uniqueId);
  return pet ? pet : TransportInfoFor(uniqueId);
}

const net::PetRecord* OwnServants::TransportInfoFor(std::uint32_t uniqueId) {
  const world::EntityRecord* entity = Find(uniqueId);
  if (!entity || around_.Entities->OwnMount != uniqueId) return nullptr;
  const gamedata::ObjectRow* row = RowOf(entity->Spawn.RefId);
  if (!row || !row->AsCreature() || !IsRideOrCart(*row)) return nullptr;
  const auto most = static_cast<std::uint32_t>(std::max(0, row->AsCreature()->MaxHp));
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
