#pragma once

#include <chrono>
#include <thread>

namespace tests {

// Steps on until something has come true. False when it never came: the limit only keeps a broken
// test from hanging, and a busy machine takes many times as long as an idle one.
template <class Come, class Step>
bool Until(const Come& come, const Step& step,
           std::chrono::milliseconds rest = std::chrono::milliseconds(1)) {
  const auto limit = std::chrono::steady_clock::now() + std::chrono::minutes(3);
  while (!come()) {
    if (std::chrono::steady_clock::now() > limit) return false;
    step();
    if (rest.count() > 0) std::this_thread::sleep_for(rest);
  }
  return true;
}

}  // namespace tests
