#include "net/guard/guard_identity.h"

#include "engine/log/app_log.h"
#include "engine/log/hidden_texts.h"
#include "engine/platform/digests.h"
#include "engine/platform/texts.h"
#include "net/guard/guard_messages.h"
#include "net/session/game_session.h"

namespace net {
namespace {

constexpr std::size_t LoggedDigits = 6;

}  // namespace

std::array<std::byte, 32> GuardProof::Answer(engine::ByteView challenge,
                                             std::string_view deviceId) {
  auto key = engine::Sha256(engine::AsBytes(std::string(DevicePrefix) + std::string(DeviceSuffix)));
  engine::Bytes asked(challenge.begin(), challenge.end());
  auto id = engine::AsBytes(deviceId);
  asked.insert(asked.end(), id.begin(), id.end());
  return engine::HmacSha256(key, asked);
}

const std::string& GuardIdentity::GetOmbrelisDeviceId() {
  if (id_.empty()) {
    auto source = std::string(GuardProof::DevicePrefix) + device_;
    source += GuardProof::DeviceSuffix;
    id_ = engine::ToUpper(engine::ToHex(engine::Md5(engine::AsBytes(source))));
    hidden_ = engine::HideText(id_);
    engine::AppendLogLine("Device id for Ombrelis: " + id_.substr(0, LoggedDigits));
  }
  return id_;
}

void GuardIdentity::OnSession(GameSession& session) {
  session.Settings.GuardDevice = GetOmbrelisDeviceId();
  challenges_ = session.On<GuardChallenge>([this, &session](const GuardChallenge& asked) {
    session.Send(GuardIntegrity{GuardProof::Answer(asked.Challenge, id_)});
  });
}

}  // namespace net
