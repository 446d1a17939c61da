/*
 * Shows how long Premium still runs and which automatic features are allowed, and lets the
 * settings of another character replace the own ones. The rights are read anew in Draw, while the
 * other characters are fetched in AskRows. Picking one merely opens a question; the copying waits
 * for a yes.
 */
#include "automation/window/rights_page.h"

#include "automation/hunt/hunt_rights.h"
#include "automation/hunt/hunt_settings.h"
#include "gamedata/texts/format_game_text.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"

namespace automation {

using engine::Rect;

void RightsPage::AskRows() {
  others_ = settings_.Others();
  // Both lists keep the same order, so a place in the drop-down is also a place in others_.
  names_.Set(others_);
}

void RightsPage::AskCopy(const std::string& name) {
  parts_.Kit.Questions.AskYesNo(
      gamedata::FormatGameText(parts_.Kit.Skin().Text("TVM_HUNT_COPY"), {name}), {}, [this, name] {
        // The name was captured by value, as others_ may be refilled before the answer. The draft
        // goes after the copy and before Copied, which must be set: calling an empty std::function
        // throws.
        settings_.CopyHuntSettings(name);
        parts_.Draft.Drop();
        Copied();
      });
}

void RightsPage::Draw(engine::Gui& gui, Rect at) {
  constexpr float High = 25, Gap = 28;
  // Rounded up, so with seven features the left column gets four lines and the right one three.
  constexpr int Lines = (HuntFeatures + 1) / 2;
  const double seconds = rights_.PremiumSeconds();
  hud::DrawPair(gui, {at.x, at.y, at.width, 32}, Word("Premium"),
                seconds > 0 ? std::string_view(hud::CountdownText(seconds)) : Word("None"),
                seconds > 0 ? hud::ink::Saffron : hud::ink::Second);
  const float wide = (at.width - Gap) / 2;
  for (int i = 0; i < HuntFeatures; ++i) {
    // The features count from 1. A block other than the two tested below is shown as "Allowed", so
    // a new kind needs its own word here.
    const auto kind = static_cast<HuntFeature>(i + 1);
    const AutoHuntBlock block = rights_.CheckAutoHuntAllowed(kind);
    const bool off = block == AutoHuntBlock::SwitchedOff, premium = block == AutoHuntBlock::Premium;
    hud::DrawPair(gui,
                  {at.x + static_cast<float>(i / Lines) * (wide + Gap),
                   at.y + 36 + High * static_cast<float>(i % Lines), wide, High},
                  Word(AutomationName(kind)),
                  Word(off       ? "Not on this server"
                       : premium ? "Needs Premium"
                                 : "Allowed"),
                  off       ? hud::ink::Disabled
                  : premium ? hud::ink::Bad
                            : hud::ink::Good);
  }
  // Reset at each drawing, because a pick is an order to copy and not a setting that stays
  // visible.
  int chosen = -1;
  const auto possible = gui.Enabled(!others_.empty());
  if (parts_.Form.DropDown(gui, "copy",
                           {at.x, at.Bottom() - hud::FormRowHeight, wide, hud::FormRowHeight},
                           Word("Copy from"), names_.Words(), chosen))
    AskCopy(others_[static_cast<std::size_t>(chosen)]);
}

}  // namespace automation
