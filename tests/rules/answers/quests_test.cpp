/*
 * Plays quests through from the first talk to the reward. The fixture holds one character and one
 * dialogue; rules such as BeginTalk, CountKill or PlanReward return messages, and the character
 * changes when these are applied. So the helpers apply what they get before handing it on, and a
 * test can look at the messages as well as at what came of them. The order matters as in play: a
 * quest is taken from somebody who lists it, its goals are counted, and then the reward is
 * claimed.
 */
#include <gmock/gmock.h>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/quest_walk_table.h"
#include "net/records/bag_rules.h"
#include "rules/bag_moves.h"
#include "rules/quests/quest_goals.h"
#include "rules/quests/quest_marks.h"
#include "rules/quests/quest_rewards.h"
#include "rules/quests/quest_talks.h"
#include "rules/things.h"
#include "sample/server/game_tables.h"

namespace rules {
namespace {

using Page = net::TalkPage;
using Answer = net::AnswerTalkPage;

constexpr std::uint32_t Wool = 53, WoolAndMint = 54, Coat = 61, Lamps = 62, Lanterns = 64;

const Tables& All = sample::GameTables::Get();

// Finds the first message of one kind, or null. The pointer leads into the list, so it is of use
// just as long as the list lives; a list returned straight into the call lasts to the end of that
// statement.
template <class Message>
const Message* Said(const QuestMessages& messages) {
  for (const QuestMessage& message : messages)
    if (const auto* one = std::get_if<Message>(&message)) return one;
  return nullptr;
}

// Somebody who talks about quests, and keeps what comes of it.
class QuestRulesTest : public testing::Test {
 protected:
  QuestRulesTest() {
    own_.Level = 4;
    own_.BagSize = 40;
  }
  // Applies the messages to the character and passes them on, so that the next rule sees what they
  // changed.
  QuestMessages Keep(QuestMessages messages) {
    Apply(own_, messages);
    return messages;
  }
  // To the page of that quest, wherever it stands on the list.
  QuestMessages Ask(std::string_view npc, std::uint32_t quest) {
    // Each asking begins a new talk, which fills Listed afresh; a place found in an older list
    // would no longer hold.
    Keep(BeginTalk(dialog_, own_, All, npc));
    const auto at = std::ranges::find(dialog_.Listed, quest);
    // A quest he doesn't list gives an empty answer, which the tests read as nothing to say about
    // it.
    if (at == dialog_.Listed.end()) return {};
    // Answers are numbered from FirstOfList, so the third quest on the list is FirstOfList + 2.
    return Keep(
        AnswerTalk(dialog_, own_, All,
                   static_cast<std::uint8_t>(Answer::FirstOfList + (at - dialog_.Listed.begin()))));
  }
  bool Take(std::string_view npc, std::uint32_t quest) {
    const auto page = Ask(npc, quest);
    // Without a question on the page there is nothing to accept; that covers a quest missing from
    // the list as well.
    if (!Said<Page>(page) || Said<Page>(page)->Kind != Page::Shape::Question) return false;
    Keep(AnswerTalk(dialog_, own_, All, Answer::Accept));
    return HeldQuest(own_, quest) != nullptr;
  }
  bool IsDone(std::uint32_t quest) {
    const net::QuestEntry* held = HeldQuest(own_, quest);
    return held && IsFinished(*held);
  }
  void Kill(std::string_view monster, int count) {
    for (int i = 0; i < count; ++i) Keep(CountKill(own_, All, monster));
  }
  void Find(std::string_view code, std::uint16_t count) {
    const auto* row = All.Data().ObjectByCodeName(code);
    // Needs room in the bag, as the plan is followed at once. The 0 is no real slot: PlanGain
    // finds the place.
    net::ApplyMove(own_, *rules::PlanGain(own_, All, NewItem(*row, 0, count)));
    Keep(CountFinds(own_, All));
  }
  int Has(std::string_view code) {
    return net::CountBagItems(own_, All.Data().ObjectByCodeName(code)->Id);
  }
  // Applies a refusal too, and returns it so that a test can see why it failed.
  QuestReward Claim(std::uint32_t quest, std::vector<std::uint32_t> things = {}) {
    QuestReward reward = PlanReward(own_, All, {quest, std::move(things)});
    Apply(own_, reward.Messages);
    return reward;
  }

