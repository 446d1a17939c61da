#include "sample/files/texts/text_rows.h"

namespace sample {

// What the windows say, beside English and Korean: Chinese, Japanese, Vietnamese, Thai, Russian,
// Turkish, Spanish, Arabic, German.
const std::string_view OtherLanguages = R"(
UIO_COMMON_CTL_CANCEL | 取消 | キャンセル | Hủy | ยกเลิก | Отмена | İptal | Cancelar | إلغاء | Abbrechen
UIO_COMMON_CTL_CREATE | 创建 | 作成 | Tạo | สร้าง | Создать | Oluştur | Crear | إنشاء | Erstellen
UIO_CTL_EXIT | 退出 | 終了 | Thoát | ออก | Выход | Çıkış | Salir | خروج | Beenden
UIO_CTL_SELECT | 选择 | 選択 | Chọn | เลือก | Выбрать | Seç | Elegir | اختيار | Wählen
UIO_STT_SERVER_TEST | 维护中 | 点検中 | Bảo trì | ปิดปรับปรุง | Проверка | Bakımda | Revisión | صيانة | Wartung
UIO_STT_SERVER_FULL | 拥挤 | 混雑 | Đông | หนาแน่น | Людно | Kalabalık | Lleno | مزدحم | Sehr voll
UIO_STT_SERVER_MAX_FULL | 爆满 | 満員 | Đầy | เต็ม | Полон | Dolu | Completo | ممتلئ | Voll
UIO_STT_EXCELLENT | 顺畅 | 快適 | Vắng | ว่าง | Свободно | Rahat | Libre | هادئ | Frei
UIO_STT_CROWDEDNESS | 正常 | 普通 | Vừa | ปานกลาง | Нормально | Normal | Normal | متوسط | Belebt
UIO_STT_CHAR_DEL_CONFIRM | 删除%s？七天内可以恢复。 | %sを削除しますか？ 7日間は元に戻せます。 | Xóa %s? Có thể khôi phục trong bảy ngày. | ลบ %s หรือไม่ กู้คืนได้ภายในเจ็ดวัน | Удалить %s? Персонажа можно вернуть в течение семи дней. | %s silinsin mi? Karakter yedi gün içinde geri alınabilir. | ¿Borrar a %s? Se puede recuperar durante siete días. | حذف %s؟ يمكن استعادة الشخصية خلال سبعة أيام. | %s löschen? Die Figur lässt sich sieben Tage lang zurückholen.
UIO_STT_CHAR_DEL_WAITING | 距离删除 | 削除まで | Sẽ xóa sau | จะถูกลบใน | До удаления | Silinmeye kalan | Se borrará en | يُحذف بعد | Gelöscht in
UIO_STT_CHAR_RECOVERY_CONFIRM | 恢复%s？ | %sを復元しますか？ | Khôi phục %s? | กู้คืน %s หรือไม่ | Вернуть %s? | %s geri alınsın mı? | ¿Recuperar a %s? | استعادة %s؟ | %s zurückholen?
UIO_STT_CHAR_RECOVERY | 恢复 | 復元 | Khôi phục | กู้คืน | Вернуть | Geri al | Recuperar | استعادة | Zurückholen
UIO_SELCHAR_CTL_DELETE | 删除 | 削除 | Xóa | ลบ | Удалить | Sil | Borrar | حذف | Löschen
UIO_SELCHAR_CTL_START | 开始 | 開始 | Bắt đầu | เริ่ม | Начать | Başla | Empezar | ابدأ | Start
UIO_CHARINFO_STT_LEVEL | 等级 | レベル | Cấp | เลเวล | Уровень | Seviye | Nivel | المستوى | Stufe
UIO_CHARINFO_STT_SP | 属性点 | 能力値 | Điểm | แต้ม | Очки | Puan | Puntos | النقاط | Punkte
UIO_NEWCHAR_CTL_CHINESE | 东方 | 東方 | Phương Đông | ตะวันออก | Восток | Doğu | Oriente | الشرق | Osten
UIO_NEWCHAR_CTL_CHINESE_TT | 东方之路的战士：剑、刀、枪、长刀和弓。 | 東の道の戦士。剣、刀、槍、薙刀、弓を使う。 | Chiến binh đường phía đông: kiếm, đao, thương, đại đao và cung. | นักรบแห่งเส้นทางตะวันออก: ดาบ มีด หอก ง้าว และธนู | Бойцы восточной дороги: меч, клинок, копьё, глефа и лук. | Doğu yolunun savaşçıları: kılıç, pala, mızrak, tırpan ve yay. | Guerreros del camino oriental: espada, sable, lanza, guja y arco. | مقاتلو طريق الشرق: السيف والنصل والرمح والمطرد والقوس. | Kämpfer der Oststraße: Schwert, Klinge, Speer, Glefe und Bogen.
UIO_NEWCHAR_CTL_MALE | 男 | 男性 | Nam | ชาย | Мужчина | Erkek | Hombre | ذكر | Mann
UIO_NEWCHAR_CTL_FEMALE | 女 | 女性 | Nữ | หญิง | Женщина | Kadın | Mujer | أنثى | Frau
UIO_NEWCHAR_CTL_CHECK_OVERLAP | 可用吗？ | 使える？ | Còn trống? | ว่างไหม? | Свободно? | Boş mu? | ¿Está libre? | هل هو متاح؟ | Noch frei?
UIO_NEWCHAR_CTL_CONFIRM | 确定 | 決定 | Xác nhận | ยืนยัน | Готово | Onayla | Confirmar | تأكيد | Bestätigen
UIO_NEWCHAR_STT_NAME | 名字 | 名前 | Tên | ชื่อ | Имя | İsim | Nombre | الاسم | Name
UIO_NEWCHAR_STT_SEX | 性别 | 性別 | Giới tính | เพศ | Пол | Cinsiyet | Sexo | الجنس | Geschlecht
UIO_NEWCHAR_STT_FIGURE | 外貌 | 外見 | Ngoại hình | รูปลักษณ์ | Внешность | Görünüş | Aspecto | المظهر | Aussehen
UIO_NEWCHAR_STT_HEIGHT | 身高 | 身長 | Chiều cao | ส่วนสูง | Рост | Boy | Altura | الطول | Größe
UIO_NEWCHAR_STT_VOLUME | 体格 | 体格 | Vóc dáng | รูปร่าง | Сложение | Yapı | Complexión | البنية | Statur
UIO_NEWCHAR_STT_PROTECTOR | 衣服 | 服 | Trang phục | เสื้อผ้า | Одежда | Giysi | Ropa | الملابس | Kleidung
UIO_NEWCHAR_STT_WEAPON | 武器 | 武器 | Vũ khí | อาวุธ | Оружие | Silah | Arma | السلاح | Waffe
UIO_NEWCHAR_EXPLANATION_HEIGHT | 角色的身高，只影响外貌。 | 身長です。見た目だけが変わります。 | Nhân vật cao bao nhiêu. Chỉ đổi vẻ ngoài. | ความสูงของตัวละคร มีผลแค่รูปลักษณ์ | Рост персонажа. Меняет только вид. | Karakterin boyu. Yalnızca görünüşü değiştirir. | Lo alto que es. Solo cambia el aspecto. | طول الشخصية. يغيّر المظهر فقط. | Wie groß die Figur ist. Ändert nur das Aussehen.
UIO_NEWCHAR_EXPLANATION_VOLUME | 角色的体格，只影响外貌。 | 体格です。見た目だけが変わります。 | Nhân vật to ngang bao nhiêu. Chỉ đổi vẻ ngoài. | ความกว้างของตัวละคร มีผลแค่รูปลักษณ์ | Насколько он широк. Меняет только вид. | Karakterin eni. Yalnızca görünüşü değiştirir. | Lo ancho que es. Solo cambia el aspecto. | عرض الشخصية. يغيّر المظهر فقط. | Wie breit die Figur ist. Ändert nur das Aussehen.
UIO_NEWCHAR_EXPLANATION_ARMY_SELECT | 第一件武器。以后随时可以学别的。 | 最初の武器です。ほかの武器もいつでも学べます。 | Vũ khí đầu tiên. Lúc nào cũng có thể học loại khác. | อาวุธชิ้นแรก เรียนแบบอื่นได้ทุกเมื่อ | Первое оружие. Другому можно научиться когда угодно. | İlk silah. Başka bir tür her zaman öğrenilebilir. | La primera arma. Siempre se puede aprender otra. | السلاح الأول. يمكن تعلّم غيره في أي وقت. | Die erste Waffe. Eine andere lässt sich jederzeit lernen.
UIO_NEWCHAR_MSG_CREATE | 要创建新角色吗？ | 新しいキャラクターを作りますか？ | Tạo nhân vật mới? | สร้างตัวละครใหม่หรือไม่ | Создать нового персонажа? | Yeni karakter oluşturulsun mu? | ¿Crear un personaje nuevo? | هل تريد إنشاء شخصية جديدة؟ | Eine neue Figur erstellen?
UIO_MSG_CHAR_DEL_WND | 正在删除 | 削除中 | Đang xóa | กำลังลบ | Удаляется | Siliniyor | Se está borrando | قيد الحذف | Wird gelöscht
UIO_MSG_CHAR_DEL_TIME | %u天%u小时%u分 | %u日%u時間%u分 | %u ngày %u giờ %u phút | %u วัน %u ชม. %u นาที | %u д %u ч %u мин | %u gün %u saat %u dakika | %u días %u horas %u minutos | %u يوم %u ساعة %u دقيقة | %u Tage %u Stunden %u Minuten
UIO_MSG_ERROR_CITATION_ID | 用户名或密码错误 | ユーザー名またはパスワードが違います | Sai tên hoặc mật khẩu | ชื่อหรือรหัสผ่านไม่ถูกต้อง | Неверное имя или пароль | Kullanıcı adı veya şifre yanlış | Usuario o contraseña incorrectos | اسم المستخدم أو كلمة المرور غير صحيحة | Name oder Passwort ist falsch
UIO_MSG_ERROR_CITATION | ……正在确认用户…… | …確認中… | ...Đang xác nhận... | ...กำลังตรวจสอบ... | ...Проверка... | ...Onaylanıyor... | ...Comprobando... | ...جارٍ التحقق... | ...Wird geprüft...
UIO_MSG_ERROR_ADMISSON | 这个名字可以用 | この名前は使えます | Tên này dùng được | ใช้ชื่อนี้ได้ | Имя свободно | Bu isim boş | El nombre está libre | الاسم متاح | Der Name ist frei
UIO_MSG_ERROR_ID | 这个名字已被使用。 | この名前は使われています。 | Tên này đã có người dùng. | ชื่อนี้มีคนใช้แล้ว | Это имя уже занято. | Bu isim kullanılıyor. | Ese nombre ya existe. | هذا الاسم مستخدم. | Diesen Namen gibt es schon.
UIO_MSG_ERROR_CHARACTER_NAME_STRING | 名字需要2到12个字母。 | 名前は2～12文字です。 | Tên phải có 2 đến 12 chữ. | ชื่อต้องมี 2 ถึง 12 ตัวอักษร | В имени должно быть от 2 до 12 букв. | İsim 2 ile 12 harf olmalı. | El nombre debe tener de 2 a 12 letras. | يجب أن يتكون الاسم من 2 إلى 12 حرفًا. | Der Name braucht 2 bis 12 Buchstaben.
UIO_MSG_ERROR_CHARACTER_SELECTWEAPON | 请选择武器。 | 武器を選んでください。 | Hãy chọn vũ khí. | เลือกอาวุธ | Выберите оружие. | Bir silah seç. | Elige un arma. | اختر سلاحًا. | Wähle eine Waffe.
UIO_MSG_ERROR_CHARACTER_OVER_3 | 不能再创建角色了。 | これ以上作成できません。 | Không thể tạo thêm nhân vật. | สร้างตัวละครเพิ่มไม่ได้แล้ว | Больше персонажей создать нельзя. | Daha fazla karakter oluşturamazsın. | No puedes crear más personajes. | لا يمكنك إنشاء المزيد من الشخصيات. | Mehr Figuren kannst du nicht erstellen.
UIO_MSG_ERROR_CHARACTER_WRONGSTRING | 名字无效。 | 使えない名前です。 | Tên không hợp lệ. | ชื่อไม่ถูกต้อง | Недопустимое имя. | Geçersiz isim. | Nombre no válido. | اسم غير صالح. | Ungültiger Name.
UIO_MSG_ERROR_SEVER_CONNECT | 无法连接服务器。 | サーバーに接続できません。 | Không kết nối được máy chủ. | เชื่อมต่อเซิร์ฟเวอร์ไม่ได้ | Нет связи с сервером. | Sunucuya bağlanılamadı. | No se pudo conectar al servidor. | تعذر الاتصال بالخادم. | Keine Verbindung zum Server.
UIIS_CTL_CONFIRM | 确定 | 確認 | Xác nhận | ยืนยัน | Готово | Onayla | Confirmar | تأكيد | Bestätigen
UIIT_STT_VIDIO_TTDESC_03 | 一次设置本页所有选项。 | このページをまとめて設定します。 | Đặt mọi lựa chọn của trang này cùng lúc. | ตั้งทุกตัวเลือกของหน้านี้พร้อมกัน | Меняет сразу все настройки страницы. | Bu sayfadaki her seçimi birden ayarlar. | Cambia todas las opciones de esta página. | يضبط كل خيارات هذه الصفحة معًا. | Stellt alles auf dieser Seite auf einmal ein.
UIIT_STT_VIDIO_TTDESC_04 | 人和树的影子有多清晰。 | 人や木の影の細かさです。 | Bóng của người và cây rõ đến đâu. | ความคมของเงาคนและต้นไม้ | Чёткость теней людей и деревьев. | İnsan ve ağaç gölgelerinin netliği. | Nitidez de las sombras. | وضوح ظلال الناس والأشجار. | Wie scharf die Schatten sind.
UIIT_STT_VIDIO_TTDESC_05 | 能看到多远的房屋和树木。 | 家や木が見える距離です。 | Nhìn thấy nhà và cây xa đến đâu. | มองเห็นบ้านและต้นไม้ไกลแค่ไหน | Как далеко видны дома и деревья. | Evlerin ve ağaçların görüldüğü uzaklık. | A qué distancia ves casas y árboles. | المسافة التي ترى منها البيوت والأشجار. | Wie weit du Häuser und Bäume siehst.
UIIT_STT_VIDIO_TTDESC_07 | 水面映出风景。 | 水面に景色が映ります。 | Cảnh vật phản chiếu trên nước. | ทิวทัศน์สะท้อนในน้ำ | Земля отражается в воде. | Manzara suda yansır. | La tierra se refleja en el agua. | ينعكس المشهد على الماء. | Das Land spiegelt sich im Wasser.
UIIT_STT_VIDIO_TTDESC_08 | 水波有多细。 | 波の細かさです。 | Độ mịn của sóng. | ความละเอียดของคลื่น | Мелкость волн. | Dalgaların inceliği. | Detalle de las olas. | دقة الأمواج. | Wie fein die Wellen sind.
UIIT_STT_VIDIO_TTDESC_09 | 钢和金映出天空。 | 鋼や金が空を映します。 | Thép và vàng phản chiếu bầu trời. | เหล็กและทองสะท้อนท้องฟ้า | Сталь и золото отражают небо. | Çelik ve altın göğü yansıtır. | El acero y el oro reflejan el cielo. | الفولاذ والذهب يعكسان السماء. | Stahl und Gold spiegeln den Himmel.
UIIT_STT_VIDIO_TTDESC_10 | 灯和火照亮周围。 | 灯りや火がまわりを照らします。 | Đèn và lửa chiếu sáng xung quanh. | ตะเกียงและไฟส่องสว่างรอบตัว | Лампы и огни освещают всё рядом. | Lambalar ve ateşler çevresini aydınlatır. | Faroles y fuegos iluminan lo cercano. | المصابيح والنيران تضيء ما حولها. | Lampen und Feuer erhellen ihre Umgebung.
UIIT_STT_VIDIO_TTDESC_15 | 让远处的地面保持清晰。 | 遠くの地面もくっきり見えます。 | Giữ mặt đất ở xa rõ nét. | พื้นไกลๆ ยังคมชัด | Земля вдали остаётся чёткой. | Uzaktaki zemini net tutar. | Mantiene nítido el suelo lejano. | يبقي الأرض البعيدة واضحة. | Hält den Boden in der Ferne scharf.
UIIT_STT_VIDIO_TTDESC_11 | 身体和房屋图案的精细度。 | 体や家の絵の細かさです。 | Độ mịn của hình trên người và nhà. | ความละเอียดของลายบนตัวและบ้าน | Мелкость рисунка на телах и домах. | Gövde ve ev resimlerinin inceliği. | Detalle de cuerpos y casas. | دقة صور الأجسام والبيوت. | Wie fein Körper und Häuser bemalt sind.
UIIT_STT_VIDIO_TTDESC_12 | 阳光在画面上留下光圈。 | 太陽が画面に光の輪を残します。 | Mặt trời để lại vòng sáng trên hình. | แสงอาทิตย์ทิ้งวงแสงบนภาพ | Солнце оставляет круги на картинке. | Güneş görüntüde halkalar bırakır. | El sol deja anillos en la imagen. | تترك الشمس حلقات في الصورة. | Die Sonne lässt Ringe im Bild.
UIIT_STT_VIDIO_TTDESC_13 | 明亮的东西柔和发光。 | 明るいものがやわらかく光ります。 | Vật sáng tỏa sáng dịu. | ของสว่างเรืองแสงนุ่มนวล | Яркое мягко светится. | Parlak şeyler yumuşakça ışıldar. | Lo brillante resplandece. | تتوهج الأشياء الساطعة برفق. | Helles leuchtet sanft.
UIIT_STT_VIDIO_TTDESC_14 | 斗篷和头发随风飘动。 | マントや髪が風になびきます。 | Áo choàng và tóc bay trong gió. | ผ้าคลุมและผมพลิ้วตามลม | Плащи и волосы колышутся на ветру. | Pelerinler ve saçlar rüzgârda oynar. | Capas y pelo se mueven con el viento. | تتحرك العباءات والشعر مع الريح. | Umhänge und Haare wehen im Wind.
UIIT_STT_VIDIO_TTDESC_16 | 战斗中显示多少特效。 | 戦闘で描く効果の量です。 | Số hiệu ứng trong trận đánh. | จำนวนเอฟเฟกต์ในการต่อสู้ | Сколько эффектов видно в бою. | Savaşta çizilen efekt sayısı. | Cuántos efectos se ven en la lucha. | عدد المؤثرات في القتال. | Wie viele Effekte ein Kampf zeigt.
UIIT_STT_VIDIO_TTDESC_17 | 人多时减少特效。 | 人が多いと効果を減らします。 | Ít hiệu ứng hơn khi đông người. | ลดเอฟเฟกต์เมื่อคนเยอะ | Меньше эффектов в толпе. | Kalabalıkta daha az efekt. | Menos efectos entre mucha gente. | مؤثرات أقل عند الازدحام. | Weniger Effekte, wenn viele nah sind.
UIIT_STT_SHADOW_DETAIL | 阴影 | 影 | Bóng | เงา | Тени | Gölgeler | Sombras | الظلال | Schatten
UIIT_STT_SCENERY_SIGHT_RANGE | 视野 | 視界 | Tầm nhìn | ระยะมองเห็น | Дальность | Görüş | Alcance visual | مدى الرؤية | Sichtweite
UIIT_STT_WATER_REFLECTION | 水面倒影 | 水の反射 | Phản chiếu nước | เงาสะท้อนน้ำ | Отражения | Su yansıması | Reflejos | انعكاس الماء | Spiegelung
UIIT_STT_WATER_DETAIL | 水面细节 | 水の細かさ | Chi tiết nước | รายละเอียดน้ำ | Вода | Su ayrıntısı | Agua | تفاصيل الماء | Wasser
UIIT_STT_METAL_DETAIL | 金属 | 金属 | Kim loại | โลหะ | Металл | Metal | Metal | المعدن | Metall
UIIT_STT_LIGHT_EFFECT | 光源 | 灯り | Đèn | แสงไฟ | Свет | Işıklar | Luces | الأضواء | Lichter
UIIT_STT_FILTERING | 过滤 | フィルター | Lọc ảnh | การกรอง | Фильтр | Filtre | Filtrado | التنقية | Filter
UIIT_STT_TEXTER_DETAIL | 图案细节 | 絵の細かさ | Chi tiết ảnh | รายละเอียดภาพ | Детали | Resim ayrıntısı | Texturas | دقة الصور | Bilddetails
UIIT_STT_LENS_FLAIR | 镜头光圈 | レンズの輪 | Vòng sáng | วงแสงเลนส์ | Блики | Mercek halkası | Destellos | حلقات العدسة | Linsenringe
UIIT_STT_BLOOM_EFFECT | 泛光 | 輝き | Tỏa sáng | แสงเรือง | Свечение | Parıltı | Resplandor | التوهج | Leuchten
UIIT_STT_DYNAMIC_ANIMATION | 飘动的布 | 布の動き | Vải chuyển động | ผ้าเคลื่อนไหว | Движение ткани | Hareketli kumaş | Tela en movimiento | قماش متحرك | Bewegter Stoff
UIIT_STT_EFFECT_QUALITY | 特效 | 効果 | Hiệu ứng | เอฟเฟกต์ | Эффекты | Efektler | Efectos | المؤثرات | Effekte
UIIT_STT_OPTIMIZE_A_E_EXPRESSION | 人多时减少特效 | 混雑時は効果を減らす | Ít hiệu ứng khi đông | ลดเอฟเฟกต์ในฝูงชน | Меньше эффектов в толпе | Kalabalıkta az efekt | Menos efectos en multitudes | مؤثرات أقل في الزحام | Weniger Effekte im Gedränge
UIIT_STT_EVENTGUIDE | 通知 | お知らせ | Thông báo | ประกาศ | Новости | Duyuru | Aviso | إشعار | Hinweis
UIIT_STT_CONFIRM_BOX | 确认窗口 | 確認ウィンドウ | Cửa sổ xác nhận | หน้าต่างยืนยัน | Окно подтверждения | Onay penceresi | Ventana de confirmación | نافذة التأكيد | Rückfragen
UIIT_STT_GAMEEVENTGUIDE | 游戏指南 | ゲーム案内 | Hướng dẫn | แนะนำเกม | Подсказки | Oyun rehberi | Guía del juego | دليل اللعبة | Spielhilfe
UIIT_STT_GET_WHISPER | 私聊 | ささやき | Nói thầm | กระซิบ | Шёпот | Fısıltı | Susurro | همس | Flüstern
UIIT_STT_INVITE_PARTY | 组队邀请 | パーティー招待 | Mời vào đội | คำเชิญปาร์ตี้ | Приглашения в группу | Parti daveti | Invitación a grupo | دعوة الفريق | Gruppeneinladung
UIIT_STT_STARTING_MSG | 欢迎来到山谷。 | 谷へようこそ。 | Chào mừng đến thung lũng. | ยินดีต้อนรับสู่หุบเขา | Добро пожаловать в долину. | Vadiye hoş geldin. | Bienvenido al valle. | أهلًا بك في الوادي. | Willkommen im Tal.
UIIT_STT_CHARACTER | 角色 | キャラクター | Nhân vật | ตัวละคร | Персонаж | Karakter | Personaje | الشخصية | Figur
UIIT_STT_OPTION_COS_FOLLOW | 宠物：跟随 | ペット：ついて来る | Thú: đi theo | สัตว์เลี้ยง: ตาม | Питомец: за мной | Evcil: takip | Mascota: seguir | الرفيق: اتبع | Tier: folgen
UIIT_STT_OPTION_COS_ATTACK | 宠物：攻击 | ペット：攻撃 | Thú: tấn công | สัตว์เลี้ยง: โจมตี | Питомец: атака | Evcil: saldır | Mascota: atacar | الرفيق: هاجم | Tier: angreifen
UIIT_STT_OPTION_COS_AI | 宠物：自主 | ペット：おまかせ | Thú: tự do | สัตว์เลี้ยง: อิสระ | Питомец: сам | Evcil: kendi başına | Mascota: por su cuenta | الرفيق: بمفرده | Tier: selbständig
UIIT_STT_OPTION_COS_INFO | 宠物：窗口 | ペット：情報 | Thú: cửa sổ | สัตว์เลี้ยง: หน้าต่าง | Питомец: окно | Evcil: pencere | Mascota: ventana | الرفيق: النافذة | Tier: Fenster
UIIT_STT_OPTION_COS_RIDE | 宠物：骑乘 | ペット：乗る | Thú: cưỡi | สัตว์เลี้ยง: ขี่ | Питомец: верхом | Evcil: bin | Mascota: montar | الرفيق: اركب | Tier: reiten
UIIT_STT_OPTION_COS_SUMMONCANCEL | 宠物：送走 | ペット：帰す | Thú: cho về | สัตว์เลี้ยง: ส่งกลับ | Питомец: отпустить | Evcil: gönder | Mascota: despedir | الرفيق: اصرف | Tier: wegschicken
UIIT_STT_OPTION_COS | 宠物 | ペット | Thú nuôi | สัตว์เลี้ยง | Питомец | Evcil hayvan | Mascota | الرفيق | Tier
UIIT_STT_INVENTORY | 背包 | 持ち物 | Túi đồ | กระเป๋า | Инвентарь | Envanter | Inventario | الحقيبة | Inventar
UIIT_STT_SKILL | 技能 | スキル | Kỹ năng | สกิล | Умения | Yetenekler | Habilidades | المهارات | Fähigkeiten
UIIT_STT_ACTION | 动作 | 行動 | Hành động | ท่าทาง | Действия | Eylem | Acción | الأفعال | Aktion
UIIT_STT_PARTY | 队伍 | パーティー | Đội | ปาร์ตี้ | Группа | Parti | Grupo | الفريق | Gruppe
UIIT_STT_QUEST | 任务 | クエスト | Nhiệm vụ | เควส | Задания | Görev | Misión | المهام | Quest
UIIT_STT_COMMUNITY | 社区 | コミュニティ | Cộng đồng | ชุมชน | Общение | Topluluk | Comunidad | المجتمع | Gemeinschaft
UIIT_STT_WORLDMAP | 世界地图 | 全体地図 | Bản đồ | แผนที่โลก | Карта мира | Dünya haritası | Mapa del mundo | خريطة العالم | Weltkarte
UIIT_STT_HWANMODE | 狂暴 | 狂戦士 | Cuồng nộ | คลั่ง | Ярость | Öfke | Furia | الهياج | Raserei
UIIT_STT_ENEMYUSER_SELECT_KEY | 选择敌方玩家 | 敵プレイヤーを選ぶ | Chọn người chơi địch | เลือกผู้เล่นศัตรู | Выбрать врага | Düşman oyuncu seç | Elegir jugador enemigo | اختر لاعبًا عدوًا | Feindlichen Spieler wählen
UIIT_STT_HELP | 帮助 | ヘルプ | Trợ giúp | ช่วยเหลือ | Помощь | Yardım | Ayuda | مساعدة | Hilfe
UIIT_STT_LATEST_TARGET | 上个目标 | 前の対象 | Mục tiêu trước | เป้าหมายล่าสุด | Прошлая цель | Son hedef | Último objetivo | الهدف السابق | Letztes Ziel
UIIT_STT_VIEW_DROPPED_ITEM | 显示地上物品 | 地面のアイテムを表示 | Hiện đồ trên đất | แสดงของบนพื้น | Показать вещи на земле | Yerdeki eşyaları göster | Ver objetos del suelo | أظهر الأغراض على الأرض | Dinge am Boden zeigen
UIIT_STT_ASSIST_TARGET | 队长的目标 | リーダーの対象 | Mục tiêu đội trưởng | เป้าหมายของหัวหน้า | Цель лидера | Liderin hedefi | Objetivo del líder | هدف القائد | Ziel des Anführers
UIIT_STT_MOUSE_RIGHT_BUTTON | 鼠标右键 | 右ボタン | Nút chuột phải | เมาส์ขวา | Правая кнопка | Sağ fare tuşu | Botón derecho | الزر الأيمن | Rechte Maustaste
UIIT_STT_FACE_TARGET | 面向目标 | 対象を向く | Quay về mục tiêu | หันหาเป้าหมาย | Лицом к цели | Hedefe dön | Mirar al objetivo | واجه الهدف | Ziel ansehen
UIIT_STT_TOGGLE_CONTENTS_MENU_SITDOWNSTAND | 坐下或站起 | 座る・立つ | Ngồi hoặc đứng | นั่งหรือยืน | Сесть или встать | Otur veya kalk | Sentarse o levantarse | اجلس أو قف | Sitzen oder stehen
UIIT_STT_TOGGLE_CONTENTS_MENU_AUTOGET | 拾取 | 拾う | Nhặt đồ | เก็บของ | Подобрать | Topla | Recoger | التقط | Aufheben
UIIT_STT_TOGGLE_WORLD_MAP | 全区地图 | 全体地図 | Bản đồ toàn vùng | แผนที่ทั้งพื้นที่ | Карта всей земли | Tüm bölge haritası | Mapa de toda la zona | خريطة المنطقة كلها | Karte des ganzen Gebiets
UIIT_STT_USER_MOSTER_BLIND | 隐藏玩家和怪物 | 人と魔物を隠す | Ẩn người và quái | ซ่อนผู้เล่นและมอนสเตอร์ | Скрыть игроков и чудовищ | Oyuncu ve canavarları gizle | Ocultar jugadores y monstruos | أخفِ اللاعبين والوحوش | Spieler und Monster verbergen
UIIT_STT_BLIND_ALLY | 隐藏友方 | 味方を隠す | Ẩn bạn bè | ซ่อนเพื่อน | Скрыть друзей | Dostları gizle | Ocultar amigos | أخفِ الأصدقاء | Freunde verbergen
UIIT_STT_BLIND_ENEMY | 隐藏敌人 | 敵を隠す | Ẩn kẻ địch | ซ่อนศัตรู | Скрыть врагов | Düşmanları gizle | Ocultar enemigos | أخفِ الأعداء | Feinde verbergen
UIIT_STT_LV_LEVEL | %d级 | Lv %d | Cấp %d | Lv %d | Ур. %d | Sv %d | Nv %d | م %d | St %d
UIIT_STT_PHYSICAL_ATTACK | 物理攻击 | 物理攻撃 | Công vật lý | โจมตีกายภาพ | Физ. атака | Fiz. saldırı | Ataque fís. | هجوم جسدي | Phys. Angriff
UIIT_STT_PHYSICAL_DEFENCE | 物理防御 | 物理防御 | Thủ vật lý | ป้องกันกายภาพ | Физ. защита | Fiz. savunma | Defensa fís. | دفاع جسدي | Phys. Abwehr
UIIT_STT_PHYSICAL_BALANCE | 物理平衡 | 物理バランス | Cân bằng vật lý | สมดุลกายภาพ | Физ. баланс | Fiz. denge | Equilibrio fís. | توازن جسدي | Phys. Balance
UIIT_STT_MAGICAL_ATTACK | 魔法攻击 | 魔法攻撃 | Công phép | โจมตีเวท | Маг. атака | Büyü saldırısı | Ataque mág. | هجوم سحري | Mag. Angriff
UIIT_STT_MAGICAL_DEFENCE | 魔法防御 | 魔法防御 | Thủ phép | ป้องกันเวท | Маг. защита | Büyü savunması | Defensa mág. | دفاع سحري | Mag. Abwehr
UIIT_STT_MAGICAL_BALANCE | 魔法平衡 | 魔法バランス | Cân bằng phép | สมดุลเวท | Маг. баланс | Büyü dengesi | Equilibrio mág. | توازن سحري | Mag. Balance
UIIT_STT_HIT_RATIO | 命中 | 命中 | Chính xác | ความแม่นยำ | Меткость | İsabet | Puntería | الإصابة | Treffer
UIIT_STT_PARRY_RATIO | 招架 | 回避 | Né đòn | หลบหลีก | Уклонение | Savuşturma | Parada | التفادي | Parade
UIIT_STT_PARTYMOB_TARGET | （队伍） | （パーティー） | (Đội) | (ปาร์ตี้) | (группа) | (Parti) | (Grupo) | (فريق) | (Gruppe)
UIIT_STT_MOB_GENERAL | 普通 | 普通 | Thường | ทั่วไป | Обычный | Sıradan | Común | عادي | Gewöhnlich
UIIT_STT_MOB_CHAMPION | 勇士 | 勇者 | Dũng sĩ | แชมเปี้ยน | Чемпион | Şampiyon | Campeón | بطل | Champion
UIIT_STT_MOB_UNIQUE | 唯一 | ユニーク | Độc nhất | ยูนีค | Уникальный | Eşsiz | Único | فريد | Einzigartig
UIIT_STT_MOB_GIANT | 巨型 | 巨大 | Khổng lồ | ยักษ์ | Великан | Dev | Gigante | عملاق | Riese
UIIT_STT_MOB_ELITE | 精英 | 精鋭 | Tinh anh | หัวกะทิ | Элитный | Seçkin | Élite | نخبة | Elite
UIIT_STT_MOB_STRONG | 强壮 | 強い | Mạnh | แข็งแกร่ง | Сильный | Güçlü | Fuerte | قوي | Stark
UIIT_STT_SILKMALL | 商城 | アイテムモール | Cửa hàng | ไอเทมมอลล์ | Магазин | Eşya pazarı | Tienda | المتجر | Gegenstandsladen
UIIT_STT_STALL | 摊位 | 露店 | Sạp hàng | แผงขาย | Лавка | Tezgâh | Puesto | الكشك | Stand
UIIT_STT_WARENETWORK_TITLE | 摊位网络 | 露店ネット | Mạng sạp hàng | เครือข่ายแผงขาย | Сеть лавок | Tezgâh ağı | Red de puestos | شبكة الأكشاك | Marktnetz
UIIT_STT_GUILD_WAREHOUSE | 公会仓库 | ギルド倉庫 | Kho bang hội | คลังกิลด์ | Склад гильдии | Lonca deposu | Almacén del gremio | مخزن النقابة | Gildenlager
UIIT_STT_GUILD_RESPECT_ALLY | 联盟 | 同盟 | Liên minh | พันธมิตร | Союз | Birlik | Unión | الاتحاد | Bund
UIIT_STT_GOLD | 金币 | ゴールド | Vàng | ทอง | Золото | Altın | Oro | ذهب | Gold
UIIT_STT_REMAIN_TIME | 剩余时间 | 残り時間 | Thời gian còn | เวลาที่เหลือ | Осталось | Kalan süre | Tiempo restante | الوقت المتبقي | Restzeit
UIIT_STT_SELL | 出售 | 売る | Bán | ขาย | Продать | Sat | Vender | بيع | Verkaufen
UIIT_STT_BUY | 购买 | 買う | Mua | ซื้อ | Купить | Satın al | Comprar | شراء | Kaufen
UIIT_STT_RE_BUY_OBJECT | 回购 | 買い戻す | Mua lại | ซื้อคืน | Выкупить | Geri al | Recomprar | استرجاع | Zurückkaufen
UIIT_STT_NPC_CHATTING_WND_TALKSTART | 对话 | 話す | Trò chuyện | พูดคุย | Говорить | Konuş | Hablar | تحدث | Reden
UIIT_STT_STORAGEROOM | 仓库 | 倉庫 | Kho | คลัง | Склад | Depo | Almacén | المخزن | Lager
UIIT_STT_ALCHEMY | 炼金 | 錬金術 | Giả kim | เล่นแร่แปรธาตุ | Алхимия | Simya | Alquimia | الخيمياء | Alchemie
UIIT_STT_EXCHANGE | 交换 | 交換 | Trao đổi | แลกเปลี่ยน | Обмен | Takas | Intercambio | تبادل | Tausch
UIIT_STT_ERR_COMMON_TOO_FAR | 目标太远。 | 対象が遠すぎます。 | Mục tiêu quá xa. | เป้าหมายอยู่ไกลเกินไป | Цель слишком далеко. | Hedef çok uzakta. | Está demasiado lejos. | الهدف بعيد جدًا. | Das Ziel ist zu weit weg.
UIIT_CTL_CANCEL | 取消 | キャンセル | Hủy | ยกเลิก | Отмена | İptal | Cancelar | إلغاء | Abbrechen
UIIT_CTL_CONFIRM | 确定 | 確認 | Xác nhận | ยืนยัน | Готово | Onayla | Confirmar | تأكيد | Bestätigen
UIIT_CTL_EXCHANGE_TT | 交换 | 交換 | Trao đổi | แลกเปลี่ยน | Обмен | Takas | Intercambiar | تبادل | Tauschen
UIIT_CTL_FRIEND | 好友 | 友達 | Bạn bè | เพื่อน | Друг | Arkadaş | Amigo | صديق | Freund
UIIT_CTL_PARTY | 队伍 | パーティー | Đội | ปาร์ตี้ | Группа | Parti | Grupo | الفريق | Gruppe
UIIT_CTL_AUTOTRACE_TT | 跟随 | ついて行く | Đi theo | ติดตาม | Идти следом | İzle | Seguir | تتبع | Folgen
UIIT_CTL_FRIENDADD | 加为好友 | 友達に追加 | Thêm bạn | เพิ่มเพื่อน | Добавить в друзья | Arkadaş ekle | Añadir amigo | أضف صديقًا | Freund hinzufügen
UIIT_CTL_REPLY_TT | 回复 | 返信 | Trả lời | ตอบกลับ | Ответить | Yanıtla | Responder | رد | Antworten
UIIT_CTL_PARTYMATCH_MAINBUTTEN | 寻找队伍 | パーティー募集 | Tìm đội | หาปาร์ตี้ | Поиск группы | Parti bul | Buscar grupo | البحث عن فريق | Gruppensuche
UIIT_CTL_ALCHEMYBOX | 炼金 | 錬金術 | Giả kim | เล่นแร่แปรธาตุ | Алхимия | Simya | Alquimia | الخيمياء | Alchemie
UIIT_CTL_TC_TRAININGCAMP | 学院 | 学院 | Học viện | สถาบัน | Академия | Akademi | Academia | الأكاديمية | Akademie
UIIT_CTL_GUILD | 公会 | ギルド | Bang hội | กิลด์ | Гильдия | Lonca | Gremio | النقابة | Gilde
UIIT_CTL_REPAIR_ALL | 全部修理 | すべて修理 | Sửa tất cả | ซ่อมทั้งหมด | Починить всё | Hepsini onar | Reparar todo | أصلح الكل | Alles reparieren
UIIT_CTL_YES | 是 | はい | Có | ใช่ | Да | Evet | Sí | نعم | Ja
UIIT_CTL_NO | 否 | いいえ | Không | ไม่ | Нет | Hayır | No | لا | Nein
UIIT_CTL_STALL_REGISTER | 开摊 | 露店を開く | Mở sạp | เปิดแผง | Открыть лавку | Tezgâh aç | Abrir puesto | افتح الكشك | Stand öffnen
UIIT_CTL_OK | 好 | OK | OK | ตกลง | ОК | Tamam | Aceptar | حسنًا | OK
UIIT_CTL_TELEPORT_TARGET | 前往 | 移動 | Đến đó | ไปที่นั่น | Отправиться | Oraya git | Ir allí | اذهب إلى هناك | Dorthin
UIIT_PAG_GLOBAL_AUTHENTICATION | 图片验证 | 画像コードの確認 | Xác minh mã hình | ยืนยันรหัสภาพ | Код с картинки | Resim kodu | Código de imagen | رمز الصورة | Bildcode
UIIT_PAG_MACROPOTION_TITLE | 自动药水 | 自動ポーション | Thuốc tự động | ยาอัตโนมัติ | Зелья сами | Otomatik iksir | Pociones automáticas | جرعات تلقائية | Automatische Tränke
UIIT_PAG_PARTYMATCH_PSEARCH | 寻找队伍 | パーティー募集 | Tìm đội | หาปาร์ตี้ | Поиск группы | Parti bul | Buscar grupo | البحث عن فريق | Gruppensuche
UIIT_PAG_COLLECTION_WINDOW | 收藏册 | 収集帳 | Sổ sưu tập | สมุดสะสม | Собрание | Koleksiyon | Colección | كتاب المجموعة | Sammelbuch
UIIT_PAG_SYSTEM | 系统 | システム | Hệ thống | ระบบ | Система | Sistem | Sistema | النظام | System
UIIT_SKILL_USE_FAIL_TIMEDELAY_COOL_TIME | 技能还没准备好。 | まだ使えません。 | Kỹ năng chưa sẵn sàng. | สกิลยังไม่พร้อม | Умение ещё не готово. | Yetenek henüz hazır değil. | La habilidad aún no está lista. | المهارة غير جاهزة بعد. | Diese Fähigkeit ist noch nicht bereit.
UIIT_SKILL_USE_FAIL_WRONGTARGET | 不能对这个目标使用。 | この対象には使えません。 | Không dùng được với mục tiêu này. | ใช้กับเป้าหมายนี้ไม่ได้ | На эту цель не действует. | Bu hedefte işe yaramaz. | No funciona con ese objetivo. | لا تعمل على هذا الهدف. | Das wirkt auf dieses Ziel nicht.
UIIT_SKILL_USE_FAIL_NONESELECTETARGET | 先选择目标。 | 先に対象を選んでください。 | Hãy chọn mục tiêu trước. | เลือกเป้าหมายก่อน | Сначала выберите цель. | Önce bir hedef seç. | Elige antes un objetivo. | اختر هدفًا أولًا. | Wähle zuerst ein Ziel.
UIIT_MSG_NOTIFY | 通知 | お知らせ | Thông báo | แจ้งเตือน | Внимание | Bildirim | Aviso | إشعار | Hinweis
UIIT_MSG_STRGERR_INVENTORY_FULL | 背包满了。 | 持ち物がいっぱいです。 | Túi đã đầy. | กระเป๋าเต็ม | Сумка полна. | Çanta dolu. | La bolsa está llena. | الحقيبة ممتلئة. | Die Tasche ist voll.
UIIT_MSG_STRGERR_NOT_ENOUGH_GOLD | 金币不足。 | ゴールドが足りません。 | Không đủ vàng. | ทองไม่พอ | Не хватает золота. | Yeterli altının yok. | No tienes suficiente oro. | لا تملك ذهبًا كافيًا. | Du hast nicht genug Gold.
UIIT_MSG_DROP_WARNING_GOLD | 丢掉金币？ | ゴールドを捨てますか？ | Vứt vàng? | ทิ้งทองหรือไม่ | Бросить золото? | Altın atılsın mı? | ¿Tirar el oro? | إلقاء الذهب؟ | Das Gold fallen lassen?
UIIT_MSG_DROP_WARNING_1 | 丢掉这个物品？ | このアイテムを捨てますか？ | Vứt món đồ này? | ทิ้งของชิ้นนี้หรือไม่ | Бросить этот предмет? | Bu eşya atılsın mı? | ¿Tirar este objeto? | إلقاء هذا الغرض؟ | Das fallen lassen?
UIIT_MSG_DROP_WARNING_2 | 任何人都能捡起。 | 誰でも拾えます。 | Ai cũng có thể nhặt. | ใครก็เก็บได้ | Его может поднять любой. | Herkes alabilir. | Cualquiera puede recogerlo. | يمكن لأي أحد التقاطه. | Jeder kann es aufheben.
UIIT_MSG_STATE_GAIN_EXP | 获得%d经验。 | 経験値を%d得ました。 | Bạn nhận %d kinh nghiệm. | ได้รับประสบการณ์ %d | Получено опыта: %d. | %d deneyim kazandın. | Ganas %d de experiencia. | كسبت %d خبرة. | Du erhältst %d Erfahrung.
UIIT_MSG_STATE_GET_ITEM_EXPENDABLE | 获得%s（%d）。 | %sを手に入れた（%d個）。 | Nhận %s (%d). | ได้รับ %s (%d) | Получено: %s (%d). | %s alındı (%d). | Obtienes %s (%d). | حصلت على %s (%d). | Erhalten: %s (%d).
UIIT_MSG_STRGERR_LEVEL | 你升到%d级了！ | レベル%dになりました！ | Bạn đạt cấp %d! | ถึงเลเวล %d แล้ว! | Вы достигли уровня %d! | %d. seviyeye ulaştın! | ¡Alcanzas el nivel %d! | وصلت إلى المستوى %d! | Du hast Stufe %d erreicht!
UIIT_MSG_LOGOUT_REMAIN_TIME | %d秒后登出。 | %d秒後にログアウトします。 | Đăng xuất sau %d giây. | ออกจากระบบใน %d วินาที | Выход через %d с. | %d saniye sonra çıkış. | Sales en %d segundos. | تسجيل الخروج بعد %d ثانية. | Abmeldung in %d Sekunden.
UIIT_MSG_LOGOUT_REMAIN_TIME_CANCLE | 已取消登出。 | ログアウトを取り消しました。 | Đã hủy đăng xuất. | ยกเลิกการออกแล้ว | Выход отменён. | Çıkış iptal edildi. | Salida cancelada. | أُلغي تسجيل الخروج. | Abmeldung abgebrochen.
UILM_TEXT_GRAPHIC_QUALITY | 画质 | 画質 | Đồ họa | กราฟิก | Графика | Grafik | Gráficos | الرسوم | Grafik
PARAM_STR | 力量 | 力 | SM | STR | СИЛ | GÜÇ | FUE | القوة | STÄ
PARAM_INT | 智力 | 知力 | TT | INT | ИНТ | ZEK | INT | الذكاء | INT
PARAM_DAY | 天 | 日 | ng | ว. | д | g | d | ي | T
PARAM_HOUR | 时 | 時間 | g | ชม. | ч | sa | h | س | Std
PARAM_MINUTE | 分 | 分 | ph | น. | мин | dk | min | د | Min
PARAM_SECOND | 秒 | 秒 | gi | วิ | с | sn | s | ث | s
UIO_NEWCHAR_STT_MAN_ADVENTURER | 流浪者 | 旅人 | Kẻ lang thang | นักเดินทาง | Странник | Gezgin | Trotamundos | الرحالة | Wanderer
UIO_NEWCHAR_STT_MAN_BOGY | 蒙面人 | 仮面の男 | Người đeo mặt nạ | ชายสวมหน้ากาก | Человек в маске | Maskeli adam | Enmascarado | المقنّع | Maskierter
UIO_NEWCHAR_STT_MAN_FIGHTER | 斗士 | 闘士 | Đấu sĩ | นักสู้ | Боец | Dövüşçü | Luchador | المقاتل | Kämpfer
UIO_NEWCHAR_STT_MAN_MERCHANT | 商人 | 商人 | Thương nhân | พ่อค้า | Купец | Tüccar | Mercader | التاجر | Händler
UIO_NEWCHAR_STT_MAN_MONK | 僧人 | 僧侶 | Nhà sư | นักบวช | Монах | Keşiş | Monje | الناسك | Mönch
UIO_NEWCHAR_STT_MAN_MONKEY | 攀登者 | 登る者 | Người leo núi | นักปีน | Верхолаз | Tırmanıcı | Escalador | المتسلق | Kletterer
UIO_NEWCHAR_STT_MAN_NECROMANCER | 守墓人 | 墓守 | Người giữ mộ | ผู้เฝ้าสุสาน | Хранитель могил | Mezar bekçisi | Guardián de tumbas | حارس القبور | Grabwächter
UIO_NEWCHAR_STT_MAN_NOBLEBOY | 年轻贵族 | 若き貴族 | Lãnh chúa trẻ | ลอร์ดหนุ่ม | Молодой лорд | Genç lord | Joven señor | السيد الشاب | Junger Herr
UIO_NEWCHAR_STT_MAN_PERFORMER | 艺人 | 芸人 | Nghệ sĩ | นักแสดง | Артист | Oyuncu | Juglar | المؤدي | Gaukler
UIO_NEWCHAR_STT_MAN_PRIEST | 祭司 | 司祭 | Tu sĩ | บาทหลวง | Жрец | Rahip | Sacerdote | الكاهن | Priester
UIO_NEWCHAR_STT_MAN_SCHOLAR | 学者 | 学者 | Học giả | นักปราชญ์ | Учёный | Bilgin | Erudito | العالم | Gelehrter
UIO_NEWCHAR_STT_MAN_TATTOO | 纹身人 | 刺青の男 | Người xăm mình | ชายรอยสัก | Расписной | Dövmeli adam | Tatuado | الموشوم | Tätowierter
UIO_NEWCHAR_STT_MAN_WARRIOR | 卫兵 | 衛兵 | Lính gác | ทหารยาม | Страж | Muhafız | Guardia | الحارس | Wachmann
UIO_NEWCHAR_STT_FEMALE_ADVENTURER | 流浪者 | 旅人 | Kẻ lang thang | นักเดินทาง | Странница | Gezgin | Trotamundos | الرحالة | Wanderin
UIO_NEWCHAR_STT_FEMALE_ASSASSIN | 影子 | 影 | Cái bóng | เงา | Тень | Gölge | Sombra | الظل | Schatten
UIO_NEWCHAR_STT_FEMALE_BOGY | 蒙面女子 | 仮面の女 | Người đeo mặt nạ | หญิงสวมหน้ากาก | Женщина в маске | Maskeli kadın | Enmascarada | المقنّعة | Maskierte
UIO_NEWCHAR_STT_FEMALE_FIGHTER | 斗士 | 闘士 | Đấu sĩ | นักสู้ | Воительница | Dövüşçü | Luchadora | المقاتلة | Kämpferin
UIO_NEWCHAR_STT_FEMALE_FOX | 狡黠者 | いたずら者 | Kẻ tinh quái | จอมเจ้าเล่ห์ | Плутовка | Hilebaz | Pícara | الماكرة | Schelmin
UIO_NEWCHAR_STT_FEMALE_KANGSI | 梦游者 | 夢遊びの人 | Kẻ mộng du | คนละเมอ | Сновидица | Uyurgezer | Sonámbula | السائرة في نومها | Schlafwandlerin
UIO_NEWCHAR_STT_FEMALE_KISAENG | 歌者 | 歌い手 | Ca sĩ | นักร้อง | Певица | Şarkıcı | Cantora | المغنية | Sängerin
UIO_NEWCHAR_STT_FEMALE_MERCHANT | 商人 | 商人 | Thương nhân | แม่ค้า | Купчиха | Tüccar | Mercadera | التاجرة | Händlerin
UIO_NEWCHAR_STT_FEMALE_NECROMANCERB | 夜守墓人 | 夜の墓守 | Người giữ mộ đêm | ผู้เฝ้ายามค่ำ | Ночная хранительница | Gece bekçisi | Guardiana nocturna | حارسة الليل | Nachtwächterin
UIO_NEWCHAR_STT_FEMALE_NECROMANCERW | 日守墓人 | 昼の墓守 | Người giữ mộ ngày | ผู้เฝ้ายามกลางวัน | Дневная хранительница | Gündüz bekçisi | Guardiana diurna | حارسة النهار | Tagwächterin
UIO_NEWCHAR_STT_FEMALE_NOBLEGIRL | 年轻小姐 | 若き令嬢 | Tiểu thư | คุณหนู | Молодая леди | Genç hanım | Joven dama | السيدة الشابة | Junge Dame
UIO_NEWCHAR_STT_FEMALE_SCHOLAR | 学者 | 学者 | Học giả | นักปราชญ์ | Учёная | Bilgin | Erudita | العالمة | Gelehrte
UIO_NEWCHAR_STT_FEMALE_WARRIOR | 卫兵 | 衛兵 | Lính gác | ทหารยาม | Стражница | Muhafız | Guardia | الحارسة | Wachfrau
)";

}  // namespace sample
