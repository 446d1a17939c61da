#pragma once

#include <memory>
#include <string>

#include "engine/platform/bytes.h"

struct ssl_ctx_st;
struct ssl_st;

namespace sample {

// The room server's side of one client's stream, sealed or not. Never waits. One thread.
class GuestStream {
 public:
  GuestStream(int socket, ssl_ctx_st* sealing);  // none: plain
  GuestStream(const GuestStream&) = delete;
  GuestStream& operator=(const GuestStream&) = delete;
  ~GuestStream();

  int Socket() const { return socket_; }
  bool Ended() const { return ended_; }
  engine::Bytes Receive();  // what has come
  void Send(std::string_view text);

 private:
  void Judge(int result);

  int socket_;
  bool ended_ = false;
  std::unique_ptr<ssl_st, void (*)(ssl_st*)> sealed_;
  std::string waiting_;  // to be sent
};

}  // namespace sample
