#pragma once

#include "sample/files/skins/painting.h"

// The pictures of the interface, a family each.
namespace sample {

Paintings WindowSkins();  // frames, grounds, title strips, fields, plates
Paintings ButtonSkins();  // buttons and the small signs beside them
Paintings FrameSkins();   // the sheet of player, pet and target frames
Paintings PlayerSkins();  // bars, warnings and the berserk gauge of the player frame
Paintings TargetSkins();  // level gems, ranks and jobs
Paintings MinimapSkins();
Paintings MenuSkins();    // what opens windows: menu icons, side tabs, pet commands
Paintings NumberSkins();  // damage digits and words, PIN keys
Paintings GroundMarks();   // rings, footprints, lens rings and what metal mirrors
Paintings StartSkins();   // login, selection and creation of characters

}  // namespace sample
