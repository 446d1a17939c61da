#pragma once

namespace app {
class TornvaleApp;
}

namespace devtools {

class DevConsole;
class Stage;

// "where": for scripts with a mouse of their own. The commands live as long as the app.
void AddPointerCommands(DevConsole& console, const Stage& stage, app::TornvaleApp& app);

}  // namespace devtools
