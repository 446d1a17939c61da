#include "features/actions/gestures.h"

#include <array>

#include "features/actions/action_command_set.h"
#include "net/records/movement.h"
#include "net/session/game_session.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace features {

using world::ClipId;

namespace {

// In the models; the others follow by the server's numbers: greet, bow, yes, no, none, rush, laugh.
constexpr int FirstClip = 20;

}  // namespace

Gestures::Gestures(ActionCommandSet& actions) {
  constexpr std::uint32_t First = 4000;  // by the game's table of actions
  constexpr std::array<std::uint8_t, 7> Numbers{0, 6, 1, 5, 2, 3, 4};  // as the server has them
  for (std::uint32_t i = 0; i < Numbers.size(); ++i)
    actions.Take(First + i,
                 {.Run = [this, number = Numbers[i]] { session_->Send(net::Gesture{number}); },
                  .MayRun = [this] { return MayGesture(); }});
}

void Gestures::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_ = session.On<net::EntityGesture>(
      [this](const net::EntityGesture& made) { Show(made.UniqueId, made.Action); });
}

bool Gestures::MayGesture() const {
  const auto& player = around_.Player;
  return player && session_->IsInWorld() && !player->Dead && !player->Posture.Sits() &&
         player->Spawn.RideId == 0;
}

// Whoever fights, lies, sits or rides has no hand free for it.
void Gestures::Show(std::uint32_t uniqueId, std::uint8_t gesture) const {
  world::Figure* figure = around_.Entities ? around_.Entities->FigureOf(uniqueId) : nullptr;
  if (!figure || !figure->Body || figure->Spawn.RideId != 0) return;
  const world::Posture& posture = figure->Posture;
  const auto clip = static_cast<ClipId>(FirstClip + gesture);
  if (!figure->Body->HasClip(clip) || posture.Locked() || posture.Acts() || posture.Sits()) return;
  figure->Act({.Clip = clip, .Seconds = figure->Body->ClipLength(clip, clip), .Holds = false});
}

}  // namespace features
