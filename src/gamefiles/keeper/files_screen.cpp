#include "gamefiles/keeper/files_screen.h"

#include <cmath>
#include <fmt/format.h>

#include "engine/platform/text_format.h"
#include "gamefiles/install/game_files_installer.h"
#include "gamefiles/lists/archive_names.h"

namespace gamefiles {
namespace {

using Look = FilesScreen::Look;
using Step = FilesScreen::Step;

constexpr const char* Dot = "  ·  ";

class Describer {
 public:
  Describer(const FilesMoment& moment, const TextLookup& text) : moment_(moment), text_(text) {}

  FilesScreen Describe() {
    switch (moment_.Task) {
      case FilesTask::None:
        return {};
      case FilesTask::AskForRepair:
        Ask({"TVM_REPAIR_ASK", "", "TVM_REPAIR_EVERY", "TVM_REPAIR_PATCH", "TVM_REPAIR_TIME"},
            "TVM_LOGIN_REPAIR", FilesAction::Repair);
        screen_.Title = Text("TVM_LOGIN_REPAIR");
        return screen_;
      case FilesTask::CannotRepair:
        screen_ = {Look::Question, Text("TVM_LOGIN_REPAIR"), {Text("TVM_REPAIR_NOT_OURS")}};
        AddCancel();
        return screen_;
      default:
        return DescribeJob();
    }
  }

 private:
  std::string Text(std::string_view key) const { return std::string(text_(key, key)); }
  std::string Fill(std::string_view key, std::initializer_list<std::string> values) const {
    return engine::FillText(text_(key, key), values);
  }
  bool IsRepair() const {
    return moment_.Task == FilesTask::RepairFiles || moment_.Task == FilesTask::RepairArchives;
  }
  bool IsUpdate() const { return moment_.Task == FilesTask::Update; }

  void AddCancel() {
    screen_.Buttons.push_back(
        {std::string(text_("UIO_COMMON_CTL_CANCEL", "Cancel")), FilesAction::Cancel});
  }
  void Ask(std::initializer_list<std::string_view> keys, std::string_view button,
           FilesAction action) {
    screen_.Shows = Look::Question;
    screen_.Title = "Tornvale";
    for (std::string_view key : keys) screen_.Lines.push_back(key.empty() ? "" : Text(key));
    screen_.Buttons = {{Text(button), action}};
    AddCancel();
  }

  FilesScreen DescribeJob() {
    const JobProgress& job = moment_.Job;
    screen_.Shows = Look::Progress;
    screen_.StepNames[0] = Text("TVM_INST_STEP_DOWNLOAD");
    screen_.StepNames[1] = Text("TVM_INST_STEP_INSTALL");
    switch (job.State) {
      case JobState::Checking:
        Check();
        break;
      case JobState::WaitingForGo:
        AskForDownload();
        break;
      case JobState::Connecting:
        screen_.Lines = {IsUpdate() ? "Updating game files" : Text("TVM_INST_DOWNLOADING")};
        break;
      case JobState::Fetching:
      case JobState::WaitingForTry:
        Fetch();
        break;
      case JobState::Installing:
        screen_.At = Step::Install;
        screen_.Fraction = job.StepFraction;
        screen_.Lines = {
            WithArchive(Text(IsRepair() ? "TVM_REPAIR_REPAIRING" : "TVM_INST_INSTALLING"))};
        break;
      case JobState::Done:
        screen_.At = Step::Install;
        screen_.Fraction = 1;
        screen_.Lines = {DoneText()};
        if (moment_.StartingGame) screen_.Lines.push_back(Text("TVM_REPAIR_STARTING"));
        break;
      case JobState::NoSpace:
        Ask({"TVM_INST_NO_SPACE"}, "TVM_PATCH_TRY_AGAIN", FilesAction::TryAgain);
        screen_.Lines.push_back(
            Fill("TVM_INST_AT_LEAST", {SizeText(job.BytesNeeded + SpareDiskSpace)}));
        break;
      case JobState::Failed:
      case JobState::Cancelled:
        Fail();
        break;
    }
    return screen_;
  }

  std::string WithArchive(const std::string& text) const {
    const std::string& archive = moment_.Job.Archive;
    return archive.empty() ? text : text + Dot + ArchiveFileName(archive);
  }

  void Check() {
    const JobProgress& job = moment_.Job;
    screen_.Lines = {Text("TVM_INST_CHECKING")};
    screen_.Fraction = job.StepFraction;
    if (!IsRepair()) return;
    screen_.Lines.push_back(WithArchive(Fill(
        "TVM_REPAIR_CHECKED", {std::to_string(job.FilesDone), std::to_string(job.FilesTotal)})));
    if (job.FilesTotal > 0) screen_.Fraction = (job.FilesDone + job.StepFraction) / job.FilesTotal;
  }

  void AskForDownload() {
    const JobProgress& job = moment_.Job;
    Ask({}, "TVM_INST_DOWNLOAD", FilesAction::Download);
    screen_.Buttons.pop_back();  // without the files there's nothing else to do
    const std::string needed = SizeText(job.BytesNeeded);
    screen_.Lines = {
        Fill("TVM_INST_NEED", {SizeText(job.BytesTotal - job.BytesDone)}),
        job.FreeBytes < 0 ? Fill("TVM_INST_AT_LEAST", {needed})
                          : Fill("TVM_INST_SPACE", {needed, SizeText(job.FreeBytes)}),
        "",
        Text("TVM_INST_WIFI"),
    };
    if (moment_.Network == engine::NetworkKind::Mobile)
      screen_.Lines.push_back(Text("TVM_INST_MOBILE_DATA"));
  }

