#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <string>

#include "net/records/result.h"

namespace net {

// Tells which device this is, so that the guard can know it again.
struct DeviceToken {
  std::array<std::byte, 16> Token{};
  void Fields(auto& f) {
    f.Constant(std::uint8_t{2});
    f.Constant(std::uint8_t{16});
    f.Secret("Token", Token);
  }
};

// The guard wants the account's PIN, or a new one, before a character may join.
struct PasscodeAsk {
  enum class Wish : std::uint8_t { Enter = 1, Create = 2 };  // any other is Enter
  Wish Kind = Wish::Enter;
  std::uint8_t Shortest = 4, Longest = 12;
  std::uint8_t DigitsOnly = 1;  // its lowest bit
  std::uint8_t Tries = 0;
  std::string Message;
  void Fields(auto& f) {
    f("Kind", Kind);
    f("Shortest", Shortest);
    f("Longest", Longest);
    f("DigitsOnly", DigitsOnly);
    f("Tries", Tries);
    f.Note("Message", Message);
  }
};

struct PasscodeReply {
  enum class Outcome : std::uint8_t {
    Accepted = 1,
    NoMoreTries = 2,
    Wrong = 3,
    NoAnswer = 5,
    DeviceRemembered = 7,
  };                                           // any other is refused
  static constexpr std::uint8_t OfChange = 7;  // as Operation
  Outcome Result = Outcome::Accepted;
  std::uint8_t Operation = 0;
  std::uint8_t Number = 0;
  std::uint16_t SecondNumber = 0;
  std::string Message;
  bool Accepted() const {
    return Result == Outcome::Accepted || Result == Outcome::DeviceRemembered;
  }
  void Fields(auto& f) {
    f("Result", Result);
    f("Operation", Operation);
    f("Number", Number);
    f("SecondNumber", SecondNumber);
    f.Note("Message", Message);
  }
};

struct EnterPin {
  static constexpr std::size_t Longest = 32;
  std::string Pin;
  bool Remember = false;  // this device
  void Fields(auto& f) {
    f.Secret("Pin", Pin, UpTo(Longest));
    f("Remember", Remember);
  }
};
struct CreatePin : EnterPin {};
struct GiveUpPin : Empty {};

struct ChangePin {
  enum class Devices : std::uint8_t { Keep = 0, ForgetAll = 2 };
  std::string Current, New;
  Devices Remembered = Devices::Keep;
  void Fields(auto& f) {
    f.Secret("Current", Current, UpTo(EnterPin::Longest));
    f.Secret("New", New, UpTo(EnterPin::Longest));
    f("Remembered", Remembered);
  }
};

// The guard checks that the client is the one it seems to be.
struct GuardChallenge {
  std::array<std::byte, 16> Challenge{};
  void Fields(auto& f) { f.Secret("Challenge", Challenge); }
};
struct GuardIntegrity {
  std::array<std::byte, 32> Proof{};
  void Fields(auto& f) { f.Secret("Proof", Proof); }
};

// The oldest build of the app that may play, after the login and whenever it changes.
struct MinimumBuild {
  std::int32_t Build = 0;
  std::string Link;  // to a newer one
  void Fields(auto& f) {
    f("Build", Build);
    f("Link", Link);
  }
};
struct MinimumBuildChanged : MinimumBuild {};

// Raised for a message of the guard that this client doesn't know.
struct GuardMessageUnknown {
  std::uint8_t Type;
};

}  // namespace net
