#include "login/login_backdrop.h"

#include <fmt/format.h>

#include "engine/core/clock.h"
#include "engine/log/app_log.h"

namespace login {

void LoginBackdrop::LoadLoginScene() {
  if (stage_ || failed_ || !CreateLoginScene) return;
  const engine::Stopwatch time;
  try {
    stage_ = CreateLoginScene();
    engine::AppendLogLine(
        fmt::format("Login scene: {}, {:.0f} ms", stage_->Describe(), time.Seconds() * 1000));
  } catch (const std::exception& error) {
    failed_ = true;
    engine::AppendLogLine(std::string("Login scene failed: ") + error.what());
  }
}

}  // namespace login
