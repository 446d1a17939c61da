/*
 * Turns the map's objects into shown models, sorted into squares of 480 by where they stand. Add
 * requests an object's models and lets it wait; a call of BuildNext shows at most one whose models
 * are ready. Ranges, rooms and the strength of lamps are applied to what stands and remembered for
 * what comes. ClearView dissolves what is between the eye and the body, a step at each call, and
 * Sweep lets go of objects that are gone.
 */
#include "render/scene/placed_models.h"

#include <algorithm>
#include <cmath>

#include "engine/log/log.h"
#include "engine/platform/maths.h"
#include "world/terrain/world_object.h"

namespace render {

using engine::Vec3;

namespace {

constexpr float PlaceSize = 480;
constexpr float SmallPlant = 15;                // radius
constexpr float WorthSeeing = 60, Least = 300;  // times its radius, something shows; at least

constexpr float Around = 45;  // a crown, a cart or an awning reaches so far from its foot

// A crown is an egg in its box.
bool Hides(const engine::Bounds& box, Vec3 eye, Vec3 body) {
  const Vec3 half = glm::max(box.Extent(), Vec3(0.1f));
  const Vec3 from = (eye - box.Center()) / half, way = (body - eye) / half;
  const float along =
      std::clamp(-glm::dot(from, way) / std::max(glm::dot(way, way), 1e-6f), 0.0f, 1.0f);
  const Vec3 nearest = from + way * along;
  return glm::dot(nearest, nearest) < 1;
}

bool Crosses(const engine::Bounds& box, Vec3 eye, Vec3 body) {
  const float length = glm::distance(eye, body);
  if (length <= 0) return false;
  const auto entered = box.HitBy({eye, (body - eye) / length});
  // What lies behind the body doesn't count.
  return entered && *entered < length;
}

// What is solid has no share in the pixels that are left out, unless its paper may be cut.
void MayFade(const world::ShownModel& model) {
  constexpr float Some = 0.004f;
  for (const auto& part : model.Parts())
    if (part.Part->Material && part.Part->Material->Float("_Cutoff") == 0)
      part.Part->Material->Set("_Cutoff", Some);
}

// So close before the eye that it would fill the picture.
bool Fills(const engine::Bounds& box, Vec3 eye) {
  constexpr float Close = 9;
  const Vec3 away = glm::clamp(eye, box.Least, box.Greatest) - eye;
  return glm::dot(away, away) < Close * Close;
}

bool IsCompound(std::string_view path) {
  return path.ends_with(".cpd");
}

void CollectLamps(const engine::Object& object,
                  std::vector<engine::Handle<engine::PointLight>>& into) {
  if (auto* lamp = object.Find<engine::PointLight>()) into.emplace_back(*lamp);
  for (const engine::Object* child : object.Children()) CollectLamps(*child, into);
}

}  // namespace

void PlacedModels::Add(engine::Object& object) {
  const auto* mark = object.Find<world::WorldObject>();
  if (!mark) return;
  std::string error;
  std::vector<std::string> paths{mark->Path};
  if (IsCompound(mark->Path)) {
    // A compound is read once and its list kept even if that failed, so the warning doesn't come
    // again with each object that uses it.
    const auto [known, isNew] = compounds_.try_emplace(mark->Path);
    if (isNew) known->second = models_.ReadCompound(mark->Path, error);
    paths = known->second;
  }
  if (!error.empty()) engine::LogWarning("Object of the map: " + error);
  for (const std::string& path : paths) models_.Request(path);
  waiting_.push_back({object, std::move(paths)});
}

bool PlacedModels::BuildNext() {
  // What isn't ready goes to the back, so a slow model doesn't hold up the others, and the count
  // keeps the loop from going round for ever. An object without models passes as ready, and Show
  // then drops it.
  for (std::size_t i = 0; i < waiting_.size(); ++i) {
    Coming next = std::move(waiting_.front());
    waiting_.pop_front();
    if (!next.Object) continue;
    if (!std::ranges::all_of(next.Models, [&](auto& path) { return models_.IsReady(path); })) {
      waiting_.push_back(std::move(next));
      continue;
    }
    Show(*next.Object, next.Models);
    return true;
  }
  return false;
}

bool PlacedModels::WaitsWithin(engine::Vec3 point, float range) const {
  return std::ranges::any_of(waiting_, [&](const Coming& coming) {
    return coming.Object && glm::distance(coming.Object->Position(), point) < range;
  });
}

void PlacedModels::Show(engine::Object& object, const std::vector<std::string>& paths) {
  std::string error;
  const engine::Vec3 at = object.Position();
  // Rounded down, not toward 0: -10 lies in square -1, and 500 in square 1.
  const Spot spot{static_cast<int>(std::floor(at.x / PlaceSize)),
                  static_cast<int>(std::floor(at.z / PlaceSize))};
  // Held by pointer, so the group whose address the renderers get stays where it is.
  auto& place = places_[spot];
  if (!place) place = std::make_unique<Place>();

  Placed placed{.Object = object,
                .Box = {},
                .Radius = 0,
                .Plant = !object.Find<world::WorldObject>()->IsOutsideNature(),
                .Room = object.Find<world::WorldObject>()->Room};
  engine::Bounds box;
  for (const std::string& each : paths) {
    const auto model = models_.Get(each, error);
    if (!model) continue;
    const world::ShownModel& shown = placed.Models.emplace_back(model, object, nullptr);
    for (const auto& part : shown.Parts()) {
      box.Add(part.Renderer->WorldBounds());
      // What moves could leave the group's box, which is made from where things stood when they
      // came.
      const bool moves = shown.OwnNodes() || part.Part->Cloth;
      if (!moves) part.Renderer->SetGroup(&place->Group);
      if (placed.Plant && part.Part->Material) part.Part->Material->Set("_PlantLight", 1.0f);
    }
    ModelCame.Raise(shown);
  }
  if (!error.empty()) engine::LogWarning("Object of the map: " + error);
  // With nothing to show, the object isn't kept; a place left empty by that goes at the next
  // Sweep.
  if (box.Empty()) return;
  CollectLamps(object, placed.Lamps);
  // Each lamp is set up before LampCame, so that listeners get it as it will shine.
  for (const auto& lamp : placed.Lamps) {
    lamp->SparesGround = true;
    LightLamp(*lamp);
    LampCame.Raise(*lamp);
  }
  placed.Box = box;
  placed.Radius = glm::length(box.Extent());
  placed.Yields = placed.Plant || !world::WorldObject::IsWall(box);
  if (placed.Yields && !placed.Plant)
    for (const world::ShownModel& model : placed.Models) MayFade(model);
  place->Group.Box.Add(box);
  // The setters reach only what is in `All`, so a newcomer takes the current range and rooms here,
  // before it moves there.
  SetRange(placed);
  ShowByRoom(placed);
  place->All.push_back(std::move(placed));
}

void PlacedModels::SetRange(const Placed& placed) const {
  const float sight = placed.Plant && placed.Radius < SmallPlant ? ranges_.Plants : ranges_.Sight;
  // A radius of 3 would give 180 and gets 300; one of 20 gives 1200, unless the sight is shorter.
  const float range = std::min(sight, std::max(Least, placed.Radius * WorthSeeing));
  for (const world::ShownModel& model : placed.Models)
    for (const auto& part : model.Parts())
      if (part.Renderer) part.Renderer->Range = range;
}

void PlacedModels::SetRanges(const Ranges& ranges) {
  if (ranges == ranges_) return;
  ranges_ = ranges;
  for (const auto& [spot, place] : places_)
    for (const Placed& placed : place->All) SetRange(placed);
}

void PlacedModels::ShowByRoom(const Placed& placed) const {
  // With no rooms given everything shows, and what has a room below 0 shows with any.
  const bool shows =
      rooms_.empty() || placed.Room < 0 || std::ranges::find(rooms_, placed.Room) != rooms_.end();
  for (const world::ShownModel& model : placed.Models)
    for (const auto& part : model.Parts())
      if (part.Renderer) part.Renderer->Hidden = !shows;
}

void PlacedModels::ShowRooms(std::vector<int> rooms) {
  if (rooms == rooms_) return;
  rooms_ = std::move(rooms);
  for (const auto& [spot, place] : places_)
    for (const Placed& placed : place->All) ShowByRoom(placed);
}

void PlacedModels::LightLamp(engine::PointLight& lamp) const {
  constexpr float Strength = 0.8f;
  lamp.Intensity = Strength * lampShine_;
  lamp.SetEnabled(lampShine_ > 0);
}

void PlacedModels::ShineLamps(float strength) {
  if (strength == lampShine_) return;
  lampShine_ = strength;
  for (const auto& [spot, place] : places_)
    for (const Placed& placed : place->All)
      for (const auto& lamp : placed.Lamps)
        if (lamp) LightLamp(*lamp);
}

void PlacedModels::ClearView(Vec3 eye, Vec3 body, float seconds) {
  constexpr float In = 5, Out = 1.6f;  // how often it would dissolve, or come back, in a second
  constexpr float Faint = 0.75f;       // one still sees what stands there
  constexpr float Small = 30;          // radius
  // Goals are set anew each time: what Lift doesn't touch in this call begins to come back.
  for (Veil& veil : veils_) veil.Goal = 0;
  // Things are found by the square their foot is in, so the search is widened by as far as they
  // may reach beyond it.
  const engine::Bounds between{glm::min(eye, body) - Around, glm::max(eye, body) + Around};
  const auto spotOf = [](float place) { return static_cast<int>(std::floor(place / PlaceSize)); };
  for (int x = spotOf(between.Least.x); x <= spotOf(between.Greatest.x); ++x)
    for (int z = spotOf(between.Least.z); z <= spotOf(between.Greatest.z); ++z)
      if (const auto place = places_.find({x, z}); place != places_.end())
        for (const Placed& placed : place->second->All) {
          if (!placed.Yields) continue;
          if (placed.Radius < Small && Fills(placed.Box, eye))
            Lift(placed, 1);
          else if (placed.Plant ? Hides(placed.Box, eye, body) : Crosses(placed.Box, eye, body))
            Lift(placed, Faint);
        }
  for (Veil& veil : veils_) {
    // From whole to faint takes 0.75 / 5 = 0.15 seconds, the way back 0.75 / 1.6 = 0.47.
    veil.Gone = engine::MoveToward(veil.Gone, veil.Goal, seconds * (veil.Goal > 0 ? In : Out));
    for (const auto& part : veil.Parts)
      if (part) part->Dissolved = veil.Gone;
  }
  // Only after the parts got their 0, or some would stay half dissolved.
  std::erase_if(veils_, [](const Veil& veil) { return veil.Goal == 0 && veil.Gone == 0; });
}

void PlacedModels::Lift(const Placed& thing, float gone) {
  // The first renderer stands for the whole thing. A veil keeps handles to renderers, not the
  // Placed, which moves in memory as `All` grows. A known veil only gets a new goal and goes on
  // from where it is.
  const auto& first = thing.Models.front().Parts().front().Renderer;
  const auto known =
      std::ranges::find_if(veils_, [&](const Veil& veil) { return veil.Parts.front() == first; });
  if (known != veils_.end()) {
    known->Goal = gone;
    return;
  }
  Veil& veil = veils_.emplace_back();
  veil.Goal = gone;
  for (const world::ShownModel& model : thing.Models)
    for (const auto& part : model.Parts()) veil.Parts.emplace_back(part.Renderer);
}

void PlacedModels::Sweep() {
  // A place goes only with its last object, as the renderers of the others still use its group.
  std::erase_if(places_, [](auto& entry) {
    std::erase_if(entry.second->All, [](const Placed& placed) { return !placed.Object; });
    return entry.second->All.empty();
  });
}

}  // namespace render
