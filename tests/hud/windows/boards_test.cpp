/*
 * Runs one check over two windows that list what others offer. Each board is filled with a single
 * listing, its row is tapped, and then the join button has to follow Fits while the whisper button
 * stays. The template relies on both windows having the same callbacks and control names.
 */
#include "hud/windows/academy/guardian_window.h"
#include "hud/windows/party_match/party_match_window.h"
#include "support/hud_screen.h"

namespace hud {
namespace {

using engine::GuiId;

class BoardsTest : public tests::HudScreen {
 protected:
  // Of somebody else, who is chosen there.
  template <class Window>
  void ShowsWhetherHeMayJoin(const char* name) {
    SCOPED_TRACE(name);
    Window board(hud_);
    bool fits = true;
    board.Fits = [&fits](const auto&) { return fits; };
    board.Shown = [] {
      typename Window::Board all;
      all.Listings.emplace_back().Number = 1;
      return all;
    };
    board.Waits = []() -> std::optional<BoardWait> { return std::nullopt; };
    board.TurnTo = [](int) {};
    hud_.Windows.Bind(board);
    board.Open = true;
    Settle();
    Tap(On({"row", 0}, GuiId("listings").In(name)));
    for (const bool may : {true, false}) {
      // The callback reads this by reference, so the open board shows the change within two
      // frames.
      fits = may;
      Frames(2);
      const auto shows = [&](const char* button) {
        return engine_.Interface().PointOn(hud_, GuiId(button).In(name)).has_value();
      };
      EXPECT_EQ(shows("join"), may);
      EXPECT_TRUE(shows("whisper"));
    }
    // The board is a local, so the HUD has to forget it before it goes.
    hud_.Windows.Unbind(board);
  }
};

TEST_F(BoardsTest, NobodyIsAskedInVain) {
  ShowsWhetherHeMayJoin<GuardianWindow>("Guardian");
  ShowsWhetherHeMayJoin<PartyMatchWindow>("PartyMatch");
}

}  // namespace
}  // namespace hud
