/*
 * Answers a player who selects an entity with its kind and health, and with the menu from Talks if
 * it doesn't fight, and tells one player whom another has selected. A number nobody bears is
 * refused, and the old selection stays.
 */
#include "net/records/selection.h"

#include <utility>

#include "realm/realm.h"
#include "realm/world/talks.h"

// Whom players face.
namespace realm {
namespace {

constexpr std::uint16_t NobodyThere = 0x1812;

}  // namespace

void AddSelection(Realm& realm) {
  realm.On<net::SelectEntity>([&realm](Client& client, const net::SelectEntity& chosen) {
    net::NpcSelectAnswered answer;
    Entity* one = realm.Entities.Find(chosen.UniqueId);
    if (!one) {
      answer.Result = net::Result::Refused(NobodyThere);
      return client.Send(answer);
    }
    // Subscribers get the former number as argument, while client.Selected already holds the new
    // one.
    realm.Selected.Raise(client, std::exchange(client.Selected, chosen.UniqueId));
    answer.UniqueId = one->Id();
    answer.Kind = one->Kind();
    answer.Hp = one->Hp();
    answer.MaxHp = one->MaxHp();
    if (!answer.Fights()) realm.Use<Talks>().Describe(*one, answer);
    client.Send(answer);
  });
  realm.On<net::AssistTarget>([&realm](Client& client, const net::AssistTarget& asked) {
    const Client* player = realm.Entities.FindPlayer(asked.PlayerId);
    client.Send(net::AssistAnswered{player ? player->Selected : 0});
  });
}

}  // namespace realm
