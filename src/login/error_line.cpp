#include "login/error_line.h"

#include "engine/platform/text_format.h"
#include "gamedata/store/game_data_context.h"
#include "net/session/game_session.h"

namespace login {

void ErrorLine::OnSession(net::GameSession& session) {
  errors_ = session.On<net::SessionError>([this](const net::SessionError& error) {
    ErrorText = engine::FillText(data_.LookUpError(error.Text), error.Values);
  });
}

}  // namespace login
