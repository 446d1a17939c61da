/*
 * Cuts a body into a header payload and data payloads, and joins such payloads again. The header
 * announces the number of data frames and the real opcode; a mark in the first byte tells the two
 * kinds apart. The joiner holds one unfinished packet between calls, so frames must arrive in
 * order and without a second header among them.
 */
#include "net/packet/split_packet.h"

#include <stdexcept>
#include <utility>

namespace net {
namespace {

// The header is the mark, a 16-bit count and a 16-bit opcode: 1 + 2 + 2 bytes.
constexpr std::size_t PieceSize = 4'089, HeaderSize = 5;
constexpr std::size_t MostBody = 16 << 20;
constexpr std::byte DataMark{0}, HeaderMark{1};

[[noreturn]] void FailMalformed() {
  throw std::runtime_error("[SecurityAPI::Recv] A malformed 0x600D packet was received.");
}

}  // namespace

void SplitBody(const Packet& packet, const std::function<void(engine::ByteView)>& send) {
  engine::ByteView body = packet.GetBytes();
  // Also keeps the count within 16 bits: 16 MB make 4,104 pieces.
  if (body.size() > MostBody) throw std::length_error("Over 16 MB in one packet.");
  // Rounds up, so 4,090 bytes make 2 pieces. An empty body still gets one data frame, because the
  // joiner refuses a count of 0.
  auto pieces = static_cast<std::uint16_t>(
      std::max<std::size_t>(1, (body.size() + PieceSize - 1) / PieceSize));
  std::byte header[HeaderSize] = {HeaderMark};
  engine::StoreLittle(&header[1], pieces);
  engine::StoreLittle(&header[3], packet.Opcode());
  send(header);
  engine::Bytes frame;
  for (int i = 0; i < pieces; ++i) {
    auto piece = body.first(std::min(PieceSize, body.size()));
    body = body.subspan(piece.size());
    frame.assign(1, DataMark);
    frame.insert(frame.end(), piece.begin(), piece.end());
    send(frame);
  }
}

std::optional<Packet> SplitPacketJoiner::Add(engine::ByteView payload) {
  if (payload.empty()) FailMalformed();
  if (payload[0] == HeaderMark) {
    if (packet_ || payload.size() < HeaderSize) FailMalformed();
    framesLeft_ = engine::LoadLittle<std::uint16_t>(&payload[1]);
    if (framesLeft_ == 0) FailMalformed();
    packet_.emplace(engine::LoadLittle<std::uint16_t>(&payload[3]), false, true);
    return {};
  }
  if (payload[0] != DataMark || !packet_) FailMalformed();
  auto piece = payload.subspan(1);
  // Checked before the piece is added, so the joined body never grows past the limit.
  if (packet_->GetBytes().size() + piece.size() > MostBody) FailMalformed();
  packet_->WriteUInt8Array(piece);
  if (--framesLeft_ > 0) return {};
  packet_->Lock();
  // The exchange empties packet_; a mere move would leave the optional filled, and the next header
  // would be refused.
  return std::exchange(packet_, std::nullopt);
}

}  // namespace net
