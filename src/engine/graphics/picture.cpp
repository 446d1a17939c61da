/*
 * Turns the bytes of PNG and JPEG files into pixels and back. `DecodePicture` tells the kind by
 * the first bytes and answers with none for bytes it can't read, while the encoders throw. In both
 * directions the size is checked before memory for the pixels is taken. Decoded rows run from the
 * top; the encoders accept either order, since `RowsForFile` first brings the rows into that of
 * files.
 */
#include "engine/graphics/picture.h"

#include <csetjmp>
#include <cstdio>
#include <cstring>
#include <jpeglib.h>
#include <memory>
#include <png.h>
#include <stdexcept>
#include <string>

#include "engine/graphics/picture_counters.h"
#include "engine/platform/files.h"

namespace engine {
namespace {

// The limit on the sides keeps the product at 2^30 or less, so it can't overflow. By default 8192
// x 8192 is just allowed, being 67108864 pixels; one more row is too many. A negative size, cast
// by `CheckBeforeWriting`, becomes huge and fails here.
bool SizeIsSound(std::uint64_t width, std::uint64_t height,
                 std::uint64_t mostPixels = GreatestPicture) {
  return width > 0 && height > 0 && width <= 32768 && height <= 32768 &&
         width * height <= mostPixels;
}

std::optional<Picture> DecodePng(std::span<const std::byte> bytes, std::uint64_t mostPixels) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  // Runs on every way out, so what the library holds after reading the header is given back at an
  // early return too.
  const std::unique_ptr<png_image, void (*)(png_image*)> freed(&image, png_image_free);
  if (!png_image_begin_read_from_memory(&image, bytes.data(), bytes.size())) return {};
  if (!SizeIsSound(image.width, image.height, mostPixels)) return {};
  // Makes the library convert grey, palette and opaque files as well, so four bytes a pixel always
  // fit the buffer below.
  image.format = PNG_FORMAT_RGBA;
  Picture picture;
  picture.width = static_cast<int>(image.width);
  picture.height = static_cast<int>(image.height);
  picture.Rows = PictureRows::TopFirst;
  picture.Rgba.resize(PNG_IMAGE_SIZE(image));
  if (!png_image_finish_read(&image, nullptr, picture.Rgba.data(), 0, nullptr)) return {};
  return picture;
}

// The library leaves its calls by a jump: nothing with a destructor may live across them.
struct JpegErrors {
  // Has to come first: `Leave` is given only a pointer to this member and casts it to the whole
  // struct.
  jpeg_error_mgr Manager;
  std::jmp_buf Exit;

