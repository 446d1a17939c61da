/*
 * Builds the pet features in the app's feature table and ties them to each other and to the bag,
 * item use and buffs. Make returns a reference that later features take in, so the order of the
 * calls is the order of dependence: the list first, then servants and orders, then what works with
 * them, and the window at the end. What other parts provide is fetched with Get, so AddPets counts
 * on the bag, its transfers, tidying, item use, running buffs, server time and guard values being
 * in the table already.
 */
#include "engine/core/engine.h"
#include "features/basics.h"
#include "features/feature_table.h"
#include "features/items/bag.h"
#include "features/items/bag_transfers.h"
#include "features/items/item_use.h"
#include "features/items/tidying.h"
#include "features/own/server_time.h"
#include "features/pets/own_servants.h"
#include "features/pets/pet_aids.h"
#include "features/pets/pet_bar.h"
#include "features/pets/pet_defence.h"
#include "features/pets/pet_grabs.h"
#include "features/pets/pet_list.h"
#include "features/pets/pet_news.h"
#include "features/pets/pet_orders.h"
#include "features/pets/pet_page.h"
#include "features/pets/pet_pick_up.h"
#include "features/pets/pet_times.h"
#include "features/pets/riding.h"
#include "features/skills/running_buffs.h"
#include "net/guard/guard_values.h"
#include "world/entities/entity_manager.h"
#include "world/entities/second_bodies.h"

namespace features {

namespace {

// Fetches the pet list, servants, orders, times and gathering from the table, so it may only run
// after AddPets has made them.
void AddWindow(FeatureTable& table, const Basics& basics, PetBar& bar) {
  auto& page = table.Make<PetPage>("pet window",
                                   PetPage::Services{.Kit = basics.Kit,
                                                     .Data = basics.Data,
                                                     .Own = basics.Own,
                                                     .Models = basics.Models,
                                                     .Guard = table.Get<net::GuardValueTable>(),
                                                     .Pets = table.Get<PetList>(),
                                                     .Servants = table.Get<OwnServants>(),
                                                     .Orders = table.Get<PetOrders>(),
                                                     .Bar = bar,
                                                     .Times = table.Get<PetTimes>(),
                                                     .Bag = table.Get<Bag>(),
                                                     .Transfers = table.Get<BagTransfers>(),
                                                     .Tidy = table.Get<Tidying>()});
  auto& gathering = table.Get<PetPickUp>();
  // The page knows nothing of the gathering feature and reaches it through these three callbacks.
  // They capture the feature in the table, not a local of this function, so they stay good after
  // it returns, as long as the table keeps the feature.
  page.Gathers = [&gathering](const net::PetRecord& pet) { return gathering.Gathers(pet); };
  page.SetGathers = [&gathering](bool on) { gathering.SetGathers(on); };
  page.OpenFilter = [&gathering] { gathering.OpenPetFilter(); };
}

}  // namespace

void AddPets(FeatureTable& table, const Basics& basics) {
  // Made first, because nearly everything below holds a reference to it.
  auto& pets = table.Make<PetList>("pet list", basics.Tables, basics.Engine.Time());
  auto& servants = table.Make<OwnServants>("own servants", basics.Data, pets);
  auto& orders = table.Make<PetOrders>(
      "orders to pets",
      PetOrders::Services{
          .Kit = basics.Kit, .Keys = basics.Engine.Inputs(), .Pets = pets, .Servants = servants});
  table.Make<PetDefence>("defence by pets", pets, orders);
  // Has to be there before the gathering below, which sends pets for things through orders and
  // keeps to these grabs.
  auto& grabs = table.Make<PetGrabs>("grabs of pets", pets, basics.Own);
  table.Make<PetPickUp>("what pets gather", PetPickUp::Services{.Kit = basics.Kit,
                                                                .Own = basics.Own,
                                                                .Tables = basics.Tables,
                                                                .Pets = pets,
                                                                .Orders = orders,
                                                                .Grabs = grabs,
                                                                .Stored = basics.Engine.Stored()});
  table.Make<PetNews>("news of pets", basics.Messages, pets, basics.Own, basics.Tables);
  const auto& times =
      table.Make<PetTimes>("times of pets", pets, basics.Own, table.Get<ServerTime>());
  // The bag is older than the pet times and can't get them when it is built, so the link is set
  // afterwards. The bag asks through it whether the time of a scroll has passed.
  table.Get<Bag>().TimePassed = [&times](const net::InventoryItem& scroll) {
    return times.Passed(scroll);
  };
  table.Make<Riding>("riding");
  // The second bodies belong to an entity registry, not to the app, so this leaves a function that
  // adds the service to the registry it is given. The capture names the models alone rather than
  // the whole of basics.
  table.Make<RegistryJoin>(
      "mounts of monsters", [&models = basics.Models](world::EntityManager& registry) {
        registry.AddService<world::SecondBodies>(registry, registry.Resizes, models);
      });
  table.Make<PetAids>("aids for pets", PetAids::Services{.Kit = basics.Kit,
                                                         .Use = table.Get<ItemUse>(),
                                                         .Pets = pets,
                                                         .Servants = servants,
                                                         .Tables = basics.Tables});
  // Kept in a variable because the window takes the bar as an argument. It needs servants and
  // orders, so it can't move up before them.
  auto& bar = table.Make<PetBar>("pet bar", PetBar::Services{.Kit = basics.Kit,
                                                             .Pets = pets,
                                                             .Servants = servants,
                                                             .Orders = orders,
                                                             .Buffs = table.Get<RunningBuffs>(),
                                                             .Stored = basics.Engine.Stored()});
  AddWindow(table, basics, bar);
}

}  // namespace features
