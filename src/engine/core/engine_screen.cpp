// The half of the `Engine` that joins it with the system: its events, the interface, the screen.

#include <SDL.h>
#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <iterator>
#include <map>

#include "engine/core/engine_services.h"
#include "engine/core/object.h"
#include "engine/graphics/render_world.h"
#include "engine/log/few_failures.h"
#include "engine/platform/texts.h"

namespace engine {

namespace {

// Whether the system could show a window; else SDL fails instead of drawing without one.
bool HasDisplay() {
  // A variable that is set but empty counts as not set.
  const auto isSet = [](const char* name) {
    const char* value = std::getenv(name);
    return value && *value;
  };
  // `SDL_VIDEODRIVER` picks a driver by hand, and that one may need neither display server.
  return isSet("DISPLAY") || isSet("WAYLAND_DISPLAY") || isSet("SDL_VIDEODRIVER");
}

// SDL asks a program of the desktop, and never hears that there is none.
bool OpenInBrowser(const std::string& address) {
#if defined(__linux__) && !defined(__ANDROID__)
  const char* path = std::getenv("PATH");
  const auto folders = Split(path ? path : "", ':');
  if (std::ranges::none_of(folders, [](std::string_view folder) {
        return std::filesystem::exists(std::filesystem::path(folder) / "xdg-open");
      }))
    return false;
#endif
  // SDL returns 0 for success.
  return SDL_OpenURL(address.c_str()) == 0;
}

// Null only for `None`, and the rest of the engine takes null as having no screen. `Window` on a
// system without a display gets `.Window = false`, so it opens like `Offscreen`.
std::unique_ptr<Display> OpenScreen(const EngineSettings& settings) {
  if (settings.Screen == ScreenKind::None) return nullptr;
  return std::make_unique<Display>(
      DisplaySettings{.Title = settings.Title,
                      .width = settings.width,
                      .height = settings.height,
                      .Window = settings.Screen == ScreenKind::Window && HasDisplay(),
                      .Blind = settings.Screen == ScreenKind::Blind});
}

void AskRates(SDL_Window* window, FramePacing& pacing) {
  // SDL gives a negative index when it fails; the first display stands in then.
  const int display = std::max(0, SDL_GetWindowDisplayIndex(window));
  SDL_DisplayMode mode{};
  RefreshRate refresh;
  // SDL reports a rate of 0 when it doesn't know it; the default of `RefreshRate` stays in that
  // case.
  if (SDL_GetCurrentDisplayMode(display, &mode) == 0 && mode.refresh_rate > 0)
    refresh.Numerator = mode.refresh_rate;
  int highest = refresh.Numerator;
  // Starts from the current rate: 60 now, with modes of 60, 120 and 144, gives 144. If SDL can't
  // count the modes, the number is negative, the loop doesn't run and the current rate is the
  // highest.
  for (int i = 0; i < SDL_GetNumDisplayModes(display); ++i)
    if (SDL_GetDisplayMode(display, i, &mode) == 0) highest = std::max(highest, mode.refresh_rate);
  pacing.SetDisplay(refresh, highest);
}

PhoneFolders FoldersIn(const std::filesystem::path& folder) {
  PhoneFolders folders = ScriptedPhone::FoldersOfThisUser();
  // Without a folder this user's own places stay. With `/data/a`, lasting files go right into it,
  // and the others into `/data/a/cache` and `/data/a/temporary`.
  if (folder.empty()) return folders;
  folders.Persistent = folder;
  folders.Cache = folder / "cache";
  folders.Temporary = folder / "temporary";
  return folders;
}

GuiSystem::Clipboard SystemClipboard() {
  return {.Read =
              [] {
                // SDL allocates this text and leaves the freeing to the caller, so it is copied
                // first; null becomes an empty string.
                char* text = SDL_GetClipboardText();
                std::string copy = text ? text : "";
                SDL_free(text);
                return copy;
              },
          .Write = [](const std::string& text) { SDL_SetClipboardText(text.c_str()); }};
}

}  // namespace

// `Settings` takes over `chosen`, so the other members read `Settings`, which has to be declared
// before them. Without a seed, the dice start from the current time.
Engine::Services::Services(Engine& engine, EngineSettings chosen)
    : Settings(std::move(chosen)),
      Clocks({.Seconds = [this] { return Seconds(); },
              .Date = Settings.Date ? Settings.Date : std::chrono::system_clock::now}),
      Dice(Settings.Seed.value_or(static_cast<std::uint64_t>(UtcTicks()))),
      Display(OpenScreen(Settings)),
      Routines(Clocks),
      Scene(engine) {
  // Pacing learns the rates before the first frame. The counters come last, since they look at
  // whether there is a display.
  if (Display) AskRates(Display->Window(), Pacing);
  CountEverything();
}

Engine::Services::~Services() = default;

// Makes the phone on the first call and returns the same one from then on. What it needs of the
// desktop goes in as functions; without a display, `Resize` and `ScreenSize` stay unset.
ScriptedPhone& Engine::PhoneScript() {
  Services& all = *services_;
  if (all.Phone) return *all.Phone;
  ScriptedPhone::Desktop desktop{
      .Quit = [this](int status) { Quit(status); },
      .OpenLink = OpenInBrowser,
  };
  if (Display* display = all.Display.get()) {
    desktop.Resize = [display](int width, int height) { display->Resize(width, height); };
    desktop.ScreenSize = [display] { return Vec2(display->Width(), display->Height()); };
  }
  all.Phone = std::make_unique<ScriptedPhone>(FoldersIn(all.Settings.Folder), std::move(desktop));
  if (all.Display) all.Phone->Answers.Identity.Graphics = all.Display->Abilities().Name;
  using Change = Services::LifeCall::Change;
  // Both subscriptions only queue the change, so that components hear of it from `TellLife` and
  // not in the middle of event polling. The input alone is told at once.
  all.Subscriptions.push_back(all.Phone->Paused.Subscribe([&all](bool paused) {
    if (paused) all.Input.LoseFocus();
    all.LifeCalls.push_back({Change::Paused, paused});
  }));
  all.Subscriptions.push_back(all.Phone->FocusChanged.Subscribe([&all](bool focused) {
    if (!focused) all.Input.LoseFocus();
    all.LifeCalls.push_back({Change::Focus, focused});
  }));
  return *all.Phone;
}

GuiSystem& Engine::Interface() {
  Services& all = *services_;
  if (!all.Gui) {
    all.Gui = std::make_unique<GuiSystem>(Texts());
    // The bare `throw` passes on the exception being handled, so `Failed` may only be called from
    // inside a catch block; elsewhere it would end the program. The map lives in the lambda and
    // gives each component its own `FewFailures`, by id.
    all.Gui->Failed = [told = std::map<std::uint64_t, FewFailures>()](Component& broken) mutable {
      told[broken.Id()].Guard([] { throw; });
    };
    if (all.Display) all.Gui->SetClipboard(SystemClipboard());
  }
  return *all.Gui;
}

void Engine::TakeSystemEvents() {
  Services& all = *services_;
  // Comes before the check for a display, so a phone without a screen gets its time too.
  if (all.Phone) all.Phone->Step(all.Seconds());
  if (!all.Display) return;
  // The delay is measured only from input that this round of polling brings.
  all.OldestInput.reset();
  // Set before the first event and again on a change of size, so that `Input` knows the current
  // size when it takes each event.
  all.Input.SetScreenSize({all.Display->Width(), all.Display->Height()});
  for (SDL_Event event; SDL_PollEvent(&event);) {
    if (event.type == SDL_QUIT) {
      Quit();
    } else if (event.type == SDL_WINDOWEVENT) {
      if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) {
        all.Display->TakeWindowSize();
        all.Input.SetScreenSize({all.Display->Width(), all.Display->Height()});
      } else if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) {
        // Focus goes through the phone, so a window and a script that plays the phone lead to the
        // same queue of life calls.
        PhoneScript().Focus(true);
      } else if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
        PhoneScript().Focus(false);
      } else if (event.window.event == SDL_WINDOWEVENT_DISPLAY_CHANGED) {
        // Another monitor can have other rates.
        AskRates(all.Display->Window(), all.Pacing);
      }
    } else if (event.type == SDL_RENDER_DEVICE_RESET) {
      all.Display->RestoreDevice();
      all.SyncCount = 0;  // a new device waits for no refresh
    } else if (!all.OldestInput) {
      // Only the first such event is kept, with its SDL time in milliseconds; `Draw` works out the
      // delay from it.
      all.OldestInput = event.common.timestamp;
    }
    // Events handled above are passed on as well.
    all.Input.Take(event);
  }
  // Whoever minimises the window has left the game, as on a phone.
  const bool seen = all.Display->IsSeen();
  // Only a change is reported: a window that stays minimised pauses the app once, not at each
  // polling.
  if (std::exchange(all.Seen, seen) != seen) PhoneScript().Pause(!seen);
}

