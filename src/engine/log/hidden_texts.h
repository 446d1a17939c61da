#pragma once

#include <string>
#include <string_view>

#include "engine/core/event.h"

namespace engine {

// For as long as the returned object lives, no logged error and no report holds this text:
// passwords, PINs, tokens and what names the device. Texts under 3 letters hide nothing. Any
// thread.
[[nodiscard]] Subscription HideText(std::string text);

// The same with "***" for every hidden text, for whatever is called a password, PIN or token in it,
// and for device ids.
std::string MaskSecrets(std::string_view text);

}  // namespace engine
