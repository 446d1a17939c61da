#pragma once

#include <cstdint>
#include <initializer_list>

namespace net {

enum class OwnPart : std::uint8_t {
  Bag,      // what he carries and wears, his gold, and what of it lies before others
  Storage,  // his and the guild's, and what merchants have bought of him
  PetBags,
  Party,
  Guild,
  Academy,
  Friends,
  Level,
  Skills,  // and masteries
  Quests,
};

// Parts of the own character's state have changed. The session raises it once a step, after all
// that the servers say: whoever has built something from these parts builds it anew.
class OwnChanged {
 public:
  constexpr OwnChanged(std::initializer_list<OwnPart> parts) {
    for (const OwnPart part : parts) bits_ |= 1u << static_cast<int>(part);
  }
  static constexpr OwnChanged All() {
    OwnChanged all{};
    all.bits_ = ~0u;
    return all;
  }

  constexpr bool Any() const { return bits_ != 0; }
  constexpr bool Has(OwnPart part) const { return HasAny({part}); }
  constexpr bool HasAny(OwnChanged parts) const { return (bits_ & parts.bits_) != 0; }
  constexpr void Add(OwnChanged more) { bits_ |= more.bits_; }

 private:
  std::uint32_t bits_ = 0;
};

}  // namespace net
