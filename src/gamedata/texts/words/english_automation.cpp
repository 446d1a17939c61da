#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// Hunting, walking and the sleep screen.
const std::string_view EnglishAutomation = R"(
TVM_TARGET_MONSTERS | Target: Monsters only
TVM_TARGET_AUTO | Target: Auto (enemy players first, else monsters)
TVM_TARGET_PLAYERS | Target: Enemy players only
TVM_AQ_STOPPED | Auto quest stopped.
TVM_AQ_REWARD_WEAPON | Choose your reward.
TVM_QW_STOPPED | Quest walk stopped.
TVM_SLEEP_PREMIUM_ONLY | Sleep mode is for Premium players.
TVM_SLEEP_LOG_SLEEP | Went to sleep
TVM_SLEEP_LOG_GM | GM message from %s
TVM_SLEEP_LOG_PM | Private message from %s
TVM_SLEEP_LOG_INVITE | Party invite from %s
TVM_SLEEP_LOG_SALE | Sold %s x%d
TVM_SLEEP_LOG_SILK | Earned %d Silk
TVM_SLEEP_LOG_NET_DOWN | Connection lost
TVM_SLEEP_LOG_NET_BACK | Connection back after %s
TVM_SLEEP_LOG_PICK | Picked up %s x%d
TVM_SLEEP_LOG_POTIONS | Potions are low
TVM_SLEEP_LOG_BAG | Bag is full
TVM_SLEEP_LOG_LEVEL | Level up: %d
TVM_SLEEP_LOG_MEMBER | %s died
TVM_SLEEP_LOG_DEATH | Died in %s
TVM_SLEEP_LOG_LEFT | Left town
TVM_SLEEP_LOG_TOWN | Back in town: %s
TVM_SLEEP_LOG_GEAR | Equipment is near breaking
TVM_SLEEP_OLED | Full black
TVM_SLEEP_EVENTS | Events
TVM_SLEEP_NO_EVENTS | Nothing yet
TVM_SLEEP_NO_PET | No pet summoned
TVM_SLEEP_NO_TIMED | Nothing timed
TVM_SLEEP_NO_SALES | Nothing sold yet
TVM_SLEEP_PARTY | Party
TVM_SLEEP_DEATHS_N | Deaths %d
TVM_SLEEP_DEAD | Dead
TVM_SLEEP_FAR | Far
TVM_SLEEP_ALIVE | Alive
TVM_SLEEP_PING | Ping %d ms
TVM_SLEEP_GEAR_BROKEN | %d item(s) broken
TVM_SLEEP_GEAR_WORN | %d item(s) near breaking
TVM_SLEEP_GEAR_OK | No item near breaking
TVM_SLEEP_PET_BAG_FULL | Pet bag is full
TVM_SLEEP_PET_BAG | Pet bag
TVM_SLEEP_PET_RENT | Rent left
TVM_SLEEP_THREAT_GM | GM %s is near
TVM_SLEEP_THREAT_MURDERER | Murderer %s is near
TVM_SLEEP_THREAT_OFFENDER | Attacker %s is near
TVM_SLEEP_THREAT_CAPE | %s in a PK cape is near
TVM_SLEEP_PET | Pets
TVM_SLEEP_GEAR | Equipment
TVM_SLEEP_TIME_LEFT | Time left
TVM_SLEEP_NET_DOWN | Connection lost, reconnecting...
TVM_SLEEP_TAB_STATUS | Status
TVM_SLEEP_TAB_SALES | Sales
TVM_SLEEP_TAB_MESSAGES | Messages
TVM_SLEEP_CH_PM | PM
TVM_SLEEP_CH_GUILD | Guild
TVM_SLEEP_CH_UNION | Union
TVM_SLEEP_CH_ACADEMY | Academy
TVM_SLEEP_REPLY_HINT | Tap a private message to reply
TVM_SLEEP_REPLY_TO | Reply to %s
TVM_SLEEP_PREMIUM | Premium
TVM_SLEEP_HUNTING | Hunting
TVM_SLEEP_WALKING | Walking to the spot
TVM_SLEEP_TO_TOWN | Going to town
TVM_SLEEP_BACK | Returning
TVM_SLEEP_SHOPPING | In town, buying
TVM_SLEEP_WHERE | Where I am
TVM_SLEEP_TOWN | In town
TVM_SLEEP_FIELD | At the monsters
TVM_SLEEP_AREA | Training area
TVM_SLEEP_HOURLY | Per hour
TVM_SLEEP_ETA | Level up in
TVM_SLEEP_MY_DEATHS | My deaths
TVM_SLEEP_POTION_TIME | Potions last
TVM_SLEEP_FREE_SLOTS | Free bag slots
TVM_SLEEP_SOLD_TO | %s x%d to %s
TVM_SLEEP_STALL_GOLD | Stall gold
TVM_SLEEP_SILK_EARNED | Silk earned
TVM_SLEEP_WAKE_SLEPT | Slept
TVM_SLEEP_WAKE_ITEMS | Items picked up
TVM_SLEEP_WAKE_UNIQUES | Uniques
TVM_SLEEP_WAKE_SALES | Sold
TVM_SLEEP_WAKE_TITLE | While you were asleep
TVM_PS_BATTERY | Battery %d%%
TVM_PS_SLEEP | Sleep %s
TVM_PS_SLIDE | Slide to wake up
TVM_PS_MACRO_STOPPED | Macro stopped
TVM_PS_EXP | EXP gained
TVM_PS_KILLS | Monsters killed
TVM_PS_SP | SP gained
TVM_PS_GOLD | Gold gained
TVM_PS_POTIONS | HP / MP potions left
SLEEP_SOON | Sleep mode in %d s
SLEEP_WHY | No touch for %d minute(s) while the macro runs. Touch the screen to stay.
ALERT_UNIQUE | A unique monster is near: %s
ALERT_GM | A game master is near: %s
ALERT_ATTACK | %s attacks you
ALERT_WHISPER | %s whispers to you
ALERT_BAG | Your bag is full
ALERT_HP | Your HP is low
FOLLOW_STARTED | Following %s.
FOLLOW_LOST | %s is out of reach.
HUNT_DEATHS | [Macro Bot] Too many deaths: hunt stopped.
HUNT_REFUSED | [Macro Bot] %s cannot run here.
LOOP_ASK | Are you still there?
LOOP_YES | Yes, go on
TOWN_FAILED | [Macro Bot] Town trip failed: %s
)";

}  // namespace gamedata::words
