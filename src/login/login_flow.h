#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <string_view>

#include "net/records/login.h"
#include "net/session/session_state.h"

namespace engine {
class Preferences;
}
namespace net {
class GameSession;
struct OwnCharacterState;
}  // namespace net

namespace login {

class AccountLists;
class ErrorLine;
struct LoginSettings;
class ServerAddress;

// Carries the player from the typed name to the character list: connects, keeps the chosen shard,
// and logs in as soon as the server can take it. Owned by the app; main thread only.
class LoginFlow {
 public:
  LoginFlow(ServerAddress& server, ErrorLine& errors, const AccountLists& lists,
            LoginSettings& settings, engine::Preferences& stored);

  std::string Password;              // never stored
  std::function<bool()> MayConnect;  // the game's files are whole and current; none: always
  int ShardIndex = 0;
  bool ServerScreenWanted = false;  // the player wants to type the server's address
  bool ShardWindowWanted = false;   // taken by the panel, which opens its list of servers

  void OnSession(net::GameSession& session) { session_ = &session; }

  net::SessionState State() const;
  const net::OwnCharacterState* OwnCharacter() const;  // null without a session
  bool IsOffline() const;                              // no server is there or being asked
  bool Busy() const;                                   // a login can't be taken now
  bool LoginRuns() const;                              // asked for, or on its way
  bool IsSlow() const;  // the server lets the player wait so long that he may want to go back
  std::span<const net::ShardEntry> ShardList() const;
  const net::ShardEntry* ChosenShard() const;  // null while none is listed
  std::string ShardName() const;               // of the chosen one, else of the stored one

  // To the address in force, or to another one, which it becomes. False, with the error line set,
  // when it can't be used.
  bool ConnectToServer();
  bool ConnectToServer(std::string_view host, std::string_view port);
  bool ConnectAgain();  // to the last gateway, whichever was chosen since
  void StartLogin(std::string_view user, std::string password);
  void SendLogin();
  void OpenShardWindow();
  void SelectShard(int index);
  void SendImageCode(std::string_view code);
  void Close();               // and forgets the password
  void CancelLogin();         // back to the form, by the player
  void ReturnToCharacters();  // leaves the world's server and logs in again, as the same user
  void ForgetServer();        // another one answers from now on

  void TickShardList();  // each frame while the login panel shows

 private:
  bool Connect(std::string host, std::uint16_t port);
  void RecallShard();

  ServerAddress& server_;
  ErrorLine& errors_;
  const AccountLists& lists_;
  LoginSettings& settings_;
  engine::Preferences& stored_;
  net::GameSession* session_ = nullptr;
  std::string gatewayHost_;  // the last one; empty: none was asked
  std::uint16_t gatewayPort_ = 0;
  bool autoLoginWanted_ = false;   // as soon as the servers are listed
  bool shardListWanted_ = false;   // the same for the list
  std::uint32_t recalledFor_ = 0;  // the list in which the stored shard was looked up
};

}  // namespace login
