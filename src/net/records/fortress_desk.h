#pragma once

#include <cstdint>

// Whoever speaks for a fortress sells to its holders what it grants.
namespace net {

// Which fortress he speaks for; comes before the talk with him.
struct FortressContext {
  std::uint32_t FortressId = 0, NpcId = 0;
  std::uint8_t Authority = 0;  // 0: one may only look
  void Fields(auto& f) {
    f("FortressId", FortressId);
    f("NpcId", NpcId);
    f("Authority", Authority);
  }
};

// He has something else to do: an open talk ends.
struct FortressNotice {
  std::uint32_t NpcId = 0;
  std::uint8_t Kind = 0;
  void Fields(auto& f) {
    f("NpcId", NpcId);
    f("Kind", Kind);
  }
};

struct ChooseAtFortress {
  std::uint32_t NpcId = 0;
  std::uint32_t Value = 0;  // of the row
  std::uint8_t List = 0;    // that it stands in
  void Fields(auto& f) {
    f("NpcId", NpcId);
    f("Value", Value);
    f("List", List);
  }
};
struct OrderFromForge {
  std::uint32_t NpcId = 0;
  std::uint32_t Value = 0;
  std::uint16_t Count = 1;
  void Fields(auto& f) {
    f("NpcId", NpcId);
    f("Value", Value);
    f("Count", Count);
  }
};

}  // namespace net
