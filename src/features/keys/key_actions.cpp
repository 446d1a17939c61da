/*
 * Turns key presses into actions in the world: choosing a target, facing it, hiding figures,
 * ordering the pet, answering a whisper. OnHud hooks Run to the HUD's key callback, and Run passes
 * each action code to one small method or handles it on the spot. OnWorld, OnHud and OnSession
 * supply what these methods work on, so most of them need those calls first. Two things outlast a
 * key press: the held key that hides objects, which Tick samples, and the time of the last assist
 * request, which HearAssistAnswer checks when the reply comes.
 */
#include "features/keys/key_actions.h"

#include <fmt/format.h>
#include <glm/geometric.hpp>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/gui/gui_system.h"
#include "engine/input/input.h"
#include "engine/input/keys.h"
#include "engine/log/app_log.h"
#include "engine/log/log.h"
#include "engine/platform/texts.h"
#include "features/messages/game_messages.h"
#include "features/pets/pet_orders.h"
#include "hud/game_hud.h"
#include "hud/panels/casting/casting_bar.h"
#include "hud/windows/chat/chat_window.h"
#include "hud/windows/party/party_quick_panel.h"
#include "net/records/own_character.h"
#include "net/records/selection.h"
#include "net/session/game_session.h"
#include "options/options_store.h"
#include "rules/berserk.h"
#include "world/entities/entity_manager.h"
#include "world/entities/entity_visibility.h"
#include "world/player/player_controller.h"

namespace hud {
class AlchemyWindow;
class ExchangeWindow;
class MagicPopWindow;
class StallNetworkWindow;
class StallWindow;
}  // namespace hud

namespace features {

using hud::KeyAction;

namespace {

// The limit itself still counts: asked at 100.0, an answer at 103.0 is heard and one at 103.1 is
// dropped.
constexpr double AssistAnswerWithin = 3;  // seconds; whoever answers later is not heard

}  // namespace

// The list is emptied first, so that it holds only what was subscribed on the current session.
void KeyActions::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  heard_.push_back(session.On<net::AssistAnswered>(
      [this](const net::AssistAnswered& answer) { HearAssistAnswer(answer.UniqueId); }));
}

void KeyActions::OnHud(hud::GameHud& hud) {
  hud_ = &hud;
  hud.PcKey = [this](const KeyAction& action) { Run(action); };
}

// The player gets a callback instead of a value, so each question is answered from the windows
// open at that moment.
void KeyActions::OnWorld(const world::Surroundings& around) {
  around_ = around;
  around.Player->ArrowsBlocked = [this] { return ArrowsBlocked(); };
}

void KeyActions::OnOtherCharacter() {
  if (world::EntityVisibility* sight = Sight())
    sight->HideOthers = sight->HideAllies = sight->HideEnemies = false;
}

// Before there is a HUD nothing blocks the arrows. The PIN is asked about first, since it doesn't
// depend on any window tested below.
bool KeyActions::ArrowsBlocked() const {
  if (!hud_) return false;
  if (TypesPin()) return true;
  if (hud_->SceneShows || (hud_->Casting && hud_->Casting->IsShowing())) return true;
  return hud_->IsOpen<hud::MagicPopWindow>() || hud_->IsOpen<hud::AlchemyWindow>() ||
         hud_->IsOpen<hud::StallWindow>() || hud_->IsOpen<hud::StallNetworkWindow>() ||
         hud_->IsOpen<hud::ExchangeWindow>();
}

// Tick returns early once the player is gone and would never let go of a key still held, so it is
// done here. Forgetting the request keeps a late answer from selecting somebody in the next world.
void KeyActions::OnLeaveWorld() {
  HideObjects(false);
  assistAskedAt_.reset();
}

world::EntityManager* KeyActions::Entities() const {
  return around_.Entities.Get();
}

// Null while there is no registry or it has no such service, so callers have to check.
world::EntityVisibility* KeyActions::Sight() const {
  const world::EntityManager* registry = around_.Entities.Get();
  return registry ? registry->FindService<world::EntityVisibility>() : nullptr;
}

