#include "devtools/staging/login_staging.h"

#include <string>
#include <string_view>

#include "app/start/connection_start.h"
#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "engine/core/routine.h"
#include "engine/graphics/display.h"
#include "engine/graphics/picture.h"
#include "engine/log/app_log.h"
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

engine::Routine ShowExitBox(const Stage& stage) {
  co_await TheLoginForm(stage);
  StageExitBox(stage);
}

struct TourStop {
  std::string_view Name;
  TakeBack (*Show)(const Stage&);
};
constexpr TourStop LoginTour[] = {
    {"login", [](const Stage&) -> TakeBack { return [] {}; }},
    {"region_open", StageRegionList},
    {"exit_box", StageExitBox},
    {"repair_ask", [](const Stage& stage) { return StageRepairQuestion(stage, true); }},
    {"repair_not_ours", [](const Stage& stage) { return StageRepairQuestion(stage, false); }},
    {"not_answering",
     [](const Stage& stage) { return StageLoginError(stage, "TVM_NET_NOT_ANSWERING"); }},
};

// Every box of the login screen, one after another, as pictures in a folder.
engine::Routine LoginTourRun(const Stage& stage, engine::Path folder) {
  constexpr double FirstPause = 3, Pause = 2;
  engine::MakeFolders(folder);
  co_await TheLoginForm(stage);
  co_await engine::RealSeconds(FirstPause);
  for (const TourStop& stop : LoginTour) {
    const TakeBack shown = stop.Show(stage);
    co_await engine::RealSeconds(Pause);
    co_await engine::EndOfFrame();
    const std::string path = folder / (std::string(stop.Name) + ".png");
    engine::WritePng(path, stage.App().OwnEngine().Screen().Read());
    engine::LogGame("LOGINTOUR " + path);
    shown();
  }
  engine::WriteFile(folder / "done.txt", engine::AsBytes("done"));
}

}  // namespace

TakeBack StageExitBox(const Stage& stage) {
  auto& screens = *stage.App().Owner().Find<login::StartScreens>();
  screens.Panel().Exit();
  return [&screens] { screens.ExitBox().CloseAll(); };
}

TakeBack StageRegionList(const Stage& stage) {
  return Put(stage.App().Owner().Find<login::ConnectionScreens>()->Regions().Shown, true);
}

TakeBack StageRepairQuestion(const Stage& stage, bool ours) {
  auto& files = stage.Get<gamefiles::GameFilesKeeper>();
  files.ShowRepairQuestion(ours);
  return [&files] { files.Press(gamefiles::FilesAction::Cancel); };
}

TakeBack StageLoginError(const Stage& stage, std::string_view key) {
  auto& errors = stage.Get<login::ErrorLine>();
  errors.Show(key);
  return [&errors] { errors.ErrorText.clear(); };
}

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
