#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// An absolute address of the web, checked.
struct WebAddress {
  bool Secure = false;  // https
  std::string Host;     // without the brackets of IPv6
  std::uint16_t Port = 80;
  std::string Path = "/";  // with the query
  std::string Text() const;
};

// Blanks around it are ignored. None unless it is absolute, http or https, and well formed.
std::optional<WebAddress> SplitWebAddress(std::string_view text);
// Where `location`, absolute or not, leads from there.
std::optional<WebAddress> FollowFrom(const WebAddress& from, std::string_view location);

struct HostAndPort {
  std::string Host;
  std::uint16_t Port = 0;
  friend bool operator==(const HostAndPort&, const HostAndPort&) = default;
};

// "name", "name:port", "1.2.3.4:port", "[::1]:port". None for what can be no host or port.
std::optional<HostAndPort> SplitHostAndPort(std::string_view text, std::uint16_t defaultPort);

}  // namespace engine
