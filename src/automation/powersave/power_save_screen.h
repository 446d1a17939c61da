#pragma once

#include <array>
#include <functional>
#include <string>
#include <string_view>

#include "automation/powersave/alert_strip.h"
#include "automation/powersave/sleep_tabs.h"
#include "automation/powersave/wake_slider.h"
#include "automation/powersave/wake_summary.h"
#include "engine/core/handle.h"
#include "world/player/surroundings.h"

namespace engine {
class Engine;
class Gui;
}  // namespace engine
namespace features {
class GameMessages;
}
namespace gamedata {
class GameDataContext;
}
namespace hud {
class GameHud;
class HudKit;
}  // namespace hud
namespace options {
class OptionsStore;
}
namespace world {
struct ViewState;
}

namespace automation {

class HuntRights;

// One dark picture in place of everything else, ten times a second, while the game goes on as it
// does behind other apps. Owned by the app; main thread only.
class PowerSaveScreen {
 public:
  struct Services {
    engine::Engine& Engine;
    options::OptionsStore& Options;
    world::ViewState& View;
    const gamedata::GameDataContext& Data;
    const hud::HudKit& Kit;
    features::GameMessages& Messages;
    features::Chat& Talks;
    const HuntRights& Rights;
    SleepJournal& Journal;
  };
  explicit PowerSaveScreen(const Services& services);
  ~PowerSaveScreen();

  bool Classic = false;  // its older, plainer look
  // While the screen is about to go dark by itself: a title, and why behind a line break.
  std::string Warning;
  // What is asked over the dark picture, in the same way; empty: nothing. Nobody else hears then.
  std::function<std::string_view()> MessageText, MessageButtonText;
  std::function<void()> MessageButtonPressed;
  SleepTabs Tabs;
  bool FullBlack;  // nothing but a few dim lines

  void OnHud(hud::GameHud& hud);
  void OnSession(net::GameSession& session) { Tabs.Reply().OnSession(session); }
  void OnOtherCharacter() { summary_.Hide(); }
  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void OnLeaveWorld() { around_ = {}; }

  bool IsAsleep() const;
  bool TryEnterPowerSave();  // the moon; false: refused, which is told
  void EnterPowerSave();     // does nothing outside the world
  void LeavePowerSave();
  void WakeUp();         // by himself: tells what the night has brought
  void WakePowerSave();  // for what the player has to see at once

 private:
  struct Pass;
  void Draw(engine::Gui& gui);
  void DrawHeader(const SleepPainter& paint);
  void DrawBody(const SleepPainter& paint);
  void DrawFullBlackSummary(const SleepPainter& paint);
  void DrawAwake(const SleepPainter& paint);
  void DrawWarningBox(const SleepPainter& paint) const;
  void DrawMessageBox(const SleepPainter& paint) const;
  void ToggleOledBlack(const SleepPainter& paint);
  std::string_view StatusLine();
  void ChooseFrameRate();

  Services services_;
  engine::Handle<Pass> pass_;
  hud::GameHud* hud_ = nullptr;
  world::Surroundings around_;
  WakeSlider slider_;
  AlertStrip alerts_;
  WakeSummary summary_;
  double since_ = 0;
  std::int64_t wokeIn_ = -1;                 // the frame, which still shows the dark picture
  std::string line_;                         // made anew only when one of these changes
  std::array<int, 4> told_{-1, -1, -1, -1};  // language, battery, seconds asleep, ping
  std::string gains_;                        // as of the last look
  std::uint32_t gainsLook_ = 0;
};

}  // namespace automation
