#pragma once

#include "sample/files/game_files.h"

namespace sample {

GameFiles Fonts();
GameFiles ConfigurationFiles();  // version, servers, options, the flight over the quay

}  // namespace sample
