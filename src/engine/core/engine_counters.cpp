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

void Engine::Services::CountEverything() {
  const auto now = [this](const char* name, std::function<std::optional<double>()> value) {
    subscriptions.push_back(Counters::Provide(name, std::move(value)));
  };
  now("objects", [this] { return scene.LiveObjects(); });
  now("components", [this] { return scene.LiveComponents(); });
  now("routines", [this] { return routines.Live(); });
  now("subscriptions", [] { return Subscription::LiveCount(); });
  now("materials", [] { return Material::LiveCount(); });
  now("meshes", [] { return Mesh::LiveCount(); });
  now("render targets", [] { return RenderTarget::LiveTargets(); });
  now("textures", [] { return Texture::LiveCount(); });
  now("texture bytes", [] { return Texture::LiveBytes(); });
  now("sound sources", [] { return SoundSource::LiveCount(); });
  now("frame seconds", [this] { return clocks.RealFrameTime(); });
  now("input to handler seconds", [this] { return inputDelay; });

  // These grow for ever; what is told is the share of the last whole frame.
  const auto eachFrame = [&](const char* name, std::function<std::int64_t()> soFar) {
    growing.push_back({std::move(soFar)});
    now(name, [this, index = growing.size() - 1] { return growing[index].lastFrame; });
  };
  eachFrame("allocations", [] { return Allocations::SoFar().count; });
  eachFrame("allocated bytes", [] { return Allocations::SoFar().bytes; });
  eachFrame("interface passes", [this] { return gui ? gui->Passes() : 0; });
  if (!display) return;
  now("renderers on", [] { return renderWorld.Counts().On; });
  now("renderers visible", [] { return renderWorld.Counts().Visible; });
  now("instanced materials", [] { return renderWorld.Counts().InstancedMaterials; });
  eachFrame("batches", [] { return device.Counters.batches; });
  eachFrame("draw calls", [] { return device.Counters.drawCalls; });
  eachFrame("program changes", [] { return device.Counters.programChanges; });
  eachFrame("triangles", [] { return device.Counters.triangles; });
  eachFrame("skinned meshes", [] { return device.Counters.skinnedMeshes; });
  eachFrame("camera renders", [] { return device.Counters.cameraRenders; });
  eachFrame("texture uploads", [] { return device.Counters.textureUploads; });
}

void Engine::Services::CountFrame() {
  for (Growing& each : growing) {
    const std::int64_t soFar = each.soFar();
    each.lastFrame = soFar - std::exchange(each.before, soFar);
  }
  Counters::EndFrame();
}

}  // namespace engine
