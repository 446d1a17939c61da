#include "engine/gui/gui_text_field.h"

#include <algorithm>
#include <cmath>

#include "engine/input/keys.h"
#include "engine/platform/texts.h"
#include "engine/text/text_engine.h"

namespace engine {
namespace {

constexpr double kBlink = 1.06;  // seconds for on and off
constexpr float kCaretWidth = 2;
constexpr Color kSelection{0.95f, 0.73f, 0.31f, 0.35f};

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
      style_(look.style ? *look.style : internals.skin.textField),
      focused_(internals.focus == key) {
  style_.text.wrap = look.lines;
  if (look.lines && !look.style) style_.text.align = Align::UpperLeft;
}

bool GuiTextField::Run() {
  if (focused_) {
    if (in_.editorFresh) in_.editor.MoveTo(static_cast<std::uint32_t>(text_.size()), false);
    in_.editorFresh = false;
    in_.editor.KeepInside(text_);
  }
  if (in_.offered && !in_.keyTaken && focused_ && in_.event.kind != GuiEventKind::Layout)
    return Key(*in_.offered);

  const bool heard = in_.Hears(key_, at_, GuiRecord::Kind::Field);
  if (in_.event.kind == GuiEventKind::Repaint) {
    Draw();
  } else if (heard && in_.event.kind != GuiEventKind::Wheel) {
    const bool press = in_.event.kind == GuiEventKind::Press;
    if (press && !focused_) {
      in_.TakeFocus(key_);
      in_.editorFresh = false;
      focused_ = true;
    }
    if (focused_ && in_.event.kind != GuiEventKind::Release) Point(!press || in_.event.shift);
    in_.event.kind = GuiEventKind::Used;
  }
  return false;
}

bool GuiTextField::Key(const GuiEvent& event) {
  if (event.kind != GuiEventKind::KeyDown || !in_.state.enabled) return false;
  in_.keyTaken = true;
  in_.editedAt = in_.now;
  if (event.control && !event.alt && event.key > 0 && event.key < 128)
    return Command(static_cast<char>(event.key));
  TextEditor& editor = in_.editor;
  switch (event.key) {
    case Key::Backspace:
      return editor.EraseBefore(text_, Clusters());
    case Key::Delete:
      return editor.EraseAfter(text_, Clusters());
    case Key::Return:
    case Key::KeypadEnter:
      if (look_.lines) return editor.Insert(text_, "\n", look_.greatestLength, true);
      break;
    case Key::Tab: {
      const GuiRecord* next = in_.last.FieldBeside(key_, event.shift);
      if (!next || next->key == key_) break;
      in_.TakeFocus(next->key);
      return false;
    }
    case Key::Up:
    case Key::Down:
      if (!look_.lines) break;
      [[fallthrough]];
    case Key::Left:
    case Key::Right:
    case Key::Home:
    case Key::End:
      Step(event.key, event.shift);
      return false;
    default:
      if (event.character >= 32 && event.character != Key::Delete) {
        std::string letter;
        AppendLetter(letter, event.character);
        return editor.Insert(text_, letter, look_.greatestLength, look_.lines);
      }
      // Its letter follows as a character.
      if (IsPrintable(event.key)) return false;
  }
  in_.keyTaken = false;  // Return, Escape and the like mean something to others
  return false;
}

bool GuiTextField::Command(char letter) {
  TextEditor& editor = in_.editor;
  const bool copies = editor.HasSelection() && !look_.mask && in_.clipboard.write;
  const auto copy = [&] {
    in_.clipboard.write(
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
      return in_.clipboard.read &&
             editor.Insert(text_, in_.clipboard.read(), look_.greatestLength, look_.lines);
    default:
      in_.keyTaken = false;
      return false;
  }
}

void GuiTextField::Step(int key, bool selecting) {
  TextEditor& editor = in_.editor;
  const std::uint32_t caret = editor.Caret();
  const bool collapses = editor.HasSelection() && !selecting;
  if (key == Key::Left || key == Key::Right) {
    const auto to =
        key == Key::Left
            ? (collapses ? editor.SelectionBegin() : TextEditor::Before(caret, Clusters()))
            : (collapses ? editor.SelectionEnd() : TextEditor::After(caret, Clusters()));
    return editor.MoveTo(to, selecting);
  }
  const TextLayout& layout = *Set().layout;
  const Rect place = layout.CaretAt(ToShown(caret));
  Vec2 point = place.Center();
  if (key == Key::Up) point.y -= place.height;
  if (key == Key::Down) point.y += place.height;
  if (key == Key::Home) point.x = -1e6f;
  if (key == Key::End) point.x = 1e6f;
  if (point.y < 0) return editor.MoveTo(0, selecting);
  if (point.y > layout.size.y)
    return editor.MoveTo(static_cast<std::uint32_t>(text_.size()), selecting);
  editor.MoveTo(FromShown(layout.OffsetAt(point)), selecting);
}

void GuiTextField::Point(bool selecting) {
  const GuiPainter::SetText set = Set();
  in_.editor.MoveTo(FromShown(set.layout->OffsetAt(set.Inside(in_.event.point))), selecting);
  in_.editedAt = in_.now;
}

const std::string& GuiTextField::Shown() {
  const bool composing = focused_ && !in_.composition.empty();
  if (!look_.mask && !composing) return text_;
  std::string& shown = in_.shownText;
  shown.clear();
  if (look_.mask) {
    for (std::size_t i = CountLetters(text_); i > 0; --i) AppendLetter(shown, look_.mask);
  } else {
    shown.append(text_, 0, in_.editor.Caret());
    shown += in_.composition;
    shown.append(text_, in_.editor.Caret());
  }
  return shown;
}

std::uint32_t GuiTextField::ToShown(std::uint32_t offset) const {
  if (look_.mask) {
    std::string one;
    AppendLetter(one, look_.mask);
    return static_cast<std::uint32_t>(CountLetters(std::string_view(text_).substr(0, offset)) *
                                      one.size());
  }
  const bool behind = focused_ && offset >= in_.editor.Caret();
  return offset + (behind ? static_cast<std::uint32_t>(in_.composition.size()) : 0);
}

std::uint32_t GuiTextField::FromShown(std::uint32_t offset) const {
  if (!look_.mask) {
    const std::uint32_t caret = in_.editor.Caret();
    if (focused_ && offset > caret)  // what is being composed belongs to the caret
      offset = std::max(caret, offset - std::min(offset, ToShown(caret) - caret));
    return std::min(offset, static_cast<std::uint32_t>(text_.size()));
  }
  for (std::uint32_t own = 0; own < text_.size(); ++own)
    if (ToShown(own) >= offset && (text_[own] & 0xC0) != 0x80) return own;
  return static_cast<std::uint32_t>(text_.size());
}

TextEditor::Clusters GuiTextField::Clusters() {
  if (!look_.mask) return GuiPainter(in_).Set(at_, text_, style_).layout->clusters;
  // Every letter of a password stands for itself.
  in_.maskClusters.clear();
  for (std::uint32_t i = 0; i < text_.size(); ++i) {
    if ((text_[i] & 0xC0) != 0x80) in_.maskClusters.push_back({.begin = i});
    in_.maskClusters.back().end = i + 1;
  }
  return in_.maskClusters;
}

Rect GuiTextField::Inner() const {
  return style_.padding.Inside(at_);
}

GuiPainter::SetText GuiTextField::Set() {
  Rect at = at_;
  if (focused_) (look_.lines ? at.y : at.x) -= in_.editorScroll;
  return GuiPainter(in_).Set(at, Shown(), style_);
}

void GuiTextField::KeepCaretInView(const GuiPainter::SetText& set) {
  const float factor = in_.state.matrix.Factor();
  if (factor <= 0) return;
  const Rect caret = set.layout->CaretAt(ToShown(in_.editor.Caret()));
  const Vec2 size = set.layout->size / factor;
  const Rect inner = Inner();
  const float begin = (look_.lines ? caret.y : caret.x) / factor;
  const float end = begin + (look_.lines ? caret.height / factor : kCaretWidth);
  const float room = look_.lines ? inner.height : inner.width;
  const float length = (look_.lines ? size.y : size.x) + kCaretWidth;
  float& scroll = in_.editorScroll;
  scroll = std::clamp(scroll, end - room, begin);
  scroll = std::clamp(scroll, 0.0f, std::max(0.0f, length - room));
}

void GuiTextField::Draw() {
  GuiPainter painter(in_);
  const GuiStyle::Look& look = !in_.state.enabled && style_.disabled ? *style_.disabled
                               : focused_ && style_.focused          ? *style_.focused
                                                                     : style_.normal;
  painter.Background(at_, style_, look);
  const std::uint32_t clip = in_.state.clip;
  in_.state.clip = in_.next.clips.Cut(clip, in_.state.matrix, Inner().Grown(1));
  if (Shown().empty() && !look_.placeholder.empty())
    painter.Text(at_, look_.placeholder, style_, look.text.WithAlpha(look.text.a * 0.5f));
  if (focused_) {
    KeepCaretInView(Set());
    in_.keyboardKey = key_;
    in_.keyboardField = Gui(in_).ToScreen(at_);
  }
  const GuiPainter::SetText set = Set();
  if (focused_) DrawSelection(set);
  painter.Letters(set, {0, 0}, in_.state.color * look.text, {}, false);
  if (focused_ && in_.state.enabled) DrawCaret(set);
  in_.state.clip = clip;
}

void GuiTextField::DrawSelection(const GuiPainter::SetText& set) {
  // While composing, the new letters are the marked ones.
  const bool composing = !in_.composition.empty() && !look_.mask;
  const std::uint32_t begin = composing ? in_.editor.Caret() : ToShown(in_.editor.SelectionBegin());
  const std::uint32_t end = ToShown(composing ? in_.editor.Caret() : in_.editor.SelectionEnd());
  if (begin == end) return;
  const GuiMatrix before = in_.state.matrix;
  in_.state.matrix = set.place;
  GuiPainter painter(in_);
  Rect marked;
  for (const TextLayout::Cluster& cluster : set.layout->clusters) {
    if (cluster.begin < begin || cluster.begin >= end) continue;
    const TextLayout::Line& line = set.layout->lines[cluster.line];
    const Rect next{cluster.x, line.top, cluster.width, line.height};
    if (marked.y == next.y && std::fabs(marked.Right() - next.x) < 0.5f) {
      marked.width = next.Right() - marked.x;
    } else {
      painter.Box(marked, {.fill = kSelection});
      marked = next;
    }
  }
  painter.Box(marked, {.fill = kSelection});
  in_.state.matrix = before;
}

void GuiTextField::DrawCaret(const GuiPainter::SetText& set) {
  if (std::fmod(in_.now - in_.editedAt, kBlink) > kBlink / 2) return;
  const GuiMatrix before = in_.state.matrix;
  const float width = std::max(1.0f, std::round(kCaretWidth * before.Factor() / 1.5f));
  const Rect caret = set.layout->CaretAt(ToShown(in_.editor.Caret()));
  in_.state.matrix = set.place;
  GuiPainter(in_).Box({std::round(caret.x), caret.y, width, caret.height},
                      {.fill = in_.skin.accent});
  in_.state.matrix = before;
}

bool Gui::TextField(GuiId id, Rect at, std::string& text, const FieldLook& look) {
  return GuiTextField(in_, in_.KeyOf(id), at, text, look).Run();
}

}  // namespace engine
