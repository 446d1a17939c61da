/*
 * Makes the login scene on demand and, after a failure, doesn't try again until FilesChanged.
 */
#include "login/login_backdrop.h"

#include <fmt/format.h>

#include "engine/core/clock.h"
#include "engine/log/app_log.h"
#include "login/scene/login_scene.h"

namespace login {

void LoginBackdrop::LoadLoginScene() {
  if (scene_ || failed_ || !CreateLoginScene) return;
  const engine::Stopwatch time;
  try {
    scene_ = CreateLoginScene();
    engine::AppendLogLine(
        fmt::format("Login scene: {}, {:.0f} ms", scene_->Describe(), time.Seconds() * 1000));
  } catch (const std::exception& error) {
    failed_ = true;
    engine::AppendLogLine(std::string("Login scene failed: ") + error.what());
  }
}

void LoginBackdrop::DestroyLoginScene() {
  if (scene_) scene_->DestroyLoginScene();
  scene_ = nullptr;
}

void LoginBackdrop::FilesChanged() {
  // The old scene must go too, since LoadLoginScene does nothing while one is there; clearing
  // failed_ allows another try after a failure.
  DestroyLoginScene();
  failed_ = false;
}

}  // namespace login
