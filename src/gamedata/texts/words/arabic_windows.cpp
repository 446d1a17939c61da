#include "gamedata/texts/words/words.h"

namespace gamedata::words {

const std::string_view ArabicWindows = R"(
TVM_W_AMOUNT | الكمية
TVM_W_AUTO_SKILLS | مهارات تلقائية
TVM_W_AUTO_STATS | نقاط تلقائية
TVM_W_AVATAR | الزي
TVM_W_BLOCK | الصد
TVM_W_CAST | زمن الإلقاء
TVM_W_COOLDOWN | إعادة الاستخدام
TVM_W_CRITICAL | ضربة حرجة
TVM_W_DEGREE | الدرجة
TVM_W_DEPOSIT_GOLD | إيداع الذهب
TVM_W_DROP | إسقاط
TVM_W_DROP_GOLD | إسقاط الذهب
TVM_W_DURABILITY | المتانة
TVM_W_EXP | خبرة
TVM_W_FINE | فاخر
TVM_W_FREE_POINTS | نقاط متاحة
TVM_W_FROM_LEVEL | من المستوى
TVM_W_HEALS | يشفي
TVM_W_HEALTH | الصحة
TVM_W_HITS | الضربات
TVM_W_HOW_MANY | كم العدد
TVM_W_HUNTER | صياد
TVM_W_JOB | المهنة
TVM_W_LASTS | المدة
TVM_W_LEARN | تعلّم
TVM_W_LEVEL | المستوى
TVM_W_LINK_TO_CHAT | إلى المحادثة
TVM_W_MANA | المانا
TVM_W_MAX | الكل
TVM_W_NEXT_LEVEL | المستوى التالي
TVM_W_NONE | لا شيء
TVM_W_PRICE | السعر
TVM_W_RANGE | المدى
TVM_W_RARE | نادر
TVM_W_RATIO | نسبة
TVM_W_SILK | حرير
TVM_W_SKILL_POINTS | نقاط المهارة
TVM_W_SPLIT | تقسيم
TVM_W_TAKE_GOLD | سحب الذهب
TVM_W_TAKE_OFF | خلع
TVM_W_THIEF | لص
TVM_W_TRADER | تاجر
TVM_W_USE | استخدام
TVM_W_VALUE | القيمة
TVM_W_WEAR | ارتداء
TVM_W_WORN | المعدات
)";

}  // namespace gamedata::words
