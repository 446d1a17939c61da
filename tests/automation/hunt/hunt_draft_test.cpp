/*
 * Checks a draft of the hunt settings, which the player edits and which counts only once saved.
 * Follow takes in what has changed in the settings meanwhile, except where the draft itself was
 * edited, and Save writes the draft's own changes back. The fixture loads a character before the
 * first Follow, so the draft starts from his settings.
 */
#include "automation/window/hunt_draft.h"

#include <gmock/gmock.h>

#include "automation/hunt/hunt_settings.h"
#include "engine/preferences/preferences.h"
#include "support/temporary_folder.h"

namespace tests {
namespace {

using namespace automation;
using testing::ElementsAre;

class HuntDraftTest : public testing::Test {
 protected:
  HuntDraftTest() {
    settings_.Load("Aldis");
    draft_.Follow();
  }

  const TemporaryFolder folder_;
  engine::Preferences stored_{folder_.Path() / "stored"};
  HuntSettings settings_{stored_};
  HuntDraft draft_{settings_};
};

TEST_F(HuntDraftTest, CountsOnceSavedAndUndoesNothingThatOthersHaveChanged) {
  draft_.Macro.RangeIndex = 5;
  draft_.Macro.Potion.HpPercent = 70;
  draft_.PartyBuffs.Rows.push_back({"Corvin", 30, true});
  EXPECT_EQ(settings_.Macro().Range(), 20) << "the hunt goes on as before";

  // Both sides change the range, to 5 and to 1, and both change Potion, but different fields of
  // it. Merging goes field by field, so hp 70 and mp 10 both survive the save.
  MacroSettings others = settings_.Macro();  // as the console does
  others.RangeIndex = 1;
  others.BerserkIndex = 2;
  others.Potion.MpPercent = 10;
  settings_.AdoptMacroSettings(others);
  EXPECT_TRUE(draft_.Follow());
  EXPECT_EQ(draft_.Macro.BerserkIndex, 2);
  EXPECT_EQ(draft_.Macro.RangeIndex, 5) << "what the player has set stays";
  EXPECT_FALSE(draft_.Follow());

  draft_.Save();
  EXPECT_EQ(settings_.Macro().Range(), 30);
  EXPECT_EQ(settings_.Macro().BerserkIndex, 2);
  EXPECT_EQ(settings_.Macro().Potion.HpPercent, 70);
  EXPECT_EQ(settings_.Macro().Potion.MpPercent, 10);
  ASSERT_EQ(settings_.PartyBuffs().Rows.size(), 1u);
  EXPECT_TRUE(settings_.PartyBuffs().Rows[0].ForDead);
  const std::uint32_t revision = settings_.Revision();
  draft_.Save();
  EXPECT_EQ(settings_.Revision(), revision) << "nothing to save";
}

TEST_F(HuntDraftTest, AnotherCharacterFindsHisOwnAndMayTakeOver) {
  draft_.Macro.RangeIndex = 7;
  draft_.Save();
  stored_.SetText("PetFilter_|Aldis", "5");
  // The draft still belongs to the first character when the second is loaded, so Save mustn't
  // write it. Follow then drops the 8 for the second one's own index, 3.
  draft_.Macro.RangeIndex = 8;  // never saved
  settings_.Load("Corvin");
  draft_.Save();
  EXPECT_EQ(settings_.Macro().Range(), 20) << "what was the other one's isn't his";
  draft_.Follow();
  EXPECT_EQ(draft_.Macro.RangeIndex, 3);

  // Taking over replaces this 9 as well: the first character has no such entry, so the default of
  // 5 comes instead.
  stored_.SetText("MacroTown_|Corvin", R"({"freeSlots":9})");
  EXPECT_THAT(settings_.Others(), ElementsAre("Aldis"));
  stored_.SetText("MacroExtras_|Aldis", R"({"follow":{"on":true,"name":"Isolde"}})");
  settings_.CopyHuntSettings("Aldis");
  EXPECT_EQ(settings_.Extras().Follow.Name, "Isolde");
  EXPECT_FALSE(settings_.Extras().Follow.On) << "he was on his way when his app ended";
  EXPECT_EQ(settings_.Macro().Range(), 70);
  EXPECT_EQ(stored_.Text("PetFilter_|Corvin"), "5");
  EXPECT_EQ(settings_.Town().FreeSlots, 5) << "the other one has never said anything of that";
}

}  // namespace
}  // namespace tests
