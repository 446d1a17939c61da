#include <array>

#include "realm/features.h"
#include "realm/realm.h"

// What characters may do by themselves. Everybody has premium here. Also where no guard is: a
// client alone asks for these rights like any other.
namespace realm {
namespace {

constexpr std::int32_t Month = 30 * 24 * 3600;
constexpr int Kinds = 18;  // beside the premium, which comes first

// Kept with a character, in the order of the keys; below 0: it hears nothing of that.
struct Rights {
  std::array<std::int32_t, 1 + Kinds> Values;
  Rights() {
    Values.fill(-1);
    Values[0] = Month;
  }
};

void Tell(Client& client, int kind) {
  const std::int32_t value =
      client.Character->Kept.Of<Rights>().Values[static_cast<std::size_t>(kind)];
  if (value >= 0)
    client.Send(net::GuardValue{static_cast<std::uint32_t>(net::HuntFeatureKey(kind)), value});
}

}  // namespace

void AddRights(Realm& realm) {
  realm.Keep(realm.Joined.Subscribe([](Client& client) {
    for (int kind = 0; kind <= Kinds; ++kind) Tell(client, kind);
  }));
  // "!right 2 0": nobody hunts by himself any more; 1: everybody may; 2: with premium. "!right 0
  // 60": it lasts for a minute.
  realm.OnOrder("right", [](Client& client, const Order& order) {
    const int kind = order.Number<int>(0, -1);
    if (kind < 0 || kind > Kinds) return;
    client.Character->Kept.Of<Rights>().Values[static_cast<std::size_t>(kind)] =
        order.Number<std::int32_t>(1);
    Tell(client, kind);
  });
}

}  // namespace realm
