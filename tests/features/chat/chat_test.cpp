/*
 * Checks that a whisper to somebody known by an alias is shown under the alias and not under the
 * real name. The chat sends through a session whose only listener is the player himself, and
 * Answer delivers what comes back.
 */
#include "features/chat/chat.h"

#include "features/messages/game_messages.h"
#include "net/session/game_session.h"
#include "options/options_store.h"
#include "support/hud_screen.h"
#include "support/lone_session.h"

namespace features {
namespace {

class ChatTest : public tests::HudScreen {
 protected:
  ChatTest() {
    talks_.OnSession(session_);
    // Made only after the chat listens to the session, so that the chat misses nothing of its
    // beginning.
    realm_.emplace(session_, Own);
  }

  net::GameSession session_;
  options::OptionsStore options_{engine_.Stored(), engine_.Pacing(), engine_.Phone()};
  GameMessages messages_{data_, hud_};
  Chat talks_{hud_, messages_, options_, engine_.Time(), folder_.Path()};
  std::optional<tests::LoneSession> realm_;
};

// The only one there who hears a whisper is himself.
TEST_F(ChatTest, WhomHeKnowsByAnAliasHearsHimAndStaysUnnamed) {
  talks_.WhisperTo(Own.Name, "*Fox");
  EXPECT_EQ(hud_.Chat->Partner, "*Fox");
  talks_.Type("Good evening!", true);
  realm_->Answer();
  EXPECT_TRUE(hud_.Chat->Shows("*Fox")) << "the line has come back";
  EXPECT_EQ(hud_.Chat->Partners().front(), "*Fox");
  // Aliases belong to the character who learned them, so the same whisper now ends in the server's
  // error text.
  talks_.OnOtherCharacter();
  talks_.Type("$*Fox Good evening!", true);
  realm_->Answer();
  EXPECT_TRUE(hud_.Chat->Shows(messages_.ServerTextOf(0x2002)))
      << "who plays now knows nobody by that";
}

}  // namespace
}  // namespace features
