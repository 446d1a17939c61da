/*
 * Keeps a tally, by name, of what a player's deeds have led to. Hear subscribes to a session's
 * messages and counts those that pass a test, and hooks the packet log to count the requests sent.
 * Look is meant to be called again and again: it notes which windows are open and compares the
 * character's state with that of the look before. Both write into `all_`, which outlives a
 * session, while the subscriptions are replaced with each call of Hear. EveryRequest gives the
 * names that the requests counted can be held against.
 */
#include "dice/accomplished.h"

#include <algorithm>
#include <functional>

#include "automation/hunt/auto_hunt.h"
#include "engine/preferences/preferences.h"
#include "features/pets/pet_list.h"
#include "hud/registry/window_rows.h"
#include "net/guard/guard_packet.h"
#include "net/guard/map_pings.h"
#include "net/records/academy.h"
#include "net/records/buffs.h"
#include "net/records/capes.h"
#include "net/records/chat.h"
#include "net/records/entities.h"
#include "net/records/exchange.h"
#include "net/records/friends.h"
#include "net/records/growth.h"
#include "net/records/guild.h"
#include "net/records/letters.h"
#include "net/records/market.h"
#include "net/records/merchants.h"
#include "net/records/party.h"
#include "net/records/party_match.h"
#include "net/records/pets.h"
#include "net/records/quest_talks.h"
#include "net/records/server_questions.h"
#include "net/records/stall_network.h"
#include "net/records/stalls.h"
#include "net/records/storages.h"
#include "net/records/withdrawal.h"
#include "net/records/world.h"
#include "net/session/game_session.h"
#include "net/session/opcode_table.h"
#include "options/options_store.h"

