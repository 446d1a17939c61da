/*
 * Supplies the Japanese wording for window labels, item and skill terms, buttons and short
 * replies, one key and one text to a row. The constant is a view over a string literal, so the
 * characters live as long as the program and reading them through the view copies nothing. The
 * texts are short and mostly stand alone, without marks for values to be filled in.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// Different keys may share one text: TVM_W_WEAR and TVM_W_WORN both read 装備, once as the action
// and once as the things worn. A text therefore can't be traced back to a single key, and the two
// rows must stay separate because German and Korean use different words for them. Some texts give
// the sense instead of the literal words: TVM_W_FROM_LEVEL reads 必要レベル, the level required, and
// TVM_W_HEARD_AGAIN reads ブロック解除, the undoing of ブロック中 in TVM_W_BLOCKED.
const std::string_view JapaneseWindows = R"(
TVM_W_ACADEMY | アカデミー
TVM_W_ALL | すべて
TVM_W_AMOUNT | 数量
TVM_W_AUTO_SKILLS | 自動スキル
TVM_W_AUTO_STATS | 自動ステータス
TVM_W_AVATAR | アバター
TVM_W_BLOCK | ブロック
TVM_W_BLOCKED | ブロック中
TVM_W_CAST | 詠唱
TVM_W_CHANNEL | チャンネル
TVM_W_CHARACTERS | キャラクター
TVM_W_CHOOSE_SOMEBODY_TO_WHISPER_TO. | ささやく相手を選んでください。
TVM_W_COOLDOWN | 再使用
TVM_W_CRITICAL | クリティカル
TVM_W_DEGREE | 等級
TVM_W_DEPOSIT_GOLD | ゴールドを預ける
TVM_W_DROP | 捨てる
TVM_W_DROP_GOLD | ゴールドを捨てる
TVM_W_DURABILITY | 耐久度
TVM_W_EXP | 経験値
TVM_W_FINE | 上質
TVM_W_FREE_POINTS | 残りポイント
TVM_W_FROM_LEVEL | 必要レベル
TVM_W_GAINS | 獲得
TVM_W_GUILD | ギルド
TVM_W_HEALS | 回復
TVM_W_HEALTH | 体力
TVM_W_HEARD_AGAIN | ブロック解除
TVM_W_HITS | ヒット数
TVM_W_HOW_MANY | いくつ
TVM_W_HUNTER | ハンター
TVM_W_JOB | 職業
TVM_W_JOIN_THIS_PARTY? | このパーティーに入りますか？
TVM_W_LASTS | 持続
TVM_W_LEARN | 習得
TVM_W_LEVEL | レベル
TVM_W_LINK_TO_CHAT | チャットに貼る
TVM_W_MANA | マナ
TVM_W_MAX | 最大
TVM_W_NEXT_LEVEL | 次のレベル
TVM_W_NONE | なし
TVM_W_OTHERS | その他
TVM_W_PARTY | パーティー
TVM_W_PHRASES | 定型文
TVM_W_PRICE | 価格
TVM_W_RANGE | 射程
TVM_W_RARE | レア
TVM_W_RATIO | 割合
TVM_W_SEND | 送信
TVM_W_SHARE_LOCATION | 場所を共有
TVM_W_SILK | シルク
TVM_W_SKILL_POINTS | スキルポイント
TVM_W_SPLIT | 分ける
TVM_W_STATES | 状態
TVM_W_STAY_IN_THE_GAME | ゲームに残る
TVM_W_TAKE_GOLD | ゴールドを引き出す
TVM_W_TAKE_OFF | 外す
TVM_W_THERE_IS_NO_SUCH_COMMAND. | そのコマンドはありません。
TVM_W_THESE_WORDS_ARE_NOT_ALLOWED. | 使えない言葉があります。
TVM_W_THIEF | 盗賊
TVM_W_THIS_IS_NOT_POSSIBLE_NOW. | 今はできません。
TVM_W_TRADER | 商人
TVM_W_UNION | 連合
TVM_W_USE | 使う
TVM_W_VALUE | 価値
TVM_W_WEAR | 装備
TVM_W_WHISPER | ささやき
TVM_W_WORN | 装備
TVM_W_YOU_HAVE_NO_SUCH_CHANNEL. | そのチャンネルは使えません。
)";

}  // namespace gamedata::words
