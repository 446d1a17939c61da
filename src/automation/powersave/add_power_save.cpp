#include "automation/powersave/add_power_save.h"

#include "automation/hunt/auto_hunt.h"
#include "automation/hunt/hunt_rights.h"
#include "automation/powersave/power_save_screen.h"
#include "automation/town/town_loop.h"
#include "features/basics.h"
#include "features/feature_table.h"
#include "gamedata/store/game_data_context.h"
#include "world/terrain/view_state.h"

namespace automation {

void AddPowerSave(features::FeatureTable& table, const features::Basics& basics) {
  auto& screen = table.Make<PowerSaveScreen>(
      "power save", PowerSaveScreen::Services{.Engine = basics.Engine,
                                              .Options = basics.Options,
                                              .View = table.Get<world::ViewState>(),
                                              .Data = basics.Data,
                                              .Kit = basics.Kit,
                                              .Messages = basics.Messages,
                                              .Rights = table.Get<HuntRights>(),
                                              .Hunt = table.Get<AutoHunt>().Engine()});
  auto& trips = table.Get<TownLoop>();
  const gamedata::GameDataContext& data = basics.Data;
  screen.MessageText = [&trips, &data] {
    return trips.AsksForHim() ? data.LookUpText("LOOP_ASK") : std::string_view();
  };
  screen.MessageButtonText = [&data] { return data.LookUpText("LOOP_YES"); };
  screen.MessageButtonPressed = [&trips] { trips.AnswerForHim(); };
}

}  // namespace automation
