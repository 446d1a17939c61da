#pragma once

#include <cstdint>
#include <string>

// One player challenges another one, for a stake in silk.
namespace net {

struct BountyChallenge {
  std::string Name;
  std::int32_t Amount = 0;
  void Fields(auto& f) {
    f("Name", Name);
    f("Amount", Amount);
  }
};

// To the newest challenge.
struct BountyAnswer {
  bool Accepts = false;
  void Fields(auto& f) { f("Accepts", Accepts); }
};

struct BountyChallengeRecord {
  std::string Challenger;
  std::int32_t Amount = 0;
  std::uint16_t Seconds = 0;  // to answer
  std::uint8_t Currency = 0;
  void Fields(auto& f) {
    f("Challenger", Challenger);
    f("Amount", Amount);
    f("Seconds", Seconds);
    f("Currency", Currency);
  }
};

// The challenge is settled, whatever it says.
struct BountyMessage {
  std::string Text;
  void Fields(auto& f) { f("Text", Text); }
};

}  // namespace net
