#include "app/tornvale_app.h"

#include <utility>

#include "app/features.h"
#include "app/session_owner.h"
#include "app/start_page.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/log/app_log.h"
#include "engine/phone/phone_layer.h"
#include "gamedata/store/game_data_context.h"
#include "login/error_line.h"
#include "net/session/game_session.h"

namespace app {

TornvaleApp& TornvaleApp::Boot(engine::Engine& engine, Join join) {
  engine::Scene& scene = engine.Objects();
  if (const auto there = scene.FindAll<TornvaleApp>(); !there.empty()) return *there.front();
  engine::Object& object = scene.Create("TornvaleApp");
  object.SurviveClear(true);
  return object.Add<TornvaleApp>(engine.Launch(), std::move(join));
}

TornvaleApp::TornvaleApp(const std::vector<std::string>& arguments, Join join)
    : Switches(arguments), join_(std::move(join)) {}
TornvaleApp::~TornvaleApp() = default;

void TornvaleApp::OnCreated() {
  OwnEngine().Phone().KeepScreenOn(true);
  MakeFeatures(*this);
  AddStartSwitches(*this);
  if (join_) join_(*this);
  Switches.Reach(SwitchMoment::Start);

  Features.Get<gamedata::GameDataContext>().BeginLoad(gamedata::TextLanguage::English);
  auto& session = Features.Get<SessionOwner>();
  session.CreateGameSession();
  Switches.Reach(SwitchMoment::FeaturesWired);
  Owner().Add<StartPage>(Features.Get<gamedata::GameDataContext>(), session,
                         Features.Get<login::ErrorLine>());
}

void TornvaleApp::OnFrame() {
  engine::TakeWorkerLines();
  Features.Tick(OwnEngine().Time().RealTime());
}

void TornvaleApp::OnQuitting() {
  Features.Get<SessionOwner>().Session().Close();
}

void TornvaleApp::OnDestroyed() {
  OnQuitting();
}

}  // namespace app
