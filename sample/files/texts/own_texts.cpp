#include "sample/files/texts/text_rows.h"

namespace sample {

// What this client adds to the texts of the game.
const std::string_view OwnTexts = R"(
UIIT_STT_TORNVALE_BG_MACRO | Macro running | 매크로 실행 중
UIIT_STT_TORNVALE_BG_ONLINE | Online | 온라인
UIIT_STT_TORNVALE_BG_STOP_MACRO | Stop macro | 매크로 중지
UIIT_STT_TORNVALE_BG_CHANNEL | Game running in the background | 게임이 백그라운드에서 실행 중
UIIT_STT_TORNVALE_BG_BATTERY | Hunt with the screen off? Let Tornvale run without battery limits. | 화면을 끄고 사냥할까요? Tornvale의 배터리 제한을 해제해 주세요.
UIIT_STT_TORNVALE_BG_ALERTS | Game alerts | 게임 알림
UIIT_STT_TORNVALE_MACRO_PREMIUM_NEEDED | [Macro Bot] %s needs Premium. Renew it from the Item Mall. | [매크로] %s에는 프리미엄이 필요합니다. 아이템몰에서 갱신하세요.
)";

}  // namespace sample