  net::OwnCharacterState own_;
  QuestDialog dialog_;
};

TEST_F(QuestRulesTest, AHuntIsOfferedCountedAndPaidOnce) {
  EXPECT_FALSE(Take("NPC_CH_ARMOR", Wool)) << "he gives none";
  Ask("NPC_CH_POTION", Wool);
  Keep(AnswerTalk(dialog_, own_, All, Answer::Refuse));
  // After a refusal there is no offer left, so accepting must do nothing.
  Keep(AnswerTalk(dialog_, own_, All, Answer::Accept));
  EXPECT_TRUE(own_.Quests.empty()) << "what was refused isn't offered any more";
  ASSERT_TRUE(Take("NPC_CH_POTION", Wool));
  EXPECT_FALSE(Take("NPC_CH_POTION", Wool)) << "he has it";

  Kill("MOB_CH_TOLLMAN", 3);
  Kill("MOB_CH_MANGNYANG", 11);
  // The three tollmen don't count: 11, not 14.
  EXPECT_EQ(own_.Quests[0].Goals[0].Counts[0], 11u);
  EXPECT_TRUE(Claim(Wool).Messages.size() == 1 && own_.FinishedQuests.empty());
  Kill("MOB_CH_MANGNYANG", 2);
  ASSERT_TRUE(IsDone(Wool));
  // 11 and 2 more would be 13, but the count stops at the 12 asked for.
  EXPECT_EQ(own_.Quests[0].Goals[0].Counts[0], 12u);

  ASSERT_TRUE(Said<net::QuestTalk>(Ask("NPC_CH_POTION", Wool)));
  // A bag that ends where its first slot would begin has no slots at all, so the potions of the
  // reward find no room.
  own_.BagSize = net::FirstBagSlot;
  const auto refused = Claim(Wool);
  ASSERT_TRUE(Said<net::ItemMoved>(refused.Messages));
  EXPECT_EQ(Said<net::ItemMoved>(refused.Messages)->Result.Code, BagFull);
  EXPECT_TRUE(IsDone(Wool) && own_.Gold == 0) << "all of it, or nothing";
  own_.BagSize = 40;
  EXPECT_EQ(Claim(Wool).Experience, 1'200);
  EXPECT_EQ(own_.Gold, 800u);
  EXPECT_EQ(Has("ITEM_ETC_HP_POTION_01"), 20);
  EXPECT_THAT(own_.FinishedQuests, testing::ElementsAre(Wool));
  EXPECT_EQ(Claim(Wool).Experience, 0);

  EXPECT_FALSE(Take("NPC_CH_POTION", Lamps)) << "he is too young";
  own_.Level = 9;
  EXPECT_TRUE(Take("NPC_CH_POTION", Lamps)) << "the one before it is done";
}

TEST_F(QuestRulesTest, HisListSaysWhatTheNextOneWants) {
  const auto said = [&](std::uint32_t quest) {
    const QuestMessages messages = TalkAbout(own_, All, quest);
    return Said<net::QuestTalk>(messages)
               ? std::string(All.Data().Text(Said<net::QuestTalk>(messages)->TextKey))
               : "";
  };
  EXPECT_EQ(said(WoolAndMint), "") << "he has no such quest";
  ASSERT_TRUE(Take("NPC_CH_POTION", WoolAndMint));
  EXPECT_THAT(said(WoolAndMint), testing::HasSubstr("rams"));
  Find("ITEM_QSP_ALL_POTION_1_01", 10);
  EXPECT_THAT(said(WoolAndMint), testing::HasSubstr("hoppers"));
  Find("ITEM_QSP_ALL_POTION_1_02", 5);
  EXPECT_THAT(said(WoolAndMint), testing::HasSubstr("Weaver Anwen"));
}

TEST_F(QuestRulesTest, ATalkBeginsWithHisOwnWords) {
  const auto greeting = [](std::string_view npc) {
    return std::string(All.Data().ObjectByCodeName(npc)->DescriptionKey);
  };
  const auto begins = [this](std::string_view npc) {
    return Said<Page>(BeginTalk(dialog_, own_, All, npc))->TextKey;
  };
  EXPECT_EQ(begins("NPC_CH_SMITH"), greeting("NPC_CH_SMITH"));
  EXPECT_EQ(begins("NPC_CH_POTION"), "SN_TALK_QNO_CH_POTION_1_00");
  // Goes through a copy, because Take begins a talk each time and that rewrites dialog_.Listed
  // under the loop.
  for (const std::uint32_t quest : std::vector(dialog_.Listed))
    ASSERT_TRUE(Take("NPC_CH_POTION", quest));
  Kill("MOB_CH_MANGNYANG", 12);
  EXPECT_EQ(begins("NPC_CH_POTION"), greeting("NPC_CH_POTION")) << "the meadow is free again";
}

TEST_F(QuestRulesTest, WhatIsAskedForIsCountedInTheBagAndTaken) {
  ASSERT_TRUE(Take("NPC_CH_POTION", WoolAndMint));
  EXPECT_THAT(FindsOf(own_, All, "MOB_CH_MANGNYANG"),
              testing::ElementsAre("ITEM_QSP_ALL_POTION_1_01"));
  // 10 are asked for, so 4 of the 14 stay in the bag when the reward is claimed.
  Find("ITEM_QSP_ALL_POTION_1_01", 14);
  EXPECT_TRUE(FindsOf(own_, All, "MOB_CH_MANGNYANG").empty()) << "enough";
  Find("ITEM_QSP_ALL_POTION_1_02", 5);
  ASSERT_TRUE(IsDone(WoolAndMint));
  const std::uint8_t mint = own_.Inventory.back().Slot;
  // Things can leave the bag before the reward, so with 4 of 5 the finished quest opens again.
  net::SetCount(own_, mint, 4);
  Keep(CountFinds(own_, All));
  EXPECT_FALSE(IsDone(WoolAndMint)) << "some of it is gone again";
  net::SetCount(own_, mint, 5);
  Keep(CountFinds(own_, All));
  Claim(WoolAndMint);
  EXPECT_EQ(Has("ITEM_QSP_ALL_POTION_1_01"), 4);
  EXPECT_EQ(Has("ITEM_QSP_ALL_POTION_1_02"), 0);
}

TEST_F(QuestRulesTest, AMessageIsCarriedAndItsRewardChosen) {
  ASSERT_TRUE(Take("NPC_CH_SMITH", Coat));
  EXPECT_TRUE(Ask("NPC_CH_SMITH", Coat).empty()) << "the storekeeper waits for it";
  ASSERT_TRUE(Said<Page>(Ask("NPC_CH_WAREHOUSE_M", Coat)));
  ASSERT_TRUE(IsDone(Coat));
  const std::uint32_t sword = All.Data().ObjectByCodeName("ITEM_CH_SWORD_01_A")->Id,
                      shield = All.Data().ObjectByCodeName("ITEM_CH_SHIELD_01_A")->Id;
  // Exactly one of the things offered must be named: none, two, the same twice or a strange id are
  // each refused.
  for (const std::vector<std::uint32_t>& wrong :
       {std::vector<std::uint32_t>{}, {sword, shield}, {sword, sword}, {61401u}})
    EXPECT_TRUE(Said<net::RequestRefused>(Claim(Coat, wrong).Messages));
  Claim(Coat, {shield});
  EXPECT_EQ(Has("ITEM_CH_SHIELD_01_A"), 1);
  EXPECT_EQ(Has("ITEM_CH_SWORD_01_A"), 0);
}

TEST_F(QuestRulesTest, WhoeverHasAStoryTellsItOnce) {
  ASSERT_TRUE(Take("NPC_CH_WAREHOUSE_M", Lanterns));
  const auto told = Ask("NPC_CH_SPECIALTY", Lanterns);
  ASSERT_TRUE(Said<net::QuestText>(told));
  EXPECT_EQ(Said<net::QuestText>(told)->Kind, net::QuestText::What::Scene);
  EXPECT_EQ(Said<net::QuestText>(told)->TextKey, "qno_ch_hwan_1_5");
  EXPECT_TRUE(IsDone(Lanterns) && Ask("NPC_CH_SPECIALTY", Lanterns).empty());
}

TEST_F(QuestRulesTest, WhatIsGivenUpBeginsAnew) {
  ASSERT_TRUE(Take("NPC_CH_POTION", WoolAndMint));
  Find("ITEM_QSP_ALL_POTION_1_01", 7);
  Keep(GiveUp(own_, All, WoolAndMint));
  EXPECT_TRUE(own_.Quests.empty() && own_.FinishedQuests.empty());
  ASSERT_TRUE(Take("NPC_CH_POTION", WoolAndMint));
  // Seven were counted before; the quest taken again starts from 0.
  EXPECT_EQ(own_.Quests[0].Goals[0].Counts[0], 0u);
}

// An answer is about what stood on the page, and a talk begins without the one before.
TEST_F(QuestRulesTest, AnswersMeanWhatWasRead) {
  Keep(BeginTalk(dialog_, own_, All, "NPC_CH_POTION"));
  const auto listed = dialog_.Listed;
  ASSERT_GE(listed.size(), 2u);
  // With the first quest done, a list made now could lack it. The answer still has to mean the
  // second line he read, listed[1].
  own_.FinishedQuests = {listed[0]};
  const auto page = Keep(AnswerTalk(dialog_, own_, All, Answer::FirstOfList + 1));
  EXPECT_EQ(Said<Page>(page)->TextKey, All.Data().QuestWalks->Quests().Find(listed[1])->OfferKey);
  Keep(BeginTalk(dialog_, own_, All, "NPC_CH_POTION"));
  Keep(AnswerTalk(dialog_, own_, All, Answer::Accept));
  EXPECT_TRUE(own_.Quests.empty()) << "nobody has offered anything in this talk";
}

TEST_F(QuestRulesTest, SignsLeadThereAndBack) {
  const auto kinds = [this](std::string_view npc) {
    std::vector<int> found;
    for (const net::QuestMapMark& mark : QuestMarks(own_, All))
      if (mark.RefId == All.Data().ObjectByCodeName(npc)->Id) found.push_back(mark.Kind);
    return found;
  };
  EXPECT_THAT(kinds("NPC_CH_POTION"), testing::Each(1));
  ASSERT_TRUE(Take("NPC_CH_POTION", Wool));
  const auto marks = QuestMarks(own_, All);
  // A mark without a RefId stands for a place and not for somebody.
  EXPECT_TRUE(std::ranges::any_of(marks, [](const net::QuestMapMark& mark) {
    return mark.RefId == 0 && mark.Position.Region != 0;
  })) << "to the rams";
  Kill("MOB_CH_MANGNYANG", 12);
  // A quest that can be taken shows as 1, one ready to be paid as 3.
  EXPECT_EQ(kinds("NPC_CH_POTION").front(), 3);
}

}  // namespace
}  // namespace rules
