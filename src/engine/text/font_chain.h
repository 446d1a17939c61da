#pragma once

#include <memory>
#include <span>
#include <string_view>
#include <vector>

namespace engine {

class FontFace;

// The system's fonts that stand in for letters which a text's own font lacks. Opened when first
// needed.
class FontChain {
 public:
  FontChain();
  ~FontChain();

  // The one face that has all letters of a cluster; where none has, the one with its first letter.
  const FontFace& FaceFor(std::span<const char32_t> cluster, const FontFace& own);

 private:
  struct Link {
    std::string_view File;
    std::unique_ptr<FontFace> Face;
    bool Missing = false;
  };
  const FontFace* Open(Link& link);
  std::vector<Link> links_;
};

// Where the fonts that come with the system lie.
std::string_view FontFolder();

}  // namespace engine
