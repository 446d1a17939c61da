#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {
class Preferences;
}

namespace login {

// Which gateway the player goes to, and as whom: what was typed last, or the chosen region's, kept
// from run to run. Owned by the app; main thread only.
class ServerAddress {
 public:
  static constexpr int DefaultPort = 15779;

  explicit ServerAddress(engine::Preferences& stored) : stored_(stored) {}

  // In force; what is typed on the address screen only becomes it with "Connect".
  std::string ServerHost, ServerPort;
  std::string UserName;
  std::string InForce() const;  // "host:port"

  void Load();
  // Reads, keeps and takes over what was typed. Says what is wrong with it, and then does nothing;
  // empty: it is fine.
  struct Target {
    std::string Host;
    std::uint16_t Port = 0;
    std::string Problem;
  };
  Target StoreServer(std::string_view typedHost, std::string_view typedPort);
  // The same for a region's gateway, which is known as such in the next run too: both are kept in
  // one step, since the app may end at any moment.
  void StoreRegion(const std::string& host, std::uint16_t port);
  bool IsOfRegion() const;  // the address in force, as last kept by `StoreRegion`
  void StoreUser();

 private:
  engine::Preferences& stored_;
};

}  // namespace login
