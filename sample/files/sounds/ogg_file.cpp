/*
 * Encodes two channels of samples to Ogg Vorbis in memory. The constructor sets up the encoder and
 * writes the headers, Write feeds it pieces, and Finish ends the stream and hands over the bytes.
 * Encode pulls finished blocks through to packets, packets to pages and pages to the byte buffer,
 * in that order.
 */
#include "sample/files/sounds/ogg_file.h"

#include <algorithm>
#include <stdexcept>
#include <vorbis/vorbisenc.h>

namespace sample {
namespace {

constexpr float Quality = 0.3f;
constexpr std::size_t PieceSize = 4096;

class OggWriter {
 public:
  explicit OggWriter(int rate) {
    vorbis_info_init(&info_);
    if (vorbis_encode_init_vbr(&info_, 2, rate, Quality) != 0) {
      // A constructor that throws gets no destructor call, so what is set up by now is released
      // here.
      vorbis_info_clear(&info_);
      throw std::invalid_argument("No such sound can be stored as Ogg Vorbis");
    }
    vorbis_comment_init(&comment_);
    vorbis_analysis_init(&analysis_, &info_);
    vorbis_block_init(&analysis_, &block_);
    // A fixed number, as a random one would make the bytes differ from run to run.
    ogg_stream_init(&stream_, 1);  // usually a random number

    ogg_packet heads[3];
    vorbis_analysis_headerout(&analysis_, &comment_, &heads[0], &heads[1], &heads[2]);
    for (ogg_packet& head : heads) ogg_stream_packetin(&stream_, &head);
    // Flushing, instead of waiting for a full page, lets the sound begin on a page of its own
    // after the headers, as Vorbis in Ogg requires.
    ogg_page page;
    while (ogg_stream_flush(&stream_, &page)) Append(page);
  }
  // The library's structures point at one another, so a copied writer would point into the first
  // one.
  OggWriter(const OggWriter&) = delete;
  OggWriter& operator=(const OggWriter&) = delete;
  ~OggWriter() {
    ogg_stream_clear(&stream_);
    vorbis_block_clear(&block_);
    vorbis_dsp_clear(&analysis_);
    vorbis_comment_clear(&comment_);
    vorbis_info_clear(&info_);
  }

  // Count must not be zero: to the encoder that means the end of the sound.
  void Write(const float* left, const float* right, std::size_t count) {
    float** const into = vorbis_analysis_buffer(&analysis_, static_cast<int>(count));
    std::copy_n(left, count, into[0]);
    std::copy_n(right, count, into[1]);
    Encode(count);
  }
  engine::Bytes Finish() {
    // Zero samples mark the end, which brings out the blocks still held back and the last page,
    // even if it isn't full.
    Encode(0);
    return std::move(bytes_);
  }

 private:
  void Encode(std::size_t count) {
    vorbis_analysis_wrote(&analysis_, static_cast<int>(count));
    while (vorbis_analysis_blockout(&analysis_, &block_) == 1) {
      vorbis_analysis(&block_, nullptr);
      vorbis_bitrate_addblock(&block_);
      ogg_packet packet;
      while (vorbis_bitrate_flushpacket(&analysis_, &packet)) {
        ogg_stream_packetin(&stream_, &packet);
        ogg_page page;
        while (ogg_stream_pageout(&stream_, &page)) Append(page);
      }
    }
  }
  void Append(const ogg_page& page) {
    const auto add = [this](const unsigned char* from, long count) {
      const auto* bytes = reinterpret_cast<const std::byte*>(from);
      bytes_.insert(bytes_.end(), bytes, bytes + count);
    };
    add(page.header, page.header_len);
    add(page.body, page.body_len);
  }

  vorbis_info info_;
  vorbis_comment comment_;
  vorbis_dsp_state analysis_;
  vorbis_block block_;
  ogg_stream_state stream_;
  engine::Bytes bytes_;
};

}  // namespace

engine::Bytes OggFile(const StereoSound& sound) {
  OggWriter writer(sound.Rate);
  // The shorter side sets the length, so neither is read past its end.
  const std::size_t size = std::min(sound.Left.size(), sound.Right.size());
  // 10,000 samples go in as 4096, 4096 and 1808.
  for (std::size_t at = 0; at < size; at += PieceSize)
    writer.Write(&sound.Left[at], &sound.Right[at], std::min(PieceSize, size - at));
  return writer.Finish();
}

}  // namespace sample
