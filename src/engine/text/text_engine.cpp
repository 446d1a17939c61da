/*
 * Turns a text and its style into a kept layout, and measures and shortens texts by way of the
 * same layouts. `Layout`, `LayoutRims` and `Shorten` build a query, which `Internals::Find`
 * completes with font, size and weight; a new entry is set at once through `TextSetter`. An entry
 * notes in bits which letter sheets its glyphs lie on, and asking for it marks those sheets as in
 * use. When `EndFrame` learns that a sheet was emptied, it drops the layouts on it.
 */
#include "engine/text/text_engine.h"

#include <algorithm>
#include <cmath>

#include "engine/text/text_internals.h"

namespace engine {
namespace {

struct BuiltInFont {
  std::string_view Name, File;
};
constexpr BuiltInFont BuiltInFonts[] = {
    {"Fonts/TornvaleGdi12", "dejavu/DejaVuSansCondensed.ttf"},
    {"Fonts/LiberationSans-Regular", "liberation/LiberationSans-Regular.ttf"},
    {"Fonts/LiberationSans-Bold", "liberation/LiberationSans-Bold.ttf"},
};
constexpr float OwnSize = 12;  // of every font, where a style names none
constexpr float LeastSize = 4, GreatestSize = 500;
constexpr std::string_view Ellipsis = "\u2026";

// Gives a whole number from 4 to 500: a style without a size and with a factor of 1.5 comes to 12
// * 1.5 = 18.
float SizeOf(const TextStyle& style) {
  const float size = (style.Size > 0 ? style.Size : OwnSize) * style.SizeFactor;
  return std::clamp(std::round(size), LeastSize, GreatestSize);
}

LayoutCache::Query QueryOf(std::string_view text, const TextStyle& style, float maxWidth,
                           std::span<const TextSpan> spans) {
  LayoutCache::Query query;
  query.Text = text;
  // Rounded down, so widths of 100.2 and 100.9 make the same query; negative ones become 0, which
  // means no limit.
  query.WrapWidth = style.Wrap ? std::max(0.0f, std::floor(maxWidth)) : 0;
  query.Column = static_cast<int>(style.Align) % 3;
  query.Spans = spans;
  return query;
}

}  // namespace

TextEngine::TextEngine() : internals_(std::make_unique<Internals>()) {}

TextEngine::~TextEngine() = default;

Handle<Font> TextEngine::BuiltIn(std::string_view name) {
  auto& fonts = internals_->BuiltIn;
  for (const auto& font : fonts)
    if (font->Name() == name) return *font;
  // When loading throws, nothing has been added to the list yet, so a later call tries again.
  for (const BuiltInFont& font : BuiltInFonts)
    if (font.Name == name)
      return *fonts.emplace_back(
          LoadFile(std::filesystem::path(FontFolder()) / font.File, std::string(name)));
  return nullptr;
}

std::unique_ptr<Font> TextEngine::Load(std::vector<std::byte> bytes, std::string name) {
  return std::make_unique<Font>(std::move(name), FontFace::FromBytes(std::move(bytes)));
}

std::unique_ptr<Font> TextEngine::LoadFile(const std::filesystem::path& path, std::string name) {
  return std::make_unique<Font>(std::move(name), FontFace::FromFile(path));
}

Font& TextEngine::Internals::FontOf(TextEngine& engine, const TextStyle& style) {
  if (Font* font = style.Font.Get()) return *font;
  if (!DefaultFont) DefaultFont = engine.BuiltIn(BuiltInFonts[0].Name);
  return *DefaultFont;
}

LayoutCache::Entry& TextEngine::Internals::Find(TextEngine& engine, const TextStyle& style,
                                                LayoutCache::Query query) {
  const Font& font = FontOf(engine, style);
  query.Font = font.Id();
  query.Size = SizeOf(style);
  query.Bold = style.Bold;
  bool isNew = false;
  LayoutCache::Entry& entry = Layouts.Find(query, isNew);
  // Must come before `Touch`, as setting the letters is what fills `entry.Sheets`.
  if (isNew) Set(font, entry, false, entry.Layout);
  // Needed for kept entries too, or the sheets behind a layout that is still drawn would count as
  // unused and could be emptied.
  Sheets.Touch(entry.Sheets);
  return entry;
}

// `layout` must come in empty, since the setter appends to it.
void TextEngine::Internals::Set(const Font& font, LayoutCache::Entry& entry, bool rims,
                                TextLayout& layout) {
  const LayoutCache::Query& query = entry.Query;
  TextSetter::Request request;
  request.Text = entry.Text;
  request.Font = &font.Face();
  request.Size = query.Size;
  request.Bold = query.Bold;
  request.Rims = rims;
  request.WrapWidth = query.WrapWidth;
  // Columns 0, 1 and 2 become 0, 0.5 and 1: the share of the free room that goes to the left of a
  // line.
  request.Alignment = static_cast<float>(query.Column) / 2;
  request.Spans = entry.Spans;
  Setter.Set(request, layout);
  for (const TextLayout::Glyph& glyph : layout.Glyphs)
    entry.Sheets |= LetterSheets::Bit(glyph.Page);
}

const TextLayout& TextEngine::Layout(std::string_view text, const TextStyle& style, float maxWidth,
                                     std::span<const TextSpan> spans) {
  return internals_->Find(*this, style, QueryOf(text, style, maxWidth, spans)).Layout;
}

const TextLayout& TextEngine::LayoutRims(std::string_view text, const TextStyle& style,
                                         float maxWidth, std::span<const TextSpan> spans) {
  LayoutCache::Entry& entry = internals_->Find(*this, style, QueryOf(text, style, maxWidth, spans));
  if (!entry.Rims) {
    entry.Rims = std::make_unique<TextLayout>();
    internals_->Set(internals_->FontOf(*this, style), entry, true, *entry.Rims);
    // `Find` touched the sheets before the rims were set; sheets that the rims added have to be
    // marked as well.
    internals_->Sheets.Touch(entry.Sheets);
  }
  return *entry.Rims;
}

Vec2 TextEngine::Measure(std::string_view text, const TextStyle& style, float maxWidth) {
  return Layout(text, style, maxWidth).Size;
}

const std::string& TextEngine::Shorten(std::string_view text, const TextStyle& style,
                                       float maxWidth) {
  LayoutCache::Query query;
  query.Text = text;
  query.ShortenedTo = std::max(maxWidth, 1.0f);
  LayoutCache::Entry& entry = internals_->Find(*this, style, query);
  if (entry.Layout.Size.x <= query.ShortenedTo) return entry.Text;
  if (!entry.Shortened.empty()) return entry.Shortened;

  TextStyle plain = style;
  plain.Wrap = false;
  // Negative when not even the ellipsis fits; the loop then stops at its first cluster and the
  // ellipsis alone is returned.
  const float room = query.ShortenedTo - Measure(Ellipsis, plain).x;
  float width = 0;
  std::size_t end = 0;
  // Whole clusters of the first line are taken in the order of the text, so no letter loses its
  // marks. With room for 30 and clusters 12 wide, two fit and the third, at 36, ends it.
  for (const TextLayout::Cluster& cluster : entry.Layout.Clusters) {
    width += cluster.width;
    if (width > room || cluster.Line > 0) break;
    end = cluster.End;
  }
  while (end > 0 && entry.Text[end - 1] == ' ') --end;
  entry.Shortened = entry.Text.substr(0, end).append(Ellipsis);
  return entry.Shortened;
}

const DevicePicture& TextEngine::PagePicture(int page) const {
  return internals_->Sheets.At(page).Picture;
}

int TextEngine::Pages() const {
  return static_cast<int>(internals_->Sheets.Count());
}

void TextEngine::EndFrame() {
  internals_->Layouts.EndFrame();
  // An emptied sheet is filled with other letters, which a layout that still pointed there would
  // show in place of its own.
  if (const std::uint64_t emptied = internals_->Sheets.EndFrame())
    internals_->Layouts.DropThoseOn(emptied);
}

std::size_t TextEngine::KeptLayouts() const {
  return internals_->Layouts.Size();
}

}  // namespace engine
