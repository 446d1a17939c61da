// The half of the `Engine` that joins it with the system: its events, the interface, the screen.

#include <SDL.h>
#include <cstdlib>

#include "engine/core/engine_services.h"
#include "engine/graphics/render_world.h"
#include "engine/log/log.h"

namespace engine {

namespace {

// Whether the system could show a window; else SDL fails instead of drawing without one.
bool HasDisplay() {
  const auto isSet = [](const char* name) {
    const char* value = std::getenv(name);
    return value && *value;
  };
  return isSet("DISPLAY") || isSet("WAYLAND_DISPLAY") || isSet("SDL_VIDEODRIVER");
}

std::unique_ptr<Display> OpenScreen(const EngineSettings& settings) {
  if (settings.screen == ScreenKind::None) return nullptr;
  return std::make_unique<Display>(
      DisplaySettings{.title = settings.title,
                      .width = settings.width,
                      .height = settings.height,
                      .window = settings.screen == ScreenKind::Window && HasDisplay()});
}

void AskRates(SDL_Window* window, FramePacing& pacing) {
  const int display = std::max(0, SDL_GetWindowDisplayIndex(window));
  SDL_DisplayMode mode{};
  RefreshRate refresh;
  if (SDL_GetCurrentDisplayMode(display, &mode) == 0 && mode.refresh_rate > 0)
    refresh.numerator = mode.refresh_rate;
  int highest = refresh.numerator;
  for (int i = 0; i < SDL_GetNumDisplayModes(display); ++i)
    if (SDL_GetDisplayMode(display, i, &mode) == 0) highest = std::max(highest, mode.refresh_rate);
  pacing.SetDisplay(refresh, highest);
}

PhoneFolders FoldersIn(const std::filesystem::path& folder) {
  PhoneFolders folders = ScriptedPhone::FoldersOfThisUser();
  if (folder.empty()) return folders;
  folders.persistent = folder;
  folders.cache = folder / "cache";
  folders.temporary = folder / "temporary";
  return folders;
}

GuiSystem::Clipboard SystemClipboard() {
  return {.read =
              [] {
                char* text = SDL_GetClipboardText();
                std::string copy = text ? text : "";
                SDL_free(text);
                return copy;
              },
          .write = [](const std::string& text) { SDL_SetClipboardText(text.c_str()); }};
}

}  // namespace

Engine::Services::Services(Engine& engine, EngineSettings chosen)
    : settings(std::move(chosen)),
      dice(static_cast<std::uint64_t>(UtcTicks())),
      display(OpenScreen(settings)),
      routines(clocks),
      scene(engine) {
  if (display) AskRates(display->Window(), pacing);
  CountEverything();
}

Engine::Services::~Services() = default;

ScriptedPhone& Engine::PhoneScript() {
  Services& all = *services_;
  if (all.phone) return *all.phone;
  ScriptedPhone::Desktop desktop{
      .quit = [this](int status) { Quit(status); },
      .openLink = [](const std::string& address) { return SDL_OpenURL(address.c_str()) == 0; },
  };
  if (Display* display = all.display.get()) {
    desktop.resize = [display](int width, int height) { display->Resize(width, height); };
    desktop.screenSize = [display] { return Vec2(display->Width(), display->Height()); };
  }
  all.phone = std::make_unique<ScriptedPhone>(FoldersIn(all.settings.folder), std::move(desktop));
  if (all.display) all.phone->Answers.identity.graphics = all.display->Abilities().name;
  using Kind = Services::LifeCall::Kind;
  all.subscriptions.push_back(all.phone->Paused.Subscribe([&all](bool paused) {
    if (paused) all.input.LoseFocus();
    all.lifeCalls.push_back({Kind::Paused, paused});
  }));
  all.subscriptions.push_back(all.phone->FocusChanged.Subscribe([&all](bool focused) {
    if (!focused) all.input.LoseFocus();
    all.lifeCalls.push_back({Kind::Focus, focused});
  }));
  return *all.phone;
}

GuiSystem& Engine::Interface() {
  Services& all = *services_;
  if (!all.gui) {
    all.gui = std::make_unique<GuiSystem>(Texts());
    all.gui->Failed = [](Component&) { LogException(); };
    if (all.display) all.gui->SetClipboard(SystemClipboard());
  }
  return *all.gui;
}

void Engine::TakeSystemEvents() {
  Services& all = *services_;
  if (all.phone) all.phone->Step(all.sinceStart.Seconds());
  if (!all.display) return;
  all.oldestInput.reset();
  all.input.SetScreenSize({all.display->Width(), all.display->Height()});
  for (SDL_Event event; SDL_PollEvent(&event);) {
    if (event.type == SDL_QUIT) {
      Quit();
    } else if (event.type == SDL_WINDOWEVENT) {
      if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) {
        all.display->TakeWindowSize();
        all.input.SetScreenSize({all.display->Width(), all.display->Height()});
      } else if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) {
        PhoneScript().Focus(true);
      } else if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
        PhoneScript().Focus(false);
      } else if (event.window.event == SDL_WINDOWEVENT_DISPLAY_CHANGED) {
        AskRates(all.display->Window(), all.pacing);
      }
    } else if (event.type == SDL_RENDER_DEVICE_RESET) {
      all.display->RestoreDevice();
      all.syncCount = 0;  // a new device waits for no refresh
    } else if (!all.oldestInput) {
      all.oldestInput = event.common.timestamp;
    }
    all.input.Take(event);
  }
}

void Engine::TakeInput() {
  Services& all = *services_;
  renderWorld.Time = all.clocks.Time();
  all.input.BeginFrame(all.clocks.Frame(), all.clocks.Time());
  if (!all.gui) return;
  // Already here, so that the world can take a finger away from the interface.
  for (const GuiEvent& event : all.input.GuiEvents()) all.gui->Take(event);
  all.gui->SetComposition(all.input.Composition());
}

void Engine::Draw() {
  Services& all = *services_;
  if (all.display) {
    renderWorld.Time = all.clocks.Time();
    renderWorld.RenderCameras();
  }
  const auto components = all.scene.WithGui();
  if (components.empty() && !all.gui) return;
  Vec2 size{all.settings.width, all.settings.height};
  if (all.display) size = {all.display->Width(), all.display->Height()};
  Interface().RunPass(components, size, all.clocks.RealTime());
  if (all.oldestInput) all.inputDelay = (SDL_GetTicks() - *all.oldestInput) / 1000.0;
  if (!all.display) return;
  all.display->Bind();
  all.gui->Render();
  GiveKeyboard();
}

void Engine::GiveKeyboard() {
  Services& all = *services_;
  const bool wanted = all.gui->HasKeyboard();
  if (wanted) {
    const Rect field = all.gui->KeyboardField();
    const SDL_Rect place{static_cast<int>(field.x), static_cast<int>(field.y),
                         static_cast<int>(field.width), static_cast<int>(field.height)};
    SDL_SetTextInputRect(&place);  // input methods put their choices beside it
  }
  if (std::exchange(all.screenKeyboard, wanted) == wanted || !SDL_HasScreenKeyboardSupport())
    return;
  wanted ? SDL_StartTextInput() : SDL_StopTextInput();
}

void Engine::Show() {
  Services& all = *services_;
  if (all.texts) all.texts->EndFrame();
  renderWorld.EndFrame();
  if (!all.display) return;
  const int wanted = all.clocks.CaptureRate() > 0 ? 0 : all.pacing.SyncCount();
  if (std::exchange(all.syncCount, wanted) != wanted) all.display->SetSyncCount(wanted);
  all.display->Present();
}

}  // namespace engine
