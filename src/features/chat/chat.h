#pragma once

#include <cstdint>
#include <deque>
#include <filesystem>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/callback.h"
#include "engine/core/event.h"
#include "engine/core/geometry.h"
#include "features/chat/chat_block_list.h"
#include "hud/windows/chat/chat_drawers.h"
#include "net/guard/guard_settings.h"
#include "net/records/chat.h"
#include "world/player/surroundings.h"

namespace engine {
class Clocks;
}
namespace net {
class GameSession;
}
namespace options {
class OptionsStore;
}

namespace features {

class GameMessages;

// Brings what is said into the chat window, and what the player types to the server, which lets the
// own lines come back. Owned by the app; main thread only.
class Chat {
 public:
  // `folder`: where the list of blocked names is kept.
  Chat(hud::HudKit& kit, const GameMessages& messages, options::OptionsStore& options,
       const engine::Clocks& time, const std::filesystem::path& folder);

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around);
  void OnOtherCharacter();

  ChatBlockList Blocked;

  // Every line that is heard, for the bubbles over heads. Speaker 0: not in view by its id.
  struct Spoken {
    net::ChatKind Kind;
    std::uint32_t SpeakerId;
    std::string Speaker, Text;
  };
  engine::Event<Spoken> Spoke;

  std::function<bool()> IsFilterOff = [] { return false; };  // by the server
  engine::Callback<void(std::string_view line)> Command;     // one that begins with "/"

  // `shown`: what the player reads in place of his name; empty: that.
  void WhisperTo(const std::string& name, const std::string& shown = {});
  // Beside the window, whose line stays as it is. Answers why it can't; empty: it is on its way.
  std::string Whisper(const std::string& name, const std::string& text);
  void SpeakToEverybody();  // opens the input line for it
  // As if the player had typed it; sent only when `sends`.
  void Type(std::string line, bool sends);
  // Who whispered last; empty: nobody.
  const std::string& ReplyTo() const { return window_.ReplyTo; }
  std::string ReasonOf(const net::ChatSent& refused) const;  // why nobody has heard it
  void Tell(std::string_view text);                          // the player alone
  void TellNobody();                                         // is there by that name
  bool IsRefused(std::string_view text) const;               // by the word filter
  // Into the input line, which opens.
  void LinkItemToChat(const net::InventoryItem& item);
  // That part of the text can be tapped.
  void AddTapLine(net::ChatKind kind, std::string text, std::string_view part,
                  std::function<void()> tapped);
  // `sent`: by the player.
  void OnChatLine(net::ChatKind kind, const std::string& sender, std::string text, bool sent,
                  const std::optional<net::InventoryItem>& item = {});

 private:
  void Greet();
  void Hear(const net::ChatMessage& message);
  void Echo(const net::ChatSent& sent);
  void Say(const net::ChatSent& sent);
  void Send(const hud::ChatWindow::Message& message);
  struct Said {
    std::string Text;
    std::optional<net::InventoryItem> Item;
    std::string Receiver;  // as the player reads it
  };
  Said TakeSaid(const net::ChatSent& sent);
  void ShowLink(std::int64_t link);
  bool IsMember(net::ChatKind kind) const;
  const net::InventoryItem* Bell() const;  // rung for a line to everybody; null: none left
  std::string SpeakerOf(const net::ChatMessage& message) const;
  std::string DecorateSenderName(const net::ChatMessage& message, std::string name) const;
  engine::Color InkOf(net::ChatKind kind, bool sent) const;
  struct Link {
    std::optional<net::InventoryItem> Item;
    std::function<void()> Tapped;  // without a thing
  };
  std::int64_t Keep(Link link);
  const Link* Kept(std::int64_t link) const;

  hud::HudKit& kit_;
  const GameMessages& messages_;
  options::OptionsStore& options_;
  const engine::Clocks& time_;
  net::GameSession* session_ = nullptr;
  world::Surroundings around_;
  std::vector<engine::Subscription> heard_;

  hud::ChatWindow window_;
  hud::ChatDrawers drawers_;
  double hushedUntil_ = 0;
  bool greets_ = true;          // whoever enters next
  net::ChatSettings settings_;  // of the server

  // What lines link to: the newest ones, the last one with the number `lastLink_`.
  std::deque<Link> links_;
  std::int64_t lastLink_ = 0;
  std::deque<Said> said_;                       // own lines that haven't come back yet
  std::map<std::string, std::string> aliases_;  // names of whom the player knows by these alone
};

}  // namespace features
