/*
 * Holds the short Russian labels and notices of the in-game windows, such as stats, gold, party,
 * guild and whisper, as one constant table of key and text rows. A key is the English phrase in
 * capitals with underscores for spaces, so it also tells a translator what the row means.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// Punctuation belongs to the key: TVM_W_JOIN_THIS_PARTY? keeps its question mark and
// TVM_W_THIS_IS_NOT_POSSIBLE_NOW. its full stop, so tidying one changes the key itself. These rows
// hold no placeholders; a number or name shown beside a label has to come from elsewhere. Many
// texts are clipped, such as "Макс." and "След. уровень", which keeps labels short.
const std::string_view RussianWindows = R"(
TVM_W_ACADEMY | Академия
TVM_W_ALL | Все
TVM_W_AMOUNT | Количество
TVM_W_AUTO_SKILLS | Автонавыки
TVM_W_AUTO_STATS | Автостаты
TVM_W_AVATAR | Костюм
TVM_W_BLOCK | Блок
TVM_W_BLOCKED | Заблокирован
TVM_W_CAST | Применение
TVM_W_CHANNEL | Канал
TVM_W_CHARACTERS | Персонажи
TVM_W_CHOOSE_SOMEBODY_TO_WHISPER_TO. | Выберите, кому шептать.
TVM_W_COOLDOWN | Перезарядка
TVM_W_CRITICAL | Крит
TVM_W_DEGREE | Ступень
TVM_W_DEPOSIT_GOLD | Положить золото
TVM_W_DROP | Бросить
TVM_W_DROP_GOLD | Бросить золото
TVM_W_DURABILITY | Прочность
TVM_W_EXP | Опыт
TVM_W_FINE | Хорошее
TVM_W_FREE_POINTS | Свободные очки
TVM_W_FROM_LEVEL | С уровня
TVM_W_GAINS | Добыча
TVM_W_GUILD | Гильдия
TVM_W_HEALS | Лечит
TVM_W_HEALTH | Здоровье
TVM_W_HEARD_AGAIN | Снова слышен
TVM_W_HITS | Удары
TVM_W_HOW_MANY | Сколько
TVM_W_HUNTER | Охотник
TVM_W_JOB | Профессия
TVM_W_JOIN_THIS_PARTY? | Вступить в эту группу?
TVM_W_LASTS | Длится
TVM_W_LEARN | Изучить
TVM_W_LEVEL | Уровень
TVM_W_LINK_TO_CHAT | В чат
TVM_W_MANA | Мана
TVM_W_MAX | Макс.
TVM_W_NEXT_LEVEL | След. уровень
TVM_W_NONE | Нет
TVM_W_OTHERS | Прочее
TVM_W_PARTY | Группа
TVM_W_PHRASES | Фразы
TVM_W_PRICE | Цена
TVM_W_RANGE | Дальность
TVM_W_RARE | Редкое
TVM_W_RATIO | Доли
TVM_W_SEND | Отправить
TVM_W_SHARE_LOCATION | Показать место
TVM_W_SILK | Шёлк
TVM_W_SKILL_POINTS | Очки навыков
TVM_W_SPLIT | Разделить
TVM_W_STATES | Статусы
TVM_W_STAY_IN_THE_GAME | Остаться в игре
TVM_W_TAKE_GOLD | Взять золото
TVM_W_TAKE_OFF | Снять
TVM_W_THERE_IS_NO_SUCH_COMMAND. | Такой команды нет.
TVM_W_THESE_WORDS_ARE_NOT_ALLOWED. | Эти слова запрещены.
TVM_W_THIEF | Вор
TVM_W_THIS_IS_NOT_POSSIBLE_NOW. | Сейчас это невозможно.
TVM_W_TRADER | Торговец
TVM_W_UNION | Союз
TVM_W_USE | Применить
TVM_W_VALUE | Стоимость
TVM_W_WEAR | Надеть
TVM_W_WHISPER | Шёпот
TVM_W_WORN | Надето
TVM_W_YOU_HAVE_NO_SUCH_CHANNEL. | У вас нет такого канала.
)";

}  // namespace gamedata::words
