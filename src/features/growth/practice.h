#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "features/basics.h"
#include "hud/windows/growth/practice_window.h"

namespace gamedata {
struct SkillRow;
}
namespace hud {
class SkillsWindow;
}  // namespace hud
namespace net {
class GameSession;
struct Result;
}  // namespace net

namespace features {

class SkillInfo;
class SkillPause;

// Learns skills and masteries, level by level, and shows before what each brings. Owned by the app;
// main thread only.
class Practice {
 public:
  struct Services {
    SkillInfo& Info;
    hud::SkillsWindow& Skills;
    const SkillPause& Pause;
  };
  Practice(const Basics& basics, const Services& services);

  void OnSession(net::GameSession& session);
  void OnOtherCharacter() { Choose(0, 0); }

  void ShowNextSkillLevelInPractice(const gamedata::SkillRow& skill);
  void ShowMasteryInPractice(std::uint32_t mastery);
  void Clear();  // it opens without a skill
  void Close() { window_.Open = false; }
  // Each one level. The server decides, and whatever it refuses is told.
  void Learn(std::uint32_t skill);  // the row of that level
  void RaiseMastery(std::uint32_t mastery);

 private:
  void Choose(std::uint32_t skill, std::uint32_t mastery);
  hud::PracticeWindow::Contents Chosen() const;
  hud::PracticeWindow::Contents OfSkill(const gamedata::SkillRow& skill) const;
  hud::PracticeWindow::Contents OfMastery() const;
  hud::PracticeWindow::Level LevelOfMastery(int level) const;
  std::optional<std::uint16_t> Missing() const;
  std::uint32_t NextId() const;  // of the skill's levels; 0: there is none
  void LevelUp();
  void Refuse(const net::Result& answer);

  Basics basics_;
  Services services_;
  hud::PracticeWindow window_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  std::uint32_t skill_ = 0, mastery_ = 0;  // one of them, or none
  std::string refusal_;                    // of the last wish
};

}  // namespace features
