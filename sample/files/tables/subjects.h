#pragma once

#include "sample/files/game_files.h"

// One family of tables each, with the texts of its names.
namespace sample {

GameFiles CreatureTables();
std::vector<std::string> CharacterCodes();  // of the figures to play
GameFiles ItemTables();
GameFiles SkillTables();
GameFiles LevelTables();
GameFiles PlaceTables();
GameFiles QuestTables();
GameFiles ShopTables();
GameFiles FeatureTables();

}  // namespace sample
