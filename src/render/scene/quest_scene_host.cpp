/*
 * Carries out those scene commands that need the world: it stands named actors on the ground,
 * moves them, plays their clips, effects and sounds, and hides bodies. Do finds the actor by name
 * and leaves the longer work to Enter and Send. Send only notes a journey; Advance has to be
 * called as time passes to walk it, step by step, through Put. An actor's place stays relative to
 * its region, and PlaceIn makes a world position of it at each Put.
 */
#include "render/scene/quest_scene_host.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/log/app_log.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "render/effects/effect_player.h"
#include "render/scene/quest_scene_script.h"
#include "render/sound/sound_player.h"
#include "world/body/body_dress.h"
#include "world/entities/entity_manager.h"
#include "world/terrain/world_terrain.h"

namespace render {

using engine::Vec3;
using world::BodyModel;
using Verb = SceneCommand::Verb;

QuestSceneHost::Actor* QuestSceneHost::Find(std::string_view name) {
  const auto found = std::ranges::find(actors_, name, &Actor::Name);
  return found == actors_.end() ? nullptr : &*found;
}

// Words and numbers are indexed unchecked: the parser gives a command its verb only when its
// arguments fit. A name that no actor bears gives false.
bool QuestSceneHost::Do(const SceneCommand& command) {
  if (command.What == Verb::Actor) return Enter(command);
  // With one word the sound has no place; a second word names the actor at whose position it
  // plays.
  if (command.What == Verb::Sound && command.Words.size() < 2) {
    services_.Sounds.PlaySoundFile(command.Words[0]);
    return true;
  }
  Actor* actor = Find(command.Words[command.What == Verb::Sound ? 1 : 0]);
  if (!actor) return false;
  switch (command.What) {
    case Verb::Go:
      // The script counts in milliseconds, the actor in seconds. The other two numbers are x and
      // z; Send keeps the height.
      Send(*actor, command.Numbers[0] / 1'000, {command.Numbers[1], command.Numbers[2]});
      return true;
    case Verb::Play:
      return actor->Body->PlayClip(static_cast<world::ClipId>(command.Numbers[0]));
    case Verb::Gone:
      actors_.erase(actors_.begin() + (actor - actors_.data()));
      return true;
    case Verb::Effect: {
      EffectPlayer* effect =
          EffectPlayer::PlayEffect(services_.Effects, command.Words[1], actor->Body->Root());
      if (effect) effect->Of = *actor->Body;
      return effect != nullptr;
    }
    case Verb::Sound:
      services_.Sounds.PlaySoundAt(command.Words[0], actor->Body->Root().Position());
      return true;
    default:
      return false;
  }
}

bool QuestSceneHost::Enter(const SceneCommand& command) {
  const gamedata::ObjectRow* row = services_.Data.Data().ObjectByCodeName(command.Words[1]);
  if (!row || !around_.World) return false;
  std::string error;
  auto body = BodyModel::LoadBody(services_.Models, world::ModelPathOf(*row), error);
  if (!body) {
    engine::AppendLogLine(command.Words[1] + ": " + error);
    return false;
  }
  // Only now that the new body is loaded, so a failed load leaves the former actor standing. It
  // also keeps names unique, on which Find relies.
  if (Actor* before = Find(command.Words[0]))
    actors_.erase(actors_.begin() + (before - actors_.data()));
  const std::vector<float>& numbers = command.Numbers;
  Actor& actor = actors_.emplace_back();
  actor.Name = command.Words[0];
  actor.Region = static_cast<std::uint16_t>(std::clamp(numbers[0], 0.0f, 65'535.0f));
  actor.Body = std::move(body);
  Put(actor, {numbers[1], numbers[2], numbers[3]});
  actor.Body->Root().SetRotation(world::RootRotation(world::Yaw{numbers[4]}));
  actor.Body->PlayClip(world::ClipId::Stand);
  return true;
}

Vec3 QuestSceneHost::PlaceIn(std::uint16_t region, Vec3 local) const {
  if (region == 0) return local;
  return around_.World->Frame().OriginOf(world::RegionPlace::Of(region)) + local;
}

// On the ground, wherever there is some.
void QuestSceneHost::Put(Actor& actor, Vec3 place) {
  actor.Place = place;
  Vec3 point = PlaceIn(actor.Region, place);
  // The height from the script or the journey gives way to the ground's, so a straight walk still
  // follows the hills.
  point.y = around_.World->GroundHeightAt(point);
  actor.Body->Root().SetPosition(point);
  around_.World->PlaceBody(actor.Body->Root(), point);
}

void QuestSceneHost::Send(Actor& actor, float seconds, engine::Vec2 to) {
  constexpr float Runs = 30;  // units a second
  actor.From = actor.Place;
  actor.To = {to.x, actor.Place.y, to.y};
  actor.Walked = 0;
  actor.Length = seconds;
  // Length stays at zero or below, so Advance leaves the actor alone after this jump.
  if (seconds <= 0) return Put(actor, actor.To);
  const Vec3 way = actor.To - actor.From;
  // Without a direction there is nothing to turn towards.
  if (glm::length(way) == 0) return;
  actor.Body->Root().SetRotation(world::RootRotation(world::Yaw::Of(way)));
  // 300 units in 5 seconds make 60 a second, so it runs if the body has that clip; 100 units in
  // the same time make 20, and it walks.
  const bool runs = glm::length(way) / seconds >= Runs && actor.Body->HasClip(world::ClipId::Run);
  actor.Body->PlayClip(runs ? world::ClipId::Run : world::ClipId::Walk);
}

void QuestSceneHost::Advance(float seconds) {
  if (!around_.World) return;
  for (Actor& actor : actors_) {
    if (actor.Length <= 0) continue;
    actor.Walked += seconds;
    // Held at 1, so that a long frame doesn't carry the actor past its goal.
    const float part = std::min(actor.Walked / actor.Length, 1.0f);
    Put(actor, actor.From + (actor.To - actor.From) * part);
    if (part < 1) continue;
    actor.Length = 0;
    actor.Body->PlayClip(world::ClipId::Stand);
  }
}

void QuestSceneHost::HideOthers(bool all, std::uint8_t concerned) {
  world::EntityManager* registry = around_.Entities.Get();
  // A call that hides nobody still goes through once if the last one hid somebody, because that
  // pass shows them again; after it, such calls cost nothing.
  if (!registry || (!all && concerned == 0 && !hides_)) return;
  hides_ = all || concerned != 0;
  const auto isOther = [](net::EntityKind kind) {
    return kind == net::EntityKind::Character || kind == net::EntityKind::Pet ||
           kind == net::EntityKind::Monster;
  };
  registry->Entities.Each([&](world::EntityRecord& one) {
    if (!one.Body) return;
    bool hidden = all && isOther(one.Kind());
    if (!hidden && concerned != 0) {
      const gamedata::ObjectRow* row = services_.Data.Data().ObjectById(one.Spawn.RefId);
      // One shared bit is enough: flags of 6 and a `concerned` of 4 have 4 in common, so the
      // creature is hidden.
      hidden = row && row->AsCreature() && (row->AsCreature()->SceneFlags & concerned) != 0;
    }
    one.Body->SetSight(BodyModel::Sight::Scene, hidden ? 0 : 1);
  });
}

void QuestSceneHost::Clean() {
  actors_.clear();
  // Both arguments off make this the pass that gives everyone their sight back.
  HideOthers(false, 0);
}

}  // namespace render
