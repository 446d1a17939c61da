/*
 * Brings up the boxes of the login screen on command: the exit box alone, or all of them in a tour
 * that is photographed. Each Stage function opens its box through the screen's own objects and
 * answers with a TakeBack that undoes it. The Stage functions don't check that the form is shown,
 * so the routines wait for it first.
 */
#include "devtools/staging/login_staging.h"

#include <string>
#include <string_view>

#include "app/start/connection_start.h"
#include "devtools/capture/tour.h"
#include "devtools/staging/staged_run.h"
#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "engine/core/routine.h"
#include "engine/platform/files.h"
#include "gamefiles/keeper/game_files_keeper.h"
#include "login/connection/connection_screens.h"
#include "login/error_line.h"
#include "login/start_screens.h"

namespace devtools {
namespace {

auto TheLoginForm(const Stage& stage) {
  return engine::Until([&stage] { return app::LoginFormShown(stage.App().Features); });
}

// The TakeBack isn't called, so nothing here shuts the box again.
engine::Routine ShowExitBox(Stage& stage) {
  co_await TheLoginForm(stage);
  StageExitBox(stage);
}

// A stop without a function, like the first, shows the screen as it is. The lambdas supply the
// extra argument, since a stop's function gets only the stage.
constexpr Stop LoginTour[] = {
    {"login"},
    {"region_open", {}, StageRegionList},
    {"exit_box", {}, StageExitBox},
    {"repair_ask", {}, [](Stage& stage) { return StageRepairQuestion(stage, true); }},
    {"repair_not_ours", {}, [](Stage& stage) { return StageRepairQuestion(stage, false); }},
    {"not_answering",
     {},
     [](Stage& stage) { return StageLoginError(stage, "TVM_NET_NOT_ANSWERING"); }},
};

// Every box of the login screen, one after another, as pictures in a folder.
engine::Routine LoginTourRun(Stage& stage, engine::Path folder) {
  constexpr double FirstPause = 3, Pause = 2;
  Tour tour(stage, "LOGINTOUR", folder);
  co_await TheLoginForm(stage);
  co_await engine::RealSeconds(FirstPause);
  {
    // The inner block ends the StagedRun before Finish is called.
    const StagedRun run(stage);
    co_await tour.Visit(LoginTour, "", Pause);
  }
  tour.Finish("done");
}

}  // namespace

TakeBack StageExitBox(Stage& stage) {
  auto& screens = *stage.App().Owner().Find<login::StartScreens>();
  screens.Panel().Exit();
  return [&screens] { screens.ExitBox().CloseAll(); };
}

TakeBack StageRegionList(Stage& stage) {
  return Put(stage.App().Owner().Find<login::ConnectionScreens>()->Regions().Shown, true);
}

// Taken back by pressing Cancel, so the keeper itself ends its question.
TakeBack StageRepairQuestion(const Stage& stage, bool ours) {
  auto& files = stage.Get<gamefiles::GameFilesKeeper>();
  files.ShowRepairQuestion(ours);
  return [&files] { files.Press(gamefiles::FilesAction::Cancel); };
}

// Taking it back empties the line; an earlier error doesn't return.
TakeBack StageLoginError(const Stage& stage, std::string_view key) {
  auto& errors = stage.Get<login::ErrorLine>();
  errors.Show(key);
  return [&errors] { errors.ErrorText.clear(); };
}

// Both switches only start routines that wait by themselves, so they may act before the form is
// there.
void AddLoginStaging(Stage& stage) {
  app::TornvaleApp& app = stage.App();
  app.Switches.Add({.Name = "-fakeexitbox", .Takes = app::SwitchRow::Kind::Flag, .Act = [&](auto&) {
                      app.Start(ShowExitBox(stage));
                    }});
  app.Switches.Add({.Name = "-logintour", .Act = [&](const std::string& folder) {
                      app.Start(LoginTourRun(stage, folder));
                    }});
}

}  // namespace devtools
