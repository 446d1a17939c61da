/*
 * Makes the features around the own character and enters them in the feature table, and lets the
 * HUD ask for his state.
 */
#include "engine/core/engine.h"
#include "features/basics.h"
#include "features/feature_table.h"
#include "features/own/berserk_time.h"
#include "features/own/own_character.h"
#include "features/own/own_events.h"
#include "features/own/own_frame.h"
#include "features/own/own_speeds.h"
#include "features/own/own_walk.h"
#include "features/own/server_time.h"
#include "hud/hud_kit.h"
#include "net/guard/guard_values.h"

namespace features {

void AddOwn(FeatureTable& table, const Basics& basics) {
  OwnCharacterSource& own = basics.Own;
  // The source is captured, not the state, so each call sees the character as he is then. It must
  // outlive the HUD kit's use of this function.
  basics.Kit.OwnCharacter = [&own] { return own.OwnCharacter(); };
  table.Make<ServerTime>("server time", basics.Engine.Time());
  table.Make<OwnWalk>("own walk", basics.Data, own);
  table.Make<OwnSpeeds>("own speeds");
  table.Make<OwnFrame>("own frame", OwnFrame::Services{.Kit = basics.Kit,
                                                       .Own = own,
                                                       .Options = basics.Options,
                                                       .Models = basics.Models,
                                                       .Sounds = basics.Sounds});
  table.Make<OwnEvents>("own events", basics.Kit, basics.Messages, basics.Sounds);
  // BerserkTime keeps references to the guard's values and to the source, so both have to live as
  // long as it does.
  table.Make<BerserkTime>("berserk time", basics.Kit, table.Get<net::GuardValueTable>(), own);
}

}  // namespace features
