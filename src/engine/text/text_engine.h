#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/handle.h"
#include "engine/text/text_layout.h"
#include "engine/text/text_style.h"

namespace engine {

class Texture;

// One face of letters with its fallback chain. Owned by the `TextEngine`, or by whoever loaded it.
class Font;

// Shapes, breaks and measures texts of any script and keeps the letters' pictures. A text is never
// read as mark-up. Layouts are kept between calls by text, font, size and weight. Main thread only.
class TextEngine {
 public:
  TextEngine();
  ~TextEngine();

  // Built-in: "Fonts/TornvaleGdi12", "Fonts/LiberationSans-Regular", "Fonts/LiberationSans-Bold".
  Handle<Font> BuiltIn(std::string_view name);
  // Throws when the bytes are no font.
  std::unique_ptr<Font> Load(std::vector<std::byte> bytes, std::string name);

  // `maxWidth` counts for wrapping styles and alignment; 0: unlimited. Valid until the next frame.
  const TextLayout& Layout(std::string_view text, const TextStyle& style, float maxWidth = 0,
                           std::span<const TextSpan> spans = {});
  Vec2 Measure(std::string_view text, const TextStyle& style, float maxWidth = 0);
  // The text itself, or as much of it as fits with "…" behind.
  std::string Shorten(std::string_view text, const TextStyle& style, float maxWidth);

  Handle<Texture> Page(int page) const;  // a sheet of letters
  void EndFrame();                       // lets go of layouts that nobody asked for lately

 private:
  struct Internals;
  std::unique_ptr<Internals> internals_;
};

}  // namespace engine
