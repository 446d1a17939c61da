/*
 * Puts the helpers of the hunt into the feature table, in two steps. AddCompany looks up the hunt
 * and its settings and makes helpers that share the same callbacks and settings by reference.
 * AddSleepMode then ties two of them, HuntAlerts and HuntStatistics, to the journal and the
 * spoils, and makes SleepMode on top. The second step looks up what the first has made, so
 * AddCompany has to run before it.
 */
#include "automation/company/add_company.h"

#include "automation/company/auto_party.h"
#include "automation/company/avoid_list.h"
#include "automation/company/hunt_alerts.h"
#include "automation/company/hunt_follow.h"
#include "automation/company/hunt_statistics.h"
#include "automation/company/kill_steal_tracker.h"
#include "automation/company/lure_state.h"
#include "automation/company/skill_plan.h"
#include "automation/company/sleep_mode.h"
#include "automation/company/stat_plan.h"
#include "automation/hunt/auto_hunt.h"
#include "automation/hunt/hunt_rights.h"
#include "automation/hunt/hunt_settings.h"
#include "automation/hunt/phone_buzz.h"
#include "automation/powersave/hunt_spoils.h"
#include "automation/powersave/power_save_screen.h"
#include "automation/powersave/sleep_journal.h"
#include "engine/core/engine.h"
#include "features/alerts/game_alerts.h"
#include "features/basics.h"
#include "features/chat/chat.h"
#include "features/feature_table.h"
#include "features/fights/action_watch.h"
#include "features/growth/character_sheet.h"
#include "features/growth/practice.h"
#include "features/growth/skill_pause.h"
#include "features/messages/unique_news.h"
#include "features/players/own_party.h"
#include "features/players/people_in_view.h"
#include "features/players/player_questions.h"
#include "features/skills/skill_info.h"

namespace automation {

// Everything fetched with Get has to be in the table already, while the names given to Make are
// new entries. A feature that one of these helpers needs must therefore be added before this call.
void AddCompany(features::FeatureTable& table, const features::Basics& basics) {
  const engine::Clocks& time = basics.Engine.Time();
  auto& hunt = table.Get<AutoHunt>();
  auto& settings = table.Get<HuntSettings>();
  AutoHuntCallbacks& app = hunt.World();
  AutoHuntEngine& engine = hunt.Engine();
  // The lambda outlives this function. That works because `engine` is itself a reference, so the
  // capture refers to the engine inside AutoHunt and not to a local; AutoHunt must live as long as
  // GameAlerts may ask.
  table.Get<features::GameAlerts>().IsHunting = [&engine] { return engine.IsHunting(); };
  auto& actions = table.Get<features::ActionWatch>();
  // Those that the player has named come before what his friend does, and that before strangers.
  table.Make<AvoidList>(
      "avoid list",
      AvoidList::Services{.App = app, .Hunt = engine, .Settings = settings, .Data = basics.Data});
  // This struct is a local that holds nothing but references. A helper that keeps it needs its own
  // copy, which stays valid as long as the things referred to do.
  const HelperServices help{
      .App = app, .Hunt = engine, .Settings = settings, .Actions = actions, .Time = time};
  // Keep these three after the avoid list and in this order. AvoidList joins the hunt from its
  // constructor, so the order of making decides who has joined first.
  table.Make<HuntFollow>("follow", help);
  table.Make<LureState>("lure", help);
  table.Make<KillStealTracker>("kill-steal", help);
  // PhoneBuzz is made while the braces are evaluated, so it is in the table before HuntAlerts is
  // constructed and can be handed over by reference. Moving it further down would leave HuntAlerts
  // nothing to refer to.
  table.Make<HuntAlerts>(
      "hunt alerts",
      HuntAlerts::Services{.App = app,
                           .Hunt = engine,
                           .Settings = settings,
                           .Actions = actions,
                           .Talks = table.Get<features::Chat>(),
                           .Uniques = table.Get<features::UniqueNews>(),
                           .People = table.Get<features::PeopleInView>(),
                           .Messages = basics.Messages,
                           .Own = basics.Own,
                           .Sounds = basics.Sounds,
                           .Phone = basics.Engine.Phone(),
                           .Buzz = table.Make<PhoneBuzz>("phone buzz", basics.Engine.Phone(), time),
                           .Data = basics.Data,
                           .Time = time});
  table.Make<StatPlan>("stat plan",
                       StatPlan::Services{.App = app,
                                          .Settings = settings,
                                          .Own = basics.Own,
                                          .Sheet = table.Get<features::CharacterSheet>()});
  // Info, Practice and Pause are looked up before SkillPlan is constructed, so these three
  // features have to be in the table by now.
  table.Make<SkillPlan>("skill plan",
                        SkillPlan::Services{.App = app,
                                            .Settings = settings,
                                            .Data = basics.Data,
                                            .Tables = basics.Tables,
                                            .Own = basics.Own,
                                            .Info = table.Get<features::SkillInfo>(),
                                            .Practice = table.Get<features::Practice>(),
                                            .Pause = table.Get<features::SkillPause>()});
  table.Make<HuntStatistics>("hunt statistics",
                             HuntStatistics::Services{.App = app,
                                                      .Hunt = engine,
                                                      .Settings = settings,
                                                      .Rights = table.Get<HuntRights>(),
                                                      .Own = basics.Own,
                                                      .Data = basics.Data,
                                                      .Time = time});
  table.Make<AutoParty>("auto party",
                        AutoParty::Services{.App = app,
                                            .Settings = settings,
                                            .Own = basics.Own,
                                            .Party = table.Get<features::OwnParty>(),
                                            .Questions = table.Get<features::PlayerQuestions>(),
                                            .People = table.Get<features::PeopleInView>()});
}

void AddSleepMode(features::FeatureTable& table, const features::Basics& basics) {
  // The table keeps the subscription as an entry of its own, since this function returns at once
  // and has no object to hold it. The handler refers to the journal in the same table.
  table.Make<engine::Subscription>(
      "warnings at night", table.Get<HuntAlerts>().Warned.Subscribe(
                               [&journal = table.Get<SleepJournal>()](const HuntWarning& warning) {
                                 // What arrives here has passed HuntAlerts' own checks: kinds set
                                 // to do nothing and repeats within the pause are never raised. A
                                 // warning that ends the hunt is raised before the hunt's Ended
                                 // event.
                                 journal.LogWarning(warning);
                               }));
  // HuntStatistics comes from AddCompany, HuntSpoils from whoever fills the table before; both
  // must exist by now.
  table.Get<HuntStatistics>().Join(table.Get<HuntSpoils>());
  auto& hunt = table.Get<AutoHunt>();
  table.Make<SleepMode>("sleep mode", SleepMode::Services{.Engine = basics.Engine,
                                                          .Data = basics.Data,
                                                          .App = hunt.World(),
                                                          .Hunt = hunt.Engine(),
                                                          .Settings = table.Get<HuntSettings>(),
                                                          .Rights = table.Get<HuntRights>(),
                                                          .Screen = table.Get<PowerSaveScreen>()});
}

}  // namespace automation
