/*
 * Connects keys, an action command and chat commands with the features that carry them out.
 * AddKeys makes KeyActions and ChatOrders in the table and fills their callbacks with short calls
 * into other features, so neither has to know those directly. The lambdas hold references to
 * features from the table, which therefore have to live as long as the callbacks may be called. At
 * the end it sets up the object that takes care of screenshots.
 */
#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/phone/phone_layer.h"
#include "features/actions/action_command_set.h"
#include "features/basics.h"
#include "features/chat/chat.h"
#include "features/feature_table.h"
#include "features/guild/own_guild.h"
#include "features/items/item_use.h"
#include "features/keys/chat_orders.h"
#include "features/keys/key_actions.h"
#include "features/keys/screenshots.h"
#include "features/pets/own_servants.h"
#include "features/pets/pet_bar.h"
#include "features/pets/pet_orders.h"
#include "features/pets/pet_pick_up.h"
#include "features/players/exchange_requests.h"
#include "features/players/own_friends.h"
#include "features/players/own_party.h"
#include "features/players/people_in_view.h"
#include "features/players/player_stall.h"
#include "hud/keys/key_bindings.h"
#include "login/connection/passcode_flow.h"

namespace features {

void AddKeys(FeatureTable& table, const Basics& basics) {
  auto& keys = table.Make<KeyActions>("key actions", basics.Engine, basics.Options, basics.Messages,
                                      table.Get<PetOrders>());
  keys.NextPet = [&servants = table.Get<OwnServants>(), &bar = table.Get<PetBar>()] {
    // 0 means that no pet was selected, and the bar stays as it is. The type is spelled out
    // because both returns must agree for the lambda's deduced return type.
    if (!servants.SelectNextPet()) return std::uint32_t{0};
    bar.SelectPetBarEntry(servants.Current());
    return servants.Current();
  };
  keys.TogglePetGathering = [&gathering = table.Get<PetPickUp>()] { gathering.ToggleGathering(); };
  keys.TypesPin = [&passcode = table.Get<login::PasscodeFlow>()] {
    return passcode.Change.IsOpen();
  };
  constexpr std::uint32_t Assist = 1012;  // by the game's table of actions
  // The action goes through the same KeyActions::Run that serves KeyAction values, so there is one
  // path for assisting. It may run only while a player is faced, as an id of 0 means nobody.
  table.Get<ActionCommandSet>().Take(
      Assist,
      {.Run = [&keys] { keys.Run({hud::KeyAction::AssistTarget}); },
       .MayRun = [&players = table.Get<PeopleInView>()] { return players.FacedPlayer() != 0; }});
  // Designated initialisers must follow the order in which Services declares its members, so a
  // service added there belongs at the same place here.
  auto& orders = table.Make<ChatOrders>(
      "chat commands", ChatOrders::Services{.Data = basics.Data,
                                            .Own = basics.Own,
                                            .Options = basics.Options,
                                            .Talk = table.Get<Chat>(),
                                            .People = table.Get<PeopleInView>(),
                                            .Party = table.Get<OwnParty>(),
                                            .Friends = table.Get<OwnFriends>(),
                                            .Exchanges = table.Get<ExchangeRequests>(),
                                            .Guild = table.Get<OwnGuild>(),
                                            .Use = table.Get<ItemUse>(),
                                            .Pets = table.Get<PetOrders>()});
  // ChatOrders tests this callback before calling it; left empty, the stall command would be
  // answered with a refusal.
  orders.OpenStall = [&stall = table.Get<PlayerStall>()] { stall.StallOpen(); };
  // Beside the game, where a phone lets nobody write.
  const engine::PhoneFolders& folders = basics.Engine.Phone().Folders();
  engine::Object& object = basics.Engine.Objects().Create("Screenshots");
  object.SurviveClear(true);
  // parent_path drops the last part of AppData, so /a/b gives /a/ScreenShot. The persistent folder
  // stands second in the list.
  object.Add<Screenshots>(
      std::vector{folders.AppData.parent_path() / "ScreenShot", folders.Persistent / "ScreenShot"});
}

}  // namespace features
