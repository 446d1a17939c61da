#pragma once

#include <cstdint>
#include <map>
#include <string_view>

#include "realm/groups/invitations.h"

namespace realm {

class Realm;

// Two players who have agreed to fight wear capes of two colours, until one of them falls or leaves
// the place; then both have their own again, and a truce. Meanwhile nobody else may strike either.
class Duels {
 public:
  explicit Duels(Realm& realm);

  void Challenge(PracticeCharacter& asker, std::string_view name, std::int32_t amount);
  bool IsFighting(const PracticeCharacter& one) const;
  // By the rules of duels; 0: they have nothing against it.
  std::uint16_t RefusalOfBlow(const PracticeCharacter& one, const PracticeCharacter& other) const;

 private:
  bool MayBegin(const PracticeCharacter& one, const PracticeCharacter& other) const;
  void Hear(PracticeCharacter& asker, PracticeCharacter& asked, Invitations::Reply reply);
  void Begin(PracticeCharacter& one, PracticeCharacter& other);
  void End(const PracticeCharacter& loser, bool fallen);

  struct Side {
    std::uint32_t Opponent = 0;  // by his number
    std::uint8_t Cape = 0;       // that he wore before
    Time Truce{};                // until then, when it is over
  };
  Realm& realm_;
  std::map<std::uint32_t, Side> sides_;
};

}  // namespace realm
