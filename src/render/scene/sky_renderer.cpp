/*
 * Builds three meshes (a dome, a layer of clouds and a disc that sun and moon share) and hangs
 * them under one root object in the world's scene. `FollowPoint` drives each frame: it moves the
 * root to the given point, colours dome and clouds from the current light, then lets
 * `ShowSunAndMoon` place and tint the discs. The dome's material is one for the whole program, so
 * what one sky sets on it is still there for the next, while clouds, sun and moon have materials
 * of their own. The sun's place and whether it can be seen are written into the view state for
 * others to read.
 */
#include "render/scene/sky_renderer.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/graphics/renderer.h"
#include "engine/platform/maths.h"
#include "render/scene/painted_picture.h"
#include "render/scene/scenery_looks.h"
#include "render/scene/scenery_pictures.h"
#include "world/terrain/view_state.h"
#include "world/terrain/world_settings.h"
#include "world/terrain/world_terrain.h"

namespace render {

using engine::Vec2;
using engine::Vec3;
using engine::Vec4;

namespace {

constexpr float Pi = 3.14159265f;
constexpr float Dome = 4000, Layers = 3400;
constexpr float Disc = 176;       // half the side of the pictures of sun and moon
// A full turn takes 1 / 0.0006 seconds, about 28 minutes.
constexpr double Drift = 0.0006;  // of the clouds, turns a second
constexpr Vec3 Sunlight{1, 0.72f, 0.42f};

// The quest scenes colour it, also between two worlds: so it stays.
engine::Material& SkyPaper() {
  // `release` gives up the ownership, so the material is made once, at the first call, and the
  // reference stays good after the sky that asked for it has ended.
  static engine::Material* paper = engine::Material::Make("Tornvale/Sky", "sky").release();
  return *paper;
}

// Rings from `low` to `high` degrees above the horizon. `place` gives the height on the picture.
std::unique_ptr<engine::Mesh> MakeRings(float radius, const std::vector<float>& angles,
                                        const std::vector<float>& heights,
                                        const std::vector<float>& alphas) {
  // The angles come in radians. Each ring has 41 points, not 40: the last lies where the first
  // does, but needs 1 instead of 0 across the picture, or the whole picture would be squeezed
  // backwards into the last strip.
  constexpr int Around = 40;
  std::vector<Vec3> places;
  std::vector<Vec2> uvs;
  std::vector<engine::Color> colors;
  std::vector<std::uint32_t> indices;
  for (std::size_t ring = 0; ring < angles.size(); ++ring)
    for (int i = 0; i <= Around; ++i) {
      const float turn = static_cast<float>(i) / Around, angle = turn * 2 * Pi;
      places.push_back(radius * Vec3(std::cos(angle) * std::cos(angles[ring]),
                                     std::sin(angles[ring]),
                                     std::sin(angle) * std::cos(angles[ring])));
      uvs.emplace_back(turn, heights[ring]);
      colors.push_back({1, 1, 1, alphas[ring]});
      // A quad needs a ring below and a point before it.
      if (ring == 0 || i == 0) continue;
      const auto at = static_cast<std::uint32_t>(places.size() - 1);
      // The same point one ring lower. For ring 1, point 1: `at` is 42 and `below` is 42 - 40 - 1
      // = 1, which gives the triangles 42, 41, 0 and 42, 0, 1.
      const std::uint32_t below = at - Around - 1;
      indices.insert(indices.end(), {at, at - 1, below - 1, at, below - 1, below});
    }
  auto mesh = std::make_unique<engine::Mesh>("sky");
  mesh->SetPositions(places);
  mesh->SetUvs(uvs);
  mesh->SetColors(colors);
  mesh->SetIndices(indices);
  return mesh;
}

// The list of ones serves twice, as the height on the picture and as the alpha: the dome is opaque
// everywhere. Above the horizon the rings lie closest near it, where they are 10 degrees apart.
std::unique_ptr<engine::Mesh> MakeDome() {
  std::vector<float> angles, unused;
  for (const float degrees : {-90, -20, 0, 10, 20, 32, 48, 68, 90})
    angles.push_back(degrees * Pi / 180), unused.push_back(1);
  return MakeRings(Dome, angles, unused, unused);
}

// Clouds grow flatter towards the horizon, and thin out there.
std::unique_ptr<engine::Mesh> MakeClouds() {
  std::vector<float> angles, heights, alphas;
  for (int i = 0; i <= 10; ++i) {
    const float height = static_cast<float>(i) / 10;
    // Radians, from 0 to 1, so the topmost ring stands at about 57 degrees. Half the picture's
    // height is reached at 0.5 ^ (1 / 0.72) = 0.38, about 22 degrees: the lower half is pressed
    // into the smaller part.
    angles.push_back(std::pow(height, 1 / 0.72f));
    heights.push_back(height);
    // Clear up to 0.01 radians and full from 0.09. So the first ring can't be seen, the second, at
    // 0.04, is partly clear, and from the third, at 0.107, the clouds are full.
    alphas.push_back(engine::SmoothStep(0, 1, (angles.back() - 0.01f) / 0.08f));
  }
  return MakeRings(Layers, angles, heights, alphas);
}

// Resizes a copy, so the square that `Mesh::Square` hands out keeps its own corners.
std::unique_ptr<engine::Mesh> MakeDisc() {
  auto mesh = engine::Mesh::Square().Copy();
  std::vector<Vec3> places = mesh->Positions();
  for (Vec3& place : places) place *= 2 * Disc;
  mesh->SetPositions(places);
  return mesh;
}

// Both colours carry the same alpha, so edge and belly fade together.
void Colour(engine::Material& paper, Vec3 edge, Vec3 belly, float alpha) {
  paper.Set("_Color", Vec4(edge, alpha));
  paper.Set("_Belly", Vec4(belly, alpha));
}

}  // namespace

int SkyRenderer::living_ = 0;

SkyRenderer::SkyRenderer(world::WorldTerrain& world, SceneryLooks& looks, world::ViewState& state)
    : world_(world),
      looks_(looks),
      state_(state),
      dome_(MakeDome()),
      clouds_(MakeClouds()),
      disc_(MakeDisc()),
      cloudPaper_(engine::Material::Make("Tornvale/SkyLayer", "clouds")),
      sunPaper_(engine::Material::Make("Tornvale/SkyLayer", "sun")),
      moonPaper_(engine::Material::Make("Tornvale/SkyLayer", "moon")) {
  // Counted so that `ReleaseSharedSky` can tell whether a sky still uses the shared pictures.
  ++living_;
  cloudPaper_->SetRenderQueue(cloudPaper_->RenderQueue() + 1);  // before sun and moon

  engine::Scene& scene = world.Root()->OwnScene();
  engine::Object& root = scene.Create("Sky", world.Root());
  root_ = root;
  root.Add<engine::Renderer>(*dome_, SkyPaper());
  cloudsShown_ = scene.Create("Clouds", &root).Add<engine::Renderer>(*clouds_, *cloudPaper_);
  sun_ = scene.Create("Sun", &root);
  sun_->Add<engine::Renderer>(*disc_, *sunPaper_);
  moon_ = scene.Create("Moon", &root);
  moon_->Add<engine::Renderer>(*disc_, *moonPaper_);
  // Moving the root takes dome, clouds, sun and moon along, as they all hang on it.
  moved_ = looks.ViewMoved.Subscribe([this](Vec3 offset) {
    if (root_) root_->SetPosition(root_->Position() + offset);
  });
}

// The root is destroyed here, ahead of the members, because its renderers refer to meshes and
// materials that this object owns. `SunShown` is cleared so that nobody goes on using the last
// position of a sun that is gone.
SkyRenderer::~SkyRenderer() {
  --living_;
  state_.SunShown = false;
  if (root_) root_->Destroy();
}

// Does nothing while a sky lives, since its materials may still show these pictures. Call it after
// the last one has ended.
void SkyRenderer::ReleaseSharedSky() {
  if (living_ > 0) return;
  Clouds().Release();
  Sun().Release();
  Waves().Release();
}

const std::string& SkyRenderer::EnvironmentName() const {
  return looks_.Light().Name();
}

// The region is handed on before `Now` is asked, so the colours below are read after the change.
// Without a root there is nothing to colour or move, and `ShowSunAndMoon` relies on this check.
void SkyRenderer::FollowPoint(Vec3 point, bool environment) {
  if (!root_) return;
  if (environment) looks_.FollowRegion(world_.RegionOf(point));
  root_->SetPosition(point);
  const float time = world_.Settings().TimeOfDay;
  const DayHour& now = looks_.Now();

  engine::Material& paper = SkyPaper();
  paper.Set("_FogTint", Vec4(now.Horizon, 1));
  paper.Set("_SkyTop", Vec4(now.SkyTop, 1));
  // The stars fade as the top of the sky brightens and are gone from 1/6 on. A top of (0.05, 0.05,
  // 0.1) gives 0.055, so the stars stand at 1 - 0.33 = 0.67.
  const float bright = glm::dot(now.SkyTop, Vec3(0.3f, 0.6f, 0.1f));
  paper.Set("_Stars", engine::Clamp01(1 - bright * 6));

  // There may be no picture yet; the layer stays hidden until a later frame gets one.
  const auto clouds = Clouds().Get(!looks_.MayComeLater());
  if (cloudsShown_) cloudsShown_->Hidden = !clouds;
  cloudPaper_->SetMainTexture(clouds);
  const double seconds = root_->OwnScene().OwnEngine().Time().Time();
  // The whole turns are dropped while the number is still a double, so a long session doesn't make
  // the drift jerky. After 2000 seconds 1.2 turns become 0.2.
  cloudPaper_->Set("_Scroll", Vec4(std::fmod(seconds * Drift, 1), 0, 0, 0));
  const Vec3 clear = glm::min(Vec3(1.08f, 1.04f, 1.02f) * now.Tint, Vec3(1));
  // Weather 0 keeps the clear colour, 1 takes that of the horizon. The clouds are full from a
  // value of 0.5 on; 0.2 gives an alpha of 0.4.
  Colour(*cloudPaper_, glm::mix(clear, now.Horizon * 1.1f, looks_.Light().Weather()),
         now.Horizon * Vec3(1, 0.96f, 1.02f), engine::Clamp01(now.Clouds * 2));
  ShowSunAndMoon(time);
}

void SkyRenderer::ShowSunAndMoon(float time) {
  // The time is a fraction of the day: at 0.25 the sun is on the horizon, at 0.5 at its highest,
  // at 0.75 on the horizon again. The fixed -0.35 tilts its path, so at noon it stands about 71
  // degrees high and not overhead.
  const float angle = (time - 0.25f) * 2 * Pi;
  const Vec3 toSun = glm::normalize(Vec3(std::cos(angle), std::sin(angle), -0.35f));
  const auto hang = [&](engine::Object& disc, Vec3 way) {
    disc.SetLocalPosition(way * Layers);
    disc.SetLocalRotation(engine::LookRotation(way));
  };
  hang(*sun_, toSun);
  hang(*moon_, -toSun);
  // Fades a disc in while its height goes from -0.03 to 0.05; at 0.01 it is half there. The moon
  // gets the negated height, as it always stands opposite the sun.
  const auto risen = [](float height) {
    return engine::SmoothStep(0, 1, (height + 0.03f) / 0.08f);
  };
  const float clear = 1 - looks_.Light().Weather();
  Colour(*sunPaper_, {1, 1, 0.88f}, {1, 1, 0.88f}, risen(toSun.y) * clear);
  Colour(*moonPaper_, {0.93f, 0.92f, 0.84f}, {0.93f, 0.92f, 0.84f}, risen(-toSun.y) * clear);

  // A low sun fills half the sky.
  const float glow = risen(toSun.y) * clear * engine::Lerp(1, 0.3f, toSun.y * 1.6f);
  engine::Material& paper = SkyPaper();
  paper.Set("_SunWay", Vec4(toSun, 0));
  paper.Set("_SunGlow", Vec4(Sunlight * glow, 1));

  // A picture that is no longer valid counts as missing, so both are fetched or painted again by
  // themselves.
  const auto missing = [](const auto& picture) { return !picture || !picture->StillValid(); };
  if (missing(sunPicture_)) {
    sunPicture_ = Sun().Get(true);
    sunPaper_->SetMainTexture(*sunPicture_);
  }
  // Painting the moon costs time, so it waits for a new phase. `phase_` starts at -1.
  if (phase_ != state_.MoonPhase || missing(moonPicture_)) {
    phase_ = state_.MoonPhase;
    constexpr int Full = world::ViewState::Phases / 2;
    // Phases after the full moon become negative. If there were 8, `Full` would be 4: phase 2
    // gives 0.5, 4 gives 1, and 6 gives (6 - 8) / 4 = -0.5.
    const auto lit = phase_ <= Full ? phase_ : phase_ - 2 * Full;
    moonPicture_ = engine::Texture::FromPicture(DiscPicture(128, static_cast<float>(lit) / Full),
                                                {.Name = "moon"});
    moonPaper_->SetMainTexture(*moonPicture_);
  }
  state_.SunPosition = root_->Position() + toSun * Layers;
  // A sun close to the horizon, or behind weather of 0.5 or more, counts as hidden although its
  // disc may still be faintly drawn.
  state_.SunShown = toSun.y > 0.02f && clear > 0.5f;
}

}  // namespace render
