/*
 * Picks targets, starts attacks and turns the camera from the console, and describes place, target
 * and view for the state text. Names are resolved to entity ids, and an id of 0 means that nothing
 * fitted. Selecting is answered at once, while an attack waits for the server: the session
 * handlers count grants and refusals, and the waiting reply compares those counts with the ones it
 * noted. OnSession therefore has to have run for the current session before an attack can be
 * answered with more than a timeout.
 */
#include "devtools/console/world_commands.h"

#include <algorithm>
#include <fmt/format.h>

#include "devtools/console/descriptions.h"
#include "devtools/console/dev_console.h"
#include "devtools/console/state_commands.h"
#include "devtools/staging/stage.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/wanted.h"
#include "net/records/actions.h"
#include "net/records/entities.h"
#include "net/records/world.h"
#include "options/options_store.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_manager.h"
#include "world/entities/entity_search.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace devtools {

using engine::FormatNumber;
using net::EntityKind;

namespace {

// Falls back to Monster for an unknown or missing word, so "select nearest" alone looks for the
// nearest monster, and "select nearest NPC" finds an NPC because case doesn't matter.
EntityKind KindOfWord(std::string_view word) {
  constexpr std::pair<std::string_view, EntityKind> Words[] = {
      {"player", EntityKind::Character}, {"npc", EntityKind::Npc}, {"item", EntityKind::Item}};
  for (const auto& [name, kind] : Words)
    if (engine::EqualIgnoringCase(word, name)) return kind;
  return EntityKind::Monster;
}

// Returns 0 when nothing fits. "select" leaves the kinds empty, while "attack" narrows them to
// monsters and players, so an NPC with a similar name doesn't get in the way.
std::uint32_t Find(const Stage& stage, const std::string& text,
                   std::initializer_list<EntityKind> kinds = {}) {
  const gamedata::Wanted wanted(stage.Get<gamedata::GameDataContext>(), text);
  return world::FindNpcByName(stage.Entities(), stage.Data(), wanted, kinds);
}

}  // namespace

WorldCommands::WorldCommands(DevConsole& console, StateCommands& state, Stage& stage)
    : console_(console), stage_(stage) {
  // Turns a member function into a console handler bound to this object, which must outlive the
  // console's use of it.
  const auto add = [&](const char* verb, void (WorldCommands::*run)(const DevCommandLine&)) {
    console.Add(verb, [this, run](const DevCommandLine& command) { (this->*run)(command); });
  };
  add("select", &WorldCommands::DevCommandSelect);
  add("attack", &WorldCommands::DevCommandAttack);
  add("camera", &WorldCommands::DevCommandCamera);
  using Line = StateCommands::Line;
  state.AddLine(Line::Place, [this] { return DescribePlace(); });
  state.AddLine(Line::Target, [this] { return DescribeTarget(); });
  state.AddLine(Line::Camera, [this] { return "camera " + DescribeCamera(); });
}

void WorldCommands::OnSession(net::GameSession& session) {
  // Emptied first, so that the subscriptions to an earlier session aren't kept beside the new
  // ones. The counts needn't go back to zero, because they are only compared with an earlier
  // reading.
  heard_.clear();
  heard_.push_back(session.On<net::ActionState>([this](const net::ActionState& state) {
    if (state.Kind == net::ActionState::Action::Attack && state.State == net::ActionState::Begun)
      ++begun_;
  }));
  // A refusal names the request by its opcode, so an empty attack is built just to learn that
  // number. Refusals of other requests are left out of the count.
  const std::uint16_t attack = net::OpcodeTable::Game().Build(net::Attack{}).Opcode();
  heard_.push_back(
      session.On<net::RequestRefused>([this, attack](const net::RequestRefused& refused) {
        if (refused.Request == attack) ++refusals_;
      }));
}

std::string WorldCommands::DescribePlace() const {
  const world::PlayerController& player = stage_.Player();
  const auto number = [](float value) { return FormatNumber(value, "0.0"); };
  // The same spot is given twice: in game coordinates, which are the ones "walkto" takes, and as
  // the raw world position.
  const engine::Vec2 at = stage_.Land().GameCoordinates(player.Position);
  return fmt::format("pos game {},{} (world {},{},{}) dead {} walking {}", number(at.x),
                     number(at.y), number(player.Position.x), number(player.Position.y),
                     number(player.Position.z), engine::TruthText(player.Dead),
                     engine::TruthText(player.IsWalking()));
}

