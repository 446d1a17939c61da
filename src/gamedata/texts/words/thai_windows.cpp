/*
 * Supplies the Thai labels for in-game windows, such as item and skill properties, party, guild,
 * chat and gold actions, plus a few short replies. It is constant text in the form of key, pipe,
 * wording, one entry per line, sorted by key. The keys are the same as in TurkishWindows and in
 * the same order, so a key added to one table has a clear place in the other.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// No entry here has a placeholder, so each text is complete as it stands. Punctuation belongs to
// the key: TVM_W_JOIN_THIS_PARTY? and TVM_W_THERE_IS_NO_SUCH_COMMAND. end in a question mark and a
// full stop, and a lookup without them is a different key. The Thai side need not repeat that
// mark, as the second one shows. The view's size counts bytes, not letters; in UTF-8 a Thai
// character takes three bytes, so cutting a text at an arbitrary byte can split a character.
const std::string_view ThaiWindows = R"(
TVM_W_ACADEMY | สถาบัน
TVM_W_ALL | ทั้งหมด
TVM_W_AMOUNT | จำนวน
TVM_W_AUTO_SKILLS | สกิลอัตโนมัติ
TVM_W_AUTO_STATS | ค่าพลังอัตโนมัติ
TVM_W_AVATAR | ชุดแฟชั่น
TVM_W_BLOCK | ป้องกัน
TVM_W_BLOCKED | บล็อกแล้ว
TVM_W_CAST | ร่าย
TVM_W_CHANNEL | ช่อง
TVM_W_CHARACTERS | ตัวละคร
TVM_W_CHOOSE_SOMEBODY_TO_WHISPER_TO. | เลือกคนที่จะกระซิบถึง
TVM_W_COOLDOWN | คูลดาวน์
TVM_W_CRITICAL | คริติคอล
TVM_W_DEGREE | ระดับ
TVM_W_DEPOSIT_GOLD | ฝากทอง
TVM_W_DROP | ทิ้ง
TVM_W_DROP_GOLD | ทิ้งทอง
TVM_W_DURABILITY | ความทนทาน
TVM_W_EXP | EXP
TVM_W_FINE | ดี
TVM_W_FREE_POINTS | แต้มคงเหลือ
TVM_W_FROM_LEVEL | ตั้งแต่เลเวล
TVM_W_GAINS | สิ่งที่ได้
TVM_W_GUILD | กิลด์
TVM_W_HEALS | ฟื้นฟู
TVM_W_HEALTH | พลังชีวิต
TVM_W_HEARD_AGAIN | เลิกบล็อกแล้ว
TVM_W_HITS | จำนวนครั้ง
TVM_W_HOW_MANY | เท่าไร
TVM_W_HUNTER | นักล่า
TVM_W_JOB | อาชีพ
TVM_W_JOIN_THIS_PARTY? | เข้าร่วมปาร์ตี้นี้ไหม?
TVM_W_LASTS | ระยะเวลา
TVM_W_LEARN | เรียนรู้
TVM_W_LEVEL | เลเวล
TVM_W_LINK_TO_CHAT | ส่งเข้าแชท
TVM_W_MANA | มานา
TVM_W_MAX | สูงสุด
TVM_W_NEXT_LEVEL | เลเวลถัดไป
TVM_W_NONE | ไม่มี
TVM_W_OTHERS | อื่นๆ
TVM_W_PARTY | ปาร์ตี้
TVM_W_PHRASES | วลี
TVM_W_PRICE | ราคา
TVM_W_RANGE | ระยะ
TVM_W_RARE | หายาก
TVM_W_RATIO | สัดส่วน
TVM_W_SEND | ส่ง
TVM_W_SHARE_LOCATION | แชร์ตำแหน่ง
TVM_W_SILK | ผ้าไหม
TVM_W_SKILL_POINTS | แต้มสกิล
TVM_W_SPLIT | แบ่ง
TVM_W_STATES | สถานะ
TVM_W_STAY_IN_THE_GAME | อยู่ในเกมต่อ
TVM_W_TAKE_GOLD | ถอนทอง
TVM_W_TAKE_OFF | ถอด
TVM_W_THERE_IS_NO_SUCH_COMMAND. | ไม่มีคำสั่งนี้
TVM_W_THESE_WORDS_ARE_NOT_ALLOWED. | ไม่อนุญาตให้ใช้คำเหล่านี้
TVM_W_THIEF | โจร
TVM_W_THIS_IS_NOT_POSSIBLE_NOW. | ตอนนี้ทำไม่ได้
TVM_W_TRADER | พ่อค้า
TVM_W_UNION | พันธมิตร
TVM_W_USE | ใช้
TVM_W_VALUE | มูลค่า
TVM_W_WEAR | สวมใส่
TVM_W_WHISPER | กระซิบ
TVM_W_WORN | อุปกรณ์
TVM_W_YOU_HAVE_NO_SUCH_CHANNEL. | คุณไม่มีช่องนี้
)";

}  // namespace gamedata::words
