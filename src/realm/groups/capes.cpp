#include "rules/capes.h"

#include <array>
#include <functional>

#include "net/records/capes.h"
#include "net/records/outward_changes.h"
#include "realm/fights/blows.h"
#include "realm/fights/fights.h"
#include "realm/life/health.h"
#include "realm/realm.h"

// Who fights whom freely, as the capes tell; from which country everybody comes; and what stands
// on the sign of a stall.
namespace realm {
namespace {

class Capes {
 public:
  explicit Capes(Realm& realm) : realm_(realm) {
    realm.Keep(
        realm.Use<Blows>().Struck.Subscribe([this](Entity* one, Entity*) { CallOff(*one); }));
    realm.Keep(realm.Use<Health>().Died.Subscribe([this](Entity* one, Entity*) { CallOff(*one); }));
  }

  void Change(Client& client, std::uint8_t cape) {
    Entity& wearer = *client.Body;
    int& change = wearer.Kept.Of<Running>().Change;
    const auto why = rules::WhyNoCape(
        client.Character->State,
        {.Cape = cape, .Fights = Fights::TargetOf(wearer) != 0, .Changes = change != 0});
    if (why != rules::CapeRefusal::None)
      return client.Send(net::CapeAnswer{net::Result::Refused(static_cast<std::uint16_t>(why))});
    change = ++last_;
    client.Send(net::CapeAnswer{});
    realm_.Entities.Tell(
        wearer, net::ChangeStarted{
                    .UniqueId = wearer.Id(), .Step = 1, .Seconds = rules::CapeChange.count()});
    realm_.Clock.After(rules::CapeChange, [this, id = wearer.Id(), cape, number = last_] {
      Entity* now = realm_.Entities.Find(id);
      if (!now || now->Kept.Of<Running>().Change != number) return;
      now->Kept.Of<Running>().Change = 0;
      now->Own()->CapeKind = cape;
      realm_.Entities.Tell(*now, net::CapeChanged{id, cape});
    });
  }

  void CallOff(Entity& wearer) {
    if (!wearer.Player || std::exchange(wearer.Kept.Of<Running>().Change, 0) == 0) return;
    realm_.Entities.Tell(wearer, net::ChangeResult{wearer.Id()});
  }

 private:
  struct Running {
    int Change = 0;  // its number; 0: none
  };
  Realm& realm_;
  int last_ = 0;
};

std::string CountryOf(const std::string& name) {
  constexpr std::array<std::string_view, 6> Codes{"de", "tr", "es", "vn", "eg", "kr"};
  return std::string(Codes[std::hash<std::string>()(name) % Codes.size()]);
}

}  // namespace

void AddCapes(Realm& realm) {
  auto& capes = realm.Use<Capes>();
  realm.On<net::SetCape>(
      [&capes](Client& client, const net::SetCape& wish) { capes.Change(client, wish.Cape); });
  realm.On<net::AskFlags>([](Client& client, const net::AskFlags& ask) {
    net::FlagsTold told;
    for (const std::string& name : ask.Names) told.Flags.push_back({name, CountryOf(name)});
    client.Send(told);
  });
  realm.Keep(realm.Joined.Subscribe(
      [&realm](Client& client) { realm.Grant(client, net::GuardFeature::CountryFlags, 1); }));
  // "!cape 3": he wears that colour at once; "!cape 3 1004": somebody else does, by his id.
  realm.OnOrder("cape", [&realm](Client& client, const Order& order) {
    Entity* wearer = realm.Entities.Find(order.Number(1, client.UniqueId()));
    if (!wearer) return;
    const auto cape = order.Number<std::uint8_t>(0);
    (wearer->Own() ? wearer->Own()->CapeKind : wearer->Shown.Cape) = cape;
    realm.Entities.Tell(*wearer, net::CapeChanged{wearer->Id(), cape});
  });
  // "!stall Fresh bread" opens one, "!stall" closes it.
  realm.OnOrder("stall", [&realm](Client& client, const Order& order) {
    client.Body->Shown.StallTitle = order.Text;
    realm.Entities.Tell(*client.Body,
                        net::StallSign{client.UniqueId(), client.Body->Shown.StallTitle});
  });
}

}  // namespace realm
