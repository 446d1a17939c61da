#pragma once

#include <string_view>
#include <vector>

#include "devtools/staging/stage.h"
#include "hud/keys/key_bindings.h"

namespace devtools {

// Pressed so many seconds after the script's begin, and held until `To`.
struct ScriptedKey {
  hud::KeyStroke Key;
  double From = 0, To = 0;
};

// "Ctrl+a@1;w@2-4;F9@5;0x111@6": entries that can't be read are left out.
std::vector<ScriptedKey> ParseKeyScript(std::string_view text);

void AddKeyStaging(Stage& stage);

}  // namespace devtools
