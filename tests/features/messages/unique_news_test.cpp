/*
 * Checks the sentences told when a unique monster appears or is killed. Notices raised on the
 * session go through UniqueNews, which passes each finished text to its subscribers; the test
 * gathers them in order and compares the whole list.
 */
#include "features/messages/unique_news.h"

#include "features/messages/game_messages.h"
#include "net/session/game_session.h"
#include "options/options_store.h"
#include "support/hud_screen.h"

namespace features {
namespace {

class UniqueNewsTest : public tests::HudScreen {
 protected:
  options::OptionsStore options_{engine_.Stored(), engine_.Pacing(), engine_.Phone()};
  GameMessages messages_{data_, hud_};
  UniqueNews news_{data_, messages_, options_};
  net::GameSession session_;
};

TEST_F(UniqueNewsTest, AKillWithoutAKnownKillerHasItsOwnWords) {
  using Notice = net::UniqueMonsterNotice;
  using enum Notice::News;
  constexpr std::uint32_t Queen = 1982;
  std::vector<std::string> told;
  // The subscription is held to the end of the test, so that every text raised below is gathered.
  const auto heard = news_.Told.Subscribe(
      [&told](const Notice&, const std::string& text) { told.push_back(text); });
  news_.OnSession(session_);
  session_.Raise(Notice{.Kind = Appeared, .RefId = Queen});
  session_.Raise(Notice{.Kind = Killed, .RefId = Queen, .Killer = "Corvin"});
  // A killer given as unknown and a kill marked as anyone's lead to the same words, which name
  // nobody.
  session_.Raise(Notice{.Kind = Killed, .RefId = Queen, .Killer = Notice::Unknown});
  session_.Raise(Notice{.Kind = Killed, .RefId = Queen, .Anyone = true});
  // A kind that is not known tells nothing: five notices go in and four texts come out.
  session_.Raise(Notice{.Kind = Notice::News{0x0C07}, .RefId = Queen});
  EXPECT_EQ(told,
            (std::vector<std::string>{
                "The Striped Queen was seen in the vale!", "Corvin has defeated The Striped Queen!",
                "The Striped Queen has fallen.", "The Striped Queen has fallen."}));

  constexpr std::uint32_t Ram = 1933;  // no unique one by nature
  told.clear();
  // For a monster that is not unique the appearance has a plainer sentence, while the words for a
  // kill stay the same.
  session_.Raise(Notice{.Kind = Appeared, .RefId = Ram});
  session_.Raise(Notice{.Kind = Killed, .RefId = Ram, .Killer = "Corvin"});
  session_.Raise(Notice{.Kind = Killed, .RefId = Ram, .Anyone = true});
  EXPECT_EQ(told,
            (std::vector<std::string>{"Crag Ram has appeared!", "Corvin has defeated Crag Ram!",
                                      "Crag Ram has fallen."}));
}

}  // namespace
}  // namespace features
