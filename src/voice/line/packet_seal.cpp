/*
 * Wraps one libsrtp session that either seals RTP packets or opens them, in place in the caller's
 * buffer. The direction given at construction decides which call `Apply` makes. The policy names
 * no single sender, so the library starts a stream for each new number it meets, until `Forget`
 * drops it.
 */
#include "voice/line/packet_seal.h"

#include <arpa/inet.h>
#include <srtp2/srtp.h>
#include <stdexcept>

namespace voice {
namespace {

constexpr unsigned long ReplayWindow = 1024;  // packets that may come out of order

void StartLibrary() {
  static const srtp_err_status_t started = srtp_init();
  if (started != srtp_err_status_ok) throw std::runtime_error("packets can't be sealed");
}

}  // namespace

PacketSeal::PacketSeal(engine::ByteView key, Way way)
    : way_(way), session_(nullptr, [](srtp_ctx_t_* session) { srtp_dealloc(session); }) {
  StartLibrary();
  // The library gets a bare pointer without a length; its default policy reads 16 bytes of key and
  // 14 of salt from there.
  if (key.size() != KeySize) throw std::runtime_error("a key of another size");
  engine::Bytes own(key.begin(), key.end());
  srtp_policy_t policy{};
  srtp_crypto_policy_set_rtp_default(&policy.rtp);
  srtp_crypto_policy_set_rtcp_default(&policy.rtcp);
  policy.ssrc.type = way == Way::Seals ? ssrc_any_outbound : ssrc_any_inbound;
  policy.key = reinterpret_cast<unsigned char*>(own.data());
  policy.window_size = ReplayWindow;
  srtp_t made = nullptr;
  if (srtp_create(&made, &policy) != srtp_err_status_ok)
    throw std::runtime_error("packets can't be sealed");
  session_.reset(made);
}

bool PacketSeal::Apply(engine::Bytes& packet) {
  int size = static_cast<int>(packet.size());
  if (way_ == Way::Seals) {
    // Sealing appends a tag, so there must be room first. 172 bytes with a tag of 10 leave `size`
    // at 182, to which the buffer shrinks below.
    packet.resize(packet.size() + SRTP_MAX_TRAILER_LEN);
    if (srtp_protect(session_.get(), packet.data(), &size) != srtp_err_status_ok) return false;
  } else if (srtp_unprotect(session_.get(), packet.data(), &size) != srtp_err_status_ok) {
    return false;
  }
  packet.resize(static_cast<std::size_t>(size));
  return true;
}

void PacketSeal::Forget(std::uint32_t number) {
  srtp_remove_stream(session_.get(), htonl(number));
}

}  // namespace voice
