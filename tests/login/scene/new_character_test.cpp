/*
 * Checks the making of a character and the fade that hides a change of stage. NewCharacter turns
 * the choices on screen into the request for the server and into the look of the figure, and
 * NameProblem tells why a name can't be used. StageFade is driven by Step, which returns true at
 * the moment the stage may be changed. Its tests feed it made-up frame times, so nothing really
 * waits.
 */
#include "login/characters/new_character.h"

#include <gmock/gmock.h>

#include "gamedata/store/game_snapshot.h"
#include "login/characters/stage_fade.h"

namespace login {
namespace {

TEST(NewCharacterTest, IsSentAsTheServersKnowIt) {
  NewCharacter choices{.NameText = " Wren ",
                       .Female = true,
                       .FigureIndex = 3,
                       .HeightStep = 0,
                       .VolumeStep = 4,
                       .ClothIndex = 1,
                       .WeaponIndex = 3};
  const net::CharacterOp request = choices.Request();
  EXPECT_EQ(request.Name, "Wren");
  EXPECT_EQ(request.ModelId, 1923u);
  // The volume step fills the upper four bits and the height step the lower: 4 and 0 give 0x40.
  EXPECT_EQ(request.Scale, 0x40);
  EXPECT_EQ(request.Chest, 3649u);
  EXPECT_EQ(request.Legs, 3650u);
  EXPECT_EQ(request.Feet, 3651u);
  EXPECT_EQ(request.Weapon, 3634u);
  EXPECT_EQ(choices.FigureName(), "FIGHTER");
  EXPECT_EQ(choices.Look().Worn.size(), 4u);
  // Weapon 0 means none, so just the three pieces of clothing remain.
  choices.WeaponIndex = 0;
  EXPECT_EQ(choices.Look().Worn.size(), 3u);
}

// Both ends of the length are allowed: W2 has 2 characters and Wren_of_Vale has 12. A null Problem
// marks a name that must pass with an empty answer. The reference data is empty, so just the rules
// on length and characters can refuse a name here.
TEST(NewCharacterTest, KnowsWhichNamesNoServerTakes) {
  const struct {
    const char *Name, *Problem;
  } cases[] = {{"W", "2 to 12"},          {"Wrenofthevales", "2 to 12"},
               {"", "2 to 12"},           {"Wren-of", "Invalid"},
               {"two words", "Invalid"},  {"J\u00f6rg", "Invalid"},
               {"Wren_of_Vale", nullptr}, {"W2", nullptr}};
  for (const auto& [name, problem] : cases)
    if (problem)
      EXPECT_THAT(NameProblem(name, *gamedata::EmptyReferenceData()), testing::HasSubstr(problem))
          << name;
    else
      EXPECT_EQ(NameProblem(name, *gamedata::EmptyReferenceData()), "") << name;
}

TEST(StageFadeTest, ChangesTheStageInTheDark) {
  StageFade fade;
  EXPECT_TRUE(fade.Begin(0.1));
  EXPECT_FALSE(fade.Begin()) << "it is getting dark already";
  int changes = 0;
  double changedAt = 0;
  for (int i = 1; fade.Running(); ++i) {
    // The opacity is read before the step, because the frame already on screen must be fully dark
    // when the stage changes.
    const float before = fade.Opacity();
    if (!fade.Step(0.05)) continue;
    ++changes;
    changedAt = i * 0.05;
    EXPECT_FLOAT_EQ(before, 1);
  }
  EXPECT_EQ(changes, 1);
  // The tolerance is one step of 0.05 and a little for rounding.
  EXPECT_NEAR(changedAt, 0.35, 0.051);
}

TEST(StageFadeTest, ChangesNothingBeforeItIsPrepared) {
  StageFade fade;
  fade.Begin();
  // The third argument tells whether the new stage is prepared. While it is false the fade stays
  // dark and doesn't report the change.
  for (int i = 0; i < 20; ++i) EXPECT_FALSE(fade.Step(0.1, true, false));
  EXPECT_FLOAT_EQ(fade.Opacity(), 1);
  EXPECT_TRUE(fade.Step(0.1, true, true));

  fade.Begin();
  int steps = 0;
  while (steps < 200 && !fade.Step(0.1, true, false)) ++steps;
  EXPECT_LT(steps, 200) << "nobody waits for ever";
}

TEST(StageFadeTest, StaysDarkUntilThereIsSomethingToSee) {
  StageFade fade;
  fade.Open();
  EXPECT_FLOAT_EQ(fade.Opacity(), 1);
  // These frames add up to 20, yet the wait isn't given up, because a long frame counts for far
  // less than its length. The 90 short steps below add up to 9 and do end it.
  for (int i = 0; i < 10; ++i) fade.Step(2, false);
  EXPECT_FLOAT_EQ(fade.Opacity(), 1) << "on slow machines too";
  // A frame of 5 takes away 0.2, just as the next one of 0.1 does.
  fade.Step(5, true);
  EXPECT_FLOAT_EQ(fade.Opacity(), 0.8f) << "a slow frame skips nothing";
  fade.Step(0.1, false);
  EXPECT_FLOAT_EQ(fade.Opacity(), 0.6f) << "once begun, it goes on";

  fade.Open();
  for (int i = 0; i < 90; ++i) fade.Step(0.1, false);
  EXPECT_FALSE(fade.Running()) << "nobody waits for ever";
}

}  // namespace
}  // namespace login
