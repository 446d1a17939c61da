/*
 * Picks a face that can draw a cluster of letters: the text's own or one of the system's fonts.
 * FaceFor asks Open for each font in turn, which reads the file at first need and remembers a
 * failure, so that it isn't tried again. The order of the links is the order of preference.
 */
#include "engine/text/font_chain.h"

#include <algorithm>
#include <filesystem>
#include <stdexcept>
#include <unicode/uchar.h>

#include "engine/text/font_face.h"

namespace engine {
namespace {

constexpr char32_t PictureFollows = 0xFE0F, TextFollows = 0xFE0E;

// Joiners and variation selectors, for example, draw nothing, so a face may lack them.
bool NeedsNoGlyph(char32_t letter) {
  return u_hasBinaryProperty(static_cast<UChar32>(letter), UCHAR_DEFAULT_IGNORABLE_CODE_POINT);
}

bool HasAll(const FontFace& face, std::span<const char32_t> cluster) {
  return std::all_of(cluster.begin(), cluster.end(),
                     [&](char32_t letter) { return face.Has(letter) || NeedsNoGlyph(letter); });
}

// A wish for text wins over all else. U+2764 alone is text, with U+FE0F behind it a picture. The
// cluster must not be empty.
bool WantsPicture(std::span<const char32_t> cluster) {
  if (std::find(cluster.begin(), cluster.end(), TextFollows) != cluster.end()) return false;
  return std::find(cluster.begin(), cluster.end(), PictureFollows) != cluster.end() ||
         u_hasBinaryProperty(static_cast<UChar32>(cluster.front()), UCHAR_EMOJI_PRESENTATION);
}

}  // namespace

std::string_view FontFolder() {
  return "/usr/share/fonts/truetype/";
}

FontChain::FontChain() {
  // Latin, Cyrillic, Vietnamese, Arabic, symbols and arrows; Thai; Chinese, Japanese, Korean;
  // emoji.
  for (const char* file : {"dejavu/DejaVuSansCondensed.ttf", "tlwg/Loma.ttf",
                           "wqy/wqy-microhei.ttc", "noto/NotoColorEmoji.ttf"}) {
    Link link;
    link.File = file;
    // The emoji font must stay last, as FaceFor takes it from the back.
    links_.push_back(std::move(link));
  }
}

// Stands here because the links' destructor needs the complete FontFace.
FontChain::~FontChain() = default;

const FontFace* FontChain::Open(Link& link) {
  if (!link.Face && !link.Missing) {
    try {
      link.Face = FontFace::FromFile(std::filesystem::path(FontFolder()) / link.File);
    } catch (const std::runtime_error&) {
      link.Missing = true;  // its letters show as boxes
    }
  }
  return link.Face.get();
}

const FontFace& FontChain::FaceFor(std::span<const char32_t> cluster, const FontFace& own) {
  if (WantsPicture(cluster)) {
    const FontFace* emoji = Open(links_.back());
    if (emoji && HasAll(*emoji, cluster)) return *emoji;
  }
  if (HasAll(own, cluster)) return own;
  for (Link& link : links_) {
    const FontFace* face = Open(link);
    if (face && HasAll(*face, cluster)) return *face;
  }
  // No face has the whole cluster, so the first letter decides, again with the own face preferred.
  if (own.Has(cluster.front())) return own;
  for (Link& link : links_) {
    const FontFace* face = Open(link);
    if (face && face->Has(cluster.front())) return *face;
  }
  return own;
}

}  // namespace engine
