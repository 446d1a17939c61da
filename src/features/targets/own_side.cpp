/*
 * Keeps what the session tells about fortress war, guild marks and the arena, and answers from it
 * who stands on which side. OnSession subscribes the handlers that fill the fields; OnRegistry
 * gives the registry callbacks that read those fields when they are asked, so later news needs no
 * new hook-up. The callbacks hold this object, and those about the own guild go through session_,
 * so OnSession has to come before the first such question.
 */
#include "features/targets/own_side.h"

#include <algorithm>

#include "features/pets/own_servants.h"
#include "features/pets/pet_list.h"
#include "net/records/guild.h"
#include "net/records/own_character.h"
#include "net/records/own_groups.h"
#include "net/records/world.h"
#include "net/session/game_session.h"
#include "world/entities/entity_manager.h"

namespace features {

namespace {

constexpr std::uint8_t ArenaRuns = 4;  // of the server's flags

}  // namespace

// Leaves heard_ and session_ alone: it also runs inside the SessionRestarted handler, which is
// itself held in heard_ and must not be destroyed while it runs.
void OwnSide::Forget() {
  marked_.clear();
  fighters_.clear();
  fortresses_.clear();
  fortressAtWar_ = 0;
  fortressWar_ = arenaRuns_ = false;
}

void OwnSide::OnSession(net::GameSession& session) {
  session_ = &session;
  Forget();
  // Emptied first, so that the handlers for a new session replace the former ones instead of
  // joining them.
  heard_.clear();
  heard_.push_back(session.On<net::SessionRestarted>([this](const auto&) { Forget(); }));
  // The flag is tested as a bit: flags of 6 (4 + 2) mean that the arena runs, flags of 3 (2 + 1)
  // that it doesn't.
  heard_.push_back(session.On<net::ServerInfo>(
      [this](const net::ServerInfo& server) { arenaRuns_ = (server.Flags & ArenaRuns) != 0; }));
  heard_.push_back(session.On<net::GuildMarks>([this](const net::GuildMarks& told) {
    // Each message replaces the whole set, so a guild that is no longer listed loses its mark, as
    // does one listed with mark 0.
    marked_.clear();
    for (const net::GuildMark& guild : told.Marks)
      if (guild.Mark != 0) marked_.insert(guild.GuildId);
  }));
  heard_.push_back(
      session.On<net::FortressWar>([this](const net::FortressWar& told) { HearFortress(told); }));
  heard_.push_back(session.On<net::FortressSides>(
      [this](const net::FortressSides& told) { fighters_ = told.Guilds; }));
}

// Only State brings the holders and the number of the embattled fortress. Begun and Ended switch
// the flag and leave both as the last State told them.
void OwnSide::HearFortress(const net::FortressWar& told) {
  using enum net::FortressWar::News;
  if (told.Kind == State) {
    fortresses_ = told.Holders;
    fortressAtWar_ = told.AtWar;
    fortressWar_ = told.AtWar != 0;
  }
  if (told.Kind == Begun) fortressWar_ = true;
  if (told.Kind == Ended) fortressWar_ = false;
}

std::uint32_t OwnSide::OwnGuildId() const {
  return net::OwnGuildId(session_->OwnCharacter());
}

// Null for guild 0 and outside a war, even while fighters_ still holds a list. The pointer leads
// into fighters_, so it must not be kept past the next FortressSides message or Forget.
const net::FortressFighter* OwnSide::FighterOf(std::uint32_t guildId) const {
  const auto found = std::ranges::find(fighters_, guildId, &net::FortressFighter::GuildId);
  return fortressWar_ && guildId != 0 && found != fighters_.end() ? &*found : nullptr;
}

// In a war only the sides count, and both guilds must be fighters: with the own guild on side 1,
// another on side 1 is an Ally and one on side 2 an Enemy, while a guild that isn't listed has no
// relation even if it holds a fortress. Without a war the only answer besides none is Holder.
std::optional<world::FortressRelation> OwnSide::FortressRelationOf(std::uint32_t guildId) const {
  using enum world::FortressRelation;
  if (guildId == 0) return std::nullopt;
  if (fortressWar_) {
    const auto *own = FighterOf(OwnGuildId()), *other = FighterOf(guildId);
    if (!own || !other) return std::nullopt;
    return own->Side == other->Side ? Ally : Enemy;
  }
  const bool holds =
      std::ranges::find(fortresses_, guildId, &net::FortressHolder::GuildId) != fortresses_.end();
  return holds ? std::optional(Holder) : std::nullopt;
}

bool OwnSide::HoldsFortress(std::uint32_t fortress) const {
  const auto holder = std::ranges::find(fortresses_, fortress, &net::FortressHolder::FortressId);
  return fortress != 0 && holder != fortresses_.end() &&
         net::IsOwnGuildOrUnion(session_->OwnCharacter(), *holder);
}

bool OwnSide::HoldsAnyFortress() const {
  return std::ranges::any_of(fortresses_, [this](const net::FortressHolder& holder) {
    return net::IsOwnGuildOrUnion(session_->OwnCharacter(), holder);
  });
}

bool OwnSide::OwnsFortress(std::uint32_t fortress) const {
  const auto holder = std::ranges::find(fortresses_, fortress, &net::FortressHolder::FortressId);
  const std::uint32_t own = OwnGuildId();
  // Guild 0 is ruled out, or a player without a guild would match a holder entry whose guild is 0.
  return own != 0 && holder != fortresses_.end() && holder->GuildId == own;
}

void OwnSide::JoinFortress(world::SideQuestions& side) const {
  side.FortressRelationOf = [this](std::uint32_t guildId) { return FortressRelationOf(guildId); };
  // The second value is false outside a war, because FighterOf finds nobody then.
  side.OwnFortressSide = [this] {
    return world::FortressSide{fortressWar_, FighterOf(OwnGuildId()) != nullptr};
  };
  // Masters of fortresses, and everybody at the one that is fought about.
  side.GuildPostShown = [this](std::string_view name) {
    const std::uint32_t here = session_->OwnCharacter().OwnFortressId;
    // Fortress 0 has to be ruled out, since fortressAtWar_ is 0 too until a State names one. Where
    // that part doesn't hold, the name must be that of some holder's master.
    return (fortressWar_ && here != 0 && here == fortressAtWar_) ||
           std::ranges::find(fortresses_, name, &net::FortressHolder::Master) != fortresses_.end();
  };
}

void OwnSide::OnRegistry(world::EntityManager& registry) {
  world::SideQuestions& side = registry.Side;
  JoinFortress(side);
  side.ArenaRunning = [this] { return arenaRuns_; };
  side.GuildMarked = [this](std::uint32_t guildId) { return marked_.contains(guildId); };
  // The soldier that the guild lends him looks like any monster.
  side.OwnCosKnown = [this](std::uint32_t id) {
    // Id 0 never counts as the soldier, whatever OwnSoldier gives.
    return pets_.Find(id) != nullptr || (id != 0 && id == servants_.OwnSoldier());
  };
  side.OwnCosHp = [this](std::uint32_t id) { return pets_.HpOf(id); };
  side.FortressUniformOf = [this](std::uint32_t guildId) {
    const net::FortressFighter* fighter = FighterOf(guildId);
    return fighter ? std::optional<int>(fighter->Uniform) : std::nullopt;
  };
}

}  // namespace features
