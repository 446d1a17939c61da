#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "engine/text/text_layout.h"
#include "engine/text/text_style.h"

namespace engine {

class FontChain;
class FontFace;
class LetterSheets;

// Turns a text into a `TextLayout`: letter clusters get their fonts, runs of one font, script and
// direction are shaped, lines broken, and each line's runs put into the order of reading.
class TextSetter {
 public:
  struct Request {
    std::string_view text;
    const FontFace* font = nullptr;
    float size = 0;
    bool bold = false;
    float wrapWidth = 0;  // 0: only line feeds break
    float alignment = 0;  // of the lines to each other: 0 left, 0.5 middle, 1 right
    std::span<const TextSpan> spans;
  };

  TextSetter(FontChain& chain, LetterSheets& sheets);
  ~TextSetter();
  void Set(const Request& request, TextLayout& layout);

 private:
  struct Work;
  std::unique_ptr<Work> work_;  // memory used again for each text
};

}  // namespace engine
