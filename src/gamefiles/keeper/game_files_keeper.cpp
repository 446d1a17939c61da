#include "gamefiles/keeper/game_files_keeper.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

#include "engine/log/app_log.h"
#include "engine/log/log.h"
#include "engine/phone/phone_layer.h"
#include "gamedata/store/game_data_context.h"
#include "gamefiles/install/game_files_installer.h"
#include "gamefiles/repair/game_files_repairer.h"
#include "gamefiles/repair/repair_layer.h"
#include "gamefiles/update/patch_folder.h"
#include "gamefiles/update/update_downloader.h"
#include "net/session/game_session.h"

namespace gamefiles {
namespace {

using engine::AppendLogLine;
using engine::Path;

// The result stays to be read for so long.
constexpr double ShowInstalled = 1, ShowRepaired = 2;

JobSettings LoggedSettings() {
  return {.Log = [](const std::string& line) { engine::PostWorkerLine(line); }};
}

}  // namespace

GameFilesKeeper::GameFilesKeeper(Surroundings surroundings) : around_(std::move(surroundings)) {}
GameFilesKeeper::~GameFilesKeeper() = default;

bool GameFilesKeeper::StartGameFilesInstall() {
  const Path persistent = around_.Phone.Folders().Persistent;
  root_ = InstallRoot.empty() ? persistent : Path(InstallRoot);
  if (!InstallRoot.empty()) around_.UseFolder(root_);
  const Path found = InstallRoot.empty() ? around_.Places().GameFolder()
                                         : (exists(root_ / "Media.pk2") ? root_ : Path());
  if (HostAddress.empty() || (!found.empty() && !GameFilesInstaller::IsPending(root_)))
    return false;
  engine::MakeFolders(root_);
  AppendLogLine(fmt::format("Game files are not installed in {}: first install from {}",
                            root_.string(), HostAddress));
  StartInstall(root_, false, {});
  return true;
}

void GameFilesKeeper::ClearPatchFolder() try {
  const Path folder = around_.Places().Patch;
  PatchFolder(folder, around_.Keys).Clear();
  engine::LogGame("-clearpatch: " + folder.string() + " removed");
} catch (const std::exception& error) {
  engine::LogGameWarning(std::string("-clearpatch: ") + error.what());
}

void GameFilesKeeper::OnSession(net::GameSession& session) {
  session_ = &session;
  demands_ = session.On<net::PatchInfo>([this](const auto& demand) { HearDemand(demand); });
  logins_ = session.On<net::SessionRestarted>([this](const auto&) { calledOff_ = false; });
}

void GameFilesKeeper::Forget() {
  doneAt_.reset();
  speed_ = {};
  wasOffline_ = false;
}

void GameFilesKeeper::StartInstall(const Path& root, bool repair, std::set<std::string> archives) {
  task_ = repair ? FilesTask::RepairArchives : FilesTask::Install;
  Forget();
  job_ = std::make_unique<GameFilesInstaller>(
      GameFilesInstaller::Order{.Root = root,
                                .Address = HostAddress,
                                .RepairRoot = around_.Places().Repair,
                                .Repair = repair,
                                .Archives = std::move(archives)},
      LoggedSettings());
  job_->Start();
}

bool GameFilesKeeper::MayRepair() const {
  const Path root = around_.Places().GameFolder();
  std::error_code ignored;
  return !HostAddress.empty() && !root.empty() &&
         (equivalent(root, around_.Phone.Folders().Persistent, ignored) ||
          exists(root / "gamefiles.txt"));
}

void GameFilesKeeper::AskForRepair() {
  if (task_ != FilesTask::None) return;
  root_ = around_.Places().GameFolder();
  const bool ours = MayRepair();
  ShowRepairQuestion(ours);
  AppendLogLine(fmt::format("repair screen: asked ({}{})",
                            root_.empty() ? "no folder" : root_.string(),
                            ours ? "" : ", not installed by the game"));
}

void GameFilesKeeper::ShowRepairQuestion(bool ours) {
  if (task_ == FilesTask::None) task_ = ours ? FilesTask::AskForRepair : FilesTask::CannotRepair;
}

void GameFilesKeeper::StartRepair() {
  task_ = FilesTask::None;
  if (around_.Store.State() == gamedata::StoreState::Loading || around_.Store.IsReloading())
    return AppendLogLine("repair screen: the game files are still being read, not now");
  AppendLogLine("repair screen: the player said yes, root " + root_.string());
  if (session_) session_->Close();
  const auto places = around_.Places();
  installedVersion_.reset();  // the server may ask for it again
  try {
    PatchFolder(places.Patch, around_.Keys).Clear();
  } catch (const std::exception& error) {
    AppendLogLine(fmt::format("repair screen: the patch folder stays ({})", error.what()));
  }
  task_ = FilesTask::RepairFiles;
  Forget();
  replacedFiles_ = false;
  job_ = std::make_unique<GameFilesRepairer>(InstalledFiles{root_, places.Repair, around_.Keys},
                                             HostAddress, LoggedSettings());
  job_->Start();
}

void GameFilesKeeper::HearDemand(const net::PatchInfo& demand) {
  if (task_ == FilesTask::Update) return;
  if (demand.NewVersion == installedVersion_)
    return session_->ShowError(
        {fmt::format("The update to version {} was installed but the server still asks for it. "
                     "Please restart the game.",
                     demand.NewVersion),
         {}});
  if (task_ == FilesTask::None) StartUpdate(demand);
}

void GameFilesKeeper::StartUpdate(const net::PatchInfo& demand) {
  const Path folder = around_.Places().Patch;
  task_ = FilesTask::Update;
  Forget();
  job_ = std::make_unique<UpdateDownloader>(PatchFolder(folder, around_.Keys), demand,
                                            session_->GatewayHost(), LoggedSettings());
  AppendLogLine(fmt::format("Update to version {}: {} files from {}:{} into {}", demand.NewVersion,
                            demand.Files.size(), demand.Host, demand.Port, folder.string()));
  job_->Start();
}

void GameFilesKeeper::Tick(double now) {
  now_ = now;
  if (reading_ && !around_.Store.IsReloading() &&
      around_.Store.State() != gamedata::StoreState::Loading)
    return End();
  if (!job_ || reading_) return;
  const JobProgress progress = job_->Progress();
  if (progress.State == JobState::Fetching) speed_.Look(now, progress.BytesDone);
  if (progress.State == JobState::Failed) return FollowNetwork();
  if (progress.State != JobState::Done) return;
  if (!doneAt_) doneAt_ = now;
  switch (task_) {
    case FilesTask::RepairFiles:
      return FinishRepairOfFiles();
    case FilesTask::RepairArchives:
      replacedFiles_ |= static_cast<GameFilesInstaller&>(*job_).ReplacedFiles();
      break;
    case FilesTask::Update:
      installedVersion_ = static_cast<UpdateDownloader&>(*job_).TargetVersion();
      return ReadFilesAgain();
    default:
      break;
  }
  if (now < *doneAt_ + (task_ == FilesTask::Install ? ShowInstalled : ShowRepaired)) return;
  around_.UseFolder(root_);
  ReadFilesAgain();
}

void GameFilesKeeper::FinishRepairOfFiles() {
  const auto found = static_cast<GameFilesRepairer&>(*job_).Found();
  replacedFiles_ = found.FilesFetched > 0;
  if (found.WholeArchives.empty()) {
    if (now_ >= *doneAt_ + ShowRepaired) ReadFilesAgain();
    return;
  }
  // Archives are replaced under nobody's hands.
  if (!around_.Store.Unload()) return;
  AppendLogLine(
      found.HasManifest
          ? fmt::format("repair screen: {} files repaired, {} PK2s need the whole download",
                        found.FilesFetched, found.WholeArchives.size())
          : "repair screen: no per-file manifest on the host, falling back to the "
            "whole-PK2 repair");
  StartInstall(root_, true, found.WholeArchives);
}

void GameFilesKeeper::FollowNetwork() {
  const bool offline = around_.Phone.Network() == engine::NetworkKind::None;
  if (!std::exchange(wasOffline_, offline) || offline) return;
  AppendLogLine("install: the phone has a network again: trying again by itself");
  Press(FilesAction::TryAgain);
}

void GameFilesKeeper::ReadFilesAgain() {
  if (around_.Store.IsReloading()) return;  // other texts: the next frame tries again
  reading_ = true;
  if (task_ == FilesTask::Update)
    AppendLogLine(fmt::format("Update complete: version {}", *installedVersion_));
  around_.Store.ReloadAfterPatch(around_.Store.Language());
}

void GameFilesKeeper::End() {
  reading_ = false;
  const auto task = std::exchange(task_, FilesTask::None);
  job_.reset();
  engine::LogGame(fmt::format(
      "game files read again (generation {}): the tables built from the old ones are built anew",
      around_.Store.Generation()));
  if (task == FilesTask::Update) Updated.Raise();
  if (task == FilesTask::RepairFiles || task == FilesTask::RepairArchives) Repaired.Raise();
}

void GameFilesKeeper::Press(FilesAction action) {
  switch (action) {
    case FilesAction::Repair:
      if (task_ == FilesTask::AskForRepair) StartRepair();
      return;
    case FilesAction::Download:
      if (task_ == FilesTask::Install) static_cast<GameFilesInstaller&>(*job_).Continue();
      return;
    case FilesAction::TryAgain:
      if (job_) job_->Start();
      return;
    case FilesAction::Cancel:
      break;
  }
  const auto task = std::exchange(task_, FilesTask::None);
  switch (task) {
    case FilesTask::AskForRepair:
      return AppendLogLine("repair screen: cancelled before it began");
    case FilesTask::RepairFiles:
    case FilesTask::RepairArchives:
      AppendLogLine("repair screen: cancelled");
      break;
    case FilesTask::Update:
      job_.reset();
      calledOff_ = true;
      return session_->ShowError({"@TVM_PATCH_CANCELLED|The update has not finished.", {}});
    case FilesTask::Install:
      break;
    default:
      return;
  }
  job_.reset();
  // What has come of an install is no game yet: the player's next try goes on with it.
  if (task == FilesTask::Install && GameFilesInstaller::IsPending(root_) && around_.Store.Unload())
    return;
  around_.Store.ReloadAfterPatch(around_.Store.Language());
  if (task != FilesTask::Install) Repaired.Raise();
}

FilesMoment GameFilesKeeper::Moment() const {
  FilesMoment moment{.Task = task_,
                     .BytesPerSecond = speed_.BytesPerSecond(),
                     .Network = around_.Phone.Network(),
                     .ReplacedFiles = replacedFiles_,
                     .StartingGame = reading_ || doneAt_.has_value()};
  if (job_) moment.Job = job_->Progress();
  return moment;
}

FilesScreen GameFilesKeeper::Screen() const {
  return DescribeFilesScreen(Moment(), [this](std::string_view key, std::string_view otherwise) {
    return around_.Store.LookUpTextOr(key, otherwise);
  });
}

void CheckLayers(const gamedata::GamePlaces& places, const Path& gameFolder,
                 std::optional<std::uint32_t> archivesVersion, const gamedata::FormatKeys& keys) {
  for (const auto& archive : RemoveStaleRepairLayers(places.Repair, gameFolder))
    engine::LogGame("repair layer removed for " + archive + ": made for another archive");
  PatchFolder patch(places.Patch, keys);
  if (patch.FinishCommit()) engine::LogGame("patch: finished the install the app was closed in");
  const auto version = patch.LayersVersion();
  if (!version) return;
  const std::string archives = archivesVersion ? std::to_string(*archivesVersion) : "none";
  if (archivesVersion && patch.RemoveIfStale(*archivesVersion))
    engine::LogGame(fmt::format("patch: layers at version {} removed, Media.pk2 is already {}",
                                *version, archives));
  else
    engine::LogGame(fmt::format("patch: layers at version {} over PK2s at {}", *version, archives));
}

}  // namespace gamefiles
