#pragma once

#include <memory>
#include <string>

#include "engine/core/handle.h"
#include "engine/text/font_face.h"

namespace engine {

// A face of letters by name. Texts set in it take letters that it lacks from the `TextEngine`'s
// fallback fonts. Owned by the engine when built in, else by whoever loaded it.
class Font : public Mortal {
 public:
  Font(std::string name, std::unique_ptr<FontFace> face)
      : name_(std::move(name)), face_(std::move(face)) {}

  const std::string& Name() const { return name_; }
  bool Has(char32_t letter) const { return face_->Has(letter); }  // itself, without fallback
  const FontFace& Face() const { return *face_; }

 private:
  std::string name_;
  std::unique_ptr<FontFace> face_;
};

}  // namespace engine
