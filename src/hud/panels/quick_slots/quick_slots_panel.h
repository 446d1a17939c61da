#pragma once

#include <array>
#include <cstdint>
#include <string_view>
#include <vector>

#include "hud/kit/info_lines.h"
#include "hud/layout/sight_fade.h"
#include "hud/panels/hud_panel.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "hud/panels/quick_slots/quick_slot_moves.h"

namespace hud {

class HudLayout;
class TooltipWindow;

// Half of the quick slots: the draughts with the extra slots, or a page of skills with the button
// that turns it. Each slot is an element of the layout. A tap uses what lies there, a hold chooses
// something else, and everything can be carried to and fro.
class QuickSlotsPanel final : public HudPanel {
 public:
  enum class Half : std::uint8_t { Draughts, Skills };
  QuickSlotsPanel(Half half, HudKit& kit);

  engine::Callback<void(int slot)> Choose{*this, "Choose"};  // what shall lie there
  engine::Callback<std::vector<InfoLine>(const gamedata::SkillRow&)> SkillTipOf{*this,
                                                                                "SkillTipOf"};
  // Of a thing that can't be worn, or has worn out.
  engine::Callback<int(const QuickSlotEntry&)> QuickSlotMarkOf{*this, "QuickSlotMarkOf"};

  SightFade Sight;

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen, engine::Rect at) override;

 private:
  struct Flash {
    bool Waited = false;
    double ReadySince = -1;  // real seconds; -1: never
  };
  bool IsShown(std::string_view element, int slot) const;
  void DrawQuickSlot(engine::Gui& gui, std::string_view element, int slot);
  void DrawEntry(engine::Gui& gui, engine::Rect at, const QuickSlotEntry& entry);
  void CooldownReadyFlash(engine::Gui& gui, engine::Rect at, int slot, bool waiting);
  void HearSlot(engine::Gui& gui, engine::Rect at, int slot, const QuickSlotEntry& entry);
  void DrawPageControl(engine::Gui& gui);
  const gamedata::SkillRow* SkillOf(const QuickSlotEntry& entry) const;
  engine::Handle<engine::Texture> IconOf(const QuickSlotEntry& entry) const;  // of a deed

  const Half half_;
  bool round_ = false;  // as things are drawn now
  QuickSlotMoves moves_;
  std::array<Flash, net::QuickSlotCount> flashes_{};
  float unit_ = 1;  // a touch unit, in pixels
  engine::Rect covered_;
  float swipeFrom_ = 0;  // in touch units
  bool swiping_ = false;
};

// False without a skill, and while nobody knows how much there can be.
bool LacksMpForSkill(const gamedata::SkillRow* skill, std::uint32_t mp, std::uint32_t maxMp);

}  // namespace hud
