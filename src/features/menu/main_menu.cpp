/*
 * Builds the main menu, its corner buttons and the status line out of callbacks that read live
 * state when they are called. The constructor fills in what needs only the kit, the engine, the
 * options and the news. OnHud adds what needs a game HUD, the entries and the bag and skills
 * buttons, and then hands the parts to that HUD. Tick counts frames and leaves the rate for the
 * status line to pick up.
 */
#include "features/menu/main_menu.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <string_view>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/phone/phone_layer.h"
#include "engine/platform/dates.h"
#include "features/menu/menu_entries.h"
#include "features/menu/player_news.h"
#include "hud/game_hud.h"
#include "net/records/own_character.h"
#include "options/options_store.h"

namespace features {
namespace {

constexpr int Skills = 4, Inventory = 3;  // main windows
constexpr double CountsFrames = 0.5;      // seconds

}  // namespace

MainMenu::MainMenu(hud::HudKit& kit, engine::Engine& engine, options::OptionsStore& options,
                   const GuardFeatures& guard, const PlayerNews& news)
    : engine_(engine),
      options_(options),
      guard_(guard),
      news_(news),
      menu_(kit),
      serverMenu_(kit),
      buttons_(kit),
      line_(kit) {
  FillMenu(kit);
  FillStatusLine(kit);
}

void MainMenu::OnHud(hud::GameHud& hud) {
  menu_.Entries = MakeMenuEntries(hud, guard_, news_);
  // Emptied first, since copy_if appends and a second HUD would otherwise add its server entries
  // to the old ones.
  serverMenu_.Entries.clear();
  std::ranges::copy_if(menu_.Entries, std::back_inserter(serverMenu_.Entries),
                       &hud::MenuEntry::OfServer);
  hud.ObMenu = serverMenu_;
  const auto toggle = [&hud](std::string_view name, int kind) {
    // A window that is open already is asked for with 0 in place of its own kind.
    hud.OpenMenuEntry(hud.IsWindowOpen(name) ? 0 : kind);
  };
  buttons_.ToggleBag = [toggle] { toggle("Inventory", Inventory); };
  buttons_.ToggleSkills = [toggle] { toggle("Skills", Skills); };
  buttons_.IsCovered = [&hud](engine::Rect part) { return hud.Windows.Covers(part); };
  hud.Menu = menu_;
  hud.MenuButtons = buttons_;
  hud.StatusLine = line_;
}

void MainMenu::FillMenu(hud::HudKit& kit) {
  menu_.SilkNow = [this] { return news_.Silk(); };
  menu_.Anchor = [&kit] { return kit.Layout.RectOf("burger"); };
  buttons_.ToggleMenu = [this] { menu_.Open = !menu_.Open; };
  buttons_.HasNews = [this] { return menu_.HasNews(); };
}

void MainMenu::FillStatusLine(hud::HudKit& kit) {
  line_.Minute = [this] {
    const engine::Date now = engine::LocalDate(engine_.Time().Date());
    // Minutes since local midnight: 13:05 gives 785.
    return now.Hour * 60 + now.Minute;
  };
  line_.Battery = [this] { return engine_.Phone().BatteryLevel(); };
  line_.HasBattery = [this] { return engine_.Phone().Identity().OnPhone; };
  line_.HasNetwork = [this] { return engine_.Phone().Network() != engine::NetworkKind::None; };
  line_.ShowsFrames = [this] { return options_.Current().ShowStats; };
  line_.FrameRate = [this] { return frameRate_; };
  line_.SkillPoints = [&kit] {
    const net::OwnCharacterState* own = kit.OwnCharacter();
    // -1 stands for no own character; the cast makes both results signed, so it stays negative.
    return own ? static_cast<std::int64_t>(own->SkillPoints) : -1;
  };
}

void MainMenu::Tick(double now) {
  ++frames_;
  const double passed = now - countedSince_;
  if (passed < CountsFrames) return;
  // Divides by the time that really passed, not by the half second: 31 frames in 0.52 s give 60.
  frameRate_ = static_cast<int>(std::lround(frames_ / passed));
  frames_ = 0;
  countedSince_ = now;
}

}  // namespace features
