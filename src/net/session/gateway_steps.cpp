/*
 * Leads a login through the gateway. The server's identity brings the version check, its
 * acceptance the request for the shards, and their list the state in which Login may be called.
 * The server then refuses, asks for an image code, which leads back to waiting for the login's
 * answer, or names an agent to connect to. User, password and token stay together in ticket_ until
 * TakeTicket hands them on or a refusal clears them.
 */
#include "net/session/gateway_steps.h"

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <utility>

#include "net/records/login.h"
#include "net/session/captcha_image.h"
#include "net/session/game_session.h"
#include "net/session/refusal_texts.h"

namespace net {

GatewaySteps::GatewaySteps(GameSession& session) : session_(session) {
  // Message is deduced from the parameter of the step, so a method is subscribed to whatever
  // message it takes. The listeners capture this, and heard_ keeps their subscriptions.
  auto hear = [this]<class Message>(void (GatewaySteps::*step)(const Message&)) {
    heard_.push_back(
        session_.On<Message>([this, step](const Message& message) { (this->*step)(message); }));
  };
  hear(&GatewaySteps::HearVersion);
  hear(&GatewaySteps::HearShards);
  hear(&GatewaySteps::HearLogin);
  hear(&GatewaySteps::HearImageCode);
  heard_.push_back(session_.On<GatewayIdentity>([this](const GatewayIdentity& server) {
    if (server.Name != "GatewayServer") return;
    const auto& settings = session_.Settings;
    // Send judges a request by the state the session is in at that moment, so SetState comes after
    // it. The other steps here keep the same order.
    session_.Send(VersionCheck{settings.ContentId, settings.ModuleName, settings.ClientVersion});
    session_.SetState(SessionState::VersionCheckSent);
  }));
  heard_.push_back(session_.On<ImageCodeAnswer>([this](const ImageCodeAnswer& answer) {
    session_.Log(answer.Result == 1 ? "Captcha accepted" : "Captcha refused");
    if (answer.Result != 1)
      session_.ShowError({"@TVM_NET_WRONG_CODE|The code was wrong. Please try the new one.", {}});
  }));
  // Another login may follow.
  heard_.push_back(session_.On<OfflineStallAtLogin>([this](const OfflineStallAtLogin&) {
    ticket_ = {};
    session_.SetState(SessionState::ReadyToLogin);
  }));
}

void GatewaySteps::HearVersion(const VersionAnswer& answer) {
  auto version = session_.Settings.ClientVersion;
  if (answer.Result == 1) {
    session_.Send(ShardList{});
    session_.SetState(SessionState::ShardListAsked);
    return;
  }
  if (answer.Error == VersionAnswer::UpdateNeeded) {
    const auto& patch = answer.Patch;
    session_.Log(fmt::format("Client version {} needs an update to {}: {} files from {}:{}",
                             version, patch.NewVersion, patch.Files.size(), patch.Host,
                             patch.Port));
    // Closed before the patch is raised, so its listeners find the session already ended.
    session_.Close();
    session_.Raise(patch);
    return;
  }
  auto text = fmt::format("Version check of client {} refused, code {}", version, answer.Error);
  session_.Close();
  session_.ShowError({text, {}});
}

void GatewaySteps::HearShards(const ShardListReceived& list) {
  std::vector<std::string> names;
  for (const auto& shard : list.Shards) names.push_back(shard.ToString());
  // An id of 0 means that no shard was chosen: with shards 64 and 65 listed, 64 is shown. An empty
  // list leaves 0. The result is only logged; shardId_ changes in Login.
  auto chosen = shardId_ != 0 || list.Shards.empty() ? shardId_ : list.Shards.front().Id;
  session_.Log(fmt::format("Shards: {} (using {})", fmt::join(names, ", "), chosen));
  session_.SetState(SessionState::ReadyToLogin);
}

void GatewaySteps::Login(const std::string& user, const std::string& password,
                         std::uint16_t shardId) {
  if (session_.State() != SessionState::ReadyToLogin) {
    session_.Log(fmt::format("Not ready to login (state {})", NameOf(session_.State())));
    return;
  }
  session_.Log(fmt::format("Logging in as {} on shard {}", user, shardId));
  // The token is 0 until HearLogin fills it in from the server's answer.
  ticket_ = {0, user, password};
  shardId_ = shardId;
  session_.Send(net::Login{session_.Settings.ContentId, user, password, shardId});
  session_.SetState(SessionState::LoggingIn);
}

void GatewaySteps::HearImageCode(const ImageCodeReceived& code) {
  try {
    auto image = UnpackCaptcha(code);
    session_.Log(fmt::format("Captcha {}x{}, {} bytes inflated", image.Width, image.Height,
                             image.UnpackedSize));
    session_.Raise(image);
    session_.SetState(SessionState::ImageCodeAsked);
  } catch (const std::exception& error) {
    // A picture that can't be unpacked ends this attempt but not the connection: the player sees
    // an error and can log in again.
    session_.Log(std::string("!! Captcha: ") + error.what());
    session_.ShowError({"Could not read the image code from the server", {}});
    session_.SetState(SessionState::ReadyToLogin);  // another login brings another picture
  }
}

void GatewaySteps::SendImageCode(const std::string& text) {
  if (session_.State() != SessionState::ImageCodeAsked) {
    session_.Log(fmt::format("No captcha pending (state {})", NameOf(session_.State())));
    return;
  }
  session_.Send(net::SendImageCode{text});
  session_.Log("Captcha answer sent");
  // Leaving ImageCodeAsked makes the check above turn away a second answer to the same picture.
  session_.SetState(SessionState::LoggingIn);
}

void GatewaySteps::HearLogin(const LoginAnswer& answer) {
  if (answer.Result != 1) {
    ticket_ = {};
    session_.Log(fmt::format("Login refused, code {}", answer.Code));
    session_.ShowError(LoginRefusal(answer));
    session_.SetState(SessionState::ReadyToLogin);
    return;
  }
  session_.Log(fmt::format("Login OK, agent {}:{}", answer.AgentHost, answer.AgentPort));
  // Stored before connecting, so that the ticket is whole by the time the agent's connection
  // exists.
  ticket_.Token = answer.Token;
  session_.Connect(ServerKind::Agent, answer.AgentHost, answer.AgentPort);
  session_.SetState(SessionState::ConnectingAgent);
}

// Leaves an empty ticket behind, so a second call gets no password. GameSession::DropConnections
// calls it just for that and ignores the result.
GatewaySteps::Ticket GatewaySteps::TakeTicket() {
  return std::exchange(ticket_, {});
}

}  // namespace net
