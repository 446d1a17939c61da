#include "engine/text/text_engine.h"

#include <algorithm>
#include <cmath>

#include "engine/text/text_internals.h"

namespace engine {
namespace {

struct BuiltInFont {
  std::string_view name, file;
};
constexpr BuiltInFont kBuiltIn[] = {
    {"Fonts/TornvaleGdi12", "dejavu/DejaVuSansCondensed.ttf"},
    {"Fonts/LiberationSans-Regular", "liberation/LiberationSans-Regular.ttf"},
    {"Fonts/LiberationSans-Bold", "liberation/LiberationSans-Bold.ttf"},
};
constexpr float kOwnSize = 12;  // of every font, where a style names none
constexpr float kLeastSize = 4, kGreatestSize = 500;
constexpr std::string_view kEllipsis = "\u2026";

float SizeOf(const TextStyle& style) {
  const float size = (style.size > 0 ? style.size : kOwnSize) * style.sizeFactor;
  return std::clamp(std::round(size), kLeastSize, kGreatestSize);
}

}  // namespace

TextEngine::TextEngine() : internals_(std::make_unique<Internals>()) {}

TextEngine::~TextEngine() = default;

Handle<Font> TextEngine::BuiltIn(std::string_view name) {
  auto& fonts = internals_->builtIn;
  for (const auto& font : fonts)
    if (font->Name() == name) return *font;
  for (const BuiltInFont& font : kBuiltIn)
    if (font.name == name)
      return *fonts.emplace_back(
          LoadFile(std::filesystem::path(FontFolder()) / font.file, std::string(name)));
  return nullptr;
}

std::unique_ptr<Font> TextEngine::Load(std::vector<std::byte> bytes, std::string name) {
  return std::make_unique<Font>(std::move(name), FontFace::FromBytes(std::move(bytes)));
}

std::unique_ptr<Font> TextEngine::LoadFile(const std::filesystem::path& path, std::string name) {
  return std::make_unique<Font>(std::move(name), FontFace::FromFile(path));
}

LayoutCache::Entry& TextEngine::Internals::Find(TextEngine& engine, const TextStyle& style,
                                                LayoutCache::Query query) {
  Font* font = style.font.Get();
  if (!font) {
    if (!defaultFont) defaultFont = engine.BuiltIn(kBuiltIn[0].name);
    font = defaultFont.Get();
  }
  query.font = font->Id();
  query.size = SizeOf(style);
  query.bold = style.bold;
  bool isNew = false;
  LayoutCache::Entry& entry = layouts.Find(query, isNew);
  if (isNew) {
    TextSetter::Request request;
    request.text = entry.text;
    request.font = &font->Face();
    request.size = query.size;
    request.bold = query.bold;
    request.wrapWidth = query.wrapWidth;
    request.alignment = static_cast<float>(query.column) / 2;
    request.spans = entry.spans;
    setter.Set(request, entry.layout);
    for (const TextLayout::Glyph& glyph : entry.layout.glyphs)
      entry.sheets |= LetterSheets::Bit(glyph.page);
  }
  sheets.Touch(entry.sheets);
  return entry;
}

const TextLayout& TextEngine::Layout(std::string_view text, const TextStyle& style, float maxWidth,
                                     std::span<const TextSpan> spans) {
  LayoutCache::Query query;
  query.text = text;
  query.wrapWidth = style.wrap ? std::max(0.0f, std::floor(maxWidth)) : 0;
  query.column = static_cast<int>(style.align) % 3;
  query.spans = spans;
  return internals_->Find(*this, style, query).layout;
}

Vec2 TextEngine::Measure(std::string_view text, const TextStyle& style, float maxWidth) {
  return Layout(text, style, maxWidth).size;
}

const std::string& TextEngine::Shorten(std::string_view text, const TextStyle& style,
                                       float maxWidth) {
  LayoutCache::Query query;
  query.text = text;
  query.shortenedTo = std::max(maxWidth, 1.0f);
  LayoutCache::Entry& entry = internals_->Find(*this, style, query);
  if (entry.layout.size.x <= query.shortenedTo) return entry.text;
  if (!entry.shortened.empty()) return entry.shortened;

  TextStyle plain = style;
  plain.wrap = false;
  const float room = query.shortenedTo - Measure(kEllipsis, plain).x;
  float width = 0;
  std::size_t end = 0;
  for (const TextLayout::Cluster& cluster : entry.layout.clusters) {
    width += cluster.width;
    if (width > room || cluster.line > 0) break;
    end = cluster.end;
  }
  while (end > 0 && entry.text[end - 1] == ' ') --end;
  entry.shortened = entry.text.substr(0, end).append(kEllipsis);
  return entry.shortened;
}

const Picture& TextEngine::PagePicture(int page) const {
  return internals_->sheets.At(page).picture;
}

int TextEngine::Pages() const {
  return static_cast<int>(internals_->sheets.Count());
}

void TextEngine::EndFrame() {
  internals_->layouts.EndFrame();
  if (const std::uint64_t emptied = internals_->sheets.EndFrame())
    internals_->layouts.DropThoseOn(emptied);
}

std::size_t TextEngine::KeptLayouts() const {
  return internals_->layouts.Size();
}

}  // namespace engine
