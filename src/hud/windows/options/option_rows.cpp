/*
 * Draws a table of option rows as two scrolling columns of check boxes, drop-downs and sliders,
 * and writes what the player changes straight into the given values. Draw places the rows, DrawRow
 * picks the control from the fields that a row fills in, and DrawChoice turns a number into a
 * place in the drop-down and back. The row last pointed at also supplies the note, which stays
 * until another row is touched.
 */
#include "hud/windows/options/option_rows.h"

#include <algorithm>
#include <array>
#include <utility>

#include "gamedata/texts/format_game_text.h"
#include "hud/kit/short_text.h"

namespace hud {
namespace {

using engine::Rect;
using options::OptionValues;

constexpr float ColumnGap = 16, BarRoom = 10;

// The place of an option's number in the record.
int& NumberOf(const OptionRow& row, OptionValues& values) {
  // A field wins over a video entry. The result refers into the record itself, so writing to it is
  // the edit.
  return row.Number ? values.*row.Number : values.Video[static_cast<std::size_t>(row.Entry)];
}

}  // namespace

bool OptionList::DrawChoice(engine::Gui& gui, Form& form, Rect at, const OptionRow& row,
                            int& value) const {
  constexpr std::size_t Most = 16;
  std::array<std::string_view, Most> words;
  std::array<int, Most> numbers;
  std::size_t count = 0;
  // A place among the offered words, not in the table. With numbers 0, 30, 60, 90 and 60 refused,
  // a value of 90 gives place 2. A value that is not offered leaves -1, and it is kept until the
  // player picks another.
  int chosen = -1;
  for (std::size_t i = 0; i < row.Choices.size() && count < Most; ++i) {
    const int number = row.Numbers.empty() ? static_cast<int>(i) : row.Numbers[i];
    if (Offers && !Offers(row, number)) continue;
    if (number == value) chosen = static_cast<int>(count);
    words[count] = skin_.Word(row.Choices[i]);
    numbers[count++] = number;
  }
  const std::string_view label = skin_.TextOr(row.Key, skin_.Word(row.Name));
  if (!form.DropDown(gui, row.Name, at, label, {words.data(), count}, chosen) || chosen < 0)
    return false;
  value = numbers[static_cast<std::size_t>(chosen)];
  return true;
}

bool OptionList::DrawRow(engine::Gui& gui, Form& form, Rect at, const OptionRow& row,
                         OptionValues& values) const {
  const std::string_view label = skin_.TextOr(row.Key, skin_.Word(row.Name));
  if (row.Switch) return form.Check(gui, row.Name, at, label, values.*row.Switch);
  int& number = NumberOf(row, values);
  // Without words, a video entry is on or off, while a field gets the slider below.
  const bool isSwitch = !row.Number && row.Choices.empty();
  if (isSwitch) {
    bool on = number != 0;
    const bool changed = form.Check(gui, row.Name, at, label, on);
    number = on ? 1 : 0;
    return changed;
  }
  if (!row.Choices.empty()) return DrawChoice(gui, form, at, row, number);
  const ShortText percent("{} %", number);
  return form.Slider(gui, row.Name, at, label, number, row.Range,
                     row.Percent ? std::string_view(percent) : std::string_view());
}

const OptionRow* OptionList::Draw(engine::Gui& gui, Form& form, Rect at,
                                  std::span<const OptionRow> rows, OptionValues& values) {
  // Must come before the rows, as NumberOf indexes Video without looking at its size.
  values.EnsureVideoArrays();
  const float width = (at.width - ColumnGap - BarRoom) / 2;
  const auto shows = [this](const OptionRow& row) { return IsPhone || !row.NeedsPhone; };
  const auto lines = static_cast<std::size_t>(std::ranges::count_if(rows, shows) + 1) / 2;
  // Taken before the scroll begins, while the pointer and the area share coordinates. Otherwise a
  // row scrolled out of view could be touched from outside the list.
  const bool points = engine::IsPointerEvent(gui.Event().Kind) && at.Contains(gui.Pointer());
  const OptionRow* changed = nullptr;
  const auto inside =
      gui.Scroll("options", at, scrolled_, {at.width, FormRowHeight * static_cast<float>(lines)});
  // Down the left column first, as one reads.
  std::size_t shown = 0;
  for (const OptionRow& row : rows) {
    if (!shows(row)) continue;
    // Counts shown rows only, so a hidden one leaves no gap.
    const std::size_t i = shown++;
    const Rect place{i < lines ? 0 : width + ColumnGap,
                     FormRowHeight * static_cast<float>(i % lines), width, FormRowHeight};
    // Comes before the row is disabled, so a grey row still explains itself.
    if (points && place.Contains(gui.Pointer())) Touch(row);
    const bool waits = !row.Waits.empty();
    const auto deaf = gui.Enabled(!waits);
    const auto faint = gui.Opacity(waits ? 0.45f : 1);
    if (DrawRow(gui, form, place, row, values)) changed = &row;
  }
  return changed;
}

void OptionList::Touch(const OptionRow& row) {
  // The note is built only when the pointer reaches another row.
  if (std::exchange(touched_, &row) == &row) return;
  if (!row.Waits.empty())
    note_ = gamedata::FormatGameText(skin_.Text("TVM_OPTION_WAITS"), {skin_.Word(row.Waits)});
  else
    note_ = row.NoteKey.empty() ? skin_.Word(row.Note) : skin_.TextOr(row.NoteKey, row.Note);
}

}  // namespace hud
