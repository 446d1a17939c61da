/*
 * Works the war and union pages of the guild window by taps and typed text. The window reads its
 * data through a callback from the fixture's own Guild, which the tests change and then announce
 * with Changed. What the player asks for comes back as war terms in Asked or as guild numbers in
 * Put, so a test sees which guild a button meant.
 */
#include "hud/windows/guild/guild_window.h"

#include <gmock/gmock.h>

#include "engine/input/keys.h"
#include "support/hud_screen.h"

namespace hud {
namespace {

using engine::GuiId;
using testing::ElementsAre;

class GuildWindowTest : public tests::HudScreen {
 protected:
  GuildWindowTest() {
    // Hands out the address of the member, so a change to Guild is there at the next reading.
    window_.Guild = [this] { return &Guild; };
    window_.Rights = [] { return GuildRights{.Unions = true, .Wars = true}; };
    window_.FacesSomebody = [] { return true; };
    window_.United.Expel = [this](std::uint32_t guild) { Put.push_back(guild); };
    window_.Wars.Now = [] { return 1'000.0; };
    window_.Wars.Declare = [this](const WarPage::Terms& terms) { Asked = terms; };
    window_.Wars.GiveUp = [this](std::uint32_t guild) { Put.push_back(guild); };
    hud_.Guild = window_;
    hud_.Guild->Open = true;
    Frames(2);
  }
  engine::Vec2 Control(GuiId id) { return On(id, "Guild"); }

  net::GuildInfo Guild{
      .InGuild = true,
      .GuildId = 1,
      .Name = "Weavers",
      .Level = 3,
      .UnionName = "Weavers",
      .UnionGuilds = {{1, "Weavers", 3, 8, "Aldis"}, {2, "Salt Road", 2, 31, "Odo"}}};
  std::vector<std::uint32_t> Put;
  WarPage::Terms Asked;
  GuildWindow window_{hud_};
};

TEST_F(GuildWindowTest, AWarIsWrittenDownAndAskedFor) {
  window_.Page = GuildWindow::War;
  Frames(2);
  EXPECT_FALSE(engine_.Interface().PointOn(hud_, GuiId("do", 0).In("Guild"))) << "with nobody";
  Tap(Control("guild"));
  Script().Type(Now(), "Larks");
  Frames(2);
  Tap(Control("stake"));
  Script().Type(Now(), "50000");  // for the stake, not for the name
  Frames(2);
  // Ends the typing in the stake field; the war itself is asked for by the button below.
  Script().Tap(Now(), engine::Key::Return);
  Frames(2);
  Photograph("guild-war-form");
  Tap(Control({"do", 0}));
  EXPECT_EQ(Asked.Guild, "Larks");
  // Left untouched in the form, so this is what it begins with.
  EXPECT_EQ(Asked.Hours, 1);
  EXPECT_EQ(Asked.Stake, 50'000);

  Guild.WarOpponents = {{3, "Larks", 4'600}};
  // Needed after changing Guild directly, so that the page is built from the new opponents.
  window_.Changed();
  Frames(2);
  Photograph("guild-war");
  Tap(Control({"do", 1}));
  EXPECT_THAT(Put, ElementsAre(3)) << "the only one needn't be chosen";
}

TEST_F(GuildWindowTest, WhoeverLeadsTheUnionPutsAnotherGuildOut) {
  window_.Page = GuildWindow::Union;
  Frames(2);
  Photograph("guild-union");
  const auto choose = [this](std::uint64_t row) {
    Tap(On({"row", row}, GuiId("union").In("Guild")));
  };
  const GuiId expel = GuiId("do", 1).In("Guild");
  choose(0);
  EXPECT_FALSE(engine_.Interface().PointOn(hud_, expel)) << "nobody puts himself out";
  choose(1);
  Tap(Control({"do", 1}));
  EXPECT_THAT(Put, ElementsAre(2));
  // Now "Salt Road" stands first, so his guild no longer leads and loses the button.
  std::ranges::reverse(Guild.UnionGuilds);
  window_.Changed();
  Frames(2);
  EXPECT_FALSE(engine_.Interface().PointOn(hud_, expel)) << "the other one leads now";
}

}  // namespace
}  // namespace hud
