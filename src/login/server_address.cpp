#include "login/server_address.h"

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "engine/preferences/preferences.h"

namespace login {

void ServerAddress::Load() {
  ServerHost = stored_.Text("host", TORNVALE_GATEWAY);
  ServerPort = std::to_string(stored_.Number("port", kDefaultPort));
  UserName = stored_.Text("user");
}

void ServerAddress::StoreServer() {
  stored_.SetText("host", std::string(engine::Trim(ServerHost)));
  stored_.SetNumber("port", engine::ParseInteger<int>(ServerPort).value_or(kDefaultPort));
  stored_.Save();
}

void ServerAddress::StoreUser() {
  stored_.SetText("user", UserName);
  stored_.Save();
}

}  // namespace login
