#pragma once

#include <cstddef>
#include <span>
#include <vector>

namespace engine {

// A list of plain values that is written anew again and again. It keeps its memory, and what it
// grows by isn't cleared first.
template <class T>
class FreshList {
 public:
  void Clear() { count_ = 0; }
  // So many more, to be written at once; valid until the next call.
  T* Grow(std::size_t by) {
    if (count_ + by > memory_.size()) memory_.resize((count_ + by) * 2);
    T* const first = memory_.data() + count_;
    count_ += by;
    return first;
  }
  void Add(const T& value) { *Grow(1) = value; }
  void ShrinkTo(std::size_t count) { count_ = count; }

  std::size_t Size() const { return count_; }
  std::span<T> All() { return {memory_.data(), count_}; }
  std::span<const T> All() const { return {memory_.data(), count_}; }

 private:
  std::vector<T> memory_;
  std::size_t count_ = 0;
};

}  // namespace engine
