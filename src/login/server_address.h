#pragma once

#include <cstdint>
#include <string>

namespace engine {
class Preferences;
}

namespace login {

// Which gateway the player goes to, and as whom: what was typed last, kept from run to run. Owned
// by the app; main thread only.
class ServerAddress {
 public:
  static constexpr int DefaultPort = 15779;

  explicit ServerAddress(engine::Preferences& stored) : stored_(stored) {}

  std::string ServerHost;
  std::string ServerPort;  // as typed
  std::string UserName;

  void Load();
  // Reads and keeps what was typed. Says what is wrong with it, and then keeps nothing; empty: it
  // is fine.
  struct Target {
    std::string Host;
    std::uint16_t Port = 0;
    std::string Problem;
  };
  Target StoreServer();
  void StoreUser();

 private:
  engine::Preferences& stored_;
};

}  // namespace login
