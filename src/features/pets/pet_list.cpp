#include "features/pets/pet_list.h"

#include <algorithm>

#include "net/session/game_session.h"

namespace features {

void PetList::OnSession(net::GameSession& session) {
  pets_.clear();
  heard_.clear();
  heard_.push_back(session.On<net::SessionRestarted>([this](const auto&) { pets_.clear(); }));
  const auto remove = [this](std::uint32_t id) {
    std::erase_if(pets_, [id](const net::PetRecord& pet) { return pet.UniqueId == id; });
  };
  heard_.push_back(session.On<net::PetSummoned>([this, remove](const net::PetSummoned& pet) {
    remove(pet.UniqueId);
    pets_.push_back(pet);
  }));
  heard_.push_back(
      session.On<net::PetGone>([remove](const net::PetGone& gone) { remove(gone.PetId); }));
  heard_.push_back(session.On<net::PetHp>([this](const net::PetHp& told) {
    const auto pet = std::ranges::find(pets_, told.PetId, &net::PetRecord::UniqueId);
    if (pet == pets_.end()) return;
    pet->Hp = told.Hp;
    pet->MaxHp = told.MaxHp;
  }));
}

const net::PetRecord* PetList::Find(std::uint32_t uniqueId) const {
  const auto found = std::ranges::find(pets_, uniqueId, &net::PetRecord::UniqueId);
  return found == pets_.end() ? nullptr : &*found;
}

std::optional<float> PetList::HpOf(std::uint32_t uniqueId) const {
  const net::PetRecord* pet = Find(uniqueId);
  if (!pet || pet->Hp == 0 || pet->MaxHp == 0) return std::nullopt;
  return std::min(1.0f, static_cast<float>(pet->Hp) / static_cast<float>(pet->MaxHp));
}

}  // namespace features
