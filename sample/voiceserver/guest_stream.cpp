/*
 * Reads and writes one client's socket without waiting, through TLS or plainly. Text to send
 * gathers in waiting_ and goes out as far as the socket takes it; Receive also tries the rest, so
 * it must be called regularly. Judge sorts the result of each call into "later" or "ended", and an
 * ended stream is neither read nor written again.
 */
#include "voiceserver/guest_stream.h"

#include <array>
#include <cerrno>
#include <openssl/err.h>
#include <openssl/ssl.h>
#include <sys/socket.h>
#include <unistd.h>

namespace sample {
namespace {

constexpr std::size_t MostWaiting = 1 << 20;  // a client that reads no more is let go

}  // namespace

GuestStream::GuestStream(int socket, ssl_ctx_st* sealing)
    : socket_(socket), sealed_(sealing ? SSL_new(sealing) : nullptr, SSL_free) {
  if (!sealed_) return;
  SSL_set_fd(sealed_.get(), socket_);
  SSL_set_accept_state(sealed_.get());
  // Between two tries waiting_ may grow, shrink or move. Without these modes OpenSSL would refuse
  // to repeat a write from another address, and would not report a part as sent.
  SSL_set_mode(sealed_.get(), SSL_MODE_ENABLE_PARTIAL_WRITE | SSL_MODE_ACCEPT_MOVING_WRITE_BUFFER);
}

GuestStream::~GuestStream() {
  if (sealed_ && !ended_) SSL_shutdown(sealed_.get());
  close(socket_);
}

// Must directly follow the call it judges, before errno changes. The error queue belongs to the
// thread, so it is emptied lest one client's error be taken for another's.
void GuestStream::Judge(int result) {
  if (result > 0) return;
  if (sealed_) {
    const int error = SSL_get_error(sealed_.get(), result);
    ended_ = ended_ || (error != SSL_ERROR_WANT_READ && error != SSL_ERROR_WANT_WRITE);
    ERR_clear_error();
  } else {
    ended_ = ended_ || result == 0 || (errno != EAGAIN && errno != EWOULDBLOCK);
  }
}

engine::Bytes GuestStream::Receive() {
  engine::Bytes all;
  std::array<std::byte, 4096> part;
  while (!ended_) {
    const int size = static_cast<int>(part.size());
    const int got = sealed_ ? SSL_read(sealed_.get(), part.data(), size)
                            : static_cast<int>(recv(socket_, part.data(), part.size(), 0));
    Judge(got);
    if (got <= 0) break;
    all.insert(all.end(), part.begin(), part.begin() + got);
  }
  Send({});
  return all;
}

void GuestStream::Send(std::string_view text) {
  waiting_ += text;
  while (!ended_ && !waiting_.empty()) {
    const int size = static_cast<int>(waiting_.size());
    const int sent =
        sealed_ ? SSL_write(sealed_.get(), waiting_.data(), size)
                : static_cast<int>(send(socket_, waiting_.data(), waiting_.size(), MSG_NOSIGNAL));
    Judge(sent);
    if (sent <= 0) break;
    waiting_.erase(0, static_cast<std::size_t>(sent));
  }
  // Over 1,048,576 waiting bytes end the stream.
  ended_ = ended_ || waiting_.size() > MostWaiting;
}

}  // namespace sample
