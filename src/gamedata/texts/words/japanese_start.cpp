/*
 * Holds the Japanese wording for the screens around starting the game: PIN entry, connection
 * trouble, region choice, download and install, patching, file repair and login. The rows are
 * grouped by the part of the key after TVM_, and the Korean start table has the same keys in the
 * same order. Some texts are complete sentences, while others carry %s or %d marks that stand for
 * values known only at run time. Filling those marks is left to the code that shows the text; this
 * table stores them as plain characters.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// Keep the number, kind and order of the % marks when rewording a row, because such marks carry no
// index and take their values by position. In TVM_NET_RECONNECT_TRY the first is the current try
// and the second the total, so 2 and 5 read 2回目（全5回）. TVM_INST_SPACE names the needed space first
// and the free space second, and TVM_PASSCODE_LENGTH the lower limit before the upper one. The
// marks use the ASCII percent sign even beside full-width brackets and colons; a full-width one
// would be an ordinary character. No row uses % for anything else.
const std::string_view JapaneseStart = R"(
TVM_START_CHECKING | アップデートを確認中…
TVM_PASSCODE_MENU | PINを変更
TVM_PASSCODE_CHECKING | 確認中...
TVM_PASSCODE_NO_ANSWER | サーバーから応答がありません。もう一度お試しください。
TVM_PASSCODE_TITLE | パスコード
TVM_PASSCODE_PIN | PINコード
TVM_PASSCODE_CONFIRM | PINコードの確認
TVM_PASSCODE_CURRENT | 現在のPINコード
TVM_PASSCODE_NEW | 新しいPINコード
TVM_PASSCODE_HINT | ゲームに入るにはPINコードを入力してください。
TVM_PASSCODE_CREATE_HINT | アカウントを守るPINコードを作成してください。ログインのたびに確認します。
TVM_PASSCODE_CHANGE_OLD | 変更するには現在のPINコードを入力してください。
TVM_PASSCODE_CHANGE_NEW | 新しいPINコードを2回入力してください。
TVM_PASSCODE_UNLOCK | 解除
TVM_PASSCODE_CREATE | 作成
TVM_PASSCODE_MODIFY | 変更
TVM_PASSCODE_REMEMBER | この端末では次から確認しない
TVM_PASSCODE_FORGET | 記憶した端末をすべて忘れる
TVM_PASSCODE_LENGTH | PINは%d～%d文字で入力してください。
TVM_PASSCODE_MISMATCH | 2つのPINコードが一致しません。
TVM_NET_NOT_ANSWERING | 現在サーバーが応答していません。数分後にもう一度お試しください。
TVM_NET_RECONNECT_FAILED | サーバーに再接続できませんでした。もう一度ログインしてください。
TVM_NET_RECONNECT_TRY | %d回目（全%d回）
TVM_NET_RECONNECTING | サーバーとの接続が切れました。再接続中...
TVM_NET_NO_INTERNET | インターネットに接続されていません。接続を確認してもう一度お試しください。
TVM_NET_SERVER_CLOSED | 現在サーバーは閉じています。数分後にもう一度お試しください。
TVM_REGION | 地域
TVM_REGION_CLOSED | 停止中
TVM_REGION_BUSY | 混雑
TVM_APP_UPDATE_NEEDED | 新しいバージョンのゲームが必要です。更新してからもう一度起動してください。
TVM_APP_UPDATE_BUTTON | 更新
TVM_INST_CHECKING | ゲームファイルを確認中…
TVM_INST_STEP_DOWNLOAD | ダウンロード中...
TVM_INST_STEP_INSTALL | インストール中
TVM_INST_DOWNLOADING | ゲームファイルをダウンロード中
TVM_INST_INSTALLING | ゲームファイルをインストール中
TVM_INST_RESUMES | 接続が切れても、止まったところから再開します。
TVM_INST_NEED | ゲームファイルのダウンロードが必要です：%s
TVM_INST_SPACE | 必要な空き容量：%s（現在の空き：%s）
TVM_INST_WIFI | Wi-Fi推奨
TVM_INST_MOBILE_DATA | Wi-Fiに接続していない場合、モバイルデータ通信を使うことがあります。
TVM_INST_DOWNLOAD | ダウンロード
TVM_INST_LEFT | 残り約%s
TVM_INST_NOT_FINISHED | ダウンロードが完了していません。もう一度お試しください。
TVM_INST_KEPT | ダウンロード済みの分は残り、続きから再開します。
TVM_INST_NO_HOST | ゲームのダウンロードサーバーに接続できませんでした。
TVM_INST_NO_INTERNET | インターネットに接続されていません。
TVM_INST_NO_SPACE | 空き容量が足りないため、インストールできませんでした。
TVM_INST_CHECK_NET | インターネット接続を確認して、もう一度お試しください。
TVM_INST_AUTO | 接続が戻ると自動的に再開します。
TVM_INST_AT_LEAST | %s以上の空き容量が必要です。
TVM_INST_DONE | インストール完了
TVM_PATCH_TRY_AGAIN | 再試行
TVM_PATCH_NOT_FINISHED | パッチが完了していません。もう一度お試しください。
TVM_PATCH_CANCELLED | アップデートが完了していません。
TVM_REPAIR_CHECKED | %d / %d ファイルを確認しました
TVM_REPAIR_REPAIRING | ゲームファイルを修復中
TVM_REPAIR_DONE | 修復完了
TVM_REPAIR_FINE | すべてのゲームファイルは正常です。
TVM_REPAIR_STARTING | ゲームを起動中…
TVM_REPAIR_NOT_FINISHED | 修復が完了していません。もう一度お試しください。
TVM_REPAIR_NOT_OURS | これらのファイルはゲームがダウンロードしたものではないため、修復できません。
TVM_REPAIR_ASK | ゲームファイルを確認して修復しますか？
TVM_REPAIR_EVERY | すべてのファイルを確認し、足りないファイルや壊れたファイルをダウンロードし直します。
TVM_REPAIR_PATCH | 修復後、最新のアップデートをダウンロードし直します。
TVM_REPAIR_TIME | 数分かかることがあります。
TVM_LOGIN_REPAIR | 修復
TVM_LOGIN_ID | ID
TVM_LOGIN_PW | パスワード
TVM_LOGIN_SERVER | サーバー
TVM_LOGIN_CONNECT | 接続
TVM_LOGIN_EXIT | 終了
TVM_LOGIN_TYPE | 種類
TVM_LOGIN_MACRO | マクロ
TVM_LOGIN_VERSION | バージョン %s
TVM_LOGIN_READY | IDとパスワードを入力してください。
)";

}  // namespace gamedata::words
