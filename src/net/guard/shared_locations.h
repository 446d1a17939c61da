#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

#include "net/guard/guard_values.h"

namespace net {

// Whether players may tell friends where they are: also where nothing is said of it.
inline constexpr GuardFeature LocationSharing{0x1014D5A0};

// A player tells somebody where he is, by the guard.
struct ShareLocation {
  std::string Name;  // to whom
  void Fields(auto& f) { f("Name", Name); }
};
struct ShareLocationSentAnswer {
  std::uint32_t OfferId = 0;
  std::string Name;
  std::int32_t Region = 0, Seconds = 0;
  void Fields(auto& f) {
    f("OfferId", OfferId);
    f("Name", Name);
    f("Region", Region);
    f("Seconds", Seconds);
  }
};
struct ShareLocationOffer {
  std::uint32_t OfferId = 0;
  std::string Sender;
  std::int32_t Seconds = 0, Region = 0;
  void Fields(auto& f) {
    f("OfferId", OfferId);
    f("Sender", Sender);
    f.Constant(std::uint8_t{0});
    f("Seconds", Seconds);
    f("Region", Region);
  }
};
struct ShareLocationGone {
  enum class Why : std::uint8_t { Left = 1, Used = 2 };  // any other is as the first
  std::uint32_t OfferId = 0;
  Why Reason = Why::Left;
  void Fields(auto& f) {
    f("OfferId", OfferId);
    f("Reason", Reason);
  }
};

// The exact place, for whoever goes there on foot.
struct AskLocationPoint {
  std::uint32_t OfferId = 0;
  void Fields(auto& f) { f("OfferId", OfferId); }
};
struct ShareLocationPoint {
  static constexpr std::int32_t OpenField = 1;
  std::uint32_t OfferId = 0;
  std::int32_t WorldId = OpenField, Region = 0;
  float X = 0, Y = 0, Z = 0;
  void Fields(auto& f) {
    f("OfferId", OfferId);
    f("WorldId", WorldId);
    f("Region", Region);
    f("X", X);
    f("Y", Y);
    f("Z", Z);
  }
};

// Of either wish.
struct ShareLocationRefusal {
  enum Why : std::uint16_t {
    TooFast = 3,
    Oneself = 4,
    Offline = 5,
    NoFriend = 7,
    Dungeon = 15,
    Dead = 19,
    Gone = 25,
    NoScroll = 26,
  };
  std::uint16_t Code = 0;
  std::uint8_t Kind = 0;
  std::string Detail;
  void Fields(auto& f) {
    f("Code", Code);
    f("Kind", Kind);
    f("Detail", Detail);
  }
  std::string_view TextKey() const {
    constexpr std::array<std::string_view, 26> Keys{
        "OFF",      "OLD_GAME",    "TOO_FAST", "SELF",   "OFFLINE", "TARGET_GAME", "FRIEND",
        "TOO_MANY", "UNAVAILABLE", "JOB",      "PVP",    "MURDER",  "EVENT",       "FORTRESS",
        "DUNGEON",  "CLOSED",      "PLACE",    "COMBAT", "DEAD",    "BUSY",        "LOADING",
        "HIDDEN",   "UNIQUE",      "JOB_NEAR", "GONE",   "SCROLL"};
    return Code >= 1 && Code <= Keys.size() ? Keys[Code - 1] : "UNAVAILABLE";
  }
};

}  // namespace net
