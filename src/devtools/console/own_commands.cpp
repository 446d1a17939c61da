/*
 * Lists what the own character carries and knows, fills quick slots and uses items, reading the
 * character's state from the stage at each command. ResolveMacroSkill and FindBagItemByText turn
 * typed text into a skill or an item, for the verbs here and for the macro settings. OnSession has
 * to be called for a session before "useitem" can follow it: it counts use and move requests that
 * went out and takes answers off again, and "useitem" replies once both counts are back at zero.
 */
#include "devtools/console/own_commands.h"

#include <algorithm>
#include <fmt/format.h>
#include <span>

#include "devtools/console/descriptions.h"
#include "devtools/console/dev_console.h"
#include "devtools/console/state_commands.h"
#include "devtools/staging/stage.h"
#include "engine/core/clock.h"
#include "engine/platform/numbers.h"
#include "features/items/bag.h"
#include "features/slots/quick_slots.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/store/wanted.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/skill_row.h"
#include "gamedata/tables/skill_table.h"
#include "net/records/bag_rules.h"
#include "net/records/item_moves.h"
#include "net/records/item_use.h"
#include "rules/basic_attack.h"
#include "rules/skill_use.h"

namespace devtools {

using net::InventoryItem;
using net::OwnCharacterState;

OwnCommands::OwnCommands(DevConsole& console, StateCommands& state, Stage& stage)
    : console_(console), stage_(stage) {
  // Wraps a member function as a console handler; this is kept in it, so the object must outlive
  // the verbs.
  const auto add = [&](const char* verb, void (OwnCommands::*run)(const DevCommandLine&)) {
    console.Add(verb, [this, run](const DevCommandLine& command) { (this->*run)(command); });
  };
  add("inv", &OwnCommands::DevCommandInventory);
  add("skills", &OwnCommands::DevCommandSkills);
  add("skillbar", &OwnCommands::DevCommandSkillbar);
  add("useitem", &OwnCommands::DevCommandUseItem);
  state.AddLine(StateCommands::Line::Character, [this] { return DescribeOwn(); });
}

void OwnCommands::OnSession(net::GameSession& session) {
  // Drops the subscriptions of the session before and counts from zero, so requests left open
  // there can't hold up a later "useitem".
  heard_.clear();
  uses_ = moves_ = 0;
  const net::OpcodeTable& table = net::OpcodeTable::Game();
  // The two opcodes are read once from empty messages built by the table, then compared with each
  // request that is sent.
  heard_.push_back(session.On<net::RequestSent>(
      [this, use = table.Build(net::UseItem{}).Opcode(),
       move = table.Build(net::ItemMove{}).Opcode()](const net::RequestSent& sent) {
        uses_ += sent.Opcode == use;
        moves_ += sent.Opcode == move;
      }));
  // Stops at zero, because an answer nobody here waits for would otherwise make it -1 and hide one
  // open move in the sum.
  heard_.push_back(
      session.On<net::ItemUsed>([this](const auto&) { uses_ = std::max(0, uses_ - 1); }));
  // A move that wasn't done counts as an answer whatever its kind; one that was done counts only
  // if its kind is among those that can be requested.
  heard_.push_back(session.On<net::ItemMoved>([this](const net::ItemMoved& moved) {
    using net::moves::Body;
    // What is gained or used up comes unasked.
    const bool asked = !moved.Result.Done() ||
                       net::FindBody(std::span<const Body>(net::moves::Requests), moved.Kind);
    if (asked) moves_ = std::max(0, moves_ - 1);
  }));
}

std::string OwnCommands::DescribeOwn() const {
  const OwnCharacterState& own = stage_.Own();
  return fmt::format("{} level {} hp {}/{} mp {}/{} exp {} sp {} gold {} bag free {}", own.Name,
                     own.Level, own.Hp, own.MaxHp, own.Mp, own.MaxMp, own.Exp, own.SkillPoints,
                     own.Gold, net::CountFreeBagSlots(own));
}

void OwnCommands::DevCommandInventory(const DevCommandLine& command) {
  const OwnCharacterState& own = stage_.Own();
  // A copy is sorted, so the order of the character's own list stays as it is.
  std::vector<InventoryItem> items = own.Inventory;
  std::ranges::stable_sort(items, {}, &InventoryItem::Slot);
  std::vector<std::string> lines;
  for (const InventoryItem& item : items)
    lines.push_back(fmt::format(
        "slot {}{}: {} {} \"{}\" x{}{}", item.Slot, item.Slot < net::FirstBagSlot ? " worn" : "",
        item.RefId, CodeOf(stage_, item.RefId, "?"), DisplayName(stage_, item.RefId), item.Count,
        item.PlusLevel ? fmt::format(" +{}", item.PlusLevel) : ""));
  console_.LogDevCommandLines(lines);
  // The number of items includes worn ones, while the bag's size has the worn slots taken off. A
  // BagSize of 0 gives "of 0", not a negative number.
  console_.ReplyDevCommand(
      command,
      fmt::format("ok {} items, {} free of {}, gold {}", items.size(), net::CountFreeBagSlots(own),
                  std::max(0, own.BagSize - net::FirstBagSlot), own.Gold));
}

void OwnCommands::DevCommandSkills(const DevCommandLine& command) {
  const OwnCharacterState& own = stage_.Own();
  const gamedata::ReferenceData& data = stage_.Data();
  std::vector<std::string> lines;
  const InventoryItem* weapon = net::ItemIn(own.Inventory, net::WeaponSlot);
  const gamedata::ObjectRow* row = weapon ? data.ObjectById(weapon->RefId) : nullptr;
  // An empty hand, or a weapon without an item row, counts as kind 0.
  const int kind = row && row->AsItem() ? row->AsItem()->WeaponKind : 0;
  if (const gamedata::SkillRow* basic = rules::BasicAttack(data, kind))
    lines.push_back(fmt::format("base attack {} {}", basic->Id, basic->CodeName));
  // Skills without a row are passed over here but still counted in the reply, so it can name more
  // skills than were listed.
  for (const std::uint32_t id : own.Skills)
    if (const gamedata::SkillRow* skill = data.SkillById(id))
      lines.push_back(
          fmt::format("{} {} \"{}\"{}", id, skill->CodeName,
                      stage_.Get<gamedata::GameDataContext>().LookUpText(skill->NameKey),
                      skill->Passive ? " passive" : ""));
  console_.LogDevCommandLines(lines);
  // The same condition under which MayUse lets every skill through.
  const bool any = own.Skills.empty() && !stage_.Session().IsOnline();
  console_.ReplyDevCommand(
      command, fmt::format("ok {} skills{}", own.Skills.size(),
                           any ? " (offline without a list: any skill row is taken)" : ""));
}

// Allows a learned skill, the basic attack of the weapon now worn, or, offline with an empty list,
// anything.
bool OwnCommands::MayUse(std::uint32_t skill) const {
  const std::vector<std::uint32_t>& learned = stage_.Own().Skills;
  const gamedata::SkillRow* stroke =
      rules::BasicAttack(stage_.Data(), rules::WornWeaponKind(stage_.Own(), stage_.Data()));
  return std::ranges::find(learned, skill) != learned.end() || (stroke && stroke->Id == skill) ||
         (learned.empty() && !stage_.Session().IsOnline());
}

std::uint32_t OwnCommands::ResolveMacroSkill(std::string_view text) const {
  const gamedata::Wanted wanted(stage_.Get<gamedata::GameDataContext>(), text);
  const auto& rows = stage_.Data().Skills->All();
  // Takes the first row that both fits the text and may be used. If several rows fit, an unlearned
  // one ahead of the learned one is passed over.
  const auto found = std::ranges::find_if(
      rows, [&](const gamedata::SkillRow& row) { return wanted.Is(row) && MayUse(row.Id); });
  return found == rows.end() ? 0 : found->Id;
}

// The pointer leads into the character's own inventory, so it holds only until that list changes;
// copy the item to keep it longer.
const InventoryItem* OwnCommands::FindBagItemByText(std::string_view text) const {
  const gamedata::Wanted wanted(stage_.Get<gamedata::GameDataContext>(), text);
  const std::vector<InventoryItem>& items = stage_.Own().Inventory;
  const auto found = std::ranges::find_if(items, [&](const InventoryItem& item) {
    const gamedata::ObjectRow* row = stage_.Data().ObjectById(item.RefId);
    // Worn items are left out. An item without a row can still be found by its number.
    return item.Slot >= net::FirstBagSlot && (row ? wanted.Is(*row) : wanted.Number == item.RefId);
  });
  return found == items.end() ? nullptr : &*found;
}

void OwnCommands::DevCommandSkillbar(const DevCommandLine& command) {
  constexpr auto Skill = static_cast<std::uint8_t>(net::QuickSlotKind::Skill);
  const auto slot = engine::ParseInteger<int>(command.Arg(0).value_or(""));
  if (command.Args.size() < 2 || !slot || *slot < 0 || *slot >= net::QuickSlotCount)
    return console_.ReplyDevCommand(
        command, fmt::format("fail: skillbar <slot 0..{}> <skill>", net::QuickSlotCount - 1));
  const std::string text = command.Rest(1);
  const std::uint32_t skill = ResolveMacroSkill(text);
  if (skill == 0) return console_.ReplyDevCommand(command, "fail: no learned skill " + text);
  stage_.Get<features::QuickSlots>().PutIntoQuickSlot(*slot, Skill, skill);
  // Reads the slot back, as the reply depends on what is really there and not on the call having
  // been made.
  const net::QuickSlotRecord there = net::RecordOf(stage_.Own().QuickSlots, *slot);
  const bool taken = there.Kind == Skill && there.Value == skill;
  console_.ReplyDevCommand(
      command,
      taken ? fmt::format("ok slot {} = {} {}", *slot, skill,
                          stage_.Data().SkillById(skill)->CodeName)
            : fmt::format("fail: slot {} did not take it (that row takes other kinds, see the log)",
                          *slot));
}

void OwnCommands::DevCommandUseItem(const DevCommandLine& command) {
  constexpr double ShortestWait = 1, LongestWait = 10;
  const std::string text = command.Rest(0);
  // A plain number is a slot, not an item id: "useitem 14" takes what lies in slot 14. That way
  // worn slots can be reached too, which the search by text skips.
  const auto slot = engine::ParseInteger<int>(text);
  const InventoryItem* item =
      slot ? net::ItemIn(stage_.Own().Inventory, *slot) : FindBagItemByText(text);
  if (!item) return console_.ReplyDevCommand(command, "fail: no item " + text);
  // Copied before it is used, since using it may change the inventory that item points into.
  const InventoryItem used = *item;
  const std::string name = DisplayName(stage_, used.RefId);
  stage_.Get<features::Bag>().RouteItemToOpenWindow(used);
  // Looks at the slot again when the reply is made, so it tells what is left there; the name was
  // taken beforehand, as the item may be gone by then.
  const auto tell = [this, name, at = used.Slot] {
    const InventoryItem* now = net::ItemIn(stage_.Own().Inventory, at);
    return fmt::format(
        "ok used \"{}\" slot {}, now {}", name, at,
        now ? fmt::format("x{} {}", now->Count, DisplayName(stage_, now->RefId)) : "empty");
  };
  // Zero open requests mean nothing in the first second, when one may not have gone out yet. After
  // that the sum is zero only if both counts are, as neither goes below zero.
  const auto settled = [this, time = engine::Stopwatch()] {
    return time.Seconds() >= ShortestWait && uses_ + moves_ == 0;
  };
  // Clears the counts after ten seconds without an answer, or the lost request would make the next
  // "useitem" wait in vain as well.
  const auto giveUp = [this] {
    uses_ = moves_ = 0;
    return "fail: the server hasn't answered";
  };
  stage_.App().Start(console_.ReplyDevCommandWhen(command, LongestWait, settled, tell, giveUp));
}

}  // namespace devtools
