/*
 * Fills quick slots and weapon sets, shows their pickers, waits and drags, and adds switches for
 * the clock. The slots are changed in the character's own state, and the bar shows a direct change
 * after a Refresh. SlotsAsNow and SetsAsNow copy what is there when they are called, so they have
 * to come before the first change. What a switch gives as text is parsed here, and pieces that
 * can't be read are passed over. Things that need time between steps are routines.
 */
#include "devtools/staging/quick_slot_staging.h"

#include <algorithm>
#include <fmt/format.h>
#include <optional>
#include <vector>

#include "devtools/staging/own_things_staging.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/routine.h"
#include "engine/log/app_log.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "engine/preferences/preferences.h"
#include "features/slots/quick_slots.h"
#include "gamedata/store/game_data_context.h"
#include "hud/game_hud.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "hud/panels/weapon_sets/weapon_sets_panel.h"
#include "hud/windows/picker/quick_slot_picker.h"
#include "hud/windows/weapon_sets/weapon_set_box.h"
#include "net/records/bag_rules.h"
#include "net/records/own_character.h"
#include "net/session/own_changed.h"
#include "world/player/player_controller.h"

namespace devtools {

namespace {

// StageSlots and StageWaits both begin here, so the first wait falls to the first skill, the
// second to the second, as long as no piece is skipped.
constexpr int FirstSkill = 4;              // of the bar's places
constexpr int Draughts = 1, PageSlot = 5;  // the first slot of each row
constexpr double BeforePress = 3, BetweenPickers = 6;

// They are the client's own: whoever answers only keeps them.
std::vector<net::QuickSlotRecord>& SlotsOf(const Stage& stage) {
  // A reference into the live state, so what is written through it is what stage.Own() shows next.
  return stage.Session().ChangeOwn({}).QuickSlots;
}

TakeBack SlotsAsNow(const Stage& stage) {
  // The copy is made now and not when it is taken back. The slots are restored in any case, but
  // the bar is refreshed only while he is in the world.
  return [&stage, before = stage.Own().QuickSlots] {
    SlotsOf(stage) = before;
    if (stage.InWorld()) stage.Hud().Quick->Refresh(stage.Own());
  };
}

engine::Routine ShowRows(const Stage& stage) {
  // The take-back returned here is let go, because the scene took its own copy of the slots before
  // this routine began.
  StageSlotRows(stage);
  stage.Hud().Picker->ShowFor(Draughts);
  co_await engine::Seconds(BetweenPickers);
  stage.Hud().Picker->ShowFor(PageSlot);
}

// As if he had just been made: his slots are filled as at his first login, each time anew.
engine::Routine FillStarterBar(const Stage& stage, Words words) {
  const std::string name = words.Value().empty() ? "StarterTest" : words.Value();
  // The key ends with the same name that the character is given below.
  const std::string key = "tornvale.starterbar." + name;
  engine::Preferences& stored = stage.App().OwnEngine().Stored();
  const bool begun = words.Has("-fakenewcharbar");
  stage.Change([&](net::OwnCharacterState& own) {
    own.Name = name;
    own.Level = 1;
    own.QuickSlots.clear();
    // With "-fakenewcharbar" the bar isn't empty at the start: slot 1 already holds the first
    // place of the bag.
    if (begun)
      own.QuickSlots.push_back({1, static_cast<std::uint8_t>(net::QuickSlotKind::BagItem), 0});
  });
  // Deleted before the bar is filled, so that nothing kept by an earlier run counts, and again at
  // the end, so that this run leaves nothing behind.
  stored.Delete(key);
  co_await engine::Seconds(BeforePress);
  stage.Get<features::QuickSlots>().SetStarterBar(stage.Session().ChangeOwn({}));
  const net::OwnCharacterState& own = stage.Own();
  std::string slots;
  for (const net::QuickSlotRecord& slot : own.QuickSlots)
    slots += fmt::format(" {}:0x{:02X}:{}", slot.Slot, static_cast<int>(slot.Kind), slot.Value);
  engine::LogGame(fmt::format("STARTERBAR fake {} hotkeys:{}", own.Name, slots));
  stored.Delete(key);
}

}  // namespace

TakeBack StageSlots(const Stage& stage, const std::string& skills) {
  TakeBack before = SlotsAsNow(stage);
  hud::QuickSlotBar& bar = *stage.Hud().Quick;
  int place = FirstSkill;
  for (const std::string_view text : engine::Split(skills, ',')) {
    const auto id = engine::ParseInteger<std::uint32_t>(text);
    // A piece that isn't a number uses up no place: with "11,x,12", 11 goes to place 4 and 12 to
    // place 5. Once the bar's places are used up, the remaining pieces are dropped.
    if (!id || place >= hud::QuickSlotBar::Places) continue;
    net::SetRecord(SlotsOf(stage), {static_cast<std::uint8_t>(bar.SlotAt(place++)),
                                    static_cast<std::uint8_t>(net::QuickSlotKind::Skill), *id});
  }
  bar.Refresh(stage.Own());
  return before;
}

void StageWaits(const Stage& stage, const std::string& seconds) {
  hud::QuickSlotBar& bar = *stage.Hud().Quick;
  int place = FirstSkill;
  for (const std::string_view text : engine::Split(seconds, ','))
    if (const auto wait = engine::ParseNumber(text))
      bar.StartSkillWait(bar.EntryAt(bar.SlotAt(place++)).SkillId, *wait);
}

TakeBack StageSlotRows(const Stage& stage) {
  TakeBack before = SlotsAsNow(stage);
  hud::GameHud& hud = stage.Hud();
  const net::OwnCharacterState& own = stage.Own();
  constexpr auto Skill = static_cast<std::uint8_t>(net::QuickSlotKind::Skill),
                 Thing = static_cast<std::uint8_t>(net::QuickSlotKind::BagItem);
  // The skill goes in first and gives way to a thing only if one is found that fits slot 1;
  // otherwise it stays.
  if (!own.Skills.empty()) hud.SetSlot(Draughts, Skill, own.Skills.front());
  std::optional<std::uint32_t> fits;
  // Runs over a copy, because SetSlot may change the character's state while the loop goes on.
  for (const net::InventoryItem& item : std::vector(own.Inventory)) {
    if (item.Slot < net::FirstBagSlot) continue;
    // Slot records count from the start of the bag, so a thing in FirstBagSlot + 2 is kept as 2.
    // The test above keeps the difference from going below zero.
    const auto place = static_cast<std::uint32_t>(item.Slot - net::FirstBagSlot);
    hud.SetSlot(PageSlot, Thing, place);
    // Only the first thing that fits is remembered, while every thing of the bag is set into slot
    // 5 in turn.
    if (!fits && hud.SlotFits(Draughts, Thing, place)) fits = place;
  }
  if (fits) hud.SetSlot(Draughts, Thing, *fits);
  engine::LogGame(fmt::format("-fakequickrows: slot 1 holds kind 0x{:02X}, slot 5 kind 0x{:02X}",
                              static_cast<int>(net::RecordOf(own.QuickSlots, Draughts).Kind),
                              static_cast<int>(net::RecordOf(own.QuickSlots, PageSlot).Kind)));
  return before;
}

// The store is copied whole, so one take-back serves for the things in the sets as well as for the
// set that is active.
TakeBack SetsAsNow(const Stage& stage) {
  return [&stage, before = stage.Hud().WeaponSets->Sets] { stage.Hud().WeaponSets->Sets = before; };
}

// "2:3632" is an item for the second set.
TakeBack StageSetItem(const Stage& stage, const std::string& text,
                      void (hud::WeaponSetStore::*put)(int, std::uint32_t)) {
  TakeBack before = SetsAsNow(stage);
  const auto parts = engine::Split(text, ':');
  if (parts.size() != 2) return before;
  const auto set = engine::ParseInteger<int>(parts[0]);
  const auto item = engine::ParseInteger<std::uint32_t>(parts[1]);
  // "2:3632" puts 3632 into index 1, as the store counts from 0. A set outside 1 to Count, or a
  // part that isn't a number, changes nothing, and the take-back is returned all the same. The
  // caller's put decides between weapon and shield.
  if (set && item && *set >= 1 && *set <= hud::WeaponSetStore::Count)
    (stage.Hud().WeaponSets->Sets.*put)(*set - 1, *item);
  return before;
}

// A thing of this kind is pulled over the active set; one that he doesn't have is made up.
TakeBack StageSetDrag(const Stage& stage, std::uint32_t refId) {
  const auto& things = stage.Own().Inventory;
  const auto found = std::ranges::find(things, refId, &net::InventoryItem::RefId);
  // Stands in for a thing he lacks, as a single one in the shield slot. If he has one of this
  // kind, it replaces this record whole, with its real slot and count.
  net::InventoryItem item;
  item.Slot = net::ShieldSlot;
  item.RefId = refId;
  item.Count = 1;
  if (found != things.end()) item = *found;
  hud::GameHud& hud = stage.Hud();
  // Active counts from 0 and the layout's names from 1, so the first set is looked up as "set1".
  const std::string set = fmt::format("set{}", hud.WeaponSets->Sets.Active() + 1);
  hud.Drag.Hang({.From = hud::DragSource::BagItem,
                 .Item = item,
                 .Slot = item.Slot,
                 .Icon = hud.Skin().Data().Textures().ItemIcon(refId)},
                hud.Layout.RectOf(set).Center());
  return [&stage] {
    if (stage.InWorld()) stage.Hud().Drag.Drop();
  };
}

namespace {

engine::Routine ShowSetDrag(const Stage& stage, std::uint32_t refId, bool drops) {
  constexpr double Short = 3, Long = 600;
  // The drag is held by this local, so it ends with the routine: after 3 seconds with
  // "-fakesetdrop", otherwise after 600 unless the routine ends sooner.
  const Staged drag(StageSetDrag(stage, refId));
  co_await engine::Seconds(drops ? Short : Long);
}

}  // namespace

void AddWeaponSetStaging(Stage& stage) {
  using enum app::SwitchMoment;
  stage.Scene("-fakeset", HudBuilt, [&stage](const Words& words) {
    TakeBack before = SetsAsNow(stage);
    // The switch counts sets from 1 and the store from 0: "-fakeset 2" selects 1. Without a
    // number, -1 is passed on.
    stage.Hud().WeaponSets->Sets.SelectSet(words.ValueOr(0) - 1);
    return before;
  });
  stage.Scene("-fakesetweapon", HudBuilt, [&stage](const Words& words) {
    return StageSetItem(stage, words.Value(), &hud::WeaponSetStore::SetWeapon);
  });
  stage.Scene("-fakesetshield", HudBuilt, [&stage](const Words& words) {
    return StageSetItem(stage, words.Value(), &hud::WeaponSetStore::SetShield);
  });
  stage.Scene("-fakesetbox", HudBuilt, [&stage](const Words& words) {
    stage.Hud().WeaponSetBox->OpenFor(words.ValueOr(1) - 1);
  });
  constexpr double Waits = 2;
  stage.Details({"-fakesetdrop"});
  stage.Scene(
      "-fakesetdrag", HudBuilt,
      [&stage](const Words& words) {
        return ShowSetDrag(stage, words.ValueOr(std::uint32_t{0}), words.Has("-fakesetdrop"));
      },
      Waits);
}

// How fast the game's time runs, and how many frames a second of it makes for a film.
void AddTimeSwitches(Stage& stage) {
  engine::Clocks& time = stage.App().OwnEngine().Time();
  // These are plain switches and no scenes, so nothing takes them back. Text that isn't a number
  // ends here, and each setter has only its range to check.
  const auto add = [&stage](std::string_view name, std::function<void(double)> set) {
    stage.App().Switches.Add({.Name = name,
                              .At = app::SwitchMoment::HudBuilt,
                              .Act = [set = std::move(set)](const std::string& value) {
                                if (const auto number = engine::ParseNumber(value)) set(*number);
                              }});
  };
  add("-timescale", [&time](double scale) {
    // 0 is let through; a negative scale is ignored and the old one stays.
    if (scale >= 0) time.SetScale(scale);
  });
  add("-captureframerate", [&time](double rate) {
    // The range is tested before the cast, because a double that doesn't fit into an int has no
    // defined result. Fractions are cut off: 29.97 becomes 29.
    if (rate >= 1 && rate <= 1000) time.SetCaptureRate(static_cast<int>(rate));
  });
}

void AddQuickSlotStaging(Stage& stage) {
  AddWeaponSetStaging(stage);
  AddTimeSwitches(stage);
  using enum app::SwitchMoment;
  stage.Scene("-fakepage", HudBuilt, [&stage](const Words& words) {
    hud::QuickSlotBar& bar = *stage.Hud().Quick;
    const int before = bar.Page();
    // Pages are counted from 1 in the switch: "-fakepage 2" sets 1. Without a number the sum comes
    // back to the page that is open, and nothing changes.
    bar.SetPage(words.ValueOr(before + 1) - 1);
    return [&bar, before] { bar.SetPage(before); };
  });
  stage.Details({"-fakenewcharbar"});
  stage.Scene("-fakenewchar", HudBuilt, [&stage](const Words& words) {
    // OwnAsNow stands first because the braces are worked from left to right: the state has to be
    // copied before the routine renames the character and empties his slots.
    return AllOf({OwnAsNow(stage), stage.Run(FillStarterBar(stage, words))});
  });
  stage.Scene("-fakeslots", HudBuilt,
              [&stage](const Words& words) { return StageSlots(stage, words.Value()); });
  stage.Scene("-fakecool", HudBuilt,
              [&stage](const Words& words) { StageWaits(stage, words.Value()); });
  stage.Scene(
      "-fakequickrows", HudBuilt,
      [&stage] {
        // The same order matters here: the copy of the slots comes before the routine that fills
        // them.
        return AllOf({SlotsAsNow(stage), stage.Run(ShowRows(stage))});
      },
      BeforePress);
  stage.Scene("-fakepicker", HudBuilt,
              [&stage](const Words& words) { stage.Hud().Picker->ShowFor(words.ValueOr(1)); });
  stage.Scene(
      "-pressslot", HudBuilt,
      [&stage](const Words& words) {
        // The number goes on as given, with no 1 taken off. -1 stands for no number, and nothing
        // below zero is pressed.
        if (const int slot = words.ValueOr(-1); slot >= 0) stage.Hud().SlotPressed(slot);
      },
      BeforePress);
}

}  // namespace devtools
