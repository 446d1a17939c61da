#pragma once

#include <cstdint>

#include "net/records/fields.h"

namespace net {

// How an answer begins: 1 for done, anything else for refused, with the code of a game message.
// After a refusal the body ends, so a record lists its other fields only when `Done`.
struct Result {
  std::uint8_t Value = 1;
  std::uint16_t Code = 0;

  static Result Refused(std::uint16_t code) { return {2, code}; }
  bool Done() const { return Value == 1; }
  void Fields(auto& f) {
    f("Value", Value);
    if (!Done()) f("Code", Code);
  }
};

// A message that carries nothing.
struct Empty {
  void Fields(auto&) {}
};

}  // namespace net
