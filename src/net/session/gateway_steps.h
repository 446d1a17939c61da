#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/event.h"

namespace net {

class GameSession;
struct ImageCodeReceived;
struct LoginAnswer;
struct ShardListReceived;
struct VersionAnswer;

// Leads the session from the gateway's first word to the agent's address. Part of the session.
class GatewaySteps {
 public:
  explicit GatewaySteps(GameSession& session);
  void Login(const std::string& user, const std::string& password, std::uint16_t shardId);
  void SendImageCode(const std::string& text);

  // What the agent wants to hear again.
  struct Ticket {
    std::uint32_t Token = 0;
    std::string User, Password;
  };
  Ticket TakeTicket();

 private:
  void HearVersion(const VersionAnswer& answer);
  void HearShards(const ShardListReceived& list);
  void HearLogin(const LoginAnswer& answer);
  void HearImageCode(const ImageCodeReceived& code);

  GameSession& session_;
  Ticket ticket_;
  std::uint16_t shardId_ = 0;
  std::vector<engine::Subscription> heard_;
};

}  // namespace net
