#pragma once

#include <memory>
#include <span>

#include "engine/platform/bytes.h"
#include "voice/line/voice_packet.h"

struct OpusDecoder;
struct OpusEncoder;

namespace voice {

struct CodingOptions {
  int BitRate = 8000;   // a second
  bool Pauses = false;  // nothing is sent while nobody speaks
  bool Mends = false;   // each packet says the last one again, in short
};

// Both: one channel at `VoiceRate`, a packet's `FrameSamples` at a time. One thread.
class VoiceEncoder {
 public:
  explicit VoiceEncoder(const CodingOptions& options);
  // Empty: there is nothing to send.
  engine::Bytes Encode(std::span<const float> frame);

 private:
  std::unique_ptr<OpusEncoder, void (*)(OpusEncoder*)> encoder_;
};

class VoiceDecoder {
 public:
  VoiceDecoder();
  void Decode(engine::ByteView packet, std::span<float> frame);
  // In place of one that is lost: from what the next one says of it, or without any.
  void Mend(engine::ByteView next, std::span<float> frame);

 private:
  void Run(engine::ByteView packet, std::span<float> frame, bool mends);
  std::unique_ptr<OpusDecoder, void (*)(OpusDecoder*)> decoder_;
};

}  // namespace voice
