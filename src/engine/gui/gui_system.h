#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/gui/gui_event.h"
#include "engine/gui/gui_id.h"

namespace engine {

class Component;
struct GuiInternals;
class GuiRenderer;
struct GuiSkin;
class TextEngine;

// A text, a picture or a box as a repaint drew it. Checks compare them.
struct GuiShown {
  std::string What;                    // a text, or the name of a picture; empty: a box
  Rect At;                             // on the screen
  std::uint32_t Above = 0, Below = 0;  // its colours, as a `GuiQuad` has them
  bool Grey = false;
  std::uint64_t By = 0;  // the component's id
};

// Runs the interface of a frame: every waiting event in order through the components' `OnGui`, then
// one repaint. Also answers the world, which acts earlier in the frame, what the last repaint
// claimed. Owned by the `Engine`. Main thread only.
class GuiSystem {
 public:
  explicit GuiSystem(TextEngine& texts);
  ~GuiSystem();

  // Input, in the order in which it happened. Points count from the upper left corner.
  void Take(const GuiEvent& event);
  // What an input method is still composing; it shows in the focused text field.
  void SetComposition(std::string text);

  // Once a frame: all waiting events, then the repaint. `components` in their order of adding.
  void RunPass(std::span<Component* const> components, Vec2 screenSize, double realTime);
  // The same moment once more, and all that shows in it.
  std::vector<GuiShown> RepaintAgain();
  // Draws what the repaint left, to the bound target.
  void Render();
  // Called inside the handler of whatever left a component's `OnGui`; everything else goes on.
  std::function<void(Component&)> Failed;

  // While it is set, it has the whole screen and every finger and key: no other component, no
  // camera and nobody in the world. From the next frame on.
  const Component* Alone = nullptr;

  // For the world. Points as touches have them: from the lower left corner. `layers` has a bit for
  // each claim layer that counts.
  static constexpr std::uint32_t AllLayers = 0x7FFFFFFF;
  bool IsClaimed(Vec2 screenPoint, std::uint32_t layers = AllLayers) const;
  // Whether that finger went down on a claim: it stays away from the world until its release.
  bool WentDownOnClaim(int finger, int button = 0, std::uint32_t layers = AllLayers) const;
  // The interface hears nothing more of this finger until its release.
  void CaptureForWorld(int finger, int button = 0);

  // Where a finger would press a control of that component, for scripts; none while it isn't shown
  // or something covers its middle.
  std::optional<Vec2> PointOn(const Component& component, GuiId id) const;

  // The same for every control that shows now, for whoever presses them by chance.
  std::vector<Vec2> ControlPoints() const;

  // On which one the last press fell, as its `GuiId` in whatever component, odd; 0: on none.
  std::uint64_t Pressed() const;

  // A text field has the keyboard: where it stands, for the screen keyboard and input methods.
  bool HasKeyboard() const;
  Rect KeyboardField() const;
  struct Clipboard {
    std::function<std::string()> Read;
    std::function<void(const std::string&)> Write;
  };
  void SetClipboard(Clipboard clipboard);

  GuiSkin& Skin();
  // `OnGui` calls so far; who wants one frame's share subtracts.
  std::int64_t Passes() const;

 private:
  std::unique_ptr<GuiInternals> in_;
  std::unique_ptr<GuiRenderer> renderer_;  // from the first drawing on
};

}  // namespace engine
