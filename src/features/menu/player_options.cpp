/*
 * Ties the options window to the options store, the key bindings and the preferences. All of it
 * happens in the constructor, which sets callbacks that fetch the present values when asked and
 * write back what the player applies. The window goes to the kit last, when its callbacks are in
 * place.
 */
#include "features/menu/player_options.h"

#include "engine/phone/phone_layer.h"
#include "engine/preferences/preferences.h"
#include "hud/hud_kit.h"
#include "options/option_pages.h"
#include "options/options_store.h"

namespace features {

namespace {

constexpr const char* Keys = "tornvale.keys";

}  // namespace

PlayerOptions::PlayerOptions(hud::HudKit& kit, options::OptionsStore& store,
                             engine::Preferences& stored, const engine::PhoneLayer& phone)
    : options_(store), stored_(stored), window_(kit) {
  window_.GraphicsPage.On = {.IsPhone = phone.Identity().OnPhone,
                             .ScreenRate = options_.MaxRefreshRate()};
  window_.Current = [this] { return options_.Current(); };
  // Page by page: what belongs to none of them may have changed meanwhile.
  window_.Apply = [this](const options::GameOptions& chosen) {
    options::GameOptions now = options_.Current();
    CopyMainPages(now, chosen);
    CopyPage(now, chosen, options::OptionPage::Extras);
    // Stored first, as ApplyFrameRate is given no options of its own.
    options_.SetCurrentOptions(now, true);
    options_.ApplyFrameRate();
  };
  window_.Preview = [this](const options::GameOptions& heard) {
    // Takes over the sound page alone, so choices on other pages that are not applied yet stay out
    // of the store.
    options::GameOptions now = options_.Current();
    CopyPage(now, heard, options::OptionPage::Sound);
    options_.SetCurrentOptions(now, false);
  };
  kit.Keys = hud::KeyBindings::FromText(stored_.Text(Keys));
  kit.KeysOff = [this] { return options_.Current().DisableKeyShortcuts; };
  kit.LensFlare = [this] { return options_.Current().LensFlare(); };
  window_.CurrentKeys = [&kit] { return kit.Keys; };
  window_.ApplyKeys = [this, &kit](const hud::KeyBindings& keys) {
    // The kit has the new keys at once; the preferences keep them for the next time this
    // constructor runs.
    kit.Keys = keys;
    stored_.SetText(Keys, keys.Text());
    stored_.Save();
  };
  window_.OwnLevel = [&kit] { return kit.Level; };
  kit.Show(window_);
}

}  // namespace features
