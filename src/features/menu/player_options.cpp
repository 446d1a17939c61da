#include "features/menu/player_options.h"

#include <memory>

#include "engine/phone/phone_layer.h"
#include "engine/preferences/preferences.h"
#include "hud/game_hud.h"
#include "hud/windows/options/options_window.h"
#include "options/option_pages.h"
#include "options/options_store.h"

namespace features {

namespace {

constexpr const char* Keys = "tornvale.keys";

}  // namespace

void PlayerOptions::OnHud(hud::GameHud& hud) {
  auto window = std::make_shared<hud::OptionsWindow>(hud.Skin());
  window->GraphicsPage.On = {.IsPhone = phone_.Identity().OnPhone,
                             .ScreenRate = store_.MaxRefreshRate()};
  window->Current = [this] { return store_.Current(); };
  // Page by page: what belongs to none of them may have changed meanwhile.
  window->Apply = [this](const options::GameOptions& chosen) {
    options::GameOptions now = store_.Current();
    CopyMainPages(now, chosen);
    CopyPage(now, chosen, options::OptionPage::Extras);
    store_.SetCurrentOptions(now, true);
    store_.ApplyFrameRate();
  };
  window->Preview = [this](const options::GameOptions& heard) {
    options::GameOptions now = store_.Current();
    CopyPage(now, heard, options::OptionPage::Sound);
    store_.SetCurrentOptions(now, false);
  };
  hud.Keys = hud::KeyBindings::FromText(stored_.Text(Keys));
  hud.KeysOff = [this] { return store_.Current().DisableKeyShortcuts; };
  hud.LensFlare = [this] { return store_.Current().LensFlare(); };
  window->CurrentKeys = [&hud] { return hud.Keys; };
  window->ApplyKeys = [this, &hud](const hud::KeyBindings& keys) {
    hud.Keys = keys;
    stored_.SetText(Keys, keys.Text());
    stored_.Save();
  };
  window->OwnLevel = [&hud] { return hud.Level; };
  hud.Options = std::move(window);
}

}  // namespace features
