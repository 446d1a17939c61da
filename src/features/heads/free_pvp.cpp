/*
 * Runs the window in which the player picks a cape for free fights, and tells him in the log what
 * became of it. A choice goes out as SetCape; the selection then follows the messages that come
 * back through the Hear overloads, or is set to what Worn reads. The window asks WhyNot and
 * SecondsLeft for its state, and both read the own character afresh. OnWorld opens the window once
 * for whoever enters with a cape.
 */
#include "features/heads/free_pvp.h"

#include <fmt/format.h>

#include "engine/log/app_log.h"
#include "engine/log/log.h"
#include "features/messages/game_messages.h"
#include "features/own/own_character.h"
#include "hud/hud_kit.h"
#include "net/records/capes.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"
#include "rules/capes.h"
#include "world/entities/entity_manager.h"

namespace features {

namespace {

void Log(const std::string& what) {
  engine::LogGame("FREEPVP " + what);
}

}  // namespace

FreePvp::FreePvp(hud::HudKit& kit, GameMessages& messages, OwnCharacterSource& own)
    : messages_(messages), own_(own), window_(kit) {
  window_.Choose = [this](std::uint8_t cape) { own_.Session().Send(net::SetCape{cape}); };
  window_.WhyNot = [this] { return WhyNot(); };
  window_.SecondsLeft = [this] { return SecondsLeft(); };
  kit.Show(window_);
}

void FreePvp::OnSession(net::GameSession& session) {
  heard_.clear();
  heard_.push_back(session.On<net::SessionStateChanged>([this](const auto& change) {
    using enum net::SessionState;
    // Back at the selection or with the session closed, the next entry may open the window again.
    if (change.State == CharacterSelection || change.State == Closed) shownOnce_ = false;
  }));
  // Whether he may choose depends on these.
  heard_.push_back(session.On<net::EntityStateChanged>([this](const auto& change) {
    if (IsOwn(change.UniqueId)) window_.Changed();
  }));
  heard_.push_back(session.On<net::OwnChanged>([this](const net::OwnChanged& changed) {
    if (changed.Has(net::OwnPart::Bag)) window_.Changed();
  }));
  heard_.push_back(session.On<net::CapeAnswer>([this](const auto& heard) { Hear(heard); }));
  heard_.push_back(session.On<net::CapeChanged>([this](const auto& heard) { Hear(heard); }));
  heard_.push_back(session.On<net::ChangeStarted>([this](const auto& heard) { Hear(heard); }));
  heard_.push_back(session.On<net::ChangeResult>([this](const auto& heard) { Hear(heard); }));
}

void FreePvp::OnWorld(const world::Surroundings& around) {
  around_ = around;
  window_.Select(Worn());
  if (!shownOnce_ && Worn() != 0) window_.Open = true;
  // Set even when no cape is worn: a cape put on later does not open the window at the next call
  // of OnWorld.
  shownOnce_ = true;
}

std::uint8_t FreePvp::Worn() const {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  // A kind above CapeColors counts as no cape, as does a missing own character.
  return own && own->CapeKind <= rules::CapeColors ? own->CapeKind : 0;
}

std::string FreePvp::WhyNot() const {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  return own ? messages_.TextOf(rules::TextKeyOf(rules::WhyNoCape(*own, {}))) : std::string();
}

int FreePvp::SecondsLeft() const {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  // 0 also stands for not knowing: no own character, or no world entered yet.
  return own && around_.Entities ? around_.Entities->Countdowns.SecondsLeft(own->UniqueId) : 0;
}

bool FreePvp::IsOwn(std::uint32_t uniqueId) const {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  return own && own->UniqueId == uniqueId;
}

void FreePvp::Hear(const net::CapeAnswer& answer) {
  // Success is silent here, since the CapeChanged handler moves the selection and writes the line.
  if (answer.Result.Done()) return;
  const auto why = static_cast<rules::CapeRefusal>(answer.Result.Code);
  if (std::string text = messages_.TextOf(rules::TextKeyOf(why)); !text.empty())
    messages_.AddSystemLogLine(std::move(text));
  // After a refusal the window goes to the cape that is still worn.
  window_.Select(Worn());
}

void FreePvp::Hear(const net::CapeChanged& change) {
  if (!IsOwn(change.UniqueId))
    return Log(fmt::format("0xB516 other {:X} cape {}", change.UniqueId, change.Cape));
  Log(fmt::format("0xB516 own cape {}", change.Cape));
  // Uses the cape from the message, so the selection does not depend on the own state being up to
  // date already.
  window_.Select(change.Cape);
  messages_.AddSystemLogLine(messages_.TextOf(change.Cape != 0 ? "TVM_CAPE_ON" : "TVM_CAPE_OFF"));
}

// This handler only logs, and leaves out a start with 0 seconds; the window gets its seconds from
// Countdowns.
void FreePvp::Hear(const net::ChangeStarted& change) {
  if (change.Seconds == 0) return;
  const bool own = IsOwn(change.UniqueId);
  Log(own ? fmt::format("0x3041 own {} s", change.Seconds)
          : fmt::format("0x3041 other {:X} {} s", change.UniqueId, change.Seconds));
}

void FreePvp::Hear(const net::ChangeResult& change) {
  if (!IsOwn(change.UniqueId) || change.Kind != net::ChangeResult::What::CapeCalledOff) return;
  Log(fmt::format("0x3042 own kind {}", static_cast<int>(change.Kind)));
  messages_.AddSystemLogLine(messages_.TextOf("TVM_CAPE_CALLED_OFF"));
  window_.Select(Worn());
}

}  // namespace features
