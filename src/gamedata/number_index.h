#pragma once

#include <bit>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <optional>
#include <stdexcept>
#include <vector>

namespace gamedata {

// Finds things of a list by a key that they carry themselves. It keeps nothing but their numbers,
// with some bits of the key's hash, so that others are hardly ever looked at.
class NumberIndex {
 public:
  template <class Key>
  static std::uint64_t HashOf(const Key& key) {
    return std::hash<Key>()(key) * 0x9E3779B97F4A7C15;  // plain numbers are their own hash
  }

  // The first for which `is(number)` holds, of those with this hash.
  template <class Is>
  std::optional<std::uint32_t> Find(std::uint64_t hash, const Is& is) const {
    if (slots_.empty()) return {};
    for (std::size_t at = PlaceOf(hash); slots_[at] != 0; at = After(at)) {
      const std::uint32_t number = (slots_[at] & MostNumbers) - 1;
      if (slots_[at] >> NumberBits == TagOf(hash) && is(number)) return number;
    }
    return {};
  }
  // `hashOf(number)` is that of one that was added before.
  template <class HashOfNumber>
  void Add(std::uint64_t hash, std::uint32_t number, const HashOfNumber& hashOf) {
    if (number >= MostNumbers) throw std::length_error("A list of game data is too long");
    if ((count_ + 1) * 4 > slots_.size() * 3) Resize(count_ + 1, hashOf);
    ++count_;
    Put(hash, number);
  }
  void Reserve(std::size_t count) {
    if (count_ == 0) slots_.assign(SizeFor(count), 0);
  }

 private:
  static constexpr int NumberBits = 22;
  static constexpr std::uint32_t MostNumbers = (1u << NumberBits) - 1;

  static std::size_t SizeFor(std::size_t count) { return std::bit_ceil(count * 4 / 3 + 8); }
  static std::uint32_t TagOf(std::uint64_t hash) { return hash & ((1u << (32 - NumberBits)) - 1); }
  std::size_t PlaceOf(std::uint64_t hash) const {
    return hash >> (64 - std::countr_zero(slots_.size()));
  }
  std::size_t After(std::size_t at) const { return (at + 1) & (slots_.size() - 1); }
  void Put(std::uint64_t hash, std::uint32_t number) {
    std::size_t at = PlaceOf(hash);
    while (slots_[at] != 0) at = After(at);
    slots_[at] = TagOf(hash) << NumberBits | (number + 1);
  }
  template <class HashOfNumber>
  void Resize(std::size_t count, const HashOfNumber& hashOf) {
    const std::vector<std::uint32_t> old = std::move(slots_);
    slots_.assign(SizeFor(count * 3 / 2), 0);
    for (const std::uint32_t slot : old)
      if (slot != 0) Put(hashOf((slot & MostNumbers) - 1), (slot & MostNumbers) - 1);
  }

  std::vector<std::uint32_t> slots_;  // 0: free
  std::size_t count_ = 0;
};

}  // namespace gamedata
