#pragma once

#include <memory>
#include <string>

#include "engine/core/geometry.h"
#include "gamedata/tables/look_rows.h"
#include "gamedata/tables/row_table.h"
#include "net/records/spawn_record.h"

namespace engine {
class Random;
}
namespace gamedata {
struct GameSnapshot;
struct ObjectRow;
}  // namespace gamedata

namespace world {

// Says which model shows an entity, and how large. Owned by the `EntityBodies`.
class BodyChoice {
 public:
  explicit BodyChoice(engine::Random& dice) : dice_(dice) {}

  struct Look {
    std::string Model;  // with its "res/"; empty: nothing shows it
    engine::Vec3 Scale{1};
    float Yaw = 0;  // added to where it faces
  };
  Look Of(const net::SpawnRecord& spawn, const gamedata::ObjectRow* row,
          const gamedata::GameSnapshot& data);

  static bool IsGold(const gamedata::ObjectRow& row);

 private:
  using EventLooks = gamedata::RowTable<gamedata::EventNpcLookRow>;
  const gamedata::EventNpcLookRow* EventLookOf(std::string_view npc,
                                               const gamedata::GameSnapshot& data);

  engine::Random& dice_;
  std::unique_ptr<EventLooks> eventNpcLooks_;  // read when first asked
  const gamedata::GameSnapshot* readFrom_ = nullptr;
};

}  // namespace world
