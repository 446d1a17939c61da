#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "dice/pipe.h"
#include "dice/realm_world.h"

namespace dice {

// The realm is in another process, where others are in it too. Each client has a process of its
// own, and one of them runs at a time: whoever is due first. So they need no common frames, and the
// same run is the same again.
class SharedWorld final : public World {
 public:
  SharedWorld(Pipe realm, std::filesystem::path game);

  std::shared_ptr<net::Line> Dial(net::ServerKind server) override;
  void Strike(Disaster what, double seconds) override;
  RealmView Look(const std::string& name) override;
  std::map<std::string, int> Lived(const std::string& name) override;

 private:
  class Line;
  void Step() override;
  net::Packet Take() const;

  const std::shared_ptr<Pipe> realm_;
  std::map<std::uint32_t, std::weak_ptr<Line>> lines_;
  std::uint32_t lastLine_ = 0;
};

// Lets them in until one of them has ended; what didn't hold in the realm.
std::optional<std::string> Serve(RealmWorld& world, std::vector<Pipe> players);

}  // namespace dice
