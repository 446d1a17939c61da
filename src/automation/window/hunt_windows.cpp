/*
 * Owns the hunt's windows with the draft they share, and ties them to the character sheet, the
 * touch buttons and the menu. The sheet's boxes write to the saved settings directly, past the
 * draft, and Tick brings the settings back to the sheet once their revision has moved.
 */
#include "automation/window/hunt_windows.h"

#include <utility>

#include "automation/hunt/auto_hunt.h"
#include "automation/hunt/hunt_rights.h"
#include "automation/hunt/hunt_settings.h"
#include "features/growth/character_sheet.h"
#include "hud/game_hud.h"
#include "hud/panels/touch/touch_buttons.h"
#include "hud/windows/server_menu/ombrelis_menu_panel.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"

namespace automation {

// The draft and the skills are declared before the windows that are handed them, so they are built
// first and destroyed last. Keep that order in the class.
HuntWindows::HuntWindows(const Services& services)
    : settings_(services.Settings),
      rights_(services.Rights),
      kit_(services.Kit),
      sheet_(services.Sheet),
      draft_(services.Settings),
      skills_(services.Skills),
      window_({.Kit = services.Kit,
               .Draft = draft_,
               .Skills = skills_,
               .Rights = services.Rights,
               .Settings = services.Settings,
               .Hunt = services.Hunt,
               .Gathering = services.Gathering,
               .Trips = services.Trips,
               .Statistics = services.Statistics,
               .Learning = services.Learning}),
      potions_(services.Kit, draft_, skills_, services.Rights) {
  services.Kit.Show(window_);
  services.Kit.Show(potions_);
  JoinSheet();
}

// ---- The boxes of the character's own windows

void HuntWindows::Refuse(HuntFeature kind) const {
  // Asked again here, because the sheet's refusal callbacks carry no reason.
  const AutoHuntBlock block = rights_.CheckAutoHuntAllowed(kind);
  rights_.ShowAutoHuntRefusal(kind, block);
  if (block == AutoHuntBlock::Premium) kit_.Open<hud::ItemMallWindow>();
}

void HuntWindows::JoinSheet() {
  hud::CharacterInfoWindow& character = sheet_.Character();
  // Each callback below holds `this`, directly or through its copy of `check`, so this object must
  // still exist whenever the sheet calls one.
  const auto check = [this](HuntFeature kind) {
    return static_cast<int>(rights_.CheckAutoHuntAllowed(kind));
  };
  character.CheckAutoStats = [check] { return check(HuntFeature::Stats); };
  character.AutoStatsRefused = [this] { Refuse(HuntFeature::Stats); };
  character.AutoStatsChanged = [this](const hud::CharacterInfoWindow::AutoStats& wish) {
    // Adopt takes the whole record, so a copy is changed in one part and the others keep their
    // saved values.
    MacroExtras extras = settings_.Extras();
    // The plan is kept as a plain number that Tick casts back, so renumbering the sheet's
    // enumerators would change what a saved plan means.
    extras.Stats = {.On = wish.On,
                    .Plan = static_cast<int>(wish.Way),
                    .Strength = wish.Strength,
                    .Intellect = wish.Intelligence};
    settings_.Adopt(std::move(extras));
  };
  hud::SkillsWindow& skills = sheet_.Skills();
  skills.CheckAutoLearn = [check] { return check(HuntFeature::SkillUp); };
  skills.AutoLearnRefused = [this] { Refuse(HuntFeature::SkillUp); };
  skills.AutoLearnChanged = [this](bool on) {
    MacroExtras extras = settings_.Extras();
    extras.SkillUp.On = on;
    // `extras` is moved away here, which is why the goals are then read from the settings.
    settings_.Adopt(std::move(extras));
    // Without a plan he would learn nothing.
    if (on && settings_.Extras().SkillUp.Goals.empty()) window_.OpenExtras("SkillUp");
  };
}

void HuntWindows::Tick() {
  // The exchange stores the new revision and yields the old one: 4 against 5 goes on, 5 against 5
  // returns.
  if (std::exchange(revision_, settings_.Revision()) == settings_.Revision()) return;
  const auto& stats = settings_.Extras().Stats;
  sheet_.Character().Auto = {
      .On = stats.On,
      .Way = static_cast<hud::CharacterInfoWindow::AutoStats::Plan>(stats.Plan),
      .Strength = stats.Strength,
      .Intelligence = stats.Intellect};
  sheet_.Skills().AutoLearn = settings_.Extras().SkillUp.On;
}

void HuntWindows::OnSession(net::GameSession& session) {
  // Lets go of the last session's subscriptions, so that only the current one is heard.
  heard_.clear();
  heard_.push_back(session.On<net::OwnChanged>([this](const net::OwnChanged& changed) {
    using enum net::OwnPart;
    // The bag counts as well, since LearnedSkills::List also offers the skills it gives.
    if (!changed.HasAny({Bag, Party, Skills})) return;
    window_.Changed();
    potions_.Changed();
  }));
}

void HuntWindows::OnHud(hud::GameHud& hud) {
  // The page is read when the button is used, not now, so the window opens on whichever page it
  // holds by then.
  const auto open = [this] { window_.OpenOnPage(window_.Page); };
  hud.TouchButtons->OpenHuntOptions = open;
  hud.ObMenu->Hunt.OpenOptions = open;
}

}  // namespace automation
