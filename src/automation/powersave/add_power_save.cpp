/*
 * Puts the night screen and its journal into the feature table and ties them to the hunt, the
 * quests and the trips to town. `AddPowerSave` makes the screen, and calls `AddJournal` while it
 * fills the screen's services, so the count of spoils and the journal exist before the screen
 * does. Then two subscriptions write what happens into that journal, and three callbacks let the
 * screen show and answer a question of the town loop. Apart from the journal, what is taken with
 * `Get` is not made here.
 */
#include "automation/powersave/add_power_save.h"

#include "automation/hunt/auto_hunt.h"
#include "automation/hunt/hunt_rights.h"
#include "automation/hunt/hunt_settings.h"
#include "automation/hunt/phone_buzz.h"
#include "automation/powersave/hunt_spoils.h"
#include "automation/powersave/power_save_screen.h"
#include "automation/powersave/sleep_journal.h"
#include "automation/quest/auto_quest.h"
#include "automation/town/town_loop.h"
#include "engine/core/engine.h"
#include "features/basics.h"
#include "features/feature_table.h"
#include "features/menu/ping_watch.h"
#include "features/messages/unique_news.h"
#include "features/pets/pet_list.h"
#include "features/pets/pet_times.h"
#include "features/players/people_in_view.h"
#include "features/players/player_stall.h"
#include "features/skills/running_buffs.h"
#include "gamedata/store/game_data_context.h"
#include "net/guard/guard_values.h"
#include "world/terrain/view_state.h"

namespace automation {

namespace {

// The journal stays in the table under its own type. The caller gets a reference, and the
// subscriptions below fetch the same one again with `Get`.
SleepJournal& AddJournal(features::FeatureTable& table, const features::Basics& basics) {
  auto& pets = table.Get<features::PetList>();
  // Comes before the journal, which is handed this count as one of its services. It shares the pet
  // list with the status source, so both judge by the same pets.
  auto& spoils = table.Make<HuntSpoils>(
      "spoils", HuntSpoils::Services{
                    .Own = basics.Own, .Pets = pets, .Stall = table.Get<features::PlayerStall>()});
  const SleepStatusSource source({.Own = basics.Own,
                                  .Pets = pets,
                                  .PetTimes = table.Get<features::PetTimes>(),
                                  .Buffs = table.Get<features::RunningBuffs>(),
                                  .Ping = table.Get<features::PingWatch>(),
                                  .Rights = table.Get<HuntRights>(),
                                  .Data = basics.Data,
                                  .Time = basics.Engine.Time()});
  return table.Make<SleepJournal>(
      "sleep journal", SleepJournal::Services{.Engine = basics.Engine,
                                              .View = table.Get<world::ViewState>(),
                                              .Kit = basics.Kit,
                                              .Values = table.Get<net::GuardValueTable>(),
                                              .People = table.Get<features::PeopleInView>(),
                                              .Uniques = table.Get<features::UniqueNews>(),
                                              .Talks = table.Get<features::Chat>(),
                                              .Spoils = spoils,
                                              .Buzz = table.Get<PhoneBuzz>(),
                                              .Hunt = table.Get<AutoHunt>().Engine(),
                                              .Settings = table.Get<HuntSettings>(),
                                              .Own = basics.Own,
                                              .Data = basics.Data,
                                              .Source = source});
}

}  // namespace

void AddPowerSave(features::FeatureTable& table, const features::Basics& basics) {
  // The services are evaluated before `Make` is entered, and `AddJournal` with them: the screen is
  // constructed with a finished journal.
  auto& screen = table.Make<PowerSaveScreen>(
      "power save", PowerSaveScreen::Services{.Engine = basics.Engine,
                                              .Options = basics.Options,
                                              .View = table.Get<world::ViewState>(),
                                              .Data = basics.Data,
                                              .Kit = basics.Kit,
                                              .Messages = basics.Messages,
                                              .Talks = table.Get<features::Chat>(),
                                              .Rights = table.Get<HuntRights>(),
                                              .Journal = AddJournal(table, basics)});
  // Its page opens unseen.
  table.Make<engine::Subscription>(
      "choices at night",
      table.Get<AutoQuest>().ChoiceWaits.Subscribe([&journal = table.Get<SleepJournal>()] {
        // The event carries the key of a text and not the text. The words are asked for when it is
        // shown, as `AlertStrip` does with `TextOf`.
        journal.AddSleepEvent({.Kind = SleepEventKind::Status, .Key = "TVM_AQ_REWARD_WEAPON"},
                              true);
      }));
  // Like the one above, this subscription is an entry of the table with a name of its own. Its
  // handler holds a reference to the journal, so the journal has to be there for as long as hunts
  // can end.
  table.Make<engine::Subscription>(
      "hunts that end at night",
      table.Get<AutoHunt>().Engine().Ended.Subscribe(
          [&journal = table.Get<SleepJournal>()](const HuntEnd& end) { journal.LogHuntEnd(end); }));
  // The callbacks below refer to this object and to `data`, not to locals that end with this
  // function. Both have to outlive the screen's last call.
  auto& trips = table.Get<TownLoop>();
  const gamedata::GameDataContext& data = basics.Data;
  // Asked anew at each call, so the message comes and goes with the question itself. An empty text
  // means that the town loop asks nothing.
  screen.MessageText = [&trips, &data] {
    return trips.AsksForHim() ? data.LookUpText("LOOP_ASK") : std::string_view();
  };
  screen.MessageButtonText = [&data] { return data.LookUpText("LOOP_YES"); };
  // The answer goes straight to the town loop, which holds the question; nothing is remembered
  // here that would have to be reset.
  screen.MessageButtonPressed = [&trips] { trips.AnswerForHim(); };
}

}  // namespace automation
