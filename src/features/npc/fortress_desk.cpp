/*
 * Shows a fortress's services in the menu of whoever the server has named as its speaker, and
 * sends what one picks. What the server said last is kept in context_ and compared with the
 * present partner whenever the menu gathers its rows. From there a row opens a list, a service in
 * it asks yes or no, and only a yes sends a message.
 */
#include "features/npc/fortress_desk.h"

#include <fmt/format.h>

#include "features/npc/npc_talk.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/row_table.h"
#include "hud/hud_kit.h"
#include "hud/kit/short_text.h"
#include "net/session/game_session.h"

namespace features {

FortressDesk::FortressDesk(hud::HudKit& kit, const gamedata::GameDataContext& data, NpcTalk& talk,
                           NpcMenu& menu)
    : kit_(kit), data_(data), talk_(talk), menu_(menu) {
  // The menu keeps this function and calls it each time it gathers rows, so the desk must live as
  // long as the menu uses it.
  menu_.AddRows([this](NpcMenu::Rows& rows) { AddLists(rows); });
}

void FortressDesk::OnSession(net::GameSession& session) {
  session_ = &session;
  context_ = {};
  heard_.clear();
  heard_.push_back(session.On<net::FortressContext>([this](const net::FortressContext& context) {
    context_ = context;
    // The context may arrive after the menu has opened; made anew, the menu then gains the lists
    // or loses them.
    menu_.Refresh();
  }));
  heard_.push_back(session.On<net::FortressNotice>([this](const net::FortressNotice& notice) {
    if (notice.NpcId == talk_.NpcId()) talk_.EndTalk();
  }));
}

bool FortressDesk::SpeaksForFortress() const {
  // Zero stands for nobody: an empty context must not match a talk without a partner.
  return context_.NpcId != 0 && context_.NpcId == talk_.NpcId();
}

void FortressDesk::AddLists(NpcMenu::Rows& rows) {
  if (!SpeaksForFortress()) return;
  constexpr std::pair<List, std::string_view> Lists[] = {
      {List::Blessings, "Blessings"}, {List::Dungeons, "Dungeons"}, {List::Forge, "Forge"}};
  for (const auto& [list, word] : Lists) {
    const std::string name(kit_.Skin().Word(word));
    rows.push_back({.Text = name, .Act = [this, list = list, name] { ShowList(list, name); }});
  }
}

// Whoever doesn't hold it sees what there is; the rows are grey.
void FortressDesk::ShowList(List list, const std::string& name) {
  NpcMenu::Rows rows;
  for (const gamedata::FortressServiceRow& service :
       data_.Data().FortressServices->Of(context_.FortressId)) {
    if (service.In != list) continue;
    hud::NpcWindow::Row row{fmt::format("{}  {} {}", data_.LookUpText(service.NameKey),
                                        std::string_view(hud::GroupedNumber(service.Gold)),
                                        data_.LookUpTextOr("UIIT_STT_GOLD", "Gold")),
                            std::string(service.NameKey)};
    // The row holds a reference to the service, so the table must outlive the page.
    if (context_.Authority != 0) row.Act = [this, &service] { AskFor(service); };
    rows.push_back(std::move(row));
  }
  rows.push_back(menu_.Back());
  menu_.ShowPage({name, {}}, std::move(rows));
}

void FortressDesk::AskFor(const gamedata::FortressServiceRow& service) {
  // The partner's id and the whole service are copied into the answer, so a yes sends exactly what
  // was asked about.
  talk_.AskYesNo(std::string(data_.LookUpText(service.NameKey)),
                 fmt::format("{} {}", std::string_view(hud::GroupedNumber(service.Gold)),
                             data_.LookUpTextOr("UIIT_STT_GOLD", "Gold")),
                 [this, npc = talk_.NpcId(), service] {
                   if (service.In == List::Forge)
                     session_->Send(net::OrderFromForge{npc, service.Value});
                   else
                     session_->Send(net::ChooseAtFortress{npc, service.Value,
                                                          static_cast<std::uint8_t>(service.In)});
                 });
}

}  // namespace features
