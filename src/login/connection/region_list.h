#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/platform/bytes.h"

// The gateways that an operator runs around the world, and how they are listed.
namespace login {

struct GatewayRegion {
  std::string Name;  // told apart without regard to case
  std::string Host;
  std::uint16_t Port = 0;
  std::int32_t Order = 0;

  std::string ToString() const;  // "Europe eu.example:15779"
  friend bool operator==(const GatewayRegion&, const GatewayRegion&) = default;
};
using RegionList = std::vector<GatewayRegion>;

// "regions.json". Entries that can't be used are left out; a file that can't throws with the
// reason.
RegionList ParseRegionsJson(std::string_view text);
std::string RegionsToJson(std::span<const GatewayRegion> regions);

// What the game's own files say: "divisioninfo.txt" and "gateport.txt".
RegionList RegionsFromDivisionInfo(engine::ByteView divisions, engine::ByteView port);

// "Name@host:port;Name@host:port"
RegionList ParseRegionList(std::string_view text);

// -1: not there.
int FindRegion(std::span<const GatewayRegion> regions, std::string_view name);

// Milliseconds; none: the gateway did not answer.
using Ping = std::optional<int>;
// The saved one, else the fastest, else the first; -1 for an empty list.
int PickRegion(std::span<const GatewayRegion> regions, std::string_view saved,
               std::span<const Ping> pings);
int PingClass(int milliseconds);  // 0 fast, 1 fair, 2 slow

}  // namespace login
