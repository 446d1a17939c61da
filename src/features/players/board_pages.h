#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <utility>
#include <vector>

namespace features {

// What a board shows that comes from the server page by page: one of them, or, while something is
// looked for, whatever fits of all. `Listing` has a `Number`.
template <class Listing>
class BoardPages {
 public:
  using Condition = std::function<bool(const Listing&)>;
  explicit BoardPages(std::function<void(std::uint8_t page)> ask) : ask_(std::move(ask)) {}

  // Without a condition it is the first page, as the server has it.
  void Search(Condition fits) {
    fits_ = std::move(fits);
    Want(0);
  }
  void Turn(int page) { Want(fits_ ? 0 : page); }
  // Whether all that was asked for is there now.
  bool Hear(std::uint8_t page, std::uint8_t pages, const std::vector<Listing>& listings) {
    // One that has been asked for before, or has become the last one since.
    if (!Waiting || (page != wanted_ && page + 1 != pages)) return false;
    for (const Listing& listing : listings)
      if (!fits_ || fits_(listing)) gathered_.push_back(listing);
    if (fits_ && page + 1 < pages) {
      ask_(wanted_ = static_cast<std::uint8_t>(page + 1));
      return false;
    }
    Waiting = false;
    Page = fits_ ? 0 : page;
    Pages = fits_ ? 1 : std::max<int>(1, pages);
    Listings = std::exchange(gathered_, {});
    return true;
  }
  void Remove(std::uint32_t number) {
    for (auto* all : {&Listings, &gathered_})
      std::erase_if(*all, [number](const Listing& one) { return one.Number == number; });
  }
  const Listing* Find(std::uint32_t number) const {  // null: it isn't shown
    const auto found = std::ranges::find(Listings, number, &Listing::Number);
    return found == Listings.end() ? nullptr : &*found;
  }
  void Forget() {
    fits_ = {};
    Listings.clear();
    gathered_.clear();
    Page = 0;
    Pages = 1;
    Waiting = false;
  }

  std::vector<Listing> Listings;
  int Page = 0, Pages = 1;  // from 0
  bool Waiting = false;

 private:
  void Want(int page) {
    gathered_.clear();
    Waiting = true;
    ask_(wanted_ = static_cast<std::uint8_t>(page));
  }

  std::function<void(std::uint8_t page)> ask_;
  Condition fits_;
  std::vector<Listing> gathered_;
  std::uint8_t wanted_ = 0;
};

}  // namespace features
