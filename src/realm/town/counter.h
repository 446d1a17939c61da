#pragma once

#include "net/records/selection.h"
#include "realm/client.h"
#include "rules/trade.h"

// What merchants and their customers do whatever it is that they trade in.
namespace realm {

class Realm;

// Null: he doesn't talk to anybody who does that.
Entity* PartnerFor(Realm& realm, Client& client, std::uint32_t npc, net::TalkOption option);
// The same of whoever he talks to now. An order may have opened it to him wherever he stands.
bool IsServed(Realm& realm, Client& client, net::TalkOption option);
void ServeAnywhere(Client& client, net::TalkOption option);
void Pay(Client& client, std::int64_t gold);  // into his purse; below 0 out of it
// What moves, or why it doesn't, and the gold for it.
void Settle(Client& client, const rules::Trade& trade);

}  // namespace realm
