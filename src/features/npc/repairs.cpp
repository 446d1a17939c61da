/*
 * Has the merchant being talked to repair one item or everything at once. RequestRepair sends for
 * a single item without a question, while RepairAllItems first shows the total and
 * ConfirmRepairAll sends once that total still holds. Costs are worked out here from the
 * character's state and the tables, and the server's answer is heard only to report a failure.
 * OnSession has to run before a request can be sent.
 */
#include "features/npc/repairs.h"

#include <fmt/format.h>

#include "engine/log/app_log.h"
#include "engine/log/log.h"
#include "features/npc/npc_menu.h"
#include "features/npc/npc_talk.h"
#include "features/own/own_character.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/hud_kit.h"
#include "net/records/merchants.h"
#include "net/session/game_session.h"
#include "rules/tables.h"
#include "rules/trade.h"

namespace features {

Repairs::Repairs(hud::HudKit& kit, OwnCharacterSource& own, const rules::Tables& tables,
                 NpcTalk& talk, NpcMenu& menu)
    : kit_(kit), own_(own), tables_(tables), talk_(talk), box_(kit.Questions, kit.Skin()) {
  menu.Offer(net::TalkOption::CloseWithStore, {.Pick = [this] { RepairAllItems(); }});
  // The question belongs to the talk, so it closes when the talk ends.
  ended_ = talk.Ended.Subscribe([this] { box_.CloseRepairAll(); });
}

void Repairs::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_ = session.On<net::Repaired>([this](const net::Repaired& repaired) {
    if (!repaired.Result.Done())
      kit_.ShowGameMessage(net::StoreRefused::Messages, repaired.Result.Code);
  });
}

void Repairs::RequestRepair(const net::InventoryItem& item) {
  const gamedata::ObjectRow* row = tables_.Data().ObjectById(item.RefId);
  // Things that don't wear out are passed over silently; those that do but can't be repaired get a
  // message.
  if (!row || !rules::WearsOut(*row)) return;
  if (!rules::MayBeRepaired(*row, item))
    return kit_.ShowGameMessage(net::StoreRefused::Messages, rules::CannotBeRepaired);
  engine::LogGame(fmt::format("REPAIR slot {} at {} of {}", item.Slot, item.Durability,
                              row->AsItem()->MaxDurability));
  // An undamaged item costs nothing and sends nothing, though the line above has been logged by
  // then.
  if (rules::RepairCost(*row, item) > 0) session_->Send(net::RepairItem{talk_.NpcId(), item.Slot});
}

void Repairs::RepairAllItems() {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  // Without a character the cost counts as 0, which ends in the same line as having nothing to
  // repair.
  const std::int64_t cost = own ? rules::RepairCostOfAll(*own, tables_) : 0;
  if (cost < 1)
    return kit_.AddSystemLogLine(
        kit_.Skin().TextOr("UIIT_MSG_STRGERR_THERE_IS_NO_ITEM_TO_REPAIR", "Nothing needs repair."),
        0);
  box_.ShowRepairAll(cost, [this, cost] { ConfirmRepairAll(cost); });
}

// For the price that was shown; things may have worn further meanwhile.
void Repairs::ConfirmRepairAll(std::int64_t cost) {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  if (!own || !talk_.Current()) return;
  // Shown 500 and now 520, he is asked again with 520. If nothing is left to repair,
  // RepairAllItems says so instead.
  if (rules::RepairCostOfAll(*own, tables_) != cost) return RepairAllItems();
  session_->Send(net::RepairAll{talk_.NpcId()});
}

}  // namespace features
