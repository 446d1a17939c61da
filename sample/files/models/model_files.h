#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "gamedata/formats/animation_file.h"
#include "gamedata/formats/material_file.h"
#include "gamedata/formats/model_file.h"
#include "gamedata/formats/skeleton_file.h"
#include "sample/files/game_files.h"
#include "sample/files/models/format_writer.h"
#include "sample/files/models/shape.h"

namespace sample {

template <class File>
GameFile DataFile(std::string path, const File& file) {
  return {std::move(path), WriteFormat(file), Place::Data};
}

// "res/" + name + ".bsr" with its meshes beside it. `file` says what is not in the shapes: what the
// model is for, its materials, skeleton and clips. A shape's look variant stands behind "#" in its
// name ("hair#2"); 0 without.
GameFiles ModelFiles(const std::string& name, gamedata::ModelFile file,
                     const std::vector<Shape>& shapes);

}  // namespace sample
