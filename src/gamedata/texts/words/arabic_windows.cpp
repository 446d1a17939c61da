/*
 * Supplies the Arabic labels and short replies for the game's windows and chat, such as stats,
 * item actions, gold, party and whispers. The rows have the form key, bar, translation, and sit in
 * one constant text block. The texts contain no placeholders, so each is complete as written.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// Punctuation belongs to the key: TVM_W_JOIN_THIS_PARTY? ends in a question mark and
// TVM_W_THERE_IS_NO_SUCH_COMMAND. in a full stop, so tidying them would make different keys.
// Translations need not be unique: TVM_W_ALL and TVM_W_MAX share one Arabic word, so a text can't
// lead back to its key.
const std::string_view ArabicWindows = R"(
TVM_W_ACADEMY | الأكاديمية
TVM_W_ALL | الكل
TVM_W_AMOUNT | الكمية
TVM_W_AUTO_SKILLS | مهارات تلقائية
TVM_W_AUTO_STATS | نقاط تلقائية
TVM_W_AVATAR | الزي
TVM_W_BLOCK | الصد
TVM_W_BLOCKED | محظور
TVM_W_CAST | زمن الإلقاء
TVM_W_CHANNEL | القناة
TVM_W_CHARACTERS | الشخصيات
TVM_W_CHOOSE_SOMEBODY_TO_WHISPER_TO. | اختر من تهمس له.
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
TVM_W_GAINS | المكاسب
TVM_W_GUILD | النقابة
TVM_W_HEALS | يشفي
TVM_W_HEALTH | الصحة
TVM_W_HEARD_AGAIN | مسموع من جديد
TVM_W_HITS | الضربات
TVM_W_HOW_MANY | كم العدد
TVM_W_HUNTER | صياد
TVM_W_JOB | المهنة
TVM_W_JOIN_THIS_PARTY? | هل تنضم إلى هذا الفريق؟
TVM_W_LASTS | المدة
TVM_W_LEARN | تعلّم
TVM_W_LEVEL | المستوى
TVM_W_LINK_TO_CHAT | إلى المحادثة
TVM_W_MANA | المانا
TVM_W_MAX | الكل
TVM_W_NEXT_LEVEL | المستوى التالي
TVM_W_NONE | لا شيء
TVM_W_OTHERS | أخرى
TVM_W_PARTY | الفريق
TVM_W_PHRASES | عبارات
TVM_W_PRICE | السعر
TVM_W_RANGE | المدى
TVM_W_RARE | نادر
TVM_W_RATIO | نسبة
TVM_W_SEND | إرسال
TVM_W_SHARE_LOCATION | مشاركة الموقع
TVM_W_SILK | حرير
TVM_W_SKILL_POINTS | نقاط المهارة
TVM_W_SPLIT | تقسيم
TVM_W_STATES | الحالات
TVM_W_STAY_IN_THE_GAME | البقاء في اللعبة
TVM_W_TAKE_GOLD | سحب الذهب
TVM_W_TAKE_OFF | خلع
TVM_W_THERE_IS_NO_SUCH_COMMAND. | لا يوجد أمر كهذا.
TVM_W_THESE_WORDS_ARE_NOT_ALLOWED. | هذه الكلمات غير مسموح بها.
TVM_W_THIEF | لص
TVM_W_THIS_IS_NOT_POSSIBLE_NOW. | هذا غير ممكن الآن.
TVM_W_TRADER | تاجر
TVM_W_UNION | الاتحاد
TVM_W_USE | استخدام
TVM_W_VALUE | القيمة
TVM_W_WEAR | ارتداء
TVM_W_WHISPER | همس
TVM_W_WORN | المعدات
TVM_W_YOU_HAVE_NO_SUCH_CHANNEL. | ليست لديك هذه القناة.
)";

}  // namespace gamedata::words
