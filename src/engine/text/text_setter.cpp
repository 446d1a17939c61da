/*
 * Turns a text into placed glyphs, lines and clusters. `Set` runs the steps of `Work` in a fixed
 * order: the text is read into code points, gets cluster breaks and directions from ICU unless it
 * is simple, then scripts and faces, is shaped by HarfBuzz in runs of equal looks, broken into
 * lines and placed line by line. The steps talk through the vectors of `Work`, above all
 * `Letters`, which the earlier ones fill for the later ones. Runs, pieces and lines hold ranges of
 * letter indices, which turn back into byte offsets on the way into the layout.
 */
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

constexpr char32_t FirstUnsimple = 0x300;  // below it a letter is a cluster, read left to right

// One code point with what the steps find out about it. The defaults already fit simple text,
// where each letter is a cluster, runs left to right and counts as Latin, so the ICU steps for
// clusters and directions can be left out.
struct Letter {
  std::uint32_t Byte = 0;
  bool StartsCluster = true;
  bool MayBreakBefore = false;
  std::uint8_t Level = 0;  // odd: right to left
  hb_script_t Script = HB_SCRIPT_LATIN;
  const FontFace* Face = nullptr;
  std::int16_t Span = -1;
  float width = 0;  // of the glyphs that came from it
};

// `Letter` is an index into `Letters`, taken from HarfBuzz's cluster number. `Picture` points into
// the letter sheets and holds until the frame ends; the glyphs themselves are gone with the next
// text.
struct ShapedGlyph {
  const LetterSheets::Letter* Picture;
  std::uint32_t Letter;
  float Advance, x, y;
};

// Letters that are shaped and drawn alike.
struct Run {
  std::uint32_t Begin, End;  // letters
  std::uint32_t FirstGlyph, LastGlyph;
  int Size;
  bool Bold, Rims;
};

// The part of a run that falls on one line. `Run` is an index, `Begin` and `End` are letters.
struct Piece {
  std::uint32_t Run, Begin, End;
  std::uint8_t Level;
};

bool IsBlank(char32_t letter) {
  return letter == ' ' || letter == 0x3000;
}

}  // namespace

