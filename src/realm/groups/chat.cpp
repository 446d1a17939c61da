/*
 * Passes on what players say to those who may hear it, and answers the speaker with an echo. A
 * line of chat is first tried as an order, then held against the speaker's silence, and then sent
 * by its kind: to those around, to the other players, to one by name, or to those whom Hears finds
 * in the same group. The echo carries a refusal if the receiver or the channel isn't there. A bell
 * from the bag goes through Ring instead, which spends it and announces the line.
 */
#include "net/records/chat.h"

#include "net/records/bag_rules.h"
#include "realm/groups/academy_hall.h"
#include "realm/groups/parties.h"
#include "realm/groups/stalls.h"
#include "realm/groups/unions.h"
#include "realm/realm.h"
#include "rules/things.h"

namespace realm {
namespace {

constexpr std::uint16_t NobodyThere = 0x2002, NoChannel = 0x2003;

// Whoever has said too much may not speak for a while.
struct Silence {
  Time Until{};
};

void Hush(const Realm& realm, Client& client, std::uint8_t seconds) {
  // The end is set anew, not added to: with 10 at second 50 he is silent until 60, and 0 lets him
  // speak at once.
  client.Character->Kept.Of<Silence>().Until = realm.Now() + std::chrono::seconds(seconds);
  client.Send(net::ChatRestricted{seconds});
}

net::ChatLineReceived LineOf(const Client& sender, const net::SendChat& said) {
  net::ChatLineReceived line;
  line.Kind = said.Kind;
  line.SenderId = sender.UniqueId();
  line.Sender = sender.Character->State.Name;
  line.Text = said.Text;
  line.Item = said.Item;
  return line;
}

// He is in the speaker's party, guild, union or academy; so is the speaker, if he has one.
bool Hears(Realm& realm, const Client& speaker, const Client& other, net::ChatKind channel) {
  const Guild* guild = realm.Guilds.Of(*speaker.Character);
  const Guild* his = realm.Guilds.Of(*other.Character);
  switch (channel) {
    case net::ChatKind::Party:
      return realm.Use<Parties>().AreTogether(*speaker.Character, *other.Character);
    case net::ChatKind::Guild:
      // Two players without a guild both have null here, so equality alone would make them one
      // guild.
      return guild && guild == his;
    case net::ChatKind::Union:
      return guild && his && realm.Use<Unions>().AreTogether(*guild, *his);
    default: {
      auto& academies = realm.Use<AcademyHall>();
      const Academy* academy = academies.Of(*speaker.Character);
      return academy && academy == academies.Of(*other.Character);
    }
  }
}

// Everybody hears it, the speaker too, and one bell of his bag is gone.
void Ring(Realm& realm, Client& sender, const net::SendWholeChat& said) {
  net::OwnCharacterState& own = sender.Character->State;
  const net::ItemUsed rung = rules::PlanRing(own, realm.Tables, said.Slot);
  // The plan is sent even if it fails, so that the speaker learns of it; the count changes only
  // when it is done.
  sender.Send(rung);
  if (!rung.Result.Done()) return;
  net::SetCount(own, said.Slot, rung.CountLeft);
  realm.Announce(LineOf(sender, {net::ChatKind::Global, "", said.Text, said.Item}));
}

}  // namespace

void AddChat(Realm& realm) {
  realm.On<net::SendChat>([&realm](Client& sender, const net::SendChat& said) {
    // Orders come before the silence, so a hushed player can still give them; other lines of his
    // get no echo.
    if (realm.Obeys(sender, said.Text)) return;
    if (realm.Now() < sender.Character->Kept.Of<Silence>().Until) return;
    net::ChatSent echo{{}, said.Kind, said.Receiver, said.Text};
    auto line = LineOf(sender, said);
    switch (said.Kind) {
      case net::ChatKind::All:
        realm.Entities.Tell(*sender.Body, line, &sender);
        break;
      case net::ChatKind::Global:
        for (const Entity* player : realm.Entities.Players())
          if (player != sender.Body) player->Player->Send(line);
        break;
      case net::ChatKind::Whisper:
        if (auto* receiver = realm.FindPlayer(said.Receiver)) {
          receiver->Send(line);
          break;
        }
        // Reached only when no such player was found, as the break above leaves the switch.
        echo.Result = net::Result::Refused(NobodyThere);
        break;
      case net::ChatKind::Party:
      case net::ChatKind::Guild:
      case net::ChatKind::Union:
      case net::ChatKind::Academy:
        // Asked with the speaker on both sides, Hears tells whether he has such a group at all.
        if (!Hears(realm, sender, sender, said.Kind))
          echo.Result = net::Result::Refused(NoChannel);
        else
          for (const Entity* player : realm.Entities.Players())
            if (player != sender.Body && Hears(realm, sender, *player->Player, said.Kind))
              player->Player->Send(line);
        break;
      case net::ChatKind::Stall:
        if (!realm.Use<Stalls>().Say(*sender.Character, line))
          echo.Result = net::Result::Refused(NoChannel);
        break;
      default:
        echo.Result = net::Result::Refused(NoChannel);
    }
    sender.Send(echo);
  });
  realm.On<net::SendWholeChat>(
      [&realm](Client& sender, const net::SendWholeChat& said) { Ring(realm, sender, said); });
  // "!hush 10": he may not speak for so many seconds.
  realm.OnOrder("hush", [&realm](Client& client, const Order& order) {
    Hush(realm, client, order.Number<std::uint8_t>(0));
  });
}

}  // namespace realm
