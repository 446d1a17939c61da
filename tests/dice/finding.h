#pragma once

#include <stdexcept>

namespace dice {

// Something that must always hold didn't.
struct Finding : std::runtime_error {
  using std::runtime_error::runtime_error;
};

}  // namespace dice
