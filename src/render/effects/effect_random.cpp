/*
 * Fills the table with a linear congruential generator from a fixed start, fifteen bits a number,
 * or takes over a given list and rewinds.
 */
#include "render/effects/effect_random.h"

#include <cstdint>

namespace render {

EffectRandomTable::EffectRandomTable() {
  constexpr int Count = 5000;
  std::uint32_t state = 1;
  for (int i = 0; i < Count; ++i) {
    state = state * 214013 + 2531011;
    values_.push_back(static_cast<float>((state >> 16) & 0x7FFF) / 32767.0f);
  }
}

void EffectRandomTable::LoadRandomTable(std::vector<float> values) {
  values_ = std::move(values);
  Cursor = 0;
}

}  // namespace render
