#pragma once

#include <string>

#include "engine/core/component.h"
#include "engine/core/routine.h"

namespace devtools {

// Photographs the screen as finished frames show it, for scripts that watch a folder. One object of
// its own, made on first use, that outlives every scene.
class DevShot : public engine::Component {
 public:
  static DevShot& DevShotInstance(engine::Engine& engine);

  // PNG files; one that is there is replaced. Both return at once.
  void TakeDevShot(std::string path);
  void WriteDoneMarkerAfter(std::string path, double realSeconds);

  // A list such as "shot1@5;shot2@12.5": file names and the seconds after now. Entries that can't
  // be read are left out.
  void TakeDevShots(std::string list);

 private:
  void Save(const std::string& path);
  engine::Routine Shoot(std::string path);
  engine::Routine WriteMarker(std::string path, double seconds);
  engine::Routine DevShotRoutine(std::string list);
};

}  // namespace devtools
