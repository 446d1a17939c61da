/*
 * Supplies the German wording for window labels, buttons and short notices as one block of text
 * held in the program itself. Each row pairs a key with its German text, split by a bar with a
 * space on either side. Nothing is parsed or looked up here: the constant only exposes the raw
 * rows, and whoever reads them has to split lines and fields. The rows follow the alphabetical
 * order of their keys, and the Japanese and Korean window tables list the same keys in the same
 * order, so the three can be compared row by row.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// The line break right after the opening bracket belongs to the string, so the text starts with an
// empty line before the first row. Everything up to the closing bracket and quote is data: a
// comment or a backslash escape written between the rows would become part of the text.
// Punctuation before the bar is part of the key, as in TVM_W_JOIN_THIS_PARTY? with its question
// mark. The view's size counts bytes, not letters: in UTF-8 the ü of Kostüm takes two. Anlegen and
// Ablegen are a pair for putting on and taking off, so reword them together.
const std::string_view GermanWindows = R"(
TVM_W_ACADEMY | Akademie
TVM_W_ALL | Alle
TVM_W_AMOUNT | Menge
TVM_W_AUTO_SKILLS | Auto-Fertigkeiten
TVM_W_AUTO_STATS | Auto-Werte
TVM_W_AVATAR | Kostüm
TVM_W_BLOCK | Block
TVM_W_BLOCKED | Blockiert
TVM_W_CAST | Wirkzeit
TVM_W_CHANNEL | Kanal
TVM_W_CHARACTERS | Charaktere
TVM_W_CHOOSE_SOMEBODY_TO_WHISPER_TO. | Wähle, wem du zuflüsterst.
TVM_W_COOLDOWN | Abklingzeit
TVM_W_CRITICAL | Kritisch
TVM_W_DEGREE | Grad
TVM_W_DEPOSIT_GOLD | Gold einlagern
TVM_W_DROP | Fallen lassen
TVM_W_DROP_GOLD | Gold fallen lassen
TVM_W_DURABILITY | Haltbarkeit
TVM_W_EXP | EP
TVM_W_FINE | Gut
TVM_W_FREE_POINTS | Freie Punkte
TVM_W_FROM_LEVEL | Ab Stufe
TVM_W_GAINS | Gewinne
TVM_W_GUILD | Gilde
TVM_W_HEALS | Heilt
TVM_W_HEALTH | Leben
TVM_W_HEARD_AGAIN | Wieder zu hören
TVM_W_HITS | Treffer
TVM_W_HOW_MANY | Wie viele
TVM_W_HUNTER | Jäger
TVM_W_JOB | Beruf
TVM_W_JOIN_THIS_PARTY? | Dieser Gruppe beitreten?
TVM_W_LASTS | Dauer
TVM_W_LEARN | Lernen
TVM_W_LEVEL | Stufe
TVM_W_LINK_TO_CHAT | In den Chat
TVM_W_MANA | Mana
TVM_W_MAX | Max
TVM_W_NEXT_LEVEL | Nächste Stufe
TVM_W_NONE | Keiner
TVM_W_OTHERS | Andere
TVM_W_PARTY | Gruppe
TVM_W_PHRASES | Sprüche
TVM_W_PRICE | Preis
TVM_W_RANGE | Reichweite
TVM_W_RARE | Selten
TVM_W_RATIO | Verhältnis
TVM_W_SEND | Senden
TVM_W_SHARE_LOCATION | Ort teilen
TVM_W_SILK | Seide
TVM_W_SKILL_POINTS | Fertigkeitspunkte
TVM_W_SPLIT | Teilen
TVM_W_STATES | Zustände
TVM_W_STAY_IN_THE_GAME | Im Spiel bleiben
TVM_W_TAKE_GOLD | Gold entnehmen
TVM_W_TAKE_OFF | Ablegen
TVM_W_THERE_IS_NO_SUCH_COMMAND. | Diesen Befehl gibt es nicht.
TVM_W_THESE_WORDS_ARE_NOT_ALLOWED. | Diese Wörter sind nicht erlaubt.
TVM_W_THIEF | Dieb
TVM_W_THIS_IS_NOT_POSSIBLE_NOW. | Das geht gerade nicht.
TVM_W_TRADER | Händler
TVM_W_UNION | Bund
TVM_W_USE | Benutzen
TVM_W_VALUE | Wert
TVM_W_WEAR | Anlegen
TVM_W_WHISPER | Flüstern
TVM_W_WORN | Ausrüstung
TVM_W_YOU_HAVE_NO_SUCH_CHANNEL. | Diesen Kanal hast du nicht.
)";

}  // namespace gamedata::words
