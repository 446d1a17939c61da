#pragma once

#include <vector>

#include "engine/core/event.h"
#include "features/slots/saved_slots.h"
#include "hud/panels/quick_slots/quick_slots_panel.h"
#include "hud/panels/underbar/experience_bar.h"
#include "hud/windows/picker/quick_slot_picker.h"
#include "net/records/quick_slots.h"

namespace engine {
class Clocks;
class Preferences;
}  // namespace engine
namespace gamedata {
class GameDataContext;
struct SkillRow;
}  // namespace gamedata
namespace hud {
class GameHud;
struct QuickSlotEntry;
}  // namespace hud
namespace net {
class GameSession;
}
namespace world {
struct Surroundings;
}

namespace features {

class ActionCommandSet;
class Bag;
class ItemUse;
class OwnCharacterSource;
class SkillInfo;

// The quick slots of the own character: what goes into them, what a press does, and that the server
// keeps them. Owned by the app; main thread only.
class QuickSlots {
 public:
  static constexpr bool RunsInBackground = true;

  struct Services {
    hud::HudKit& Kit;
    gamedata::GameDataContext& Data;
    OwnCharacterSource& Own;
    Bag& Things;
    ItemUse& Use;
    SkillInfo& Skills;
    ActionCommandSet& Actions;
    const engine::Clocks& Time;
    engine::Preferences& Stored;
  };
  explicit QuickSlots(const Services& services);

  engine::Callback<void(const gamedata::SkillRow&, int slot)> UseSkillFromSlot;

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around);
  void OnHud(hud::GameHud& hud);
  void Tick(double now);
  void Check() const;

  bool CheckQuickSlotKind(int slot, std::uint8_t kind, std::uint32_t data) const;
  void PutIntoQuickSlot(int slot, std::uint8_t kind, std::uint32_t data);
  void UseQuickSlot(int slot);
  void ForgetSkill(const gamedata::SkillRow& skill);  // no level of it is left
  void HearSkills() { stale_ = true; }  // what he wears has given some, or none any more
  // Fills the slots of a new character, once: what he takes out stays out.
  void SetStarterBar(net::OwnCharacterState& own);

 private:
  std::uint32_t LevelInstead(const net::OwnCharacterState& own, std::uint32_t id) const;
  void FollowLevels(net::OwnCharacterState& own);
  void FillKit(hud::HudKit& kit);
  void FillPicker();
  std::vector<hud::GridEntry> Skills() const;
  std::vector<hud::GridEntry> Items() const;
  void UseThing(const hud::QuickSlotEntry& entry);
  const net::InventoryItem* ItemOf(const hud::QuickSlotEntry& entry) const;  // null: no thing
  void HearThings(net::GameSession& session);
  void Changed();  // by the player

  Services services_;
  hud::QuickSlotsPanel draughts_, deeds_;
  hud::ExperienceBar underbar_;
  hud::QuickSlotPicker picker_;
  SavedSlots saved_;
  bool stale_ = true;  // the bar shows what was
  std::vector<engine::Subscription> heard_;
};

}  // namespace features
