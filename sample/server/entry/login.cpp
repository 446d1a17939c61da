/*
 * Takes a client from name and password at the gateway to a place at the agent. Login, and the
 * image code if one is set, lead to Logins::Accept, which hands out a random token and the agent's
 * port. Authenticate then redeems the token on the agent's side. An account is refused while a
 * live agent line uses it, and an offline stall bars it until EndOfflineStall; that one hands out
 * no token, so the client has to log in anew.
 */
#include "net/records/login.h"

#include <algorithm>
#include <map>
#include <memory>

#include "engine/platform/random_bytes.h"
#include "realm/groups/offline_stalls.h"
#include "realm/realm.h"
#include "sample/server/doors.h"
#include "sample/server/entry/image_code.h"
#include "sample/server/scenario.h"

// The gateway's talk, and the agent's check of what the gateway has promised.
namespace sample {

using realm::Account, realm::Client, realm::PracticeCharacter, realm::Realm, realm::Time;

namespace {

constexpr std::chrono::seconds TokenLife{60};
constexpr std::uint8_t WrongName = 1, WrongPassword = 7, AllowedTries = 5, Blocked = 2;
constexpr std::uint8_t CannotConnect = 1, AlreadyConnected = 3;
// So AlreadyConnected goes out as 32 + 3 = 35 from Accept, but as a plain 3 from Authenticate.
constexpr std::uint8_t AtEntry = 32;  // a gateway adds it to these

// How long a line that has just been cut may take to be noticed.
constexpr std::chrono::seconds Patience{2};
constexpr std::chrono::milliseconds Again{50};

// Points at one of the realm's accounts, which must stay where it is while the token is open.
struct Promise {
  Account* For;
  Time Until;
};

net::LoginAnswer Refuse(std::uint8_t code, int failed = 0) {
  net::LoginAnswer answer;
  answer.Result = 2;
  answer.Code = code;
  answer.FailedTries = static_cast<std::uint8_t>(failed);
  answer.AllowedTries = AllowedTries;
  return answer;
}

// Somebody plays with it, and his line is alive.
bool IsTaken(const Realm& realm, const Account& account, const Client* except = nullptr) {
  // Gateway lines do not count: a client there already has its account set while it types the
  // image code.
  return std::ranges::any_of(realm.Clients, [&](const Client& other) {
    return other.Server == net::ServerKind::Agent && &other != except &&
           other.LoggedIn == &account && !other.Gone();
  });
}

struct Logins {
  std::map<std::uint32_t, Promise> Tokens;
  std::map<int, Account*> Barred;  // by the clients who have shown that the account is theirs

  void Accept(Realm& realm, const Entrance& entrance, Client& client, Account& account) {
    account.FailedLogins = 0;
    Accept(realm, entrance, client, account, realm.Now() + Patience);
  }