  static void Leave(j_common_ptr info) {
    std::longjmp(reinterpret_cast<JpegErrors*>(info->err)->Exit, 1);
  }
  // The standard handler ends the process on an error and prints messages; both are replaced,
  // after `jpeg_std_error` has filled in the rest.
  jpeg_error_mgr* Start() {
    jpeg_error_mgr* errors = jpeg_std_error(&Manager);
    Manager.error_exit = Leave;
    Manager.output_message = [](j_common_ptr) {};
    return errors;
  }
};

// The caller owns `picture`, since a jump back to `setjmp` would pass over the destructors of
// things made here. After false it may be partly filled.
bool DecodeJpegInto(std::span<const std::byte> bytes, std::uint64_t mostPixels, Picture& picture) {
  jpeg_decompress_struct info;
  JpegErrors errors;
  info.err = errors.Start();
  jpeg_create_decompress(&info);
  if (setjmp(errors.Exit)) {
    jpeg_destroy_decompress(&info);
    return false;
  }
  jpeg_mem_src(&info, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
  jpeg_read_header(&info, TRUE);
  const bool sound = SizeIsSound(info.image_width, info.image_height, mostPixels);
  if (sound) {
    // Belongs between these calls: reading the header sets a default, and starting fixes the
    // choice.
    info.out_color_space = JCS_EXT_RGBA;
    jpeg_start_decompress(&info);
    picture.width = static_cast<int>(info.output_width);
    picture.height = static_cast<int>(info.output_height);
    const std::size_t row = static_cast<std::size_t>(picture.width) * 4;
    picture.Rgba.resize(row * static_cast<std::size_t>(picture.height));
    while (info.output_scanline < info.output_height) {
      JSAMPROW to = picture.Rgba.data() + row * info.output_scanline;
      jpeg_read_scanlines(&info, &to, 1);
    }
    jpeg_finish_decompress(&info);
  }
  jpeg_destroy_decompress(&info);
  return sound;
}

// Rows as files want them: from the top, three or four bytes a pixel.
std::vector<std::uint8_t> RowsForFile(const Picture& picture, bool withAlpha) {
  const std::size_t channels = withAlpha ? 4 : 3;
  std::vector<std::uint8_t> rows(static_cast<std::size_t>(picture.width) * picture.height *
                                 channels);
  std::uint8_t* to = rows.data();
  for (int y = 0; y < picture.height; ++y) {
    // In a picture stored from the bottom, y = 0 finds the row stored last, so the rows come out
    // turned over. Copying three of the four bytes drops alpha.
    const std::uint8_t* from = picture.At(0, y);
    for (int x = 0; x < picture.width; ++x, from += 4, to += channels)
      std::memcpy(to, from, channels);
  }
  return rows;
}

bool EncodeJpegRows(const std::uint8_t* rows, int width, int height, int quality,
                    unsigned char*& bytes, unsigned long& size) {
  jpeg_compress_struct info;
  JpegErrors errors;
  info.err = errors.Start();
  jpeg_create_compress(&info);
  if (setjmp(errors.Exit)) {
    jpeg_destroy_compress(&info);
    return false;
  }
  jpeg_mem_dest(&info, &bytes, &size);
  info.image_width = static_cast<JDIMENSION>(width);
  info.image_height = static_cast<JDIMENSION>(height);
  info.input_components = 3;
  info.in_color_space = JCS_RGB;
  // Needs the colour space from above, and has to come before the quality, which it would set back
  // to a default.
  jpeg_set_defaults(&info);
  jpeg_set_quality(&info, quality, TRUE);
  jpeg_start_compress(&info, TRUE);
  while (info.next_scanline < info.image_height) {
    auto* from =
        const_cast<JSAMPROW>(rows + static_cast<std::size_t>(info.next_scanline) * width * 3);
    jpeg_write_scanlines(&info, &from, 1);
  }
  jpeg_finish_compress(&info);
  jpeg_destroy_compress(&info);
  return true;
}

void CheckBeforeWriting(const Picture& picture) {
  if (!SizeIsSound(static_cast<std::uint64_t>(picture.width),
                   static_cast<std::uint64_t>(picture.height)))
    throw std::invalid_argument("A picture of " + std::to_string(picture.width) + " x " +
                                std::to_string(picture.height) + " can't be written");
}

}  // namespace

std::optional<Picture> DecodePicture(std::span<const std::byte> bytes, std::uint64_t mostPixels) {
  if (bytes.size() < 8) return {};
  const Counted counted(picturesDecoding);
  if (png_sig_cmp(reinterpret_cast<png_const_bytep>(bytes.data()), 0, 8) == 0)
    return DecodePng(bytes, mostPixels);
  if (bytes[0] != std::byte{0xFF} || bytes[1] != std::byte{0xD8}) return {};
  Picture picture;
  picture.Rows = PictureRows::TopFirst;
  if (!DecodeJpegInto(bytes, mostPixels, picture)) return {};
  return picture;
}

std::vector<std::byte> EncodePng(const Picture& picture, bool withAlpha) {
  CheckBeforeWriting(picture);
  const auto rows = RowsForFile(picture, withAlpha);
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = static_cast<png_uint_32>(picture.width);
  image.height = static_cast<png_uint_32>(picture.height);
  image.format = withAlpha ? PNG_FORMAT_RGBA : PNG_FORMAT_RGB;
  image.flags = PNG_IMAGE_FLAG_FAST;
  // Room for the worst case, so that one call is enough; that call then puts the length really
  // written into `size`.
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
  std::vector<std::byte> bytes(size);
  if (!png_image_write_to_memory(&image, bytes.data(), &size, 0, rows.data(), 0, nullptr))
    throw std::runtime_error(std::string("PNG: ") + image.message);
  bytes.resize(size);
  return bytes;
}

std::vector<std::byte> EncodeJpeg(const Picture& picture, int quality) {
  CheckBeforeWriting(picture);
  const auto rows = RowsForFile(picture, false);
  unsigned char* encoded = nullptr;
  unsigned long size = 0;
  const bool done =
      EncodeJpegRows(rows.data(), picture.width, picture.height, quality, encoded, size);
  // The library allocates these bytes with malloc, so they go back through `free`, even if the
  // copy into the vector throws.
  const std::unique_ptr<unsigned char, void (*)(void*)> freed(encoded, std::free);
  if (!done) throw std::runtime_error("JPEG: the picture can't be encoded");
  const auto* first = reinterpret_cast<const std::byte*>(encoded);
  return {first, first + size};
}

void WritePng(const std::filesystem::path& path, const Picture& picture, bool withAlpha) {
  // Encoding is finished before `ReplaceFile` is called: if it throws, the old file stays as it
  // was.
  ReplaceFile(path, EncodePng(picture, withAlpha));
}

}  // namespace engine
