// The numbers that the `Engine` tells of itself and of what it joins.

#include "engine/core/allocations.h"
#include "engine/core/counters.h"
#include "engine/core/engine_services.h"
#include "engine/graphics/device.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/render_target.h"
#include "engine/graphics/render_world.h"
#include "engine/graphics/texture.h"

namespace engine {

// Registers the numbers under their names; the functions run when somebody reads, not now. Many of
// them hold `this`, so their subscriptions are kept in the services themselves. It must run after
// `Display` has been decided, because the graphics numbers depend on it.
void Engine::Services::CountEverything() {
  const auto now = [this](const char* name, std::function<std::optional<double>()> value) {
    // Dropping the returned subscription would take the name away again at once.
    Subscriptions.push_back(Counters::Provide(name, std::move(value)));
  };
  now("objects", [this] { return Scene.LiveObjects(); });
  now("components", [this] { return Scene.LiveComponents(); });
  now("routines", [this] { return Routines.Live(); });
  now("subscriptions", [] { return Subscription::LiveCount(); });
  now("materials", [] { return Material::LiveCount(); });
  now("meshes", [] { return Mesh::LiveCount(); });
  now("render targets", [] { return RenderTarget::LiveTargets(); });
  now("textures", [] { return Texture::LiveCount(); });
  now("texture bytes", [] { return Texture::LiveBytes(); });
  now("sound sources", [] { return SoundSource::LiveCount(); });
  now("frame seconds", [this] { return Clocks.RealFrameTime(); });
  now("input to handler seconds", [this] { return InputDelay; });

  // These grow for ever; what is told is the share of the last whole frame.
  const auto eachFrame = [&](const char* name, std::function<std::int64_t()> soFar) {
    // The reader finds its entry by index, which stays right while later entries make the list
    // grow; a reference to the element might not.
    GrowingCounters.push_back({std::move(soFar)});
    now(name,
        [this, index = GrowingCounters.size() - 1] { return GrowingCounters[index].LastFrame; });
  };
  eachFrame("allocations", [] { return Allocations::SoFar().Count; });
  eachFrame("allocated bytes", [] { return Allocations::SoFar().Bytes; });
  // The interface can be made later than this, so each call looks for it anew and counts 0 until
  // then.
  eachFrame("interface passes", [this] { return Gui ? Gui->Passes() : 0; });
  // Without a display the names below aren't registered at all, so reading one finds nothing
  // instead of a misleading 0.
  if (!Display) return;
  now("renderers on", [] { return renderWorld.Counts().On; });
  now("renderers visible", [] { return renderWorld.Counts().Visible; });
  now("instanced materials", [] { return renderWorld.Counts().InstancedMaterials; });
  eachFrame("batches", [] { return device.Counters.Batches; });
  eachFrame("draw calls", [] { return device.Counters.DrawCalls; });
  eachFrame("program changes", [] { return device.Counters.ProgramChanges; });
  eachFrame("triangles", [] { return device.Counters.Triangles; });
  eachFrame("skinned meshes", [] { return device.Counters.SkinnedMeshes; });
  eachFrame("camera renders", [] { return device.Counters.CameraRenders; });
  eachFrame("texture uploads", [] { return device.Counters.TextureUploads; });
}

void Engine::Services::CountFrame() {
  for (Growing& each : GrowingCounters) {
    // Read once, so that the difference and the next starting point rest on the same total. With
    // `Before` at 100 and a total of 130, `LastFrame` becomes 30 and `Before` 130; if the total
    // then stays, the next frame gives 0.
    const std::int64_t soFar = each.SoFar();
    each.LastFrame = soFar - std::exchange(each.Before, soFar);
  }
  // Closes the same frame for the counters that are added to directly, so both sorts agree on
  // which frame was the last.
  Counters::EndFrame();
}

}  // namespace engine
