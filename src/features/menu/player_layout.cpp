/*
 * Keeps the layout profiles as one text in the preferences. OnHud gives the active profile to the
 * HUD and connects its layout editor, whose saves go through Store. Both start from Read, which
 * returns at least one profile.
 */
#include "features/menu/player_layout.h"

#include <chrono>
#include <stdexcept>

#include "engine/core/clock.h"
#include "engine/log/app_log.h"
#include "engine/preferences/preferences.h"
#include "hud/game_hud.h"
#include "hud/windows/options/options_window.h"

namespace features {
namespace {

constexpr const char* Key = "Tornvale.HudLayout";

}  // namespace

// One that can't be read stays stored until the player saves another.
hud::LayoutDocument PlayerLayout::Read() const {
  hud::LayoutDocument document;
  try {
    if (stored_.Has(Key)) document = hud::LayoutDocument::FromText(stored_.Text(Key));
  } catch (const std::runtime_error& error) {
    engine::LogGameWarning("HUD layout: " + std::string(error.what()));
  }
  // The callers index Profiles by Active without a check, so a document without profiles gets a
  // default one.
  if (document.Profiles.empty()) document.Profiles.emplace_back();
  return document;
}

void PlayerLayout::Store(const hud::LayoutProfile& profile) {
  // Read anew, so that only the active profile changes and the others are written back as they
  // were stored.
  hud::LayoutDocument document = Read();
  document.Profiles[document.Active] = profile;
  document.SavedAt =
      std::chrono::duration_cast<std::chrono::seconds>(time_.Date().time_since_epoch()).count();
  stored_.SetText(Key, document.Text());
  stored_.Save();
}

void PlayerLayout::OnHud(hud::GameHud& hud) {
  const hud::LayoutDocument document = Read();
  hud.Layout.Profile = document.Profiles[document.Active];
  hud.LayoutEditor.Saved = [this](const hud::LayoutProfile& profile) { Store(profile); };
  if (!hud.Options) return;
  hud.Options->GamePage.MayCustomizeHud = [&hud] {
    return !hud.Windows.IsWindowOpen("Exchange");  // somebody waits for him there
  };
  hud.Options->GamePage.CustomizeHud = [&hud] { hud.ToggleLayoutEditor(); };
}

}  // namespace features
