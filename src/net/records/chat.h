#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "net/records/items.h"
#include "net/records/result.h"

namespace net {

enum class ChatKind : std::uint8_t {
  All = 1,
  Whisper = 2,
  GameMaster = 3,
  Party = 4,
  Guild = 5,
  Global = 6,
  Notice = 7,
  Stall = 9,
  Union = 11,
  Entity = 13,  // another one in view
  Academy = 16,
};

inline constexpr UpTo LongestChat{1'000};  // bytes

struct ChatMessage {
  ChatKind Kind = ChatKind::All;
  std::uint32_t SenderId = 0;  // of a line that is heard in view
  std::string Sender;          // of all others but notices
  std::string Text;
  std::optional<InventoryItem> Item;  // a linked one
  bool ById() const {
    return Kind == ChatKind::All || Kind == ChatKind::GameMaster || Kind == ChatKind::Entity;
  }
  void Fields(auto& f) {
    f("Kind", Kind);
    if (ById()) {
      f("SenderId", SenderId);
    } else if (Kind != ChatKind::Notice) {
      f("Sender", Sender);
    }
    f.Chat("Text", Text, LongestChat);
    if (f.More(Item.has_value())) f("Item", Item);
  }
};

struct ChatLineReceived : ChatMessage {};

struct ChatRestricted {
  std::uint8_t Seconds = 0;
  void Fields(auto& f) { f("Seconds", Seconds); }
};

struct SendChat {
  ChatKind Kind = ChatKind::All;
  std::string Receiver;  // of a whisper
  std::string Text;
  std::optional<InventoryItem> Item;
  void Fields(auto& f) {
    f("Kind", Kind);
    if (Kind == ChatKind::Whisper) f("Receiver", Receiver);
    f.Chat("Text", Text, LongestChat);
    if (f.More(Item.has_value())) f("Item", Item);
  }
};

// A line to everybody, which uses up a thing of the bag.
struct SendWholeChat {
  std::uint32_t Count = 0;  // of that thing
  std::uint8_t Slot = 0;
  std::uint16_t TypeWord = 0;
  std::string Text;
  std::optional<InventoryItem> Item;  // a linked one
  void Fields(auto& f) {
    f("Count", Count);
    f("Slot", Slot);
    f("TypeWord", TypeWord);
    f.Chat("Text", Text, LongestChat);
    if (f.More(Item.has_value())) f("Item", Item);
  }
};

// The echo of an own line, or why it wasn't heard.
struct ChatSent {
  net::Result Result;
  ChatKind Kind = ChatKind::All;
  std::string Receiver, Text;
  void Fields(auto& f) {
    f("Result", Result);
    if (!Result.Done()) return;
    f("Kind", Kind);
    f("Receiver", Receiver);
    f.Chat("Text", Text, LongestChat);
  }
};

}  // namespace net
