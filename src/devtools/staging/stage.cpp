/*
 * Begins scenes, keeps those that are on and takes them back. A launch switch or Say leads to
 * Begin, which notes the state, runs the scene and puts it at the end of playing_; Back takes
 * scenes from that end and lets End undo them. Changes to the world go to the realm where one
 * answers, followed by CatchUp, and otherwise to the client alone. While the world ends, left_
 * keeps the ways back from the realm.
 */
#include "devtools/staging/stage.h"

#include <algorithm>
#include <optional>
#include <stdexcept>

#include "app/session/lone_realm.h"
#include "app/session/session_owner.h"
#include "app/world/world_entry.h"
#include "app/world/world_hud.h"
#include "app/world/world_owner.h"
#include "devtools/staging/moment.h"
#include "engine/core/engine.h"
#include "engine/core/routine.h"
#include "engine/log/log.h"
#include "engine/platform/texts.h"
#include "gamedata/store/game_data_context.h"
#include "hud/game_hud.h"
#include "net/session/own_changed.h"
#include "options/options_store.h"
#include "realm/realm.h"
#include "realm/world/stand_ins.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace devtools {

struct Stage::Playing {
  const Row* Scene;
  Words Said;
  Moment Before;
  std::optional<Moment> Begun = {};  // none: it has a routine, which goes on changing things
  std::vector<TakeBack> Ways = {};
};

Stage::Stage(app::TornvaleApp& app) : app_(app) {}
// Here and not in the header, where Playing is only declared and a vector of it couldn't be
// destroyed.
Stage::~Stage() = default;

net::GameSession& Stage::Session() const {
  return Get<app::SessionOwner>().Session();
}
const net::OwnCharacterState& Stage::Own() const {
  return Session().OwnCharacter();
}
const gamedata::ReferenceData& Stage::Data() const {
  return Get<gamedata::GameDataContext>().Data();
}

bool Stage::InWorld() const {
  return Get<app::WorldEntry>().Player() && Get<app::WorldHud>().Hud();
}
world::PlayerController& Stage::Player() const {
  return *Get<app::WorldEntry>().Player();
}
world::EntityManager& Stage::Entities() const {
  return *Get<app::SessionOwner>().Registry();
}
world::WorldTerrain& Stage::Land() const {
  return *Get<app::WorldOwner>().Viewer()->World();
}
hud::GameHud& Stage::Hud() const {
  // It outlasts the world, so that what was staged in it can be taken back at any time.
  return static_cast<hud::GameHud&>(Get<app::WorldHud>().Kit());
}

realm::Realm* Stage::Realm() const {
  return left_ ? nullptr : Get<app::LoneRealm>().Realm();
}

// The world may be about to open: nothing that is told waits for it any more.
void Stage::CatchUp() const {
  net::GameSession& session = Session();
  if (!session.IsAlone()) return;
  Get<app::LoneRealm>().Tick();
  session.ReleaseAgentHold();
  // Pumps at least once, and again while packets wait, because handling one may bring more. It has
  // to stop when the session holds the agent, or it could go round for packets that stay pending.
  do {
    session.Pump();
  } while (!session.HoldsAgent() && session.PendingPackets() > 0);
}

void Stage::Hear(net::Packet packet) const {
  if (Session().IsOnline()) Session().InjectIncomingPacket(std::move(packet));
}

bool Stage::Ask(const Deed& deed) const {
  if (!Realm()) return false;
  CatchUp();
  realm::Client& player = *Get<app::LoneRealm>().Player();
  // Without a body the deed is left out, yet the answer is still true: it tells that a realm is
  // there, not that the deed was done.
  if (player.Body) deed(*Realm(), player);
  CatchUp();
  return true;
}

bool Stage::Order(std::string_view order) const {
  bool known = false;
  Ask([&](realm::Realm& realm, realm::Client& player) { known = realm.Obeys(player, order); });
  return known;
}

TakeBack Stage::Bring(const net::SpawnRecord& made) const {
  if (Realm()) {
    if (made.Kind == net::EntityKind::Character)
      Realm()->Use<realm::StandIns>().Come(made);
    else
      Realm()->Entities.Add(made);
    CatchUp();
  } else {
    Entities().SpawnOrQueue(made);
  }
  return [this, id = made.UniqueId] {
    // Looked up anew by its id, since by now the entity may be gone, or the world left, when
    // Realm() is null. Both cases go to the client's own entities below.
    if (realm::Entity* there = Realm() ? Realm()->Entities.Find(id) : nullptr) {
      if (there->Character)
        Realm()->Use<realm::StandIns>().Go(*there->Character);
      else
        Realm()->Entities.Remove(id);
      CatchUp();
    } else {
      Entities().DespawnEntity(id, true);
    }
  };
}

void Stage::Change(const std::function<void(net::OwnCharacterState&)>& how) const {
  // Realm() is null then too, so without this line a way back would write into the session's own
  // character.
  if (left_) return;
  if (!Realm()) return how(Session().ChangeOwn(net::OwnChanged::All()));
  CatchUp();
  Get<app::LoneRealm>().Change(how);
  CatchUp();
}

