#pragma once

#include <cstddef>
#include <utility>
#include <vector>

namespace render {

// The chance in effects: a list of numbers from 0 to 1, read on and on from one place, so that the
// same place gives the same effect again. Only simulations draw from it.
class EffectRandomTable {
 public:
  EffectRandomTable();  // 5000 numbers, the same ones every time
  void LoadRandomTable(std::vector<float> values);

  std::size_t Cursor = 0;
  std::size_t Size() const { return values_.size(); }
  float Next() {
    if (values_.empty()) return 0.5f;
    if (Cursor >= values_.size()) Cursor = 0;
    return values_[Cursor++];
  }

 private:
  std::vector<float> values_;
};

// The own place of one effect in the table.
struct EffectRandomCursor {
  EffectRandomCursor(int seed, const EffectRandomTable& table)
      : At(table.Size() > 0 ? static_cast<std::size_t>(seed) % table.Size()
                            : static_cast<std::size_t>(seed)) {}
  std::size_t At;
};

// Draws go on from the cursor for as long as this lives, and leave the shared place alone.
class EffectRandomScope {
 public:
  EffectRandomScope(EffectRandomTable& table, EffectRandomCursor* own) : table_(table), own_(own) {
    if (own_) std::swap(table_.Cursor, own_->At);
  }
  ~EffectRandomScope() {
    if (own_) std::swap(table_.Cursor, own_->At);
  }
  EffectRandomScope(const EffectRandomScope&) = delete;
  EffectRandomScope& operator=(const EffectRandomScope&) = delete;

 private:
  EffectRandomTable& table_;
  EffectRandomCursor* own_;
};

}  // namespace render
