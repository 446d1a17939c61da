#pragma once

#include <memory>

#include "engine/platform/bytes.h"

struct srtp_ctx_t_;

namespace voice {

// Seals packets in one direction, or opens them: each once, and only if nobody has changed it. One
// thread.
class PacketSeal {
 public:
  static constexpr std::size_t KeySize = 30;
  enum class Way { Seals, Opens };
  PacketSeal(engine::ByteView key, Way way);

  // False: it is none, is damaged, or has come before.
  bool Apply(engine::Bytes& packet);
  void Forget(std::uint32_t number);  // who has left

 private:
  Way way_;
  std::unique_ptr<srtp_ctx_t_, void (*)(srtp_ctx_t_*)> session_;
};

}  // namespace voice
