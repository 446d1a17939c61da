#include "devtools/staging/login_staging.h"

#include <functional>
#include <string>
#include <string_view>

#include "app/start/connection_start.h"
#include "app/tornvale_app.h"
#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "engine/core/routine.h"
#include "engine/graphics/display.h"
#include "engine/graphics/picture.h"
#include "engine/log/log.h"
#include "engine/platform/files.h"
#include "gamefiles/keeper/game_files_keeper.h"
#include "login/connection/connection_screens.h"
#include "login/error_line.h"
#include "login/start_screens.h"

namespace devtools {
namespace {

auto TheLoginForm(const app::TornvaleApp& app) {
  return engine::Until([&app] { return app::LoginFormShown(app.Features); });
}

engine::Routine ShowExitBox(app::TornvaleApp& app) {
  co_await TheLoginForm(app);
  app.Owner().Find<login::StartScreens>()->Panel().Exit();
}

// Every box of the login screen, one after another, as pictures in a folder.
engine::Routine LoginTourRun(app::TornvaleApp& app, engine::Path folder) {
  constexpr double FirstPause = 3, Pause = 2;
  engine::MakeFolders(folder);
  co_await TheLoginForm(app);
  co_await engine::RealSeconds(FirstPause);

  auto& screens = *app.Owner().Find<login::StartScreens>();
  bool& regionsOpen = app.Owner().Find<login::ConnectionScreens>()->Regions().Shown;
  auto& files = app.Features.Get<gamefiles::GameFilesKeeper>();
  auto& errors = app.Features.Get<login::ErrorLine>();
  const auto reset = [&] {
    regionsOpen = false;
    screens.ExitBox().CloseAll();
    files.Press(gamefiles::FilesAction::Cancel);
    errors.ErrorText.clear();
  };
  const std::pair<std::string_view, std::function<void()>> cases[] = {
      {"login", [] {}},
      {"region_open", [&] { regionsOpen = true; }},
      {"exit_box", [&] { screens.Panel().Exit(); }},
      {"repair_ask", [&] { files.ShowRepairQuestion(true); }},
      {"repair_not_ours", [&] { files.ShowRepairQuestion(false); }},
      {"not_answering", [&] { errors.Show("TVM_NET_NOT_ANSWERING"); }},
  };
  for (const auto& [name, act] : cases) {
    reset();
    act();
    co_await engine::RealSeconds(Pause);
    co_await engine::EndOfFrame();
    const std::string path = folder / (std::string(name) + ".png");
    engine::WritePng(path, app.OwnEngine().Screen().Read());
    engine::Log("[Tornvale] LOGINTOUR " + path);
  }
  reset();
  engine::WriteFile(folder / "done.txt", engine::AsBytes("done"));
}

}  // namespace

void AddLoginStaging(app::TornvaleApp& app) {
  app.Switches.Add({.Name = "-fakeexitbox",
                    .Takes = app::SwitchRow::Kind::Flag,
                    .Act = [&app](auto&) { app.Start(ShowExitBox(app)); }});
  app.Switches.Add({.Name = "-logintour", .Act = [&app](const std::string& folder) {
                      app.Start(LoginTourRun(app, folder));
                    }});
}

}  // namespace devtools
