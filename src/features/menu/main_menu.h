#pragma once

namespace engine {
class Engine;
}
namespace hud {
class GameHud;
}
namespace options {
class OptionsStore;
}

namespace features {

class GuardFeatures;
class PlayerNews;

// Hands the corner buttons, the main menu and the status line to each new HUD. Owned by the app;
// main thread only.
class MainMenu {
 public:
  MainMenu(engine::Engine& engine, options::OptionsStore& options, const GuardFeatures& guard,
           const PlayerNews& news)
      : engine_(engine), options_(options), guard_(guard), news_(news) {}

  bool Classic = false;  // the menu's old look

  void OnHud(hud::GameHud& hud);
  void Tick(double now);

 private:
  void MakeMenu(hud::GameHud& hud);
  void MakeStatusLine(hud::GameHud& hud);

  engine::Engine& engine_;
  options::OptionsStore& options_;
  const GuardFeatures& guard_;
  const PlayerNews& news_;
  int frames_ = 0, frameRate_ = 0;  // since `countedSince_`, and in the last whole second
  double countedSince_ = 0;
};

}  // namespace features
