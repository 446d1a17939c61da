/*
 * Turns taps and touch buttons into messages that select or attack somebody. The buttons call
 * SwitchTarget and AttackTarget, while taps arrive through the callbacks that OnRegistry puts into
 * the registry. Both ways of attacking end in Attack, which checks for reasons to refuse and for a
 * mount before it sends anything. Selecting and attacking use session_ unchecked, so OnSession
 * must have run before either happens.
 */
#include "features/targets/targeting.h"

#include "combat/actions/action_playback.h"
#include "engine/input/held_keys.h"
#include "features/targets/captured_monsters.h"
#include "hud/game_hud.h"
#include "hud/overlay/townsfolk.h"
#include "net/records/actions.h"
#include "net/records/own_character.h"
#include "net/records/selection.h"
#include "net/session/game_session.h"
#include "rules/revival.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_manager.h"
#include "world/entities/entity_visibility.h"

namespace hud {
// These two are named only as template arguments of Open and Close, so declaring them is enough
// here.
class OmbrelisMenuPanel;
class ReviveWindow;
}  // namespace hud

namespace features {

namespace {

// Game messages about fights.
constexpr int Fights = 4, NoTarget = 0x3011, CannotAttackNow = 0x3020;

// Of those whom the player wants to fight; 0: nobody strikes him now.
std::uint32_t NearestAttacker(const world::EntityManager& registry) {
  const world::Figure* own = registry.OwnFigure();
  if (!own) return 0;
  // Without this service no candidate passes the test below, and the result is 0.
  const auto* fights = registry.FindService<combat::ActionPlayback>();
  world::TargetCandidate nearest;
  const world::EntityTargets& targets = registry.Targets;
  // Both passes share nearest, so the second one takes over only with somebody closer: a player at
  // 8 and then a monster at 5 give the monster. At equal distances the first one found stays.
  const auto look = [&](bool players) {
    for (const world::TargetCandidate& one :
         targets.FindNearbyEntities(own->Position, world::EntityTargets::ButtonRange, players))
      if ((nearest.UniqueId == 0 || one.Distance < nearest.Distance) && fights &&
          fights->HasJustStruckOwn(one.UniqueId))
        nearest = one;
  };
  const world::TargetMode mode = targets.Mode();
  // A mode that is neither Monsters nor Players runs both passes.
  if (mode != world::TargetMode::Monsters) look(true);
  if (mode != world::TargetMode::Players) look(false);
  return nearest.UniqueId;
}

}  // namespace

Targeting::Targeting(hud::HudKit& kit, const engine::Input& keys, std::filesystem::path pictures)
    : kit_(kit), keys_(keys), buttons_(kit, std::move(pictures)) {
  buttons_.Attack = [this] { AttackTarget(); };
  buttons_.SwitchTarget = [this] { SwitchTarget(); };
  // From the last mode, 2, this asks for 3, which TargetMode wraps to 0.
  buttons_.SwitchTargetMode = [&kit] { kit.SetTargetMode(kit.TargetModeNow() + 1); };
  buttons_.OthersHidden = [this] {
    const auto* sight = registry_ ? registry_->FindService<world::EntityVisibility>() : nullptr;
    return sight && sight->HideOthers;
  };
  buttons_.ToggleHuntMenu = [&kit] {
    // Close tells whether there was a menu to close; if not, the same button opens it.
    if (!kit.Close<hud::OmbrelisMenuPanel>()) kit.Open<hud::OmbrelisMenuPanel>();
  };
  buttons_.ToggleHideOthers = [this] {
    if (!registry_) return;
    bool& hidden = registry_->FindService<world::EntityVisibility>()->HideOthers;
    hidden = !hidden;
    constexpr int Tip = 6;
    kit_.AddSystemLogLine(
        kit_.Skin().Word(hidden ? "Only your party is shown." : "Other players are shown."), Tip);
  };
}

void Targeting::OnHud(hud::GameHud& hud) {
  hud_ = &hud;
  buttons_.IsCovered = [&hud](engine::Rect part) { return hud.Windows.Covers(part); };
  buttons_.Sight.HidesSomebody = hud::FindsTownsfolk(hud);
  hud.TouchButtons = buttons_;
}

void Targeting::OnRegistry(world::EntityManager& registry) {
  registry_ = &registry;
  // The number is cast as it is, so the values of world::TargetMode must stay in step with the
  // modes that TargetMode stores.
  registry.Targets.Mode = [this] { return static_cast<world::TargetMode>(kit_.TargetModeNow()); };
  registry.Targets.TargetSelected = [this](std::uint32_t id) {
    // Those are asked by the talk itself.
    const net::EntityKind kind = world::GetEntityKind(*registry_, id);
    if (kind == net::EntityKind::Npc || kind == net::EntityKind::Gate) return;
    session_->Send(net::SelectEntity{id});
  };
  registry.Targets.AttackRefused = [this](std::uint16_t code) { Refuse(code); };
  registry.Taps.AttackRequested = [this](std::uint32_t id) { Attack(id); };
  // Until a HUD is known, nothing holds taps back.
  registry.Taps.InputBusy = [this] { return hud_ && hud_->TakesTaps(); };
  registry.Taps.SelfPicked = [this] {
    // Picking himself does something only for a dead player: it brings up the window for reviving.
    if (IsDead()) kit_.Open<hud::ReviveWindow>();
  };
}

void Targeting::Refuse(int code) const {
  kit_.ShowGameMessage(Fights, code);
}

void Targeting::SwitchTarget() {
  if (!registry_) return;
  const std::uint32_t next =
      registry_->Targets.PickTargetInRange(world::EntityTargets::ButtonRange);
  // With 0 nobody suitable was found, and the present selection is kept.
  if (next != 0) registry_->Taps.SelectEntity(next);
}

void Targeting::AttackTarget() {
  if (!registry_) return;
  const world::EntityTargets& targets = registry_->Targets;
  const bool force = engine::HoldsAlt(keys_);
  // Asked twice: first about the present selection, then again after another may have been chosen.
  // It therefore looks up the selected entity each time instead of keeping a pointer.
  const auto open = [&] {
    const world::EntityRecord* foe = registry_->Entities.Find(registry_->Selected);
    return foe && !foe->Dead && targets.IsOpenTo(foe->UniqueId(), force);
  };
  if (!open()) {
    const std::uint32_t attacker = NearestAttacker(*registry_);
    // Whoever has just struck the player comes before the usual choice of SwitchTarget.
    attacker != 0 ? registry_->Taps.SelectEntity(attacker) : SwitchTarget();
  }
  if (open()) return Attack(registry_->Selected);
  // Who is too young to fight another player is told that, and nothing else.
  const world::EntityRecord* foe = registry_->Entities.Find(registry_->Selected);
  // Nobody, a dead one and one who is no enemy all get the same message. What remains is an enemy
  // who isn't open to an attack now.
  if (!foe || foe->Dead || !targets.IsEnemy(foe->Spawn, force)) return Refuse(NoTarget);
  // The result is dropped: no attack is sent on this path.
  targets.MayAttack(foe->UniqueId(), force);
}

bool Targeting::IsDead() const {
  // The server knows it first: his body may still have to fall, or to appear.
  const world::Figure* own = registry_->OwnFigure();
  // Either source is enough. Both registry_ and session_ have to be set, as they are used
  // unchecked.
  return (own && own->Dead) || rules::IsDead(session_->OwnCharacter());
}

// The order matters. A dead player gets that one message and no other, and both refusals come
// before TurnsAway, so a refused attack doesn't raise it. If RideAttack returns true, the mount
// has been asked and no attack is sent for the character.
void Targeting::Attack(std::uint32_t id) {
  if (IsDead()) return Refuse(CannotAttackNow);
  if (HandleCapturedMonsterRefusal(kit_, *registry_, id)) return;
  registry_->Taps.TurnsAway.Raise();
  if (RideAttack(id)) return;
  session_->Send(net::Attack{id});
}

}  // namespace features
