/*
 * Declares the component that shows the interface's controls on one screen and keeps their state.
 * OnGui gives each panel method its rectangle; the methods read and change the members between
 * passes. The public members are the values behind the controls, open so that tests can compare
 * them after scripted input.
 */
#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/component.h"
#include "engine/graphics/texture.h"
#include "engine/gui/gui.h"

namespace gallery {

// One screen with everything that the interface can do, to be looked at and played with.
class Gallery : public engine::Component {
 public:
  void OnGui(engine::Gui& gui) override;

  // What has been pressed, newest last; scripted fingers check it.
  std::vector<std::string> Pressed;
  bool Warn = true, Music = false, Locked = false;
  float Volume = 65;
  std::string Name = "Isolde", Password = "harrow", Letter = "Meet me at the ford.\nBring rope.";
  std::string LatestLine;
  int Taps = 0;

 private:
  struct Window {
    const char* Title;
    engine::Color Dye;
    // The upper left corner as a share of the panel, from 0 to 0.4 across and 0 to 0.3 down.
    engine::Vec2 Place;
    int Taps = 0;
  };
  using Rect = engine::Rect;

  void MakePictures();
  Rect Panel(engine::Gui& gui, Rect at, const char* title);
  void MixedLine(engine::Gui& gui, Rect at);
  void Controls(engine::Gui& gui, Rect at);
  void Windows(engine::Gui& gui, Rect at);
  void OneWindow(engine::Gui& gui, Rect panel, std::size_t index, bool front);
  void Turned(engine::Gui& gui, Rect at);
  void Alignments(engine::Gui& gui, Rect at);
  void Shapes(engine::Gui& gui, Rect at);
  void Pictures(engine::Gui& gui, Rect at);
  void Texts(engine::Gui& gui, Rect at);
  void List(engine::Gui& gui, Rect at);
  void Press(std::string name) { Pressed.push_back(std::move(name)); }

  // Trade starts at the far end of its range and in front, so it covers part of Party; a test
  // relies on this overlap.
  std::array<Window, 2> windows_{{{"Party", engine::Color::Rgb(0x2A4B70), {0.04f, 0.05f}},
                                  {"Trade", engine::Color::Rgb(0x405429), {0.4f, 0.3f}}}};
  std::size_t frontWindow_ = 1;
  engine::Vec2 listPosition_{0};
  int chosenRow_ = 1;
  // Empty until the first OnGui, when MakePictures fills them.
  std::unique_ptr<engine::Texture> things_, frame_, weave_;
};

}  // namespace gallery
