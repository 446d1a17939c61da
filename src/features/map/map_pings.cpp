/*
 * Keeps the places that guild and party members point at and serves them to both maps. Hear takes
 * the pings from the session into a list, Tick drops those that have run out, and the maps fetch
 * the rest through callbacks set in OnHud. The player's own pings leave through Send, while
 * MayPingGuild, MayPingParty and PingWait tell the world map what is allowed and when. OnSession
 * has to come before the map asks for any of these, as they use the session unchecked.
 */
#include "features/map/map_pings.h"

#include <algorithm>
#include <type_traits>

#include "engine/core/clock.h"
#include "engine/platform/texts.h"
#include "features/messages/game_messages.h"
#include "hud/game_hud.h"
#include "hud/kit/texts.h"
#include "hud/panels/minimap/minimap.h"
#include "hud/windows/map/world_map_window.h"
#include "net/guard/guard_values.h"
#include "net/guard/map_pings.h"
#include "net/records/guild.h"
#include "net/records/own_character.h"
#include "net/records/party.h"
#include "net/session/game_session.h"
#include "rules/parties.h"
#include "world/terrain/world_terrain.h"

namespace features {

namespace {

constexpr engine::Color PartyInk = engine::Color::Rgb(0x9AFFD0),
                        GuildInk = engine::Color::Rgb(0xFFB541);

}  // namespace

void MapPings::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  heard_.push_back(
      session.On<net::GuildPinged>([this](const net::GuildPinged& ping) { Hear(ping, false); }));
  heard_.push_back(
      session.On<net::PartyPinged>([this](const net::PartyPinged& ping) { Hear(ping, true); }));
}

void MapPings::OnHud(hud::GameHud& hud) {
  // Builds a new list at each call, so the maps need no notice when pings come or go. Both maps
  // hold a copy of this function, which points back to this object.
  const auto shown = [this] {
    std::vector<hud::MapView::Ping> all;
    for (const Ping& ping : pings_)
      all.push_back({.At = {ping.X, ping.Y},
                     .Since = ping.Since,
                     .Ink = ping.Party ? PartyInk : GuildInk,
                     .Lasts = ping.Until - ping.Since});
    return all;
  };
  // They are made on the map of the land, which doesn't go below ground.
  if (hud.Minimap)
    hud.Minimap->MinimapPings = [this, shown] {
      return around_.World && around_.World->IsDungeon() ? std::vector<hud::MapView::Ping>()
                                                         : shown();
    };
  if (!hud.WorldMap) return;
  hud.WorldMap->Pings = shown;
  hud.WorldMap->MayPingGuild = [this] { return MayPingGuild(); };
  hud.WorldMap->MayPingParty = [this] { return MayPingParty(); };
  hud.WorldMap->PingGuild = [this](engine::Vec2 point) { Send<net::PingGuild>(point); };
  hud.WorldMap->PingParty = [this](engine::Vec2 point) { Send<net::PingParty>(point); };
  hud.WorldMap->PingWait = [this](bool party) { return PingWait(party); };
}

bool MapPings::MayPingGuild() const {
  return guard_.IsGuardValueOn(net::GuildPings) && session_->OwnCharacter().Guild->InGuild;
}

bool MapPings::MayPingParty() const {
  const net::OwnCharacterState& own = session_->OwnCharacter();
  // The guard value switches party pings as a whole. Beyond that the leader may always ping, other
  // members only if a second value allows it.
  return guard_.IsGuardValueOn(net::PartyPings) && own.Party->InParty &&
         (rules::IsOwnPartyLeader(own) || guard_.IsGuardValueOn(net::GuardFeature::MembersMayPing));
}

// It shows once it comes back, as it does to all others.
template <class Wish>
void MapPings::Send(engine::Vec2 point) {
  // It doubles as the index into pinged_: 0 for the guild, 1 for the party, so each has a pause of
  // its own.
  constexpr bool Party = std::is_same_v<Wish, net::PingParty>;
  // The pause begins only if the message was sent.
  if (session_->Send(Wish{{point.x, point.y}})) pinged_[Party] = time_.RealTime();
}

double MapPings::PingWait(bool party) const {
  constexpr std::int32_t Usual = 3'000, Shortest = 1'000, Longest = 600'000;
  // In milliseconds: no value gives 3000, and a value of 0 is raised to 1000.
  const std::int32_t pause =
      std::clamp(guard_.GuardValueOf(net::PingPause).value_or(Usual), Shortest, Longest);
  const auto last = pinged_[party];
  // Seconds left, never below 0. With a last ping at 10.0 and a pause of 3000, the wait at 11.5 is
  // 1.5 and at 14.0 it is 0. Who hasn't pinged yet needn't wait.
  return last ? std::max(0.0, *last + pause / 1000.0 - time_.RealTime()) : 0;
}

void MapPings::Tick(double now) {
  std::erase_if(pings_, [now](const Ping& ping) { return ping.Until < now; });
}

void MapPings::Hear(const net::MapPing& ping, bool party) {
  constexpr std::uint32_t Shortest = 3'000, Longest = 600'000;
  // A new ping replaces the sender's earlier one in the same group, whatever the case of the name.
  // The same person can still have one for the guild and one for the party.
  std::erase_if(pings_, [&](const Ping& old) {
    return old.Party == party && engine::EqualIgnoringCase(old.Sender, ping.Sender);
  });
  const double now = time_.RealTime();
  // The sender's duration is kept within limits: 500 ms becomes 3 seconds, and nothing stays
  // longer than 600.
  pings_.push_back({ping.Sender, party, ping.X, ping.Y, now,
                    now + std::clamp(ping.Milliseconds, Shortest, Longest) / 1000.0});
  kit_.PlaySound("SND_QUEST");
  messages_.AddSystemLogLine(
      messages_.TextOf(party ? "TVM_PARTY_PING_LINE" : "TVM_GUILD_PING_LINE", {ping.Sender}));
}

}  // namespace features
