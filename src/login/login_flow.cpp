/*
 * Carries a login or a request for the shard list over several frames. A call that can't be served
 * at once leaves a wish and connects; TickShardList serves the wish when the session reaches
 * ReadyToLogin, and drops it when the error line has text. Every connection passes through
 * Connect, which remembers the gateway for ConnectAgain.
 */
#include "login/login_flow.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <utility>

#include "engine/platform/texts.h"
#include "engine/preferences/preferences.h"
#include "login/account_lists.h"
#include "login/error_line.h"
#include "login/login_settings.h"
#include "login/server_address.h"
#include "net/session/game_session.h"

namespace login {
namespace {

using enum net::SessionState;

constexpr net::StateSet BusyStates{ConnectingGateway, VersionCheckSent, ShardListAsked,
                                   LoggingIn,         ConnectingAgent,  Authenticating,
                                   CharacterListAsked};

std::span<const net::ShardEntry> MadeUpShards() {
  static const std::array<net::ShardEntry, 4> shards = {{{64, "Tornvale", 120, 1000, true},
                                                         {65, "Ostmere", 600, 1000, true},
                                                         {66, "Karvan", 990, 1000, true},
                                                         {67, "Selmar", 0, 1000, false}}};
  return shards;
}

}  // namespace

LoginFlow::LoginFlow(ServerAddress& server, ErrorLine& errors, const AccountLists& lists,
                     LoginSettings& settings, engine::Preferences& stored)
    : server_(server), errors_(errors), lists_(lists), settings_(settings), stored_(stored) {}

net::SessionState LoginFlow::State() const {
  return session_ ? session_->State() : Disconnected;
}

const net::OwnCharacterState* LoginFlow::OwnCharacter() const {
  return session_ ? &session_->OwnCharacter() : nullptr;
}

bool LoginFlow::IsOffline() const {
  return State() == Disconnected || State() == Closed;
}

bool LoginFlow::Busy() const {
  return BusyStates.Has(State());
}

bool LoginFlow::LoginRuns() const {
  // Reads the order of the states as progress: what comes after ReadyToLogin belongs to a login
  // under way, apart from Closed.
  return autoLoginWanted_ || (State() > ReadyToLogin && State() != Closed);
}

bool LoginFlow::IsSlow() const {
  constexpr std::chrono::seconds Patience{4};
  return session_ && session_->WaitedForAnswer() > Patience;
}

std::span<const net::ShardEntry> LoginFlow::ShardList() const {
  if (lists_.Shards.empty() && settings_.PreviewShards) return MadeUpShards();
  return lists_.Shards;
}

const net::ShardEntry* LoginFlow::ChosenShard() const {
  const auto shards = ShardList();
  // The sign is tested before the cast, which would turn -1 into a huge index.
  if (ShardIndex < 0 || static_cast<std::size_t>(ShardIndex) >= shards.size()) return nullptr;
  return &shards[static_cast<std::size_t>(ShardIndex)];
}

std::string LoginFlow::ShardName() const {
  const net::ShardEntry* chosen = ChosenShard();
  return chosen ? chosen->Name : stored_.Text("shard");
}

bool LoginFlow::ConnectToServer() {
  // Passes copies, so the views stay valid whatever StoreServer does to the strings of server_.
  return ConnectToServer(std::string(server_.ServerHost), std::string(server_.ServerPort));
}

bool LoginFlow::ConnectToServer(std::string_view host, std::string_view port) {
  const ServerAddress::Target target = server_.StoreServer(host, port);
  errors_.ErrorText = target.Problem;
  // A problem ends it here with its text on the error line; otherwise Connect clears that line
  // when it goes ahead.
  return target.Problem.empty() && Connect(target.Host, target.Port);
}

bool LoginFlow::ConnectAgain() {
  return gatewayHost_.empty() ? ConnectToServer() : Connect(gatewayHost_, gatewayPort_);
}

bool LoginFlow::Connect(std::string host, std::uint16_t port) {
  // A refusal changes nothing: the last gateway and the error line stay as they were.
  if (!session_ || (MayConnect && !MayConnect())) return false;
  ServerScreenWanted = false;
  errors_.ErrorText.clear();
  // Taken by value, so ConnectAgain can pass gatewayHost_ itself.
  gatewayHost_ = std::move(host);
  gatewayPort_ = port;
  session_->ConnectGateway(gatewayHost_, port);
  return true;
}

void LoginFlow::StartLogin(std::string_view user, std::string password) {
  // A second press while the first is on its way would begin all over again.
  if (Busy() || autoLoginWanted_) return;
  server_.UserName = engine::Trim(user);
  Password = std::move(password);
  if (server_.UserName.empty() || Password.empty()) return;
  errors_.ErrorText.clear();
  // Set before sending, because SendLogin leaves the wish standing when MayConnect refuses. A
  // connection that can't be started takes it back.
  autoLoginWanted_ = true;
  if (State() == ReadyToLogin)
    SendLogin();
  else
    autoLoginWanted_ = ConnectToServer();
}

void LoginFlow::SendLogin() {
  // The wish outlives this return, so TickShardList tries again each frame until the files are
  // ready. The return further down comes after it is cleared and drops it.
  if (MayConnect && !MayConnect()) return;
  autoLoginWanted_ = false;
  const auto shards = ShardList();
  if (shards.empty() || !session_ || State() != ReadyToLogin) return;
  server_.StoreUser();
  // With four shards an index of 7 becomes 3 and -1 becomes 0. The list isn't empty here, so the
  // upper bound is never below 0.
  const int chosen = std::clamp(ShardIndex, 0, static_cast<int>(shards.size()) - 1);
  session_->Login(server_.UserName, Password, shards[static_cast<std::size_t>(chosen)].Id);
}

void LoginFlow::OpenShardWindow() {
  // Without a list, the first call sets the wish and connects, while a second finds it set and
  // does nothing. If a connection is already under way, the wish just waits for it.
  if (!ShardList().empty())
    ShardWindowWanted = true;
  else if (!std::exchange(shardListWanted_, true) && !Busy())
    shardListWanted_ = ConnectToServer();
}

void LoginFlow::SelectShard(int index) {
  // An index outside the list is kept too, but then nothing is stored.
  ShardIndex = index;
  if (const net::ShardEntry* chosen = ChosenShard()) {
    stored_.SetText("shard", chosen->Name);
    stored_.Save();
  }
}

void LoginFlow::SendImageCode(std::string_view code) {
  errors_.ErrorText.clear();
  if (session_) session_->SendImageCode(std::string(engine::Trim(code)));
}

void LoginFlow::Close() {
  autoLoginWanted_ = shardListWanted_ = false;
  Password.clear();
  if (session_) session_->Close();
}

void LoginFlow::CancelLogin() {
  errors_.ErrorText.clear();
  Close();
}

void LoginFlow::ReturnToCharacters() {
  // Close empties Password, so it is put aside first. Without one there is no new connection.
  std::string password = Password;
  Close();
  Password = std::move(password);
  autoLoginWanted_ = !Password.empty() && ConnectAgain();
}

void LoginFlow::ForgetServer() {
  autoLoginWanted_ = false;
  // Makes RecallShard look up the stored name again in the next server's list.
  recalledFor_ = 0;
  errors_.ErrorText.clear();
}

void LoginFlow::RecallShard() {
  // Looks once per revision of the list; on every frame it would undo what the player has picked
  // since. A name that isn't found leaves ShardIndex alone.
  if (lists_.Shards.empty() || recalledFor_ == lists_.ShardRevision) return;
  recalledFor_ = lists_.ShardRevision;
  const std::string name = stored_.Text("shard");
  const auto found = std::find_if(lists_.Shards.begin(), lists_.Shards.end(),
                                  [&](const net::ShardEntry& shard) { return shard.Name == name; });
  if (found != lists_.Shards.end()) ShardIndex = static_cast<int>(found - lists_.Shards.begin());
}

void LoginFlow::TickShardList() {
  // The exchange clears the switch, so the window is asked for only once.
  if (std::exchange(settings_.AutoShardList, false)) OpenShardWindow();
  ShardIndex = std::max(ShardIndex, 0);
  RecallShard();
  // Stands before the wishes are served, so an error stops a login that was waiting. RecallShard
  // has run by then, so a login that does go out uses the stored shard.
  if (!errors_.ErrorText.empty()) autoLoginWanted_ = shardListWanted_ = false;
  if (State() != ReadyToLogin) return;
  if (std::exchange(shardListWanted_, false)) ShardWindowWanted = true;
  if (autoLoginWanted_) SendLogin();
}

}  // namespace login
