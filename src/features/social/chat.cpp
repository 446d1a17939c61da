#include "features/social/chat.h"

#include <memory>

#include "engine/phone/phone_layer.h"
#include "hud/game_hud.h"
#include "hud/windows/chat/chat_drawers.h"
#include "hud/windows/chat/chat_kinds.h"
#include "hud/windows/chat/chat_window.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"
#include "options/options_store.h"
#include "world/entities/entity_manager.h"

namespace features {

using net::ChatKind;

namespace {

constexpr const char* kUnknown = "???";

// Line breaks, real and written ones, are taken out.
void RemoveBreaks(std::string& text) {
  for (std::size_t at; (at = text.find("\\n")) != std::string::npos;) text.erase(at, 2);
  std::erase(text, '\n');
}

}  // namespace

void Chat::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  heard_.push_back(
      session.On<net::ChatLineReceived>([this](const net::ChatLineReceived& line) { Hear(line); }));
  heard_.push_back(session.On<net::ChatSent>([this](const net::ChatSent& sent) { Echo(sent); }));
  heard_.push_back(session.On<net::ChatRestricted>([this](const net::ChatRestricted& restricted) {
    if (hud_ && hud_->Chat) hud_->Chat->Restrict(restricted.Seconds);
  }));
}

void Chat::OnHud(hud::GameHud& hud) {
  hud_ = &hud;
  auto window = std::make_shared<hud::ChatWindow>(hud.Skin(), hud.Layout);
  window->KeyboardHeight = [this] { return phone_.KeyboardHeight(); };
  window->Send = [this](const hud::ChatWindow::Message& message) {
    if (!session_ || !session_->IsInWorld())
      return Say(message.Kind, message.Receiver, message.Text);
    net::SendChat said{message.Kind, message.Receiver, message.Text, {}};
    // A link names the slot of the bag.
    for (const net::InventoryItem& item : session_->OwnCharacter().Inventory)
      if (message.Link != 0 && item.Slot == message.Link) said.Item = item;
    session_->Send(said);
  };
  hud.Drawers = std::make_shared<hud::ChatDrawers>(hud.Skin(), window);
  hud.Chat = std::move(window);
}

void Chat::OnLeaveWorld() {
  hud_ = nullptr;
}

std::string Chat::SpeakerOf(const net::ChatMessage& message) const {
  if (!message.ById()) return message.Sender.empty() ? kUnknown : message.Sender;
  if (message.SenderId == session_->OwnCharacter().UniqueId) return session_->OwnCharacter().Name;
  const auto& entities = hud_->World().Entities;
  const auto* speaker = entities ? entities->Entities.Find(message.SenderId) : nullptr;
  return speaker ? speaker->Spawn.Name : kUnknown;
}

void Chat::Hear(const net::ChatMessage& message) {
  if (!hud_ || !hud_->Chat) return;
  const std::string speaker = SpeakerOf(message);
  // The own line comes back as an echo already.
  if (message.ById() && speaker == session_->OwnCharacter().Name) return;
  if (message.Kind == ChatKind::Whisper) {
    if (!options_.Current().Whispers) return;
    hud_->Chat->AddWhisperPartner(speaker);
  }
  OnChatLine(message.Kind, message.Kind == ChatKind::Notice ? std::string() : speaker, message.Text,
             false);
}

void Chat::Echo(const net::ChatSent& sent) {
  if (!hud_ || !hud_->Chat) return;
  if (sent.Result.Done()) return Say(sent.Kind, sent.Receiver, sent.Text);
  const std::string_view why =
      hud_->Skin().TextOr("UIIT_CHATERR_CANT_FIND_USER", "Nobody by that name is here.");
  hud_->Chat->AddLine(
      {.Kind = ChatKind::All, .Text = std::string(why), .Ink = hud::ColorOf(ChatKind::Notice)});
}

// As the player's own.
void Chat::Say(ChatKind kind, const std::string& receiver, const std::string& text) {
  if (kind == ChatKind::Whisper && hud_ && hud_->Chat) hud_->Chat->AddWhisperPartner(receiver);
  const std::string own = session_ ? session_->OwnCharacter().Name : std::string();
  OnChatLine(kind, kind == ChatKind::Whisper ? receiver : own, text, true);
}

void Chat::OnChatLine(ChatKind kind, const std::string& sender, std::string text, bool sent) {
  if (!hud_ || !hud_->Chat) return;
  RemoveBreaks(text);
  const bool plain = kind == ChatKind::GameMaster && text.starts_with(';');
  if (plain) {
    text.erase(0, 1);
    kind = ChatKind::All;
  }
  const std::string label = LabelOf(kind, sent, hud_->Skin());
  hud_->Chat->AddLine(
      {.Kind = kind, .Text = sender + label + " " + text, .Ink = hud::ColorOf(kind)});
}

}  // namespace features
