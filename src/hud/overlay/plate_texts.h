#pragma once

#include <cstdint>
#include <string>
#include <unordered_map>

#include "net/records/spawn_record.h"

namespace gamedata {
class GameDataContext;
}
namespace world {
class EntityManager;
struct Figure;
}  // namespace world

namespace hud {

// The words that stand over somebody's head.
struct PlateText {
  std::string Main;    // his name, or that of his stall
  std::string Second;  // his title
  std::string Below;   // his guild, or whom he belongs to
};

// Composes them anew only when something that they tell has changed. Main thread only.
class PlateTexts {
 public:
  explicit PlateTexts(const gamedata::GameDataContext& data) : data_(data) {}

  // Valid until the next call of `Sweep`.
  const PlateText& Of(const world::EntityManager& registry, const world::Figure& figure);
  void Sweep();  // once a frame: lets go of those who aren't asked for any more

 private:
  struct Entry {
    std::size_t Told = 0;  // all that the texts depend on
    std::int64_t Asked = 0;
    PlateText Text;
  };
  std::size_t SumOf(const net::SpawnRecord& look, const world::Figure* owner, bool post) const;
  void Compose(const world::EntityManager& registry, const net::SpawnRecord& look, bool post,
               PlateText& text) const;
  void ComposePlayer(const net::SpawnRecord& look, bool post, PlateText& text) const;
  void ComposePet(const world::EntityManager& registry, const net::SpawnRecord& look,
                  PlateText& text) const;
  std::string DropTextOf(const net::SpawnRecord& drop) const;

  const gamedata::GameDataContext& data_;
  std::unordered_map<std::uint32_t, Entry> entries_;
  std::int64_t sweeps_ = 0;
};

}  // namespace hud