// Lives as long as the setter and serves one text after the other, so the vectors keep their
// memory and the ICU and HarfBuzz objects are used again.
struct TextSetter::Work {
  Work(FontChain& chain, LetterSheets& sheets)
      : Chain(chain), Sheets(sheets), Buffer(hb_buffer_create()), Directions(ubidi_open()) {}
  ~Work() {
    hb_buffer_destroy(Buffer);
    ubidi_close(Directions);
    if (ClusterBreaks) ubrk_close(ClusterBreaks);
    if (LineBreaks) ubrk_close(LineBreaks);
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
  // The index one past the last letter stands for the end of the text, so ranges that reach it
  // need no special care.
  std::uint32_t ByteAt(std::uint32_t letter) const {
    return letter < Letters.size() ? Letters[letter].Byte : TextBytes;
  }

  FontChain& Chain;
  LetterSheets& Sheets;
  hb_buffer_t* Buffer;
  UBiDi* Directions;
  UBreakIterator* ClusterBreaks = nullptr;
  UBreakIterator* LineBreaks = nullptr;

  bool Simple = true;
  std::uint32_t TextBytes = 0;
  std::vector<char32_t> Codes;
  std::vector<Letter> Letters;
  std::vector<UChar> Units;                // the text as ICU reads it
  std::vector<std::uint32_t> UnitLetters;  // which letter each unit belongs to
  std::vector<Run> Runs;
  std::vector<ShapedGlyph> Glyphs;
  struct LineRange {
    std::uint32_t Begin, End, VisibleEnd;  // letters; blanks at a soft break hang over the edge
  };
  std::vector<LineRange> Lines;
  std::vector<Piece> Pieces;
  std::vector<UBiDiLevel> Levels;
  std::vector<std::int32_t> Order;
};

TextSetter::TextSetter(FontChain& chain, LetterSheets& sheets)
    : work_(std::make_unique<Work>(chain, sheets)) {}

TextSetter::~TextSetter() = default;

void TextSetter::Set(const Request& request, TextLayout& layout) {
  Work& work = *work_;
  work.Read(request);
  if (!work.Simple) {
    work.MarkBreaks(work.ClusterBreaks, UBRK_CHARACTER, &Letter::StartsCluster);
    work.FindDirections();
  }
  work.FindScriptsAndFaces(*request.Font);
  work.Shape(request);
  if (request.WrapWidth > 0) work.MarkBreaks(work.LineBreaks, UBRK_LINE, &Letter::MayBreakBefore);
  work.BreakLines(request, layout);
  for (std::uint32_t line = 0; line < layout.Lines.size(); ++line)
    work.PlaceLine(request, layout, line);
  // Lines add their clusters in the order they are placed, while `CaretAt` and `RangeRects` count
  // on the order of the text.
  std::sort(layout.Clusters.begin(), layout.Clusters.end(),
            [](const auto& a, const auto& b) { return a.Begin < b.Begin; });
}

void TextSetter::Work::Read(const Request& request) {
  Codes.clear();
  Letters.clear();
  Units.clear();
  UnitLetters.clear();
  Simple = true;
  TextBytes = static_cast<std::uint32_t>(request.Text.size());
  const auto* bytes = reinterpret_cast<const std::uint8_t*>(request.Text.data());
  for (std::uint32_t at = 0; at < TextBytes;) {
    Letter letter;
    letter.Byte = at;
    UChar32 code;
    U8_NEXT_OR_FFFD(bytes, at, TextBytes, code);
    // A carriage return, alone or with a line feed behind it, becomes one line feed. For a, CR,
    // LF, b the letters lie at bytes 0, 1 and 3.
    if (code == '\r') {
      if (at < TextBytes && bytes[at] == '\n') ++at;
      code = '\n';
    }
    if ((code < 0x20 && code != '\n') || (code >= 0x7F && code < 0xA0)) code = ' ';
    Simple = Simple && static_cast<char32_t>(code) < FirstUnsimple;
    for (std::size_t i = request.Spans.size(); i-- > 0 && letter.Span < 0;)
      if (letter.Byte >= request.Spans[i].Begin && letter.Byte < request.Spans[i].End)
        letter.Span = static_cast<std::int16_t>(i);
    Codes.push_back(static_cast<char32_t>(code));
    Letters.push_back(letter);
  }
  // ICU is not asked about a simple text that does not wrap, so nobody needs its units.
  if (Simple && request.WrapWidth <= 0) return;
  for (std::uint32_t i = 0; i < Codes.size(); ++i) {
    const auto code = static_cast<UChar32>(Codes[i]);
    // ICU counts in UTF-16. A plain letter and an emoji make three units that belong to letters 0,
    // 1 and 1, which leads ICU's positions back to letters.
    if (U16_LENGTH(code) == 2) {
      Units.push_back(U16_LEAD(code));
      Units.push_back(U16_TRAIL(code));
      UnitLetters.push_back(i);
    } else {
      Units.push_back(static_cast<UChar>(code));
    }
    UnitLetters.push_back(i);
  }
}

// Sets `mark` where ICU sees a boundary and clears it elsewhere. The iterator is opened at the
// first call and given new text afterwards. If it cannot be opened, the marks keep their defaults:
// each letter a cluster, or no place to break.
void TextSetter::Work::MarkBreaks(UBreakIterator*& breaks, UBreakIteratorType type,
                                  bool Letter::*mark) {
  UErrorCode status = U_ZERO_ERROR;
  if (!breaks) breaks = ubrk_open(type, "", nullptr, 0, &status);
  if (U_FAILURE(status)) return;
  ubrk_setText(breaks, Units.data(), static_cast<std::int32_t>(Units.size()), &status);
  for (Letter& letter : Letters) letter.*mark = false;
  for (std::int32_t at = ubrk_first(breaks); at != UBRK_DONE; at = ubrk_next(breaks))
    if (static_cast<std::size_t>(at) < Units.size())
      Letters[UnitLetters[static_cast<std::size_t>(at)]].*mark = true;
}

void TextSetter::Work::FindDirections() {
  UErrorCode status = U_ZERO_ERROR;
  // The first strongly directed letter decides the direction of a paragraph, left to right when
  // there is none.
  ubidi_setPara(Directions, Units.data(), static_cast<std::int32_t>(Units.size()),
                UBIDI_DEFAULT_LTR, nullptr, &status);
  const UBiDiLevel* found = ubidi_getLevels(Directions, &status);
  if (U_FAILURE(status) || !found) return;
  for (std::size_t i = 0; i < Units.size(); ++i) Letters[UnitLetters[i]].Level = found[i];
}

// Goes cluster by cluster, so that a letter and its marks come from one face.
void TextSetter::Work::FindScriptsAndFaces(const FontFace& own) {
  hb_script_t script = HB_SCRIPT_LATIN;
  const auto count = static_cast<std::uint32_t>(Letters.size());
  for (std::uint32_t begin = 0, end; begin < count; begin = end) {
    end = begin + 1;
    while (end < count && !Letters[end].StartsCluster) ++end;
    const std::span cluster(Codes.data() + begin, end - begin);
    const FontFace* face = &own;
    // Blanks stay with the word before them: a run that goes on is shaped as a whole.
    if (IsBlank(cluster[0]) && begin > 0 && Letters[begin - 1].Face->Has(cluster[0]) &&
        !Letters[begin - 1].Face->Colored())
      face = Letters[begin - 1].Face;
    else if (!Simple || !own.Has(cluster[0]))
      face = &Chain.FaceFor(cluster, own);
    // Letters without a script of their own, such as commas, take that of the text before them,
    // Latin at the start, so they do not split a run.
    if (!Simple) {
      const hb_script_t found = hb_unicode_script(hb_unicode_funcs_get_default(), cluster[0]);
      if (found != HB_SCRIPT_COMMON && found != HB_SCRIPT_INHERITED) script = found;
    }
    for (std::uint32_t i = begin; i < end; ++i) {
      Letters[i].Face = face;
      Letters[i].Script = script;
    }
  }
}

// A run ends at a line feed or where face, direction, script, size or weight change. Line feeds
// get no run and so neither glyphs nor width.
void TextSetter::Work::Shape(const Request& request) {
  Runs.clear();
  Glyphs.clear();
  const auto looks = [&](const Letter& letter) {
    const TextSpan* span = letter.Span < 0 ? nullptr : &request.Spans[letter.Span];
    return std::pair(span ? request.Size * span->SizeFactor : request.Size,
                     request.Bold || (span && span->Bold));
  };
  const auto count = static_cast<std::uint32_t>(Letters.size());
  for (std::uint32_t begin = 0, end; begin < count; begin = end) {
    end = begin + 1;
    if (Codes[begin] == '\n') continue;
    const Letter& first = Letters[begin];
    while (end < count && Codes[end] != '\n' && Letters[end].Face == first.Face &&
           Letters[end].Level == first.Level && Letters[end].Script == first.Script &&
           looks(Letters[end]) == looks(first))
      ++end;
    const auto [size, bold] = looks(first);
    // Sizes are whole and at least 1: at 12, a factor of 0.02 gives 0.24, which rounds to 0 and is
    // raised. Coloured faces are not made bold.
    Runs.push_back({begin, end, 0, 0, std::max(1, static_cast<int>(std::lround(size))),
                    bold && !first.Face->Colored(), request.Rims});
    ShapeRun(Runs.back());
  }
}

void TextSetter::Work::ShapeRun(Run& run) {
  const Letter& first = Letters[run.Begin];
  hb_buffer_clear_contents(Buffer);
  // The whole text is handed in along with the run's range, so that shaping sees the neighbours
  // outside the run and cluster numbers are indices into `Letters`, not into the run.
  hb_buffer_add_utf32(Buffer, reinterpret_cast<const std::uint32_t*>(Codes.data()),
                      static_cast<int>(Codes.size()), run.Begin,
                      static_cast<int>(run.End - run.Begin));
  hb_buffer_set_direction(Buffer, first.Level & 1 ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
  hb_buffer_set_script(Buffer, first.Script);
  hb_shape(first.Face->Shaping(), Buffer, nullptr, 0);

  unsigned count = 0;
  const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(Buffer, &count);
  const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(Buffer, &count);
  const float scale = run.Size / first.Face->UnitsPerEm();
  run.FirstGlyph = static_cast<std::uint32_t>(Glyphs.size());
  for (unsigned i = 0; i < count; ++i) {
    const auto& picture =
        Sheets.Find({*first.Face, infos[i].codepoint, run.Size, run.Bold, run.Rims});
    // The pen moves as the fitted picture wants it, plus what shaping changed (kerning, marks).
    float advance = 0;
    // A mark that shaping gave no advance must not move the pen, whatever its picture says.
    if (places[i].x_advance != 0) {
      // With a scale of 0.02, a plain advance of 600 shaped to 550 is 50 units or one pixel less,
      // so a picture's advance of 12 becomes 11.
      const auto plain = hb_font_get_glyph_h_advance(first.Face->Shaping(), infos[i].codepoint);
      advance = picture.Advance + std::round((places[i].x_advance - plain) * scale);
    }
    Glyphs.push_back({&picture, infos[i].cluster, advance, places[i].x_offset * scale,
                      places[i].y_offset * scale});
  }
  run.LastGlyph = static_cast<std::uint32_t>(Glyphs.size());

  // A ligature's width is shared out, so that the caret can stand between its letters.
  const bool backwards = first.Level & 1;
  for (std::uint32_t i = run.FirstGlyph; i < run.LastGlyph;) {
    const std::uint32_t letter = Glyphs[i].Letter;
    float width = 0;
    std::uint32_t next = i;
    for (; next < run.LastGlyph && Glyphs[next].Letter == letter; ++next)
      width += Glyphs[next].Advance;
    // `end` is the first letter of the next cluster in the text. Glyphs come from left to right,
    // so in backward text that cluster belongs to the glyph before this one.
    const std::uint32_t end = backwards ? (i == run.FirstGlyph ? run.End : Glyphs[i - 1].Letter)
                                        : (next == run.LastGlyph ? run.End : Glyphs[next].Letter);
    std::uint32_t parts = 0;
    for (std::uint32_t at = letter; at < end; ++at) parts += Letters[at].StartsCluster;
    if (parts <= 1) {
      Letters[letter].width = width;
    } else {
      // A ligature of three letters that is 18 wide gives each of them 6.
      for (std::uint32_t at = letter; at < end; ++at)
        if (Letters[at].StartsCluster) Letters[at].width = width / parts;
    }
    i = next;
  }
}

// Fills a line as far as it goes and breaks at the last allowed place. With letters 10 wide and a
// limit of 50, `abc def` overflows at e with 60: the line ends before d, its blank hangs over the
// edge, and d and e carry 20 into the next line.
void TextSetter::Work::BreakLines(const Request& request, TextLayout& layout) {
  Lines.clear();
  const auto count = static_cast<std::uint32_t>(Letters.size());
  std::uint32_t begin = 0, canBreak = 0;
  float width = 0;
  for (std::uint32_t at = 0; at < count; ++at) {
    if (Codes[at] == '\n') {
      Lines.push_back({begin, at, at});
      begin = canBreak = at + 1;
      width = 0;
      continue;
    }
    if (request.WrapWidth <= 0) continue;
    if (Letters[at].MayBreakBefore && at > begin) canBreak = at;
    width += Letters[at].width;
    // Blanks may stick out, and the first letter of a line stays even when it is too wide, so a
    // wrapped line holds at least one letter.
    if (width <= request.WrapWidth || IsBlank(Codes[at]) || at == begin) continue;
    if (canBreak <= begin) {  // one word wider than the line
      canBreak = at;
      while (canBreak > begin && !Letters[canBreak].StartsCluster) --canBreak;
      if (canBreak == begin) continue;
    }
    std::uint32_t visible = canBreak;
    while (visible > begin && IsBlank(Codes[visible - 1])) --visible;
    Lines.push_back({begin, canBreak, visible});
    begin = canBreak;
    width = 0;
    for (std::uint32_t i = begin; i <= at; ++i) width += Letters[i].width;
  }
  // Comes even for an empty text or after a final line feed, so the caret has a line to stand in.
  Lines.push_back({begin, count, count});

  float top = 0;
  for (const LineRange& range : Lines) {
    TextLayout::Line line;
    float size = range.Begin == range.End ? request.Size : 0;
    for (std::uint32_t i = range.Begin; i < range.End; ++i) {
      const int span = Letters[i].Span;
      size =
          std::max(size, span < 0 ? request.Size : request.Size * request.Spans[span].SizeFactor);
    }
    const float ascent = std::round(request.Font->Ascent() * size);
    line.Top = top;
    line.Baseline = top + ascent;
    line.height = ascent + std::round(request.Font->Descent() * size);
    line.Begin = ByteAt(range.Begin);
    line.End = ByteAt(range.End);
    for (std::uint32_t i = range.Begin; i < range.VisibleEnd; ++i) line.width += Letters[i].width;
    top += line.height;
    layout.Size.x = std::max(layout.Size.x, std::ceil(line.width - 0.01f));
    layout.Lines.push_back(line);
  }
  layout.Size.y = top;
  // Needs the finished width of the box, hence a second pass. In a box of 100, a centred line of
  // 61 starts at 19.
  for (TextLayout::Line& line : layout.Lines)
    line.Left = std::floor((layout.Size.x - line.width) * request.Alignment);
}

void TextSetter::Work::PlaceLine(const Request&, TextLayout& layout, std::uint32_t line) {
  const LineRange& range = Lines[line];
  Pieces.clear();
  Levels.clear();
  for (std::uint32_t run = 0; run < Runs.size(); ++run) {
    // A run can cross line ends: it was shaped once, and each line takes its part.
    const std::uint32_t begin = std::max(Runs[run].Begin, range.Begin);
    const std::uint32_t end = std::min(Runs[run].End, range.End);
    if (begin >= end) continue;
    const std::uint32_t visible = std::clamp(range.VisibleEnd, begin, end);
    if (begin < visible) Pieces.push_back({run, begin, visible, Letters[begin].Level});
    // Hanging blanks stand behind the line in the paragraph's direction, here simply last.
    if (visible < end) Pieces.push_back({run, visible, end, 0});
  }
  // ICU puts the pieces in order from left to right: levels 0, 1, 1, 0 give the order 0, 2, 1, 3.
  for (const Piece& piece : Pieces) Levels.push_back(piece.Level);
  Order.resize(Pieces.size());
  ubidi_reorderVisual(Levels.data(), static_cast<std::int32_t>(Levels.size()), Order.data());
  float x = layout.Lines[line].Left;
  for (const std::int32_t index : Order)
    x = PlacePiece(Pieces[static_cast<std::size_t>(index)], layout, line, x);
}

// Returns the pen for the next piece. `Glyphs` holds a run's glyphs from left to right, so both
// directions are walked alike.
float TextSetter::Work::PlacePiece(const Piece& piece, TextLayout& layout, std::uint32_t line,
                                   float x) {
  const Run& run = Runs[piece.Run];
  const FontFace& face = *Letters[run.Begin].Face;
  const float baseline = layout.Lines[line].Baseline;
  AddClusters(piece, layout, line, x);
  for (std::uint32_t i = run.FirstGlyph; i < run.LastGlyph; ++i) {
    const ShapedGlyph& shaped = Glyphs[i];
    if (shaped.Letter < piece.Begin || shaped.Letter >= piece.End) continue;
    const LetterSheets::Letter& letter = *shaped.Picture;
    const float pen = std::round(x + shaped.x);
    x += shaped.Advance;
    if (letter.width == 0) continue;
    TextLayout::Glyph glyph;
    // Shaping offsets and `Top` count upwards and the layout downwards, so both are taken off the
    // baseline.
    glyph.At = {pen + letter.Left, baseline - std::round(shaped.y) - letter.Top,
                static_cast<float>(letter.width), static_cast<float>(letter.height)};
    glyph.Uv = letter.Uv;
    glyph.Page = letter.Sheet;
    glyph.Span = Letters[shaped.Letter].Span;
    glyph.Colored = face.Colored() && !run.Rims;
    layout.Glyphs.push_back(glyph);
  }
  return x;
}

void TextSetter::Work::AddClusters(const Piece& piece, TextLayout& layout, std::uint32_t line,
                                   float x) {
  // Read from the run, as a piece of hanging blanks has level 0 whatever its direction.
  const bool backwards = Letters[Runs[piece.Run].Begin].Level & 1;
  // Clusters are added in the order of the text, so backward text starts at the right edge of the
  // piece and steps to the left.
  if (backwards)
    for (std::uint32_t i = piece.Begin; i < piece.End; ++i) x += Letters[i].width;
  for (std::uint32_t begin = piece.Begin, end; begin < piece.End; begin = end) {
    float width = Letters[begin].width;
    for (end = begin + 1; end < piece.End && !Letters[end].StartsCluster; ++end)
      width += Letters[end].width;
    if (backwards) x -= width;
    layout.Clusters.push_back({ByteAt(begin), ByteAt(end), x, width, line, backwards});
    if (!backwards) x += width;
  }
}

}  // namespace engine
