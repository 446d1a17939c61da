#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/records/result.h"

// The capes of those who fight each other freely, and the flags of players' countries.
namespace net {

struct SetCape {
  std::uint8_t Cape = 0;  // 0: takes it off
  void Fields(auto& f) { f("Cape", Cape); }
};
struct CapeAnswer {
  net::Result Result;
  void Fields(auto& f) { f("Result", Result); }
};

// Somebody changes his cape or his job's suit, which takes so long.
struct ChangeStarted {
  enum class What : std::uint8_t { Cape = 1, JobSuit = 2 };
  std::uint32_t UniqueId = 0;
  What Kind = What::Cape;
  std::uint8_t Step = 0, Seconds = 0;
  void Fields(auto& f) {
    f("UniqueId", UniqueId);
    f("Kind", Kind);
    f("Step", Step);
    f("Seconds", Seconds);
  }
};
// It came to nothing.
struct ChangeResult {
  enum class What : std::uint8_t { JobSuitCalledOff = 0, CapeCalledOff = 2 };
  std::uint32_t UniqueId = 0;
  What Kind = What::CapeCalledOff;
  void Fields(auto& f) {
    f("UniqueId", UniqueId);
    f("Kind", Kind);
  }
};
struct CapeChanged {
  std::uint32_t UniqueId = 0;
  std::uint8_t Cape = 0;
  void Fields(auto& f) {
    f.Constant(std::uint8_t{1});
    f("UniqueId", UniqueId);
    f("Cape", Cape);
  }
};

struct AskFlags {
  std::vector<std::string> Names;
  void Fields(auto& f) { f("Names", Names); }
};
struct PlayerFlag {
  std::string Name, Code;  // of the country, in two letters; empty: he shows none
  void Fields(auto& f) {
    f("Name", Name);
    f("Code", Code);
  }
};
struct FlagsTold {
  std::vector<PlayerFlag> Flags;
  void Fields(auto& f) { f("Flags", Flags); }
};

}  // namespace net
