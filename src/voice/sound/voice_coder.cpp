/*
 * Wraps Opus for one channel at `VoiceRate`: the encoder turns a frame into a packet, the decoder
 * turns packets, or their absence, back into frames. Failures to create or encode throw, while a
 * packet that can't be decoded becomes silence.
 */
#include "voice/sound/voice_coder.h"

#include <algorithm>
#include <opus/opus.h>
#include <stdexcept>

namespace voice {
namespace {

constexpr int LeastBitRate = 8000, GreatestBitRate = 128'000;
constexpr int ExpectedLoss = 10;    // percent: how much of a packet goes to the one before it
constexpr int Effort = 5;           // of 10
constexpr std::size_t Nothing = 2;  // bytes of a packet that needn't be sent

}  // namespace

VoiceEncoder::VoiceEncoder(const CodingOptions& options) : encoder_(nullptr, opus_encoder_destroy) {
  int error = OPUS_OK;
  encoder_.reset(opus_encoder_create(VoiceRate, 1, OPUS_APPLICATION_VOIP, &error));
  if (error != OPUS_OK) throw std::runtime_error(opus_strerror(error));
  OpusEncoder* made = encoder_.get();
  // Out of range is corrected, not refused: 0 becomes 8000.
  opus_encoder_ctl(made,
                   OPUS_SET_BITRATE(std::clamp(options.BitRate, LeastBitRate, GreatestBitRate)));
  opus_encoder_ctl(made, OPUS_SET_SIGNAL(OPUS_SIGNAL_VOICE));
  opus_encoder_ctl(made, OPUS_SET_COMPLEXITY(Effort));
  opus_encoder_ctl(made, OPUS_SET_DTX(options.Pauses ? 1 : 0));
  opus_encoder_ctl(made, OPUS_SET_INBAND_FEC(options.Mends ? 1 : 0));
  // Opus adds the mending data only when it expects loss, so the option above needs this one.
  opus_encoder_ctl(made, OPUS_SET_PACKET_LOSS_PERC(options.Mends ? ExpectedLoss : 0));
}

engine::Bytes VoiceEncoder::Encode(std::span<const float> frame) {
  // The size is also the limit that Opus keeps to when it encodes.
  engine::Bytes packet(LongestPacket / 2);
  const int size = opus_encode_float(encoder_.get(), frame.data(), static_cast<int>(frame.size()),
                                     reinterpret_cast<unsigned char*>(packet.data()),
                                     static_cast<int>(packet.size()));
  if (size < 0) throw std::runtime_error(opus_strerror(size));
  packet.resize(static_cast<std::size_t>(size));
  // With DTX, Opus returns 2 bytes or fewer for a frame that needs no sending; callers see that as
  // an empty packet.
  if (packet.size() <= Nothing) packet.clear();
  return packet;
}

VoiceDecoder::VoiceDecoder() : decoder_(nullptr, opus_decoder_destroy) {
  int error = OPUS_OK;
  decoder_.reset(opus_decoder_create(VoiceRate, 1, &error));
  if (error != OPUS_OK) throw std::runtime_error(opus_strerror(error));
}

void VoiceDecoder::Decode(engine::ByteView packet, std::span<float> frame) {
  Run(packet, frame, false);
}

void VoiceDecoder::Mend(engine::ByteView next, std::span<float> frame) {
  // With the next packet, Opus restores the lost frame from the copy inside it; without one it
  // gets a null pointer and conceals the gap from what came before.
  Run(next, frame, !next.empty());
}

// A packet may be anything: what can't be read is silence.
void VoiceDecoder::Run(engine::ByteView packet, std::span<float> frame, bool mends) {
  const int got = opus_decode_float(
      decoder_.get(),
      packet.empty() ? nullptr : reinterpret_cast<const unsigned char*>(packet.data()),
      static_cast<int>(packet.size()), frame.data(), static_cast<int>(frame.size()), mends ? 1 : 0);
  // An error is negative and clamps to 0, which silences the whole frame; a short result has only
  // its rest filled.
  std::fill(frame.begin() + std::clamp(got, 0, static_cast<int>(frame.size())), frame.end(), 0.0f);
}

}  // namespace voice
