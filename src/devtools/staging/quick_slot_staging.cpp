#include "devtools/staging/quick_slot_staging.h"

#include <fmt/format.h>
#include <optional>
#include <vector>

#include "app/tornvale_app.h"
#include "app/world/world_hud.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/routine.h"
#include "engine/log/log.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "features/own/own_character.h"
#include "hud/game_hud.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "hud/windows/picker/quick_slot_picker.h"
#include "net/records/bag_rules.h"
#include "net/records/own_character.h"

namespace devtools {

namespace {

constexpr int FirstSkill = 4;  // of the bar's places

// Without asking whether they fit there.
void FillSkills(app::TornvaleApp& app, hud::GameHud& hud, const std::string& ids) {
  net::OwnCharacterState* own = app.Features.Get<features::OwnCharacterSource>().Changeable();
  int place = FirstSkill;
  for (const std::string_view text : engine::Split(ids, ',')) {
    const auto id = engine::ParseInteger<std::uint32_t>(text);
    if (!id || !own || place >= hud::QuickSlotBar::Places) continue;
    net::SetRecord(own->QuickSlots, {static_cast<std::uint8_t>(hud.Quick->SlotAt(place++)),
                                     static_cast<std::uint8_t>(net::QuickSlotKind::Skill), *id});
  }
  if (own) hud.Quick->Refresh(*own);
}

void StartWaits(hud::GameHud& hud, const std::string& seconds) {
  int place = FirstSkill;
  for (const std::string_view text : engine::Split(seconds, ','))
    if (const auto wait = engine::ParseNumber(text))
      hud.Quick->StartSkillWait(hud.Quick->EntryAt(hud.Quick->SlotAt(place++)).SkillId, *wait);
}

void PressLater(hud::GameHud& hud, int slot) {
  hud.Start([&hud, slot]() -> engine::Routine {
    co_await engine::Seconds(3);
    hud.SlotPressed(slot);
  });
}

// The draughts' first slot and the page's first one are offered all that the character has; then
// the picker opens for both.
void FillRowsLater(app::TornvaleApp& app, hud::GameHud& hud) {
  hud.Start([&app, &hud]() -> engine::Routine {
    constexpr int Draughts = 1, Page = 5;
    co_await engine::Seconds(3);
    const net::OwnCharacterState* own =
        app.Features.Get<features::OwnCharacterSource>().OwnCharacter();
    if (!own) co_return engine::Log("[Tornvale] -fakequickrows: no character");
    constexpr auto Skill = static_cast<std::uint8_t>(net::QuickSlotKind::Skill),
                   Thing = static_cast<std::uint8_t>(net::QuickSlotKind::BagItem);
    if (!own->Skills.empty()) hud.SetSlot(Draughts, Skill, own->Skills.front());
    std::optional<std::uint32_t> fits;
    for (const net::InventoryItem& item : std::vector(own->Inventory)) {
      if (item.Slot < net::FirstBagSlot) continue;
      const auto place = static_cast<std::uint32_t>(item.Slot - net::FirstBagSlot);
      hud.SetSlot(Page, Thing, place);
      if (!fits && hud.SlotFits(Draughts, Thing, place)) fits = place;
    }
    if (fits) hud.SetSlot(Draughts, Thing, *fits);
    engine::Log(
        fmt::format("[Tornvale] -fakequickrows: slot 1 holds kind 0x{:02X}, slot 5 kind 0x{:02X}",
                    static_cast<int>(net::RecordOf(own->QuickSlots, Draughts).Kind),
                    static_cast<int>(net::RecordOf(own->QuickSlots, Page).Kind)));
    hud.Picker->ShowFor(Draughts);
    co_await engine::Seconds(6);
    hud.Picker->ShowFor(Page);
  });
}

}  // namespace

void AddQuickSlotStaging(app::TornvaleApp& app) {
  const auto add = [&app](std::string_view name,
                          std::function<void(hud::GameHud&, const std::string&)> act) {
    app.Switches.Add({.Name = name,
                      .At = app::SwitchMoment::HudBuilt,
                      .Act = [&app, act = std::move(act)](const std::string& value) {
                        act(*app.Features.Get<app::WorldHud>().Hud(), value);
                      }});
  };
  add("-fakepage", [](hud::GameHud& hud, const std::string& page) {
    if (const auto number = engine::ParseInteger<int>(page)) hud.Quick->SetPage(*number - 1);
  });
  add("-fakeslots",
      [&app](hud::GameHud& hud, const std::string& ids) { FillSkills(app, hud, ids); });
  add("-fakecool", StartWaits);
  app.Switches.Add({.Name = "-fakequickrows",
                    .Takes = app::SwitchRow::Kind::Flag,
                    .At = app::SwitchMoment::HudBuilt,
                    .Act = [&app](const std::string&) {
                      FillRowsLater(app, *app.Features.Get<app::WorldHud>().Hud());
                    }});
  // How fast the game's time runs, and how many frames a second of it makes for a film.
  add("-timescale", [&app](hud::GameHud&, const std::string& scale) {
    if (const auto number = engine::ParseNumber(scale); number && *number >= 0)
      app.OwnEngine().Time().SetScale(*number);
  });
  add("-captureframerate", [&app](hud::GameHud&, const std::string& rate) {
    if (const auto number = engine::ParseNumber(rate); number && *number >= 1 && *number <= 1000)
      app.OwnEngine().Time().SetCaptureRate(static_cast<int>(*number));
  });
  add("-fakepicker", [](hud::GameHud& hud, const std::string& slot) {
    hud.Picker->ShowFor(engine::ParseInteger<int>(slot).value_or(1));
  });
  add("-pressslot", [](hud::GameHud& hud, const std::string& slot) {
    if (const auto number = engine::ParseInteger<int>(slot)) PressLater(hud, *number);
  });
}

}  // namespace devtools
