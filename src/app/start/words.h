#pragma once

#include <concepts>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/platform/numbers.h"

namespace app {

class LaunchSwitches;

// What was said at once: the arguments of the launch, or one line such as "-fakespawn -fakerarity".
// A flag counts by standing there, exactly as written; a value is the word behind its name, whose
// letters may be of any case, and never a name itself. Asking for a name that nobody knows throws.
class Words {
 public:
  Words(std::vector<std::string> all, const LaunchSwitches& names);

  // The same words, as whoever has that name reads them.
  Words For(std::string_view name) const;
  std::string Value() const { return Text(name_); }  // empty: there is none
  template <class Number>
  Number ValueOr(Number otherwise) const {
    return NumberOr(name_, otherwise);
  }

  // What belongs to it.
  bool Has(std::string_view name) const;
  std::optional<std::string> ValueOf(std::string_view name) const;
  std::string Text(std::string_view name) const { return ValueOf(name).value_or(""); }
  template <class Number>
  Number NumberOr(std::string_view name, Number otherwise) const {
    if constexpr (std::integral<Number>)
      return engine::ParseInteger<Number>(Text(name)).value_or(otherwise);
    else
      return static_cast<Number>(engine::ParseNumber(Text(name)).value_or(otherwise));
  }

  const std::vector<std::string>& All() const { return all_; }

 private:
  bool IsName(std::string_view word) const;
  void MustKnow(std::string_view name) const;

  std::vector<std::string> all_;
  const LaunchSwitches* names_;
  std::string name_;
};

}  // namespace app
