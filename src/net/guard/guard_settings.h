#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "net/records/chat.h"

// What the guard says of the server's own features.
namespace net {

// Addresses of the operator; empty ones aren't there.
struct GuardFeatures {
  enum Link : std::uint8_t { ChatServer, FirstPage, SecondPage, ErrorReports, Messenger = 6 };
  std::array<std::string, 7> Links;
  void Fields(auto& f) {
    for (std::string& link : Links) f("Link", link);
  }
};

// How the operator wants the chat to look.
struct ChatSettings {
  struct Ink {
    ChatKind Kind = ChatKind::All;
    bool Sent = false;        // of own lines
    std::uint32_t Color = 0;  // ARGB
    void Fields(auto& f) {
      f("Kind", Kind);
      f("Sent", Sent);
      f("Color", Color);
    }
  };
  bool TimeStamp = false;
  std::vector<Ink> Inks;
  void Fields(auto& f) {
    f("TimeStamp", TimeStamp);
    f("Inks", Inks);
  }
};

// Lines of some channels are taken back.
struct ClearChat {
  static constexpr std::array Kinds{ChatKind::All, ChatKind::Party, ChatKind::Guild,
                                    ChatKind::Union, ChatKind::Academy};
  std::uint8_t Mask = 0;  // a bit for each of them
  void Fields(auto& f) { f("Mask", Mask); }
};

}  // namespace net
