/*
 * Supplies the Turkish wording for everything up to login: update check, PIN lock, connection
 * trouble, region state, download and installation, patching, file repair and the login form. Like
 * its Thai counterpart ThaiStart it is pure data, with key and text parted by a pipe on each line
 * and the same keys in the same order. Full sentences that instruct the player use the polite form
 * ("girin", "deneyin"), while buttons and options use the short imperative ("Onar", "Tekrar
 * dene"). TurkishPlay addresses the player informally, so sentences moved between the two tables
 * need their verbs changed.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// The view points at a string literal, which lives for the whole run, so pieces cut from it stay
// valid without copying. Each entry must stay on one line: the literal is raw, so a real line
// break would become part of the table and leave the rest of the sentence without a key, and a
// typed \n would remain a backslash and an n. TVM_NET_RECONNECT_TRY takes the current attempt and
// then the total, so 2 and 5 give "Deneme 2 / 5". TVM_REPAIR_CHECKED follows the same pattern with
// files checked and files in all.
const std::string_view TurkishStart = R"(
TVM_START_CHECKING | Güncellemeler denetleniyor…
TVM_PASSCODE_MENU | PIN değiştir
TVM_PASSCODE_CHECKING | Denetleniyor...
TVM_PASSCODE_NO_ANSWER | Sunucudan yanıt yok. Tekrar deneyin.
TVM_PASSCODE_TITLE | Şifre kilidi
TVM_PASSCODE_PIN | PIN kodu
TVM_PASSCODE_CONFIRM | PIN kodunu doğrula
TVM_PASSCODE_CURRENT | Geçerli PIN kodu
TVM_PASSCODE_NEW | Yeni PIN kodu
TVM_PASSCODE_HINT | Oyuna girmek için PIN kodunuzu girin.
TVM_PASSCODE_CREATE_HINT | Hesabınızı korumak için bir PIN kodu oluşturun. Her girişte sorulur.
TVM_PASSCODE_CHANGE_OLD | Değiştirmek için geçerli PIN kodunuzu girin.
TVM_PASSCODE_CHANGE_NEW | Yeni PIN kodunuzu iki kez girin.
TVM_PASSCODE_UNLOCK | Kilidi aç
TVM_PASSCODE_CREATE | Oluştur
TVM_PASSCODE_MODIFY | Değiştir
TVM_PASSCODE_REMEMBER | Bu cihazda tekrar sorma.
TVM_PASSCODE_FORGET | Hatırlanan tüm cihazları unut.
TVM_PASSCODE_LENGTH | PIN %d ile %d karakter arasında olmalıdır.
TVM_PASSCODE_MISMATCH | İki PIN kodu aynı değil.
TVM_NET_NOT_ANSWERING | Sunucu şu anda yanıt vermiyor. Lütfen birkaç dakika sonra tekrar deneyin.
TVM_NET_RECONNECT_FAILED | Sunucuya yeniden bağlanılamadı. Lütfen tekrar giriş yapın.
TVM_NET_RECONNECT_TRY | Deneme %d / %d
TVM_NET_RECONNECTING | Sunucuyla bağlantı koptu. Yeniden bağlanılıyor...
TVM_NET_NO_INTERNET | İnternet bağlantısı yok. Bağlantınızı denetleyip tekrar deneyin.
TVM_NET_SERVER_CLOSED | Sunucu şu anda kapalı. Lütfen birkaç dakika sonra tekrar deneyin.
TVM_REGION | Bölge
TVM_REGION_CLOSED | Kapalı
TVM_REGION_BUSY | Yoğun
TVM_APP_UPDATE_NEEDED | Oyunun yeni sürümü gerekiyor. Lütfen güncelleyip yeniden başlatın.
TVM_APP_UPDATE_BUTTON | Güncelle
TVM_INST_CHECKING | Oyun dosyaları denetleniyor…
TVM_INST_STEP_DOWNLOAD | İndiriliyor...
TVM_INST_STEP_INSTALL | Kuruluyor
TVM_INST_DOWNLOADING | Oyun dosyaları indiriliyor
TVM_INST_INSTALLING | Oyun dosyaları kuruluyor
TVM_INST_RESUMES | Bağlantı koparsa kaldığı yerden sürer.
TVM_INST_NEED | İndirilmesi gereken oyun dosyaları: %s.
TVM_INST_SPACE | Gereken boş alan: %s (şu an boş: %s)
TVM_INST_WIFI | Wi-Fi önerilir
TVM_INST_MOBILE_DATA | Wi-Fi yoksa mobil veri kullanılabilir.
TVM_INST_DOWNLOAD | İndir
TVM_INST_LEFT | Yaklaşık %s kaldı
TVM_INST_NOT_FINISHED | İndirme tamamlanmadı. Lütfen tekrar deneyin.
TVM_INST_KEPT | İndirilenler saklandı: oradan sürer.
TVM_INST_NO_HOST | Oyunun indirme sunucusuna ulaşılamadı.
TVM_INST_NO_INTERNET | İnternet bağlantısı yok.
TVM_INST_NO_SPACE | Yeterli boş alan olmadığı için kurulamadı.
TVM_INST_CHECK_NET | Lütfen internet bağlantısını denetleyip tekrar deneyin.
TVM_INST_AUTO | Bağlantı geri gelince kendiliğinden sürer.
TVM_INST_AT_LEAST | En az %s boş alan gerekiyor.
TVM_INST_DONE | Kurulum tamamlandı
TVM_PATCH_TRY_AGAIN | Tekrar dene
TVM_PATCH_NOT_FINISHED | Yama tamamlanmadı. Lütfen tekrar deneyin.
TVM_PATCH_CANCELLED | Güncelleme tamamlanmadı.
TVM_REPAIR_CHECKED | %d / %d dosya denetlendi
TVM_REPAIR_REPAIRING | Oyun dosyaları onarılıyor
TVM_REPAIR_DONE | Onarım tamamlandı
TVM_REPAIR_FINE | Tüm oyun dosyaları sağlam.
TVM_REPAIR_STARTING | Oyun başlatılıyor…
TVM_REPAIR_NOT_FINISHED | Onarım tamamlanmadı. Lütfen tekrar deneyin.
TVM_REPAIR_NOT_OURS | Bu dosyaları oyun indirmediği için onaramaz.
TVM_REPAIR_ASK | Oyun dosyaları denetlenip onarılsın mı?
TVM_REPAIR_EVERY | Her dosya denetlenir; eksik ya da bozuk olanlar yeniden indirilir.
TVM_REPAIR_PATCH | Onarımdan sonra son güncelleme yeniden indirilir.
TVM_REPAIR_TIME | Bu birkaç dakika sürebilir.
TVM_LOGIN_REPAIR | Onar
TVM_LOGIN_ID | ID
TVM_LOGIN_PW | Şifre
TVM_LOGIN_SERVER | Sunucu
TVM_LOGIN_CONNECT | Bağlan
TVM_LOGIN_EXIT | Çıkış
TVM_LOGIN_TYPE | Tür
TVM_LOGIN_MACRO | Makro
TVM_LOGIN_VERSION | Sürüm %s
TVM_LOGIN_READY | ID ve şifrenizi girin.
)";

}  // namespace gamedata::words
