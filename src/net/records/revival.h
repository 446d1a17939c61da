#pragma once

#include <cstdint>

// The ways back of those who have fallen.
namespace net {

struct ReviveOption {
  static constexpr std::uint8_t AsLevelAllows = 0, AlsoHere = 1;
  std::uint8_t Option = AsLevelAllows;
  void Fields(auto& f) { f("Option", Option); }
};

struct ReviveChoice {
  // From the third on: those of a fortress at war, in the order of their list.
  static constexpr std::uint8_t AtPoint = 1, Here = 2, FirstOfFortress = 3;
  std::uint8_t Choice = AtPoint;
  void Fields(auto& f) { f("Choice", Choice); }
};

struct ResurrectionOffered {
  static constexpr std::uint8_t ByScroll = 1, BySkill = 2;
  std::uint32_t CasterId = 0;
  std::uint8_t Kind = ByScroll;
  void Fields(auto& f) {
    f("CasterId", CasterId);
    f("Kind", Kind);
  }
};

struct AnswerResurrection {
  std::uint8_t Kind = 0;  // the offered one; 0: no
  void Fields(auto& f) { f("Kind", Kind); }
};

// What happens to the own character or his things is to be heard.
struct StateSound {
  static constexpr std::uint8_t LastSlot = 12, Service = 112;  // kinds; below: worn things
  static constexpr std::uint32_t Served = 6;                   // the limit of services
  std::uint8_t Kind = 0;
  std::int64_t Value = 0;
  std::uint32_t Limit = 0;
  void Fields(auto& f) {
    f("Kind", Kind);
    f("Value", Value);
    f("Limit", Limit);
  }
};

}  // namespace net
