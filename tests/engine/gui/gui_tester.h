/*
 * Drives a GuiSystem in tests without a window. Press, Key, Type and the like hand their events to
 * System.Take at once, and the lambdas given to Add see them when Frame runs a pass. An error
 * thrown by a lambda ends as text in Failures, so a test that doesn't look there won't notice it.
 */
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/component.h"
#include "engine/gui/gui.h"
#include "engine/gui/gui_system.h"
#include "engine/text/text_engine.h"

namespace engine {

// An interface without a screen, made of lambdas and driven by scripted fingers and keys.
class GuiTester {
 public:
  using Draw = std::function<void(Gui&)>;

  GuiTester() {
    // Must be called while an exception is being handled: the bare throw raises it again to read
    // its text, and without one it would end the program. The lambda keeps this, so the tester
    // must stay where it was built.
    System.Failed = [this](Component&) {
      try {
        throw;
      } catch (const std::exception& error) {
        Failures.push_back(error.what());
      }
    };
  }

  // parts_ owns the component and list_ holds plain pointers in the same order for RunPass. They
  // stay valid when parts_ grows, because only the owning pointers move.
  Component& Add(Draw draw) {
    parts_.push_back(std::make_unique<Part>(std::move(draw)));
    list_.push_back(parts_.back().get());
    return *parts_.back();
  }

  // Time moves on before the pass, so the pass already sees the new time.
  void Frame(double seconds = 1.0 / 60) {
    Now += seconds;
    System.RunPass(list_, {400, 300}, Now);
  }

  void Press(Vec2 at, int finger = 0) { Point(GuiEventKind::Press, at, finger); }
  void Drag(Vec2 at, int finger = 0) { Point(GuiEventKind::Drag, at, finger); }
  void Release(Vec2 at, int finger = 0, bool cancelled = false) {
    Point(GuiEventKind::Release, at, finger, cancelled);
  }
  // Both events wait for the same frame; a tap spread over frames needs Press, Frame and Release.
  void Tap(Vec2 at, int finger = 0) {
    Press(at, finger);
    Release(at, finger);
  }
  void Key(int code, bool control = false, bool shift = false) {
    System.Take({.Kind = GuiEventKind::KeyDown, .Key = code, .Control = control, .Shift = shift});
  }
  // Sends characters without a key code, whereas Key sends a code without a character.
  void Type(std::u32string_view letters) {
    for (char32_t letter : letters)
      System.Take({.Kind = GuiEventKind::KeyDown, .Character = letter});
  }

  // Stands before System, which is built with a reference to it and is destroyed first.
  TextEngine Texts;
  GuiSystem System{Texts};
  std::vector<std::string> Failures;
  double Now = 0;

 private:
  class Part : public Component {
   public:
    explicit Part(Draw draw) : draw_(std::move(draw)) {}
    void OnGui(Gui& gui) override { draw_(gui); }

   private:
    Draw draw_;
  };
  // Only a drag carries a movement, yet every kind updates last_. That point is shared by all
  // fingers, so with two of them a drag is measured from wherever the other one was last.
  void Point(GuiEventKind kind, Vec2 at, int finger, bool cancelled = false) {
    const Vec2 delta = kind == GuiEventKind::Drag ? at - last_ : Vec2(0);
    last_ = at;
    System.Take(
        {.Kind = kind, .Point = at, .Delta = delta, .Finger = finger, .Cancelled = cancelled});
  }

  std::vector<std::unique_ptr<Part>> parts_;
  std::vector<Component*> list_;
  Vec2 last_{0};
};

}  // namespace engine
