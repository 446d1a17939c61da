/*
 * Decides whether a kind of automation may run now, and words the refusal if not. The session's
 * messages keep the end of the premium time up to date; CheckAutoHuntAllowed reads it together
 * with guard values and the state of the world, and returns the first reason that applies. The
 * caller passes that reason on to ShowAutoHuntRefusal.
 */
#include "automation/hunt/hunt_rights.h"

#include <algorithm>

#include "engine/core/clock.h"
#include "features/messages/game_messages.h"
#include "features/own/own_character.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/texts/format_game_text.h"
#include "hud/kit/skin_painter.h"
#include "net/guard/guard_values.h"
#include "net/session/game_session.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace automation {

namespace {

constexpr std::uint8_t NoJob = 4;
constexpr std::uint32_t RefusalInk = 0xEFFF1100;

}  // namespace

void HuntRights::OnSession(net::GameSession& session) {
  // What was kept for a former session goes first, so that heard_ holds only this one's.
  heard_.clear();
  heard_.push_back(session.On<net::GuardValue>([this](const net::GuardValue& value) {
    if (value.Key == static_cast<std::uint32_t>(net::GuardFeature::HuntPremium))
      premiumUntil_ = services_.Time.RealTime() + value.Value;
  }));
  heard_.push_back(session.On<net::SessionRestarted>([this](const auto&) { premiumUntil_ = 0; }));
}

double HuntRights::PremiumSeconds() const {
  // The end is stored, not the rest, so time runs down without further messages: 90 s heard at
  // 1000 end at 1090, and at 1030 leave 60.
  return std::max(0.0, premiumUntil_ - services_.Time.RealTime());
}

AutoHuntBlock HuntRights::CheckAutoHuntAllowed(HuntFeature kind) const {
  const auto state = services_.Values.GuardValueOf(net::HuntFeatureKey(static_cast<int>(kind)));
  if (const auto block = PremiumRule(kind, state, PremiumSeconds()); block != AutoHuntBlock::None)
    return block;
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  const world::EntityManager* registry = around_.Entities.Get();
  // Must come before the lines below, which read through own and registry.
  if (!own || !around_.Player || !registry) return AutoHuntBlock::NotInWorld;
  // Arena and job bar only the kinds that hunt; others need just the premium rule and a world.
  if (!IsHunting(kind)) return AutoHuntBlock::None;
  if (FakeInArena || registry->Side.ArenaRunning()) return AutoHuntBlock::Arena;
  return own->JobKind == NoJob ? AutoHuntBlock::None : AutoHuntBlock::JobMode;
}

std::string HuntRights::RefusalText(HuntFeature kind, AutoHuntBlock block) const {
  return gamedata::FormatGameText(services_.Data.LookUpText(RefusalKey(block)),
                                  {hud::WordOf(services_.Data, AutomationName(kind))});
}

void HuntRights::ShowAutoHuntRefusal(HuntFeature kind, AutoHuntBlock block) const {
  if (AutoHuntRefusalsQuiet || block == AutoHuntBlock::None) return;
  services_.Messages.AutoHuntSay(RefusalText(kind, block), engine::Color::Argb(RefusalInk));
}

}  // namespace automation
