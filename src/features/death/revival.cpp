/*
 * Leads the player from death to rising. A change of life opens or closes the window of ways; a
 * choice or the answer to somebody's offer goes to the server, and the window waits until the next
 * change of life or until patience runs out. `Tick` drives all that is timed: the offer, the wait,
 * the announcement and the fortress countdown. The session's state decides who is dead, so
 * `OnSession` has to come before whatever asks for it.
 */
#include "features/death/revival.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

#include "engine/core/clock.h"
#include "engine/gui/gui.h"
#include "engine/log/app_log.h"
#include "engine/log/log.h"
#include "features/messages/game_messages.h"
#include "features/targets/own_side.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/region_rows.h"
#include "gamedata/tables/row_table.h"
#include "hud/game_hud.h"
#include "hud/kit/short_text.h"
#include "hud/panels/player/player_frame.h"
#include "net/records/chat.h"
#include "net/records/entities.h"
#include "net/records/fortress.h"
#include "net/records/growth.h"
#include "net/records/own_character.h"
#include "net/records/party.h"
#include "net/records/revival.h"
#include "net/session/game_session.h"
#include "rules/tables.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace features {

using net::ReviveChoice;

namespace {

// After that the window can be used again, so a lost answer doesn't leave him lying without a
// choice.
constexpr double Patience = 5;        // seconds, for the server's answer
constexpr double AnnouncesFor = 1.5;  // the same, until whoever announces a rising does so again

}  // namespace

Revival::Revival(const Services& services)
    : services_(services), window_(services.Kit), box_(services.Kit) {
  window_.Ways = [this] { return ReviveChoices(); };
  window_.About = [this] { return Prices(); };
  window_.Choose = [this](std::uint8_t choice) {
    // 0 stands for the row that asks for help. It is no way to rise, so it only sends a chat line
    // and the window doesn't wait.
    if (choice != 0) return static_cast<void>(Choose(choice));
    AskForHelp();
    byHand_ = true;
  };
  // Once he has touched the window, `Announce` shows that he rises by hand in place of a
  // countdown.
  window_.Touched = [this] { byHand_ = true; };
  window_.PutAway = [this] {
    if (!around_.Player || !IsDead()) return;
    services_.Messages.Tell(services_.Messages.TextOf("TVM_RISE_LATER"));
    // A change of place closes it too, and a question of somebody else's.
    byHand_ |= engine::Gui::Current() != nullptr;
  };
}

void Revival::OnSession(net::GameSession& session) {
  session_ = &session;
  // Drops the subscriptions to an earlier session before those to the new one are made.
  heard_.clear();
  // Experience and the war decide which ways and prices are shown, so either change refreshes the
  // window.
  heard_.push_back(
      session.On<net::ExpChanged>([this](const net::ExpChanged&) { window_.Changed(); }));
  heard_.push_back(
      session.On<net::FortressWar>([this](const net::FortressWar&) { window_.Changed(); }));
  heard_.push_back(
      session.On<net::EntityStateChanged>([this](const net::EntityStateChanged& change) {
        const bool own = change.UniqueId == session_->OwnCharacter().UniqueId;
        // The record only says that life has changed; which way is read from the session's state.
        if (own && change.Kind == net::EntityStateChanged::Change::Life) IsDead() ? Fall() : Rise();
      }));
  heard_.push_back(session.On<net::ReviveOption>([this](const net::ReviveOption& told) {
    option_ = told.Option;
    window_.Changed();
  }));
  heard_.push_back(session.On<net::ResurrectionOffered>(
      [this](const net::ResurrectionOffered& offer) { Hear(offer); }));
}

void Revival::OnHud(hud::GameHud& hud) {
  hud.Revive = window_;
  hud.Resurrect = box_;
  if (!hud.PlayerFrame) return;
  // The frame offers the way back only while neither the window nor an offer is in sight.
  hud.PlayerFrame->RevivePending = [this] { return IsDead() && !window_.Open && !box_.Open; };
  hud.PlayerFrame->ReopenRevive = [this] { window_.Open = true; };
}

void Revival::OnWorld(const world::Surroundings& around) {
  around_ = around;
  // Only noted here: the next `Tick` looks whether he arrived dead.
  arrived_ = true;
}

void Revival::OnLeaveWorld() {
  // Cleared by hand and not through `EndOffer`, which would open the window again for a dead
  // character.
  offered_ = 0;
  box_.Open = false;
  fortressCount_.Stop();
  answerBy_ = strangeSince_ = 0;
}

double Revival::Now() const {
  return services_.Time.RealTime();
}

bool Revival::IsDead() const {
  return rules::IsDead(session_->OwnCharacter());
}

