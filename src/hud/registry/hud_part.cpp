/*
 * Ties a part to its kit and skin by reference; both must outlive it.
 */
#include "hud/registry/hud_part.h"

#include "hud/hud_kit.h"

namespace hud {

HudPart::HudPart(std::string_view name, HudKit& kit) : kit_(kit), skin_(kit.Skin()), name_(name) {}

}  // namespace hud
