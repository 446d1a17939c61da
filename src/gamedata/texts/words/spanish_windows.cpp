/*
 * Supplies the Spanish labels and short notices for windows used during play, such as character
 * values, item details, gold transfers, party, guild and chat. The rows form one text constant,
 * each pairing a key with its words across a bar. Most keys are the English phrase itself in
 * capitals, with underscores for spaces, so the key also tells a translator what is meant. The
 * words are finished text: no row has a placeholder, and a number shown beside a label has to come
 * from the code that draws it.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// Punctuation belongs to the key: TVM_W_JOIN_THIS_PARTY? ends in a question mark and
// TVM_W_THERE_IS_NO_SUCH_COMMAND. in a full stop, so dropping either makes a different key. Rows
// run in alphabetical order of key, which makes a duplicate easy to spot when adding one.
// Translations follow use, not the literal word: TVM_W_LASTS is a noun, "Duración", and
// TVM_W_LINK_TO_CHAT is cut to "Al chat". A piece cut from this view has no null at its end, so
// copy it before passing it to a function that expects a C string.
const std::string_view SpanishWindows = R"(
TVM_W_ACADEMY | Academia
TVM_W_ALL | Todos
TVM_W_AMOUNT | Cantidad
TVM_W_AUTO_SKILLS | Habilidades auto.
TVM_W_AUTO_STATS | Atributos auto.
TVM_W_AVATAR | Disfraz
TVM_W_BLOCK | Bloqueo
TVM_W_BLOCKED | Bloqueado
TVM_W_CAST | Lanzamiento
TVM_W_CHANNEL | Canal
TVM_W_CHARACTERS | Personajes
TVM_W_CHOOSE_SOMEBODY_TO_WHISPER_TO. | Elige a quién susurrar.
TVM_W_COOLDOWN | Recarga
TVM_W_CRITICAL | Crítico
TVM_W_DEGREE | Grado
TVM_W_DEPOSIT_GOLD | Guardar oro
TVM_W_DROP | Soltar
TVM_W_DROP_GOLD | Soltar oro
TVM_W_DURABILITY | Durabilidad
TVM_W_EXP | EXP
TVM_W_FINE | Fino
TVM_W_FREE_POINTS | Puntos libres
TVM_W_FROM_LEVEL | Desde nivel
TVM_W_GAINS | Ganancias
TVM_W_GUILD | Gremio
TVM_W_HEALS | Cura
TVM_W_HEALTH | Salud
TVM_W_HEARD_AGAIN | Se oye de nuevo
TVM_W_HITS | Golpes
TVM_W_HOW_MANY | Cuántos
TVM_W_HUNTER | Cazador
TVM_W_JOB | Oficio
TVM_W_JOIN_THIS_PARTY? | ¿Unirte a este grupo?
TVM_W_LASTS | Duración
TVM_W_LEARN | Aprender
TVM_W_LEVEL | Nivel
TVM_W_LINK_TO_CHAT | Al chat
TVM_W_MANA | Maná
TVM_W_MAX | Máx.
TVM_W_NEXT_LEVEL | Siguiente nivel
TVM_W_NONE | Ninguno
TVM_W_OTHERS | Otros
TVM_W_PARTY | Grupo
TVM_W_PHRASES | Frases
TVM_W_PRICE | Precio
TVM_W_RANGE | Alcance
TVM_W_RARE | Raro
TVM_W_RATIO | Proporción
TVM_W_SEND | Enviar
TVM_W_SHARE_LOCATION | Compartir lugar
TVM_W_SILK | Seda
TVM_W_SKILL_POINTS | Puntos de habilidad
TVM_W_SPLIT | Dividir
TVM_W_STATES | Estados
TVM_W_STAY_IN_THE_GAME | Seguir en el juego
TVM_W_TAKE_GOLD | Sacar oro
TVM_W_TAKE_OFF | Quitar
TVM_W_THERE_IS_NO_SUCH_COMMAND. | Ese comando no existe.
TVM_W_THESE_WORDS_ARE_NOT_ALLOWED. | Esas palabras no se permiten.
TVM_W_THIEF | Ladrón
TVM_W_THIS_IS_NOT_POSSIBLE_NOW. | Ahora no es posible.
TVM_W_TRADER | Mercader
TVM_W_UNION | Unión
TVM_W_USE | Usar
TVM_W_VALUE | Valor
TVM_W_WEAR | Equipar
TVM_W_WHISPER | Susurro
TVM_W_WORN | Equipo
TVM_W_YOU_HAVE_NO_SUCH_CHANNEL. | No tienes ese canal.
)";

}  // namespace gamedata::words
