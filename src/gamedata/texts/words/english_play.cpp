#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// Windows and messages of play.
const std::string_view EnglishPlay = R"(
TVM_USED_DRAUGHT | You took %s.
TVM_USED_ITEM | You used %s.
TVM_ITEMERR_GONE | It is no longer there.
TVM_ITEMERR_NOT_NOW | You can't do this with that item now.
TVM_ITEMERR_WRONG_ITEM | This item isn't suited for it.
TVM_ITEMERR_TOO_FAR | It is too far away.
TVM_REFUSED | Not possible
TVM_SHARELOC_NO_FORTRESS | You cannot share your location in a fortress.
TVM_SHARELOC_NO_MURDER | You cannot do this as a murderer.
TVM_SHARELOC_NO_OFF | Location sharing is switched off right now.
TVM_SHARELOC_NO_OLD_GAME | Update the game to share your location.
TVM_SHARELOC_NO_DUNGEON | You cannot share your location in a dungeon.
TVM_SHARELOC_NO_TOO_FAST | Please wait a moment before you share your location again.
TVM_SHARELOC_NO_TOO_MANY | You have shared your location too often. Try again later.
TVM_SHARELOC_NO_CLOSED | This area is closed.
TVM_SHARELOC_NO_SELF | You cannot share your location with yourself.
TVM_SHARELOC_NO_PLACE | You cannot share your location here.
TVM_SHARELOC_NO_OFFLINE | This player is not online.
TVM_SHARELOC_NO_COMBAT | You cannot do this during combat.
TVM_SHARELOC_NO_TARGET_GAME | This player's game is too old for shared locations.
TVM_SHARELOC_NO_DEAD | You cannot do this while you are dead.
TVM_SHARELOC_NO_FRIEND | You can share your location only with your party and your friends.
TVM_SHARELOC_NO_BUSY | You are busy with something else.
TVM_SHARELOC_NO_LOADING | Please wait until the area has loaded.
TVM_SHARELOC_NO_UNAVAILABLE | Your location cannot be shared right now.
TVM_SHARELOC_NO_HIDDEN | You cannot share your location while you are hidden.
TVM_SHARELOC_NO_JOB | You cannot share your location in job mode.
TVM_SHARELOC_NO_UNIQUE | You cannot do this near a unique monster.
TVM_SHARELOC_NO_PVP | You cannot do this with a PvP cape.
TVM_SHARELOC_NO_JOB_NEAR | A player in job mode is too close to that place.
TVM_SHARELOC_NO_GONE | This player has left that place.
TVM_SHARELOC_NO_EVENT | You cannot do this during an event.
TVM_SHARELOC_NO_SCROLL | You need a reverse return scroll.
TVM_SHARELOC_NO_OTHER | Your location was not shared. Try again later.
TVM_SHARELOC_NOBODY | Nobody of your party or your friends is online.
TVM_SHARELOC_PARTY | party
TVM_SHARELOC_FRIEND | friend
TVM_SHARELOC_PICK | Share your location with
TVM_SHARELOC_SENT | You shared your location with {0}.
TVM_SHARELOC_SOMEWHERE | somewhere
TVM_SHARELOC_LINE | {0} is at {1}
TVM_SHARELOC_USED | You have already used this location.
TVM_SHARELOC_EXPIRED | This location is too old.
TVM_SHARELOC_ASK | Go to {0} at {1}?
TVM_SHARELOC_REVERSE | Use a scroll
TVM_SHARELOC_WALK | Walk there
TVM_SHARELOC_WALK_LABEL | To {0}
TVM_WINTER_EXCHANGE | Exchange W, I, N, T, E, R for a gift.
TVM_VOICE_CALL | Voice call
TVM_VOICE_LEAVE | Leave call
TVM_VOICE_PARTY_CALL | Party call
TVM_VOICE_LEFT | You left the party voice call.
TVM_VOICE_PREMIUM | Party voice calls are for premium players.
TVM_VOICE_FULL | The voice calls are full right now. Try again in a little while.
TVM_VOICE_OFF | Party voice calls are off right now.
TVM_VOICE_NOT_READY | Try again in a moment.
TVM_VOICE_NOT_SET_UP | Party voice calls are not set up on this server yet.
TVM_VOICE_NO_PARTY | Join a party to start a voice call.
TVM_VOICE_LEVEL | Party voice calls open at level %d.
TVM_VOICE_ENDED | The voice call ended: you are no longer in the party.
TVM_VOICE_CLOSED | The party voice call was closed.
TVM_VOICE_ROOM_FULL | This party's voice call is full.
TVM_VOICE_KICKED | You were removed from the party voice call. You can join again a little later.
TVM_VOICE_FAILED | Couldn't connect to the voice call. Try again.
TVM_VOICE_MIC_DENIED | Allow the microphone for the game in your phone's settings to talk. You can still listen.
TVM_VOICE_SPEAKER | Call sound: loudspeaker
TVM_VOICE_EARPIECE | Call sound: earpiece (hold the phone to your ear)
TVM_VOICE_MUTED | %s is muted for you.
TVM_VOICE_UNMUTED | You can hear %s again.
TVM_VOICE_JOINED | You joined the party voice call.
TVM_BOUNTY_CHALLENGE | Challenge
TVM_BOUNTY_PREMIUM | silk
TVM_BOUNTY_GIFT | gift silk
TVM_BOUNTY_BET | Bet against [%s]: how much %s?
TVM_BOUNTY_BAD_AMOUNT | Type the silk as a number.
TVM_BOUNTY_ASKED | [%s] challenges you to a PvP for %s %s. Accept?
TVM_SPD_TITLE | SP Daily Quests
TVM_SPD_CLAIM | Claim
TVM_SPD_TOAST_READY | SP Daily Quest complete! Claim your SP at the SP Daily Quests NPC.
TVM_SPD_TOAST_PROGRESS | SP Daily Quest: %s/%s
TVM_MENU_AUTO_POTION | Auto Potion
TVM_MENU_CUSTOM_TITLE | Custom Title
TVM_MENU_BATTLE_ZONE | Battle Zone
TVM_MENU_JACKPOT | JackPot
TVM_MENU_JOIN_US | Join us
TVM_MENU_JOIN_US_SUB | news, events, help
TVM_GS_TAB_SETTINGS | Settings
TVM_GS_ORDER_STARTED | Ordering the guild storage...
TVM_GS_ORDER_ENDED | The guild storage is in order (%d moves).
TVM_GS_SORT_STARTED | Sorting the guild storage...
TVM_GS_SORT_ENDED | The guild storage is sorted (%d moves).
TVM_GS_UNIQUE_RANGE | A unique monster is near
TVM_GS_UNIQUE_SPAWN | A unique monster has appeared
TVM_GS_ATTACKED | A player attacks you
TVM_GS_ATTACKED_JOB | A player in job mode attacks you
TVM_GS_ALCHEMY_DONE | Alchemy is done
TVM_CL_CAPTION | Change Log
TVM_WEAPONSET_TITLE | Weapon Set
TVM_WEAPONSET_IN_HAND | In your hands
TVM_WEAPONSET_EMPTY_HANDS | You are not holding a weapon.
TVM_WEAPONSET_SAVE | Save
TVM_WEAPONSET_CLEAR | Clear
TVM_PB_MOVE_STARTED | Moving the pet's items to the inventory...
TVM_PB_MOVE_FULL | The inventory is full (%d moves).
TVM_PB_MOVE_ENDED | The pet's items were moved (%d moves).
TVM_PB_ORDER_STARTED | Ordering the pet inventory...
TVM_PB_ORDER_ENDED | The pet inventory is in order (%d moves).
TVM_PB_SORT_STARTED | Sorting the pet inventory...
TVM_PB_SORT_ENDED | The pet inventory is sorted (%d moves).
TVM_BOOST_NO_OFF | Reinforce scrolls are switched off right now.
TVM_BOOST_NO_READY | The scroll cannot be used right now. Please try again in a minute.
TVM_BOOST_NO_KIND | This scroll does not fit this item.
TVM_BOOST_NO_ALREADY | This item is reinforced already.
TVM_BOOST_NO_EMPTY | There is no item to reinforce.
TVM_BOOST_NO_BUSY | Please wait a moment and try again.
TVM_RSHOP_END_TIME | The shop has closed: its time is over.
TVM_RSHOP_END_MOVED | The shop has closed: you moved away.
TVM_RSHOP_END_DIED | The shop has closed: you died.
TVM_RSHOP_END_STATE | The shop has closed: it cannot stay open in your state.
TVM_RSHOP_END_PLACE | The shop has closed: it cannot stay open here.
TVM_RSHOP_END_COMBAT | The shop has closed: you are in combat.
TVM_RSHOP_END_SERVER | The server has closed the shop.
TVM_RSHOP_NO_JOB | You cannot open the shop in job mode.
TVM_RSHOP_NO_DEAD | You cannot open the shop while you are dead.
TVM_RSHOP_NO_RIDE | Get off your mount first.
TVM_RSHOP_NO_BUSY | Finish your exchange, stall or talk first.
TVM_RSHOP_NO_CAST | You cannot open the shop while you cast.
TVM_RSHOP_NO_PVP | You cannot open the shop with a PvP cape.
TVM_RSHOP_NO_COMBAT | You cannot open the shop during combat.
TVM_RSHOP_NO_MURDER | You cannot open the shop as a murderer.
TVM_RSHOP_NO_HIDDEN | You cannot open the shop while you are hidden.
TVM_RSHOP_NO_PLACE | You cannot open the shop here.
TVM_RSHOP_NO_LOGOUT | You are logging out.
TVM_RSHOP_NO_MOVING | Stand still to open the shop.
TVM_RSHOP_NO_OFF | The shop is switched off right now.
TVM_RSHOP_NO_OPEN | A shop is open already.
TVM_RSHOP_REFUSED | The shop cannot be opened right now.
TVM_RSHOP_EMPTY | This shop has nothing to sell.
TVM_MSWAP_CONFIRM | Swap %s into %s? Only the plus is kept. Blues and stats will be lost.
TVM_MSWAP_NO_AGAIN | Please use the scroll again. Nothing was changed.
TVM_MSWAP_NO_READY | The swap cannot be used right now. Please try again in a minute. Nothing was changed.
TVM_MSWAP_NO_STATE | You cannot swap a weapon now: no job mode, mount, PvP cape, purple or red name, combat, trade, stall, NPC window or casting, and be alive.
TVM_MSWAP_NO_PLACE | Not in events, arenas, fortresses or dungeons: only in a town.
TVM_MSWAP_NO_LOADING | Please wait until the area has loaded, then try again.
TVM_MSWAP_NO_OFF | The weapon swap is switched off right now. Nothing was changed.
TVM_MSWAP_NO_PENDING | Please wait: the last swap is not finished yet.
TVM_MSWAP_NO_TOWN | You can swap a weapon only in a town.
TVM_MSWAP_NO_WEAPON | Only a bound Seal of Moon D9 weapon (one that cannot be traded) can be swapped. Not other weapons, shields or accessories.
TVM_MSWAP_NO_SAME | Choose another weapon type.
TVM_MSWAP_NO_TARGET | This weapon cannot become that type.
TVM_MSWAP_NO_WORN | Take the weapon off first: it must be in your bag.
TVM_MSWAP_NO_SLOT | Move the weapon to an earlier bag page first.
TVM_MSWAP_NO_BOOST | Wait until the reinforce scroll on this weapon has ended.
TVM_MSWAP_NO_REFUSED | The swap was refused. Your weapon and your scroll were not changed.
TVM_MSWAP_NO_EUROPE | European weapons cannot be swapped yet.
TVM_MSWAP_DONE | Your weapon is now %s (+%d). Its blues and stats are empty.
TVM_MSWAP_TITLE | Moon Weapon Swap
TVM_MSWAP_PICK | 1. Choose your Seal of Moon D9 weapon
TVM_MSWAP_TARGET | 2. Choose the new weapon type
TVM_MSWAP_NONE | No bound Seal of Moon D9 weapon in your bag. If you wear it, take it off first.
TVM_MSWAP_RULE | Only the plus is kept (+5 stays +5, +7 stays +7). All blue options and stats are removed. Only weapons that cannot be traded, in a town.
TVM_MSWAP_BUTTON | Swap
TVM_RENAME_ASK | New character name (2 to 12 letters: A-Z, 0-9, _)
TVM_RENAME_DONE | Your new name is %s. You will be logged out now: log in again.
TVM_RENAME_NO_BUSY | Please wait a moment and try again. Your scroll was not used.
TVM_RENAME_NO_OFF | The Name Change Scroll is switched off right now. Your scroll was not used.
TVM_RENAME_NO_READY | The name cannot be changed right now. Please try again in a minute. Your scroll was not used.
TVM_RENAME_NO_RULES | The name must have 2 to 12 letters: A-Z, a-z, 0-9 and _ only.
TVM_RENAME_NO_TAKEN | This name is already taken.
TVM_RENAME_NO_WORD | This name is not allowed.
TVM_RENAME_NO_STATE | Leave the party, exchange, stall, job mode, event or guild war first (and be alive).
TVM_RENAME_NO_SAME | That is your name already.
TVM_SILK_PRICE_BUSY | The Silk price of this item is being set. Try again in a moment.
TVM_SILK_STALL_CONFIRM | You are currently viewing a silk-based stall. Any purchase will be made in silk!
TVM_W_LIST | List
TVM_W_NEW_LETTER | New letter
TVM_GUILD_PING_BUTTON | Ping guild
TVM_GUILD_PING_LINE | %s pinged a spot on the map.
TVM_PARTY_PING_BUTTON | Ping party
TVM_PARTY_PING_LINE | [Party] %s pinged a spot on the map.
TVM_EXCHANGE_WAIT | Wait %d seconds before you ask again.
TVM_STALL_OFF_CONFIRM | Keep your stall open while you are offline? You will be logged out.
TVM_STALL_OFF_NO_ITEMS | There is nothing to sell in your stall.
TVM_STALL_OFF_NOT_OPEN | Open your stall first.
TVM_STALL_OFF_SUCCESS | Your stall stays open. You will be logged out now.
TVM_STALL_OFF_LOCKED | Your character is locked right now.
TVM_STALL_OFF_IP_LIMIT | Too many offline stalls come from your connection.
TVM_STALL_OFF_LEVEL | Your level is too low for an offline stall.
TVM_STALL_OFF_TOWN | Offline stalls are possible only in a town.
TVM_STALL_OFF_PREMIUM | Offline stalls are for premium players.
TVM_STALL_OFF_SERVER_FULL | There are too many offline stalls right now.
TVM_STALL_OFF_DEVICE | This device has an offline stall already.
TVM_STALL_OFF_FAILED | The offline stall could not be started. Try again later.
TVM_STALL_OFF_LOGIN_ASK | This character keeps an offline stall. Close it and log in?
TVM_STALL_OFF_LOGIN_WAIT | Closing your offline stall...
TVM_CHAT_GLOBAL | Global
TVM_CHAT_SEND | Send
TVM_PF_NO_PET | No pick pet is summoned.
TVM_REFUSED | This is not possible.
TVM_EXCHANGE_REFUSED | The exchange was refused.
TVM_FRIEND_ASKED | You ask %s to be your friend.
TVM_FOLLOWING | You follow %s.
TVM_W_GLOBAL | Global
TVM_W_MENU | Menu
TVM_W_EXTRAS | Extras
TVM_W_YOU_HEAR_WHISPERS. | You hear whispers.
TVM_W_YOU_HEAR_NO_WHISPERS. | You hear no whispers.
TVM_W_YOU_HAVE_NO_SUCH_SCROLL. | You have no such scroll.
TVM_W_YOU_HAVE_NO_SUCH_PET_HERE. | You have no such pet here.
OMBRELIS_UI_MENU_BUTTON_CHEST_TEXT | Item Chest
OMBRELIS_UI_MENU_BUTTON_TITLE_MANAGER_TEXT | Title Manager
OMBRELIS_UI_MENU_BUTTON_ACHIEVEMENTS_TEXT | Achievements
OMBRELIS_UI_MENU_BUTTON_RANKING_TEXT | TOP Rankings
OMBRELIS_UI_MENU_BUTTON_UNIQUE_HISTORY_TEXT | Unique History
OMBRELIS_UI_MENU_BUTTON_SCHEDULES_TEXT | Events Schedule
OMBRELIS_UI_MENU_BUTTON_POINTS_TEXT | Points
TVM_W_ACTIONS | Actions
TVM_W_ACTION_SHORTCUTS | Action shortcuts
TVM_W_ADAPT_RESOLUTION | Adapt resolution
TVM_W_ALERT:_ALCHEMY_DONE | Alert: alchemy done
TVM_W_ALERT:_ATTACKED_ON_A_JOB | Alert: attacked on a job
TVM_W_ALERT:_UNDER_ATTACK | Alert: under attack
TVM_W_ALERT:_UNIQUE_APPEARED | Alert: unique appeared
TVM_W_ALERT:_UNIQUE_NEAR | Alert: unique near
TVM_W_ALL_PLAYERS | All players
TVM_W_APPLY | Apply
TVM_W_AREAS | Areas
TVM_W_AUTOMATIC | Automatic
TVM_W_AXES | Axes
TVM_W_A_TAP_ON_A_MEMBER'S_BAR_BUFFS_THAT_ONE. | A tap on a member's bar buffs that one.
TVM_W_BARS_OF_MONSTERS | Bars of monsters
TVM_W_BARS_OF_PETS | Bars of pets
TVM_W_BARS_OF_THE_PARTY | Bars of the party
TVM_W_BATTERY_SAVER | Battery saver
TVM_W_BEGINNER'S_MARK | Beginner's mark
TVM_W_BEHIND_YOU | Behind you
TVM_W_BLADE | Blade
TVM_W_BOW | Bow
TVM_W_BRIGHTNESS | Brightness
TVM_W_CAMERA | Camera
TVM_W_CAMERA_SPEED | Camera speed
TVM_W_CAMERA_TURNS | Camera turns
TVM_W_CAN'T_BE_TRADED | Can't be traded
TVM_W_CANCEL | Cancel
TVM_W_CHOOSE_A_PLACE. | Choose a place.
TVM_W_COUNTS_FROM_THE_NEXT_START_ON. | Counts from the next start on.
TVM_W_CROSSBOW | Crossbow
TVM_W_CUSTOM | Custom
TVM_W_DAGGER | Dagger
TVM_W_DAMAGE_ONLY | Damage only
TVM_W_DEFAULT | Default
TVM_W_DISPLAY | Display
TVM_W_EFFECTS | Effects
TVM_W_EFFECTS_OF_OTHERS | Effects of others
TVM_W_EMPTY | Empty
TVM_W_EXCHANGE_REQUESTS | Exchange requests
TVM_W_EXIT | Exit
TVM_W_FAR | Far
TVM_W_FEWER | Fewer
TVM_W_FEWER_EFFECTS_IN_CROWDS | Fewer effects in crowds
TVM_W_FEWER_FRAMES_SAVE_THE_BATTERY. | Fewer frames save the battery.
TVM_W_FEWER_POINTS_MAKE_THE_GAME_FASTER_AND_SOFTER. | Fewer points make the game faster and softer.
TVM_W_FILTERING | Filtering
TVM_W_FLAGS_OF_PLAYERS | Flags of players
TVM_W_FOLLOW_ME. | Follow me.
TVM_W_FORTRESS_MARKS | Fortress marks
TVM_W_FRAMES_A_SECOND | Frames a second
TVM_W_FREE | Free
TVM_W_FROM_ABOVE | From above
TVM_W_FULL | Full
TVM_W_GAME | Game
TVM_W_GAME_GUIDE | Game guide
TVM_W_GLAIVE | Glaive
TVM_W_GLOW | Glow
TVM_W_GO | Go
TVM_W_GOODBYE! | Goodbye!
TVM_W_GRAPHICS | Graphics
TVM_W_HARP | Harp
TVM_W_HEAL,_PLEASE! | Heal, please!
TVM_W_HELLO! | Hello!
TVM_W_HELP,_PLEASE! | Help, please!
TVM_W_HIDE_FIGHTING_PETS | Hide fighting pets
TVM_W_HIDE_GATHERING_PETS | Hide gathering pets
TVM_W_HIDE_THE_PHONE'S_BARS | Hide the phone's bars
TVM_W_HIDE_TRADE_PETS | Hide trade pets
TVM_W_HIGH | High
TVM_W_HIGHEST | Highest
TVM_W_HOLD_TO_TALK | Hold to talk
TVM_W_HP_OVER_YOUR_HEAD. | HP over your head.
TVM_W_HUD_LAYOUT | HUD layout
TVM_W_SKILLS_IN_ROWS | Skills in rows
TVM_W_SQUARE_SLOTS | Square slots
TVM_W_JOYSTICK_STAYS | Joystick stays
TVM_W_INVERTED | Inverted
TVM_W_ITEMS | Items
TVM_W_I_AM_READY. | I am ready.
TVM_W_KEEP_UNIQUES_SELECTED | Keep uniques selected
TVM_W_KEYS | Keys
TVM_W_LANGUAGE | Language
TVM_W_LENS_RINGS | Lens rings
TVM_W_LIGHTS | Lights
TVM_W_LONG_OPENING | Long opening
TVM_W_LOW | Low
TVM_W_LOWERS_THE_RESOLUTION_WHILE_A_FIGHT_NEEDS_IT. | Lowers the resolution while a fight needs it.
TVM_W_LV | Lv
TVM_W_METAL | Metal
TVM_W_MIDDLE | Middle
TVM_W_MONSTERS | Monsters
TVM_W_MOVING_CLOTH | Moving cloth
TVM_W_MUSIC | Music
TVM_W_MUSIC_OFF | Music off
TVM_W_NAME | Name
TVM_W_NAMES_OF_GUILDS | Names of guilds
TVM_W_NAMES_OF_ITEMS | Names of items
TVM_W_NAMES_OF_MONSTERS | Names of monsters
TVM_W_NAMES_OF_NPCS | Names of NPCs
TVM_W_NAMES_OF_PLAYERS | Names of players
TVM_W_NEAR | Near
TVM_W_NORMAL | Normal
TVM_W_NOTHING_HERE_YET | Nothing here yet
TVM_W_NO_EFFECTS_OF_SKILLS | No effects of skills
TVM_W_NO_EFFECTS_ON_ITEMS | No effects on items
TVM_W_NO_FRIEND_REQUESTS | No friend requests
TVM_W_NO_LIMIT | No limit
TVM_W_NO_NEWS_OF_MONSTERS | No news of monsters
TVM_W_NO_SHORTCUT_KEYS | No shortcut keys
TVM_W_NO_WALKING_BY_TAPS | No walking by taps
TVM_W_ONLY_THE_STICK_AND_THE_KEYS_MOVE_YOU. | Only the stick and the keys move you.
TVM_W_ONLY_ONE_THING_CAN_BE_LINKED_IN_A_LINE. | Only one thing can be linked in a line.
TVM_W_OPEN_THE_GUIDE_BY_ITSELF | Open the guide by itself
TVM_W_OPTIONS | Options
TVM_W_OTHERS_MAY_ASK_YOU_TO_JOIN_THEM. | Others may ask you to join them.
TVM_W_OTHERS_SEE_THAT_YOU_ARE_NEW,_AND_MAY_HELP. | Others see that you are new, and may help.
TVM_W_OWN_PLACE | Own place
TVM_W_PARTY_INVITATIONS | Party invitations
TVM_W_PEOPLE | People
TVM_W_PICTURE_DETAIL | Picture detail
TVM_W_PLAYERS_SHOWN | Players shown
TVM_W_PLAY_IN_THE_BACKGROUND | Play in the background
TVM_W_PRESS_A_KEY | Press a key
TVM_W_QUALITY | Quality
TVM_W_QUICK_PARTY_BUFFS | Quick party buffs
TVM_W_QUICK_SLOT | Quick slot
TVM_W_REQUESTS | Requests
TVM_W_RESOLUTION | Resolution
TVM_W_RESTART | Restart
TVM_W_ROUND | Round
TVM_W_SAVE | Save
TVM_W_SELECT_UNIQUES | Select uniques
TVM_W_SETS_EVERYTHING_BELOW_TO_WHAT_SUITS_THIS_DEVICE. | Sets everything below to what suits this device.
TVM_W_SHADOWS | Shadows
TVM_W_SHOWN | Shown
TVM_W_SHOW_CRITICAL_HITS | Show critical hits
TVM_W_SHOW_FRAMES_AND_PING | Show frames and ping
TVM_W_SIGHT_RANGE | Sight range
TVM_W_SIZE | Size
TVM_W_SKILLS | Skills
TVM_W_SMALL_WINDOW | Small window
TVM_W_SOUND | Sound
TVM_W_SOUNDS | Sounds
TVM_W_SOUNDS_OFF | Sounds off
TVM_W_SPEAR | Spear
TVM_W_STAFF | Staff
TVM_W_STEPS,_STRIKES,_SPELLS_AND_BUTTONS. | Steps, strikes, spells and buttons.
TVM_W_STOP | Stop
TVM_W_SURROUNDINGS | Surroundings
TVM_W_SURROUNDINGS_OFF | Surroundings off
TVM_W_SWORD | Sword
TVM_W_TAP_A_ROW,_THEN_PRESS_ITS_KEY._BACKSPACE_TAKES_IT_AWAY. | Tap a row, then press its key. Backspace takes it away.
TVM_W_TAP_TWICE | Tap the chosen one twice to start at once.
TVM_W_THANK_YOU! | Thank you!
TVM_W_THE_GAME_GOES_ON_IN_A_SMALL_PICTURE_OVER_OTHER_APPS. | The game goes on in a small picture over other apps.
TVM_W_THE_NEAREST_ONES_STAY_IN_VIEW. | The nearest ones stay in view.
TVM_W_THE_PARTY_HEARS_YOU_ONLY_WHILE_YOU_HOLD_THE_BUTTON. | The party hears you only while you hold the button.
TVM_W_TIPS | Tips
TVM_W_TWO-HANDED_SWORD | Two-handed sword
TVM_W_UNLIMITED_ZOOM | Unlimited zoom
TVM_W_VERY_FAR | Very far
TVM_W_VERY_NEAR | Very near
TVM_W_VISIBILITY | Visibility
TVM_W_VOICES | Voices
TVM_W_VOICE_SIGNS | Voice signs
TVM_W_WAIT_A_MOMENT. | Wait a moment.
TVM_W_WAND | Wand
TVM_W_WAR | War
TVM_W_WARNING_SOUND | Warning sound
TVM_W_WARN_AT_LOW_HP | Warn at low HP
TVM_W_WARN_AT_LOW_MP | Warn at low MP
TVM_W_WATER_DETAIL | Water detail
TVM_W_WATER_REFLECTION | Water reflection
TVM_W_WELCOME | Welcome to the vale
TVM_W_WHAT_OTHER_CHARACTERS_DO_IS_DRAWN_WITH_LESS_SHOW. | What other characters do is drawn with less show.
TVM_W_WHAT_YOUR_PARTY_SAYS. | What your party says.
TVM_W_WHISPERS | Whispers
TVM_W_WIND,_WATER_AND_BIRDS. | Wind, water and birds.
TVM_W_YOUR_BARS | Your bars
TVM_W_YOUR_NAME | Your name
TVM_W_YOUR_OWN | Your own
)";

}  // namespace gamedata::words
