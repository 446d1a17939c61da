/*
 * Reads lists of gateways from three notations, writes one of them back, and picks the region to
 * use. The JSON and division readers drop unusable hosts and repeated names through IsHost and
 * FindRegion, while ParseRegionList looks at the form of an entry and its port. Regions are handed
 * on as indices into the list, so the pings given to PickRegion must stand in the same order as
 * the regions.
 */
#include "login/connection/region_list.h"

#include <algorithm>
#include <fmt/format.h>
#include <stdexcept>

#include "engine/platform/json.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"

namespace login {
namespace {

constexpr int NewestFormat = 1;
constexpr std::size_t MostRegions = 20, LongestHost = 253;

// Checks letters and length, not the form: the colon lets an IPv6 address such as ::1 pass, while
// brackets, spaces and slashes fail.
bool IsHost(std::string_view host) {
  const auto fits = [](char letter) {
    return (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z') ||
           (letter >= '0' && letter <= '9') || letter == '.' || letter == '-' || letter == ':';
  };
  return !host.empty() && host.size() <= LongestHost && std::ranges::all_of(host, fits);
}

std::string TextOf(const engine::Json& entry, const char* key) {
  const auto found = entry.find(key);
  if (found == entry.end() || !found->is_string()) return {};
  return std::string(engine::Trim(found->get_ref<const std::string&>()));
}

// A missing or non-numeric value gives 0: as a format that is not too new, as a port it is
// refused, and as an order it is the default.
std::int32_t NumberOf(const engine::Json& entry, const char* key) {
  const auto found = entry.find(key);
  if (found == entry.end() || !found->is_number()) return 0;
  return engine::ToInteger<std::int32_t>(found->get<double>());
}

// Anything but a plain false counts as enabled, even the number 0.
bool IsEnabled(const engine::Json& entry) {
  const auto found = entry.find("enabled");
  return found == entry.end() || !found->is_boolean() || found->get<bool>();
}

std::string Quoted(std::string_view text) {
  std::string quoted = "\"";
  for (const char letter : text) {
    if (static_cast<unsigned char>(letter) < ' ') {
      quoted += fmt::format("\\u{:04x}", letter);
      continue;
    }
    if (letter == '"' || letter == '\\') quoted += '\\';
    quoted += letter;
  }
  return quoted + '"';
}

// The game's own binary texts: a length, the letters, and a byte that says nothing.
class DivisionReader {
 public:
  explicit DivisionReader(engine::ByteView bytes) : bytes_(bytes) {}
  std::optional<std::uint8_t> Byte() {
    if (at_ >= bytes_.size()) return std::nullopt;
    return std::to_integer<std::uint8_t>(bytes_[at_++]);
  }
  // The length is compared with what is left, so a huge one can't wrap round, and a failed read
  // leaves at_ where it was. A length of 3 at the start takes bytes 4 to 6 and moves at_ to 8.
  std::optional<std::string> Text() {
    if (bytes_.size() - at_ < 4) return std::nullopt;
    const auto length = engine::LoadLittle<std::uint32_t>(bytes_.data() + at_);
    if (length > bytes_.size() - at_ - 4) return std::nullopt;
    std::string text(engine::AsText(bytes_.subspan(at_ + 4, length)));
    // The last text may lack its closing byte. Holding at_ at the size keeps the subtractions
    // above from going below zero.
    at_ = std::min(bytes_.size(), at_ + 4 + length + 1);
    return text;
  }

 private:
  engine::ByteView bytes_;
  std::size_t at_ = 0;
};

// Reads up to five digits and stops at the first other letter; 0 means no usable port. "15779"
// gives 15779, while "70000" is too large and gives 0.
std::uint16_t ReadPort(engine::ByteView bytes) {
  constexpr std::size_t MostDigits = 5;
  std::uint32_t port = 0;
  const std::string_view text = engine::Trim(engine::AsText(bytes));
  for (std::size_t i = 0; i < text.size() && i < MostDigits; ++i) {
    if (text[i] < '0' || text[i] > '9') break;
    port = port * 10 + static_cast<std::uint32_t>(text[i] - '0');
  }
  return port < 65'536 ? static_cast<std::uint16_t>(port) : std::uint16_t{0};
}

}  // namespace

std::string GatewayRegion::ToString() const {
  return fmt::format("{} {}:{}", Name, Host, Port);
}

RegionList ParseRegionsJson(std::string_view text) {
  const engine::Json root = engine::ParseJson(text);
  if (!root.is_object()) throw std::runtime_error("not an object");
  if (const auto format = NumberOf(root, "format"); format > NewestFormat)
    throw std::runtime_error(fmt::format("format {} is newer than {}", format, NewestFormat));
  const auto entries = root.find("regions");
  if (entries == root.end() || !entries->is_array()) throw std::runtime_error("no regions list");

  RegionList regions;
  for (const engine::Json& entry : *entries) {
    // Skipped entries don't count towards the limit. It applies before the sort, so the first 20
    // usable entries of the file stay, whatever their order says.
    if (regions.size() == MostRegions) break;
    if (!entry.is_object() || !IsEnabled(entry)) continue;
    GatewayRegion region{.Name = TextOf(entry, "name"), .Host = TextOf(entry, "host")};
    const auto port = NumberOf(entry, "port");
    // The range is tested on the wide number, as a cast of 65616 would quietly give port 80.
    if (region.Name.empty() || !IsHost(region.Host) || port < 1 || port > 65'535) continue;
    if (FindRegion(regions, region.Name) >= 0) continue;
    region.Port = static_cast<std::uint16_t>(port);
    region.Order = NumberOf(entry, "order");
    regions.push_back(std::move(region));
  }
  // Stable, so regions of equal order keep their places in the file.
  std::ranges::stable_sort(regions, {}, &GatewayRegion::Order);
  return regions;
}

std::string RegionsToJson(std::span<const GatewayRegion> regions) {
  std::string json = fmt::format("{{\"format\":{},\"regions\":[", NewestFormat);
  for (const GatewayRegion& region : regions) {
    if (json.back() != '[') json += ',';
    json += fmt::format(R"({{"name":{},"host":{},"port":{},"order":{},"enabled":true}})",
                        Quoted(region.Name), Quoted(region.Host), region.Port, region.Order);
  }
  return json + "]}";
}

RegionList RegionsFromDivisionInfo(engine::ByteView divisions, engine::ByteView port) {
  RegionList regions;
  const std::uint16_t gatePort = ReadPort(port);
  // One byte is skipped and the next is the count, which is read below without a test, so both
  // must be there.
  if (gatePort == 0 || divisions.size() < 2) return regions;
  DivisionReader reader(divisions.subspan(1));
  const int count = *reader.Byte();
  for (int i = 0; i < count; ++i) {
    const auto name = reader.Text();
    const auto gateways = name ? reader.Byte() : std::nullopt;
    if (!gateways) break;
    GatewayRegion region{.Name = *name, .Port = gatePort, .Order = i};
    bool broken = false;
    // The first usable host is taken, yet the others are read too, since the next division begins
    // after them. A text that ends early stops the whole reading, but a host found before it still
    // counts.
    for (int gateway = 0; gateway < *gateways && !broken; ++gateway) {
      const auto host = reader.Text();
      broken = !host;
      if (host && region.Host.empty() && IsHost(*host)) region.Host = *host;
    }
    if (!region.Host.empty() && FindRegion(regions, region.Name) < 0)
      regions.push_back(std::move(region));
    if (broken) break;
  }
  return regions;
}

RegionList ParseRegionList(std::string_view text) {
  RegionList regions;
  std::int32_t position = 0;
  for (const std::string_view entry : engine::Split(text, ';')) {
    const std::int32_t order = position++;
    const auto at = entry.rfind('@'), colon = entry.rfind(':');
    if (at == entry.npos || colon == entry.npos || at == 0 || colon < at) continue;
    const auto port = engine::ParseInteger<std::uint16_t>(entry.substr(colon + 1));
    if (!port) continue;
    regions.push_back({.Name = std::string(entry.substr(0, at)),
                       .Host = std::string(entry.substr(at + 1, colon - at - 1)),
                       .Port = *port,
                       .Order = order});
  }
  return regions;
}

int FindRegion(std::span<const GatewayRegion> regions, std::string_view name) {
  for (std::size_t i = 0; i < regions.size(); ++i)
    if (engine::EqualIgnoringCase(regions[i].Name, name)) return static_cast<int>(i);
  return -1;
}

// The saved region wins even if it did not answer. Pings may be fewer than the regions, or none:
// 80, none and 35 give 2, and no answer at all gives 0.
int PickRegion(std::span<const GatewayRegion> regions, std::string_view saved,
               std::span<const Ping> pings) {
  if (regions.empty()) return -1;
  if (const int found = FindRegion(regions, saved); found >= 0) return found;
  int fastest = -1;
  for (std::size_t i = 0; i < std::min(regions.size(), pings.size()); ++i)
    if (pings[i] && (fastest < 0 || *pings[i] < *pings[static_cast<std::size_t>(fastest)]))
      fastest = static_cast<int>(i);
  return std::max(fastest, 0);
}

// 99 is still 0, 100 and 200 are 1, and 201 is 2.
int PingClass(int milliseconds) {
  return milliseconds < 100 ? 0 : milliseconds <= 200 ? 1 : 2;
}

}  // namespace login
