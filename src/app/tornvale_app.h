#pragma once

#include <functional>

#include "app/start/launch_switches.h"
#include "engine/core/component.h"
#include "engine/platform/member_table.h"
#include "features/feature_table.h"

namespace app {

// The root of the game: makes, joins, ticks and ends everything, and keeps no feature's state. One
// a process, on an object of its own that outlives every scene; the scene owns it.
class TornvaleApp : public engine::Component, public engine::NamedMembers {
 public:
  static constexpr int FrameOrder = -100;  // what has arrived is known before anything else steps

  // Adds features and switches of rooms that the app doesn't know; runs once its own ones stand.
  using Join = std::function<void(TornvaleApp&)>;
  // Before the first frame: moves what older builds have stored, then boots the app.
  static void AddLoadHooks(engine::Engine& engine, Join join = {});
  // Makes the one app, unless it is there.
  static TornvaleApp& Boot(engine::Engine& engine, Join join = {});

  TornvaleApp(const std::vector<std::string>& arguments, Join join);
  ~TornvaleApp() override;

  features::FeatureTable Features;
  LaunchSwitches Switches;

  void Members(engine::MemberTable& table) override;  // the interface, while it shows

  void OnCreated() override;
  void OnFrame() override;
  void OnPaused(bool paused) override;
  void OnFocus(bool focused) override;
  void OnQuitting() override;
  void OnDestroyed() override;

 private:
  Join join_;
};

}  // namespace app
