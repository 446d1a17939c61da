#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "net/records/result.h"

namespace net {

struct FriendEntry {
  std::uint32_t Number = 0, RefId = 0;  // the number stays, whatever he is called
  std::string Name;
  bool Online = false;
  void Fields(auto& f) {
    f("Number", Number);
    f("RefId", RefId);
    f("Name", Name);
    f("Online", Online);
  }
  friend bool operator==(const FriendEntry&, const FriendEntry&) = default;
};

struct FriendList {
  static constexpr std::size_t Most = 200;
  std::vector<FriendEntry> Friends;
  void Fields(auto& f) { f("Friends", Friends); }

  const FriendEntry* Find(std::uint32_t number) const;  // null: he isn't among them
  bool IsFull() const { return Friends.size() >= Most; }
  void Put(const FriendEntry& one);   // new, or other than before
  bool Remove(std::uint32_t number);  // false: he wasn't among them
};
struct FriendChanged : FriendEntry {};

struct DeleteFriend {
  std::uint32_t Number = 0;
  void Fields(auto& f) { f("Number", Number); }
};
// By the player himself, by the other one, or because there is no such character any more.
struct FriendDeleted {
  net::Result Result;
  std::uint32_t Number = 0;
  void Fields(auto& f) {
    f("Result", Result);
    if (Result.Done()) f("Number", Number);
  }
};

// What has become of a friendship, by the key of a text.
struct FriendMessage {
  static constexpr std::string_view Concluded = "UIIT_MSG_FRIEND_CONCLUSION";
  std::string Key, Argument;
  void Fields(auto& f) {
    f("Key", Key);
    f("Argument", Argument);
  }
};

// Refusals, as the game messages of friends know them.
enum FriendRefusal : std::uint16_t {
  NobodyToBefriend = 1,
  IsFriendAlready = 2,
  TooManyFriends = 3,
  IsNoFriend = 4,
};
struct FriendFailed {
  std::uint16_t Code = 0;
  void Fields(auto& f) { f("Code", Code); }
};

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
