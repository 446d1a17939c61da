#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <unordered_map>

#include "engine/core/callback.h"
#include "gamedata/tables/reuse_rule.h"
#include "hud/kit/item_slot.h"
#include "net/records/quick_slots.h"

namespace gamedata {
class GameDataContext;
struct SkillRow;
}  // namespace gamedata

namespace hud {

// What lies in a quick slot now. Its rows are asked for anew, since they go with their data.
struct QuickSlotEntry {
  net::QuickSlotKind Kind = net::QuickSlotKind::Empty;
  std::uint32_t Id = 0;
  SlotItem Item;                 // of an item; number 0 for all else
  std::uint32_t SkillId = 0;     // 0: no skill
  std::uint32_t ReuseGroup = 0;  // of an item that has to wait; 0: never
  std::string Picture;           // of a skill or an action: its path
  explicit operator bool() const { return Kind != net::QuickSlotKind::Empty; }
};

// The quick slots of the own character, with what has to wait before it can be used again. Part of
// the `HudKit`, for the waits outlast a change of place; main thread only.
class QuickSlotBar : public engine::CallbackOwner {
 public:
  static constexpr int Places = 12;  // that show at once: four draughts and a page of skills

  explicit QuickSlotBar(gamedata::GameDataContext& data) : data_(data) {}

  engine::Callback<double()> Now{*this, "Now"};  // seconds of the game's clock
  engine::Callback<std::string(std::uint32_t action)> ActionPicture{*this, "ActionPicture"};

  // After anything that changes the character's things or slots.
  void Refresh(const net::OwnCharacterState& own);
  // Empty for a slot whose thing is gone.
  const QuickSlotEntry& EntryAt(int slot) const;

  void ForgetCharacter();  // with its page and its waits

  int Page() const { return page_; }
  void TurnPage(int by) { SetPage(page_ + by); }
  void SetPage(int page);  // after the last one comes the first
  int SlotAt(int place) const { return net::SlotAtPlace(place, page_); }
  int LastPressed = -1;  // the slot that shines; -1: none

  struct Wait {
    double Left = 0, Total = 0;  // seconds; nothing left: ready
    float Share() const { return Total > 0 ? static_cast<float>(Left / Total) : 0; }
  };
  Wait WaitOf(const QuickSlotEntry& entry) const;
  Wait WaitOf(const gamedata::ObjectRow& item) const;
  Wait WaitOfGroup(std::uint32_t items) const;  // 0: of none, which never waits
  Wait WaitOfSkill(std::uint32_t skill) const { return Find(skills_, GroupOf(skill)); }
  void StartWait(const gamedata::ObjectRow& item);
  void StartSkillWait(std::uint32_t skill, double seconds);

 private:
  struct Running {
    double Until, Total;
  };
  using Waits = std::unordered_map<std::uint32_t, Running>;
  std::uint32_t GroupOf(std::uint32_t skill) const;
  Wait Find(const Waits& waits, std::uint32_t key) const;
  QuickSlotEntry Read(const net::OwnCharacterState& own, const net::QuickSlotRecord& record) const;

  gamedata::GameDataContext& data_;
  std::array<QuickSlotEntry, net::QuickSlotCount> entries_;
  Waits skills_, items_;  // by their groups: another level of a skill waits as well
  int page_ = 0;
};

}  // namespace hud
