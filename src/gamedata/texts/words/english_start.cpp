#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// Login, files, network and what surrounds the game.
const std::string_view EnglishStart = R"(
TVM_START_CHECKING | Checking for updates…
TVM_PASSCODE_MENU | Change PIN
TVM_PASSCODE_CHECKING | Checking...
TVM_PASSCODE_NO_ANSWER | No answer from the server. Try again.
TVM_PASSCODE_TITLE | Passcode
TVM_PASSCODE_PIN | PIN code
TVM_PASSCODE_CONFIRM | Confirm PIN code
TVM_PASSCODE_CURRENT | Current PIN code
TVM_PASSCODE_NEW | New PIN code
TVM_PASSCODE_HINT | Enter your PIN code to enter the game.
TVM_PASSCODE_CREATE_HINT | Create a PIN code to protect your account. It is asked at every login.
TVM_PASSCODE_CHANGE_OLD | Enter your current PIN code to change it.
TVM_PASSCODE_CHANGE_NEW | Enter your new PIN code twice.
TVM_PASSCODE_UNLOCK | Unlock
TVM_PASSCODE_CREATE | Create
TVM_PASSCODE_MODIFY | Modify
TVM_PASSCODE_REMEMBER | Don't ask again on this device.
TVM_PASSCODE_FORGET | Forget all remembered devices.
TVM_PASSCODE_LENGTH | The PIN must be %d to %d characters.
TVM_PASSCODE_MISMATCH | The two PIN codes are not the same.
TVM_NET_NOT_ANSWERING | The server is not answering right now. Please try again in a few minutes.
TVM_NET_RECONNECT_FAILED | Could not reconnect to the server. Please log in again.
TVM_NET_RECONNECT_TRY | Try %d of %d
TVM_NET_RECONNECTING | The connection to the server was lost. Reconnecting...
TVM_NET_NO_INTERNET | No internet connection. Check your connection and try again.
TVM_NET_SERVER_CLOSED | The server is closed right now. Please try again in a few minutes.
TVM_REGION | Region
TVM_REGION_CLOSED | Closed
TVM_REGION_BUSY | Busy
TVM_APP_UPDATE_NEEDED | A new version of the game is required. Please update it and start again.
TVM_APP_UPDATE_BUTTON | Update
TVM_INST_CHECKING | Checking game files…
TVM_INST_STEP_DOWNLOAD | Downloading...
TVM_INST_STEP_INSTALL | Installing
TVM_INST_DOWNLOADING | Downloading game files
TVM_INST_INSTALLING | Installing game files
TVM_INST_RESUMES | Resumes where it stopped if the connection drops.
TVM_INST_NEED | Game files need to be downloaded: %s.
TVM_INST_SPACE | Free space needed: %s (free now: %s)
TVM_INST_WIFI | Wi-Fi recommended
TVM_INST_MOBILE_DATA | Mobile data may be used if not connected to Wi-Fi.
TVM_INST_DOWNLOAD | Download
TVM_INST_LEFT | ~%s left
TVM_INST_NOT_FINISHED | Downloading has not finished. Please try again.
TVM_INST_KEPT | What was downloaded is kept: it continues from there.
TVM_INST_NO_HOST | Could not reach the game's download server.
TVM_INST_NO_INTERNET | No internet connection.
TVM_INST_NO_SPACE | Failed to install due to insufficient hard disk space.
TVM_INST_CHECK_NET | Please check the internet connection and try again.
TVM_INST_AUTO | It continues by itself when the connection is back.
TVM_INST_AT_LEAST | At least %s of available space is needed.
TVM_INST_DONE | Install complete
TVM_PATCH_TRY_AGAIN | Try again
TVM_PATCH_NOT_FINISHED | Patching has not finished. Please try again.
TVM_PATCH_CANCELLED | The update has not finished.
TVM_REPAIR_CHECKED | Checked %d / %d files
TVM_REPAIR_REPAIRING | Repairing game files
TVM_REPAIR_DONE | Repair complete
TVM_REPAIR_FINE | All game files are fine.
TVM_REPAIR_STARTING | Starting the game…
TVM_REPAIR_NOT_FINISHED | Repairing has not finished. Please try again.
TVM_REPAIR_NOT_OURS | These game files were not downloaded by the game, so it cannot repair them.
TVM_REPAIR_ASK | Check the game files and repair them?
TVM_REPAIR_EVERY | Every file is checked; a missing or damaged one is downloaded again.
TVM_REPAIR_PATCH | After the repair the latest update is downloaded again.
TVM_REPAIR_TIME | This can take a few minutes.
TVM_LOGIN_REPAIR | Repair
TVM_LOGIN_ID | ID
TVM_LOGIN_PW | PW
TVM_LOGIN_SERVER | Server
TVM_LOGIN_CONNECT | Connect
TVM_LOGIN_EXIT | Exit
TVM_LOGIN_TYPE | Type
TVM_LOGIN_MACRO | Macro
TVM_LOGIN_VERSION | Version %s
TVM_LOGIN_READY | Enter your ID and password.
TVM_HUD_SYNCED | Your layout was taken over from your account.
TVM_HUD_SAVED | Your layout is saved.
TVM_HUD_PREMIUM | Own layouts are for premium players.
TVM_HUD_OFF | Own layouts are switched off on this server.
TVM_VIP_OFF | Your VIP time has ended.
UIIT_STT_TORNVALE_BG_MACRO | Macro running
UIIT_STT_TORNVALE_BG_ONLINE | Online
UIIT_STT_TORNVALE_BG_STOP_MACRO | Stop macro
UIIT_STT_TORNVALE_BG_CHANNEL | Game running in the background
UIIT_STT_TORNVALE_BG_BATTERY | Hunt with the screen off? Let Tornvale run without battery limits.
UIIT_STT_TORNVALE_BG_ALERTS | Game alerts
UIIT_STT_TORNVALE_MACRO_PREMIUM_NEEDED | [Macro Bot] %s needs Premium. Renew it from the Item Mall.
)";

}  // namespace gamedata::words
