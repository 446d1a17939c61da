#include "engine/text/text_setter.h"

#include <algorithm>
#include <cmath>
#include <hb.h>
#include <unicode/ubidi.h>
#include <unicode/ubrk.h>
#include <unicode/utf16.h>
#include <unicode/utf8.h>

#include "engine/text/font_chain.h"
#include "engine/text/font_face.h"
#include "engine/text/letter_sheets.h"

namespace engine {
namespace {

constexpr char32_t kFirstUnsimple = 0x300;  // below it a letter is a cluster, read left to right

struct Letter {
  std::uint32_t byte = 0;
  bool startsCluster = true;
  bool mayBreakBefore = false;
  std::uint8_t level = 0;  // odd: right to left
  hb_script_t script = HB_SCRIPT_LATIN;
  const FontFace* face = nullptr;
  std::int16_t span = -1;
  float width = 0;  // of the glyphs that came from it
};

struct ShapedGlyph {
  const LetterSheets::Letter* picture;
  std::uint32_t letter;
  float advance, x, y;
};

// Letters that are shaped and drawn alike.
struct Run {
  std::uint32_t begin, end;  // letters
  std::uint32_t firstGlyph, lastGlyph;
  int size;
  bool bold;
};

struct Piece {
  std::uint32_t run, begin, end;
  std::uint8_t level;
};

bool IsBlank(char32_t letter) {
  return letter == ' ' || letter == 0x3000;
}

}  // namespace

struct TextSetter::Work {
  Work(FontChain& chain, LetterSheets& sheets)
      : chain(chain), sheets(sheets), buffer(hb_buffer_create()), directions(ubidi_open()) {}
  ~Work() {
    hb_buffer_destroy(buffer);
    ubidi_close(directions);
    if (clusterBreaks) ubrk_close(clusterBreaks);
    if (lineBreaks) ubrk_close(lineBreaks);
  }
  Work(const Work&) = delete;
  Work& operator=(const Work&) = delete;

  void Read(const Request& request);
  void MarkBreaks(UBreakIterator*& breaks, UBreakIteratorType type, bool Letter::*mark);
  void FindDirections();
  void FindScriptsAndFaces(const FontFace& own);
  void Shape(const Request& request);
  void ShapeRun(Run& run);
  void BreakLines(const Request& request, TextLayout& layout);
  void PlaceLine(const Request& request, TextLayout& layout, std::uint32_t line);
  float PlacePiece(const Piece& piece, TextLayout& layout, std::uint32_t line, float x);
  void AddClusters(const Piece& piece, TextLayout& layout, std::uint32_t line, float x);
  std::uint32_t ByteAt(std::uint32_t letter) const {
    return letter < letters.size() ? letters[letter].byte : textBytes;
  }

  FontChain& chain;
  LetterSheets& sheets;
  hb_buffer_t* buffer;
  UBiDi* directions;
  UBreakIterator* clusterBreaks = nullptr;
  UBreakIterator* lineBreaks = nullptr;

