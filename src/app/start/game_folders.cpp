#include "app/start/game_folders.h"

#include <fmt/format.h>

#include "engine/core/engine.h"
#include "engine/phone/phone_layer.h"
#include "engine/platform/texts.h"
#include "engine/preferences/preferences.h"
#include "gamedata/store/game_load.h"

namespace app {
namespace {

using std::filesystem::path;

// Patched and mended files belong to one game: over another one they would count as outdated, and
// go. The game's own folders share a place; any other folder has one of its own.
path LayersFolder(const path& game, const engine::PhoneFolders& folders) {
  std::error_code ignored;
  for (const path& own : {folders.Persistent, folders.AppData})
    if (game.empty() || game == own || equivalent(game, own, ignored)) return folders.Persistent;
  const path known = weakly_canonical(game / "", ignored);
  return folders.Persistent / fmt::format("layers/{:016x}", engine::StableHash(known.string()));
}

}  // namespace

gamedata::GamePlaces GameFolders::Places() const {
  const engine::PhoneFolders& folders = engine_.Phone().Folders();
  gamedata::GamePlaces places{
      .Candidates = gamedata::GamePlaces::CandidateFolders(Override, LaunchFolder,
                                                           engine_.Stored().Text("pk2dir"),
                                                           folders.Persistent, folders.AppData),
      .TextOverride = TextOverride,
  };
  path game = places.GameFolder();
  if (game.empty()) game = places.Candidates.front();  // where it will be installed
  const path layers = LayersFolder(game, folders);
  places.Patch = layers / "patch";
  places.Repair = layers / "repair";
  return places;
}

}  // namespace app
