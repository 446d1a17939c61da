/*
 * Ties launch switches to fields of the folder, world and body settings. The table writes through
 * references to those fields, so the features must be made before AddStartSwitches runs and must
 * live as long as the table does. A new switch needs its field in one of these features and one
 * row here.
 */
#include "app/features.h"
#include "app/game_folders.h"
#include "app/tornvale_app.h"
#include "world/terrain/world_settings.h"

namespace app {

void AddStartSwitches(TornvaleApp& app) {
  LaunchSwitches& all = app.Switches;

  auto& folders = app.Features.Get<GameFolders>();
  all.AddText("-pk2dir", folders.LaunchFolder, SwitchFor::Players);
  all.AddText("-textoverride", folders.TextOverride);

  auto& world = app.Features.Get<world::WorldSettings>();
  all.AddNumber("-tilecells", world.TileCells);
  all.AddNumber("-yawsign", world.YawSign);
  all.AddNumber("-shadow", world.ShadowMode);
  all.AddNumber("-shadowflip", world.ShadowFlip);
  all.AddNumber("-shadowamt", world.ShadowAmount);
  all.AddNumber("-lightpow", world.LightPower);
  all.AddNumber("-lightgain", world.LightGain);
  all.AddNumber("-reflect", world.Reflection);
  all.AddNumber("-reflamount", world.ReflectionAmount);

  auto& bodies = app.Features.Get<world::BodySettings>();
  all.AddNumber("-cutoff", bodies.Cutoff);
  all.AddFlag("-spheremap", bodies.SphereMap);
  all.AddNumber("-cull", bodies.Culling);
}

}  // namespace app
