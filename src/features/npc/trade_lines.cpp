/*
 * Adds two notes to the merchant's menu, one on the fortress tax and one on the progress of safe
 * trades, and passes on the progress that the server reports by itself. The notes read the current
 * talk whenever they are asked, while the reports depend on what the last successful selection
 * said.
 */
#include "features/npc/trade_lines.h"

#include "features/messages/game_messages.h"
#include "features/npc/npc_menu.h"
#include "features/npc/npc_talk.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/region_rows.h"
#include "gamedata/tables/row_table.h"
#include "gamedata/texts/format_game_text.h"
#include "net/records/messages.h"
#include "net/records/selection.h"
#include "net/session/game_session.h"

namespace features {

namespace {

constexpr std::string_view Progress = "UIIT_MSG_SAFETRADE_PROGRESS_NUMBER";

}  // namespace

TradeLines::TradeLines(NpcMenu& menu, const NpcTalk& talk, const gamedata::GameDataContext& data,
                       GameMessages& messages)
    : messages_(messages) {
  // An empty string stands for no note: without a talk, without a fortress or with one that the
  // data doesn't know. The captured talk and data must outlive the menu's notes.
  menu.Notes.emplace_back([&talk, &data] {
    const net::NpcSelectAnswer* npc = talk.Current();
    const auto* fortress =
        npc && npc->FortressId != 0 ? data.Data().Fortresses->Find(npc->FortressId) : nullptr;
    if (!fortress) return std::string();
    return gamedata::FormatGameText(data.LookUpTextOr("SN_FORTRESS_SHOP_TAX", ""),
                                    {data.LookUpText(fortress->NameKey), std::int64_t{npc->Tax}});
  });
  menu.Notes.emplace_back([&talk, &data] {
    const net::NpcSelectAnswer* npc = talk.Current();
    if (!npc || npc->SafeTrade == 0 || npc->SafeTradeClosed != 0) return std::string();
    return gamedata::FormatGameText(
        data.LookUpTextOr(Progress, ""),
        {std::int64_t{npc->SafeTradeDone}, std::int64_t{npc->SafeTradeGoal}});
  });
}

void TradeLines::OnSession(net::GameSession& session) {
  heard_.clear();
  heard_.push_back(session.On<net::NpcSelectAnswered>([this](const net::NpcSelectAnswered& answer) {
    // A failed answer leaves the earlier state as it was.
    if (answer.Result.Done()) over_ = answer.SafeTrade != 0 && answer.SafeTradeClosed != 0;
  }));
  heard_.push_back(session.On<net::NpcMessage>([this](const net::NpcMessage& told) {
    // Both texts get the same two numbers, first those done, then the goal.
    const std::string text =
        messages_.TextOf(over_ ? "TVM_SAFETRADE_OVER" : Progress,
                         {std::to_string(told.Done), std::to_string(told.Goal)});
    told.Large == 1 ? messages_.Tell(text) : messages_.AddSystemLogLine(text);
  }));
}

}  // namespace features
