#include "rules/capes.h"

#include <array>
#include <functional>
#include <map>
#include <string>

#include "net/records/capes.h"
#include "realm/fights/fights.h"
#include "realm/groups/changes.h"
#include "realm/groups/duels.h"
#include "realm/realm.h"

// Who fights whom freely, as the capes tell; and from which country everybody comes.
namespace realm {
namespace {

void Change(Realm& realm, Entity& wearer, std::uint8_t cape) {
  realm.Use<Changes>().Begin(wearer, net::ChangeStarted::What::Cape, [&realm, cape](Entity& now) {
    realm.Use<Changes>().WearCape(now, cape);
  });
}

void Choose(Realm& realm, Client& client, std::uint8_t cape) {
  Entity& wearer = *client.Body;
  const auto why = rules::WhyNoCape(
      client.Character->State,
      {.Cape = cape,
       .Fights = Fights::TargetOf(wearer) != 0 || realm.Use<Duels>().IsFighting(*client.Character),
       .Changes = Changes::Runs(wearer)});
  if (why != rules::CapeRefusal::None)
    return client.Send(net::CapeAnswer{net::Result::Refused(static_cast<std::uint16_t>(why))});
  client.Send(net::CapeAnswer{});
  Change(realm, wearer, cape);
}

// By the names of players. Whoever has told none comes from anywhere.
class Countries {
 public:
  explicit Countries(Realm&) {}
  void Set(const std::string& name, std::string_view code) { told_[name] = code; }
  std::string Of(const std::string& name) const {
    constexpr std::array<std::string_view, 6> Codes{"de", "tr", "es", "vn", "eg", "kr"};
    const auto told = told_.find(name);
    return told != told_.end() ? told->second
                               : std::string(Codes[std::hash<std::string>()(name) % Codes.size()]);
  }

 private:
  std::map<std::string, std::string> told_;
};

void AddCountries(Realm& realm) {
  auto& countries = realm.Use<Countries>();
  realm.On<net::AskFlags>([&countries](Client& client, const net::AskFlags& ask) {
    net::FlagsTold told;
    for (const std::string& name : ask.Names) told.Flags.push_back({name, countries.Of(name)});
    client.Send(told);
  });
  realm.Keep(realm.Joined.Subscribe(
      [&realm](Client& client) { realm.Grant(client, net::GuardFeature::CountryFlags, 1); }));
  // "!flag Corvin de": he comes from there; "!flag Corvin": he doesn't tell.
  realm.OnOrder("flag", [&realm, &countries](Client&, const Order& order) {
    if (order.Words.empty()) return;
    const std::string name(order.Words[0]);
    countries.Set(name, order.Words.size() > 1 ? order.Words[1] : "");
    realm.Announce(net::FlagsTold{{{name, countries.Of(name)}}});
  });
}

}  // namespace

void AddCapes(Realm& realm) {
  auto& changes = realm.Use<Changes>();
  AddCountries(realm);
  realm.On<net::SetCape>(
      [&realm](Client& client, const net::SetCape& wish) { Choose(realm, client, wish.Cape); });
  // "!cape 3": he wears that colour at once; "!cape 3 1004": somebody else does, by his id; "!cape
  // 3 1004 slowly": as if he had chosen it.
  realm.OnOrder("cape", [&realm, &changes](Client& client, const Order& order) {
    Entity* wearer = realm.Entities.Find(order.Number(1, client.UniqueId()));
    if (!wearer) return;
    const auto cape = order.Number<std::uint8_t>(0);
    if (order.Words.size() > 2) return Change(realm, *wearer, cape);
    if (Changes::CapeOf(*wearer) != cape || Changes::Runs(*wearer)) changes.WearCape(*wearer, cape);
  });
}

}  // namespace realm
