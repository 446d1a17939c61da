/*
 * Builds the alerts and registers them in the table as "alerts". What they listen to, such as the
 * news of uniques and the actions seen, comes from the table; data, options, sounds and the phone
 * come from the basics.
 */
#include "engine/core/engine.h"
#include "features/alerts/game_alerts.h"
#include "features/basics.h"
#include "features/feature_table.h"
#include "features/fights/action_watch.h"
#include "features/messages/unique_news.h"
#include "features/npc/npc_talk.h"
#include "features/players/people_in_view.h"

namespace features {

void AddAlerts(FeatureTable& table, const Basics& basics) {
  // Services holds references alone, so GameAlerts copies none of these objects and each must
  // outlive it. A member added to Services must be bound here too, since a reference left out of
  // the braces does not compile.
  table.Make<GameAlerts>("alerts", GameAlerts::Services{.Data = basics.Data,
                                                        .Options = basics.Options,
                                                        .Own = basics.Own,
                                                        .People = table.Get<PeopleInView>(),
                                                        .Uniques = table.Get<UniqueNews>(),
                                                        .Actions = table.Get<ActionWatch>(),
                                                        .Talk = table.Get<NpcTalk>(),
                                                        .Sounds = basics.Sounds,
                                                        .Phone = basics.Engine.Phone(),
                                                        .Stored = basics.Engine.Stored(),
                                                        .View = table.Get<world::ViewState>(),
                                                        .Time = basics.Engine.Time()});
}

}  // namespace features
