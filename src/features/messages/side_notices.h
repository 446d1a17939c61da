#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "hud/panels/notices/avatar_strip.h"
#include "hud/panels/notices/side_notices.h"
#include "hud/panels/notices/worn_warning.h"

namespace hud {
class GameHud;
}
namespace net {
class GameSession;
}

namespace features {

// Fills the small notices beside the minimap, and shows which worn things are about to break. What
// other features announce there they fill themselves. Owned by the app; main thread only.
class SideNotices {
 public:
  explicit SideNotices(hud::HudKit& kit);

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud);
  void OnLeaveWorld() { links_.reset(); }

 private:
  struct Link {
    std::string_view Name, Picture;
  };
  void ShowLetters();
  const std::vector<Link>& LinksOf();

  hud::HudKit& kit_;
  hud::SideNotices notices_;
  hud::WornWarning worn_;
  hud::AvatarStrip costume_;
  std::vector<engine::Subscription> heard_;
  std::optional<std::vector<Link>> links_;  // of the operator
  std::vector<std::string> letterWriters_;  // of those that nobody has looked at
};

}  // namespace features
