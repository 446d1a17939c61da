#pragma once

#include <deque>
#include <map>
#include <memory>
#include <utility>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/object.h"
#include "engine/graphics/point_light.h"
#include "engine/graphics/renderer.h"
#include "world/body/model_store.h"
#include "world/body/shown_model.h"

namespace render {

// Gives the objects that the map has placed their models, as soon as those are read, and shows each
// as far as it is worth seeing. Main thread only.
class PlacedModels {
 public:
  struct Ranges {
    float Sight = 3500;
    float Plants = 1200;  // small ones
    friend bool operator==(const Ranges&, const Ranges&) = default;
  };

  explicit PlacedModels(world::ModelStore& models) : models_(models) {}

  void Add(engine::Object& object);  // marked `WorldObject`
  bool BuildNext();                  // one whose model is ready; false when there is none
  std::size_t Waiting() const { return waiting_.size(); }
  bool WaitsWithin(engine::Vec3 point, float range) const;
  void SetRanges(const Ranges& ranges);
  void ShineLamps(float strength);  // 0: they are out
  engine::Event<const engine::PointLight&> LampCame;
  engine::Event<const world::ShownModel&> ModelCame;
  // What hides one point from the other fades, and comes back when it no longer does; but for
  // walls, before which the camera stays.
  void ClearView(engine::Vec3 eye, engine::Vec3 body, float seconds);
  // Of a dungeon; what stands in the others is hidden.
  void ShowRooms(std::vector<int> rooms);
  void Sweep();  // forgets those that are gone

 private:
  // Of equal size all over the world, so that most are out of sight as a whole.
  using Spot = std::pair<int, int>;
  struct Placed {
    engine::Handle<engine::Object> Object;
    std::vector<world::ShownModel> Models;
    std::vector<engine::Handle<engine::PointLight>> Lamps;
    engine::Bounds Box;
    float Radius;
    bool Plant;
    bool Yields = true;  // the camera looks through it
    int Room;
  };
  struct Place {
    engine::RendererGroup Group;
    std::vector<Placed> All;
  };
  struct Coming {
    engine::Handle<engine::Object> Object;
    std::vector<std::string> Models;
  };
  // A thing that is gone in part.
  struct Veil {
    std::vector<engine::Handle<engine::Renderer>> Parts;
    float Gone = 0;
    float Goal = 0;
  };
  void LightLamp(engine::PointLight& lamp) const;
  void Lift(const Placed& thing, float gone);
  void Show(engine::Object& object, const std::vector<std::string>& paths);
  void SetRange(const Placed& placed) const;
  void ShowByRoom(const Placed& placed) const;

  world::ModelStore& models_;
  std::deque<Coming> waiting_;
  std::map<std::string, std::vector<std::string>> compounds_;  // each read once
  std::map<Spot, std::unique_ptr<Place>> places_;
  Ranges ranges_;
  float lampShine_ = 0;
  std::vector<Veil> veils_;
  std::vector<int> rooms_;  // empty: all
};

}  // namespace render
