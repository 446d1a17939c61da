/*
 * Lets a pet gather in one of two ways. If the filter takes everything, TellServer sets the
 * PicksUp option and the server does the work; otherwise it clears the option, and Tick looks
 * around at most twice a second and sends the pet for the nearest thing the filter wants. The
 * filter belongs to the character's name: LoadFilter fetches it when the name changes, and
 * SetFilter stores it and tells the server.
 */
#include "features/pets/pet_pick_up.h"

#include <fmt/format.h>
#include <glm/geometric.hpp>
#include <utility>

#include "engine/log/app_log.h"
#include "engine/log/log.h"
#include "engine/platform/numbers.h"
#include "engine/preferences/preferences.h"
#include "features/own/own_character.h"
#include "features/pets/pet_grabs.h"
#include "features/pets/pet_list.h"
#include "features/pets/pet_orders.h"
#include "gamedata/store/reference_data.h"
#include "hud/hud_kit.h"
#include "net/records/own_groups.h"
#include "net/session/game_session.h"
#include "rules/tables.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace features {

using net::PetRecord;
using Kind = PetFilter::Kind;

namespace {

// The window passes kinds as plain numbers that are cast to Kind, so both sides must count alike.
static_assert(hud::PetFilterWindow::Kinds == PetFilter::Kinds);

// For a character called Ann the key is PetFilter_|Ann. With another form, filters already stored
// would no longer be found.
std::string KeyOf(const std::string& character) {
  return "PetFilter_|" + character;
}

}  // namespace

PetPickUp::PetPickUp(const Services& services) : services_(services), window_(services.Kit) {
  window_.HasPet = [this] { return PickPet() != nullptr; };
  window_.IsOn = [this](int kind) { return filter_.Has(static_cast<Kind>(kind)); };
  window_.Switch = [this](int kind, bool on) {
    // Changes a copy and hands it to SetFilter, so that a switch is also stored and told to the
    // server.
    PetFilter changed = filter_;
    changed.Set(static_cast<Kind>(kind), on);
    SetFilter(changed);
  };
  services.Kit.Show(window_);
}

void PetPickUp::OnSession(net::GameSession& session) {
  heard_.clear();
  asked_.reset();
  // A refusal ends the waiting; a success does so only if it confirms the newest request. After on
  // and then off, the answer to on leaves off still waited for.
  heard_.push_back(session.On<net::PetSettingsAnswer>([this](const net::PetSettingsAnswer& told) {
    if (!told.Done() || (asked_ && told.Value == asked_->Options)) asked_.reset();
  }));
  // One that has just come may still gather as it did for somebody else.
  heard_.push_back(session.On<net::PetSummoned>([this](const net::PetSummoned& told) {
    LoadFilter();
    const PetRecord* pet = PickPet();
    if (pet && pet->UniqueId == told.UniqueId && !filter_.TakesAll()) TellServer(*pet);
  }));
}

// By the name, so that another character has his own.
void PetPickUp::LoadFilter() {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  // The same name ends it here, so calling this at every look doesn't read the preferences again.
  if (!own || own->Name == whose_) return;
  whose_ = own->Name;
  // Nothing stored, or text that is no number, gives the mask 1.
  filter_ = PetFilter(
      engine::ParseInteger<std::uint64_t>(services_.Stored.Text(KeyOf(whose_))).value_or(1));
}

const PetRecord* PetPickUp::PickPet() const {
  return services_.Pets.FirstOf(rules::PetKind::Gatherer);
}

bool PetPickUp::Gathers(const PetRecord& pet) const {
  return (pet.Options & PetRecord::PicksUp) != 0 || filter_.Has(Kind::PicksUp);
}

bool PetPickUp::Gathers() const {
  // The pet must be out and the filter switched on. Where the server gathers, neither health nor
  // MayFilter is asked, but room in the bag is needed either way.
  const PetRecord* pet = filter_.Has(Kind::PicksUp) ? PickPet() : nullptr;
  const bool server = pet && (pet->Options & PetRecord::PicksUp) != 0;
  return pet && (server || (pet->Hp > 0 && MayFilter())) && services_.Grabs.HasRoom(*pet);
}

void PetPickUp::SetGathers(bool on) {
  PetFilter changed = filter_;
  changed.Set(Kind::PicksUp, on);
  SetFilter(changed);
}

void PetPickUp::ToggleGathering() {
  const PetRecord* pet = PickPet();
  const hud::SkinPainter& skin = services_.Kit.Skin();
  if (!pet)
    return services_.Kit.AddSystemLogLine(skin.TextOr("TVM_PF_NO_PET", "No pick pet is summoned."),
                                          0);
  // Worked out before SetGathers, which changes the filter this answer rests on.
  const bool on = !Gathers(*pet);
  SetGathers(on);
  services_.Kit.AddSystemLogLine(
      on ? skin.Word("Your pet gathers what falls.") : skin.Word("Your pet gathers no more."), 0);
}

