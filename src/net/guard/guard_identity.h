#pragma once

#include <array>
#include <cstddef>
#include <string>
#include <string_view>

#include "engine/core/event.h"
#include "engine/platform/bytes.h"

namespace net {

class GameSession;

// What the guard expects of a client that it trusts. A server with a guard of its own wants a build
// with its values here.
struct GuardProof {
  static constexpr std::string_view DevicePrefix = "tvm", DeviceSuffix = "-device";
  static std::array<std::byte, 32> Answer(engine::ByteView challenge, std::string_view deviceId);
};

// Shows this device to the guard: by an id that names nothing else, and by answering its
// challenges. Owned by the app; main thread only.
class GuardIdentity {
 public:
  explicit GuardIdentity(std::string device) : device_(std::move(device)) {}

  const std::string& GetOmbrelisDeviceId();  // made once a run: 32 upper-case hex digits
  void OnSession(GameSession& session);

 private:
  std::string device_;  // as the system names it
  std::string id_;
  engine::Subscription hidden_, challenges_;
};

}  // namespace net
