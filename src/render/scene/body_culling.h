#pragma once

#include "engine/core/component.h"
#include "engine/core/handle.h"
#include "engine/core/shapes.h"

namespace world {
class EntityManager;
struct ViewState;
}  // namespace world

namespace render {

// Switches the bodies of entities off that neither the main camera nor the water's mirror can see,
// and tells the others how small a move still shows. On the object of the registry; main thread
// only.
class BodyCulling : public engine::Component {
 public:
  static constexpr int LateOrder = 95;  // the camera stands, and effects still follow

  BodyCulling(world::EntityManager& entities, const world::ViewState& view);

  engine::Handle<world::EntityManager> Entities;

  // Of a body that stands at `position` and is `height` tall.
  static bool BodyInView(const engine::Frustum& planes, engine::Vec3 position, float height);

  void OnLateStep() override;

 private:
  // Of many people only the nearest are looked at closely.
  void FeelCrowd(int near);

  const world::ViewState& view_;
  int crowd_ = 1;   // times so near one must stand for it as when alone
  int frames_ = 0;  // since that changed
};

}  // namespace render
