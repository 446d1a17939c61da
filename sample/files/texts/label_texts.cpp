#include "sample/files/texts/text_rows.h"

namespace sample {

// Labels, buttons and commands of the windows.
const std::string_view LabelTexts = R"(
UIIT_STT_VIDIO_TTDESC_03 | Sets every choice of this page at once. | 이 화면의 설정을 한 번에 바꿉니다.
UIIT_STT_VIDIO_TTDESC_04 | How sharp the shadows of people and trees are. | 사람과 나무 그림자의 선명도입니다.
UIIT_STT_VIDIO_TTDESC_05 | How far you see houses and trees. | 집과 나무가 보이는 거리입니다.
UIIT_STT_VIDIO_TTDESC_07 | The land is mirrored in the water. | 물에 풍경이 비칩니다.
UIIT_STT_VIDIO_TTDESC_08 | How fine the waves are. | 물결의 세밀함입니다.
UIIT_STT_VIDIO_TTDESC_09 | Steel and gold mirror the sky. | 쇠와 금이 하늘을 비춥니다.
UIIT_STT_VIDIO_TTDESC_10 | Lamps and fires light what stands near them. | 등불과 불이 주위를 비춥니다.
UIIT_STT_VIDIO_TTDESC_15 | Keeps the ground sharp in the distance. | 먼 땅도 선명하게 보입니다.
UIIT_STT_VIDIO_TTDESC_11 | How fine the pictures on bodies and houses are. | 몸과 집 그림의 세밀함입니다.
UIIT_STT_VIDIO_TTDESC_12 | The sun leaves rings in the picture. | 햇빛이 화면에 고리를 만듭니다.
UIIT_STT_VIDIO_TTDESC_13 | Bright things glow softly. | 밝은 것이 은은하게 빛납니다.
UIIT_STT_VIDIO_TTDESC_14 | Cloaks and hair move in the wind. | 망토와 머리카락이 바람에 흔들립니다.
UIIT_STT_VIDIO_TTDESC_16 | How many effects are drawn in a fight. | 전투에서 그리는 효과의 양입니다.
UIIT_STT_VIDIO_TTDESC_17 | Fewer effects when many players are near. | 주위에 사람이 많으면 효과를 줄입니다.
UIIT_STT_SHADOW_DETAIL | Shadows | 그림자
UIIT_STT_SCENERY_SIGHT_RANGE | Sight range | 시야 거리
UIIT_STT_WATER_REFLECTION | Water reflection | 물 반사
UIIT_STT_WATER_DETAIL | Water detail | 물 세밀도
UIIT_STT_METAL_DETAIL | Metal | 금속 효과
UIIT_STT_LIGHT_EFFECT | Lights | 광원 효과
UIIT_STT_FILTERING | Filtering | 필터링
UIIT_STT_TEXTER_DETAIL | Picture detail | 텍스처 세밀도
UIIT_STT_LENS_FLAIR | Lens rings | 렌즈 플레어
UIIT_STT_BLOOM_EFFECT | Glow | 블룸 효과
UIIT_STT_DYNAMIC_ANIMATION | Moving cloth | 옷감 움직임
UIIT_STT_EFFECT_QUALITY | Effects | 효과 품질
UIIT_STT_OPTIMIZE_A_E_EXPRESSION | Fewer effects in crowds | 혼잡할 때 효과 줄이기
UIIT_STT_GLOBAL_PASSWORD_INPUT_ERROR | Password entry has failed {0} out of {1} times. | 비밀번호를 {1}번 중 {0}번 틀렸습니다.
UIIT_STT_GLOBAL_AUTHENTICATION_NOTICE | <sml2>To prevent auto creation,<br>please enter the number/text as it appears.</sml2> | <sml2>자동 생성을 막기 위해<br>보이는 숫자/문자를 입력하세요.</sml2>
UIIT_STT_EVENTGUIDE | Notice | 알림
UIIT_STT_CONFIRM_BOX | Please confirm | 확인
UIIT_STT_GAMEEVENTGUIDE | Game guide | 게임 안내
UIIT_STT_GET_WHISPER | Whisper | 귓속말 받기
UIIT_STT_INVITE_PARTY | Party invitation | 파티 초대 받기
UIIT_STT_STARTING_MSG | Welcome to the vale. | 골짜기에 오신 것을 환영합니다.
UIIT_STT_CHARACTER | Character | 캐릭터
UIIT_STT_OPTION_COS_FOLLOW | Pet: follow | 펫: 따라오기
UIIT_STT_OPTION_COS_ATTACK | Pet: attack | 펫: 공격
UIIT_STT_OPTION_COS_AI | Pet: on its own | 펫: 자동 행동
UIIT_STT_OPTION_COS_INFO | Pet: window | 펫: 정보
UIIT_STT_OPTION_COS_RIDE | Pet: ride | 펫: 탑승
UIIT_STT_OPTION_COS_SUMMONCANCEL | Pet: send away | 펫: 소환 해제
UIIT_STT_OPTION_COS | Pet | 펫
UIIT_STT_INVENTORY | Inventory | 인벤토리
UIIT_STT_SKILL | Skills | 스킬
UIIT_STT_ACTION | Action | 행동
UIIT_STT_PARTY | Party | 파티
UIIT_STT_QUEST | Quest | 퀘스트
UIIT_STT_COMMUNITY | Community | 커뮤니티
UIIT_STT_WORLDMAP | World map | 전체 지도
UIIT_STT_HWANMODE | Berserk | 광폭화
UIIT_STT_ENEMYUSER_SELECT_KEY | Choose an enemy player | 적 플레이어 선택
UIIT_STT_HELP | Help | 도움말
UIIT_STT_LATEST_TARGET | Last target | 마지막 대상
UIIT_STT_VIEW_DROPPED_ITEM | Show items on the ground | 땅에 떨어진 아이템 보기
UIIT_STT_ASSIST_TARGET | Target of the party leader | 파티장의 대상
UIIT_STT_MOUSE_RIGHT_BUTTON | Right mouse button | 마우스 오른쪽 버튼
UIIT_STT_FACE_TARGET | Face the target | 대상 바라보기
UIIT_STT_TOGGLE_CONTENTS_MENU_SITDOWNSTAND | Sit or stand | 앉기/서기
UIIT_STT_TOGGLE_CONTENTS_MENU_AUTOGET | Pick up | 줍기
UIIT_STT_TOGGLE_WORLD_MAP | Whole area map | 전체 지도
UIIT_STT_USER_MOSTER_BLIND | Hide players and monsters | 플레이어와 몬스터 숨기기
UIIT_STT_BLIND_ALLY | Hide friends | 아군 숨기기
UIIT_STT_BLIND_ENEMY | Hide enemies | 적 숨기기
UIIT_STT_LV_LEVEL | Lv %d | Lv %d
UIIT_STT_PHYSICAL_ATTACK | P. attack | 물리 공격
UIIT_STT_PHYSICAL_DEFENCE | P. defence | 물리 방어
UIIT_STT_PHYSICAL_BALANCE | P. balance | 물리 밸런스
UIIT_STT_MAGICAL_ATTACK | M. attack | 마법 공격
UIIT_STT_MAGICAL_DEFENCE | M. defence | 마법 방어
UIIT_STT_MAGICAL_BALANCE | M. balance | 마법 밸런스
UIIT_STT_HIT_RATIO | Hit rate | 명중률
UIIT_STT_PARRY_RATIO | Parry rate | 회피율
UIIT_STT_PARTYMOB_TARGET | (Party) | (파티)
UIIT_STT_GRADE |  grade | 등급
UIIT_STT_MOB_GENERAL | General | 일반
UIIT_STT_MOB_CHAMPION | Champion | 챔피언
UIIT_STT_MOB_UNIQUE | Unique | 유니크
UIIT_STT_MOB_GIANT | Giant | 자이언트
UIIT_STT_MOB_ELITE | Elite | 정예
UIIT_STT_MOB_STRONG | Strong | 강함
UIIT_STT_COSNEWUI_TITLE | No name | 이름 없음
UIIT_STT_SILKMALL | Item Mall | 아이템몰
UIIT_STT_TC_MACHING_TITLE | Guardian Matching | 수호자 찾기
UIIT_STT_TC_JOIN_REQUEST | Join the academy of %s? | %s님의 아카데미에 가입할까요?
UIIT_STT_TC_MACHING_RECORD_COMPLETE | The academy is on the board now. | 아카데미를 게시판에 등록했습니다.
UIIT_STT_TC_MACHING_MODIFY_COMPLETE | The academy's listing is changed. | 아카데미 등록 내용을 바꾸었습니다.
UIIT_STT_TC_MACHING_DELETE_COMPLETE | The academy is no longer on the board. | 아카데미 등록을 지웠습니다.
UIIT_STT_TC_MACHING_FULL | All are found. The academy is no longer on the board. | 모두 찾아 아카데미 등록이 끝났습니다.
UIIT_STT_TC_PROPOSAL_PENDING | %s was asked to join the academy. | %s님에게 아카데미 가입을 권했습니다.
UIIT_STT_STALL | Stall | 노점
UIIT_STT_WARENETWORK_TITLE | Stall network | 노점 네트워크
UIIT_STT_GUILD_NAME_GRANT | Grant name | 호칭 부여
UIIT_STT_GUILD_WAREHOUSE | Guild storage | 길드 창고
UIIT_STT_GUILD_RESPECT_ALLY | Union | 연합
UIIT_STT_GOLD | Gold | 골드
UIIT_STT_REMAIN_TIME | Remaining time | 남은 시간
UIIT_STT_AGREEMENT_BOX | Agreement | 약관
UIIT_STT_SELL | Sell | 판매
UIIT_STT_BUY | Buy | 구매
UIIT_STT_RE_BUY_OBJECT | Buy back | 되사기
UIIT_STT_GOD_TELTOPRT_GATE_1 | Behind this door lies a place for you and your party alone. | 이 문 너머는 당신과 파티만의 공간입니다.
UIIT_STT_GOD_TELTOPRT_GATE_2 | Will you go in? | 들어가시겠습니까?
UIIT_STT_GOD_PARTY_MASTER | Party leader: %s | 파티장: %s
UIIT_STT_GOD_LV_EXTENT | Level: %s | 레벨: %s
UIIT_STT_GOD_CLASS | Class: %s | 등급: %s
UIIT_STT_NPC_CHATTING_WND_TALKSTART | Talk | 대화
UIIT_STT_STORAGEROOM | Storage | 창고
UIIT_STT_ALCHEMY | Alchemy | 연금술
SN_MATTR_DUR | Durability | 내구도
SN_MATTR_LUCK | Luck | 행운
SN_MATTR_ATHANASIA | Immortality | 불멸
SN_MATTR_HP | Health | 생명력
UIIT_STT_AVATAR_MAGICOPTION_ONLY_AVATAR | Only costumes can take this option. | 의상에만 부여할 수 있는 옵션입니다.
UIIT_STT_EXCHANGE | Exchange | 교환
UIIT_STT_PARTY_PROPOSAL_PENDING | You ask %s to join your party. | %s님에게 파티를 신청했습니다.
UIIT_STT_CHAT_COMMAND_FINDUSER | /Acquire | /찾기
UIIT_STT_CHAT_COMMAND_TRADE | /Exchange | /교환
UIIT_STT_CHAT_COMMAND_TRADE2 | /trade | /거래
UIIT_STT_CHAT_COMMAND_PVP_PROPOSAL | /Fight | /대전
UIIT_STT_CHAT_COMMAND_PARTY_INVITE | /InviteToParty | /파티초대
UIIT_STT_CHAT_COMMAND_PARTY_EXPEL | /BanishFromParty | /파티추방
UIIT_STT_CHAT_COMMAND_PARTY_EXIT | /LeaveTheParty | /파티탈퇴
UIIT_STT_CHAT_COMMAND_SECRET_TALK | /Whisper | /귓속말
UIIT_STT_CHAT_COMMAND_STREETSTORE | /Stall | /노점
UIIT_STT_CHAT_COMMAND_FRIEND_INVITE1 | /invite | /초대
UIIT_STT_CHAT_COMMAND_FRIEND_INVITE2 | /friend | /친구
UIIT_STT_CHAT_COMMAND_GUILD_INVITE1 | /join | /가입
UIIT_STT_CHAT_COMMAND_GUILD_INVITE2 | /guild | /길드
UIIT_STT_CHAT_COMMAND_BLOCK | /ban | /차단
UIIT_STT_CHAT_COMMAND_ADMISSION | /unban | /차단해제
UIIT_STT_CHAT_COMMAND_WHISPER_BLOCK | /mute | /음소거
UIIT_STT_CHAT_COMMAND_WHISPER_ADMISSION | /unmute | /음소거해제
UIIT_STT_CHAT_COMMAND_REPLY1 | /Reply | /답장
UIIT_STT_CHAT_COMMAND_REPLY2 | /r | /r
UIIT_STT_CHAT_COMMAND_REPLY3 | /re | /re
UIIT_STT_CHAT_COMMAND_REPLY4 | /R | /R
UIIT_STT_CHAT_COMMAND_WHISPER1 | /whisper | /귓
UIIT_STT_CHAT_COMMAND_WHISPER2 | /W | /W
UIIT_STT_CHAT_COMMAND_WHISPER3 | /w | /w
UIIT_STT_CHAT_COMMAND_WHISPER4 | /w | /w
UIIT_STT_CHAT_COMMAND_WHISPER5 | /w | /w
UIIT_STT_PREMIUM_COMMAND_RETURN_HIGH_SPEED | /Return | /귀환
UIIT_STT_PREMIUM_COMMAND_REVERSE_RETURN | /Reverse Return | /역귀환
UIIT_STT_PREMIUM_COMMAND_RESURRECTION_100% | /Resurrection | /부활
UIIT_STT_INSERT_STALL_NAME | Name of your stall | 노점 이름
UIIT_STT_INSERT_OWNER_MESSAGE | Greeting of your stall | 노점 인사말
UIIT_STT_STALL_DEFAULT_TITLE | %s's stall | %s의 노점
UIIT_STT_STALL_DEFAULT_OWNERMSG | Welcome to %s's stall. | %s의 노점에 오신 것을 환영합니다.
UIIT_STT_STALL_CONDITION_END | Your stall has closed. | 노점이 닫혔습니다.
UIIT_STT_OPEN_MARKET_SELL_COMMODITY | {0} x{1} was sold at the market. | 장터에서 {0} x{1}이(가) 팔렸습니다.
UIIT_STT_JOBGUILD_WITHD_WINDOW | Leave the job guild? | 직업 길드에서 탈퇴할까요?
UIIT_STT_JOBGUILD_JOIN_WINDOW | Join the job guild? | 직업 길드에 가입할까요?
UIIT_STT_ALIAS_CREATE_WINDOW | {0}, shall your alias be "{1}"? | {0}님, 별명을 "{1}"(으)로 할까요?
UIIT_STT_ALIAS_MODIFY_WINDOW | Change the alias "{0}" to "{1}" for {2} gold? | 별명 "{0}"을(를) {2}골드에 "{1}"(으)로 바꿀까요?
UIIT_STT_OUTCOME_WINDOW | {0}, your share is {1} gold. | {0}님의 몫은 {1}골드입니다.
UIIT_STT_LETTER_FORENOON | a.m. | 오전
UIIT_STT_LETTER_AFTEMOON | p.m. | 오후
UIIT_STT_ERR_COMMON_INVALID_TARGET | Invalid object | 잘못된 대상입니다.
UIIT_STT_ERR_COMMON_INVALID_OPERATION | Invalid command | 잘못된 명령입니다.
UIIT_STT_ERR_COMMON_TOO_FAR | The object is too far. | 대상이 너무 멉니다.
UIIT_STT_FORT_REWARD_MESSAGE_MASTER | A reward of the fortress waits for the guild master. | 요새 보상이 길드장을 기다립니다.
UIIT_STT_FORT_ITEMUSE_INTERRUPT | You were hit. The item was not used. | 공격을 받아 아이템을 사용하지 못했습니다.
UIIT_STT_COSPET_MAKENAME | Name of the pet | 펫 이름
UIIT_STT_OPTION | Options | 옵션
UIIT_STT_KEY_SETTING | Keys | 키 설정
UIIT_STT_RESTART | Restart | 다시 시작
UIIT_STT_EXIT | Exit | 종료
UIIT_STT_CANCEL | Cancel | 취소
UIIT_CTL_CANCEL | Cancel | 취소
UIIT_CTL_CONFIRM | Confirm | 확인
UIIT_CTL_EXCHANGE_TT | Exchange | 교환
UIIT_CTL_FRIEND | Friend | 친구
UIIT_CTL_PARTY | Party | 파티
UIIT_CTL_AUTOTRACE_TT | Trace | 따라가기
UIIT_CTL_FRIENDADD | Add friend | 친구 추가
UIIT_CTL_REPLY_TT | Reply | 답장
UIIT_CTL_PARTYMATCH_MAINBUTTEN | Party matching | 파티 찾기
UIIT_CTL_ALCHEMYBOX | Alchemy | 연금술
UIIT_CTL_TC_TRAININGCAMP | Academy | 아카데미
UIIT_CTL_TC_PASS_BUFF | Pass the academy's blessing on? | 아카데미의 축복을 나누어 줄까요?
UIIT_CTL_GUILD | Guild | 길드
UIIT_CTL_REPAIR_ALL | Repair all | 모두 수리
UIIT_CTL_YES | Yes | 예
UIIT_CTL_NO | No | 아니요
UIIT_CTL_STALL_REGISTER | Put on sale | 노점에 내놓기
UIIT_CTL_OK | OK | 확인
UIIT_CTL_TELEPORT_TARGET | Go there | 이동
UIIT_PAG_GLOBAL_AUTHENTICATION | Image code verification | 이미지 코드 확인
UIIT_PAG_MACROPOTION_TITLE | Automatic potions | 자동 물약
UIIT_PAG_PARTYMATCH_PSEARCH | Party Matching | 파티 찾기
UIIT_PAG_COLLECTION_WINDOW | Collection book | 수집책
UIIT_PAG_SYSTEM | System | 시스템
UIIT_CLT_REVERSE_RETRUN_SCROLL_TO_APPOINT_CHANGE | Choose another place | 다른 장소 선택
UIIT_TOOLTIP_PK_DAY | Player kills today: %d / %d | 오늘의 PK: %d / %d
UIIT_TOOLTIP_PK_PENALTY_TIME | Penalty left: %d h %d min | 남은 벌칙: %d시간 %d분
UIIT_SKILL_USE_FAIL_TIMEDELAY_COOL_TIME | This skill is not ready yet. | 아직 사용할 수 없는 스킬입니다.
UIIT_SKILL_USE_FAIL_WRONGTARGET | This skill does not work on that target. | 이 대상에게 쓸 수 없는 스킬입니다.
UIIT_SKILL_USE_FAIL_NONESELECTETARGET | Choose a target first. | 먼저 대상을 선택하세요.
UIIT_CHATERR_CANT_FIND_USER | Nobody by that name is here. | 그런 이름의 사람이 없습니다.
UIIT_CHATERR_NEED_LEVEL | Reach level %d before you speak here. | %d레벨부터 말할 수 있습니다.
UIIT_CHATERR_WHISPER_FROM_MESSAGE | from | 받음
UIIT_CHATERR_WHISPER_TO_MESSAGE | to | 보냄
UIIT_KEY_COS_ATTACK | /attack | /공격
UIIT_KEY_COS_RETURN | /unsummon | /소환해제
UIIT_KEY_COS_RIDING | /board | /탑승
UIIT_KEY_COS_DISMOUNT | /dismount | /내리기
UIIT_KEY_COS_LEAVEOUT | /vanish | /놓아주기
UIIT_KEY_COS_FOLLOW | /follow | /따라와
UIIT_KEY_COS_AGGRESSIVE | /offensive | /공격태세
UIIT_KEY_COS_DEFENSIVE | /defensive | /방어태세
UIIT_KEY_COS_CHARM | /charm | /유혹
UIIT_STT_JOB_EXP_TRADER_GET | You gained %d trader experience. | 상인 경험치 %d을(를) 얻었습니다.
UIIT_STT_JOB_EXP_TRADER_LOST | You lost %d trader experience. | 상인 경험치 %d을(를) 잃었습니다.
UIIT_STT_JOB_LVUP_TRADER_CLASS | Your rank as a trader is now %s. | 상인 등급이 %s(이)가 되었습니다.
UIIT_STT_JOB_EXP_THIEF_GET | You gained %d thief experience. | 도적 경험치 %d을(를) 얻었습니다.
UIIT_STT_JOB_EXP_THIEF_LOST | You lost %d thief experience. | 도적 경험치 %d을(를) 잃었습니다.
UIIT_STT_JOB_LVUP_THIEF_CLASS | Your rank as a thief is now %s. | 도적 등급이 %s(이)가 되었습니다.
UIIT_STT_JOB_EXP_HUNTER_GET | You gained %d hunter experience. | 사냥꾼 경험치 %d을(를) 얻었습니다.
UIIT_STT_JOB_EXP_HUNTER_LOST | You lost %d hunter experience. | 사냥꾼 경험치 %d을(를) 잃었습니다.
UIIT_STT_JOB_LVUP_HUNTER_CLASS | Your rank as a hunter is now %s. | 사냥꾼 등급이 %s(이)가 되었습니다.
UIIT_STT_GOD_CLASS_0 | Beginner | 초보
UIIT_STT_GOD_CLASS_1 | Helper | 조력자
UIIT_STT_GOD_CLASS_2 | Companion | 동료
UIIT_STT_GOD_CLASS_3 | Guardian | 수호자
UIIT_STT_GOD_CLASS_4 | Elder | 장로
TVM_W_SHEEP_COUNT_ON_THE_QUAY | Sheep count on the quay | 부두의 양 세기
TVM_W_BARGAIN_HOUR | Bargain hour | 할인 시간
TVM_W_LANTERN_RACE | Lantern race | 등불 경주
TVM_W_ROPES_ACROSS_THE_RIVER | Ropes across the river | 강을 건너는 밧줄
TVM_W_THE_KEEP'S_GATE_OPENS | The keep's gate opens | 성문이 열린다
TVM_W_HERE | Here | 여기
TVM_W_THE_QUAY | The quay | 부두
TVM_W_SCRIBE_HALE | Scribe Hale | 서기 헤일
TVM_W_[SPC]_SPECIAL_GOODS_TIME | [SPC] Special Goods Time | [SPC] 특산품 시간
TVM_W_[LPN]_LUCKY_PARTY_NUMBER | [LPN] Lucky Party Number | [LPN] 행운의 파티 번호
TVM_W_[LG]_LUCKY_GLOBAL | [LG] Lucky Global | [LG] 행운의 외침
TVM_W_[CTF]_CAPTURE_THE_FLAG | [CTF] Capture The Flag | [CTF] 깃발 뺏기
TVM_W_[BA]_BATTLE_ARENA_(SCORE) | [BA] Battle Arena (Score) | [BA] 전투 경기장 (점수)
TVM_W_[BA]_BATTLE_ARENA_(FLAG) | [BA] Battle Arena (Flag) | [BA] 전투 경기장 (깃발)
TVM_W_[WOL]_WAR_OF_LEAGUES | [WOL] War of Leagues | [WOL] 리그 전쟁
TVM_W_[LMS]_LAST_MAN_STANDING_CUSTOM | [LMS] Last Man Standing Custom | [LMS] 최후의 생존자
TVM_W_[TT]_THIEF_TRADE | [TT] Thief Trade | [TT] 도적 무역
TVM_W_THIEF_TRADE | Thief Trade | 도적 무역
TVM_W_[FW]_FORTRESS_WAR | [FW] Fortress War | [FW] 요새전
TVM_W_[TD]_TOWER_DEFENDER | [TD] Tower Defender | [TD] 탑 수호자
TVM_W_GLOBAL_CHAT | Global chat | 전체 채팅
TVM_W_ARENA_MANAGER | Arena Manager | 경기장 관리인
TVM_W_FORTRESS_WAR_MANAGER | Fortress War Manager | 요새전 관리인
TVM_W_TRADER_ILSE | Trader Ilse | 교역상 일세
TVM_W_HARROW_KEEP | Harrow Keep | 해로 성
TVM_W_PARTY_MATCHING | Party Matching | 파티 찾기
)";

}  // namespace sample
