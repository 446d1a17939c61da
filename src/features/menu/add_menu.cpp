/*
 * Creates the menu's features in the feature table and joins them to the kit, the engine and each
 * other. Features that others take by reference are made before them: the logout before the system
 * menu, the guard features and the news before the main menu.
 */
#include "engine/core/engine.h"
#include "engine/phone/phone_layer.h"
#include "features/basics.h"
#include "features/feature_table.h"
#include "features/menu/guard_features.h"
#include "features/menu/logout.h"
#include "features/menu/main_menu.h"
#include "features/menu/ping_watch.h"
#include "features/menu/player_layout.h"
#include "features/menu/player_news.h"
#include "features/menu/player_options.h"
#include "features/menu/system_menu.h"
#include "features/messages/game_messages.h"
#include "hud/hud_kit.h"
#include "login/connection/passcode_flow.h"

namespace features {

void AddMenu(FeatureTable& table, const Basics& basics) {
  // The callbacks below capture this reference, not basics, so they depend on the engine's
  // lifetime alone.
  engine::Engine& engine = basics.Engine;
  auto& logout = table.Make<Logout>("logout", basics.Messages,
                                    Logout::Host{.Quit = [&engine] { engine.Quit(); }});
  // The passcode flow is fetched, not made, so it must be in the table before AddMenu runs.
  table.Make<SystemMenu>("system menu", basics.Kit, table.Get<login::PasscodeFlow>(), logout);
  const auto& guard = table.Make<GuardFeatures>(
      "guard features",
      GuardFeatures::Host{
          .GameFolder = basics.GameFolder,
          .OpenLink = [&engine](const auto& link) { return engine.Phone().OpenLink(link); },
          .LinkFailed =
              [&messages = basics.Messages](const auto& link) {
                messages.Tell(messages.TextOf("TVM_LINK_FAILED", {link}));
              }});
  // A side link counts as present only if an address comes out for it, so names without a usable
  // one are reported as missing. Both kit callbacks hold a reference to the guard features, which
  // must live as long as they can be called.
  basics.Kit.HasSideLink = [&guard](std::string_view name) {
    return !guard.GuardFeatureLink(name).empty();
  };
  basics.Kit.OpenSideLink = [&guard](std::string_view name) { guard.OpenSideLink(name); };
  const auto& news = table.Make<PlayerNews>("player's news", basics.Data);
  table.Make<MainMenu>("main menu", basics.Kit, engine, basics.Options, guard, news);
  table.Make<PingWatch>("ping", basics.Kit, engine.Time());
  table.Make<PlayerOptions>("player options", basics.Kit, basics.Options, engine.Stored(),
                            engine.Phone());
  table.Make<PlayerLayout>("player layout", engine.Stored(), engine.Time());
}

}  // namespace features
