#include "gamedata/texts/words/words.h"

namespace gamedata::words {

const std::string_view GermanWindows = R"(
TVM_W_AMOUNT | Menge
TVM_W_AUTO_SKILLS | Auto-Fertigkeiten
TVM_W_AUTO_STATS | Auto-Werte
TVM_W_AVATAR | Kostüm
TVM_W_BLOCK | Block
TVM_W_CAST | Wirkzeit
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
TVM_W_HEALS | Heilt
TVM_W_HEALTH | Leben
TVM_W_HITS | Treffer
TVM_W_HOW_MANY | Wie viele
TVM_W_HUNTER | Jäger
TVM_W_JOB | Beruf
TVM_W_LASTS | Dauer
TVM_W_LEARN | Lernen
TVM_W_LEVEL | Stufe
TVM_W_LINK_TO_CHAT | In den Chat
TVM_W_MANA | Mana
TVM_W_MAX | Max
TVM_W_NEXT_LEVEL | Nächste Stufe
TVM_W_NONE | Keiner
TVM_W_PRICE | Preis
TVM_W_RANGE | Reichweite
TVM_W_RARE | Selten
TVM_W_RATIO | Verhältnis
TVM_W_SILK | Seide
TVM_W_SKILL_POINTS | Fertigkeitspunkte
TVM_W_SPLIT | Teilen
TVM_W_TAKE_GOLD | Gold entnehmen
TVM_W_TAKE_OFF | Ablegen
TVM_W_THIEF | Dieb
TVM_W_TRADER | Händler
TVM_W_USE | Benutzen
TVM_W_VALUE | Wert
TVM_W_WEAR | Anlegen
TVM_W_WORN | Ausrüstung
)";

}  // namespace gamedata::words
