/*
 * Holds the Vietnamese words for messages, prompts, menus and settings during play, as one block
 * of text. It has no code to run: a reader splits the block into lines and takes the key before
 * the bar and the words after it. The keys tie a line to its uses, so a change of words is free
 * while a change of key breaks the lookup. Placeholders in the words are filled in at the time of
 * use, so their number and kind belong to the key as much as the name does.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// The declaration in words.h gives this constant external linkage; without that include, const
// would keep it private to this file. The literal is raw, so a comment written inside it would
// become text, and the characters )" would end it. It starts with an empty line. Plain
// placeholders are matched by order: TVM_MSWAP_DONE takes a name for %s, then a number for %d, and
// swapping them would mismatch the arguments. Numbered ones, as in TVM_SHARELOC_ASK, name their
// argument, so {0} and {1} may change places in a sentence. TVM_REFUSED stands here twice with the
// same words; change both together.
const std::string_view VietnamesePlay = R"(
TVM_USED_DRAUGHT | Bạn đã uống %s.
TVM_USED_ITEM | Bạn đã dùng %s.
TVM_ITEMERR_GONE | Nó không còn ở đó nữa.
TVM_ITEMERR_NOT_NOW | Hiện không thể làm vậy với vật phẩm đó.
TVM_ITEMERR_WRONG_ITEM | Vật phẩm này không phù hợp.
TVM_ITEMERR_TOO_FAR | Quá xa.
TVM_REFUSED | Không thể
TVM_SHARELOC_NO_FORTRESS | Không thể chia sẻ vị trí trong pháo đài.
TVM_SHARELOC_NO_MURDER | Sát nhân không thể làm vậy.
TVM_SHARELOC_NO_OFF | Chia sẻ vị trí hiện đang tắt.
TVM_SHARELOC_NO_OLD_GAME | Hãy cập nhật trò chơi để chia sẻ vị trí.
TVM_SHARELOC_NO_DUNGEON | Không thể chia sẻ vị trí trong phó bản.
TVM_SHARELOC_NO_TOO_FAST | Hãy chờ một chút rồi chia sẻ vị trí lại.
TVM_SHARELOC_NO_TOO_MANY | Bạn chia sẻ vị trí quá nhiều. Hãy thử lại sau.
TVM_SHARELOC_NO_CLOSED | Khu vực này đã đóng.
TVM_SHARELOC_NO_SELF | Không thể chia sẻ vị trí với chính mình.
TVM_SHARELOC_NO_PLACE | Không thể chia sẻ vị trí ở đây.
TVM_SHARELOC_NO_OFFLINE | Người chơi này không trực tuyến.
TVM_SHARELOC_NO_COMBAT | Không thể làm vậy khi đang chiến đấu.
TVM_SHARELOC_NO_TARGET_GAME | Bản game của người này quá cũ để nhận vị trí.
TVM_SHARELOC_NO_DEAD | Không thể làm vậy khi đã chết.
TVM_SHARELOC_NO_FRIEND | Chỉ có thể chia sẻ vị trí với tổ đội và bạn bè.
TVM_SHARELOC_NO_BUSY | Bạn đang bận việc khác.
TVM_SHARELOC_NO_LOADING | Hãy chờ khu vực tải xong.
TVM_SHARELOC_NO_UNAVAILABLE | Hiện không thể chia sẻ vị trí.
TVM_SHARELOC_NO_HIDDEN | Không thể chia sẻ vị trí khi đang ẩn thân.
TVM_SHARELOC_NO_JOB | Không thể chia sẻ vị trí ở chế độ nghề.
TVM_SHARELOC_NO_UNIQUE | Không thể làm vậy gần quái unique.
TVM_SHARELOC_NO_PVP | Không thể làm vậy khi mặc áo choàng PvP.
TVM_SHARELOC_NO_JOB_NEAR | Có người chơi ở chế độ nghề quá gần nơi đó.
TVM_SHARELOC_NO_GONE | Người chơi này đã rời nơi đó.
TVM_SHARELOC_NO_EVENT | Không thể làm vậy trong sự kiện.
TVM_SHARELOC_NO_SCROLL | Bạn cần cuộn hồi thành ngược.
TVM_SHARELOC_NO_OTHER | Chưa chia sẻ được vị trí. Hãy thử lại sau.
TVM_SHARELOC_NOBODY | Không có đồng đội hay bạn bè nào trực tuyến.
TVM_SHARELOC_PARTY | tổ đội
TVM_SHARELOC_FRIEND | bạn bè
TVM_SHARELOC_PICK | Chia sẻ vị trí với
TVM_SHARELOC_SENT | Đã chia sẻ vị trí với {0}.
TVM_SHARELOC_SOMEWHERE | đâu đó
TVM_SHARELOC_LINE | {0} đang ở {1}
TVM_SHARELOC_USED | Bạn đã dùng vị trí này rồi.
TVM_SHARELOC_EXPIRED | Vị trí này đã quá cũ.
TVM_SHARELOC_ASK | Đến chỗ {0} ở {1}?
TVM_SHARELOC_REVERSE | Dùng cuộn
TVM_SHARELOC_WALK | Đi bộ đến
TVM_SHARELOC_WALK_LABEL | Đến {0}
TVM_WINTER_EXCHANGE | Đổi W, I, N, T, E, R lấy quà.
TVM_VOICE_CALL | Gọi thoại
TVM_VOICE_LEAVE | Rời cuộc gọi
TVM_VOICE_PARTY_CALL | Gọi tổ đội
TVM_VOICE_LEFT | Bạn đã rời cuộc gọi tổ đội.
TVM_VOICE_PREMIUM | Gọi tổ đội chỉ dành cho người chơi Premium.
TVM_VOICE_FULL | Các cuộc gọi hiện đã đầy. Hãy thử lại sau ít phút.
TVM_VOICE_OFF | Gọi tổ đội hiện đang tắt.
TVM_VOICE_NOT_READY | Hãy thử lại sau giây lát.
TVM_VOICE_NOT_SET_UP | Máy chủ này chưa có gọi tổ đội.
TVM_VOICE_NO_PARTY | Hãy vào tổ đội để gọi thoại.
TVM_VOICE_LEVEL | Gọi tổ đội mở từ cấp %d.
TVM_VOICE_ENDED | Cuộc gọi kết thúc: bạn không còn trong tổ đội.
TVM_VOICE_CLOSED | Cuộc gọi tổ đội đã đóng.
TVM_VOICE_ROOM_FULL | Cuộc gọi của tổ đội này đã đầy.
TVM_VOICE_KICKED | Bạn đã bị mời khỏi cuộc gọi tổ đội. Lát nữa có thể vào lại.
TVM_VOICE_FAILED | Không kết nối được cuộc gọi. Hãy thử lại.
TVM_VOICE_MIC_DENIED | Để nói, hãy cho phép game dùng micro trong cài đặt điện thoại. Bạn vẫn nghe được.
TVM_VOICE_SPEAKER | Âm thanh gọi: loa ngoài
TVM_VOICE_EARPIECE | Âm thanh gọi: loa trong (áp điện thoại vào tai)
TVM_VOICE_MUTED | Bạn đã tắt tiếng %s.
TVM_VOICE_UNMUTED | Bạn lại nghe được %s.
TVM_VOICE_JOINED | Bạn đã vào cuộc gọi tổ đội.
TVM_BOUNTY_CHALLENGE | Thách đấu
TVM_BOUNTY_PREMIUM | lụa
TVM_BOUNTY_GIFT | lụa quà tặng
TVM_BOUNTY_BET | Cược với [%s]: bao nhiêu %s?
TVM_BOUNTY_BAD_AMOUNT | Hãy nhập số lụa bằng chữ số.
TVM_BOUNTY_ASKED | [%s] thách bạn PvP với %s %s. Chấp nhận?
TVM_SPD_TITLE | Nhiệm vụ SP hằng ngày
TVM_SPD_CLAIM | Nhận
TVM_SPD_TOAST_READY | Xong nhiệm vụ SP hằng ngày! Hãy nhận SP tại NPC nhiệm vụ SP.
TVM_SPD_TOAST_PROGRESS | Nhiệm vụ SP hằng ngày: %s/%s
TVM_MENU_AUTO_POTION | Tự dùng thuốc
TVM_MENU_CUSTOM_TITLE | Danh hiệu riêng
TVM_MENU_BATTLE_ZONE | Khu chiến đấu
TVM_MENU_JACKPOT | JackPot
TVM_MENU_JOIN_US | Cùng tham gia
TVM_MENU_JOIN_US_SUB | tin tức, sự kiện, trợ giúp
TVM_GS_TAB_SETTINGS | Cài đặt
TVM_GS_ORDER_STARTED | Đang dọn kho bang hội...
TVM_GS_ORDER_ENDED | Đã dọn xong kho bang hội (%d lần chuyển).
TVM_GS_SORT_STARTED | Đang sắp xếp kho bang hội...
TVM_GS_SORT_ENDED | Đã sắp xếp kho bang hội (%d lần chuyển).
TVM_GS_UNIQUE_RANGE | Có quái unique ở gần
TVM_GS_UNIQUE_SPAWN | Quái unique đã xuất hiện
TVM_GS_ATTACKED | Có người chơi tấn công bạn
TVM_GS_ATTACKED_JOB | Người chơi ở chế độ nghề tấn công bạn
TVM_GS_ALCHEMY_DONE | Luyện kim đã xong
TVM_CL_CAPTION | Nhật ký thay đổi
TVM_WEAPONSET_TITLE | Bộ vũ khí
TVM_WEAPONSET_IN_HAND | Đang cầm
TVM_WEAPONSET_EMPTY_HANDS | Bạn không cầm vũ khí.
TVM_WEAPONSET_SAVE | Lưu
TVM_WEAPONSET_CLEAR | Xóa
TVM_PB_MOVE_STARTED | Đang chuyển đồ của thú sang hành trang...
TVM_PB_MOVE_FULL | Hành trang đã đầy (%d lần chuyển).
TVM_PB_MOVE_ENDED | Đã chuyển đồ của thú (%d lần chuyển).
TVM_PB_ORDER_STARTED | Đang dọn túi của thú...
TVM_PB_ORDER_ENDED | Đã dọn xong túi của thú (%d lần chuyển).
TVM_PB_SORT_STARTED | Đang sắp xếp túi của thú...
TVM_PB_SORT_ENDED | Đã sắp xếp túi của thú (%d lần chuyển).
TVM_BOOST_NO_OFF | Cuộn cường hóa hiện đang tắt.
TVM_BOOST_NO_READY | Hiện không thể dùng cuộn. Hãy thử lại sau một phút.
TVM_BOOST_NO_KIND | Cuộn này không hợp với vật phẩm này.
TVM_BOOST_NO_ALREADY | Vật phẩm này đã được cường hóa.
TVM_BOOST_NO_EMPTY | Không có vật phẩm để cường hóa.
TVM_BOOST_NO_BUSY | Hãy chờ một chút rồi thử lại.
TVM_RSHOP_END_TIME | Cửa hàng đã đóng: hết giờ.
TVM_RSHOP_END_MOVED | Cửa hàng đã đóng: bạn đã rời chỗ.
TVM_RSHOP_END_DIED | Cửa hàng đã đóng: bạn đã chết.
TVM_RSHOP_END_STATE | Cửa hàng đã đóng: trạng thái của bạn không cho phép.
TVM_RSHOP_END_PLACE | Cửa hàng đã đóng: không thể mở ở đây.
TVM_RSHOP_END_COMBAT | Cửa hàng đã đóng: bạn đang chiến đấu.
TVM_RSHOP_END_SERVER | Máy chủ đã đóng cửa hàng.
TVM_RSHOP_NO_JOB | Không thể mở cửa hàng ở chế độ nghề.
TVM_RSHOP_NO_DEAD | Không thể mở cửa hàng khi đã chết.
TVM_RSHOP_NO_RIDE | Hãy xuống thú cưỡi trước.
TVM_RSHOP_NO_BUSY | Hãy kết thúc giao dịch, bày sạp hoặc trò chuyện trước.
TVM_RSHOP_NO_CAST | Không thể mở cửa hàng khi đang thi triển.
TVM_RSHOP_NO_PVP | Không thể mở cửa hàng khi mặc áo choàng PvP.
TVM_RSHOP_NO_COMBAT | Không thể mở cửa hàng khi đang chiến đấu.
TVM_RSHOP_NO_MURDER | Sát nhân không thể mở cửa hàng.
TVM_RSHOP_NO_HIDDEN | Không thể mở cửa hàng khi đang ẩn thân.
TVM_RSHOP_NO_PLACE | Không thể mở cửa hàng ở đây.
TVM_RSHOP_NO_LOGOUT | Bạn đang đăng xuất.
TVM_RSHOP_NO_MOVING | Hãy đứng yên để mở cửa hàng.
TVM_RSHOP_NO_OFF | Cửa hàng hiện đang tắt.
TVM_RSHOP_NO_OPEN | Đã có cửa hàng đang mở.
TVM_RSHOP_REFUSED | Hiện không thể mở cửa hàng.
TVM_RSHOP_EMPTY | Cửa hàng này không có gì để bán.
TVM_MSWAP_CONFIRM | Đổi %s thành %s? Chỉ giữ lại cấp cộng. Dòng xanh và chỉ số sẽ mất.
TVM_MSWAP_NO_AGAIN | Hãy dùng lại cuộn. Không có gì thay đổi.
TVM_MSWAP_NO_READY | Hiện không thể đổi. Hãy thử lại sau một phút. Không có gì thay đổi.
TVM_MSWAP_NO_STATE | Hiện không thể đổi vũ khí: không ở chế độ nghề, thú cưỡi, áo choàng PvP, tên tím hoặc đỏ, chiến đấu, giao dịch, bày sạp, cửa sổ NPC hay thi triển, và phải còn sống.
TVM_MSWAP_NO_PLACE | Không được trong sự kiện, đấu trường, pháo đài hay phó bản: chỉ trong thành.
TVM_MSWAP_NO_LOADING | Hãy chờ khu vực tải xong rồi thử lại.
TVM_MSWAP_NO_OFF | Đổi vũ khí hiện đang tắt. Không có gì thay đổi.
TVM_MSWAP_NO_PENDING | Hãy chờ: lần đổi trước chưa xong.
TVM_MSWAP_NO_TOWN | Chỉ có thể đổi vũ khí trong thành.
TVM_MSWAP_NO_WEAPON | Chỉ đổi được vũ khí Seal of Moon D9 đã khóa (không thể giao dịch). Không đổi được vũ khí khác, khiên hay trang sức.
TVM_MSWAP_NO_SAME | Hãy chọn loại vũ khí khác.
TVM_MSWAP_NO_TARGET | Vũ khí này không thể đổi thành loại đó.
TVM_MSWAP_NO_WORN | Hãy tháo vũ khí trước: nó phải ở trong túi.
TVM_MSWAP_NO_SLOT | Hãy chuyển vũ khí lên trang túi phía trước.
TVM_MSWAP_NO_BOOST | Hãy chờ cuộn cường hóa trên vũ khí này hết hạn.
TVM_MSWAP_NO_REFUSED | Yêu cầu đổi bị từ chối. Vũ khí và cuộn của bạn không thay đổi.
TVM_MSWAP_NO_EUROPE | Chưa thể đổi vũ khí châu Âu.
TVM_MSWAP_DONE | Vũ khí của bạn giờ là %s (+%d). Dòng xanh và chỉ số đều trống.
TVM_MSWAP_TITLE | Đổi vũ khí Moon
TVM_MSWAP_PICK | 1. Chọn vũ khí Seal of Moon D9 của bạn
TVM_MSWAP_TARGET | 2. Chọn loại vũ khí mới
TVM_MSWAP_NONE | Trong túi không có vũ khí Seal of Moon D9 đã khóa. Nếu đang trang bị, hãy tháo ra trước.
TVM_MSWAP_RULE | Chỉ giữ lại cấp cộng (+5 vẫn là +5, +7 vẫn là +7). Mọi dòng xanh và chỉ số đều bị xóa. Chỉ vũ khí không thể giao dịch, trong thành.
TVM_MSWAP_BUTTON | Đổi
TVM_RENAME_ASK | Tên nhân vật mới (2 đến 12 ký tự: A-Z, 0-9, _)
TVM_RENAME_DONE | Tên mới của bạn là %s. Bạn sẽ bị đăng xuất: hãy đăng nhập lại.
TVM_RENAME_NO_BUSY | Hãy chờ một chút rồi thử lại. Cuộn của bạn chưa bị dùng.
TVM_RENAME_NO_OFF | Cuộn đổi tên hiện đang tắt. Cuộn của bạn chưa bị dùng.
TVM_RENAME_NO_READY | Hiện không thể đổi tên. Hãy thử lại sau một phút. Cuộn của bạn chưa bị dùng.
TVM_RENAME_NO_RULES | Tên phải có 2 đến 12 ký tự: chỉ A-Z, a-z, 0-9 và _.
TVM_RENAME_NO_TAKEN | Tên này đã có người dùng.
TVM_RENAME_NO_WORD | Tên này không được phép.
TVM_RENAME_NO_STATE | Hãy rời tổ đội, giao dịch, sạp hàng, chế độ nghề, sự kiện hoặc bang chiến trước (và phải còn sống).
TVM_RENAME_NO_SAME | Đó đã là tên của bạn.
TVM_SILK_PRICE_BUSY | Giá lụa của vật phẩm này đang được đặt. Hãy thử lại sau giây lát.
TVM_SILK_STALL_CONFIRM | Bạn đang xem sạp bán bằng lụa. Mọi món mua đều trả bằng lụa!
TVM_W_LIST | Danh sách
TVM_W_NEW_LETTER | Thư mới
TVM_GUILD_PING_BUTTON | Ping bang hội
TVM_GUILD_PING_LINE | %s đã ping một điểm trên bản đồ.
TVM_PARTY_PING_BUTTON | Ping tổ đội
TVM_PARTY_PING_LINE | [Tổ đội] %s đã ping một điểm trên bản đồ.
TVM_EXCHANGE_WAIT | Hãy chờ %d giây rồi yêu cầu lại.
TVM_STALL_OFF_CONFIRM | Giữ sạp mở khi bạn ngoại tuyến? Bạn sẽ đăng xuất.
TVM_STALL_OFF_NO_ITEMS | Sạp của bạn không có gì để bán.
TVM_STALL_OFF_NOT_OPEN | Hãy mở sạp trước.
TVM_STALL_OFF_SUCCESS | Sạp của bạn vẫn mở. Giờ bạn sẽ đăng xuất.
TVM_STALL_OFF_LOCKED | Nhân vật của bạn hiện bị khóa.
TVM_STALL_OFF_IP_LIMIT | Có quá nhiều sạp ngoại tuyến từ mạng của bạn.
TVM_STALL_OFF_LEVEL | Cấp của bạn quá thấp để bày sạp ngoại tuyến.
TVM_STALL_OFF_TOWN | Chỉ có thể bày sạp ngoại tuyến trong thành.
TVM_STALL_OFF_PREMIUM | Sạp ngoại tuyến chỉ dành cho người chơi Premium.
TVM_STALL_OFF_SERVER_FULL | Hiện có quá nhiều sạp ngoại tuyến.
TVM_STALL_OFF_DEVICE | Thiết bị này đã có một sạp ngoại tuyến.
TVM_STALL_OFF_FAILED | Không thể bày sạp ngoại tuyến. Hãy thử lại sau.
TVM_STALL_OFF_LOGIN_ASK | Nhân vật này đang bày sạp ngoại tuyến. Đóng sạp và đăng nhập?
TVM_STALL_OFF_LOGIN_WAIT | Đang đóng sạp ngoại tuyến...
TVM_CHAT_GLOBAL | Toàn server
TVM_CHAT_SEND | Gửi
TVM_PF_NO_PET | Chưa gọi thú nhặt đồ.
TVM_REFUSED | Không thể
TVM_EXCHANGE_REFUSED | Giao dịch đã bị từ chối.
TVM_FRIEND_ASKED | Bạn đã gửi lời mời kết bạn tới %s.
TVM_FOLLOWING | Bạn đang đi theo %s.
TVM_W_GLOBAL | Toàn cầu
TVM_W_MENU | Menu
TVM_W_EXTRAS | Thêm
TVM_W_YOU_HEAR_WHISPERS. | Bạn nhận tin thì thầm.
TVM_W_YOU_HEAR_NO_WHISPERS. | Bạn không nhận tin thì thầm.
TVM_W_YOU_HAVE_NO_SUCH_SCROLL. | Bạn không có cuộn giấy này.
TVM_W_YOU_HAVE_NO_SUCH_PET_HERE. | Bạn không có thú nuôi như vậy ở đây.
OMBRELIS_UI_MENU_BUTTON_CHEST_TEXT | Rương vật phẩm
OMBRELIS_UI_MENU_BUTTON_TITLE_MANAGER_TEXT | Quản lý danh hiệu
OMBRELIS_UI_MENU_BUTTON_ACHIEVEMENTS_TEXT | Thành tựu
OMBRELIS_UI_MENU_BUTTON_RANKING_TEXT | Bảng xếp hạng
OMBRELIS_UI_MENU_BUTTON_UNIQUE_HISTORY_TEXT | Lịch sử unique
OMBRELIS_UI_MENU_BUTTON_SCHEDULES_TEXT | Lịch sự kiện
OMBRELIS_UI_MENU_BUTTON_POINTS_TEXT | Điểm
TVM_W_ACTIONS | Hành động
TVM_W_ACTION_SHORTCUTS | Phím tắt hành động
TVM_W_ADAPT_RESOLUTION | Tự chỉnh độ phân giải
TVM_W_ALERT:_ALCHEMY_DONE | Báo: luyện kim xong
TVM_W_ALERT:_ATTACKED_ON_A_JOB | Báo: bị đánh khi làm nghề
TVM_W_ALERT:_UNDER_ATTACK | Báo: bị tấn công
TVM_W_ALERT:_UNIQUE_APPEARED | Báo: unique xuất hiện
TVM_W_ALERT:_UNIQUE_NEAR | Báo: unique ở gần
TVM_W_ALL_PLAYERS | Mọi người chơi
TVM_W_APPLY | Áp dụng
TVM_W_AREAS | Khu vực
TVM_W_AUTOMATIC | Tự động
TVM_W_AXES | Rìu đôi
TVM_W_A_TAP_ON_A_MEMBER'S_BAR_BUFFS_THAT_ONE. | Chạm thanh của đồng đội để buff người đó.
TVM_W_BARS_OF_MONSTERS | Thanh của quái
TVM_W_BARS_OF_PETS | Thanh của thú
TVM_W_BARS_OF_THE_PARTY | Thanh của tổ đội
TVM_W_BATTERY_SAVER | Tiết kiệm pin
TVM_W_BEGINNER'S_MARK | Dấu tân thủ
TVM_W_BEHIND_YOU | Phía sau
TVM_W_BLADE | Đao
TVM_W_BOW | Cung
TVM_W_BRIGHTNESS | Độ sáng
TVM_W_CAMERA | Camera
TVM_W_CAMERA_SPEED | Tốc độ camera
TVM_W_CAMERA_TURNS | Xoay camera
TVM_W_CAN'T_BE_TRADED | Không thể giao dịch
TVM_W_CANCEL | Hủy
TVM_W_CHOOSE_A_PLACE. | Hãy chọn một nơi.
TVM_W_COUNTS_FROM_THE_NEXT_START_ON. | Có hiệu lực từ lần khởi động sau.
TVM_W_CROSSBOW | Nỏ
TVM_W_CUSTOM | Tùy chỉnh
TVM_W_DAGGER | Dao găm
TVM_W_DAMAGE_ONLY | Chỉ sát thương
TVM_W_DEFAULT | Mặc định
TVM_W_DISPLAY | Hiển thị
TVM_W_EFFECTS | Hiệu ứng
TVM_W_EFFECTS_OF_OTHERS | Hiệu ứng người khác
TVM_W_EMPTY | Bỏ trống
TVM_W_EXCHANGE_REQUESTS | Lời mời giao dịch
TVM_W_EXIT | Thoát
TVM_W_FAR | Xa
TVM_W_FEWER | Ít hơn
TVM_W_FEWER_EFFECTS_IN_CROWDS | Giảm hiệu ứng khi đông
TVM_W_FEWER_FRAMES_SAVE_THE_BATTERY. | Ít khung hình hơn thì đỡ tốn pin.
TVM_W_FEWER_POINTS_MAKE_THE_GAME_FASTER_AND_SOFTER. | Ít điểm ảnh hơn thì game nhanh và mềm hơn.
TVM_W_FILTERING | Lọc ảnh
TVM_W_FLAGS_OF_PLAYERS | Cờ của người chơi
TVM_W_FOLLOW_ME. | Theo tôi.
TVM_W_FORTRESS_MARKS | Dấu pháo đài
TVM_W_FRAMES_A_SECOND | Khung hình/giây
TVM_W_FREE | Tự do
TVM_W_FROM_ABOVE | Từ trên
TVM_W_FULL | Đầy đủ
TVM_W_GAME | Trò chơi
TVM_W_GAME_GUIDE | Hướng dẫn
TVM_W_GLAIVE | Kích
TVM_W_GLOW | Phát sáng
TVM_W_GO | Đi
TVM_W_GOODBYE! | Tạm biệt!
TVM_W_GRAPHICS | Đồ họa
TVM_W_HARP | Đàn hạc
TVM_W_HEAL,_PLEASE! | Hồi máu giúp với!
TVM_W_HELLO! | Xin chào!
TVM_W_HELP,_PLEASE! | Giúp tôi với!
TVM_W_HIDE_FIGHTING_PETS | Ẩn thú chiến đấu
TVM_W_HIDE_GATHERING_PETS | Ẩn thú nhặt đồ
TVM_W_HIDE_THE_PHONE'S_BARS | Ẩn thanh của điện thoại
TVM_W_HIDE_TRADE_PETS | Ẩn thú thương nhân
TVM_W_HIGH | Cao
TVM_W_HIGHEST | Cao nhất
TVM_W_HOLD_TO_TALK | Giữ để nói
TVM_W_HP_OVER_YOUR_HEAD. | HP trên đầu bạn.
TVM_W_HUD_LAYOUT | Bố cục HUD
TVM_W_SKILLS_IN_ROWS | Kỹ năng xếp hàng
TVM_W_SQUARE_SLOTS | Ô vuông
TVM_W_JOYSTICK_STAYS | Cần điều khiển cố định
TVM_W_INVERTED | Đảo ngược
TVM_W_ITEMS | Vật phẩm
TVM_W_I_AM_READY. | Tôi sẵn sàng.
TVM_W_KEEP_UNIQUES_SELECTED | Giữ chọn unique
TVM_W_KEYS | Phím
TVM_W_LANGUAGE | Ngôn ngữ
TVM_W_LENS_RINGS | Lóa ống kính
TVM_W_LIGHTS | Ánh sáng
TVM_W_LONG_OPENING | Mở đầu dài
TVM_W_LOW | Thấp
TVM_W_LOWERS_THE_RESOLUTION_WHILE_A_FIGHT_NEEDS_IT. | Giảm độ phân giải khi giao chiến cần đến.
TVM_W_LV | Cấp
TVM_W_METAL | Kim loại
TVM_W_MIDDLE | Vừa
TVM_W_MONSTERS | Quái
TVM_W_MOVING_CLOTH | Vải chuyển động
TVM_W_MUSIC | Nhạc
TVM_W_MUSIC_OFF | Tắt nhạc
TVM_W_NAME | Tên
TVM_W_NAMES_OF_GUILDS | Tên bang hội
TVM_W_NAMES_OF_ITEMS | Tên vật phẩm
TVM_W_NAMES_OF_MONSTERS | Tên quái
TVM_W_NAMES_OF_NPCS | Tên NPC
TVM_W_NAMES_OF_PLAYERS | Tên người chơi
TVM_W_NEAR | Gần
TVM_W_NORMAL | Thường
TVM_W_NOTHING_HERE_YET | Chưa có gì ở đây
TVM_W_NO_EFFECTS_OF_SKILLS | Tắt hiệu ứng kỹ năng
TVM_W_NO_EFFECTS_ON_ITEMS | Tắt hiệu ứng vật phẩm
TVM_W_NO_FRIEND_REQUESTS | Không nhận lời kết bạn
TVM_W_NO_LIMIT | Không giới hạn
TVM_W_NO_NEWS_OF_MONSTERS | Tắt tin về quái
TVM_W_NO_SHORTCUT_KEYS | Tắt phím tắt
TVM_W_NO_WALKING_BY_TAPS | Không chạm để đi
TVM_W_ONLY_THE_STICK_AND_THE_KEYS_MOVE_YOU. | Chỉ cần điều khiển và phím di chuyển bạn.
TVM_W_ONLY_ONE_THING_CAN_BE_LINKED_IN_A_LINE. | Mỗi dòng chỉ gắn được một liên kết.
TVM_W_OPEN_THE_GUIDE_BY_ITSELF | Tự mở hướng dẫn
TVM_W_OPTIONS | Tùy chọn
TVM_W_OTHERS_MAY_ASK_YOU_TO_JOIN_THEM. | Người khác có thể mời bạn vào tổ đội.
TVM_W_OTHERS_SEE_THAT_YOU_ARE_NEW,_AND_MAY_HELP. | Người khác thấy bạn là người mới và có thể giúp.
TVM_W_OWN_PLACE | Vị trí của tôi
TVM_W_PARTY_INVITATIONS | Lời mời tổ đội
TVM_W_PEOPLE | Nhân vật
TVM_W_PICTURE_DETAIL | Chi tiết hình ảnh
TVM_W_PLAYERS_SHOWN | Số người hiển thị
TVM_W_PLAY_IN_THE_BACKGROUND | Chơi dưới nền
TVM_W_PRESS_A_KEY | Nhấn một phím
TVM_W_QUALITY | Chất lượng
TVM_W_QUICK_PARTY_BUFFS | Buff nhanh tổ đội
TVM_W_QUICK_SLOT | Ô nhanh
TVM_W_REQUESTS | Yêu cầu
TVM_W_RESOLUTION | Độ phân giải
TVM_W_RESTART | Chơi lại
TVM_W_ROUND | Tròn
TVM_W_SAVE | Lưu
TVM_W_SELECT_UNIQUES | Chọn unique
TVM_W_SETS_EVERYTHING_BELOW_TO_WHAT_SUITS_THIS_DEVICE. | Đặt mọi mục bên dưới hợp với thiết bị này.
TVM_W_SHADOWS | Bóng đổ
TVM_W_SHOWN | Hiển thị
TVM_W_SHOW_CRITICAL_HITS | Hiện đòn chí mạng
TVM_W_SHOW_FRAMES_AND_PING | Hiện FPS và ping
TVM_W_SIGHT_RANGE | Tầm nhìn
TVM_W_SIZE | Kích thước
TVM_W_SKILLS | Kỹ năng
TVM_W_SMALL_WINDOW | Cửa sổ nhỏ
TVM_W_SOUND | Âm thanh
TVM_W_SOUNDS | Âm thanh
TVM_W_SOUNDS_OFF | Tắt âm thanh
TVM_W_SPEAR | Thương
TVM_W_STAFF | Trượng
TVM_W_STEPS,_STRIKES,_SPELLS_AND_BUTTONS. | Bước chân, đòn đánh, phép và nút bấm.
TVM_W_STOP | Dừng
TVM_W_SURROUNDINGS | Môi trường
TVM_W_SURROUNDINGS_OFF | Tắt tiếng môi trường
TVM_W_SWORD | Kiếm
TVM_W_TAP_A_ROW,_THEN_PRESS_ITS_KEY._BACKSPACE_TAKES_IT_AWAY. | Chạm một dòng rồi nhấn phím cho nó. Backspace để xóa.
TVM_W_TAP_TWICE | Chạm hai lần vào nhân vật đã chọn để vào ngay.
TVM_W_THANK_YOU! | Cảm ơn!
TVM_W_THE_GAME_GOES_ON_IN_A_SMALL_PICTURE_OVER_OTHER_APPS. | Game tiếp tục trong khung nhỏ trên ứng dụng khác.
TVM_W_THE_NEAREST_ONES_STAY_IN_VIEW. | Những người gần nhất vẫn hiển thị.
TVM_W_THE_PARTY_HEARS_YOU_ONLY_WHILE_YOU_HOLD_THE_BUTTON. | Tổ đội chỉ nghe bạn khi bạn giữ nút.
TVM_W_TIPS | Mẹo
TVM_W_TWO-HANDED_SWORD | Kiếm hai tay
TVM_W_UNLIMITED_ZOOM | Thu phóng vô hạn
TVM_W_VERY_FAR | Rất xa
TVM_W_VERY_NEAR | Rất gần
TVM_W_VISIBILITY | Độ rõ
TVM_W_VOICES | Giọng nói
TVM_W_VOICE_SIGNS | Biểu tượng thoại
TVM_W_WAIT_A_MOMENT. | Chờ một chút.
TVM_W_WAND | Đũa phép
TVM_W_WAR | Chiến tranh
TVM_W_WARNING_SOUND | Âm cảnh báo
TVM_W_WARN_AT_LOW_HP | Báo khi HP thấp
TVM_W_WARN_AT_LOW_MP | Báo khi MP thấp
TVM_W_WATER_DETAIL | Chi tiết nước
TVM_W_WATER_REFLECTION | Phản chiếu nước
TVM_W_WELCOME | Chào mừng đến thung lũng
TVM_W_WHAT_OTHER_CHARACTERS_DO_IS_DRAWN_WITH_LESS_SHOW. | Hành động của nhân vật khác được vẽ đơn giản hơn.
TVM_W_WHAT_YOUR_PARTY_SAYS. | Những gì tổ đội nói.
TVM_W_WHISPERS | Thì thầm
TVM_W_WIND,_WATER_AND_BIRDS. | Gió, nước và tiếng chim.
TVM_W_YOUR_BARS | Thanh của bạn
TVM_W_YOUR_NAME | Tên của bạn
TVM_W_YOUR_OWN | Của bạn
)";

}  // namespace gamedata::words
