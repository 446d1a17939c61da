#pragma once

#include "gamedata/formats/dungeon_file.h"
#include "sample/files/game_files.h"

namespace sample {

GameFiles MapLists();      // tiles, objects, environments, and which regions there are
GameFiles ValeRegions();   // the town and the land around it
GameFiles SceneryFiles();  // the models of both, and how one walks on them
gamedata::DungeonFile Barrow();
GameFiles BarrowFiles();   // the same, to be read
GameFiles CourtRegions();  // where characters are chosen

}  // namespace sample
