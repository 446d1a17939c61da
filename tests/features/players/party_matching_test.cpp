/*
 * Plays the search for a party against a practice realm, whose made-up people agree, refuse or
 * keep silent. Orders set those people up, commands to the window search, select and join, and
 * running frames lets time pass for the game and the realm. The checks are about when the waiting
 * ends and when his own entry is taken off.
 */
#include "features/players/party_matching.h"

#include "features/chat/chat.h"
#include "features/heads/player_flags.h"
#include "features/messages/game_messages.h"
#include "features/own/own_character.h"
#include "features/players/own_party.h"
#include "features/players/party_kind.h"
#include "features/players/party_rows.h"
#include "features/players/people_in_view.h"
#include "features/players/player_questions.h"
#include "net/guard/guard_values.h"
#include "net/records/party.h"
#include "net/session/game_session.h"
#include "options/options_store.h"
#include "realm/groups/parties.h"
#include "realm/world/stand_ins.h"
#include "support/hud_screen.h"
#include "support/lone_session.h"

namespace features {
namespace {

class PartyMatchingTest : public tests::HudScreen {
 protected:
  // The listeners are hooked up before the realm joins the session, so that whatever it says on
  // joining finds them.
  PartyMatchingTest() {
    own_.OnSession(session_);
    questions_.OnSession(session_);
    kind_.OnSession(session_);
    party_.OnSession(session_);
    matching_.OnSession(session_);
    realm_.emplace(session_, Own);
  }
  void Order(const std::string& order) {
    ASSERT_TRUE(realm_->Realm.World.Obeys(*realm_->Realm.Player(), order));
    realm_->Answer();
  }
  // Runs frame by frame, ticking the questions and the matching itself. With answered false the
  // realm stands still, so no replies come and the matching has to give up by itself.
  void Show(double seconds, bool answered = true) {
    for (double shown = 0; shown < seconds; shown += FrameTime) {
      Frames(1);
      questions_.Tick(engine_.Time().RealTime());
      matching_.Tick(engine_.Time().RealTime());
      matching_.Check();
      if (answered) realm_->Pass(std::chrono::milliseconds(50));
    }
  }
  // Returns the window's own answer, "ok" if it took the command, and lets the realm deal with
  // what was sent.
  std::string Press(std::string_view word, const std::vector<std::string>& arguments = {}) {
    const std::string answer = hud_.PartyMatch->PartyMatchCommand(word, arguments);
    realm_->Answer();
    return answer;
  }

  net::GameSession session_;
  options::OptionsStore options_{engine_.Stored(), engine_.Pacing(), engine_.Phone()};
  OwnCharacterSource own_;
  net::GuardValueTable guard_;
  GameMessages messages_{data_, hud_};
  PeopleInView people_{data_};
  PlayerQuestions questions_{hud_, messages_, people_};
  PlayerFlags flags_{guard_};
  PartyKind kind_{guard_, engine_.Stored()};
  PartyRows rows_{{hud_, own_, messages_, options_, flags_}};
  OwnParty party_{{hud_, messages_, options_, kind_, rows_, people_, questions_}};
  Chat talks_{hud_, messages_, options_, engine_.Time(), folder_.Path()};
  PartyMatching matching_{{hud_, messages_, talks_, kind_, party_, questions_}};
  std::optional<tests::LoneSession> realm_;
};

TEST_F(PartyMatchingTest, EveryAnswerEndsTheWaitingAndSoDoesNone) {
  // The last word decides how they behave when asked: no refuses, yes agrees, and Edda, who has
  // none, says nothing.
  for (const char* one : {"Isolde 33 no", "Edda 33", "Piers 33 yes"})
    Order(std::string("!person ") + one);
  for (const char* one : {"Isolde", "Edda", "Piers"})
    Order(std::string("!as ") + one + " list Company");
  const auto waits = [this] { return hud_.PartyMatch->Waits().has_value(); };
  const auto join = [&](const char* row) {
    EXPECT_EQ(Press("select", {row}), "ok");
    EXPECT_EQ(Press("join"), "ok");
    EXPECT_TRUE(waits());
  };
  Press("search");
  join("1");
  Show(2);
  EXPECT_FALSE(waits()) << "refused";
  join("2");
  Show(31);
  EXPECT_FALSE(waits()) << "she hasn't said anything";
  join("2");
  // The realm is silent now, so the matching's own limit has to end the waiting, somewhere between
  // 34 and 36 seconds.
  Show(34, false);
  EXPECT_TRUE(waits());
  Show(2, false);
  EXPECT_FALSE(waits()) << "nothing has come at all";
  // The realm's time stood still meanwhile; this lets the request to Edda run out there before
  // others follow.
  realm_->Pass(std::chrono::seconds(40));

  // Of all that fit, in turn, until one takes him along.
  Press("auto");
  EXPECT_EQ(Press("autook"), "ok");
  // Another name and another search while it is under way must not throw it off.
  Press("name", {"something else"});
  Press("search");
  // Isolde's refusal, Edda's silence, which took up to 31 seconds above, and the yes from Piers
  // fit into 36.
  Show(36);
  EXPECT_EQ(session_.OwnCharacter().Party->Members.size(), 2u);
  EXPECT_FALSE(waits());
}

TEST_F(PartyMatchingTest, AFullPartyLooksForNobody) {
  Press("form");
  Press("name", {"Company"});
  Press("register");
  ASSERT_TRUE(hud_.PartyMatch->Shown().Own);
  Press("search");
  EXPECT_EQ(Press("select", {"1"}), "ok");
  EXPECT_NE(Press("join"), "ok") << "nobody asks himself";
  realm::Realm& world = realm_->Realm.World;
  // Seven join him one by one. The entry still stands with seven members, before Corvin comes, and
  // goes with the eighth.
  for (const char* one : {"Isolde", "Edda", "Piers", "Anwen", "Joss", "Tamsin", "Corvin"}) {
    EXPECT_TRUE(hud_.PartyMatch->Shown().Own) << one;
    Order(std::string("!person ") + one);
    // Joins them in the realm directly, without a request; Show then lets the news reach the
    // matching.
    world.Use<realm::Parties>().Join(*realm_->Realm.Player()->Character,
                                     *world.Use<realm::StandIns>().Find(one),
                                     net::SharesExperience);
    Show(0.2);
  }
  EXPECT_FALSE(hud_.PartyMatch->Shown().Own);
}

}  // namespace
}  // namespace features
