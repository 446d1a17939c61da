/*
 * Tries out changed hunt extras on the live settings while the stored text stays as it was; the
 * take-back adopts the earlier extras in the same way.
 */
#include "devtools/staging/extras_staging.h"

#include <fmt/format.h>
#include <optional>
#include <string>
#include <utility>

#include "automation/hunt/hunt_settings.h"
#include "engine/core/engine.h"
#include "engine/preferences/preferences.h"

namespace devtools {

using automation::HuntSettings;
using automation::MacroExtras;

TakeBack ChangeExtras(const Stage& stage, const std::function<void(MacroExtras&)>& how) {
  auto& settings = stage.Get<HuntSettings>();
  const auto put = [&settings, &stored = stage.App().OwnEngine().Stored()](MacroExtras extras) {
    const std::string key = fmt::format("{}|{}", MacroExtras::Prefix, settings.Character());
    // Read before Adopt and written back after it, in case Adopt stores under this key. A key that
    // was missing is deleted again.
    const auto kept = stored.Has(key) ? std::optional(stored.Text(key)) : std::nullopt;
    settings.Adopt(std::move(extras));
    kept ? stored.SetText(key, *kept) : stored.Delete(key);
    stored.Save();
  };
  const MacroExtras before = settings.Extras();
  MacroExtras extras = before;
  how(extras);
  put(std::move(extras));
  return [put, before] { put(before); };
}

}  // namespace devtools
