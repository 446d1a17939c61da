/*
 * Puts the own character into scenes of growth and death: dying, being called back, casting,
 * learning faster, and looking at or withdrawing skills. Some functions send "!" orders, others
 * call a feature or a HUD panel directly, and what they return as a TakeBack ends the scene again.
 * AddGrowthStaging ties them to switches, whose values become the functions' arguments, and to the
 * moment at which they may start. Take-backs that reach into the HUD through the stage first ask
 * whether the world is still there.
 */
#include "devtools/staging/growth_staging.h"

#include <algorithm>
#include <fmt/format.h>

#include "engine/log/app_log.h"
#include "engine/platform/numbers.h"
#include "features/growth/practice.h"
#include "features/growth/skill_withdrawal.h"
#include "features/scrolls/scrolls.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/skill_row.h"
#include "hud/game_hud.h"
#include "hud/panels/buffs/buffs_panel.h"
#include "hud/panels/casting/casting_bar.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_manager.h"

namespace devtools {

TakeBack StageDeath(const Stage& stage) {
  stage.Order("!die");
  return [&stage] { stage.Order("!rise"); };
}

// He has to be dead before somebody calls him, so this builds on StageDeath and hands on its
// take-back: "!rise" ends both.
TakeBack StageResurrection(const Stage& stage, std::uint8_t kind) {
  TakeBack rises = StageDeath(stage);
  // The caller is the first character among the entities. The id is 0 where there is none, as
  // StagePlates relies on too.
  stage.Order(
      fmt::format("!call {} {}", kind,
                  world::FirstUniqueIdOfKind(stage.Entities(), net::EntityKind::Character)));
  return rises;
}

TakeBack StageCast(const Stage& stage) {
  const auto* scroll = stage.Data().ObjectByCodeName("ITEM_ETC_SCROLL_RETURN_01");
  // The stage's address marks whose bar this is, and End below must pass the same one. If the
  // tables lack the scroll, the bar has an empty name.
  stage.Hud().Casting->Show(&stage,
                            scroll ? std::string(stage.Hud().Skin().Text(scroll->NameKey)) : "",
                            std::chrono::seconds(30));
  return [&stage] {
    if (stage.InWorld()) stage.Hud().Casting->End(&stage);
  };
}

TakeBack StageExpBoost(const Stage& stage, std::int32_t percent, std::int32_t seconds) {
  constexpr std::int32_t Day = 86'400;
  // The whole length is a day at least: 3,600 s left go with 86,400 s, but 100,000 s with 100,000
  // s. Zero or less gives 0, so that an ended boost has no length either.
  const std::int32_t whole = seconds > 0 ? std::max(seconds, Day) : 0;
  stage.Order(fmt::format("!boost {} {} {}", percent, seconds, whole));
  engine::LogGame(fmt::format("FAKEEXPBOOST {}% EXP / {}% SP, {} s left of {} s, on {}", percent,
                              percent, seconds, whole, engine::TruthText(seconds > 0)));
  return [&stage] { stage.Order("!boost 0 0 0"); };
}

namespace {

constexpr std::uint32_t Swords = 257;  // a mastery

}  // namespace

TakeBack StagePractice(const Stage& stage, const std::string& what) {
  auto& practice = stage.Get<features::Practice>();
  const auto* skill = stage.Data().SkillByCodeName(what == "first" ? "SKILL_CH_SWORD_SMASH_A_01"
                                                                   : "SKILL_CH_SWORD_SMASH_A_02");
  // "mastery" and "short" don't need the skill that was looked up above. Other words show it, and
  // "first" alone picks the 01 row; a skill missing from the tables shows nothing.
  if (what == "mastery")
    practice.ShowMasteryInPractice(Swords);
  else if (what == "short")
    practice.Clear();
  else if (skill)
    practice.ShowNextSkillLevelInPractice(*skill);
  return [&practice] {
    practice.OnOtherCharacter();
    practice.Close();
  };
}

TakeBack StageWithdrawal(const Stage& stage, const std::string& what) {
  auto& withdrawal = stage.Get<features::SkillWithdrawal>();
  const auto* potion = stage.Data().ObjectByCodeName("ITEM_MALL_SKILL_RESTORATION_POTION");
  // The potion is set before the window opens for a mastery.
  if (potion) withdrawal.SetWithdrawalPotion(*potion, features::SkillWithdrawal::Type::Potion);
  if (what == "box") withdrawal.OpenForMastery(Swords);
  return [&stage] {  // it ends with that window
    if (stage.InWorld()) stage.Hud().Windows.CloseWindow("Skills");
  };
}

void AddGrowthStaging(Stage& stage) {
  using enum app::SwitchMoment;
  stage.Scene("-fakepractice", HudBuilt,
              [&stage](const Words& words) { return StagePractice(stage, words.Value()); });
  stage.Scene("-fakewithdraw", HudBuilt,
              [&stage](const Words& words) { return StageWithdrawal(stage, words.Value()); });
  stage.Scene("-fakedeath", SpawnsPlaced, {"!die"}, {"!rise"});
  stage.Scene("-fakeresurrect", SpawnsPlaced, [&stage](const Words& words) {
    return StageResurrection(stage, words.ValueOr(std::uint8_t{1}));
  });
  stage.Scene("-fakecast", HudBuilt, [&stage] { return StageCast(stage); });
  // This one returns nothing, so there is no take-back for the question it asks.
  stage.Scene(
      "-fakereverse", HudBuilt,
      [&stage] { stage.Get<features::Scrolls>().AskReverseScrollTarget(std::nullopt); }, 2);
  stage.Details({"-fakeexpboostpct", "-fakeexpboostend"});
  stage.Scene(
      "-fakeexpboost", HudBuilt,
      [&stage](const Words& words) {
        constexpr std::int32_t Usual = 200, Hour = 60;
        // Zero and negative numbers count as not given, so "-fakeexpboost 0" still lasts the usual
        // hour. That is why ending the boost has a switch of its own.
        const auto orUsual = [](std::int32_t number, std::int32_t usual) {
          return number > 0 ? number : usual;
        };
        const bool ended = words.Has("-fakeexpboostend");
        // The value is in minutes: the usual 60 become 3,600 s. With "-fakeexpboostend" it is 0 s,
        // whatever the value says.
        return StageExpBoost(stage, orUsual(words.NumberOr("-fakeexpboostpct", Usual), Usual),
                             ended ? 0 : orUsual(words.ValueOr(Hour), Hour) * 60);
      },
      3);
  stage.Scene(
      "-fakeexpboosttip", HudBuilt, [&stage] { stage.Hud().Buffs->Boost.ShowTip(); }, 4);
}

}  // namespace devtools
