#pragma once

#include <array>
#include <bitset>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/gui/gui_event.h"
#include "engine/input/input_event.h"
#include "engine/input/input_script.h"
#include "engine/input/keys.h"
#include "engine/input/pointer_picture.h"

namespace engine {

class TextInput;

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

struct Touch {
  int Finger = 0;  // from 1; a number is free again once its finger has left
  Vec2 Point{0};   // pixels from the lower left corner
  Vec2 Movement{0};
  TouchPhase Phase = TouchPhase::Began;
};

// Buttons: 0 left, 1 right, 2 middle. One may go down and up in the same frame.
struct Mouse {
  Vec2 Point{0};    // pixels from the lower left corner
  Vec2 Axes{0};     // movement in units of 20 pixels, y up
  float Wheel = 0;  // 0.1 a notch, positive away from the player
  std::bitset<8> Held, WentDown, WentUp;
  // Where it was when a button last went down or up; it may have moved on since.
  std::array<Vec2, 8> DownAt{}, UpAt{};
};

// What the player's fingers, mouse and keys did, one value a frame, and the same as a list of
// events for the interface. While a finger is down, the first one also reads as the left mouse
// button. Owned by the `Engine`; main thread only.
class Input {
 public:
  Input();
  ~Input();

  std::span<const Touch> Touches() const { return touches_; }  // in the order of their coming
  const Mouse& Pointer() const { return mouse_; }
  bool IsHeld(int key) const { return IsKey(key) && keys_.Held[Index(key)]; }
  bool WentDown(int key) const { return IsKey(key) && keys_.WentDown[Index(key)]; }
  bool WentUp(int key) const { return IsKey(key) && keys_.WentUp[Index(key)]; }
  const std::string& Typed() const { return typed_; }

  PointerPicture& PointerLook() { return pointerLook_; }

  // Fingers, mouse and keys that nobody moves: for tests, tours and recordings.
  InputScript& Script() { return script_; }

  // By the frame loop: everything waiting, then once a frame `BeginFrame`. Nothing that happened in
  // between is lost, however long the frame took.
  void SetScreenSize(Vec2 pixels) { screen_ = pixels; }
  void Take(const SDL_Event& event);
  void Take(const InputEvent& event);
  // Ends all touches as cancelled and releases all keys and buttons. For pauses; the loss of the
  // window's focus arrives as an event.
  void LoseFocus() { Take(InputEvent{InputEventKind::FocusLost}); }
  void BeginFrame(std::int64_t frame, double time);
  std::span<const GuiEvent> GuiEvents() const { return guiEvents_; }  // until the next frame
  const std::string& Composition() const { return composition_; }     // of an input method

 private:
  friend class TextInput;
  struct Finger {
    engine::Touch Touch;
    std::int64_t Device = 0;
    Vec2 Latest{0};
    bool Shown = false;  // its first phase has had a frame
    std::optional<TouchPhase> End;
  };
  struct Keys {
    std::bitset<Key::Count> Held, WentDown, WentUp;
  };
  static bool IsKey(int key) { return key > 0 && key < Key::Count; }
  static std::size_t Index(int key) { return static_cast<std::size_t>(key); }

  Finger* LiveFinger(std::int64_t device);
  int FreeNumber() const;
  void TakeTouch(const InputEvent& event);
  void EndFinger(Finger& finger, TouchPhase phase);
  void TakeMouse(const InputEvent& event);
  void TakeKey(const InputEvent& event);
  void TakeText(const std::string& text);
  void ReleaseAll();
  void Report(GuiEvent event, Vec2 point);
  void ShowTouches();
  void ShowMouse();

  Vec2 screen_{1280, 720};
  InputScript script_;
  PointerPicture pointerLook_;
  std::vector<Finger> fingers_;
  std::vector<Touch> touches_;
  Mouse mouse_, nextMouse_;
  bool fingerActsAsMouse_ = false;
  Keys keys_, nextKeys_;
  std::string typed_, nextTyped_, composition_;
  std::vector<GuiEvent> guiEvents_, nextGuiEvents_;
  TextInput* textInput_ = nullptr;  // the one that is open
};

}  // namespace engine