// A phone takes the graphics device away from whoever is paused. A desktop only hides the window,
// and keeps it.
void Engine::TakeDevice() {
  const auto& display = services_->Display;
  // Called at each paused step, but once the device is gone `HasDevice` stops it. A window that
  // isn't seen keeps its device, as on a desktop.
  if (display && display->IsSeen() && display->HasDevice()) display->LoseDevice();
}

void Engine::GiveDevice() {
  Services& all = *services_;
  if (!all.Display || all.Display->HasDevice()) return;
  all.Display->RestoreDevice();
  all.SyncCount = 0;  // a new device waits for no refresh
}

void Engine::TakeInput() {
  Services& all = *services_;
  renderWorld.Time = all.Clocks.Time();
  // The clocks must have begun the frame already, since the input is stamped with their frame
  // number and time.
  all.Input.BeginFrame(all.Clocks.Frame(), all.Clocks.Time());
  if (!all.Gui) return;
  // Already here, so that the world can take a finger away from the interface.
  for (const GuiEvent& event : all.Input.GuiEvents()) all.Gui->Take(event);
  all.Gui->SetComposition(all.Input.Composition());
}

// Renders the cameras first and the interface over them. The interface pass runs even when nothing
// is drawn, because it also brings events to the components. While `Alone` is set, only that
// component takes part and the cameras are left out.
void Engine::Draw() {
  Services& all = *services_;
  const Component* alone = all.Gui ? all.Gui->Alone : nullptr;
  if (all.Display) {
    renderWorld.Time = all.Clocks.Time();
    if (all.DrawsNow() && !alone) renderWorld.RenderCameras();
  }
  auto& components = all.Interfaces;
  components.clear();
  // The pass goes over this copy, so a component that the scene gains meanwhile waits for the next
  // frame.
  std::ranges::copy_if(all.Scene.WithGui(), std::back_inserter(components),
                       [alone](const Component* each) {
                         return each->Owner().Active() && (!alone || each == alone);
                       });
  if (components.empty() && !all.Gui) return;
  // Without a display the interface is laid out for the size asked for in the settings.
  Vec2 size{all.Settings.width, all.Settings.height};
  if (all.Display) size = {all.Display->Width(), all.Display->Height()};
  Interface().RunPass(components, size, all.Clocks.RealTime());
  // From milliseconds to seconds: an event stamped 5000 and handled at 5016 gives 0.016. A frame
  // without input keeps the last figure.
  if (all.OldestInput) all.InputDelay = (SDL_GetTicks() - *all.OldestInput) / 1000.0;
  if (!all.Display) return;
  // Either draws at once or leaves a function that draws the same when somebody reads the screen.
  // If neither holds, nothing is drawn, though the pass above has run.
  if (all.DrawsNow())
    DrawInterface();
  else if (all.DrawsWhenRead())
    all.Display->BeforeRead = [this, alone] {
      if (!alone) renderWorld.RenderCameras();
      DrawInterface();
    };
  GiveKeyboard();
}

