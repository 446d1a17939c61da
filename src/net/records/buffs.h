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

struct CancelBuff {
  std::uint32_t Token = 0;
  void Fields(auto& f) { f("Token", Token); }
};

}  // namespace net
