/*
 * Ties the own character's slot records to the bar on screen, to presses and to saving. The
 * records in OwnCharacterState are the truth; the player's changes to them go through Changed(),
 * which marks the bar stale and starts the wait in SavedSlots. Session and world events set stale_
 * as well, and the next Tick() corrects skill levels, redraws the bar once and lets SavedSlots
 * send. A press goes from the HUD kit to UseQuickSlot(), which reads what the bar shows and hands
 * it on by its kind.
 */
#include "features/slots/quick_slots.h"

#include <algorithm>
#include <fmt/format.h>

#include "engine/core/clock.h"
#include "engine/log/app_log.h"
#include "engine/preferences/preferences.h"
#include "features/actions/action_command_set.h"
#include "features/items/bag.h"
#include "features/items/item_info.h"
#include "features/items/item_mark.h"
#include "features/items/item_use.h"
#include "features/own/own_character.h"
#include "features/skills/skill_info.h"
#include "features/slots/starter_bar.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/skill_row.h"
#include "hud/game_hud.h"
#include "hud/kit/bag_items.h"
#include "hud/overlay/townsfolk.h"
#include "net/records/bag_rules.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"
#include "rules/laid_out.h"

namespace features {

using net::QuickSlotKind;

namespace {

// Slot records and grid entries hold the kind as a plain number, the shown entries as the enum, so
// comparisons are made between numbers.
constexpr std::uint8_t NumberOf(QuickSlotKind kind) {
  return static_cast<std::uint8_t>(kind);
}

}  // namespace

// The callbacks given out here, in FillKit() and in FillPicker() capture this, so the object has
// to stay at its address for as long as the kit, the panels or the picker can call them.
QuickSlots::QuickSlots(const Services& services)
    : services_(services),
      draughts_(hud::QuickSlotsPanel::Half::Draughts, services.Kit),
      deeds_(hud::QuickSlotsPanel::Half::Skills, services.Kit),
      underbar_(services.Kit),
      picker_(services.Kit),
      saved_(services.Own, services.Stored) {
  FillKit(services.Kit);
  FillPicker();
  for (hud::QuickSlotsPanel* panel : {&draughts_, &deeds_}) {
    panel->Choose = [this](int slot) { picker_.ShowFor(slot); };
    panel->SkillTipOf = [this](const gamedata::SkillRow& skill) {
      return services_.Skills.SkillInfoLines(skill, services_.Own.OwnCharacter());
    };
    // 0 is also the answer for an entry that holds no thing, such as a skill.
    panel->QuickSlotMarkOf = [this](const hud::QuickSlotEntry& entry) {
      const net::InventoryItem* item = ItemOf(entry);
      return item ? static_cast<int>(
                        InventoryItemMark(services_.Data, *item, services_.Own.OwnCharacter()))
                  : 0;
    };
  }
}

void QuickSlots::OnSession(net::GameSession& session) {
  saved_.OnSession(session);
  // A later session replaces the subscriptions, so that no handler is left which has captured the
  // former one.
  heard_.clear();
  heard_.push_back(session.On<net::ItemMoved>([this, &session](const net::ItemMoved& moved) {
    // The records follow the thing to its new place before HearThings() drops those whose thing is
    // gone. In the other order a record could be dropped although its thing has merely moved.
    if (net::FollowMove(session.ChangeOwn({}), moved)) Changed();
    HearThings(session);
  }));
  heard_.push_back(
      session.On<net::ItemUsed>([this, &session](const net::ItemUsed&) { HearThings(session); }));
  // No record is dropped here, just the picture is out of date. The redraw waits for Tick(), so
  // several messages between two ticks cost one Refresh().
  heard_.push_back(
      session.On<net::ItemChanged>([this](const net::ItemChanged&) { stale_ = true; }));
  heard_.push_back(session.On<net::OwnChanged>([this](const net::OwnChanged& changed) {
    if (changed.HasAny({net::OwnPart::Bag, net::OwnPart::Skills})) stale_ = true;
  }));
  heard_.push_back(session.On<net::OwnStateNotice>([this](const net::OwnStateNotice& notice) {
    if (notice.State <= net::OwnStateNotice::Last) stale_ = true;
  }));
}

// The bar is marked even if no record is dropped, since a count may have changed. Changed() is
// kept for a real loss, because it also sets off a save.
void QuickSlots::HearThings(net::GameSession& session) {
  stale_ = true;
  if (net::ForgetGone(session.ChangeOwn({}))) Changed();
}

void QuickSlots::OnHud(hud::GameHud& hud) {
  hud.DraughtSlots = draughts_;
  deeds_.Sight.HidesSomebody = hud::FindsTownsfolk(hud);
  hud.QuickSlots = deeds_;
  hud.Underbar = underbar_;
  hud.Picker = picker_;
}

void QuickSlots::OnWorld(const world::Surroundings&) {
  stale_ = true;
  net::OwnCharacterState* own = services_.Own.Changeable();
  if (!own) return;
  // The row is moved first, so that ForgetGone() judges the records where they will stay.
  // ForgetGone() stands left of the ||, so it runs whatever the move has answered; swapped, a
  // moved row would skip it.
  const bool moved = net::MoveRetiredRow(own->QuickSlots);
  if (net::ForgetGone(*own) || moved) Changed();
  // Comes after the cleaning, because it looks at whether the records are empty.
  SetStarterBar(*own);
}

void QuickSlots::SetStarterBar(net::OwnCharacterState& own) {
  const std::string key = "tornvale.starterbar." + own.Name;
  if (own.Level != 1 || services_.Stored.Has(key)) return;
  // The mark is set before the slots are looked at. A character of level 1 who comes with filled
  // slots thus counts as served too, and one who empties his bar later doesn't find it filled
  // again.
  services_.Stored.SetNumber(key, 1);
  services_.Stored.Save();
  if (!own.QuickSlots.empty()) return;
  own.QuickSlots = StarterBar(own, services_.Data.Data());
  Changed();
}

void QuickSlots::FillKit(hud::HudKit& kit) {
  kit.Quick->Now = [&time = services_.Time] { return time.Time(); };
  kit.Quick->ActionPicture = [this](std::uint32_t action) {
    return services_.Actions.PictureOf(action);
  };
  kit.SlotPressed = [this](int slot) { UseQuickSlot(slot); };
  kit.SetSlot = [this](int slot, std::uint8_t kind, std::uint32_t data) {
    PutIntoQuickSlot(slot, kind, data);
  };
  kit.SlotFits = [this](int slot, std::uint8_t kind, std::uint32_t data) {
    return CheckQuickSlotKind(slot, kind, data);
  };
  kit.Drag.SlotEmptied = [&kit](int slot) { hud::QuickSlotMoves(kit).MoveQuickSlot(slot, -1); };
}

void QuickSlots::FillPicker() {
  using Tab = hud::QuickSlotPicker::Tab;
  picker_.Entries = [this](Tab tab) {
    return tab == Tab::Actions  ? services_.Actions.Entries()
           : tab == Tab::Skills ? Skills()
                                : Items();
  };
  picker_.Fits = [this](int slot, std::uint8_t kind, std::uint32_t data) {
    return CheckQuickSlotKind(slot, kind, data);
  };
  picker_.Pick = [this](int slot, std::uint8_t kind, std::uint32_t data) {
    PutIntoQuickSlot(slot, kind, data);
  };
}

// Brings together what he has learned and what Bag::Skills() adds. With 5 and 7 learned and 7 and
// 9 added the ids are 5, 7, 9: an added one that he has already isn't listed twice. Ids without a
// row and passive skills are left out.
std::vector<hud::GridEntry> QuickSlots::Skills() const {
  std::vector<hud::GridEntry> entries;
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  const gamedata::ReferenceData& data = services_.Data.Data();
  if (!own) return entries;
  std::vector<std::uint32_t> known = own->Skills;
  for (const std::uint32_t id : services_.Things.Skills())
    if (std::ranges::find(known, id) == known.end()) known.push_back(id);
  for (const std::uint32_t id : known) {
    const gamedata::SkillRow* skill = data.SkillById(id);
    if (!skill || skill->Passive) continue;
    entries.push_back({.Kind = NumberOf(QuickSlotKind::Skill),
                       .Id = id,
                       .Name = std::string(services_.Data.LookUpText(skill->NameKey)),
                       .Picture = std::string(skill->IconPath)});
  }
  return entries;
}

std::vector<hud::GridEntry> QuickSlots::Items() const {
  std::vector<hud::GridEntry> entries;
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  if (!own) return entries;
  for (const net::InventoryItem& item : own->Inventory)
    if (item.Slot >= net::FirstBagSlot)
      entries.push_back({.Kind = NumberOf(QuickSlotKind::BagItem),
                         .Id = static_cast<std::uint32_t>(item.Slot - net::FirstBagSlot),
                         .Name = ItemName(services_.Data, item),
                         .Item = hud::SlotItemOf(services_.Data, item)});
  std::ranges::sort(entries, {}, &hud::GridEntry::Id);
  return entries;
}

void QuickSlots::Changed() {
  stale_ = true;
  saved_.Changed();
}

// 0: that is the level at which he has the skill, or he doesn't have it at all.
std::uint32_t QuickSlots::LevelInstead(const net::OwnCharacterState& own, std::uint32_t id) const {
  const gamedata::ReferenceData& data = services_.Data.Data();
  const gamedata::SkillRow* skill = data.SkillById(id);
  // A skill that he has under this very id needs no change, and for an id without a row there is
  // no group to look for.
  if (!skill || std::ranges::find(own.Skills, id) != own.Skills.end()) return 0;
  // The levels of a skill are rows with ids of their own that share a Group. If the slot holds 101
  // and he now has 102 of the same group, 102 is the answer.
  const auto known = std::ranges::find_if(own.Skills, [&](std::uint32_t other) {
    const gamedata::SkillRow* row = data.SkillById(other);
    return row && row->Group == skill->Group;
  });
  return known == own.Skills.end() ? 0 : *known;
}

// Goes by the group and not by the id, since a slot may still hold another level than the one that
// is handed in. There has to be an own character, as Changeable() is used without a test.
void QuickSlots::ForgetSkill(const gamedata::SkillRow& skill) {
  const bool changed =
      std::erase_if(services_.Own.Changeable()->QuickSlots, [&](const net::QuickSlotRecord& slot) {
        const gamedata::SkillRow* row = slot.Kind == NumberOf(QuickSlotKind::Skill)
                                            ? services_.Data.Data().SkillById(slot.Value)
                                            : nullptr;
        return row && row->Group == skill.Group;
      }) > 0;
  if (changed) Changed();
}

// Whatever has changed the level, also an answer that never came because the line was cut.
void QuickSlots::FollowLevels(net::OwnCharacterState& own) {
  bool changed = false;
  for (net::QuickSlotRecord& record : own.QuickSlots) {
    if (record.Kind != NumberOf(QuickSlotKind::Skill)) continue;
    const std::uint32_t known = LevelInstead(own, record.Value);
    if (known == 0) continue;
    record.Value = known;
    changed = true;
  }
  // Not the Changed() of this class: that would set stale_ again just after Tick() has cleared it,
  // for a bar that is redrawn right after this anyway.
  if (changed) saved_.Changed();
}

// Each slot shows what lies there now.
void QuickSlots::Check() const {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  // As long as stale_ is set the bar may lag behind the records, so they are compared only after a
  // Tick().
  if (!own || stale_) return;
  for (int slot = 0; slot < net::QuickSlotCount; ++slot) {
    const hud::QuickSlotEntry& shown = services_.Kit.Quick->EntryAt(slot);
    const net::QuickSlotRecord record = net::RecordOf(own->QuickSlots, slot);
    const net::InventoryItem* item = shown ? net::ThingOf(*own, record) : nullptr;
    if (record.Kind == NumberOf(QuickSlotKind::Skill) && LevelInstead(*own, record.Value) != 0)
      throw std::logic_error(fmt::format(
          "Quick slot {} holds skill {} at a level that he has no longer", slot, record.Value));
    // An empty entry passes, whatever the record holds. A filled one has to match it in kind and
    // value, and a thing also in RefId and count. If the bar shows 12 of a draught and the bag
    // holds 11, some change has failed to set stale_.
    const bool isIt = !shown || (NumberOf(shown.Kind) == record.Kind && shown.Id == record.Value);
    if (!isIt || (item && (item->RefId != shown.Item.RefId || item->Count != shown.Item.Count)))
      throw std::logic_error(fmt::format("Quick slot {} shows {} of {}, and holds {} of {}", slot,
                                         shown.Item.Count, shown.Item.RefId, item ? item->Count : 0,
                                         item ? item->RefId : 0));
  }
}

void QuickSlots::Tick(double now) {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  if (!own) return;
  // The mark is cleared before the work, and the levels are put right before Refresh() reads them,
  // so that bar and records agree when Check() compares them. The picker is told too, as its lists
  // come from the same skills and the same bag.
  if (std::exchange(stale_, false)) {
    FollowLevels(*services_.Own.Changeable());
    services_.Kit.Quick->Refresh(*own);
    picker_.Changed();
  }
  // Stands outside the condition, because the wait for a save is measured by these calls, whether
  // the bar was stale or not.
  saved_.Tick(now);
}

// The kit, the picker and PutIntoQuickSlot() share this answer, so what is offered as fitting is
// also accepted. If kind and data name no thing, both type numbers stay 0 and RowTakes() has just
// the row and the kind to go by.
bool QuickSlots::CheckQuickSlotKind(int slot, std::uint8_t kind, std::uint32_t data) const {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  const gamedata::ReferenceData& tables = services_.Data.Data();
  int typeId1 = 0, typeId2 = 0;
  const net::InventoryItem* item = own ? net::ThingOf(*own, {0, kind, data}) : nullptr;
  if (const gamedata::ObjectRow* row = item ? tables.ObjectById(item->RefId) : nullptr) {
    typeId1 = row->TypeId1;
    typeId2 = row->TypeId2;
  }
  return net::RowTakes(net::RowOfSlot(slot), static_cast<QuickSlotKind>(kind), typeId1, typeId2);
}

void QuickSlots::PutIntoQuickSlot(int slot, std::uint8_t kind, std::uint32_t data) {
  net::OwnCharacterState* own = services_.Own.Changeable();
  // The range is tested before RowOfSlot() picks a name from Rows and before the slot is narrowed
  // to a byte, where -1 would become 255.
  if (!own || slot < 0 || slot >= net::QuickSlotCount) return;
  if (!CheckQuickSlotKind(slot, kind, data)) {
    // Indexed by the value of RowOfSlot(), so the order has to be that of the rows there.
    constexpr std::string_view Rows[] = {"extra", "draught", "skill"};
    return engine::LogGame(fmt::format("Quick slot {} ({} row) refused kind 0x{:02X} data {}", slot,
                                       Rows[static_cast<std::size_t>(net::RowOfSlot(slot))],
                                       static_cast<unsigned>(kind), data));
  }
  net::SetRecord(own->QuickSlots, {static_cast<std::uint8_t>(slot), kind, data});
  Changed();
  // Shows the new content at once instead of at the next tick. stale_ stays set, so Tick() still
  // tells the picker.
  services_.Kit.Quick->Refresh(*own);
}

void QuickSlots::UseQuickSlot(int slot) {
  // A copy, because what the press sets off may redraw the bar while the entry is still in use.
  const hud::QuickSlotEntry entry = services_.Kit.Quick->EntryAt(slot);
  switch (entry.Kind) {
    case QuickSlotKind::Action:
      services_.Kit.Quick->LastPressed = slot;
      return services_.Actions.Run(entry.Id);
    case QuickSlotKind::Skill: {
      const gamedata::SkillRow* skill = services_.Data.Data().SkillById(entry.SkillId);
      if (skill) UseSkillFromSlot(*skill, slot);
      return;
    }
    case QuickSlotKind::BagItem:
    case QuickSlotKind::WornItem:
      return UseThing(entry);
    default:
      return;
  }
}

const net::InventoryItem* QuickSlots::ItemOf(const hud::QuickSlotEntry& entry) const {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  return own ? net::ThingOf(*own, {0, NumberOf(entry.Kind), entry.Id}) : nullptr;
}

void QuickSlots::UseThing(const hud::QuickSlotEntry& entry) {
  const net::InventoryItem* item = ItemOf(entry);
  const gamedata::ObjectRow* row = item ? services_.Data.Data().ObjectById(item->RefId) : nullptr;
  if (!row) return;
  const net::OwnCharacterState& own = *services_.Own.OwnCharacter();
  if (rules::IsLaidOut(own, item->Slot)) {  // he means one of its kind
    // The other one has the same RefId, so row stays right for it. If none is at hand, the thing
    // that is laid out goes on itself.
    const auto other = std::ranges::find_if(own.Inventory, [&](const net::InventoryItem& one) {
      return one.RefId == item->RefId && rules::IsAtHand(own, one);
    });
    if (other != own.Inventory.end()) item = &*other;
  }
  // What happens to it may move it.
  const net::InventoryItem thing = *item;
  // Worn things, and those whose item row has a Slot of 0 or more, go to the Bag; the rest go to
  // ItemUse. AsItem() may be null and is tested before its Slot is read, so a row without item
  // data counts among the rest.
  if (thing.Slot < net::FirstBagSlot || (row->AsItem() && row->AsItem()->Slot >= 0))
    services_.Things.RouteItemToOpenWindow(thing);
  else
    services_.Use.UseItem(thing);
}

}  // namespace features
