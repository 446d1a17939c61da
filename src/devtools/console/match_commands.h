#pragma once

namespace devtools {

class DevConsole;
class Stage;

// "match": the board of parties, press by press.
void AddMatchCommands(DevConsole& console, const Stage& stage);

}  // namespace devtools