// The state is worked out anew on each tick: letting go of the key, switched-off keys or an
// interface that has the keyboard all bring the objects back.
void KeyActions::Tick(double) {
  if (!around_.Player) return;
  HideObjects(!hud_->KeysOff() && !engine_.Interface().HasKeyboard() &&
              IsHeld(engine_.Inputs(), hud_->Keys.KeyOf(KeyAction::HideObjects)));
}

void KeyActions::Log(const std::string& what) const {
  if (hud_ && hud_->LogsKeys) engine::LogGame("PC key " + what);
}

// An id of 0 is only logged and leaves the current selection alone. Any other id needs a registry,
// which Run has checked before it calls.
void KeyActions::Select(std::uint32_t id, std::string_view who) const {
  Log(id == 0 ? fmt::format("{}: none", who) : fmt::format("{}: select {}", who, id));
  if (id != 0) Entities()->Taps.SelectEntity(id);
}

// Tick calls this continually, so an unchanged state returns before the log and the snapshot. Both
// happen only when the key goes down or up.
void KeyActions::HideObjects(bool hide) const {
  world::EntityVisibility* sight = Sight();
  if (!sight || sight->HideObjects == hide) return;
  Log(hide ? "hide objects held" : "hide objects let go");
  sight->HideObjects = hide;
  sight->SnapshotEntities();
}

void KeyActions::Run(const KeyAction& action) {
  world::EntityManager* registry = Entities();
  world::EntityVisibility* sight = Sight();
  // This guards the whole switch: AssistTarget, FaceTarget and Select use Entities() without a
  // check of their own.
  if (!registry || !sight) return;
  using enum hud::PetCommand;
  switch (action.Code) {
    case KeyAction::Berserk:
      return UseBerserk();
    case KeyAction::SitOrStand:
      if (const auto& player = around_.Player) player->SitOrStand();
      return;
    case KeyAction::PetGathers:
      return TogglePetGathering();
    case KeyAction::PetRide:
      // One key serves both directions: the list is in order of preference, so getting off is the
      // fallback when mounting can't be done.
      return OrderPet({Mount, GetOff});
    case KeyAction::PetSendAway:
      return OrderPet({SendAway, SetFree});
    case KeyAction::PetFollow:
      return OrderPet({Follow});
    case KeyAction::PetAttack:
      return OrderPet({Attack});
    case KeyAction::PetMode:
      return OrderPet({Aggressive, Defensive});
    case KeyAction::NextPet: {
      // The callback has already made this pet the current one; what remains is to log it.
      const std::uint32_t pet = NextPet();
      return Log(pet != 0 ? fmt::format("COS selection: served {}", pet)
                          : "COS selection: nothing (needs two COS out)");
    }
    case KeyAction::WhisperReply:
      return ReplyToWhisper();
    case KeyAction::EnemyPlayer: {
      const world::Figure* own = registry->OwnFigure();
      if (!own) return;
      // Distance is measured from the own figure, hence the return above without one. The current
      // selection goes in with the list, so that repeated presses can step on from it.
      const auto enemies = registry->Targets.FindNearbyEntities(
          own->Position, world::EntityTargets::ButtonRange, true);
      return Select(world::NextTargetInList(enemies, registry->Selected), "enemy player");
    }
    case KeyAction::LatestTarget: {
      // The remembered target may have left the registry since. Then 0 is passed on and nothing is
      // selected.
      const std::uint32_t latest = registry->Targets.LatestTarget();
      return Select(registry->Entities.Find(latest) ? latest : 0, "recent target");
    }
    case KeyAction::AssistTarget:
      return AssistTarget();
    case KeyAction::FaceTarget:
      return FaceTarget();
    case KeyAction::CameraMode:
      return ChangeCameraMode();
    case KeyAction::HideAllies:
      // The flag is flipped before the snapshot, which has to see the new value.
      sight->HideAllies = !sight->HideAllies;
      Log(fmt::format("hide allies {}", engine::TruthText(sight->HideAllies)));
      return sight->SnapshotEntities();
    case KeyAction::HideEnemies:
      sight->HideEnemies = !sight->HideEnemies;
      Log(fmt::format("hide enemies {}", engine::TruthText(sight->HideEnemies)));
      return sight->SnapshotEntities();
    case KeyAction::SelectSelf:
      return Select(registry->OwnUniqueId, "self");
    case KeyAction::SelectMember:
      // The argument says which member is meant and goes to the panel as an index; without the
      // panel the key does nothing.
      if (hud_->PartyQuick) hud_->PartyQuick->Press(static_cast<std::size_t>(action.Argument));
      return;
    default:
      return;
  }
}

