#include "net/session/refusal_texts.h"

#include <fmt/format.h>
#include <span>

#include "net/records/login.h"

namespace net {
namespace {

// In the order of the codes, from 1 on.
constexpr const char* LoginTexts[] = {
    "@UIO_MSG_ERROR_CITATION_ID|Wrong username or password",
    "@UIO_MSG_ERROR_ACCOUNT_STOP|This account has been blocked.",
    "@UIO_MSG_ERROR_ACCOUNT_BLOCK_TIME|This account is blocked for some time.",
    "@UIO_MSG_ERROR_ACCOUNT_STOP_BLOCK|This account is stopped and blocked.",
    ("@UIO_MSG_ERROR_ACCOUNT_CONNECT_IMPOSSIBILE|Cannot connect to the server because the server "
     "is now in inspection."),
    "@UIO_MSG_ERROR_GRATIS_USER_BLOCKED|Cannot connect because the free service is over.",
    "@UIIT_STT_GLOBAL_PASSWORD_INPUT_ERROR|Password entry has failed {0} out of {1} times.",
    "@UIO_MSG_ERROR_THERE_IS_NO_ACCOUNT_INFO|ID is found, but the needed details are not found.",
};

constexpr const char* EntryTexts[] = {
    "@UIO_MSG_ERROR_SEVER_CONNECT|Failed to connect to server.",
    "@UIO_MSG_ERROR_SERVER_BUSY_CONNECT_IMPOSSIBILE|The server is full, please try again later.",
    "@UIO_MSG_ERROR_OVERLAP|This user is already connected.",
    "@UIIO_SMERR_ADULT_ONLY_SERVER|This server is for adults only.",
    "@UIIO_SMERR_TEENOVER_ONLY_SERVER|You are too young for this server.",
    "@UITT_TEENSERVER_ERRMGS_ADULT|This server is for younger players only.",
    "@UIIO_CLIENT_START_CONTENT_FAIL_BILLING_FAILED|The account's payment has failed.",
    "@UIIO_CLIENT_START_CONTENT_FAIL_BILLING_RELATED|The account's payment is not in order.",
    "@UIO_MSG_ERROR_CONTENT_FAIL_INSUFFICIENT_IP|No further connection from this address.",
};
constexpr int EntryCodesAtLogin = 32;  // what a gateway adds to them

constexpr const char* CharacterTexts[] = {
    "@UIO_MSG_ERROR_ID|This name is already in use.",
    "@UIO_SMERR_NOT_ALLOWED_CHARNAME|This name is not allowed.",
    "@UIO_MSG_ERROR_CHARACTER_NAME_STRING|Invalid character name.",
    "@UIO_MSG_ERROR_CHARACTER_SELECTWEAPON|Select a Weapon.",
    "@UIO_MSG_ERROR_CHARACTER_OVER_3|You cannot create more characters.",
    "@UIO_SMERR_FAILED_TO_CREATE_CHARACTER|Failed to create the character.",
    "@UIO_SMERR_FAILED_TO_CREATE_NEW_USER|Failed to create a character.",
    "@UIO_SMERR_INVALID_CHARGEN_INFO|Invalid character information.",
    "@UIO_SMERR_CANT_FIND_GAMESERVER|The server is not running.",
    "@UIO_SMERR_CANT_ACCESS_PARENT_SERVER|The server cannot be reached.",
    "@UIO_SMERR_FAILED_TO_ENTERLOBBY|Login failed",
    "@UIO_SMERR_MAX_USER_EXCEEDED|The server reached its capacity.",
};

SessionError Choose(std::span<const char* const> texts, int code, const char* other, char mark) {
  if (code >= 1 && code <= static_cast<int>(texts.size())) return {texts[code - 1], {}};
  return {fmt::format("{} ({}{})", other, mark, code), {}};
}

}  // namespace

SessionError LoginRefusal(const LoginAnswer& answer) {
  if (answer.Code > EntryCodesAtLogin)
    return EntryRefusal(static_cast<std::uint8_t>(answer.Code - EntryCodesAtLogin));
  auto error = Choose(LoginTexts, answer.Code, "Login failed", 'C');
  if (answer.Code == LoginAnswer::WrongPassword)
    error.Values = {std::to_string(answer.FailedTries), std::to_string(answer.AllowedTries)};
  return error;
}

SessionError EntryRefusal(std::uint8_t code) {
  return Choose(EntryTexts, code, "Login failed", 'C');
}

SessionError CharacterRefusal(std::uint16_t code) {
  return Choose(CharacterTexts, code, "The server refused", 'S');
}

}  // namespace net
