/*
 * Keeps the gateway's host and port and the user's name in step with the stored preferences. Load
 * fills the fields, and the Store methods write them back and save at once. A region's gateway
 * also leaves its normalised address there, which IsOfRegion compares with the one in force.
 */
#include "login/server_address.h"

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "engine/preferences/preferences.h"

namespace login {
namespace {

constexpr const char* StoredRegion = "tornvale.region.address";

}  // namespace

void ServerAddress::Load() {
  ServerHost = stored_.Text("host", TORNVALE_GATEWAY);
  ServerPort = std::to_string(stored_.Number("port", DefaultPort));
  UserName = stored_.Text("user");
}

ServerAddress::Target ServerAddress::StoreServer(std::string_view typedHost,
                                                 std::string_view typedPort) {
  const std::string host(engine::Trim(typedHost));
  const auto port = engine::ParseInteger<std::uint16_t>(typedPort);
  // Both checks come before anything is assigned, so refused input leaves the old address in
  // force.
  if (host.empty()) return {.Problem = "Invalid address"};
  if (!port || *port == 0) return {.Problem = "Invalid port"};
  ServerHost = host;
  ServerPort = std::to_string(*port);
  stored_.SetText("host", host);
  stored_.SetNumber("port", *port);
  stored_.Save();
  return {.Host = host, .Port = *port};
}

void ServerAddress::StoreRegion(const std::string& host, std::uint16_t port) {
  ServerHost = host;
  ServerPort = std::to_string(port);
  stored_.SetText("host", ServerHost);
  stored_.SetNumber("port", port);
  // InForce reads the two fields, so they must be set before this.
  stored_.SetText(StoredRegion, InForce());
  stored_.Save();
}

std::string ServerAddress::InForce() const {
  return engine::ToLower(engine::Trim(ServerHost)) + ':' + std::string(engine::Trim(ServerPort));
}

bool ServerAddress::IsOfRegion() const {
  return InForce() == stored_.Text(StoredRegion);
}

void ServerAddress::StoreUser() {
  stored_.SetText("user", UserName);
  stored_.Save();
}

}  // namespace login
