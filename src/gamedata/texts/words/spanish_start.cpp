/*
 * Holds the Spanish wording a player meets before play starts: the update check, PIN entry, a lost
 * connection, download and install, file repair and the login form. All of it is one block of text
 * with one message per line, the key left of the bar and the words right of it. Nothing here looks
 * up a key or fills in a number; the code only gives the block a name in gamedata::words. Keys
 * must therefore keep their exact spelling, while the words beside them can be reworded as long as
 * their placeholders stay.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// The raw literal keeps lines as typed: quotes need no escape, a typed \n would stay two
// characters, and the break after the opening bracket makes the first line empty. Placeholders go
// by position, so rewording must keep their number, type and order. In TVM_PASSCODE_LENGTH the
// lower limit comes first: 4 and 8 give "de 4 a 8 caracteres". TVM_INST_SPACE takes needed space,
// then free space. The view owns nothing; it points at a literal that lives for the whole run, and
// its size counts bytes, so Región is 7 in UTF-8, not 6.
const std::string_view SpanishStart = R"(
TVM_START_CHECKING | Buscando actualizaciones…
TVM_PASSCODE_MENU | Cambiar PIN
TVM_PASSCODE_CHECKING | Comprobando...
TVM_PASSCODE_NO_ANSWER | El servidor no responde. Inténtalo de nuevo.
TVM_PASSCODE_TITLE | Código de acceso
TVM_PASSCODE_PIN | Código PIN
TVM_PASSCODE_CONFIRM | Confirma el código PIN
TVM_PASSCODE_CURRENT | Código PIN actual
TVM_PASSCODE_NEW | Código PIN nuevo
TVM_PASSCODE_HINT | Escribe tu código PIN para entrar en el juego.
TVM_PASSCODE_CREATE_HINT | Crea un código PIN para proteger tu cuenta. Se pide en cada inicio de sesión.
TVM_PASSCODE_CHANGE_OLD | Escribe tu código PIN actual para cambiarlo.
TVM_PASSCODE_CHANGE_NEW | Escribe dos veces tu nuevo código PIN.
TVM_PASSCODE_UNLOCK | Desbloquear
TVM_PASSCODE_CREATE | Crear
TVM_PASSCODE_MODIFY | Modificar
TVM_PASSCODE_REMEMBER | No volver a preguntar en este dispositivo.
TVM_PASSCODE_FORGET | Olvidar todos los dispositivos recordados.
TVM_PASSCODE_LENGTH | El PIN debe tener de %d a %d caracteres.
TVM_PASSCODE_MISMATCH | Los dos códigos PIN no coinciden.
TVM_NET_NOT_ANSWERING | El servidor no responde ahora. Inténtalo de nuevo en unos minutos.
TVM_NET_RECONNECT_FAILED | No se pudo volver a conectar con el servidor. Inicia sesión de nuevo.
TVM_NET_RECONNECT_TRY | Intento %d de %d
TVM_NET_RECONNECTING | Se perdió la conexión con el servidor. Conectando de nuevo...
TVM_NET_NO_INTERNET | No hay conexión a internet. Revísala e inténtalo de nuevo.
TVM_NET_SERVER_CLOSED | El servidor está cerrado ahora. Inténtalo de nuevo en unos minutos.
TVM_REGION | Región
TVM_REGION_CLOSED | Cerrado
TVM_REGION_BUSY | Lleno
TVM_APP_UPDATE_NEEDED | Se necesita una versión nueva del juego. Actualízalo y vuelve a abrirlo.
TVM_APP_UPDATE_BUTTON | Actualizar
TVM_INST_CHECKING | Comprobando los archivos del juego…
TVM_INST_STEP_DOWNLOAD | Descargando...
TVM_INST_STEP_INSTALL | Instalando
TVM_INST_DOWNLOADING | Descargando los archivos del juego
TVM_INST_INSTALLING | Instalando los archivos del juego
TVM_INST_RESUMES | Si se corta la conexión, sigue donde se quedó.
TVM_INST_NEED | Hay que descargar archivos del juego: %s.
TVM_INST_SPACE | Espacio necesario: %s (libre ahora: %s)
TVM_INST_WIFI | Se recomienda Wi-Fi
TVM_INST_MOBILE_DATA | Sin Wi-Fi se pueden usar datos móviles.
TVM_INST_DOWNLOAD | Descargar
TVM_INST_LEFT | Quedan unos %s
TVM_INST_NOT_FINISHED | La descarga no ha terminado. Inténtalo de nuevo.
TVM_INST_KEPT | Lo descargado se conserva: sigue desde ahí.
TVM_INST_NO_HOST | No se pudo contactar con el servidor de descargas del juego.
TVM_INST_NO_INTERNET | No hay conexión a internet.
TVM_INST_NO_SPACE | No se pudo instalar porque falta espacio.
TVM_INST_CHECK_NET | Revisa la conexión a internet e inténtalo de nuevo.
TVM_INST_AUTO | Sigue solo cuando vuelva la conexión.
TVM_INST_AT_LEAST | Se necesitan al menos %s de espacio libre.
TVM_INST_DONE | Instalación completa
TVM_PATCH_TRY_AGAIN | Reintentar
TVM_PATCH_NOT_FINISHED | El parche no ha terminado. Inténtalo de nuevo.
TVM_PATCH_CANCELLED | La actualización no ha terminado.
TVM_REPAIR_CHECKED | %d / %d archivos comprobados
TVM_REPAIR_REPAIRING | Reparando los archivos del juego
TVM_REPAIR_DONE | Reparación completa
TVM_REPAIR_FINE | Todos los archivos del juego están bien.
TVM_REPAIR_STARTING | Iniciando el juego…
TVM_REPAIR_NOT_FINISHED | La reparación no ha terminado. Inténtalo de nuevo.
TVM_REPAIR_NOT_OURS | El juego no descargó estos archivos, así que no puede repararlos.
TVM_REPAIR_ASK | ¿Comprobar y reparar los archivos del juego?
TVM_REPAIR_EVERY | Se comprueba cada archivo; los que falten o estén dañados se descargan de nuevo.
TVM_REPAIR_PATCH | Tras la reparación se vuelve a descargar la última actualización.
TVM_REPAIR_TIME | Puede tardar unos minutos.
TVM_LOGIN_REPAIR | Reparar
TVM_LOGIN_ID | ID
TVM_LOGIN_PW | Clave
TVM_LOGIN_SERVER | Servidor
TVM_LOGIN_CONNECT | Conectar
TVM_LOGIN_EXIT | Salir
TVM_LOGIN_TYPE | Tipo
TVM_LOGIN_MACRO | Macro
TVM_LOGIN_VERSION | Versión %s
TVM_LOGIN_READY | Escribe tu ID y tu contraseña.
)";

}  // namespace gamedata::words
