#pragma once

#include <cstdint>
#include <deque>
#include <random>

namespace realm {

// The server's only chance, the same on every system: the library's distributions differ. What
// falls next can be laid out.
class Dice {
 public:
  explicit Dice(std::uint32_t seed) : random_(seed) {}

  void Lay(int roll) { next_.push_back(roll); }

  int Below(int count) {
    if (count < 2) return 0;
    if (next_.empty()) return static_cast<int>(random_() % static_cast<unsigned>(count));
    const int laid = next_.front();
    next_.pop_front();
    return laid % count;
  }
  bool OneIn(int count) { return Below(count) == 0; }
  template <class List>
  const auto& Any(const List& list) {
    return list[static_cast<std::size_t>(Below(static_cast<int>(std::size(list))))];
  }

 private:
  std::minstd_rand random_;
  std::deque<int> next_;
};

}  // namespace realm
