/*
 * Holds the Russian wording for messages, questions, menus and settings during play, with the same
 * keys in the same order as the Korean play table. Many sentences are built around values inserted
 * later, and the wording is arranged so that Russian case and number endings stay right whatever
 * is inserted. Some rows are not sentences but lower-case pieces meant to stand inside or beside
 * other text, such as группа, друг and шёлка. A rewording therefore has to be read with sample
 * values in place, and pieces have to be checked against the sentences they fit into.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// Names follow a noun that carries the case, as in игроку {0} or игрока %s, so the name itself
// needs no ending. Counts follow a colon: перемещений: %d reads right for 1, 2 and 5, which would
// otherwise need three noun forms. TVM_BOUNTY_PREMIUM and TVM_BOUNTY_GIFT are in the genitive to
// fit after an amount, so 50 and шёлка in TVM_BOUNTY_ASKED give Ставка: 50 шёлка.
// TVM_SPD_TOAST_PROGRESS takes both halves as %s, unlike the %d counts of the sorting rows.
// TVM_REFUSED occurs twice with one text; keep both alike.
const std::string_view RussianPlay = R"(
TVM_USED_DRAUGHT | Вы приняли: %s.
TVM_USED_ITEM | Вы применили: %s.
TVM_ITEMERR_GONE | Этого там больше нет.
TVM_ITEMERR_NOT_NOW | Сейчас с этим предметом так нельзя.
TVM_ITEMERR_WRONG_ITEM | Этот предмет не подходит.
TVM_ITEMERR_TOO_FAR | Это слишком далеко.
TVM_REFUSED | Это невозможно.
TVM_SHARELOC_NO_FORTRESS | В крепости нельзя показать своё место.
TVM_SHARELOC_NO_MURDER | Убийцам это недоступно.
TVM_SHARELOC_NO_OFF | Показ места сейчас отключён.
TVM_SHARELOC_NO_OLD_GAME | Обновите игру, чтобы показать своё место.
TVM_SHARELOC_NO_DUNGEON | В подземелье нельзя показать своё место.
TVM_SHARELOC_NO_TOO_FAST | Подождите немного, прежде чем снова показать своё место.
TVM_SHARELOC_NO_TOO_MANY | Вы слишком часто показывали своё место. Попробуйте позже.
TVM_SHARELOC_NO_CLOSED | Эта область закрыта.
TVM_SHARELOC_NO_SELF | Нельзя показать своё место самому себе.
TVM_SHARELOC_NO_PLACE | Здесь нельзя показать своё место.
TVM_SHARELOC_NO_OFFLINE | Этот игрок не в сети.
TVM_SHARELOC_NO_COMBAT | В бою это невозможно.
TVM_SHARELOC_NO_TARGET_GAME | У этого игрока слишком старая версия игры для показа места.
TVM_SHARELOC_NO_DEAD | Это невозможно, пока вы мертвы.
TVM_SHARELOC_NO_FRIEND | Показать своё место можно только группе и друзьям.
TVM_SHARELOC_NO_BUSY | Вы заняты чем-то другим.
TVM_SHARELOC_NO_LOADING | Подождите, пока загрузится область.
TVM_SHARELOC_NO_UNAVAILABLE | Сейчас нельзя показать ваше место.
TVM_SHARELOC_NO_HIDDEN | Нельзя показать своё место, пока вы невидимы.
TVM_SHARELOC_NO_JOB | В режиме профессии нельзя показать своё место.
TVM_SHARELOC_NO_UNIQUE | Рядом с уникальным монстром это невозможно.
TVM_SHARELOC_NO_PVP | В PvP-плаще это невозможно.
TVM_SHARELOC_NO_JOB_NEAR | Слишком близко к этому месту игрок в режиме профессии.
TVM_SHARELOC_NO_GONE | Этот игрок уже ушёл оттуда.
TVM_SHARELOC_NO_EVENT | Во время события это невозможно.
TVM_SHARELOC_NO_SCROLL | Нужен свиток обратного возврата.
TVM_SHARELOC_NO_OTHER | Ваше место не показано. Попробуйте позже.
TVM_SHARELOC_NOBODY | Никого из вашей группы и друзей нет в сети.
TVM_SHARELOC_PARTY | группа
TVM_SHARELOC_FRIEND | друг
TVM_SHARELOC_PICK | Кому показать место
TVM_SHARELOC_SENT | Вы показали своё место игроку {0}.
TVM_SHARELOC_SOMEWHERE | неизвестное место
TVM_SHARELOC_LINE | {0} сейчас здесь: {1}
TVM_SHARELOC_USED | Вы уже использовали это место.
TVM_SHARELOC_EXPIRED | Это место уже устарело.
TVM_SHARELOC_ASK | Идти к игроку {0} ({1})?
TVM_SHARELOC_REVERSE | Свиток
TVM_SHARELOC_WALK | Пешком
TVM_SHARELOC_WALK_LABEL | К игроку {0}
TVM_WINTER_EXCHANGE | Обменять W, I, N, T, E, R на подарок.
TVM_VOICE_CALL | Голосовой звонок
TVM_VOICE_LEAVE | Завершить
TVM_VOICE_PARTY_CALL | Звонок группы
TVM_VOICE_LEFT | Вы вышли из звонка группы.
TVM_VOICE_PREMIUM | Звонки группы доступны премиум-игрокам.
TVM_VOICE_FULL | Все голосовые линии сейчас заняты. Попробуйте чуть позже.
TVM_VOICE_OFF | Звонки группы сейчас отключены.
TVM_VOICE_NOT_READY | Попробуйте чуть позже.
TVM_VOICE_NOT_SET_UP | На этом сервере пока нет звонков группы.
TVM_VOICE_NO_PARTY | Вступите в группу, чтобы начать звонок.
TVM_VOICE_LEVEL | Звонки группы открываются на уровне %d.
TVM_VOICE_ENDED | Звонок завершён: вы больше не в группе.
TVM_VOICE_CLOSED | Звонок группы закрыт.
TVM_VOICE_ROOM_FULL | В звонке этой группы нет мест.
TVM_VOICE_KICKED | Вас удалили из звонка группы. Чуть позже можно войти снова.
TVM_VOICE_FAILED | Не удалось подключиться к звонку. Попробуйте ещё раз.
TVM_VOICE_MIC_DENIED | Чтобы говорить, разрешите игре микрофон в настройках телефона. Слушать можно и так.
TVM_VOICE_SPEAKER | Звук звонка: громкая связь
TVM_VOICE_EARPIECE | Звук звонка: динамик у уха (поднесите телефон к уху)
TVM_VOICE_MUTED | Вы больше не слышите игрока %s.
TVM_VOICE_UNMUTED | Вы снова слышите игрока %s.
TVM_VOICE_JOINED | Вы вошли в звонок группы.
TVM_BOUNTY_CHALLENGE | Вызвать
TVM_BOUNTY_PREMIUM | шёлка
TVM_BOUNTY_GIFT | подарочного шёлка
TVM_BOUNTY_BET | Ставка против [%s]: сколько %s?
TVM_BOUNTY_BAD_AMOUNT | Введите количество шёлка числом.
TVM_BOUNTY_ASKED | [%s] вызывает вас на PvP. Ставка: %s %s. Принять?
TVM_SPD_TITLE | Ежедневные квесты SP
TVM_SPD_CLAIM | Забрать
TVM_SPD_TOAST_READY | Ежедневный квест SP выполнен! Заберите SP у NPC ежедневных квестов SP.
TVM_SPD_TOAST_PROGRESS | Ежедневный квест SP: %s/%s
TVM_MENU_AUTO_POTION | Автозелья
TVM_MENU_CUSTOM_TITLE | Свой титул
TVM_MENU_BATTLE_ZONE | Зона боя
TVM_MENU_JACKPOT | JackPot
TVM_MENU_JOIN_US | Сообщество
TVM_MENU_JOIN_US_SUB | новости, события, помощь
TVM_GS_TAB_SETTINGS | Настройки
TVM_GS_ORDER_STARTED | Наводим порядок в хранилище гильдии...
TVM_GS_ORDER_ENDED | Хранилище гильдии в порядке (перемещений: %d).
TVM_GS_SORT_STARTED | Сортируем хранилище гильдии...
TVM_GS_SORT_ENDED | Хранилище гильдии отсортировано (перемещений: %d).
TVM_GS_UNIQUE_RANGE | Рядом уникальный монстр
TVM_GS_UNIQUE_SPAWN | Появился уникальный монстр
TVM_GS_ATTACKED | Вас атакует игрок
TVM_GS_ATTACKED_JOB | Вас атакует игрок в режиме профессии
TVM_GS_ALCHEMY_DONE | Алхимия завершена
TVM_CL_CAPTION | Изменения
TVM_WEAPONSET_TITLE | Набор оружия
TVM_WEAPONSET_IN_HAND | В руках
TVM_WEAPONSET_EMPTY_HANDS | У вас в руках нет оружия.
TVM_WEAPONSET_SAVE | Сохранить
TVM_WEAPONSET_CLEAR | Очистить
TVM_PB_MOVE_STARTED | Переносим вещи питомца в инвентарь...
TVM_PB_MOVE_FULL | Инвентарь полон (перемещений: %d).
TVM_PB_MOVE_ENDED | Вещи питомца перенесены (перемещений: %d).
TVM_PB_ORDER_STARTED | Наводим порядок в инвентаре питомца...
TVM_PB_ORDER_ENDED | Инвентарь питомца в порядке (перемещений: %d).
TVM_PB_SORT_STARTED | Сортируем инвентарь питомца...
TVM_PB_SORT_ENDED | Инвентарь питомца отсортирован (перемещений: %d).
TVM_BOOST_NO_OFF | Свитки усиления сейчас отключены.
TVM_BOOST_NO_READY | Свиток сейчас нельзя применить. Попробуйте через минуту.
TVM_BOOST_NO_KIND | Этот свиток не подходит к этому предмету.
TVM_BOOST_NO_ALREADY | Этот предмет уже усилен.
TVM_BOOST_NO_EMPTY | Нет предмета для усиления.
TVM_BOOST_NO_BUSY | Подождите немного и попробуйте ещё раз.
TVM_RSHOP_END_TIME | Магазин закрылся: время вышло.
TVM_RSHOP_END_MOVED | Магазин закрылся: вы отошли.
TVM_RSHOP_END_DIED | Магазин закрылся: вы погибли.
TVM_RSHOP_END_STATE | Магазин закрылся: в вашем состоянии он не может работать.
TVM_RSHOP_END_PLACE | Магазин закрылся: здесь он не может работать.
TVM_RSHOP_END_COMBAT | Магазин закрылся: вы в бою.
TVM_RSHOP_END_SERVER | Сервер закрыл магазин.
TVM_RSHOP_NO_JOB | В режиме профессии нельзя открыть магазин.
TVM_RSHOP_NO_DEAD | Нельзя открыть магазин, пока вы мертвы.
TVM_RSHOP_NO_RIDE | Сначала слезьте с маунта.
TVM_RSHOP_NO_BUSY | Сначала закончите обмен, торговлю в лавке или разговор.
TVM_RSHOP_NO_CAST | Нельзя открыть магазин во время применения навыка.
TVM_RSHOP_NO_PVP | В PvP-плаще нельзя открыть магазин.
TVM_RSHOP_NO_COMBAT | В бою нельзя открыть магазин.
TVM_RSHOP_NO_MURDER | Убийцам нельзя открыть магазин.
TVM_RSHOP_NO_HIDDEN | Нельзя открыть магазин, пока вы невидимы.
TVM_RSHOP_NO_PLACE | Здесь нельзя открыть магазин.
TVM_RSHOP_NO_LOGOUT | Вы выходите из игры.
TVM_RSHOP_NO_MOVING | Чтобы открыть магазин, остановитесь.
TVM_RSHOP_NO_OFF | Магазин сейчас отключён.
TVM_RSHOP_NO_OPEN | Магазин уже открыт.
TVM_RSHOP_REFUSED | Сейчас магазин открыть нельзя.
TVM_RSHOP_EMPTY | В этом магазине нет товаров.
TVM_MSWAP_CONFIRM | Обменять «%s» на «%s»? Сохранится только плюс. Синие опции и статы пропадут.
TVM_MSWAP_NO_AGAIN | Примените свиток ещё раз. Ничего не изменилось.
TVM_MSWAP_NO_READY | Обмен сейчас недоступен. Попробуйте через минуту. Ничего не изменилось.
TVM_MSWAP_NO_STATE | Сейчас нельзя обменять оружие: вы должны быть живы, без режима профессии, маунта, PvP-плаща, фиолетового или красного имени, боя, обмена, лавки, окна NPC и применения навыка.
TVM_MSWAP_NO_PLACE | Нельзя на событиях, аренах, в крепостях и подземельях: только в городе.
TVM_MSWAP_NO_LOADING | Подождите, пока загрузится область, и попробуйте ещё раз.
TVM_MSWAP_NO_OFF | Обмен оружия сейчас отключён. Ничего не изменилось.
TVM_MSWAP_NO_PENDING | Подождите: прошлый обмен ещё не завершён.
TVM_MSWAP_NO_TOWN | Обменять оружие можно только в городе.
TVM_MSWAP_NO_WEAPON | Обменять можно только привязанное оружие Seal of Moon D9 (которое нельзя передать). Другое оружие, щиты и украшения нельзя.
TVM_MSWAP_NO_SAME | Выберите другой вид оружия.
TVM_MSWAP_NO_TARGET | Это оружие нельзя обменять на такой вид.
TVM_MSWAP_NO_WORN | Сначала снимите оружие: оно должно быть в сумке.
TVM_MSWAP_NO_SLOT | Сначала переложите оружие на более раннюю страницу сумки.
TVM_MSWAP_NO_BOOST | Подождите, пока закончится свиток усиления на этом оружии.
TVM_MSWAP_NO_REFUSED | В обмене отказано. Оружие и свиток не изменились.
TVM_MSWAP_NO_EUROPE | Европейское оружие пока нельзя обменять.
TVM_MSWAP_DONE | Ваше оружие теперь: %s (+%d). Синие опции и статы пусты.
TVM_MSWAP_TITLE | Обмен оружия Moon
TVM_MSWAP_PICK | 1. Выберите оружие Seal of Moon D9
TVM_MSWAP_TARGET | 2. Выберите новый вид оружия
TVM_MSWAP_NONE | В сумке нет привязанного оружия Seal of Moon D9. Если оно надето, сначала снимите его.
TVM_MSWAP_RULE | Сохраняется только плюс (+5 останется +5, +7 останется +7). Все синие опции и статы удаляются. Только оружие, которое нельзя передать, и только в городе.
TVM_MSWAP_BUTTON | Обменять
TVM_RENAME_ASK | Новое имя персонажа (от 2 до 12 знаков: A-Z, 0-9, _)
TVM_RENAME_DONE | Ваше новое имя: %s. Сейчас вы выйдете из игры: войдите снова.
TVM_RENAME_NO_BUSY | Подождите немного и попробуйте ещё раз. Свиток не потрачен.
TVM_RENAME_NO_OFF | Свиток смены имени сейчас отключён. Свиток не потрачен.
TVM_RENAME_NO_READY | Имя сейчас нельзя сменить. Попробуйте через минуту. Свиток не потрачен.
TVM_RENAME_NO_RULES | В имени должно быть от 2 до 12 знаков: только A-Z, a-z, 0-9 и _.
TVM_RENAME_NO_TAKEN | Это имя уже занято.
TVM_RENAME_NO_WORD | Это имя запрещено.
TVM_RENAME_NO_STATE | Сначала выйдите из группы, обмена, лавки, режима профессии, события или войны гильдий (и будьте живы).
TVM_RENAME_NO_SAME | Вас уже так зовут.
TVM_SILK_PRICE_BUSY | Цена этого предмета в шёлке ещё назначается. Попробуйте чуть позже.
TVM_SILK_STALL_CONFIRM | Вы смотрите лавку с ценами в шёлке. Любая покупка оплачивается шёлком!
TVM_W_LIST | Список
TVM_W_NEW_LETTER | Новое письмо
TVM_GUILD_PING_BUTTON | Пинг гильдии
TVM_GUILD_PING_LINE | Отметка на карте от игрока %s.
TVM_PARTY_PING_BUTTON | Пинг группе
TVM_PARTY_PING_LINE | [Группа] Отметка на карте от игрока %s.
TVM_EXCHANGE_WAIT | Подождите %d сек., прежде чем просить снова.
TVM_STALL_OFF_CONFIRM | Оставить лавку открытой, пока вы не в сети? Вы выйдете из игры.
TVM_STALL_OFF_NO_ITEMS | В вашей лавке нет товаров.
TVM_STALL_OFF_NOT_OPEN | Сначала откройте лавку.
TVM_STALL_OFF_SUCCESS | Ваша лавка остаётся открытой. Сейчас вы выйдете из игры.
TVM_STALL_OFF_LOCKED | Ваш персонаж сейчас заблокирован.
TVM_STALL_OFF_IP_LIMIT | С вашего подключения открыто слишком много офлайн-лавок.
TVM_STALL_OFF_LEVEL | Ваш уровень слишком мал для офлайн-лавки.
TVM_STALL_OFF_TOWN | Офлайн-лавки возможны только в городе.
TVM_STALL_OFF_PREMIUM | Офлайн-лавки доступны премиум-игрокам.
TVM_STALL_OFF_SERVER_FULL | Сейчас слишком много офлайн-лавок.
TVM_STALL_OFF_DEVICE | На этом устройстве уже есть офлайн-лавка.
TVM_STALL_OFF_FAILED | Не удалось открыть офлайн-лавку. Попробуйте позже.
TVM_STALL_OFF_LOGIN_ASK | Этот персонаж держит офлайн-лавку. Закрыть её и войти?
TVM_STALL_OFF_LOGIN_WAIT | Закрываем вашу офлайн-лавку...
TVM_CHAT_GLOBAL | Мировой
TVM_CHAT_SEND | Отправить
TVM_PF_NO_PET | Питомец-сборщик не призван.
TVM_REFUSED | Это невозможно.
TVM_EXCHANGE_REFUSED | В обмене отказано.
TVM_FRIEND_ASKED | Вы предлагаете дружбу игроку %s.
TVM_FOLLOWING | Вы следуете за игроком %s.
TVM_W_GLOBAL | Мировой
TVM_W_MENU | Меню
TVM_W_EXTRAS | Ещё
TVM_W_YOU_HEAR_WHISPERS. | Вы слышите шёпот.
TVM_W_YOU_HEAR_NO_WHISPERS. | Вы не слышите шёпот.
TVM_W_YOU_HAVE_NO_SUCH_SCROLL. | У вас нет такого свитка.
TVM_W_YOU_HAVE_NO_SUCH_PET_HERE. | У вас здесь нет такого питомца.
OMBRELIS_UI_MENU_BUTTON_CHEST_TEXT | Сундук вещей
OMBRELIS_UI_MENU_BUTTON_TITLE_MANAGER_TEXT | Титулы
OMBRELIS_UI_MENU_BUTTON_ACHIEVEMENTS_TEXT | Достижения
OMBRELIS_UI_MENU_BUTTON_RANKING_TEXT | ТОП рейтинг
OMBRELIS_UI_MENU_BUTTON_UNIQUE_HISTORY_TEXT | История уников
OMBRELIS_UI_MENU_BUTTON_SCHEDULES_TEXT | График событий
OMBRELIS_UI_MENU_BUTTON_POINTS_TEXT | Очки
TVM_W_ACTIONS | Действия
TVM_W_ACTION_SHORTCUTS | Кнопки действий
TVM_W_ADAPT_RESOLUTION | Менять разрешение
TVM_W_ALERT:_ALCHEMY_DONE | Сигнал: алхимия готова
TVM_W_ALERT:_ATTACKED_ON_A_JOB | Сигнал: атака в профессии
TVM_W_ALERT:_UNDER_ATTACK | Сигнал: вас атакуют
TVM_W_ALERT:_UNIQUE_APPEARED | Сигнал: появился уник
TVM_W_ALERT:_UNIQUE_NEAR | Сигнал: уник рядом
TVM_W_ALL_PLAYERS | Все игроки
TVM_W_APPLY | Применить
TVM_W_AREAS | Области
TVM_W_AUTOMATIC | Авто
TVM_W_AXES | Топоры
TVM_W_A_TAP_ON_A_MEMBER'S_BAR_BUFFS_THAT_ONE. | Нажмите на полоску участника, чтобы наложить на него баффы.
TVM_W_BARS_OF_MONSTERS | Полоски монстров
TVM_W_BARS_OF_PETS | Полоски питомцев
TVM_W_BARS_OF_THE_PARTY | Полоски группы
TVM_W_BATTERY_SAVER | Экономия заряда
TVM_W_BEGINNER'S_MARK | Знак новичка
TVM_W_BEHIND_YOU | За спиной
TVM_W_BLADE | Клинок
TVM_W_BOW | Лук
TVM_W_BRIGHTNESS | Яркость
TVM_W_CAMERA | Камера
TVM_W_CAMERA_SPEED | Скорость камеры
TVM_W_CAMERA_TURNS | Поворот камеры
TVM_W_CAN'T_BE_TRADED | Нельзя передать
TVM_W_CANCEL | Отмена
TVM_W_CHOOSE_A_PLACE. | Выберите место.
TVM_W_COUNTS_FROM_THE_NEXT_START_ON. | Действует со следующего запуска.
TVM_W_CROSSBOW | Арбалет
TVM_W_CUSTOM | Своё
TVM_W_DAGGER | Кинжал
TVM_W_DAMAGE_ONLY | Только урон
TVM_W_DEFAULT | Сбросить
TVM_W_DISPLAY | Экран
TVM_W_EFFECTS | Эффекты
TVM_W_EFFECTS_OF_OTHERS | Эффекты других
TVM_W_EMPTY | Очистить
TVM_W_EXCHANGE_REQUESTS | Запросы обмена
TVM_W_EXIT | Выход
TVM_W_FAR | Далеко
TVM_W_FEWER | Меньше
TVM_W_FEWER_EFFECTS_IN_CROWDS | Меньше эффектов в толпе
TVM_W_FEWER_FRAMES_SAVE_THE_BATTERY. | Меньше кадров: меньше расход заряда.
TVM_W_FEWER_POINTS_MAKE_THE_GAME_FASTER_AND_SOFTER. | Чем меньше точек, тем игра быстрее, а картинка мягче.
TVM_W_FILTERING | Фильтрация
TVM_W_FLAGS_OF_PLAYERS | Флаги игроков
TVM_W_FOLLOW_ME. | За мной.
TVM_W_FORTRESS_MARKS | Знаки крепостей
TVM_W_FRAMES_A_SECOND | Кадров в секунду
TVM_W_FREE | Свободно
TVM_W_FROM_ABOVE | Сверху
TVM_W_FULL | Полные
TVM_W_GAME | Игра
TVM_W_GAME_GUIDE | Гид по игре
TVM_W_GLAIVE | Глефа
TVM_W_GLOW | Свечение
TVM_W_GO | Идти
TVM_W_GOODBYE! | Пока!
TVM_W_GRAPHICS | Графика
TVM_W_HARP | Арфа
TVM_W_HEAL,_PLEASE! | Подлечите!
TVM_W_HELLO! | Привет!
TVM_W_HELP,_PLEASE! | Помогите!
TVM_W_HIDE_FIGHTING_PETS | Скрыть боевых питомцев
TVM_W_HIDE_GATHERING_PETS | Скрыть сборщиков
TVM_W_HIDE_THE_PHONE'S_BARS | Скрыть панели телефона
TVM_W_HIDE_TRADE_PETS | Скрыть торговых питомцев
TVM_W_HIGH | Высоко
TVM_W_HIGHEST | Максимум
TVM_W_HOLD_TO_TALK | Говорить по кнопке
TVM_W_HP_OVER_YOUR_HEAD. | HP над головой.
TVM_W_HUD_LAYOUT | Вид HUD
TVM_W_SKILLS_IN_ROWS | Умения рядами
TVM_W_SQUARE_SLOTS | Квадратные ячейки
TVM_W_JOYSTICK_STAYS | Джойстик на месте
TVM_W_INVERTED | Наоборот
TVM_W_ITEMS | Предметы
TVM_W_I_AM_READY. | Можно начинать.
TVM_W_KEEP_UNIQUES_SELECTED | Держать уников в цели
TVM_W_KEYS | Клавиши
TVM_W_LANGUAGE | Язык
TVM_W_LENS_RINGS | Блики объектива
TVM_W_LIGHTS | Свет
TVM_W_LONG_OPENING | Длинная заставка
TVM_W_LOW | Низко
TVM_W_LOWERS_THE_RESOLUTION_WHILE_A_FIGHT_NEEDS_IT. | Снижает разрешение, пока этого требует бой.
TVM_W_LV | Ур.
TVM_W_METAL | Металл
TVM_W_MIDDLE | Средне
TVM_W_MONSTERS | Монстры
TVM_W_MOVING_CLOTH | Движение ткани
TVM_W_MUSIC | Музыка
TVM_W_MUSIC_OFF | Без музыки
TVM_W_NAME | Имя
TVM_W_NAMES_OF_GUILDS | Названия гильдий
TVM_W_NAMES_OF_ITEMS | Названия предметов
TVM_W_NAMES_OF_MONSTERS | Имена монстров
TVM_W_NAMES_OF_NPCS | Имена NPC
TVM_W_NAMES_OF_PLAYERS | Имена игроков
TVM_W_NEAR | Близко
TVM_W_NORMAL | Обычно
TVM_W_NOTHING_HERE_YET | Здесь пока пусто
TVM_W_NO_EFFECTS_OF_SKILLS | Без эффектов навыков
TVM_W_NO_EFFECTS_ON_ITEMS | Без эффектов на вещах
TVM_W_NO_FRIEND_REQUESTS | Без заявок в друзья
TVM_W_NO_LIMIT | Без лимита
TVM_W_NO_NEWS_OF_MONSTERS | Без вестей о монстрах
TVM_W_NO_SHORTCUT_KEYS | Без горячих клавиш
TVM_W_NO_WALKING_BY_TAPS | Не ходить по нажатию
TVM_W_ONLY_THE_STICK_AND_THE_KEYS_MOVE_YOU. | Вас двигают только стик и клавиши.
TVM_W_ONLY_ONE_THING_CAN_BE_LINKED_IN_A_LINE. | В строке может быть только одна ссылка.
TVM_W_OPEN_THE_GUIDE_BY_ITSELF | Автооткрытие гида
TVM_W_OPTIONS | Настройки
TVM_W_OTHERS_MAY_ASK_YOU_TO_JOIN_THEM. | Другие могут звать вас к себе.
TVM_W_OTHERS_SEE_THAT_YOU_ARE_NEW,_AND_MAY_HELP. | Другие видят, что вы новичок, и могут помочь.
TVM_W_OWN_PLACE | Моё место
TVM_W_PARTY_INVITATIONS | Приглашения в группу
TVM_W_PEOPLE | Люди
TVM_W_PICTURE_DETAIL | Детали текстур
TVM_W_PLAYERS_SHOWN | Видимые игроки
TVM_W_PLAY_IN_THE_BACKGROUND | Играть в фоне
TVM_W_PRESS_A_KEY | Нажмите клавишу
TVM_W_QUALITY | Качество
TVM_W_QUICK_PARTY_BUFFS | Быстрые баффы группы
TVM_W_QUICK_SLOT | Быстрый слот
TVM_W_REQUESTS | Запросы
TVM_W_RESOLUTION | Разрешение
TVM_W_RESTART | Перезапуск
TVM_W_ROUND | Круглые
TVM_W_SAVE | Сохранить
TVM_W_SELECT_UNIQUES | Выбирать уников
TVM_W_SETS_EVERYTHING_BELOW_TO_WHAT_SUITS_THIS_DEVICE. | Настраивает всё ниже под это устройство.
TVM_W_SHADOWS | Тени
TVM_W_SHOWN | Показан
TVM_W_SHOW_CRITICAL_HITS | Показывать криты
TVM_W_SHOW_FRAMES_AND_PING | Показывать FPS и пинг
TVM_W_SIGHT_RANGE | Дальность обзора
TVM_W_SIZE | Размер
TVM_W_SKILLS | Навыки
TVM_W_SMALL_WINDOW | Маленькое окно
TVM_W_SOUND | Звук
TVM_W_SOUNDS | Звуки
TVM_W_SOUNDS_OFF | Без звуков
TVM_W_SPEAR | Копьё
TVM_W_STAFF | Посох
TVM_W_STEPS,_STRIKES,_SPELLS_AND_BUTTONS. | Шаги, удары, заклинания и кнопки.
TVM_W_STOP | Стоп
TVM_W_SURROUNDINGS | Окружение
TVM_W_SURROUNDINGS_OFF | Без окружения
TVM_W_SWORD | Меч
TVM_W_TAP_A_ROW,_THEN_PRESS_ITS_KEY._BACKSPACE_TAKES_IT_AWAY. | Выберите строку и нажмите клавишу. Backspace её уберёт.
TVM_W_TAP_TWICE | Нажмите на выбранного дважды, чтобы сразу начать.
TVM_W_THANK_YOU! | Спасибо!
TVM_W_THE_GAME_GOES_ON_IN_A_SMALL_PICTURE_OVER_OTHER_APPS. | Игра идёт в маленьком окне поверх других приложений.
TVM_W_THE_NEAREST_ONES_STAY_IN_VIEW. | Ближайшие остаются видны.
TVM_W_THE_PARTY_HEARS_YOU_ONLY_WHILE_YOU_HOLD_THE_BUTTON. | Группа слышит вас, только пока вы держите кнопку.
TVM_W_TIPS | Советы
TVM_W_TWO-HANDED_SWORD | Двуручный меч
TVM_W_UNLIMITED_ZOOM | Зум без границ
TVM_W_VERY_FAR | Очень далеко
TVM_W_VERY_NEAR | Очень близко
TVM_W_VISIBILITY | Видимость
TVM_W_VOICES | Голоса
TVM_W_VOICE_SIGNS | Значки голоса
TVM_W_WAIT_A_MOMENT. | Подождите.
TVM_W_WAND | Жезл
TVM_W_WAR | Война
TVM_W_WARNING_SOUND | Звук тревоги
TVM_W_WARN_AT_LOW_HP | Тревога при низком HP
TVM_W_WARN_AT_LOW_MP | Тревога при низком MP
TVM_W_WATER_DETAIL | Детали воды
TVM_W_WATER_REFLECTION | Отражения в воде
TVM_W_WELCOME | Добро пожаловать в долину
TVM_W_WHAT_OTHER_CHARACTERS_DO_IS_DRAWN_WITH_LESS_SHOW. | Действия других персонажей показаны проще.
TVM_W_WHAT_YOUR_PARTY_SAYS. | Что говорит ваша группа.
TVM_W_WHISPERS | Шёпот
TVM_W_WIND,_WATER_AND_BIRDS. | Ветер, вода и птицы.
TVM_W_YOUR_BARS | Ваши полоски
TVM_W_YOUR_NAME | Ваше имя
TVM_W_YOUR_OWN | Своё
)";

}  // namespace gamedata::words
