/*
 * Turns what a player wants of a pet into requests to the server, after checking here whether the
 * pet's kind and state allow it. ListCommands and Carry both ask MayDo, so a button and the act
 * behind it follow one rule. An attack passes through Attack and CanAttackEntity to Send, which
 * notes the target in asked_; Hear moves it to the pet list once the server agrees. OnSession has
 * to come before anything that sends, as session_ starts out null.
 */
#include "features/pets/pet_orders.h"

#include <algorithm>
#include <utility>

#include "engine/input/held_keys.h"
#include "features/pets/own_servants.h"
#include "features/pets/pet_list.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/hud_kit.h"
#include "hud/kit/short_text.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_manager.h"

namespace features {

using hud::PetCommand;
using net::PetRecord;
using rules::PetKind;

namespace {

constexpr int Fights = 4;  // the category of their game messages
constexpr int NoTarget = 0x3011, NotWhileRiding = 0x3021, OwnParty = 12322, PetOfOwnParty = 12323;
// After this IsFree no longer counts the request, though its entry stays in asked_ until something
// erases it.
constexpr double Patience = 5;  // seconds for an answer

bool Fits(const gamedata::ObjectRow* pet) {
  return pet && pet->CanTrade != 0;  // of what carries: somebody may sit on it
}

// A missing row and one that is no creature both give false, so callers may pass a lookup's result
// as it is.
bool MayFight(const gamedata::ObjectRow* pet) {
  return pet && pet->AsCreature() && pet->AsCreature()->MayAttack;
}

}  // namespace

void PetOrders::OnSession(net::GameSession& session) {
  session_ = &session;
  // Answers to requests of an earlier session can't come over this one, so nothing may go on
  // waiting for them.
  asked_.clear();
  heard_.clear();
  heard_.push_back(session.On<net::PetCommandAnswer>(
      [this](const net::PetCommandAnswer& answer) { Hear(answer); }));
  // A pet that has left won't need its answer; without this its entry would linger under its id.
  heard_.push_back(
      session.On<net::PetGone>([this](const net::PetGone& gone) { asked_.erase(gone.PetId); }));
}

bool PetOrders::IsRidden(const PetRecord& pet) const {
  return around_.Entities && around_.Entities->OwnMount == pet.UniqueId;
}

// The one rule for what is offered and what is carried out; a new command needs a case here, or it
// is refused.
bool PetOrders::MayDo(PetCommand command, const PetRecord& pet) const {
  const PetKind kind = services_.Pets.KindOf(pet);
  const gamedata::ObjectRow* row = services_.Pets.RowOf(pet);
  const bool hired = rules::IsHired(kind), ridden = IsRidden(pet), lives = pet.Hp > 0;
  switch (command) {
    case PetCommand::Page:
      return true;
    case PetCommand::Mount:
      return hired && lives && !ridden && Fits(row);
    case PetCommand::GetOff:
      return ridden;
    case PetCommand::SendAway:
      return !hired;
    case PetCommand::SetFree:
      return hired;
    case PetCommand::Follow:
      return lives && !ridden;
    case PetCommand::Attack:
      // A hired one fights only under its rider and if its row allows it: on foot the same animal
      // gets false. A Fighter needs only to live.
      return lives && (hired ? ridden && MayFight(row) : kind == PetKind::Fighter);
    case PetCommand::Aggressive:
      // Options is compared as a whole, not bit by bit, so a Fighter can be offered just one of
      // Aggressive and Defensive at a time.
      return kind == PetKind::Fighter && pet.Options != PetRecord::Aggressive;
    case PetCommand::Defensive:
      return kind == PetKind::Fighter && pet.Options == PetRecord::Aggressive;
  }
  return false;
}

void PetOrders::ListCommands(const PetRecord& pet, hud::PetEntryView& into) const {
  const PetKind kind = services_.Pets.KindOf(pet);
  into.CommandCount = 0;
  const auto add = [&](PetCommand command, std::string_view icon) {
    // What doesn't fit into the view's fixed array is dropped. A Fighter needs the most room, six
    // entries: page, ride, dismissal, follow, attack and mode.
    if (into.CommandCount < into.Commands.size())
      into.Commands[into.CommandCount++] = {
          command, services_.Kit.Skin().Picture(hud::ShortText("icon/action/{}", icon)),
          MayDo(command, pet)};
  };
  add(PetCommand::Page, "cos_cmd_coswindow");
  // Riding and getting off share one place. A pet that can't be mounted still shows Mount there,
  // with the disabled picture.
  const PetCommand ride = IsRidden(pet) ? PetCommand::GetOff : PetCommand::Mount;
  add(ride, MayDo(ride, pet) ? "cos_cmd_embark" : "cos_cmd_embark_disable");
  add(rules::IsHired(kind) ? PetCommand::SetFree : PetCommand::SendAway, "cos_cmd_unsummon");
  add(PetCommand::Follow, "cos_cmd_follower");
  const gamedata::ObjectRow* row = services_.Pets.RowOf(pet);
  if (kind == PetKind::Fighter || (rules::IsHired(kind) && MayFight(row)))
    add(PetCommand::Attack, "cos_cmd_skill_page");
  if (kind != PetKind::Fighter) return;
  // It shows what is on, and turns to the other.
  const bool aggressive = pet.Options == PetRecord::Aggressive;
  add(aggressive ? PetCommand::Defensive : PetCommand::Aggressive,
      aggressive ? "cos_cmd_aggressive" : "cos_cmd_defensive");
}

void PetOrders::Carry(PetCommand command, std::uint32_t petId) {
  // The id may come from a button drawn a while ago, so the pet is looked up and judged anew.
  const PetRecord* pet = services_.Servants.PetInfoFor(petId);
  if (!pet || !MayDo(command, *pet)) return;
  switch (command) {
    case PetCommand::Page:
      return TogglePage(petId);
    case PetCommand::Mount:
    case PetCommand::GetOff:
      session_->Send(net::Ride{command == PetCommand::Mount, petId});
      return;
    case PetCommand::SendAway:
      session_->Send(net::Unsummon{{petId}});
      return;
    // Nothing is sent until the player says yes. The lambda keeps the id, not the record, which
    // may be gone by then.
    case PetCommand::SetFree: {
      const hud::SkinPainter& skin = services_.Kit.Skin();
      return services_.Kit.Questions.AskYesNo(
          std::string(skin.TextOr("UIIT_MSG_COS_CLEAN_CONFIRM1", "Set the pet free?")),
          std::string(skin.TextOr("UIIT_MSG_COS_CLEAN_CONFIRM2", "It will not come back.")),
          [this, petId] { session_->Send(net::EndRide{{petId}}); });
    }
    case PetCommand::Follow:
      // Forgets an attack not yet answered: should its answer still arrive, Hear finds no entry
      // and sets the target to 0 instead of reviving the fight.
      asked_.erase(petId);
      if (session_->Send(net::PetFollow{{petId}})) services_.Pets.SetTarget(petId, 0);
      return;
    case PetCommand::Attack:
      return Attack(petId, around_.Entities ? around_.Entities->Selected : 0);
    case PetCommand::Aggressive:
    case PetCommand::Defensive:
      session_->Send(net::SetPetMode{petId, command == PetCommand::Aggressive});
      return;
  }
}

// The order of the commands decides: given Mount and then GetOff, a ridden pet gets GetOff,
// because MayDo refuses Mount for it.
bool PetOrders::CarryAny(std::initializer_list<PetCommand> commands) {
  const auto can = [&](std::uint32_t id) {
    const PetRecord* pet = services_.Servants.PetInfoFor(id);
    const auto found = std::ranges::find_if(
        commands, [&](PetCommand command) { return pet && MayDo(command, *pet); });
    if (found == commands.end()) return false;
    Carry(*found, id);
    return true;
  };
  if (can(services_.Servants.Current())) return true;
  // A list of its own, so that carrying out a command can't disturb the loop. any_of stops at the
  // first pet that can, so at most one acts.
  const std::vector<std::uint32_t> all = services_.Servants.Ids();
  return std::ranges::any_of(all, can);
}

// Reads the registry without a check, so the caller must have made sure there is one. The tests
// run from the plainest refusal to the general rules, and the first that fails decides the
// message.
bool PetOrders::CanAttackEntity(std::uint32_t target) const {
  const world::EntityManager& registry = *around_.Entities;
  const auto refuse = [this](int code) {
    services_.Kit.ShowGameMessage(Fights, code);
    return false;
  };
  const world::EntityRecord* foe = registry.Entities.Find(target);
  if (!foe || foe->Dead) return refuse(NoTarget);
  // Own servants are refused without a message, as are targets that MayAttack turns down below.
  if (registry.IsOwnServant(foe->Spawn)) return false;
  if (registry.IsInParty(foe->Spawn.Name)) return refuse(OwnParty);
  if (world::IsPartyServant(registry, foe->Spawn)) return refuse(PetOfOwnParty);
  return registry.Targets.MayAttack(target, engine::HoldsAlt(services_.Keys));
}

void PetOrders::Attack(std::uint32_t petId, std::uint32_t target) {
  // Has to come before CanAttackEntity, which dereferences the registry. Without a world the
  // target is 0 and goes no further.
  if (!around_.Entities || around_.Entities->IsOwn(target)) return;
  if (CanAttackEntity(target)) Send(petId, target);
}

// It fights once the server says so.
void PetOrders::Send(std::uint32_t petId, std::uint32_t target) {
  // Noted only if it was sent. A second order overwrites the first, so the newest target counts
  // and the waiting starts anew.
  if (session_->Send(net::PetAttack{petId, target})) asked_[petId] = {target, now_};
}

// An answer may come after its target has fallen or gone.
bool PetOrders::IsFree(const PetRecord& pet) const {
  const auto asked = asked_.find(pet.UniqueId);
  const world::EntityRecord* foe =
      around_.Entities ? around_.Entities->Entities.Find(pet.TargetId) : nullptr;
  // Both must hold: no living target, and no order still waited for. Asked at 10.0, the pet is
  // busy at 14.9 and free again at 15.1, if no answer has come.
  return (!foe || foe->Dead) && (asked == asked_.end() || now_ - asked->second.At > Patience);
}

void PetOrders::Hear(const net::PetCommandAnswer& answer) {
  if (answer.Command != net::PetCommandAnswer::Order::Attack) return;
  // Taken out whatever the answer says, so that a refusal ends the waiting too.
  const auto asked = asked_.extract(answer.PetId);
  // The target comes from the request noted by Send; a refusal, or an answer without a noted
  // request, leaves the pet with target 0.
  services_.Pets.SetTarget(answer.PetId, answer.Done() && asked ? asked.mapped().Target : 0);
  if (!answer.Done()) services_.Kit.ShowGameMessage(Fights, answer.Code);
}

bool PetOrders::RideAttack(std::uint32_t target) {
  const world::EntityManager* registry = around_.Entities.Get();
  // One may be riding although the mount isn't found among the entities. The row is then null,
  // MayFight says no, and the player gets the message.
  const world::EntityRecord* mount =
      registry && registry->OwnMount != 0 ? registry->Entities.Find(registry->OwnMount) : nullptr;
  if (!registry || registry->OwnMount == 0) return false;
  const auto* row =
      mount ? services_.Kit.Skin().Data().Data().ObjectById(mount->Spawn.RefId) : nullptr;
  if (!MayFight(row))
    services_.Kit.ShowGameMessage(Fights, NotWhileRiding);
  else if (target != 0 && !registry->IsOwn(target))
    Send(registry->OwnMount, target);
  return true;
}

void PetOrders::SetOptions(std::uint32_t petId, std::uint32_t options) {
  session_->Send(net::SetPetOptions{petId, options});
}

void PetOrders::AskWhoIsOut() const {
  session_->Send(net::ListPets{});
}

void PetOrders::Rename(std::uint32_t petId) {
  // Handed to the question box as the limit for the name.
  constexpr std::size_t Longest = 12;
  const PetRecord* pet = services_.Pets.Find(petId);
  if (!pet) return;
  services_.Kit.Questions.AskText(
      std::string(services_.Kit.Skin().TextOr("UIIT_STT_COSPET_MAKENAME", "Name of the pet")),
      pet->Name, Longest, hud::QuestionBoxes::TextMode::PetName,
      [this, petId](const std::string& name) {
        session_->Send(net::RenamePet{petId, name});
      });
}

}  // namespace features
