#pragma once

#include "engine/core/component.h"

namespace gamedata {
class GameDataContext;
}
namespace login {
class ErrorLine;
}
namespace world {
class ViewerRequests;
}

namespace app {

class SessionOwner;

// What shows until the start screens do: how far the session has come, and the log.
class StartPage : public engine::Component {
 public:
  StartPage(const gamedata::GameDataContext& data, const SessionOwner& session,
            const login::ErrorLine& errors, const world::ViewerRequests& viewer)
      : data_(data), session_(session), errors_(errors), viewer_(viewer) {}
  void OnGui(engine::Gui& gui) override;

 private:
  const gamedata::GameDataContext& data_;
  const SessionOwner& session_;
  const login::ErrorLine& errors_;
  const world::ViewerRequests& viewer_;
};

}  // namespace app
