#include "devtools/staging/quick_slot_staging.h"

#include "app/hud/world_hud.h"
#include "app/tornvale_app.h"
#include "engine/core/routine.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "features/items/own_character.h"
#include "hud/game_hud.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "hud/windows/picker/quick_slot_picker.h"
#include "net/records/own_character.h"

namespace devtools {

namespace {

constexpr int kFirstSkill = 4;  // of the bar's places

// Without asking whether they fit there.
void FillSkills(app::TornvaleApp& app, hud::GameHud& hud, const std::string& ids) {
  net::OwnCharacterState* own = app.Features.Get<features::OwnCharacterSource>().Changeable();
  int place = kFirstSkill;
  for (const std::string_view text : engine::Split(ids, ',')) {
    const auto id = engine::ParseInteger<std::uint32_t>(text);
    if (!id || !own || place >= hud::QuickSlotBar::Places) continue;
    net::SetRecord(own->QuickSlots, {static_cast<std::uint8_t>(hud.Quick->SlotAt(place++)),
                                     static_cast<std::uint8_t>(net::QuickSlotKind::Skill), *id});
  }
  if (own) hud.Quick->Refresh(*own);
}

void StartWaits(hud::GameHud& hud, const std::string& seconds) {
  int place = kFirstSkill;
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
  add("-fakepicker", [](hud::GameHud& hud, const std::string& slot) {
    hud.Picker->ShowFor(engine::ParseInteger<int>(slot).value_or(1));
  });
  add("-pressslot", [](hud::GameHud& hud, const std::string& slot) {
    if (const auto number = engine::ParseInteger<int>(slot)) PressLater(hud, *number);
  });
}

}  // namespace devtools
