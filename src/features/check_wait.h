#pragma once

#include <fmt/format.h>
#include <stdexcept>
#include <string_view>

namespace features {

// For `Check`: an answer may get lost, so each wait for one ends. `until`: when this one had to.
inline void CheckWait(std::string_view what, double until, double now) {
  constexpr double Slack = 1;  // a long frame
  if (now > until + Slack)
    throw std::logic_error(fmt::format("{} should have ended {:.0f} s ago", what, now - until));
}

}  // namespace features
