/*
 * Takes a figure from its spawn record to a body in the scene. Dress picks the look and either
 * makes the body at once or queues it under a rising turn number; Show works through that queue
 * within a limit per frame, and LateShow puts the bodies where their records say. `waiting_` and
 * `turns_` describe the same queue from both sides and must change together. While nobody looks,
 * rebuilding is only noted in `changed_`, and SightChanged catches up.
 */
#include "world/entities/entity_bodies.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

#include "engine/core/clock.h"
#include "engine/log/app_log.h"
#include "gamedata/tables/object_row.h"
#include "world/entities/entity_tuning.h"
#include "world/entities/worn_look.h"

namespace world {

namespace {

constexpr std::string_view StandIn = "res/mob/china/mangnyang.bsr";

// A gate has a fixed height, and a height in the row is taken as it is, without scale or limits.
// Otherwise the top of the model at rest counts, times the scale. Without a body that is 0, which
// the clamp lifts to the least height until TellBody knows better.
float PlateHeightOf(const Figure& figure, const gamedata::ObjectRow* row, const BodyModel* body,
                    float scale) {
  if (figure.Kind() == net::EntityKind::Gate) return tuning::GatePlateHeight;
  if (row && row->PlateHeight > 0) return static_cast<float>(row->PlateHeight);
  const Model* shape = body ? body->Shape() : nullptr;
  const float height =
      shape && !shape->RestBounds().Empty() ? shape->RestBounds().Greatest.y * scale : 0;
  return std::clamp(height, tuning::LeastPlateHeight, tuning::MostPlateHeight);
}

}  // namespace

bool EntityBodies::AreReady(std::vector<std::string>& models) const {
  // Those that are ready leave the list, so a later call asks only about the rest.
  std::erase_if(models, [&](const std::string& path) { return models_.IsReady(path); });
  return models.empty();
}

void EntityBodies::Prepare(const net::SpawnRecord& spawn) {
  if (!models_.Data()) return;
  auto models = WornModelsOf(spawn, models_, scope_.UniformOf(spawn));
  models.push_back(choice_.Of(spawn, FindObject(models_, spawn.RefId), *models_.Data()).Model);
  // The answer doesn't matter here; asking is what starts the reading.
  AreReady(models);
}

void EntityBodies::Came(EntityRecord& entity) {
  const gamedata::ObjectRow* row = FindObject(models_, entity.Spawn.RefId);
  entity.PlateHeight = PlateHeightOf(entity, row, nullptr, 1);
  if (row) entity.PickWidth = static_cast<float>(row->PickWidth);
  if (entity.Kind() == net::EntityKind::Item)
    entity.Lying = GroundSlopeRotation(scope_.World, entity.Position);
  entity.Posture.Step(entity.GaitNow());
  if (scope_.IsSeen()) Dress(entity);
}

void EntityBodies::Rebuild(Figure& figure) {
  if (scope_.IsSeen()) return Dress(figure);
  // Moves an earlier note to the end, so that nobody is dressed twice.
  std::erase(changed_, figure.UniqueId());
  changed_.push_back(figure.UniqueId());
}

// Nobody's body moves while nobody looks, and nobody new gets one. Then all stand in their present
// pose at once.
void EntityBodies::SightChanged(bool seen) {
  const auto show = [&](Figure& figure) {
    // The posture steps first, so that the body is handed over with the present gait and not the
    // one from when sight was lost.
    if (seen) figure.Posture.Step(figure.GaitNow());
    figure.Posture.Use(seen ? figure.Body.get() : nullptr);
  };
  if (Figure* own = scope_.OwnFigure()) show(*own);
  scope_.Entities.Each(show);
  if (!seen) {
    DropFading();
    return scope_.Entities.Look([](const EntityRecord&) { return EntityList::Sight::Near; });
  }
  // The list is taken out before the loop because Dress calls Forget, which erases from
  // `changed_`.
  for (const std::uint32_t uniqueId : std::exchange(changed_, {}))
    if (Figure* figure = scope_.FigureOf(uniqueId)) Dress(*figure);
  scope_.Entities.Each([&](EntityRecord& entity) {
    // Whoever came unseen has neither a body nor a turn. Those already waiting keep their turn,
    // and nobody fades in, as they were there all along.
    if (!entity.Body && !turns_.contains(entity.UniqueId())) Dress(entity, false);
  });
}

void EntityBodies::Dress(Figure& figure, bool fades) {
  // Also gives up an earlier turn: whoever is dressed again while waiting goes to the end of the
  // queue.
  Forget(figure.UniqueId());  // what it was to look like before
  if (!models_.Data()) return;
  const net::SpawnRecord& spawn = figure.Spawn;
  auto look = choice_.Of(spawn, FindObject(models_, spawn.RefId), *models_.Data());
  auto models = WornModelsOf(spawn, models_, scope_.UniformOf(spawn));
  models.push_back(look.Model);
  // A figure that already has a body may change it past the limit for new ones. If models are
  // missing it waits too, and wears the old body until then.
  if (AreReady(models) && (figure.Body || HasTime())) return Make(figure, look, fades);
  turns_[spawn.UniqueId] = ++lastTurn_;
  // The look goes along with the wait instead of being chosen again, so that the body made is the
  // one whose models were waited for.
  waiting_[lastTurn_] = {spawn.UniqueId, std::move(look), std::move(models), fades};
}

std::unique_ptr<BodyModel> EntityBodies::Load(const Figure& figure, const std::string& model) {
  std::string error;
  auto body = BodyModel::LoadBody(models_, model, error, figure.UniqueId());
  if (body) return body;
  const gamedata::ObjectRow* row = FindObject(models_, figure.Spawn.RefId);
  engine::LogGame(fmt::format("Body {} model {} failed: {}; using the mangnyang stand-in",
                              row ? std::string(row->CodeName) : std::to_string(figure.Spawn.RefId),
                              model, error));
  // This can fail as well; MakeNow then leaves the figure with what it had.
  return BodyModel::LoadBody(models_, StandIn, error, figure.UniqueId());
}

bool EntityBodies::HasTime() const {
  // Tested before a body is begun, so the last one may run past the time limit.
  return newBodies_ < tuning::MostNewBodies && dressing_ < tuning::LongestDressing;
}

void EntityBodies::Make(Figure& figure, const BodyChoice::Look& look, bool fades) {
  const double began = time_.Present();
  MakeNow(figure, look, fades);
  // Includes the time of whoever listens to OnBody, since MakeNow calls it through TellBody.
  dressing_ += time_.Present() - began;
}

void EntityBodies::MakeNow(Figure& figure, const BodyChoice::Look& look, bool fades) {
  auto made = Load(figure, look.Model);
  if (!made) return;
  BodyModel& body = *made;
  body.OwnedByRegistry = true;
  body.IsPlayerBody = figure.Kind() == net::EntityKind::Character;
  body.Root().SetParent(Home.Get(), engine::Object::Keep::LocalValues);
  body.Root().SetLocalScale(look.Scale);
  // Both tests of figure.Body must come before Wear, which gives it one. Replacing a body neither
  // counts as new nor fades.
  if (!figure.Body) ++newBodies_;
  if (!figure.Body && fades) {
    body.SetSight(BodyModel::Sight::Presence, 0);
    body.FadeSight(BodyModel::Sight::Presence, 1);
  }
  figure.Wear(std::move(made));
  if (auto* entity = dynamic_cast<EntityRecord*>(&figure)) {
    entity->AddedYaw = look.Yaw;
    // Makes Place forget where the old body stood; otherwise it could take the new root for one
    // already placed.
    entity->Stands.reset();
    Place(*entity);
  }
  TellBody(figure);
}

// The figure must have a body. Its plate height is set before OnBody, so that listeners find the
// new one.
void EntityBodies::TellBody(Figure& figure) {
  const BodyModel& body = *figure.Body;
  figure.PlateHeight = PlateHeightOf(figure, FindObject(models_, figure.Spawn.RefId), &body,
                                     body.Root().LocalScale().y);
  if (OnBody) OnBody(figure);
}

void EntityBodies::Show(double now, float) {
  newBodies_ = 0;
  dressing_ = 0;
  for (auto next = waiting_.begin(); next != waiting_.end() && HasTime();) {
    const std::uint64_t turn = next->first;
    // Whoever still lacks a model is passed over and keeps the turn. With 4, 5 and 7 waiting and
    // only 4 unready, 5 is made, then 7, and 4 is tried again in the next frame.
    if (AreReady(next->second.Models)) {
      // Leaves both maps before Make, because a listener may dress the same figure again and give
      // it a new turn.
      const Waiting one = std::move(waiting_.extract(next).mapped());
      turns_.erase(one.UniqueId);
      if (Figure* figure = scope_.FigureOf(one.UniqueId)) Make(*figure, one.Look, one.Fades);
    }
    next = waiting_.upper_bound(turn);  // whoever hears of a body may change the list
  }
  std::erase_if(fading_,
                [&](const FadingBody& one) { return now >= one.End || one.Body->Alpha() <= 0; });
  scope_.Entities.EachInTurn([&](EntityRecord& entity) {
    const bool carriesOwn = scope_.OwnMount != 0 && entity.UniqueId() == scope_.OwnMount;
    // The own mount moves with its rider, so its posture follows the rider's gait.
    const Figure* mover = carriesOwn ? scope_.OwnFigure() : nullptr;
    entity.Posture.Step(mover ? mover->GaitNow() : entity.GaitNow());
  });
}

void EntityBodies::LateShow(double, float) {
  // Whoever walks into the picture counts as seen some steps before.
  scope_.Entities.EachSeenOrInTurn([&](EntityRecord& entity) {
    if (entity.Body) Place(entity);
  });
}

void EntityBodies::Place(EntityRecord& entity) {
  // A walker may lag by LeastMove before its root is moved; one that stands has no such allowance
  // and so ends exactly at its position. Only place and facing are compared: whoever changes
  // AddedYaw, Lying or the lean alone has to reset Stands, as MakeNow does.
  const float unseen = entity.Walking() ? entity.LeastMove : 0;
  engine::Object& root = entity.Body->Root();
  // A saddle may have moved it meanwhile.
  if (entity.Stands && entity.Stands->At == root.LocalPosition() &&
      entity.Stands->Facing == entity.Facing.Degrees &&
      glm::distance(entity.Stands->At, entity.Position) <= unseen)
    return;
  const engine::Quat upright =
      entity.Lying * RootRotation({entity.Facing.Degrees + entity.AddedYaw});
  root.SetLocalPosition(entity.Position);
  root.SetLocalRotation(entity.Lean.State.Lean(upright));
  entity.Stands = {entity.Position, entity.Facing.Degrees};
}

void EntityBodies::FadeOut(std::unique_ptr<BodyModel> body, double now) {
  // While nobody looks the body is destroyed right here, on return.
  if (!body || !scope_.IsSeen()) return;
  body->OnClipEvent = nullptr;  // it is nobody's any more
  body->FadeSight(BodyModel::Sight::Presence, 0);
  fading_.push_back({std::move(body), now + tuning::LongestFade});
}

void EntityBodies::Forget(std::uint32_t uniqueId) {
  std::erase(changed_, uniqueId);
  // The turn number found by id leads to the entry in `waiting_`, so both go together. Bodies
  // fading out belong to `fading_` and go on.
  if (const auto turn = turns_.extract(uniqueId)) waiting_.erase(turn.mapped());
}

}  // namespace world
