#pragma once

#include <cstdint>
#include <string_view>

namespace engine {

// Names a control between events, whatever text it shows and wherever it stands. Two components may
// use the same names.
class GuiId {
 public:
  constexpr GuiId() = default;
  constexpr GuiId(const char* name) : GuiId(std::string_view(name)) {}
  constexpr GuiId(std::string_view name, std::uint64_t index = 0) : value_(14695981039346656037u) {
    for (char letter : name)
      value_ = (value_ ^ static_cast<unsigned char>(letter)) * 1099511628211u;
    value_ = (value_ ^ index) * 1099511628211u;
  }
  constexpr explicit GuiId(std::uint64_t number) : GuiId({}, number) {}
  // Of a control inside a part that has many of its kind.
  constexpr GuiId In(GuiId outer) const {
    GuiId inner;
    inner.value_ = outer.value_ == 0 ? value_ : (outer.value_ * 31 ^ value_) * 1099511628211u;
    return inner;
  }
  constexpr std::uint64_t Value() const { return value_; }
  friend constexpr bool operator==(GuiId, GuiId) = default;

 private:
  std::uint64_t value_ = 0;
};

}  // namespace engine
