/*
 * Holds the Korean wording for what a player meets during the game: refusals and their reasons,
 * location sharing, voice calls, bets, storage sorting, shops, weapon exchange, renaming, offline
 * stalls, menus and settings. Rows near the top are grouped by feature through their key prefix,
 * and the long run of TVM_W_ rows towards the end covers mainly settings and chat phrases. A
 * feature's rows work as a set: questions, progress notes, results and refusals share one
 * vocabulary, so a changed term should be changed across the group. The Russian play table lists
 * the same keys in the same order.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// Two kinds of marks occur: numbered ones such as {0} and {1} in the TVM_SHARELOC_ rows, and %s or
// %d elsewhere. Numbered marks may change places in a sentence, but % marks must keep their order,
// as in TVM_MSWAP_CONFIRM with the old weapon first and the new one second. The particle (으)로
// after a mark shows both forms because the right one depends on the last sound of the inserted
// name. TVM_REFUSED stands twice with the same text, so a rewording has to reach both rows. The
// name limits 2 and 12 are written out in TVM_RENAME_ASK and TVM_RENAME_NO_RULES.
const std::string_view KoreanPlay = R"(
TVM_USED_DRAUGHT | %s 사용.
TVM_USED_ITEM | %s 사용.
TVM_ITEMERR_GONE | 이제 그곳에 없습니다.
TVM_ITEMERR_NOT_NOW | 지금 이 아이템으로는 할 수 없습니다.
TVM_ITEMERR_WRONG_ITEM | 맞지 않는 아이템입니다.
TVM_ITEMERR_TOO_FAR | 너무 멀리 있습니다.
TVM_REFUSED | 할 수 없습니다
TVM_SHARELOC_NO_FORTRESS | 요새에서는 위치를 공유할 수 없습니다.
TVM_SHARELOC_NO_MURDER | 살인자 상태에서는 할 수 없습니다.
TVM_SHARELOC_NO_OFF | 지금은 위치 공유가 꺼져 있습니다.
TVM_SHARELOC_NO_OLD_GAME | 위치를 공유하려면 게임을 업데이트하세요.
TVM_SHARELOC_NO_DUNGEON | 던전에서는 위치를 공유할 수 없습니다.
TVM_SHARELOC_NO_TOO_FAST | 잠시 기다렸다가 다시 위치를 공유하세요.
TVM_SHARELOC_NO_TOO_MANY | 위치를 너무 자주 공유했습니다. 나중에 다시 시도해 주세요.
TVM_SHARELOC_NO_CLOSED | 닫힌 지역입니다.
TVM_SHARELOC_NO_SELF | 자신과는 위치를 공유할 수 없습니다.
TVM_SHARELOC_NO_PLACE | 여기서는 위치를 공유할 수 없습니다.
TVM_SHARELOC_NO_OFFLINE | 접속 중이 아닌 플레이어입니다.
TVM_SHARELOC_NO_COMBAT | 전투 중에는 할 수 없습니다.
TVM_SHARELOC_NO_TARGET_GAME | 상대방의 게임이 오래되어 위치를 받을 수 없습니다.
TVM_SHARELOC_NO_DEAD | 죽은 상태에서는 할 수 없습니다.
TVM_SHARELOC_NO_FRIEND | 위치는 파티원과 친구에게만 공유할 수 있습니다.
TVM_SHARELOC_NO_BUSY | 다른 일을 하는 중입니다.
TVM_SHARELOC_NO_LOADING | 지역을 불러올 때까지 기다려 주세요.
TVM_SHARELOC_NO_UNAVAILABLE | 지금은 위치를 공유할 수 없습니다.
TVM_SHARELOC_NO_HIDDEN | 은신 중에는 위치를 공유할 수 없습니다.
TVM_SHARELOC_NO_JOB | 직업 모드에서는 위치를 공유할 수 없습니다.
TVM_SHARELOC_NO_UNIQUE | 유니크 몬스터 근처에서는 할 수 없습니다.
TVM_SHARELOC_NO_PVP | PvP 망토를 두른 채로는 할 수 없습니다.
TVM_SHARELOC_NO_JOB_NEAR | 그곳 가까이에 직업 모드 플레이어가 있습니다.
TVM_SHARELOC_NO_GONE | 플레이어가 그곳을 떠났습니다.
TVM_SHARELOC_NO_EVENT | 이벤트 중에는 할 수 없습니다.
TVM_SHARELOC_NO_SCROLL | 역귀환 주문서가 필요합니다.
TVM_SHARELOC_NO_OTHER | 위치를 공유하지 못했습니다. 나중에 다시 시도해 주세요.
TVM_SHARELOC_NOBODY | 접속 중인 파티원이나 친구가 없습니다.
TVM_SHARELOC_PARTY | 파티
TVM_SHARELOC_FRIEND | 친구
TVM_SHARELOC_PICK | 위치를 공유할 상대
TVM_SHARELOC_SENT | {0}님에게 위치를 공유했습니다.
TVM_SHARELOC_SOMEWHERE | 어딘가
TVM_SHARELOC_LINE | {0}님의 위치: {1}
TVM_SHARELOC_USED | 이미 사용한 위치입니다.
TVM_SHARELOC_EXPIRED | 너무 오래된 위치입니다.
TVM_SHARELOC_ASK | {0}님이 있는 {1}(으)로 갈까요?
TVM_SHARELOC_REVERSE | 주문서 사용
TVM_SHARELOC_WALK | 걸어가기
TVM_SHARELOC_WALK_LABEL | {0}(으)로
TVM_WINTER_EXCHANGE | W, I, N, T, E, R을 선물로 교환하세요.
TVM_VOICE_CALL | 음성 통화
TVM_VOICE_LEAVE | 통화 나가기
TVM_VOICE_PARTY_CALL | 파티 통화
TVM_VOICE_LEFT | 파티 음성 통화에서 나왔습니다.
TVM_VOICE_PREMIUM | 파티 음성 통화는 프리미엄 전용입니다.
TVM_VOICE_FULL | 지금은 음성 통화가 가득 찼습니다. 잠시 후 다시 시도해 주세요.
TVM_VOICE_OFF | 지금은 파티 음성 통화가 꺼져 있습니다.
TVM_VOICE_NOT_READY | 잠시 후 다시 시도해 주세요.
TVM_VOICE_NOT_SET_UP | 이 서버에는 아직 파티 음성 통화가 없습니다.
TVM_VOICE_NO_PARTY | 음성 통화를 하려면 파티에 들어가세요.
TVM_VOICE_LEVEL | 파티 음성 통화는 레벨 %d부터 열립니다.
TVM_VOICE_ENDED | 통화 종료: 더 이상 파티에 없습니다.
TVM_VOICE_CLOSED | 파티 음성 통화가 종료되었습니다.
TVM_VOICE_ROOM_FULL | 이 파티의 음성 통화가 가득 찼습니다.
TVM_VOICE_KICKED | 파티 음성 통화에서 내보내졌습니다. 잠시 후 다시 참여할 수 있습니다.
TVM_VOICE_FAILED | 음성 통화에 연결하지 못했습니다. 다시 시도해 주세요.
TVM_VOICE_MIC_DENIED | 말하려면 휴대폰 설정에서 게임의 마이크를 허용하세요. 듣기는 가능합니다.
TVM_VOICE_SPEAKER | 통화 소리: 스피커
TVM_VOICE_EARPIECE | 통화 소리: 수화기 (휴대폰을 귀에 대세요)
TVM_VOICE_MUTED | %s님의 소리를 껐습니다.
TVM_VOICE_UNMUTED | %s님의 소리가 다시 들립니다.
TVM_VOICE_JOINED | 파티 음성 통화에 참여했습니다.
TVM_BOUNTY_CHALLENGE | 도전
TVM_BOUNTY_PREMIUM | 실크
TVM_BOUNTY_GIFT | 선물 실크
TVM_BOUNTY_BET | [%s]님과 내기: %s 얼마를 걸까요?
TVM_BOUNTY_BAD_AMOUNT | 실크는 숫자로 입력하세요.
TVM_BOUNTY_ASKED | [%s]님이 PvP를 신청했습니다(내기: %s %s). 수락할까요?
TVM_SPD_TITLE | SP 일일 퀘스트
TVM_SPD_CLAIM | 받기
TVM_SPD_TOAST_READY | SP 일일 퀘스트 완료! SP 일일 퀘스트 NPC에게서 SP를 받으세요.
TVM_SPD_TOAST_PROGRESS | SP 일일 퀘스트: %s/%s
TVM_MENU_AUTO_POTION | 자동 물약
TVM_MENU_CUSTOM_TITLE | 나만의 칭호
TVM_MENU_BATTLE_ZONE | 전투 지역
TVM_MENU_JACKPOT | 잭팟
TVM_MENU_JOIN_US | 함께하기
TVM_MENU_JOIN_US_SUB | 소식, 이벤트, 도움말
TVM_GS_TAB_SETTINGS | 설정
TVM_GS_ORDER_STARTED | 길드 창고를 정리하는 중...
TVM_GS_ORDER_ENDED | 길드 창고를 정리했습니다(이동 %d회).
TVM_GS_SORT_STARTED | 길드 창고를 정렬하는 중...
TVM_GS_SORT_ENDED | 길드 창고를 정렬했습니다(이동 %d회).
TVM_GS_UNIQUE_RANGE | 유니크 몬스터가 근처에 있습니다
TVM_GS_UNIQUE_SPAWN | 유니크 몬스터가 나타났습니다
TVM_GS_ATTACKED | 다른 플레이어가 공격합니다
TVM_GS_ATTACKED_JOB | 직업 모드 플레이어가 공격합니다
TVM_GS_ALCHEMY_DONE | 연금술이 끝났습니다
TVM_CL_CAPTION | 변경 내역
TVM_WEAPONSET_TITLE | 무기 세트
TVM_WEAPONSET_IN_HAND | 손에 든 무기
TVM_WEAPONSET_EMPTY_HANDS | 들고 있는 무기가 없습니다.
TVM_WEAPONSET_SAVE | 저장
TVM_WEAPONSET_CLEAR | 지우기
TVM_PB_MOVE_STARTED | 펫의 아이템을 인벤토리로 옮기는 중...
TVM_PB_MOVE_FULL | 인벤토리가 가득 찼습니다(이동 %d회).
TVM_PB_MOVE_ENDED | 펫의 아이템을 옮겼습니다(이동 %d회).
TVM_PB_ORDER_STARTED | 펫 인벤토리를 정리하는 중...
TVM_PB_ORDER_ENDED | 펫 인벤토리를 정리했습니다(이동 %d회).
TVM_PB_SORT_STARTED | 펫 인벤토리를 정렬하는 중...
TVM_PB_SORT_ENDED | 펫 인벤토리를 정렬했습니다(이동 %d회).
TVM_BOOST_NO_OFF | 지금은 강화 주문서가 꺼져 있습니다.
TVM_BOOST_NO_READY | 지금은 주문서를 쓸 수 없습니다. 1분 뒤에 다시 시도해 주세요.
TVM_BOOST_NO_KIND | 이 아이템에 맞지 않는 주문서입니다.
TVM_BOOST_NO_ALREADY | 이미 강화된 아이템입니다.
TVM_BOOST_NO_EMPTY | 강화할 아이템이 없습니다.
TVM_BOOST_NO_BUSY | 잠시 기다렸다가 다시 시도해 주세요.
TVM_RSHOP_END_TIME | 상점이 닫혔습니다: 시간이 끝났습니다.
TVM_RSHOP_END_MOVED | 상점이 닫혔습니다: 자리를 떠났습니다.
TVM_RSHOP_END_DIED | 상점이 닫혔습니다: 죽었습니다.
TVM_RSHOP_END_STATE | 상점이 닫혔습니다: 지금 상태로는 열어 둘 수 없습니다.
TVM_RSHOP_END_PLACE | 상점이 닫혔습니다: 여기서는 열어 둘 수 없습니다.
TVM_RSHOP_END_COMBAT | 상점이 닫혔습니다: 전투 중입니다.
TVM_RSHOP_END_SERVER | 서버가 상점을 닫았습니다.
TVM_RSHOP_NO_JOB | 직업 모드에서는 상점을 열 수 없습니다.
TVM_RSHOP_NO_DEAD | 죽은 상태에서는 상점을 열 수 없습니다.
TVM_RSHOP_NO_RIDE | 먼저 탈것에서 내리세요.
TVM_RSHOP_NO_BUSY | 먼저 교환, 노점, 대화를 끝내세요.
TVM_RSHOP_NO_CAST | 시전 중에는 상점을 열 수 없습니다.
TVM_RSHOP_NO_PVP | PvP 망토를 두른 채로는 상점을 열 수 없습니다.
TVM_RSHOP_NO_COMBAT | 전투 중에는 상점을 열 수 없습니다.
TVM_RSHOP_NO_MURDER | 살인자 상태에서는 상점을 열 수 없습니다.
TVM_RSHOP_NO_HIDDEN | 은신 중에는 상점을 열 수 없습니다.
TVM_RSHOP_NO_PLACE | 여기서는 상점을 열 수 없습니다.
TVM_RSHOP_NO_LOGOUT | 로그아웃하는 중입니다.
TVM_RSHOP_NO_MOVING | 상점을 열려면 멈춰 서세요.
TVM_RSHOP_NO_OFF | 지금은 상점이 꺼져 있습니다.
TVM_RSHOP_NO_OPEN | 이미 상점이 열려 있습니다.
TVM_RSHOP_REFUSED | 지금은 상점을 열 수 없습니다.
TVM_RSHOP_EMPTY | 이 상점에는 파는 물건이 없습니다.
TVM_MSWAP_CONFIRM | %s → %s 교환할까요? 강화 수치만 남고 파란 옵션과 능력치는 사라집니다.
TVM_MSWAP_NO_AGAIN | 주문서를 다시 사용해 주세요. 바뀐 것은 없습니다.
TVM_MSWAP_NO_READY | 지금은 교환할 수 없습니다. 1분 뒤에 다시 시도해 주세요. 바뀐 것은 없습니다.
TVM_MSWAP_NO_STATE | 지금은 무기를 교환할 수 없습니다: 직업 모드, 탈것, PvP 망토, 보라색·빨간색 이름, 전투, 거래, 노점, NPC 창, 시전 중이 아니고 살아 있어야 합니다.
TVM_MSWAP_NO_PLACE | 이벤트, 투기장, 요새, 던전에서는 안 됩니다. 마을에서만 됩니다.
TVM_MSWAP_NO_LOADING | 지역을 불러온 뒤에 다시 시도해 주세요.
TVM_MSWAP_NO_OFF | 지금은 무기 교환이 꺼져 있습니다. 바뀐 것은 없습니다.
TVM_MSWAP_NO_PENDING | 기다려 주세요: 이전 교환이 아직 끝나지 않았습니다.
TVM_MSWAP_NO_TOWN | 무기는 마을에서만 교환할 수 있습니다.
TVM_MSWAP_NO_WEAPON | 귀속된(거래할 수 없는) Seal of Moon D9 무기만 교환할 수 있습니다. 다른 무기, 방패, 장신구는 안 됩니다.
TVM_MSWAP_NO_SAME | 다른 무기 종류를 고르세요.
TVM_MSWAP_NO_TARGET | 이 무기는 그 종류로 바꿀 수 없습니다.
TVM_MSWAP_NO_WORN | 먼저 무기를 벗으세요: 가방 안에 있어야 합니다.
TVM_MSWAP_NO_SLOT | 먼저 무기를 가방의 앞쪽 페이지로 옮기세요.
TVM_MSWAP_NO_BOOST | 이 무기의 강화 주문서가 끝날 때까지 기다리세요.
TVM_MSWAP_NO_REFUSED | 교환이 거부되었습니다. 무기와 주문서는 그대로입니다.
TVM_MSWAP_NO_EUROPE | 유럽 무기는 아직 교환할 수 없습니다.
TVM_MSWAP_DONE | 무기가 이제 %s(+%d)입니다. 파란 옵션과 능력치는 비어 있습니다.
TVM_MSWAP_TITLE | Moon 무기 교환
TVM_MSWAP_PICK | 1. Seal of Moon D9 무기를 고르세요
TVM_MSWAP_TARGET | 2. 새 무기 종류를 고르세요
TVM_MSWAP_NONE | 가방에 귀속된 Seal of Moon D9 무기가 없습니다. 착용 중이면 먼저 벗으세요.
TVM_MSWAP_RULE | 강화 수치만 남습니다(+5는 +5, +7은 +7 그대로). 파란 옵션과 능력치는 모두 사라집니다. 거래할 수 없는 무기만, 마을에서만 됩니다.
TVM_MSWAP_BUTTON | 교환
TVM_RENAME_ASK | 새 캐릭터 이름 (2~12자: A-Z, 0-9, _)
TVM_RENAME_DONE | 새 이름은 %s입니다. 지금 로그아웃되니 다시 로그인하세요.
TVM_RENAME_NO_BUSY | 잠시 기다렸다가 다시 시도해 주세요. 주문서는 사용되지 않았습니다.
TVM_RENAME_NO_OFF | 지금은 이름 변경 주문서가 꺼져 있습니다. 주문서는 사용되지 않았습니다.
TVM_RENAME_NO_READY | 지금은 이름을 바꿀 수 없습니다. 1분 뒤에 다시 시도해 주세요. 주문서는 사용되지 않았습니다.
TVM_RENAME_NO_RULES | 이름은 2~12자이며 A-Z, a-z, 0-9, _만 쓸 수 있습니다.
TVM_RENAME_NO_TAKEN | 이미 사용 중인 이름입니다.
TVM_RENAME_NO_WORD | 사용할 수 없는 이름입니다.
TVM_RENAME_NO_STATE | 먼저 파티, 교환, 노점, 직업 모드, 이벤트, 길드전에서 나오세요(살아 있어야 합니다).
TVM_RENAME_NO_SAME | 이미 그 이름입니다.
TVM_SILK_PRICE_BUSY | 이 아이템의 실크 가격을 정하는 중입니다. 잠시 후 다시 시도해 주세요.
TVM_SILK_STALL_CONFIRM | 실크 노점을 보고 있습니다. 모든 구매는 실크로 결제됩니다!
TVM_W_LIST | 목록
TVM_W_NEW_LETTER | 새 편지
TVM_GUILD_PING_BUTTON | 길드 핑
TVM_GUILD_PING_LINE | %s님이 지도에 핑을 찍었습니다.
TVM_PARTY_PING_BUTTON | 파티 핑
TVM_PARTY_PING_LINE | [파티] %s님이 지도에 핑을 찍었습니다.
TVM_EXCHANGE_WAIT | %d초 기다린 뒤 다시 신청하세요.
TVM_STALL_OFF_CONFIRM | 접속을 끊어도 노점을 열어 둘까요? 로그아웃됩니다.
TVM_STALL_OFF_NO_ITEMS | 노점에 파는 물건이 없습니다.
TVM_STALL_OFF_NOT_OPEN | 먼저 노점을 여세요.
TVM_STALL_OFF_SUCCESS | 노점은 계속 열려 있습니다. 지금 로그아웃됩니다.
TVM_STALL_OFF_LOCKED | 지금 캐릭터가 잠겨 있습니다.
TVM_STALL_OFF_IP_LIMIT | 이 연결에서 연 오프라인 노점이 너무 많습니다.
TVM_STALL_OFF_LEVEL | 오프라인 노점을 열기에는 레벨이 낮습니다.
TVM_STALL_OFF_TOWN | 오프라인 노점은 마을에서만 열 수 있습니다.
TVM_STALL_OFF_PREMIUM | 오프라인 노점은 프리미엄 전용입니다.
TVM_STALL_OFF_SERVER_FULL | 지금은 오프라인 노점이 너무 많습니다.
TVM_STALL_OFF_DEVICE | 이 기기에는 이미 오프라인 노점이 있습니다.
TVM_STALL_OFF_FAILED | 오프라인 노점을 시작하지 못했습니다. 나중에 다시 시도해 주세요.
TVM_STALL_OFF_LOGIN_ASK | 이 캐릭터는 오프라인 노점 중입니다. 닫고 로그인할까요?
TVM_STALL_OFF_LOGIN_WAIT | 오프라인 노점을 닫는 중...
TVM_CHAT_GLOBAL | 전체
TVM_CHAT_SEND | 보내기
TVM_PF_NO_PET | 소환된 줍기 펫이 없습니다.
TVM_REFUSED | 할 수 없습니다
TVM_EXCHANGE_REFUSED | 거래가 거절되었습니다.
TVM_FRIEND_ASKED | %s님에게 친구 신청을 했습니다.
TVM_FOLLOWING | %s님을 따라갑니다.
TVM_W_GLOBAL | 전체
TVM_W_MENU | 메뉴
TVM_W_EXTRAS | 기타
TVM_W_YOU_HEAR_WHISPERS. | 귓속말을 받습니다.
TVM_W_YOU_HEAR_NO_WHISPERS. | 귓속말을 받지 않습니다.
TVM_W_YOU_HAVE_NO_SUCH_SCROLL. | 그 주문서가 없습니다.
TVM_W_YOU_HAVE_NO_SUCH_PET_HERE. | 여기에 그런 펫이 없습니다.
OMBRELIS_UI_MENU_BUTTON_CHEST_TEXT | 아이템 상자
OMBRELIS_UI_MENU_BUTTON_TITLE_MANAGER_TEXT | 칭호 관리
OMBRELIS_UI_MENU_BUTTON_ACHIEVEMENTS_TEXT | 업적
OMBRELIS_UI_MENU_BUTTON_RANKING_TEXT | 순위표
OMBRELIS_UI_MENU_BUTTON_UNIQUE_HISTORY_TEXT | 유니크 기록
OMBRELIS_UI_MENU_BUTTON_SCHEDULES_TEXT | 이벤트 일정
OMBRELIS_UI_MENU_BUTTON_POINTS_TEXT | 포인트
TVM_W_ACTIONS | 행동
TVM_W_ACTION_SHORTCUTS | 행동 단축키
TVM_W_ADAPT_RESOLUTION | 해상도 자동 조절
TVM_W_ALERT:_ALCHEMY_DONE | 알림: 연금술 완료
TVM_W_ALERT:_ATTACKED_ON_A_JOB | 알림: 직업 중 공격받음
TVM_W_ALERT:_UNDER_ATTACK | 알림: 공격받음
TVM_W_ALERT:_UNIQUE_APPEARED | 알림: 유니크 출현
TVM_W_ALERT:_UNIQUE_NEAR | 알림: 유니크 근처
TVM_W_ALL_PLAYERS | 모든 플레이어
TVM_W_APPLY | 적용
TVM_W_AREAS | 지역
TVM_W_AUTOMATIC | 자동
TVM_W_AXES | 쌍도끼
TVM_W_A_TAP_ON_A_MEMBER'S_BAR_BUFFS_THAT_ONE. | 파티원의 바를 누르면 버프를 겁니다.
TVM_W_BARS_OF_MONSTERS | 몬스터 바
TVM_W_BARS_OF_PETS | 펫 바
TVM_W_BARS_OF_THE_PARTY | 파티 바
TVM_W_BATTERY_SAVER | 배터리 절약
TVM_W_BEGINNER'S_MARK | 초보자 표시
TVM_W_BEHIND_YOU | 뒤에서
TVM_W_BLADE | 도
TVM_W_BOW | 활
TVM_W_BRIGHTNESS | 밝기
TVM_W_CAMERA | 카메라
TVM_W_CAMERA_SPEED | 카메라 속도
TVM_W_CAMERA_TURNS | 카메라 회전
TVM_W_CAN'T_BE_TRADED | 거래 불가
TVM_W_CANCEL | 취소
TVM_W_CHOOSE_A_PLACE. | 장소를 고르세요.
TVM_W_COUNTS_FROM_THE_NEXT_START_ON. | 다음 시작부터 적용됩니다.
TVM_W_CROSSBOW | 석궁
TVM_W_CUSTOM | 사용자 설정
TVM_W_DAGGER | 단검
TVM_W_DAMAGE_ONLY | 피해만
TVM_W_DEFAULT | 기본값
TVM_W_DISPLAY | 화면
TVM_W_EFFECTS | 효과
TVM_W_EFFECTS_OF_OTHERS | 다른 사람의 효과
TVM_W_EMPTY | 비우기
TVM_W_EXCHANGE_REQUESTS | 교환 신청
TVM_W_EXIT | 종료
TVM_W_FAR | 멀리
TVM_W_FEWER | 적게
TVM_W_FEWER_EFFECTS_IN_CROWDS | 붐빌 때 효과 줄이기
TVM_W_FEWER_FRAMES_SAVE_THE_BATTERY. | 프레임이 적을수록 배터리를 아낍니다.
TVM_W_FEWER_POINTS_MAKE_THE_GAME_FASTER_AND_SOFTER. | 픽셀이 적을수록 빠르고 부드러워집니다.
TVM_W_FILTERING | 필터링
TVM_W_FLAGS_OF_PLAYERS | 플레이어 깃발
TVM_W_FOLLOW_ME. | 따라오세요.
TVM_W_FORTRESS_MARKS | 요새 표시
TVM_W_FRAMES_A_SECOND | 초당 프레임
TVM_W_FREE | 자유
TVM_W_FROM_ABOVE | 위에서
TVM_W_FULL | 전체
TVM_W_GAME | 게임
TVM_W_GAME_GUIDE | 게임 가이드
TVM_W_GLAIVE | 극
TVM_W_GLOW | 빛 번짐
TVM_W_GO | 가기
TVM_W_GOODBYE! | 안녕히 가세요!
TVM_W_GRAPHICS | 그래픽
TVM_W_HARP | 하프
TVM_W_HEAL,_PLEASE! | 힐 부탁해요!
TVM_W_HELLO! | 안녕하세요!
TVM_W_HELP,_PLEASE! | 도와주세요!
TVM_W_HIDE_FIGHTING_PETS | 전투 펫 숨기기
TVM_W_HIDE_GATHERING_PETS | 줍기 펫 숨기기
TVM_W_HIDE_THE_PHONE'S_BARS | 휴대폰 바 숨기기
TVM_W_HIDE_TRADE_PETS | 무역 펫 숨기기
TVM_W_HIGH | 높음
TVM_W_HIGHEST | 최고
TVM_W_HOLD_TO_TALK | 눌러서 말하기
TVM_W_HP_OVER_YOUR_HEAD. | 머리 위의 HP.
TVM_W_HUD_LAYOUT | HUD 배치
TVM_W_SKILLS_IN_ROWS | 스킬을 줄로 배치
TVM_W_SQUARE_SLOTS | 네모난 슬롯
TVM_W_JOYSTICK_STAYS | 조이스틱 고정
TVM_W_INVERTED | 반전
TVM_W_ITEMS | 아이템
TVM_W_I_AM_READY. | 준비됐어요.
TVM_W_KEEP_UNIQUES_SELECTED | 유니크 선택 유지
TVM_W_KEYS | 단축키
TVM_W_LANGUAGE | 언어
TVM_W_LENS_RINGS | 렌즈 플레어
TVM_W_LIGHTS | 조명
TVM_W_LONG_OPENING | 긴 오프닝
TVM_W_LOW | 낮음
TVM_W_LOWERS_THE_RESOLUTION_WHILE_A_FIGHT_NEEDS_IT. | 전투에 필요할 때 해상도를 낮춥니다.
TVM_W_LV | Lv
TVM_W_METAL | 금속
TVM_W_MIDDLE | 중간
TVM_W_MONSTERS | 몬스터
TVM_W_MOVING_CLOTH | 옷감 움직임
TVM_W_MUSIC | 음악
TVM_W_MUSIC_OFF | 음악 끄기
TVM_W_NAME | 이름
TVM_W_NAMES_OF_GUILDS | 길드 이름
TVM_W_NAMES_OF_ITEMS | 아이템 이름
TVM_W_NAMES_OF_MONSTERS | 몬스터 이름
TVM_W_NAMES_OF_NPCS | NPC 이름
TVM_W_NAMES_OF_PLAYERS | 플레이어 이름
TVM_W_NEAR | 가까이
TVM_W_NORMAL | 보통
TVM_W_NOTHING_HERE_YET | 아직 아무것도 없습니다
TVM_W_NO_EFFECTS_OF_SKILLS | 스킬 효과 끄기
TVM_W_NO_EFFECTS_ON_ITEMS | 아이템 효과 끄기
TVM_W_NO_FRIEND_REQUESTS | 친구 신청 거부
TVM_W_NO_LIMIT | 제한 없음
TVM_W_NO_NEWS_OF_MONSTERS | 몬스터 소식 끄기
TVM_W_NO_SHORTCUT_KEYS | 단축키 끄기
TVM_W_NO_WALKING_BY_TAPS | 터치 이동 끄기
TVM_W_ONLY_THE_STICK_AND_THE_KEYS_MOVE_YOU. | 스틱과 키로만 움직입니다.
TVM_W_ONLY_ONE_THING_CAN_BE_LINKED_IN_A_LINE. | 한 줄에는 하나만 링크할 수 있습니다.
TVM_W_OPEN_THE_GUIDE_BY_ITSELF | 가이드 자동으로 열기
TVM_W_OPTIONS | 옵션
TVM_W_OTHERS_MAY_ASK_YOU_TO_JOIN_THEM. | 다른 사람이 함께하자고 청할 수 있습니다.
TVM_W_OTHERS_SEE_THAT_YOU_ARE_NEW,_AND_MAY_HELP. | 초보자임을 보고 다른 사람이 도와줄 수 있습니다.
TVM_W_OWN_PLACE | 내 위치
TVM_W_PARTY_INVITATIONS | 파티 초대
TVM_W_PEOPLE | 인물
TVM_W_PICTURE_DETAIL | 텍스처 품질
TVM_W_PLAYERS_SHOWN | 표시할 플레이어
TVM_W_PLAY_IN_THE_BACKGROUND | 백그라운드 플레이
TVM_W_PRESS_A_KEY | 키를 누르세요
TVM_W_QUALITY | 품질
TVM_W_QUICK_PARTY_BUFFS | 빠른 파티 버프
TVM_W_QUICK_SLOT | 퀵슬롯
TVM_W_REQUESTS | 요청
TVM_W_RESOLUTION | 해상도
TVM_W_RESTART | 다시 시작
TVM_W_ROUND | 원형
TVM_W_SAVE | 저장
TVM_W_SELECT_UNIQUES | 유니크 선택
TVM_W_SETS_EVERYTHING_BELOW_TO_WHAT_SUITS_THIS_DEVICE. | 아래 설정을 모두 이 기기에 맞춥니다.
TVM_W_SHADOWS | 그림자
TVM_W_SHOWN | 표시
TVM_W_SHOW_CRITICAL_HITS | 치명타 표시
TVM_W_SHOW_FRAMES_AND_PING | 프레임과 핑 표시
TVM_W_SIGHT_RANGE | 시야 거리
TVM_W_SIZE | 크기
TVM_W_SKILLS | 스킬
TVM_W_SMALL_WINDOW | 작은 창
TVM_W_SOUND | 소리
TVM_W_SOUNDS | 효과음
TVM_W_SOUNDS_OFF | 효과음 끄기
TVM_W_SPEAR | 창
TVM_W_STAFF | 지팡이
TVM_W_STEPS,_STRIKES,_SPELLS_AND_BUTTONS. | 발소리, 타격, 마법, 버튼.
TVM_W_STOP | 멈추기
TVM_W_SURROUNDINGS | 환경음
TVM_W_SURROUNDINGS_OFF | 환경음 끄기
TVM_W_SWORD | 검
TVM_W_TAP_A_ROW,_THEN_PRESS_ITS_KEY._BACKSPACE_TAKES_IT_AWAY. | 줄을 누른 뒤 키를 누르세요. 백스페이스로 지웁니다.
TVM_W_TAP_TWICE | 고른 캐릭터를 두 번 누르면 바로 시작합니다.
TVM_W_THANK_YOU! | 고마워요!
TVM_W_THE_GAME_GOES_ON_IN_A_SMALL_PICTURE_OVER_OTHER_APPS. | 다른 앱 위에 작은 화면으로 게임이 이어집니다.
TVM_W_THE_NEAREST_ONES_STAY_IN_VIEW. | 가장 가까운 플레이어가 보입니다.
TVM_W_THE_PARTY_HEARS_YOU_ONLY_WHILE_YOU_HOLD_THE_BUTTON. | 버튼을 누르고 있을 때만 파티에 들립니다.
TVM_W_TIPS | 도움말
TVM_W_TWO-HANDED_SWORD | 양손검
TVM_W_UNLIMITED_ZOOM | 무제한 확대/축소
TVM_W_VERY_FAR | 아주 멀리
TVM_W_VERY_NEAR | 아주 가까이
TVM_W_VISIBILITY | 불투명도
TVM_W_VOICES | 음성
TVM_W_VOICE_SIGNS | 음성 아이콘
TVM_W_WAIT_A_MOMENT. | 잠깐만요.
TVM_W_WAND | 완드
TVM_W_WAR | 전쟁
TVM_W_WARNING_SOUND | 경고음
TVM_W_WARN_AT_LOW_HP | HP 부족 경고
TVM_W_WARN_AT_LOW_MP | MP 부족 경고
TVM_W_WATER_DETAIL | 물 품질
TVM_W_WATER_REFLECTION | 물 반사
TVM_W_WELCOME | 골짜기에 오신 것을 환영합니다
TVM_W_WHAT_OTHER_CHARACTERS_DO_IS_DRAWN_WITH_LESS_SHOW. | 다른 캐릭터의 연출을 간단하게 그립니다.
TVM_W_WHAT_YOUR_PARTY_SAYS. | 파티원이 하는 말.
TVM_W_WHISPERS | 귓속말
TVM_W_WIND,_WATER_AND_BIRDS. | 바람, 물, 새소리.
TVM_W_YOUR_BARS | 내 바
TVM_W_YOUR_NAME | 내 이름
TVM_W_YOUR_OWN | 내 설정
)";

}  // namespace gamedata::words