void PetPickUp::ReadFilter() {
  // Without a name LoadFilter can't take the filter for already loaded, and reads it again.
  whose_.clear();
  LoadFilter();
  if (const PetRecord* pet = PickPet()) TellServer(*pet);
}

void PetPickUp::SetFilter(const PetFilter& filter) {
  // Called for whose_, which the key below needs; the filter it may load is replaced at once.
  LoadFilter();
  filter_ = filter;
  services_.Stored.SetText(KeyOf(whose_), std::to_string(filter_.Mask()));
  services_.Stored.Save();
  if (const PetRecord* pet = PickPet()) TellServer(*pet);
}

// He may change his mind before the server has answered.
void PetPickUp::TellServer(const PetRecord& pet) {
  // Compares with the unanswered request, if it was for this pet. Say the option is on and a
  // request to clear it is under way: if the filter then takes everything again, pet.Options would
  // look right already and nothing would be sent.
  const std::uint32_t last = asked_ && asked_->Pet == pet.UniqueId ? asked_->Options : pet.Options;
  // Touches the one bit and leaves the pet's other options as they are.
  const std::uint32_t options =
      filter_.TakesAll() ? last | PetRecord::PicksUp : last & ~PetRecord::PicksUp;
  if (options == last) return;
  asked_ = {pet.UniqueId, options};
  services_.Orders.SetOptions(pet.UniqueId, options);
}

// Needs the own character to be there; Tick makes sure of it before looking.
bool PetPickUp::Wants(const world::EntityRecord& thing) const {
  const net::OwnCharacterState& own = *services_.Own.OwnCharacter();
  const bool unwanted = thing.Spawn.DropperId == own.UniqueId && !thing.Spawn.HasOwner;
  if (thing.Kind() != net::EntityKind::Item || unwanted) return false;
  const auto* row = services_.Tables.Data().ObjectById(thing.Spawn.RefId);
  const bool ownDrop = thing.Spawn.HasOwner && thing.Spawn.OwnerId == own.UniqueId;
  return row && filter_.Takes(PetFilterKindOf(*row), ownDrop) &&
         net::PickRightOf(own, thing.Spawn) == net::PickRight::Free;
}

std::uint32_t PetPickUp::ChooseThing() const {
  constexpr float Reach = 150;
  // Both the limit and the best so far. With things at 40, 90 and 25, the first is chosen, the
  // second passed over, and the third takes its place. Distances are from the player, not the pet.
  float nearest = Reach;
  std::uint32_t chosen = 0;
  around_.Entities->Entities.Each([&](const world::EntityRecord& thing) {
    const float distance = glm::distance(thing.Position, around_.Player->Position);
    if (distance > nearest || !Wants(thing) || !services_.Grabs.MayTry(thing.UniqueId())) return;
    nearest = distance;
    chosen = thing.UniqueId();
  });
  return chosen;
}

void PetPickUp::Tick(double now) {
  constexpr double Every = 0.5;
  if (now - lookedAt_ < Every) return;
  lookedAt_ = now;
  if (!around_.Player || !around_.Entities || !services_.Own.OwnCharacter()) return;
  LoadFilter();
  const PetRecord* pet = filter_.Has(Kind::PicksUp) ? PickPet() : nullptr;
  // Where the server has just stopped it, it is about to say why.
  const bool server = pet && (pet->Options & PetRecord::PicksUp) != 0;
  // The exchange stands first so that it runs at each look that gets here. If the server had the
  // option on at 10.0 and off at 10.5, that look still returns, and the pet can be sent from 11.0
  // on.
  if (std::exchange(leftToServer_, server) || !pet || server || pet->Hp == 0 || !MayFilter() ||
      services_.Grabs.IsPetGrabBlocked(*pet))
    return;
  const std::uint32_t thing = ChooseThing();
  if (thing == 0) return;
  // Neither lookup is checked, since ChooseThing returns only what is among the entities, and
  // Wants has insisted on a row.
  const auto* row =
      services_.Tables.Data().ObjectById(around_.Entities->Entities.Find(thing)->Spawn.RefId);
  engine::LogGame(fmt::format("MACRO pet {} grabs {} filter {}", pet->UniqueId, thing,
                              static_cast<int>(PetFilterKindOf(*row))));
  services_.Grabs.Grab(pet->UniqueId, thing);
}

}  // namespace features
