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

  std::uint32_t UniqueId;  // over whom
  NumberKind Kind;
  std::string Digits;
  engine::Color Ink;
  double Start;  // game time
  float Height;  // above his feet
};

// The numbers of all blows that are seen now. They go by the clock, whether anybody draws them or
// not. Whoever draws, reads them.
class HitNumbers {
 public:
  void Add(FloatingText text) { texts_.push_back(std::move(text)); }
  void Step(double now);
  void Forget(std::uint32_t uniqueId);
  const std::vector<FloatingText>& All() const { return texts_; }  // the newest last

 private:
  std::vector<FloatingText> texts_;
};

}  // namespace combat
