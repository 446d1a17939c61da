#include <exception>

#include "app/tornvale_app.h"
#include "devtools/dev_tools.h"
#include "engine/core/engine.h"
#include "engine/log/log.h"

int main(int count, char** arguments) {
  try {
    engine::Engine engine({.arguments = {arguments + 1, arguments + count}});
    app::TornvaleApp::AddLoadHooks(engine, devtools::JoinDevTools);
    return engine.Run();
  } catch (const std::exception&) {
    engine::LogException();
    return 1;
  }
}
