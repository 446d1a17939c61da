#pragma once

namespace gamedata {
class GameDataContext;
}

namespace features {

class NpcMenu;
class NpcTalk;

// Under a merchant's name: whose taxes he takes, and how today's safe trades go.
void AddTradeLines(NpcMenu& menu, const NpcTalk& talk, const gamedata::GameDataContext& data);

}  // namespace features
