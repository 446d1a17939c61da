#pragma once

#include "engine/log/log.h"

namespace engine {

// Guards what is called again and again: one that is broken would fill the log, so only its first
// failures are told.
class FewFailures {
 public:
  FewFailures() = default;
  explicit FewFailures(int told) : left_(told) {}

  template <class Call>
  void Guard(const Call& call) {
    try {
      call();
    } catch (...) {
      if (left_ > 0) LogException();
      left_ -= left_ > 0;
    }
  }

 private:
  int left_ = 5;
};

}  // namespace engine
