#pragma once

#include <functional>
#include <memory>

#include "login/login_stage.h"

namespace login {

// Makes the stage behind the start screens when they need it, and ends it with them. Owned by the
// app; main thread only.
class LoginBackdrop {
 public:
  // Throws when it can't; the plain screens then serve for the rest of the run.
  std::function<std::unique_ptr<LoginStage>()> CreateLoginScene;

  void LoadLoginScene();
  void DestroyLoginScene() { stage_.reset(); }
  LoginStage* Stage() const { return stage_.get(); }
  bool LoginSceneFailed() const { return failed_; }

 private:
  std::unique_ptr<LoginStage> stage_;
  bool failed_ = false;
};

}  // namespace login
