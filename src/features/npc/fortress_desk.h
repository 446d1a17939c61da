#pragma once

#include <string>
#include <vector>

#include "engine/core/event.h"
#include "features/npc/npc_menu.h"
#include "gamedata/tables/region_rows.h"
#include "net/records/fortress_desk.h"

namespace features {

// What a fortress grants, at whoever speaks for it: blessings, ways into its dungeons, and what its
// forge makes. Owned by the app; main thread only.
class FortressDesk {
 public:
  FortressDesk(hud::HudKit& kit, const gamedata::GameDataContext& data, NpcTalk& talk,
               NpcMenu& menu);

  void OnSession(net::GameSession& session);

 private:
  using List = gamedata::FortressServiceRow::List;
  bool SpeaksForFortress() const;  // whom one talks to
  void AddLists(NpcMenu::Rows& rows);
  void ShowList(List list, const std::string& name);
  void AskFor(const gamedata::FortressServiceRow& service);

  hud::HudKit& kit_;
  const gamedata::GameDataContext& data_;
  NpcTalk& talk_;
  NpcMenu& menu_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  net::FortressContext context_;
};

}  // namespace features
