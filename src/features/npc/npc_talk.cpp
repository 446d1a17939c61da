/*
 * Brings one's character within reach of an NPC, a gate or a stall, asks for the talk and watches
 * over it until it ends. A click goes through Approach, which asks at once or walks there first;
 * way_ holds the walk and asked_ the question. Hear turns a fitting answer into partner_, the only
 * one at a time, and calls Opened. Tick drives arrival, timeouts and the end of a talk that has
 * lost its ground. ends_ keeps the times of ends that were sent and not yet confirmed, so that
 * their echoes don't end a newer talk.
 */
#include "features/npc/npc_talk.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <glm/geometric.hpp>
#include <stdexcept>
#include <utility>

#include "engine/core/engine.h"
#include "engine/core/random.h"
#include "engine/graphics/camera.h"
#include "engine/log/app_log.h"
#include "engine/log/log.h"
#include "features/check_wait.h"
#include "hud/hud_kit.h"
#include "hud/registry/hud_window.h"
#include "hud/windows/amount/store_amount_box.h"
#include "net/records/merchants.h"
#include "net/session/game_session.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace features {

namespace {

constexpr float TalkReach = 240, GateReach = 800, StallReach = 100, Beside = 40;
constexpr float Nearest = 20,
                Farthest = 0.9f;     // how near one goes: units, and a share of the reach
constexpr float NearEnough = 30;     // to the place where one was to stand
constexpr double AnswersWithin = 3;  // seconds; later it is an answer to something else
constexpr double EndsWithin = 30;    // the same, for the end of a talk

}  // namespace

void NpcTalk::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  heard_.push_back(session.On<net::NpcSelectAnswered>(
      [this](const net::NpcSelectAnswered& answer) { Hear(answer); }));
  heard_.push_back(
      session.On<net::NpcTalkEnded>([this](const net::NpcTalkEnded&) { HearEnded(); }));
  heard_.push_back(session.On<net::TalkBroken>([this](const net::TalkBroken&) { EndTalk(); }));
}

void NpcTalk::OnRegistry(world::EntityManager& registry) {
  registry.Taps.NpcClicked = [this](std::uint32_t id, engine::Vec2) { TalkTo(id); };
  registry.Taps.StallTapped = [this](std::uint32_t id) { VisitStall(id); };
  taken_ = registry.Taps.TakesOver.Subscribe([this] { Drop(); });
  turned_ = registry.Taps.TurnsAway.Subscribe([this] { Drop(); });
}

void NpcTalk::CallOff() {
  way_.reset();
  asked_.reset();
}

void NpcTalk::Drop() {
  CallOff();
  EndTalk();
}

void NpcTalk::OnLeaveWorld() {
  CallOff();
  // No echo is awaited across worlds, and Forget, unlike EndTalk, sends nothing.
  ends_.clear();
  Forget();
}

void NpcTalk::Tick(double now) {
  // What was said while the game lay in the background is heard only now.
  constexpr double Away = 5;
  // Shifts the ends by the time away, so that they don't grow old unheard. With the last tick at
  // 100 and this one at 140, an end sent at 98 moves to 138 and is still 2 seconds old; at 42 it
  // would be dropped, and its echo would end the present talk.
  if (const double passed = now - now_; passed > Away)
    for (double& end : ends_) end += passed;
  now_ = now;
  if (partner_ && !GoesOn()) EndTalk();
  // Tested before arrival: whoever was sent elsewhere on the way must not ask when he stops there.
  if (way_ && GoesElsewhere()) way_.reset();
  if (way_ && around_.Player && !around_.Player->HasOrder()) Arrive();
  // Missed is set in the same step, so the line is said once. asked_ stays, and a late answer can
  // still begin the talk.
  if (asked_ && now - asked_->When >= AnswersWithin && !std::exchange(asked_->Missed, true))
    kit_.AddSystemLogLine(kit_.Skin().Word("No answer yet. Try again."), 0);
}

void NpcTalk::Check() const {
  // A window of the talk may be open only while there is a partner, since Forget closes them all.
  for (const hud::HudWindow* window : windows_)
    if (window->Open && !partner_)
      throw std::logic_error("Nobody talks, and a window is open: " + std::string(window->Name()));
  if (asked_ && !asked_->Missed)
    CheckWait("The wait for a talk", asked_->When + AnswersWithin, now_);
}

bool NpcTalk::GoesElsewhere() const {
  const auto goal = around_.Player ? around_.Player->Goal() : std::nullopt;
  // Measured on the ground, without height. No goal counts as not going elsewhere, which leaves
  // the decision to Arrive.
  return goal && std::hypot(goal->x - way_->Goal.x, goal->z - way_->Goal.z) > NearEnough;
}

