/*
 * Writes pictures of the screen and marker files from routines that wait over later frames while
 * the caller goes on. The public methods take their texts by value and move them into the
 * routines, so nothing of the caller's is needed during the waits. A picture is read after the end
 * of a frame, and its success or failure goes to the log.
 */
#include "devtools/capture/dev_shot.h"

#include <utility>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/graphics/display.h"
#include "engine/graphics/picture.h"
#include "engine/log/app_log.h"
#include "engine/platform/files.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"

namespace devtools {

DevShot& DevShot::DevShotInstance(engine::Engine& engine) {
  const auto there = engine.Objects().FindAll<DevShot>();
  if (!there.empty()) return *there.front();
  engine::Object& object = engine.Objects().Create("DevShot");
  object.SurviveClear(true);
  return object.Add<DevShot>();
}

void DevShot::TakeDevShot(std::string path) {
  Start(Shoot(std::move(path)));
}
void DevShot::WriteDoneMarkerAfter(std::string path, double realSeconds) {
  Start(WriteMarker(std::move(path), realSeconds));
}
void DevShot::TakeDevShots(std::string list) {
  Start(DevShotRoutine(std::move(list)));
}

void DevShot::Save(const std::string& path) {
  try {
    engine::WritePng(path, OwnEngine().Screen().Read());
    engine::LogGame("DEVSHOT " + path);
  } catch (const std::exception& error) {
    engine::LogGame("DEVSHOT " + path + ": " + error.what());
  }
}

engine::Routine DevShot::Shoot(std::string path) {
  co_await engine::EndOfFrame();
  Save(path);
}

engine::Routine DevShot::WriteMarker(std::string path, double seconds) {
  co_await engine::RealSeconds(seconds);
  try {
    engine::WriteFile(path, engine::AsBytes("done"));
  } catch (const std::exception&) {
    // Whoever waits for the marker gives up by itself.
  }
}

engine::Routine DevShot::DevShotRoutine(std::string list) {
  const double start = OwnEngine().Time().RealTime();
  for (const std::string_view entry : engine::Split(list, ';')) {
    // The last '@' parts name from time, so a name may hold one itself: "a@b@5" is "a@b" at 5
    // seconds.
    const auto at = entry.rfind('@');
    if (at == 0 || at == entry.npos) continue;
    // Entries are handled in the order of the list: in "a@5;b@2" the wait for a lasts until 5, so
    // b follows without a wait for its time.
    const auto time = engine::ParseNumber(entry.substr(at + 1));
    if (!time) continue;
    while (*time > OwnEngine().Time().RealTime() - start) co_await engine::NextFrame();
    std::string path(entry.substr(0, at));
    if (!engine::ToLower(path).ends_with(".png")) path += ".png";
    co_await engine::EndOfFrame();
    Save(path);
  }
}

}  // namespace devtools
