#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/core/callback.h"
#include "hud/kit/info_lines.h"
#include "hud/kit/item_drag.h"
#include "hud/kit/tab_row.h"
#include "hud/registry/framed_window.h"
#include "hud/windows/skills/skill_catalog.h"

namespace gamedata {
struct MasteryRow;
}
namespace net {
struct MasteryLevel;
struct OwnCharacterState;
}  // namespace net

namespace hud {

class TooltipWindow;

// What the character has mastered, and the skills that come with it; `Page` is the mastery shown.
class SkillsWindow final : public FramedWindow {
 public:
  using Skill = gamedata::SkillRow;

  explicit SkillsWindow(HudKit& kit) : FramedWindow("Skills", kit), catalog_(skin_.Data()) {}

  engine::Callback<void(const Skill&)> UseSkill{*this, "UseSkill"},
      ShowNextLevel{*this, "ShowNextLevel"};
  engine::Callback<void(std::uint32_t mastery)> ShowMastery{*this, "ShowMastery"};
  engine::Callback<void()> HideLevels{*this, "HideLevels"};  // that these have shown
  engine::Callback<std::vector<InfoLine>(const Skill&)> SkillLines{*this, "SkillLines"};
  engine::Callback<float()> WaitSeconds{*this,
                                        "WaitSeconds"};  // until the next level may be learned
  engine::Callback<int()> CheckAutoLearn{*this,
                                         "CheckAutoLearn"};  // above 0: why it can't be switched on
  engine::Callback<void()> AutoLearnRefused{*this, "AutoLearnRefused"};
  engine::Callback<void(bool)> AutoLearnChanged{*this, "AutoLearnChanged"};
  // While a potion takes skills back: the line that says so, and taps mean that.
  engine::Callback<std::string_view()> WithdrawalLine{*this, "WithdrawalLine"};
  engine::Callback<void(const Skill&)> WithdrawSkill{*this, "WithdrawSkill"};
  engine::Callback<void(std::uint32_t mastery)> WithdrawMastery{*this, "WithdrawMastery"};

  bool AutoLearn = false;

  // Its tip in the middle of the window, as a held finger opens it.
  void ShowTipOf(const Skill& skill);
  bool Turn(std::string_view page) override;
  void Members(MemberTable& table) override;
  void OnOpened() override;
  void OnClosed() override;
  void ForgetCharacter() override;

 protected:
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  int TabOfWeapon() const;  // the mastery of what he fights with
  const gamedata::MasteryRow* DrawTabs(engine::Gui& gui, const net::OwnCharacterState& own);
  void DrawMastery(engine::Gui& gui, const gamedata::MasteryRow& mastery, int level);
  void DrawSkills(engine::Gui& gui, const net::OwnCharacterState& own,
                  const net::MasteryLevel& mastery);
  void DrawSkill(engine::Gui& gui, engine::Rect at, const SkillCatalog::Skill& skill,
                 const Skill* learned, int mastered);
  std::string_view TabOfMastery(std::uint32_t mastery) const;
  void HearSkill(engine::Gui& gui, engine::Rect at, const Skill& shown, bool learned);
  void ShowTip(const engine::Gui& gui, engine::Rect at, const Skill& shown, bool learned);
  void DrawFooter(engine::Gui& gui, const net::OwnCharacterState& own);

  SkillCatalog catalog_;
  TabRow tabs_;
  std::vector<std::string_view> names_;  // of the masteries, in this pass
  engine::Vec2 scrolled_{0};
  bool wasOpen_ = false;     // for this character
  std::uint32_t asked_ = 0;  // the skill whose tip the next repaint opens
};

}  // namespace hud
