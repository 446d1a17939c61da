#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>

#include "hud/kit/form.h"
#include "options/option_values.h"

namespace hud {

// One option as its page shows it.
struct OptionRow {
  using Values = options::OptionValues;

  std::string_view Name;  // English; of the words' key too
  std::string_view Key;   // of the game's own text, where it has one
  std::string_view Note, NoteKey;
  bool Values::*Switch = nullptr;
  int Values::*Number = nullptr;
  // In place of a field; without words it is on or off.
  options::VideoEntry Entry = options::VideoEntry::Unused;
  // Words for numbers from 0 on, or for `Numbers`; without them the row has a slider.
  std::span<const std::string_view> Choices;
  std::span<const int> Numbers;
  Form::Range Range;
  bool Percent = false;  // what the number is
  // Nothing goes by it yet: it is grey, and its note names what it comes with. Whoever builds that
  // takes this out.
  std::string_view Waits;
  bool NeedsPhone = false;  // no other device has what it is about
};

std::span<const OptionRow> GraphicsRows();
std::span<const OptionRow> SoundRows();
std::span<const OptionRow> DisplayRows();
std::span<const OptionRow> GameRows();

// Rows in two columns that scroll. Owned by the page that shows them.
class OptionList {
 public:
  explicit OptionList(const SkinPainter& skin) : skin_(skin) {}

  // Whether a number may be chosen on this device; unset: all of them.
  std::function<bool(const OptionRow&, int)> Offers;
  bool IsPhone = false;  // this device

  // The row that the player has just changed, or null.
  const OptionRow* Draw(engine::Gui& gui, Form& form, engine::Rect at,
                        std::span<const OptionRow> rows, options::OptionValues& values);
  // What stands at the bottom of the window.
  std::string_view Note() const { return note_; }

 private:
  void Touch(const OptionRow& row);
  bool DrawRow(engine::Gui& gui, Form& form, engine::Rect at, const OptionRow& row,
               options::OptionValues& values) const;
  bool DrawChoice(engine::Gui& gui, Form& form, engine::Rect at, const OptionRow& row,
                  int& value) const;

  const SkinPainter& skin_;
  engine::Vec2 scrolled_{0};
  const OptionRow* touched_ = nullptr;
  std::string note_;  // of that one
};

}  // namespace hud
