#pragma once

namespace devtools {

class DevConsole;
class Stage;

// What changes the world around him: a scene, "-fakeguildwar ask", and "back", which ends one or
// all; an order to the realm, "!war"; and "wait 2.5" between them.
void AddSceneCommands(DevConsole& console, Stage& stage);

}  // namespace devtools
