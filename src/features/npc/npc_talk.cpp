#include "features/npc/npc_talk.h"

#include <cmath>
#include <fmt/format.h>
#include <glm/geometric.hpp>

#include "engine/core/engine.h"
#include "engine/core/random.h"
#include "engine/log/log.h"
#include "hud/hud_kit.h"
#include "net/session/game_session.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace features {

namespace {

constexpr float TalkReach = 240, GateReach = 800, Beside = 40;
constexpr float Nearest = 20,
                Farthest = 0.9f;     // how near one goes: units, and a share of the reach
constexpr float NearEnough = 30;     // to the place where one was to stand
constexpr double AnswersWithin = 3;  // seconds; later it is an answer to something else

}  // namespace

void NpcTalk::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  heard_.push_back(session.On<net::NpcSelectAnswered>(
      [this](const net::NpcSelectAnswered& answer) { Hear(answer); }));
  heard_.push_back(
      session.On<net::NpcTalkEnded>([this](const net::NpcTalkEnded&) { current_ = 0; }));
}

void NpcTalk::OnRegistry(world::EntityManager& registry) {
  registry.Taps.NpcClicked = [this](std::uint32_t id, engine::Vec2) { TalkTo(id); };
  tapped_ = registry.Taps.TakesOver.Subscribe([this] { way_.reset(); });
}

void NpcTalk::OnLeaveWorld() {
  way_.reset();
  asked_.reset();
  current_ = 0;
}

void NpcTalk::Tick(double now) {
  now_ = now;
  if (!way_ || !around_.Player) return;
  const world::PlayerController& player = *around_.Player;
  if (player.HasOrder()) return;
  const Way way = *std::exchange(way_, std::nullopt);
  const auto* entity = around_.Entities->Entities.Find(way.Id);
  if (!entity || player.IsWalking()) return;  // by the stick, somewhere else
  const engine::Vec3 rest = way.Goal - player.Position;
  if (std::hypot(rest.x, rest.z) <= NearEnough ||
      glm::distance(entity->Position, player.Position) <= way.Reach)
    Ask(way.Id, way.Reach);
}

void NpcTalk::TalkTo(std::uint32_t id) {
  const auto* entity = around_.Player ? around_.Entities->Entities.Find(id) : nullptr;
  if (entity && id != current_)
    Approach(id, entity->Kind() == net::EntityKind::Gate ? GateReach : TalkReach);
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
  engine::Log(fmt::format(
      "[Tornvale] NPC talk {} at {:.0f}, out of reach {:.0f}: walking to {:.0f} from it", id,
      distance, reach, rest));
  const engine::Vec3 way = player.Position - entity->Position;
  const engine::Vec3 goal = entity->Position + way * (rest / distance);
  player.WalkToSpot(goal);
  way_ = {id, reach, goal};
}

void NpcTalk::Ask(std::uint32_t id, float reach) {
  if (session_->Send(net::SelectEntity{id})) asked_ = {id, reach <= Beside, now_};
}

void NpcTalk::Hear(const net::NpcSelectAnswer& answer) {
  const bool talks = answer.Kind == net::EntityKind::Npc || answer.Kind == net::EntityKind::Gate;
  if (answer.Result.Done() && !talks) return;  // somebody else was selected
  const auto asked = std::exchange(asked_, std::nullopt);
  if (!answer.Result.Done()) {
    kit_.ShowGameMessage(1, answer.Result.Code);
    if (asked && !asked->Near && now_ - asked->When < AnswersWithin) Approach(asked->Id, Beside);
    return;
  }
  current_ = answer.UniqueId;
  if (Opened)
    Opened(answer);
  else
    EndTalk();
}

void NpcTalk::EndTalk() {
  if (current_ != 0) session_->Send(net::EndTalk{current_});
}

}  // namespace features
