#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace automation {

enum class WarningKind : std::uint8_t { Unique, GameMaster, Attack, Whisper, FullBag, LowHealth };

// What the player was just told.
struct HuntWarning {
  WarningKind What;
  std::string_view Key;  // of its text, with the name in it
  std::string Name;
  bool EndsHunt = false;
};

}  // namespace automation
