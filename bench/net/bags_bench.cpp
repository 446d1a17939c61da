#include <benchmark/benchmark.h>

#include "net/records/bag_rules.h"

// A bag of 255 slots, half of it things that wear out and have options, and a storage beside it.
namespace {

using net::InventoryItem;

InventoryItem Thing(std::uint8_t slot) {
  InventoryItem item;
  item.Slot = slot;
  item.RefId = slot;
  if (slot % 2 == 0) {
    item.Class = net::ItemClass::Equipment;
    item.MagicOptions.resize(3);
  }
  return item;
}

net::OwnCharacterState FullBag() {
  net::OwnCharacterState own;
  own.BagSize = 255;
  for (int slot = 0; slot < own.BagSize; ++slot)
    own.Inventory.push_back(Thing(static_cast<std::uint8_t>(slot)));
  own.Bags[{net::BagKind::Storage}].Size = 255;
  return own;
}

constexpr int Slots = 255 - net::FirstBagSlot;
std::uint8_t AnySlot(std::uint32_t& turn) {
  return static_cast<std::uint8_t>(net::FirstBagSlot + (turn += 7'919) % Slots);
}

// One item is one move: two things change places.
void MoveInBag(benchmark::State& state) {
  net::OwnCharacterState own = FullBag();
  std::uint32_t turn = 0;
  for (auto _ : state) {
    const std::uint8_t from = AnySlot(turn);
    net::ApplyMove(own, {.Source = from, .Target = AnySlot(turn), .Count = 1});
  }
  state.SetItemsProcessed(static_cast<std::int64_t>(state.iterations()));
}
BENCHMARK(MoveInBag);

// Into the storage and out of it again.
void MoveBetweenBags(benchmark::State& state) {
  using enum net::MoveKind;
  net::OwnCharacterState own = FullBag();
  std::uint32_t turn = 0;
  for (auto _ : state) {
    const std::uint8_t slot = AnySlot(turn);
    net::ApplyMove(own, {.Kind = Deposit, .Source = slot, .Target = slot});
    net::ApplyMove(own, {.Kind = Withdraw, .Source = slot, .Target = slot});
  }
  state.SetItemsProcessed(static_cast<std::int64_t>(2 * state.iterations()));
}
BENCHMARK(MoveBetweenBags);

// What any answer has to do that names two slots: both are looked up.
void MoveYardstickFind(benchmark::State& state) {
  const net::OwnCharacterState own = FullBag();
  std::uint32_t turn = 0;
  for (auto _ : state) {
    benchmark::DoNotOptimize(net::ItemIn(own.Inventory, AnySlot(turn)));
    benchmark::DoNotOptimize(net::ItemIn(own.Inventory, AnySlot(turn)));
  }
  state.SetItemsProcessed(static_cast<std::int64_t>(state.iterations()));
}
BENCHMARK(MoveYardstickFind);

}  // namespace
