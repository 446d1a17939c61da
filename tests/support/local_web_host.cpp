/*
 * Serves one connection after another on a worker thread: a request is gathered until its head and
 * announced body are there, then goes to the answer function, whose text is sent back as it is.
 * Under TLS, OpenSSL works only on two memory buffers, one filled with what the socket received,
 * the other emptied into the socket. The destructor ends the listener first, so that the worker's
 * loop runs out and the thread can be joined.
 */
#include "support/local_web_host.h"

#include <cstdlib>
#include <filesystem>
#include <openssl/ssl.h>
#include <stdexcept>
#include <unistd.h>

#include "engine/platform/files.h"
#include "engine/platform/numbers.h"
#include "engine/platform/own_certificate.h"

namespace support {

using engine::AsBytes;

namespace {

// The free function is part of the type, so the pointer needs no deleter value beside it.
template <class Part, void (*Free)(Part*)>
struct Freer {
  void operator()(Part* part) const { Free(part); }
};
template <class Part, void (*Free)(Part*)>
using Owned = std::unique_ptr<Part, Freer<Part, Free>>;

// The size of the whole request, once its head is complete.
std::size_t SizeOf(const std::string& request) {
  const auto head = request.find("\r\n\r\n");
  // No request grows this long, so `Serve` goes on receiving until the head is complete.
  if (head == request.npos) return SIZE_MAX;
  const auto length = request.find("Content-Length: ");
  // A missing header gives npos, which is greater than `head`; a match behind the head belongs to
  // the body. Either way nothing is expected after the head.
  if (length > head) return head + 4;
  const auto text = std::string_view(request).substr(length + 16);
  // With "POST / HTTP/1.1", "Content-Length: 5" and an empty line, `head` is 34 and the whole 34 +
  // 4 + 5 = 43 bytes. A length that can't be parsed counts as 0.
  return head + 4 + engine::ParseInteger<unsigned>(text.substr(0, text.find('\r'))).value_or(0);
}

}  // namespace

struct LocalWebHost::Tls {
  Owned<SSL_CTX, SSL_CTX_free> Context{SSL_CTX_new(TLS_server_method())};
  engine::OwnCertificate Certificate;

  explicit Tls(const std::string& name) : Certificate(name) {
    if (SSL_CTX_use_certificate(Context.get(), Certificate.Certificate()) != 1 ||
        SSL_CTX_use_PrivateKey(Context.get(), Certificate.Key()) != 1)
      throw std::runtime_error("no certificate could be made");
  }
};

LocalWebHost::LocalWebHost(Answer answer, const std::string& certifiedName)
    : answer_(std::move(answer)) {
  if (!certifiedName.empty()) {
    tls_ = std::make_unique<Tls>(certifiedName);
    certificateFile_ = (std::filesystem::temp_directory_path() / "certificate.XXXXXX").string();
    // mkstemp creates the file and writes its final name into the string; only the name is needed
    // further on.
    close(mkstemp(certificateFile_.data()));
    engine::WriteFile(certificateFile_, AsBytes(tls_->Certificate.Pem()));
  }
  worker_ = engine::Worker("web host", [this](const std::stop_token&) {
    while (auto peer = listener_.Accept()) {
      try {
        Serve(*peer);
      } catch (const std::runtime_error&) {
        // The client went away, as some tests mean it to.
      }
    }
  });
}

LocalWebHost::~LocalWebHost() {
  listener_.End();
  worker_.Join();
  if (!certificateFile_.empty()) std::filesystem::remove(certificateFile_);
}

std::string LocalWebHost::Address(const std::string& path) const {
  return (tls_ ? "https://localhost:" : "http://localhost:") + std::to_string(listener_.Port()) +
         path;
}

void LocalWebHost::Serve(engine::TcpConnection& peer) {
  Owned<SSL, SSL_free> secure;
  if (tls_) {
    // Memory between the cipher and the connection keeps the socket's owner the only one.
    secure.reset(SSL_new(tls_->Context.get()));
    // The SSL object takes over both buffers and frees them with itself: it reads from the first
    // and writes to the second.
    SSL_set_bio(secure.get(), BIO_new(BIO_s_mem()), BIO_new(BIO_s_mem()));
    SSL_set_accept_state(secure.get());
  }
  engine::Bytes buffer(1 << 14);
  const auto flush = [&] {
    char* data = nullptr;
    const long size = BIO_get_mem_data(SSL_get_wbio(secure.get()), &data);
    if (size > 0) peer.Send(AsBytes({data, static_cast<std::size_t>(size)}));
    (void)BIO_reset(SSL_get_wbio(secure.get()));
  };

  std::string request;
  while (request.size() < SizeOf(request)) {
    const std::size_t count = peer.Receive(buffer);
    // Nothing more will come, so an incomplete request gets no answer.
    if (count == 0) return;
    if (!secure) {
      request += engine::AsText({buffer.data(), count});
      continue;
    }
    BIO_write(SSL_get_rbio(secure.get()), buffer.data(), static_cast<int>(count));
    int read;
    // One piece from the socket can hold several TLS records or just a part of one, so this reads
    // until nothing comes out. It also drives the handshake, which yields no text but leaves
    // replies for `flush`.
    while ((read = SSL_read(secure.get(), buffer.data(), static_cast<int>(buffer.size()))) > 0)
      request += engine::AsText({buffer.data(), static_cast<std::size_t>(read)});
    flush();
  }
  const std::string answer = answer_(request);
  if (secure) {
    SSL_write(secure.get(), answer.data(), static_cast<int>(answer.size()));
    SSL_shutdown(secure.get());
    flush();
  } else {
    peer.Send(AsBytes(answer));
  }
}

}  // namespace support
