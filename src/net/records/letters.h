#pragma once

#include <cstdint>
#include <string>

namespace net {

struct LetterArrived {
  std::uint32_t Number = 0;
  std::string Sender;
  void Fields(auto& f) {
    f("Number", Number);
    f("Sender", Sender);
  }
};

}  // namespace net
