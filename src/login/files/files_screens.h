#pragma once

#include <functional>
#include <memory>

#include "engine/core/component.h"
#include "engine/core/event.h"
#include "gamefiles/keeper/files_screen.h"
#include "hud/kit/skin_painter.h"
#include "hud/kit/status_box.h"

namespace gamedata {
class GameDataContext;
}
namespace gamefiles {
class GameFilesKeeper;
}

namespace login {

// The one screen of install, repair and update, over all other start screens while there is such
// work: its progress over the loading picture, or a question. Needs no game files.
class FilesScreens : public engine::Component {
 public:
  struct Ends {
    std::function<void()> Updated;   // the login that had asked for it goes on
    std::function<void()> Repaired;  // the gateway is asked about updates again
  };
  FilesScreens(gamefiles::GameFilesKeeper& files, gamedata::GameDataContext& data, Ends ends);

  void OnStart() override;
  void OnFrame() override;
  void OnGui(engine::Gui& gui) override;

 private:
  void DrawProgress(engine::Gui& gui, engine::Vec2 size) const;
  void DrawQuestion(engine::Gui& gui, engine::Vec2 size);

  gamefiles::GameFilesKeeper& files_;
  engine::Subscription updated_, repaired_;
  hud::SkinPainter skin_;
  std::unique_ptr<hud::StatusBox> status_;  // needs the engine
  gamefiles::FilesScreen shown_;            // one for all events of a frame
};

}  // namespace login
