/*
 * Holds Arabic words for the client's messages, buttons and settings, as one text in the line form
 * that WordTable::Add reads. There is no logic here: the key before the first bar is what the code
 * asks for, and what follows it is shown. A key that is missing here isn't lost, since a lookup
 * falls back to the English words. Keys are compared character by character, so the colons,
 * commas, apostrophes and final full stops in some of them belong to the key and must stay as they
 * are, while spaces around the bar are trimmed.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// "%s" and "%d" take their values in the order they stand in the string, not as an editor shows
// right-to-left text, so a translation must keep that order: "%s (+%d)" with a name and 5 ends in
// "(+5)". "{0}" and "{1}" go by number and may change places. If a key stands twice, as
// TVM_REFUSED does, the later line counts, so a change to the first alone has no effect. The blank
// first line has no bar and is skipped. Words may hold quotes and brackets, but a closing bracket
// directly before a double quote would end the string.
const std::string_view ArabicPlay = R"(
TVM_USED_DRAUGHT | تناولت %s.
TVM_USED_ITEM | استخدمت %s.
TVM_ITEMERR_GONE | لم يعد هناك.
TVM_ITEMERR_NOT_NOW | لا يمكنك فعل هذا بذلك الغرض الآن.
TVM_ITEMERR_WRONG_ITEM | هذا الغرض غير مناسب لذلك.
TVM_ITEMERR_TOO_FAR | إنه بعيد جدًا.
TVM_REFUSED | غير ممكن
TVM_SHARELOC_NO_FORTRESS | لا يمكنك مشاركة موقعك داخل القلعة.
TVM_SHARELOC_NO_MURDER | لا يمكنك فعل هذا وأنت قاتل.
TVM_SHARELOC_NO_OFF | مشاركة الموقع متوقفة الآن.
TVM_SHARELOC_NO_OLD_GAME | حدّث اللعبة لمشاركة موقعك.
TVM_SHARELOC_NO_DUNGEON | لا يمكنك مشاركة موقعك داخل الدنجن.
TVM_SHARELOC_NO_TOO_FAST | انتظر لحظة قبل مشاركة موقعك من جديد.
TVM_SHARELOC_NO_TOO_MANY | شاركت موقعك مرات كثيرة. حاول لاحقًا.
TVM_SHARELOC_NO_CLOSED | هذه المنطقة مغلقة.
TVM_SHARELOC_NO_SELF | لا يمكنك مشاركة موقعك مع نفسك.
TVM_SHARELOC_NO_PLACE | لا يمكنك مشاركة موقعك هنا.
TVM_SHARELOC_NO_OFFLINE | هذا اللاعب غير متصل.
TVM_SHARELOC_NO_COMBAT | لا يمكنك فعل هذا أثناء القتال.
TVM_SHARELOC_NO_TARGET_GAME | لعبة هذا اللاعب أقدم من أن تستقبل المواقع.
TVM_SHARELOC_NO_DEAD | لا يمكنك فعل هذا وأنت ميت.
TVM_SHARELOC_NO_FRIEND | يمكنك مشاركة موقعك مع فريقك وأصدقائك فقط.
TVM_SHARELOC_NO_BUSY | أنت مشغول بشيء آخر.
TVM_SHARELOC_NO_LOADING | انتظر حتى يكتمل تحميل المنطقة.
TVM_SHARELOC_NO_UNAVAILABLE | لا يمكن مشاركة موقعك الآن.
TVM_SHARELOC_NO_HIDDEN | لا يمكنك مشاركة موقعك وأنت متخفٍّ.
TVM_SHARELOC_NO_JOB | لا يمكنك مشاركة موقعك في وضع المهنة.
TVM_SHARELOC_NO_UNIQUE | لا يمكنك فعل هذا قرب وحش فريد.
TVM_SHARELOC_NO_PVP | لا يمكنك فعل هذا مع عباءة PvP.
TVM_SHARELOC_NO_JOB_NEAR | هناك لاعب في وضع المهنة قريب جدًا من المكان.
TVM_SHARELOC_NO_GONE | غادر هذا اللاعب ذلك المكان.
TVM_SHARELOC_NO_EVENT | لا يمكنك فعل هذا أثناء حدث.
TVM_SHARELOC_NO_SCROLL | تحتاج إلى لفافة العودة العكسية.
TVM_SHARELOC_NO_OTHER | لم تتم مشاركة موقعك. حاول لاحقًا.
TVM_SHARELOC_NOBODY | لا أحد من فريقك أو أصدقائك متصل.
TVM_SHARELOC_PARTY | الفريق
TVM_SHARELOC_FRIEND | صديق
TVM_SHARELOC_PICK | مشاركة موقعك مع
TVM_SHARELOC_SENT | شاركت موقعك مع {0}.
TVM_SHARELOC_SOMEWHERE | مكان ما
TVM_SHARELOC_LINE | {0} في {1}
TVM_SHARELOC_USED | لقد استخدمت هذا الموقع من قبل.
TVM_SHARELOC_EXPIRED | هذا الموقع قديم جدًا.
TVM_SHARELOC_ASK | هل تذهب إلى {0} في {1}؟
TVM_SHARELOC_REVERSE | استخدام لفافة
TVM_SHARELOC_WALK | المشي إليه
TVM_SHARELOC_WALK_LABEL | إلى {0}
TVM_WINTER_EXCHANGE | استبدل W, I, N, T, E, R بهدية.
TVM_VOICE_CALL | مكالمة صوتية
TVM_VOICE_LEAVE | مغادرة المكالمة
TVM_VOICE_PARTY_CALL | مكالمة الفريق
TVM_VOICE_LEFT | غادرت مكالمة الفريق.
TVM_VOICE_PREMIUM | مكالمات الفريق للاعبي البريميوم فقط.
TVM_VOICE_FULL | المكالمات ممتلئة الآن. حاول بعد قليل.
TVM_VOICE_OFF | مكالمات الفريق متوقفة الآن.
TVM_VOICE_NOT_READY | حاول بعد لحظة.
TVM_VOICE_NOT_SET_UP | لم تُعدّ مكالمات الفريق على هذا الخادم بعد.
TVM_VOICE_NO_PARTY | انضم إلى فريق لبدء مكالمة صوتية.
TVM_VOICE_LEVEL | تُفتح مكالمات الفريق عند المستوى %d.
TVM_VOICE_ENDED | انتهت المكالمة: لم تعد في الفريق.
TVM_VOICE_CLOSED | أُغلقت مكالمة الفريق.
TVM_VOICE_ROOM_FULL | مكالمة هذا الفريق ممتلئة.
TVM_VOICE_KICKED | أُخرجت من مكالمة الفريق. يمكنك الانضمام من جديد بعد قليل.
TVM_VOICE_FAILED | تعذر الاتصال بالمكالمة. حاول مرة أخرى.
TVM_VOICE_MIC_DENIED | للتحدث، اسمح للعبة بالميكروفون من إعدادات الهاتف. ما زال بإمكانك الاستماع.
TVM_VOICE_SPEAKER | صوت المكالمة: مكبر الصوت
TVM_VOICE_EARPIECE | صوت المكالمة: سماعة الأذن (ضع الهاتف على أذنك)
TVM_VOICE_MUTED | كتمت صوت %s.
TVM_VOICE_UNMUTED | يمكنك سماع %s من جديد.
TVM_VOICE_JOINED | انضممت إلى مكالمة الفريق.
TVM_BOUNTY_CHALLENGE | تحدٍّ
TVM_BOUNTY_PREMIUM | حرير
TVM_BOUNTY_GIFT | حرير هدية
TVM_BOUNTY_BET | رهان ضد [%s]: كم %s؟
TVM_BOUNTY_BAD_AMOUNT | اكتب كمية الحرير بالأرقام.
TVM_BOUNTY_ASKED | [%s] يتحداك في PvP مقابل %s %s. هل تقبل؟
TVM_SPD_TITLE | مهام SP اليومية
TVM_SPD_CLAIM | استلام
TVM_SPD_TOAST_READY | اكتملت مهمة SP اليومية! استلم نقاط SP من NPC مهام SP اليومية.
TVM_SPD_TOAST_PROGRESS | مهمة SP اليومية: %s/%s
TVM_MENU_AUTO_POTION | جرعات تلقائية
TVM_MENU_CUSTOM_TITLE | لقب مخصص
TVM_MENU_BATTLE_ZONE | ساحة القتال
TVM_MENU_JACKPOT | جاكبوت
TVM_MENU_JOIN_US | انضم إلينا
TVM_MENU_JOIN_US_SUB | أخبار وأحداث ومساعدة
TVM_GS_TAB_SETTINGS | الإعدادات
TVM_GS_ORDER_STARTED | جارٍ ترتيب مخزن النقابة...
TVM_GS_ORDER_ENDED | تم ترتيب مخزن النقابة (%d نقلة).
TVM_GS_SORT_STARTED | جارٍ فرز مخزن النقابة...
TVM_GS_SORT_ENDED | تم فرز مخزن النقابة (%d نقلة).
TVM_GS_UNIQUE_RANGE | وحش فريد قريب منك
TVM_GS_UNIQUE_SPAWN | ظهر وحش فريد
TVM_GS_ATTACKED | لاعب يهاجمك
TVM_GS_ATTACKED_JOB | لاعب في وضع المهنة يهاجمك
TVM_GS_ALCHEMY_DONE | انتهت الخيمياء
TVM_CL_CAPTION | سجل التغييرات
TVM_WEAPONSET_TITLE | طقم الأسلحة
TVM_WEAPONSET_IN_HAND | في يديك
TVM_WEAPONSET_EMPTY_HANDS | أنت لا تحمل سلاحًا.
TVM_WEAPONSET_SAVE | حفظ
TVM_WEAPONSET_CLEAR | مسح
TVM_PB_MOVE_STARTED | جارٍ نقل أغراض الحيوان إلى الحقيبة...
TVM_PB_MOVE_FULL | الحقيبة ممتلئة (%d نقلة).
TVM_PB_MOVE_ENDED | نُقلت أغراض الحيوان (%d نقلة).
TVM_PB_ORDER_STARTED | جارٍ ترتيب حقيبة الحيوان...
TVM_PB_ORDER_ENDED | تم ترتيب حقيبة الحيوان (%d نقلة).
TVM_PB_SORT_STARTED | جارٍ فرز حقيبة الحيوان...
TVM_PB_SORT_ENDED | تم فرز حقيبة الحيوان (%d نقلة).
TVM_BOOST_NO_OFF | لفافات التعزيز متوقفة الآن.
TVM_BOOST_NO_READY | لا يمكن استخدام اللفافة الآن. حاول بعد دقيقة.
TVM_BOOST_NO_KIND | هذه اللفافة لا تناسب هذا الغرض.
TVM_BOOST_NO_ALREADY | هذا الغرض معزَّز بالفعل.
TVM_BOOST_NO_EMPTY | لا يوجد غرض لتعزيزه.
TVM_BOOST_NO_BUSY | انتظر لحظة ثم حاول مرة أخرى.
TVM_RSHOP_END_TIME | أُغلق المتجر: انتهى وقته.
TVM_RSHOP_END_MOVED | أُغلق المتجر: لقد ابتعدت.
TVM_RSHOP_END_DIED | أُغلق المتجر: لقد مت.
TVM_RSHOP_END_STATE | أُغلق المتجر: لا يمكن أن يبقى مفتوحًا في حالتك.
TVM_RSHOP_END_PLACE | أُغلق المتجر: لا يمكن أن يبقى مفتوحًا هنا.
TVM_RSHOP_END_COMBAT | أُغلق المتجر: أنت في قتال.
TVM_RSHOP_END_SERVER | أغلق الخادم المتجر.
TVM_RSHOP_NO_JOB | لا يمكنك فتح المتجر في وضع المهنة.
TVM_RSHOP_NO_DEAD | لا يمكنك فتح المتجر وأنت ميت.
TVM_RSHOP_NO_RIDE | انزل عن مطيتك أولًا.
TVM_RSHOP_NO_BUSY | أنهِ التبادل أو الكشك أو الحديث أولًا.
TVM_RSHOP_NO_CAST | لا يمكنك فتح المتجر أثناء إلقاء مهارة.
TVM_RSHOP_NO_PVP | لا يمكنك فتح المتجر مع عباءة PvP.
TVM_RSHOP_NO_COMBAT | لا يمكنك فتح المتجر أثناء القتال.
TVM_RSHOP_NO_MURDER | لا يمكنك فتح المتجر وأنت قاتل.
TVM_RSHOP_NO_HIDDEN | لا يمكنك فتح المتجر وأنت متخفٍّ.
TVM_RSHOP_NO_PLACE | لا يمكنك فتح المتجر هنا.
TVM_RSHOP_NO_LOGOUT | أنت تسجّل الخروج الآن.
TVM_RSHOP_NO_MOVING | قف ثابتًا لفتح المتجر.
TVM_RSHOP_NO_OFF | المتجر متوقف الآن.
TVM_RSHOP_NO_OPEN | هناك متجر مفتوح بالفعل.
TVM_RSHOP_REFUSED | لا يمكن فتح المتجر الآن.
TVM_RSHOP_EMPTY | ليس في هذا المتجر ما يُباع.
TVM_MSWAP_CONFIRM | تبديل %s إلى %s؟ يبقى التطوير + فقط، وتُفقد الخصائص الزرقاء والقيم.
TVM_MSWAP_NO_AGAIN | استخدم اللفافة مرة أخرى. لم يتغير شيء.
TVM_MSWAP_NO_READY | لا يمكن التبديل الآن. حاول بعد دقيقة. لم يتغير شيء.
TVM_MSWAP_NO_STATE | لا يمكنك تبديل السلاح الآن: بلا وضع مهنة أو مطية أو عباءة PvP أو اسم بنفسجي أو أحمر أو قتال أو تبادل أو كشك أو نافذة NPC أو إلقاء مهارة، وأن تكون حيًا.
TVM_MSWAP_NO_PLACE | ليس في الأحداث أو الساحات أو القلاع أو الدنجن: في المدينة فقط.
TVM_MSWAP_NO_LOADING | انتظر حتى يكتمل تحميل المنطقة ثم حاول مرة أخرى.
TVM_MSWAP_NO_OFF | تبديل السلاح متوقف الآن. لم يتغير شيء.
TVM_MSWAP_NO_PENDING | انتظر: لم يكتمل التبديل السابق بعد.
TVM_MSWAP_NO_TOWN | يمكنك تبديل السلاح في المدينة فقط.
TVM_MSWAP_NO_WEAPON | يمكن تبديل سلاح Seal of Moon D9 المقيّد فقط (غير القابل للتداول). لا أسلحة أخرى ولا دروع ولا إكسسوارات.
TVM_MSWAP_NO_SAME | اختر نوع سلاح آخر.
TVM_MSWAP_NO_TARGET | لا يمكن تحويل هذا السلاح إلى ذلك النوع.
TVM_MSWAP_NO_WORN | اخلع السلاح أولًا: يجب أن يكون في حقيبتك.
TVM_MSWAP_NO_SLOT | انقل السلاح إلى صفحة أسبق في الحقيبة أولًا.
TVM_MSWAP_NO_BOOST | انتظر حتى تنتهي لفافة التعزيز على هذا السلاح.
TVM_MSWAP_NO_REFUSED | رُفض التبديل. لم يتغير سلاحك ولا لفافتك.
TVM_MSWAP_NO_EUROPE | لا يمكن تبديل الأسلحة الأوروبية بعد.
TVM_MSWAP_DONE | سلاحك الآن %s (+%d). خصائصه الزرقاء وقيمه فارغة.
TVM_MSWAP_TITLE | تبديل سلاح Moon
TVM_MSWAP_PICK | 1. اختر سلاح Seal of Moon D9
TVM_MSWAP_TARGET | 2. اختر نوع السلاح الجديد
TVM_MSWAP_NONE | لا يوجد سلاح Seal of Moon D9 مقيّد في حقيبتك. إن كنت ترتديه فاخلعه أولًا.
TVM_MSWAP_RULE | يبقى التطوير + فقط (+5 يبقى +5، و+7 يبقى +7). تُزال كل الخصائص الزرقاء والقيم. فقط للأسلحة غير القابلة للتداول، وفي المدينة.
TVM_MSWAP_BUTTON | تبديل
TVM_RENAME_ASK | اسم الشخصية الجديد (2 إلى 12 حرفًا: A-Z, 0-9, _)
TVM_RENAME_DONE | اسمك الجديد %s. سيتم تسجيل خروجك الآن: سجّل الدخول مرة أخرى.
TVM_RENAME_NO_BUSY | انتظر لحظة ثم حاول مرة أخرى. لم تُستخدم لفافتك.
TVM_RENAME_NO_OFF | لفافة تغيير الاسم متوقفة الآن. لم تُستخدم لفافتك.
TVM_RENAME_NO_READY | لا يمكن تغيير الاسم الآن. حاول بعد دقيقة. لم تُستخدم لفافتك.
TVM_RENAME_NO_RULES | يجب أن يتكون الاسم من 2 إلى 12 حرفًا: A-Z وa-z و0-9 و_ فقط.
TVM_RENAME_NO_TAKEN | هذا الاسم مستخدم بالفعل.
TVM_RENAME_NO_WORD | هذا الاسم غير مسموح به.
TVM_RENAME_NO_STATE | اترك الفريق أو التبادل أو الكشك أو وضع المهنة أو الحدث أو حرب النقابات أولًا (وكن حيًا).
TVM_RENAME_NO_SAME | هذا هو اسمك بالفعل.
TVM_SILK_PRICE_BUSY | يجري تحديد سعر الحرير لهذا الغرض. حاول بعد لحظة.
TVM_SILK_STALL_CONFIRM | أنت تتصفح كشكًا يبيع بالحرير. كل عملية شراء ستكون بالحرير!
TVM_W_LIST | القائمة
TVM_W_NEW_LETTER | رسالة جديدة
TVM_GUILD_PING_BUTTON | إشارة للنقابة
TVM_GUILD_PING_LINE | %s أشار إلى مكان على الخريطة.
TVM_PARTY_PING_BUTTON | إشارة للفريق
TVM_PARTY_PING_LINE | [الفريق] %s أشار إلى مكان على الخريطة.
TVM_EXCHANGE_WAIT | انتظر %d ثانية قبل أن تطلب مجددًا.
TVM_STALL_OFF_CONFIRM | إبقاء الكشك مفتوحًا وأنت غير متصل؟ سيتم تسجيل خروجك.
TVM_STALL_OFF_NO_ITEMS | ليس في كشكك ما يُباع.
TVM_STALL_OFF_NOT_OPEN | افتح كشكك أولًا.
TVM_STALL_OFF_SUCCESS | سيبقى كشكك مفتوحًا. سيتم تسجيل خروجك الآن.
TVM_STALL_OFF_LOCKED | شخصيتك مقفلة الآن.
TVM_STALL_OFF_IP_LIMIT | هناك أكشاك كثيرة دون اتصال من شبكتك.
TVM_STALL_OFF_LEVEL | مستواك منخفض جدًا لكشك دون اتصال.
TVM_STALL_OFF_TOWN | الأكشاك دون اتصال ممكنة في المدينة فقط.
TVM_STALL_OFF_PREMIUM | الأكشاك دون اتصال للاعبي البريميوم فقط.
TVM_STALL_OFF_SERVER_FULL | هناك أكشاك كثيرة دون اتصال الآن.
TVM_STALL_OFF_DEVICE | لهذا الجهاز كشك دون اتصال بالفعل.
TVM_STALL_OFF_FAILED | تعذر بدء الكشك دون اتصال. حاول لاحقًا.
TVM_STALL_OFF_LOGIN_ASK | لهذه الشخصية كشك دون اتصال. هل تغلقه وتسجّل الدخول؟
TVM_STALL_OFF_LOGIN_WAIT | جارٍ إغلاق الكشك دون اتصال...
TVM_CHAT_GLOBAL | عام
TVM_CHAT_SEND | إرسال
TVM_PF_NO_PET | لم يُستدعَ حيوان جمع.
TVM_REFUSED | غير ممكن
TVM_EXCHANGE_REFUSED | رُفضت المبادلة.
TVM_FRIEND_ASKED | أرسلت طلب صداقة إلى %s.
TVM_FOLLOWING | أنت تتبع %s.
TVM_W_GLOBAL | عام
TVM_W_MENU | القائمة
TVM_W_EXTRAS | المزيد
TVM_W_YOU_HEAR_WHISPERS. | أنت تستقبل الهمسات.
TVM_W_YOU_HEAR_NO_WHISPERS. | أنت لا تستقبل الهمسات.
TVM_W_YOU_HAVE_NO_SUCH_SCROLL. | ليست لديك هذه اللفافة.
TVM_W_YOU_HAVE_NO_SUCH_PET_HERE. | ليس لديك حيوان كهذا هنا.
OMBRELIS_UI_MENU_BUTTON_CHEST_TEXT | صندوق الأغراض
OMBRELIS_UI_MENU_BUTTON_TITLE_MANAGER_TEXT | إدارة الألقاب
OMBRELIS_UI_MENU_BUTTON_ACHIEVEMENTS_TEXT | الإنجازات
OMBRELIS_UI_MENU_BUTTON_RANKING_TEXT | التصنيفات
OMBRELIS_UI_MENU_BUTTON_UNIQUE_HISTORY_TEXT | سجل الوحوش الفريدة
OMBRELIS_UI_MENU_BUTTON_SCHEDULES_TEXT | جدول الأحداث
OMBRELIS_UI_MENU_BUTTON_POINTS_TEXT | النقاط
TVM_W_ACTIONS | الحركات
TVM_W_ACTION_SHORTCUTS | اختصارات الحركات
TVM_W_ADAPT_RESOLUTION | تكييف الدقة
TVM_W_ALERT:_ALCHEMY_DONE | تنبيه: انتهت الخيمياء
TVM_W_ALERT:_ATTACKED_ON_A_JOB | تنبيه: هجوم أثناء المهنة
TVM_W_ALERT:_UNDER_ATTACK | تنبيه: أنت تتعرض لهجوم
TVM_W_ALERT:_UNIQUE_APPEARED | تنبيه: ظهر وحش فريد
TVM_W_ALERT:_UNIQUE_NEAR | تنبيه: وحش فريد قريب
TVM_W_ALL_PLAYERS | كل اللاعبين
TVM_W_APPLY | تطبيق
TVM_W_AREAS | المناطق
TVM_W_AUTOMATIC | تلقائي
TVM_W_AXES | فأسان
TVM_W_A_TAP_ON_A_MEMBER'S_BAR_BUFFS_THAT_ONE. | النقر على شريط عضو يمنحه التعزيز.
TVM_W_BARS_OF_MONSTERS | أشرطة الوحوش
TVM_W_BARS_OF_PETS | أشرطة الحيوانات
TVM_W_BARS_OF_THE_PARTY | أشرطة الفريق
TVM_W_BATTERY_SAVER | توفير البطارية
TVM_W_BEGINNER'S_MARK | علامة المبتدئ
TVM_W_BEHIND_YOU | من خلفك
TVM_W_BLADE | سيف عريض
TVM_W_BOW | قوس
TVM_W_BRIGHTNESS | السطوع
TVM_W_CAMERA | الكاميرا
TVM_W_CAMERA_SPEED | سرعة الكاميرا
TVM_W_CAMERA_TURNS | دوران الكاميرا
TVM_W_CAN'T_BE_TRADED | غير قابل للتداول
TVM_W_CANCEL | إلغاء
TVM_W_CHOOSE_A_PLACE. | اختر مكانًا.
TVM_W_COUNTS_FROM_THE_NEXT_START_ON. | يسري من التشغيل القادم.
TVM_W_CROSSBOW | قوس مستعرض
TVM_W_CUSTOM | مخصص
TVM_W_DAGGER | خنجر
TVM_W_DAMAGE_ONLY | الضرر فقط
TVM_W_DEFAULT | الافتراضي
TVM_W_DISPLAY | العرض
TVM_W_EFFECTS | المؤثرات
TVM_W_EFFECTS_OF_OTHERS | مؤثرات الآخرين
TVM_W_EMPTY | إفراغ
TVM_W_EXCHANGE_REQUESTS | طلبات التبادل
TVM_W_EXIT | خروج
TVM_W_FAR | بعيد
TVM_W_FEWER | أقل
TVM_W_FEWER_EFFECTS_IN_CROWDS | مؤثرات أقل في الزحام
TVM_W_FEWER_FRAMES_SAVE_THE_BATTERY. | إطارات أقل توفّر البطارية.
TVM_W_FEWER_POINTS_MAKE_THE_GAME_FASTER_AND_SOFTER. | نقاط أقل تجعل اللعبة أسرع وأنعم.
TVM_W_FILTERING | الترشيح
TVM_W_FLAGS_OF_PLAYERS | أعلام اللاعبين
TVM_W_FOLLOW_ME. | اتبعني.
TVM_W_FORTRESS_MARKS | علامات القلعة
TVM_W_FRAMES_A_SECOND | الإطارات في الثانية
TVM_W_FREE | حرة
TVM_W_FROM_ABOVE | من الأعلى
TVM_W_FULL | كاملة
TVM_W_GAME | اللعبة
TVM_W_GAME_GUIDE | دليل اللعبة
TVM_W_GLAIVE | رمح عريض
TVM_W_GLOW | التوهج
TVM_W_GO | اذهب
TVM_W_GOODBYE! | وداعًا!
TVM_W_GRAPHICS | الرسوم
TVM_W_HARP | قيثارة
TVM_W_HEAL,_PLEASE! | علاج من فضلك!
TVM_W_HELLO! | مرحبًا!
TVM_W_HELP,_PLEASE! | ساعدوني من فضلكم!
TVM_W_HIDE_FIGHTING_PETS | إخفاء حيوانات القتال
TVM_W_HIDE_GATHERING_PETS | إخفاء حيوانات الجمع
TVM_W_HIDE_THE_PHONE'S_BARS | إخفاء أشرطة الهاتف
TVM_W_HIDE_TRADE_PETS | إخفاء حيوانات التجارة
TVM_W_HIGH | عالٍ
TVM_W_HIGHEST | الأعلى
TVM_W_HOLD_TO_TALK | اضغط مطولًا للتحدث
TVM_W_HP_OVER_YOUR_HEAD. | HP فوق رأسك.
TVM_W_HUD_LAYOUT | تخطيط الواجهة
TVM_W_SKILLS_IN_ROWS | المهارات في صفوف
TVM_W_SQUARE_SLOTS | خانات مربعة
TVM_W_JOYSTICK_STAYS | عصا تحكم ثابتة
TVM_W_INVERTED | معكوس
TVM_W_ITEMS | الأغراض
TVM_W_I_AM_READY. | أنا جاهز.
TVM_W_KEEP_UNIQUES_SELECTED | إبقاء الوحش الفريد محددًا
TVM_W_KEYS | المفاتيح
TVM_W_LANGUAGE | اللغة
TVM_W_LENS_RINGS | هالات العدسة
TVM_W_LIGHTS | الأضواء
TVM_W_LONG_OPENING | افتتاحية طويلة
TVM_W_LOW | منخفض
TVM_W_LOWERS_THE_RESOLUTION_WHILE_A_FIGHT_NEEDS_IT. | يخفض الدقة عندما يحتاج القتال ذلك.
TVM_W_LV | مستوى
TVM_W_METAL | المعادن
TVM_W_MIDDLE | متوسط
TVM_W_MONSTERS | الوحوش
TVM_W_MOVING_CLOTH | حركة القماش
TVM_W_MUSIC | الموسيقى
TVM_W_MUSIC_OFF | كتم الموسيقى
TVM_W_NAME | الاسم
TVM_W_NAMES_OF_GUILDS | أسماء النقابات
TVM_W_NAMES_OF_ITEMS | أسماء الأغراض
TVM_W_NAMES_OF_MONSTERS | أسماء الوحوش
TVM_W_NAMES_OF_NPCS | أسماء NPC
TVM_W_NAMES_OF_PLAYERS | أسماء اللاعبين
TVM_W_NEAR | قريب
TVM_W_NORMAL | عادي
TVM_W_NOTHING_HERE_YET | لا شيء هنا بعد
TVM_W_NO_EFFECTS_OF_SKILLS | بلا مؤثرات للمهارات
TVM_W_NO_EFFECTS_ON_ITEMS | بلا مؤثرات للأغراض
TVM_W_NO_FRIEND_REQUESTS | بلا طلبات صداقة
TVM_W_NO_LIMIT | بلا حد
TVM_W_NO_NEWS_OF_MONSTERS | بلا أخبار الوحوش
TVM_W_NO_SHORTCUT_KEYS | بلا مفاتيح اختصار
TVM_W_NO_WALKING_BY_TAPS | بلا مشي بالنقر
TVM_W_ONLY_THE_STICK_AND_THE_KEYS_MOVE_YOU. | العصا والمفاتيح فقط تحركك.
TVM_W_ONLY_ONE_THING_CAN_BE_LINKED_IN_A_LINE. | يمكن ربط شيء واحد فقط في السطر.
TVM_W_OPEN_THE_GUIDE_BY_ITSELF | فتح الدليل تلقائيًا
TVM_W_OPTIONS | الخيارات
TVM_W_OTHERS_MAY_ASK_YOU_TO_JOIN_THEM. | يمكن للآخرين دعوتك للانضمام إليهم.
TVM_W_OTHERS_SEE_THAT_YOU_ARE_NEW,_AND_MAY_HELP. | يرى الآخرون أنك جديد، وقد يساعدونك.
TVM_W_OWN_PLACE | موقعي
TVM_W_PARTY_INVITATIONS | دعوات الفريق
TVM_W_PEOPLE | الأشخاص
TVM_W_PICTURE_DETAIL | تفاصيل الصورة
TVM_W_PLAYERS_SHOWN | اللاعبون الظاهرون
TVM_W_PLAY_IN_THE_BACKGROUND | اللعب في الخلفية
TVM_W_PRESS_A_KEY | اضغط مفتاحًا
TVM_W_QUALITY | الجودة
TVM_W_QUICK_PARTY_BUFFS | تعزيز سريع للفريق
TVM_W_QUICK_SLOT | خانة سريعة
TVM_W_REQUESTS | الطلبات
TVM_W_RESOLUTION | الدقة
TVM_W_RESTART | إعادة البدء
TVM_W_ROUND | دائرية
TVM_W_SAVE | حفظ
TVM_W_SELECT_UNIQUES | تحديد الوحوش الفريدة
TVM_W_SETS_EVERYTHING_BELOW_TO_WHAT_SUITS_THIS_DEVICE. | يضبط كل ما يلي بما يناسب هذا الجهاز.
TVM_W_SHADOWS | الظلال
TVM_W_SHOWN | ظاهر
TVM_W_SHOW_CRITICAL_HITS | إظهار الضربات الحرجة
TVM_W_SHOW_FRAMES_AND_PING | إظهار الإطارات والـping
TVM_W_SIGHT_RANGE | مدى الرؤية
TVM_W_SIZE | الحجم
TVM_W_SKILLS | المهارات
TVM_W_SMALL_WINDOW | نافذة صغيرة
TVM_W_SOUND | الصوت
TVM_W_SOUNDS | الأصوات
TVM_W_SOUNDS_OFF | كتم الأصوات
TVM_W_SPEAR | رمح
TVM_W_STAFF | عصا
TVM_W_STEPS,_STRIKES,_SPELLS_AND_BUTTONS. | الخطوات والضربات والتعاويذ والأزرار.
TVM_W_STOP | إيقاف
TVM_W_SURROUNDINGS | المحيط
TVM_W_SURROUNDINGS_OFF | كتم المحيط
TVM_W_SWORD | سيف
TVM_W_TAP_A_ROW,_THEN_PRESS_ITS_KEY._BACKSPACE_TAKES_IT_AWAY. | انقر صفًا ثم اضغط مفتاحه. مفتاح Backspace يزيله.
TVM_W_TAP_TWICE | انقر الشخصية المختارة مرتين للبدء فورًا.
TVM_W_THANK_YOU! | شكرًا!
TVM_W_THE_GAME_GOES_ON_IN_A_SMALL_PICTURE_OVER_OTHER_APPS. | تستمر اللعبة في صورة صغيرة فوق التطبيقات الأخرى.
TVM_W_THE_NEAREST_ONES_STAY_IN_VIEW. | يبقى الأقرب ظاهرًا.
TVM_W_THE_PARTY_HEARS_YOU_ONLY_WHILE_YOU_HOLD_THE_BUTTON. | يسمعك الفريق فقط أثناء الضغط على الزر.
TVM_W_TIPS | نصائح
TVM_W_TWO-HANDED_SWORD | سيف بيدين
TVM_W_UNLIMITED_ZOOM | تقريب بلا حد
TVM_W_VERY_FAR | بعيد جدًا
TVM_W_VERY_NEAR | قريب جدًا
TVM_W_VISIBILITY | الوضوح
TVM_W_VOICES | كلام الفريق
TVM_W_VOICE_SIGNS | رموز الصوت
TVM_W_WAIT_A_MOMENT. | انتظر لحظة.
TVM_W_WAND | صولجان
TVM_W_WAR | حرب
TVM_W_WARNING_SOUND | صوت التحذير
TVM_W_WARN_AT_LOW_HP | تحذير عند انخفاض HP
TVM_W_WARN_AT_LOW_MP | تحذير عند انخفاض MP
TVM_W_WATER_DETAIL | تفاصيل الماء
TVM_W_WATER_REFLECTION | انعكاس الماء
TVM_W_WELCOME | مرحبًا بك في الوادي
TVM_W_WHAT_OTHER_CHARACTERS_DO_IS_DRAWN_WITH_LESS_SHOW. | تُرسم أفعال الشخصيات الأخرى ببهرجة أقل.
TVM_W_WHAT_YOUR_PARTY_SAYS. | ما يقوله فريقك.
TVM_W_WHISPERS | الهمسات
TVM_W_WIND,_WATER_AND_BIRDS. | الرياح والماء والطيور.
TVM_W_YOUR_BARS | أشرطتك
TVM_W_YOUR_NAME | اسمك
TVM_W_YOUR_OWN | إعداداتك
)";

}  // namespace gamedata::words
