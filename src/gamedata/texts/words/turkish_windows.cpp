#include "gamedata/texts/words/words.h"

namespace gamedata::words {

const std::string_view TurkishWindows = R"(
TVM_W_AMOUNT | Miktar
TVM_W_AUTO_SKILLS | Oto. beceri
TVM_W_AUTO_STATS | Oto. puan
TVM_W_AVATAR | Kostüm
TVM_W_BLOCK | Blok
TVM_W_CAST | Hazırlık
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
TVM_W_HEALS | İyileştirir
TVM_W_HEALTH | Can
TVM_W_HITS | Vuruş
TVM_W_HOW_MANY | Kaç tane
TVM_W_HUNTER | Avcı
TVM_W_JOB | Meslek
TVM_W_LASTS | Süre
TVM_W_LEARN | Öğren
TVM_W_LEVEL | Seviye
TVM_W_LINK_TO_CHAT | Sohbete ekle
TVM_W_MANA | Mana
TVM_W_MAX | Azami
TVM_W_NEXT_LEVEL | Sonraki seviye
TVM_W_NONE | Yok
TVM_W_PRICE | Fiyat
TVM_W_RANGE | Menzil
TVM_W_RARE | Nadir
TVM_W_RATIO | Oran
TVM_W_SILK | İpek
TVM_W_SKILL_POINTS | Beceri puanı
TVM_W_SPLIT | Böl
TVM_W_TAKE_GOLD | Altın çek
TVM_W_TAKE_OFF | Çıkar
TVM_W_THIEF | Hırsız
TVM_W_TRADER | Tüccar
TVM_W_USE | Kullan
TVM_W_VALUE | Değer
TVM_W_WEAR | Giy
TVM_W_WORN | Kuşanılan
)";

}  // namespace gamedata::words
