#pragma once

#include <algorithm>
#include <cstdint>
#include <span>
#include <utility>
#include <vector>

namespace realm {

// Where groups look for people: a listing each, by the character who leads it, in the order of
// their coming and a page at a time. `Terms`: what a leader says of his. What joining means is the
// business of whoever owns the board.
template <class Terms>
class Board {
 public:
  static constexpr std::size_t PerPage = 6;

  struct Listing {
    std::uint32_t Number = 0, Leader = 0;  // no other one ever has that number
    Terms Says;
  };

  const Listing& Add(std::uint32_t leader, Terms terms) {
    return all_.emplace_back(++last_, leader, std::move(terms));
  }
  // Null: there is none, or no more.
  Listing* Find(std::uint32_t number) { return FindBy(&Listing::Number, number); }
  Listing* Of(std::uint32_t leader) { return FindBy(&Listing::Leader, leader); }
  void Remove(std::uint32_t number) {
    std::erase_if(all_, [=](auto& l) { return l.Number == number; });
  }

  std::uint8_t Pages() const {  // one at least
    return static_cast<std::uint8_t>(
        std::clamp<std::size_t>((all_.size() + PerPage - 1) / PerPage, 1, 255));
  }
  // From 0; there are that many.
  std::span<const Listing> Page(std::uint8_t page) const {
    const std::size_t from = std::min(page * PerPage, all_.size());
    return std::span(all_).subspan(from, std::min(PerPage, all_.size() - from));
  }

 private:
  Listing* FindBy(std::uint32_t Listing::*field, std::uint32_t value) {
    const auto found = std::ranges::find(all_, value, field);
    return found == all_.end() ? nullptr : &*found;
  }

  std::vector<Listing> all_;
  std::uint32_t last_ = 0;
};

}  // namespace realm
