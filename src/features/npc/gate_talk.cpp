/*
 * Puts a page with a single Enter row in place of the menu when the partner is an open gate of the
 * instance kind. The page joins NpcMenu::Pages, and steps aside by returning false when
 * GateInfoLines finds nothing to say. Enter sends the request and makes the rows deaf; the answer
 * comes to Hear, which lets the menu close the window or end the talk. OnWorld and OnSession must
 * have run before anybody clicks a gate.
 */
#include "features/npc/gate_talk.h"

#include <algorithm>
#include <fmt/format.h>

#include "engine/log/app_log.h"
#include "features/npc/npc_menu.h"
#include "features/npc/npc_talk.h"
#include "features/own/own_character.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/texts/format_game_text.h"
#include "hud/hud_kit.h"
#include "net/records/merchants.h"
#include "net/records/party.h"
#include "net/session/game_session.h"
#include "world/entities/entity_manager.h"

namespace features {

namespace {

constexpr std::uint8_t InstanceGate = 7, Open = 1;
constexpr int WithDialog = 1, DoneAtOnce = 2;  // the second type number of a gate
constexpr int Classes = 5;

// Empty when one is in no party or the leader isn't among its members; the line about the leader
// is then left out.
std::string LeaderOf(const net::PartyInfo& party) {
  const auto leader = std::ranges::find(party.Members, party.LeaderId, &net::PartyMember::MemberId);
  return party.InParty && leader != party.Members.end() ? leader->Name : std::string();
}

}  // namespace

GateTalk::GateTalk(const Services& services) : services_(services) {
  services_.Menu.Pages.emplace_back([this](const net::NpcSelectAnswer&) { return ShowDoor(); });
}

void GateTalk::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_ = session.On<net::GateAnswered>([this](const net::GateAnswered& answer) { Hear(answer); });
}

std::string GateTalk::GateInfoLines() const {
  const gamedata::ReferenceData& data = services_.Data.Data();
  const world::EntityRecord* gate = around_.Entities->Entities.Find(services_.Talk.NpcId());
  if (!gate || gate->Kind() != net::EntityKind::Gate || gate->Spawn.GateType != InstanceGate ||
      gate->Spawn.GateFlag != Open)
    return {};
  // Two rows are needed: the gate's own tells whether it works by a dialog, and the one it points
  // to describes the place, with its levels and class.
  const gamedata::ObjectRow* row = data.ObjectById(gate->Spawn.RefId);
  const gamedata::ObjectRow* place = data.ObjectById(gate->Spawn.GateInstanceRef);
  if (!row || row->TypeId2 != WithDialog || !place || !place->AsCreature() ||
      !place->AsCreature()->Instance)
    return {};
  const auto text = [this](std::string_view key) { return services_.Data.LookUpTextOr(key, ""); };
  const auto& numbers = *place->AsCreature()->Instance;
  std::string lines = fmt::format("{}\n\n", text("UIIT_STT_GOD_TELTOPRT_GATE_1"));
  const auto add = [&](std::string_view key, const std::string& value) {
    if (!value.empty())
      lines.append(gamedata::FormatGameText(text(key), {std::string_view(value)})).append("\n");
  };
  add("UIIT_STT_GOD_PARTY_MASTER", LeaderOf(*services_.Own.OwnCharacter()->Party));
  // Levels 40 and 40 give "40", levels 40 and 50 give "40 - 50".
  add("UIIT_STT_GOD_LV_EXTENT", numbers.LevelFrom == numbers.LevelTo
                                    ? std::to_string(numbers.LevelFrom)
                                    : fmt::format("{} - {}", numbers.LevelFrom, numbers.LevelTo));
  // Only classes 0 to 4 have a text: 2 looks up UIIT_STT_GOD_CLASS_2, while -1 or 5 leaves the
  // line out.
  if (numbers.Class >= 0 && numbers.Class < Classes)
    add("UIIT_STT_GOD_CLASS",
        std::string(text(fmt::format("UIIT_STT_GOD_CLASS_{}", numbers.Class))));
  return lines.append("\n").append(text("UIIT_STT_GOD_TELTOPRT_GATE_2"));
}

bool GateTalk::ShowDoor() {
  std::string lines = GateInfoLines();
  // False lets NpcMenu::Open try the next page and then the menu itself.
  if (lines.empty()) return false;
  services_.Menu.ShowPage({std::move(lines), {}},
                          {{std::string(services_.Kit.Skin().Word("Enter")), "TVM_W_ENTER",
                            [this] { RequestInstanceGate(); }}});
  return true;
}

void GateTalk::RequestInstanceGate() {
  const std::uint32_t gate = services_.Talk.NpcId();
  engine::LogGame(fmt::format("Instance gate 0x705A {} kind 3{}", gate,
                              session_->IsOnline() ? "" : " offline"));
  // One waits only for what was really sent; otherwise the rows would be deaf with no answer on
  // its way.
  if (session_->Send(net::Teleport{gate, net::Teleport::Way::IntoInstance})) services_.Menu.Wait();
}

void GateTalk::Hear(const net::GateAnswered& answer) {
  world::EntityManager* registry = around_.Entities.Get();
  const world::EntityRecord* gate = registry ? registry->Entities.Find(answer.NpcId) : nullptr;
  const bool done = answer.Value == 1;
  // This runs even if the gate has left the world meanwhile, since the wait must end in either
  // case. Its result isn't needed: no window opens after a gate.
  services_.Menu.IsGranted(done ? net::Result() : net::Result::Refused(answer.Code),
                           net::StoreRefused::Messages);
  if (!gate || gate->Kind() != net::EntityKind::Gate || registry->Selected != answer.NpcId) return;
  const gamedata::ObjectRow* row = services_.Data.Data().ObjectById(gate->Spawn.RefId);
  // Such a gate has nothing more to do once it agrees, so it doesn't stay selected. If one has
  // selected something else by now, the test above has already returned.
  if (done && row && row->TypeId2 == DoneAtOnce) registry->Targets.SelectEntity(0);
}

}  // namespace features
