/*
 * Turns the server's combat messages into playback, and the player's skill presses into requests
 * to the server. Messages come in through the session handlers and drive playback, quick slot
 * waits and the movement lock. The other way, UseSkillFromSlot calls TryCast, which asks
 * RefusalOf, hands skills cast on a place to GroundSkills, and lets AimOf pick the target for the
 * rest. TryCast plays nothing itself: the show starts with the server's ActionStarted. OnRegistry
 * has to run before such messages arrive, since it fills the pointers that their handlers use.
 */
#include "features/fights/fights.h"

#include <algorithm>

#include "combat/actions/action_playback.h"
#include "combat/effects/berserk_orbs.h"
#include "combat/effects/skill_effect_player.h"
#include "combat/sounds/body_sounds.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/input/held_keys.h"
#include "features/fights/ground_skills.h"
#include "features/messages/game_messages.h"
#include "features/targets/captured_monsters.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/skill_row.h"
#include "hud/game_hud.h"
#include "hud/overlay/hit_number_overlay.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "hud/windows/skills/skills_window.h"
#include "net/session/game_session.h"
#include "options/options_store.h"
#include "rules/revival.h"
#include "world/entities/abnormal_states.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace features {

namespace {

constexpr std::uint8_t Skills = 4;  // the category of these messages
constexpr std::uint16_t NotReady = 12293, NoTarget = 12305, CannotAttackNow = 12320, Riding = 12321,
                        OwnParty = 12322, PetOfOwnParty = 12323;
constexpr std::uint32_t HelplessStates = 0x1 | 0x40 | 0x4000;  // frozen, asleep, stunned
constexpr int AllEffects = 2;                                  // of the player's options
constexpr double LongestHold = 5;                              // seconds; whoever forgets to let go

}  // namespace

void Fights::OnSession(net::GameSession& session) {
  session_ = &session;
  // Without this, handlers of an earlier session would pile up beside the new ones.
  heard_.clear();
  heard_.push_back(
      session.On<net::ActionStarted>([this](const net::ActionStarted& told) { Hear(told); }));
  heard_.push_back(session.On<net::ActionResult>(
      [this](const net::ActionResult& told) { playback_->PlayActionResult(told); }));
  heard_.push_back(session.On<net::SkillImpact>(
      [this](const net::SkillImpact& told) { playback_->ApplyImpact(told); }));
  heard_.push_back(session.On<net::BerserkOrbs>([this](const net::BerserkOrbs& told) {
    orbs_->AddHwanPoints(told.UniqueId, told.Gained, told.Held);
  }));
  heard_.push_back(
      session.On<net::ActionState>([this](const net::ActionState& told) { Hear(told); }));
  heard_.push_back(
      session.On<net::SkillEffect>([this](const net::SkillEffect& told) { Hear(told); }));
}

void Fights::OnRegistry(world::EntityManager& registry) {
  registry_ = &registry;
  // The effect player, the orbs and the body sounds must have joined the registry before this
  // call, as all three are dereferenced here.
  effects_ = registry.FindService<combat::SkillEffectPlayer>();
  effects_->Rows.ShakeCamera = [this](std::string_view name, bool arrives) {
    if (around_.Player) around_.Player->Camera.ShakeCamera(name, arrives);
  };
  // Made anew for each registry, because it keeps a reference to it. Decide goes through the
  // member and so finds the current one.
  budget_.emplace(registry, basics_.Options, basics_.Engine.Time());
  effects_->Casts.Decide = [this](std::uint32_t casterId) { return budget_->DetailOf(casterId); };
  orbs_ = registry.FindService<combat::BerserkOrbs>();
  orbs_->Wanted = [this] { return basics_.Options.Current().EffectQuality() >= AllEffects; };
  playback_ = &registry.AddService<combat::ActionPlayback>(
      combat::ActionPlayback::Services{.Registry = registry,
                                       .Models = basics_.Models,
                                       .Effects = *effects_,
                                       .Sounds = *registry.FindService<combat::BodySounds>(),
                                       .Time = basics_.Engine.Time(),
                                       .Dice = basics_.Engine.Dice()});
}

void Fights::OnWorld(const world::Surroundings& around) {
  around_ = around;
  // A hold from the last world must not lock the player in the new one.
  heldUntil_ = 0;
  // Compares anew whenever it is asked, so Hear locks and frees him just by changing heldUntil_.
  around_.Player->ActionLocked = [this] { return basics_.Engine.Time().Time() < heldUntil_; };
}

void Fights::OnHud(hud::GameHud& hud) {
  hud.Owner().Add<hud::HitNumberOverlay>(hud).MarksCriticals = [this] {
    return basics_.Options.Current().CriticalNotice;
  };
  // Slot -1 stands for the window, so LastPressed stays as it was.
  if (hud.Skills)
    hud.Skills->UseSkill = [this](const gamedata::SkillRow& skill) { UseSkillFromSlot(skill, -1); };
}

void Fights::Refuse(std::uint16_t code) const {
  basics_.Messages.ShowGameMessage(Skills, code);
}

void Fights::Hear(const net::ActionStarted& started) {
  if (!started.Success) return Refuse(started.ErrorCode);
  playback_->PlaySkillAction(started);
  const gamedata::SkillRow* skill = basics_.Data.Data().SkillById(started.SkillId);
  // The wait starts when the server confirms, so a refused cast costs none. Cooldown is in
  // milliseconds: 1500 gives 1.5 seconds. RefusalOf reads this wait later.
  if (skill && skill->Cooldown > 0 && registry_->IsOwn(started.CasterId))
    basics_.Kit.Quick->StartSkillWait(skill->Id, skill->Cooldown / 1000.0);
}

