/*
 * Supplies the Chinese wording for the steps around starting the game: update check, PIN,
 * connection, download, repair and login. It carries the same keys in the same order as the Arabic
 * table for these steps, which makes the two easy to compare row by row. A key added or renamed in
 * one needs the same change in the other to keep them matched.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// Placeholders must stay plain ASCII even beside full-width punctuation, as in TVM_INST_SPACE,
// where the needed size comes first and the free size second. Their order carries the meaning:
// TVM_PASSCODE_LENGTH takes the lower limit, then the upper, so 4 and 8 would read as 4 to 8
// characters. TVM_REPAIR_CHECKED takes files checked, then the total.
const std::string_view ChineseStart = R"(
TVM_START_CHECKING | 正在检查更新…
TVM_PASSCODE_MENU | 更改PIN码
TVM_PASSCODE_CHECKING | 正在检查...
TVM_PASSCODE_NO_ANSWER | 服务器没有响应，请重试。
TVM_PASSCODE_TITLE | 安全密码
TVM_PASSCODE_PIN | PIN码
TVM_PASSCODE_CONFIRM | 确认PIN码
TVM_PASSCODE_CURRENT | 当前PIN码
TVM_PASSCODE_NEW | 新PIN码
TVM_PASSCODE_HINT | 请输入PIN码进入游戏。
TVM_PASSCODE_CREATE_HINT | 请创建PIN码来保护您的账号，每次登录时都会询问。
TVM_PASSCODE_CHANGE_OLD | 请输入当前PIN码以便更改。
TVM_PASSCODE_CHANGE_NEW | 请输入两次新的PIN码。
TVM_PASSCODE_UNLOCK | 解锁
TVM_PASSCODE_CREATE | 创建
TVM_PASSCODE_MODIFY | 更改
TVM_PASSCODE_REMEMBER | 在此设备上不再询问。
TVM_PASSCODE_FORGET | 忘记所有已记住的设备。
TVM_PASSCODE_LENGTH | PIN码必须为%d到%d个字符。
TVM_PASSCODE_MISMATCH | 两次输入的PIN码不一致。
TVM_NET_NOT_ANSWERING | 服务器暂时没有响应，请几分钟后再试。
TVM_NET_RECONNECT_FAILED | 无法重新连接服务器，请重新登录。
TVM_NET_RECONNECT_TRY | 第%d次，共%d次
TVM_NET_RECONNECTING | 与服务器的连接已断开，正在重新连接...
TVM_NET_NO_INTERNET | 没有网络连接，请检查后重试。
TVM_NET_SERVER_CLOSED | 服务器目前关闭，请几分钟后再试。
TVM_REGION | 地区
TVM_REGION_CLOSED | 已关闭
TVM_REGION_BUSY | 繁忙
TVM_APP_UPDATE_NEEDED | 需要新版本的游戏，请更新后重新启动。
TVM_APP_UPDATE_BUTTON | 更新
TVM_INST_CHECKING | 正在检查游戏文件…
TVM_INST_STEP_DOWNLOAD | 正在下载...
TVM_INST_STEP_INSTALL | 正在安装
TVM_INST_DOWNLOADING | 正在下载游戏文件
TVM_INST_INSTALLING | 正在安装游戏文件
TVM_INST_RESUMES | 如果连接中断，将从中断处继续。
TVM_INST_NEED | 需要下载游戏文件：%s。
TVM_INST_SPACE | 所需空间：%s（剩余空间：%s）
TVM_INST_WIFI | 建议使用Wi-Fi
TVM_INST_MOBILE_DATA | 未连接Wi-Fi时可能会使用移动数据。
TVM_INST_DOWNLOAD | 下载
TVM_INST_LEFT | 约剩%s
TVM_INST_NOT_FINISHED | 下载尚未完成，请重试。
TVM_INST_KEPT | 已下载的内容会保留，并从那里继续。
TVM_INST_NO_HOST | 无法连接游戏的下载服务器。
TVM_INST_NO_INTERNET | 没有网络连接。
TVM_INST_NO_SPACE | 存储空间不足，安装失败。
TVM_INST_CHECK_NET | 请检查网络连接后重试。
TVM_INST_AUTO | 连接恢复后会自动继续。
TVM_INST_AT_LEAST | 至少需要%s的可用空间。
TVM_INST_DONE | 安装完成
TVM_PATCH_TRY_AGAIN | 重试
TVM_PATCH_NOT_FINISHED | 补丁尚未完成，请重试。
TVM_PATCH_CANCELLED | 更新尚未完成。
TVM_REPAIR_CHECKED | 已检查%d / %d个文件
TVM_REPAIR_REPAIRING | 正在修复游戏文件
TVM_REPAIR_DONE | 修复完成
TVM_REPAIR_FINE | 所有游戏文件均正常。
TVM_REPAIR_STARTING | 正在启动游戏…
TVM_REPAIR_NOT_FINISHED | 修复尚未完成，请重试。
TVM_REPAIR_NOT_OURS | 这些游戏文件不是由游戏下载的，因此无法修复。
TVM_REPAIR_ASK | 要检查并修复游戏文件吗？
TVM_REPAIR_EVERY | 将检查每个文件，缺失或损坏的文件会重新下载。
TVM_REPAIR_PATCH | 修复后将重新下载最新更新。
TVM_REPAIR_TIME | 这可能需要几分钟。
TVM_LOGIN_REPAIR | 修复
TVM_LOGIN_ID | 账号
TVM_LOGIN_PW | 密码
TVM_LOGIN_SERVER | 服务器
TVM_LOGIN_CONNECT | 连接
TVM_LOGIN_EXIT | 退出
TVM_LOGIN_TYPE | 类型
TVM_LOGIN_MACRO | 宏
TVM_LOGIN_VERSION | 版本%s
TVM_LOGIN_READY | 请输入账号和密码。
)";

}  // namespace gamedata::words
