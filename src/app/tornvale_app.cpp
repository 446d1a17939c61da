/*
 * Starts the game and passes the engine's events on to the features. Load hooks run the migration
 * and then Boot, which puts a single TornvaleApp on an object that survives scene clearing.
 * OnCreated builds everything in a fixed order, each step leaning on the ones before; after that
 * OnFrame ticks the feature table, and pause, focus and quitting go to AppLife.
 */
#include "app/tornvale_app.h"

#include <utility>

#include "app/background/app_life.h"
#include "app/features.h"
#include "app/session/session_owner.h"
#include "app/start/client_identity.h"
#include "app/start/connection_start.h"
#include "app/start/login_start.h"
#include "app/world/world_hud.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/log/app_log.h"
#include "engine/phone/phone_layer.h"
#include "gamedata/store/game_data_context.h"
#include "gamefiles/keeper/game_files_keeper.h"
#include "hud/game_hud.h"
#include "login/server_address.h"
#include "options/options_store.h"
#include "options/tornvale_migration.h"
#include "world/terrain/view_state.h"

namespace app {

void TornvaleApp::AddLoadHooks(engine::Engine& engine, Join join) {
  engine.AddLoadHook("TornvaleMigration", [](engine::Engine& loaded) {
    options::TornvaleMigration(loaded.Stored()).AtStart(loaded.Phone().Folders());
  });
  // The lambda keeps its own join and hands Boot a copy, so the hook can run more than once.
  engine.AddLoadHook("Boot",
                     [join = std::move(join)](engine::Engine& loaded) { Boot(loaded, join); });
  // The engine casts no shadows in real time anywhere, so that a phone has none to switch off.
  engine.AddLoadHook("ApplyMobileShadows", [](engine::Engine& loaded) {
    if (loaded.Phone().Identity().OnPhone)
      engine::AppendLogLine("Phone: no shadows in real time; the game's own are as everywhere");
  });
}

TornvaleApp& TornvaleApp::Boot(engine::Engine& engine, Join join) {
  engine::Scene& scene = engine.Objects();
  // If an app is there already it is returned as it is, and the join passed in is dropped.
  if (const auto there = scene.FindAll<TornvaleApp>(); !there.empty()) return *there.front();
  engine::Object& object = scene.Create("TornvaleApp");
  object.SurviveClear(true);
  return object.Add<TornvaleApp>(engine.Launch(), std::move(join));
}

TornvaleApp::TornvaleApp(const std::vector<std::string>& arguments, Join join)
    : Switches(arguments), join_(std::move(join)) {}
TornvaleApp::~TornvaleApp() = default;

void TornvaleApp::Members(engine::MemberTable& table) {
  if (hud::GameHud* hud = Features.Get<WorldHud>().Hud()) table.Add("Hud", *hud);
}

void TornvaleApp::OnCreated() {
  OwnEngine().Phone().KeepScreenOn(true);
  MakeFeatures(*this);
  // Looks features up to bind their fields, so it can't come before MakeFeatures. The join
  // follows, and can thus build on both.
  AddStartSwitches(*this);
  if (join_) join_(*this);
  Features.Get<WorldHud>().FillHud();
  Switches.Reach(SwitchMoment::Start);

  auto& options = Features.Get<options::OptionsStore>();
  options.LoadOptions();
  options.ApplyFrameRate();
  Features.Get<login::ServerAddress>().Load();
  auto& data = Features.Get<gamedata::GameDataContext>();
  // Needs the loaded options, because the stored language is the other candidate beside "-lang".
  const auto language =
      ChosenLanguage(Switches.SwitchValue("-lang").value_or(""), options.Current().Language);
  data.ChangeLanguage(language);
  // Loading begins here only if no install of the game files was started.
  if (!Features.Get<gamefiles::GameFilesKeeper>().StartGameFilesInstall()) data.BeginLoad(language);
  auto& session = Features.Get<SessionOwner>();
  session.CreateGameSession();
  Switches.Reach(SwitchMoment::FeaturesWired);
  ShowStartScreens(*this);
  ShowConnectionScreens(*this);
}

void TornvaleApp::OnFrame() {
  // Reset before the features tick, so whoever wants it true has to set it again in each frame.
  Features.Get<world::ViewState>().Away = false;
  engine::TakeWorkerLines();
  Features.Tick(OwnEngine().Time().RealTime());
}

void TornvaleApp::OnPaused(bool paused) {
  Features.Get<AppLife>().AppPaused(paused);
}
void TornvaleApp::OnFocus(bool focused) {
  Features.Get<AppLife>().AppFocusChanged(focused);
}
void TornvaleApp::OnQuitting() {
  Features.Get<AppLife>().AppQuitting();
}
void TornvaleApp::OnDestroyed() {
  // Ends the features when the object goes without a quit; after a quit, AppQuitting has to bear a
  // second call.
  OnQuitting();
}

}  // namespace app