// Also used to ask again after a refused offer or a lost answer, which is why the waiting is ended
// here.
void Revival::Fall() {
  window_.Waits = false;
  window_.Changed();
  window_.Open = true;
}

// Answers whether the player has taken the matter into his own hands. The time is noted at each
// call, even if the text stays the same, because `Tick` clears an announcement that isn't
// repeated.
bool Revival::Announce(std::string_view way, double seconds) {
  announcedAt_ = Now();
  const std::string text =
      byHand_ ? services_.Messages.TextOf("TVM_RISES_BY_HAND")
              : services_.Messages.TextOf(way, {std::string(hud::CountdownText(seconds))});
  if (text != window_.Coming) window_.Coming = text;
  return byHand_;
}

void Revival::Check() const {
  if (session_ && session_->IsInWorld() && window_.Open && !IsDead())
    throw std::logic_error("He stands, and is asked how he wants to rise");
}

// Called only once the session counts him as alive: for a dead one `EndOffer` would open the
// window again.
void Revival::Rise() {
  window_.Open = window_.Waits = byHand_ = false;
  window_.Coming.clear();
  answerBy_ = 0;
  EndOffer();
  fortressCount_.Stop();
}

void Revival::Await(double seconds) {
  window_.Waits = true;
  answerBy_ = Now() + seconds;
}

void Revival::Tick(double now) {
  if (!around_.Player) return;
  // Fallen before he came: at the last login, or on the way.
  if (std::exchange(arrived_, false) && IsDead()) Fall();
  // Comes before the check for a closed box, so that only an offer that ran out is logged. No
  // answer is sent for it.
  if (offered_ != 0 && now >= box_.Until) {
    EndOffer();
    services_.Messages.AddSystemLogLine(services_.Messages.TextOf("TVM_REVIVE_OVER"));
  }
  // Put aside without an answer: his own ways stay open.
  if (offered_ != 0 && !box_.Open) EndOffer();
  // The server has kept silent for too long: if he is still dead, he may choose again.
  if (answerBy_ > 0 && now >= answerBy_) {
    answerBy_ = 0;
    if (IsDead()) Fall();
  }
  if (!window_.Coming.empty() && now - announcedAt_ > AnnouncesFor) window_.Coming.clear();
  // At most one number for each call, so after a long frame the missed ones follow one by one.
  if (const auto count = fortressCount_.Tick(now)) ShowFortressReviveCount(*count);
  CheckOwnDeathWithoutServer();
}

// For a body that lies dead while the session counts him as alive. This has to last 6 seconds
// without a break: first seen at 100, he is stood up at 106, and one call in between that finds
// all in order starts the count anew. With no health left he isn't touched.
void Revival::CheckOwnDeathWithoutServer() {
  constexpr double Longest = 6;
  const net::OwnCharacterState& own = session_->OwnCharacter();
  if (!around_.Player->Dead || IsDead() || own.Hp == 0) {
    strangeSince_ = 0;
    return;
  }
  if (strangeSince_ == 0) strangeSince_ = Now();
  if (Now() - strangeSince_ < Longest) return;
  engine::LogGame(fmt::format(
      "Own body lay dead with no death from the server and HP {}: stood up again", own.Hp));
  // Puts the windows and waits in order as after any rising; the body itself is stood up
  // separately.
  Rise();
  around_.Player->Revive();
}

Revival::Ways Revival::ReviveChoices() const {
  const hud::SkinPainter& skin = services_.Kit.Skin();
  Ways ways;
  // The number sent is the place in the list: the first way gets `FirstOfFortress`, the second one
  // more. The order of the rules' list therefore has meaning.
  for (const rules::FortressWay& way : FortressWays())
    ways.push_back({std::string(skin.Text(way.TextKey)),
                    static_cast<std::uint8_t>(ReviveChoice::FirstOfFortress + ways.size())});
  // In a fortress at war its own ways replace the usual ones altogether.
  if (!ways.empty()) return ways;
  ways.push_back({std::string(skin.Word("At the return point")), ReviveChoice::AtPoint});
  // Rising on the spot depends on the option the server told last, so this row may come and go
  // while he lies there.
  if (rules::MayRiseHere(session_->OwnCharacter(), option_))
    ways.push_back({std::string(skin.Word("Here")), ReviveChoice::Here});
  ways.push_back({std::string(skin.Word("Ask for help"))});
  return ways;
}

