#include "login/error_line.h"

#include "engine/platform/text_format.h"
#include "net/session/game_session.h"

namespace login {

void ErrorLine::OnSession(net::GameSession& session) {
  errors_ = session.On<net::SessionError>([this](const net::SessionError& error) {
    // "@key|English" until the game's texts are at hand.
    std::string text = error.Text;
    if (text.starts_with('@')) text.erase(0, text.find('|') + 1);
    ErrorText = engine::FillText(text, error.Values);
  });
}

}  // namespace login
