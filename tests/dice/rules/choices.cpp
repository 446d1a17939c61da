/*
 * Compares the options and the screen layout in use with what is stored or was there before, so
 * that a change nobody kept shows up. Both rules run with each frame and carry their state from
 * one to the next inside a mutable lambda.
 */
#include <fmt/format.h>

#include "app/world/world_hud.h"
#include "dice/rules.h"
#include "dice/wishes.h"
#include "engine/platform/json_record.h"
#include "engine/preferences/preferences.h"
#include "hud/game_hud.h"
#include "hud/windows/options/options_window.h"
#include "options/options_store.h"

namespace dice {
namespace {

// What he tries in a window and doesn't keep counts no longer than that window is open: then it is
// again as it is stored.
void KeepsWhatIsStored(Witness& see) {
  see.EachFrame([&see, next = 0.0]() mutable {
    constexpr const char* Stored = "tornvale_options";
    const hud::HudKit& kit = see.Client.Get<app::WorldHud>().Kit();
    const engine::Preferences& stored = see.Client.Engine().Stored();
    // An open window keeps pushing the comparison ahead. Last seen open at 40, the options are
    // compared from 41 on, and then every 5 seconds.
    if (kit.IsOpen<hud::OptionsWindow>()) next = see.Now() + 1;
    if (see.Now() < next || !stored.Has(Stored)) return;
    next = see.Now() + 5;
    const std::string now = engine::RecordText<options::OptionValues>(
        see.Client.Get<options::OptionsStore>().Current());
    if (now != stored.Text(Stored))
      see.Fail(fmt::format("His options are {}, and stored are {}", now, stored.Text(Stored)));
  });
}

// Whoever arranges the screen and doesn't save has it as before.
void KeepsTheLayout(Witness& see) {
  struct Layout {
    bool Edits = false;
    std::string Stored, Before, Last;
  };
  see.EachFrame([&see, layout = Layout()]() mutable {
    hud::GameHud* hud = see.Client.Get<app::WorldHud>().Hud();
    if (!hud) return;
    const bool edits = hud->LayoutEditor.IsOpen();
    // The first frame after closing still gets through, because Edits is then true from the frame
    // before; that is where the layout is judged.
    if (!edits && !layout.Edits) return;
    const std::string now = LayoutText(hud->Layout.Profile),
                      stored = see.Client.Engine().Stored().Text("Tornvale.HudLayout");
    if (edits && !layout.Edits) {
      layout.Before = now;
      layout.Stored = stored;
    }
    // An unchanged stored text means he left without saving, and the layout from the opening
    // counts. A changed one means he saved, and the layout of the frame before counts.
    const std::string& meant = stored == layout.Stored ? layout.Before : layout.Last;
    if (!edits && now != meant)
      see.Fail(fmt::format("He has {} his layout, which was {}\nand is {}",
                           stored == layout.Stored ? "left" : "saved", meant, now));
    layout.Edits = edits;
    layout.Last = now;
  });
}

constexpr Rule Rows[] = {KeepsWhatIsStored, KeepsTheLayout};

}  // namespace

std::span<const Rule> ChoiceRules() {
  return Rows;
}

}  // namespace dice
