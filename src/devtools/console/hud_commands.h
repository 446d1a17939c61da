#pragma once

namespace app {
class TornvaleApp;
}

namespace devtools {

class DevConsole;
class StateCommands;

// "open" with a window's name or a path to one of its members; and the windows that "close" knows.
void AddHudCommands(DevConsole& console, StateCommands& state, app::TornvaleApp& app);

}  // namespace devtools
