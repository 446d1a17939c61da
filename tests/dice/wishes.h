#pragma once

#include <map>
#include <string>

#include "dice/agreement.h"
#include "dice/client.h"

namespace hud {
struct LayoutProfile;
}

namespace dice {

std::string LayoutText(const hud::LayoutProfile& layout);

// What a player has chosen, which no server knows: whatever befalls him, and however he leaves, it
// stays so until he chooses otherwise.
class Wishes {
 public:
  void Remember(Client& client);             // as he has them now
  void Forget(Client& client);               // his own ones of now: he may change any of them
  std::string Broken(Client& client) const;  // what is no longer as he has left it

 private:
  std::map<std::string, Facts> all_;  // by character; those of the device stand under none
};

}  // namespace dice
