/*
 * Looks at the character, his bag, his party, his surroundings and the sleep status, and logs what
 * differs from the last look. `LogGameEvent` runs the steps in a fixed order: it refreshes the
 * snapshot and the progress, starts a session if the name is new, and then lets each part compare.
 * The earlier state lives in members such as `memberDead_`, `inTown_`, `threats_` and the
 * `...Warned_` flags, so that a lasting condition isn't logged at every look.
 */
#include <algorithm>
#include <utility>

#include "automation/hunt/auto_potion_rules.h"
#include "automation/hunt/hunt_rules.h"
#include "automation/hunt/hunt_settings.h"
#include "automation/powersave/sleep_journal.h"
#include "features/own/own_character.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/level_table.h"
#include "net/records/bag_rules.h"
#include "net/records/own_character.h"
#include "net/records/party.h"
#include "world/player/player_controller.h"

// What the journal sees by itself: how it stands now, beside the last time.
namespace automation {

using enum SleepEventKind;

void SleepJournal::LogGameEvent() {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  if (!own) return;
  // Done before the test for the player, so the snapshot stays current between two places too. The
  // steps below read its region and town.
  UpdateSleepSnapshot(LastSnapshot, services_.Hunt, services_.Settings.Town().Area,
                      services_.Data.Data(), around_);
  if (!around_.Player) return;  // he is on his way to another place
  // Read before `Progress` is replaced. It is used only if the session goes on, so the level of
  // another character is never taken for a gain.
  const int levelBefore = Progress.Level;
  Progress = {.Level = own->Level,
              .ExpPercent = services_.Data.Data().Levels->PercentOf(own->Level, own->Exp),
              .Gold = static_cast<std::int64_t>(own->Gold),
              .SkillPoints = own->SkillPoints};
  if (session_ != own->Name)
    BeginSleepSession(*own);
  else if (Progress.Level > levelBefore)
    AddSleepEvent({.Kind = LevelUp, .Key = "TVM_SLEEP_LOG_LEVEL", .Number = Progress.Level}, false);
  LookIntoBag(*own);
  LookAtParty(*own);
  LookAround(*own);
  PollSleepStatus();
  ++Looks;
}

void SleepJournal::LookIntoBag(const net::OwnCharacterState& own) {
  constexpr int Few = 20, Many = 40, Free = 3;
  using Draught = AutoPotionRules::Kind;
  // Counted anew at each look, as `+=` below would otherwise add to the old count.
  HpPotions = MpPotions = 0;
  for (const net::InventoryItem& item : own.Inventory) {
    if (item.Slot < net::FirstBagSlot) continue;
    const gamedata::ObjectRow* row = services_.Data.Data().ObjectById(item.RefId);
    if (!row) continue;
    if (AutoPotionRules::IsOf(*row, Draught::Health)) HpPotions += item.Count;
    if (AutoPotionRules::IsOf(*row, Draught::Mana)) MpPotions += item.Count;
  }
  PotionUse.Refresh(HpPotions, MpPotions);
  // A bag size of 0 means that the bag isn't known yet. The -1 meets neither condition of the bag
  // warning below, so it isn't mistaken for a full bag.
  FreeBagSlots = own.BagSize == 0 ? -1 : net::CountFreeBagSlots(own);
  const bool low =
      (PotionUse.UsesHp() && HpPotions < Few) || (PotionUse.UsesMp() && MpPotions < Few);
  // The limits lie apart: the warning needs fewer than 20 of a kind in use, its end at least 40 of
  // both. At 30 neither holds, so a count that wavers around 20 doesn't warn again and again.
  if (Begins(potionsWarned_, low, HpPotions >= Many && MpPotions >= Many))
    AddSleepEvent({.Kind = SleepEventKind::Status, .Key = "TVM_SLEEP_LOG_POTIONS"}, true);
  if (Begins(bagWarned_, FreeBagSlots == 0, FreeBagSlots >= Free))
    AddSleepEvent({.Kind = SleepEventKind::Status, .Key = "TVM_SLEEP_LOG_BAG"}, true);
}

// Whoever is dead already when he joins has not died here.
void SleepJournal::LookAtParty(const net::OwnCharacterState& own) {
  // Out of a party everybody is forgotten, so in the next one each member starts with the state he
  // is found in.
  if (!own.Party->InParty) return memberDead_.clear();
  for (const net::PartyMember& one : own.Party->Members) {
    if (one.Name == own.Name) continue;
    // `try_emplace` leaves a known member's old state in place for the comparison below. Alive to
    // dead counts once; after a revival the next death counts again.
    const auto [known, isNew] = memberDead_.try_emplace(one.Name, one.Dead);
    if (!std::exchange(known->second, one.Dead) && one.Dead && !isNew) {
      ++EventLog.MemberDeaths[one.Name];
      AddSleepEvent({.Kind = Social, .Key = "TVM_SLEEP_LOG_MEMBER", .Name = one.Name}, false);
    }
  }
}

void SleepJournal::LookAround(const net::OwnCharacterState& own) {
  constexpr double Settled = 5;  // seconds: whoever enters in a town hasn't come there
  NoticeLife(own);
  // Stores the new value and leaves if nothing has changed. A session that begins in a town does
  // see a change from false to true, but at 0 seconds, which isn't above `Settled`, so nothing is
  // logged.
  if (std::exchange(inTown_, LastSnapshot.InTown) == LastSnapshot.InTown) return;
  if (!LastSnapshot.InTown)
    AddSleepEvent({.Kind = Town, .Key = "TVM_SLEEP_LOG_LEFT"}, false);
  else if (SleepElapsedSeconds() > Settled)
    AddSleepEvent(HappensHere(Town, "TVM_SLEEP_LOG_TOWN"), false);
}

void SleepJournal::PollSleepStatus() {
  using gamedata::ItemWear;
  if (StagedStatus)
    StagedStatus(Status);
  else
    services_.Source.FillSleepStatusPanel(Status, around_);
  // One worn slot is enough to warn; the warning ends only when all slots are fine again.
  const bool fine = Status.Worn(ItemWear::Fine) == static_cast<int>(Status.SlotWear.size());
  if (Begins(gearWarned_, !fine, fine))
    AddSleepEvent({.Kind = Alert, .Key = "TVM_SLEEP_LOG_GEAR"}, true);
  // Between two places none is out: that empties no bag.
  const bool full = std::ranges::any_of(Status.Pets, &SleepPetEntry::IsBagFull);
  const bool room = !full && std::ranges::any_of(Status.Pets, &SleepPetEntry::HasBag);
  if (Begins(petBagWarned_, full, room))
    AddSleepEvent({.Kind = Alert, .Key = "TVM_SLEEP_PET_BAG_FULL"}, true);
  // Only the threats of the last look count as told. If they were 7 and 9 and now are 9 and 12,
  // only 12 is logged; should 7 come back later, it is told again.
  const std::vector<std::uint32_t> before = std::exchange(threats_, {});
  for (const SleepThreatEntry& threat : Status.Threats) {
    threats_.push_back(threat.Id);
    if (std::ranges::find(before, threat.Id) == before.end())
      AddSleepEvent({.Kind = Alert,
                     .Key = TextKeyOf(threat.Kind),
                     .Name = threat.Name.empty() ? "?" : threat.Name},
                    true);
  }
}

}  // namespace automation
