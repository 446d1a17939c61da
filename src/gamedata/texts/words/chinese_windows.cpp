/*
 * Supplies the Chinese labels and short replies for windows and chat, one row per key in a single
 * constant text. Its keys match the Arabic window table in name and order, so the two can be
 * compared line by line.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// Some rows differ by key alone: TVM_W_WEAR and TVM_W_WORN have the same Chinese text, yet one is
// an action and the other names what is worn, so they stay separate. TVM_W_HEARD_AGAIN is worded
// as the reverse of TVM_W_BLOCKED; change them together.
const std::string_view ChineseWindows = R"(
TVM_W_ACADEMY | 学院
TVM_W_ALL | 全部
TVM_W_AMOUNT | 数量
TVM_W_AUTO_SKILLS | 自动技能
TVM_W_AUTO_STATS | 自动加点
TVM_W_AVATAR | 时装
TVM_W_BLOCK | 格挡
TVM_W_BLOCKED | 已屏蔽
TVM_W_CAST | 施法
TVM_W_CHANNEL | 频道
TVM_W_CHARACTERS | 角色
TVM_W_CHOOSE_SOMEBODY_TO_WHISPER_TO. | 请选择私聊对象。
TVM_W_COOLDOWN | 冷却
TVM_W_CRITICAL | 暴击
TVM_W_DEGREE | 阶
TVM_W_DEPOSIT_GOLD | 存入金币
TVM_W_DROP | 丢弃
TVM_W_DROP_GOLD | 丢弃金币
TVM_W_DURABILITY | 耐久
TVM_W_EXP | 经验
TVM_W_FINE | 精良
TVM_W_FREE_POINTS | 可用点数
TVM_W_FROM_LEVEL | 需要等级
TVM_W_GAINS | 收获
TVM_W_GUILD | 公会
TVM_W_HEALS | 治疗
TVM_W_HEALTH | 生命
TVM_W_HEARD_AGAIN | 已解除屏蔽
TVM_W_HITS | 攻击次数
TVM_W_HOW_MANY | 多少
TVM_W_HUNTER | 猎人
TVM_W_JOB | 职业
TVM_W_JOIN_THIS_PARTY? | 加入这个队伍？
TVM_W_LASTS | 持续
TVM_W_LEARN | 学习
TVM_W_LEVEL | 等级
TVM_W_LINK_TO_CHAT | 发送到聊天
TVM_W_MANA | 魔法
TVM_W_MAX | 最大
TVM_W_NEXT_LEVEL | 下一级
TVM_W_NONE | 无
TVM_W_OTHERS | 其他
TVM_W_PARTY | 队伍
TVM_W_PHRASES | 短语
TVM_W_PRICE | 价格
TVM_W_RANGE | 射程
TVM_W_RARE | 稀有
TVM_W_RATIO | 比例
TVM_W_SEND | 发送
TVM_W_SHARE_LOCATION | 分享位置
TVM_W_SILK | 丝绸
TVM_W_SKILL_POINTS | 技能点
TVM_W_SPLIT | 拆分
TVM_W_STATES | 状态
TVM_W_STAY_IN_THE_GAME | 留在游戏
TVM_W_TAKE_GOLD | 取出金币
TVM_W_TAKE_OFF | 卸下
TVM_W_THERE_IS_NO_SUCH_COMMAND. | 没有这个命令。
TVM_W_THESE_WORDS_ARE_NOT_ALLOWED. | 这些词不允许使用。
TVM_W_THIEF | 盗贼
TVM_W_THIS_IS_NOT_POSSIBLE_NOW. | 现在无法这样做。
TVM_W_TRADER | 商人
TVM_W_UNION | 联盟
TVM_W_USE | 使用
TVM_W_VALUE | 价值
TVM_W_WEAR | 装备
TVM_W_WHISPER | 私聊
TVM_W_WORN | 装备
TVM_W_YOU_HAVE_NO_SUCH_CHANNEL. | 你没有这个频道。
)";

}  // namespace gamedata::words
