/*
 * Hands encoding and file writing to worker threads and gives back a shared future, through which
 * callers ask for the end or get the failure.
 */
#include "engine/graphics/picture_writer.h"

#include <chrono>
#include <utility>

#include "engine/platform/files.h"

namespace engine {

bool WrittenPicture::Done() const {
  // Waiting for zero seconds only asks and doesn't block; one made without a future counts as not
  // done.
  return done_.valid() && done_.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

void WrittenPicture::Wait() const {
  if (done_.valid()) done_.get();
}

WrittenPicture PictureWriter::Write(std::filesystem::path path, Picture picture, Format format) {
  return WrittenPicture(workers_
                            .Run([path = std::move(path), picture = std::move(picture), format] {
                              ReplaceFile(path,
                                          format == Format::Jpeg
                                              ? EncodeJpeg(picture)
                                              : EncodePng(picture, format == Format::PngWithAlpha));
                            })
                            .share());
}

}  // namespace engine