void Engine::DrawInterface() {
  // The interface belongs on the display, whichever target was bound before.
  services_->Display->Bind();
  services_->Gui->Render();
}

void Engine::GiveKeyboard() {
  Services& all = *services_;
  const bool wanted = all.Gui->HasKeyboard();
  if (wanted) {
    const Rect field = all.Gui->KeyboardField();
    const SDL_Rect place{static_cast<int>(field.x), static_cast<int>(field.y),
                         static_cast<int>(field.width), static_cast<int>(field.height)};
    SDL_SetTextInputRect(&place);  // input methods put their choices beside it
  }
  // The exchange stands first, so the wish is remembered even where there is no screen keyboard.
  // SDL is called only when the wish changes, not in each frame.
  if (std::exchange(all.ScreenKeyboard, wanted) == wanted || !SDL_HasScreenKeyboardSupport())
    return;
  wanted ? SDL_StartTextInput() : SDL_StopTextInput();
}

void Engine::Show() {
  Services& all = *services_;
  if (all.Texts) all.Texts->EndFrame();
  // A late read may still draw this frame, so its end waits until the next `StepFrame`.
  if (all.DrawsWhenRead()) return;
  renderWorld.EndFrame();
  if (!all.DrawsNow()) return;
  // A capture doesn't wait for the screen's refresh.
  const int wanted = all.Clocks.CaptureRate() > 0 ? 0 : all.Pacing.SyncCount();
  // Set only when it differs from the last one. Restoring a device puts the remembered count back
  // to 0, so a wanted 1 differs again and reaches the new device.
  if (std::exchange(all.SyncCount, wanted) != wanted) all.Display->SetSyncCount(wanted);
  all.Display->Present();
}

}  // namespace engine
