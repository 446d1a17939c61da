#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>

#include "world/entities/entity_service.h"

namespace engine {
class Engine;
}
namespace world {
class BodyModel;
class EntityManager;
}  // namespace world

namespace combat {

// Finds what stands still though it ought to move: the effects and models of looks, and pets. The
// log tells of it, and it is made anew, but not again and again: else nobody would see its fault.
// Joined to the registry of entities, where it watches the pets itself; main thread only.
class StallWatch final : public world::EntityService {
 public:
  StallWatch(world::EntityManager& registry, engine::Engine& engine)
      : registry_(registry), engine_(engine) {}

  static constexpr double Longest = 8;  // seconds

  // How far something had come when one looked last, and by which clock.
  struct Progress {
    double Value = -1, Clock = 0;
    double Still = 0;  // seconds
  };
  static bool StandsStill(Progress& last, double value, double clock);
  // None: nothing of it goes round, or it is frozen.
  static std::optional<double> ProgressOf(const world::BodyModel& body);

  // When one looks: once a second, and in the frame after that, since a clip may go round in just
  // the time between two looks.
  class Rhythm {
   public:
    bool IsDue(double now);

   private:
    double next_ = 0;  // game time
    bool again_ = false;
  };

  double Now() const;  // game time
  // Of what stands still: whether it is worth it. `what` counts as one, `part` is only told.
  bool MakesAnew(const std::string& what, std::string_view part);

  void LateShow(double now, float seconds) override;
  void Forget(std::uint32_t uniqueId) override { pets_.erase(uniqueId); }

 private:
  world::EntityManager& registry_;
  engine::Engine& engine_;
  std::map<std::string, int> madeAnew_;
  int told_ = 0;
  Rhythm rhythm_;
  std::unordered_map<std::uint32_t, Progress> pets_;
};

}  // namespace combat
