#include "gamedata/texts/words/words.h"

namespace gamedata::words {

const std::string_view ThaiWindows = R"(
TVM_W_AMOUNT | จำนวน
TVM_W_AUTO_SKILLS | สกิลอัตโนมัติ
TVM_W_AUTO_STATS | ค่าพลังอัตโนมัติ
TVM_W_AVATAR | ชุดแฟชั่น
TVM_W_BLOCK | ป้องกัน
TVM_W_CAST | ร่าย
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
TVM_W_HEALS | ฟื้นฟู
TVM_W_HEALTH | พลังชีวิต
TVM_W_HITS | จำนวนครั้ง
TVM_W_HOW_MANY | เท่าไร
TVM_W_HUNTER | นักล่า
TVM_W_JOB | อาชีพ
TVM_W_LASTS | ระยะเวลา
TVM_W_LEARN | เรียนรู้
TVM_W_LEVEL | เลเวล
TVM_W_LINK_TO_CHAT | ส่งเข้าแชท
TVM_W_MANA | มานา
TVM_W_MAX | สูงสุด
TVM_W_NEXT_LEVEL | เลเวลถัดไป
TVM_W_NONE | ไม่มี
TVM_W_PRICE | ราคา
TVM_W_RANGE | ระยะ
TVM_W_RARE | หายาก
TVM_W_RATIO | สัดส่วน
TVM_W_SILK | ผ้าไหม
TVM_W_SKILL_POINTS | แต้มสกิล
TVM_W_SPLIT | แบ่ง
TVM_W_TAKE_GOLD | ถอนทอง
TVM_W_TAKE_OFF | ถอด
TVM_W_THIEF | โจร
TVM_W_TRADER | พ่อค้า
TVM_W_USE | ใช้
TVM_W_VALUE | มูลค่า
TVM_W_WEAR | สวมใส่
TVM_W_WORN | อุปกรณ์
)";

}  // namespace gamedata::words
