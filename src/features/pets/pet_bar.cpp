/*
 * Feeds the HUD's pet bar and the fighter's frame, and carries their clicks to the servants and
 * the orders. Tick builds the entries and the fighter's view from the pet list, the servants and
 * the entities; the HUD reads them through callbacks set in the constructor. It rebuilds at once
 * when something countable has changed and otherwise four times a second at most. Leaving the
 * world empties the views, and the next Tick with a world and a player fills them again.
 */
#include "features/pets/pet_bar.h"

#include <algorithm>
#include <utility>

#include "engine/preferences/preferences.h"
#include "features/pets/own_servants.h"
#include "features/pets/pet_list.h"
#include "features/pets/pet_orders.h"
#include "features/skills/running_buffs.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/game_hud.h"
#include "hud/panels/player/player_frame.h"
#include "world/entities/abnormal_states.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace features {

namespace {

constexpr const char* FoldedKey = "Tornvale.CosCommandsFolded";

}  // namespace

PetBar::PetBar(const Services& services)
    : services_(services), bar_(services.Kit), frame_(services.Kit) {
  // What is stored says folded and the bar wants to know shown, so reading and writing both turn
  // it round: 0 is shown, 1 is folded.
  bar_.CommandsShown = services_.Stored.Number(FoldedKey) == 0;
  // A view onto the entries as they are at that moment. Tick clears and refills them, so the span
  // mustn't be kept for longer than it takes to draw.
  bar_.Entries = [this] { return std::span<const hud::PetEntryView>(entries_); };
  bar_.Current = [this] { return services_.Servants.Current(); };
  bar_.Choose = [this](std::uint32_t id) {
    // CosCtrlClick is asked first; when it takes the click, the choice stays as it was.
    if (!CosCtrlClick(id)) SelectPetBarEntry(id);
  };
  bar_.Command = [this](std::uint32_t id, hud::PetCommand command) {
    services_.Orders.Carry(command, id);
  };
  bar_.Folded = [this](bool shown) {
    services_.Stored.SetNumber(FoldedKey, shown ? 0 : 1);
    services_.Stored.Save();
  };
  // An id of 0 marks the empty view, so without a fighter the frame gets null.
  frame_.Pet = [this] { return fighter_.Id != 0 ? &fighter_ : nullptr; };
  frame_.Command = [this](hud::PetCommand command) {
    services_.Orders.Carry(command, fighter_.Id);
  };
  frame_.Icons.TipLines = [this](const hud::BuffIcon& buff) {
    return services_.Buffs.TipLines(buff);
  };
}

void PetBar::OnHud(hud::GameHud& hud) {
  // What the own frame says in numbers hangs in the same place.
  frame_.Covered = [&hud] { return hud.PlayerFrame && hud.PlayerFrame->StatsShown; };
  hud.CosBar = bar_;
  hud.PetFrame = frame_;
}

void PetBar::OnWorld(const world::Surroundings& around) {
  around_ = around;
  around_.Player->StickTapped = [this] { UsePetQuickCommand(); };
}

// Into the saddle of the horse that is out, and down from it.
void PetBar::UsePetQuickCommand() const {
  const net::PetRecord* ride = services_.Pets.FirstOf(rules::PetKind::Ride);
  // Without a horse that is out, the tap does nothing; a cart or another mount doesn't count.
  if (!ride || !around_.Entities) return;
  const bool ridden = around_.Entities->OwnMount == ride->UniqueId;
  services_.Orders.Carry(ridden ? hud::PetCommand::GetOff : hud::PetCommand::Mount, ride->UniqueId);
}

void PetBar::OnLeaveWorld() {
  // Running time starts at 0, so with -1 at least a second seems to have passed and the next Tick
  // rebuilds even if the state is the same as before.
  lookedAt_ = -1;
  entries_.clear();
  fighter_ = {};
}

