#include "sample/files/tables/subjects.h"

#include "sample/files/configuration.h"
#include "sample/files/game_files.h"
#include "sample/files/texts/text_rows.h"

namespace sample {

std::span<const Subject> Subjects() {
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
  };
  return All;
}

}  // namespace sample
