/*
 * Carries the Spanish wording used during play, as one constant table with a key and its text on a
 * row. The first part is made of messages grouped by feature prefix: location sharing, voice
 * calls, bounties, storage sorting, shops, weapon swaps, renaming and offline stalls. Within a
 * group, keys with _NO_ mostly give the reason for a refusal, while others hold prompts, buttons
 * and results. The later part is mainly TVM_W_ labels for menus and settings, whose keys spell the
 * English phrase. Nothing is computed here, so a change affects the wording and leaves the limits
 * or checks it describes untouched.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// Two placeholder styles live here and must not be mixed within a row's rewrite. TVM_SHARELOC_ASK
// uses numbered ones: {0} is the person and {1} the place, so they may change order in the
// sentence. Rows with %s or %d go by position: TVM_MSWAP_DONE takes the weapon name, then the
// number, and 7 gives "(+7)" because the plus sign is already in the text. TVM_REFUSED stands
// twice with the same text, so reword both rows together. Limits are written out as words, such as
// 2 to 12 letters in TVM_RENAME_ASK and TVM_RENAME_NO_RULES, and have to agree with each other.
const std::string_view SpanishPlay = R"(
TVM_USED_DRAUGHT | Has tomado %s.
TVM_USED_ITEM | Has usado %s.
TVM_ITEMERR_GONE | Ya no está ahí.
TVM_ITEMERR_NOT_NOW | Ahora no puedes hacer eso con este objeto.
TVM_ITEMERR_WRONG_ITEM | Este objeto no sirve para eso.
TVM_ITEMERR_TOO_FAR | Está demasiado lejos.
TVM_REFUSED | No es posible.
TVM_SHARELOC_NO_FORTRESS | No puedes compartir tu ubicación en una fortaleza.
TVM_SHARELOC_NO_MURDER | No puedes hacer esto siendo asesino.
TVM_SHARELOC_NO_OFF | Compartir la ubicación está desactivado ahora.
TVM_SHARELOC_NO_OLD_GAME | Actualiza el juego para compartir tu ubicación.
TVM_SHARELOC_NO_DUNGEON | No puedes compartir tu ubicación en una mazmorra.
TVM_SHARELOC_NO_TOO_FAST | Espera un momento antes de volver a compartir tu ubicación.
TVM_SHARELOC_NO_TOO_MANY | Has compartido tu ubicación demasiadas veces. Inténtalo más tarde.
TVM_SHARELOC_NO_CLOSED | Esta zona está cerrada.
TVM_SHARELOC_NO_SELF | No puedes compartir tu ubicación contigo.
TVM_SHARELOC_NO_PLACE | No puedes compartir tu ubicación aquí.
TVM_SHARELOC_NO_OFFLINE | Este jugador no está conectado.
TVM_SHARELOC_NO_COMBAT | No puedes hacer esto en combate.
TVM_SHARELOC_NO_TARGET_GAME | El juego de este jugador es demasiado antiguo para ubicaciones compartidas.
TVM_SHARELOC_NO_DEAD | No puedes hacer esto estando muerto.
TVM_SHARELOC_NO_FRIEND | Solo puedes compartir tu ubicación con tu grupo y tus amigos.
TVM_SHARELOC_NO_BUSY | Estás ocupado con otra cosa.
TVM_SHARELOC_NO_LOADING | Espera a que cargue la zona.
TVM_SHARELOC_NO_UNAVAILABLE | Tu ubicación no se puede compartir ahora.
TVM_SHARELOC_NO_HIDDEN | No puedes compartir tu ubicación estando oculto.
TVM_SHARELOC_NO_JOB | No puedes compartir tu ubicación en modo oficio.
TVM_SHARELOC_NO_UNIQUE | No puedes hacer esto cerca de un monstruo único.
TVM_SHARELOC_NO_PVP | No puedes hacer esto con una capa PvP.
TVM_SHARELOC_NO_JOB_NEAR | Hay un jugador en modo oficio demasiado cerca de ese lugar.
TVM_SHARELOC_NO_GONE | Este jugador se ha ido de ese lugar.
TVM_SHARELOC_NO_EVENT | No puedes hacer esto durante un evento.
TVM_SHARELOC_NO_SCROLL | Necesitas un pergamino de retorno inverso.
TVM_SHARELOC_NO_OTHER | No se compartió tu ubicación. Inténtalo más tarde.
TVM_SHARELOC_NOBODY | No hay nadie de tu grupo ni de tus amigos conectado.
TVM_SHARELOC_PARTY | grupo
TVM_SHARELOC_FRIEND | amigo
TVM_SHARELOC_PICK | Comparte tu ubicación con
TVM_SHARELOC_SENT | Has compartido tu ubicación con {0}.
TVM_SHARELOC_SOMEWHERE | algún lugar
TVM_SHARELOC_LINE | {0} está en {1}
TVM_SHARELOC_USED | Ya has usado esta ubicación.
TVM_SHARELOC_EXPIRED | Esta ubicación es demasiado antigua.
TVM_SHARELOC_ASK | ¿Ir con {0} a {1}?
TVM_SHARELOC_REVERSE | Usar pergamino
TVM_SHARELOC_WALK | Ir andando
TVM_SHARELOC_WALK_LABEL | Hacia {0}
TVM_WINTER_EXCHANGE | Cambia W, I, N, T, E, R por un regalo.
TVM_VOICE_CALL | Llamada de voz
TVM_VOICE_LEAVE | Colgar
TVM_VOICE_PARTY_CALL | Llamada de grupo
TVM_VOICE_LEFT | Has salido de la llamada del grupo.
TVM_VOICE_PREMIUM | Las llamadas de grupo son para jugadores premium.
TVM_VOICE_FULL | Las llamadas de voz están llenas ahora. Inténtalo dentro de un rato.
TVM_VOICE_OFF | Las llamadas de grupo están desactivadas ahora.
TVM_VOICE_NOT_READY | Inténtalo dentro de un momento.
TVM_VOICE_NOT_SET_UP | Este servidor aún no tiene llamadas de grupo.
TVM_VOICE_NO_PARTY | Únete a un grupo para iniciar una llamada de voz.
TVM_VOICE_LEVEL | Las llamadas de grupo se abren en el nivel %d.
TVM_VOICE_ENDED | La llamada de voz terminó: ya no estás en el grupo.
TVM_VOICE_CLOSED | Se cerró la llamada del grupo.
TVM_VOICE_ROOM_FULL | La llamada de voz de este grupo está llena.
TVM_VOICE_KICKED | Te han sacado de la llamada del grupo. Podrás volver a entrar un poco más tarde.
TVM_VOICE_FAILED | No se pudo conectar con la llamada de voz. Inténtalo de nuevo.
TVM_VOICE_MIC_DENIED | Para hablar, permite el micrófono al juego en los ajustes del teléfono. Aun así puedes escuchar.
TVM_VOICE_SPEAKER | Sonido de llamada: altavoz
TVM_VOICE_EARPIECE | Sonido de llamada: auricular (acerca el teléfono al oído)
TVM_VOICE_MUTED | Has silenciado a %s.
TVM_VOICE_UNMUTED | Vuelves a oír a %s.
TVM_VOICE_JOINED | Has entrado en la llamada del grupo.
TVM_BOUNTY_CHALLENGE | Desafiar
TVM_BOUNTY_PREMIUM | seda
TVM_BOUNTY_GIFT | seda de regalo
TVM_BOUNTY_BET | Apuesta contra [%s]: ¿cuánta %s?
TVM_BOUNTY_BAD_AMOUNT | Escribe la seda como número.
TVM_BOUNTY_ASKED | [%s] te desafía a un PvP por %s de %s. ¿Aceptas?
TVM_SPD_TITLE | Misiones diarias de SP
TVM_SPD_CLAIM | Reclamar
TVM_SPD_TOAST_READY | ¡Misión diaria de SP completada! Reclama tus SP al NPC de las misiones diarias de SP.
TVM_SPD_TOAST_PROGRESS | Misión diaria de SP: %s/%s
TVM_MENU_AUTO_POTION | Poción auto.
TVM_MENU_CUSTOM_TITLE | Título propio
TVM_MENU_BATTLE_ZONE | Zona de batalla
TVM_MENU_JACKPOT | JackPot
TVM_MENU_JOIN_US | Únete
TVM_MENU_JOIN_US_SUB | noticias, eventos, ayuda
TVM_GS_TAB_SETTINGS | Ajustes
TVM_GS_ORDER_STARTED | Organizando el almacén del gremio...
TVM_GS_ORDER_ENDED | El almacén del gremio está organizado (%d movimientos).
TVM_GS_SORT_STARTED | Ordenando el almacén del gremio...
TVM_GS_SORT_ENDED | El almacén del gremio está ordenado (%d movimientos).
TVM_GS_UNIQUE_RANGE | Hay un monstruo único cerca
TVM_GS_UNIQUE_SPAWN | Ha aparecido un monstruo único
TVM_GS_ATTACKED | Un jugador te ataca
TVM_GS_ATTACKED_JOB | Un jugador en modo oficio te ataca
TVM_GS_ALCHEMY_DONE | La alquimia ha terminado
TVM_CL_CAPTION | Cambios
TVM_WEAPONSET_TITLE | Set de armas
TVM_WEAPONSET_IN_HAND | En tus manos
TVM_WEAPONSET_EMPTY_HANDS | No llevas ningún arma.
TVM_WEAPONSET_SAVE | Guardar
TVM_WEAPONSET_CLEAR | Vaciar
TVM_PB_MOVE_STARTED | Moviendo los objetos de la mascota al inventario...
TVM_PB_MOVE_FULL | El inventario está lleno (%d movimientos).
TVM_PB_MOVE_ENDED | Los objetos de la mascota se han movido (%d movimientos).
TVM_PB_ORDER_STARTED | Organizando el inventario de la mascota...
TVM_PB_ORDER_ENDED | El inventario de la mascota está organizado (%d movimientos).
TVM_PB_SORT_STARTED | Ordenando el inventario de la mascota...
TVM_PB_SORT_ENDED | El inventario de la mascota está ordenado (%d movimientos).
TVM_BOOST_NO_OFF | Los pergaminos de refuerzo están desactivados ahora.
TVM_BOOST_NO_READY | El pergamino no se puede usar ahora. Inténtalo de nuevo en un minuto.
TVM_BOOST_NO_KIND | Este pergamino no sirve para este objeto.
TVM_BOOST_NO_ALREADY | Este objeto ya está reforzado.
TVM_BOOST_NO_EMPTY | No hay ningún objeto que reforzar.
TVM_BOOST_NO_BUSY | Espera un momento e inténtalo de nuevo.
TVM_RSHOP_END_TIME | La tienda se ha cerrado: se acabó su tiempo.
TVM_RSHOP_END_MOVED | La tienda se ha cerrado: te has alejado.
TVM_RSHOP_END_DIED | La tienda se ha cerrado: has muerto.
TVM_RSHOP_END_STATE | La tienda se ha cerrado: no puede seguir abierta en tu estado.
TVM_RSHOP_END_PLACE | La tienda se ha cerrado: no puede seguir abierta aquí.
TVM_RSHOP_END_COMBAT | La tienda se ha cerrado: estás en combate.
TVM_RSHOP_END_SERVER | El servidor ha cerrado la tienda.
TVM_RSHOP_NO_JOB | No puedes abrir la tienda en modo oficio.
TVM_RSHOP_NO_DEAD | No puedes abrir la tienda estando muerto.
TVM_RSHOP_NO_RIDE | Baja primero de tu montura.
TVM_RSHOP_NO_BUSY | Termina primero tu intercambio, puesto o conversación.
TVM_RSHOP_NO_CAST | No puedes abrir la tienda mientras lanzas una habilidad.
TVM_RSHOP_NO_PVP | No puedes abrir la tienda con una capa PvP.
TVM_RSHOP_NO_COMBAT | No puedes abrir la tienda en combate.
TVM_RSHOP_NO_MURDER | No puedes abrir la tienda siendo asesino.
TVM_RSHOP_NO_HIDDEN | No puedes abrir la tienda estando oculto.
TVM_RSHOP_NO_PLACE | No puedes abrir la tienda aquí.
TVM_RSHOP_NO_LOGOUT | Estás cerrando sesión.
TVM_RSHOP_NO_MOVING | Quédate quieto para abrir la tienda.
TVM_RSHOP_NO_OFF | La tienda está desactivada ahora.
TVM_RSHOP_NO_OPEN | Ya hay una tienda abierta.
TVM_RSHOP_REFUSED | La tienda no se puede abrir ahora.
TVM_RSHOP_EMPTY | Esta tienda no tiene nada a la venta.
TVM_MSWAP_CONFIRM | ¿Cambiar %s por %s? Solo se conserva el plus. Se perderán las opciones azules y los atributos.
TVM_MSWAP_NO_AGAIN | Usa el pergamino otra vez. No se ha cambiado nada.
TVM_MSWAP_NO_READY | El cambio no se puede usar ahora. Inténtalo de nuevo en un minuto. No se ha cambiado nada.
TVM_MSWAP_NO_STATE | Ahora no puedes cambiar un arma: sin modo oficio, montura, capa PvP, nombre morado o rojo, combate, comercio, puesto, ventana de NPC ni lanzamiento, y debes estar vivo.
TVM_MSWAP_NO_PLACE | No en eventos, arenas, fortalezas ni mazmorras: solo en una ciudad.
TVM_MSWAP_NO_LOADING | Espera a que cargue la zona e inténtalo de nuevo.
TVM_MSWAP_NO_OFF | El cambio de arma está desactivado ahora. No se ha cambiado nada.
TVM_MSWAP_NO_PENDING | Espera: el último cambio aún no ha terminado.
TVM_MSWAP_NO_TOWN | Solo puedes cambiar un arma en una ciudad.
TVM_MSWAP_NO_WEAPON | Solo se puede cambiar un arma Seal of Moon D9 vinculada (que no se puede comerciar). No otras armas, escudos ni accesorios.
TVM_MSWAP_NO_SAME | Elige otro tipo de arma.
TVM_MSWAP_NO_TARGET | Esta arma no puede convertirse en ese tipo.
TVM_MSWAP_NO_WORN | Quítate primero el arma: debe estar en tu bolsa.
TVM_MSWAP_NO_SLOT | Mueve primero el arma a una página anterior de la bolsa.
TVM_MSWAP_NO_BOOST | Espera a que termine el pergamino de refuerzo de esta arma.
TVM_MSWAP_NO_REFUSED | El cambio fue rechazado. Tu arma y tu pergamino no han cambiado.
TVM_MSWAP_NO_EUROPE | Las armas europeas aún no se pueden cambiar.
TVM_MSWAP_DONE | Tu arma es ahora %s (+%d). Sus opciones azules y atributos están vacíos.
TVM_MSWAP_TITLE | Cambio de arma Moon
TVM_MSWAP_PICK | 1. Elige tu arma Seal of Moon D9
TVM_MSWAP_TARGET | 2. Elige el nuevo tipo de arma
TVM_MSWAP_NONE | No hay ningún arma Seal of Moon D9 vinculada en tu bolsa. Si la llevas puesta, quítatela primero.
TVM_MSWAP_RULE | Solo se conserva el plus (+5 sigue +5, +7 sigue +7). Se quitan todas las opciones azules y los atributos. Solo armas que no se pueden comerciar, en una ciudad.
TVM_MSWAP_BUTTON | Cambiar
TVM_RENAME_ASK | Nuevo nombre del personaje (de 2 a 12 letras: A-Z, 0-9, _)
TVM_RENAME_DONE | Tu nuevo nombre es %s. Ahora se cerrará tu sesión: vuelve a entrar.
TVM_RENAME_NO_BUSY | Espera un momento e inténtalo de nuevo. Tu pergamino no se ha gastado.
TVM_RENAME_NO_OFF | El pergamino de cambio de nombre está desactivado ahora. Tu pergamino no se ha gastado.
TVM_RENAME_NO_READY | El nombre no se puede cambiar ahora. Inténtalo de nuevo en un minuto. Tu pergamino no se ha gastado.
TVM_RENAME_NO_RULES | El nombre debe tener de 2 a 12 letras: solo A-Z, a-z, 0-9 y _.
TVM_RENAME_NO_TAKEN | Este nombre ya está en uso.
TVM_RENAME_NO_WORD | Este nombre no está permitido.
TVM_RENAME_NO_STATE | Deja primero el grupo, intercambio, puesto, modo oficio, evento o guerra de gremios (y debes estar vivo).
TVM_RENAME_NO_SAME | Ya te llamas así.
TVM_SILK_PRICE_BUSY | Se está fijando el precio en seda de este objeto. Inténtalo dentro de un momento.
TVM_SILK_STALL_CONFIRM | Estás viendo un puesto que cobra en seda. ¡Toda compra se pagará con seda!
TVM_W_LIST | Lista
TVM_W_NEW_LETTER | Carta nueva
TVM_GUILD_PING_BUTTON | Ping al gremio
TVM_GUILD_PING_LINE | %s ha marcado un punto en el mapa.
TVM_PARTY_PING_BUTTON | Ping al grupo
TVM_PARTY_PING_LINE | [Grupo] %s ha marcado un punto en el mapa.
TVM_EXCHANGE_WAIT | Espera %d segundos antes de volver a pedirlo.
TVM_STALL_OFF_CONFIRM | ¿Mantener tu puesto abierto mientras estás desconectado? Se cerrará tu sesión.
TVM_STALL_OFF_NO_ITEMS | No hay nada a la venta en tu puesto.
TVM_STALL_OFF_NOT_OPEN | Abre primero tu puesto.
TVM_STALL_OFF_SUCCESS | Tu puesto sigue abierto. Ahora se cerrará tu sesión.
TVM_STALL_OFF_LOCKED | Tu personaje está bloqueado ahora.
TVM_STALL_OFF_IP_LIMIT | Hay demasiados puestos offline desde tu conexión.
TVM_STALL_OFF_LEVEL | Tu nivel es demasiado bajo para un puesto offline.
TVM_STALL_OFF_TOWN | Los puestos offline solo son posibles en una ciudad.
TVM_STALL_OFF_PREMIUM | Los puestos offline son para jugadores premium.
TVM_STALL_OFF_SERVER_FULL | Ahora hay demasiados puestos offline.
TVM_STALL_OFF_DEVICE | Este dispositivo ya tiene un puesto offline.
TVM_STALL_OFF_FAILED | No se pudo iniciar el puesto offline. Inténtalo más tarde.
TVM_STALL_OFF_LOGIN_ASK | Este personaje tiene un puesto offline. ¿Cerrarlo y entrar?
TVM_STALL_OFF_LOGIN_WAIT | Cerrando tu puesto offline...
TVM_CHAT_GLOBAL | Global
TVM_CHAT_SEND | Enviar
TVM_PF_NO_PET | No hay mascota recolectora invocada.
TVM_REFUSED | No es posible.
TVM_EXCHANGE_REFUSED | El intercambio fue rechazado.
TVM_FRIEND_ASKED | Le pides amistad a %s.
TVM_FOLLOWING | Sigues a %s.
TVM_W_GLOBAL | Global
TVM_W_MENU | Menú
TVM_W_EXTRAS | Extras
TVM_W_YOU_HEAR_WHISPERS. | Oyes los susurros.
TVM_W_YOU_HEAR_NO_WHISPERS. | No oyes los susurros.
TVM_W_YOU_HAVE_NO_SUCH_SCROLL. | No tienes ese pergamino.
TVM_W_YOU_HAVE_NO_SUCH_PET_HERE. | No tienes esa mascota aquí.
OMBRELIS_UI_MENU_BUTTON_CHEST_TEXT | Cofre de objetos
OMBRELIS_UI_MENU_BUTTON_TITLE_MANAGER_TEXT | Gestor de títulos
OMBRELIS_UI_MENU_BUTTON_ACHIEVEMENTS_TEXT | Logros
OMBRELIS_UI_MENU_BUTTON_RANKING_TEXT | Ranking TOP
OMBRELIS_UI_MENU_BUTTON_UNIQUE_HISTORY_TEXT | Historial de únicos
OMBRELIS_UI_MENU_BUTTON_SCHEDULES_TEXT | Horario de eventos
OMBRELIS_UI_MENU_BUTTON_POINTS_TEXT | Puntos
TVM_W_ACTIONS | Acciones
TVM_W_ACTION_SHORTCUTS | Atajos de acciones
TVM_W_ADAPT_RESOLUTION | Adaptar resolución
TVM_W_ALERT:_ALCHEMY_DONE | Alerta: alquimia lista
TVM_W_ALERT:_ATTACKED_ON_A_JOB | Alerta: ataque en oficio
TVM_W_ALERT:_UNDER_ATTACK | Alerta: te atacan
TVM_W_ALERT:_UNIQUE_APPEARED | Alerta: aparece un único
TVM_W_ALERT:_UNIQUE_NEAR | Alerta: único cerca
TVM_W_ALL_PLAYERS | Todos
TVM_W_APPLY | Aplicar
TVM_W_AREAS | Zonas
TVM_W_AUTOMATIC | Automático
TVM_W_AXES | Hachas
TVM_W_A_TAP_ON_A_MEMBER'S_BAR_BUFFS_THAT_ONE. | Toca la barra de un miembro para darle tus buffs.
TVM_W_BARS_OF_MONSTERS | Barras de monstruos
TVM_W_BARS_OF_PETS | Barras de mascotas
TVM_W_BARS_OF_THE_PARTY | Barras del grupo
TVM_W_BATTERY_SAVER | Ahorro de batería
TVM_W_BEGINNER'S_MARK | Marca de novato
TVM_W_BEHIND_YOU | Detrás de ti
TVM_W_BLADE | Sable
TVM_W_BOW | Arco
TVM_W_BRIGHTNESS | Brillo
TVM_W_CAMERA | Cámara
TVM_W_CAMERA_SPEED | Velocidad de cámara
TVM_W_CAMERA_TURNS | Giro de cámara
TVM_W_CAN'T_BE_TRADED | No se puede comerciar
TVM_W_CANCEL | Cancelar
TVM_W_CHOOSE_A_PLACE. | Elige un lugar.
TVM_W_COUNTS_FROM_THE_NEXT_START_ON. | Vale desde el próximo inicio.
TVM_W_CROSSBOW | Ballesta
TVM_W_CUSTOM | Personalizado
TVM_W_DAGGER | Daga
TVM_W_DAMAGE_ONLY | Solo daño
TVM_W_DEFAULT | Por defecto
TVM_W_DISPLAY | Pantalla
TVM_W_EFFECTS | Efectos
TVM_W_EFFECTS_OF_OTHERS | Efectos de otros
TVM_W_EMPTY | Vaciar
TVM_W_EXCHANGE_REQUESTS | Peticiones de intercambio
TVM_W_EXIT | Salir
TVM_W_FAR | Lejos
TVM_W_FEWER | Menos
TVM_W_FEWER_EFFECTS_IN_CROWDS | Menos efectos entre multitudes
TVM_W_FEWER_FRAMES_SAVE_THE_BATTERY. | Menos fotogramas ahorran batería.
TVM_W_FEWER_POINTS_MAKE_THE_GAME_FASTER_AND_SOFTER. | Con menos píxeles el juego va más rápido y se ve más suave.
TVM_W_FILTERING | Filtrado
TVM_W_FLAGS_OF_PLAYERS | Banderas de jugadores
TVM_W_FOLLOW_ME. | Sígueme.
TVM_W_FORTRESS_MARKS | Marcas de fortaleza
TVM_W_FRAMES_A_SECOND | Fotogramas por segundo
TVM_W_FREE | Libre
TVM_W_FROM_ABOVE | Desde arriba
TVM_W_FULL | Completas
TVM_W_GAME | Juego
TVM_W_GAME_GUIDE | Guía del juego
TVM_W_GLAIVE | Guja
TVM_W_GLOW | Resplandor
TVM_W_GO | Ir
TVM_W_GOODBYE! | ¡Adiós!
TVM_W_GRAPHICS | Gráficos
TVM_W_HARP | Arpa
TVM_W_HEAL,_PLEASE! | ¡Cura, por favor!
TVM_W_HELLO! | ¡Hola!
TVM_W_HELP,_PLEASE! | ¡Ayuda, por favor!
TVM_W_HIDE_FIGHTING_PETS | Ocultar mascotas de combate
TVM_W_HIDE_GATHERING_PETS | Ocultar mascotas recolectoras
TVM_W_HIDE_THE_PHONE'S_BARS | Ocultar las barras del teléfono
TVM_W_HIDE_TRADE_PETS | Ocultar mascotas de comercio
TVM_W_HIGH | Alto
TVM_W_HIGHEST | Máximo
TVM_W_HOLD_TO_TALK | Mantener para hablar
TVM_W_HP_OVER_YOUR_HEAD. | HP sobre tu cabeza.
TVM_W_HUD_LAYOUT | Diseño del HUD
TVM_W_SKILLS_IN_ROWS | Habilidades en filas
TVM_W_SQUARE_SLOTS | Casillas cuadradas
TVM_W_JOYSTICK_STAYS | Joystick fijo
TVM_W_INVERTED | Invertido
TVM_W_ITEMS | Objetos
TVM_W_I_AM_READY. | Todo listo.
TVM_W_KEEP_UNIQUES_SELECTED | Mantener únicos seleccionados
TVM_W_KEYS | Teclas
TVM_W_LANGUAGE | Idioma
TVM_W_LENS_RINGS | Destellos de lente
TVM_W_LIGHTS | Luces
TVM_W_LONG_OPENING | Intro larga
TVM_W_LOW | Bajo
TVM_W_LOWERS_THE_RESOLUTION_WHILE_A_FIGHT_NEEDS_IT. | Baja la resolución mientras un combate lo necesite.
TVM_W_LV | Nv.
TVM_W_METAL | Metal
TVM_W_MIDDLE | Medio
TVM_W_MONSTERS | Monstruos
TVM_W_MOVING_CLOTH | Telas en movimiento
TVM_W_MUSIC | Música
TVM_W_MUSIC_OFF | Sin música
TVM_W_NAME | Nombre
TVM_W_NAMES_OF_GUILDS | Nombres de gremios
TVM_W_NAMES_OF_ITEMS | Nombres de objetos
TVM_W_NAMES_OF_MONSTERS | Nombres de monstruos
TVM_W_NAMES_OF_NPCS | Nombres de NPC
TVM_W_NAMES_OF_PLAYERS | Nombres de jugadores
TVM_W_NEAR | Cerca
TVM_W_NORMAL | Normal
TVM_W_NOTHING_HERE_YET | Aún no hay nada aquí
TVM_W_NO_EFFECTS_OF_SKILLS | Sin efectos de habilidades
TVM_W_NO_EFFECTS_ON_ITEMS | Sin efectos en objetos
TVM_W_NO_FRIEND_REQUESTS | Sin peticiones de amistad
TVM_W_NO_LIMIT | Sin límite
TVM_W_NO_NEWS_OF_MONSTERS | Sin avisos de monstruos
TVM_W_NO_SHORTCUT_KEYS | Sin atajos de teclado
TVM_W_NO_WALKING_BY_TAPS | No andar con toques
TVM_W_ONLY_THE_STICK_AND_THE_KEYS_MOVE_YOU. | Solo te mueven el stick y las teclas.
TVM_W_ONLY_ONE_THING_CAN_BE_LINKED_IN_A_LINE. | Solo cabe un enlace por línea.
TVM_W_OPEN_THE_GUIDE_BY_ITSELF | La guía se abre sola
TVM_W_OPTIONS | Opciones
TVM_W_OTHERS_MAY_ASK_YOU_TO_JOIN_THEM. | Otros pueden invitarte a unirte a ellos.
TVM_W_OTHERS_SEE_THAT_YOU_ARE_NEW,_AND_MAY_HELP. | Otros ven que eres nuevo y pueden ayudarte.
TVM_W_OWN_PLACE | Mi lugar
TVM_W_PARTY_INVITATIONS | Invitaciones de grupo
TVM_W_PEOPLE | Gente
TVM_W_PICTURE_DETAIL | Detalle de texturas
TVM_W_PLAYERS_SHOWN | Jugadores visibles
TVM_W_PLAY_IN_THE_BACKGROUND | Jugar en segundo plano
TVM_W_PRESS_A_KEY | Pulsa una tecla
TVM_W_QUALITY | Calidad
TVM_W_QUICK_PARTY_BUFFS | Buffs rápidos de grupo
TVM_W_QUICK_SLOT | Ranura rápida
TVM_W_REQUESTS | Peticiones
TVM_W_RESOLUTION | Resolución
TVM_W_RESTART | Reiniciar
TVM_W_ROUND | Redondas
TVM_W_SAVE | Guardar
TVM_W_SELECT_UNIQUES | Seleccionar únicos
TVM_W_SETS_EVERYTHING_BELOW_TO_WHAT_SUITS_THIS_DEVICE. | Ajusta todo lo de abajo a lo que conviene a este dispositivo.
TVM_W_SHADOWS | Sombras
TVM_W_SHOWN | Visible
TVM_W_SHOW_CRITICAL_HITS | Mostrar golpes críticos
TVM_W_SHOW_FRAMES_AND_PING | Mostrar FPS y ping
TVM_W_SIGHT_RANGE | Alcance de visión
TVM_W_SIZE | Tamaño
TVM_W_SKILLS | Habilidades
TVM_W_SMALL_WINDOW | Ventana pequeña
TVM_W_SOUND | Sonido
TVM_W_SOUNDS | Sonidos
TVM_W_SOUNDS_OFF | Sin sonidos
TVM_W_SPEAR | Lanza
TVM_W_STAFF | Bastón
TVM_W_STEPS,_STRIKES,_SPELLS_AND_BUTTONS. | Pasos, golpes, hechizos y botones.
TVM_W_STOP | Parar
TVM_W_SURROUNDINGS | Entorno
TVM_W_SURROUNDINGS_OFF | Sin entorno
TVM_W_SWORD | Espada
TVM_W_TAP_A_ROW,_THEN_PRESS_ITS_KEY._BACKSPACE_TAKES_IT_AWAY. | Toca una fila y pulsa su tecla. Retroceso la quita.
TVM_W_TAP_TWICE | Toca dos veces al elegido para empezar ya.
TVM_W_THANK_YOU! | ¡Gracias!
TVM_W_THE_GAME_GOES_ON_IN_A_SMALL_PICTURE_OVER_OTHER_APPS. | El juego sigue en una imagen pequeña sobre otras apps.
TVM_W_THE_NEAREST_ONES_STAY_IN_VIEW. | Los más cercanos siguen a la vista.
TVM_W_THE_PARTY_HEARS_YOU_ONLY_WHILE_YOU_HOLD_THE_BUTTON. | El grupo solo te oye mientras mantienes el botón.
TVM_W_TIPS | Consejos
TVM_W_TWO-HANDED_SWORD | Espada a dos manos
TVM_W_UNLIMITED_ZOOM | Zoom sin límite
TVM_W_VERY_FAR | Muy lejos
TVM_W_VERY_NEAR | Muy cerca
TVM_W_VISIBILITY | Opacidad
TVM_W_VOICES | Voces
TVM_W_VOICE_SIGNS | Iconos de voz
TVM_W_WAIT_A_MOMENT. | Espera un momento.
TVM_W_WAND | Vara
TVM_W_WAR | Guerra
TVM_W_WARNING_SOUND | Sonido de aviso
TVM_W_WARN_AT_LOW_HP | Avisar con HP bajo
TVM_W_WARN_AT_LOW_MP | Avisar con MP bajo
TVM_W_WATER_DETAIL | Detalle del agua
TVM_W_WATER_REFLECTION | Reflejos del agua
TVM_W_WELCOME | Bienvenido al valle
TVM_W_WHAT_OTHER_CHARACTERS_DO_IS_DRAWN_WITH_LESS_SHOW. | Lo que hacen otros personajes se ve con menos efectos.
TVM_W_WHAT_YOUR_PARTY_SAYS. | Lo que dice tu grupo.
TVM_W_WHISPERS | Susurros
TVM_W_WIND,_WATER_AND_BIRDS. | Viento, agua y pájaros.
TVM_W_YOUR_BARS | Tus barras
TVM_W_YOUR_NAME | Tu nombre
TVM_W_YOUR_OWN | Personalizado
)";

}  // namespace gamedata::words
