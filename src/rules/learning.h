#pragma once

#include <cstdint>

#include "net/records/growth.h"

// What a character may learn, and what it costs. The practice server decides by it, and so does the
// client where there is no server.
namespace rules {

class Tables;

inline constexpr std::uint16_t NotEnoughPoints = 2, NeedsMore = 3;  // refusals of learning

// An answer, and the skill points that it takes when it is done.
template <class Answer>
struct Priced {
  Answer Message;
  std::uint32_t Points = 0;
};
Priced<net::SkillLearned> PlanAnswer(const net::OwnCharacterState& own, const Tables& tables,
                                     const net::LearnSkill& wish);
Priced<net::MasteryRaised> PlanAnswer(const net::OwnCharacterState& own, const Tables& tables,
                                      const net::RaiseMastery& wish);

}  // namespace rules
