#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/core/callback.h"
#include "hud/kit/info_lines.h"
#include "hud/kit/item_drag.h"
#include "hud/kit/tab_row.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "hud/registry/framed_window.h"
#include "hud/windows/skills/skill_catalog.h"

namespace gamedata {
struct MasteryRow;
}
namespace net {
struct OwnCharacterState;
}

namespace hud {

class TooltipWindow;

// What the character has mastered, and the skills that come with it; `Page` is the mastery shown.
class SkillsWindow final : public FramedWindow {
 public:
  using Skill = gamedata::SkillRow;

  SkillsWindow(const SkinPainter& skin, ItemDragState& drag, TooltipWindow& tip)
      : FramedWindow("Skills", skin), drag_(drag), tip_(tip), catalog_(skin.Data()) {}

  engine::Callback<const net::OwnCharacterState*()> Own;
  engine::Callback<void(const Skill&)> UseSkill, ShowNextLevel;
  engine::Callback<void(std::uint32_t mastery)> ShowMastery;
  engine::Callback<std::vector<InfoLine>(const Skill&)> SkillLines;
  engine::Callback<QuickSlotBar::Wait(std::uint32_t skill)> WaitOf;
  engine::Callback<float()> WaitSeconds;   // until the next level may be learned
  engine::Callback<int()> CheckAutoLearn;  // above 0: why it can't be switched on
  engine::Callback<void()> AutoLearnRefused;
  engine::Callback<void(bool)> AutoLearnChanged;
  // While a potion takes skills back: the line that says so, and taps mean that.
  engine::Callback<std::string_view()> WithdrawalLine;
  engine::Callback<void(const Skill&)> WithdrawSkill;
  engine::Callback<void(std::uint32_t mastery)> WithdrawMastery;

  bool AutoLearn = false;

  // Its tip in the middle of the window, as a held finger opens it.
  void ShowTipOf(const Skill& skill);
  void Sample(std::string_view text) override;
  void Members(MemberTable& table) override;
  void OnClosed() override;

 protected:
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  const gamedata::MasteryRow* DrawTabs(engine::Gui& gui, const net::OwnCharacterState& own);
  void DrawMastery(engine::Gui& gui, const gamedata::MasteryRow& mastery, int level);
  void DrawSkills(engine::Gui& gui, const net::OwnCharacterState& own, std::uint32_t mastery);
  void DrawSkill(engine::Gui& gui, engine::Rect at, const SkillCatalog::Skill& skill,
                 const Skill* learned);
  void HearSkill(engine::Gui& gui, engine::Rect at, const Skill& shown, bool learned);
  void ShowTip(const engine::Gui& gui, engine::Rect at, const Skill& shown, bool learned);
  void DrawFooter(engine::Gui& gui, const net::OwnCharacterState& own);

  ItemDragState& drag_;
  TooltipWindow& tip_;
  SkillCatalog catalog_;
  TabRow tabs_;
  std::vector<std::string_view> names_;  // of the masteries, in this pass
  engine::Vec2 scrolled_{0};
  const Skill* asked_ = nullptr;  // whose tip the next repaint opens
};

}  // namespace hud
