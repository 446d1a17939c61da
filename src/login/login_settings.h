#pragma once

#include <string>

namespace login {

// What launch switches set for the start screens. The app owns it; set before the first frame.
struct LoginSettings {
  // The way of the camera behind the login.
  float IntroTime = -1;  // a fixed point on it; below 0 it plays
  float YawSign = 1, PitchSign = 1;
  float YawOffset = 0;  // degrees
  float FieldOfView = 60;

  // The stage of the characters.
  float StageFieldOfView = 60;
  float CreationYaw = 0;  // of the model, in degrees
  float ModelYawSign = -1;

  std::string StagedCharacters;  // made-up ones in place of the server's
  bool AutoShardList = false;
  bool PreviewShards = false;  // made-up ones when the server sends none
  std::string LoginStatusText;

  bool DataBrowserOpen = false;
  std::string BrowseText;
};

}  // namespace login
