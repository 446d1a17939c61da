#pragma once

#include "options/option_values.h"

namespace options {

// What the options window resets, cancels and applies as one.
enum class OptionPage { Video, Sound, Display, Extras };

// The extras keep their values. `characterLevel` decides about the beginner's mark.
void ResetPage(OptionValues& values, OptionPage page, int characterLevel);
void CopyPage(OptionValues& to, const OptionValues& from, OptionPage page);
void CopyMainPages(OptionValues& to, const OptionValues& from);  // video, sound, display
void CopyGraphics(OptionValues& to, const OptionValues& from);
// The rows, the frame rate and the scale; brightness, camera and language stay.
void CopyVideoArrays(OptionValues& to, const OptionValues& from);

}  // namespace options
