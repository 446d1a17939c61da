#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/geometry.h"
#include "engine/core/handle.h"
#include "engine/core/shapes.h"
#include "engine/graphics/loose_shapes.h"
#include "engine/graphics/renderer_values.h"

namespace engine {

class Camera;
class Material;
class Mesh;
class PointLight;
class Renderer;
class RendererGroup;

struct FogSettings {
  bool On = false;
  engine::Color Color{0.7f, 0.75f, 0.8f, 1};
  float Start = 0, End = 300;  // from the camera's plane on
};

struct RenderCounts {  // of renderers
  int On = 0;
  int Visible = 0;  // to any camera in the last frame
  int SkinnedVisible = 0;
  int InstancedMaterials = 0;  // distinct ones on the visible
};

// A mesh drawn without an object, until the frame ends.
struct MeshDraw {
  int Layer = 0;
  const Camera* Only = nullptr;            // none: every camera
  const RendererValues* Values = nullptr;  // copied
};

// Everything that cameras see, and the rules under which the next one draws. Main thread only.
class RenderWorld {
 public:
  RenderWorld();
  ~RenderWorld();

  double Time = 0;  // seconds, for what moves by itself; set by the frame loop
  FogSettings Fog;
  // Faces are turned over: for cameras whose matrix mirrors the world.
  bool InvertCulling = false;
  // Told every camera before it culls. Meshes drawn from here hold for that rendering only.
  Event<Camera*> BeforeCull;

  // Materials and meshes are kept by handle. Many matrices make one instanced drawing.
  void Draw(Mesh& mesh, const Material& material, const Mat4& place, const MeshDraw& how = {},
            int part = 0);
  void Draw(Mesh& mesh, const Material& material, std::span<const Mat4> places,
            const MeshDraw& how = {}, int part = 0);

  // Of the picture under way, for who hears `OnBeforeDrawn`.
  LooseShapes& Shapes();

  void RenderCameras();  // all enabled ones, lowest depth first: step 6 of a frame
  void EndFrame();

  RenderCounts Counts() const;
  std::int64_t Frame() const { return frame_; }

 private:
  friend class Camera;
  friend Camera* MainCamera();
  friend class PointLight;
  friend class Renderer;
  friend class RendererGroup;
  struct Extra;
  struct Pass;
  const std::vector<Camera*>& InDrawingOrder();
  void Render(Camera& camera);
  void Prepare(const Camera& camera, Pass& pass);
  void ChooseLights(Pass& pass, Vec3 eye) const;
  void Gather(Camera& camera, Pass& pass);
  void FetchGroupsAfter(std::size_t place) const;
  void Add(Renderer& renderer, const Bounds& box, Pass& pass);
  void AddShape(Renderer& renderer, const LooseShapes::Shape& shape, const Bounds& box, Pass& pass);
  void Add(const Extra& extra, const Camera& camera, Pass& pass);

  std::vector<Camera*> cameras_, inOrder_, drawing_;
  std::vector<PointLight*> lights_;
  std::vector<Renderer*> ungrouped_;
  std::vector<RendererGroup*> groups_, hiddenGroups_;
  std::vector<Extra> extras_;
  std::vector<Mat4> extraPlaces_;
  std::vector<std::unique_ptr<Pass>> passes_;  // one for each camera under way
  std::size_t under_ = 0;
  std::int64_t frame_ = 1;
};

extern RenderWorld renderWorld;

}  // namespace engine