std::string WorldCommands::DescribeTarget() const {
  const world::EntityManager& registry = stage_.Entities();
  // The selected id may belong to nobody in the registry, and that reads as "target none" just
  // like no selection.
  const world::EntityRecord* target = registry.Entities.Find(registry.Selected);
  if (!target) return "target none";
  // The health on display comes first and the server's value follows in brackets, so a difference
  // between the two can be seen.
  return fmt::format("target {} {} {} \"{}\" hp {}/{} (server {}) at {} m{}", target->UniqueId(),
                     net::NameOf(target->Kind()), CodeOf(stage_, target->Spawn.RefId, "?"),
                     target->Spawn.Name, target->ShownHp, target->MaxHp, target->Hp,
                     FormatNumber(world::DistanceToEntity(registry, target->UniqueId()), "0"),
                     target->Dead ? " dead" : "");
}

std::string WorldCommands::DescribeCamera() const {
  const world::OrbitCamera& camera = stage_.Player().Camera;
  return fmt::format("yaw {} pitch {} dist {}", FormatNumber(camera.Yaw, "0.0"),
                     FormatNumber(camera.Pitch, "0.0"), FormatNumber(camera.Distance, "0.0"));
}

void WorldCommands::DevCommandSelect(const DevCommandLine& command) {
  // "nearest" is a keyword here: the word after it is read as a kind and not as part of a name.
  // Any other text is searched for as a whole, spaces included.
  const bool nearest = engine::EqualIgnoringCase(command.Arg(0).value_or(""), "nearest");
  const std::uint32_t id = nearest ? world::NearestEntityOfKind(
                                         stage_.Entities(), KindOfWord(command.Arg(1).value_or("")))
                                   : Find(stage_, command.Rest(0));
  if (id == 0) return console_.ReplyDevCommand(command, "fail: nothing like " + command.Rest(0));
  stage_.Entities().Targets.SelectEntity(id);
  console_.ReplyDevCommand(command, "ok selected " + DescribeEntity(stage_, id));
}

// It is the server that begins a fight, or won't. It says so of each target.
void WorldCommands::DevCommandAttack(const DevCommandLine& command) {
  constexpr double LongestWait = 5;
  world::EntityManager& registry = stage_.Entities();
  // Without arguments the current selection is attacked. It may be of any kind, which is why the
  // kind is tested again below.
  const std::uint32_t id =
      command.Args.empty()
          ? registry.Selected
          : Find(stage_, command.Rest(0), {EntityKind::Monster, EntityKind::Character});
  if (id == 0) return console_.ReplyDevCommand(command, "fail: no target");
  const EntityKind kind = world::GetEntityKind(registry, id);
  if (kind != EntityKind::Monster && kind != EntityKind::Character)
    return console_.ReplyDevCommand(
        command, fmt::format("fail: {} is not a monster or player", DescribeEntity(stage_, id)));
  // The target is selected before the attack is requested, and an entity that is selected already
  // isn't selected again.
  if (registry.Selected != id) registry.Targets.SelectEntity(id);
  registry.Taps.AttackRequested(id);
  const auto about = [this, id](std::string_view answer) {
    return fmt::format("{} {}", answer, DescribeEntity(stage_, id));
  };
  // The count is copied when the lambda is made. If it was 2 then, a refusal makes it 3 and the
  // comparison turns true; the grants are watched the same way.
  const auto refused = [this, before = refusals_] { return refusals_ != before; };
  stage_.App().Start(console_.ReplyDevCommandWhen(
      command, LongestWait,
      [this, refused, before = begun_] { return begun_ != before || refused(); },
      [refused, about] { return about(refused() ? "fail: no fight with" : "ok attacking"); },
      [] { return "fail: the server hasn't answered"; }));
}

void WorldCommands::DevCommandCamera(const DevCommandLine& command) {
  constexpr double Settles = 0.3;
  const std::string what = engine::ToLower(command.Arg(0).value_or(""));
  // A missing number is parsed as empty text, so it takes the same path as a malformed one and
  // gets the usage line.
  const auto value = ParseDevFloat(command.Arg(1).value_or(""));
  const bool distance = what == "dist" || what == "distance";
  if (!value || (what != "yaw" && what != "pitch" && !distance))
    return console_.ReplyDevCommand(command, "fail: camera yaw|dist|pitch <number>");
  world::OrbitCamera& camera = stage_.Player().Camera;
  if (distance) {
    const float farthest = stage_.Get<options::OptionsStore>().Current().MaxCameraDistance();
    // Zoom takes a factor, not a distance: going from 40 to 20 passes 0.5. A wish below Nearest is
    // raised to it first, and the far limit comes from the player's options.
    camera.Zoom(std::max(*value, world::OrbitCamera::Nearest) / camera.Distance, farthest);
  } else {
    (what == "yaw" ? camera.Yaw : camera.Pitch) = *value;
  }
  // The description is made when the delay is over, so it tells where the camera has come to rest
  // and not merely what was asked for.
  stage_.App().Start(
      console_.ReplyDevCommandAfter(command, Settles, [this] { return "ok " + DescribeCamera(); }));
}

}  // namespace devtools
