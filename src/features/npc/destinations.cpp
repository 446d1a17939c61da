/*
 * Offers the journeys and the revival point that an NPC or a door has, and sends the player's
 * choice to the server. The constructor registers the offers with the menu; picking one builds a
 * page of places from the tables, the own character and the tax of the current talk. A picked
 * place is checked against the same rules once more before the request goes out. OnSession must
 * have run before anything is picked, since the requests use its session.
 */
#include "features/npc/destinations.h"

#include <algorithm>
#include <fmt/format.h>

#include "engine/log/app_log.h"
#include "engine/log/log.h"
#include "features/npc/npc_menu.h"
#include "features/npc/npc_talk.h"
#include "features/own/own_character.h"
#include "features/targets/own_side.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/object_table.h"
#include "gamedata/tables/region_rows.h"
#include "gamedata/tables/teleport_rows.h"
#include "gamedata/texts/format_game_text.h"
#include "hud/hud_kit.h"
#include "hud/kit/short_text.h"
#include "net/records/merchants.h"
#include "net/records/quest_talks.h"
#include "net/session/game_session.h"
#include "rules/passages.h"
#include "rules/tables.h"
#include "rules/things.h"
#include "rules/trade.h"

namespace features {

using net::TalkOption;

Destinations::Destinations(const Services& services) : services_(services) {
  NpcMenu& menu = services_.Menu;
  menu.Offer(TalkOption::Destinations, {.Pick = [this] { ShowAll(); }, .Open = {}});
  menu.Offer(TalkOption::RevivalPoint, {.Pick = [this] { AskSetRevivePoint(); }, .Open = {}});
  menu.Offer(ToReturnPoint, {.Pick = [this] { RequestNpcTeleportByNpc(); }, .Open = {}});
  // A door that does nothing else asks at once.
  menu.Pages.emplace_back([this](const net::NpcSelectAnswer& answer) {
    // The list must hold this one option and nothing else. True tells the menu that the page has
    // been dealt with.
    if (answer.TalkOptions != std::vector{TalkOption::Destinations}) return false;
    ShowAll();
    return true;
  });
}

void Destinations::OnSession(net::GameSession& session) {
  session_ = &session;
  // There is a single subscription, so the assignment replaces that of an earlier session.
  heard_ = session.On<net::RevivalPointSet>(
      [this](const net::RevivalPointSet& answer) { Hear(answer); });
}

int Destinations::Tax() const {
  const net::NpcSelectAnswer* talk = services_.Talk.Current();
  // The tax depends on whether the own side holds the fortress; without a talk there is none.
  return talk ? rules::TaxFor(talk->Tax, services_.Side.HoldsFortress(talk->FortressId)) : 0;
}

std::int64_t Destinations::FareOf(std::uint32_t object,
                                  const gamedata::TeleportLinkRow& way) const {
  // For the NPC in the talk the server's own tax is used. For others it is taken from the fortress
  // that the tables put over them, and is 0 if the NPC or the fortress isn't found.
  if (services_.Talk.NpcRef() == object) return rules::FareOf(way, Tax());
  const gamedata::ObjectRow* npc = services_.Tables.Items().Find(object);
  const auto* fortress = npc ? rules::FortressOver(services_.Tables, npc->CodeName) : nullptr;
  return rules::FareOf(
      way, fortress ? rules::TaxFor(fortress->Tax, services_.Side.HoldsFortress(fortress->Id)) : 0);
}

void Destinations::ShowAll() {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  const auto text = [this](std::string_view key, std::string_view otherwise) {
    return services_.Data.LookUpTextOr(key, otherwise);
  };
  NpcMenu::Rows rows;
  for (const rules::Passage& passage :
       rules::PassagesOf(services_.Tables, services_.Talk.NpcRef())) {
    // Without an own character nothing is open. Closed places stay on the page, but get no action
    // further down.
    const bool open = own && !passage.Way->Odd && rules::IsOpenTo(*own, *passage.Way);
    hud::NpcWindow::Row& row = rows.emplace_back();
    row.Key = passage.To->Name;
    row.Text = text(passage.To->Name, passage.To->Name);
    // A free journey shows no price at all instead of a 0.
    if (const std::int64_t fare = rules::FareOf(*passage.Way, Tax()); fare > 0)
      row.Text += fmt::format("   {} {}", std::string_view(hud::GroupedNumber(fare)),
                              text("UIIT_STT_GOLD", "Gold"));
    // Shown on any closed row that has a lowest level, even if something else keeps it closed.
    if (!open && passage.Way->LevelFrom > 0)
      row.Text += "   " + gamedata::FormatGameText(text("UIIT_STT_LV_LEVEL", "Lv %d"),
                                                   {passage.Way->LevelFrom});
    // The passage is copied, because the list it comes from is gone once the page is built.
    if (open) row.Act = [this, passage] { RequestNpcTeleport(passage); };
  }
  const net::NpcSelectAnswer* talk = services_.Talk.Current();
  // A door with this one option has no menu to go back to.
  if (talk && talk->TalkOptions.size() > 1) rows.push_back(services_.Menu.Back());
  services_.Menu.ShowPage({std::string(text("UIIT_CTL_TELEPORT_TARGET", "Go there")), {}},
                          std::move(rows));
}

// The rows are deaf until the answer: nobody pays twice.
bool Destinations::RequestNpcTeleport(const rules::Passage& passage) {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  if (!own) return false;
  // Zero means that nothing stands in the way. Any other code is shown as the shop's refusals are,
  // and nothing is sent.
  if (const std::uint16_t code = rules::RefusalOf(*own, *passage.Way, Tax())) {
    services_.Kit.ShowGameMessage(net::StoreRefused::Messages, code);
    return false;
  }
  const std::uint32_t npc = services_.Talk.NpcId();
  // The fee in the log is the plain one of the table, without the tax that the row on the page
  // includes.
  engine::LogGame(fmt::format("Teleport 0x705A npc {} kind 2 to {} ({}, fee {}){}", npc,
                              passage.To->Id,
                              services_.Data.LookUpTextOr(passage.To->Name, passage.To->Name),
                              passage.Way->Fee, session_->IsOnline() ? "" : " offline"));
  const bool sent = session_->Send(net::Teleport{npc, net::Teleport::Way::ToPlace, passage.To->Id});
  // Waits only for a request that really went out; otherwise the rows would stay deaf with no
  // answer to come.
  if (sent) services_.Menu.Wait();
  return sent;
}

// Takes the journey without a pick by the player. False if the talk doesn't offer journeys, the
// place isn't among them, or the request is refused or not sent.
bool Destinations::TravelTo(std::uint32_t place) {
  if (!services_.Talk.Offers(TalkOption::Destinations)) return false;
  const auto passages = rules::PassagesOf(services_.Tables, services_.Talk.NpcRef());
  const auto there = std::ranges::find_if(
      passages, [place](const rules::Passage& passage) { return passage.To->Id == place; });
  if (there == passages.end()) return false;
  // The page comes first, so that it is the one left waiting. It draws up a list of its own, so
  // the passage found above stays valid.
  ShowAll();
  return RequestNpcTeleport(*there);
}

void Destinations::RequestNpcTeleportByNpc() {
  if (session_->Send(net::TeleportService{services_.Talk.NpcId()})) services_.Menu.Wait();
}

void Destinations::AskSetRevivePoint() {
  // The NPC is noted when the question is put, so a late yes still goes to the one who asked.
  services_.Talk.AskYesNo(
      gamedata::FormatGameText(
          services_.Data.LookUpTextOr("UIIT_MSG_MSGBOX_SETREBIRTH_CURPOS", "%s"),
          {services_.Kit.ZoneName}),
      std::string(services_.Data.LookUpTextOr("UIIT_MSG_MSGBOX_SETREBIRTH_ASKCERTIFY", "")),
      [this, npc = services_.Talk.NpcId()] { session_->Send(net::SetRevivalPoint{npc}); });
}

void Destinations::Hear(const net::RevivalPointSet& answer) {
  constexpr int Requests = 5;  // a kind of lines in the system log
  if (answer.Result.Done())
    services_.Kit.AddSystemLogLine(
        services_.Data.LookUpTextOr("UIIT_MSG_STATE_REBIRTH_POINT_APPOINT", ""), Requests);
  else
    services_.Kit.ShowGameMessage(net::StoreRefused::Messages, answer.Result.Code);
}

}  // namespace features
