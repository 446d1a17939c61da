/*
 * Supplies the Turkish labels for in-game windows: properties of items and skills, gold and item
 * actions, jobs, party, guild and chat, with some short replies. It is one constant table of key,
 * pipe and text, sorted by key and matching ThaiWindows entry for entry. Most texts are a word or
 * two and serve as captions, so a longer translation takes more room wherever it is drawn.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// The texts are fixed wording with no placeholders. A bracket inside a text would be harmless, but
// a closing bracket directly followed by a double quote would end the raw literal early. A const
// variable at namespace scope is private to its source file unless an earlier declaration says
// extern, so the include above matters for sharing this name with other files. Some labels follow
// meaning rather than the key's wording: TVM_W_FROM_LEVEL reads "Gereken seviye", the level
// required, and TVM_W_CAST reads "Hazırlık", preparation.
const std::string_view TurkishWindows = R"(
TVM_W_ACADEMY | Akademi
TVM_W_ALL | Tümü
TVM_W_AMOUNT | Miktar
TVM_W_AUTO_SKILLS | Oto. beceri
TVM_W_AUTO_STATS | Oto. puan
TVM_W_AVATAR | Kostüm
TVM_W_BLOCK | Blok
TVM_W_BLOCKED | Engellendi
TVM_W_CAST | Hazırlık
TVM_W_CHANNEL | Kanal
TVM_W_CHARACTERS | Karakterler
TVM_W_CHOOSE_SOMEBODY_TO_WHISPER_TO. | Kime fısıldayacağını seç.
TVM_W_COOLDOWN | Bekleme
TVM_W_CRITICAL | Kritik
TVM_W_DEGREE | Derece
TVM_W_DEPOSIT_GOLD | Altın yatır
TVM_W_DROP | Bırak
TVM_W_DROP_GOLD | Altın bırak
TVM_W_DURABILITY | Dayanıklılık
TVM_W_EXP | TP
TVM_W_FINE | İyi
TVM_W_FREE_POINTS | Boş puan
TVM_W_FROM_LEVEL | Gereken seviye
TVM_W_GAINS | Kazançlar
TVM_W_GUILD | Lonca
TVM_W_HEALS | İyileştirir
TVM_W_HEALTH | Can
TVM_W_HEARD_AGAIN | Yeniden duyuluyor
TVM_W_HITS | Vuruş
TVM_W_HOW_MANY | Kaç tane
TVM_W_HUNTER | Avcı
TVM_W_JOB | Meslek
TVM_W_JOIN_THIS_PARTY? | Bu gruba katılınsın mı?
TVM_W_LASTS | Süre
TVM_W_LEARN | Öğren
TVM_W_LEVEL | Seviye
TVM_W_LINK_TO_CHAT | Sohbete ekle
TVM_W_MANA | Mana
TVM_W_MAX | Azami
TVM_W_NEXT_LEVEL | Sonraki seviye
TVM_W_NONE | Yok
TVM_W_OTHERS | Diğerleri
TVM_W_PARTY | Grup
TVM_W_PHRASES | Sözler
TVM_W_PRICE | Fiyat
TVM_W_RANGE | Menzil
TVM_W_RARE | Nadir
TVM_W_RATIO | Oran
TVM_W_SEND | Gönder
TVM_W_SHARE_LOCATION | Konumu paylaş
TVM_W_SILK | İpek
TVM_W_SKILL_POINTS | Beceri puanı
TVM_W_SPLIT | Böl
TVM_W_STATES | Durumlar
TVM_W_STAY_IN_THE_GAME | Oyunda kal
TVM_W_TAKE_GOLD | Altın çek
TVM_W_TAKE_OFF | Çıkar
TVM_W_THERE_IS_NO_SUCH_COMMAND. | Böyle bir komut yok.
TVM_W_THESE_WORDS_ARE_NOT_ALLOWED. | Bu sözcüklere izin verilmiyor.
TVM_W_THIEF | Hırsız
TVM_W_THIS_IS_NOT_POSSIBLE_NOW. | Bu şu anda mümkün değil.
TVM_W_TRADER | Tüccar
TVM_W_UNION | Birlik
TVM_W_USE | Kullan
TVM_W_VALUE | Değer
TVM_W_WEAR | Giy
TVM_W_WHISPER | Fısıltı
TVM_W_WORN | Kuşanılan
TVM_W_YOU_HAVE_NO_SUCH_CHANNEL. | Böyle bir kanalın yok.
)";

}  // namespace gamedata::words
