/*
 * Fills the registry's question and order slots, so that it can ask about the own character and
 * direct him without holding him. Questions are answered from the player controller or from the
 * session's character record, and orders go straight on to the controller. Each closure that needs
 * the controller has its own copy of the handle and tests it when called. The session owner is
 * held by reference, so it has to live as long as the slots are used.
 */
#include "app/world/own_character_links.h"

#include "app/session/session_owner.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace app {

using engine::Vec3;
using world::PlayerController;

namespace {

constexpr std::uint8_t Walks = 2, Runs = 3, Sits = 4;  // motion states

// The point above him where his name plate hangs: the top of the shape at rest, times the height
// scale of the root, added to his position. A rest height of 2 at scale 1.5 gives a point 3 above
// his feet. It is taken from the rest bounds, so it doesn't follow the pose. Without a body, a
// shape or bounds there is no point.
std::optional<Vec3> HeadOf(const PlayerController& player) {
  const world::BodyModel* body = player.Model();
  if (!body || !body->Shape() || body->Shape()->RestBounds().Empty()) return std::nullopt;
  const float height = body->Shape()->RestBounds().Greatest.y * body->Root().LocalScale().y;
  return player.Position() + Vec3(0, height, 0);
}

void JoinQuestions(world::OwnCharacterQuestions& self,
                   const engine::Handle<PlayerController>& player, const SessionOwner& owner) {
  // Without a player the position reads as the origin and the model as null.
  self.SelfPosition = [player] { return player ? player->Position() : Vec3(0); };
  self.SelfModel = [player] { return player ? player->Model() : nullptr; };
  // These three read the session's record at the time of the call, so they are answered even when
  // there is no player.
  self.SelfRefObjId = [&owner] { return owner.Session().OwnCharacter().RefObjId; };
  self.SelfName = [&owner] { return owner.Session().OwnCharacter().Name; };
  self.SelfHwanLevel = [&owner] { return owner.Session().OwnCharacter().BerserkLevel; };
  self.SelfDead = [player] { return player && player->Dead(); };
  self.SelfStopKept = [player] { return player && player->KeepsWalking(); };
  self.SelfPlateAnchor = [player] { return player ? HeadOf(*player) : std::nullopt; };
  self.SelfHasOrder = [player] { return player && player->HasOrder(); };
}

// Hands an order on for as long as there is somebody to carry it out.
template <class... Values, class Operation>
auto To(const engine::Handle<PlayerController>& player, Operation operation) {
  // The values are taken by value and moved on, so that a callback or a source function reaches
  // the controller without another copy.
  return [player, operation](Values... values) {
    if (player) operation(*player, std::move(values)...);
  };
}

void JoinWalks(world::OwnCharacterOrders& orders, const engine::Handle<PlayerController>& player) {
  orders.SelfMoveOrder =
      To<Vec3>(player, [](PlayerController& own, Vec3 goal) { own.OrderedTo(goal); });
  orders.SelfCorrected = To<Vec3, world::CorrectionKind>(
      player, [](PlayerController& own, Vec3 place, world::CorrectionKind why) {
        own.SnapOrKeepGap(place, why);
      });
  orders.SelfEchoNoSource =
      To<Vec3>(player, [](PlayerController& own, Vec3 goal) { own.HearEchoWithoutSource(goal); });
  orders.SelfStopOrder = To<>(player, [](PlayerController& own) { own.StandStill(); });
  orders.SelfFaced = To<world::Yaw>(player, [](PlayerController& own, world::Yaw facing) {
    // A facing that comes while he walks is dropped, not kept for later.
    if (!own.IsWalking()) own.SetPendingYaw(facing);
  });
  orders.SelfMotion = To<std::uint8_t>(player, [](PlayerController& own, std::uint8_t motion) {
    // Only the two gaits change the pace; every other state leaves it as it was. So 3 makes him
    // run and stand up, 4 sits him down with his pace kept, and any other value just ends sitting.
    if (motion == Walks || motion == Runs) own.Walking = motion == Walks;
    own.SetSitting(motion == Sits, true);
  });
}

void JoinFights(world::OwnCharacterOrders& orders, const engine::Handle<PlayerController>& player) {
  orders.SelfAttacked = To<std::optional<Vec3>, world::TimedAction>(
      player, [](PlayerController& own, std::optional<Vec3> at, const world::TimedAction& action) {
        own.PlayTimedAction(at, action);
      });
  orders.SelfActionEnded = To<>(player, [](PlayerController& own) { own.EndActionLock(); });
  orders.SelfStruck = To<>(player, [](PlayerController& own) { own.Flinch(); });
  orders.SelfFlinched = To<>(player, [](PlayerController& own) { own.Flinch(); });
  // A knock only locks him for its seconds here; the turn that goes with it comes through
  // SelfKnockTurned.
  orders.SelfKnocked =
      To<double>(player, [](PlayerController& own, double seconds) { own.StartCastLock(seconds); });
  orders.SelfKnockTurned =
      To<world::Yaw>(player, [](PlayerController& own, world::Yaw yaw) { own.FaceYaw(yaw); });
  orders.SelfSlid = To<Vec3, double, std::function<void()>>(
      player, [](PlayerController& own, Vec3 point, double seconds, std::function<void()> arrived) {
        own.SlideTo(point, seconds, std::move(arrived));
      });
  // The target is handed over as a function and not as a point, and the function may answer with
  // none.
  orders.SelfTracks = To<std::function<std::optional<Vec3>()>>(
      player, [](PlayerController& own, std::function<std::optional<Vec3>()> source) {
        own.SetFaceTargetSource(std::move(source));
      });
  orders.SelfSnapped =
      To<Vec3>(player, [](PlayerController& own, Vec3 point) { own.TeleportTo(point); });
  orders.SelfKilled = To<bool, bool, bool>(
      player, [](PlayerController& own, bool dead, bool knockedDown, bool instant) {
        own.SetDeadState(dead, knockedDown, instant);
      });
}

}  // namespace

// Assigns the slots anew, so a call for another player replaces the links to the one before.
void JoinOwnCharacter(world::EntityManager& registry,
                      const engine::Handle<PlayerController>& player, const SessionOwner& owner) {
  JoinQuestions(registry.Self, player, owner);
  JoinWalks(registry.Orders, player);
  JoinFights(registry.Orders, player);
}

}  // namespace app
