#pragma once

#include <atomic>
#include <chrono>
#include <cstdint>
#include <memory>
#include <string>

#include "engine/platform/bytes.h"
#include "engine/platform/message_queue.h"
#include "engine/platform/own_certificate.h"
#include "engine/platform/worker.h"
#include "voiceserver/room_token.h"

namespace sample {

struct RoomSettings {
  std::uint16_t Port = 0;  // 0: a free one
  bool Sealed = true;      // else by TCP alone; packets always are
  // What the net does to voices: so many percent are lost on their way here; those that go on are
  // late by up to so many milliseconds, each by another time, and so many percent go twice.
  double Lose = 0, Repeat = 0;
  int Delay = 0;
  std::uint64_t Seed = 1;
};

// Where people talk: it lets in who has a token of its own, and hands each voice to all others of
// the room. It mixes nothing. For clients of this machine, on a thread of its own.
class RoomServer {
 public:
  explicit RoomServer(RoomSettings settings = {});
  RoomServer(const RoomServer&) = delete;
  RoomServer& operator=(const RoomServer&) = delete;
  ~RoomServer();

  std::uint16_t Port() const { return port_; }
  std::string Address() const;      // as clients want it
  std::string Certificate() const;  // that they must trust, as text
  std::string Token(const std::string& name, const std::string& room = "dev",
                    std::chrono::seconds valid = std::chrono::hours(12)) const;
  void Remove(const std::string& identity);
  // As if the network of all clients were gone: nothing comes, and nothing goes.
  void SetDeaf(bool deaf) { deaf_ = deaf; }

  struct Counts {
    std::int64_t Heard = 0, Lost = 0;  // packets of voices
    std::int64_t Refused = 0;          // damaged, strange, or sent twice
    std::int64_t Bytes = 0;            // of voices, as they came
  };
  Counts Counted() const;

 private:
  struct Desk;
  const engine::Bytes key_;  // of tokens
  const RoomSettings settings_;
  const engine::OwnCertificate certificate_;
  std::uint16_t port_ = 0;
  std::atomic<bool> deaf_ = false;
  std::atomic<std::int64_t> heard_ = 0, lost_ = 0, refused_ = 0, bytes_ = 0;
  engine::MessageQueue<std::string> removed_;
  std::unique_ptr<Desk> desk_;
  engine::Worker thread_;  // last: it uses the others
};

}  // namespace sample