void KeyActions::OrderPet(std::initializer_list<hud::PetCommand> commands) const {
  // The player is told only when none of the commands could be carried out.
  if (!pets_.CarryAny(commands))
    messages_.AddSystemLogLine(std::string(hud_->Skin().Word("You have no such pet here.")));
}

void KeyActions::UseBerserk() const {
  const net::OwnCharacterState* own = hud_->OwnCharacter();
  // A developer count of 0 or more wins over the real gauge, even when it is lower: with a count
  // of 0 and an own gauge of 5 the result is 0, with a count of -1 it is 5. Without an own
  // character it is 0.
  const int gauge = hud_->DevBerserkCount >= 0 ? hud_->DevBerserkCount
                    : own                      ? own->BerserkGauge
                                               : 0;
  const bool full = gauge >= rules::FullGauge;
  Log(fmt::format("berserk: panel count {}, {}", gauge,
                  full ? "0x70A7 sent" : "nothing (needs 5)"));
  if (full) hud_->UseBerserk();
}

void KeyActions::ChangeCameraMode() const {
  constexpr int Modes = 3;
  options::GameOptions changed = options_.Current();
  // The modes go round: 0, 1, 2, then 0 again. Working on a copy of the current options keeps all
  // other settings as they are.
  changed.CameraMode = (changed.CameraMode + 1) % Modes;
  options_.SetCurrentOptions(changed, true);
  Log(fmt::format("F9: camera mode {}", changed.CameraMode));
}

void KeyActions::ReplyToWhisper() const {
  // With nobody to reply to, the chat is left as it is.
  if (hud_->Chat && !hud_->Chat->ReplyTo.empty()) hud_->Chat->WhisperTo(hud_->Chat->ReplyTo);
}

void KeyActions::AssistTarget() {
  const world::EntityRecord* friendly = Entities()->Entities.Find(Entities()->Selected);
  if (!friendly || friendly->Kind() != net::EntityKind::Character)
    return Log("assist target: no player selected");
  Log(fmt::format("assist target: 0x30C4 for {}", friendly->UniqueId()));
  // The time is noted only when the request was sent; without it HearAssistAnswer ignores whatever
  // arrives.
  if (session_->Send(net::AssistTarget{friendly->UniqueId()}))
    assistAskedAt_ = engine_.Time().RealTime();
}

void KeyActions::HearAssistAnswer(std::uint32_t id) {
  // The request is used up before any check, so even a late or useless answer ends it and a second
  // answer finds nothing to match.
  const auto askedAt = std::exchange(assistAskedAt_, std::nullopt);
  world::EntityManager* registry = Entities();
  if (!registry || !askedAt || engine_.Time().RealTime() - *askedAt > AssistAnswerWithin) return;
  // Selecting again what is already selected is skipped, and so is an id that isn't in the
  // registry.
  if (id != registry->Selected && registry->Entities.Find(id)) registry->Taps.SelectEntity(id);
}

void KeyActions::FaceTarget() const {
  const auto& player = around_.Player;
  const world::EntityRecord* target = Entities()->Entities.Find(Entities()->Selected);
  if (!player || !target) return;
  const engine::Vec3 way = target->Position - player->Position;
  // Height is left out, since only the yaw changes. Standing almost on the target gives no usable
  // direction, so the camera stays as it is.
  if (glm::length(engine::Vec2(way.x, way.z)) < 0.01f) return;
  // With x as the first argument, yaw 0 looks along +z and 90 along +x: a way of 3 in x and 3 in z
  // gives 45 degrees.
  player->Camera.Yaw = glm::degrees(std::atan2(way.x, way.z));
  Log(fmt::format("face target {}: camera yaw {:.0f}", target->UniqueId(), player->Camera.Yaw));
}

}  // namespace features
