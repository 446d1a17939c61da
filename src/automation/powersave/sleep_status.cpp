/*
 * Gathers what the status panel shows: the ping, pets, timed effects, wear of the equipment and
 * threatening characters nearby. FillSleepStatusPanel runs the steps one after another on the same
 * data, and each list is emptied and built anew. Only the threats look at their former list, to
 * decide who may stay on it. Pets and wear depend on the own character's state and make do without
 * it.
 */
#include "automation/powersave/sleep_status.h"

#include <algorithm>
#include <utility>

#include "automation/hunt/hunt_rights.h"
#include "engine/core/clock.h"
#include "features/menu/ping_watch.h"
#include "features/own/own_character.h"
#include "features/pets/pet_list.h"
#include "features/pets/pet_times.h"
#include "features/skills/running_buffs.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/skill_row.h"
#include "net/records/bag_rules.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace automation {
namespace {

constexpr float UnitsPerMetre = 10;

void ListThreats(std::vector<SleepThreatEntry>& threats, const world::Surroundings& around) {
  // Two limits keep someone at the edge from flickering in and out. At 70 m a character already
  // listed stays, while a new one is not added until he is within 60.
  constexpr float Near = 60, Leaves = 75;  // m
  // Taken out before the checks below, so that the list ends up empty when there is no player or
  // registry.
  const std::vector<SleepThreatEntry> before = std::exchange(threats, {});
  const world::PlayerController* player = around.Player.Get();
  const world::EntityManager* registry = around.Entities.Get();
  if (!player || !registry) return;
  // Only x and z count: a difference in height does not make anyone farther away.
  const engine::Vec2 here(player->Position.x, player->Position.z);
  registry->Entities.First([&](const world::EntityRecord& one) {
    const net::SpawnRecord& seen = one.Spawn;
    if (one.Kind() != net::EntityKind::Character || seen.Unseen) return false;
    const ThreatKind kind = ThreatKindOf(seen.Name, seen.PvpState, seen.Cape);
    if (kind == ThreatKind::None) return false;
    // World units become metres here: 650 units are 65 m.
    const float distance =
        glm::distance(here, engine::Vec2(one.Position.x, one.Position.z)) / UnitsPerMetre;
    const bool known =
        std::ranges::find(before, one.UniqueId(), &SleepThreatEntry::Id) != before.end();
    if (distance <= (known ? Leaves : Near))
      threats.push_back({one.UniqueId(), seen.Name, kind, distance});
    return false;
  });
  std::ranges::stable_sort(threats, {}, &SleepThreatEntry::Distance);
}

}  // namespace

ThreatKind ThreatKindOf(std::string_view name, std::uint8_t pvpState, std::uint8_t cape) {
  constexpr std::uint8_t Attacker = 1, Murderer = 2;
  // The first match wins, so a character gets one kind even if several fit: a murderer with a cape
  // is listed as a murderer.
  if (name.find("[GM]") != std::string_view::npos) return ThreatKind::GameMaster;
  if (pvpState == Murderer) return ThreatKind::Murderer;
  if (pvpState == Attacker) return ThreatKind::Attacker;
  return cape != 0 ? ThreatKind::Cape : ThreatKind::None;
}

std::string_view TextKeyOf(ThreatKind kind) {
  switch (kind) {
    case ThreatKind::GameMaster:
      return "TVM_SLEEP_THREAT_GM";
    case ThreatKind::Murderer:
      return "TVM_SLEEP_THREAT_MURDERER";
    case ThreatKind::Attacker:
      return "TVM_SLEEP_THREAT_OFFENDER";
    default:
      return "TVM_SLEEP_THREAT_CAPE";
  }
}

int SleepStatusData::Worn(gamedata::ItemWear how) const {
  return static_cast<int>(std::ranges::count(SlotWear, how));
}

void SleepStatusData::SortTimed() {
  std::ranges::stable_sort(TimedEntries, {}, [](const SleepTimedEntry& one) {
    // By kind first; within a kind those with a known time come first, since false sorts before
    // true, and of these the one that ends soonest. The 0 only stands in for a time that is
    // absent, so it cannot move such an entry ahead. Equal ones keep their order.
    return std::tuple(one.Kind, !one.Left.has_value(), one.Left.value_or(0));
  });
}

