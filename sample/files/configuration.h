#pragma once

#include "sample/files/game_files.h"

namespace sample {

GameFiles Fonts();
GameFiles ConfigurationFiles();  // version, servers, options, areas, the flight over the quay

}  // namespace sample
