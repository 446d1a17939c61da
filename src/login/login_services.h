#pragma once

#include <functional>

namespace gamedata {
class GameDataContext;
}
namespace render {
class SoundPlayer;
}
namespace world {
class ViewerRequests;
struct ViewState;
}  // namespace world

namespace login {

class AccountLists;
class CharacterCreation;
class CharacterFlow;
class ErrorLine;
class LoginBackdrop;
class LoginFlow;
class OfflineStallLogin;
struct LoginSettings;
class ServerAddress;
struct WorldLoading;

// What the start screens show and steer. All of it belongs to the app and outlives them.
struct LoginServices {
  gamedata::GameDataContext& Data;
  LoginSettings& Settings;
  ServerAddress& Server;
  ErrorLine& Errors;
  AccountLists& Lists;
  LoginFlow& Flow;
  OfflineStallLogin& OfflineStall;
  CharacterFlow& Characters;
  CharacterCreation& Creation;
  LoginBackdrop& Backdrop;
  WorldLoading& Loading;
  world::ViewerRequests& Viewer;
  world::ViewState& View;
  render::SoundPlayer& Sounds;
  std::function<void()> ReloadData;  // after a load that failed
  std::function<void()> Repair;      // the game's files
  std::function<bool()> MayRepair;   // the game has installed them itself
  std::function<bool()> Covered;     // by a screen of the game's files or of the connection
  std::function<void()> OpenGuardSite;
};

}  // namespace login
