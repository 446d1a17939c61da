/*
 * Reads damaged messages and damaged connection bytes. For messages, EachMessage and ReadMessage
 * share one layout, a little-endian number that picks the row of the opcode table and then the
 * body, so a new entry in that table gets its seeds without a change here. For connections, Hear
 * passes the bytes through a PacketSecurity, once as the client's side and once as the server's,
 * both starting from OpenLines.
 */
#include "fuzz/rows.h"
#include "net/packet/packet_security.h"
#include "net/records/field_reader.h"
#include "net/records/login.h"
#include "net/session/captcha_image.h"
#include "net/session/opcode_table.h"

namespace fuzz {
namespace {

using engine::Bytes;
using engine::ByteView;

// Items and skills of every shape, by their numbers.
struct AnyTables : net::RecordTables {
  std::optional<ItemKind> ItemKindOf(std::uint32_t refId) const override {
    // The answer depends on the number alone, so an input takes the same path each time. Number 7
    // is unknown; number 9 has TypeId2 1 and carries options.
    if (refId % 8 == 7) return {};
    return ItemKind{.TypeId2 = static_cast<std::uint8_t>(refId % 4),
                    .CarriesOptions = refId % 3 == 0,
                    .MostInStack = 50};
  }
  std::uint8_t SkillFlagsOf(std::uint32_t skill) const override {
    return static_cast<std::uint8_t>(skill);
  }
};

// The first two bytes choose the message, the others are its body.
void ReadMessage(ByteView bytes) {
  static const AnyTables tables;
  static const auto rows = net::OpcodeTable::Game().Events();
  if (bytes.size() < 2) return;
  // The remainder keeps any number within the table: with 300 rows, 301 picks row 1.
  const auto* row = rows[engine::LoadLittle<std::uint16_t>(bytes.data()) % rows.size()];
  row->Describe(bytes.subspan(2), &tables);
}
std::vector<Bytes> EachMessage() {
  std::vector<Bytes> seeds;
  const auto count = net::OpcodeTable::Game().Events().size();
  for (std::uint16_t i = 0; i < count; ++i)
    for (const std::uint8_t filling : {0, 1}) {
      // Two bytes for the number, written over the filling, and a body of 128 bytes, all 0 in one
      // seed and all 1 in the other.
      Bytes& seed = seeds.emplace_back(130, std::byte{filling});
      engine::StoreLittle(seed.data(), i);
    }
  return seeds;
}

void Hear(net::PacketSecurity& side, ByteView bytes) {
  side.TransferOutgoing();
  // In two parts, cut by what they say.
  const std::size_t cut = bytes.empty() ? 0 : std::to_integer<std::size_t>(bytes.back());
  // The last byte is the cut: ten bytes ending in 3 arrive as 3 and 7, ending in 200 as 10 and
  // none.
  const ByteView first = bytes.first(std::min(cut, bytes.size()));
  side.Recv(first);
  side.Recv(bytes.subspan(first.size()));
  side.TransferIncoming();
  side.TransferOutgoing();
}

std::vector<Bytes> OpenLines() {
  std::vector<Bytes> seeds;
  // Two neighbouring literals without a comma between them join into one seed, so this makes four.
  // The result is dereferenced unchecked, so the digits must stay valid hex.
  for (const char* hex :
       {"01000050000000",
        "0100005000000005000d60000001010002700300"
        "0d60000000aabb",
        "15000050000008010203040506070807000000ffffff7f05000000", "090000500000020102030405060708"})
    seeds.push_back(*engine::FromHex(hex));
  return seeds;
}

constexpr Row Rows[] = {
    {"message", ReadMessage, EachMessage},
    {"client-line",
     [](ByteView bytes) {
       net::PacketSecurity client;
       Hear(client, bytes);
     },
     OpenLines},
    {"server-line",
     [](ByteView bytes) {
       net::PacketSecurity server(net::SecurityFlags::FromByte(bytes.empty() ? 0 : 0x04));
       Hear(server, bytes);
     },
     OpenLines},
    {"image-code",
     [](ByteView bytes) { net::UnpackCaptcha(net::ReadRecord<net::ImageCodeReceived>(bytes)); }},
};

}  // namespace

std::span<const Row> MessageRows() {
  return Rows;
}

}  // namespace fuzz
