/*
 * Sets up the engine, hooks the developer and voice tools into the app's loading, and returns the
 * result of the run. A standard exception that gets this far is logged and ends the program with
 * 1.
 */
#include <exception>

#include "app/tornvale_app.h"
#include "devtools/dev_tools.h"
#include "devtools/diagnostics/error_reports.h"
#include "engine/core/engine.h"
#include "engine/log/crash_report.h"
#include "engine/log/log.h"
#include "engine/phone/phone_layer.h"
#include "voicetools/voice_tools.h"

int main(int count, char** arguments) {
  try {
    // Skips the program's own name: of "game a b" only a and b are passed on.
    engine::Engine engine({.Arguments = {arguments + 1, arguments + count}});
    app::TornvaleApp::AddLoadHooks(engine, [](app::TornvaleApp& app) {
      devtools::JoinDevTools(app);
      devtools::JoinVoiceTools(app);
    });
    // Has to follow the engine, whose phone layer knows the folder for the crash file.
    engine::WatchForCrashes(devtools::ErrorReports::CrashFile(engine.Phone().Folders()).string());
    return engine.Run();
  } catch (const std::exception&) {
    engine::LogException();
    return 1;
  }
}
