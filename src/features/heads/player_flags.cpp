/*
 * Collects country codes by player name and asks the server for those still missing. Tick gathers
 * unasked names and sends them as one question; the answers come later as FlagsTold events and
 * fill the map that Of reads. A new or restarted session empties both the codes and the names
 * asked for, so everybody is asked for again.
 */
#include "features/heads/player_flags.h"

#include "net/guard/guard_values.h"
#include "net/records/capes.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"
#include "world/entities/entity_manager.h"

namespace features {

std::string_view PlayerFlags::Of(std::string_view name) const {
  const auto found = flags_.find(name);
  // The result points into the map, so it must not be kept across a later answer or a Forget.
  return found == flags_.end() ? std::string_view() : found->second;
}

void PlayerFlags::OnSession(net::GameSession& session) {
  session_ = &session;
  Forget();
  heard_.clear();
  heard_.push_back(session.On<net::FlagsTold>([this](const net::FlagsTold& told) {
    for (const net::PlayerFlag& flag : told.Flags) flags_[flag.Name] = flag.Code;
  }));
  heard_.push_back(session.On<net::SessionRestarted>([this](const auto&) { Forget(); }));
}

void PlayerFlags::Forget() {
  flags_.clear();
  asked_.clear();
}

void PlayerFlags::Tick(double now) {
  constexpr double Pause = 5;
  if (now - askedAt_ < Pause || !session_ || !session_->IsOnline() || !around_.Entities ||
      !values_.IsGuardValueOn(net::GuardFeature::CountryFlags))
    return;
  // Set before the names are gathered, so that a round that finds nobody also waits five seconds
  // before the next walk over the entities.
  askedAt_ = now;
  std::vector<std::string> names = Unasked();
  if (names.empty()) return;
  // Marked when asked, not when answered: a name without an answer isn't asked for again until
  // Forget.
  asked_.insert(names.begin(), names.end());
  session_->Send(net::AskFlags{std::move(names)});
}

std::vector<std::string> PlayerFlags::Unasked() const {
  constexpr std::size_t Most = 50;
  std::set<std::string> names;
  const auto add = [&](const std::string& name) {
    // The own name and the party are added before strangers, so they get in first when there are
    // too many. 121 new names go out as 50, 50 and 21, at least five seconds apart.
    if (!name.empty() && names.size() < Most && !flags_.contains(name) && !asked_.contains(name))
      names.insert(name);
  };
  const net::OwnCharacterState& own = session_->OwnCharacter();
  add(own.Name);
  for (const net::PartyMember& member : own.Party.Members) add(member.Name);
  around_.Entities->Entities.Each([&](const world::EntityRecord& one) {
    if (one.Kind() == net::EntityKind::Character) add(one.Spawn.Name);
  });
  return {names.begin(), names.end()};
}

}  // namespace features
