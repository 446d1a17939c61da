/*
 * Holds the German wording for what happens during play: refusals, location sharing, party calls,
 * shops, weapon swaps, renaming, stalls, menus and settings. It is one constant block of text with
 * a key, a bar and the wording on each row, and no code runs over it here. Keys are the link
 * between languages and stay untranslated; only the part after the bar is German. Many TVM_W_ keys
 * spell out an English phrase, punctuation included, as in TVM_W_HELP,_PLEASE!, so a comma, colon,
 * apostrophe or full stop in a key is part of it and must not be tidied away.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// Two placeholder styles live here. The TVM_SHARELOC_ rows use numbered ones, so {0} and {1} may
// change places to suit German word order. The other rows use %s and %d, which printf-style
// formatting fills strictly from left to right, so their order and type must stay: TVM_MSWAP_DONE
// takes a text and then a number, and 7 gives "(+7)". TVM_SHARELOC_SOMEWHERE is in the dative
// because it fits after "in" in TVM_SHARELOC_LINE. The name limits, 2 to 12 characters, are
// written out in both TVM_RENAME_ASK and TVM_RENAME_NO_RULES, so a new limit means editing both.
const std::string_view GermanPlay = R"(
TVM_USED_DRAUGHT | Du nimmst %s.
TVM_USED_ITEM | Du benutzt %s.
TVM_ITEMERR_GONE | Es ist nicht mehr da.
TVM_ITEMERR_NOT_NOW | Das geht mit diesem Gegenstand gerade nicht.
TVM_ITEMERR_WRONG_ITEM | Dieser Gegenstand passt dafür nicht.
TVM_ITEMERR_TOO_FAR | Es ist zu weit weg.
TVM_REFUSED | Das geht nicht.
TVM_SHARELOC_NO_FORTRESS | In einer Festung kannst du deinen Ort nicht teilen.
TVM_SHARELOC_NO_MURDER | Als Mörder kannst du das nicht tun.
TVM_SHARELOC_NO_OFF | Orte teilen ist gerade abgeschaltet.
TVM_SHARELOC_NO_OLD_GAME | Aktualisiere das Spiel, um deinen Ort zu teilen.
TVM_SHARELOC_NO_DUNGEON | In einem Dungeon kannst du deinen Ort nicht teilen.
TVM_SHARELOC_NO_TOO_FAST | Warte kurz, bevor du deinen Ort wieder teilst.
TVM_SHARELOC_NO_TOO_MANY | Du hast deinen Ort zu oft geteilt. Versuche es später noch einmal.
TVM_SHARELOC_NO_CLOSED | Dieses Gebiet ist geschlossen.
TVM_SHARELOC_NO_SELF | Du kannst deinen Ort nicht mit dir selbst teilen.
TVM_SHARELOC_NO_PLACE | Hier kannst du deinen Ort nicht teilen.
TVM_SHARELOC_NO_OFFLINE | Dieser Spieler ist nicht online.
TVM_SHARELOC_NO_COMBAT | Im Kampf geht das nicht.
TVM_SHARELOC_NO_TARGET_GAME | Das Spiel dieses Spielers ist zu alt für geteilte Orte.
TVM_SHARELOC_NO_DEAD | Das geht nicht, solange du tot bist.
TVM_SHARELOC_NO_FRIEND | Du kannst deinen Ort nur mit deiner Gruppe und deinen Freunden teilen.
TVM_SHARELOC_NO_BUSY | Du bist gerade mit etwas anderem beschäftigt.
TVM_SHARELOC_NO_LOADING | Warte bitte, bis das Gebiet geladen ist.
TVM_SHARELOC_NO_UNAVAILABLE | Dein Ort kann gerade nicht geteilt werden.
TVM_SHARELOC_NO_HIDDEN | Du kannst deinen Ort nicht teilen, solange du unsichtbar bist.
TVM_SHARELOC_NO_JOB | Im Berufsmodus kannst du deinen Ort nicht teilen.
TVM_SHARELOC_NO_UNIQUE | In der Nähe eines Unique-Monsters geht das nicht.
TVM_SHARELOC_NO_PVP | Mit PvP-Umhang geht das nicht.
TVM_SHARELOC_NO_JOB_NEAR | Ein Spieler im Berufsmodus ist zu nah an diesem Ort.
TVM_SHARELOC_NO_GONE | Dieser Spieler ist nicht mehr dort.
TVM_SHARELOC_NO_EVENT | Während eines Events geht das nicht.
TVM_SHARELOC_NO_SCROLL | Du brauchst eine umgekehrte Rückkehrrolle.
TVM_SHARELOC_NO_OTHER | Dein Ort wurde nicht geteilt. Versuche es später noch einmal.
TVM_SHARELOC_NOBODY | Niemand aus deiner Gruppe und von deinen Freunden ist online.
TVM_SHARELOC_PARTY | Gruppe
TVM_SHARELOC_FRIEND | Freund
TVM_SHARELOC_PICK | Ort teilen mit
TVM_SHARELOC_SENT | Du hast deinen Ort mit {0} geteilt.
TVM_SHARELOC_SOMEWHERE | unbekannter Gegend
TVM_SHARELOC_LINE | {0} ist in {1}
TVM_SHARELOC_USED | Diesen Ort hast du schon benutzt.
TVM_SHARELOC_EXPIRED | Dieser Ort ist zu alt.
TVM_SHARELOC_ASK | Zu {0} in {1} gehen?
TVM_SHARELOC_REVERSE | Rolle benutzen
TVM_SHARELOC_WALK | Hinlaufen
TVM_SHARELOC_WALK_LABEL | Zu {0}
TVM_WINTER_EXCHANGE | W, I, N, T, E, R gegen ein Geschenk tauschen.
TVM_VOICE_CALL | Sprachanruf
TVM_VOICE_LEAVE | Auflegen
TVM_VOICE_PARTY_CALL | Gruppenanruf
TVM_VOICE_LEFT | Du hast den Gruppenanruf verlassen.
TVM_VOICE_PREMIUM | Gruppenanrufe sind für Premium-Spieler.
TVM_VOICE_FULL | Alle Sprachanrufe sind gerade belegt. Versuche es gleich noch einmal.
TVM_VOICE_OFF | Gruppenanrufe sind gerade abgeschaltet.
TVM_VOICE_NOT_READY | Versuche es gleich noch einmal.
TVM_VOICE_NOT_SET_UP | Gruppenanrufe gibt es auf diesem Server noch nicht.
TVM_VOICE_NO_PARTY | Für einen Sprachanruf brauchst du eine Gruppe.
TVM_VOICE_LEVEL | Gruppenanrufe gibt es ab Stufe %d.
TVM_VOICE_ENDED | Der Sprachanruf ist zu Ende: Du bist nicht mehr in der Gruppe.
TVM_VOICE_CLOSED | Der Gruppenanruf wurde beendet.
TVM_VOICE_ROOM_FULL | Der Sprachanruf dieser Gruppe ist voll.
TVM_VOICE_KICKED | Du wurdest aus dem Gruppenanruf entfernt. Etwas später kannst du wieder beitreten.
TVM_VOICE_FAILED | Keine Verbindung zum Sprachanruf. Versuche es noch einmal.
TVM_VOICE_MIC_DENIED | Erlaube dem Spiel in den Einstellungen deines Telefons das Mikrofon, um zu sprechen. Zuhören kannst du trotzdem.
TVM_VOICE_SPEAKER | Anrufton: Lautsprecher
TVM_VOICE_EARPIECE | Anrufton: Hörer (halte das Telefon ans Ohr)
TVM_VOICE_MUTED | %s ist für dich stumm.
TVM_VOICE_UNMUTED | Du hörst %s wieder.
TVM_VOICE_JOINED | Du bist dem Gruppenanruf beigetreten.
TVM_BOUNTY_CHALLENGE | Fordern
TVM_BOUNTY_PREMIUM | Seide
TVM_BOUNTY_GIFT | Geschenkseide
TVM_BOUNTY_BET | Wette gegen [%s]: wie viel %s?
TVM_BOUNTY_BAD_AMOUNT | Gib die Seide als Zahl ein.
TVM_BOUNTY_ASKED | [%s] fordert dich zum PvP um %s %s. Annehmen?
TVM_SPD_TITLE | Tägliche SP-Quests
TVM_SPD_CLAIM | Abholen
TVM_SPD_TOAST_READY | Tägliche SP-Quest geschafft! Hol deine SP beim NPC für tägliche SP-Quests ab.
TVM_SPD_TOAST_PROGRESS | Tägliche SP-Quest: %s/%s
TVM_MENU_AUTO_POTION | Auto-Tränke
TVM_MENU_CUSTOM_TITLE | Eigener Titel
TVM_MENU_BATTLE_ZONE | Kampfzone
TVM_MENU_JACKPOT | JackPot
TVM_MENU_JOIN_US | Mach mit
TVM_MENU_JOIN_US_SUB | Neues, Events, Hilfe
TVM_GS_TAB_SETTINGS | Einstellungen
TVM_GS_ORDER_STARTED | Das Gildenlager wird aufgeräumt...
TVM_GS_ORDER_ENDED | Das Gildenlager ist aufgeräumt (%d Schritte).
TVM_GS_SORT_STARTED | Das Gildenlager wird sortiert...
TVM_GS_SORT_ENDED | Das Gildenlager ist sortiert (%d Schritte).
TVM_GS_UNIQUE_RANGE | Ein Unique-Monster ist in der Nähe
TVM_GS_UNIQUE_SPAWN | Ein Unique-Monster ist erschienen
TVM_GS_ATTACKED | Ein Spieler greift dich an
TVM_GS_ATTACKED_JOB | Ein Spieler im Berufsmodus greift dich an
TVM_GS_ALCHEMY_DONE | Die Alchemie ist fertig
TVM_CL_CAPTION | Änderungen
TVM_WEAPONSET_TITLE | Waffenset
TVM_WEAPONSET_IN_HAND | In deinen Händen
TVM_WEAPONSET_EMPTY_HANDS | Du hältst keine Waffe.
TVM_WEAPONSET_SAVE | Speichern
TVM_WEAPONSET_CLEAR | Leeren
TVM_PB_MOVE_STARTED | Die Gegenstände des Pets kommen ins Inventar...
TVM_PB_MOVE_FULL | Das Inventar ist voll (%d Schritte).
TVM_PB_MOVE_ENDED | Die Gegenstände des Pets sind im Inventar (%d Schritte).
TVM_PB_ORDER_STARTED | Das Pet-Inventar wird aufgeräumt...
TVM_PB_ORDER_ENDED | Das Pet-Inventar ist aufgeräumt (%d Schritte).
TVM_PB_SORT_STARTED | Das Pet-Inventar wird sortiert...
TVM_PB_SORT_ENDED | Das Pet-Inventar ist sortiert (%d Schritte).
TVM_BOOST_NO_OFF | Verstärkungsrollen sind gerade abgeschaltet.
TVM_BOOST_NO_READY | Die Rolle geht gerade nicht. Versuche es in einer Minute noch einmal.
TVM_BOOST_NO_KIND | Diese Rolle passt nicht zu diesem Gegenstand.
TVM_BOOST_NO_ALREADY | Dieser Gegenstand ist schon verstärkt.
TVM_BOOST_NO_EMPTY | Hier ist kein Gegenstand zum Verstärken.
TVM_BOOST_NO_BUSY | Warte bitte kurz und versuche es noch einmal.
TVM_RSHOP_END_TIME | Der Laden ist zu: Seine Zeit ist um.
TVM_RSHOP_END_MOVED | Der Laden ist zu: Du bist weggegangen.
TVM_RSHOP_END_DIED | Der Laden ist zu: Du bist gestorben.
TVM_RSHOP_END_STATE | Der Laden ist zu: In deinem Zustand kann er nicht offen bleiben.
TVM_RSHOP_END_PLACE | Der Laden ist zu: Hier kann er nicht offen bleiben.
TVM_RSHOP_END_COMBAT | Der Laden ist zu: Du bist im Kampf.
TVM_RSHOP_END_SERVER | Der Server hat den Laden geschlossen.
TVM_RSHOP_NO_JOB | Im Berufsmodus kannst du den Laden nicht öffnen.
TVM_RSHOP_NO_DEAD | Du kannst den Laden nicht öffnen, solange du tot bist.
TVM_RSHOP_NO_RIDE | Steig erst von deinem Reittier ab.
TVM_RSHOP_NO_BUSY | Beende erst deinen Handel, Stand oder dein Gespräch.
TVM_RSHOP_NO_CAST | Beim Wirken kannst du den Laden nicht öffnen.
TVM_RSHOP_NO_PVP | Mit PvP-Umhang kannst du den Laden nicht öffnen.
TVM_RSHOP_NO_COMBAT | Im Kampf kannst du den Laden nicht öffnen.
TVM_RSHOP_NO_MURDER | Als Mörder kannst du den Laden nicht öffnen.
TVM_RSHOP_NO_HIDDEN | Du kannst den Laden nicht öffnen, solange du unsichtbar bist.
TVM_RSHOP_NO_PLACE | Hier kannst du den Laden nicht öffnen.
TVM_RSHOP_NO_LOGOUT | Du meldest dich gerade ab.
TVM_RSHOP_NO_MOVING | Bleib stehen, um den Laden zu öffnen.
TVM_RSHOP_NO_OFF | Der Laden ist gerade abgeschaltet.
TVM_RSHOP_NO_OPEN | Ein Laden ist schon offen.
TVM_RSHOP_REFUSED | Der Laden kann gerade nicht geöffnet werden.
TVM_RSHOP_EMPTY | Dieser Laden hat nichts zu verkaufen.
TVM_MSWAP_CONFIRM | %s gegen %s tauschen? Nur das Plus bleibt. Blaue Optionen und Werte gehen verloren.
TVM_MSWAP_NO_AGAIN | Benutze die Rolle bitte noch einmal. Nichts wurde geändert.
TVM_MSWAP_NO_READY | Der Tausch geht gerade nicht. Versuche es in einer Minute noch einmal. Nichts wurde geändert.
TVM_MSWAP_NO_STATE | Du kannst jetzt keine Waffe tauschen: kein Berufsmodus, Reittier, PvP-Umhang, lila oder roter Name, Kampf, Handel, Stand, NPC-Fenster oder Wirken, und du musst leben.
TVM_MSWAP_NO_PLACE | Nicht in Events, Arenen, Festungen oder Dungeons: nur in einer Stadt.
TVM_MSWAP_NO_LOADING | Warte bitte, bis das Gebiet geladen ist, und versuche es dann noch einmal.
TVM_MSWAP_NO_OFF | Der Waffentausch ist gerade abgeschaltet. Nichts wurde geändert.
TVM_MSWAP_NO_PENDING | Warte bitte: Der letzte Tausch ist noch nicht fertig.
TVM_MSWAP_NO_TOWN | Du kannst Waffen nur in einer Stadt tauschen.
TVM_MSWAP_NO_WEAPON | Nur eine gebundene Waffe Seal of Moon D9 (nicht handelbar) kann getauscht werden. Keine anderen Waffen, Schilde oder Schmuckstücke.
TVM_MSWAP_NO_SAME | Wähle eine andere Waffenart.
TVM_MSWAP_NO_TARGET | Diese Waffe kann nicht zu dieser Art werden.
TVM_MSWAP_NO_WORN | Leg die Waffe erst ab: Sie muss in deiner Tasche sein.
TVM_MSWAP_NO_SLOT | Leg die Waffe erst auf eine frühere Taschenseite.
TVM_MSWAP_NO_BOOST | Warte, bis die Verstärkungsrolle auf dieser Waffe abgelaufen ist.
TVM_MSWAP_NO_REFUSED | Der Tausch wurde abgelehnt. Deine Waffe und deine Rolle sind unverändert.
TVM_MSWAP_NO_EUROPE | Europäische Waffen können noch nicht getauscht werden.
TVM_MSWAP_DONE | Deine Waffe ist jetzt %s (+%d). Ihre blauen Optionen und Werte sind leer.
TVM_MSWAP_TITLE | Moon-Waffentausch
TVM_MSWAP_PICK | 1. Wähle deine Waffe Seal of Moon D9
TVM_MSWAP_TARGET | 2. Wähle die neue Waffenart
TVM_MSWAP_NONE | Keine gebundene Waffe Seal of Moon D9 in deiner Tasche. Trägst du sie, leg sie erst ab.
TVM_MSWAP_RULE | Nur das Plus bleibt (+5 bleibt +5, +7 bleibt +7). Alle blauen Optionen und Werte werden entfernt. Nur nicht handelbare Waffen, in einer Stadt.
TVM_MSWAP_BUTTON | Tauschen
TVM_RENAME_ASK | Neuer Charaktername (2 bis 12 Zeichen: A-Z, 0-9, _)
TVM_RENAME_DONE | Dein neuer Name ist %s. Du wirst jetzt abgemeldet: Melde dich neu an.
TVM_RENAME_NO_BUSY | Warte bitte kurz und versuche es noch einmal. Deine Rolle wurde nicht verbraucht.
TVM_RENAME_NO_OFF | Die Namensrolle ist gerade abgeschaltet. Deine Rolle wurde nicht verbraucht.
TVM_RENAME_NO_READY | Der Name kann gerade nicht geändert werden. Versuche es in einer Minute noch einmal. Deine Rolle wurde nicht verbraucht.
TVM_RENAME_NO_RULES | Der Name muss 2 bis 12 Zeichen haben: nur A-Z, a-z, 0-9 und _.
TVM_RENAME_NO_TAKEN | Dieser Name ist schon vergeben.
TVM_RENAME_NO_WORD | Dieser Name ist nicht erlaubt.
TVM_RENAME_NO_STATE | Verlass erst Gruppe, Handel, Stand, Berufsmodus, Event oder Gildenkrieg (und sei am Leben).
TVM_RENAME_NO_SAME | So heißt du schon.
TVM_SILK_PRICE_BUSY | Der Seidenpreis dieses Gegenstands wird gerade festgelegt. Versuche es gleich noch einmal.
TVM_SILK_STALL_CONFIRM | Du siehst einen Stand, der Seide verlangt. Jeder Kauf wird mit Seide bezahlt!
TVM_W_LIST | Liste
TVM_W_NEW_LETTER | Neuer Brief
TVM_GUILD_PING_BUTTON | Gilde anpingen
TVM_GUILD_PING_LINE | %s hat eine Stelle auf der Karte angepingt.
TVM_PARTY_PING_BUTTON | Gruppe anpingen
TVM_PARTY_PING_LINE | [Gruppe] %s hat eine Stelle auf der Karte angepingt.
TVM_EXCHANGE_WAIT | Warte %d Sekunden, bevor du wieder fragst.
TVM_STALL_OFF_CONFIRM | Deinen Stand offen lassen, während du offline bist? Du wirst abgemeldet.
TVM_STALL_OFF_NO_ITEMS | In deinem Stand gibt es nichts zu verkaufen.
TVM_STALL_OFF_NOT_OPEN | Öffne erst deinen Stand.
TVM_STALL_OFF_SUCCESS | Dein Stand bleibt offen. Du wirst jetzt abgemeldet.
TVM_STALL_OFF_LOCKED | Dein Charakter ist gerade gesperrt.
TVM_STALL_OFF_IP_LIMIT | Von deinem Anschluss kommen zu viele Offline-Stände.
TVM_STALL_OFF_LEVEL | Deine Stufe ist zu niedrig für einen Offline-Stand.
TVM_STALL_OFF_TOWN | Offline-Stände gibt es nur in einer Stadt.
TVM_STALL_OFF_PREMIUM | Offline-Stände sind für Premium-Spieler.
TVM_STALL_OFF_SERVER_FULL | Es gibt gerade zu viele Offline-Stände.
TVM_STALL_OFF_DEVICE | Dieses Gerät hat schon einen Offline-Stand.
TVM_STALL_OFF_FAILED | Der Offline-Stand konnte nicht starten. Versuche es später noch einmal.
TVM_STALL_OFF_LOGIN_ASK | Dieser Charakter hat einen Offline-Stand. Schließen und anmelden?
TVM_STALL_OFF_LOGIN_WAIT | Dein Offline-Stand wird geschlossen...
TVM_CHAT_GLOBAL | Global
TVM_CHAT_SEND | Senden
TVM_PF_NO_PET | Kein Sammel-Pet ist beschworen.
TVM_REFUSED | Das geht nicht.
TVM_EXCHANGE_REFUSED | Der Handel wurde abgelehnt.
TVM_FRIEND_ASKED | Du bittest %s um Freundschaft.
TVM_FOLLOWING | Du folgst %s.
TVM_W_GLOBAL | Global
TVM_W_MENU | Menü
TVM_W_EXTRAS | Extras
TVM_W_YOU_HEAR_WHISPERS. | Du hörst Flüstern.
TVM_W_YOU_HEAR_NO_WHISPERS. | Du hörst kein Flüstern.
TVM_W_YOU_HAVE_NO_SUCH_SCROLL. | Diese Rolle hast du nicht.
TVM_W_YOU_HAVE_NO_SUCH_PET_HERE. | Dieses Pet hast du hier nicht.
OMBRELIS_UI_MENU_BUTTON_CHEST_TEXT | Item-Truhe
OMBRELIS_UI_MENU_BUTTON_TITLE_MANAGER_TEXT | Titelverwaltung
OMBRELIS_UI_MENU_BUTTON_ACHIEVEMENTS_TEXT | Erfolge
OMBRELIS_UI_MENU_BUTTON_RANKING_TEXT | TOP-Ranglisten
OMBRELIS_UI_MENU_BUTTON_UNIQUE_HISTORY_TEXT | Unique-Verlauf
OMBRELIS_UI_MENU_BUTTON_SCHEDULES_TEXT | Event-Plan
OMBRELIS_UI_MENU_BUTTON_POINTS_TEXT | Punkte
TVM_W_ACTIONS | Aktionen
TVM_W_ACTION_SHORTCUTS | Aktionskürzel
TVM_W_ADAPT_RESOLUTION | Auflösung anpassen
TVM_W_ALERT:_ALCHEMY_DONE | Alarm: Alchemie fertig
TVM_W_ALERT:_ATTACKED_ON_A_JOB | Alarm: Angriff im Beruf
TVM_W_ALERT:_UNDER_ATTACK | Alarm: Angriff
TVM_W_ALERT:_UNIQUE_APPEARED | Alarm: Unique erschienen
TVM_W_ALERT:_UNIQUE_NEAR | Alarm: Unique nah
TVM_W_ALL_PLAYERS | Alle Spieler
TVM_W_APPLY | Anwenden
TVM_W_AREAS | Gebiete
TVM_W_AUTOMATIC | Automatisch
TVM_W_AXES | Äxte
TVM_W_A_TAP_ON_A_MEMBER'S_BAR_BUFFS_THAT_ONE. | Ein Tipp auf den Balken eines Mitglieds bufft es.
TVM_W_BARS_OF_MONSTERS | Balken der Monster
TVM_W_BARS_OF_PETS | Balken der Pets
TVM_W_BARS_OF_THE_PARTY | Balken der Gruppe
TVM_W_BATTERY_SAVER | Akku sparen
TVM_W_BEGINNER'S_MARK | Anfängerzeichen
TVM_W_BEHIND_YOU | Hinter dir
TVM_W_BLADE | Klinge
TVM_W_BOW | Bogen
TVM_W_BRIGHTNESS | Helligkeit
TVM_W_CAMERA | Kamera
TVM_W_CAMERA_SPEED | Kameratempo
TVM_W_CAMERA_TURNS | Kameradrehung
TVM_W_CAN'T_BE_TRADED | Nicht handelbar
TVM_W_CANCEL | Abbrechen
TVM_W_CHOOSE_A_PLACE. | Wähle einen Ort.
TVM_W_COUNTS_FROM_THE_NEXT_START_ON. | Gilt ab dem nächsten Start.
TVM_W_CROSSBOW | Armbrust
TVM_W_CUSTOM | Eigene
TVM_W_DAGGER | Dolch
TVM_W_DAMAGE_ONLY | Nur Schaden
TVM_W_DEFAULT | Standard
TVM_W_DISPLAY | Anzeige
TVM_W_EFFECTS | Effekte
TVM_W_EFFECTS_OF_OTHERS | Effekte anderer
TVM_W_EMPTY | Leeren
TVM_W_EXCHANGE_REQUESTS | Handelsanfragen
TVM_W_EXIT | Beenden
TVM_W_FAR | Fern
TVM_W_FEWER | Weniger
TVM_W_FEWER_EFFECTS_IN_CROWDS | Weniger Effekte im Gedränge
TVM_W_FEWER_FRAMES_SAVE_THE_BATTERY. | Weniger Bilder schonen den Akku.
TVM_W_FEWER_POINTS_MAKE_THE_GAME_FASTER_AND_SOFTER. | Weniger Bildpunkte machen das Spiel schneller und weicher.
TVM_W_FILTERING | Filterung
TVM_W_FLAGS_OF_PLAYERS | Flaggen der Spieler
TVM_W_FOLLOW_ME. | Folgt mir.
TVM_W_FORTRESS_MARKS | Festungszeichen
TVM_W_FRAMES_A_SECOND | Bilder pro Sekunde
TVM_W_FREE | Frei
TVM_W_FROM_ABOVE | Von oben
TVM_W_FULL | Voll
TVM_W_GAME | Spiel
TVM_W_GAME_GUIDE | Spielhilfe
TVM_W_GLAIVE | Glefe
TVM_W_GLOW | Leuchten
TVM_W_GO | Los
TVM_W_GOODBYE! | Bis dann!
TVM_W_GRAPHICS | Grafik
TVM_W_HARP | Harfe
TVM_W_HEAL,_PLEASE! | Heilung, bitte!
TVM_W_HELLO! | Hallo!
TVM_W_HELP,_PLEASE! | Hilfe, bitte!
TVM_W_HIDE_FIGHTING_PETS | Kampf-Pets ausblenden
TVM_W_HIDE_GATHERING_PETS | Sammel-Pets ausblenden
TVM_W_HIDE_THE_PHONE'S_BARS | Leisten des Telefons ausblenden
TVM_W_HIDE_TRADE_PETS | Handels-Pets ausblenden
TVM_W_HIGH | Hoch
TVM_W_HIGHEST | Höchste
TVM_W_HOLD_TO_TALK | Zum Sprechen halten
TVM_W_HP_OVER_YOUR_HEAD. | HP über deinem Kopf.
TVM_W_HUD_LAYOUT | HUD-Layout
TVM_W_SKILLS_IN_ROWS | Fertigkeiten in Reihen
TVM_W_SQUARE_SLOTS | Eckige Felder
TVM_W_JOYSTICK_STAYS | Fester Joystick
TVM_W_INVERTED | Umgekehrt
TVM_W_ITEMS | Gegenstände
TVM_W_I_AM_READY. | Ich bin bereit.
TVM_W_KEEP_UNIQUES_SELECTED | Uniques im Ziel behalten
TVM_W_KEYS | Tasten
TVM_W_LANGUAGE | Sprache
TVM_W_LENS_RINGS | Linsenreflexe
TVM_W_LIGHTS | Lichter
TVM_W_LONG_OPENING | Langes Intro
TVM_W_LOW | Niedrig
TVM_W_LOWERS_THE_RESOLUTION_WHILE_A_FIGHT_NEEDS_IT. | Senkt die Auflösung, solange ein Kampf es braucht.
TVM_W_LV | Lv
TVM_W_METAL | Metall
TVM_W_MIDDLE | Mittel
TVM_W_MONSTERS | Monster
TVM_W_MOVING_CLOTH | Bewegter Stoff
TVM_W_MUSIC | Musik
TVM_W_MUSIC_OFF | Musik aus
TVM_W_NAME | Name
TVM_W_NAMES_OF_GUILDS | Namen der Gilden
TVM_W_NAMES_OF_ITEMS | Namen der Gegenstände
TVM_W_NAMES_OF_MONSTERS | Namen der Monster
TVM_W_NAMES_OF_NPCS | Namen der NPCs
TVM_W_NAMES_OF_PLAYERS | Namen der Spieler
TVM_W_NEAR | Nah
TVM_W_NORMAL | Normal
TVM_W_NOTHING_HERE_YET | Hier ist noch nichts
TVM_W_NO_EFFECTS_OF_SKILLS | Keine Fertigkeitseffekte
TVM_W_NO_EFFECTS_ON_ITEMS | Keine Effekte an Gegenständen
TVM_W_NO_FRIEND_REQUESTS | Keine Freundschaftsanfragen
TVM_W_NO_LIMIT | Unbegrenzt
TVM_W_NO_NEWS_OF_MONSTERS | Keine Monstermeldungen
TVM_W_NO_SHORTCUT_KEYS | Keine Tastenkürzel
TVM_W_NO_WALKING_BY_TAPS | Kein Laufen durch Tippen
TVM_W_ONLY_THE_STICK_AND_THE_KEYS_MOVE_YOU. | Nur Stick und Tasten bewegen dich.
TVM_W_ONLY_ONE_THING_CAN_BE_LINKED_IN_A_LINE. | Pro Zeile geht nur ein Link.
TVM_W_OPEN_THE_GUIDE_BY_ITSELF | Hilfe von selbst öffnen
TVM_W_OPTIONS | Optionen
TVM_W_OTHERS_MAY_ASK_YOU_TO_JOIN_THEM. | Andere dürfen dich zu sich einladen.
TVM_W_OTHERS_SEE_THAT_YOU_ARE_NEW,_AND_MAY_HELP. | Andere sehen, dass du neu bist, und können helfen.
TVM_W_OWN_PLACE | Mein Ort
TVM_W_PARTY_INVITATIONS | Gruppeneinladungen
TVM_W_PEOPLE | Leute
TVM_W_PICTURE_DETAIL | Texturdetails
TVM_W_PLAYERS_SHOWN | Sichtbare Spieler
TVM_W_PLAY_IN_THE_BACKGROUND | Im Hintergrund spielen
TVM_W_PRESS_A_KEY | Drück eine Taste
TVM_W_QUALITY | Qualität
TVM_W_QUICK_PARTY_BUFFS | Schnelle Gruppenbuffs
TVM_W_QUICK_SLOT | Schnellplatz
TVM_W_REQUESTS | Anfragen
TVM_W_RESOLUTION | Auflösung
TVM_W_RESTART | Neustart
TVM_W_ROUND | Rund
TVM_W_SAVE | Speichern
TVM_W_SELECT_UNIQUES | Uniques anvisieren
TVM_W_SETS_EVERYTHING_BELOW_TO_WHAT_SUITS_THIS_DEVICE. | Stellt alles darunter passend für dieses Gerät ein.
TVM_W_SHADOWS | Schatten
TVM_W_SHOWN | Sichtbar
TVM_W_SHOW_CRITICAL_HITS | Kritische Treffer zeigen
TVM_W_SHOW_FRAMES_AND_PING | FPS und Ping zeigen
TVM_W_SIGHT_RANGE | Sichtweite
TVM_W_SIZE | Größe
TVM_W_SKILLS | Fertigkeiten
TVM_W_SMALL_WINDOW | Kleines Fenster
TVM_W_SOUND | Ton
TVM_W_SOUNDS | Geräusche
TVM_W_SOUNDS_OFF | Geräusche aus
TVM_W_SPEAR | Speer
TVM_W_STAFF | Stab
TVM_W_STEPS,_STRIKES,_SPELLS_AND_BUTTONS. | Schritte, Schläge, Zauber und Knöpfe.
TVM_W_STOP | Stopp
TVM_W_SURROUNDINGS | Umgebung
TVM_W_SURROUNDINGS_OFF | Umgebung aus
TVM_W_SWORD | Schwert
TVM_W_TAP_A_ROW,_THEN_PRESS_ITS_KEY._BACKSPACE_TAKES_IT_AWAY. | Tippe auf eine Zeile, dann drück die Taste. Rücktaste leert sie.
TVM_W_TAP_TWICE | Tippe zweimal auf die gewählte Figur, um gleich zu starten.
TVM_W_THANK_YOU! | Danke!
TVM_W_THE_GAME_GOES_ON_IN_A_SMALL_PICTURE_OVER_OTHER_APPS. | Das Spiel läuft in einem kleinen Bild über anderen Apps weiter.
TVM_W_THE_NEAREST_ONES_STAY_IN_VIEW. | Die nächsten bleiben zu sehen.
TVM_W_THE_PARTY_HEARS_YOU_ONLY_WHILE_YOU_HOLD_THE_BUTTON. | Die Gruppe hört dich nur, solange du den Knopf hältst.
TVM_W_TIPS | Tipps
TVM_W_TWO-HANDED_SWORD | Zweihandschwert
TVM_W_UNLIMITED_ZOOM | Unbegrenzter Zoom
TVM_W_VERY_FAR | Sehr fern
TVM_W_VERY_NEAR | Sehr nah
TVM_W_VISIBILITY | Deckkraft
TVM_W_VOICES | Stimmen
TVM_W_VOICE_SIGNS | Sprachsymbole
TVM_W_WAIT_A_MOMENT. | Moment bitte.
TVM_W_WAND | Zauberstab
TVM_W_WAR | Krieg
TVM_W_WARNING_SOUND | Warnton
TVM_W_WARN_AT_LOW_HP | Warnung bei wenig HP
TVM_W_WARN_AT_LOW_MP | Warnung bei wenig MP
TVM_W_WATER_DETAIL | Wasserdetails
TVM_W_WATER_REFLECTION | Wasserspiegelung
TVM_W_WELCOME | Willkommen im Tal
TVM_W_WHAT_OTHER_CHARACTERS_DO_IS_DRAWN_WITH_LESS_SHOW. | Was andere Charaktere tun, wird schlichter gezeigt.
TVM_W_WHAT_YOUR_PARTY_SAYS. | Was deine Gruppe sagt.
TVM_W_WHISPERS | Flüstern
TVM_W_WIND,_WATER_AND_BIRDS. | Wind, Wasser und Vögel.
TVM_W_YOUR_BARS | Deine Balken
TVM_W_YOUR_NAME | Dein Name
TVM_W_YOUR_OWN | Eigene
)";

}  // namespace gamedata::words