namespace dice {
namespace {

// Of whoever plays; it was reached as often as it has grown, or has changed at all.
struct State {
  const char* What;
  std::size_t (*Now)(Player& player);
  // For values without an order, such as a hash, where a smaller number is as much a change as a
  // larger one.
  bool AnyChange = false;
};
// The place of a row here is also its place in the lists of `had_`. A rise counts once, however
// large it is: from 2 friends to 5 adds one.
constexpr State States[] = {
    {"= parties joined",
     [](Player& player) { return std::size_t{!player.Own().Party->Members.empty()}; }},
    {"= guilds joined", [](Player& player) { return std::size_t{player.Own().Guild->InGuild}; }},
    {"= unions joined",
     [](Player& player) { return std::size_t{!player.Own().Guild->UnionGuilds.empty()}; }},
    {"= guild wars", [](Player& player) { return player.Own().Guild->WarOpponents.size(); }},
    {"= academies joined",
     [](Player& player) { return std::size_t{player.Own().Academy->InAcademy}; }},
    {"= friends made", [](Player& player) { return player.Own().Friends->Friends.size(); }},
    {"= pets called", [](Player& player) { return player.Get<features::PetList>().All().size(); }},
    {"= errands in town done",
     [](Player& player) {
       return std::size_t{player.Get<automation::AutoHunt>().Engine().IsRestocked()};
     }},
    {"= options changed",
     [](Player& player) {
       // The hash stands for the whole text, so one number is enough to notice that some option is
       // different.
       return std::hash<std::string>()(
           player.Get<options::OptionsStore>().Current().DescribeOptions());
     },
     true},
    {"= layouts changed",
     [](Player& player) {
       return std::hash<std::string>()(player.Engine().Stored().Text("Tornvale.HudLayout"));
     },
     true},
};

// For answers that may also be a refusal: only a success counts.
template <class Message>
bool IsDone(const Message& answer) {
  return answer.Result.Done();
}
// For messages whose arrival is itself the event.
template <class Message>
bool Always(const Message&) {
  return true;
}

}  // namespace

Accomplished::Accomplished() {
  // Only the rows of the states are made here. Count adds those of the messages, Look those of the
  // windows, and a request gets its row when it is first sent.
  for (const State& state : States) all_[state.What] = 0;
}

template <class Message, class Fits>
void Accomplished::Count(net::GameSession& session, const char* what, Fits fits) {
  // Makes the row with 0 if it is new, and keeps what earlier sessions have counted; an assignment
  // would wipe that.
  all_[what] += 0;
  // The handler holds `this`, and `what` as a bare pointer: the tally must stay where it is while
  // subscribed, and the names must be literals.
  heard_.push_back(session.On<Message>([this, what, fits](const Message& message) {
    if (fits(message)) ++all_[what];
  }));
}

void Accomplished::Hear(net::GameSession& session) {
  // Lets go of the session before, so that nothing is counted twice.
  heard_.clear();
  session.PacketLogHook = [this](const net::Packet& packet, bool sent) {
    // Received packets get no row, and neither does a sent one that the table doesn't know; both
    // go uncounted.
    const auto* row =
        sent ? net::OpcodeTable::Game().FindRequest(net::ServerKind::Agent, packet) : nullptr;
    if (row) ++all_[std::string(Request) + std::string(row->Name)];
  };
  // The id is read when a message comes, not now, as the character may not have entered yet.
  const auto isOwn = [&session](std::uint32_t id) { return id == session.OwnCharacter().UniqueId; };
  // Of the character.
  Count<net::OwnCharacterReceived>(session, "= another character", [this](const auto& entered) {
    const std::string before = std::exchange(last_, entered.Name);
    return !before.empty() && before != entered.Name;
  });
  Count<net::SkillLearned>(session, "= skills learnt", IsDone<net::SkillLearned>);
  Count<net::MasteryRaised>(session, "= masteries raised", IsDone<net::MasteryRaised>);
  Count<net::SkillWithdrawn>(session, "= skills taken back", IsDone<net::SkillWithdrawn>);
  Count<net::EntityStateChanged>(session, "= risen", [isOwn](const auto& changed) {
    constexpr std::uint8_t Alive = 1;
    return changed.Kind == net::EntityStateChanged::Change::Life && changed.Value == Alive &&
           isOwn(changed.UniqueId);
  });
  Count<net::CapeAnswer>(session, "= capes worn", IsDone<net::CapeAnswer>);
  Count<net::QuestChanged>(session, "= quests taken", [](const auto& news) {
    return news.Change == net::QuestChanged::What::Added;
  });
  Count<net::QuestChanged>(session, "= quests ended", [](const auto& news) {
    return news.Change == net::QuestChanged::What::Finished;
  });
  // In town.
  Count<net::Repaired>(session, "= mended", [](const auto& mended) {
    return mended.Result.Done() && !mended.Things.empty();
  });
  Count<net::BoughtBack>(session, "= bought back", IsDone<net::BoughtBack>);
  Count<net::StorageOpened>(session, "= storages opened", Always<net::StorageOpened>);
  // Shares its row with the storage above, so the two are added up.
  Count<net::GuildStorageOpened>(session, "= storages opened", Always<net::GuildStorageOpened>);
  Count<net::GateAnswered>(session, "= gates passed",
                           [](const auto& answer) { return answer.Value == 1; });
  // With others.
  Count<net::ExchangeDone>(session, "= exchanges", Always<net::ExchangeDone>);
  Count<net::StallBought>(session, "= bought at stalls", IsDone<net::StallBought>);
  Count<net::StallSaleMade>(session, "= sold at his stall", Always<net::StallSaleMade>);
  Count<net::OfflineStallAnswer>(session, "= stalls left alone", [](const auto& answer) {
    return answer.Result == net::OfflineStallAnswer::Outcome::Started;
  });
  Count<net::NetworkBought>(session, "= bought in the network", IsDone<net::NetworkBought>);
  Count<net::MarketSold>(session, "= sold at the market", Always<net::MarketSold>);
  // The members include himself, so a party of one is nobody to learn beside. Losses and gains
  // without a source are left aside.
  Count<net::ExpChanged>(session, "= learnt beside mates", [&session](const auto& gain) {
    return gain.Experience > 0 && gain.SourceId != 0 &&
           session.OwnCharacter().Party->Members.size() > 1;
  });
  Count<net::ChatSent>(session, "= whispers", [](const auto& sent) {
    return sent.Result.Done() && sent.Kind == net::ChatKind::Whisper;
  });
  Count<net::ChatSent>(session, "= said to his own", [](const auto& sent) {
    using enum net::ChatKind;
    return sent.Result.Done() &&
           (sent.Kind == Party || sent.Kind == Guild || sent.Kind == Union || sent.Kind == Academy);
  });
  // Pings of others arrive by the same messages, so the sender's name decides.
  const auto ownPing = [&session](const net::MapPing& ping) {
    return ping.Sender == session.OwnCharacter().Name;
  };
  Count<net::PartyPinged>(session, "= places shown", ownPing);
  Count<net::GuildPinged>(session, "= places shown", ownPing);
  Count<net::RecallEnded>(session, "= recalls", Always<net::RecallEnded>);
  Count<net::LetterArrived>(session, "= letters", Always<net::LetterArrived>);
  // With pets.
  Count<net::RideChanged>(session, "= rides", [isOwn](const auto& ride) {
    return ride.Mounted && isOwn(ride.RiderId);
  });
  // Fed means that the number went up since it was told last. Told 500, 480 and 900, a pet counts
  // once: emplace stores the first, which then equals itself, and leaves a known value for the
  // exchange to compare and replace.
  Count<net::PetUpdated>(session, "= pets fed", [this](const auto& pet) {
    if (pet.Kind != net::PetUpdated::Change::Health) return false;
    const auto known = hunger_.emplace(pet.PetId, pet.Hunger);
    return pet.Hunger > std::exchange(known.first->second, pet.Hunger);
  });
}

// The table knows its rows by their numbers alone.
std::vector<std::string_view> Accomplished::EveryRequest() {
  // One more than 16 bits can hold, so the loop counts in an int; a 16-bit counter would start
  // over and never end.
  constexpr int Numbers = 0x10000;
  const auto& table = net::OpcodeTable::Game();
  std::vector<std::string_view> all;
  for (int number = 0; number < Numbers; ++number) {
    const auto opcode = static_cast<std::uint16_t>(number);
    if (const auto* row = table.FindRequest(net::ServerKind::Agent, opcode))
      all.push_back(row->Name);
    // The number is tried a second time as the first two bytes of a guard packet's body, high byte
    // first: 0x1234 becomes 0x12, 0x34.
    const net::Packet guards = net::MakeGuardCustomPacket([opcode](net::Packet& body) {
      body.WriteUInt8(static_cast<std::uint8_t>(opcode >> 8));
      body.WriteUInt8(static_cast<std::uint8_t>(opcode));
    });
    if (const auto* row = table.FindRequest(net::ServerKind::Agent, guards))
      all.push_back(row->Name);
  }
  // Sorted first, because unique drops only equal neighbours.
  std::ranges::sort(all);
  all.erase(std::unique(all.begin(), all.end()), all.end());
  return all;
}

void Accomplished::Look(Player& player) {
  hud::HudWindowRegistry& windows = player.Hud().Windows;
  // Adds 1 for each look that finds the window open, not for each opening: one left open for five
  // looks counts 5. A closed one adds 0, which still makes its row.
  for (const hud::WindowRow& row : hud::WindowRows())
    if (const hud::HudWindow* window = windows.Find(row.Name))
      all_[std::string(Window) + std::string(row.Name)] += window->IsOpen();
  // Kept by name, so that changing to a character who has a guild or friends already isn't taken
  // for joining or making them.
  std::vector<std::size_t>& had = had_[player.Own().Name];
  // Must be read before the resize, after which the list is no longer empty.
  const bool first = had.empty();
  had.resize(std::size(States));
  for (std::size_t i = 0; i < std::size(States); ++i) {
    // The first look only stores. Friends of 3, 5, 4 and 5 count twice: each rise adds one, and
    // the fall merely sets a new value to rise from.
    const std::size_t now = States[i].Now(player), before = std::exchange(had[i], now);
    if (first || now == before) continue;
    if (States[i].AnyChange || now > before) ++all_[States[i].What];
  }
}

}  // namespace dice
