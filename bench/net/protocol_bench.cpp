/*
 * Measures the way of incoming bytes: from enciphered wire data to packets, and from a spawn
 * packet to a listener. Each of the two has a yardstick that does only the unavoidable part, bare
 * Blowfish or a plain copy, over equal bytes or items so that the rates compare. BusyTraffic plays
 * a server against the given client and leaves that client with the keys for the returned bytes.
 */
#define OPENSSL_SUPPRESS_DEPRECATED
#include <benchmark/benchmark.h>
#include <openssl/blowfish.h>

#include "net/packet/packet_security.h"
#include "net/records/entities.h"
#include "net/session/game_session.h"

namespace {

constexpr std::size_t ReadSize = 16'384;

// Empties the queue of outgoing packets and joins their wire bytes in order.
engine::Bytes Outgoing(net::PacketSecurity& from) {
  engine::Bytes wire;
  for (auto& packet : from.TransferOutgoing())
    wire.insert(wire.end(), packet.Wire.begin(), packet.Wire.end());
  return wire;
}

// Enciphered packets of the sizes that a busy place sends: steps, and now and then somebody new.
engine::Bytes BusyTraffic(net::PacketSecurity& client) {
  net::PacketSecurity server(net::SecurityFlags::FromByte(0x0E));
  // The server speaks first and each pass feeds on what the one before has queued, so the order is
  // fixed.
  client.Recv(Outgoing(server));
  server.Recv(Outgoing(client));
  client.Recv(Outgoing(server));
  server.Recv(Outgoing(client));
  for (int i = 0; i < 4'000; ++i) {
    net::Packet packet(0xB021, true);
    // 500 packets of 180 bytes and 3,500 of 28 make 188,000 bytes of content.
    packet.WriteUInt8Array(engine::Bytes(i % 8 == 0 ? 180 : 28));
    server.Send(std::move(packet));
  }
  return Outgoing(server);
}

void ReceivePackets(benchmark::State& state) {
  net::PacketSecurity client;
  auto wire = BusyTraffic(client);
  for (auto _ : state)
    for (std::size_t at = 0; at < wire.size(); at += ReadSize) {
      // The cuts ignore packet borders, so client has to keep a begun packet until the next read;
      // the last read may be shorter.
      client.Recv(engine::ByteView(wire).subspan(at, std::min(ReadSize, wire.size() - at)));
      benchmark::DoNotOptimize(client.TransferIncoming());
    }
  state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * wire.size()));
}
BENCHMARK(ReceivePackets);

void ReceivePacketsYardstickBlowfish(benchmark::State& state) {
  net::PacketSecurity client;
  auto wire = BusyTraffic(client);
  BF_KEY key;
  // Any key will do: the blocks are decrypted in place again and again, and nobody looks at the
  // result.
  BF_set_key(&key, 8, reinterpret_cast<const unsigned char*>("01234567"));
  for (auto _ : state)
    for (std::size_t at = 0; at + 8 <= wire.size(); at += 8)
      BF_decrypt(reinterpret_cast<BF_LONG*>(&wire[at]), &key);
  state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * wire.size()));
}
BENCHMARK(ReceivePacketsYardstickBlowfish);

net::EntitiesSpawned Newcomers() {
  net::SpawnRecord player;
  player.Name = "A rather long name";
  player.GuildName = "Their guild";
  player.WornItems.resize(8);
  player.Buffs.resize(3);
  return {std::vector(100, player)};
}

// One item is one spawn record of a player, read and told to a listener.
void ReadSpawns(benchmark::State& state) {
  net::GameSession session;
  std::size_t heard = 0;
  // The handle is kept until the function ends, so that the listener stays registered during the
  // loop.
  auto listening = session.On<net::EntitiesSpawned>(
      [&](const net::EntitiesSpawned& spawned) { heard += spawned.Entities.size(); });
  auto packet = net::OpcodeTable::Game().Build(Newcomers());
  for (auto _ : state) session.InjectIncomingPacket(packet);
  // Counts what was really heard, 100 for each packet that arrives whole.
  state.SetItemsProcessed(static_cast<std::int64_t>(heard));
}
BENCHMARK(ReadSpawns);

// The same bytes, only copied.
void ReadSpawnsYardstickCopy(benchmark::State& state) {
  auto packet = net::OpcodeTable::Game().Build(Newcomers());
  for (auto _ : state) benchmark::DoNotOptimize(engine::Bytes(packet.GetBytes()));
  state.SetItemsProcessed(static_cast<std::int64_t>(state.iterations() * 100));
}
BENCHMARK(ReadSpawnsYardstickCopy);

}  // namespace
