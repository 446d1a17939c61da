/*
 * Supplies the Korean wording for window labels, character and item terms, buttons and short
 * replies as rows of key and text. It covers the same keys as the German and Japanese window
 * tables, so a key added to one needs a row in the others to keep them level. Only the text after
 * the bar is Korean; the key before it stays the same in each language and must not be translated.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// Some words were chosen by sense, so check the meaning before making them uniform. TVM_W_BLOCK is
// 막기, warding off, while TVM_W_BLOCKED and TVM_W_HEARD_AGAIN use 차단 for shutting a person out and
// letting them back in. In TVM_W_TAKE_GOLD, 찾기 means withdrawing, the counterpart of 맡기기 in
// TVM_W_DEPOSIT_GOLD, not searching. The full stop in TVM_W_THERE_IS_NO_SUCH_COMMAND. belongs to
// the key, and dropping it would make a different key.
const std::string_view KoreanWindows = R"(
TVM_W_ACADEMY | 아카데미
TVM_W_ALL | 전체
TVM_W_AMOUNT | 수량
TVM_W_AUTO_SKILLS | 자동 스킬
TVM_W_AUTO_STATS | 자동 능력치
TVM_W_AVATAR | 아바타
TVM_W_BLOCK | 막기
TVM_W_BLOCKED | 차단됨
TVM_W_CAST | 시전
TVM_W_CHANNEL | 채널
TVM_W_CHARACTERS | 캐릭터
TVM_W_CHOOSE_SOMEBODY_TO_WHISPER_TO. | 귓속말할 상대를 고르세요.
TVM_W_COOLDOWN | 재사용
TVM_W_CRITICAL | 치명타
TVM_W_DEGREE | 단계
TVM_W_DEPOSIT_GOLD | 골드 맡기기
TVM_W_DROP | 버리기
TVM_W_DROP_GOLD | 골드 버리기
TVM_W_DURABILITY | 내구도
TVM_W_EXP | 경험치
TVM_W_FINE | 고급
TVM_W_FREE_POINTS | 남은 포인트
TVM_W_FROM_LEVEL | 필요 레벨
TVM_W_GAINS | 획득
TVM_W_GUILD | 길드
TVM_W_HEALS | 회복
TVM_W_HEALTH | 체력
TVM_W_HEARD_AGAIN | 차단 해제됨
TVM_W_HITS | 타격 수
TVM_W_HOW_MANY | 몇 개
TVM_W_HUNTER | 사냥꾼
TVM_W_JOB | 직업
TVM_W_JOIN_THIS_PARTY? | 이 파티에 들어갈까요?
TVM_W_LASTS | 지속
TVM_W_LEARN | 배우기
TVM_W_LEVEL | 레벨
TVM_W_LINK_TO_CHAT | 채팅에 링크
TVM_W_MANA | 마나
TVM_W_MAX | 최대
TVM_W_NEXT_LEVEL | 다음 레벨
TVM_W_NONE | 없음
TVM_W_OTHERS | 기타
TVM_W_PARTY | 파티
TVM_W_PHRASES | 상용구
TVM_W_PRICE | 가격
TVM_W_RANGE | 사거리
TVM_W_RARE | 희귀
TVM_W_RATIO | 비율
TVM_W_SEND | 보내기
TVM_W_SHARE_LOCATION | 위치 공유
TVM_W_SILK | 실크
TVM_W_SKILL_POINTS | 스킬 포인트
TVM_W_SPLIT | 나누기
TVM_W_STATES | 상태
TVM_W_STAY_IN_THE_GAME | 게임에 남기
TVM_W_TAKE_GOLD | 골드 찾기
TVM_W_TAKE_OFF | 벗기
TVM_W_THERE_IS_NO_SUCH_COMMAND. | 없는 명령입니다.
TVM_W_THESE_WORDS_ARE_NOT_ALLOWED. | 허용되지 않는 말입니다.
TVM_W_THIEF | 도적
TVM_W_THIS_IS_NOT_POSSIBLE_NOW. | 지금은 할 수 없습니다.
TVM_W_TRADER | 상인
TVM_W_UNION | 연합
TVM_W_USE | 사용
TVM_W_VALUE | 가치
TVM_W_WEAR | 착용
TVM_W_WHISPER | 귓속말
TVM_W_WORN | 장비
TVM_W_YOU_HAVE_NO_SUCH_CHANNEL. | 사용할 수 없는 채널입니다.
)";

}  // namespace gamedata::words
