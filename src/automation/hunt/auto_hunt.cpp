/*
 * Joins the hunt engine to the session, the world, the HUD and the clock. Actions from the session
 * are sorted into refusals, blows at him and hits of his own before the engine hears of them. The
 * buttons reach the engine through callbacks that ask for its state each time. Tick drives the
 * engine and twice a second asks the permits of whatever is switched on. OnSession has to come
 * before the first action, since Hear reads the own id from session_.
 */
#include "automation/hunt/auto_hunt.h"

#include <algorithm>

#include "automation/hunt/hunt_rights.h"
#include "automation/hunt/hunt_settings.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "features/own/own_character.h"
#include "features/pets/pet_pick_up.h"
#include "hud/game_hud.h"
#include "hud/panels/touch/touch_buttons.h"
#include "hud/windows/server_menu/ombrelis_menu_panel.h"
#include "net/records/actions.h"
#include "net/records/characters.h"
#include "net/session/game_session.h"
#include "world/entities/entity_manager.h"
#include "world/entities/entity_visibility.h"

namespace automation {

namespace {

// A list of scrolls may hold empty places, kept as 0, so its size alone says nothing.
bool IsAnyWished(const std::vector<std::uint32_t>& things) {
  return std::ranges::any_of(things, [](std::uint32_t thing) { return thing != 0; });
}

}  // namespace

// The engine and the permits keep references to world_, so world_ has to be declared before them.
AutoHunt::AutoHunt(const HuntWorld::Services& services, HuntSettings& settings)
    : services_(services), settings_(settings), world_(services), engine_(world_, settings) {
  // Asked anew at each call, so a right that runs out while he hunts takes effect without another
  // word to the pet.
  services_.Gathering.MayFilter = [this] {
    return services_.Rights.CheckAutoHuntAllowed(HuntFeature::PetFilter) == AutoHuntBlock::None;
  };
}

void AutoHunt::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  heard_.push_back(
      session.On<net::ActionStarted>([this](const net::ActionStarted& begun) { Hear(begun); }));
  heard_.push_back(session.On<net::ActionResult>([this](const net::ActionResult& result) {
    // Results can come after the cast has begun; the id kept in Hear tells his from those of
    // others. 0 is no cast and matches nothing.
    if (result.CastId != 0 && result.CastId == ownCast_) HearHits(result);
  }));
  heard_.push_back(
      session.On<net::LogoutDone>([this](const auto&) { engine_.OnOtherCharacter(); }));
}

void AutoHunt::Hear(const net::ActionRecord& begun) {
  if (!begun.Success) return engine_.HearCastRefused();
  const std::uint32_t own = session_->OwnCharacter().UniqueId;
  if (begun.CasterId != own) {
    // He may be struck without being the target, as by a blow at several, so the hits are searched
    // as well.
    const bool atUs =
        begun.TargetId == own ||
        std::ranges::find(begun.Hits, own, &net::HitRecord::TargetId) != begun.Hits.end();
    if (atUs) engine_.HearBlow(begun.CasterId);
    return;
  }
  ownCast_ = begun.CastId;
  if (begun.SkillId == world_.AskedSkill()) engine_.HearCastBegun();
  engine_.HearOwnHit(begun.TargetId);  // he is near enough
  HearHits(begun);
}

void AutoHunt::HearHits(const net::ActionRecord& action) {
  for (const net::HitRecord& hit : action.Hits) engine_.HearOwnHit(hit.TargetId);
}

void AutoHunt::OnRegistry(world::EntityManager& registry) {
  world_.OnRegistry(registry);
  // Keeps the monster he is fighting selected; without a hunt the usual rule applies.
  registry.FindService<world::EntityVisibility>()->StaysSelected = [this](std::uint32_t id) {
    return engine_.IsHunting() && engine_.Target() == id;
  };
}

void AutoHunt::OnWorld(const world::Surroundings& around) {
  world_.OnWorld(around);
  // His settings are loaded by name before the engine hears of the arrival.
  if (const auto* own = services_.Own.OwnCharacter()) settings_.Load(own->Name);
  engine_.OnArrived();
}

void AutoHunt::OnHud(hud::GameHud& hud) {
  hud.TouchButtons->ToggleHunt = [this] { engine_.ToggleAutoHunt(); };
  hud.TouchButtons->IsHunting = [this] { return engine_.IsHunting(); };
  hud.TouchButtons->HuntIsOff = [this] {
    return !services_.Rights.IsAutoHuntFeatureAvailable(HuntFeature::Hunt);
  };
  auto& panel = hud.ObMenu->Hunt;
  panel.IsAvailable = [this] {
    return services_.Rights.IsAutoHuntFeatureAvailable(HuntFeature::Hunt);
  };
  panel.IsRunning = [this] { return engine_.IsHunting(); };
  panel.Toggle = panel.Stop = [this] { engine_.ToggleAutoHunt(); };
}

// The hunt tells of its own end; these stop without one.
void AutoHunt::Tick(double now) {
  constexpr double Every = 0.5;
  // The engine runs on the app's own clock; now only spaces out the permits below.
  engine_.Tick(services_.Engine.Time().Time());
  if (now - asked_ < Every) return;
  asked_ = now;
  skills_.Ask(engine_.UsesSkills());
  potions_.Ask(settings_.Macro().Potion.On);
  filter_.Ask(services_.Gathering.IsSorting());
  const bool hunts = engine_.IsHunting();
  trips_.Ask(hunts && settings_.Town().On);
  scrolls_.Ask(hunts && IsAnyWished(settings_.Macro().Scrolls));
  partyBuffs_.Ask(hunts && !settings_.PartyBuffs().Rows.empty());
}

}  // namespace automation
