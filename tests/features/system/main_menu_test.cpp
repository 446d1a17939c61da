/*
 * Checks that the main menu shows its title entry unless the HUD's hook says that the server has
 * no titles.
 */
#include "features/system/main_menu.h"

#include "hud/panels/menu/menu_buttons.h"
#include "hud/panels/menu/status_line.h"
#include "hud/windows/menu/main_menu_window.h"
#include "options/options_store.h"
#include "support/hud_screen.h"

namespace features {
namespace {

using MainMenuTest = tests::HudScreen;

TEST_F(MainMenuTest, TitlesAreHiddenWhereTheServerHasNone) {
  options::OptionsStore options(engine_.Stored(), engine_.Pacing(), engine_.Phone());
  MainMenu menu(engine_, options);
  menu.OnHud(hud_);
  const hud::MenuEntry* titles = hud_.Menu->Find("Title Manager");
  ASSERT_TRUE(titles && titles->Shown);
  EXPECT_TRUE(titles->Shown()) << "nobody has said no";
  // One entry is asked throughout, so Shown has to look at the hook on each call; an answer kept
  // from the start would fail here.
  for (const bool has : {false, true}) {
    hud_.TitleManagerShown = [has] { return has; };
    EXPECT_EQ(titles->Shown(), has);
  }
}

}  // namespace
}  // namespace features
