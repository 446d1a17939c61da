/*
 * Checks the words, buttons and bar that the player sees while game files are fetched, checked or
 * mended. A FilesMoment holds the task, the job's progress and the surroundings, and
 * DescribeFilesScreen turns it into a screen without a job having to run. The tests fill in such
 * moments by hand and compare whole lines, so a change to the English texts shows up here. The
 * last test covers the helpers that write sizes and times and measure speed.
 */
#include "gamefiles/keeper/files_screen.h"

#include <gmock/gmock.h>

#include "gamedata/file_layouts.h"
#include "gamedata/texts/app_texts.h"

namespace gamefiles {
namespace {

using enum FilesTask;
using testing::ElementsAre;
using Look = FilesScreen::Look;

constexpr std::int64_t MB = 1 << 20;

// Looks texts up in the built-in English table and falls back to the screen's own wording when the
// table has none for a key.
FilesScreen Describe(const FilesMoment& moment) {
  return DescribeFilesScreen(moment, [](std::string_view key, std::string_view otherwise) {
    const auto text = gamedata::BuiltInText(key, gamedata::TextLanguage::English);
    return text.empty() ? otherwise : text;
  });
}

std::vector<std::string> ButtonsOf(const FilesScreen& screen) {
  std::vector<std::string> texts;
  for (const auto& button : screen.Buttons) texts.push_back(button.Text);
  return texts;
}

TEST(FilesScreen, SaysHowFarEachJobIs) {
  const JobProgress fetching{.State = JobState::Fetching,
                             .Archive = "Map",
                             .BytesDone = 30 * MB,
                             .BytesTotal = 120 * MB,
                             .FilesDone = 2,
                             .FilesTotal = 7};
  // Copies the fetching job, so amounts and fraction stay at 30 of 120 MB, and only the state and
  // the countdown differ.
  auto waiting = fetching;
  waiting.State = JobState::WaitingForTry;
  waiting.SecondsToNextTry = 4;
  const JobProgress checking{
      .State = JobState::Checking, .Archive = "Media", .FilesDone = 5, .FilesTotal = 10};
  const JobProgress installing{
      .State = JobState::Installing, .Archive = "Data", .StepFraction = 0.25};
  const JobProgress done{.State = JobState::Done};
  struct Case {
    FilesMoment Moment;
    std::vector<std::string> Lines;
    double Fraction;
  };
  // The expected numbers follow from the jobs above. 30 of 120 MB is 0.25, and the missing 90 MB
  // at 2 MB/s take 45 seconds. Without a speed, both speed and time are left out of the line.
  // Checking counts files, 5 of 10, and installing takes StepFraction. An update shows the file
  // being worked on, so 2 finished files read "3 / 7".
  const Case cases[] = {
      {{.Task = Install, .Job = fetching, .BytesPerSecond = 2.0 * MB},
       {"Downloading game files  ·  Map.pk2", "30 MB / 120 MB  ·  2.0 MB/s  ·  ~45s left",
        "Resumes where it stopped if the connection drops."},
       0.25},
      {{.Task = Install, .Job = waiting},
       {"Downloading game files  ·  Map.pk2", "30 MB / 120 MB",
        "It continues by itself when the connection is back.  (4s)"},
       0.25},
      {{.Task = Install, .Job = installing}, {"Installing game files  ·  Data.pk2"}, 0.25},
      {{.Task = Install, .Job = done, .StartingGame = true},
       {"Install complete", "Starting the game…"},
       1},
      {{.Task = RepairFiles, .Job = checking},
       {"Checking game files…", "Checked 5 / 10 files  ·  Media.pk2"},
       0.5},
      {{.Task = RepairFiles, .Job = done}, {"All game files are fine."}, 1},
      {{.Task = RepairArchives, .Job = done, .ReplacedFiles = true}, {"Repair complete"}, 1},
      {{.Task = Update, .Job = fetching},
       {"Updating game files   3 / 7", "30 MB / 120 MB",
        "Resumes where it stopped if the connection drops."},
       0.25},
  };
  for (const auto& [moment, lines, fraction] : cases) {
    const auto screen = Describe(moment);
    EXPECT_EQ(screen.Shows, Look::Progress);
    EXPECT_EQ(screen.Lines, lines);
    EXPECT_DOUBLE_EQ(screen.Fraction, fraction);
  }
  // A moment without a task or job shows no screen.
  EXPECT_EQ(Describe({}).Shows, Look::Nothing);
}

TEST(FilesScreen, AsksThePlayer) {
  // The question names what is still missing, 110 - 10 = 100 MB, and not the whole download. The
  // 2048 MB of free space appear as 2.00 GB.
  FilesMoment moment{.Task = Install,
                     .Job = {.State = JobState::WaitingForGo,
                             .BytesDone = 10 * MB,
                             .BytesTotal = 110 * MB,
                             .BytesNeeded = 300 * MB,
                             .FreeBytes = 2048 * MB}};
  auto screen = Describe(moment);
  EXPECT_THAT(ButtonsOf(screen), ElementsAre("Download"));
  EXPECT_THAT(screen.Lines, ElementsAre("Game files need to be downloaded: 100 MB.",
                                        "Free space needed: 300 MB (free now: 2.00 GB)", "",
                                        "Wi-Fi recommended"));
  moment.Network = engine::NetworkKind::Mobile;
  EXPECT_EQ(Describe(moment).Lines.back(), "Mobile data may be used if not connected to Wi-Fi.");

  // The job needs 100 MB, yet the text asks for 300 MB, so this screen adds 200 MB to the job's
  // figure. The question above shows BytesNeeded as it is.
  moment.Job = {.State = JobState::NoSpace, .BytesNeeded = 100 * MB, .FreeBytes = 10 * MB};
  screen = Describe(moment);
  EXPECT_EQ(screen.Lines.back(), "At least 300 MB of available space is needed.");
  EXPECT_THAT(ButtonsOf(screen), ElementsAre("Try again", "Cancel"));

  moment.Job = {
      .State = JobState::Failed, .Error = "the host answered 503", .HostUnreachable = true};
  screen = Describe(moment);
  EXPECT_THAT(screen.Lines, ElementsAre("Downloading has not finished. Please try again.",
                                        "What was downloaded is kept: it continues from there.",
                                        "the host answered 503", "",
                                        "Could not reach the game's download server.",
                                        "Please check the internet connection and try again."));
  // Without a network the screen names that as the reason, in the same line that otherwise says
  // the server could not be reached.
  moment.Network = engine::NetworkKind::None;
  EXPECT_EQ(Describe(moment).Lines[4], "No internet connection.");

  EXPECT_THAT(ButtonsOf(Describe({.Task = AskForRepair})), ElementsAre("Repair", "Cancel"));
  EXPECT_THAT(ButtonsOf(Describe({.Task = CannotRepair})), ElementsAre("Cancel"));
}

TEST(FilesScreen, WritesSizesTimesAndSpeeds) {
  EXPECT_EQ(SizeText(1023), "1023 B");
  EXPECT_EQ(SizeText(1536), "1.5 KB");
  EXPECT_EQ(SizeText(10 * 1024), "10 KB");
  // One byte less than a megabyte would round to 1024 KB, so it moves up to the next unit. Below
  // 10 a size has one decimal, from 10 KB on none, and gigabytes have two.
  EXPECT_EQ(SizeText(MB - 1), "1.0 MB");
  EXPECT_EQ(SizeText(1280 * MB), "1.25 GB");
  // Seconds are rounded up, so 6.2 becomes 7. Then 129 is 2 * 60 + 9, and 3900 is 65 minutes. A
  // time too long to mean anything becomes dashes.
  EXPECT_EQ(TimeLeftText(6.2), "7s");
  EXPECT_EQ(TimeLeftText(129), "2m 09s");
  EXPECT_EQ(TimeLeftText(3900), "1h 05m");
  EXPECT_EQ(TimeLeftText(1e300), "--");

  SpeedMeter meter;
  // The first look sets the starting point: 1000 bytes at second 10. The look half a second later
  // is ignored together with its 9000 bytes, so second 11 gives (2000 - 1000) / 1 = 1000.
  meter.Look(10, 1000);
  meter.Look(10.5, 9000);  // too soon
  meter.Look(11, 2000);
  EXPECT_DOUBLE_EQ(meter.BytesPerSecond(), 1000);
  // This second brought 2000 bytes. The new value counts for 0.3 and the old one for 0.7, which
  // gives 1300 and keeps the display from jumping.
  meter.Look(12, 4000);
  EXPECT_DOUBLE_EQ(meter.BytesPerSecond(), 0.3 * 2000 + 0.7 * 1000);
  // A smaller count than before can't be a speed, so the meter starts over at 0.
  meter.Look(13, 0);  // the next archive
  EXPECT_DOUBLE_EQ(meter.BytesPerSecond(), 0);
}

}  // namespace
}  // namespace gamefiles
