/*
 * Holds the Korean wording shown before play begins, from the update check and PIN lock through
 * connection errors, installing and repairing files to the login form. Keys that share a prefix
 * belong to one step, and their texts refer to each other's terms, such as PIN 번호 across the
 * passcode rows. The table is passive text: it sets neither the order of the steps nor the limits
 * and sizes it mentions, which arrive through % marks. Its rows match the Japanese start table key
 * for key.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// The view is constant-initialised from the literal, so it is ready before any initialiser that
// runs at program start. The PIN limits are marks and not fixed digits: with 4 and 8,
// TVM_PASSCODE_LENGTH reads PIN은 4~8자여야 합니다. TVM_REPAIR_CHECKED puts the files done before the
// total, so 3 and 10 read 파일 3 / 10개 확인. Sizes and times use %s, which means the value has to
// arrive as ready text with its unit, as in TVM_INST_NEED and TVM_INST_LEFT. A row must stay on
// one line, since the line break is what ends it.
const std::string_view KoreanStart = R"(
TVM_START_CHECKING | 업데이트 확인 중…
TVM_PASSCODE_MENU | PIN 변경
TVM_PASSCODE_CHECKING | 확인 중...
TVM_PASSCODE_NO_ANSWER | 서버가 응답하지 않습니다. 다시 시도해 주세요.
TVM_PASSCODE_TITLE | 비밀번호 잠금
TVM_PASSCODE_PIN | PIN 번호
TVM_PASSCODE_CONFIRM | PIN 번호 확인
TVM_PASSCODE_CURRENT | 현재 PIN 번호
TVM_PASSCODE_NEW | 새 PIN 번호
TVM_PASSCODE_HINT | 게임에 들어가려면 PIN 번호를 입력하세요.
TVM_PASSCODE_CREATE_HINT | 계정을 보호할 PIN 번호를 만드세요. 로그인할 때마다 묻습니다.
TVM_PASSCODE_CHANGE_OLD | 변경하려면 현재 PIN 번호를 입력하세요.
TVM_PASSCODE_CHANGE_NEW | 새 PIN 번호를 두 번 입력하세요.
TVM_PASSCODE_UNLOCK | 잠금 해제
TVM_PASSCODE_CREATE | 만들기
TVM_PASSCODE_MODIFY | 변경
TVM_PASSCODE_REMEMBER | 이 기기에서는 다시 묻지 않기
TVM_PASSCODE_FORGET | 기억한 기기를 모두 지우기
TVM_PASSCODE_LENGTH | PIN은 %d~%d자여야 합니다.
TVM_PASSCODE_MISMATCH | 두 PIN 번호가 서로 다릅니다.
TVM_NET_NOT_ANSWERING | 지금 서버가 응답하지 않습니다. 몇 분 뒤에 다시 시도해 주세요.
TVM_NET_RECONNECT_FAILED | 서버에 다시 연결하지 못했습니다. 다시 로그인해 주세요.
TVM_NET_RECONNECT_TRY | 시도 %d/%d
TVM_NET_RECONNECTING | 서버와 연결이 끊겼습니다. 다시 연결하는 중...
TVM_NET_NO_INTERNET | 인터넷에 연결되어 있지 않습니다. 연결을 확인하고 다시 시도해 주세요.
TVM_NET_SERVER_CLOSED | 지금 서버가 닫혀 있습니다. 몇 분 뒤에 다시 시도해 주세요.
TVM_REGION | 지역
TVM_REGION_CLOSED | 닫힘
TVM_REGION_BUSY | 혼잡
TVM_APP_UPDATE_NEEDED | 새 버전의 게임이 필요합니다. 업데이트한 뒤 다시 시작해 주세요.
TVM_APP_UPDATE_BUTTON | 업데이트
TVM_INST_CHECKING | 게임 파일 확인 중…
TVM_INST_STEP_DOWNLOAD | 내려받는 중...
TVM_INST_STEP_INSTALL | 설치 중
TVM_INST_DOWNLOADING | 게임 파일을 내려받는 중
TVM_INST_INSTALLING | 게임 파일을 설치하는 중
TVM_INST_RESUMES | 연결이 끊기면 멈춘 곳부터 이어집니다.
TVM_INST_NEED | 게임 파일을 내려받아야 합니다: %s
TVM_INST_SPACE | 필요한 공간: %s (남은 공간: %s)
TVM_INST_WIFI | Wi-Fi 권장
TVM_INST_MOBILE_DATA | Wi-Fi에 연결되지 않으면 모바일 데이터를 쓸 수 있습니다.
TVM_INST_DOWNLOAD | 내려받기
TVM_INST_LEFT | 약 %s 남음
TVM_INST_NOT_FINISHED | 내려받기가 끝나지 않았습니다. 다시 시도해 주세요.
TVM_INST_KEPT | 받은 파일은 그대로 남아 있어 이어서 받습니다.
TVM_INST_NO_HOST | 게임의 다운로드 서버에 연결하지 못했습니다.
TVM_INST_NO_INTERNET | 인터넷에 연결되어 있지 않습니다.
TVM_INST_NO_SPACE | 저장 공간이 부족해 설치하지 못했습니다.
TVM_INST_CHECK_NET | 인터넷 연결을 확인하고 다시 시도해 주세요.
TVM_INST_AUTO | 연결이 돌아오면 저절로 이어집니다.
TVM_INST_AT_LEAST | 남은 공간이 %s 이상 필요합니다.
TVM_INST_DONE | 설치 완료
TVM_PATCH_TRY_AGAIN | 다시 시도
TVM_PATCH_NOT_FINISHED | 패치가 끝나지 않았습니다. 다시 시도해 주세요.
TVM_PATCH_CANCELLED | 업데이트가 끝나지 않았습니다.
TVM_REPAIR_CHECKED | 파일 %d / %d개 확인
TVM_REPAIR_REPAIRING | 게임 파일을 복구하는 중
TVM_REPAIR_DONE | 복구 완료
TVM_REPAIR_FINE | 게임 파일에 이상이 없습니다.
TVM_REPAIR_STARTING | 게임을 시작하는 중…
TVM_REPAIR_NOT_FINISHED | 복구가 끝나지 않았습니다. 다시 시도해 주세요.
TVM_REPAIR_NOT_OURS | 게임이 내려받은 파일이 아니어서 복구할 수 없습니다.
TVM_REPAIR_ASK | 게임 파일을 확인하고 복구할까요?
TVM_REPAIR_EVERY | 모든 파일을 확인하고, 없거나 손상된 파일은 다시 내려받습니다.
TVM_REPAIR_PATCH | 복구한 뒤 최신 업데이트를 다시 내려받습니다.
TVM_REPAIR_TIME | 몇 분 걸릴 수 있습니다.
TVM_LOGIN_REPAIR | 복구
TVM_LOGIN_ID | 아이디
TVM_LOGIN_PW | 비밀번호
TVM_LOGIN_SERVER | 서버
TVM_LOGIN_CONNECT | 접속
TVM_LOGIN_EXIT | 종료
TVM_LOGIN_TYPE | 종류
TVM_LOGIN_MACRO | 매크로
TVM_LOGIN_VERSION | 버전 %s
TVM_LOGIN_READY | 아이디와 비밀번호를 입력하세요.
)";

}  // namespace gamedata::words
