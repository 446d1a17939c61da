#pragma once

namespace devtools {

class DevConsole;
class Stage;

// "stallnet": the network of all stalls, press by press.
void AddStallNetCommands(DevConsole& console, const Stage& stage);

}  // namespace devtools
