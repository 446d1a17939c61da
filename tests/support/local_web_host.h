#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/platform/tcp.h"
#include "engine/platform/worker.h"

namespace support {

// A host of this machine that answers each request with the raw text that a function gives for the
// request's head and body, then closes the connection. With a name it speaks TLS, under a
// certificate of its own for that name.
class LocalWebHost {
 public:
  using Answer = std::function<std::string(const std::string& request)>;
  explicit LocalWebHost(Answer answer, const std::string& certifiedName = {});
  ~LocalWebHost();

  std::string Address(const std::string& path = "/") const;  // on "localhost"
  const std::string& CertificateFile() const { return certificateFile_; }

 private:
  struct Tls;
  void Serve(engine::TcpConnection& peer);

  Answer answer_;
  std::string certificateFile_;
  std::unique_ptr<Tls> tls_;
  engine::TcpListener listener_;
  engine::Worker worker_;
};

}  // namespace support
