/*
 * Runs one text field for one event: it takes keys and presses, edits the caller's string and
 * draws it. The object lives for a single call. Caret, selection, scroll and composition lie in
 * `GuiInternals`, once for all fields, and belong to the focused one. Offsets come in two kinds,
 * bytes of the own text and bytes of the shown text, which differ under a mask or while composing.
 * `ToShown` and `FromShown` lead between them, and `Editor` gets only own offsets.
 */
#include "engine/gui/gui_text_field.h"

#include <algorithm>
#include <cmath>

#include "engine/input/keys.h"
#include "engine/platform/texts.h"
#include "engine/text/text_engine.h"

namespace engine {
namespace {

constexpr double Blink = 1.06;  // seconds for on and off
constexpr float CaretWidth = 2;
constexpr Color Selection{0.95f, 0.73f, 0.31f, 0.35f};

// Keys that are expected to bring a letter: 32 to 126, and the keypad up to but without its Enter.
bool IsPrintable(int key) {
  return (key >= 32 && key < 127) || (key >= Key::Keypad0 && key < Key::KeypadEnter);
}

}  // namespace

GuiTextField::GuiTextField(GuiInternals& internals, std::uint64_t key, const Rect& at,
                           std::string& text, const FieldLook& look)
    : in_(internals),
      key_(key),
      at_(at),
      text_(text),
      look_(look),
      style_(look.Style ? *look.Style : internals.Skin.TextField),
      focused_(internals.Focus == key) {
  // `style_` is a copy, so neither the skin nor the caller's style changes. Wrapping follows
  // `Lines` whatever the style says.
  style_.Text.Wrap = look.Lines;
  // The skin centres a line vertically, which suits one line only. A style given by the caller
  // keeps its alignment.
  if (look.Lines && !look.Style) style_.Text.Align = Align::UpperLeft;
}

// Returns whether the text changed, which only a key can do. An offered key comes before
// everything else, and `KeyTaken` keeps it from being handled twice.
bool GuiTextField::Run() {
  if (focused_) {
    in_.FocusWhole = in_.Whole;  // Tab leads from one to another
    // Focus that came without a press puts the caret at the end. A press clears the flag itself,
    // or the caret it sets would jump there on the next run.
    if (in_.EditorFresh) in_.Editor.MoveTo(static_cast<std::uint32_t>(text_.size()), false);
    in_.EditorFresh = false;
    // The string is the caller's and may have become shorter since the last call.
    in_.Editor.KeepInside(text_);
  }
  if (in_.Offered && !in_.KeyTaken && focused_ && in_.Event.Kind != GuiEventKind::Layout)
    return Key(*in_.Offered);

  const bool heard = in_.Hears(key_, at_, GuiRecordKind::Field);
  if (in_.Event.Kind == GuiEventKind::Repaint) {
    Draw();
  } else if (heard && in_.Event.Kind != GuiEventKind::Wheel) {
    const bool press = in_.Event.Kind == GuiEventKind::Press;
    if (press && !focused_) {
      in_.TakeFocus(key_);
      in_.EditorFresh = false;
      focused_ = true;
    }
    if (press) in_.PressedLast = false;
    // A press sets the caret, while a drag or a press with Shift extends the selection. A release
    // moves nothing.
    if (focused_ && in_.Event.Kind != GuiEventKind::Release) Point(!press || in_.Event.Shift);
    in_.Event.Kind = GuiEventKind::Used;
  }
  return false;
}

bool GuiTextField::Key(const GuiEvent& event) {
  if (event.Kind != GuiEventKind::KeyDown || !in_.State.Enabled) return false;
  // Taken in advance; the cases that `break` out of the switch reach the end, where the key is
  // given back.
  in_.KeyTaken = true;
  in_.PressedLast = false;
  in_.EditedAt = in_.Now;
  // Control together with Alt is left out because AltGr may be reported that way, and it types
  // letters.
  if (event.Control && !event.Alt && event.Key > 0 && event.Key < 128)
    return Command(static_cast<char>(event.Key));
  TextEditor& editor = in_.Editor;
  switch (event.Key) {
    case Key::Backspace:
      return editor.EraseBefore(text_, Clusters());
    case Key::Delete:
      return editor.EraseAfter(text_, Clusters());
    case Key::Return:
    case Key::KeypadEnter:
      if (look_.Lines) return editor.Insert(text_, "\n", look_.GreatestLength, true);
      break;
    case Key::Tab: {
      const GuiRecord* next = in_.Last.FieldBeside(key_, event.Shift);
      // With no other field to go to, Tab isn't ours and goes on to others.
      if (!next || next->Key == key_) break;
      in_.TakeFocus(next->Key);
      return false;
    }
    case Key::Up:
    case Key::Down:
      // A field of one line has no use for these two and leaves them to others.
      if (!look_.Lines) break;
      [[fallthrough]];
    case Key::Left:
    case Key::Right:
    case Key::Home:
    case Key::End:
      Step(event.Key, event.Shift);
      return false;
    default:
      if (event.Character >= 32 && event.Character != Key::Delete) {
        std::string letter;
        AppendLetter(letter, event.Character);
        return editor.Insert(text_, letter, look_.GreatestLength, look_.Lines);
      }
      // Its letter follows as a character.
      if (IsPrintable(event.Key)) return false;
  }
  in_.KeyTaken = false;  // Return, Escape and the like mean something to others
  return false;
}

bool GuiTextField::Command(char letter) {
  TextEditor& editor = in_.Editor;
  // Masked text never reaches the clipboard. Cutting needs `copies` too, so nothing is erased that
  // wasn't copied first.
  const bool copies = editor.HasSelection() && !look_.Mask && in_.Clipboard.Write;
  const auto copy = [&] {
    in_.Clipboard.Write(
        text_.substr(editor.SelectionBegin(), editor.SelectionEnd() - editor.SelectionBegin()));
  };
  switch (letter) {
    case 'a':
      editor.SelectAll(text_);
      return false;
    case 'c':
      if (copies) copy();
      return false;
    case 'x':
      if (copies) copy();
      return copies && editor.EraseSelection(text_);
    case 'v':
      return in_.Clipboard.Read &&
             editor.Insert(text_, in_.Clipboard.Read(), look_.GreatestLength, look_.Lines);
    default:
      // Combinations without a meaning here, such as Control and S, stay free for others.
      in_.KeyTaken = false;
      return false;
  }
}

void GuiTextField::Step(int key, bool selecting) {
  TextEditor& editor = in_.Editor;
  const std::uint32_t caret = editor.Caret();
  // With 3 to 7 selected, Left goes to 3 and Right to 7 without a further step.
  const bool collapses = editor.HasSelection() && !selecting;
  if (key == Key::Left || key == Key::Right) {
    const auto to =
        key == Key::Left
            ? (collapses ? editor.SelectionBegin() : TextEditor::Before(caret, Clusters()))
            : (collapses ? editor.SelectionEnd() : TextEditor::After(caret, Clusters()));
    return editor.MoveTo(to, selecting);
  }
  const TextLayout& layout = *Set().Layout;
  const Rect place = layout.CaretAt(ToShown(caret));
  Vec2 point = place.Center();
  if (key == Key::Up) point.y -= place.height;
  if (key == Key::Down) point.y += place.height;
  // Far outside any line, so the layout answers with the line's beginning or end.
  if (key == Key::Home) point.x = -1e6f;
  if (key == Key::End) point.x = 1e6f;
  if (point.y < 0) return editor.MoveTo(0, selecting);
  if (point.y > layout.Size.y)
    return editor.MoveTo(static_cast<std::uint32_t>(text_.size()), selecting);
  editor.MoveTo(FromShown(layout.OffsetAt(point)), selecting);
}

void GuiTextField::Point(bool selecting) {
  // Contains the scroll, so the point meets the letters where they were drawn.
  const GuiPainter::SetText set = Set();
  in_.Editor.MoveTo(FromShown(set.Layout->OffsetAt(set.Inside(in_.Event.Point))), selecting);
  in_.EditedAt = in_.Now;
}

// May return `ShownText`, which the next call writes anew, so the reference is for use at once.
// With the caret at 2, "abcd" and a composed "xy" show as "abxycd". A mask shows one sign per
// letter and leaves the composition out.
const std::string& GuiTextField::Shown() {
  const bool composing = focused_ && !in_.Composition.empty();
  if (!look_.Mask && !composing) return text_;
  std::string& shown = in_.ShownText;
  shown.clear();
  if (look_.Mask) {
    for (std::size_t i = CountLetters(text_); i > 0; --i) AppendLetter(shown, look_.Mask);
  } else {
    shown.append(text_, 0, in_.Editor.Caret());
    shown += in_.Composition;
    shown.append(text_, in_.Editor.Caret());
  }
  return shown;
}

// Under a mask, letters count, not bytes: two letters before the offset and a mask sign of 3 bytes
// give 6. While composing, the caret itself already lies behind the new letters.
std::uint32_t GuiTextField::ToShown(std::uint32_t offset) const {
  if (look_.Mask) {
    std::string one;
    AppendLetter(one, look_.Mask);
    return static_cast<std::uint32_t>(CountLetters(std::string_view(text_).substr(0, offset)) *
                                      one.size());
  }
  const bool behind = focused_ && offset >= in_.Editor.Caret();
  return offset + (behind ? static_cast<std::uint32_t>(in_.Composition.size()) : 0);
}

std::uint32_t GuiTextField::FromShown(std::uint32_t offset) const {
  if (!look_.Mask) {
    const std::uint32_t caret = in_.Editor.Caret();
    // With the caret at 2 and 2 composed bytes, a shown 5 becomes 3, and a shown 3, amid the
    // composition, becomes 2.
    if (focused_ && offset > caret)  // what is being composed belongs to the caret
      offset = std::max(caret, offset - std::min(offset, ToShown(caret) - caret));
    return std::min(offset, static_cast<std::uint32_t>(text_.size()));
  }
  // Looks for the first own letter that begins at or behind the shown offset. Bytes of the form
  // 10xxxxxx continue a UTF-8 letter and are passed over, so the caret never lands within one.
  for (std::uint32_t own = 0; own < text_.size(); ++own)
    if (ToShown(own) >= offset && (text_[own] & 0xC0) != 0x80) return own;
  return static_cast<std::uint32_t>(text_.size());
}

TextEditor::Clusters GuiTextField::Clusters() {
  // Laid out from `text_`, not from `Shown()`, as the editor needs offsets without the
  // composition.
  if (!look_.Mask) return GuiPainter(in_).Set(at_, text_, style_).Layout->Clusters;
  // Every letter of a password stands for itself.
  in_.MaskClusters.clear();
  for (std::uint32_t i = 0; i < text_.size(); ++i) {
    // A letter of two bytes followed by one of a single byte gives 0 to 2 and 2 to 3.
    if ((text_[i] & 0xC0) != 0x80) in_.MaskClusters.push_back({.Begin = i});
    in_.MaskClusters.back().End = i + 1;
  }
  return in_.MaskClusters;
}

Rect GuiTextField::Inner() const {
  return style_.Padding.Inside(at_);
}

GuiPainter::SetText GuiTextField::Set() {
  Rect at = at_;
  // The scroll belongs to the focused field alone; any other shows its text from the start.
  if (focused_) (look_.Lines ? at.y : at.x) -= in_.EditorScroll;
  return GuiPainter(in_).Set(at, Shown(), style_);
}

void GuiTextField::KeepCaretInView(const GuiPainter::SetText& set) {
  // The layout is in pixels, the field and the scroll in its own units, hence the divisions.
  const float factor = in_.State.Matrix.Factor();
  if (factor <= 0) return;
  const Rect caret = set.Layout->CaretAt(ToShown(in_.Editor.Caret()));
  const Vec2 size = set.Layout->Size / factor;
  const Rect inner = Inner();
  const float begin = (look_.Lines ? caret.y : caret.x) / factor;
  const float end = begin + (look_.Lines ? caret.height / factor : CaretWidth);
  const float room = look_.Lines ? inner.height : inner.width;
  const float length = (look_.Lines ? size.y : size.x) + CaretWidth;
  float& scroll = in_.EditorScroll;
  // Moves only as far as needed: with room for 100 and a caret from 130 to 132, a scroll of 0
  // becomes 32, and one between 32 and 130 stays.
  scroll = std::clamp(scroll, end - room, begin);
  // After text was erased, this pulls the rest back, so no empty space stays behind its end.
  scroll = std::clamp(scroll, 0.0f, std::max(0.0f, length - room));
}

void GuiTextField::Draw() {
  GuiPainter painter(in_);
  // Disabled comes before focused, and a look that the style lacks falls through to the next.
  const GuiStyle::Look& look = !in_.State.Enabled && style_.Disabled ? *style_.Disabled
                               : focused_ && style_.Focused          ? *style_.Focused
                                                                     : style_.Normal;
  painter.Background(at_, style_, look);
  const std::uint32_t clip = in_.State.Clip;
  in_.State.Clip = in_.Next.Clips.Cut(clip, in_.State.Matrix, Inner().Grown(1));
  // Asks for the shown text, so the placeholder also gives way to letters still being composed.
  if (Shown().empty() && !look_.Placeholder.empty())
    painter.Text(at_, look_.Placeholder, style_, look.Text.WithAlpha(look.Text.a * 0.5f));
  if (focused_) {
    // Has to come before the `Set()` below, which places the text by the scroll that this
    // corrects.
    KeepCaretInView(Set());
    in_.KeyboardKey = key_;
    in_.KeyboardField = Gui(in_).ToScreen(at_);
  }
  const GuiPainter::SetText set = Set();
  // The selection lies under the letters, the caret over them.
  if (focused_) DrawSelection(set);
  painter.Letters(set, {0, 0}, in_.State.Color * look.Text, {}, false);
  if (focused_ && in_.State.Enabled) DrawCaret(set);
  in_.State.Clip = clip;
}

void GuiTextField::DrawSelection(const GuiPainter::SetText& set) {
  // While composing, the new letters are the marked ones.
  const bool composing = !in_.Composition.empty() && !look_.Mask;
  // `ToShown` of the caret lies behind the composition and the bare caret before it, so these two
  // enclose just the new letters.
  const std::uint32_t begin = composing ? in_.Editor.Caret() : ToShown(in_.Editor.SelectionBegin());
  const std::uint32_t end = ToShown(composing ? in_.Editor.Caret() : in_.Editor.SelectionEnd());
  if (begin == end) return;
  const GuiMatrix before = in_.State.Matrix;
  // Clusters and lines are in the layout's pixels; with this matrix the boxes can be given in the
  // same measure.
  in_.State.Matrix = set.Place;
  GuiPainter painter(in_);
  Rect marked;
  for (const TextLayout::Cluster& cluster : set.Layout->Clusters) {
    if (cluster.Begin < begin || cluster.Begin >= end) continue;
    const TextLayout::Line& line = set.Layout->Lines[cluster.Line];
    const Rect next{cluster.x, line.Top, cluster.width, line.height};
    // Neighbours on a line, less than half a pixel apart, grow into one box. Separate boxes could
    // overlap or leave gaps, which shows in a half transparent colour.
    if (marked.y == next.y && std::fabs(marked.Right() - next.x) < 0.5f) {
      marked.width = next.Right() - marked.x;
    } else {
      painter.Box(marked, {.Fill = Selection});
      marked = next;
    }
  }
  // The loop paints a box only when the next one begins, so the last is still open.
  painter.Box(marked, {.Fill = Selection});
  in_.State.Matrix = before;
}

void GuiTextField::DrawCaret(const GuiPainter::SetText& set) {
  // Counts from the last edit, so the caret stays visible while someone types: after 0.7 seconds
  // it is off, after 1.3 on again.
  if (std::fmod(in_.Now - in_.EditedAt, Blink) > Blink / 2) return;
  const GuiMatrix before = in_.State.Matrix;
  // In pixels, because it is drawn under `set.Place`: a factor of 1 gives 1, a factor of 2 gives
  // 3.
  const float width = std::max(1.0f, std::round(CaretWidth * before.Factor() / 1.5f));
  const Rect caret = set.Layout->CaretAt(ToShown(in_.Editor.Caret()));
  in_.State.Matrix = set.Place;
  GuiPainter(in_).Box({std::round(caret.x), caret.y, width, caret.height},
                      {.Fill = in_.Skin.Accent});
  in_.State.Matrix = before;
}

bool Gui::TextField(GuiId id, Rect at, std::string& text, const FieldLook& look) {
  return GuiTextField(in_, in_.KeyOf(id), at, text, look).Run();
}

}  // namespace engine
