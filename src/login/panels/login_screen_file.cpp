#include <algorithm>

#include "engine/platform/texts.h"
#include "login/panels/login_panel.h"

namespace login {

LoginScreenFile LoginScreenFile::Read(std::string_view text) {
  LoginScreenFile file;
  for (std::string_view line : engine::SplitLines(text)) {
    line = engine::Trim(line);
    const std::size_t equals = line.find('=');
    if (line.starts_with('#') || equals == std::string_view::npos) continue;
    const std::string_view key = engine::Trim(line.substr(0, equals));
    std::string value(engine::Trim(line.substr(equals + 1)));
    std::replace(value.begin(), value.end(), '\\', '/');
    if (key == "type") file.Type = std::move(value);
    if (key == "race") file.Race = std::move(value);
    if (key == "flag") file.Flag = std::move(value);
  }
  return file;
}

}  // namespace login
