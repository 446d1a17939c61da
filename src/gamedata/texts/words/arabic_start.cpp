/*
 * Supplies the Arabic wording for update checks, the PIN, connection trouble, installing,
 * patching, repairing and logging in. All of it is one block of text with a row per message: a
 * key, a bar, then the translation. No row is split or looked up here, so a mistyped key or a lost
 * bar still compiles. The view points straight into the literal, which lives as long as the
 * program, so nobody has to own or free it.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// The raw literal keeps each character as typed, including the line break right after the opening
// bracket, so the value starts with an empty line. A closing bracket followed directly by a double
// quote would end it early. Placeholders in printf style are filled by position:
// TVM_NET_RECONNECT_TRY takes the attempt, then the total, so 2 and 5 read as attempt 2 of 5.
// TVM_INST_SPACE takes the needed space before the free space. Editors may draw right-to-left rows
// in another order than they are stored, so check the stored order when moving a placeholder.
const std::string_view ArabicStart = R"(
TVM_START_CHECKING | جارٍ البحث عن تحديثات…
TVM_PASSCODE_MENU | تغيير رمز PIN
TVM_PASSCODE_CHECKING | جارٍ التحقق...
TVM_PASSCODE_NO_ANSWER | لا يوجد رد من الخادم. حاول مرة أخرى.
TVM_PASSCODE_TITLE | رمز المرور
TVM_PASSCODE_PIN | رمز PIN
TVM_PASSCODE_CONFIRM | تأكيد رمز PIN
TVM_PASSCODE_CURRENT | رمز PIN الحالي
TVM_PASSCODE_NEW | رمز PIN الجديد
TVM_PASSCODE_HINT | أدخل رمز PIN لدخول اللعبة.
TVM_PASSCODE_CREATE_HINT | أنشئ رمز PIN لحماية حسابك. سيُطلب عند كل تسجيل دخول.
TVM_PASSCODE_CHANGE_OLD | أدخل رمز PIN الحالي لتغييره.
TVM_PASSCODE_CHANGE_NEW | أدخل رمز PIN الجديد مرتين.
TVM_PASSCODE_UNLOCK | فتح
TVM_PASSCODE_CREATE | إنشاء
TVM_PASSCODE_MODIFY | تعديل
TVM_PASSCODE_REMEMBER | لا تسأل مرة أخرى على هذا الجهاز.
TVM_PASSCODE_FORGET | نسيان كل الأجهزة المحفوظة.
TVM_PASSCODE_LENGTH | يجب أن يتكون رمز PIN من %d إلى %d حرفًا.
TVM_PASSCODE_MISMATCH | رمزا PIN غير متطابقين.
TVM_NET_NOT_ANSWERING | الخادم لا يرد الآن. حاول مرة أخرى بعد بضع دقائق.
TVM_NET_RECONNECT_FAILED | تعذرت إعادة الاتصال بالخادم. سجّل الدخول مرة أخرى.
TVM_NET_RECONNECT_TRY | المحاولة %d من %d
TVM_NET_RECONNECTING | انقطع الاتصال بالخادم. جارٍ إعادة الاتصال...
TVM_NET_NO_INTERNET | لا يوجد اتصال بالإنترنت. تحقق من الاتصال وحاول مرة أخرى.
TVM_NET_SERVER_CLOSED | الخادم مغلق الآن. حاول مرة أخرى بعد بضع دقائق.
TVM_REGION | المنطقة
TVM_REGION_CLOSED | مغلق
TVM_REGION_BUSY | مزدحم
TVM_APP_UPDATE_NEEDED | يلزم إصدار جديد من اللعبة. حدّثها ثم شغّلها من جديد.
TVM_APP_UPDATE_BUTTON | تحديث
TVM_INST_CHECKING | جارٍ فحص ملفات اللعبة…
TVM_INST_STEP_DOWNLOAD | جارٍ التنزيل...
TVM_INST_STEP_INSTALL | جارٍ التثبيت
TVM_INST_DOWNLOADING | جارٍ تنزيل ملفات اللعبة
TVM_INST_INSTALLING | جارٍ تثبيت ملفات اللعبة
TVM_INST_RESUMES | إذا انقطع الاتصال يُستأنف من حيث توقف.
TVM_INST_NEED | يجب تنزيل ملفات اللعبة: %s.
TVM_INST_SPACE | المساحة المطلوبة: %s (المتاح الآن: %s)
TVM_INST_WIFI | يُنصح باستخدام Wi-Fi
TVM_INST_MOBILE_DATA | قد تُستخدم بيانات الهاتف عند عدم الاتصال بشبكة Wi-Fi.
TVM_INST_DOWNLOAD | تنزيل
TVM_INST_LEFT | بقي نحو %s
TVM_INST_NOT_FINISHED | لم يكتمل التنزيل. حاول مرة أخرى.
TVM_INST_KEPT | ما تم تنزيله محفوظ، وسيُستأنف من هناك.
TVM_INST_NO_HOST | تعذر الوصول إلى خادم تنزيل اللعبة.
TVM_INST_NO_INTERNET | لا يوجد اتصال بالإنترنت.
TVM_INST_NO_SPACE | فشل التثبيت لعدم وجود مساحة كافية.
TVM_INST_CHECK_NET | تحقق من الاتصال بالإنترنت وحاول مرة أخرى.
TVM_INST_AUTO | يُستأنف تلقائيًا عند عودة الاتصال.
TVM_INST_AT_LEAST | يلزم توفر مساحة لا تقل عن %s.
TVM_INST_DONE | اكتمل التثبيت
TVM_PATCH_TRY_AGAIN | حاول مرة أخرى
TVM_PATCH_NOT_FINISHED | لم يكتمل التصحيح. حاول مرة أخرى.
TVM_PATCH_CANCELLED | لم يكتمل التحديث.
TVM_REPAIR_CHECKED | تم فحص %d / %d ملف
TVM_REPAIR_REPAIRING | جارٍ إصلاح ملفات اللعبة
TVM_REPAIR_DONE | اكتمل الإصلاح
TVM_REPAIR_FINE | كل ملفات اللعبة سليمة.
TVM_REPAIR_STARTING | جارٍ بدء اللعبة…
TVM_REPAIR_NOT_FINISHED | لم يكتمل الإصلاح. حاول مرة أخرى.
TVM_REPAIR_NOT_OURS | لم تنزّل اللعبة هذه الملفات، لذلك لا يمكنها إصلاحها.
TVM_REPAIR_ASK | هل تريد فحص ملفات اللعبة وإصلاحها؟
TVM_REPAIR_EVERY | يُفحص كل ملف، ويُعاد تنزيل الناقص أو التالف.
TVM_REPAIR_PATCH | بعد الإصلاح يُعاد تنزيل آخر تحديث.
TVM_REPAIR_TIME | قد يستغرق هذا بضع دقائق.
TVM_LOGIN_REPAIR | إصلاح
TVM_LOGIN_ID | المعرّف
TVM_LOGIN_PW | كلمة السر
TVM_LOGIN_SERVER | الخادم
TVM_LOGIN_CONNECT | اتصال
TVM_LOGIN_EXIT | خروج
TVM_LOGIN_TYPE | النوع
TVM_LOGIN_MACRO | ماكرو
TVM_LOGIN_VERSION | الإصدار %s
TVM_LOGIN_READY | أدخل المعرّف وكلمة السر.
)";

}  // namespace gamedata::words
