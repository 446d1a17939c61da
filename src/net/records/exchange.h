#pragma once

#include <cstdint>

#include "net/records/result.h"

// Two players lay things before each other.
namespace net {

struct AskExchange {
  std::uint32_t UniqueId = 0;
  void Fields(auto& f) { f("UniqueId", UniqueId); }
};

struct ExchangeOpened {  // to both
  net::Result Result;
  std::uint32_t PartnerId = 0;
  void Fields(auto& f) {
    f("Result", Result);
    if (Result.Done()) f("PartnerId", PartnerId);
  }
};

struct CancelExchange : Empty {};

}  // namespace net
