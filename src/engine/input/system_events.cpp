/*
 * Translates SDL's events into the engine's own, and returns nothing for those it has no use for.
 * Touches arrive as fractions of the window and the mouse in window units, both with y downwards;
 * both leave as pixels from the lower left corner. SDL can also imitate a mouse with touches and
 * touches with a mouse, and those copies are dropped so that one action doesn't count twice.
 */
#include <SDL.h>

#include "engine/input/input_event.h"
#include "engine/input/keys.h"

namespace engine {
namespace {

using Kind = InputEventKind;

// Tries runs of neighbouring scancodes first, then named keys, then ASCII, and last the key's
// place on the keyboard. F5 is four after F1 and gives 282 + 4 = 286.
int KeyCodeOf(const SDL_Keysym& key) {
  if (key.scancode >= SDL_SCANCODE_F1 && key.scancode <= SDL_SCANCODE_F12)
    return Key::F1 + (key.scancode - SDL_SCANCODE_F1);
  // SDL puts the keypad's 0 after its 9, so only 1 to 9 can be counted off here: 7 gives 256 + 1 +
  // 6 = 263. The 0 has a case below.
  if (key.scancode >= SDL_SCANCODE_KP_1 && key.scancode <= SDL_SCANCODE_KP_9)
    return Key::Keypad0 + 1 + (key.scancode - SDL_SCANCODE_KP_1);
  switch (key.sym) {
    case SDLK_AC_BACK:
      return Key::Escape;
    case SDLK_KP_0:
      return Key::Keypad0;
    case SDLK_KP_PERIOD:
      return Key::KeypadPoint;
    case SDLK_KP_DIVIDE:
      return Key::KeypadDivide;
    case SDLK_KP_MULTIPLY:
      return Key::KeypadMultiply;
    case SDLK_KP_MINUS:
      return Key::KeypadMinus;
    case SDLK_KP_PLUS:
      return Key::KeypadPlus;
    case SDLK_KP_ENTER:
      return Key::KeypadEnter;
    case SDLK_UP:
      return Key::Up;
    case SDLK_DOWN:
      return Key::Down;
    case SDLK_RIGHT:
      return Key::Right;
    case SDLK_LEFT:
      return Key::Left;
    case SDLK_INSERT:
      return Key::Insert;
    case SDLK_HOME:
      return Key::Home;
    case SDLK_END:
      return Key::End;
    case SDLK_PAGEUP:
      return Key::PageUp;
    case SDLK_PAGEDOWN:
      return Key::PageDown;
    case SDLK_RSHIFT:
      return Key::RightShift;
    case SDLK_LSHIFT:
      return Key::LeftShift;
    case SDLK_RCTRL:
      return Key::RightControl;
    case SDLK_LCTRL:
      return Key::LeftControl;
    case SDLK_RALT:
    // Some layouts report AltGr as this key.
    case SDLK_MODE:
      return Key::RightAlt;
    case SDLK_LALT:
      return Key::LeftAlt;
    case SDLK_PRINTSCREEN:
      return Key::Print;
    default:
      break;
  }
  // SDL gives printable keys their unshifted character, which matches `Key` as it is: 'a' is 97.
  // Named keys without a character have far greater codes and don't pass.
  if (key.sym > 0 && key.sym <= Key::Delete) return key.sym;
  // Another script's layout: the key keeps the Latin letter that stands in its place.
  if (key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z)
    return 'a' + (key.scancode - SDL_SCANCODE_A);
  // Reached when the layout puts a character beyond ASCII on the digit row.
  if (key.scancode >= SDL_SCANCODE_1 && key.scancode <= SDL_SCANCODE_9)
    return '1' + (key.scancode - SDL_SCANCODE_1);
  // Apart from the others because SDL's scancode for 0 follows that of 9.
  return key.scancode == SDL_SCANCODE_0 ? '0' : Key::None;
}

// SDL numbers left 1, middle 2 and right 3, so the last two trade places here. Further buttons
// just shift down by one: 4 becomes 3.
int ButtonOf(int number) {
  switch (number) {
    case SDL_BUTTON_LEFT:
      return 0;
    case SDL_BUTTON_RIGHT:
      return 1;
    case SDL_BUTTON_MIDDLE:
      return 2;
    default:
      return number - 1;
  }
}

// The system counts the mouse in window units, which may be several pixels wide.
Vec2 PixelsPerUnit(std::uint32_t window, Vec2 screen) {
  // A window 1280 units wide on a screen of 2560 pixels gives a factor of 2. Without a window or a
  // size the factor is 1, which also avoids dividing by zero.
  int width = 0, height = 0;
  if (SDL_Window* found = SDL_GetWindowFromID(window)) SDL_GetWindowSize(found, &width, &height);
  if (width <= 0 || height <= 0) return {1, 1};
  return {screen.x / static_cast<float>(width), screen.y / static_cast<float>(height)};
}

std::optional<InputEvent> ReadTouch(Kind kind, const SDL_TouchFingerEvent& touch, Vec2 screen) {
  if (touch.touchId == SDL_MOUSE_TOUCHID) return std::nullopt;
  // Two touch panels may number their fingers alike.
  const auto device = static_cast<std::int64_t>(touch.fingerId) * 31 + touch.touchId;
  // Turns y over: 0.25 from the top of a screen 720 high becomes 540 from the bottom. The device
  // number has to be the same for a finger's press, moves and release, as `Input` finds the finger
  // by it.
  return InputEvent{kind, device, {touch.x * screen.x, (1 - touch.y) * screen.y}};
}

std::optional<InputEvent> ReadMouse(Kind kind, std::uint32_t which, std::uint32_t window, Vec2 at,
                                    Vec2 screen) {
  // A copy of a touch; `Input` lets the first finger act as the mouse by itself.
  if (which == SDL_TOUCH_MOUSEID) return std::nullopt;
  const Vec2 factor = PixelsPerUnit(window, screen);
  return InputEvent{kind, 0, {at.x * factor.x, screen.y - at.y * factor.y}};
}

}  // namespace

std::optional<InputEvent> ReadSystemEvent(const SDL_Event& event, Vec2 screen) {
  switch (event.type) {
    case SDL_FINGERDOWN:
      return ReadTouch(Kind::TouchDown, event.tfinger, screen);
    case SDL_FINGERMOTION:
      return ReadTouch(Kind::TouchMove, event.tfinger, screen);
    case SDL_FINGERUP:
      return ReadTouch(Kind::TouchUp, event.tfinger, screen);
    case SDL_MOUSEMOTION: {
      const auto& motion = event.motion;
      auto read =
          ReadMouse(Kind::MouseMove, motion.which, motion.windowID, {motion.x, motion.y}, screen);
      // The relative count is passed on besides the point because it can go on when the pointer is
      // stopped at an edge. It is scaled like the point, with y turned upwards.
      if (read) {
        const Vec2 factor = PixelsPerUnit(motion.windowID, screen);
        read->Delta = Vec2{motion.xrel * factor.x, -motion.yrel * factor.y};
      }
      return read;
    }
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP: {
      const auto& button = event.button;
      auto read = ReadMouse(event.type == SDL_MOUSEBUTTONDOWN ? Kind::MouseDown : Kind::MouseUp,
                            button.which, button.windowID, {button.x, button.y}, screen);
      if (read) read->Code = ButtonOf(button.button);
      return read;
    }
    case SDL_MOUSEWHEEL: {
      if (event.wheel.which == SDL_TOUCH_MOUSEID) return std::nullopt;
      // With the direction flipped, SDL's values have the opposite sign; this turns them back, so
      // that positive y is away from the player.
      const float sign = event.wheel.direction == SDL_MOUSEWHEEL_FLIPPED ? -1.0f : 1.0f;
      return InputEvent{.Kind = Kind::Wheel,
                        .Delta = Vec2{event.wheel.preciseX * sign, event.wheel.preciseY * sign}};
    }
    // Repeats of a held key come as further presses and are passed on as such; `Input` tells them
    // apart by what it already holds.
    case SDL_KEYDOWN:
    case SDL_KEYUP: {
      const int code = KeyCodeOf(event.key.keysym);
      if (code == Key::None) return std::nullopt;
      return InputEvent{.Kind = event.type == SDL_KEYDOWN ? Kind::KeyDown : Kind::KeyUp,
                        .Code = code};
    }
    case SDL_TEXTINPUT:
      return InputEvent{.Kind = Kind::Text, .Text = event.text.text};
    case SDL_WINDOWEVENT:
      if (event.window.event != SDL_WINDOWEVENT_FOCUS_LOST) return std::nullopt;
      return InputEvent{Kind::FocusLost};
    // On phones the app leaves the foreground this way, so it counts as a loss of focus, and
    // fingers, buttons and keys are let go.
    case SDL_APP_WILLENTERBACKGROUND:
      return InputEvent{Kind::FocusLost};
    default:
      return std::nullopt;
  }
}

}  // namespace engine
