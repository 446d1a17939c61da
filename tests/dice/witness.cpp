/*
 * Follows the packets of a client and checks once per frame whether what was promised has come.
 * Join hooks into the session and lets the rules register their listeners; from then on passing
 * packets feed last_, asks_ and the looks in before_, while Step runs the looks of each frame,
 * drops the promises that have come and throws for those overdue. Fail only notes a failure, so
 * that it is thrown from Step and not amid the handling of a packet.
 */
#include "dice/witness.h"

#include <algorithm>
#include <iterator>

#include "app/world/world_entry.h"
#include "app/world/world_hud.h"
#include "dice/finding.h"
#include "dice/rules.h"
#include "engine/core/clock.h"
#include "engine/input/input.h"
#include "engine/platform/texts.h"
#include "hud/game_hud.h"
#include "hud/panels/messages/notices_panel.h"
#include "hud/panels/messages/system_log_panel.h"
#include "net/records/own_character.h"
#include "net/records/world.h"
#include "world/player/player_controller.h"

namespace dice {

Witness::Witness(World& world, dice::Client& client)
    : Client(client),
      world_(world),
      asks_([this](const std::exception& error) { Fail(error.what()); }) {}

void Witness::Join() {
  // The rules register everything anew below; without this, each start would add their listeners
  // once more.
  heard_.clear();
  frames_.clear();
  pictures_.clear();
  before_.clear();
  promises_.clear();
  // The hook that was there is kept and called first. Joining twice in the same session would
  // therefore hear each packet twice.
  Client.Session().PacketLogHook = [this, others = Client.Session().PacketLogHook](
                                       const net::Packet& packet, bool sent) {
    if (others) others(packet, sent);
    HearPacket(packet, sent);
    if (sent) return;
    const auto [first, end] = before_.equal_range(packet.Opcode());
    for (auto look = first; look != end; ++look) look->second();
  };
  // The next place may open within a frame.
  Hears<net::OwnCharacterReceived>([this](const auto&) { Harm(Now()); });
  for (const auto rules : RuleRows)
    for (const Rule rule : rules()) rule(*this);
}

void Witness::HearPacket(const net::Packet& packet, bool sent) {
  const auto& table = net::OpcodeTable::Game();
  const net::OpcodeRow* row = sent ? table.FindRequest(net::ServerKind::Agent, packet)
                                   : table.FindEvent(net::ServerKind::Agent, packet);
  if (!row) return;
  last_[row->Message] = Now();
  // Only requests go through asks_; what is received reaches its listeners through the session
  // itself.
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

bool Witness::IsDisturbed() const {
  const hud::GameHud* hud = Client.Get<app::WorldHud>().Hud();
  return hud && hud->Questions.IsOpen() && hud->Questions.Shown().Unexpected;
}

// A finger may be heard long after the deed: as the game comes to the front again.
double Witness::HandsIdle() const {
  const bool moves = Client.Runs() && !Client.Engine().Inputs().GuiEvents().empty();
  return moves ? 0 : Now() - handAt_;
}

double Witness::Quiet() const {
  // With harm until 100 this is 0 at 98 and 4 at 104. IsQuiet wants more than 5, so Expect takes
  // promises again only after 105 and drops them silently before.
  return std::max(0.0, Now() - std::max(absentUntil_, HarmedUntil()));
}

RealmView Witness::Realm() {
  return world_.Look(Client.Session().OwnCharacter().Name);
}

void Witness::Expect(std::string what, std::function<bool()> came, double within) {
  if (IsQuiet()) promises_.push_back({std::move(what), std::move(came), Now() + within});
}

void Witness::ExpectInTurn(std::string what, std::vector<std::function<Turn()>> steps,
                           double within) {
  // `next` lives on between the calls, so a step that came isn't asked again, and several may come
  // in one call. `Off` jumps to the end and counts as kept. `within` holds for all steps together.
  Expect(
      std::move(what),
      [steps = std::move(steps), next = std::size_t{0}]() mutable {
        while (next < steps.size()) {
          const Turn turn = steps[next]();
          if (turn == Turn::Waits) return false;
          next = turn == Turn::Comes ? next + 1 : steps.size();
        }
        return true;
      },
      within);
}

void Witness::Fail(std::string what) {
  failures_.push_back(std::move(what));
}

void Witness::Look(Picture shown) {
  if (IsAwake() && IsQuiet())
    for (const auto& look : pictures_) look(shown);
}

void Witness::Step() {
  if (!IsAwake()) {
    absentUntil_ = Now();
    promises_.clear();
    return;
  }
  // By the blow that kills, which may be seen before the realm has told of his death.
  const hud::GameHud* hud = Client.Get<app::WorldHud>().Hud();
  const bool falls = Client.Session().OwnCharacter().LifeState == 2 ||
                     (hud && hud->World().Player && hud->World().Player->Dead);
  // A fall clears them in the frame in which it is first seen, not for as long as he lies there:
  // what is promised to him afterwards stands.
  if (Quiet() == 0 || (std::exchange(fallen_, falls) != falls && falls)) promises_.clear();
  for (const auto& look : frames_) look();
  // What has come may promise more.
  std::vector<Promise> waiting = std::exchange(promises_, {});
  std::erase_if(waiting, [](const Promise& promise) { return promise.Came(); });
  promises_.insert(promises_.begin(), std::make_move_iterator(waiting.begin()),
                   std::make_move_iterator(waiting.end()));
  // Only the first is told; the others are dropped with the list.
  if (!failures_.empty()) throw Finding(std::exchange(failures_, {}).front());
  // Checked after Came, so what comes in the very frame in which its time runs out still counts.
  for (const Promise& promise : promises_)
    if (Now() > promise.Until) throw Finding(Broken(promise.What));
}

}  // namespace dice
