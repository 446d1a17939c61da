#pragma once

#include <functional>

#include "realm/client.h"

namespace realm {

class Realm;

// Where the town keeps things: each character's own, and his guild's, which one member has at a
// time.
class Storages {
 public:
  explicit Storages(Realm& realm);

  void Open(Client& client);
  void OpenGuild(Client& client);
  void CloseGuild(Client& client);  // nothing when he hasn't got it
  // What lies in the guild's is in his reach for as long as this takes, if he has it open.
  void WithGuilds(Client& client, const std::function<void()>& deed);

 private:
  Realm& realm_;
};

}  // namespace realm
