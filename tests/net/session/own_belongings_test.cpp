#include <gtest/gtest.h>

#include "net/records/world.h"
#include "net/session/game_session.h"

namespace net {
namespace {

TEST(OwnBelongingsTest, AChangeOfPlaceKeepsWhatIsToldApart) {
  GameSession session;
  const OwnCharacterState& own = session.OwnCharacter();
  session.Raise(GuildReceived{{.InGuild = true, .Name = "Millers"}});
  OwnCharacterReceived told;
  told.Name = "Anna";
  session.Raise(told);
  session.OwnCharacter().QuickSlots = {{1, 0x46, 3}};  // not saved yet
  session.Raise(told);
  EXPECT_EQ(own.Guild.Name, "Millers");
  EXPECT_EQ(own.QuickSlots.size(), 1u);
  told.Name = "Ben";
  session.Raise(told);
  EXPECT_TRUE(own.QuickSlots.empty());
}

}  // namespace
}  // namespace net
