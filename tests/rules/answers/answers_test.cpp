/*
 * Asks the rules for their answer to a player's wishes and checks what is granted, refused and
 * charged. Each test builds a character, hands him with the shared tables to PlanAnswer, and reads
 * the result code, the points or the count left. Refusals are tested by lifting one obstacle after
 * the other, so the order of the steps inside a test matters.
 */
#include <gtest/gtest.h>

#include "gamedata/tables/level_table.h"
#include "gamedata/tables/skill_row.h"
#include "gamedata/tables/skill_table.h"
#include "net/records/bag_rules.h"
#include "rules/influences.h"
#include "rules/learning.h"
#include "rules/skill_use.h"
#include "rules/things.h"
#include "sample/server/game_tables.h"

namespace rules {
namespace {

const Tables& All = sample::GameTables::Get();

// Throws instead of returning nothing, so a code missing from the tables fails the test with its
// name. The reference points into the shared tables and must not be changed.
const gamedata::ObjectRow& Row(std::string_view code) {
  const auto* row = All.Data().ObjectByCodeName(code);
  if (!row) throw std::logic_error("no " + std::string(code));
  return *row;
}

// Wears a blade, and carries draughts and a better one.
net::OwnCharacterState Somebody() {
  net::OwnCharacterState own;
  // His level just suffices for the plain blade; the better one has to lie above it, which a test
  // below asserts.
  own.Level = Row("ITEM_CH_BLADE_03_A").Level;
  own.BagSize = 40;
  own.Gold = 500;
  // NewItem takes the row, the slot and, for the draughts, how many: slot 6 is the hand, 13 and 14
  // are in the bag.
  own.Inventory = {NewItem(Row("ITEM_CH_BLADE_03_A"), 6),
                   NewItem(Row("ITEM_ETC_HP_POTION_01"), 13, 2),
                   NewItem(Row("ITEM_CH_TBLADE_09_B_RARE"), 14)};
  return own;
}

TEST(SkillUseTest, AsksForTheWeaponAndWhateverElseTheSkillNames) {
  net::OwnCharacterState own = Somebody();  // with a blade
  gamedata::SkillRow skill;
  // Either of the two kinds will do, and the blade in his hand is one of them.
  skill.Weapon1 = 2;
  skill.Weapon2 = 3;
  EXPECT_TRUE(SkillUsableWithEquipment(skill, own, All.Data()));
  constexpr auto Needs = static_cast<std::int32_t>(gamedata::SkillTag("reqn"));
  const std::int32_t shield[] = {Needs, 4, 1};
  skill.Parameters = gamedata::SkillParameters(shield);
  EXPECT_FALSE(SkillUsableWithEquipment(skill, own, All.Data()));
  own.Inventory.push_back(NewItem(Row("ITEM_CH_SHIELD_01_A"), 7));
  EXPECT_TRUE(SkillUsableWithEquipment(skill, own, All.Data()));
  // The shield is still worn, so this refusal can only come from the weapon.
  skill.Weapon1 = skill.Weapon2 = 6;
  EXPECT_FALSE(SkillUsableWithEquipment(skill, own, All.Data()));
}

TEST(AnswersTest, WishesAboutThingsAreGrantedOrRefused) {
  net::OwnCharacterState own = Somebody();
  constexpr std::uint32_t Hare = 7;
  // A pet's bag is found by its kind together with the pet's id, so a wish without the right id
  // finds no bag and is refused.
  own.Bags[{net::BagKind::Pet, Hare}] = {{NewItem(Row("ITEM_ETC_HP_POTION_01"), 2)}, 28};
  ASSERT_GT(Row("ITEM_CH_TBLADE_09_B_RARE").Level, own.Level);
  using enum net::MoveKind;
  const struct {
    const char* What;
    net::ItemMove Wish;
    int Refusal;  // 0: granted
  } cases[] = {
      {"off", {.Source = 6, .Target = 20, .Count = 0}, 0},
      {"a better blade on", {.Source = 14, .Target = 6, .Count = 0}, CannotLieThere},
      {"the worn one to where the better lies", {.Source = 6, .Target = 14}, CannotLieThere},
      {"nothing", {.Source = 30, .Target = 31}, CannotLieThere},
      {"draughts thrown away", {.Kind = Drop, .Source = 13}, 0},
      {"the blade out of the hand", {.Kind = Drop, .Source = 6}, CannotBeDropped},
      {"what the hare carries", {.Kind = DropFromPet, .Source = 2, .PetId = Hare}, 0},
      {"what no pet carries", {.Kind = DropFromPet, .Source = 2}, CannotBeDropped},
      {"more gold than there is", {.Kind = DropGold, .Gold = 501}, NotEnoughGold},
      {"all gold", {.Kind = DropGold, .Gold = 500}, 0},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.What);
    // One wish may lead to several moves; the first carries the verdict, and the list must not be
    // empty before it is read.
    const auto moves = PlanAnswer(own, All, test.Wish);
    ASSERT_FALSE(moves.empty());
    EXPECT_EQ(moves[0].Result.Done() ? 0 : moves[0].Result.Code, test.Refusal);
  }
}

TEST(AnswersTest, ADraughtIsUsedUpAndGivesWhatItsColourSays) {
  const net::OwnCharacterState own = Somebody();
  const gamedata::ObjectRow& red = Row("ITEM_ETC_HP_POTION_01");
  // Two draughts lie in slot 13 and own is const, so using one leaves 1 and the later questions
  // still find both.
  EXPECT_EQ(PlanAnswer(own, All, net::UseItem{13, red.TypeWord()}).CountLeft, 1);
  EXPECT_EQ(PlanAnswer(own, All, net::UseItem{13, 1}).Result.Code, ItemGone)
      << "something else lies there by now";
  // Here slot and type word agree, but a blade cannot be used up, so the answer is the same as for
  // a thing that has gone.
  EXPECT_EQ(PlanAnswer(own, All, net::UseItem{6, Row("ITEM_CH_BLADE_03_A").TypeWord()}).Result.Code,
            ItemGone);
  // A copy, so that changing its type does not touch the shared tables.
  gamedata::ObjectRow firework = Row("ITEM_ETC_FIREWORK_01");
  EXPECT_TRUE(HasUse(firework));
  firework.TypeId4 = 1;
  EXPECT_FALSE(HasUse(firework)) << "an effect alone makes nothing burst";
  const Draught blue = DraughtOf(Row("ITEM_ETC_MP_POTION_01")),
                green = DraughtOf(Row("ITEM_ETC_VIGOR_POTION_01"));
  EXPECT_TRUE(DraughtOf(red).Health > 0 && DraughtOf(red).Mana == 0);
  EXPECT_TRUE(blue.Health == 0 && blue.Mana > 0);
  EXPECT_TRUE(green.Health > 0 && green.Mana > 0);
  EXPECT_FALSE(HasUse(Row("ITEM_ETC_COLLECTION_LAMP"))) << "it would be gone for nothing";

  const gamedata::ObjectRow& thread = Row("ITEM_MALL_NASRUN_EXTENSION");
  net::OwnCharacterState weaver = own;
  weaver.Inventory.push_back(NewItem(thread, 20));
  const net::UseItem sew{20, thread.TypeWord()};
  EXPECT_FALSE(PlanAnswer(weaver, All, sew).Result.Done()) << "there is no spirit to renew";
  // The thread works only on a spirit worn in its own slot; with it there the same wish is
  // granted.
  weaver.AvatarItems = {NewItem(*All.Data().ObjectById(24409), SpiritSlot)};
  EXPECT_TRUE(PlanAnswer(weaver, All, sew).Result.Done());
}

TEST(AnswersTest, LearningTakesWhatComesBeforeAndItsPrice) {
  const auto skills = All.Data().Skills->All();
  // Looks for a first level that needs its mastery above 1, costs points and rests on no other
  // skill. Each refusal below then has a single cause: first the mastery, later the points.
  const auto skill = std::ranges::find_if(skills, [](const gamedata::SkillRow& row) {
    return row.Masteries[0] != 0 && row.Level == 1 && row.MasteryLevels[0] > 1 &&
           row.SkillPoints > 0 && row.RequiredGroups[0] == 0;
  });
  ASSERT_NE(skill, skills.end());
  net::OwnCharacterState own;
  own.Level = 100;
  const auto price = static_cast<std::uint32_t>(skill->SkillPoints);
  own.SkillPoints = price;
  own.Masteries = {{skill->Masteries[0], 1}};
  const auto learn = [&] { return PlanAnswer(own, All, net::LearnSkill{skill->Id}); };
  EXPECT_EQ(learn().Message.Result.Code, NeedsMore);
  own.Masteries[0].Level = static_cast<std::uint8_t>(skill->MasteryLevels[0]);
  EXPECT_TRUE(learn().Message.Result.Done());
  EXPECT_EQ(learn().Points, price);
  // He had exactly the price, so one point less is already too little.
  --own.SkillPoints;
  EXPECT_EQ(learn().Message.Result.Code, NotEnoughPoints);
  own.Skills = {skill->Id};
  EXPECT_EQ(learn().Points, 0u) << "it is known already";

  const net::RaiseMastery raise{skill->Masteries[0]};
  own.SkillPoints = 1'000'000;
  const int next = own.Masteries[0].Level + 1;
  EXPECT_EQ(PlanAnswer(own, All, raise).Message.Level, next);
  EXPECT_EQ(PlanAnswer(own, All, raise).Points,
            static_cast<std::uint32_t>(All.Data().Levels->SkillPoints(next)));
  // A mastery may not rise above the character's own level: both are now equal, so the next step
  // is refused despite the many points.
  own.Level = own.Masteries[0].Level;
  EXPECT_EQ(PlanAnswer(own, All, raise).Message.Result.Code, NeedsMore);
}

// Level by level up, as many as one likes down; what others rest on stays.
TEST(AnswersTest, SkillsAreTakenBackForTheirPoints) {
  const gamedata::ReferenceData& data = All.Data();
  // The ids 77 to 80 are the four levels of one skill, so the level is id - First + 1, for example
  // 80 - 77 + 1 = 4.
  constexpr std::uint32_t First = 77, Second = 78, Fourth = 80, Swords = 257;
  const gamedata::ObjectRow& potion = Row("ITEM_MALL_SKILL_RESTORATION_POTION");
  net::OwnCharacterState own;
  own.Level = 20;
  own.SkillPoints = 1'000;
  own.Masteries = {{Swords, 20}};
  EXPECT_EQ(PlanAnswer(own, All, net::LearnSkill{Second}).Message.Result.Code, LevelBeforeFirst);
  for (std::uint32_t id = First; id <= Fourth; ++id) {
    ASSERT_TRUE(PlanAnswer(own, All, net::LearnSkill{id}).Message.Result.Done()) << id;
    // PlanAnswer only says what would happen; SetKnownLevel makes the level known, and the next
    // round needs that. It replaces the level below, so only 80 remains in the list.
    SetKnownLevel(own, All, *data.SkillById(id), static_cast<int>(id - First) + 1);
  }
  EXPECT_EQ(own.Skills, std::vector{Fourth}) << "one level at a time";
  const auto back = [&](int level) {
    return PlanAnswer(own, All,
                      net::WithdrawSkill{potion.Id, Fourth, static_cast<std::uint8_t>(level)});
  };
  // With neither potion nor gold the potion is missed first; once it is there, the gold is.
  EXPECT_EQ(back(2).Message.Result.Code, PotionMissing);
  own.Inventory = {NewItem(potion, 13)};
  EXPECT_EQ(back(2).Message.Result.Code, TooLittleGold);
  own.Gold = 1'000'000;
  // Level 4 is what he has, so there is nothing to take back.
  EXPECT_EQ(back(4).Message.Result.Code, NeedsMore);
  // Going from 4 to 2 gives up levels 4 and 3, the ids 80 and 79, and returns the points of both.
  EXPECT_EQ(back(2).Points, static_cast<std::uint32_t>(data.SkillById(79)->SkillPoints +
                                                       data.SkillById(Fourth)->SkillPoints));
  const auto mastery = [&](int level) {
    return PlanAnswer(own, All,
                      net::WithdrawMastery{potion.Id, Swords, static_cast<std::uint8_t>(level)});
  };
  // The skill still known rests on this mastery and needs more than 3. Going from 20 to 19 is
  // allowed and returns the points of level 20.
  EXPECT_EQ(mastery(3).Message.Result.Code, StillNeeded);
  EXPECT_EQ(mastery(19).Points, static_cast<std::uint32_t>(data.Levels->SkillPoints(20)));
}

}  // namespace
}  // namespace rules
