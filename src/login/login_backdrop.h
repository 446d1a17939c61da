#pragma once

#include <functional>

#include "engine/core/handle.h"

namespace login {

class LoginScene;

// Makes the scene behind the start screens when they need it, and ends it with them. Owned by the
// app; main thread only.
class LoginBackdrop {
 public:
  // Throws when it can't; the plain screens then serve until the game's files change.
  std::function<LoginScene&()> CreateLoginScene;
  // Reads its first region beside the frames; true once that is done.
  std::function<bool()> IsLandReady = [] { return true; };

  void LoadLoginScene();
  void DestroyLoginScene();
  void FilesChanged();  // with the old ones went the scene's pictures
  LoginScene* Scene() const { return scene_.Get(); }
  bool LoginSceneFailed() const { return failed_; }

 private:
  engine::Handle<LoginScene> scene_;
  bool failed_ = false;
};

}  // namespace login