  bool simple = true;
  std::uint32_t textBytes = 0;
  std::vector<char32_t> codes;
  std::vector<Letter> letters;
  std::vector<UChar> units;                // the text as ICU reads it
  std::vector<std::uint32_t> unitLetters;  // which letter each unit belongs to
  std::vector<Run> runs;
  std::vector<ShapedGlyph> glyphs;
  struct LineRange {
    std::uint32_t begin, end, visibleEnd;  // letters; blanks at a soft break hang over the edge
  };
  std::vector<LineRange> lines;
  std::vector<Piece> pieces;
  std::vector<UBiDiLevel> levels;
  std::vector<std::int32_t> order;
};

TextSetter::TextSetter(FontChain& chain, LetterSheets& sheets)
    : work_(std::make_unique<Work>(chain, sheets)) {}

TextSetter::~TextSetter() = default;

void TextSetter::Set(const Request& request, TextLayout& layout) {
  Work& work = *work_;
  work.Read(request);
  if (!work.simple) {
    work.MarkBreaks(work.clusterBreaks, UBRK_CHARACTER, &Letter::startsCluster);
    work.FindDirections();
  }
  work.FindScriptsAndFaces(*request.font);
  work.Shape(request);
  if (request.wrapWidth > 0) work.MarkBreaks(work.lineBreaks, UBRK_LINE, &Letter::mayBreakBefore);
  work.BreakLines(request, layout);
  for (std::uint32_t line = 0; line < layout.lines.size(); ++line)
    work.PlaceLine(request, layout, line);
  std::sort(layout.clusters.begin(), layout.clusters.end(),
            [](const auto& a, const auto& b) { return a.begin < b.begin; });
}

void TextSetter::Work::Read(const Request& request) {
  codes.clear();
  letters.clear();
  units.clear();
  unitLetters.clear();
  simple = true;
  textBytes = static_cast<std::uint32_t>(request.text.size());
  const auto* bytes = reinterpret_cast<const std::uint8_t*>(request.text.data());
  for (std::uint32_t at = 0; at < textBytes;) {
    Letter letter;
    letter.byte = at;
    UChar32 code;
    U8_NEXT_OR_FFFD(bytes, at, textBytes, code);
    if (code == '\r') {
      if (at < textBytes && bytes[at] == '\n') ++at;
      code = '\n';
    }
    if ((code < 0x20 && code != '\n') || (code >= 0x7F && code < 0xA0)) code = ' ';
    simple = simple && static_cast<char32_t>(code) < kFirstUnsimple;
    for (std::size_t i = request.spans.size(); i-- > 0 && letter.span < 0;)
      if (letter.byte >= request.spans[i].begin && letter.byte < request.spans[i].end)
        letter.span = static_cast<std::int16_t>(i);
    codes.push_back(static_cast<char32_t>(code));
    letters.push_back(letter);
  }
  if (simple && request.wrapWidth <= 0) return;
  for (std::uint32_t i = 0; i < codes.size(); ++i) {
    const auto code = static_cast<UChar32>(codes[i]);
    if (U16_LENGTH(code) == 2) {
      units.push_back(U16_LEAD(code));
      units.push_back(U16_TRAIL(code));
      unitLetters.push_back(i);
    } else {
      units.push_back(static_cast<UChar>(code));
    }
    unitLetters.push_back(i);
  }
}

void TextSetter::Work::MarkBreaks(UBreakIterator*& breaks, UBreakIteratorType type,
                                  bool Letter::*mark) {
  UErrorCode status = U_ZERO_ERROR;
  if (!breaks) breaks = ubrk_open(type, "", nullptr, 0, &status);
  if (U_FAILURE(status)) return;
  ubrk_setText(breaks, units.data(), static_cast<std::int32_t>(units.size()), &status);
  for (Letter& letter : letters) letter.*mark = false;
  for (std::int32_t at = ubrk_first(breaks); at != UBRK_DONE; at = ubrk_next(breaks))
    if (static_cast<std::size_t>(at) < units.size())
      letters[unitLetters[static_cast<std::size_t>(at)]].*mark = true;
}

void TextSetter::Work::FindDirections() {
  UErrorCode status = U_ZERO_ERROR;
  ubidi_setPara(directions, units.data(), static_cast<std::int32_t>(units.size()),
                UBIDI_DEFAULT_LTR, nullptr, &status);
  const UBiDiLevel* found = ubidi_getLevels(directions, &status);
  if (U_FAILURE(status) || !found) return;
  for (std::size_t i = 0; i < units.size(); ++i) letters[unitLetters[i]].level = found[i];
}

void TextSetter::Work::FindScriptsAndFaces(const FontFace& own) {
  hb_script_t script = HB_SCRIPT_LATIN;
  const auto count = static_cast<std::uint32_t>(letters.size());
  for (std::uint32_t begin = 0, end; begin < count; begin = end) {
    end = begin + 1;
    while (end < count && !letters[end].startsCluster) ++end;
    const std::span cluster(codes.data() + begin, end - begin);
    const FontFace* face = &own;
    // Blanks stay with the word before them: a run that goes on is shaped as a whole.
    if (IsBlank(cluster[0]) && begin > 0 && letters[begin - 1].face->Has(cluster[0]) &&
        !letters[begin - 1].face->Colored())
      face = letters[begin - 1].face;
    else if (!simple || !own.Has(cluster[0]))
      face = &chain.FaceFor(cluster, own);
    if (!simple) {
      const hb_script_t found = hb_unicode_script(hb_unicode_funcs_get_default(), cluster[0]);
      if (found != HB_SCRIPT_COMMON && found != HB_SCRIPT_INHERITED) script = found;
    }
    for (std::uint32_t i = begin; i < end; ++i) {
      letters[i].face = face;
      letters[i].script = script;
    }
  }
}

void TextSetter::Work::Shape(const Request& request) {
  runs.clear();
  glyphs.clear();
  const auto looks = [&](const Letter& letter) {
    const TextSpan* span = letter.span < 0 ? nullptr : &request.spans[letter.span];
    return std::pair(span ? request.size * span->sizeFactor : request.size,
                     request.bold || (span && span->bold));
  };
  const auto count = static_cast<std::uint32_t>(letters.size());
  for (std::uint32_t begin = 0, end; begin < count; begin = end) {
    end = begin + 1;
    if (codes[begin] == '\n') continue;
    const Letter& first = letters[begin];
    while (end < count && codes[end] != '\n' && letters[end].face == first.face &&
           letters[end].level == first.level && letters[end].script == first.script &&
           looks(letters[end]) == looks(first))
      ++end;
    const auto [size, bold] = looks(first);
    runs.push_back({begin, end, 0, 0, std::max(1, static_cast<int>(std::lround(size))),
                    bold && !first.face->Colored()});
    ShapeRun(runs.back());
  }
}

void TextSetter::Work::ShapeRun(Run& run) {
  const Letter& first = letters[run.begin];
  hb_buffer_clear_contents(buffer);
  hb_buffer_add_utf32(buffer, reinterpret_cast<const std::uint32_t*>(codes.data()),
                      static_cast<int>(codes.size()), run.begin,
                      static_cast<int>(run.end - run.begin));
  hb_buffer_set_direction(buffer, first.level & 1 ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
  hb_buffer_set_script(buffer, first.script);
  hb_shape(first.face->Shaping(), buffer, nullptr, 0);

  unsigned count = 0;
  const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
  const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
  const float scale = run.size / first.face->UnitsPerEm();
  run.firstGlyph = static_cast<std::uint32_t>(glyphs.size());
  for (unsigned i = 0; i < count; ++i) {
    const auto& picture = sheets.Find(*first.face, infos[i].codepoint, run.size, run.bold);
    // The pen moves as the fitted picture wants it, plus what shaping changed (kerning, marks).
    float advance = 0;
    if (places[i].x_advance != 0) {
      const auto plain = hb_font_get_glyph_h_advance(first.face->Shaping(), infos[i].codepoint);
      advance = picture.advance + std::round((places[i].x_advance - plain) * scale);
    }
    glyphs.push_back({&picture, infos[i].cluster, advance, places[i].x_offset * scale,
                      places[i].y_offset * scale});
  }
  run.lastGlyph = static_cast<std::uint32_t>(glyphs.size());

  // A ligature's width is shared out, so that the caret can stand between its letters.
  const bool backwards = first.level & 1;
  for (std::uint32_t i = run.firstGlyph; i < run.lastGlyph;) {
    const std::uint32_t letter = glyphs[i].letter;
    float width = 0;
    std::uint32_t next = i;
    for (; next < run.lastGlyph && glyphs[next].letter == letter; ++next)
      width += glyphs[next].advance;
    const std::uint32_t end = backwards ? (i == run.firstGlyph ? run.end : glyphs[i - 1].letter)
                                        : (next == run.lastGlyph ? run.end : glyphs[next].letter);
    std::uint32_t parts = 0;
    for (std::uint32_t at = letter; at < end; ++at) parts += letters[at].startsCluster;
    if (parts <= 1) {
      letters[letter].width = width;
    } else {
      for (std::uint32_t at = letter; at < end; ++at)
        if (letters[at].startsCluster) letters[at].width = width / parts;
    }
    i = next;
  }
}

void TextSetter::Work::BreakLines(const Request& request, TextLayout& layout) {
  lines.clear();
  const auto count = static_cast<std::uint32_t>(letters.size());
  std::uint32_t begin = 0, canBreak = 0;
  float width = 0;
  for (std::uint32_t at = 0; at < count; ++at) {
    if (codes[at] == '\n') {
      lines.push_back({begin, at, at});
      begin = canBreak = at + 1;
      width = 0;
      continue;
    }
    if (request.wrapWidth <= 0) continue;
    if (letters[at].mayBreakBefore && at > begin) canBreak = at;
    width += letters[at].width;
    if (width <= request.wrapWidth || IsBlank(codes[at]) || at == begin) continue;
    if (canBreak <= begin) {  // one word wider than the line
      canBreak = at;
      while (canBreak > begin && !letters[canBreak].startsCluster) --canBreak;
      if (canBreak == begin) continue;
    }
    std::uint32_t visible = canBreak;
    while (visible > begin && IsBlank(codes[visible - 1])) --visible;
    lines.push_back({begin, canBreak, visible});
    begin = canBreak;
    width = 0;
    for (std::uint32_t i = begin; i <= at; ++i) width += letters[i].width;
  }
  lines.push_back({begin, count, count});

  float top = 0;
  for (const LineRange& range : lines) {
    TextLayout::Line line;
    float size = range.begin == range.end ? request.size : 0;
    for (std::uint32_t i = range.begin; i < range.end; ++i) {
      const int span = letters[i].span;
      size =
          std::max(size, span < 0 ? request.size : request.size * request.spans[span].sizeFactor);
    }
    const float ascent = std::round(request.font->Ascent() * size);
    line.top = top;
    line.baseline = top + ascent;
    line.height = ascent + std::round(request.font->Descent() * size);
    line.begin = ByteAt(range.begin);
    line.end = ByteAt(range.end);
    for (std::uint32_t i = range.begin; i < range.visibleEnd; ++i) line.width += letters[i].width;
    top += line.height;
    layout.size.x = std::max(layout.size.x, std::ceil(line.width - 0.01f));
    layout.lines.push_back(line);
  }
  layout.size.y = top;
  for (TextLayout::Line& line : layout.lines)
    line.left = std::floor((layout.size.x - line.width) * request.alignment);
}

void TextSetter::Work::PlaceLine(const Request&, TextLayout& layout, std::uint32_t line) {
  const LineRange& range = lines[line];
  pieces.clear();
  levels.clear();
  for (std::uint32_t run = 0; run < runs.size(); ++run) {
    const std::uint32_t begin = std::max(runs[run].begin, range.begin);
    const std::uint32_t end = std::min(runs[run].end, range.end);
    if (begin >= end) continue;
    const std::uint32_t visible = std::clamp(range.visibleEnd, begin, end);
    if (begin < visible) pieces.push_back({run, begin, visible, letters[begin].level});
    // Hanging blanks stand behind the line in the paragraph's direction, here simply last.
    if (visible < end) pieces.push_back({run, visible, end, 0});
  }
  for (const Piece& piece : pieces) levels.push_back(piece.level);
  order.resize(pieces.size());
  ubidi_reorderVisual(levels.data(), static_cast<std::int32_t>(levels.size()), order.data());
  float x = layout.lines[line].left;
  for (const std::int32_t index : order)
    x = PlacePiece(pieces[static_cast<std::size_t>(index)], layout, line, x);
}

float TextSetter::Work::PlacePiece(const Piece& piece, TextLayout& layout, std::uint32_t line,
                                   float x) {
  const Run& run = runs[piece.run];
  const FontFace& face = *letters[run.begin].face;
  const float baseline = layout.lines[line].baseline;
  AddClusters(piece, layout, line, x);
  for (std::uint32_t i = run.firstGlyph; i < run.lastGlyph; ++i) {
    const ShapedGlyph& shaped = glyphs[i];
    if (shaped.letter < piece.begin || shaped.letter >= piece.end) continue;
    const LetterSheets::Letter& letter = *shaped.picture;
    const float pen = std::round(x + shaped.x);
    x += shaped.advance;
    if (letter.width == 0) continue;
    TextLayout::Glyph glyph;
    glyph.at = {pen + letter.left, baseline - std::round(shaped.y) - letter.top,
                static_cast<float>(letter.width), static_cast<float>(letter.height)};
    glyph.uv = letter.uv;
    glyph.page = letter.sheet;
    glyph.span = letters[shaped.letter].span;
    glyph.colored = face.Colored();
    layout.glyphs.push_back(glyph);
  }
  return x;
}

void TextSetter::Work::AddClusters(const Piece& piece, TextLayout& layout, std::uint32_t line,
                                   float x) {
  const bool backwards = letters[runs[piece.run].begin].level & 1;
  if (backwards)
    for (std::uint32_t i = piece.begin; i < piece.end; ++i) x += letters[i].width;
  for (std::uint32_t begin = piece.begin, end; begin < piece.end; begin = end) {
    float width = letters[begin].width;
    for (end = begin + 1; end < piece.end && !letters[end].startsCluster; ++end)
      width += letters[end].width;
    if (backwards) x -= width;
    layout.clusters.push_back({ByteAt(begin), ByteAt(end), x, width, line, backwards});
    if (!backwards) x += width;
  }
}

}  // namespace engine
