/*
 * Holds the Vietnamese for the short labels on the game's windows, such as those for items,
 * skills, guild and party, as one block of keyed lines.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// A key is TVM_W_ and the English in capitals, with underscores for spaces and the punctuation
// kept: "Join this party?" is TVM_W_JOIN_THIS_PARTY?, question mark included. Correcting the
// English therefore changes the key, and this line has to follow. Different keys may share their
// Vietnamese, as TVM_W_DEGREE and TVM_W_LEVEL do, so the words can't be used to find the key
// again.
const std::string_view VietnameseWindows = R"(
TVM_W_ACADEMY | Học viện
TVM_W_ALL | Tất cả
TVM_W_AMOUNT | Số lượng
TVM_W_AUTO_SKILLS | Kỹ năng tự động
TVM_W_AUTO_STATS | Chỉ số tự động
TVM_W_AVATAR | Trang phục
TVM_W_BLOCK | Chặn đòn
TVM_W_BLOCKED | Đã chặn
TVM_W_CAST | Thi triển
TVM_W_CHANNEL | Kênh
TVM_W_CHARACTERS | Nhân vật
TVM_W_CHOOSE_SOMEBODY_TO_WHISPER_TO. | Hãy chọn người để thì thầm.
TVM_W_COOLDOWN | Hồi chiêu
TVM_W_CRITICAL | Chí mạng
TVM_W_DEGREE | Cấp
TVM_W_DEPOSIT_GOLD | Gửi vàng
TVM_W_DROP | Vứt
TVM_W_DROP_GOLD | Vứt vàng
TVM_W_DURABILITY | Độ bền
TVM_W_EXP | KN
TVM_W_FINE | Tốt
TVM_W_FREE_POINTS | Điểm còn lại
TVM_W_FROM_LEVEL | Từ cấp
TVM_W_GAINS | Thu được
TVM_W_GUILD | Bang hội
TVM_W_HEALS | Hồi phục
TVM_W_HEALTH | Sinh lực
TVM_W_HEARD_AGAIN | Nghe lại được
TVM_W_HITS | Số đòn
TVM_W_HOW_MANY | Bao nhiêu
TVM_W_HUNTER | Thợ săn
TVM_W_JOB | Nghề
TVM_W_JOIN_THIS_PARTY? | Vào tổ đội này?
TVM_W_LASTS | Kéo dài
TVM_W_LEARN | Học
TVM_W_LEVEL | Cấp
TVM_W_LINK_TO_CHAT | Gửi lên chat
TVM_W_MANA | Mana
TVM_W_MAX | Tối đa
TVM_W_NEXT_LEVEL | Cấp tiếp
TVM_W_NONE | Không có
TVM_W_OTHERS | Khác
TVM_W_PARTY | Tổ đội
TVM_W_PHRASES | Câu nói
TVM_W_PRICE | Giá
TVM_W_RANGE | Tầm đánh
TVM_W_RARE | Hiếm
TVM_W_RATIO | Tỷ lệ
TVM_W_SEND | Gửi
TVM_W_SHARE_LOCATION | Chia sẻ vị trí
TVM_W_SILK | Lụa
TVM_W_SKILL_POINTS | Điểm kỹ năng
TVM_W_SPLIT | Tách
TVM_W_STATES | Trạng thái
TVM_W_STAY_IN_THE_GAME | Ở lại trò chơi
TVM_W_TAKE_GOLD | Rút vàng
TVM_W_TAKE_OFF | Tháo ra
TVM_W_THERE_IS_NO_SUCH_COMMAND. | Không có lệnh này.
TVM_W_THESE_WORDS_ARE_NOT_ALLOWED. | Những từ này không được phép.
TVM_W_THIEF | Đạo tặc
TVM_W_THIS_IS_NOT_POSSIBLE_NOW. | Hiện không thể làm vậy.
TVM_W_TRADER | Thương nhân
TVM_W_UNION | Liên minh
TVM_W_USE | Dùng
TVM_W_VALUE | Giá trị
TVM_W_WEAR | Mặc
TVM_W_WHISPER | Thì thầm
TVM_W_WORN | Trang bị
TVM_W_YOU_HAVE_NO_SUCH_CHANNEL. | Bạn không có kênh này.
)";

}  // namespace gamedata::words
