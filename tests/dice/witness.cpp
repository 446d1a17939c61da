#include "dice/witness.h"

#include <algorithm>

#include "app/world/world_entry.h"
#include "app/world/world_hud.h"
#include "dice/finding.h"
#include "dice/rules.h"
#include "engine/core/clock.h"
#include "engine/platform/texts.h"
#include "hud/game_hud.h"
#include "hud/panels/messages/notices_panel.h"
#include "hud/panels/messages/system_log_panel.h"
#include "net/records/own_character.h"

namespace dice {

Witness::Witness(World& world, dice::Client& client)
    : Client(client),
      world_(world),
      asks_([this](const std::exception& error) { Fail(error.what()); }) {}

void Witness::Join() {
  heard_.clear();
  frames_.clear();
  promises_.clear();
  Client.Session().PacketLogHook = [this, others = Client.Session().PacketLogHook](
                                       const net::Packet& packet, bool sent) {
    if (others) others(packet, sent);
    HearPacket(packet, sent);
  };
  for (const auto rules : RuleRows)
    for (const Rule rule : rules()) rule(*this);
}

void Witness::HearPacket(const net::Packet& packet, bool sent) {
  const auto& table = net::OpcodeTable::Game();
  const net::OpcodeRow* row = sent ? table.FindRequest(net::ServerKind::Agent, packet)
                                   : table.FindEvent(net::ServerKind::Agent, packet);
  if (!row) return;
  last_[row->Message] = Now();
  if (sent) row->Deliver(row->BodyOf(packet), Client.Session().Tables, asks_);
}

std::uint64_t Witness::Words() {
  const hud::GameHud* hud = Client.Get<app::WorldHud>().Hud();
  if (!hud || !hud->SystemLog || !hud->Notices) return 0;
  using enum hud::NoticesPanel::Kind;
  std::string words = hud->Questions.BoxText();
  for (const auto kind : {Notice, Warning, QuestNote}) words += "|" + hud->Notices->TextOf(kind);
  return engine::StableHash(words) + hud->SystemLog->Lines().Added();
}

bool Witness::IsAwake() const {
  return Client.Runs() && Client.Get<app::WorldEntry>().WorldOpen() && Client.Session().IsInWorld();
}

double Witness::Quiet() const {
  return std::max(0.0, Now() - std::max(harmUntil_, world_.HarmedUntil()));
}

RealmView Witness::Realm() {
  return world_.Look(Client.Session().OwnCharacter().Name);
}

void Witness::Expect(std::string what, std::function<bool()> came, double within) {
  if (IsQuiet()) promises_.push_back({std::move(what), std::move(came), Now() + within});
}

void Witness::Fail(std::string what) {
  failures_.push_back(std::move(what));
}

void Witness::Step() {
  if (!IsAwake()) {
    Harm(Now());
    promises_.clear();
    return;
  }
  const bool falls = Client.Session().OwnCharacter().LifeState == 2;
  if (Quiet() == 0 || (std::exchange(fallen_, falls) != falls && falls)) promises_.clear();
  for (const auto& look : frames_) look();
  std::erase_if(promises_, [](const Promise& promise) { return promise.Came(); });
  if (!failures_.empty()) throw Finding(std::exchange(failures_, {}).front());
  for (const Promise& promise : promises_)
    if (Now() > promise.Until) throw Finding(Broken(promise.What));
}

}  // namespace dice
