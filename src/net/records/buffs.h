#pragma once

#include <cstdint>
#include <vector>

#include "net/records/fields.h"

// Skills that stay on somebody for a while. Each running one has a token of its own.
namespace net {

struct SkillExecutedRecord {
  std::uint32_t TargetId = 0, SkillId = 0, Token = 0;
  std::uint8_t Flags = 0;  // by the game's tables, not sent: which of the others follow
  std::uint8_t Flag = 0;
  std::uint32_t Value = 0, CasterId = 0;
  void Fields(auto& f) {
    f("TargetId", TargetId);
    f("SkillId", SkillId);
    f("Token", Token);
    if (const RecordTables* tables = f.Tables()) Flags = tables->SkillFlagsOf(SkillId);
    if ((Flags & 1) != 0 && f.More(true)) {
      f("Flag", Flag);
      if (f.More(Value != 0)) f("Value", Value);
    }
    if ((Flags & 4) != 0 && f.More(CasterId != 0)) f("CasterId", CasterId);
  }
};

// Also when the skill only struck and nothing stays.
struct BuffBegan : SkillExecutedRecord {};

struct BuffTime {
  std::uint32_t Token = 0, LeftMs = 0;
  void Fields(auto& f) {
    f("Token", Token);
    f("LeftMs", LeftMs);
  }
};

struct BuffEnded {
  std::vector<std::uint32_t> Tokens;
  void Fields(auto& f) { f("Tokens", Tokens); }
};

// On the own character, and longer than the skill says.
struct TimedOwnBuff {
  std::uint32_t SkillId = 0, Token = 0, ExtraMs = 0;
  void Fields(auto& f) {
    f("SkillId", SkillId);
    f("Token", Token);
    f("ExtraMs", ExtraMs);
  }
};

// Belongs to the own buffs as a whole.
struct BuffValue {
  std::uint32_t Value = 0;
  void Fields(auto& f) { f("Value", Value); }
};

// The hawk that came with this token strikes somebody.
struct HawkAttack {
  std::uint32_t Token = 0, TargetId = 0, Damage = 0;
  void Fields(auto& f) {
    f("Token", Token);
    f("TargetId", TargetId);
    f("Damage", Damage);
  }
};

// The worn things of this set work together now.
struct SetItemBuff {
  std::uint32_t SetId = 0, RefId = 0;  // 0: no more
  void Fields(auto& f) {
    f("SetId", SetId);
    f("RefId", RefId);
  }
};

// What is good for everybody in some worlds, on top of his own.
struct WorldBuff {
  std::uint32_t Id = 0, SkillId = 0, SecondsLeft = 0;  // of which world
  std::uint8_t Level = 0;
  void Fields(auto& f) {
    f("Id", Id);
    f("SkillId", SkillId);
    f("SecondsLeft", SecondsLeft);
    f("Level", Level);
  }
};
struct WorldBuffs {
  std::vector<WorldBuff> All;
  void Fields(auto& f) { f("All", All); }
};

// A premium ticket that has just been used.
struct PremiumBegan {
  std::uint32_t RefId = 0, SecondsLeft = 0, SkillId = 0;
  std::uint8_t Category = 0;
  void Fields(auto& f) {
    f("RefId", RefId);
    f("SecondsLeft", SecondsLeft);
    f("SkillId", SkillId);
    f("Category", Category);
  }
};

// The player lets one rest, or goes on with it.
struct TogglePremium {
  std::uint8_t Category = 0, State = 0;  // 1: it works
  void Fields(auto& f) {
    f("Category", Category);
    f("State", State);
  }
};
struct PremiumToggled {
  std::uint8_t Category = 0;
  std::uint32_t RefId = 0;
  std::uint8_t State = 0;
  void Fields(auto& f) {
    f("Category", Category);
    f("RefId", RefId);
    f("State", State);
  }
};

// A premium ticket: how long it lasts, and how much of each day it may be used.
struct PremiumState {
  std::uint8_t Category = 0;
  std::uint32_t RefId = 0;  // of the thing that has given it
  std::uint32_t SecondsLeft = 0;
  std::uint16_t DailySeconds = 0, ExtraSeconds = 0;
  bool Paused = false;
  void Fields(auto& f) {
    f("Category", Category);
    f.Constant(std::uint8_t{1});
    f("RefId", RefId);
    f("SecondsLeft", SecondsLeft);
    f("DailySeconds", DailySeconds);
    f("ExtraSeconds", ExtraSeconds);
    f("Paused", Paused);
  }
};

// The worn spirit, or one in the bag, has got new time.
struct SpiritResult {
  enum class What : std::uint16_t { Awake = 1, Renewed = 2 };
  bool Success = false;
  std::uint16_t First = 0, Second = 0;
  What Kind = What::Awake;
  std::uint8_t Slot = 0;
  void Fields(auto& f) {
    f("Success", Success);
    f("First", First);
    f("Second", Second);
    f("Kind", Kind);
    f("Slot", Slot);
  }
};

struct CancelBuff {
  std::uint32_t Token = 0;
  void Fields(auto& f) { f("Token", Token); }
};

}  // namespace net
