#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/callback.h"
#include "hud/hud_values.h"
#include "hud/kit/skin_painter.h"
#include "hud/layout/hud_layout.h"
#include "hud/layout/sight_fade.h"
#include "hud/panels/hud_panel.h"

namespace hud {

// Something that waits for the player: a letter, an event, a quest. Whoever knows of it fills the
// callbacks; unfilled, it never shows.
struct SideNotice {
  SideNotice(engine::CallbackOwner& owner, const std::string& name)
      : Count(owner, name + ".Count"),
        Picture(owner, name + ".Picture"),
        Tapped(owner, name + ".Tapped") {}

  engine::Callback<int()> Count;                    // of the places it takes now
  engine::Callback<std::string_view(int)> Picture;  // without ".ddj"; empty: the usual one
  engine::Callback<void(int)> Tapped;
};

// The small round notices beside the minimap. Those that have nothing to say leave no gap.
class SideNotices final : public HudPanel {
 public:
  explicit SideNotices(HudKit& kit) : HudPanel("SideNotices", kit) {}

  SideNotice Links{*this, "Links"}, LetterAlarm{*this, "LetterAlarm"},
      Reputation{*this, "Reputation"}, OpenMarketAlarm{*this, "OpenMarketAlarm"},
      ServerEvent{*this, "ServerEvent"}, GameGuide{*this, "GameGuide"},
      QuestInfo{*this, "QuestInfo"}, DynamicGuides{*this, "DynamicGuides"};
  // Young characters are offered a guardian, as long as there is a way to find one.
  engine::Callback<bool()> InAcademy{*this, "InAcademy"};
  engine::Callback<void()> OpenGuardian{*this, "OpenGuardian"},
      NewGuardian{*this, "NewGuardian"};  // the second when it begins to be offered
  // Something is done that the game may give advice about; by the numbers of its table.
  engine::Callback<void(int kind, std::uint32_t value)> GuideTrigger{*this, "GuideTrigger"};
  // None: attendance isn't known; then the schedule of events answers the tap.
  engine::Callback<std::optional<bool>()> AttendanceOn{*this, "AttendanceOn"};
  engine::Callback<void()> OpenAttendance{*this, "OpenAttendance"},
      ToggleSchedules{*this, "ToggleSchedules"};

  bool DevAllGuides = false;  // all of them, to look at

  SightFade Sight;

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen, engine::Rect at) override;
  void Members(MemberTable& table) override;
  void ForgetCharacter() override { mentorShown_ = false; }

 private:
  struct Row;
  static const std::array<Row, 10>& Rows();
  int CountOf(const Row& row);
  int MentorCount();
  int CalendarCount() const;
  void Tap(const Row& row, int number);
  engine::Rect DrawNotice(engine::Gui& gui, const Row& row, int number, engine::Rect at);

  bool mentorShown_ = false;
};

}  // namespace hud
