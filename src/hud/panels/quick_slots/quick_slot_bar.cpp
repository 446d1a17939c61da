/*
 * Turns the character's stored slot records into entries ready to draw, and keeps the times until
 * skills and items can be used again. Refresh rebuilds all entries, while the waits live apart
 * from them and survive it. Waits are stored by group as an end time on the Now clock, so nothing
 * has to count them down; what is left is worked out when asked.
 */
#include "hud/panels/quick_slots/quick_slot_bar.h"

#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/skill_row.h"
#include "hud/kit/bag_items.h"

namespace hud {

using net::QuickSlotKind;

void QuickSlotBar::Refresh(const net::OwnCharacterState& own) {
  // Cleared first, so that a slot without a record ends up empty. Records with a slot number out
  // of range are skipped.
  entries_.fill({});
  for (const net::QuickSlotRecord& record : own.QuickSlots)
    if (record.Slot < entries_.size()) entries_[record.Slot] = Read(own, record);
}

QuickSlotEntry QuickSlotBar::Read(const net::OwnCharacterState& own,
                                  const net::QuickSlotRecord& record) const {
  QuickSlotEntry entry{static_cast<QuickSlotKind>(record.Kind), record.Value};
  const gamedata::ReferenceData& data = data_.Data();
  const net::InventoryItem* item = net::ThingOf(own, record);
  const gamedata::ObjectRow* row = item ? data.ObjectById(item->RefId) : nullptr;
  // Checked for each kind before anything is filled in; without a known row the types count as 0.
  if (!net::RowTakes(net::RowOfSlot(record.Slot), entry.Kind, row ? row->TypeId1 : 0,
                     row ? row->TypeId2 : 0))
    return {};
  switch (entry.Kind) {
    case QuickSlotKind::BagItem:
    case QuickSlotKind::WornItem:
      if (!item) return {};
      entry.Item = SlotItemOf(data_, *item);
      // Without a row the group stays 0, and the entry never shows a wait.
      if (row) entry.ReuseGroup = gamedata::ReuseRuleOf(*row).Group;
      return entry;
    case QuickSlotKind::Skill: {
      const gamedata::SkillRow* skill = data.SkillById(record.Value);
      if (!skill) return {};
      entry.SkillId = skill->Id;
      entry.Picture = skill->IconPath;
      return entry;
    }
    case QuickSlotKind::Action:
    case QuickSlotKind::PetCommand:
      entry.Picture = ActionPicture(record.Value);
      return entry;
    case QuickSlotKind::Empty:
      break;
  }
  return {};
}

void QuickSlotBar::ForgetCharacter() {
  entries_.fill({});
  skills_.clear();
  items_.clear();
  page_ = 0;
  LastPressed = -1;
}

const QuickSlotEntry& QuickSlotBar::EntryAt(int slot) const {
  // Static, because the function returns a reference that must outlive the call, also for a slot
  // such as -1.
  static const QuickSlotEntry Nothing;
  return slot >= 0 && slot < net::QuickSlotCount ? entries_[static_cast<std::size_t>(slot)]
                                                 : Nothing;
}

void QuickSlotBar::SetPage(int page) {
  // The remainder of a negative number is negative in C++, hence the addition: with 4 pages, -1
  // becomes 3 and 4 becomes 0.
  page_ = (page % net::QuickSlotPages + net::QuickSlotPages) % net::QuickSlotPages;
}

std::uint32_t QuickSlotBar::GroupOf(std::uint32_t skill) const {
  const gamedata::SkillRow* row = data_.Data().SkillById(skill);
  // An unknown skill counts as its own group, so starting and finding its wait still use the same
  // key.
  return row ? row->Group : skill;
}

QuickSlotBar::Wait QuickSlotBar::Find(const Waits& waits, std::uint32_t key) const {
  const auto found = waits.find(key);
  if (found == waits.end()) return {};
  // Ended waits stay in the map, so the rest is held at 0: until 100 at 97.5 leaves 2.5, at 103
  // leaves 0.
  return {std::max(0.0, found->second.Until - Now()), found->second.Total};
}

QuickSlotBar::Wait QuickSlotBar::WaitOfGroup(std::uint32_t items) const {
  return items != 0 ? Find(items_, items) : Wait{};
}

QuickSlotBar::Wait QuickSlotBar::WaitOf(const QuickSlotEntry& entry) const {
  return entry.SkillId != 0 ? WaitOfSkill(entry.SkillId) : WaitOfGroup(entry.ReuseGroup);
}

QuickSlotBar::Wait QuickSlotBar::WaitOf(const gamedata::ObjectRow& item) const {
  return WaitOfGroup(gamedata::ReuseRuleOf(item).Group);
}

void QuickSlotBar::StartWait(const gamedata::ObjectRow& item) {
  const gamedata::ReuseRule rule = gamedata::ReuseRuleOf(item);
  const double seconds = std::chrono::duration<double>(rule.Delay).count();
  // Replaces a wait already running for the group. Group 0 stores nothing, as WaitOfGroup never
  // looks it up.
  if (rule.Group != 0) items_[rule.Group] = {Now() + seconds, seconds};
}

void QuickSlotBar::StartSkillWait(std::uint32_t skill, double seconds) {
  // Zero or less leaves a running wait as it is rather than ending it.
  if (seconds > 0) skills_[GroupOf(skill)] = {Now() + seconds, seconds};
}

}  // namespace hud