  void Fetch() {
    const JobProgress& job = moment_.Job;
    screen_.At = Step::Download;
    if (job.BytesTotal > 0)
      screen_.Fraction = static_cast<double>(job.BytesDone) / static_cast<double>(job.BytesTotal);
    const std::string files =
        fmt::format("{} / {}", std::min(job.FilesDone + 1, job.FilesTotal), job.FilesTotal);
    if (IsUpdate())
      screen_.Lines = {"Updating game files   " + files};
    else
      screen_.Lines = {
          WithArchive(Text(IsRepair() ? "TVM_REPAIR_REPAIRING" : "TVM_INST_DOWNLOADING"))};
    std::string amount = SizeText(job.BytesDone) + " / " + SizeText(job.BytesTotal);
    if (moment_.Task == FilesTask::RepairFiles) amount += Dot + files;
    if (moment_.BytesPerSecond > 1) {
      const auto left = static_cast<double>(job.BytesTotal - job.BytesDone);
      amount += Dot + SizeText(static_cast<std::int64_t>(moment_.BytesPerSecond)) + "/s" + Dot +
                Fill("TVM_INST_LEFT", {TimeLeftText(left / moment_.BytesPerSecond)});
    }
    screen_.Lines.push_back(amount);
    if (job.State == JobState::Fetching)
      screen_.Lines.push_back(Text("TVM_INST_RESUMES"));
    else
      screen_.Lines.push_back(
          Text("TVM_INST_AUTO") +
          (job.SecondsToNextTry > 0 ? fmt::format("  ({}s)", job.SecondsToNextTry) : ""));
  }

  std::string DoneText() const {
    if (IsUpdate()) return "Update complete";
    if (!IsRepair()) return Text("TVM_INST_DONE");
    return Text(moment_.ReplacedFiles ? "TVM_REPAIR_DONE" : "TVM_REPAIR_FINE");
  }

  void Fail() {
    const bool offline = moment_.Network == engine::NetworkKind::None;
    if (IsUpdate())
      Ask({"TVM_PATCH_NOT_FINISHED"}, "TVM_PATCH_TRY_AGAIN", FilesAction::TryAgain);
    else if (IsRepair())
      Ask({"TVM_REPAIR_NOT_FINISHED"}, "TVM_PATCH_TRY_AGAIN", FilesAction::TryAgain);
    else
      Ask({"TVM_INST_NOT_FINISHED", "TVM_INST_KEPT"}, "TVM_PATCH_TRY_AGAIN", FilesAction::TryAgain);
    if (!moment_.Job.Error.empty()) screen_.Lines.push_back(moment_.Job.Error);
    if (!offline && !moment_.Job.HostUnreachable) return;
    screen_.Lines.push_back("");
    screen_.Lines.push_back(Text(offline ? "TVM_INST_NO_INTERNET" : "TVM_INST_NO_HOST"));
    screen_.Lines.push_back(Text(offline ? "TVM_INST_AUTO" : "TVM_INST_CHECK_NET"));
  }

  const FilesMoment& moment_;
  const TextLookup& text_;
  FilesScreen screen_;
};

}  // namespace

FilesScreen DescribeFilesScreen(const FilesMoment& moment, const TextLookup& text) {
  return Describer(moment, text).Describe();
}

std::string SizeText(std::int64_t bytes) {
  if (bytes < 1024) return fmt::format("{} B", bytes);
  const auto in = [&](int power) { return static_cast<double>(bytes) / std::pow(1024, power); };
  for (const auto& [power, unit] : {std::pair(1, "KB"), std::pair(2, "MB")}) {
    // What rounds to 1024 is one of the next unit.
    if (in(power) < 9.95) return fmt::format("{:.1f} {}", in(power), unit);
    if (in(power) < 1023.5) return fmt::format("{:.0f} {}", in(power), unit);
  }
  return fmt::format("{:.2f} GB", in(3));
}

std::string TimeLeftText(double seconds) {
  constexpr double Unknown = 100 * 3600;
  if (!(seconds >= 0 && seconds < Unknown)) return "--";
  const int whole = static_cast<int>(std::ceil(seconds));
  if (whole >= 3600) return fmt::format("{}h {:02}m", whole / 3600, whole / 60 % 60);
  if (whole >= 60) return fmt::format("{}m {:02}s", whole / 60, whole % 60);
  return fmt::format("{}s", whole);
}

void SpeedMeter::Look(double now, std::int64_t bytes) {
  constexpr double NewPart = 0.3;
  if (time_ >= 0 && now - time_ < 1) return;
  if (bytes < bytes_) {
    speed_ = 0;
  } else if (time_ >= 0) {
    const double current = static_cast<double>(bytes - bytes_) / (now - time_);
    speed_ = speed_ > 0 ? NewPart * current + (1 - NewPart) * speed_ : current;
  }
  time_ = now;
  bytes_ = bytes;
}

}  // namespace gamefiles
