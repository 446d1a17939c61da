/*
 * Provides the Thai wording for play itself: item use, location sharing, party calls, wagers,
 * storage sorting, shops and stalls, weapon swaps, renaming, map pings, and the menus and options.
 * It is a single text constant of key and message rows, with nothing executed per row. Many
 * features own a family of keys, where one row asks or confirms, another reports success, and a
 * set of NO rows gives one refusal reason each. Code that picks a refusal thus needs a row for its
 * reason, and a new reason needs a new row. Later rows are mostly plain labels and option hints.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// Two placeholder styles live here. The SHARELOC rows use numbered slots, so in TVM_SHARELOC_ASK
// {0} is the player and {1} the place, and a translation may swap them. Other rows with values use
// %s and %d, which go by position: TVM_MSWAP_DONE needs the weapon name, then the plus as a
// number, so 7 shows as (+7). Some limits are plain words: the 2 to 12 name length stands in both
// TVM_RENAME_ASK and TVM_RENAME_NO_RULES, so change them together. TVM_REFUSED has two rows with
// equal text; edit both alike. Thai letters take three bytes each in UTF-8, so never cut text by
// byte count.
const std::string_view ThaiPlay = R"(
TVM_USED_DRAUGHT | คุณดื่ม %s
TVM_USED_ITEM | คุณใช้ %s
TVM_ITEMERR_GONE | มันไม่อยู่ที่นั่นแล้ว
TVM_ITEMERR_NOT_NOW | ตอนนี้ทำแบบนี้กับไอเทมนั้นไม่ได้
TVM_ITEMERR_WRONG_ITEM | ไอเทมนี้ใช้ไม่ได้
TVM_ITEMERR_TOO_FAR | อยู่ไกลเกินไป
TVM_REFUSED | ทำไม่ได้
TVM_SHARELOC_NO_FORTRESS | แชร์ตำแหน่งในป้อมปราการไม่ได้
TVM_SHARELOC_NO_MURDER | ทำไม่ได้ขณะเป็นฆาตกร
TVM_SHARELOC_NO_OFF | ขณะนี้ปิดการแชร์ตำแหน่งอยู่
TVM_SHARELOC_NO_OLD_GAME | อัปเดตเกมเพื่อแชร์ตำแหน่ง
TVM_SHARELOC_NO_DUNGEON | แชร์ตำแหน่งในดันเจี้ยนไม่ได้
TVM_SHARELOC_NO_TOO_FAST | โปรดรอสักครู่ก่อนแชร์ตำแหน่งอีกครั้ง
TVM_SHARELOC_NO_TOO_MANY | คุณแชร์ตำแหน่งบ่อยเกินไป โปรดลองใหม่ภายหลัง
TVM_SHARELOC_NO_CLOSED | พื้นที่นี้ปิดอยู่
TVM_SHARELOC_NO_SELF | แชร์ตำแหน่งกับตัวเองไม่ได้
TVM_SHARELOC_NO_PLACE | แชร์ตำแหน่งที่นี่ไม่ได้
TVM_SHARELOC_NO_OFFLINE | ผู้เล่นนี้ไม่ได้ออนไลน์
TVM_SHARELOC_NO_COMBAT | ทำไม่ได้ระหว่างต่อสู้
TVM_SHARELOC_NO_TARGET_GAME | เกมของผู้เล่นนี้เก่าเกินไปสำหรับการแชร์ตำแหน่ง
TVM_SHARELOC_NO_DEAD | ทำไม่ได้ขณะที่ตายอยู่
TVM_SHARELOC_NO_FRIEND | แชร์ตำแหน่งได้เฉพาะกับปาร์ตี้และเพื่อนเท่านั้น
TVM_SHARELOC_NO_BUSY | คุณกำลังทำอย่างอื่นอยู่
TVM_SHARELOC_NO_LOADING | โปรดรอให้โหลดพื้นที่เสร็จ
TVM_SHARELOC_NO_UNAVAILABLE | ตอนนี้แชร์ตำแหน่งไม่ได้
TVM_SHARELOC_NO_HIDDEN | แชร์ตำแหน่งขณะล่องหนไม่ได้
TVM_SHARELOC_NO_JOB | แชร์ตำแหน่งในโหมดอาชีพไม่ได้
TVM_SHARELOC_NO_UNIQUE | ทำไม่ได้เมื่ออยู่ใกล้มอนสเตอร์ยูนีค
TVM_SHARELOC_NO_PVP | ทำไม่ได้ขณะสวมผ้าคลุม PvP
TVM_SHARELOC_NO_JOB_NEAR | มีผู้เล่นในโหมดอาชีพอยู่ใกล้ที่นั่นเกินไป
TVM_SHARELOC_NO_GONE | ผู้เล่นนี้ออกจากที่นั่นแล้ว
TVM_SHARELOC_NO_EVENT | ทำไม่ได้ระหว่างกิจกรรม
TVM_SHARELOC_NO_SCROLL | ต้องมีคัมภีร์ย้อนกลับ
TVM_SHARELOC_NO_OTHER | แชร์ตำแหน่งไม่สำเร็จ โปรดลองใหม่ภายหลัง
TVM_SHARELOC_NOBODY | ไม่มีใครในปาร์ตี้หรือเพื่อนออนไลน์อยู่
TVM_SHARELOC_PARTY | ปาร์ตี้
TVM_SHARELOC_FRIEND | เพื่อน
TVM_SHARELOC_PICK | แชร์ตำแหน่งกับ
TVM_SHARELOC_SENT | แชร์ตำแหน่งกับ {0} แล้ว
TVM_SHARELOC_SOMEWHERE | ที่ใดที่หนึ่ง
TVM_SHARELOC_LINE | {0} อยู่ที่ {1}
TVM_SHARELOC_USED | คุณใช้ตำแหน่งนี้ไปแล้ว
TVM_SHARELOC_EXPIRED | ตำแหน่งนี้เก่าเกินไป
TVM_SHARELOC_ASK | ไปหา {0} ที่ {1} ไหม?
TVM_SHARELOC_REVERSE | ใช้คัมภีร์
TVM_SHARELOC_WALK | เดินไป
TVM_SHARELOC_WALK_LABEL | ไปที่ {0}
TVM_WINTER_EXCHANGE | แลก W, I, N, T, E, R เป็นของขวัญ
TVM_VOICE_CALL | โทรด้วยเสียง
TVM_VOICE_LEAVE | ออกจากสาย
TVM_VOICE_PARTY_CALL | โทรในปาร์ตี้
TVM_VOICE_LEFT | คุณออกจากสายของปาร์ตี้แล้ว
TVM_VOICE_PREMIUM | การโทรในปาร์ตี้สำหรับผู้เล่นพรีเมียมเท่านั้น
TVM_VOICE_FULL | ขณะนี้สายเต็ม โปรดลองใหม่ในอีกสักครู่
TVM_VOICE_OFF | ขณะนี้ปิดการโทรในปาร์ตี้อยู่
TVM_VOICE_NOT_READY | โปรดลองใหม่ในอีกสักครู่
TVM_VOICE_NOT_SET_UP | เซิร์ฟเวอร์นี้ยังไม่มีการโทรในปาร์ตี้
TVM_VOICE_NO_PARTY | เข้าร่วมปาร์ตี้เพื่อเริ่มโทร
TVM_VOICE_LEVEL | การโทรในปาร์ตี้เปิดที่เลเวล %d
TVM_VOICE_ENDED | สายสิ้นสุด: คุณไม่ได้อยู่ในปาร์ตี้แล้ว
TVM_VOICE_CLOSED | สายของปาร์ตี้ถูกปิดแล้ว
TVM_VOICE_ROOM_FULL | สายของปาร์ตี้นี้เต็มแล้ว
TVM_VOICE_KICKED | คุณถูกนำออกจากสายของปาร์ตี้ เข้าร่วมใหม่ได้ในอีกสักครู่
TVM_VOICE_FAILED | เชื่อมต่อสายไม่สำเร็จ โปรดลองอีกครั้ง
TVM_VOICE_MIC_DENIED | หากต้องการพูด ให้อนุญาตไมโครโฟนแก่เกมในการตั้งค่าโทรศัพท์ คุณยังฟังได้
TVM_VOICE_SPEAKER | เสียงสาย: ลำโพง
TVM_VOICE_EARPIECE | เสียงสาย: หูฟังโทรศัพท์ (ถือโทรศัพท์แนบหู)
TVM_VOICE_MUTED | ปิดเสียง %s สำหรับคุณแล้ว
TVM_VOICE_UNMUTED | คุณได้ยิน %s อีกครั้งแล้ว
TVM_VOICE_JOINED | คุณเข้าร่วมสายของปาร์ตี้แล้ว
TVM_BOUNTY_CHALLENGE | ท้าดวล
TVM_BOUNTY_PREMIUM | ผ้าไหม
TVM_BOUNTY_GIFT | ผ้าไหมของขวัญ
TVM_BOUNTY_BET | เดิมพันกับ [%s]: %s เท่าไร?
TVM_BOUNTY_BAD_AMOUNT | ใส่จำนวนผ้าไหมเป็นตัวเลข
TVM_BOUNTY_ASKED | [%s] ท้าคุณ PvP เดิมพัน %s %s รับไหม?
TVM_SPD_TITLE | เควส SP รายวัน
TVM_SPD_CLAIM | รับ
TVM_SPD_TOAST_READY | เควส SP รายวันสำเร็จ! รับ SP ได้ที่ NPC เควส SP รายวัน
TVM_SPD_TOAST_PROGRESS | เควส SP รายวัน: %s/%s
TVM_MENU_AUTO_POTION | ยาอัตโนมัติ
TVM_MENU_CUSTOM_TITLE | ฉายากำหนดเอง
TVM_MENU_BATTLE_ZONE | โซนต่อสู้
TVM_MENU_JACKPOT | แจ็กพอต
TVM_MENU_JOIN_US | ร่วมกับเรา
TVM_MENU_JOIN_US_SUB | ข่าว กิจกรรม ช่วยเหลือ
TVM_GS_TAB_SETTINGS | ตั้งค่า
TVM_GS_ORDER_STARTED | กำลังจัดระเบียบคลังกิลด์...
TVM_GS_ORDER_ENDED | จัดระเบียบคลังกิลด์แล้ว (ย้าย %d ครั้ง)
TVM_GS_SORT_STARTED | กำลังเรียงคลังกิลด์...
TVM_GS_SORT_ENDED | เรียงคลังกิลด์แล้ว (ย้าย %d ครั้ง)
TVM_GS_UNIQUE_RANGE | มีมอนสเตอร์ยูนีคอยู่ใกล้ๆ
TVM_GS_UNIQUE_SPAWN | มอนสเตอร์ยูนีคปรากฏตัวแล้ว
TVM_GS_ATTACKED | มีผู้เล่นโจมตีคุณ
TVM_GS_ATTACKED_JOB | ผู้เล่นในโหมดอาชีพโจมตีคุณ
TVM_GS_ALCHEMY_DONE | เล่นแร่แปรธาตุเสร็จแล้ว
TVM_CL_CAPTION | บันทึกการอัปเดต
TVM_WEAPONSET_TITLE | ชุดอาวุธ
TVM_WEAPONSET_IN_HAND | ในมือ
TVM_WEAPONSET_EMPTY_HANDS | คุณไม่ได้ถืออาวุธ
TVM_WEAPONSET_SAVE | บันทึก
TVM_WEAPONSET_CLEAR | ล้าง
TVM_PB_MOVE_STARTED | กำลังย้ายของจากสัตว์เลี้ยงไปช่องเก็บของ...
TVM_PB_MOVE_FULL | ช่องเก็บของเต็ม (ย้าย %d ครั้ง)
TVM_PB_MOVE_ENDED | ย้ายของจากสัตว์เลี้ยงแล้ว (ย้าย %d ครั้ง)
TVM_PB_ORDER_STARTED | กำลังจัดระเบียบช่องเก็บของสัตว์เลี้ยง...
TVM_PB_ORDER_ENDED | จัดระเบียบช่องเก็บของสัตว์เลี้ยงแล้ว (ย้าย %d ครั้ง)
TVM_PB_SORT_STARTED | กำลังเรียงช่องเก็บของสัตว์เลี้ยง...
TVM_PB_SORT_ENDED | เรียงช่องเก็บของสัตว์เลี้ยงแล้ว (ย้าย %d ครั้ง)
TVM_BOOST_NO_OFF | ขณะนี้ปิดคัมภีร์เสริมพลังอยู่
TVM_BOOST_NO_READY | ตอนนี้ใช้คัมภีร์ไม่ได้ โปรดลองใหม่ในอีกหนึ่งนาที
TVM_BOOST_NO_KIND | คัมภีร์นี้ใช้กับไอเทมนี้ไม่ได้
TVM_BOOST_NO_ALREADY | ไอเทมนี้เสริมพลังแล้ว
TVM_BOOST_NO_EMPTY | ไม่มีไอเทมให้เสริมพลัง
TVM_BOOST_NO_BUSY | โปรดรอสักครู่แล้วลองอีกครั้ง
TVM_RSHOP_END_TIME | ร้านปิดแล้ว: หมดเวลา
TVM_RSHOP_END_MOVED | ร้านปิดแล้ว: คุณเดินออกไป
TVM_RSHOP_END_DIED | ร้านปิดแล้ว: คุณตาย
TVM_RSHOP_END_STATE | ร้านปิดแล้ว: สถานะของคุณเปิดร้านไม่ได้
TVM_RSHOP_END_PLACE | ร้านปิดแล้ว: เปิดที่นี่ไม่ได้
TVM_RSHOP_END_COMBAT | ร้านปิดแล้ว: คุณกำลังต่อสู้
TVM_RSHOP_END_SERVER | เซิร์ฟเวอร์ปิดร้านแล้ว
TVM_RSHOP_NO_JOB | เปิดร้านในโหมดอาชีพไม่ได้
TVM_RSHOP_NO_DEAD | เปิดร้านขณะที่ตายอยู่ไม่ได้
TVM_RSHOP_NO_RIDE | ลงจากสัตว์ขี่ก่อน
TVM_RSHOP_NO_BUSY | จบการแลกเปลี่ยน แผงขาย หรือการสนทนาก่อน
TVM_RSHOP_NO_CAST | เปิดร้านขณะร่ายสกิลไม่ได้
TVM_RSHOP_NO_PVP | เปิดร้านขณะสวมผ้าคลุม PvP ไม่ได้
TVM_RSHOP_NO_COMBAT | เปิดร้านระหว่างต่อสู้ไม่ได้
TVM_RSHOP_NO_MURDER | เปิดร้านขณะเป็นฆาตกรไม่ได้
TVM_RSHOP_NO_HIDDEN | เปิดร้านขณะล่องหนไม่ได้
TVM_RSHOP_NO_PLACE | เปิดร้านที่นี่ไม่ได้
TVM_RSHOP_NO_LOGOUT | คุณกำลังออกจากระบบ
TVM_RSHOP_NO_MOVING | ยืนนิ่งๆ เพื่อเปิดร้าน
TVM_RSHOP_NO_OFF | ขณะนี้ปิดระบบร้านอยู่
TVM_RSHOP_NO_OPEN | มีร้านเปิดอยู่แล้ว
TVM_RSHOP_REFUSED | ตอนนี้เปิดร้านไม่ได้
TVM_RSHOP_EMPTY | ร้านนี้ไม่มีของขาย
TVM_MSWAP_CONFIRM | เปลี่ยน %s เป็น %s ไหม? จะเหลือแค่ค่าบวก ออปชันสีฟ้าและค่าพลังจะหายไป
TVM_MSWAP_NO_AGAIN | โปรดใช้คัมภีร์อีกครั้ง ไม่มีอะไรเปลี่ยนแปลง
TVM_MSWAP_NO_READY | ตอนนี้เปลี่ยนไม่ได้ โปรดลองใหม่ในอีกหนึ่งนาที ไม่มีอะไรเปลี่ยนแปลง
TVM_MSWAP_NO_STATE | ตอนนี้เปลี่ยนอาวุธไม่ได้: ต้องไม่อยู่ในโหมดอาชีพ ขี่สัตว์ สวมผ้าคลุม PvP ชื่อม่วงหรือแดง ต่อสู้ แลกเปลี่ยน ตั้งแผง เปิดหน้าต่าง NPC หรือร่ายสกิล และต้องมีชีวิตอยู่
TVM_MSWAP_NO_PLACE | ใช้ไม่ได้ในกิจกรรม สนามประลอง ป้อมปราการ หรือดันเจี้ยน: ใช้ได้ในเมืองเท่านั้น
TVM_MSWAP_NO_LOADING | โปรดรอให้โหลดพื้นที่เสร็จแล้วลองอีกครั้ง
TVM_MSWAP_NO_OFF | ขณะนี้ปิดการเปลี่ยนอาวุธอยู่ ไม่มีอะไรเปลี่ยนแปลง
TVM_MSWAP_NO_PENDING | โปรดรอ: การเปลี่ยนครั้งก่อนยังไม่เสร็จ
TVM_MSWAP_NO_TOWN | เปลี่ยนอาวุธได้เฉพาะในเมือง
TVM_MSWAP_NO_WEAPON | เปลี่ยนได้เฉพาะอาวุธ Seal of Moon D9 ที่ผูกแล้ว (แลกเปลี่ยนไม่ได้) อาวุธอื่น โล่ และเครื่องประดับเปลี่ยนไม่ได้
TVM_MSWAP_NO_SAME | เลือกอาวุธประเภทอื่น
TVM_MSWAP_NO_TARGET | อาวุธนี้เปลี่ยนเป็นประเภทนั้นไม่ได้
TVM_MSWAP_NO_WORN | ถอดอาวุธก่อน: ต้องอยู่ในกระเป๋า
TVM_MSWAP_NO_SLOT | ย้ายอาวุธไปหน้ากระเป๋าก่อนหน้าก่อน
TVM_MSWAP_NO_BOOST | รอให้คัมภีร์เสริมพลังบนอาวุธนี้หมดเวลา
TVM_MSWAP_NO_REFUSED | การเปลี่ยนถูกปฏิเสธ อาวุธและคัมภีร์ของคุณไม่เปลี่ยนแปลง
TVM_MSWAP_NO_EUROPE | อาวุธยุโรปยังเปลี่ยนไม่ได้
TVM_MSWAP_DONE | อาวุธของคุณตอนนี้คือ %s (+%d) ออปชันสีฟ้าและค่าพลังว่างเปล่า
TVM_MSWAP_TITLE | เปลี่ยนอาวุธ Moon
TVM_MSWAP_PICK | 1. เลือกอาวุธ Seal of Moon D9 ของคุณ
TVM_MSWAP_TARGET | 2. เลือกประเภทอาวุธใหม่
TVM_MSWAP_NONE | ไม่มีอาวุธ Seal of Moon D9 ที่ผูกแล้วในกระเป๋า หากสวมอยู่ให้ถอดก่อน
TVM_MSWAP_RULE | จะเหลือแค่ค่าบวก (+5 ยังเป็น +5, +7 ยังเป็น +7) ออปชันสีฟ้าและค่าพลังทั้งหมดจะถูกลบ เฉพาะอาวุธที่แลกเปลี่ยนไม่ได้ และในเมืองเท่านั้น
TVM_MSWAP_BUTTON | เปลี่ยน
TVM_RENAME_ASK | ชื่อตัวละครใหม่ (2 ถึง 12 ตัว: A-Z, 0-9, _)
TVM_RENAME_DONE | ชื่อใหม่ของคุณคือ %s คุณจะออกจากระบบตอนนี้ โปรดเข้าสู่ระบบใหม่
TVM_RENAME_NO_BUSY | โปรดรอสักครู่แล้วลองอีกครั้ง คัมภีร์ของคุณยังไม่ถูกใช้
TVM_RENAME_NO_OFF | ขณะนี้ปิดคัมภีร์เปลี่ยนชื่ออยู่ คัมภีร์ของคุณยังไม่ถูกใช้
TVM_RENAME_NO_READY | ตอนนี้เปลี่ยนชื่อไม่ได้ โปรดลองใหม่ในอีกหนึ่งนาที คัมภีร์ของคุณยังไม่ถูกใช้
TVM_RENAME_NO_RULES | ชื่อต้องมี 2 ถึง 12 ตัว: A-Z, a-z, 0-9 และ _ เท่านั้น
TVM_RENAME_NO_TAKEN | ชื่อนี้ถูกใช้แล้ว
TVM_RENAME_NO_WORD | ไม่อนุญาตให้ใช้ชื่อนี้
TVM_RENAME_NO_STATE | ออกจากปาร์ตี้ การแลกเปลี่ยน แผงขาย โหมดอาชีพ กิจกรรม หรือสงครามกิลด์ก่อน (และต้องมีชีวิตอยู่)
TVM_RENAME_NO_SAME | นั่นคือชื่อของคุณอยู่แล้ว
TVM_SILK_PRICE_BUSY | กำลังตั้งราคาผ้าไหมของไอเทมนี้ โปรดลองใหม่ในอีกสักครู่
TVM_SILK_STALL_CONFIRM | คุณกำลังดูแผงที่ขายด้วยผ้าไหม การซื้อทั้งหมดจะจ่ายด้วยผ้าไหม!
TVM_W_LIST | รายการ
TVM_W_NEW_LETTER | จดหมายใหม่
TVM_GUILD_PING_BUTTON | ปักหมุดกิลด์
TVM_GUILD_PING_LINE | %s ปักหมุดบนแผนที่
TVM_PARTY_PING_BUTTON | ปักหมุดปาร์ตี้
TVM_PARTY_PING_LINE | [ปาร์ตี้] %s ปักหมุดบนแผนที่
TVM_EXCHANGE_WAIT | รอ %d วินาทีก่อนขออีกครั้ง
TVM_STALL_OFF_CONFIRM | เปิดแผงต่อขณะออฟไลน์ไหม? คุณจะออกจากระบบ
TVM_STALL_OFF_NO_ITEMS | แผงของคุณไม่มีของขาย
TVM_STALL_OFF_NOT_OPEN | เปิดแผงของคุณก่อน
TVM_STALL_OFF_SUCCESS | แผงของคุณยังเปิดอยู่ คุณจะออกจากระบบตอนนี้
TVM_STALL_OFF_LOCKED | ขณะนี้ตัวละครของคุณถูกล็อก
TVM_STALL_OFF_IP_LIMIT | มีแผงออฟไลน์จากการเชื่อมต่อของคุณมากเกินไป
TVM_STALL_OFF_LEVEL | เลเวลของคุณต่ำเกินไปสำหรับแผงออฟไลน์
TVM_STALL_OFF_TOWN | ตั้งแผงออฟไลน์ได้เฉพาะในเมือง
TVM_STALL_OFF_PREMIUM | แผงออฟไลน์สำหรับผู้เล่นพรีเมียมเท่านั้น
TVM_STALL_OFF_SERVER_FULL | ขณะนี้มีแผงออฟไลน์มากเกินไป
TVM_STALL_OFF_DEVICE | อุปกรณ์นี้มีแผงออฟไลน์อยู่แล้ว
TVM_STALL_OFF_FAILED | เริ่มแผงออฟไลน์ไม่สำเร็จ โปรดลองใหม่ภายหลัง
TVM_STALL_OFF_LOGIN_ASK | ตัวละครนี้มีแผงออฟไลน์อยู่ ปิดแล้วเข้าสู่ระบบไหม?
TVM_STALL_OFF_LOGIN_WAIT | กำลังปิดแผงออฟไลน์...
TVM_CHAT_GLOBAL | ทั่วโลก
TVM_CHAT_SEND | ส่ง
TVM_PF_NO_PET | ยังไม่ได้เรียกสัตว์เลี้ยงเก็บของ
TVM_REFUSED | ทำไม่ได้
TVM_EXCHANGE_REFUSED | การแลกเปลี่ยนถูกปฏิเสธ
TVM_FRIEND_ASKED | คุณส่งคำขอเป็นเพื่อนถึง %s
TVM_FOLLOWING | คุณกำลังตาม %s
TVM_W_GLOBAL | ทั่วโลก
TVM_W_MENU | เมนู
TVM_W_EXTRAS | เพิ่มเติม
TVM_W_YOU_HEAR_WHISPERS. | คุณรับข้อความกระซิบ
TVM_W_YOU_HEAR_NO_WHISPERS. | คุณไม่รับข้อความกระซิบ
TVM_W_YOU_HAVE_NO_SUCH_SCROLL. | คุณไม่มีม้วนคัมภีร์นี้
TVM_W_YOU_HAVE_NO_SUCH_PET_HERE. | คุณไม่มีสัตว์เลี้ยงนี้อยู่ที่นี่
OMBRELIS_UI_MENU_BUTTON_CHEST_TEXT | หีบไอเทม
OMBRELIS_UI_MENU_BUTTON_TITLE_MANAGER_TEXT | จัดการฉายา
OMBRELIS_UI_MENU_BUTTON_ACHIEVEMENTS_TEXT | ความสำเร็จ
OMBRELIS_UI_MENU_BUTTON_RANKING_TEXT | อันดับ TOP
OMBRELIS_UI_MENU_BUTTON_UNIQUE_HISTORY_TEXT | ประวัติยูนีค
OMBRELIS_UI_MENU_BUTTON_SCHEDULES_TEXT | ตารางกิจกรรม
OMBRELIS_UI_MENU_BUTTON_POINTS_TEXT | แต้ม
TVM_W_ACTIONS | แอ็กชัน
TVM_W_ACTION_SHORTCUTS | ปุ่มลัดแอ็กชัน
TVM_W_ADAPT_RESOLUTION | ปรับความละเอียดเอง
TVM_W_ALERT:_ALCHEMY_DONE | แจ้งเตือน: เล่นแร่เสร็จ
TVM_W_ALERT:_ATTACKED_ON_A_JOB | แจ้งเตือน: ถูกโจมตีขณะทำอาชีพ
TVM_W_ALERT:_UNDER_ATTACK | แจ้งเตือน: ถูกโจมตี
TVM_W_ALERT:_UNIQUE_APPEARED | แจ้งเตือน: ยูนีคปรากฏ
TVM_W_ALERT:_UNIQUE_NEAR | แจ้งเตือน: ยูนีคอยู่ใกล้
TVM_W_ALL_PLAYERS | ผู้เล่นทั้งหมด
TVM_W_APPLY | ใช้
TVM_W_AREAS | พื้นที่
TVM_W_AUTOMATIC | อัตโนมัติ
TVM_W_AXES | ขวานคู่
TVM_W_A_TAP_ON_A_MEMBER'S_BAR_BUFFS_THAT_ONE. | แตะแถบของสมาชิกเพื่อบัฟคนนั้น
TVM_W_BARS_OF_MONSTERS | แถบมอนสเตอร์
TVM_W_BARS_OF_PETS | แถบสัตว์เลี้ยง
TVM_W_BARS_OF_THE_PARTY | แถบปาร์ตี้
TVM_W_BATTERY_SAVER | ประหยัดแบตเตอรี่
TVM_W_BEGINNER'S_MARK | เครื่องหมายมือใหม่
TVM_W_BEHIND_YOU | ด้านหลัง
TVM_W_BLADE | ดาบโค้ง
TVM_W_BOW | ธนู
TVM_W_BRIGHTNESS | ความสว่าง
TVM_W_CAMERA | กล้อง
TVM_W_CAMERA_SPEED | ความเร็วกล้อง
TVM_W_CAMERA_TURNS | การหมุนกล้อง
TVM_W_CAN'T_BE_TRADED | แลกเปลี่ยนไม่ได้
TVM_W_CANCEL | ยกเลิก
TVM_W_CHOOSE_A_PLACE. | เลือกสถานที่
TVM_W_COUNTS_FROM_THE_NEXT_START_ON. | มีผลเมื่อเริ่มเกมครั้งถัดไป
TVM_W_CROSSBOW | หน้าไม้
TVM_W_CUSTOM | กำหนดเอง
TVM_W_DAGGER | มีดสั้น
TVM_W_DAMAGE_ONLY | เฉพาะความเสียหาย
TVM_W_DEFAULT | ค่าเริ่มต้น
TVM_W_DISPLAY | การแสดงผล
TVM_W_EFFECTS | เอฟเฟกต์
TVM_W_EFFECTS_OF_OTHERS | เอฟเฟกต์ของผู้อื่น
TVM_W_EMPTY | ล้างช่อง
TVM_W_EXCHANGE_REQUESTS | คำขอแลกเปลี่ยน
TVM_W_EXIT | ออก
TVM_W_FAR | ไกล
TVM_W_FEWER | น้อยลง
TVM_W_FEWER_EFFECTS_IN_CROWDS | ลดเอฟเฟกต์เมื่อคนเยอะ
TVM_W_FEWER_FRAMES_SAVE_THE_BATTERY. | เฟรมน้อยลงช่วยประหยัดแบตเตอรี่
TVM_W_FEWER_POINTS_MAKE_THE_GAME_FASTER_AND_SOFTER. | พิกเซลน้อยลงทำให้เกมเร็วและภาพนุ่มขึ้น
TVM_W_FILTERING | การกรองภาพ
TVM_W_FLAGS_OF_PLAYERS | ธงผู้เล่น
TVM_W_FOLLOW_ME. | ตามฉันมา
TVM_W_FORTRESS_MARKS | เครื่องหมายป้อมปราการ
TVM_W_FRAMES_A_SECOND | เฟรมต่อวินาที
TVM_W_FREE | อิสระ
TVM_W_FROM_ABOVE | จากด้านบน
TVM_W_FULL | เต็ม
TVM_W_GAME | เกม
TVM_W_GAME_GUIDE | คู่มือเกม
TVM_W_GLAIVE | ง้าว
TVM_W_GLOW | แสงเรือง
TVM_W_GO | ไป
TVM_W_GOODBYE! | ลาก่อน!
TVM_W_GRAPHICS | กราฟิก
TVM_W_HARP | พิณ
TVM_W_HEAL,_PLEASE! | ช่วยฮีลหน่อย!
TVM_W_HELLO! | สวัสดี!
TVM_W_HELP,_PLEASE! | ช่วยด้วย!
TVM_W_HIDE_FIGHTING_PETS | ซ่อนสัตว์เลี้ยงต่อสู้
TVM_W_HIDE_GATHERING_PETS | ซ่อนสัตว์เลี้ยงเก็บของ
TVM_W_HIDE_THE_PHONE'S_BARS | ซ่อนแถบของโทรศัพท์
TVM_W_HIDE_TRADE_PETS | ซ่อนสัตว์ขนสินค้า
TVM_W_HIGH | สูง
TVM_W_HIGHEST | สูงสุด
TVM_W_HOLD_TO_TALK | กดค้างเพื่อพูด
TVM_W_HP_OVER_YOUR_HEAD. | HP เหนือหัวคุณ
TVM_W_HUD_LAYOUT | เลย์เอาต์ HUD
TVM_W_SKILLS_IN_ROWS | เรียงสกิลเป็นแถว
TVM_W_SQUARE_SLOTS | ช่องสี่เหลี่ยม
TVM_W_JOYSTICK_STAYS | จอยสติ๊กอยู่กับที่
TVM_W_INVERTED | กลับด้าน
TVM_W_ITEMS | ไอเทม
TVM_W_I_AM_READY. | พร้อมแล้ว
TVM_W_KEEP_UNIQUES_SELECTED | คงการเลือกยูนีค
TVM_W_KEYS | ปุ่ม
TVM_W_LANGUAGE | ภาษา
TVM_W_LENS_RINGS | แสงแฟลร์
TVM_W_LIGHTS | แสงไฟ
TVM_W_LONG_OPENING | ฉากเปิดแบบยาว
TVM_W_LOW | ต่ำ
TVM_W_LOWERS_THE_RESOLUTION_WHILE_A_FIGHT_NEEDS_IT. | ลดความละเอียดเมื่อการต่อสู้ต้องการ
TVM_W_LV | Lv
TVM_W_METAL | โลหะ
TVM_W_MIDDLE | กลาง
TVM_W_MONSTERS | มอนสเตอร์
TVM_W_MOVING_CLOTH | ผ้าเคลื่อนไหว
TVM_W_MUSIC | เพลง
TVM_W_MUSIC_OFF | ปิดเพลง
TVM_W_NAME | ชื่อ
TVM_W_NAMES_OF_GUILDS | ชื่อกิลด์
TVM_W_NAMES_OF_ITEMS | ชื่อไอเทม
TVM_W_NAMES_OF_MONSTERS | ชื่อมอนสเตอร์
TVM_W_NAMES_OF_NPCS | ชื่อ NPC
TVM_W_NAMES_OF_PLAYERS | ชื่อผู้เล่น
TVM_W_NEAR | ใกล้
TVM_W_NORMAL | ปกติ
TVM_W_NOTHING_HERE_YET | ยังไม่มีอะไรที่นี่
TVM_W_NO_EFFECTS_OF_SKILLS | ไม่แสดงเอฟเฟกต์สกิล
TVM_W_NO_EFFECTS_ON_ITEMS | ไม่แสดงเอฟเฟกต์ไอเทม
TVM_W_NO_FRIEND_REQUESTS | ไม่รับคำขอเป็นเพื่อน
TVM_W_NO_LIMIT | ไม่จำกัด
TVM_W_NO_NEWS_OF_MONSTERS | ไม่แสดงข่าวมอนสเตอร์
TVM_W_NO_SHORTCUT_KEYS | ไม่ใช้ปุ่มลัด
TVM_W_NO_WALKING_BY_TAPS | ไม่เดินด้วยการแตะ
TVM_W_ONLY_THE_STICK_AND_THE_KEYS_MOVE_YOU. | เดินด้วยจอยสติ๊กและปุ่มเท่านั้น
TVM_W_ONLY_ONE_THING_CAN_BE_LINKED_IN_A_LINE. | ลิงก์ได้บรรทัดละหนึ่งอย่างเท่านั้น
TVM_W_OPEN_THE_GUIDE_BY_ITSELF | เปิดคู่มืออัตโนมัติ
TVM_W_OPTIONS | ตัวเลือก
TVM_W_OTHERS_MAY_ASK_YOU_TO_JOIN_THEM. | ผู้อื่นชวนคุณเข้าร่วมได้
TVM_W_OTHERS_SEE_THAT_YOU_ARE_NEW,_AND_MAY_HELP. | ผู้อื่นเห็นว่าคุณเป็นมือใหม่และอาจช่วยเหลือ
TVM_W_OWN_PLACE | ตำแหน่งของฉัน
TVM_W_PARTY_INVITATIONS | คำเชิญปาร์ตี้
TVM_W_PEOPLE | ผู้คน
TVM_W_PICTURE_DETAIL | รายละเอียดภาพ
TVM_W_PLAYERS_SHOWN | จำนวนผู้เล่นที่แสดง
TVM_W_PLAY_IN_THE_BACKGROUND | เล่นในพื้นหลัง
TVM_W_PRESS_A_KEY | กดปุ่มใดก็ได้
TVM_W_QUALITY | คุณภาพ
TVM_W_QUICK_PARTY_BUFFS | บัฟปาร์ตี้ด่วน
TVM_W_QUICK_SLOT | ช่องลัด
TVM_W_REQUESTS | คำขอ
TVM_W_RESOLUTION | ความละเอียด
TVM_W_RESTART | เริ่มใหม่
TVM_W_ROUND | วงกลม
TVM_W_SAVE | บันทึก
TVM_W_SELECT_UNIQUES | เลือกยูนีค
TVM_W_SETS_EVERYTHING_BELOW_TO_WHAT_SUITS_THIS_DEVICE. | ตั้งค่าทุกอย่างด้านล่างให้เหมาะกับอุปกรณ์นี้
TVM_W_SHADOWS | เงา
TVM_W_SHOWN | แสดง
TVM_W_SHOW_CRITICAL_HITS | แสดงคริติคอล
TVM_W_SHOW_FRAMES_AND_PING | แสดงเฟรมและปิง
TVM_W_SIGHT_RANGE | ระยะมองเห็น
TVM_W_SIZE | ขนาด
TVM_W_SKILLS | สกิล
TVM_W_SMALL_WINDOW | หน้าต่างเล็ก
TVM_W_SOUND | เสียง
TVM_W_SOUNDS | เสียง
TVM_W_SOUNDS_OFF | ปิดเสียง
TVM_W_SPEAR | หอก
TVM_W_STAFF | ไม้เท้า
TVM_W_STEPS,_STRIKES,_SPELLS_AND_BUTTONS. | เสียงเดิน โจมตี เวท และปุ่ม
TVM_W_STOP | หยุด
TVM_W_SURROUNDINGS | เสียงรอบข้าง
TVM_W_SURROUNDINGS_OFF | ปิดเสียงรอบข้าง
TVM_W_SWORD | ดาบ
TVM_W_TAP_A_ROW,_THEN_PRESS_ITS_KEY._BACKSPACE_TAKES_IT_AWAY. | แตะแถวแล้วกดปุ่มที่ต้องการ Backspace เพื่อลบ
TVM_W_TAP_TWICE | แตะตัวที่เลือกสองครั้งเพื่อเริ่มทันที
TVM_W_THANK_YOU! | ขอบคุณ!
TVM_W_THE_GAME_GOES_ON_IN_A_SMALL_PICTURE_OVER_OTHER_APPS. | เกมเล่นต่อในภาพเล็กเหนือแอปอื่น
TVM_W_THE_NEAREST_ONES_STAY_IN_VIEW. | คนที่ใกล้ที่สุดยังแสดงอยู่
TVM_W_THE_PARTY_HEARS_YOU_ONLY_WHILE_YOU_HOLD_THE_BUTTON. | ปาร์ตี้ได้ยินคุณเฉพาะตอนกดปุ่มค้าง
TVM_W_TIPS | เคล็ดลับ
TVM_W_TWO-HANDED_SWORD | ดาบสองมือ
TVM_W_UNLIMITED_ZOOM | ซูมไม่จำกัด
TVM_W_VERY_FAR | ไกลมาก
TVM_W_VERY_NEAR | ใกล้มาก
TVM_W_VISIBILITY | ความทึบ
TVM_W_VOICES | เสียงพูด
TVM_W_VOICE_SIGNS | สัญลักษณ์เสียงพูด
TVM_W_WAIT_A_MOMENT. | รอสักครู่
TVM_W_WAND | คทา
TVM_W_WAR | สงคราม
TVM_W_WARNING_SOUND | เสียงเตือน
TVM_W_WARN_AT_LOW_HP | เตือนเมื่อ HP ต่ำ
TVM_W_WARN_AT_LOW_MP | เตือนเมื่อ MP ต่ำ
TVM_W_WATER_DETAIL | รายละเอียดน้ำ
TVM_W_WATER_REFLECTION | เงาสะท้อนน้ำ
TVM_W_WELCOME | ยินดีต้อนรับสู่หุบเขา
TVM_W_WHAT_OTHER_CHARACTERS_DO_IS_DRAWN_WITH_LESS_SHOW. | แสดงการกระทำของตัวละครอื่นแบบเรียบง่ายขึ้น
TVM_W_WHAT_YOUR_PARTY_SAYS. | สิ่งที่ปาร์ตี้ของคุณพูด
TVM_W_WHISPERS | กระซิบ
TVM_W_WIND,_WATER_AND_BIRDS. | ลม น้ำ และนก
TVM_W_YOUR_BARS | แถบของคุณ
TVM_W_YOUR_NAME | ชื่อของคุณ
TVM_W_YOUR_OWN | ของคุณ
)";

}  // namespace gamedata::words