 private:
  // Looks again every 50 ms while the account is taken. The deadline is passed on unchanged, so
  // the waiting ends about 2 seconds after the first call.
  void Accept(Realm& realm, const Entrance& entrance, Client& client, Account& account,
              Time latest) {
    if (IsTaken(realm, account)) {
      if (realm.Now() >= latest) return client.Send(Refuse(AtEntry + AlreadyConnected));
      // The client is remembered by number, since he may be gone before the clock strikes;
      // FindClient then gives null and the login is dropped.
      realm.Clock.After(Again, [this, &realm, &entrance, &account, latest, number = client.Number] {
        if (Client* one = realm.FindClient(number)) Accept(realm, entrance, *one, account, latest);
      });
      return;
    }
    if (realm.Use<realm::OfflineStalls>().KeeperOf(account)) {
      Barred[client.Number] = &account;
      return client.Send(net::OfflineStallAtLogin{});
    }
    auto token = static_cast<std::uint32_t>(engine::RandomNumber());
    Tokens[token] = {&account, realm.Now() + TokenLife};
    client.Send(net::LoginAnswer{1, token, "127.0.0.1", entrance.AgentPort});
  }
};

Account* Find(Realm& realm, const std::string& user) {
  for (auto& account : realm.Accounts)
    if (account.User == user) return &account;
  return nullptr;
}

net::VersionAnswer DemandUpdate(const Entrance& entrance) {
  net::VersionAnswer answer;
  answer.Result = 2;
  answer.Error = net::VersionAnswer::UpdateNeeded;
  answer.Patch = entrance.Update;
  return answer;
}

}  // namespace

void AddLogin(Realm& realm, const Entrance& entrance) {
  auto logins = std::make_shared<Logins>();

  realm.OnAnyone<net::VersionCheck>([&entrance](Client& client, const net::VersionCheck& check) {
    bool old = check.Version < entrance.Settings.Version;
    client.Send(old ? DemandUpdate(entrance) : net::VersionAnswer{});
  });
  realm.OnAnyone<net::ShardList>([](Client& client, const net::ShardList&) {
    client.Send(net::ShardListReceived{
        {{64, "Tornvale", 312, 1'000, true, 1}, {65, "Harrowmere", 0, 1'000, false, 1}}});
  });

  realm.OnAnyone<net::Login>([&realm, &entrance, logins](Client& client, const net::Login& login) {
    auto* account = Find(realm, login.User);
    if (!account) return client.Send(Refuse(WrongName));
    // Looked at before the password, so the right one does not help either. The fifth wrong
    // password still gets WrongPassword with 5 failed tries, and the next login gets Blocked.
    if (account->FailedLogins >= AllowedTries) return client.Send(Refuse(Blocked));
    if (account->Password != login.Password)
      return client.Send(Refuse(WrongPassword, ++account->FailedLogins));
    if (entrance.Settings.ImageCode.empty())
      return logins->Accept(realm, entrance, client, *account);
    client.LoggedIn = account;  // once the code is typed
    client.Send(DrawImageCode(entrance.Settings.ImageCode));
  });
  realm.OnAnyone<net::SendImageCode>(
      [&realm, &entrance, logins](Client& client, const net::SendImageCode& answer) {
        if (!client.LoggedIn) return client.Cut();
        bool right = answer.Code == entrance.Settings.ImageCode;
        client.Send(net::ImageCodeAnswer{static_cast<std::uint8_t>(right ? 1 : 2)});
        // A wrong code costs no login try; the same digits are drawn again.
        if (!right) return client.Send(DrawImageCode(entrance.Settings.ImageCode));
        logins->Accept(realm, entrance, client, *client.LoggedIn);
      });

  // Only the bar goes with the client. Tokens stay, because they are redeemed over another line.
  realm.Keep(realm.Gone.Subscribe(
      [logins](const Client& client) { logins->Barred.erase(client.Number); }));
  realm.OnAnyone<net::EndOfflineStall>(
      [&realm, logins](Client& client, const net::EndOfflineStall&) {
        // Taken out of the map, so one bar allows one request; a client without a bar is cut.
        const auto barred = logins->Barred.extract(client.Number);
        if (barred.empty()) return client.Cut();
        auto& stalls = realm.Use<realm::OfflineStalls>();
        // The stall may have ended by itself in the meantime; the client is told so all the same.
        if (PracticeCharacter* keeper = stalls.KeeperOf(*barred.mapped())) stalls.End(*keeper);
        client.Send(net::OfflineStallAtLogin{net::OfflineStallAtLogin::Message::Ended});
      });

  realm.OnAnyone<net::Authenticate>(
      [&realm, logins](Client& client, const net::Authenticate& ticket) {
        // The token is used up by the first attempt, even by one that fails the checks below.
        auto promised = logins->Tokens.extract(ticket.Token);
        bool valid = !promised.empty() && realm.Now() < promised.mapped().Until &&
                     promised.mapped().For->User == ticket.User &&
                     promised.mapped().For->Password == ticket.Password;
        if (!valid) return client.Send(net::AuthenticateAnswer{2, CannotConnect});
        // Two may have been promised a place at once.
        if (IsTaken(realm, *promised.mapped().For, &client) ||
            realm.Use<realm::OfflineStalls>().KeeperOf(*promised.mapped().For))
          return client.Send(net::AuthenticateAnswer{2, AlreadyConnected});
        // From here on IsTaken finds this line, so a second client with a token for the same
        // account is refused.
        client.LoggedIn = promised.mapped().For;
        client.Send(net::AuthenticateAnswer{});
      });
  realm.OnAnyone<net::GuardDevice>([](Client&, const net::GuardDevice&) {});
}

}  // namespace sample
