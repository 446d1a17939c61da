#pragma once

#include <cstdint>

namespace net {

enum class BagKind : std::uint8_t {
  Own,  // with what is worn in its first slots
  Costumes,
  Storage,
  GuildStorage,
  Pet,
  Transport,
  Exchange,  // what is laid out there, and in a stall
  Stall,
  Sold,  // what a shop still gives back
};

// Where a thing lies: in the bag of that kind and owner, beside the number of its slot.
struct BagId {
  BagKind Kind = BagKind::Own;
  std::uint32_t Owner = 0;  // a pet, a transport, somebody else; 0: the own character or its guild
  bool operator==(const BagId&) const = default;
};

}  // namespace net
