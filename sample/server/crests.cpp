/*
 * Answers requests for crests with a picture drawn on the spot. The number and the kind alone
 * decide it, so nothing is stored and the same question gets the same crest; whether such a guild
 * exists is not asked.
 */
#include <array>
#include <map>

#include "net/records/guild.h"
#include "realm/realm.h"
#include "sample/files/paint/canvas.h"
#include "sample/server/doors.h"

// Every guild has a crest, and so has every union: two dyes and a charge, by its number.
namespace sample {
namespace {

constexpr double Size = 32;

engine::Bytes AsPng(const Canvas& canvas) {
  engine::Bytes bytes;
  // cairo hands over the PNG in pieces, so each is appended. The callback is a plain C function
  // and cannot capture; the bytes reach it through the last argument.
  cairo_surface_write_to_png_stream(
      canvas.Surface(),
      [](void* to, const unsigned char* data, unsigned count) {
        const auto* from = reinterpret_cast<const std::byte*>(data);
        static_cast<engine::Bytes*>(to)->insert(static_cast<engine::Bytes*>(to)->end(), from,
                                                from + count);
        return CAIRO_STATUS_SUCCESS;
      },
      &bytes);
  return bytes;
}

engine::Bytes CrestOf(std::uint32_t guild, net::CrestKind kind) {
  constexpr std::array Dyes{dye::Madder, dye::Indigo, dye::Moss, dye::Plum, dye::Cold};
  // A step of 2 among five dyes never meets itself. Guild 7 gets Moss (7 % 5 = 2) and Cold (9 % 5
  // = 4). With the even and odd patterns below, crests repeat every ten numbers.
  const Colour field = Dyes[guild % Dyes.size()], other = Dyes[(guild + 2) % Dyes.size()];
  const bool isUnion = kind == net::CrestKind::Union;
  const Outline edge = isUnion ? Outline::Disc(16, 16, 14)
                               : Outline(
                                     "M 3 3 L 29 3 L 29 15 C 29 23 23 27 16 30 "
                                     "C 9 27 3 23 3 15 Z");
  Canvas canvas(Size, Size, 1);
  canvas.Fill(edge, field);
  canvas.Inside(edge, [&] {
    if (guild % 2 == 0)
      canvas.Fill(Outline::Box(16, 0, 16, Size), other);
    else
      canvas.Fill(Outline("M 0 32 L 16 12 L 32 32 Z"), other);
  });
  canvas.Fill(Outline::Disc(16, isUnion ? 16 : 12, 5), dye::Saffron);
  // Drawn last, so that the rim covers the border of the field and the pattern.
  canvas.Stroke(edge, dye::Rim, 2);
  return AsPng(canvas);
}

}  // namespace

void AddCrests(realm::Realm& realm, const Entrance&) {
  realm.On<net::AskCrest>([](realm::Client& client, const net::AskCrest& ask) {
    client.Send(net::CrestReceived{.GuildId = ask.GuildId,
                                   .Kind = ask.Kind,
                                   .Stamp = 1,
                                   .Picture = CrestOf(ask.GuildId, ask.Kind)});
  });
}

}  // namespace sample
