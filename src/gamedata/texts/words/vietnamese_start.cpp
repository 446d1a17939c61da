/*
 * Holds the Vietnamese words for what a player meets before play: update checks, download and
 * repair of the game files, login, the PIN and connection trouble. It is plain data in the same
 * line form as the play texts, a key, a bar and the words, found by key and not by position. The
 * order of the lines therefore serves only the reader.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// The view points straight at the literal, which lives as long as the program, so views cut from
// it stay valid too. Two placeholders of one kind in a line are told apart by order alone:
// TVM_INST_SPACE takes the space needed first and the space free second, TVM_PASSCODE_LENGTH the
// least length and then the greatest, TVM_NET_RECONNECT_TRY the attempt and then the limit. A
// translation that turns such a sentence round would show the values swapped without an error. The
// letters and the one-character ellipsis are outside ASCII, so the file's encoding must be kept
// when it is saved.
const std::string_view VietnameseStart = R"(
TVM_START_CHECKING | Đang kiểm tra bản cập nhật…
TVM_PASSCODE_MENU | Đổi mã PIN
TVM_PASSCODE_CHECKING | Đang kiểm tra...
TVM_PASSCODE_NO_ANSWER | Máy chủ không trả lời. Hãy thử lại.
TVM_PASSCODE_TITLE | Mật mã
TVM_PASSCODE_PIN | Mã PIN
TVM_PASSCODE_CONFIRM | Xác nhận mã PIN
TVM_PASSCODE_CURRENT | Mã PIN hiện tại
TVM_PASSCODE_NEW | Mã PIN mới
TVM_PASSCODE_HINT | Nhập mã PIN để vào trò chơi.
TVM_PASSCODE_CREATE_HINT | Hãy tạo mã PIN để bảo vệ tài khoản. Mã được hỏi mỗi lần đăng nhập.
TVM_PASSCODE_CHANGE_OLD | Nhập mã PIN hiện tại để đổi mã.
TVM_PASSCODE_CHANGE_NEW | Nhập mã PIN mới hai lần.
TVM_PASSCODE_UNLOCK | Mở khóa
TVM_PASSCODE_CREATE | Tạo
TVM_PASSCODE_MODIFY | Đổi
TVM_PASSCODE_REMEMBER | Không hỏi lại trên thiết bị này.
TVM_PASSCODE_FORGET | Quên tất cả thiết bị đã ghi nhớ.
TVM_PASSCODE_LENGTH | Mã PIN phải có từ %d đến %d ký tự.
TVM_PASSCODE_MISMATCH | Hai mã PIN không giống nhau.
TVM_NET_NOT_ANSWERING | Máy chủ hiện không trả lời. Hãy thử lại sau vài phút.
TVM_NET_RECONNECT_FAILED | Không thể kết nối lại với máy chủ. Hãy đăng nhập lại.
TVM_NET_RECONNECT_TRY | Lần thử %d/%d
TVM_NET_RECONNECTING | Đã mất kết nối với máy chủ. Đang kết nối lại...
TVM_NET_NO_INTERNET | Không có kết nối mạng. Hãy kiểm tra kết nối và thử lại.
TVM_NET_SERVER_CLOSED | Máy chủ hiện đang đóng. Hãy thử lại sau vài phút.
TVM_REGION | Khu vực
TVM_REGION_CLOSED | Đã đóng
TVM_REGION_BUSY | Đông
TVM_APP_UPDATE_NEEDED | Cần phiên bản mới của trò chơi. Hãy cập nhật rồi khởi động lại.
TVM_APP_UPDATE_BUTTON | Cập nhật
TVM_INST_CHECKING | Đang kiểm tra tệp trò chơi…
TVM_INST_STEP_DOWNLOAD | Đang tải xuống...
TVM_INST_STEP_INSTALL | Đang cài đặt
TVM_INST_DOWNLOADING | Đang tải tệp trò chơi
TVM_INST_INSTALLING | Đang cài đặt tệp trò chơi
TVM_INST_RESUMES | Nếu mất kết nối, quá trình sẽ tiếp tục từ chỗ đã dừng.
TVM_INST_NEED | Cần tải tệp trò chơi: %s.
TVM_INST_SPACE | Dung lượng cần có: %s (còn trống: %s)
TVM_INST_WIFI | Nên dùng Wi-Fi
TVM_INST_MOBILE_DATA | Có thể dùng dữ liệu di động nếu không có Wi-Fi.
TVM_INST_DOWNLOAD | Tải xuống
TVM_INST_LEFT | Còn khoảng %s
TVM_INST_NOT_FINISHED | Chưa tải xong. Hãy thử lại.
TVM_INST_KEPT | Phần đã tải được giữ lại và sẽ tải tiếp từ đó.
TVM_INST_NO_HOST | Không thể kết nối với máy chủ tải xuống của trò chơi.
TVM_INST_NO_INTERNET | Không có kết nối mạng.
TVM_INST_NO_SPACE | Không thể cài đặt vì không đủ dung lượng.
TVM_INST_CHECK_NET | Hãy kiểm tra kết nối mạng và thử lại.
TVM_INST_AUTO | Quá trình tự tiếp tục khi có kết nối trở lại.
TVM_INST_AT_LEAST | Cần ít nhất %s dung lượng trống.
TVM_INST_DONE | Đã cài đặt xong
TVM_PATCH_TRY_AGAIN | Thử lại
TVM_PATCH_NOT_FINISHED | Chưa vá xong. Hãy thử lại.
TVM_PATCH_CANCELLED | Chưa cập nhật xong.
TVM_REPAIR_CHECKED | Đã kiểm tra %d / %d tệp
TVM_REPAIR_REPAIRING | Đang sửa tệp trò chơi
TVM_REPAIR_DONE | Đã sửa xong
TVM_REPAIR_FINE | Mọi tệp trò chơi đều ổn.
TVM_REPAIR_STARTING | Đang khởi động trò chơi…
TVM_REPAIR_NOT_FINISHED | Chưa sửa xong. Hãy thử lại.
TVM_REPAIR_NOT_OURS | Các tệp này không do trò chơi tải về nên không thể sửa.
TVM_REPAIR_ASK | Kiểm tra và sửa tệp trò chơi?
TVM_REPAIR_EVERY | Mọi tệp đều được kiểm tra; tệp thiếu hoặc hỏng sẽ được tải lại.
TVM_REPAIR_PATCH | Sau khi sửa, bản cập nhật mới nhất sẽ được tải lại.
TVM_REPAIR_TIME | Việc này có thể mất vài phút.
TVM_LOGIN_REPAIR | Sửa
TVM_LOGIN_ID | ID
TVM_LOGIN_PW | Mật khẩu
TVM_LOGIN_SERVER | Máy chủ
TVM_LOGIN_CONNECT | Kết nối
TVM_LOGIN_EXIT | Thoát
TVM_LOGIN_TYPE | Loại
TVM_LOGIN_MACRO | Macro
TVM_LOGIN_VERSION | Phiên bản %s
TVM_LOGIN_READY | Nhập ID và mật khẩu.
)";

}  // namespace gamedata::words
