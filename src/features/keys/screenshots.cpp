/*
 * Saves the screen as a JPEG when Print goes down. OnFrame starts the routine Take, which reads
 * the picture once and then tries the folders in order until one has taken it. Each try reserves a
 * file name, writes, and waits over the following frames without blocking them.
 */
#include "features/keys/screenshots.h"

#include <fmt/format.h>
#include <stdexcept>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/graphics/display.h"
#include "engine/input/input.h"
#include "engine/log/app_log.h"
#include "engine/platform/files.h"

namespace features {

namespace fs = std::filesystem;

void Screenshots::OnFrame() {
  if (OwnEngine().Inputs().WentDown(engine::Key::Print)) Start(Take());
}

fs::path Screenshots::Reserve(const fs::path& folder, const std::tm& now) {
  constexpr int MostInOneSecond = 100;
  fs::create_directories(folder);
  for (int number = 0; number < MostInOneSecond; ++number) {
    fs::path path = folder / fmt::format("VIZ[{:04}-{:02}-{:02} {:02}-{:02}-{:02}]_{:02}.jpg",
                                         now.tm_year + 1900, now.tm_mon + 1, now.tm_mday,
                                         now.tm_hour, now.tm_min, now.tm_sec, number);
    if (fs::exists(path)) continue;
    // Creating the file at once claims the name, so another screenshot in the same second moves on
    // to the next number, up to _99.
    engine::WriteFile(path, {});
    return path;
  }
  throw std::runtime_error("too many in one second");
}

engine::Routine Screenshots::Take() {
  co_await engine::EndOfFrame();
  const engine::Picture picture = OwnEngine().Screen().Read();
  for (std::size_t i = 0; i < folders_.size(); ++i) {
    fs::path path;
    try {
      path = Reserve(folders_[i], engine::LocalTime());
      const engine::WrittenPicture written =
          writer_.Write(path, picture, engine::PictureWriter::Format::Jpeg);
      co_await engine::Until([written] { return written.Done(); });
      // Wait stands inside the try, so an error it throws counts as this folder's failure and
      // success isn't logged.
      written.Wait();
      engine::LogGame("Screenshot " + path.string());
      co_return;
    } catch (const std::exception& error) {
      const bool last = i + 1 == folders_.size();
      engine::LogGame(
          fmt::format("Screenshot {}failed: {}", last ? "" : "beside the game ", error.what()));
    }
    // The path is empty if reserving failed. With an error code a failed removal doesn't throw and
    // the next folder still gets its turn.
    std::error_code none;
    if (!path.empty()) fs::remove(path, none);  // nothing is in it
  }
}

}  // namespace features
