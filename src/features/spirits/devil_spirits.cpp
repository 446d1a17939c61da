/*
 * Keeps the skills granted by a worn spirit in step with the time it has left. Once a second Tick
 * compares them with those of the last look, clears quick slots when none remain and logs spirits
 * that have run out. The constructor hooks into item use, so that a renewing item can ask for its
 * spirit, and fills the button that OnHud passes on. The server's result arrives through the
 * subscription made in OnSession and writes the new time into the own character's state, where the
 * next look finds it.
 */
#include "features/spirits/devil_spirits.h"

#include <algorithm>
#include <fmt/format.h>
#include <iterator>
#include <utility>

#include "engine/log/app_log.h"
#include "features/items/item_info.h"
#include "features/items/item_use.h"
#include "features/messages/game_messages.h"
#include "features/own/own_character.h"
#include "features/own/server_time.h"
#include "features/slots/quick_slots.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/skill_row.h"
#include "hud/game_hud.h"
#include "hud/windows/inventory/inventory_window.h"
#include "net/records/bag_rules.h"
#include "net/records/buffs.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"
#include "rules/influences.h"

namespace features {

DevilSpirits::DevilSpirits(const Basics& basics, const ServerTime& time, QuickSlots& slots,
                           ItemUse& use)
    : basics_(basics), time_(time), slots_(slots), use_(use), button_(basics.Kit) {
  use.Askers.push_back([this](const Item& item, const gamedata::ObjectRow& row) {
    return AskWhichToRenew(item, row);
  });
  button_.WornDevilSpirit = [this] { return WornDevilSpiritItem(); };
  button_.SecondsLeft = [this] {
    const Item* worn = WornDevilSpiritItem();
    return worn ? time_.SecondsLeft(*worn) : 0;
  };
  // Gives the first granted skill that the tables know, or 0 when no spirit is worn, its time is
  // over or none of its skills is known.
  button_.Skill = [this]() -> std::uint32_t {
    const Item* worn = WornDevilSpiritItem();
    if (worn)
      for (const std::uint32_t id : SpiritSkills(*worn))
        if (basics_.Data.Data().SkillById(id)) return id;
    return 0;
  };
  button_.UseSkill = [this](std::uint32_t id) {
    if (const auto* skill = basics_.Data.Data().SkillById(id)) slots_.UseSkillFromSlot(*skill, -1);
  };
}

void DevilSpirits::OnHud(hud::GameHud& hud) {
  hud.Spirit = button_;
  hud.Inventory->UseSkill = button_.UseSkill;
}

void DevilSpirits::OnSession(net::GameSession& session) {
  heard_.clear();
  heard_.push_back(session.On<net::SpiritResult>(
      [this](const net::SpiritResult& result) { AwakenDevilSpirit(result); }));
}

void DevilSpirits::OnOtherCharacter() {
  // Otherwise the first look at the next character would compare with the skills of the one
  // before, and could clear them from his quick slots.
  active_.clear();
  run_.clear();
}

bool DevilSpirits::IsSpirit(const Item& item) const {
  const gamedata::ObjectRow* row = basics_.Data.Data().ObjectById(item.RefId);
  return row && rules::IsSpirit(*row);
}

const net::InventoryItem* DevilSpirits::WornDevilSpiritItem() const {
  const net::OwnCharacterState* own = basics_.Own.OwnCharacter();
  if (!own) return nullptr;
  const auto worn =
      std::ranges::find_if(own->AvatarItems, [this](const Item& item) { return IsSpirit(item); });
  // This points into the character's own list, so it must not be kept across a change of
  // AvatarItems.
  return worn == own->AvatarItems.end() ? nullptr : &*worn;
}

std::vector<std::uint32_t> DevilSpirits::SpiritSkills(const Item& item) const {
  // An item that is no spirit and a spirit without time both give an empty list, so callers need
  // no check of their own.
  if (!IsSpirit(item) || time_.SecondsLeft(item) <= 0) return {};
  return rules::SkillsOfSpirit(basics_.Data.Data(), item);
}

void DevilSpirits::Tick(double now) {
  if (now < next_) return;
  // Counted from now and not from the old next_, so a pause of ten seconds is followed by one
  // look, not ten.
  next_ = now + 1;
  if (!basics_.Own.OwnCharacter()) return;
  const Item* worn = WornDevilSpiritItem();
  HandleDevilSpiritTimeOver();
  std::vector<std::uint32_t> active = worn ? SpiritSkills(*worn) : std::vector<std::uint32_t>();
  // TakeOffSlots reads active_, which still holds the skills of the last look, so it has to run
  // before active_ is replaced below. Changing to another spirit that grants skills clears nothing
  // here.
  if (active.empty()) TakeOffSlots();
  if (active != active_) slots_.HearSkills();
  active_ = std::move(active);
}

// He has learned some of them himself: those stay.
void DevilSpirits::TakeOffSlots() {
  // Tick has already made sure that there is an own character.
  const net::OwnCharacterState& own = *basics_.Own.OwnCharacter();
  for (const std::uint32_t skill : active_) {
    if (std::ranges::find(own.Skills, skill) != own.Skills.end()) continue;
    // The places are gathered first, so that the walk over QuickSlots is finished before a slot is
    // changed.
    std::vector<int> places;
    for (const net::QuickSlotRecord& slot : own.QuickSlots)
      if (slot.Kind == static_cast<std::uint8_t>(net::QuickSlotKind::Skill) && slot.Value == skill)
        places.push_back(slot.Slot);
    for (const int place : places) slots_.PutIntoQuickSlot(place, 0, 0);
  }
}

// No table says how one looks whose time is over, so its wearer keeps his looks.
void DevilSpirits::HandleDevilSpiritTimeOver() {
  // Takes the end times of the last look and leaves run_ empty to be filled again. A spirit whose
  // end of 500 was in the old list is logged at the first look that finds no time left, and is not
  // put back, so later looks stay silent. One that was already over at the first look is not
  // logged.
  const std::vector<std::int64_t> before = std::exchange(run_, {});
  for (const Item& spirit : AllSpirits()) {
    if (time_.SecondsLeft(spirit) > 0)
      run_.push_back(spirit.EndTime);
    else if (std::ranges::find(before, spirit.EndTime) != before.end())
      engine::AppendLogLine(
          fmt::format("Devil spirit time over in slot {} (no state 3 row)", spirit.Slot));
  }
}

std::vector<net::InventoryItem> DevilSpirits::AllSpirits() const {
  std::vector<Item> all;
  if (const Item* worn = WornDevilSpiritItem()) all.push_back(*worn);
  if (const net::OwnCharacterState* own = basics_.Own.OwnCharacter())
    std::ranges::copy_if(own->Inventory, std::back_inserter(all),
                         [this](const Item& item) { return IsSpirit(item); });
  return all;
}

bool DevilSpirits::AskWhichToRenew(const Item& thread, const gamedata::ObjectRow& row) {
  // False is given only for an item that renews no spirit. With no spirit to renew the answer is
  // still true, after a line in the system log.
  if (!rules::RenewsSpirit(row)) return false;
  const std::vector<Item> all = AllSpirits();
  // Holds its own copy of the thread, since the question may be answered after this method has
  // returned.
  const auto renew = [this, thread](const Item& spirit) {
    use_.Request(thread, {.ItemSlot = spirit.Slot});
  };
  if (all.empty()) {
    basics_.Kit.AddSystemLogLine(basics_.Messages.TextOf("TVM_SPIRIT_NONE"), 0);
  } else if (all.size() == 1) {
    renew(all.front());
  } else {
    std::vector<hud::GameMessageBox::Choice> choices;
    for (const Item& spirit : all) {
      const std::string time = hud::ShortRemainingTime(time_.SecondsLeft(spirit));
      const std::string name = ItemName(basics_.Data, spirit);
      // Choices are added in the order of `all`, so the index that comes back picks the right
      // spirit from the copy kept in the callback.
      choices.push_back(
          {spirit.Slot < net::FirstBagSlot
               ? fmt::format("{}, {}: {}", name, basics_.Kit.Skin().Word("Worn"), time)
               : fmt::format("{}: {}", name, time)});
    }
    basics_.Kit.Questions.AskChoice(
        basics_.Messages.TextOf("TVM_SPIRIT_WHICH"), std::move(choices),
        [all, renew](int choice) { renew(all[static_cast<std::size_t>(choice)]); });
  }
  return true;
}

// The slot is one of the bag, unless none lies there: then the worn one is meant.
void DevilSpirits::AwakenDevilSpirit(const net::SpiritResult& result) {
  using What = net::SpiritResult::What;
  if (!result.Success || !basics_.Own.OwnCharacter() ||
      (result.Kind != What::Awake && result.Kind != What::Renewed))
    return;
  net::OwnCharacterState& own = basics_.Own.Session().ChangeOwn({net::OwnPart::Bag});
  Item* spirit = net::ItemIn(own.Inventory, result.Slot);
  if (!spirit || !IsSpirit(*spirit)) spirit = net::ItemIn(own.AvatarItems, rules::SpiritSlot);
  // The avatar slot may hold something else, and its time must not be overwritten.
  if (spirit && !IsSpirit(*spirit)) spirit = nullptr;
  if (spirit) {
    // A RentKind of 0 becomes 1, and a higher one stays as it is.
    spirit->RentKind = std::max(spirit->RentKind, 1u);
    // The row can't be null here: IsSpirit has just found it by the same RefId.
    spirit->RemainingSeconds = rules::SpiritSeconds(*basics_.Data.Data().ObjectById(spirit->RefId));
    // The end lies on the server's clock: 3600 seconds given at 1000 end at 4600.
    spirit->EndTime = static_cast<std::int64_t>(time_.Now()) + spirit->RemainingSeconds;
  }
  engine::AppendLogLine(
      fmt::format("Devil spirit awakened in slot {}: {}", result.Slot,
                  spirit ? fmt::format("{} s", spirit->RemainingSeconds) : std::string("no item")));
  basics_.Kit.AddSystemLogLine(
      basics_.Kit.Skin().TextOr("UIIT_MSG_NASRUN_AWAKE_RENEW", "The spirit is awake."), 0);
}

}  // namespace features
