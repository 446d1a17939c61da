/*
 * Supplies the Turkish wording used during play: replies to item use, location sharing, voice
 * calls, wagers, storage sorting, shops, weapon exchange, renaming, offline stalls, and the long
 * list of settings and quick phrases. Everything sits in one constant block, one entry per line,
 * with the key left of the pipe and the shown text right of it. Families share a key prefix, and
 * within many of them a _NO_ part marks the reasons for a refusal, so each reason has its own
 * sentence. Two placeholder styles occur, printf style and numbered braces, and an entry must keep
 * the style its caller fills in.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// Location sharing uses braces: TVM_SHARELOC_LINE with "Ali" and "Hotan" reads "Ali şurada:
// Hotan". Other entries with values use %s and %d, where order matters: TVM_MSWAP_DONE takes a
// string, then a number, and reversing them would hand an integer to %s. In TVM_VOICE_LEVEL the
// dot after %d is the Turkish ordinal, so 20 gives "20. seviyede"; it does not end the sentence.
// Names stay free of case endings, as in "%s oyuncusuna", because endings change with the name's
// vowels. The rename length, 2 to 12, is written out in both TVM_RENAME_ASK and
// TVM_RENAME_NO_RULES, so a new limit means editing both.
const std::string_view TurkishPlay = R"(
TVM_USED_DRAUGHT | %s içtin.
TVM_USED_ITEM | %s kullandın.
TVM_ITEMERR_GONE | Artık orada değil.
TVM_ITEMERR_NOT_NOW | Bu eşyayla şu anda bunu yapamazsın.
TVM_ITEMERR_WRONG_ITEM | Bu eşya buna uygun değil.
TVM_ITEMERR_TOO_FAR | Çok uzakta.
TVM_REFUSED | Bu mümkün değil.
TVM_SHARELOC_NO_FORTRESS | Kalede konumunu paylaşamazsın.
TVM_SHARELOC_NO_MURDER | Katilken bunu yapamazsın.
TVM_SHARELOC_NO_OFF | Konum paylaşımı şu anda kapalı.
TVM_SHARELOC_NO_OLD_GAME | Konumunu paylaşmak için oyunu güncelle.
TVM_SHARELOC_NO_DUNGEON | Zindanda konumunu paylaşamazsın.
TVM_SHARELOC_NO_TOO_FAST | Konumunu yeniden paylaşmadan önce biraz bekle.
TVM_SHARELOC_NO_TOO_MANY | Konumunu çok sık paylaştın. Daha sonra tekrar dene.
TVM_SHARELOC_NO_CLOSED | Bu alan kapalı.
TVM_SHARELOC_NO_SELF | Konumunu kendinle paylaşamazsın.
TVM_SHARELOC_NO_PLACE | Konumunu burada paylaşamazsın.
TVM_SHARELOC_NO_OFFLINE | Bu oyuncu çevrimiçi değil.
TVM_SHARELOC_NO_COMBAT | Savaşta bunu yapamazsın.
TVM_SHARELOC_NO_TARGET_GAME | Bu oyuncunun oyunu konum paylaşımı için çok eski.
TVM_SHARELOC_NO_DEAD | Ölüyken bunu yapamazsın.
TVM_SHARELOC_NO_FRIEND | Konumunu yalnızca grubunla ve arkadaşlarınla paylaşabilirsin.
TVM_SHARELOC_NO_BUSY | Başka bir şeyle meşgulsün.
TVM_SHARELOC_NO_LOADING | Lütfen alan yüklenene kadar bekle.
TVM_SHARELOC_NO_UNAVAILABLE | Konumun şu anda paylaşılamıyor.
TVM_SHARELOC_NO_HIDDEN | Gizliyken konumunu paylaşamazsın.
TVM_SHARELOC_NO_JOB | Meslek modunda konumunu paylaşamazsın.
TVM_SHARELOC_NO_UNIQUE | Unique yaratık yakınında bunu yapamazsın.
TVM_SHARELOC_NO_PVP | PvP peleriniyle bunu yapamazsın.
TVM_SHARELOC_NO_JOB_NEAR | Meslek modunda bir oyuncu o yere çok yakın.
TVM_SHARELOC_NO_GONE | Bu oyuncu o yerden ayrıldı.
TVM_SHARELOC_NO_EVENT | Etkinlik sırasında bunu yapamazsın.
TVM_SHARELOC_NO_SCROLL | Ters dönüş parşömeni gerekiyor.
TVM_SHARELOC_NO_OTHER | Konumun paylaşılmadı. Daha sonra tekrar dene.
TVM_SHARELOC_NOBODY | Grubundan ya da arkadaşlarından kimse çevrimiçi değil.
TVM_SHARELOC_PARTY | grup
TVM_SHARELOC_FRIEND | arkadaş
TVM_SHARELOC_PICK | Konumunu kiminle paylaşacaksın?
TVM_SHARELOC_SENT | Konumunu {0} ile paylaştın.
TVM_SHARELOC_SOMEWHERE | bilinmeyen yer
TVM_SHARELOC_LINE | {0} şurada: {1}
TVM_SHARELOC_USED | Bu konumu zaten kullandın.
TVM_SHARELOC_EXPIRED | Bu konum çok eski.
TVM_SHARELOC_ASK | {0} yanına ({1}) gidilsin mi?
TVM_SHARELOC_REVERSE | Parşömen kullan
TVM_SHARELOC_WALK | Yürü
TVM_SHARELOC_WALK_LABEL | Hedef: {0}
TVM_WINTER_EXCHANGE | W, I, N, T, E, R harflerini hediyeyle değiştir.
TVM_VOICE_CALL | Sesli arama
TVM_VOICE_LEAVE | Aramadan çık
TVM_VOICE_PARTY_CALL | Grup araması
TVM_VOICE_LEFT | Grubun sesli aramasından çıktın.
TVM_VOICE_PREMIUM | Grup aramaları premium oyuncular içindir.
TVM_VOICE_FULL | Sesli aramalar şu anda dolu. Biraz sonra tekrar dene.
TVM_VOICE_OFF | Grup aramaları şu anda kapalı.
TVM_VOICE_NOT_READY | Birazdan tekrar dene.
TVM_VOICE_NOT_SET_UP | Bu sunucuda henüz grup araması yok.
TVM_VOICE_NO_PARTY | Sesli arama başlatmak için bir gruba katıl.
TVM_VOICE_LEVEL | Grup aramaları %d. seviyede açılır.
TVM_VOICE_ENDED | Sesli arama bitti: artık grupta değilsin.
TVM_VOICE_CLOSED | Grubun sesli araması kapatıldı.
TVM_VOICE_ROOM_FULL | Bu grubun sesli araması dolu.
TVM_VOICE_KICKED | Grubun sesli aramasından çıkarıldın. Biraz sonra yeniden katılabilirsin.
TVM_VOICE_FAILED | Sesli aramaya bağlanılamadı. Tekrar dene.
TVM_VOICE_MIC_DENIED | Konuşmak için telefon ayarlarından oyuna mikrofon izni ver. Yine de dinleyebilirsin.
TVM_VOICE_SPEAKER | Arama sesi: hoparlör
TVM_VOICE_EARPIECE | Arama sesi: ahize (telefonu kulağına tut)
TVM_VOICE_MUTED | %s senin için susturuldu.
TVM_VOICE_UNMUTED | %s yeniden duyuluyor.
TVM_VOICE_JOINED | Grubun sesli aramasına katıldın.
TVM_BOUNTY_CHALLENGE | Meydan oku
TVM_BOUNTY_PREMIUM | ipek
TVM_BOUNTY_GIFT | hediye ipek
TVM_BOUNTY_BET | [%s] ile bahis: ne kadar %s?
TVM_BOUNTY_BAD_AMOUNT | İpeği sayı olarak yaz.
TVM_BOUNTY_ASKED | [%s] sana PvP için meydan okuyor. Bahis: %s %s. Kabul mü?
TVM_SPD_TITLE | Günlük SP Görevleri
TVM_SPD_CLAIM | Al
TVM_SPD_TOAST_READY | Günlük SP Görevi tamamlandı! SP ödülünü Günlük SP Görevleri NPC'sinden al.
TVM_SPD_TOAST_PROGRESS | Günlük SP Görevi: %s/%s
TVM_MENU_AUTO_POTION | Oto. İksir
TVM_MENU_CUSTOM_TITLE | Özel Unvan
TVM_MENU_BATTLE_ZONE | Savaş Alanı
TVM_MENU_JACKPOT | JackPot
TVM_MENU_JOIN_US | Bize katıl
TVM_MENU_JOIN_US_SUB | haber, etkinlik, yardım
TVM_GS_TAB_SETTINGS | Ayarlar
TVM_GS_ORDER_STARTED | Lonca deposu düzenleniyor...
TVM_GS_ORDER_ENDED | Lonca deposu düzenlendi (%d taşıma).
TVM_GS_SORT_STARTED | Lonca deposu sıralanıyor...
TVM_GS_SORT_ENDED | Lonca deposu sıralandı (%d taşıma).
TVM_GS_UNIQUE_RANGE | Yakında bir unique yaratık var
TVM_GS_UNIQUE_SPAWN | Bir unique yaratık ortaya çıktı
TVM_GS_ATTACKED | Bir oyuncu sana saldırıyor
TVM_GS_ATTACKED_JOB | Meslek modunda bir oyuncu sana saldırıyor
TVM_GS_ALCHEMY_DONE | Simya bitti
TVM_CL_CAPTION | Değişiklikler
TVM_WEAPONSET_TITLE | Silah Seti
TVM_WEAPONSET_IN_HAND | Elinde
TVM_WEAPONSET_EMPTY_HANDS | Elinde silah yok.
TVM_WEAPONSET_SAVE | Kaydet
TVM_WEAPONSET_CLEAR | Temizle
TVM_PB_MOVE_STARTED | Petin eşyaları envantere taşınıyor...
TVM_PB_MOVE_FULL | Envanter dolu (%d taşıma).
TVM_PB_MOVE_ENDED | Petin eşyaları taşındı (%d taşıma).
TVM_PB_ORDER_STARTED | Pet envanteri düzenleniyor...
TVM_PB_ORDER_ENDED | Pet envanteri düzenlendi (%d taşıma).
TVM_PB_SORT_STARTED | Pet envanteri sıralanıyor...
TVM_PB_SORT_ENDED | Pet envanteri sıralandı (%d taşıma).
TVM_BOOST_NO_OFF | Güçlendirme parşömenleri şu anda kapalı.
TVM_BOOST_NO_READY | Parşömen şu anda kullanılamıyor. Lütfen bir dakika sonra tekrar dene.
TVM_BOOST_NO_KIND | Bu parşömen bu eşyaya uymuyor.
TVM_BOOST_NO_ALREADY | Bu eşya zaten güçlendirilmiş.
TVM_BOOST_NO_EMPTY | Güçlendirilecek eşya yok.
TVM_BOOST_NO_BUSY | Lütfen biraz bekleyip tekrar dene.
TVM_RSHOP_END_TIME | Dükkan kapandı: süresi doldu.
TVM_RSHOP_END_MOVED | Dükkan kapandı: uzaklaştın.
TVM_RSHOP_END_DIED | Dükkan kapandı: öldün.
TVM_RSHOP_END_STATE | Dükkan kapandı: bu durumda açık kalamaz.
TVM_RSHOP_END_PLACE | Dükkan kapandı: burada açık kalamaz.
TVM_RSHOP_END_COMBAT | Dükkan kapandı: savaştasın.
TVM_RSHOP_END_SERVER | Sunucu dükkanı kapattı.
TVM_RSHOP_NO_JOB | Meslek modunda dükkan açamazsın.
TVM_RSHOP_NO_DEAD | Ölüyken dükkan açamazsın.
TVM_RSHOP_NO_RIDE | Önce bineğinden in.
TVM_RSHOP_NO_BUSY | Önce takasını, tezgahını ya da konuşmanı bitir.
TVM_RSHOP_NO_CAST | Beceri kullanırken dükkan açamazsın.
TVM_RSHOP_NO_PVP | PvP peleriniyle dükkan açamazsın.
TVM_RSHOP_NO_COMBAT | Savaşta dükkan açamazsın.
TVM_RSHOP_NO_MURDER | Katilken dükkan açamazsın.
TVM_RSHOP_NO_HIDDEN | Gizliyken dükkan açamazsın.
TVM_RSHOP_NO_PLACE | Burada dükkan açamazsın.
TVM_RSHOP_NO_LOGOUT | Oyundan çıkıyorsun.
TVM_RSHOP_NO_MOVING | Dükkan açmak için hareketsiz dur.
TVM_RSHOP_NO_OFF | Dükkan şu anda kapalı.
TVM_RSHOP_NO_OPEN | Zaten açık bir dükkan var.
TVM_RSHOP_REFUSED | Dükkan şu anda açılamıyor.
TVM_RSHOP_EMPTY | Bu dükkanda satılık bir şey yok.
TVM_MSWAP_CONFIRM | %s silahı %s ile değiştirilsin mi? Yalnızca artı değeri kalır. Mavi özellikler ve statlar kaybolur.
TVM_MSWAP_NO_AGAIN | Lütfen parşömeni yeniden kullan. Hiçbir şey değişmedi.
TVM_MSWAP_NO_READY | Değişim şu anda kullanılamıyor. Lütfen bir dakika sonra tekrar dene. Hiçbir şey değişmedi.
TVM_MSWAP_NO_STATE | Şu anda silah değiştiremezsin: meslek modu, binek, PvP pelerini, mor ya da kırmızı isim, savaş, takas, tezgah, NPC penceresi ya da beceri kullanımı olmamalı ve hayatta olmalısın.
TVM_MSWAP_NO_PLACE | Etkinliklerde, arenalarda, kalelerde ya da zindanlarda olmaz: yalnızca şehirde.
TVM_MSWAP_NO_LOADING | Lütfen alan yüklenene kadar bekle, sonra tekrar dene.
TVM_MSWAP_NO_OFF | Silah değişimi şu anda kapalı. Hiçbir şey değişmedi.
TVM_MSWAP_NO_PENDING | Lütfen bekle: son değişim henüz bitmedi.
TVM_MSWAP_NO_TOWN | Silahı yalnızca şehirde değiştirebilirsin.
TVM_MSWAP_NO_WEAPON | Yalnızca bağlı (takas edilemeyen) bir Seal of Moon D9 silahı değiştirilebilir. Başka silahlar, kalkanlar ya da takılar olmaz.
TVM_MSWAP_NO_SAME | Başka bir silah türü seç.
TVM_MSWAP_NO_TARGET | Bu silah o türe dönüşemez.
TVM_MSWAP_NO_WORN | Önce silahı çıkar: çantanda olmalı.
TVM_MSWAP_NO_SLOT | Önce silahı daha öndeki bir çanta sayfasına taşı.
TVM_MSWAP_NO_BOOST | Bu silahtaki güçlendirme parşömeni bitene kadar bekle.
TVM_MSWAP_NO_REFUSED | Değişim reddedildi. Silahın ve parşömenin değişmedi.
TVM_MSWAP_NO_EUROPE | Avrupa silahları henüz değiştirilemiyor.
TVM_MSWAP_DONE | Silahın artık %s (+%d). Mavi özellikleri ve statları boş.
TVM_MSWAP_TITLE | Moon Silah Değişimi
TVM_MSWAP_PICK | 1. Seal of Moon D9 silahını seç
TVM_MSWAP_TARGET | 2. Yeni silah türünü seç
TVM_MSWAP_NONE | Çantanda bağlı bir Seal of Moon D9 silahı yok. Kuşandıysan önce çıkar.
TVM_MSWAP_RULE | Yalnızca artı değeri kalır (+5 yine +5, +7 yine +7). Tüm mavi özellikler ve statlar silinir. Yalnızca takas edilemeyen silahlar, şehirde.
TVM_MSWAP_BUTTON | Değiştir
TVM_RENAME_ASK | Yeni karakter adı (2 ile 12 harf: A-Z, 0-9, _)
TVM_RENAME_DONE | Yeni adın %s. Şimdi oyundan çıkarılacaksın: yeniden giriş yap.
TVM_RENAME_NO_BUSY | Lütfen biraz bekleyip tekrar dene. Parşömenin harcanmadı.
TVM_RENAME_NO_OFF | İsim değiştirme parşömeni şu anda kapalı. Parşömenin harcanmadı.
TVM_RENAME_NO_READY | İsim şu anda değiştirilemiyor. Lütfen bir dakika sonra tekrar dene. Parşömenin harcanmadı.
TVM_RENAME_NO_RULES | İsim 2 ile 12 harf olmalı: yalnızca A-Z, a-z, 0-9 ve _.
TVM_RENAME_NO_TAKEN | Bu isim zaten alınmış.
TVM_RENAME_NO_WORD | Bu isme izin verilmiyor.
TVM_RENAME_NO_STATE | Önce gruptan, takastan, tezgahtan, meslek modundan, etkinlikten ya da lonca savaşından çık (ve hayatta ol).
TVM_RENAME_NO_SAME | Adın zaten bu.
TVM_SILK_PRICE_BUSY | Bu eşyanın ipek fiyatı belirleniyor. Birazdan tekrar dene.
TVM_SILK_STALL_CONFIRM | İpekle satış yapan bir tezgaha bakıyorsun. Her alışveriş ipekle ödenir!
TVM_W_LIST | Liste
TVM_W_NEW_LETTER | Yeni mektup
TVM_GUILD_PING_BUTTON | Loncaya ping
TVM_GUILD_PING_LINE | %s haritada bir yeri işaretledi.
TVM_PARTY_PING_BUTTON | Gruba ping
TVM_PARTY_PING_LINE | [Grup] %s haritada bir yeri işaretledi.
TVM_EXCHANGE_WAIT | Yeniden sormadan önce %d saniye bekle.
TVM_STALL_OFF_CONFIRM | Çevrimdışıyken tezgahın açık kalsın mı? Oyundan çıkarılacaksın.
TVM_STALL_OFF_NO_ITEMS | Tezgahında satılık bir şey yok.
TVM_STALL_OFF_NOT_OPEN | Önce tezgahını aç.
TVM_STALL_OFF_SUCCESS | Tezgahın açık kalıyor. Şimdi oyundan çıkarılacaksın.
TVM_STALL_OFF_LOCKED | Karakterin şu anda kilitli.
TVM_STALL_OFF_IP_LIMIT | Bağlantından çok fazla çevrimdışı tezgah açılmış.
TVM_STALL_OFF_LEVEL | Seviyen çevrimdışı tezgah için çok düşük.
TVM_STALL_OFF_TOWN | Çevrimdışı tezgah yalnızca şehirde açılabilir.
TVM_STALL_OFF_PREMIUM | Çevrimdışı tezgahlar premium oyuncular içindir.
TVM_STALL_OFF_SERVER_FULL | Şu anda çok fazla çevrimdışı tezgah var.
TVM_STALL_OFF_DEVICE | Bu cihazın zaten çevrimdışı bir tezgahı var.
TVM_STALL_OFF_FAILED | Çevrimdışı tezgah başlatılamadı. Daha sonra tekrar dene.
TVM_STALL_OFF_LOGIN_ASK | Bu karakterin çevrimdışı tezgahı var. Kapatılıp giriş yapılsın mı?
TVM_STALL_OFF_LOGIN_WAIT | Çevrimdışı tezgahın kapatılıyor...
TVM_CHAT_GLOBAL | Global
TVM_CHAT_SEND | Gönder
TVM_PF_NO_PET | Çağrılmış toplama peti yok.
TVM_REFUSED | Bu mümkün değil.
TVM_EXCHANGE_REFUSED | Takas reddedildi.
TVM_FRIEND_ASKED | %s oyuncusuna arkadaşlık isteği gönderdin.
TVM_FOLLOWING | %s takip ediliyor.
TVM_W_GLOBAL | Global
TVM_W_MENU | Menü
TVM_W_EXTRAS | Ekstralar
TVM_W_YOU_HEAR_WHISPERS. | Fısıltıları duyuyorsun.
TVM_W_YOU_HEAR_NO_WHISPERS. | Fısıltıları duymuyorsun.
TVM_W_YOU_HAVE_NO_SUCH_SCROLL. | Böyle bir parşömenin yok.
TVM_W_YOU_HAVE_NO_SUCH_PET_HERE. | Burada böyle bir petin yok.
OMBRELIS_UI_MENU_BUTTON_CHEST_TEXT | Eşya Sandığı
OMBRELIS_UI_MENU_BUTTON_TITLE_MANAGER_TEXT | Unvanlar
OMBRELIS_UI_MENU_BUTTON_ACHIEVEMENTS_TEXT | Başarımlar
OMBRELIS_UI_MENU_BUTTON_RANKING_TEXT | TOP Sıralama
OMBRELIS_UI_MENU_BUTTON_UNIQUE_HISTORY_TEXT | Unique Geçmişi
OMBRELIS_UI_MENU_BUTTON_SCHEDULES_TEXT | Etkinlik Takvimi
OMBRELIS_UI_MENU_BUTTON_POINTS_TEXT | Puanlar
TVM_W_ACTIONS | Eylemler
TVM_W_ACTION_SHORTCUTS | Eylem kısayolları
TVM_W_ADAPT_RESOLUTION | Çözünürlüğü uyarla
TVM_W_ALERT:_ALCHEMY_DONE | Uyarı: simya bitti
TVM_W_ALERT:_ATTACKED_ON_A_JOB | Uyarı: meslekte saldırı
TVM_W_ALERT:_UNDER_ATTACK | Uyarı: saldırı altında
TVM_W_ALERT:_UNIQUE_APPEARED | Uyarı: unique çıktı
TVM_W_ALERT:_UNIQUE_NEAR | Uyarı: unique yakında
TVM_W_ALL_PLAYERS | Tüm oyuncular
TVM_W_APPLY | Uygula
TVM_W_AREAS | Alanlar
TVM_W_AUTOMATIC | Otomatik
TVM_W_AXES | Baltalar
TVM_W_A_TAP_ON_A_MEMBER'S_BAR_BUFFS_THAT_ONE. | Üyenin çubuğuna dokununca ona buff atılır.
TVM_W_BARS_OF_MONSTERS | Yaratık çubukları
TVM_W_BARS_OF_PETS | Pet çubukları
TVM_W_BARS_OF_THE_PARTY | Grup çubukları
TVM_W_BATTERY_SAVER | Pil tasarrufu
TVM_W_BEGINNER'S_MARK | Acemi işareti
TVM_W_BEHIND_YOU | Arkandan
TVM_W_BLADE | Pala
TVM_W_BOW | Yay
TVM_W_BRIGHTNESS | Parlaklık
TVM_W_CAMERA | Kamera
TVM_W_CAMERA_SPEED | Kamera hızı
TVM_W_CAMERA_TURNS | Kamera dönüşü
TVM_W_CAN'T_BE_TRADED | Takas edilemez
TVM_W_CANCEL | İptal
TVM_W_CHOOSE_A_PLACE. | Bir yer seç.
TVM_W_COUNTS_FROM_THE_NEXT_START_ON. | Sonraki açılışta geçerli olur.
TVM_W_CROSSBOW | Arbalet
TVM_W_CUSTOM | Özel
TVM_W_DAGGER | Hançer
TVM_W_DAMAGE_ONLY | Yalnız hasar
TVM_W_DEFAULT | Varsayılan
TVM_W_DISPLAY | Görünüm
TVM_W_EFFECTS | Efektler
TVM_W_EFFECTS_OF_OTHERS | Diğerlerinin efektleri
TVM_W_EMPTY | Boşalt
TVM_W_EXCHANGE_REQUESTS | Takas istekleri
TVM_W_EXIT | Çıkış
TVM_W_FAR | Uzak
TVM_W_FEWER | Daha az
TVM_W_FEWER_EFFECTS_IN_CROWDS | Kalabalıkta az efekt
TVM_W_FEWER_FRAMES_SAVE_THE_BATTERY. | Az kare pili korur.
TVM_W_FEWER_POINTS_MAKE_THE_GAME_FASTER_AND_SOFTER. | Az piksel oyunu hızlandırır, görüntüyü yumuşatır.
TVM_W_FILTERING | Filtreleme
TVM_W_FLAGS_OF_PLAYERS | Oyuncu bayrakları
TVM_W_FOLLOW_ME. | Beni takip et.
TVM_W_FORTRESS_MARKS | Kale işaretleri
TVM_W_FRAMES_A_SECOND | Saniyede kare
TVM_W_FREE | Serbest
TVM_W_FROM_ABOVE | Yukarıdan
TVM_W_FULL | Tam
TVM_W_GAME | Oyun
TVM_W_GAME_GUIDE | Oyun rehberi
TVM_W_GLAIVE | Teber
TVM_W_GLOW | Işıma
TVM_W_GO | Git
TVM_W_GOODBYE! | Hoşça kal!
TVM_W_GRAPHICS | Grafik
TVM_W_HARP | Arp
TVM_W_HEAL,_PLEASE! | Heal, lütfen!
TVM_W_HELLO! | Merhaba!
TVM_W_HELP,_PLEASE! | Yardım, lütfen!
TVM_W_HIDE_FIGHTING_PETS | Savaş petlerini gizle
TVM_W_HIDE_GATHERING_PETS | Toplama petlerini gizle
TVM_W_HIDE_THE_PHONE'S_BARS | Telefon çubuklarını gizle
TVM_W_HIDE_TRADE_PETS | Ticaret petlerini gizle
TVM_W_HIGH | Yüksek
TVM_W_HIGHEST | En yüksek
TVM_W_HOLD_TO_TALK | Bas-konuş
TVM_W_HP_OVER_YOUR_HEAD. | Başının üstünde HP.
TVM_W_HUD_LAYOUT | HUD düzeni
TVM_W_SKILLS_IN_ROWS | Yetenekler sıra hâlinde
TVM_W_SQUARE_SLOTS | Kare yuvalar
TVM_W_JOYSTICK_STAYS | Sabit joystick
TVM_W_INVERTED | Ters
TVM_W_ITEMS | Eşyalar
TVM_W_I_AM_READY. | Hazırım.
TVM_W_KEEP_UNIQUES_SELECTED | Unique seçili kalsın
TVM_W_KEYS | Tuşlar
TVM_W_LANGUAGE | Dil
TVM_W_LENS_RINGS | Mercek parlaması
TVM_W_LIGHTS | Işıklar
TVM_W_LONG_OPENING | Uzun açılış
TVM_W_LOW | Düşük
TVM_W_LOWERS_THE_RESOLUTION_WHILE_A_FIGHT_NEEDS_IT. | Savaş gerektirdikçe çözünürlüğü düşürür.
TVM_W_LV | Sv.
TVM_W_METAL | Metal
TVM_W_MIDDLE | Orta
TVM_W_MONSTERS | Yaratıklar
TVM_W_MOVING_CLOTH | Hareketli kumaş
TVM_W_MUSIC | Müzik
TVM_W_MUSIC_OFF | Müzik kapalı
TVM_W_NAME | İsim
TVM_W_NAMES_OF_GUILDS | Lonca isimleri
TVM_W_NAMES_OF_ITEMS | Eşya isimleri
TVM_W_NAMES_OF_MONSTERS | Yaratık isimleri
TVM_W_NAMES_OF_NPCS | NPC isimleri
TVM_W_NAMES_OF_PLAYERS | Oyuncu isimleri
TVM_W_NEAR | Yakın
TVM_W_NORMAL | Normal
TVM_W_NOTHING_HERE_YET | Burada henüz bir şey yok
TVM_W_NO_EFFECTS_OF_SKILLS | Beceri efekti yok
TVM_W_NO_EFFECTS_ON_ITEMS | Eşya efekti yok
TVM_W_NO_FRIEND_REQUESTS | Arkadaşlık isteği yok
TVM_W_NO_LIMIT | Sınırsız
TVM_W_NO_NEWS_OF_MONSTERS | Yaratık haberi yok
TVM_W_NO_SHORTCUT_KEYS | Kısayol tuşu yok
TVM_W_NO_WALKING_BY_TAPS | Dokunarak yürüme yok
TVM_W_ONLY_THE_STICK_AND_THE_KEYS_MOVE_YOU. | Seni yalnızca çubuk ve tuşlar yürütür.
TVM_W_ONLY_ONE_THING_CAN_BE_LINKED_IN_A_LINE. | Bir satıra tek bağlantı eklenebilir.
TVM_W_OPEN_THE_GUIDE_BY_ITSELF | Rehber kendi açılsın
TVM_W_OPTIONS | Seçenekler
TVM_W_OTHERS_MAY_ASK_YOU_TO_JOIN_THEM. | Başkaları seni gruplarına çağırabilir.
TVM_W_OTHERS_SEE_THAT_YOU_ARE_NEW,_AND_MAY_HELP. | Başkaları yeni olduğunu görür ve yardım edebilir.
TVM_W_OWN_PLACE | Konumum
TVM_W_PARTY_INVITATIONS | Grup davetleri
TVM_W_PEOPLE | Kişiler
TVM_W_PICTURE_DETAIL | Doku ayrıntısı
TVM_W_PLAYERS_SHOWN | Görünen oyuncular
TVM_W_PLAY_IN_THE_BACKGROUND | Arka planda oyna
TVM_W_PRESS_A_KEY | Bir tuşa bas
TVM_W_QUALITY | Kalite
TVM_W_QUICK_PARTY_BUFFS | Hızlı grup buffı
TVM_W_QUICK_SLOT | Hızlı yuva
TVM_W_REQUESTS | İstekler
TVM_W_RESOLUTION | Çözünürlük
TVM_W_RESTART | Yeniden başlat
TVM_W_ROUND | Yuvarlak
TVM_W_SAVE | Kaydet
TVM_W_SELECT_UNIQUES | Unique seç
TVM_W_SETS_EVERYTHING_BELOW_TO_WHAT_SUITS_THIS_DEVICE. | Aşağıdaki her şeyi bu cihaza göre ayarlar.
TVM_W_SHADOWS | Gölgeler
TVM_W_SHOWN | Görünür
TVM_W_SHOW_CRITICAL_HITS | Kritik vuruşları göster
TVM_W_SHOW_FRAMES_AND_PING | FPS ve ping göster
TVM_W_SIGHT_RANGE | Görüş mesafesi
TVM_W_SIZE | Boyut
TVM_W_SKILLS | Beceriler
TVM_W_SMALL_WINDOW | Küçük pencere
TVM_W_SOUND | Ses
TVM_W_SOUNDS | Sesler
TVM_W_SOUNDS_OFF | Sesler kapalı
TVM_W_SPEAR | Mızrak
TVM_W_STAFF | Asa
TVM_W_STEPS,_STRIKES,_SPELLS_AND_BUTTONS. | Adımlar, vuruşlar, büyüler ve düğmeler.
TVM_W_STOP | Dur
TVM_W_SURROUNDINGS | Çevre
TVM_W_SURROUNDINGS_OFF | Çevre kapalı
TVM_W_SWORD | Kılıç
TVM_W_TAP_A_ROW,_THEN_PRESS_ITS_KEY._BACKSPACE_TAKES_IT_AWAY. | Satıra dokun, sonra tuşuna bas. Geri tuşu onu kaldırır.
TVM_W_TAP_TWICE | Hemen başlamak için seçilene iki kez dokun.
TVM_W_THANK_YOU! | Teşekkürler!
TVM_W_THE_GAME_GOES_ON_IN_A_SMALL_PICTURE_OVER_OTHER_APPS. | Oyun, diğer uygulamaların üstünde küçük bir pencerede sürer.
TVM_W_THE_NEAREST_ONES_STAY_IN_VIEW. | En yakındakiler görünür kalır.
TVM_W_THE_PARTY_HEARS_YOU_ONLY_WHILE_YOU_HOLD_THE_BUTTON. | Grup seni yalnızca düğmeyi basılı tutarken duyar.
TVM_W_TIPS | İpuçları
TVM_W_TWO-HANDED_SWORD | Çift el kılıç
TVM_W_UNLIMITED_ZOOM | Sınırsız yakınlaştırma
TVM_W_VERY_FAR | Çok uzak
TVM_W_VERY_NEAR | Çok yakın
TVM_W_VISIBILITY | Görünürlük
TVM_W_VOICES | Konuşma
TVM_W_VOICE_SIGNS | Ses simgeleri
TVM_W_WAIT_A_MOMENT. | Bir dakika.
TVM_W_WAND | Değnek
TVM_W_WAR | Savaş
TVM_W_WARNING_SOUND | Uyarı sesi
TVM_W_WARN_AT_LOW_HP | HP azken uyar
TVM_W_WARN_AT_LOW_MP | MP azken uyar
TVM_W_WATER_DETAIL | Su ayrıntısı
TVM_W_WATER_REFLECTION | Su yansıması
TVM_W_WELCOME | Vadiye hoş geldin
TVM_W_WHAT_OTHER_CHARACTERS_DO_IS_DRAWN_WITH_LESS_SHOW. | Başka karakterlerin yaptıkları daha sade çizilir.
TVM_W_WHAT_YOUR_PARTY_SAYS. | Grubunun konuşmaları.
TVM_W_WHISPERS | Fısıltılar
TVM_W_WIND,_WATER_AND_BIRDS. | Rüzgar, su ve kuşlar.
TVM_W_YOUR_BARS | Çubukların
TVM_W_YOUR_NAME | İsmin
TVM_W_YOUR_OWN | Özel
)";

}  // namespace gamedata::words
