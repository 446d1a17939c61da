#include "sample/files/texts/text_rows.h"

namespace sample {

// Short words, and what the guard product's menu shows.
const std::string_view CommonTexts = R"(
PARAM_STR | STR | 힘
PARAM_INT | INT | 지력
PARAM_att | Damage: %d %% of a plain stroke | 피해: 기본 공격의 %d %%
PARAM_heal | Heals %d health | 생명력 %d 회복
PARAM_pmhp | Greatest health +%d | 최대 생명력 +%d
PARAM_fz | Freezes for %s | %s 동안 빙결
PARAM_bu | Burns for %s | %s 동안 화상
PARAM_ps | Poisons for %s | %s 동안 중독
PARAM_es | Shocks for %s | %s 동안 감전
PARAM_slow | Slows for %s | %s 동안 감속
PARAM_stun | Stuns for %s | %s 동안 기절
PARAM_kd | Throws down, chance %d %% | 넘어뜨릴 확률 %d %%
PARAM_tele | Carries you %d ahead | 앞으로 %d 이동
PARAM_resu | Back to life with %d %% of health | 생명력 %d %%로 부활
PARAM_DAY | d | 일
PARAM_HOUR | h | 시간
PARAM_MINUTE | m | 분
PARAM_SECOND | s | 초
UILM_TEXT_GRAPHIC_QUALITY | Graphics | 그래픽 품질
SLEEP_SOON | Sleep mode in %d s | %d초 후 절전 모드
SLEEP_WHY | No touch for %d minute(s) while the macro runs. Touch the screen to stay. | 매크로가 실행되는 동안 %d분간 조작이 없었습니다. 계속하려면 화면을 누르세요.
SN_TALK_COMMON_ACCEPT | I'll do it. | 맡겠습니다.
SN_TALK_COMMON_OK | Good. | 좋습니다.
SN_TALK_COMMON_END | All is said and done. | 이제 다 되었습니다.
SN_TALK_COMMON_DENY | Not now. | 다음에요.
SN_FORTRESS_SHOP_TAX | Tax of %s: %d %% | %s 세금: %d %%
SN_QEV_CH_EVENT_KISAENG_081201 | Turn in 10 Ice Trophies for a present. | 얼음 트로피 10개를 내고 선물을 받으세요.
SN_SKILL_ASSAULTING_SOILDER | Wall Runner | 성벽 돌격병
SN_SKILL_ELITE_ASSAULTING_SOILDER | Swift Wall Runner | 날쌘 성벽 돌격병
SN_SKILL_CENTURION | Captain of Hundred | 백인대장
SN_SKILL_ASSAULTING_LEADER | Leader of the Charge | 돌격대장
SN_SKILL_ELITE_IMPERIAL_GUARD | Guard of the Keep | 성채 근위병
SN_SKILL_COMBAT_COMMANDER | Marshal | 전투 지휘관
SN_SKILL_MALL_PET_SKILL_COLD | Frost Breath | 서리 숨결
SN_SKILL_MALL_PET_SKILL_FIRE | Ember Breath | 불씨 숨결
SN_SKILL_MALL_PET_SKILL_LIGHTNING | Storm Breath | 폭풍 숨결
SN_SKILL_MALL_PET_WATCH_CHULHYEN | Watchful Eye | 지켜보는 눈
SN_SKILL_MALL_PET_WATCH_AGOL | Watchful Ear | 지켜보는 귀
SN_SKILL_MALL_PET_GROWTH_POTION | Growth Draught | 성장의 물약
OMBRELIS_UI_MENU_BUTTON_CHEST_TEXT | Item Chest | 아이템 상자
OMBRELIS_UI_MENU_BUTTON_TITLE_MANAGER_TEXT | Title Manager | 칭호 관리
OMBRELIS_UI_MENU_BUTTON_ACHIEVEMENTS_TEXT | Achievements | 업적
OMBRELIS_UI_MENU_BUTTON_RANKING_TEXT | TOP Rankings | TOP 순위
OMBRELIS_UI_MENU_BUTTON_UNIQUE_HISTORY_TEXT | Unique History | 유니크 기록
OMBRELIS_UI_MENU_BUTTON_SCHEDULES_TEXT | Events Schedule | 이벤트 일정
OMBRELIS_UI_MENU_BUTTON_POINTS_TEXT | Points | 포인트
)";

}  // namespace sample
