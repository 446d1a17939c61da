/*
 * Holds the German wording for what a player meets before play: the update check, the PIN code,
 * connection trouble, downloading, patching and repairing game files, and the login form. The rows
 * use the same keys as EnglishStart, in the same order from TVM_START_CHECKING to TVM_LOGIN_READY,
 * so the two tables can be compared side by side. The include has to stay above the definition: it
 * brings in string_view, and a const at namespace scope is private to its own source file unless
 * an extern declaration comes before it.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// Placeholders match the English rows in number, type and order, because the same arguments fill
// both: TVM_NET_RECONNECT_TRY with 2 and 5 reads "Versuch 2 von 5", and TVM_INST_SPACE takes the
// space needed first and the free space second. In a raw string a backslash stays a plain
// character, so \n would not break a line; a real line break ends the row, and each text must fit
// on one. A closing bracket directly followed by a double quote would end the literal early. The
// block begins and ends with a line break, so its first line is empty.
const std::string_view GermanStart = R"(
TVM_START_CHECKING | Suche nach Updates…
TVM_PASSCODE_MENU | PIN ändern
TVM_PASSCODE_CHECKING | Wird geprüft...
TVM_PASSCODE_NO_ANSWER | Keine Antwort vom Server. Versuche es noch einmal.
TVM_PASSCODE_TITLE | Zugangscode
TVM_PASSCODE_PIN | PIN-Code
TVM_PASSCODE_CONFIRM | PIN-Code bestätigen
TVM_PASSCODE_CURRENT | Aktueller PIN-Code
TVM_PASSCODE_NEW | Neuer PIN-Code
TVM_PASSCODE_HINT | Gib deinen PIN-Code ein, um das Spiel zu betreten.
TVM_PASSCODE_CREATE_HINT | Lege einen PIN-Code an, der dein Konto schützt. Er wird bei jeder Anmeldung abgefragt.
TVM_PASSCODE_CHANGE_OLD | Gib deinen aktuellen PIN-Code ein, um ihn zu ändern.
TVM_PASSCODE_CHANGE_NEW | Gib deinen neuen PIN-Code zweimal ein.
TVM_PASSCODE_UNLOCK | Entsperren
TVM_PASSCODE_CREATE | Anlegen
TVM_PASSCODE_MODIFY | Ändern
TVM_PASSCODE_REMEMBER | Auf diesem Gerät nicht mehr fragen.
TVM_PASSCODE_FORGET | Alle gemerkten Geräte vergessen.
TVM_PASSCODE_LENGTH | Die PIN muss %d bis %d Zeichen haben.
TVM_PASSCODE_MISMATCH | Die beiden PIN-Codes stimmen nicht überein.
TVM_NET_NOT_ANSWERING | Der Server antwortet gerade nicht. Bitte versuche es in ein paar Minuten noch einmal.
TVM_NET_RECONNECT_FAILED | Die Verbindung zum Server kam nicht wieder zustande. Bitte melde dich neu an.
TVM_NET_RECONNECT_TRY | Versuch %d von %d
TVM_NET_RECONNECTING | Die Verbindung zum Server ist abgebrochen. Neue Verbindung...
TVM_NET_NO_INTERNET | Keine Internetverbindung. Prüfe die Verbindung und versuche es noch einmal.
TVM_NET_SERVER_CLOSED | Der Server ist gerade geschlossen. Bitte versuche es in ein paar Minuten noch einmal.
TVM_REGION | Region
TVM_REGION_CLOSED | Geschlossen
TVM_REGION_BUSY | Voll
TVM_APP_UPDATE_NEEDED | Eine neue Version des Spiels ist nötig. Bitte aktualisiere es und starte neu.
TVM_APP_UPDATE_BUTTON | Aktualisieren
TVM_INST_CHECKING | Spieldateien werden geprüft…
TVM_INST_STEP_DOWNLOAD | Wird geladen...
TVM_INST_STEP_INSTALL | Wird installiert
TVM_INST_DOWNLOADING | Spieldateien werden geladen
TVM_INST_INSTALLING | Spieldateien werden installiert
TVM_INST_RESUMES | Bricht die Verbindung ab, geht es an derselben Stelle weiter.
TVM_INST_NEED | Spieldateien müssen geladen werden: %s.
TVM_INST_SPACE | Benötigter Speicher: %s (jetzt frei: %s)
TVM_INST_WIFI | WLAN empfohlen
TVM_INST_MOBILE_DATA | Ohne WLAN können mobile Daten verbraucht werden.
TVM_INST_DOWNLOAD | Herunterladen
TVM_INST_LEFT | Noch etwa %s
TVM_INST_NOT_FINISHED | Der Download ist nicht fertig. Bitte versuche es noch einmal.
TVM_INST_KEPT | Was geladen ist, bleibt erhalten: Dort geht es weiter.
TVM_INST_NO_HOST | Der Download-Server des Spiels ist nicht erreichbar.
TVM_INST_NO_INTERNET | Keine Internetverbindung.
TVM_INST_NO_SPACE | Die Installation ist gescheitert: Der Speicherplatz reicht nicht.
TVM_INST_CHECK_NET | Bitte prüfe die Internetverbindung und versuche es noch einmal.
TVM_INST_AUTO | Es geht von selbst weiter, sobald die Verbindung zurück ist.
TVM_INST_AT_LEAST | Mindestens %s freier Speicher werden benötigt.
TVM_INST_DONE | Installation fertig
TVM_PATCH_TRY_AGAIN | Noch einmal
TVM_PATCH_NOT_FINISHED | Der Patch ist nicht fertig. Bitte versuche es noch einmal.
TVM_PATCH_CANCELLED | Das Update ist nicht fertig geworden.
TVM_REPAIR_CHECKED | %d / %d Dateien geprüft
TVM_REPAIR_REPAIRING | Spieldateien werden repariert
TVM_REPAIR_DONE | Reparatur fertig
TVM_REPAIR_FINE | Alle Spieldateien sind in Ordnung.
TVM_REPAIR_STARTING | Das Spiel startet…
TVM_REPAIR_NOT_FINISHED | Die Reparatur ist nicht fertig. Bitte versuche es noch einmal.
TVM_REPAIR_NOT_OURS | Das Spiel hat diese Dateien nicht selbst geladen und kann sie deshalb nicht reparieren.
TVM_REPAIR_ASK | Spieldateien prüfen und reparieren?
TVM_REPAIR_EVERY | Jede Datei wird geprüft; fehlende und beschädigte werden neu geladen.
TVM_REPAIR_PATCH | Nach der Reparatur wird das letzte Update noch einmal geladen.
TVM_REPAIR_TIME | Das kann ein paar Minuten dauern.
TVM_LOGIN_REPAIR | Reparieren
TVM_LOGIN_ID | ID
TVM_LOGIN_PW | Passwort
TVM_LOGIN_SERVER | Server
TVM_LOGIN_CONNECT | Verbinden
TVM_LOGIN_EXIT | Beenden
TVM_LOGIN_TYPE | Typ
TVM_LOGIN_MACRO | Makro
TVM_LOGIN_VERSION | Version %s
TVM_LOGIN_READY | Gib ID und Passwort ein.
)";

}  // namespace gamedata::words
