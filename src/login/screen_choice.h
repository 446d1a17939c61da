#pragma once

#include <cstdint>

#include "net/session/session_state.h"

namespace login {

enum class StartScreen : std::uint8_t {
  None,         // the HUD has the screen
  GameLoading,  // the game's files are being read
  WorldLoading,
  Login,
  ImageCode,
  Characters,
  Plain,  // without pictures: no game files, no stage, or the server's address is wanted
};

struct ScreenQuestion {
  net::SessionState State = net::SessionState::Disconnected;
  bool DataLoading = false;
  bool WorldIsLoading = false, WorldOpen = false;
  bool HasPictures = false;  // of the way into a world
  bool HasStage = false;
  bool ServerScreenWanted = false;
  bool HasPreview = false;  // staged characters stand in for the server's
};
StartScreen ChooseScreen(const ScreenQuestion& now);

}  // namespace login
