/*
 * Takes web addresses and "host:port" texts apart and puts web addresses together again. Web
 * addresses go through libcurl's parser: Set hands it a text, and Read fetches the parts and
 * accepts only http and https. SplitHostAndPort works without libcurl, by its own stricter rules.
 * What doesn't fit gives an empty optional, not an exception.
 */
#include "engine/platform/address.h"

#include <algorithm>
#include <curl/curl.h>
#include <memory>

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"

namespace engine {
namespace {

using Url = std::unique_ptr<CURLU, decltype(&curl_url_cleanup)>;

// libcurl allocates the text, so it is copied and given back with curl_free. A part that is
// missing comes out as an empty string.
std::string Part(const Url& url, CURLUPart which, unsigned flags = 0) {
  char* text = nullptr;
  if (curl_url_get(url.get(), which, &text, flags) != CURLUE_OK) return {};
  std::string part = text;
  curl_free(text);
  return part;
}

bool Set(const Url& url, std::string_view text) {
  // As a C string the text would end at a zero byte, and libcurl would judge only what stands
  // before it.
  return text.find('\0') == text.npos &&
         curl_url_set(url.get(), CURLUPART_URL, std::string(text).c_str(), 0) == CURLUE_OK;
}

std::optional<WebAddress> Read(const Url& url) {
  const std::string scheme = Part(url, CURLUPART_SCHEME);
  if (scheme != "http" && scheme != "https") return std::nullopt;
  WebAddress address;
  address.Secure = scheme == "https";
  address.Host = Part(url, CURLUPART_HOST);
  // libcurl keeps the brackets of an IPv6 host. Host is stored without them, and Text puts them
  // back.
  if (address.Host.starts_with('[')) address.Host = address.Host.substr(1, address.Host.size() - 2);
  // The flag makes libcurl fill in the scheme's own port, 443 for https, when the address names
  // none.
  const auto port = ParseInteger<std::uint16_t>(Part(url, CURLUPART_PORT, CURLU_DEFAULT_PORT));
  if (address.Host.empty() || !port || *port == 0) return std::nullopt;
  address.Port = *port;
  address.Path = Part(url, CURLUPART_PATH);
  // Path carries the query too: "/a" and "x=1" become "/a?x=1". User name, password and fragment
  // are not taken over.
  if (const auto query = Part(url, CURLUPART_QUERY); !query.empty()) address.Path += "?" + query;
  return address;
}

bool CanBeHost(std::string_view host) {
  // 253 characters are the most that a DNS name can have. Only the characters are checked, not
  // whether such a host exists.
  return !host.empty() && host.size() <= 253 && std::all_of(host.begin(), host.end(), [](char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '-' ||
           c == '.' || c == '_';
  });
}

}  // namespace

std::string WebAddress::Text() const {
  // The port is kept apart, so a colon in Host means IPv6: "::1" with port 8443 becomes
  // "[::1]:8443". The scheme's usual port is left out.
  const bool brackets = Host.find(':') != Host.npos;
  std::string text = Secure ? "https://" : "http://";
  text += brackets ? "[" + Host + "]" : Host;
  if (Port != (Secure ? 443 : 80)) text += ":" + std::to_string(Port);
  return text + Path;
}

std::optional<WebAddress> SplitWebAddress(std::string_view text) {
  text = Trim(text);
  // One slash or three would pass too, and take a part of the path for the host.
  const auto slashes = text.find("://");
  if (slashes == text.npos || text.substr(slashes + 3).starts_with('/')) return std::nullopt;
  const Url url(curl_url(), curl_url_cleanup);
  if (!Set(url, text)) return std::nullopt;
  return Read(url);
}

std::optional<WebAddress> FollowFrom(const WebAddress& from, std::string_view location) {
  const Url url(curl_url(), curl_url_cleanup);
  // The second Set on the same handle resolves against the first: from the path "/x/y", a location
  // "z" leads to "/x/z". A full address replaces everything, and Read checks its scheme again.
  if (!Set(url, from.Text()) || !Set(url, Trim(location))) return std::nullopt;
  return Read(url);
}

std::optional<HostAndPort> SplitHostAndPort(std::string_view text, std::uint16_t defaultPort) {
  text = Trim(text);
  std::string_view host = text, port;
  if (text.starts_with('[')) {
    const auto end = text.find(']');
    if (end == text.npos) return std::nullopt;
    host = text.substr(1, end - 1);
    port = text.substr(end + 1);
    if (host.empty() || host.find_first_not_of("0123456789abcdefABCDEF:.") != host.npos)
      return std::nullopt;
  } else {
    host = text.substr(0, text.find(':'));
    // Still with its colon, so empty means that no port was given: "name:80" leaves ":80". An IPv6
    // host without brackets fails, because its first colon already ends the host.
    port = text.substr(host.size());
    if (!CanBeHost(host)) return std::nullopt;
  }
  if (port.empty()) return HostAndPort{std::string(host), defaultPort};
  const auto digits = port.substr(1);
  const auto number = ParseInteger<std::uint16_t>(digits);
  // Also refuses text after the bracket that doesn't begin with a colon, such as "[::1]80", and
  // signs before the number.
  if (port[0] != ':' || digits.find_first_not_of("0123456789") != digits.npos || !number ||
      *number == 0)
    return std::nullopt;
  return HostAndPort{std::string(host), *number};
}

}  // namespace engine