void NpcTalk::Arrive() {
  const world::PlayerController& player = *around_.Player;
  // Taken out first, so that an arrival that fails isn't tried again at each tick.
  const Way way = *std::exchange(way_, std::nullopt);
  const auto* entity = around_.Entities->Entities.Find(way.Id);
  if (!entity || player.IsWalking()) return;  // by the stick, somewhere else
  const engine::Vec3 rest = way.Goal - player.Position;
  // Either is enough: he stands where he was to stand, or the partner is within reach from here.
  if (std::hypot(rest.x, rest.z) <= NearEnough ||
      glm::distance(entity->Position, player.Position) <= way.Reach)
    return Ask(way.Id, way.Reach);
  constexpr float Step = 10;
  // The rest is longer than 30 on the ground here, so it can be normalized. Something is blamed
  // only if a step of 10 towards the goal is blocked; other stops pass without a word.
  const engine::Vec3 next = player.Position + glm::normalize(rest) * Step;
  if (around_.World->TraceWalk(player.Position, next).Stopped())
    kit_.AddSystemLogLine(kit_.Skin().Word("Something is in the way."), 0);
}

// He is there and faced, one lives, and there is something to look at.
bool NpcTalk::GoesOn() {
  const world::EntityManager* registry = around_.Entities.Get();
  const world::Figure* own = registry ? registry->OwnFigure() : nullptr;
  if (!own || own->Dead || !registry->Entities.Find(NpcId())) return false;
  const bool selected = registry->Selected == NpcId();
  // Callers make sure that there is a partner. Only the change from selected to not selected ends
  // the talk; one who hasn't been selected yet goes on.
  if (std::exchange(partner_->WasSelected, selected) && !selected) return false;
  // A count above one means that somebody else shares hold_, which keeps the talk alive without an
  // open window.
  return hold_.use_count() > 1 ||
         std::ranges::any_of(windows_, [](const hud::HudWindow* window) { return window->Open; });
}

std::optional<float> NpcTalk::PartnerOnScreen() const {
  const auto* partner = around_.Entities ? around_.Entities->Entities.Find(NpcId()) : nullptr;
  const engine::Camera* camera = engine::MainCamera();
  if (!partner || !camera) return std::nullopt;
  const engine::Vec3 at = camera->WorldToScreen(partner->Position);
  // A point behind the camera has no useful place on the screen.
  return at.z > 0 ? std::optional(at.x) : std::nullopt;
}

float NpcTalk::ReachOf(net::EntityKind kind) {
  return kind == net::EntityKind::Gate ? GateReach : TalkReach;
}

void NpcTalk::TalkTo(std::uint32_t id) {
  // A talk may have lost its ground since the last tick; left in place, it would swallow this
  // click.
  if (partner_ && !GoesOn()) EndTalk();
  const auto* entity = around_.Player ? around_.Entities->Entities.Find(id) : nullptr;
  // More clicks on the same one are ignored for 3 seconds, while a click on another goes through.
  const bool waits = asked_ && asked_->Id == id && now_ - asked_->When < AnswersWithin;
  if (!entity || partner_ || waits || around_.Player->Dead) return;
  Approach(id, ReachOf(entity->Kind()));
}

void NpcTalk::VisitStall(std::uint32_t keeper) {
  if (!MayVisit() || !around_.Player || around_.Player->Dead) return;
  // Unlike a click on an NPC, a visit to a stall ends the talk that is going on.
  Drop();
  Approach(keeper, StallReach);
}

void NpcTalk::Approach(std::uint32_t id, float reach) {
  const auto* entity = around_.Player ? around_.Entities->Entities.Find(id) : nullptr;
  if (!entity) return;
  world::PlayerController& player = *around_.Player;
  const float distance = glm::distance(entity->Position, player.Position);
  if (distance <= reach) return Ask(id, reach);
  // Not everybody to the same spot.
  const float rest =
      reach <= Beside ? reach / 2 : player.OwnEngine().Dice().Float(Nearest, Farthest * reach);
  const bool isStall = entity->Kind() == net::EntityKind::Character;
  engine::LogGame(fmt::format("{} {} at {:.0f}, out of reach {:.0f}: walking to {:.0f} from it",
                              isStall ? "Stall" : "NPC talk", id, distance, reach, rest));
  const engine::Vec3 way = player.Position - entity->Position;
  // The goal lies on the line between the two, at rest units from the partner. At distance 500 and
  // rest 100 it is a fifth of the way back to the player. For a reach of 240, rest falls between
  // 20 and 216. The distance exceeds the reach here, so it isn't zero.
  const engine::Vec3 goal = entity->Position + way * (rest / distance);
  // If the straight way is blocked and a way around is found, AskFromHere follows it and way_
  // stays unset. If none is found, he walks straight on, and Arrive judges where he stops.
  if (around_.World->TraceWalk(player.Position, goal).Stopped() &&
      GoAround(entity->Position, [this, id, reach] { AskFromHere(id, reach); }))
    return;
  player.WalkToSpot(goal);
  way_ = {id, reach, goal};
}

