#include "features/menu/main_menu.h"

#include <cmath>
#include <memory>
#include <string_view>

#include "engine/core/engine.h"
#include "engine/phone/phone_layer.h"
#include "engine/platform/dates.h"
#include "features/menu/menu_entries.h"
#include "features/menu/player_news.h"
#include "hud/game_hud.h"
#include "hud/panels/menu/menu_buttons.h"
#include "hud/panels/menu/status_line.h"
#include "hud/windows/menu/main_menu_window.h"
#include "net/records/own_character.h"
#include "options/options_store.h"

namespace features {
namespace {

constexpr int Skills = 4, Inventory = 3;  // main windows
constexpr double CountsFrames = 0.5;      // seconds

}  // namespace

void MainMenu::OnHud(hud::GameHud& hud) {
  MakeMenu(hud);
  MakeStatusLine(hud);
}

void MainMenu::MakeMenu(hud::GameHud& hud) {
  auto menu = std::make_shared<hud::MainMenuWindow>(hud.Skin());
  menu->Entries = MakeMenuEntries(hud, guard_, news_);
  menu->Classic = Classic;
  menu->SilkNow = [this] { return news_.Silk(); };
  menu->Own = [&hud] { return hud.OwnCharacter(); };
  menu->Anchor = [&hud] { return hud.Layout.RectOf("burger"); };

  auto bar = std::make_shared<hud::MenuButtons>(hud.Skin(), hud.Layout);
  const auto toggle = [&hud](std::string_view name, int kind) {
    hud.OpenMenuEntry(hud.IsWindowOpen(name) ? 0 : kind);
  };
  bar->ToggleBag = [toggle] { toggle("Inventory", Inventory); };
  bar->ToggleSkills = [toggle] { toggle("Skills", Skills); };
  bar->ToggleMenu = [window = menu.get()] { window->Open = !window->Open; };
  bar->HasNews = [window = menu.get()] { return window->HasNews(); };
  hud.Menu = std::move(menu);
  hud.MenuButtons = std::move(bar);
}

void MainMenu::MakeStatusLine(hud::GameHud& hud) {
  auto line = std::make_shared<hud::StatusLine>(hud);
  line->Minute = [] {
    const engine::Date now = engine::LocalDate(std::chrono::system_clock::now());
    return now.Hour * 60 + now.Minute;
  };
  line->Battery = [this] { return engine_.Phone().BatteryLevel(); };
  line->HasBattery = [this] { return engine_.Phone().Identity().OnPhone; };
  line->HasNetwork = [this] { return engine_.Phone().Network() != engine::NetworkKind::None; };
  line->ShowsFrames = [this] { return options_.Current().ShowStats; };
  line->FrameRate = [this] { return frameRate_; };
  line->SkillPoints = [&hud] {
    const net::OwnCharacterState* own = hud.OwnCharacter();
    return own ? static_cast<std::int64_t>(own->SkillPoints) : -1;
  };
  hud.StatusLine = std::move(line);
}

void MainMenu::Tick(double now) {
  ++frames_;
  const double passed = now - countedSince_;
  if (passed < CountsFrames) return;
  frameRate_ = static_cast<int>(std::lround(frames_ / passed));
  frames_ = 0;
  countedSince_ = now;
}

}  // namespace features
