/*
 * Stages an exchange between the own character and a made-up partner, in one of two ways.
 * StageExchange lets the realm ask, accept, lay out and offer, and returns the way to send her off
 * again. The -fakeexchange switch runs Play, a timed routine that goes through the client's own
 * features and window and logs both the net state and the button along the way; its scene word
 * decides how far it gets. Reports is shared by that routine and its take-back. Both ways find the
 * partner by her name, so one who is there already is used again.
 */
#include "devtools/staging/exchange_staging.h"

#include <fmt/format.h>
#include <memory>

#include "engine/core/routine.h"
#include "engine/log/app_log.h"
#include "engine/platform/texts.h"
#include "features/players/exchange_requests.h"
#include "features/players/player_exchange.h"
#include "hud/game_hud.h"
#include "net/records/bag_rules.h"
#include "net/records/guild.h"
#include "realm/groups/exchanges.h"
#include "realm/realm.h"
#include "realm/world/outfits.h"
#include "realm/world/stand_ins.h"
#include "world/player/player_controller.h"

namespace devtools {
namespace {

constexpr const char *Partner = "Isolde", *Weavers = "Weavers";
constexpr std::uint32_t WeaversId = 2;

// Own().Exchange has to be set. Play calls this anew after each wait instead of keeping the
// reference.
const net::ExchangeState& Exchange(const Stage& stage) {
  return *stage.Own().Exchange;
}

void ReportFakeExchange(const Stage& stage, std::string_view label) {
  const net::ExchangeState& now = Exchange(stage);
  const hud::ExchangeWindow& window = *stage.Hud().Exchange;
  // The window's next step is logged beside the net state, so a button that disagrees with the
  // confirmations shows up in a single log line.
  const auto button = window.NextStep();
  engine::LogGame(fmt::format(
      "FAKEEXCHANGE {} | active {} mine {} theirs {} pending {} approved {} button {} [{}] log "
      "lines {}",
      label, engine::TruthText(now.Active), engine::TruthText(now.OwnConfirmed),
      engine::TruthText(now.PartnerConfirmed), engine::TruthText(now.Pending),
      engine::TruthText(now.Approved), button.Enabled ? "on" : "off", button.Label,
      window.CountLines()));
}

// She accepts what she is asked, and is a guild mate unless strangers are wanted.
std::uint32_t BringPartner(const Stage& stage, bool stranger) {
  // Written by the lambda through a reference, so the id counts on Ask having run it before
  // returning.
  std::uint32_t id = 0;
  stage.Ask([&](realm::Realm& realm, realm::Client& player) {
    // A partner who is already there comes back unchanged: the stranger flag and the guild below
    // are only looked at for a new one.
    if (const realm::PracticeCharacter* there = realm.Characters.Find(Partner)) {
      id = there->State.UniqueId;
      return;
    }
    constexpr float Beside = 25;
    net::SpawnRecord shown = realm::MadeUpPlayer(Partner, true);
    const net::GuildInfo& guild = *player.Character->State.Guild;
    if (!stranger && guild.InGuild) {
      shown.GuildId = guild.GuildId;
      shown.GuildName = guild.Name;
    }
    // The player may be walking, so his place is worked out for the realm's present moment, then
    // shifted and put on the ground.
    shown.Position =
        realm.Ground.OnGround(realm::Aside(player.Body->Walk.At(realm.Now()), Beside, Beside));
    realm::PracticeCharacter& one = realm.Use<realm::StandIns>().Come(shown);
    one.Kept.Of<realm::Manner>().Accepts = true;
    id = one.State.UniqueId;
  });
  return id;
}

void JoinGuild(const Stage& stage) {
  stage.Ask([](realm::Realm&, realm::Client& player) {
    net::GuildInfo& guild = *player.Character->State.Guild;
    // A guild the character already has is kept; the partner then takes that one over. Otherwise
    // the realm's record is filled first and then sent, so that realm and client agree.
    if (guild.InGuild) return;
    guild.InGuild = true;
    guild.GuildId = WeaversId;
    guild.Name = Weavers;
    player.Send(net::GuildReceived{guild});
  });
}
void LeaveGuild(const Stage& stage) {
  stage.Ask([](realm::Realm&, realm::Client& player) {
    net::GuildInfo& guild = *player.Character->State.Guild;
    // Both id and name must match, so only the guild made up by JoinGuild is dissolved. A guild
    // with id 2 and another name stays.
    if (guild.GuildId != WeaversId || guild.Name != Weavers) return;
    guild = {};
    player.Send(net::GuildReceived{guild});
  });
}

void PartnerOffers(const Stage& stage) {
  stage.Order("!partner offer 61401 25");
  stage.Order("!partner gold 150000");
}

void OfferBoth(const Stage& stage) {
  PartnerOffers(stage);
  auto& exchange = stage.Get<features::PlayerExchange>();
  // Goes over a copy, because the inventory may change while the answers come in. Slots before the
  // bag are skipped.
  for (const net::InventoryItem& item : std::vector(stage.Own().Inventory)) {
    if (item.Slot < net::FirstBagSlot) continue;
    exchange.PlaceExchangeItem(item);
    stage.Ask([](realm::Realm&, realm::Client&) {});  // the answer has come
    // One thing on the table is enough. If an item was not taken, LaidOut is still empty and the
    // next one is tried.
    if (stage.Own().LaidOut.any()) return;
  }
}

// What the developer himself does is reported as well.
struct Reports {
  // An ended exchange without success does not tell who left, so this has to be set before the
  // partner is ordered to cancel.
  bool PartnerLeaves = false;
  std::vector<engine::Subscription> Heard;
};

void Hear(const Stage& stage, Reports& reports) {
  net::GameSession& session = stage.Session();
  // Dropping the earlier subscriptions keeps a second call from logging each message twice.
  reports.Heard.clear();
  // The message argument is there only so that its type can be deduced; its value is not used.
  const auto report = [&]<class Message>(const Message&, const char* label) {
    reports.Heard.push_back(
        session.On<Message>([&stage, label](const Message&) { ReportFakeExchange(stage, label); }));
  };
  report(net::OwnConfirmed(), "0xB082 {1}");
  report(net::PartnerConfirmed(), "0x3086 the partner confirmed");
  report(net::OwnApproved(), "0xB083 {1}");
  reports.Heard.push_back(
      session.On<net::ExchangeOpened>([&stage](const net::ExchangeOpened& opened) {
        if (opened.Result.Done()) ReportFakeExchange(stage, "opened");
      }));
  reports.Heard.push_back(
      session.On<net::ExchangeEnded>([&stage, &reports](const net::ExchangeEnded& ended) {
        ReportFakeExchange(stage, ended.Success           ? "0x3087 done"
                                  : reports.PartnerLeaves ? "the partner cancelled"
                                                          : "we cancelled");
      }));
}

engine::Routine Answer(const Stage& stage, std::optional<std::string> answer) {
  stage.Order("!partner ask");
  ReportFakeExchange(stage, "request box up");
  // Without an answer the box stays up for somebody to tap. With one, "yes" accepts after three
  // seconds and any other word refuses.
  if (!answer) co_return;
  co_await engine::Seconds(3);
  const bool accepts = *answer == "yes";
  accepts ? stage.Hud().Questions.Confirm() : stage.Hud().Questions.Close();
  ReportFakeExchange(stage, accepts ? "request accepted" : "request refused");
}

// "open", unless another word stands there.
engine::Routine Play(const Stage& stage, std::shared_ptr<Reports> reports, Words words) {
  const std::string scene = words.Value().empty() ? "open" : engine::ToLower(words.Value());
  const auto active = [&stage] { return Exchange(stage).Active; };
  co_await engine::Seconds(2);
  // Checked after the wait, as the world may have been left meanwhile. Nothing has been changed up
  // to here.
  if (!stage.Session().IsAlone() || !stage.InWorld()) co_return;
  Hear(stage, *reports);
  ReportFakeExchange(stage, "stage " + scene);
  const bool stranger = words.Has("-fakestranger");
  // Has to come before BringPartner, which copies the player's guild into the partner's record as
  // she appears.
  if (!stranger) JoinGuild(stage);
  const std::uint32_t partner = BringPartner(stage, stranger);
  if (scene == "request") {
    co_await Answer(stage, words.ValueOf("-fakeexchangeanswer"));
  } else {
    stage.Get<features::ExchangeRequests>().AskExchangeRequest(partner);
    ReportFakeExchange(stage, "asked");
  }
  co_await engine::Seconds(3);
  // A request that was refused, or not accepted within these three seconds, ends the scene here.
  if (!active()) co_return;
  OfferBoth(stage);
  ReportFakeExchange(stage, "both sides offered");
  if (scene == "cancel") {
    co_await engine::Seconds(3);
    reports->PartnerLeaves = true;
    stage.Order("!partner cancel");
  }
  // "open", "request" and "cancel" stop at this point; only "confirm" and "approve" press the
  // button.
  if (scene != "confirm" && scene != "approve") co_return;
  co_await engine::Seconds(2);
  stage.Hud().Exchange->PressExchangeAction();
  ReportFakeExchange(stage, "pressed Confirm");
  if (scene == "confirm") co_return;
  // Approving needs both confirmations. The check for an exchange that is over keeps the routine
  // from waiting forever after a cancel.
  co_await engine::Until([&] {
    return !active() || (Exchange(stage).OwnConfirmed && Exchange(stage).PartnerConfirmed);
  });
  co_await engine::Seconds(1.5);
  stage.Hud().Exchange->PressExchangeAction();
  ReportFakeExchange(stage, "pressed Approve");
}

}  // namespace

// The realm does it all: whoever takes pictures lets the client send nothing.
TakeBack StageExchange(const Stage& stage) {
  // She comes as a stranger, so no guild has to be made up and the take-back has only her to
  // remove.
  const std::uint32_t partner = BringPartner(stage, true);
  stage.Ask([partner](realm::Realm& realm, realm::Client& player) {
    constexpr std::size_t Things = 3;
    constexpr std::uint64_t Gold = 12'500;
    auto& exchanges = realm.Use<realm::Exchanges>();
    realm::PracticeCharacter& own = *player.Character;
    exchanges.Ask(own, partner);
    // The realm answers in the partner's name within the same call, so the exchange can be filled
    // right after.
    realm.Use<realm::Invitations>().Answer(*realm.Entities.Find(partner)->Character,
                                           net::InvitationKind::Exchange, true);
    // The count and the verdict are asked again for each item, since every thing laid out changes
    // them: at most three go down, and what may not be placed is passed over.
    for (const net::InventoryItem& item : std::vector(own.State.Inventory))
      if (own.State.LaidOut.count() < Things &&
          rules::VerdictOnPlacing(own.State, realm.Tables, item.Slot, {}).Allowed)
        exchanges.LayOut(own, item.Slot);
    // Never offers more than he owns: with 9,000 gold it is 9,000, with 50,000 it is 12,500.
    exchanges.OfferGold(own, std::min(Gold, own.State.Gold));
  });
  PartnerOffers(stage);
  return [&stage] {
    stage.Ask([](realm::Realm& realm, realm::Client&) {
      if (realm::PracticeCharacter* one = realm.Characters.Find(Partner))
        realm.Use<realm::StandIns>().Go(*one);
    });
  };
}

void AddExchangeStaging(Stage& stage) {
  stage.Details({"-fakeexchangeanswer", "-fakestranger"});
  stage.Scene("-fakeexchange", app::SwitchMoment::SpawnsPlaced, [&stage](const Words& words) {
    // Held by both the routine and the take-back, as the message handlers refer to it.
    const auto reports = std::make_shared<Reports>();
    return AllOf({[&stage, reports] {
                    reports->Heard.clear();
                    LeaveGuild(stage);
                  },
                  stage.Run(Play(stage, reports, words))});
  });
}

}  // namespace devtools
