#include "gamedata/texts/words/words.h"

namespace gamedata::words {

const std::string_view EnglishWindows = R"(
TVM_W_AMOUNT | Amount
TVM_W_AUTO_SKILLS | Auto skills
TVM_W_AUTO_STATS | Auto stats
TVM_W_AVATAR | Avatar
TVM_W_BLOCK | Block
TVM_W_CAST | Cast
TVM_W_COOLDOWN | Cooldown
TVM_W_CRITICAL | Critical
TVM_W_DEGREE | Degree
TVM_W_DEPOSIT_GOLD | Deposit gold
TVM_W_DROP | Drop
TVM_W_DROP_GOLD | Drop gold
TVM_W_DURABILITY | Durability
TVM_W_EXP | EXP
TVM_W_FINE | Fine
TVM_W_FREE_POINTS | Free points
TVM_W_FROM_LEVEL | From level
TVM_W_HEALS | Heals
TVM_W_HEALTH | Health
TVM_W_HITS | Hits
TVM_W_HOW_MANY | How many
TVM_W_HUNTER | Hunter
TVM_W_JOB | Job
TVM_W_LASTS | Lasts
TVM_W_LEARN | Learn
TVM_W_LEVEL | Level
TVM_W_LINK_TO_CHAT | Link to chat
TVM_W_MANA | Mana
TVM_W_MAX | Max
TVM_W_NEXT_LEVEL | Next level
TVM_W_NONE | None
TVM_W_PRICE | Price
TVM_W_RANGE | Range
TVM_W_RARE | Rare
TVM_W_RATIO | Ratio
TVM_W_SILK | Silk
TVM_W_SKILL_POINTS | Skill points
TVM_W_SPLIT | Split
TVM_W_TAKE_GOLD | Take gold
TVM_W_TAKE_OFF | Take off
TVM_W_THIEF | Thief
TVM_W_TRADER | Trader
TVM_W_USE | Use
TVM_W_VALUE | Value
TVM_W_WEAR | Wear
TVM_W_WORN | Worn
)";

}  // namespace gamedata::words