void Stage::AddScene(std::string_view name, app::SwitchMoment at, double seconds, Begins begin) {
  // Adding to a deque's end moves no row, so this reference stays good for the switch and for
  // Playing. The name is only a view: its text must outlive the stage.
  const Row& scene = rows_.emplace_back(name, std::move(begin));
  app_.Switches.Add({.Name = name,
                     .Takes = app::SwitchRow::Kind::Either,
                     .At = at,
                     .Act = [this, &scene, seconds](const std::string&) {
                       if (!InWorld()) return;
                       const Words said = Launched().For(scene.Name);
                       if (seconds == 0) return Begin(scene, said);
                       // The lambda is handed over whole and not called here: the routine reads
                       // its captures from the lambda, not from its own frame.
                       Player().Start([this, &scene, said, seconds]() -> engine::Routine {
                         co_await engine::Seconds(seconds);
                         Begin(scene, said);
                       });
                     }});
}

void Stage::Scene(std::string_view name, app::SwitchMoment at, std::vector<std::string> lines,
                  std::vector<std::string> undo, double seconds) {
  Scene(
      name, at,
      [this, lines = std::move(lines), undo = std::move(undo)](const Words&) -> TakeBack {
        for (const std::string& line : lines) RunLine(line);
        // The undo lines stay in the row's function, which lives as long as the stage, so a
        // reference will do. They run in the order given, not in reverse.
        return [this, &undo] {
          if (left_) return;  // it has ended with the world
          for (const std::string& line : undo) RunLine(line);
        };
      },
      seconds);
}

void Stage::Details(std::initializer_list<std::string_view> names) const {
  for (const std::string_view name : names)
    app_.Switches.Add({.Name = name, .Takes = app::SwitchRow::Kind::Either});
}

Words Stage::Launched() const {
  return {app_.OwnEngine().Launch(), app_.Switches};
}

TakeBack Stage::Run(engine::Routine routine) const {
  lasts_ = true;
  return [running = Player().Start(std::move(routine))] { running.Stop(); };
}

void Stage::Begin(const Row& scene, const Words& said) {
  // The part's way back is added before that of the scene around it, whose own Begin hasn't
  // returned yet. Ways then holds part, whole, and End runs whole, part.
  if (begins_) return begins_->push_back(scene.Begin(*this, said));  // a part of another one
  Playing one{&scene, said, Moment(*this)};
  begins_ = &one.Ways;
  lasts_ = false;
  try {
    one.Ways.push_back(scene.Begin(*this, said));
    // Cleared before `one` is moved into playing_, since it points into it.
    begins_ = nullptr;
  } catch (...) {
    begins_ = nullptr;
    End(one);
    throw;
  }
  // Without a routine the scene has done its work by now, and what changes later isn't its doing.
  // With one, End takes the state at the end instead.
  if (!lasts_) one.Begun.emplace(*this);
  playing_.push_back(std::move(one));
}

// Each way back alone: one that throws keeps no other from its work.
void Stage::End(Playing& scene) const {
  const Moment now(*this);
  for (auto way = scene.Ways.rbegin(); way != scene.Ways.rend(); ++way)
    if (*way) engine::Guarded(*way);
  engine::Guarded([&] { scene.Before.Return(*this, scene.Begun.value_or(now), now); });
}

void Stage::Say(const std::vector<std::string>& line) {
  if (!InWorld()) throw std::runtime_error("not in the world");
  if (Session().IsOnline() && !ActsOnline) throw std::runtime_error("only without a server");
  const Words said(line, app_.Switches);
  std::vector<const Row*> scenes;
  for (const std::string& word : line)
    for (const Row& row : rows_)
      if (row.Name == word) scenes.push_back(&row);
  if (scenes.empty()) throw std::runtime_error("no scene " + line.front());
  // Said by a scene that is just beginning, the others become its parts, and nothing that is on
  // ends for them.
  if (!begins_)
    for (const Row* scene : scenes) Back(scene->Name);
  for (const Row* scene : scenes) Begin(*scene, said.For(scene->Name));
}

std::vector<std::string_view> Stage::Back(std::string_view name) {
  const auto isIt = [name](const Playing& one) { return name.empty() || one.Scene->Name == name; };
  std::vector<std::string_view> ended;
  std::vector<Playing> later;
  // With A, B and C on, Back("B") ends C and then B, and begins C again with the words it had,
  // which leaves A and C. Only B is in the answer.
  while (std::ranges::any_of(playing_, isIt)) {
    Playing last = std::move(playing_.back());
    playing_.pop_back();
    End(last);
    if (isIt(last))
      ended.push_back(last.Scene->Name);
    else
      later.push_back(std::move(last));
  }
  // The last one was put in first, so going backwards restores the old order. One that can't begin
  // again doesn't keep the others from it.
  for (auto one = later.rbegin(); one != later.rend(); ++one)
    engine::Guarded([&] { Begin(*one->Scene, one->Said); });
  return ended;
}

std::vector<std::string_view> Stage::Scenes() const {
  std::vector<std::string_view> names;
  for (const Row& row : rows_)
    if (std::ranges::find(names, row.Name) == names.end()) names.push_back(row.Name);
  return names;
}

void Stage::OnLeaveWorld() {
  if (Session().State() == net::SessionState::InGame) return;
  left_ = true;
  Back();
  left_ = false;
}

TakeBack PutOption(const Stage& stage, bool options::OptionValues::*option, bool on) {
  auto& store = stage.Get<options::OptionsStore>();
  const auto put = [&store, option](bool value) {
    // Starts from the current options each time, so that others changed in the meantime are kept.
    options::GameOptions options = store.Current();
    options.*option = value;
    store.SetCurrentOptions(options, false);
  };
  const bool before = store.Current().*option;
  put(on);
  return [put, before] { put(before); };
}

}  // namespace devtools
