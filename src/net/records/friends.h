#pragma once

#include <cstdint>
#include <string>

namespace net {

struct AskFriend {
  std::string Name;
  void Fields(auto& f) { f("Name", Name); }
};

struct FriendRequestResult {
  enum class Answer : std::uint8_t { Refused, Accepted, Cancelled };
  Answer Result = Answer::Refused;
  void Fields(auto& f) { f("Result", Result); }
};

// Somebody would like to be a friend.
struct FriendRequested {
  std::uint32_t RequestId = 0, SecondId = 0;
  std::string Name;
  void Fields(auto& f) {
    f("RequestId", RequestId);
    f("SecondId", SecondId);
    f("Name", Name);
  }
};

struct AnswerFriend {
  std::uint32_t RequestId = 0, SecondId = 0;
  bool Accepts = false;
  void Fields(auto& f) {
    f("RequestId", RequestId);
    f("SecondId", SecondId);
    f("Accepts", Accepts);
  }
};

}  // namespace net