// Led around whatever was in the way, he may still be kept off: there is no second time.
void NpcTalk::AskFromHere(std::uint32_t id, float reach) {
  const auto* entity = around_.Player ? around_.Entities->Entities.Find(id) : nullptr;
  if (!entity) return;
  // After a detour a reach of 40 is widened to 80, while 240 stays as it is.
  if (glm::distance(entity->Position, around_.Player->Position) <= std::max(reach, 2 * Beside))
    return Ask(id, reach);
  kit_.AddSystemLogLine(kit_.Skin().Word("Something is in the way."), 0);
}

void NpcTalk::Ask(std::uint32_t id, float reach) {
  way_.reset();
  const auto* entity = around_.Entities->Entities.Find(id);
  if (entity && entity->Kind() == net::EntityKind::Character) {
    engine::LogGame(fmt::format("Stall {} entered at {:.0f} (0x70B3)", id,
                                glm::distance(entity->Position, around_.Player->Position)));
    // A stall is entered without SelectEntity, so asked_ isn't set for it.
    return AtStall(id);
  }
  if (entity)
    engine::LogGame(fmt::format("NPC talk {} asked at {:.0f} (reach {:.0f})", id,
                                glm::distance(entity->Position, around_.Player->Position), reach));
  // The second value marks a question from close by; HearRefused doesn't walk nearer after that
  // one.
  if (session_->Send(net::SelectEntity{id})) asked_ = {id, reach <= Beside, now_};
}

void NpcTalk::Hear(const net::NpcSelectAnswer& answer) {
  if (!answer.Result.Done()) return HearRefused(answer.Result.Code);
  // One faces one at a time: for the server the talk is over.
  if (partner_ && answer.UniqueId != NpcId()) EndTalk();
  if (answer.Kind != net::EntityKind::Npc && answer.Kind != net::EntityKind::Gate)
    return;  // somebody else was selected
  // A partner still here is the one who answers, since any other was ended above. A repeated
  // answer from him changes nothing; anybody else is told that the talk is over.
  if (!asked_ || asked_->Id != answer.UniqueId || partner_) {
    // He has gone elsewhere meanwhile, or asks somebody else.
    if (NpcId() != answer.UniqueId && session_->Send(net::EndTalk{answer.UniqueId}))
      ends_.push_back(now_);
    return;
  }
  asked_.reset();
  const auto* entity = around_.Entities->Entities.Find(answer.UniqueId);
  // The partner must be set before Opened, which builds the menu from him. An entity that is gone
  // leaves the reference at 0.
  partner_ = Partner{answer, entity ? entity->Spawn.RefId : 0};
  Opened(answer);
}

void NpcTalk::HearRefused(std::uint16_t code) {
  constexpr int Things = 1;
  const auto asked = std::exchange(asked_, std::nullopt);
  kit_.ShowGameMessage(Things, code);
  // A refusal from afar leads to one more try from within 40 units. That question is marked as
  // near, so a second refusal stops here instead of walking forever. A refusal after 3 seconds
  // only shows its message.
  if (!asked || asked->Near || now_ - asked->When >= AnswersWithin) return;
  engine::LogGame(fmt::format("NPC {} refused the talk from afar, walking nearer", asked->Id));
  Approach(asked->Id, Beside);
}

// What ends one's own talks comes back for each of them; anything else ends the present one.
void NpcTalk::HearEnded() {
  std::erase_if(ends_, [this](double when) { return now_ - when > EndsWithin; });
  if (ends_.empty()) return Forget();
  // With A ended and B begun, the echo for A takes away the oldest entry, and B goes on. Entries
  // older than 30 seconds were dropped above, as their echo no longer counts.
  ends_.erase(ends_.begin());
}

bool NpcTalk::IsEnding() const {
  return !partner_ &&
         std::ranges::any_of(ends_, [this](double when) { return now_ - when <= EndsWithin; });
}

void NpcTalk::EndTalk() {
  // The id is read first, because Forget clears the partner that it comes from.
  const std::uint32_t npc = NpcId();
  if (npc == 0) return;
  Forget();
  if (session_->Send(net::EndTalk{npc})) ends_.push_back(now_);
}

void NpcTalk::Forget() {
  // Cleared before the windows close, so a call that comes back here meanwhile finds nobody, and
  // Ended is raised once for each talk.
  if (!std::exchange(partner_, std::nullopt)) return;
  for (hud::HudWindow* window : windows_)
    if (window->Open) window->Close();
  // Whatever they have asked is off.
  kit_.Questions.CloseBoxByKey(this);
  kit_.StoreBox->Close();
  Ended.Raise();
}

void NpcTalk::AskYesNo(std::string text, std::string second, std::function<void()> yes) {
  // The key ties the question to this talk, so that Forget can take it away unanswered.
  kit_.Questions.Ask({.Text = std::move(text),
                      .Note = std::move(second),
                      .Answers = kit_.Questions.YesNo(std::move(yes)),
                      .Key = this});
}

bool NpcTalk::Offers(net::TalkOption option) const {
  return partner_ && std::ranges::find(partner_->Answer.TalkOptions, option) !=
                         partner_->Answer.TalkOptions.end();
}

}  // namespace features
