#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/gui/gui.h"
#include "hud/kit/bars.h"
#include "hud/kit/skin_painter.h"

namespace hud {

// What stands in one column of a list's row.
struct ListCell {
  enum class Kind : std::uint8_t { Text, Picture, Bar, Check, Field, Button };

  ListCell() = default;
  ListCell(std::string text, engine::Color ink = ink::Linen) : Text(std::move(text)), Ink(ink) {}
  static ListCell Picture(std::string path) { return Make(Kind::Picture, std::move(path)); }
  static ListCell Check(bool on) { return Make(Kind::Check, {}, on ? 1.0f : 0.0f); }
  static ListCell Field(std::string text) { return Make(Kind::Field, std::move(text)); }
  static ListCell Button(std::string text) { return Make(Kind::Button, std::move(text)); }
  static ListCell Bar(BarKind kind, float share, std::string text = {}) {
    ListCell cell = Make(Kind::Bar, std::move(text), share);
    cell.Gauge = kind;
    return cell;
  }

  std::string Text;  // a picture's path without ".ddj"; typed into, for a field
  engine::Color Ink = ink::Linen;
  float Share = 0;  // of a bar, 0 to 1; above 0 the check mark is on
  Kind Is = Kind::Text;
  BarKind Gauge = BarKind::Health;
  bool Bold = false;

 private:
  static ListCell Make(Kind kind, std::string text, float share = 0) {
    ListCell cell(std::move(text));
    cell.Is = kind;
    cell.Share = share;
    return cell;
  }
};

struct ListRow {
  enum class Node : std::uint8_t { Leaf, Folded, Unfolded };

  std::vector<ListCell> Cells;  // one for each column
  bool Grey = false;
  int Depth = 0;  // in a tree
  Node Branch = Node::Leaf;
};

// True when the player pressed, ticked or typed into it; what it shows has changed already then.
bool DrawCell(engine::Gui& gui, const SkinPainter& skin, engine::GuiId id, engine::Rect at,
              ListCell& cell, engine::Align align, bool grey);

}  // namespace hud
