#include "sample/files/texts/text_rows.h"

namespace sample {

// Login, selection and creation of characters.
const std::string_view StartTexts = R"(
interface/outer/text-connect | Log in | 로그인
interface/outer/text-characterselect | Choose your character | 캐릭터를 고르세요
interface/outer/text-custom | Create a character | 캐릭터 만들기
interface/outer/text-region | Homeland | 고향
UIO_LOGIN_STT_WORLD_KIND | Story world | 이야기 세계
UIO_MSG_ERROR_CITATION_ID | Wrong username or password | 아이디 또는 비밀번호가 올바르지 않습니다.
UIO_MSG_ERROR_ACCOUNT_STOP | This account has been blocked. | 이 계정은 차단되었습니다.
UIO_MSG_ERROR_ACCOUNT_BLOCK_TIME | This account is blocked until %s. | 이 계정은 %s까지 차단됩니다.
UIO_MSG_ERROR_ACCOUNT_STOP_BLOCK | This account has been blocked for breaking the rules. | 규칙 위반으로 차단된 계정입니다.
UIO_MSG_ERROR_ACCOUNT_CONNECT_IMPOSSIBILE | Cannot connect to the server because the server is now in inspection. | 서버 점검 중이라 접속할 수 없습니다.
UIO_MSG_ERROR_GRATIS_USER_BLOCKED | Cannot connect because the free service is over. | 무료 이용 기간이 끝나 접속할 수 없습니다.
UIO_MSG_ERROR_THERE_IS_NO_ACCOUNT_INFO | ID is found, but the needed details are not found. | 아이디는 있으나 필요한 정보를 찾을 수 없습니다.
UIO_MSG_ERROR_SEVER_CONNECT | Failed to connect to server. | 서버에 접속하지 못했습니다.
UIO_MSG_ERROR_SERVER_BUSY_CONNECT_IMPOSSIBILE | The server is full, please try again later. | 서버가 가득 찼습니다. 잠시 후 다시 시도해 주세요.
UIO_MSG_ERROR_OVERLAP | This user is already connected. | 이미 접속 중인 사용자입니다.
UIO_MSG_ERROR_CONTENT_FAIL_INSUFFICIENT_IP | Too many connections from your address. | 같은 주소에서 접속한 수가 너무 많습니다.
UIO_MSG_ERROR_ID | This name is already in use. | 이미 사용 중인 이름입니다.
UIO_MSG_ERROR_CHARACTER_NAME_STRING | The name must have 2 to 12 letters. | 이름은 2~12자여야 합니다.
UIO_MSG_ERROR_CHARACTER_SELECTWEAPON | Select a Weapon. | 무기를 선택하세요.
UIO_MSG_ERROR_CHARACTER_OVER_3 | You cannot create more characters. | 캐릭터를 더 만들 수 없습니다.
UIO_MSG_ERROR_CHARACTER_WRONGSTRING | Invalid character name. | 잘못된 캐릭터 이름입니다.
UIO_MSG_ERROR_CITATION | ...Requesting user confirmation... | ...사용자 확인 중...
UIO_MSG_ERROR_ADMISSON | Valid ID | 사용할 수 있는 이름입니다.
UIO_MSG_CHAR_DEL_WND | Being deleted | 삭제 대기 중
UIO_MSG_CHAR_DEL_TIME | %u days %u hours %u minutes | %u일 %u시간 %u분
UIO_MSG_CHAR_DEL_WANNING_CONFIRM_MEMBER | This character belongs to a guild. Leave the guild before you delete. | 길드에 속한 캐릭터입니다. 삭제하기 전에 길드를 탈퇴해 주세요.
UIO_MSG_CHAR_DEL_WANNING_CONFIRM_MASTER | This character leads a guild. Hand the guild over before you delete. | 길드장 캐릭터입니다. 삭제하기 전에 길드를 넘겨 주세요.
UIO_MSG_CHAR_DEL_WANNING_CONFIRM_GUARDIAN | This character guards an academy. Leave the academy before you delete. | 아카데미 수호자 캐릭터입니다. 삭제하기 전에 아카데미를 떠나 주세요.
UIO_MSG_CHAR_DEL_WANNING_CONFIRM_STUDENT | This character studies at an academy. Leave the academy before you delete. | 아카데미 수련생 캐릭터입니다. 삭제하기 전에 아카데미를 떠나 주세요.
UIO_SMERR_NOT_ALLOWED_CHARNAME | This name is not allowed. | 사용할 수 없는 이름입니다.
UIO_SMERR_FAILED_TO_CREATE_CHARACTER | Failed to create the character. | 캐릭터를 만들지 못했습니다.
UIO_SMERR_FAILED_TO_CREATE_NEW_USER | Failed to create a character. | 캐릭터를 만들지 못했습니다.
UIO_SMERR_FAILED_TO_ENTERLOBBY | Login failed | 로그인 실패
UIO_SMERR_INVALID_CHARGEN_INFO | Invalid character information. | 잘못된 캐릭터 정보입니다.
UIO_SMERR_CANT_FIND_GAMESERVER | The server is not running. | 서버가 실행 중이 아닙니다.
UIO_SMERR_CANT_ACCESS_PARENT_SERVER | The login server does not answer. | 로그인 서버가 응답하지 않습니다.
UIO_SMERR_MAX_USER_EXCEEDED | The server reached its capacity. | 서버 정원이 찼습니다.
UIO_COMMON_CTL_CANCEL | Cancel | 취소
UIO_COMMON_CTL_CREATE | Create | 만들기
UIO_CTL_EXIT | Exit | 종료
UIO_CTL_SELECT | Select | 선택
UIO_STT_SERVER_35 | 0.35 | 0.35
UIO_STT_SERVER_75 | 0.97 | 0.97
UIO_STT_SERVER_TEST | Check | 점검
UIO_STT_SERVER_FULL | Crowded | 혼잡
UIO_STT_SERVER_MAX_FULL | FULL | 포화
UIO_STT_EXCELLENT | Easy | 원활
UIO_STT_CROWDEDNESS | Populated | 보통
UIO_STT_CHAR_DEL_CONFIRM | Delete %s? The character can be restored for seven days. | %s 캐릭터를 삭제할까요? 7일 동안 복구할 수 있습니다.
UIO_STT_CHAR_DEL_WAITING | Deleted in | 삭제까지 남은 시간
UIO_STT_CHAR_RECOVERY_CONFIRM | Restore %s? | %s 캐릭터를 복구할까요?
UIO_STT_CHAR_RECOVERY | Restore | 복구
UIO_SELCHAR_CTL_DELETE | Delete | 삭제
UIO_SELCHAR_CTL_START | Start | 시작
UIO_CHARINFO_STT_LEVEL | Level | 레벨
UIO_CHARINFO_STT_SP | Stat | 능력치
UIO_NEWCHAR_CTL_CHINESE | Chinese | 중국인
UIO_NEWCHAR_CTL_CHINESE_TT | Fighters of the eastern road: sword, blade, spear, glaive and bow. | 동쪽 길의 전사: 검, 도, 창, 언월도, 활을 씁니다.
UIO_NEWCHAR_CTL_MALE | Male | 남성
UIO_NEWCHAR_CTL_FEMALE | Female | 여성
UIO_NEWCHAR_CTL_CHECK_OVERLAP | Unique check | 중복 확인
UIO_NEWCHAR_CTL_CONFIRM | Confirm | 확인
UIO_NEWCHAR_STT_NAME | Name | 이름
UIO_NEWCHAR_STT_SEX | Sex | 성별
UIO_NEWCHAR_STT_FIGURE | Look | 외형
UIO_NEWCHAR_STT_HEIGHT | Height | 키
UIO_NEWCHAR_STT_VOLUME | Build | 체격
UIO_NEWCHAR_STT_PROTECTOR | Clothes | 의복
UIO_NEWCHAR_STT_WEAPON | Weapon | 무기
UIO_NEWCHAR_EXPLANATION_HEIGHT | How tall the character stands. It changes nothing but the looks. | 캐릭터의 키입니다. 겉모습만 달라집니다.
UIO_NEWCHAR_EXPLANATION_VOLUME | How broad the character is. It changes nothing but the looks. | 캐릭터의 체격입니다. 겉모습만 달라집니다.
UIO_NEWCHAR_EXPLANATION_ARMY_SELECT | The first weapon. Another kind can be learnt at any time. | 처음 받는 무기입니다. 다른 무기도 언제든 배울 수 있습니다.
UIO_NEWCHAR_MSG_CREATE | Do you want to create a new character? | 새 캐릭터를 만들까요?
UIIS_CTL_CONFIRM | Confirm | 확인
UIIO_SMERR_ADULT_ONLY_SERVER | This server is for adults. | 성인 전용 서버입니다.
UIIO_SMERR_TEENOVER_ONLY_SERVER | This server is for players of 12 and older. | 12세 이상 이용할 수 있는 서버입니다.
UIIO_CLIENT_START_CONTENT_FAIL_BILLING_FAILED | The payment service does not answer. | 결제 서비스가 응답하지 않습니다.
UIIO_CLIENT_START_CONTENT_FAIL_BILLING_RELATED | There is an open question about your payment. | 결제에 확인할 사항이 있습니다.
UITT_TEENSERVER_ERRMGS_ADULT | This server is for younger players. | 청소년 전용 서버입니다.
UIO_NEWCHAR_STT_MAN_ADVENTURER | Wanderer | 방랑자
UIO_NEWCHAR_EXPLANATION_MAN_ADVENTURER | Has slept under every bridge of the vale. | 골짜기의 모든 다리 밑에서 자 보았습니다.
UIO_NEWCHAR_STT_MAN_BOGY | Masked man | 가면 쓴 사내
UIO_NEWCHAR_EXPLANATION_MAN_BOGY | Nobody remembers his face. | 아무도 그의 얼굴을 기억하지 못합니다.
UIO_NEWCHAR_STT_MAN_FIGHTER | Fighter | 싸움꾼
UIO_NEWCHAR_EXPLANATION_MAN_FIGHTER | Settles quarrels at the quay. | 부두의 다툼을 해결합니다.
UIO_NEWCHAR_STT_MAN_MERCHANT | Merchant | 상인
UIO_NEWCHAR_EXPLANATION_MAN_MERCHANT | Knows the price of wool in nine towns. | 아홉 마을의 양털 값을 압니다.
UIO_NEWCHAR_STT_MAN_MONK | Monk | 승려
UIO_NEWCHAR_EXPLANATION_MAN_MONK | Walks slowly and arrives first. | 천천히 걷지만 먼저 도착합니다.
UIO_NEWCHAR_STT_MAN_MONKEY | Climber | 등반가
UIO_NEWCHAR_EXPLANATION_MAN_MONKEY | No wall is too steep for him. | 오르지 못하는 벽이 없습니다.
UIO_NEWCHAR_STT_MAN_NECROMANCER | Grave warden | 묘지기
UIO_NEWCHAR_EXPLANATION_MAN_NECROMANCER | Speaks with those who came before. | 먼저 간 이들과 이야기합니다.
UIO_NEWCHAR_STT_MAN_NOBLEBOY | Young lord | 젊은 귀족
UIO_NEWCHAR_EXPLANATION_MAN_NOBLEBOY | Left his house for the open road. | 집을 떠나 길을 나섰습니다.
UIO_NEWCHAR_STT_MAN_PERFORMER | Player | 광대
UIO_NEWCHAR_EXPLANATION_MAN_PERFORMER | Lives by songs and three coloured balls. | 노래와 세 개의 공으로 먹고삽니다.
UIO_NEWCHAR_STT_MAN_PRIEST | Priest | 사제
UIO_NEWCHAR_EXPLANATION_MAN_PRIEST | Lights the lamps at dusk. | 해 질 녘 등불을 켭니다.
UIO_NEWCHAR_STT_MAN_SCHOLAR | Scholar | 학자
UIO_NEWCHAR_EXPLANATION_MAN_SCHOLAR | Wrote down the names of all the hills. | 모든 언덕의 이름을 적었습니다.
UIO_NEWCHAR_STT_MAN_TATTOO | Painted man | 문신한 사내
UIO_NEWCHAR_EXPLANATION_MAN_TATTOO | Each line on his arms is a journey. | 팔의 선 하나하나가 여행입니다.
UIO_NEWCHAR_STT_MAN_WARRIOR | Guardsman | 파수꾼
UIO_NEWCHAR_EXPLANATION_MAN_WARRIOR | Held the gate in the long winter. | 긴 겨울 동안 성문을 지켰습니다.
UIO_NEWCHAR_STT_FEMALE_ADVENTURER | Wanderer | 방랑자
UIO_NEWCHAR_EXPLANATION_FEMALE_ADVENTURER | Follows the river to see where it ends. | 강이 끝나는 곳을 보려고 따라갑니다.
UIO_NEWCHAR_STT_FEMALE_ASSASSIN | Shadow | 그림자
UIO_NEWCHAR_EXPLANATION_FEMALE_ASSASSIN | Leaves no mark in fresh snow. | 새로 내린 눈에도 자국을 남기지 않습니다.
UIO_NEWCHAR_STT_FEMALE_BOGY | Masked woman | 가면 쓴 여인
UIO_NEWCHAR_EXPLANATION_FEMALE_BOGY | Wears a new face every feast. | 축제마다 새 얼굴을 씁니다.
UIO_NEWCHAR_STT_FEMALE_FIGHTER | Fighter | 싸움꾼
UIO_NEWCHAR_EXPLANATION_FEMALE_FIGHTER | Learnt the sword from her grandmother. | 할머니에게서 검을 배웠습니다.
UIO_NEWCHAR_STT_FEMALE_FOX | Trickster | 꾀쟁이
UIO_NEWCHAR_EXPLANATION_FEMALE_FOX | Always has one more card. | 언제나 패가 한 장 더 있습니다.
UIO_NEWCHAR_STT_FEMALE_KANGSI | Sleepwalker | 몽유객
UIO_NEWCHAR_EXPLANATION_FEMALE_KANGSI | Wakes in places she has never seen. | 본 적 없는 곳에서 깨어납니다.
UIO_NEWCHAR_STT_FEMALE_KISAENG | Singer | 가수
UIO_NEWCHAR_EXPLANATION_FEMALE_KISAENG | Her songs are known on both shores. | 그 노래는 강 양쪽에 알려져 있습니다.
UIO_NEWCHAR_STT_FEMALE_MERCHANT | Merchant | 상인
UIO_NEWCHAR_EXPLANATION_FEMALE_MERCHANT | Her carts are never empty. | 수레가 비는 날이 없습니다.
UIO_NEWCHAR_STT_FEMALE_NECROMANCERB | Night warden | 밤의 묘지기
UIO_NEWCHAR_EXPLANATION_FEMALE_NECROMANCERB | Keeps the lamp of the old tombs. | 옛 무덤의 등불을 지킵니다.
UIO_NEWCHAR_STT_FEMALE_NECROMANCERW | Day warden | 낮의 묘지기
UIO_NEWCHAR_EXPLANATION_FEMALE_NECROMANCERW | Sweeps the steps of the old tombs. | 옛 무덤의 계단을 쓸어 냅니다.
UIO_NEWCHAR_STT_FEMALE_NOBLEGIRL | Young lady | 젊은 아가씨
UIO_NEWCHAR_EXPLANATION_FEMALE_NOBLEGIRL | Rides better than her brothers. | 오빠들보다 말을 잘 탑니다.
UIO_NEWCHAR_STT_FEMALE_SCHOLAR | Scholar | 학자
UIO_NEWCHAR_EXPLANATION_FEMALE_SCHOLAR | Reads maps like letters from home. | 지도를 고향 편지처럼 읽습니다.
UIO_NEWCHAR_STT_FEMALE_WARRIOR | Guardswoman | 파수꾼
UIO_NEWCHAR_EXPLANATION_FEMALE_WARRIOR | First on the wall, last at the table. | 성벽에는 처음, 식탁에는 마지막.
)";

}  // namespace sample