void SleepStatusSource::FillSleepStatusPanel(SleepStatusData& data,
                                             const world::Surroundings& around) const {
  data.PingMs = services_.Ping.Milliseconds();
  FillPets(data);
  FillTimed(data);
  FillWear(data);
  ListThreats(data.Threats, around);
}

void SleepStatusSource::FillPets(SleepStatusData& data) const {
  data.Pets.clear();
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  for (const net::PetRecord& pet : services_.Pets.All()) {
    const gamedata::ObjectRow* row = services_.Pets.RowOf(pet);
    // The pet's own name goes first, then the name of its object. With neither, the name stays
    // empty but the pet is still listed.
    SleepPetEntry& entry = data.Pets.emplace_back(SleepPetEntry{
        .Name = !pet.Name.empty() || !row ? pet.Name
                                          : std::string(services_.Data.LookUpText(row->NameKey)),
        .Id = pet.UniqueId,
        .Health = pet.Hp,
        .MaxHealth = pet.MaxHp,
        .HasBag = pet.HasInventory,
        .BagSlots = pet.BagSize});
    // Without a bag neither its use nor the rent is filled in.
    if (!pet.HasInventory) continue;
    const auto* things = own ? net::FindItems(*own, {net::BagKind::Pet, pet.UniqueId}) : nullptr;
    // Only things in slots below BagSize count, so the used slots are measured against the same
    // range as BagSlots.
    if (things)
      entry.BagUsed = static_cast<int>(std::ranges::count_if(
          *things, [&](const net::InventoryItem& thing) { return thing.Slot < pet.BagSize; }));
    // A result below 0 leaves RentLeft unset, while 0 is kept as a time that has run out.
    if (const double left = services_.PetTimes.PetPeriodRemaining(pet); left >= 0)
      entry.RentLeft = left;
  }
}

void SleepStatusSource::FillTimed(SleepStatusData& data) const {
  using enum SleepTimedEntry::Right;
  const gamedata::GameDataContext& texts = services_.Data;
  data.TimedEntries.clear();
  if (const double left = services_.Rights.PremiumSeconds(); left >= 1)
    data.TimedEntries.push_back(
        {std::string(texts.LookUpText("TVM_SLEEP_PREMIUM")), left, Premium});
  for (const hud::BuffIcon& buff : services_.Buffs.Shown()) {
    // Passes over those that have ended, and those with neither an end time nor a token.
    if (buff.EndedAt >= 0 || (buff.Until <= 0 && buff.Token == 0)) continue;
    const gamedata::ObjectRow* thing = texts.Data().ObjectById(buff.RefId);
    const gamedata::SkillRow* skill = texts.Data().SkillById(buff.SkillId);
    if (!thing && !skill) continue;
    SleepTimedEntry& entry = data.TimedEntries.emplace_back();
    entry.Name = texts.LookUpText(thing ? thing->NameKey : skill->NameKey);
    // An effect with an object counts as a Ticket even when it has a skill too, and takes its name
    // from the object.
    entry.Kind = thing ? Ticket : Buff;
    // Until is compared with the real clock: 500 at a time of 470 leaves 30 seconds. A moment
    // already past gives 0, and without an end time Left stays empty, which SortTimed puts last in
    // its kind.
    if (buff.Until > 0) entry.Left = std::max(0.0, buff.Until - services_.Time.RealTime());
  }
  data.SortTimed();
}

void SleepStatusSource::FillWear(SleepStatusData& data) const {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  // Reset first, so that an empty slot, or a character not there yet, reads as Fine and no wear
  // remains from an item taken off.
  data.SlotWear.fill(gamedata::ItemWear::Fine);
  if (!own) return;
  // Inventory can hold slots beyond those of SlotWear; they are passed over to stay within the
  // array.
  for (const net::InventoryItem& item : own->Inventory)
    if (item.Slot < data.SlotWear.size())
      data.SlotWear[item.Slot] = gamedata::WearOf(
          item.Slot, services_.Data.Data().ObjectById(item.RefId), item.Durability);
}

}  // namespace automation
