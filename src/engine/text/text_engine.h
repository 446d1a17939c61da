#pragma once

#include <cstddef>
#include <filesystem>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/handle.h"
#include "engine/text/font.h"
#include "engine/text/text_layout.h"
#include "engine/text/text_style.h"

namespace engine {

struct DevicePicture;
class Texture;

// Shapes, breaks and measures texts of any script and keeps the letters' pictures. A text is never
// read as mark-up; line feeds break it, other control characters are blanks. Layouts are kept
// between calls by text, font, size and weight, so the same call costs one look-up and allocates
// nothing. Main thread only.
class TextEngine {
 public:
  TextEngine();
  ~TextEngine();

  // Built-in: "Fonts/TornvaleGdi12", "Fonts/LiberationSans-Regular", "Fonts/LiberationSans-Bold";
  // none for other names. Throws when its file is missing.
  Handle<Font> BuiltIn(std::string_view name);
  // Both throw when there is no font.
  static std::unique_ptr<Font> Load(std::vector<std::byte> bytes, std::string name);
  static std::unique_ptr<Font> LoadFile(const std::filesystem::path& path, std::string name);

  // `maxWidth` counts for wrapping styles only; 0: unlimited. Valid until `EndFrame`.
  const TextLayout& Layout(std::string_view text, const TextStyle& style, float maxWidth = 0,
                           std::span<const TextSpan> spans = {});
  // The same text as the dark rims around its letters, a pixel wide, to be drawn below them.
  const TextLayout& LayoutRims(std::string_view text, const TextStyle& style, float maxWidth = 0,
                               std::span<const TextSpan> spans = {});
  Vec2 Measure(std::string_view text, const TextStyle& style, float maxWidth = 0);
  // The text itself, or as much of it as fits with "…" behind. Valid until `EndFrame`.
  const std::string& Shorten(std::string_view text, const TextStyle& style, float maxWidth);

  // A sheet of letters. Hands the letters drawn since the last call to the graphics device, so ask
  // for it after all layouts of a pass are made.
  Handle<Texture> Page(int page);
  const DevicePicture& PagePicture(int page) const;
  int Pages() const;
  // Lets go of layouts that nobody asked for lately, and of sheets when there are many. After it,
  // layouts must be asked for anew.
  void EndFrame();
  std::size_t KeptLayouts() const;

 private:
  struct Internals;
  std::unique_ptr<Internals> internals_;
};

}  // namespace engine