std::string Revival::Prices() const {
  const hud::SkinPainter& skin = services_.Kit.Skin();
  if (!FortressWays().empty()) return std::string(skin.Word("The keep is fought about."));
  const net::OwnCharacterState& own = session_->OwnCharacter();
  // Taken from the same rule that works out the rising itself, so that the price shown is the one
  // that rule gives.
  const auto lost = rules::RisingBy(ReviveChoice::AtPoint, own, services_.Tables).Experience;
  std::string text;
  if (lost > 0)
    text = services_.Messages.TextOf(
        "TVM_REVIVE_PRICE", {std::string(hud::GroupedNumber(static_cast<std::int64_t>(lost)))});
  if (rules::MayRiseHere(own, option_))
    text += "\n" + std::string(skin.Word("Here you rise with little health."));
  return text;
}

// None unless he lies where war is.
std::span<const rules::FortressWay> Revival::FortressWays() const {
  // The war alone isn't enough: the ground under the player has to be one of that fortress's
  // regions. Without a known fortress, a world or a player the answer is empty, and callers fall
  // back to the usual ways.
  const std::uint32_t fortress = services_.Side.FortressAtWar();
  const auto* row = services_.Tables.Data().Fortresses->Find(fortress);
  if (!row || !around_.World || !around_.Player) return {};
  const std::uint16_t region = around_.World->ToRegion(around_.Player->Position).Region;
  if (std::ranges::find(row->Regions, region) == row->Regions.end()) return {};
  return rules::FortressWays(services_.Side.OwnsFortress(fortress),
                             services_.Side.HoldsAnyFortress());
}

bool Revival::Choose(std::uint8_t choice) {
  // If he is alive or nothing could be sent, neither the window nor the timers change.
  if (!IsDead() || !session_->Send(ReviveChoice{choice})) return false;
  // The usual ways keep the window open and waiting; those of a fortress close it and count down.
  if (choice < ReviveChoice::FirstOfFortress) {
    Await(Patience);
    return true;
  }
  const auto wait = static_cast<int>(rules::FortressWait.count());
  // Patience begins only after the countdown, or the window would come back while the numbers
  // still run.
  Await(wait + Patience);
  window_.Open = false;
  // `Start` gives the first number back, so it is shown at once and `Tick` brings the others: a
  // wait of 3 would show 3, 2, 1 and 0.
  ShowFortressReviveCount(fortressCount_.Start(wait, Now()));
  return true;
}

void Revival::ShowFortressReviveCount(int count) {
  services_.Messages.AddNoticeLine(
      services_.Messages.TextOf("UIIT_MSG_FORT_REVIVE_COUNT", {std::to_string(count)}));
}

// The party hears it wherever it is, without one whoever is near.
void Revival::AskForHelp() {
  const auto kind =
      session_->OwnCharacter().Party->InParty ? net::ChatKind::Party : net::ChatKind::All;
  session_->Send(
      net::SendChat{kind, "", std::string(services_.Kit.Skin().Word("Help, please!")), {}});
}

void Revival::Hear(const net::ResurrectionOffered& offer) {
  if (!IsDead()) return;
  const world::EntityManager* registry = around_.Entities.Get();
  // Whoever offers may be out of sight and unknown here; the question then speaks of somebody.
  const auto* caster = registry ? registry->Entities.Find(offer.CasterId) : nullptr;
  const std::string name =
      caster ? caster->Spawn.Name : std::string(services_.Kit.Skin().Word("Somebody"));
  // The offer takes the place of the window. A newer offer replaces the kind and the end of an
  // older one, which goes unanswered.
  window_.Open = false;
  offered_ = offer.Kind;
  box_.Until = Now() + static_cast<double>(rules::OfferLasts.count());
  // The kind is read when he answers, not when he is asked. After the offer has ended it is 0, so
  // even a late yes counts as a refusal.
  box_.Ask(services_.Messages.TextOf("TVM_REVIVE_ASKED", {name}),
           [this](bool yes) { Answer(yes ? offered_ : std::uint8_t{0}); });
}

void Revival::Answer(std::uint8_t kind) {
  // Cleared first, or `Tick` would take the closed box for an offer put aside and open the window
  // during the wait.
  offered_ = 0;
  session_->Send(net::AnswerResurrection{kind});
  if (kind == 0) return Fall();
  Await(Patience);  // refused in words, else he rises
}

// Accepts the open offer without a tap on the box. The kind is passed by value, so it outlasts the
// clearing in `Answer`.
void Revival::AcceptCall() {
  if (offered_ == 0) return;
  box_.Open = false;
  Answer(offered_);
}

void Revival::EndOffer() {
  // Taking the offer out while testing it makes a second call do nothing. The server isn't told;
  // the player just gets his own ways back if he is still dead.
  if (std::exchange(offered_, std::uint8_t{0}) == 0) return;
  box_.Open = false;
  if (around_.Player && IsDead()) Fall();
}

}  // namespace features
