#pragma once

#include <string>

#include "hud/overlay/plate.h"
#include "net/records/spawn_record.h"

namespace gamedata {
class GameDataContext;
}
namespace world {
class EntityManager;
struct Figure;
}  // namespace world

namespace hud {

// Writes the words over heads. Main thread only.
class PlateTexts {
 public:
  explicit PlateTexts(const gamedata::GameDataContext& data) : data_(data) {}

  // False: they tell what they told before, and nothing is written.
  bool Renew(const world::EntityManager& registry, const world::Figure& figure,
             PlateText& text) const;

 private:
  std::size_t SumOf(const net::SpawnRecord& look, const world::Figure* owner, bool post) const;
  void Compose(const world::EntityManager& registry, const net::SpawnRecord& look, bool post,
               PlateText& text) const;
  void ComposePlayer(const net::SpawnRecord& look, bool post, PlateText& text) const;
  void ComposePet(const world::EntityManager& registry, const net::SpawnRecord& look,
                  PlateText& text) const;
  std::string DropTextOf(const net::SpawnRecord& drop) const;

  const gamedata::GameDataContext& data_;
};

}  // namespace hud
