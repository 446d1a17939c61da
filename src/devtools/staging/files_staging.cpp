/*
 * Serves an install or an update from a local folder, driven by start switches. -fakeinstall opens
 * the host at once and points the files keeper at it. -fakepatch only remembers its folder; the
 * update begins at the version check or at the first tick that sees the login form, whichever
 * comes first. When the keeper reports the update, the patch server is closed.
 */
#include "devtools/staging/files_staging.h"

#include <fmt/format.h>
#include <utility>

#include "app/session/session_owner.h"
#include "app/start/connection_start.h"
#include "app/tornvale_app.h"
#include "engine/core/engine.h"
#include "engine/phone/phone_layer.h"
#include "engine/platform/numbers.h"
#include "gamefiles/keeper/game_files_keeper.h"
#include "login/connection/start_check.h"
#include "login/error_line.h"
#include "net/session/game_session.h"

namespace devtools {

void FilesStaging::Join(app::TornvaleApp& app) {
  auto& staging = app.Features.Make<FilesStaging>("files staging", app);
  app::LaunchSwitches& all = app.Switches;
  // These carry no action of their own; StartFakeInstall reads their values.
  for (const char* fault :
       {"-fakeinstallspeed", "-fakeinstalldrop", "-fakeinstallspoil", "-fakeinstalllose"})
    all.Add({.Name = fault});
  all.Add({.Name = "-fakeinstall",
           .Act = [&staging](const std::string& folder) { staging.StartFakeInstall(folder); }});
  all.Add({.Name = "-fakepatch", .Act = [&](const std::string& folder) {
             staging.patchFolder_ = folder;
             app.Features.Get<login::StartCheck>().FakeVersionCheck = [&staging] {
               staging.StartFakePatch();
             };
           }});
}

void FilesStaging::StartFakeInstall(const std::string& folder) {
  const auto number = [this](const char* name) {
    return engine::ParseWhole(app_.Switches.SwitchValue(name).value_or(""));
  };
  // Without a readable number, speed becomes 0 and the drop -1, while spoil and lose stay unset.
  host_.emplace(folder,
                gamefiles::HostFaults{.BytesPerSecond = number("-fakeinstallspeed").value_or(0),
                                      .DropAfter = number("-fakeinstalldrop").value_or(-1),
                                      .SpoilAt = number("-fakeinstallspoil"),
                                      .LoseAt = number("-fakeinstalllose")});
  auto& files = app_.Features.Get<gamefiles::GameFilesKeeper>();
  files.HostAddress = host_->Address();
  files.InstallRoot = app_.OwnEngine().Phone().Folders().Persistent / "fakeinstall";
}

void FilesStaging::Tick() {
  if (!patchFolder_.empty() && app::LoginFormShown(app_.Features)) StartFakePatch();
}

void FilesStaging::StartFakePatch() {
  // Taking the folder out makes this a single try: the other trigger and later ticks find it
  // empty, even after a failure.
  const std::string folder = std::exchange(patchFolder_, "");
  if (folder.empty()) return;
  std::string& message = app_.Features.Get<login::ErrorLine>().ErrorText;
  if (!std::filesystem::is_directory(folder)) {
    message = "-fakepatch: no folder " + folder;
    return;
  }
  auto& files = app_.Features.Get<gamefiles::GameFilesKeeper>();
  const auto& session = app_.Features.Get<app::SessionOwner>().Session();
  try {
    // One above the client's version, so that the patch counts as newer: 187 is offered 188.
    patches_.emplace(gamefiles::LocalPatch(folder, session.Settings.ClientVersion + 1));
    // Subscribed before the demand is handed over, so that the update's end cannot be missed.
    updated_ = files.Updated.Subscribe([this] { OnUpdated(); });
    files.HearDemand(patches_->Demand());
  } catch (const std::exception& error) {
    message = std::string("-fakepatch: ") + error.what();
  }
}

void FilesStaging::OnUpdated() {
  // Updates that come while no fake patch is running are ignored. The text needs the new version,
  // so the server is let go only afterwards.
  if (!patches_) return;
  app_.Features.Get<login::ErrorLine>().ErrorText =
      fmt::format("Updated to version {} (offline -fakepatch; -clearpatch undoes it).",
                  patches_->Demand().NewVersion);
  patches_.reset();
}

}  // namespace devtools
