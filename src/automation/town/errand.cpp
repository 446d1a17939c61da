/*
 * Takes the character to somebody in town, opens a talk and carries out a visit's deeds there.
 * Step runs one of three phases: GoThere walks until the person is in view, Greet waits for the
 * talk to stand, and Serve calls Act until it is done or fails. Losing the talk or the world leads
 * back to the walk, a limited number of times. Whatever the end, the route and the hold on the
 * talk are given up.
 */
#include "automation/town/errand.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

#include "automation/walk/map_walker.h"
#include "engine/log/app_log.h"
#include "features/npc/npc_menu.h"
#include "features/npc/npc_talk.h"
#include "hud/hud_kit.h"
#include "world/entities/entity_manager.h"
#include "world/entities/entity_search.h"
#include "world/player/player_controller.h"

namespace hud {
class InventoryWindow;
}

namespace automation {

namespace {

constexpr double Patience = 10, AnswersWithin = 5, LongestWay = 60;  // seconds
constexpr double Breath = 0.25, AsksAgain = 1;                       // between two deeds, and words
constexpr int Attempts = 3;
constexpr float InView = 400;  // units; one goes to him as after a tap

}  // namespace

void Errand::OnWorld(const world::Surroundings& around) {
  around_ = around;
  // Changes of world and broken talks share this count, which only Begin clears, so the third loss
  // of either sort ends the errand.
  if (!Runs()) return;
  // A line was lost, or a ferry was on the way.
  ++losses_ == Attempts ? Finish(State::Refused) : Turn(Phase::Way);
}

// Each phase starts with a fresh clock and its own count of tries; losses_ is left alone, as it
// spans the whole errand.
void Errand::Turn(Phase phase) {
  phase_ = phase;
  since_ = now_;
  next_ = 0;
  tries_ = 0;
  opens_ = false;
}

void Errand::Begin(Visit visit, double now) {
  // Must come first: ending an earlier errand may close the bag, and only then does bagWasOpen_
  // below tell what the player himself had open.
  End();
  visit_ = std::move(visit);
  state_ = State::Runs;
  now_ = now;
  losses_ = 0;
  bagWasOpen_ = services_.Kit.IsOpen<hud::InventoryWindow>();
  talk_ = services_.Talk.Hold();
  Turn(Phase::Way);
}

Errand::State Errand::Step(double now) {
  now_ = now;
  // No clock is looked at while the world is missing, so a long loading screen alone can't end the
  // errand.
  if (Runs() && (!around_.Entities || !around_.Player)) return State::Runs;  // between two places
  if (Runs())
    (this->*(phase_ == Phase::Way    ? &Errand::GoThere
             : phase_ == Phase::Talk ? &Errand::Greet
                                     : &Errand::Serve))();
  // A result is handed out once; the next Step says Idle.
  return Runs() ? State::Runs : std::exchange(state_, State::Idle);
}

void Errand::GoThere() {
  const std::uint32_t him = world::NearestEntityWithRef(*around_.Entities, visit_.Whom);
  if (him != 0 && world::DistanceToEntity(*around_.Entities, him) <= InView) {
    if (IsLed()) services_.Walker.StopRoute();
    way_.reset();
    return Turn(Phase::Talk);
  }
  if (IsLed()) {
    // Keeps moving the start of the wait along with him, so that Patience counts only from the end
    // of the walk.
    since_ = now_;
    return;
  }
  if (way_ && *way_) {  // he may still come
    if (now_ - since_ >= Patience) Finish(State::Silent);
    return;
  }
  if (now_ < next_) return;
  next_ = now_ + AsksAgain;
  way_ = std::make_shared<bool>(false);
  // Three routes may be asked for; the fourth try gives up without asking. A walker that declines
  // at once ends the errand at once.
  if (tries_++ == Attempts || !services_.Walker.MapWalkToNpc(
                                  visit_.Whom, [way = way_] { *way = true; }, true))
    Finish(State::NoWay);
}

void Errand::Greet() {
  features::NpcTalk& talk = services_.Talk;
  if (talk.NpcRef() == visit_.Whom) return Turn(Phase::Deeds);
  const bool waits = talk.IsPending() || services_.Walker.IsWalking();
  // A pending talk or a walk towards him gets up to 60 s. After that, or when nothing is under
  // way, he is spoken to anew, at most three times.
  if ((waits && now_ - since_ < LongestWay) || now_ < next_) return;
  const std::uint32_t him = world::NearestEntityWithRef(*around_.Entities, visit_.Whom);
  if (him == 0 || tries_++ == Attempts) return Finish(State::Silent);
  next_ = now_ + AsksAgain;
  talk.EndTalk();
  talk.TalkTo(him);
}

void Errand::Serve() {
  features::NpcTalk& talk = services_.Talk;
  if (talk.NpcRef() != visit_.Whom)  // he refuses, or something has parted them
    return ++losses_ == Attempts ? Finish(State::Refused) : Turn(Phase::Way);
  if (!talk.Offers(visit_.Option)) return Finish(State::NotOffered);
  if (visit_.IsOpen && !visit_.IsOpen()) {
    if (now_ < next_) return;
    if (tries_++ == Attempts) return Finish(State::Silent);
    next_ = now_ + Patience;
    // Remembers that the option was chosen here. Once it is open, HearAnswer cuts the rest of the
    // 10 s wait down to a quarter of a second.
    opens_ = true;
    return services_.Menu.Choose(visit_.Option);
  }
  if (std::exchange(opens_, false)) HearAnswer();
  if (now_ < next_) return;
  // Set before Act, so that an answer heard during the deed itself can still shorten the wait.
  next_ = now_ + AnswersWithin;
  const Deed deed = visit_.Act();
  if (deed != Deed::Asked) Finish(deed == Deed::Done ? State::Done : State::Refused);
}

void Errand::HearAnswer() {
  // Only ever shortens: with 5 s left it becomes 0.25 s, and a wait that is nearly over stays as
  // it is.
  next_ = std::min(next_, now_ + Breath);
}

void Errand::Finish(State state) {
  // Looked up by the number of the state, so the order must follow that of the enum.
  constexpr std::string_view Names[] = {"called off", "?",           "done",   "no way there",
                                        "no answer",  "not offered", "refused"};
  engine::LogGame(
      fmt::format("MACRO errand to {}: {}", visit_.Whom, Names[static_cast<std::size_t>(state)]));
  if (IsLed()) services_.Walker.StopRoute();
  way_.reset();
  services_.Talk.CallOff();
  services_.Talk.EndTalk();
  talk_.reset();
  if (!bagWasOpen_) services_.Kit.Close<hud::InventoryWindow>();  // opens beside a shop
  state_ = state;
}

void Errand::End() {
  if (Runs()) Finish(State::Idle);
}

// Unlike End, this leaves an open talk and the bag as they are for the player to go on with, and
// only drops what is still pending.
void Errand::HandOver() {
  if (!Runs()) return;
  if (IsLed()) services_.Walker.StopRoute();
  way_.reset();
  services_.Talk.CallOff();
  services_.Menu.CallOff();
  talk_.reset();
  state_ = State::Idle;
}

}  // namespace automation
