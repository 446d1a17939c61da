#include "realm/groups/unions.h"

#include <gmock/gmock.h>

#include "guild_people.h"
#include "net/records/chat.h"
#include "net/records/guild_relations.h"
#include "realm/world/outfits.h"
#include "realm/world/stand_ins.h"
#include "rules/guild_relations.h"

namespace realm {
namespace {

using testing::ElementsAre;

class UnionsTest : public GuildPeople {
 protected:
  // Leads a guild of his own, and agrees to everything.
  PracticeCharacter& Leader(const std::string& name, const std::string& guild) {
    net::SpawnRecord shown = MadeUpPlayer(name);
    shown.GuildName = guild;
    PracticeCharacter& one = World.Use<StandIns>().Come(shown);
    one.Kept.Of<Manner>().Accepts = true;
    return one;
  }
  void Unite(PracticeCharacter& master, const PracticeCharacter& other) {
    EXPECT_EQ(All().Invite(master, &other), 0);
    World.Clock.Skip(std::chrono::seconds(2));
    Answer();
  }
  static std::vector<std::string> GuildsOf(const net::GuildInfo& guild) {
    std::vector<std::string> names;
    for (const net::UnionGuild& one : guild.UnionGuilds) names.push_back(one.Name);
    return names;
  }
  // The guild has to exist, for what Find returns is used unchecked.
  const net::GuildInfo& InfoOf(const char* guild) { return World.Guilds.Find(guild)->Info; }
  Unions& All() { return World.Use<Unions>(); }
};

TEST_F(UnionsTest, GuildsStandTogetherUntilOneIsLeft) {
  auto aldis = Enter(0, "Aldis"), mirelle = Enter(0, "Mirelle"), corvin = Enter(1, "Corvin");
  EXPECT_THAT(GuildsOf(aldis->Guild()), ElementsAre("Weavers", "Salt Road"));
  // The union has two guilds, so when one leaves the other would be alone, and its union name must
  // go too.
  Send(*aldis, net::LeaveUnion());
  EXPECT_EQ(aldis->Guild().UnionName, "");
  EXPECT_EQ(InfoOf("Salt Road").UnionName, "") << "nobody is a union alone";

  ASSERT_EQ(Hall().Found(*mirelle->Who, "Larks"), 0);
  Answer();
  // First the one who asks lacks the post for it, then the one who is asked isn't the master of
  // his guild. Each is refused for a reason of its own.
  Send(*corvin, net::InviteToUnion{mirelle->Who->State.UniqueId});
  EXPECT_THAT(corvin->Refused, ElementsAre(net::NotForHisPost));
  Send(*mirelle, net::InviteToUnion{corvin->Who->State.UniqueId});
  EXPECT_THAT(mirelle->Refused, ElementsAre(net::NoMasterOfAnother));
  // The same invitation is turned down once and then accepted, so a refusal must not stand in the
  // way of asking again.
  for (const bool accepts : {false, true}) {
    Send(*mirelle, net::InviteToUnion{aldis->Who->State.UniqueId});
    Send(*aldis, net::AnswerUnionInvitation{{accepts}});
  }
  EXPECT_EQ(mirelle->Refused.back(), net::GuildInvitationRefused);
  EXPECT_THAT(GuildsOf(corvin->Guild()), ElementsAre("Larks", "Weavers"));
  EXPECT_EQ(Seen(*corvin).UnionName, "Larks") << "over the heads of all";

  std::vector<std::string> heard;
  const auto ears = corvin->Session.On<net::ChatLineReceived>(
      [&](const net::ChatLineReceived& line) { heard.push_back(line.Text); });
  Send(*mirelle, net::SendChat{net::ChatKind::Union, "", "Bread is ready"});
  EXPECT_THAT(heard, ElementsAre("Bread is ready"));

  PracticeCharacter& wilmot = Leader("Wilmot", "Ravens");
  // Aldis brings in a third guild although the Larks head the list. It goes to the end, since the
  // guilds stand in the order in which they joined.
  Unite(*aldis->Who, wilmot);
  EXPECT_THAT(GuildsOf(mirelle->Guild()), ElementsAre("Larks", "Weavers", "Ravens"));
  // What they see of each other follows.
  EXPECT_EQ(mirelle->Guild().UnionGuilds[1].Master, "Aldis");
  // The master has changed in one guild, and the copy that the members of another one hold must
  // change with him.
  Send(*aldis, net::PassMaster{corvin->Who->Number});
  World.Clock.Skip(std::chrono::seconds(2));
  Answer();
  EXPECT_EQ(mirelle->Guild().UnionGuilds[1].Master, "Corvin");
  EXPECT_EQ(All().Expel(wilmot, aldis->Guild().GuildId), net::NotLeadingUnion);

  // It keeps its name without the guild that gave it, and another one of that name isn't the same.
  ASSERT_EQ(Hall().Disband(*mirelle->Who), 0);
  ASSERT_EQ(Hall().Found(*mirelle->Who, "Larks"), 0);
  Unite(*mirelle->Who, Leader("Odo", "Owls"));
  EXPECT_THAT(GuildsOf(corvin->Guild()), ElementsAre("Weavers", "Ravens"));
  EXPECT_EQ(corvin->Guild().UnionName, mirelle->Guild().UnionName);
  Send(*mirelle, net::SendChat{net::ChatKind::Union, "", "Is anybody there?"});
  // Both unions are now called Larks, yet her line stays in her own. Corvin has still heard just
  // the one from before.
  EXPECT_EQ(heard.size(), 1u);

  // With the founders gone the Weavers stand first, and their new master may expel. That leaves
  // one guild, so the union ends for it as well.
  Send(*corvin, net::ExpelUnionGuild{InfoOf("Ravens").GuildId});
  EXPECT_EQ(corvin->Guild().UnionName, "");
  EXPECT_EQ(Seen(*aldis).UnionName, "");
}

TEST_F(UnionsTest, HoldsEightGuildsAndEachOnce) {
  PracticeCharacter& first = Leader("Orla", "Guild 1");
  // The first guild is there already, so counting from 2 up to the limit fills the union exactly,
  // and the next invitation finds it full.
  for (std::size_t count = 2; count <= rules::MostUnionGuilds; ++count)
    Unite(first, Leader("Odo " + std::to_string(count), "Guild " + std::to_string(count)));
  PracticeCharacter &ninth = Leader("Maud", "Ravens"), &tenth = Leader("Hew", "Owls");
  EXPECT_EQ(All().Invite(first, &ninth), net::UnionIsFull);
  Unite(ninth, tenth);
  // Here it is the guild being asked that already stands in a union.
  EXPECT_EQ(All().Invite(tenth, &first), net::GuildHasUnion);
  // Both have said yes to somebody else meanwhile: the first answer counts.
  PracticeCharacter& free = Leader("Bram", "Elks");
  EXPECT_EQ(All().Leave(first), 0);
  // Neither has a union at this moment, so both invitations are sent and both will be accepted.
  // Once the first yes has joined them, the second must not add either guild again: the list holds
  // 2.
  EXPECT_EQ(All().Invite(first, &free), 0);
  EXPECT_EQ(All().Invite(free, &first), 0);
  World.Clock.Skip(std::chrono::seconds(2));
  Answer();
  EXPECT_EQ(InfoOf("Elks").UnionGuilds.size(), 2u);
}

}  // namespace
}  // namespace realm
