/*
 * Runs the gallery either in a window or, with -picture, offscreen until one frame has been saved
 * as a PNG. The arguments are read into the settings first, because the engine is built from them.
 * One object then carries the Gallery and, if a picture is wanted, a PictureTaker that quits the
 * engine when it is done.
 */
#include <cstdio>
#include <string>
#include <vector>

#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/graphics/display.h"
#include "engine/graphics/picture.h"
#include "gallery.h"

namespace {

// Saves what the second frame shows, and ends the program.
class PictureTaker : public engine::Component {
 public:
  std::string File;
  void OnStart() override { Start(Take()); }

 private:
  engine::Routine Take() {
    // The first wait lets one frame go by, the second lasts until the next one is drawn, so that
    // Read finds a finished picture.
    co_await engine::NextFrame();
    co_await engine::EndOfFrame();
    engine::WritePng(File, OwnEngine().Screen().Read());
    OwnEngine().Quit();
  }
};

}  // namespace

// gallery [-size WIDTHxHEIGHT] [-picture FILE.png]
int main(int count, char** words) {
  engine::EngineSettings settings;
  // The first word is the program's own name and is left out.
  settings.Arguments.assign(words + 1, words + count);
  settings.Title = "Tornvale: the interface";
  std::string picture;
  // Each word is looked at together with the one after it, so a switch at the very end has no
  // value and is passed over. Adding to i, rather than taking 1 from size(), keeps an empty list
  // from wrapping around.
  for (std::size_t i = 0; i + 1 < settings.Arguments.size(); ++i) {
    const std::string& value = settings.Arguments[i + 1];
    if (settings.Arguments[i] == "-picture") picture = value;
    // sscanf returns how many numbers it filled in: "1280" alone gives 1 and ends the program with
    // code 2.
    if (settings.Arguments[i] == "-size" &&
        std::sscanf(value.c_str(), "%dx%d", &settings.width, &settings.height) != 2) {
      std::fprintf(stderr, "-size needs a size such as 1280x720\n");
      return 2;
    }
  }
  if (!picture.empty()) settings.Screen = engine::ScreenKind::Offscreen;
  engine::Engine engine(settings);
  engine::Object& object = engine.Objects().Create("gallery");
  object.Add<gallery::Gallery>();
  // File may be set after Add, since Take reads it only after its two waits.
  if (!picture.empty())
    object.Add<PictureTaker>().File = picture;
  else if (!engine.Screen().HasWindow())
    std::puts("There is no display here. -picture FILE.png saves what it would show.");
  return engine.Run();
}
