#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

namespace app {

// What decides whether and how the game goes on behind other apps.
struct PlayState {
  bool InWorld = false;                                   // or on the way back into it
  bool Hunts = false;                                     // the automation
  bool OnTheWay = false;                                  // the character has an order to walk
  bool InVoiceCall = false;                               // with the party
  bool BackgroundPlay = false, PictureInPicture = false;  // the player's options
  std::string Character;
};

// The rest of the app, as background play sees it. Times are real seconds since the start.
struct BackgroundHost {
  std::function<PlayState()> State;
  std::function<double()> Now;
  std::function<std::int64_t()> Frame;  // drawn so far
  std::function<std::string(std::string_view key)> Text;
  std::function<void()> Step;  // one step in place of a frame
  // The last one before the next frame: all that has come is handled in it. `frozen`: the app had
  // no other since the phone has paused it.
  std::function<void(bool frozen)> CatchUp;
  // What comes from the server may wait so long for the next step.
  std::function<void(std::chrono::milliseconds)> Gather;
  std::function<void(bool paused)> Pause;  // as if the phone had said it
  // Then the phone itself pauses the app, or lets it go on; `tell` is called right before.
  std::function<void(double at, bool paused, std::function<void()> tell)> StagePause;
  std::function<void()> StopHunt;  // none: nothing hunts, `State` says so too
  // Puts a question to the player; false when it can't be shown yet. None: there is no HUD for it.
  std::function<bool(const std::string& question, std::function<void(bool yes)> answered)> Ask;
};

}  // namespace app
