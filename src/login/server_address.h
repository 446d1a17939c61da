#pragma once

#include <string>

namespace engine {
class Preferences;
}

namespace login {

// Which gateway the player goes to, and as whom: what was typed last, kept from run to run. Owned
// by the app; main thread only.
class ServerAddress {
 public:
  static constexpr int kDefaultPort = 15779;

  explicit ServerAddress(engine::Preferences& stored) : stored_(stored) {}

  std::string ServerHost;
  std::string ServerPort;  // as typed
  std::string UserName;

  void Load();
  void StoreServer();  // the port must be a number
  void StoreUser();

 private:
  engine::Preferences& stored_;
};

}  // namespace login
