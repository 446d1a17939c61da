#include "sample/files/paint/lettering.h"

#include <cairo-ft.h>
#include <memory>
#include <stdexcept>
#include <string>

namespace sample {
namespace {

constexpr const char* FontFolder = "/usr/share/fonts/truetype";

// FreeType's library serves one thread at a time, so each thread has its own.
class Letters {
 public:
  Letters() {
    if (FT_Init_FreeType(&library_) != 0) throw std::runtime_error("FreeType does not start");
    faces_[0] = Load("liberation/LiberationSans-Regular.ttf");
    faces_[1] = Load("liberation/LiberationSans-Bold.ttf");
  }
  ~Letters() {
    for (cairo_font_face_t* face : faces_) cairo_font_face_destroy(face);
  }
  cairo_font_face_t* Face(bool bold) const { return faces_[bold]; }

 private:
  cairo_font_face_t* Load(std::string_view name) {
    const std::string path = SystemFont(name).string();
    FT_Face face = nullptr;
    if (FT_New_Face(library_, path.c_str(), 0, &face) != 0)
      throw std::runtime_error("No font at " + path);
    cairo_font_face_t* letters = cairo_ft_font_face_create_for_ft_face(face, FT_LOAD_NO_HINTING);
    // Cairo may keep the face in its cache for longer than this thread lives.
    static const cairo_user_data_key_t Key{};
    cairo_font_face_set_user_data(letters, &Key, face,
                                  [](void* it) { FT_Done_Face(static_cast<FT_Face>(it)); });
    return letters;
  }

  FT_Library library_ = nullptr;
  cairo_font_face_t* faces_[2] = {};
};

}  // namespace

std::filesystem::path SystemFont(std::string_view name) {
  return std::filesystem::path(FontFolder) / name;
}

cairo_font_face_t* Lettering(bool bold) {
  thread_local const Letters letters;
  return letters.Face(bold);
}

}  // namespace sample