void PetBar::SelectPetBarEntry(std::uint32_t id) {
  services_.Servants.Choose(id);
  Chosen(id);
}

hud::PetEntryView PetBar::ViewOf(const net::PetRecord& pet) const {
  hud::PetEntryView view{.Id = pet.UniqueId};
  const gamedata::ObjectRow* row = services_.Pets.RowOf(pet);
  gamedata::GameDataContext& data = services_.Kit.Skin().Data();
  if (row) view.Icon = data.Textures().InterfaceTexture(row->IconPath);
  const rules::PetKind kind = services_.Pets.KindOf(pet);
  view.Name = pet.Name;
  // A name that the pet was given comes first. Only rides and carts borrow the name of their kind;
  // any other pet without one stays nameless here.
  if (view.Name.empty() && row && rules::IsHired(kind)) view.Name = data.LookUpText(row->NameKey);
  // Without a known maximum nothing is divided, and Health keeps the view's default.
  if (pet.MaxHp > 0)
    view.Health = std::min(1.0f, static_cast<float>(pet.Hp) / static_cast<float>(pet.MaxHp));
  if (kind == rules::PetKind::Fighter) {
    view.Level = pet.Level;
    view.Hunger = static_cast<float>(pet.Hunger) / rules::FullHunger;
  }
  services_.Orders.ListCommands(pet, view);
  return view;
}

void PetBar::ShowFighter() {
  const net::PetRecord* pet = services_.Pets.FirstOf(rules::PetKind::Fighter);
  fighter_ = pet ? ViewOf(*pet) : hud::PetEntryView();
  // Emptied before the return below, or the marks of a fighter that has gone would stay.
  frame_.Buffs.clear();
  if (!pet) return;
  world::EachAbnormalState(
      around_.Entities->States.BitsOf(pet->UniqueId),
      [this](const auto& state) { frame_.Buffs.push_back({.State = &state}); });
  // The body may not be in sight while the pet is known; then only the abnormal states are shown.
  if (const world::EntityRecord* body = around_.Entities->Entities.Find(pet->UniqueId))
    for (const net::SpawnBuff& buff : body->Spawn.Buffs)
      frame_.Buffs.push_back({.SkillId = buff.SkillId});
}

// After each change at once; hunger, the soldier's wounds and what it is under can wait a little.
void PetBar::Tick(double now) {
  constexpr double Every = 0.25;
  if (!around_.Entities || !around_.Player) return;
  const State state{services_.Pets.Revision(), around_.Entities->OwnMount,
                    services_.Servants.OwnSoldier(), services_.Kit.Skin().Data().Generation()};
  // A changed pet list, mount, soldier or data generation gets through at once. With the same
  // state, a look at 10.0 is followed by the next at 10.25.
  if (state == shown_ && now - lookedAt_ < Every) return;
  shown_ = state;
  lookedAt_ = now;
  const std::uint32_t unknown =
      state.Mount != 0 && !services_.Pets.Find(state.Mount) ? state.Mount : 0;
  // Asks once for each mount without a pet record: with 7 unknown in three looks in a row, only
  // the first asks. Once it is known, 0 is noted, so a later unknown mount asks again.
  if (std::exchange(askedAbout_, unknown) != unknown && unknown != 0)
    services_.Orders.AskWhoIsOut();
  entries_.clear();
  // The bar keeps the order of Ids. Each record becomes a view before the next id is asked, since
  // the one for a mount without a pet record is used over again. An id without any record is left
  // out.
  for (const std::uint32_t id : services_.Servants.Ids()) {
    if (id == services_.Servants.OwnSoldier())
      entries_.push_back(
          {.Id = id, .Icon = services_.Kit.SoldierIcon(), .Health = services_.Kit.SoldierHealth()});
    else if (const net::PetRecord* pet = services_.Servants.PetInfoFor(id))
      entries_.push_back(ViewOf(*pet));
  }
  ShowFighter();
}

}  // namespace features
