/*
 * Supplies short English labels and a few whole sentences as one block of text, a row per entry,
 * with the key before the bar and the wording after it. Each key is TVM_W_ plus the English
 * wording in capitals, with spaces turned into underscores and punctuation kept, so "Join this
 * party?" gives TVM_W_JOIN_THIS_PARTY?.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// Rewording a text does not change its key, and the German rows are filed under the same kind of
// key, so the two must be changed together. The rows are in alphabetical order by key, which makes
// a duplicate easy to spot. The view points into a string literal, which lives as long as the
// program, so nothing has to be freed.
const std::string_view EnglishWindows = R"(
TVM_W_ACADEMY | Academy
TVM_W_ALL | All
TVM_W_AMOUNT | Amount
TVM_W_AUTO_SKILLS | Auto skills
TVM_W_AUTO_STATS | Auto stats
TVM_W_AVATAR | Avatar
TVM_W_BLOCK | Block
TVM_W_BLOCKED | Blocked
TVM_W_CAST | Cast
TVM_W_CHANNEL | Channel
TVM_W_CHARACTERS | Characters
TVM_W_CHOOSE_SOMEBODY_TO_WHISPER_TO. | Choose somebody to whisper to.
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
TVM_W_GAINS | Gains
TVM_W_GUILD | Guild
TVM_W_HEALS | Heals
TVM_W_HEALTH | Health
TVM_W_HEARD_AGAIN | Heard again
TVM_W_HITS | Hits
TVM_W_HOW_MANY | How many
TVM_W_HUNTER | Hunter
TVM_W_JOB | Job
TVM_W_JOIN_THIS_PARTY? | Join this party?
TVM_W_LASTS | Lasts
TVM_W_LEARN | Learn
TVM_W_LEVEL | Level
TVM_W_LINK_TO_CHAT | Link to chat
TVM_W_MANA | Mana
TVM_W_MAX | Max
TVM_W_NEXT_LEVEL | Next level
TVM_W_NONE | None
TVM_W_OTHERS | Others
TVM_W_PARTY | Party
TVM_W_PHRASES | Phrases
TVM_W_PRICE | Price
TVM_W_RANGE | Range
TVM_W_RARE | Rare
TVM_W_RATIO | Ratio
TVM_W_SEND | Send
TVM_W_SHARE_LOCATION | Share location
TVM_W_SILK | Silk
TVM_W_SKILL_POINTS | Skill points
TVM_W_SPLIT | Split
TVM_W_STATES | States
TVM_W_STAY_IN_THE_GAME | Stay in the game
TVM_W_TAKE_GOLD | Take gold
TVM_W_TAKE_OFF | Take off
TVM_W_THERE_IS_NO_SUCH_COMMAND. | There is no such command.
TVM_W_THESE_WORDS_ARE_NOT_ALLOWED. | These words are not allowed.
TVM_W_THIEF | Thief
TVM_W_THIS_IS_NOT_POSSIBLE_NOW. | This is not possible now.
TVM_W_TRADER | Trader
TVM_W_UNION | Union
TVM_W_USE | Use
TVM_W_VALUE | Value
TVM_W_WEAR | Wear
TVM_W_WHISPER | Whisper
TVM_W_WORN | Worn
TVM_W_YOU_HAVE_NO_SUCH_CHANNEL. | You have no such channel.
)";

}  // namespace gamedata::words
