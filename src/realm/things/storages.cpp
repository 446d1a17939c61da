/*
 * Opens a character's own storage and his guild's, and fills the own one on order. The own one
 * lies among his bags for good, while the guild's stays with the guild and is lent to him for
 * single deeds by WithGuilds. StorageWith holds the number of the member who has it open, 0 for
 * nobody; OpenGuild sets it and CloseGuild clears it. The handlers let a client through only if he
 * talks to somebody who offers it; the order passes by that.
 */
#include "realm/things/storages.h"

#include "net/guard/guard_values.h"
#include "net/records/storages.h"
#include "realm/realm.h"
#include "realm/town/counter.h"
#include "realm/world/talks.h"
#include "rules/things.h"

namespace realm {
namespace {

constexpr std::uint8_t Slots = 150;
constexpr std::uint16_t NoGuild = 1, SomebodyHasIt = 0x189C;

// Things of all kinds, in no order.
void Fill(Realm& realm, net::Bag& storage) {
  std::vector<const gamedata::ObjectRow*> kinds;
  // Things that don't stack are thinned out to those whose id divides by 4, so that they don't
  // crowd out the rest.
  for (const gamedata::ObjectRow& row : realm.Tables.Items().All())
    if (row.AsItem() && row.Service && (row.AsItem()->MaxStack > 1 || row.Id % 4 == 0))
      kinds.push_back(&row);
  // Emptied before the question whether there is anything to choose from, so old things never stay
  // behind.
  storage.Items.clear();
  if (kinds.empty()) return;
  for (std::uint8_t slot = 0; slot < Slots; ++slot) {
    const gamedata::ObjectRow& row = *realm.Dice.Any(kinds);
    const int count = 1 + realm.Dice.Below(row.AsItem()->MaxStack);
    storage.Items.push_back(rules::NewItem(row, slot, static_cast<std::uint16_t>(count)));
  }
}

// Both records have the same shape. The empty braces stand where a refusal would put its result.
template <class Opened>
void Show(Client& client, const net::Bag& bag) {
  client.Send(Opened{{{}, bag.Gold, bag.Size, bag.Items}});
}

}  // namespace

// Both the end of a talk and leaving the game give the guild's storage free, or the other members
// would stay shut out by somebody who is gone.
Storages::Storages(Realm& realm) : realm_(realm) {
  realm.Keep(realm.Use<Talks>().Ended.Subscribe(
      [this](Client& client, std::uint32_t) { CloseGuild(client); }));
  realm.Keep(realm.Left.Subscribe([this](Client& client) { CloseGuild(client); }));
}

void Storages::Open(Client& client) {
  // Made here if he has none yet; its size is set anew each time.
  net::Bag& storage = client.Character->State.Bags[{net::BagKind::Storage}];
  storage.Size = Slots;
  Show<net::StorageOpened>(client, storage);
}

void Storages::OpenGuild(Client& client) {
  const auto refuse = [&client](std::uint16_t code) {
    client.Send(net::GuildStorageOpened{{net::Result::Refused(code)}});
  };
  Guild* guild = realm_.Guilds.Of(*client.Character);
  if (!guild) return refuse(NoGuild);
  const std::uint32_t self = client.Character->Number;
  // Whoever has it may open it again: while 7 holds it, 7 is let in and 9 is refused.
  if (guild->StorageWith != 0 && guild->StorageWith != self) return refuse(SomebodyHasIt);
  guild->StorageWith = self;
  Show<net::GuildStorageOpened>(client, guild->Storage);
}

void Storages::CloseGuild(Client& client) {
  Guild* guild = realm_.Guilds.Of(*client.Character);
  if (guild && guild->StorageWith == client.Character->Number) guild->StorageWith = 0;
}

// Without a claim to the storage the deed runs all the same, only without the guild's things. With
// one, they move into his bags, the deed works on them like on any other bag, and they move back.
// Until then the guild's own Storage is moved from, so the deed mustn't read it there, nor remove
// the bag or the guild.
void Storages::WithGuilds(Client& client, const std::function<void()>& deed) {
  Guild* guild = realm_.Guilds.Of(*client.Character);
  if (!guild || guild->StorageWith != client.Character->Number) return deed();
  auto& bags = client.Character->State.Bags;
  const net::BagId bag{net::BagKind::GuildStorage};
  struct Loan {
    decltype(bags)& Bags;
    const net::BagId& Bag;
    Guild& Of;
    // In a destructor, so that the things return even if the deed throws. Extracting also takes
    // the bag away from him, and nothing of the guild's is kept with his character.
    ~Loan() { Of.Storage = std::move(Bags.extract(Bag).mapped()); }
  };
  bags[bag] = std::move(guild->Storage);
  const Loan loan{bags, bag, *guild};
  deed();
}

void AddStorages(Realm& realm) {
  auto& storages = realm.Use<Storages>();
  auto& talks = realm.Use<Talks>();
  const auto keepsThings = [](const gamedata::ObjectRow& npc) {
    return npc.CodeName.find("WAREHOUSE") != std::string_view::npos;
  };
  talks.Offer(net::TalkOption::Storage, keepsThings);
  // For the guild's storage somebody who offers guild matters will do as well as a keeper.
  const auto atStore = [&talks](const Client& client, std::uint32_t npc, bool guild = false) {
    const Entity* keeper = talks.PartnerOf(client, npc);
    return keeper && (talks.IsOffered(*keeper, net::TalkOption::Storage) ||
                      (guild && talks.IsOffered(*keeper, net::TalkOption::Guild)));
  };
  constexpr std::uint16_t NobodyThere = 0x1812;
  realm.On<net::OpenStorage>([&storages, atStore](Client& client, const net::OpenStorage& wish) {
    if (atStore(client, wish.NpcId)) return storages.Open(client);
    client.Send(net::StorageOpened{{net::Result::Refused(NobodyThere)}});
  });
  realm.On<net::OpenGuildStorage>(
      [&storages, atStore](Client& client, const net::OpenGuildStorage& wish) {
        if (atStore(client, wish.NpcId, true)) return storages.OpenGuild(client);
        client.Send(net::GuildStorageOpened{{net::Result::Refused(NobodyThere)}});
      });
  realm.On<net::CloseGuildStorage>(
      [&storages](Client& client, const net::CloseGuildStorage&) { storages.CloseGuild(client); });
  realm.Keep(realm.Joined.Subscribe([&realm](Client& client) {
    using enum net::GuardFeature;
    for (const net::GuardFeature may : {StorageSort, GuildStorageOrder, GuildStorageSort})
      realm.Grant(client, may, 1);
  }));
  // "!storage": the own one opens, wherever he stands; "!storage guild"; "!storage full".
  realm.OnOrder("storage", [&storages, &realm](Client& client, const Order& order) {
    if (order.Text == "full") Fill(realm, client.Character->State.Bags[{net::BagKind::Storage}]);
    if (order.Text == "guild") return storages.OpenGuild(client);
    // Opening alone wouldn't be enough: moves in the storage ask IsServed each time, and this
    // makes it say yes away from any keeper.
    ServeAnywhere(client, net::TalkOption::Storage);
    storages.Open(client);
  });
}

}  // namespace realm
