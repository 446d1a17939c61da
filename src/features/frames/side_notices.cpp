/*
 * Gives a HUD its own panel of notices, whose callbacks play sounds and open windows on that same
 * HUD.
 */
#include "features/frames/side_notices.h"

#include "hud/game_hud.h"
#include "hud/panels/notices/side_notices.h"

namespace features {

void SideNotices::OnHud(hud::GameHud& hud) {
  auto notices = std::make_shared<hud::SideNotices>(hud.Skin(), hud, hud.Layout);
  notices->NewGuardian = [&hud] { hud.PlaySound("SND_QUEST"); };
  // Without such a window the callback stays unset.
  if (hud.Windows.Find("Guardian"))
    notices->OpenGuardian = [&hud] { hud.OpenWindowByName("Guardian"); };
  if (hud.Windows.Find("Schedules"))
    notices->ToggleSchedules = [&hud] { hud.OpenWindowByName("Schedules"); };
  hud.SideNotices = std::move(notices);
}

}  // namespace features
