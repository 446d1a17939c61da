/*
 * Keeps track of which players talk to which townsfolk and gates, and settles what those offer. A
 * change of selection ends the old talk and begins the new one; a player who leaves ends his.
 * Whoever knows an option registers it through Offer, with a test on the object's row and an
 * answer. Describe and Choose both rest on OffersOf, so what is granted agrees with the menu
 * shown, as long as the settings stay the same.
 */
#include "realm/world/talks.h"

#include <algorithm>
#include <optional>
#include <set>
#include <utility>

#include "realm/realm.h"
#include "realm/world/movement.h"

namespace realm {
namespace {

constexpr std::chrono::seconds Lingers{3};  // before he turns to his work again
constexpr std::uint16_t NobodyThere = 0x1812;
constexpr float Earshot = 1'200;  // units; some gates are wide

struct Talk {
  std::set<std::uint32_t> With;          // players
  std::optional<std::uint16_t> Usually;  // where he looks while nobody talks to him
};

bool Listens(const Entity& one) {
  return one.Kind() == net::EntityKind::Npc || one.Kind() == net::EntityKind::Gate;
}

}  // namespace

Talks::Talks(Realm& realm) : realm_(realm) {
  // Choosing the same one again ends the talk and begins it anew, so Ended is raised then too.
  realm.Keep(realm.Selected.Subscribe([this](Client& client, std::uint32_t before) {
    End(client, before);
    Begin(client, client.Selected);
  }));
  realm.Keep(realm.Left.Subscribe(
      [this](Client& client) { End(client, std::exchange(client.Selected, 0)); }));
}

void Talks::Offer(net::TalkOption option, Offers offers, Answer answer) {
  On(option, std::move(answer));
  offers_.emplace_back(option, std::move(offers));
}

std::vector<net::TalkOption> Talks::OffersOf(const Entity& npc) const {
  // Set, this replaces the whole menu, for whomever it is asked.
  if (!realm_.Settings.OnlyOffers.empty()) return realm_.Settings.OnlyOffers;
  std::vector<net::TalkOption> all;
  const gamedata::ObjectRow* row = realm_.Tables.Items().Find(npc.Shown.RefId);
  for (const auto& [option, offers] : offers_)
    if (row && offers(*row)) all.push_back(option);
  // Gates, and people who offer destinations, keep just what was registered. For others the
  // options of the settings come first and are not repeated: A, B, C with C, D in the settings
  // becomes C, D, A, B.
  const bool leads = std::ranges::find(all, net::TalkOption::Destinations) != all.end();
  if (npc.Kind() != net::EntityKind::Npc || leads) return all;
  const auto& first = realm_.Settings.Offers;
  std::erase_if(
      all, [&first](net::TalkOption one) { return std::ranges::find(first, one) != first.end(); });
  all.insert(all.begin(), first.begin(), first.end());
  return all;
}

bool Talks::IsOffered(const Entity& npc, net::TalkOption option) const {
  const auto all = OffersOf(npc);
  return std::ranges::find(all, option) != all.end();
}

// Whoever talks to somebody of the town has his face.
void Talks::Begin(Client& client, std::uint32_t npc) {
  Entity* one = realm_.Entities.Find(npc);
  if (!one || !Listens(*one)) return;
  Talk& talk = one->Kept.Of<Talk>();
  // Noted once and then kept. A second player finds him already turned to the first, and that
  // angle must not pass for his usual one.
  if (!talk.Usually) talk.Usually = one->Angle();
  talk.With.insert(client.Body->Id());
  if (one->Kind() == net::EntityKind::Npc)
    realm_.Use<Movement>().Turn(
        *one, AngleTo(one->Walk.PointAt(realm_.Now()), client.Body->Walk.PointAt(realm_.Now())));
}

void Talks::End(Client& client, std::uint32_t npc) {
  Entity* one = realm_.Entities.Find(npc);
  // Nothing was erased if this player didn't talk to him, so Ended is raised once for each talk
  // that had begun.
  if (!one || one->Kept.Of<Talk>().With.erase(client.Body->Id()) == 0) return;
  Ended.Raise(client, npc);
  if (one->Kind() != net::EntityKind::Npc) return;
  // The number is kept rather than the pointer, because he may be gone in three seconds. He is
  // looked up again, and stays as he is if somebody talks to him by then.
  realm_.Clock.After(Lingers, [this, npc] {
    Entity* now = realm_.Entities.Find(npc);
    const Talk* talk = now ? &now->Kept.Of<Talk>() : nullptr;
    if (talk && talk->With.empty() && now->Angle() != talk->Usually)
      realm_.Use<Movement>().Turn(*now, *talk->Usually);
  });
}

Entity* Talks::PartnerOf(const Client& client, std::uint32_t npc) {
  Entity* one = client.Body ? realm_.Entities.Find(npc) : nullptr;
  if (!one || !one->Kept.Of<Talk>().With.contains(client.Body->Id())) return nullptr;
  const Time now = realm_.Now();
  // Distance is measured anew at each call, and being too far doesn't end the talk: whoever comes
  // back within 1200 units is a partner again.
  return Distance(one->Walk.PointAt(now), client.Body->Walk.PointAt(now)) <= Earshot ? one
                                                                                     : nullptr;
}

void Talks::Describe(Entity& npc, net::NpcSelectAnswer& answer) const {
  answer.TalkOptions = OffersOf(npc);
  if (!answer.TalkOptions.empty())
    answer.Option = static_cast<std::uint8_t>(answer.TalkOptions.front());
  if (realm_.Settings.SafeTrade) {
    answer.SafeTrade = 1;
    answer.SafeTradeGoal = 8;
  }
  // Raised last, so that subscribers find the menu already filled in.
  Described.Raise(answer, npc);
}

void Talks::Choose(Client& client, const net::ChooseTalkOption& choice) {
  Entity* npc = PartnerOf(client, choice.NpcId);
  // Not talking, standing too far off and asking for what isn't offered all get the same refusal.
  if (!npc || !IsOffered(*npc, choice.Option))
    return client.Send(net::TalkOptionAnswered{net::Result::Refused(NobodyThere)});
  client.Send(net::TalkOptionAnswered{{}, choice.Option});
  Give(choice.Option, client, *npc);  // whoever offers it answers
}

void AddTalks(Realm& realm) {
  auto& talks = realm.Use<Talks>();
  realm.On<net::ChooseTalkOption>([&talks](Client& client, const net::ChooseTalkOption& choice) {
    talks.Choose(client, choice);
  });
  realm.On<net::EndTalk>([&talks](Client& client, const net::EndTalk& wish) {
    talks.End(client, wish.NpcId);
    client.Send(net::NpcTalkEnded{});
  });
}

}  // namespace realm
