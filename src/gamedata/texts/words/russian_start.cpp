/*
 * Supplies the Russian wording for what a player meets before the game world: update check, PIN
 * screens, lost connections, region state, download and install, patching, file repair and login.
 * No logic runs here; the whole table is one constant text that other code can read through a
 * string_view. A row holds a key, a bar with a space on both sides, and the Russian text. The key
 * is the link to the rest of the program, so the text may be reworded freely while the key has to
 * stay as spelled.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// The raw literal takes everything up to the closing parenthesis and quote as it stands: a
// backslash would be shown as a character, and the text begins and ends with a line break, so a
// reader meets an empty first line. Placeholders have to keep their number, type and order, since
// printf-style filling goes by position. TVM_PASSCODE_LENGTH takes the lower bound first: 4 and 8
// give "от 4 до 8 символов". TVM_INST_SPACE takes the space needed, then the space free; swapping
// them would still format but tell the player the opposite.
const std::string_view RussianStart = R"(
TVM_START_CHECKING | Проверка обновлений…
TVM_PASSCODE_MENU | Сменить PIN-код
TVM_PASSCODE_CHECKING | Проверка...
TVM_PASSCODE_NO_ANSWER | Сервер не отвечает. Попробуйте ещё раз.
TVM_PASSCODE_TITLE | Код доступа
TVM_PASSCODE_PIN | PIN-код
TVM_PASSCODE_CONFIRM | Повторите PIN-код
TVM_PASSCODE_CURRENT | Текущий PIN-код
TVM_PASSCODE_NEW | Новый PIN-код
TVM_PASSCODE_HINT | Введите PIN-код, чтобы войти в игру.
TVM_PASSCODE_CREATE_HINT | Придумайте PIN-код для защиты аккаунта. Он нужен при каждом входе.
TVM_PASSCODE_CHANGE_OLD | Чтобы сменить PIN-код, введите текущий.
TVM_PASSCODE_CHANGE_NEW | Введите новый PIN-код дважды.
TVM_PASSCODE_UNLOCK | Открыть
TVM_PASSCODE_CREATE | Создать
TVM_PASSCODE_MODIFY | Изменить
TVM_PASSCODE_REMEMBER | Больше не спрашивать на этом устройстве.
TVM_PASSCODE_FORGET | Забыть все запомненные устройства.
TVM_PASSCODE_LENGTH | Длина PIN-кода: от %d до %d символов.
TVM_PASSCODE_MISMATCH | PIN-коды не совпадают.
TVM_NET_NOT_ANSWERING | Сервер сейчас не отвечает. Попробуйте через несколько минут.
TVM_NET_RECONNECT_FAILED | Не удалось снова подключиться к серверу. Войдите ещё раз.
TVM_NET_RECONNECT_TRY | Попытка %d из %d
TVM_NET_RECONNECTING | Связь с сервером потеряна. Подключаемся снова...
TVM_NET_NO_INTERNET | Нет подключения к интернету. Проверьте его и попробуйте ещё раз.
TVM_NET_SERVER_CLOSED | Сервер сейчас закрыт. Попробуйте через несколько минут.
TVM_REGION | Регион
TVM_REGION_CLOSED | Закрыт
TVM_REGION_BUSY | Загружен
TVM_APP_UPDATE_NEEDED | Нужна новая версия игры. Обновите её и запустите снова.
TVM_APP_UPDATE_BUTTON | Обновить
TVM_INST_CHECKING | Проверка файлов игры…
TVM_INST_STEP_DOWNLOAD | Загрузка...
TVM_INST_STEP_INSTALL | Установка
TVM_INST_DOWNLOADING | Загрузка файлов игры
TVM_INST_INSTALLING | Установка файлов игры
TVM_INST_RESUMES | Если связь прервётся, загрузка продолжится с того же места.
TVM_INST_NEED | Нужно загрузить файлы игры: %s.
TVM_INST_SPACE | Нужно места: %s (сейчас свободно: %s)
TVM_INST_WIFI | Рекомендуется Wi-Fi
TVM_INST_MOBILE_DATA | Без Wi-Fi могут расходоваться мобильные данные.
TVM_INST_DOWNLOAD | Загрузить
TVM_INST_LEFT | Осталось около %s
TVM_INST_NOT_FINISHED | Загрузка не завершена. Попробуйте ещё раз.
TVM_INST_KEPT | Загруженное сохранено: продолжим с того же места.
TVM_INST_NO_HOST | Сервер загрузки игры недоступен.
TVM_INST_NO_INTERNET | Нет подключения к интернету.
TVM_INST_NO_SPACE | Не удалось установить: не хватает места.
TVM_INST_CHECK_NET | Проверьте подключение к интернету и попробуйте ещё раз.
TVM_INST_AUTO | Продолжится само, когда связь восстановится.
TVM_INST_AT_LEAST | Нужно не меньше %s свободного места.
TVM_INST_DONE | Установка завершена
TVM_PATCH_TRY_AGAIN | Повторить
TVM_PATCH_NOT_FINISHED | Установка патча не завершена. Попробуйте ещё раз.
TVM_PATCH_CANCELLED | Обновление не завершено.
TVM_REPAIR_CHECKED | Проверено файлов: %d / %d
TVM_REPAIR_REPAIRING | Восстановление файлов игры
TVM_REPAIR_DONE | Восстановление завершено
TVM_REPAIR_FINE | Все файлы игры в порядке.
TVM_REPAIR_STARTING | Запуск игры…
TVM_REPAIR_NOT_FINISHED | Восстановление не завершено. Попробуйте ещё раз.
TVM_REPAIR_NOT_OURS | Эти файлы загрузила не игра, поэтому она не может их восстановить.
TVM_REPAIR_ASK | Проверить и восстановить файлы игры?
TVM_REPAIR_EVERY | Проверяется каждый файл; недостающие и повреждённые загружаются заново.
TVM_REPAIR_PATCH | После восстановления снова загрузится последнее обновление.
TVM_REPAIR_TIME | Это может занять несколько минут.
TVM_LOGIN_REPAIR | Починить
TVM_LOGIN_ID | Логин
TVM_LOGIN_PW | Пароль
TVM_LOGIN_SERVER | Сервер
TVM_LOGIN_CONNECT | Войти
TVM_LOGIN_EXIT | Выход
TVM_LOGIN_TYPE | Тип
TVM_LOGIN_MACRO | Макрос
TVM_LOGIN_VERSION | Версия %s
TVM_LOGIN_READY | Введите логин и пароль.
)";

}  // namespace gamedata::words
