/*
 * Maps the numbers by which the server names a message to the keys of the game's texts. Messages
 * with a category are looked up in a fixed table, which also tells whether they are shown large;
 * the few without one go through a switch. Neither yields finished words: the caller looks up the
 * key and fills in the values. Nothing here changes at run time, so results may be kept as long as
 * the program runs.
 */
#include "features/messages/message_catalog.h"

#include <algorithm>
#include <array>

namespace features {
namespace {

// Category and code count together: 0x1812 is TVM_ITEMERR_GONE in 1 and 12 but TVM_STOREERR_CLOSED
// in 13. The flag also belongs to the pair, so 0x18B4 is a large notice in category 1 and a mere
// log line in 12. The rows need no order, but of two with the same pair the lower one would never
// be found.
constexpr auto Messages = std::to_array<GameMessage>({
    {1, 1, "TVM_REFUSED"},
    {1, 0x1807, "UIIT_MSG_STRGERR_INVENTORY_FULL", true},
    {1, 0x180F, "UIIT_MSG_STRGERR_NOT_ENOUGH_GOLD", true},
    {1, 0x1810, "TVM_STOREERR_TOKENS", true},
    {1, 0x1812, "TVM_ITEMERR_GONE"},
    {1, 0x1834, "TVM_ITEMERR_NOT_NOW"},
    {1, 0x183B, "TVM_STOREERR_NOT_HERE"},
    {1, 0x183F, "TVM_STOREERR_WORN"},
    {1, 0x1843, "TVM_ITEMERR_WRONG_ITEM"},
    {1, 0x1844, "TVM_SCROLL_NOWHERE"},
    {1, 0x1845, "TVM_PETERR_NOT_FOR_SALE"},
    {1, 0x1846, "TVM_SCROLL_NOBODY"},
    {1, 0x1848, "TVM_PETERR_NOBODY_NEEDS_IT"},
    {1, 0x1849, "TVM_PETERR_OUT"},
    {1, 0x184A, "TVM_PETERR_ONE_HIRED"},
    {1, 0x184B, "TVM_PETERR_TIME_OVER"},
    {1, 0x188E, "TVM_STOREERR_EMPTY_FIRST"},
    {1, 0x1899, "TVM_ITEMERR_TOO_FAR"},
    {1, 0x189C, "UIIT_MSG_STRGERR_LOCKED_BY_OTHER_ONE"},
    {1, 0x18B4, "UIIT_MSG_STRGERR_INVENTORY_FULL", true},
    {1, 0x18B5, "TVM_PETERR_BAG_FULL"},
    {1, 0x1838, "UIIT_MSG_STRGERR_CANNOT_BE_DROPPED"},
    {1, 0x185B, "UIIT_MSG_STRGERR_WAIT_FOR_REUSE_DELAY"},
    {1, 0x182C, "TVM_EXCHANGE_REFUSED"},
    {2, 0x2C0C, "UIIT_MSG_PARTYERR_CREATE_PARTY_REFUSED", true},
    {2, 0x2C10, "UIIT_MSG_PARTYERR_TIMEOUT", true},
    {4, 0x3005, "UIIT_SKILL_USE_FAIL_TIMEDELAY_COOL_TIME"},
    {4, 0x3006, ""},
    {4, 0x3011, "UIIT_SKILL_USE_FAIL_NONESELECTETARGET"},
    {4, 0x3016, "TVM_SKILLERR_TOO_YOUNG"},
    {4, 0x3020, "UIIT_MSG_SKILL_USE_FAIL_CANT_ATTACK_TEMPORARILY"},
    {4, 0x3021, "UIIT_MSG_SKILL_USE_FAIL_CANT_USESKILL_IN_RIDESTATE"},
    {4, 0x3022, "UIIT_MSG_SKILL_USE_FAIL_CANT_ATTACK_PARTY_MEMBER"},
    {4, 0x3023, "UIIT_MSG_SKILL_USE_FAIL_CANT_ATTACK_PARTYMEMBERS_COS"},
    {4, 0x3024, "TVM_REVIVE_NOT_HERE"},
    {4, 0x3025, "TVM_REVIVE_OVER"},
    {4, 0x3026, "TVM_REVIVE_REFUSED"},
    {4, 0x30F0, "TVM_SKILLERR_NO_MANA"},
    {4, 0x30F1, "TVM_SKILLERR_WRONG_WEAPON"},
    {4, 0x30F2, "TVM_SKILLERR_WEAPON_BROKEN"},
    {4, 0x30F3, "TVM_SKILLERR_NO_ARROWS"},
    {8, 2, "TVM_LEARN_POINTS"},
    {8, 3, "TVM_LEARN_NEEDS"},
    {8, 4, "TVM_LEARN_ORDER"},
    {8, 5, "TVM_WITHDRAW_POTION"},
    {8, 6, "TVM_WITHDRAW_NEEDED"},
    {8, 7, "UIIT_MSG_STRGERR_NOT_ENOUGH_GOLD"},
    {10, 15434, "UIIT_MSG_WARENETWORK_USE_CITY"},
    {12, 0x1812, "TVM_ITEMERR_GONE"},
    {12, 0x1839, "UIIT_MSG_COS_CANNOT_BUY_SPECIALTY_TO_INVENTORY"},
    {12, 0x1899, "TVM_ITEMERR_TOO_FAR"},
    {12, 0x189C, "UIIT_MSG_STRGERR_LOCKED_BY_OTHER_ONE"},
    {12, 0x18B4, "UIIT_MSG_STRGERR_INVENTORY_FULL"},
    {12, 0x18B5, "TVM_PETERR_BAG_FULL"},
    {12, 0x4408, "TVM_PETERR_FAR"},
    {12, 0x4409, "TVM_PETERR_RIDDEN"},
    {12, 0x440A, "TVM_PETERR_UNKNOWN"},
    {12, 0x440B, "TVM_PETERR_LOADED"},
    {12, 0x440C, "TVM_PETERR_FALLEN"},
    {12, 0x440D, "TVM_PETERR_CANNOT"},
    {12, 0x440E, "TVM_PETERR_NAME"},
    {13, 1, "TVM_STOREERR_NO_GUILD"},
    {13, 0x180F, "UIIT_MSG_STRGERR_NOT_ENOUGH_GOLD", true},
    {13, 0x1812, "TVM_STOREERR_CLOSED"},
    {13, 0x189C, "TVM_STOREERR_MEMBER"},
    {13, 0x1C11, "TVM_STOREERR_NO_REPAIR"},
    {13, 0x1C12, "UIIT_MSG_STRGERR_THERE_IS_NO_ITEM_TO_REPAIR"},
    {13, 0x6404, "TVM_STOREERR_LEVEL"},
    {13, 0x6007, "UIIT_MSG_STRGERR_CANT_SWAP_JOBITEM"},
    {14, 1, "TVM_PET_WENT_HOME"},
    {16, 1, "TVM_GUILDERR_REFUSED"},
    {16, 0x4C19, "UIIT_MSG_GUILDERR_NOT_ALLOWED_GUILDNAME", true},
    {18, 0x5417, "TVM_STALLERR_NOT_NOW"},
    {25, 0x6401, "TVM_QUESTERR_NOBODY"},
    {25, 0x6402, "TVM_AQ_REWARD_WEAPON"},
});

}  // namespace

// Goes through the table from the top until both numbers match. That is cheap enough for messages
// that come one at a time, and lets new rows be added anywhere.
const GameMessage* FindGameMessage(std::uint8_t category, std::uint16_t code) {
  const auto found = std::ranges::find_if(Messages, [&](const GameMessage& message) {
    return message.Category == category && message.Code == code;
  });
  // Null and an empty key mean different things to the caller. 4/0x3006 yields an entry with an
  // empty key, which keeps it silent; 4/0x3007 yields null, which leads to general words for a
  // refusal.
  return found == Messages.end() ? nullptr : &*found;
}

// These codes have a numbering of their own and must not be looked up in the table above. An
// unknown one gives an empty view, which the caller has to take for no text.
std::string_view KeyOfServerText(std::uint16_t code) {
  switch (code) {
    case NobodyThere:
      return "UIIT_CHATERR_CANT_FIND_USER";
    case 0x2003:
      return "TVM_W_YOU_HAVE_NO_SUCH_CHANNEL.";
    case NeedsLevel:
      return "UIIT_CHATERR_NEED_LEVEL";
    default:
      return {};
  }
}

}  // namespace features
