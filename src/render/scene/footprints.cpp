/*
 * Turns the step events of walking figures into prints on sand and snow, and draws them until they
 * fade. ClipEvent finds where the toe was at the moment of the step, AddFootprint stores the print
 * and Lay fits it to the terrain once. Draw then rebuilds one mesh from the stored prints for each
 * camera that asks. The prints lie in order of birth, which both expiry and crowding rely on, and
 * the drawing subscription lives just as long as there are prints.
 */
#include "render/scene/footprints.h"

#include <algorithm>
#include <cmath>

#include "engine/bodies/body.h"
#include "engine/core/clock.h"
#include "engine/core/object.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/global_values.h"
#include "engine/graphics/render_world.h"
#include "gamedata/store/game_textures.h"
#include "world/entities/entity_scope.h"

namespace render {

using engine::Vec2;
using engine::Vec3;
using Event = gamedata::ModelFile::Event;

namespace {

// Width, length and lift of a print in world units; the lift keeps it from lying in the same plane
// as the terrain.
constexpr float Across = 2, Along = 3.5f, AboveGround = 0.08f;
// Radians: 4.5 degrees.
constexpr float TurnOut = 0.0785398f;
constexpr int Queue = 2990;

// Where the foot stands at that moment of what the body plays, from the middle of the body.
std::optional<Vec3> ToeAt(const engine::Body& body, int toe, float time) {
  static std::vector<engine::NodePose> poses;  // bodies step one after the other
  const auto* playing = body.Clips.Current();
  if (!playing) return {};
  const auto& rest = body.Nodes().Rest();
  // Starting from the rest pose gives a value to any node that the clip doesn't write.
  poses.assign(rest.begin(), rest.end());
  playing->Clip->Sample(time, poses);
  engine::NodePose place;
  // Climbs from the toe to the root, with each parent applied on the left, so the place ends up in
  // the body's space. A negative parent ends the climb.
  for (int node = toe; node >= 0;
       node = body.Nodes().Nodes()[static_cast<std::size_t>(node)].Parent)
    place = poses[static_cast<std::size_t>(node)] * place;
  return place.Position;
}

// How long ago the body passed this moment. Whoever is seldom posed tells of it late.
double LateBy(const engine::Body& body, float time) {
  const auto* playing = body.Clips.Current();
  const double speed = playing ? playing->Speed * body.Clips.Speed : 0;
  // A clip that stands still or runs backwards gives no usable delay, and the division below needs
  // a speed above 0.
  if (speed <= 0) return 0;
  double late = playing->Time - time;
  // The clip has wrapped since: a moment at 0.9 of a clip 1 second long, seen at 0.1, is 0.2 late,
  // or 0.1 seconds at double speed.
  if (playing->Loops && late < 0) late += playing->Clip->Length();
  return std::max(late, 0.0) / speed;
}

}  // namespace

Footprints::Footprints(const world::EntityScope& scope, world::ModelStore& models,
                       const engine::Clocks& time)
    : scope_(scope), models_(models), time_(time) {}

Footprints::~Footprints() = default;

// Full strength until the last 1020 ms, then linear: 510 ms before the end it gives 127.
int Footprints::FootprintFade(int remainingMs) {
  constexpr int Fading = static_cast<int>(FadingMs);
  if (remainingMs < 1) return 0;
  return remainingMs >= Fading ? 255 : remainingMs * 255 / Fading;
}

float Footprints::FootprintTurnOut(float heading, bool right) {
  return heading + (right ? TurnOut : -TurnOut);
}

// Heading 0 gives right as +x and ahead as +z; a quarter turn gives right as -z and ahead as +x.
std::array<float, 4> Footprints::FootprintAxes(float heading) {
  const float sine = std::sin(heading), cosine = std::cos(heading);
  return {cosine, -sine, sine, cosine};
}

// Where somebody was so many seconds ago, as far as his last step tells.
Vec3 Footprints::PlaceThen(const world::Figure& figure, double late) {
  constexpr double Pause = 1;     // seconds: then he has stood meanwhile
  constexpr float Fastest = 200;  // a second: else he was carried off
  const double now = time_.Time(), then = now - late;
  Vec3 place = figure.Position;
  if (const auto last = steps_.find(figure.UniqueId()); last != steps_.end()) {
    const double seconds = now - last->second.Time;
    const Vec3 way = figure.Position - last->second.Place;
    // Goes back along the straight line from the last step: after 10 units in 0.5 seconds, a delay
    // of 0.1 takes off 2. The lower bound keeps the division away from 0. If a limit fails, the
    // present position stands.
    if (seconds > 0.01 && seconds < Pause && glm::length(way) < Fastest * seconds)
      place -= way * static_cast<float>(late / seconds);
  }
  // Stores the corrected place and moment, not the present ones, so that the next step measures
  // from where this one really fell.
  steps_[figure.UniqueId()] = {place, then};
  return place;
}

void Footprints::ClipEvent(world::Figure& figure, const Event& event) {
  const bool right = event.What == Event::Kind::RightStep;
  if ((!right && event.What != Event::Kind::LeftStep) || !scope_.World) return;
  const world::BodyModel& body = *figure.Body;
  const engine::Body* poser = body.Poser();
  if (!body.IsShown() || body.AttachedTo || !poser) return;
  // Tested at the body first, since this is cheaper than sampling the clip for every step on other
  // ground.
  const std::string_view below = scope_.World->GroundKindAt(figure.Position);
  if (below != "SAND" && below != "SNOW") return;
  const int toe = poser->FindNode(right ? "Bip01 R Toe0" : "Bip01 L Toe0");
  const auto foot = toe < 0 ? std::nullopt : ToeAt(*poser, toe, event.Time);
  if (!foot) return;

  // The toe's offset is scaled and turned with the body before it is added to where the body stood
  // at that moment.
  const Vec3 place = PlaceThen(figure, LateBy(*poser, event.Time)) +
                     world::RootRotation(figure.Facing) * (*foot * body.Root().LocalScale());
  // Asked again because the toe can lie on other ground than the middle of the body.
  const std::string_view kind = scope_.World->GroundKindAt(place);
  constexpr float Stands = 2;  // on the ground itself, not above it
  const float ground = scope_.World->TerrainHeightAt(place.x, place.z);
  // Written as a negated comparison so that a height that is not a number is turned away too.
  if ((kind != "SAND" && kind != "SNOW") || !(std::abs(place.y - ground) < Stands) ||
      scope_.World->HasWaterAt(place))
    return;
  AddFootprint({.Position = place,
                .Heading = FootprintTurnOut(glm::radians(figure.Facing.Degrees), right),
                .Right = right,
                .Snow = kind == "SNOW",
                .Birth = time_.Time()});
}

void Footprints::AddFootprint(const FootprintRecord& made) {
  // Keeps the count at Most or below, which the unsigned subtraction in Draw depends on.
  if (prints_.size() == Most) prints_.pop_front();
  Print& print = prints_.emplace_back(Print{.Made = made, .Corners = {}, .Flat = false});
  Lay(print);
  // Only the first print subscribes; with more than one, the drawing already runs.
  if (prints_.size() > 1) return;
  drawing_ =
      engine::renderWorld.BeforeCull.Subscribe([this](engine::Camera* camera) { Draw(*camera); });
}

void Footprints::StampFootprints(const world::Figure& figure) {
  const engine::Camera* camera = engine::MainCamera();
  // Without a main camera the figure must have a body, whose reversed forward direction serves
  // instead.
  const Vec3 ahead = camera ? camera->Owner().Forward() : figure.Body->Root().Forward() * -1.0f;
  const float heading = std::atan2(ahead.x, ahead.z);
  const auto axes = FootprintAxes(heading);
  for (int i = 0; i < 8; ++i) {
    const bool right = i % 2 == 1;
    // Distances run from 4 to 25 in steps of 3, left and right in turn.
    const float far = 4 + 3 * static_cast<float>(i), aside = right ? 1.2f : -1.2f;
    AddFootprint({.Position = figure.Position + Vec3(axes[2] * far + axes[0] * aside, 0,
                                                     axes[3] * far + axes[1] * aside),
                  .Heading = FootprintTurnOut(heading, right),
                  .Right = right,
                  .Snow = i > 3,
                  .Birth = time_.Time()});
  }
}

void Footprints::Forget(std::uint32_t uniqueId) {
  steps_.erase(uniqueId);
  // Prints of others stay when they go; only the own figure's leaving clears them all.
  if (scope_.IsOwn(uniqueId)) Clear();  // the world is left
}

void Footprints::Clear() {
  prints_.clear();
  // Ended together with the prints, so that the next one subscribes anew.
  drawing_.End();
}

void Footprints::Lay(Print& print) const {
  const auto [rightX, rightZ, aheadX, aheadZ] = FootprintAxes(print.Made.Heading);
  // Maps 0 to 3 onto 0 to 1, so the grid reaches half the size to either side of the print's
  // position.
  const auto at = [](int i) { return static_cast<float>(i) / (Side - 1); };
  for (int column = 0; column < Side; ++column)
    for (int row = 0; row < Side; ++row) {
      const float across = Across * (at(column) - 0.5f), along = Along * (at(row) - 0.5f);
      Vec3& corner = print.Corners[static_cast<std::size_t>(column * Side + row)];
      corner = print.Made.Position +
               Vec3(across * rightX + along * aheadX, 0, across * rightZ + along * aheadZ);
      const float ground =
          scope_.World ? scope_.World->TerrainHeightAt(corner.x, corner.z) : std::nanf("");
      // Where the terrain has no height, the corner takes that of the print itself.
      corner.y = (std::isnan(ground) ? print.Made.Position.y : ground) + AboveGround;
    }
  constexpr float Even = 0.03f;
  const auto& corners = print.Corners;
  // Three corners span a plane, and each grid point is compared with it. A slope therefore counts
  // as flat; only a bump or hollow of more than 0.03 doesn't.
  const float first = corners[0].y, ahead = corners[Side - 1].y - first,
              right = corners[Side * (Side - 1)].y - first;
  print.Flat = true;
  for (int i = 0; i < Side * Side; ++i)
    if (std::abs(corners[static_cast<std::size_t>(i)].y - first - right * at(i / Side) -
                 ahead * at(i % Side)) > Even)
      print.Flat = false;
}

void Footprints::Expire(double now) {
  // Draw rounds the age to whole milliseconds, so half a millisecond early is just when the fade
  // reaches 0.
  constexpr double LastMs = LifeMs - 0.5;
  // Stops at the first print still alive, which is right only while births never decrease along
  // the queue.
  while (!prints_.empty() && (now - prints_.front().Made.Birth) * 1000 >= LastMs)
    prints_.pop_front();
}

void Footprints::BuildFootprintMaterials() {
  const auto make = [](const char* name) {
    auto made = engine::Material::Make("Tornvale/Effect", name);
    made->Set("_SrcBlend", 5.0f);
    made->Set("_DstBlend", 10.0f);
    made->SetRenderQueue(Queue);
    return made;
  };
  sand_ = make("footprints on sand");
  snow_ = make("footprints on snow");
  mesh_.SetOftenChanging(true);
  // Part 0 is sand and part 1 snow, the same numbers that Add and Draw use for indices and
  // materials.
  mesh_.SetPartCount(2);
}

void Footprints::Draw(engine::Camera& camera) {
  constexpr unsigned Layer = 1;
  if ((camera.Layers & Layer) == 0) return;
  Expire(time_.Time());
  // The last print has expired: drawing stops until AddFootprint subscribes again.
  if (prints_.empty()) return drawing_.End();
  if (!sand_) BuildFootprintMaterials();
  gamedata::GameTextures& textures = models_.Textures();
  const std::array pictures{textures.InterfaceTexture("effect/footstep_sand.ddj"),
                            textures.InterfaceTexture("effect/footstep_snow.ddj")};
  sand_->SetMainTexture(pictures[0]);
  snow_->SetMainTexture(pictures[1]);

  places_.clear();
  uvs_.clear();
  colors_.clear();
  for (auto& part : indices_) part.clear();
  const engine::Color light = engine::globals.ColorOf("_ExObjAmbientFull");
  // If the shared colour has an alpha of 0, the prints are drawn in plain white; WriteLight sets
  // that alpha to 1.
  const auto byte = [&](float value) {
    return static_cast<std::uint8_t>((light.a > 0 ? std::clamp(value, 0.0f, 1.0f) : 1) * 255);
  };
  light_ = {byte(light.r), byte(light.g), byte(light.b)};
  const engine::Frustum seen = engine::Frustum::Of(camera.Culling());
  // The oldest make room for new ones, but not at once.
  constexpr std::size_t Crowded = Most * 17 / 20;
  const std::size_t room = Most - prints_.size();
  for (std::size_t i = 0; i < prints_.size(); ++i) {
    const Print& print = prints_[i];
    // The whole length serves as radius, which covers the print's corners on level ground however
    // it is turned.
    if (!seen.Sees(print.Made.Position, Along)) continue;
    const auto age = std::lround((time_.Time() - print.Made.Birth) * 1000);
    int alpha = FootprintFade(static_cast<int>(LifeMs) - static_cast<int>(age));
    // Beyond 1700 prints the oldest fade by their place in the queue. With 1900 there is room for
    // 100, so the first keeps 100 of 300 parts and the one at 200 keeps all. At 2000 the first is
    // invisible before AddFootprint drops it.
    if (i + room < Most - Crowded)
      alpha = alpha * static_cast<int>(i + room) / static_cast<int>(Most - Crowded);
    Add(print, static_cast<std::uint8_t>(alpha));
  }
  if (places_.empty()) return;
  mesh_.SetPositions(places_);
  mesh_.SetUvs(uvs_);
  mesh_.SetColors(colors_);
  for (std::size_t i = 0; i < indices_.size(); ++i)
    mesh_.SetIndices(indices_[i], static_cast<int>(i));
  // Drawn for this camera alone, as the mesh holds just what its frustum sees. A kind without a
  // picture is left out.
  for (std::size_t i = 0; i < indices_.size(); ++i)
    if (pictures[i] && !indices_[i].empty())
      engine::renderWorld.Draw(mesh_, i == 0 ? *sand_ : *snow_, engine::Mat4(1), {.Only = &camera},
                               static_cast<int>(i));
}

void Footprints::Add(const Print& print, std::uint8_t alpha) {
  // A flat print takes only the outer corners: step 3, side 2, two triangles. An uneven one takes
  // all 16 points and 18 triangles.
  const int step = print.Flat ? Side - 1 : 1, side = (Side - 1) / step + 1;
  const auto first = static_cast<std::uint32_t>(places_.size());
  for (int column = 0; column < Side; column += step)
    for (int row = 0; row < Side; row += step) {
      const Vec2 uv = Vec2(column, row) / static_cast<float>(Side - 1);
      places_.push_back(print.Corners[static_cast<std::size_t>(column * Side + row)]);
      uvs_.emplace_back(print.Made.Right ? 1 - uv.x : uv.x, uv.y);  // the picture is a left one
    }
  // Only the points just added are new here, so the earlier prints keep their own alpha.
  colors_.resize(places_.size(), {light_[0], light_[1], light_[2], alpha});
  std::vector<std::uint32_t>& indices = indices_[print.Made.Snow ? 1 : 0];
  const auto next = static_cast<std::uint32_t>(side);
  for (std::uint32_t column = 0; column + 1 < next; ++column)
    for (std::uint32_t row = 0; row + 1 < next; ++row) {
      // Counts in the points written above, not in Corners, because a flat print has skipped the
      // inner ones.
      const std::uint32_t at = first + column * next + row;
      indices.insert(indices.end(), {at, at + 1, at + next, at + next, at + 1, at + next + 1});
    }
}

}  // namespace render
