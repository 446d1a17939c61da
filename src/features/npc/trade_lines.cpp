#include "features/npc/trade_lines.h"

#include "features/npc/npc_menu.h"
#include "features/npc/npc_talk.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/region_rows.h"
#include "gamedata/tables/row_table.h"
#include "gamedata/texts/format_game_text.h"

namespace features {

void AddTradeLines(NpcMenu& menu, const NpcTalk& talk, const gamedata::GameDataContext& data) {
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
        data.LookUpTextOr("UIIT_MSG_SAFETRADE_PROGRESS_NUMBER", ""),
        {std::int64_t{npc->SafeTradeDone}, std::int64_t{npc->SafeTradeGoal}});
  });
}

}  // namespace features
