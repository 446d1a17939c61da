/*
 * Carries rain, snow and lightning through time and draws the drops in nested boxes around one
 * camera. SetWeather just sets a goal, and Advance moves the amount that falls and the snow that
 * lies towards it. UpdateFor calls Advance first and then draws, if something falls and the world
 * is no dungeon. The light of the looks and the global snow value follow these amounts at each
 * Advance.
 */
#include "render/scene/weather_effects.h"

#include <algorithm>
#include <cmath>

#include "engine/core/object.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/global_values.h"
#include "engine/graphics/render_world.h"
#include "engine/platform/maths.h"
#include "engine/space/ray_casts.h"
#include "render/scene/scenery_looks.h"
#include "world/terrain/world_terrain.h"

namespace render {
namespace {

using engine::Vec2;
using engine::Vec3;
using engine::Vec4;

constexpr float Boxes[] = {20, 40, 80, 160};
constexpr int Drops = 400;                    // in each box
constexpr float FullStrength = 50;            // of the server's numbers
constexpr float Changing = 3;                 // seconds from clear to full
constexpr float Settling = 25, Melting = 60;  // seconds from bare ground to white, and back
constexpr float Roof = 200;                   // up to here, what is above keeps one dry
constexpr float Outside = 60;                 // so far ahead one looks out from under it
constexpr double RoofGap = 0.25;
constexpr float LightningFrom = 0.6f;  // amount of rain
constexpr double Flash = 0.25, SecondFlash = 0.35;
constexpr float Brightest = 0.6f;

struct Fall {
  Vec3 Speed;  // units a second
  float Drift;
  Vec2 Size;  // of scraps, for each unit that they are away: near ones would hide the picture
  bool Line;
  Vec4 Color;
};
constexpr Fall Raindrops{{-6, -120, -3}, 0, {0.045f, 3.2f}, true, {0.86f, 0.92f, 0.97f, 0.4f}};
constexpr Fall Snowflakes{{-3, -12, 2}, 0.8f, {0.0078f, 0.0078f}, false, {0.97f, 0.98f, 1, 0.92f}};

// Four corners share the place of a drop, a fraction of the box from 0 to 1 along each axis, and
// differ in their Uvs alone; spreading them into something visible is left to the shader.
std::unique_ptr<engine::Mesh> MakeDrops() {
  std::vector<Vec3> places;
  std::vector<Vec2> corners;
  std::vector<std::uint32_t> indices;
  engine::Random dice(11);
  for (std::uint32_t i = 0; i < Drops; ++i) {
    const float x = dice.Float(), y = dice.Float(), z = dice.Float();
    places.insert(places.end(), 4, Vec3(x, y, z));
    corners.insert(corners.end(), {{0, 0}, {0, 1}, {1, 1}, {1, 0}});
    const std::uint32_t at = i * 4;
    indices.insert(indices.end(), {at, at + 1, at + 2, at, at + 2, at + 3});
  }
  auto mesh = std::make_unique<engine::Mesh>("weather");
  mesh->SetPositions(places);
  mesh->SetUvs(corners);
  mesh->SetIndices(indices);
  mesh->SetBounds({Vec3(-1), Vec3(1)});  // around the camera, see `Draw`
  return mesh;
}

}  // namespace

WeatherEffects::WeatherEffects(world::WorldTerrain& world, SceneryLooks& looks,
                               const Gathered& before, bool forcedLightning)
    : world_(world),
      looks_(looks),
      forcedLightning_(forcedLightning),
      now_(before),
      drops_(MakeDrops()) {
  for (const float box : Boxes) {
    boxes_.push_back(engine::Material::Make("Tornvale/Weather", "weather"));
    boxes_.back()->Set("_Box", box);
  }
}

WeatherEffects::~WeatherEffects() {
  // The value is global and outlives this object; what is drawn afterwards would still get this
  // world's snow.
  engine::globals.Set("_ExSnow", 0.0f);
}

void WeatherEffects::SetWeather(std::uint8_t kind, std::uint8_t strength) {
  nextKind_ = kind;
  goal_ = kind == Rain || kind == Snow ? std::min(1.0f, static_cast<float>(strength) / FullStrength)
                                       : 0;
}

void WeatherEffects::Advance(double seconds) {
  time_ += seconds;
  // One kind ends before the other begins.
  const float goal = nextKind_ == now_.Kind ? goal_ : 0;
  now_.Falls = engine::MoveToward(now_.Falls, goal, static_cast<float>(seconds) / Changing);
  // MoveToward stops at its goal, so exactly 0 is reached. From half rain to half snow takes 1.5
  // seconds down, the change of kind, then 1.5 seconds up.
  if (now_.Falls == 0) now_.Kind = nextKind_;
  looks_.Light().SetWeather(now_.Falls);
  const float falls = now_.Kind == Snow ? now_.Falls : 0;
  // The goal is the amount that falls, not 1: under snow of half strength the ground gets to 0.5
  // in about 12.5 seconds, and needs 30 to be bare again.
  now_.Lies = engine::MoveToward(
      now_.Lies, falls, static_cast<float>(seconds) / (falls > now_.Lies ? Settling : Melting));
  engine::globals.Set("_ExSnow", now_.Lies);
  StepLightning(seconds);
}

void WeatherEffects::StepLightning(double) {
  const bool strikes = forcedLightning_ || (now_.Kind == Rain && now_.Falls >= LightningFrom);
  const auto wait = [&] { return forcedLightning_ ? 5.0 : dice_.Float(8, 25); };
  if (!strikes) {
    // Put off at each step without a storm, so that the first flash comes a full wait after the
    // storm begins.
    nextFlash_ = time_ + wait();
  } else if (time_ >= nextFlash_) {
    flashedAt_ = time_;
    // At most 3 seconds, while the next flash is at least 5 away, so a thunder is normally heard
    // before another takes its place. It also comes when the storm has ended meanwhile.
    thunderAt_ = time_ + dice_.Float(0.5f, 3);
    nextFlash_ = time_ + wait();
  }
  if (thunderAt_ && time_ >= *thunderAt_) {
    thunderAt_.reset();
    if (Thunder) Thunder();
  }
}

engine::Color WeatherEffects::LightningColour() const {
  double since = time_ - flashedAt_;
  // Two equal fades: 0.1 seconds after the start, and again after 0.45, `left` is 0.6 and the
  // alpha 0.36. From 0.25 to 0.35, and from 0.6 on, the alpha is 0.
  if (since >= SecondFlash) since -= SecondFlash;
  const auto left = static_cast<float>(1 - since / Flash);
  return {1, 1, 1, since >= 0 ? Brightest * engine::Clamp01(left) : 0};
}

// Under an awning one still sees it farther out; in a house nothing falls.
std::size_t WeatherEffects::NearestBox(const engine::Camera& camera) {
  // The rays are cast again only after RoofGap; a negative time means that none have been cast
  // yet.
  if (roofAskedAt_ >= 0 && time_ < roofAskedAt_ + RoofGap) return nearest_;
  roofAskedAt_ = time_;
  const Vec3 eye = camera.Owner().Position();
  Vec3 way = camera.Owner().Forward();
  way.y = 0;
  const Vec3 ahead = eye + way * Outside;
  const auto dry = [](Vec3 place) { return engine::IsBlocked(place, place + Vec3(0, Roof, 0)); };
  // Index 0 draws the four boxes, the last index the widest alone, and boxes_.size() leaves the
  // loop in `Draw` nothing to do.
  nearest_ = !dry(eye)                                       ? 0
             : !engine::IsBlocked(eye, ahead) && !dry(ahead) ? boxes_.size() - 1
                                                             : boxes_.size();
  return nearest_;
}

void WeatherEffects::UpdateFor(engine::Camera& camera, double seconds) {
  Advance(seconds);
  if (now_.Falls > 0 && !world_.IsDungeon()) Draw(camera);
}

void WeatherEffects::Draw(engine::Camera& camera) {
  const Fall& fall = now_.Kind == Snow ? Snowflakes : Raindrops;
  for (std::size_t i = NearestBox(camera); i < boxes_.size(); ++i) {
    const float box = Boxes[i];
    // In fractions of the box, as the mesh counts; whole boxes are cut off while still in double,
    // so that the float stays precise. Rain falls 120 units a second: after 0.1 seconds that is
    // -0.6 for the box of 20 and -0.075 for that of 160.
    const auto moved = [&](float speed) {
      return static_cast<float>(std::fmod(speed * time_ / box, 1));
    };
    engine::Material& look = *boxes_[i];
    look.Set("_Moved", Vec4(moved(fall.Speed.x), moved(fall.Speed.y), moved(fall.Speed.z),
                            std::fmod(time_ * 1.3, 6.2831853)));
    look.Set("_Share", now_.Falls);
    look.Set("_Drift", fall.Drift);
    // Far ones are larger, or they would be thinner than a pixel.
    look.Set("_Size", Vec4(fall.Line ? fall.Size * (0.5f + box / 60) : fall.Size, 0, 0));
    look.Set("_Line", fall.Line ? 1.0f : 0.0f);
    look.Set("_Color", fall.Color * looks_.Now().Ambient);
    engine::Mat4 place(box);
    // The matrix scales the mesh to the box. This column then takes the camera's position, and a 1
    // where the scale had been put too.
    place[3] = Vec4(camera.Owner().Position(), 1);
    engine::renderWorld.Draw(*drops_, look, place, {.Only = &camera});
  }
}

}  // namespace render
