#pragma once

#include <chrono>
#include <thread>

namespace tests {

// Steps on until something has come true. False when it never came: the limit only keeps a broken
// test from hanging, and a busy machine takes many times as long as an idle one.
template <class Come, class Step>
bool Until(const Come& come, const Step& step) {
  const auto limit = std::chrono::steady_clock::now() + std::chrono::minutes(3);
  while (!come()) {
    if (std::chrono::steady_clock::now() > limit) return false;
    step();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  return true;
}

}  // namespace tests
