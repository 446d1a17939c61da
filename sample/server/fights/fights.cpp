/*
 * Answers every net::Attack with the same refusal, whatever its target, and changes nothing in the
 * realm, so an attack leaves no state behind.
 */
#include "net/records/actions.h"
#include "net/records/world.h"
#include "sample/server/features.h"
#include "sample/server/realm.h"

// Nobody fights here yet.
namespace sample {
namespace {

constexpr std::uint8_t Fights = 4;
constexpr std::uint16_t CannotAttackNow = 0x3020;
constexpr std::uint16_t Attacks = 0x8203;

}  // namespace

void AddFights(Realm& realm) {
  realm.On<net::Attack>([](Client& client, const net::Attack&) {
    client.Send(net::RequestRefused{Attacks, Fights, CannotAttackNow});
  });
}

}  // namespace sample
