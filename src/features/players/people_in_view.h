#pragma once

#include <cstdint>
#include <string>

#include "world/player/surroundings.h"

namespace gamedata {
class GameDataContext;
}
namespace net {
struct SpawnRecord;
}

namespace features {

// Other players, as long as the own one sees them: who is meant, and what he is called. Owned by
// the app; main thread only.
class PeopleInView {
 public:
  explicit PeopleInView(const gamedata::GameDataContext& data) : data_(data) {}

  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void OnLeaveWorld() { around_ = {}; }

  const net::SpawnRecord* Find(std::uint32_t id) const;  // null: not in view
  std::string NameOf(std::uint32_t id) const;         // as the server knows him; empty: not in view
  std::string ShownNameOf(std::uint32_t id) const;    // doesn't tell who is in a job's suit
  std::string GuildOf(std::uint32_t id) const;        // empty: none, or not in view
  std::uint32_t IdOf(const std::string& name) const;  // 0: not in view
  // Himself, or whose pet that is; 0: nobody, or the own character.
  std::uint32_t PlayerIdForEntity(std::uint32_t id) const;
  bool IsOwn(std::uint32_t id) const;  // the own character, or who serves him
  std::uint32_t Faced() const;         // whoever is selected; 0: nobody
  std::uint32_t FacedPlayer() const;   // the same of whoever is selected

 private:
  const gamedata::GameDataContext& data_;
  world::Surroundings around_;
};

}  // namespace features
