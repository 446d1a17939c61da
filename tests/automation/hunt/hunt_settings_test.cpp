/*
 * Checks how hunt settings are read, put right and stored for each character, how single keys
 * given as text change them, and which rules decide who may use a feature. Broken or impossible
 * values must end as usable ones, and a refused key must leave the settings as they were.
 */
#include "automation/hunt/hunt_settings.h"

#include <gmock/gmock.h>

#include "automation/hunt/hunt_rules.h"
#include "automation/hunt/settings_keys.h"
#include "engine/preferences/preferences.h"
#include "support/temporary_folder.h"

namespace tests {
namespace {

using namespace automation;
using testing::ElementsAre;
using testing::HasSubstr;

TEST(HuntSettingsTest, BelongToACharacterAndKeepWhatAnotherBuildKnows) {
  const TemporaryFolder folder;
  engine::Preferences stored(folder.Path() / "stored");
  // An unknown key, a list that is only text and, below, a potion entry cut off after its first
  // brace. The good range still counts, the broken parts fall back to usable values, and the
  // unknown key outlives the next save.
  stored.SetText("Macro_|Aldis", R"({"range":5,"later":{"than":"this"},"attack":"broken"})");
  stored.SetText("MacroPotion_|Aldis", "{");
  HuntSettings settings(stored);
  settings.Load("Aldis");
  EXPECT_EQ(settings.Macro().Range(), 30);
  EXPECT_EQ(settings.Macro().AttackSkills.size(), SkillCellCount);
  EXPECT_EQ(settings.Macro().Potion.HpPercent, 60);
  MacroSettings changed = settings.Macro();
  changed.Potion.HpPercent = 0;  // nobody would ever drink
  // Brought back within bounds when adopted: loaded again, it reads as a range of 200.
  changed.RangeIndex = 99;
  settings.AdoptMacroSettings(changed);
  EXPECT_EQ(settings.Macro().Potion.HpPercent, 1);
  EXPECT_THAT(stored.Text("Macro_|Aldis"), HasSubstr(R"("later":{"than":"this"})"));
  settings.Load("Corvin");
  EXPECT_EQ(settings.Macro().Range(), 20);
  settings.Load("Aldis");
  EXPECT_EQ(settings.Macro().Range(), 200);
  EXPECT_FALSE(settings.Macro().Potion.On);
  settings.BeginWithPotions();
  EXPECT_FALSE(settings.Macro().Potion.On) << "he has said how he wants it";
  settings.Load("Dora");
  changed = settings.Macro();
  // Only the range changes here, which says nothing about potions, so BeginWithPotions may still
  // switch them on.
  changed.RangeIndex = 1;
  settings.AdoptMacroSettings(changed);
  settings.BeginWithPotions();
  EXPECT_TRUE(settings.Macro().Potion.On);
}

TEST(HuntSettingsTest, KeysChangeOneThingEachOrSayWhatIsWrong) {
  MacroSettings settings;
  settings.Normalize();
  // Zero means not found, and that makes "nothing" a bad value for buffs.
  const ResolveId find = [](std::string_view text) {
    return text == "cut" ? 7u : text == "8" ? 8u : 0u;
  };
  const auto apply = [&](std::string_view key, std::string_view value) {
    return ApplyMacroKey(settings, key, value, find, find).value_or("");
  };
  // All rows work on the same settings, one after the other, and the text below shows the sum of
  // them. A refused row changes nothing: after 51 the range is still 50 m, and after 101 hp is
  // still 60.
  const struct {
    std::string_view Key, Value, Error;
  } cases[] = {{"Attack", "cut, 8", ""},
               {"buffs", "nothing", "bad value nothing for buffs"},
               {"range", "50 m", ""},
               {"range", "51", "bad value 51 for range"},
               {"berserk", "giant", ""},
               {"revive", "2", ""},
               {"hp", "101", "bad value 101 for hp"},
               {"potion", "on", ""},
               {"hpitem", "8", ""},
               {"speed", "1", "unknown key speed"}};
  for (const auto& [key, value, error] : cases) EXPECT_EQ(apply(key, value), error) << key;
  EXPECT_EQ(settings.ToText(),
            "range 50 m berserk Giant revive Wait for resurrection attack 7,8 buffs ");
  EXPECT_EQ(settings.Potion.ToText(), "on True hp 60 mp 40 pet 50");
  EXPECT_EQ(apply("attack", "none"), "");
  EXPECT_EQ(JoinIds(settings.AttackSkills), "");
}

TEST(HuntSettingsTest, ListsTakeNothingTwice) {
  // The 0 is a free cell: 6 goes into it, and then 7 finds no room. Filling from text appends
  // instead, here 8 and 9, and skips x and -1.
  std::vector<std::uint32_t> list{5, 0};
  EXPECT_FALSE(AddToMacroList(list, 0));
  EXPECT_FALSE(AddToMacroList(list, 5));
  EXPECT_TRUE(AddToMacroList(list, 6));
  EXPECT_FALSE(AddToMacroList(list, 7));
  FillUintsFromText(list, " 8,x,-1, 9");
  FillUintsFromText(list, std::nullopt);
  EXPECT_THAT(list, ElementsAre(5, 6, 8, 9));
}

TEST(HuntRulesTest, TheGuardDecidesWhoMay) {
  using enum AutoHuntBlock;
  // With no state given, hunting is free and stats need premium. State 0 shuts out even those who
  // have premium, 1 lets in those without, and 2 asks for it.
  const struct {
    HuntFeature Kind;
    std::optional<int> State;
    double Premium;
    AutoHuntBlock Block;
  } cases[] = {{HuntFeature::Hunt, {}, 0, None},       {HuntFeature::Stats, {}, 0, Premium},
               {HuntFeature::Stats, {}, 9, None},      {HuntFeature::Stats, 1, 0, None},
               {HuntFeature::Hunt, 0, 9, SwitchedOff}, {HuntFeature::Hunt, 2, 0, Premium},
               {HuntFeature::Hunt, 2, 9, None}};
  for (const auto& [kind, state, premium, block] : cases)
    EXPECT_EQ(PremiumRule(kind, state, premium), block) << AutomationName(kind);
  EXPECT_TRUE(BerserkIsFor(1, {MonsterType::Strong}));
  EXPECT_FALSE(BerserkIsFor(2, {MonsterType::General, true}));
  EXPECT_TRUE(BerserkIsFor(6, MonsterSort::Of(0x10)));
}

}  // namespace
}  // namespace tests
