#include "devtools/staging/quick_slot_staging.h"

#include <algorithm>
#include <fmt/format.h>
#include <optional>
#include <vector>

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

constexpr int FirstSkill = 4;              // of the bar's places
constexpr int Draughts = 1, PageSlot = 5;  // the first slot of each row
constexpr double BeforePress = 3, BetweenPickers = 6;

// They are the client's own: whoever answers only keeps them.
std::vector<net::QuickSlotRecord>& SlotsOf(const Stage& stage) {
  return stage.Session().ChangeOwn({}).QuickSlots;
}

TakeBack SlotsAsNow(const Stage& stage) {
  return [&stage, before = stage.Own().QuickSlots] {
    SlotsOf(stage) = before;
    if (stage.InWorld()) stage.Hud().Quick->Refresh(stage.Own());
  };
}

engine::Routine ShowRows(const Stage& stage) {
  StageSlotRows(stage);
  stage.Hud().Picker->ShowFor(Draughts);
  co_await engine::Seconds(BetweenPickers);
  stage.Hud().Picker->ShowFor(PageSlot);
}

// As if he had just been made: his slots are filled as at his first login, each time anew.
engine::Routine FillStarterBar(const Stage& stage, std::string name) {
  const std::string key = "tornvale.starterbar." + name;
  engine::Preferences& stored = stage.App().OwnEngine().Stored();
  const bool begun = stage.App().Switches.HasSwitch("-fakenewcharbar");
  stage.Change([&](net::OwnCharacterState& own) {
    own.Name = name;
    own.Level = 1;
    own.QuickSlots.clear();
    if (begun)
      own.QuickSlots.push_back({1, static_cast<std::uint8_t>(net::QuickSlotKind::BagItem), 0});
  });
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
  if (!own.Skills.empty()) hud.SetSlot(Draughts, Skill, own.Skills.front());
  std::optional<std::uint32_t> fits;
  for (const net::InventoryItem& item : std::vector(own.Inventory)) {
    if (item.Slot < net::FirstBagSlot) continue;
    const auto place = static_cast<std::uint32_t>(item.Slot - net::FirstBagSlot);
    hud.SetSlot(PageSlot, Thing, place);
    if (!fits && hud.SlotFits(Draughts, Thing, place)) fits = place;
  }
  if (fits) hud.SetSlot(Draughts, Thing, *fits);
  engine::LogGame(fmt::format("-fakequickrows: slot 1 holds kind 0x{:02X}, slot 5 kind 0x{:02X}",
                              static_cast<int>(net::RecordOf(own.QuickSlots, Draughts).Kind),
                              static_cast<int>(net::RecordOf(own.QuickSlots, PageSlot).Kind)));
  return before;
}

// "2:3632" is an item for the second set.
void StageSetItem(const Stage& stage, const std::string& text,
                  void (hud::WeaponSetStore::*put)(int, std::uint32_t)) {
  const auto parts = engine::Split(text, ':');
  if (parts.size() != 2) return;
  const auto set = engine::ParseInteger<int>(parts[0]);
  const auto item = engine::ParseInteger<std::uint32_t>(parts[1]);
  if (set && item && *set >= 1 && *set <= hud::WeaponSetStore::Count)
    (stage.Hud().WeaponSets->Sets.*put)(*set - 1, *item);
}

// A thing of this kind is pulled over the active set; one that he doesn't have is made up.
TakeBack StageSetDrag(const Stage& stage, std::uint32_t refId) {
  const auto& things = stage.Own().Inventory;
  const auto found = std::ranges::find(things, refId, &net::InventoryItem::RefId);
  net::InventoryItem item;
  item.Slot = net::ShieldSlot;
  item.RefId = refId;
  item.Count = 1;
  if (found != things.end()) item = *found;
  hud::GameHud& hud = stage.Hud();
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
  const TakeBack end = StageSetDrag(stage, refId);
  co_await engine::Seconds(drops ? Short : Long);
  end();
}

}  // namespace

void AddWeaponSetStaging(Stage& stage) {
  using enum app::SwitchMoment;
  using Text = const std::string&;
  stage.Value("-fakeset", HudBuilt, [&stage](Text set) {
    stage.Hud().WeaponSets->Sets.SelectSet(engine::ParseInteger<int>(set).value_or(0) - 1);
  });
  stage.Value("-fakesetweapon", HudBuilt,
              [&stage](Text item) { StageSetItem(stage, item, &hud::WeaponSetStore::SetWeapon); });
  stage.Value("-fakesetshield", HudBuilt,
              [&stage](Text item) { StageSetItem(stage, item, &hud::WeaponSetStore::SetShield); });
  stage.Value("-fakesetbox", HudBuilt,
              [&stage](Text set) { stage.Hud().WeaponSetBox->Sample(set); });
}

void AddSetDragStaging(Stage& stage) {
  constexpr double Waits = 2;
  stage.App().Switches.Add({.Name = "-fakesetdrop", .Takes = app::SwitchRow::Kind::Flag});
  stage.Value(
      "-fakesetdrag", app::SwitchMoment::HudBuilt,
      [&stage](const std::string& text) {
        if (const auto refId = engine::ParseInteger<std::uint32_t>(text))
          stage.Player().Start(
              ShowSetDrag(stage, *refId, stage.App().Switches.HasSwitch("-fakesetdrop")));
      },
      Waits);
}

void AddQuickSlotStaging(Stage& stage) {
  AddSetDragStaging(stage);
  AddWeaponSetStaging(stage);
  using enum app::SwitchMoment;
  using Text = const std::string&;
  stage.Value("-fakepage", HudBuilt, [&stage](Text page) {
    if (const auto number = engine::ParseInteger<int>(page))
      stage.Hud().Quick->SetPage(*number - 1);
  });
  stage.App().Switches.Add({.Name = "-fakenewcharbar", .Takes = app::SwitchRow::Kind::Flag});
  stage.Value("-fakenewchar", HudBuilt, [&stage](Text name) {
    stage.Player().Start(FillStarterBar(stage, name.empty() ? "StarterTest" : name));
  });
  stage.Value("-fakeslots", HudBuilt, [&stage](Text skills) { StageSlots(stage, skills); });
  stage.Value("-fakecool", HudBuilt, [&stage](Text seconds) { StageWaits(stage, seconds); });
  stage.Flag(
      "-fakequickrows", HudBuilt, [&stage] { stage.Player().Start(ShowRows(stage)); }, BeforePress);
  stage.Value("-fakepicker", HudBuilt, [&stage](Text slot) {
    stage.Hud().Picker->ShowFor(engine::ParseInteger<int>(slot).value_or(1));
  });
  stage.Value(
      "-pressslot", HudBuilt,
      [&stage](Text slot) {
        if (const auto number = engine::ParseInteger<int>(slot)) stage.Hud().SlotPressed(*number);
      },
      BeforePress);
  // How fast the game's time runs, and how many frames a second of it makes for a film.
  engine::Clocks& time = stage.App().OwnEngine().Time();
  stage.Value("-timescale", HudBuilt, [&time](Text scale) {
    if (const auto number = engine::ParseNumber(scale); number && *number >= 0)
      time.SetScale(*number);
  });
  stage.Value("-captureframerate", HudBuilt, [&time](Text rate) {
    if (const auto number = engine::ParseNumber(rate); number && *number >= 1 && *number <= 1000)
      time.SetCaptureRate(static_cast<int>(*number));
  });
}

}  // namespace devtools
