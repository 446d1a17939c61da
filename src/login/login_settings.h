#pragma once

#include <optional>
#include <string>

namespace login {

// What launch switches set for the start screens. The app owns it; set before the first frame.
struct LoginSettings {
  // The way of the camera behind the login.
  std::string IntroFile;  // in place of the game's script
  float IntroTime = -1;   // a fixed point on it; below 0 it plays
  float YawSign = 1, PitchSign = 1;
  float YawOffset = 0;  // degrees
  float FieldOfView = 60;

  // The stage of the characters.
  float StageFieldOfView = 60;
  float CreationYaw = 0;  // of the model, in degrees
  float ModelYawSign = -1;
  float StageGlideTime = 2;    // seconds until the camera has come close; 0: it stays back
  bool WideStage = false;      // two long rows
  std::string StageAnimation;  // a part of its name; empty: they stand
  int StagePlus = 0;           // of what they wear
  bool OpensCreation = false, TapsIdols = false;  // by itself

  std::string StagedCharacters;  // made-up ones in place of the server's
  bool StagedDeletion = false;   // one of them is being deleted
  bool PressesDelete = false;    // once, by itself, for the chosen one
  bool AutoShardList = false;
  bool PreviewShards = false;  // made-up ones when the server sends none
  std::string LoginStatusText;

  bool PreviewImageCode = false;  // a made-up picture in place of the server's
  int PickedCharacter = -1;       // chosen by itself

  std::optional<bool> SecondLayout;  // of the login window; none: as the player has chosen
  bool NoScreens = false;            // other tools have the screen for themselves
  bool PlainScreensOnly = false;     // as without the game's pictures
  std::optional<int> Font;           // of the game, by its number; below 0: the built-in one
  // A loading screen that stands still, to be looked at.
  std::optional<float> FixedProgress;
  std::string FixedProgressText;

  bool DataBrowserOpen = false;
  std::string BrowseText;
};

}  // namespace login
