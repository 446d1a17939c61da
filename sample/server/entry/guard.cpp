/*
 * Holds back a client's join until the PIN of its account has been given. A device token sets up a
 * closed gate for the client, which a remembered device opens at once. While it is closed,
 * HoldsJoin keeps the name of the wanted character; the right PIN, or a newly created one, leads
 * to Open, which sends the kept join through the realm again. PINs, tries and devices are kept by
 * user and outlast the client, while a gate ends with it.
 */
#include <array>
#include <map>
#include <memory>
#include <set>

#include "net/guard/guard_messages.h"
#include "net/records/characters.h"
#include "realm/realm.h"
#include "sample/server/doors.h"
#include "sample/server/scenario.h"

// The guard before the game: it may want an account's PIN before a character joins.
namespace sample {

using realm::Client, realm::Realm;

namespace {

constexpr int AllowedTries = 5;
constexpr std::uint8_t ShortestPin = 4, LongestPin = 6;

using Device = std::array<std::byte, 16>;
using Outcome = net::PasscodeReply::Outcome;

struct Protected {
  std::string Pin;  // none yet when empty
  int TriesLeft = AllowedTries;
  std::set<Device> Remembered;
};

struct Gate {
  Device From{};
  bool Closed = false;
  std::string WaitingJoin;  // the character
};

class Guard {
 public:
  Guard(Realm& realm, const Scenario& settings) : realm_(realm), settings_(settings) {}

  // With no PIN in the settings no gate is made, and HoldsJoin then holds nothing. A second token
  // starts the gate afresh and drops a waiting join.
  void Meet(Client& client, const Device& device) {
    if (settings_.MinimumBuild > 0)
      client.Send(net::MinimumBuild{settings_.MinimumBuild, settings_.BuildLink});
    if (settings_.Pin.empty() || !client.LoggedIn) return;
    Gate& gate = gates_[&client];
    gate = {device, true, {}};
    if (AccountOf(client).Remembered.contains(device)) {
      gate.Closed = false;
      return Reply(client, Outcome::DeviceRemembered, 1, "");
    }
    if (!settings_.PinAtJoin) Ask(client);
  }

  bool HoldsJoin(Client& client, const std::string& character) {
    auto gate = gates_.find(&client);
    if (gate == gates_.end() || !gate->second.Closed) return false;
    // A later join replaces the one that was waiting.
    gate->second.WaitingJoin = character;
    if (settings_.PinAtJoin) Ask(client);
    return true;
  }

  void Enter(Client& client, const net::EnterPin& entered) {
    if (!client.LoggedIn) return client.Cut();
    constexpr std::uint8_t operation = 3;
    Protected& account = AccountOf(client);
    // The first test keeps an empty entry from matching an account that has no PIN yet.
    if (!account.Pin.empty() && entered.Pin == account.Pin)
      return Open(client, entered.Remember, operation);
    Refuse(client, account, operation);
  }

  void Create(Client& client, const net::CreatePin& wish) {
    // An account that has a PIN must go through Change, which asks for the current one.
    if (!client.LoggedIn || !AccountOf(client).Pin.empty()) return client.Cut();
    AccountOf(client).Pin = wish.Pin;
    Open(client, wish.Remember, 6);
  }

  void Change(Client& client, const net::ChangePin& wish) {
    if (!client.LoggedIn) return client.Cut();
    Protected& account = AccountOf(client);
    // A wrong current PIN costs a try, just as in Enter.
    if (wish.Current != account.Pin) return Refuse(client, account, net::PasscodeReply::OfChange);
    account.Pin = wish.New;
    if (wish.Remembered == net::ChangePin::Devices::ForgetAll) account.Remembered.clear();
    Reply(client, Outcome::Accepted, net::PasscodeReply::OfChange, "Your PIN code was changed.");
  }

  // Gates are found by the client's address, so one left behind could be taken for that of a later
  // client at the same address.
  void Forget(Client& client) { gates_.erase(&client); }

 private:
  // The PIN of the settings is copied only when a user is first seen, so one he has chosen later
  // stays. With "new" it is left empty, which makes Ask request a new PIN.
  Protected& AccountOf(const Client& client) {
    auto [account, isNew] = accounts_.try_emplace(client.LoggedIn->User);
    if (isNew && settings_.Pin != "new") account->second.Pin = settings_.Pin;
    return account->second;
  }

  void Ask(Client& client) {
    const Protected& account = AccountOf(client);
    using Wish = net::PasscodeAsk::Wish;
    client.Send(net::PasscodeAsk{account.Pin.empty() ? Wish::Create : Wish::Enter, ShortestPin,
                                 LongestPin, 1, static_cast<std::uint8_t>(account.TriesLeft), ""});
  }

  void Open(Client& client, bool remember, std::uint8_t operation) {
    Gate& gate = gates_[&client];
    // Opened before the join is sent on, or HoldsJoin would keep it once more.
    gate.Closed = false;
    AccountOf(client).TriesLeft = AllowedTries;
    if (remember) AccountOf(client).Remembered.insert(gate.From);
    Reply(client, Outcome::Accepted, operation, "");
    if (gate.WaitingJoin.empty()) return;
    net::Packet join = net::OpcodeTable::Game().Build(net::JoinGame{gate.WaitingJoin});
    gate.WaitingJoin.clear();
    realm_.Answer(client, join);
  }

  void Refuse(Client& client, Protected& account, std::uint8_t operation) {
    // Lowered before Reply, which reads it from the account: from 5 tries the first wrong PIN
    // reports 4, the fifth 0 with NoMoreTries. It stops at 0, as a negative number would wrap in
    // the cast to a byte.
    const int left = account.TriesLeft = std::max(0, account.TriesLeft - 1);
    Reply(client, left > 0 ? Outcome::Wrong : Outcome::NoMoreTries, operation,
          "Wrong PIN code. Tries left: " + std::to_string(left));
  }

  void Reply(Client& client, Outcome result, std::uint8_t operation, std::string message) {
    // Only the replies fall silent; gates, tries and Ask work as before.
    if (settings_.PinSilent) return;
    client.Send(net::PasscodeReply{result, operation,
                                   static_cast<std::uint8_t>(AccountOf(client).TriesLeft), 0,
                                   std::move(message)});
  }

  Realm& realm_;
  const Scenario& settings_;
  std::map<std::string, Protected> accounts_;  // by user
  std::map<const Client*, Gate> gates_;
};

}  // namespace

void AddGuard(Realm& realm, const Entrance& entrance) {
  // The handlers share this one Guard. It keeps references to the realm and the settings, so both
  // must outlive it.
  auto guard = std::make_shared<Guard>(realm, entrance.Settings);
  realm.OnAnyone<net::DeviceToken>([guard](Client& client, const net::DeviceToken& device) {
    guard->Meet(client, device.Token);
  });
  realm.OnAnyone<net::EnterPin>(
      [guard](Client& client, const net::EnterPin& entered) { guard->Enter(client, entered); });
  realm.OnAnyone<net::CreatePin>(
      [guard](Client& client, const net::CreatePin& wish) { guard->Create(client, wish); });
  realm.OnAnyone<net::ChangePin>(
      [guard](Client& client, const net::ChangePin& wish) { guard->Change(client, wish); });
  realm.OnAnyone<net::GiveUpPin>([](Client& client, const net::GiveUpPin&) { client.Cut(); });
  realm.HoldsJoin = [guard](Client& client, const std::string& character) {
    return guard->HoldsJoin(client, character);
  };
  realm.Keep(realm.Gone.Subscribe([guard](Client& client) { guard->Forget(client); }));
}

}  // namespace sample
