#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/geometry.h"
#include "net/records/actions.h"

namespace combat {

enum class NumberKind { Plain, Critical, Blocked, Resisted };
NumberKind ClassifyFloatingText(const net::HitRecord& hit);

// One number, or the word in its place, that rises from somebody.
struct FloatingText {
  static constexpr double Lasts = 1;  // second
  static constexpr float Rises = 50;  // in that time, on a screen that is 1200 high

  std::uint32_t UniqueId;  // over whom
  NumberKind Kind;
  std::string Digits;
  engine::Color Ink;
  double Start;            // game time
  float Height;            // above his feet
  std::string Words = {};  // shown in place of the digits

  // It steps aside for those that come after it, in the same units: one to the left, the next one
  // to the right. So quick blows spread like a fan, and don't pile up.
  float Aside = 0, LastStep = 0;
  double SteppedAt = -1;
  bool Left = false;
  float RisenAt(double now) const;
  float AsideAt(double now) const;
};

// The numbers of all blows that are seen now. They go by the clock, whether anybody draws them or
// not. Whoever draws, reads them.
class HitNumbers {
 public:
  void Add(FloatingText text);
  void Step(double now);
  void Forget(std::uint32_t uniqueId);
  const std::vector<FloatingText>& All() const { return texts_; }  // the newest last

 private:
  std::vector<FloatingText> texts_;
};

}  // namespace combat