void Fights::Hear(const net::ActionState& state) {
  if (state.Kind != net::ActionState::Action::Skill) return;
  const bool begins = state.State == net::ActionState::Begun;
  // Begun at game time 100, the hold ends at 105 at the latest; any other state ends it at once.
  heldUntil_ = begins ? basics_.Engine.Time().Time() + LongestHold : 0;
  if (!begins) playback_->BreakOff(registry_->OwnUniqueId);
}

void Fights::Hear(const net::SkillEffect& effect) {
  const gamedata::SkillRow* skill = effects_->Shows.Skill(effect.SkillId);
  if (skill) effects_->PlayLookStep(effect.UniqueId, *skill, true, true);
  if (registry_->IsOwn(effect.UniqueId)) playback_->Show.AddOwnNumber(effect.Value);
}

// Also false before there is a registry or an own figure, so it can be asked at any time.
bool Fights::MayAct() const {
  const world::Figure* own = registry_ ? registry_->OwnFigure() : nullptr;
  return own && !own->Posture.Lies() && !own->Held &&
         (registry_->States.BitsOf(own->UniqueId()) & HelplessStates) == 0;
}

std::uint16_t Fights::RefusalOf(const gamedata::SkillRow& skill) const {
  if (!MayAct()) return CannotAttackNow;
  if (registry_->OwnMount != 0) return Riding;
  if (basics_.Kit.Quick->WaitOfSkill(skill.Id).Left > 0) return NotReady;
  const world::Figure* target = registry_->FigureOf(registry_->Selected);
  // A skill that calls back is the reverse of the others: it needs a dead character as its target,
  // where they refuse a dead one.
  if (rules::CallsBack(skill))
    return target && target->Dead && target->Kind() == net::EntityKind::Character ? 0 : NoTarget;
  // A missing target passes here; AimOf refuses it without a message.
  return skill.NeedsTarget && target && target->Dead ? NoTarget : 0;
}

// A Refusal that holds 0 still refuses, only silently; an empty one lets the cast go on. Callers
// must test whether it has a value, not whether it is 0.
Fights::Aim Fights::AimOf(const gamedata::SkillRow& skill) const {
  constexpr std::uint16_t Unsaid = 0;
  const world::Figure* target = registry_->FigureOf(registry_->Selected);
  if (!target) return skill.NeedsTarget ? Aim{.Refusal = Unsaid} : Aim{};
  const std::uint32_t id = target->UniqueId();
  if (!skill.Strikes()) {
    // A skill that doesn't strike is never refused for a selected target: if that one is no
    // friendly character, or the skill isn't for allies, it goes out with target 0.
    const bool friendly =
        target->Kind() == net::EntityKind::Character && !registry_->Targets.IsEnemy(target->Spawn);
    return {skill.OnAlly && friendly ? id : 0};
  }
  if (!skill.NeedsTarget) return {};
  if (registry_->IsOwn(id)) return {.Refusal = Unsaid};
  // Party servants and members are refused before Alt is read, so holding it doesn't open them to
  // attack.
  if (world::IsPartyServant(*registry_, target->Spawn)) return {.Refusal = PetOfOwnParty};
  if (registry_->IsInParty(target->Spawn.Name)) return {.Refusal = OwnParty};
  const bool force = engine::HoldsAlt(basics_.Engine.Inputs());
  if (!registry_->Targets.IsOpenTo(id, force))
    return {.Refusal = registry_->Targets.WhyNot(id, force)};
  return {id};
}

std::optional<std::uint16_t> Fights::TryCast(const gamedata::SkillRow& skill,
                                             const engine::Vec3* place) {
  if (skill.Passive || !registry_ || !registry_->OwnFigure()) return std::uint16_t{0};
  if (const std::uint16_t refusal = RefusalOf(skill)) return refusal;
  // True means that the skill belongs to the ground and is dealt with, even if nothing was sent.
  // It must not go on to AimOf, or it would be cast a second time at a target.
  if (ground_.PickGroundSkillPoint(skill, place)) {
    registry_->Taps.TurnsAway.Raise();
    return std::nullopt;
  }
  const Aim aim = AimOf(skill);
  if (aim.Refusal) return aim.Refusal;
  registry_->Taps.TurnsAway.Raise();
  session_->Send(net::CastSkill{skill.Id, aim.Target});
  return std::nullopt;
}

void Fights::UseSkillFromSlot(const gamedata::SkillRow& skill, int slot) {
  // Set before any check, so a refused press counts as the last one too.
  if (slot >= 0 && !skill.Passive) basics_.Kit.Quick->LastPressed = slot;
  // Asked before TryCast; true ends the press here, with neither a cast nor a message from Refuse.
  if (registry_ && skill.Strikes() && skill.NeedsTarget &&
      HandleCapturedMonsterRefusal(basics_.Kit, *registry_, registry_->Selected))
    return;
  // Success and a silent refusal both become 0 here, so neither shows a message.
  const std::uint16_t refusal = TryCast(skill).value_or(0);
  if (refusal != 0) Refuse(refusal);
}

}  // namespace features
