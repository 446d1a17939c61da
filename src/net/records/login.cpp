#include "net/records/login.h"

#include <fmt/format.h>

#include "net/session/opcode_rows.h"

namespace net {

std::string ShardEntry::ToString() const {
  return fmt::format("{} [{}] {}/{}{}", Name, Id, Current, Capacity, Online ? "" : " (offline)");
}

void AddLoginRows(OpcodeTable& table) {
  using enum SessionState;
  using enum ServerKind;
  using enum RowMark;
  constexpr StateSet loggingIn{ReadyToLogin, ImageCodeAsked, LoggingIn};

  table.Event<GatewayIdentity>({Identity::Opcode, "GatewayIdentity", {ConnectingGateway}, Gateway});
  table.Request<VersionCheck>({0x6100, "VersionCheck", {ConnectingGateway}, Gateway, Encrypted});
  table.Event<VersionAnswer>({0xA100, "VersionAnswer", {VersionCheckSent}, Gateway});
  table.Request<ShardList>({0x6101, "ShardList", AnyState, Gateway, Encrypted});
  table.Event<ShardListReceived>(
      {0xA101, "ShardListReceived", {ShardListAsked, ReadyToLogin}, Gateway});
  table.Request<Login>({0x6102, "Login", {ReadyToLogin}, Gateway, EncryptedAndPrivate});
  table.Event<LoginAnswer>({0xA102, "LoginAnswer", loggingIn, Gateway, Private});
  table.Event<ImageCodeReceived>({0x2322, "ImageCodeReceived", loggingIn, Gateway});
  table.Request<SendImageCode>({0x6323, "SendImageCode", {ImageCodeAsked}, Gateway, Private});
  table.Event<ImageCodeAnswer>({0xA323, "ImageCodeAnswer", loggingIn, Gateway});
  table.Request<EndOfflineStall>({0x123A, "EndOfflineStall", {ReadyToLogin}, Gateway});
  table.Event<OfflineStallAtLogin>({0x4080, "OfflineStallAtLogin", loggingIn, Gateway});

  table.Event<AgentIdentity>({Identity::Opcode, "AgentIdentity", {ConnectingAgent}});
  table.Request<Authenticate>(
      {0x6103, "Authenticate", {ConnectingAgent}, Agent, EncryptedAndPrivate});
  table.Event<AuthenticateAnswer>({0xA103, "AuthenticateAnswer", {Authenticating}});
  table.Request<GuardDevice>(
      {0x3F11, "GuardDevice", {Authenticating, CharacterListAsked}, Agent, Private});
}

}  // namespace net
