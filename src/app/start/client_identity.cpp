#include "app/start/client_identity.h"

#include <optional>
#include <utility>

#include "engine/platform/numbers.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/version_file.h"
#include "net/session/game_session.h"
#include "options/option_values.h"

namespace app {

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
