#include "app/start/client_identity.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "engine/platform/digests.h"
#include "engine/platform/numbers.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/version_file.h"
#include "net/session/game_session.h"
#include "options/option_values.h"

namespace app {

std::array<std::byte, 6> MakeDeviceMac(std::string_view deviceId) {
  const auto digest = engine::Sha256(engine::AsBytes("tvmobil" + std::string(deviceId)));
  std::array<std::byte, 6> mac;
  std::copy_n(digest.begin(), mac.size(), mac.begin());
  mac[0] = (mac[0] & std::byte{0xFE}) | std::byte{0x02};  // local, and for one receiver
  return mac;
}

gamedata::TextLanguage ChosenLanguage(std::string_view launched, int option) {
  options::OptionValues values;
  values.Language = engine::ParseInteger<int>(launched).value_or(option);
  values.NormalizeValues();  // knows which there are
  return static_cast<gamedata::TextLanguage>(values.Language);
}

std::uint32_t ClientVersion::ReadClientVersion() const {
  const auto* media = data_.Media();
  return gamedata::ClientVersion(
      Launched, media ? media->TryReadFile(gamedata::VersionFilePath) : std::nullopt, keys_);
}

void ClientVersion::OnSession(net::GameSession& session) {
  session_ = &session;
  session.Settings.ClientVersion = ReadClientVersion();
}

void ClientVersion::Tick() {
  if (std::exchange(generation_, data_.Generation()) != data_.Generation())
    session_->Settings.ClientVersion = ReadClientVersion();
}

}  // namespace app
