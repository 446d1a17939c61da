/*
 * Keeps the list of the own pets in step with the server's messages. A summons adds or replaces an
 * entry, later messages change it by its unique id, and a change of place or session empties the
 * list. Hunger is told only now and then, so Tick works out the value in between from the last one
 * told and the time passed. Changes by message go through Change, Remove or Forget, which raise
 * the revision by which others can notice them; Tick leaves it alone.
 */
#include "features/pets/pet_list.h"

#include <algorithm>
#include <chrono>
#include <fmt/format.h>
#include <utility>

#include "engine/core/clock.h"
#include "engine/log/app_log.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "net/records/entities.h"
#include "net/records/growth.h"
#include "net/session/game_session.h"
#include "rules/tables.h"

namespace features {

using net::PetRecord;

void PetList::Forget() {
  ++revision_;
  pets_.clear();
  hunger_.clear();
}

void PetList::OnSession(net::GameSession& session) {
  Forget();
  heard_.clear();
  // The message type is named at each call, because Hear is overloaded and the pointer alone
  // wouldn't tell which one is meant.
  const auto hear = [&]<class Message>(void (PetList::*handle)(const Message&)) {
    heard_.push_back(
        session.On<Message>([this, handle](const Message& told) { (this->*handle)(told); }));
  };
  heard_.push_back(
      session.On<net::SessionStateChanged>([this](const net::SessionStateChanged& change) {
        using enum net::SessionState;
        // Those who come along to another place are told anew there.
        if (change.State == CharacterSelection || change.State == LoadingWorld ||
            change.State == Closed)
          Forget();
      }));
  heard_.push_back(session.On<net::SessionRestarted>([this](const auto&) { Forget(); }));
  hear.operator()<net::PetSummoned>(&PetList::Hear);
  hear.operator()<net::PetUpdated>(&PetList::Hear);
  hear.operator()<net::PetSettingsAnswer>(&PetList::HearSettings);
  heard_.push_back(
      session.On<net::PetGone>([this](const net::PetGone& gone) { Remove(gone.PetId); }));
  heard_.push_back(session.On<net::PetHp>([this](const net::PetHp& told) {
    if (PetRecord* pet = Change(told.PetId)) TakeHealth(*pet, told.Hp, told.MaxHp);
  }));
  heard_.push_back(session.On<net::EntityStatus>([this](const net::EntityStatus& status) {
    PetRecord* pet = status.HasHp() ? Change(status.UniqueId) : nullptr;
    if (pet) pet->Hp = status.Hp;
  }));
}

// Erasing moves the pets behind it, so pointers from Find or Change mustn't be kept across this
// call.
void PetList::Remove(std::uint32_t uniqueId) {
  ++revision_;
  std::erase_if(pets_, [uniqueId](const PetRecord& pet) { return pet.UniqueId == uniqueId; });
  hunger_.erase(uniqueId);
}

// The row says how much health such a one has when it is new: only a guess for one that has grown.
void PetList::TakeHealth(PetRecord& pet, std::uint32_t hp, std::uint32_t most) const {
  // A maximum of 0 means that none was told, and only then is the row asked. Without a creature
  // row it stays 0, and HpOf then gives no share.
  const gamedata::ObjectRow* row = most == 0 ? RowOf(pet) : nullptr;
  pet.Hp = hp;
  pet.MaxHp = row && row->AsCreature()
                  ? static_cast<std::uint32_t>(std::max(0, row->AsCreature()->MaxHp))
                  : most;
}

void PetList::Hear(const net::PetSummoned& told) {
  const PetRecord* before = Find(told.UniqueId);
  // Copied now, because the pointer no longer holds once Remove has erased the old entry. The
  // target is carried over only if the new message names none.
  const std::uint32_t target = before ? before->TargetId : 0;
  Remove(told.UniqueId);
  PetRecord& pet = pets_.emplace_back(told);
  if (pet.TargetId == 0) pet.TargetId = target;
  // Passes the pet's own values back in, to fill in a maximum that was told as 0.
  TakeHealth(pet, pet.Hp, pet.MaxHp);
  TellHunger(pet, pet.Hunger);
  hunger_[pet.UniqueId].Warned = pet.Hunger < rules::HungryBelow;  // known from the last time
}

void PetList::Hear(const net::PetUpdated& update) {
  PetRecord* pet = Change(update.PetId);
  if (!pet) return;
  switch (update.Kind) {
    case net::PetUpdated::Change::Bag:
      pet->BagSize = update.BagSize;
      engine::LogGame(
          fmt::format("PETBAG pet {} new size {} (0x30C9 type 2)", pet->UniqueId, pet->BagSize));
      return;
    case net::PetUpdated::Change::Experience:
      if (net::MoveExperience(pet->Level, pet->Exp, update.Experience, tables_) > 0)
        engine::LogGame(fmt::format("pet {} level {}", pet->UniqueId, pet->Level));
      return;
    case net::PetUpdated::Change::Health:
      TakeHealth(*pet, update.Hp, update.MaxHp);
      return TellHunger(*pet, update.Hunger);
    case net::PetUpdated::Change::Name:
      pet->Name = update.Name;
      return;
    case net::PetUpdated::Change::Warning:
      // Goes the same way as the estimate in Tick, so whichever notices the hunger first raises
      // the event and the other stays silent.
      return Warn(*pet);
  }
}

void PetList::HearSettings(const net::PetSettingsAnswer& answer) {
  PetRecord* pet = answer.Done() ? Change(answer.PetId) : nullptr;
  if (pet) pet->Options = answer.Value;
}

void PetList::TellHunger(PetRecord& pet, std::uint16_t hunger) {
  pet.Hunger = hunger;
  Hunger& known = hunger_[pet.UniqueId];
  known.Told = hunger;
  known.At = time_.RealTime();
  // Only a value told by the server arms the warning again; the estimate doesn't.
  if (hunger >= rules::HungryBelow) known.Warned = false;
}

void PetList::Warn(const PetRecord& pet) {
  // The flag is set before the event is raised, so a second call finds it set and does nothing.
  if (!std::exchange(hunger_[pet.UniqueId].Warned, true)) Hungry.Raise(pet);
}

void PetList::Tick(double now) {
  constexpr double Every = 0.25;
  if (now - lookedAt_ < Every) return;
  lookedAt_ = now;
  // Warn raises Hungry within this loop, so its listeners mustn't add or remove pets.
  for (PetRecord& pet : pets_) {
    const gamedata::ObjectRow* row = pet.Hp > 0 ? RowOf(pet) : nullptr;
    if (!row || rules::PetKindOf(*row) != rules::PetKind::Fighter) continue;
    const Hunger& known = hunger_[pet.UniqueId];
    // The time given to Tick has to run on the same clock as RealTime, in seconds: told at 100 and
    // now 160.5 makes 60500 milliseconds.
    const auto passed =
        std::chrono::milliseconds(static_cast<std::int64_t>((now - known.At) * 1000));
    // Reckoned each time from the told value and not from the last estimate, so rounding errors
    // don't add up.
    pet.Hunger = rules::HungerAfter(known.Told, *row, passed);
    if (pet.Hunger < rules::HungryBelow) Warn(pet);
  }
}

PetRecord* PetList::Change(std::uint32_t uniqueId) {
  // Counts up even if no such pet is found, so a new revision doesn't prove that a pet has
  // changed.
  ++revision_;
  return const_cast<PetRecord*>(Find(uniqueId));
}

const PetRecord* PetList::Find(std::uint32_t uniqueId) const {
  const auto found = std::ranges::find(pets_, uniqueId, &PetRecord::UniqueId);
  return found == pets_.end() ? nullptr : &*found;
}

const PetRecord* PetList::FirstOf(rules::PetKind kind) const {
  const auto found =
      std::ranges::find_if(pets_, [&](const PetRecord& pet) { return KindOf(pet) == kind; });
  return found == pets_.end() ? nullptr : &*found;
}

rules::PetKind PetList::KindOf(const PetRecord& pet) const {
  const gamedata::ObjectRow* row = RowOf(pet);
  return row ? rules::PetKindOf(*row) : rules::PetKind::None;
}

const gamedata::ObjectRow* PetList::RowOf(const PetRecord& pet) const {
  return tables_.Data().ObjectById(pet.RefId);
}

std::optional<float> PetList::HpOf(std::uint32_t uniqueId) const {
  const PetRecord* pet = Find(uniqueId);
  if (!pet || pet->Hp == 0 || pet->MaxHp == 0) return std::nullopt;
  // Held to 1, as a maximum taken from the row may be too low for a grown pet: 300 of 200 gives 1,
  // and 50 of 200 gives 0.25.
  return std::min(1.0f, static_cast<float>(pet->Hp) / static_cast<float>(pet->MaxHp));
}

void PetList::SetTarget(std::uint32_t uniqueId, std::uint32_t target) {
  if (PetRecord* pet = Change(uniqueId)) pet->TargetId = target;
}

}  // namespace features
