#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/phone/phone_values.h"
#include "gamefiles/jobs/file_job.h"

namespace gamefiles {

// What the player can press; `GameFilesKeeper::Press` does it.
enum class FilesAction : std::uint8_t { Download, TryAgain, Repair, Cancel };

// What the one screen of install, repair and update shows at this moment, in the player's language.
struct FilesScreen {
  enum class Look : std::uint8_t {
    Nothing,   // the screen isn't needed
    Progress,  // over the loading picture: the lines, the steps, the bar
    Question,  // a box with a title, the lines and the buttons
  };
  enum class Step : std::uint8_t { None, Download, Install };

  Look Shows = Look::Nothing;
  std::string Title;               // of a question
  std::vector<std::string> Lines;  // the first one tells most
  double Fraction = 0;             // of the bar
  Step At = Step::None;            // of the two steps, named by `StepNames`
  std::string StepNames[2];
  struct Button {
    std::string Text;
    FilesAction Action;
  };
  std::vector<Button> Buttons;
};

enum class FilesTask : std::uint8_t {
  None,
  Install,
  AskForRepair,
  CannotRepair,    // somebody else put the files there
  RepairFiles,     // one by one
  RepairArchives,  // whole
  Update,
};

// All that the screen depends on.
struct FilesMoment {
  FilesTask Task = FilesTask::None;
  JobProgress Job;
  double BytesPerSecond = 0;
  engine::NetworkKind Network = engine::NetworkKind::Local;
  bool ReplacedFiles = false;  // by the repair, so far
  bool StartingGame = false;   // the work is done and the files are being read
};

using TextLookup =
    std::function<std::string_view(std::string_view key, std::string_view otherwise)>;
FilesScreen DescribeFilesScreen(const FilesMoment& moment, const TextLookup& text);

std::string SizeText(std::int64_t bytes);  // "512 B", "1.5 KB", "12 MB", "1.25 GB"
std::string TimeLeftText(double seconds);  // "1h 05m", "2m 09s", "7s", "--"

// Of the bytes that a job has moved, looked at once a second.
class SpeedMeter {
 public:
  void Look(double now, std::int64_t bytes);
  double BytesPerSecond() const { return speed_; }

 private:
  double speed_ = 0, time_ = -1;
  std::int64_t bytes_ = 0;
};

}  // namespace gamefiles
