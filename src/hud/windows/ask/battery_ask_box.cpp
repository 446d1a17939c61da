/*
 * Fills the box with a sample question whose answer does nothing.
 */
#include "hud/windows/ask/battery_ask_box.h"

#include "hud/kit/skin_painter.h"

namespace hud {

void BatteryAskBox::Sample(std::string_view) {
  Ask(std::string(skin_.Text("UIIT_STT_TORNVALE_BG_BATTERY")), [](bool) {});
}

}  // namespace hud
