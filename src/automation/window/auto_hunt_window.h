#pragma once

#include <array>
#include <memory>
#include <vector>

#include "automation/window/hunt_lock.h"
#include "automation/window/hunt_page.h"
#include "hud/kit/tab_row.h"
#include "hud/registry/framed_window.h"

namespace automation {
class AutoHunt;
class HuntSettings;
class HuntStatistics;
class SkillPlan;
class TownLoop;
}  // namespace automation
namespace features {
class PetPickUp;
}

namespace hud {

// How the hunt goes on, page by page. Edits a draft, which counts once it is saved or the window
// closes; the hunt goes on meanwhile.
class AutoHuntWindow final : public FramedWindow {
 public:
  struct Services {
    HudKit& Kit;
    automation::HuntDraft& Draft;
    const automation::LearnedSkills& Skills;
    const automation::HuntRights& Rights;
    automation::HuntSettings& Settings;
    automation::AutoHunt& Hunt;
    features::PetPickUp& Gathering;
    automation::TownLoop& Trips;
    const automation::HuntStatistics& Statistics;
    const automation::SkillPlan& Learning;
  };
  explicit AutoHuntWindow(const Services& services);

  enum Tabs { Potion, Skill, Field, AutoParty, Town, Premium, Extras };
  void OpenOnPage(int page, int part = -1);   // -1: the one that was open
  void OpenExtras(std::string_view section);  // "SkillUp", in any case
  void OpenAutoPotionPage() { OpenOnPage(Potion); }
  // Turns to a row or opens a list, by its key; what no page knows does nothing.
  void SetViewState(std::string_view key, int value);

  bool Turn(std::string_view page) override;
  void Members(MemberTable& table) override;
  void OnClosed() override;
  void ForgetCharacter() override;

 protected:
  void AskRows() override;
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  struct Part {
    int Tab;
    std::string_view Name;  // beside others of its tab
    automation::HuntFeature Needs;
    std::unique_ptr<automation::HuntPage> Page;
  };
  Part* Shown();
  void DrawPart(engine::Gui& gui, engine::Rect at, Part& part);
  engine::Rect DrawParts(engine::Gui& gui, engine::Rect at);
  void DrawFooter(engine::Gui& gui, engine::Rect at);

  Services services_;
  automation::HuntLock lock_;
  std::vector<Part> parts_;
  std::array<int, 7> part_{};  // of each tab
  TabRow tabs_, partTabs_;
  std::vector<std::string_view> partNames_;
};

}  // namespace hud
