#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/core/random.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"

namespace engine {
class Camera;
}
namespace world {
class WorldTerrain;
}

namespace render {

class SceneryLooks;

// Rain, snow and lightning of one world. Ends before it. Main thread only.
class WeatherEffects {
 public:
  enum Kind : std::uint8_t { Clear = 1, Rain = 2, Snow = 3 };

  // What has gathered, from clear and bare to all there can be.
  struct Gathered {
    std::uint8_t Kind = Clear;
    float Falls = 0, Lies = 0;  // the snow on the ground
  };

  // `before`: of the place from which one comes. `forcedLightning`: often, in any weather.
  WeatherEffects(world::WorldTerrain& world, SceneryLooks& looks, const Gathered& before,
                 bool forcedLightning = false);
  ~WeatherEffects();

  void SetWeather(std::uint8_t kind, std::uint8_t strength);  // as the server says it
  void UpdateFor(engine::Camera& camera, double seconds);     // once a frame
  void Advance(double seconds);                               // the same where no sky is seen

  engine::Color LightningColour() const;  // over the whole picture; clear without a flash
  std::function<void()> Thunder;
  float Amount() const { return now_.Falls; }
  const Gathered& Now() const { return now_; }

 private:
  void StepLightning(double seconds);
  void Draw(engine::Camera& camera);
  std::size_t NearestBox(const engine::Camera& camera);

  world::WorldTerrain& world_;
  SceneryLooks& looks_;
  bool forcedLightning_;
  Gathered now_;
  std::uint8_t nextKind_ = Clear;
  float goal_ = 0;
  double time_ = 0;
  engine::Random dice_{3};
  std::unique_ptr<engine::Mesh> drops_;
  std::vector<std::unique_ptr<engine::Material>> boxes_;
  double roofAskedAt_ = -1;
  std::size_t nearest_ = 0;  // of the boxes of drops that are drawn
  double nextFlash_ = 0, flashedAt_ = -10;
  std::optional<double> thunderAt_;
};

}  // namespace render
