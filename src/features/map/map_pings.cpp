#include "features/map/map_pings.h"

#include <algorithm>

#include "engine/core/clock.h"
#include "engine/platform/texts.h"
#include "features/messages/game_messages.h"
#include "hud/game_hud.h"
#include "hud/kit/texts.h"
#include "hud/panels/minimap/minimap.h"
#include "hud/windows/map/world_map_window.h"
#include "net/guard/map_pings.h"
#include "net/session/game_session.h"
#include "world/terrain/world_terrain.h"

namespace features {

namespace {

constexpr engine::Color PartyInk = engine::Color::Rgb(0x9AFFD0),
                        GuildInk = engine::Color::Rgb(0xFFB541);

}  // namespace

void MapPings::OnSession(net::GameSession& session) {
  heard_.clear();
  heard_.push_back(
      session.On<net::GuildPinged>([this](const net::GuildPinged& ping) { Hear(ping, false); }));
  heard_.push_back(
      session.On<net::PartyPinged>([this](const net::PartyPinged& ping) { Hear(ping, true); }));
}

void MapPings::OnHud(hud::GameHud& hud) {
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
  if (hud.WorldMap) hud.WorldMap->Pings = shown;
}

void MapPings::Tick(double now) {
  std::erase_if(pings_, [now](const Ping& ping) { return ping.Until < now; });
}

void MapPings::Hear(const net::MapPing& ping, bool party) {
  constexpr std::uint32_t Shortest = 3'000, Longest = 600'000;
  std::erase_if(pings_, [&](const Ping& old) {
    return old.Party == party && engine::EqualIgnoringCase(old.Sender, ping.Sender);
  });
  const double now = time_.RealTime();
  pings_.push_back({ping.Sender, party, ping.X, ping.Y, now,
                    now + std::clamp(ping.Milliseconds, Shortest, Longest) / 1000.0});
  kit_.PlaySound("SND_QUEST");
  messages_.AddSystemLogLine(
      messages_.TextOf(party ? "TVM_PARTY_PING_LINE" : "TVM_GUILD_PING_LINE", {ping.Sender}));
}

}  // namespace features
