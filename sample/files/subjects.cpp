/*
 * Ties the names of subjects to the functions that make their files, so that a caller can list
 * them or pick one without knowing the headers behind them. The table holds the functions
 * themselves and calls none of them; a subject costs nothing until somebody runs it.
 */
#include "sample/files/tables/subjects.h"

#include "sample/files/configuration.h"
#include "sample/files/effects/effect_files.h"
#include "sample/files/effects/effect_pictures.h"
#include "sample/files/game_files.h"
#include "sample/files/icons/icon_files.h"
#include "sample/files/models/people_models.h"
#include "sample/files/scenes/vale.h"
#include "sample/files/skins/skins.h"
#include "sample/files/sounds/ambient_sounds.h"
#include "sample/files/sounds/music.h"
#include "sample/files/sounds/ui_sounds.h"
#include "sample/files/texts/text_rows.h"
#include "sample/files/world/ground_pictures.h"
#include "sample/files/world/map_pictures.h"
#include "sample/files/world/world_files.h"

namespace sample {

// A new subject needs its header above and a row here. Functions that already have the right form
// stand by their own name. The others go through AsFiles, which makes a function of that form at
// compile time; ground and effect pictures also hand it a Place, where the rest take its default.
std::span<const Subject> Subjects() {
  // Static, because the span that is returned only points at the rows: a local array would be gone
  // when the caller reads them.
  static constexpr Subject All[] = {
      {"configuration", ConfigurationFiles},
      {"fonts", Fonts},
      {"texts", InterfaceTexts},
      {"creatures", CreatureTables},
      {"items", ItemTables},
      {"skills", SkillTables},
      {"levels", LevelTables},
      {"places", PlaceTables},
      {"quests", QuestTables},
      {"shops", ShopTables},
      {"features", FeatureTables},
      {"people", PeopleModels},
      {"clothes", ClothesModels},
      {"weapons", WeaponModels},
      {"beasts", BeastModels},
      {"things", ThingModels},
      {"idols", IdolModels},
      {"shine", ShinePaint},
      {"window skins", AsFiles<WindowSkins>},
      {"button skins", AsFiles<ButtonSkins>},
      {"frame skins", AsFiles<FrameSkins>},
      {"player skins", AsFiles<PlayerSkins>},
      {"target skins", AsFiles<TargetSkins>},
      {"minimap skins", AsFiles<MinimapSkins>},
      {"menu skins", AsFiles<MenuSkins>},
      {"number skins", AsFiles<NumberSkins>},
      {"start skins", AsFiles<StartSkins>},
      {"ground marks", AsFiles<GroundMarks>},
      {"loading pictures", AsFiles<LoadingPictures>},
      {"item icons", AsFiles<ItemIcons>},
      {"deed icons", AsFiles<DeedIcons>},
      {"flag icons", AsFiles<FlagIcons>},
      {"map lists", MapLists},
      {"vale", ValeRegions},
      {"court", CourtRegions},
      {"scenery", SceneryFiles},
      {"barrow", BarrowFiles},
      {"ground pictures", AsFiles<GroundPictures, Place::Map>},
      {"map pictures", AsFiles<MapPictures>},
      {"interface sounds", UiSounds},
      {"ambient sounds", AmbientSounds},
      {"music", MusicTracks},
      {"effect pictures", AsFiles<EffectPictures, Place::Particles>},
      {"effects", EffectFiles},
  };
  return All;
}

}  // namespace sample
