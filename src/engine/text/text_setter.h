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
    std::string_view Text;
    const FontFace* Font = nullptr;
    float Size = 0;
    bool Bold = false;
    bool Rims = false;    // in place of the letters
    float WrapWidth = 0;  // 0: only line feeds break
    float Alignment = 0;  // of the lines to each other: 0 left, 0.5 middle, 1 right
    std::span<const TextSpan> Spans;
  };

  TextSetter(FontChain& chain, LetterSheets& sheets);
  ~TextSetter();
  void Set(const Request& request, TextLayout& layout);

 private:
  struct Work;
  std::unique_ptr<Work> work_;  // memory used again for each text
};

}  // namespace engine
