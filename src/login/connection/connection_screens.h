#pragma once

#include <functional>
#include <memory>

#include "engine/core/component.h"
#include "hud/kit/message_box.h"
#include "hud/kit/skin_painter.h"
#include "hud/kit/status_box.h"
#include "login/connection/passcode_window.h"
#include "login/connection/region_window.h"

namespace login {

class AppUpdateCheck;
class GatewayRegions;
class PasscodeFlow;
class Reconnection;
class StartCheck;

// What the keepers of the connection show over the other screens: the demand for a newer app, the
// way back into the world, the check before the login form, the regions and the PIN. The app keeps
// it on its object.
class ConnectionScreens : public engine::Component {
 public:
  struct Services {
    gamedata::GameDataContext& Data;
    AppUpdateCheck& Update;
    Reconnection& Reconnect;
    StartCheck& Check;
    GatewayRegions& Regions;
    PasscodeFlow& Passcode;
    std::function<bool()> FormShown;  // the login form, with nothing over it
    bool FakeReconnect = false;       // a box without a job
  };
  explicit ConnectionScreens(const Services& services);

  RegionWindow& Regions() { return regions_; }

  void OnStart() override;
  void OnGui(engine::Gui& gui) override;

 private:
  enum class Box { None, Update, Reconnect };
  void DrawBackground(engine::Gui& gui, bool checking);
  void DrawBox(engine::Gui& gui, Box box);
  hud::GameMessageBox::Question UpdateQuestion();
  hud::GameMessageBox::Question ReconnectQuestion();

  const Services services_;
  hud::SkinPainter skin_;
  RegionWindow regions_;
  PasscodeWindow pad_, change_;
  std::unique_ptr<hud::StatusBox> status_;  // needs the engine
};

}  // namespace login
