#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "world/entities/entity_scope.h"
#include "world/entities/entity_service.h"

namespace gamedata {
struct GameSnapshot;
}

namespace world {

class BodyResizes;
class ModelStore;

// What some monsters sit on, as "resourceinfo.txt" tells it: no creature of its own, but a second
// body that goes where the first one does, and goes with its death. Added to the registry.
class SecondBodies final : public EntityService {
 public:
  SecondBodies(const EntityScope& scope, const BodyResizes& sizes, ModelStore& models)
      : scope_(scope), sizes_(sizes), models_(models) {}

  void BodyCame(Figure& figure) override;
  void Show(double now, float seconds) override;
  void LateShow(double now, float seconds) override;
  void Forget(std::uint32_t uniqueId) override { rides_.erase(uniqueId); }

 private:
  struct Way {
    std::string Model;
    bool Fixed = false;  // he sits in its saddle; else his own body is made to sit so high
  };
  struct Ride {
    Way How;
    std::unique_ptr<BodyModel> Body;  // none until its model is read
    engine::Vec3 Natural{1};          // its scale; a rider who grows takes it along
    bool Failed = false;
  };
  void ReadTable();
  void MountRide(EntityRecord& rider, Ride& ride) const;

  const EntityScope& scope_;
  const BodyResizes& sizes_;
  ModelStore& models_;
  const gamedata::GameSnapshot* tableOf_ = nullptr;
  std::map<std::string, Way, std::less<>> ways_;  // by resource
  std::map<std::uint32_t, Ride> rides_;           // by rider
};

}  // namespace world
