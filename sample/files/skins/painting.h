#pragma once

#include <string>
#include <vector>

#include "sample/files/game_files.h"
#include "sample/files/paint/canvas.h"
#include "sample/files/paint/picture_file.h"

namespace sample {

// A picture of the game before it becomes a file.
struct Painting {
  std::string Path;  // without its ending
  Canvas Picture;
  PictureCode Code = PictureCode::Plain;
};
using Paintings = std::vector<Painting>;

template <Paintings (*Paint)(), Place In = Place::Media>
GameFiles AsFiles() {
  GameFiles files;
  for (const Painting& painting : Paint())
    files.push_back({painting.Path + ".ddj", PictureFile(painting.Picture, painting.Code), In});
  return files;
}

}  // namespace sample
