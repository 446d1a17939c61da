/*
 * Turns a session error into the line that the player reads. Most errors while connecting to the
 * gateway become a general text found by key; the rest are looked up by their own text and filled
 * with their values.
 */
#include "login/error_line.h"

#include "engine/platform/text_format.h"
#include "engine/platform/texts.h"
#include "gamedata/store/game_data_context.h"
#include "net/session/game_session.h"

namespace login {

void ErrorLine::OnSession(net::GameSession& session) {
  errors_ = session.On<net::SessionError>([this, &session](const net::SessionError& error) {
    const auto key = NetErrorText(session.State(), HasNetwork(), error.Text);
    if (!key.empty()) return Show(key);
    ErrorText = engine::FillText(data_.LookUpError(error.Text), error.Values);
  });
}

void ErrorLine::Show(std::string_view key) {
  ErrorText = data_.LookUpText(key);
}

std::string_view ErrorLine::NetErrorText(net::SessionState state, bool hasNetwork,
                                         std::string_view message) {
  if (state != net::SessionState::ConnectingGateway) return {};
  // Comes first, so without a network even a message with '@' gets this text.
  if (!hasNetwork) return "TVM_NET_NO_INTERNET";
  if (message.starts_with('@')) return {};  // it says so itself
  return engine::ContainsIgnoringCase(message, "refused") ? "TVM_NET_SERVER_CLOSED"
                                                          : "TVM_NET_NOT_ANSWERING";
}

}  // namespace login
