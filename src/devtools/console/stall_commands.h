#pragma once

namespace devtools {

class DevConsole;
class OwnCommands;
class Stage;

// "stall": the own stall or somebody's, press by press.
void AddStallCommands(DevConsole& console, const Stage& stage, const OwnCommands& own);

}  // namespace devtools
