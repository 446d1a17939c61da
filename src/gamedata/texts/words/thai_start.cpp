/*
 * Supplies the Thai wording a player meets before and while entering the game: update check, PIN
 * lock, connection errors, region choice, file download, patching, repair and the login form.
 * There is no logic here; the data is one constant block of text with one entry per line, a key,
 * then a pipe between spaces, then the words to show. Code that wants a sentence has to find it by
 * its key, so keys must stay spelled exactly as they are, while the right-hand side can be
 * reworded. Keys and their order match TurkishStart line for line, which makes the two easy to
 * compare.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// The raw literal opens with a line break, so the view starts with an empty line before the first
// key and ends with a line break after the last entry. Placeholders are part of the contract with
// the caller: their number, type and order must survive rewording. TVM_PASSCODE_LENGTH takes the
// minimum and then the maximum, so 4 and 8 give "PIN ต้องมี 4 ถึง 8 ตัวอักษร". TVM_INST_SPACE
// takes the needed space first and the free space second, both as ready-made strings; swapping
// them would still format but tell the player the opposite.
const std::string_view ThaiStart = R"(
TVM_START_CHECKING | กำลังตรวจหาอัปเดต…
TVM_PASSCODE_MENU | เปลี่ยน PIN
TVM_PASSCODE_CHECKING | กำลังตรวจสอบ...
TVM_PASSCODE_NO_ANSWER | เซิร์ฟเวอร์ไม่ตอบสนอง โปรดลองอีกครั้ง
TVM_PASSCODE_TITLE | รหัสผ่านล็อก
TVM_PASSCODE_PIN | รหัส PIN
TVM_PASSCODE_CONFIRM | ยืนยันรหัส PIN
TVM_PASSCODE_CURRENT | รหัส PIN ปัจจุบัน
TVM_PASSCODE_NEW | รหัส PIN ใหม่
TVM_PASSCODE_HINT | ใส่รหัส PIN เพื่อเข้าเกม
TVM_PASSCODE_CREATE_HINT | สร้างรหัส PIN เพื่อปกป้องบัญชีของคุณ ระบบจะถามทุกครั้งที่เข้าสู่ระบบ
TVM_PASSCODE_CHANGE_OLD | ใส่รหัส PIN ปัจจุบันเพื่อเปลี่ยนรหัส
TVM_PASSCODE_CHANGE_NEW | ใส่รหัส PIN ใหม่สองครั้ง
TVM_PASSCODE_UNLOCK | ปลดล็อก
TVM_PASSCODE_CREATE | สร้าง
TVM_PASSCODE_MODIFY | เปลี่ยน
TVM_PASSCODE_REMEMBER | ไม่ต้องถามอีกในเครื่องนี้
TVM_PASSCODE_FORGET | ลืมอุปกรณ์ที่จำไว้ทั้งหมด
TVM_PASSCODE_LENGTH | PIN ต้องมี %d ถึง %d ตัวอักษร
TVM_PASSCODE_MISMATCH | รหัส PIN ทั้งสองไม่ตรงกัน
TVM_NET_NOT_ANSWERING | ขณะนี้เซิร์ฟเวอร์ไม่ตอบสนอง โปรดลองอีกครั้งในอีกไม่กี่นาที
TVM_NET_RECONNECT_FAILED | เชื่อมต่อเซิร์ฟเวอร์ใหม่ไม่สำเร็จ โปรดเข้าสู่ระบบอีกครั้ง
TVM_NET_RECONNECT_TRY | ครั้งที่ %d จาก %d
TVM_NET_RECONNECTING | การเชื่อมต่อกับเซิร์ฟเวอร์ขาดหาย กำลังเชื่อมต่อใหม่...
TVM_NET_NO_INTERNET | ไม่มีอินเทอร์เน็ต โปรดตรวจสอบการเชื่อมต่อแล้วลองอีกครั้ง
TVM_NET_SERVER_CLOSED | ขณะนี้เซิร์ฟเวอร์ปิดอยู่ โปรดลองอีกครั้งในอีกไม่กี่นาที
TVM_REGION | ภูมิภาค
TVM_REGION_CLOSED | ปิด
TVM_REGION_BUSY | หนาแน่น
TVM_APP_UPDATE_NEEDED | ต้องใช้เกมเวอร์ชันใหม่ โปรดอัปเดตแล้วเริ่มใหม่
TVM_APP_UPDATE_BUTTON | อัปเดต
TVM_INST_CHECKING | กำลังตรวจสอบไฟล์เกม…
TVM_INST_STEP_DOWNLOAD | กำลังดาวน์โหลด...
TVM_INST_STEP_INSTALL | กำลังติดตั้ง
TVM_INST_DOWNLOADING | กำลังดาวน์โหลดไฟล์เกม
TVM_INST_INSTALLING | กำลังติดตั้งไฟล์เกม
TVM_INST_RESUMES | หากการเชื่อมต่อขาดหาย จะทำต่อจากจุดที่หยุด
TVM_INST_NEED | ต้องดาวน์โหลดไฟล์เกม: %s
TVM_INST_SPACE | พื้นที่ที่ต้องใช้: %s (ว่างอยู่: %s)
TVM_INST_WIFI | แนะนำให้ใช้ Wi-Fi
TVM_INST_MOBILE_DATA | อาจใช้เน็ตมือถือหากไม่ได้เชื่อมต่อ Wi-Fi
TVM_INST_DOWNLOAD | ดาวน์โหลด
TVM_INST_LEFT | เหลือประมาณ %s
TVM_INST_NOT_FINISHED | ดาวน์โหลดยังไม่เสร็จ โปรดลองอีกครั้ง
TVM_INST_KEPT | ส่วนที่ดาวน์โหลดแล้วยังอยู่ และจะทำต่อจากตรงนั้น
TVM_INST_NO_HOST | ติดต่อเซิร์ฟเวอร์ดาวน์โหลดของเกมไม่ได้
TVM_INST_NO_INTERNET | ไม่มีการเชื่อมต่ออินเทอร์เน็ต
TVM_INST_NO_SPACE | ติดตั้งไม่สำเร็จเพราะพื้นที่ไม่พอ
TVM_INST_CHECK_NET | โปรดตรวจสอบอินเทอร์เน็ตแล้วลองอีกครั้ง
TVM_INST_AUTO | จะทำต่อเองเมื่อการเชื่อมต่อกลับมา
TVM_INST_AT_LEAST | ต้องมีพื้นที่ว่างอย่างน้อย %s
TVM_INST_DONE | ติดตั้งเสร็จแล้ว
TVM_PATCH_TRY_AGAIN | ลองอีกครั้ง
TVM_PATCH_NOT_FINISHED | แพตช์ยังไม่เสร็จ โปรดลองอีกครั้ง
TVM_PATCH_CANCELLED | อัปเดตยังไม่เสร็จ
TVM_REPAIR_CHECKED | ตรวจสอบแล้ว %d / %d ไฟล์
TVM_REPAIR_REPAIRING | กำลังซ่อมแซมไฟล์เกม
TVM_REPAIR_DONE | ซ่อมแซมเสร็จแล้ว
TVM_REPAIR_FINE | ไฟล์เกมทั้งหมดปกติดี
TVM_REPAIR_STARTING | กำลังเริ่มเกม…
TVM_REPAIR_NOT_FINISHED | ซ่อมแซมยังไม่เสร็จ โปรดลองอีกครั้ง
TVM_REPAIR_NOT_OURS | ไฟล์เหล่านี้ไม่ได้ดาวน์โหลดโดยเกม จึงซ่อมแซมไม่ได้
TVM_REPAIR_ASK | ตรวจสอบและซ่อมแซมไฟล์เกมหรือไม่?
TVM_REPAIR_EVERY | ระบบจะตรวจทุกไฟล์ และดาวน์โหลดไฟล์ที่หายหรือเสียหายใหม่
TVM_REPAIR_PATCH | หลังซ่อมแซมจะดาวน์โหลดอัปเดตล่าสุดอีกครั้ง
TVM_REPAIR_TIME | อาจใช้เวลาสองสามนาที
TVM_LOGIN_REPAIR | ซ่อมแซม
TVM_LOGIN_ID | ไอดี
TVM_LOGIN_PW | รหัสผ่าน
TVM_LOGIN_SERVER | เซิร์ฟเวอร์
TVM_LOGIN_CONNECT | เชื่อมต่อ
TVM_LOGIN_EXIT | ออก
TVM_LOGIN_TYPE | ประเภท
TVM_LOGIN_MACRO | มาโคร
TVM_LOGIN_VERSION | เวอร์ชัน %s
TVM_LOGIN_READY | ใส่ไอดีและรหัสผ่านของคุณ
)";

}  // namespace gamedata::words
