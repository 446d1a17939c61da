#pragma once

#include <algorithm>
#include <cstring>
#include <functional>
#include <memory>
#include <string_view>
#include <vector>

namespace gamedata {

// Keeps many short texts in few pieces of memory. Its views live as long as the arena, also when it
// is moved.
class TextArena {
 public:
  std::string_view Keep(std::string_view text) {
    if (text.empty()) return {};
    if (text.size() > left_) Grow(text.size());
    char* const at = next_;
    std::memcpy(at, text.data(), text.size());
    next_ += text.size();
    left_ -= text.size();
    return {at, text.size()};
  }
  // For what rows near each other have in common: it is looked for among the last ones.
  std::string_view KeepShared(std::string_view text) {
    if (text.empty()) return {};
    shared_.resize(64);
    std::string_view& last = shared_[std::hash<std::string_view>()(text) % shared_.size()];
    return last == text ? last : last = Keep(text);
  }
  // The same text where it stands in one that is kept already, if it does.
  std::string_view KeepWithin(std::string_view kept, std::string_view text) {
    const std::size_t at = kept.find(text);
    return at == std::string_view::npos ? Keep(text) : kept.substr(at, text.size());
  }

 private:
  // Most tables are small, so pieces grow with what they hold.
  void Grow(std::size_t atLeast) {
    constexpr std::size_t First = 1 << 10, Greatest = 1 << 16;
    piece_ = std::clamp(piece_ * 2, First, Greatest);
    left_ = std::max(atLeast, piece_);
    next_ = pieces_.emplace_back(new char[left_]).get();
  }
  std::vector<std::unique_ptr<char[]>> pieces_;
  char* next_ = nullptr;
  std::size_t left_ = 0, piece_ = 0;
  std::vector<std::string_view> shared_;
};

}  // namespace gamedata
