/*
 * Turns a marked-up text into plain text and a list of spans that say which bytes of it are bold,
 * small or coloured. The parser copies what is visible and keeps the look now in force in two
 * counters and a stack of colours. Each tag that may change the look first closes the run before
 * it, so a span has one look from end to end. Text without any mark gets no span.
 */
#include "gamedata/texts/game_text.h"

#include <cctype>
#include <charconv>
#include <optional>

#include "engine/platform/texts.h"

namespace gamedata {
namespace {

// The size of <sml2> text as a factor of the normal one. Nesting the tag doesn't shrink it
// further.
constexpr float SmallText = 0.8f;

// None: the colour around it goes on.
std::optional<engine::Color> ParseColor(std::string_view digits) {
  std::uint32_t rgb = 0;
  const char* const end = digits.data() + digits.size();
  const auto read = std::from_chars(digits.data(), end, rgb, 16);
  // from_chars stops quietly at the first character that is no hex digit, so "12345g" is caught
  // only by the check that it read to the end.
  if (digits.size() != 6 || read.ec != std::errc() || read.ptr != end) return {};
  return engine::Color::Rgb(rgb);
}

// Good for one text: Parse moves the result out, and the counters keep what unclosed tags left in
// them.
class Parser {
 public:
  ParsedText Parse(std::string_view text) {
    for (std::size_t i = 0; i < text.size();) {
      const std::string_view rest = text.substr(i);
      // A '<' that no '>' follows is ordinary text.
      const std::size_t tagEnd = rest[0] == '<' ? rest.find('>') : std::string_view::npos;
      if (tagEnd != std::string_view::npos && IsTag(rest.substr(1, tagEnd - 1))) {
        TakeTag(rest.substr(1, tagEnd - 1));
        i += tagEnd + 1;
      } else if (rest.starts_with("\\n")) {
        // In the file this is a backslash and an n, two characters. They become one, so the
        // offsets of spans count in result_.Text and not in the text that was read.
        result_.Text += '\n';
        i += 2;
      } else {
        result_.Text += rest[0];
        ++i;
      }
    }
    // Marks that are still open last to the end of the text, and their run is closed here.
    EndSpan();
    return std::move(result_);
  }

 private:
  // "a < b > c" is no tag.
  static bool IsTag(std::string_view tag) {
    if (tag.starts_with('/')) tag.remove_prefix(1);
    // isalpha is undefined for negative values, which bytes of UTF-8 letters have where char is
    // signed.
    return !tag.empty() && std::isalpha(static_cast<unsigned char>(tag[0]));
  }

  void TakeTag(std::string_view written) {
    // Tags count in any case: "<BR>" is "<br>".
    const std::string tag = engine::ToLower(written);
    // A line break leaves the look alone, so it returns before EndSpan and a bold run goes on over
    // several lines as one span.
    if (tag == "br" || tag == "br/") {
      result_.Text += '\n';
      return;
    }
    // Before the state changes, as the span is made from the state that held for its text. Unknown
    // tags end a run too: "<b>a<i>b</b>" gives two bold spans.
    EndSpan();
    // Counted, so that in "<b><b>x</b>y</b>" the y is still bold. A closing tag without an opening
    // one does nothing, as a count below zero would swallow a later <b>.
    if (tag == "b") ++bold_;
    if (tag == "/b" && bold_ > 0) --bold_;
    if (tag == "sml2") ++small_;
    if (tag == "/sml2" && small_ > 0) --small_;
    if (tag.starts_with("color=")) {
      const auto color = ParseColor(std::string_view(tag).substr(6));
      // An unreadable colour pushes a copy of the one around it, or none if there is none. It
      // needs an entry of its own, or its </color> would take away the outer colour.
      colors_.push_back(color || colors_.empty() ? color : colors_.back());
    }
    if (tag == "/color" && !colors_.empty()) colors_.pop_back();
  }

  void EndSpan() {
    const auto end = static_cast<std::uint32_t>(result_.Text.size());
    const auto color = colors_.empty() ? std::nullopt : colors_.back();
    // Drops empty runs, such as that of "<b></b>", and runs that look like the text around them.
    // "a<b>bc</b>" gives the text "abc" and one span from 1 to 3.
    if (end > begin_ && (bold_ || small_ || color)) {
      engine::TextSpan span{.Begin = begin_, .End = end, .Bold = bold_ > 0};
      if (color) {
        span.Color = *color;
        span.OwnColor = true;
      }
      if (small_) span.SizeFactor = SmallText;
      result_.Spans.push_back(span);
    }
    // Moves on even when no span was made, or the next span would also cover the plain text before
    // it.
    begin_ = end;
  }

  ParsedText result_;
  std::uint32_t begin_ = 0;  // of the span in the making
  int bold_ = 0, small_ = 0;
  // The innermost colour is last. An entry without a value stands for an unreadable colour with
  // none around it.
  std::vector<std::optional<engine::Color>> colors_;
};

}  // namespace

ParsedText ParseGameText(std::string_view text) {
  return Parser().Parse(text);
}

}  // namespace gamedata
