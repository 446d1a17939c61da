#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/geometry.h"
#include "engine/core/handle.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/renderer.h"
#include "render/effects/effect_render_part.h"

namespace engine {
class Body;
class Texture;
}  // namespace engine
namespace world {
class BodyModel;
}

namespace render {

// The bright ribbon behind a blade that is swung. On the root of a body, one at most; it needs a
// weapon that says where its blade begins and ends, and ends with that.
class WeaponTrail final : public engine::Component {
 public:
  static constexpr int LateOrder = -900;  // bodies are posed

  struct Look {
    engine::Handle<engine::Texture> Picture;
    EffectInk Ink;  // of that, and what it is then drawn with: as effects are
    engine::Handle<engine::Material> Sheet;
    engine::Color Tint;
    bool Added = true;  // light, rather than paint
    float LifeMs = 200;
  };
  // A new swing, in place of one that still shows. Null: nothing in his hand has a blade. `fine`:
  // seen from near.
  static WeaponTrail* SetUpAfterImage(world::BodyModel& body, const Look& look, bool fine);
  static void StopOn(world::BodyModel& body);  // what hangs in the air fades

  WeaponTrail(engine::Body& body, engine::Object& start, engine::Object& end);

  void OnCreated() override;
  void OnLateStep() override;
  void OnDestroyed() override;

 private:
  struct Sample {
    engine::Vec3 Start, End;  // in the space of the root
    float LeftMs;
  };
  void StartSwing(const Look& look);
  void AddSample();
  void Age(float ms);
  void BuildMesh();
  void AddRow(engine::Vec3 start, engine::Vec3 end, float gone);
  engine::Vec3 SplinePoint(engine::Vec3 Sample::*side, int index, float part) const;

  engine::Handle<engine::Body> body_;
  engine::Handle<engine::Object> startBone_, endBone_, shown_;
  engine::Mesh mesh_{"weapon after image"};
  std::unique_ptr<engine::Material> material_;  // without a place on the sheet
  EffectInk ink_;
  engine::Color tint_;
  engine::Handle<engine::Renderer> renderer_;
  std::vector<Sample> samples_;  // the oldest first
  double emitUntil_ = 0;         // game time
  float lifeMs_ = 0;
  int mostSteps_ = 3;
  bool fresh_ = false;

  std::vector<engine::Vec3> corners_;
  std::vector<engine::Vec2> uvs_;
  std::vector<ColorBytes> colors_;
  std::vector<std::uint32_t> indices_;
};

}  // namespace render
