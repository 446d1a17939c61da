/*
 * Builds the quest part of the game's data files in memory from the constants below: quest tables,
 * quest texts, directions for quest steps and one scripted scene. QuestTables is the way in. It
 * passes Tables and Texts to the shared helpers, copies Walks field by field through a
 * TableWriter, and takes the scene's characters as they stand. What comes out is a list of paths
 * with their bytes. The constants refer to one another by quest number, quest code and text key,
 * and nothing here checks those links, so a renamed quest has to be renamed in each constant that
 * mentions it.
 */
#include <fmt/format.h>

#include "engine/platform/texts.h"
#include "gamedata/file_layouts.h"
#include "sample/files/data_rows.h"
#include "sample/files/table_writer.h"
#include "sample/files/tables/subjects.h"

namespace sample {
namespace {

// Two keys tie these tables together. The number that opens a questdata.txt row returns in both
// reward tables, while questcontentsdata.txt goes by the code in the second column. Take 62: its
// code QNO_CH_POTION_3 leads to a goal of 6 MOB_CH_TOLLMAN, and the number leads to the reward row
// with 4800 and to 3 ITEM_ETC_SCROLL_RETURN_01. Each quest here has one reward row and at least
// one goal. Item rows are optional: 54 and 68 to 72 have none. The last column of 62, 71 and 72
// holds the number of another quest and is empty elsewhere.
constexpr PlainTable Tables[] = {
    {"questdata.txt", R"(
65 | QNO_CH_POTION_1 | SN_QNO_CH_POTION_1 | SN_TALK_QNO_CH_POTION_1_01 | 1 | 20 | 0 |
53 | QNO_CA_POTION_1 | SN_QNO_CA_POTION_1 | SN_TALK_QNO_CA_POTION_1_01 | 3 | 20 | 0 |
54 | QSP_ALL_POTION_1 | SN_QSP_ALL_POTION_1 | SN_TALK_QSP_ALL_POTION_1_01 | 3 | 120 | -1 |
61 | QNO_CH_SMITH_1 | SN_QNO_CH_SMITH_1 | SN_TALK_QNO_CH_SMITH_1_01 | 1 | 30 | 0 |
62 | QNO_CH_POTION_3 | SN_QNO_CH_POTION_3 | SN_TALK_QNO_CH_POTION_3_01 | 9 | 40 | 0 | 53
63 | QNO_CH_SMITH_2 | SN_QNO_CH_SMITH_2 | SN_TALK_QNO_CH_SMITH_2_01 | 10 | 60 | 0 |
64 | QNO_CH_HWAN_1 | SN_QNO_CH_HWAN_1 | SN_TALK_QNO_CH_HWAN_1_01 | 3 | 120 | -1 |
66 | QNO_CH_HORSE_1 | SN_QNO_CH_HORSE_1 | SN_TALK_QNO_CH_HORSE_1_01 | 5 | 30 | 0 |
67 | QNO_CH_ACCESSORY_1 | SN_QNO_CH_ACCESSORY_1 | SN_TALK_QNO_CH_ACCESSORY_1_01 | 7 | 30 | 0 |
68 | QNO_CH_SMITH_3 | SN_QNO_CH_SMITH_3 | SN_TALK_QNO_CH_SMITH_3_01 | 13 | 60 | 0 |
69 | QNO_HERONS_HERMIT_1 | SN_QNO_HERONS_HERMIT_1 | SN_TALK_QNO_HERONS_HERMIT_1_01 | 14 | 60 | 0 |
70 | QNO_CH_RING_1 | SN_QNO_CH_RING_1 | SN_TALK_QNO_CH_RING_1_01 | 12 | 60 | 0 |
71 | QNO_CH_RING_2 | SN_QNO_CH_RING_2 | SN_TALK_QNO_CH_RING_2_01 | 12 | 60 | 0 | 70
72 | QNO_CH_RING_3 | SN_QNO_CH_RING_3 | SN_TALK_QNO_CH_RING_3_01 | 90 | 120 | 0 | 71
)"},
    {"questcontentsdata.txt", R"(
QNO_CA_POTION_1 | 1 | SN_CON_QNO_CA_POTION_1_01 | 1 | MOB_CH_MANGNYANG | 12
QSP_ALL_POTION_1 | 1 | SN_CON_QSP_ALL_POTION_1_01 | 2 | ITEM_QSP_ALL_POTION_1_01 | 10
QSP_ALL_POTION_1 | 2 | SN_CON_QSP_ALL_POTION_1_02 | 2 | ITEM_QSP_ALL_POTION_1_02 | 5
QNO_CH_SMITH_1 | 1 | SN_CON_QNO_CH_SMITH_1_01 | 3 | NPC_CH_WAREHOUSE_M | 1
QNO_CH_POTION_3 | 1 | SN_CON_QNO_CH_POTION_3_01 | 1 | MOB_CH_TOLLMAN | 6
QNO_CH_SMITH_2 | 1 | SN_CON_QNO_CH_SMITH_2_01 | 1 | MOB_CH_SCARECROW | 5
QNO_CH_HWAN_1 | 1 | SN_CON_QNO_CH_HWAN_1_01 | 3 | NPC_CH_SPECIALTY | 1 | qno_ch_hwan_1_5
QNO_CH_POTION_1 | 1 | SN_CON_QNO_CH_POTION_1_01 | 1 | MOB_CH_REEDHOPPER | 8
QNO_CH_HORSE_1 | 1 | SN_CON_QNO_CH_HORSE_1_01 | 1 | MOB_CH_MANGNYANG_STRONG | 10
QNO_CH_ACCESSORY_1 | 1 | SN_CON_QNO_CH_ACCESSORY_1_01 | 1 | MOB_CH_MARSHCROW | 10
QNO_CH_SMITH_3 | 1 | SN_CON_QNO_CH_SMITH_3_01 | 1 | MOB_CH_TOLLRIDER | 4
QNO_HERONS_HERMIT_1 | 1 | SN_CON_QNO_HERONS_HERMIT_1_01 | 1 | MOB_CH_MARSHCROW | 5
QNO_CH_RING_1 | 1 | SN_CON_QNO_CH_RING_1_01 | 4 | NPC_CH_WAREHOUSE_M | 1
QNO_CH_RING_2 | 1 | SN_CON_QNO_CH_RING_2_01 | 5 | NPC_SANDS_PEDDLER | 1
QNO_CH_RING_3 | 1 | SN_CON_QNO_CH_RING_3_01 | 1 | MOB_CH_SCARECROW | 20
)"},
    {"refqusetreward.txt", R"(
53 | 1200 | 4 | 800 | 0
54 | 600 | 2 | 400 | 0
61 | 300 | 1 | 250 | 1
62 | 4800 | 12 | 2500 | 0
63 | 9000 | 20 | 4000 | 0
64 | 900 | 2 | 300 | 0
65 | 400 | 1 | 200 | 0
66 | 4200 | 8 | 1800 | 0
67 | 9000 | 14 | 2600 | 0
68 | 9500 | 16 | 3000 | 0
69 | 5000 | 8 | 1500 | 0
70 | 3000 | 6 | 900 | 0
71 | 6000 | 10 | 2500 | 0
72 | 90000 | 40 | 20000 | 0
)"},
    {"refquestrewarditems.txt", R"(
53 | ITEM_ETC_HP_POTION_01 | 20 | 0 | -1
61 | ITEM_CH_SWORD_01_A | 1 | 1 | -1
61 | ITEM_CH_BOW_01_A | 1 | 1 | -1
61 | ITEM_CH_BLADE_01_A | 1 | 1 | -1
61 | ITEM_CH_SPEAR_01_A | 1 | 1 | -1
61 | ITEM_CH_TBLADE_01_A | 1 | 1 | -1
61 | ITEM_CH_SHIELD_01_A | 1 | 1 | -1
62 | ITEM_ETC_SCROLL_RETURN_01 | 3 | 0 | -1
63 | ITEM_ETC_HP_POTION_04 | 10 | 0 | -1
64 | ITEM_ETC_SCROLL_RETURN_01 | 2 | 0 | -1
65 | ITEM_ETC_HP_POTION_01 | 10 | 0 | -1
66 | ITEM_ETC_HP_POTION_01 | 30 | 0 | -1
66 | ITEM_ETC_MP_POTION_01 | 30 | 0 | -1
67 | ITEM_ETC_CURE_ALL_01 | 5 | 0 | -1
67 | ITEM_ETC_HP_POTION_04 | 5 | 0 | -1
)"},
};

// A row is a key, the English text and the Korean text, parted by bars, so a bar inside a text
// would start another column. Line breaks within a text are written as <br> because a real one
// would end the row. Goal texts count on from the goals: QSP_ALL_POTION_1 has goals 1 and 2 with
// the keys ending in _01 and _02, and the way back to the giver takes the next one, _03. Rows may
// stand in any order within a quest; that _03 row comes well after the first two.
constexpr std::string_view Texts = R"(
SN_QNO_CH_POTION_1 | Hoppers by the Bridge | 다리 옆의 토끼
SN_TALK_QNO_CH_POTION_1_00 | My herb bed is bare again. | 약초밭이 또 텅 비었어요.
SN_TALK_QNO_CH_POTION_1_01 | Would you drive off <b>eight reed hoppers</b>?<br>They sit in the grass just over the bridge. | <b>갈대 토끼 여덟 마리</b>를 쫓아 주시겠어요?<br>다리 바로 건너 풀밭에 있답니다.
SN_TALK_QNO_CH_POTION_1_02 | Quiet at last! Take these. Does the smith still look for quick feet? Then the rams are next. | 드디어 조용하네요! 이걸 받으세요. 대장장이가 아직 발 빠른 사람을 찾나요? 그다음은 산양이에요.
SN_CON_QNO_CH_POTION_1_01 | Reed hoppers driven off | 쫓아낸 갈대 토끼
SN_CON_QNO_CH_POTION_1_02 | Return to Weaver Anwen | 직조공 안웬에게 돌아가기
SN_TALK_QNO_CH_POTION_1_11 | Anwen wants the hoppers gone that graze just over the bridge. | 안웬은 다리 바로 건너의 토끼들이 사라지기를 바랍니다.
SN_QNO_CA_POTION_1 | Wool for the Weavers | 직조공의 양털
SN_TALK_QNO_CA_POTION_1_00 | The looms stand still. The rams have taken the whole south meadow. | 베틀이 멈췄어요. 산양들이 남쪽 초원을 차지했답니다.
SN_TALK_QNO_CA_POTION_1_01 | Would you drive off <b>twelve crag rams</b>?<br>I pay in good red draughts. | <b>바위 산양 열두 마리</b>를 쫓아 주시겠어요?<br>좋은 붉은 물약으로 갚을게요.
SN_TALK_QNO_CA_POTION_1_02 | Listen: the looms run again. Thank you! Edda has something to tell you. | 들어 보세요, 베틀이 다시 돌아가요. 고마워요! 에다가 당신에게 할 이야기가 있대요.
SN_CON_QNO_CA_POTION_1_01 | Crag rams driven off | 쫓아낸 바위 산양
SN_CON_QNO_CA_POTION_1_02 | Speak with Weaver Anwen | 직조공 안웬과 대화
SN_TALK_QNO_CA_POTION_1_11 | Anwen wants the crag rams driven out of the south meadow. The bridge leads there. | 안웬은 남쪽 초원에서 바위 산양을 쫓아내기를 바랍니다. 다리를 건너면 됩니다.
SN_QSP_ALL_POTION_1 | Wool and Mint | 양털과 박하
SN_TALK_QSP_ALL_POTION_1_11 | Anwen needs coarse wool. The rams of the south meadow have it. | 안웬에게 거친 양털이 필요합니다. 남쪽 초원의 산양이 가지고 있습니다.
SN_TALK_QSP_ALL_POTION_1_12 | Anwen needs marsh mint. The reed hoppers by the bridge have it. | 안웬에게 늪 박하가 필요합니다. 다리 옆의 갈대 토끼가 가지고 있습니다.
SN_TALK_QSP_ALL_POTION_1_00 | I can never have enough of either. | 둘 다 아무리 많아도 모자라요.
SN_TALK_QSP_ALL_POTION_1_01 | Bring me ten tufts of <color=F2B950>coarse wool</color> and five sprigs of <color=9BD46F>marsh mint</color>.<br>The rams shed the one, the hoppers hoard the other. | <color=F2B950>거친 양털</color> 열 뭉치와 <color=9BD46F>늪 박하</color> 다섯 줄기를 가져다주세요.<br>양털은 산양이, 박하는 토끼가 가지고 있어요.
SN_TALK_QSP_ALL_POTION_1_04 | Not enough yet, I fear. | 아직 모자라네요.
SN_TALK_QSP_ALL_POTION_1_07 | Just what I needed. The dye pots thank you. | 딱 필요한 만큼이에요. 염색 솥이 고마워하네요.
SN_CON_QSP_ALL_POTION_1_01 | Coarse wool | 거친 양털
SN_CON_QSP_ALL_POTION_1_02 | Marsh mint | 늪 박하
SN_QNO_CH_SMITH_1 | A Coat in Time | 늦지 않은 외투
SN_TALK_QNO_CH_SMITH_1_01 | Take this key to Storekeeper Edda, will you? My winter coat is locked in. | 창고지기 에다에게 이 열쇠를 전해 주겠나? 내 겨울 외투가 안에 잠겨 있다네.
SN_TALK_QNO_CH_SMITH_1_02 | My key! Tell Oswin that his coat is dry. | 내 열쇠! 오스윈에게 외투가 말랐다고 전해 주세요.
SN_TALK_QNO_CH_SMITH_1_03 | Done already? Then something for your trouble. Choose. Anwen the weaver needs hands, too. | 벌써 끝났나? 수고비로 하나 고르게. 직조공 안웬도 일손이 필요하다네.
SN_CON_QNO_CH_SMITH_1_01 | Bring the key to Storekeeper Edda | 창고지기 에다에게 열쇠 전달
SN_CON_QNO_CH_SMITH_1_02 | Return to Smith Oswin | 대장장이 오스윈에게 돌아가기
SN_TALK_QNO_CH_SMITH_1_11 | Edda waits for her key in the storehouse, west along the quay, past the tailor and the weaver. | 에다가 창고에서 열쇠를 기다립니다. 부두를 따라 서쪽으로, 재단사와 직조공을 지나면 됩니다.
SN_QNO_CH_POTION_3 | Lamps on the East Road | 동쪽 길의 등불
SN_TALK_QNO_CH_POTION_3_11 | Anwen wants the robbers gone from the road east of the town. | 안웬은 마을 동쪽 길의 도적들이 사라지기를 바랍니다.
SN_TALK_QNO_CH_POTION_3_01 | The road robbers put out every lamp. Teach six of them manners. | 길목 도적들이 등불을 모두 꺼 버려요. 여섯 놈에게 예의를 가르쳐 주세요.
SN_TALK_QNO_CH_POTION_3_02 | I saw the lamps from my window last night. All of them! | 어젯밤 창문으로 등불을 봤어요. 전부 다요!
SN_CON_QNO_CH_POTION_3_01 | Road robbers driven off | 쫓아낸 길목 도적
SN_CON_QNO_CH_POTION_3_02 | Return to Weaver Anwen | 직조공 안웬에게 돌아가기
SN_CON_QSP_ALL_POTION_1_03 | Bring it all to Weaver Anwen | 모두 직조공 안웬에게 전달
SN_QNO_CH_SMITH_2 | Straw below the Barrow | 고분 아래의 짚
SN_TALK_QNO_CH_SMITH_2_01 | Somebody sets up straw sentries in the hall below the old barrow, and they walk. Cut down five. | 누군가 옛 고분 아래 방에 짚 파수병을 세웠는데 그것들이 걸어 다닌다네. 다섯을 베어 주게.
SN_TALK_QNO_CH_SMITH_2_02 | Straw in your hair, so it is true. Take this. | 머리에 짚이 묻은 걸 보니 사실이군. 받게.
SN_CON_QNO_CH_SMITH_2_01 | Straw sentries cut down | 베어 낸 짚 파수병
SN_CON_QNO_CH_SMITH_2_02 | Return to Smith Oswin | 대장장이 오스윈에게 돌아가기
SN_TALK_QNO_CH_SMITH_2_11 | Oswin wants to know who walks in the hall below the old barrow. | 오스윈은 옛 고분 아래 방에서 누가 걸어 다니는지 알고 싶어 합니다.
SN_QNO_CH_HORSE_1 | Horns on the Hill | 언덕 위의 뿔
SN_TALK_QNO_CH_HORSE_1_00 | My mares won't graze any more, and I can't blame them. | 암말들이 더는 풀을 뜯지 않아요. 탓할 수도 없지요.
SN_TALK_QNO_CH_HORSE_1_01 | The <b>horned rams</b> push them off the east end of the meadow. Push back, ten times. | <b>뿔 산양</b>들이 초원 동쪽 끝에서 말들을 밀어냅니다. 열 번만 되밀어 주세요.
SN_TALK_QNO_CH_HORSE_1_02 | They graze again, look! Bram has trouble with thieves, they say. Winged ones. | 보세요, 다시 풀을 뜯어요! 브램은 도둑 때문에 골치라더군요. 날개 달린 놈들이랍니다.
SN_TALK_QNO_CH_HORSE_1_11 | Joss wants the horned rams driven off the east end of the south meadow. | 조스는 남쪽 초원 동쪽 끝에서 뿔 산양을 쫓아내기를 바랍니다.
SN_CON_QNO_CH_HORSE_1_01 | Horned rams driven off | 쫓아낸 뿔 산양
SN_CON_QNO_CH_HORSE_1_02 | Return to Stablemaster Joss | 마구간지기 조스에게 돌아가기
SN_QNO_CH_ACCESSORY_1 | All That Glitters | 반짝이는 모든 것
SN_TALK_QNO_CH_ACCESSORY_1_00 | Three rings since Monday. Three! | 월요일부터 반지가 세 개나 사라졌소. 세 개나!
SN_TALK_QNO_CH_ACCESSORY_1_01 | The <b>marsh crows</b> carry off whatever shines. Chase ten of them out of the reeds in the west. | <b>늪 까마귀</b>들이 반짝이는 건 다 물어 가오. 서쪽 갈대밭에서 열 마리를 쫓아 주시오.
SN_TALK_QNO_CH_ACCESSORY_1_02 | Not one ring missing today. Anwen asks for you: the lamps on the east road. | 오늘은 반지가 그대로 있소. 안웬이 당신을 찾소. 동쪽 길의 등불 때문이라오.
SN_TALK_QNO_CH_ACCESSORY_1_11 | Bram wants the crows out of the marsh west of the town. | 브램은 마을 서쪽 늪에서 까마귀가 사라지기를 바랍니다.
SN_CON_QNO_CH_ACCESSORY_1_01 | Marsh crows chased off | 쫓아낸 늪 까마귀
SN_CON_QNO_CH_ACCESSORY_1_02 | Return to Jeweller Bram | 보석상 브램에게 돌아가기
SN_QNO_CH_SMITH_3 | Iron on the East Road | 동쪽 길의 쇠붙이
SN_TALK_QNO_CH_SMITH_3_01 | The <b>mounted robbers</b> shoe their horses with my own iron. Unseat four of them. | <b>말 탄 도적</b>들이 내 쇠로 말편자를 박는다네. 넷만 떨어뜨려 주게.
SN_TALK_QNO_CH_SMITH_3_02 | Four shoes back. It is a beginning. | 편자 네 개가 돌아왔군. 시작이 반이지.
SN_TALK_QNO_CH_SMITH_3_11 | Oswin wants the mounted robbers to walk. Nobody has told you where they ride. | 오스윈은 말 탄 도적들이 걸어 다니기를 바랍니다. 그들이 어디를 달리는지는 아무도 말해 주지 않았습니다.
SN_CON_QNO_CH_SMITH_3_01 | Mounted robbers unseated | 떨어뜨린 말 탄 도적
SN_QNO_HERONS_HERMIT_1 | Quiet, Please | 조용히 해 주세요
SN_TALK_QNO_HERONS_HERMIT_1_01 | Crows. All day, crows. Chase five of the <b>marsh crows</b> away, and then go yourself. | 까마귀, 온종일 까마귀. <b>늪 까마귀</b> 다섯 마리를 쫓고 당신도 가 주시오.
SN_TALK_QNO_HERONS_HERMIT_1_02 | Quiet. Almost. | 조용하군. 거의.
SN_TALK_QNO_HERONS_HERMIT_1_11 | The hermit in the lake wants his rest from the marsh crows. | 호수의 은둔자는 늪 까마귀 없이 쉬고 싶어 합니다.
SN_CON_QNO_HERONS_HERMIT_1_01 | Marsh crows chased off | 쫓아낸 늪 까마귀
SN_CON_QNO_HERONS_HERMIT_1_02 | Return to Hermit Osk | 은둔자 오스크에게 돌아가기
SN_QNO_CH_RING_1 | A Ring in Safe Keeping | 안전하게 맡긴 반지
SN_TALK_QNO_CH_RING_1_01 | This ring stays in Edda's storehouse until its owner comes. Take it there, and nowhere else. | 이 반지는 주인이 올 때까지 에다의 창고에 있어야 하오. 다른 데 말고 그리로 가져가시오.
SN_TALK_QNO_CH_RING_1_02 | Bram's ring? I have a drawer for it. Tell him that it is locked. | 브램의 반지? 넣어 둘 서랍이 있지요. 잠갔다고 전해 주세요.
SN_TALK_QNO_CH_RING_1_03 | Locked? Then I sleep tonight. There is another errand, farther away. | 잠갔다고? 오늘 밤은 자겠군. 더 먼 심부름이 하나 있소.
SN_TALK_QNO_CH_RING_1_11 | Storekeeper Edda has a drawer for Bram's ring. | 창고지기 에다에게 브램의 반지를 넣을 서랍이 있습니다.
SN_CON_QNO_CH_RING_1_01 | Bring the ring to Storekeeper Edda | 창고지기 에다에게 반지 전달
SN_CON_QNO_CH_RING_1_02 | Return to Jeweller Bram | 보석상 브램에게 돌아가기
SN_QNO_CH_RING_2 | Pearls from Over the Water | 물 건너온 진주
SN_TALK_QNO_CH_RING_2_01 | Peddler Tam has my pearls. He sits on the Long Sands and waits for the ferry. Don't. | 내 진주는 행상 탐이 가지고 있소. 긴 모래톱에 앉아 배만 기다리지. 당신이 가 주시오.
SN_TALK_QNO_CH_RING_2_02 | Eleven pearls. There were never twelve. | 진주 열한 알이오. 열두 알이었던 적은 없소.
SN_TALK_QNO_CH_RING_2_03 | Eleven. As always. Come back when you are older: there are names to copy below the barrow. | 열한 알. 늘 그렇지. 나이가 더 들면 오시오. 고분 아래에 베껴 올 이름들이 있소.
SN_TALK_QNO_CH_RING_2_11 | Peddler Tam has the pearls. The ferry goes to the Long Sands. | 행상 탐이 진주를 가지고 있습니다. 나룻배가 긴 모래톱으로 갑니다.
SN_CON_QNO_CH_RING_2_01 | Fetch the pearls from Peddler Tam | 행상 탐에게서 진주 받기
SN_CON_QNO_CH_RING_2_02 | Return to Jeweller Bram | 보석상 브램에게 돌아가기
SN_QNO_CH_RING_3 | The Names on the Stones | 돌에 새긴 이름들
SN_TALK_QNO_CH_RING_3_01 | The oldest rings bear names that stand in the hall below the barrow. Copy them. The straw sentries won't like it. | 가장 오래된 반지에는 고분 아래 방에 적힌 이름들이 새겨져 있소. 베껴 오시오. 짚 파수병들이 싫어할 거요.
SN_TALK_QNO_CH_RING_3_02 | So many names, and each of them spelled right. | 이렇게 많은 이름이, 모두 바르게 적혔군.
SN_TALK_QNO_CH_RING_3_11 | Bram wants the names that stand in the hall below the barrow. | 브램은 고분 아래 방에 새겨진 이름들을 원합니다.
SN_CON_QNO_CH_RING_3_01 | Straw sentries cut down | 베어 낸 짚 파수병
SN_CON_QNO_CH_RING_3_02 | Return to Jeweller Bram | 보석상 브램에게 돌아가기
SN_QNO_CH_HWAN_1 | The Night of the Lanterns | 등불의 밤
SN_TALK_QNO_CH_HWAN_1_11 | Ilse was there that night. She trades at the west end of the quay. | 그날 밤 일세가 그곳에 있었습니다. 부두 서쪽 끝에서 장사합니다.
SN_TALK_QNO_CH_HWAN_1_00 | You weren't here when the river came. Few still speak of it. | 강물이 들이닥친 밤에 당신은 없었지요. 이제 말하는 이도 드뭅니다.
SN_TALK_QNO_CH_HWAN_1_01 | Ask Trader Ilse about the lanterns. She stood in front of us all. | 교역상 일세에게 등불 이야기를 물어보세요. 맨 앞에 서 있던 사람입니다.
SN_TALK_QNO_CH_HWAN_1_02 | So it was. Tell Edda that I still have mine. | 그랬답니다. 에다에게 내 등불은 아직 있다고 전해 주세요.
SN_TALK_QNO_CH_HWAN_1_03 | Now you have seen it too. Take these, and never go home in the dark. Joss asks for you: his mares are restless. | 이제 당신도 보았군요. 이것을 가져가고, 어두운 길로는 돌아오지 마세요. 조스가 당신을 찾아요. 암말들이 불안해한대요.
SN_CON_QNO_CH_HWAN_1_01 | Ask Trader Ilse about the lanterns | 교역상 일세에게 등불에 대해 묻기
SN_CON_QNO_CH_HWAN_1_02 | Return to Storekeeper Edda | 창고지기 에다에게 돌아가기
SN_SCENE_LANTERNS_1 | Nine winters ago the river came up to the doorsteps. | 아홉 겨울 전, 강물이 문턱까지 차올랐다.
SN_SCENE_LANTERNS_2 | All of Harrow Ford stood on the quay with lanterns, and nobody went home. | 해로 포드 사람 모두가 등불을 들고 부두에 섰고, 아무도 집에 가지 않았다.
SN_SCENE_LANTERNS_3 | At dawn the water was gone. The lanterns still burned. | 새벽이 되자 물은 물러갔다. 등불은 여전히 타고 있었다.
)";

// Where quests lead, for those who walk by themselves: rows by their first word.
constexpr std::string_view Walks = R"(
step | QNO_CH_POTION_1 | -2 | 3 | SN_TALK_COMMON_ACCEPT | NPC_CH_POTION | 1
step | QNO_CH_POTION_1 | 1 | 1 | SN_CON_QNO_CH_POTION_1_01 | MOB_CH_REEDHOPPER | 8
step | QNO_CH_POTION_1 | -1 | 4 | SN_CON_QNO_CH_POTION_1_02 | NPC_CH_POTION | 1
step | QNO_CA_POTION_1 | -2 | 3 | SN_TALK_COMMON_ACCEPT | NPC_CH_POTION | 1
step | QNO_CA_POTION_1 | 1 | 1 | SN_CON_QNO_CA_POTION_1_01 | MOB_CH_MANGNYANG | 12
step | QNO_CA_POTION_1 | -1 | 4 | SN_CON_QNO_CA_POTION_1_02 | NPC_CH_POTION | 1
step | QSP_ALL_POTION_1 | -2 | 3 | SN_TALK_COMMON_ACCEPT | NPC_CH_POTION | 1
step | QSP_ALL_POTION_1 | 1 | 2 | SN_CON_QSP_ALL_POTION_1_01 | MOB_CH_MANGNYANG,MOB_CH_MANGNYANG_STRONG | 10
step | QSP_ALL_POTION_1 | 2 | 2 | SN_CON_QSP_ALL_POTION_1_02 | MOB_CH_REEDHOPPER,MOB_CH_MARSHCROW | 5
step | QSP_ALL_POTION_1 | -1 | 4 | SN_CON_QSP_ALL_POTION_1_03 | NPC_CH_POTION | 1
step | QNO_CH_SMITH_1 | -2 | 3 | SN_TALK_COMMON_ACCEPT | NPC_CH_SMITH | 1
step | QNO_CH_SMITH_1 | 1 | 5 | SN_CON_QNO_CH_SMITH_1_01 | NPC_CH_WAREHOUSE_M | 1
step | QNO_CH_SMITH_1 | -1 | 4 | SN_CON_QNO_CH_SMITH_1_02 | NPC_CH_SMITH | 1
step | QNO_CH_POTION_3 | -2 | 3 | SN_TALK_COMMON_ACCEPT | NPC_CH_POTION | 1
step | QNO_CH_POTION_3 | 1 | 2 | SN_CON_QNO_CH_POTION_3_01 | MOB_CH_TOLLMAN | 6
step | QNO_CH_POTION_3 | -1 | 4 | SN_CON_QNO_CH_POTION_3_02 | NPC_CH_POTION | 1
step | QNO_CH_SMITH_2 | -2 | 3 | SN_TALK_COMMON_ACCEPT | NPC_CH_SMITH | 1
step | QNO_CH_SMITH_2 | 1 | 1 | SN_CON_QNO_CH_SMITH_2_01 | MOB_CH_SCARECROW | 5
step | QNO_CH_SMITH_2 | -1 | 4 | SN_CON_QNO_CH_SMITH_2_02 | NPC_CH_SMITH | 1
step | QNO_CH_HWAN_1 | -2 | 3 | SN_TALK_COMMON_ACCEPT | NPC_CH_WAREHOUSE_M | 1
step | QNO_CH_HWAN_1 | 1 | 3 | SN_CON_QNO_CH_HWAN_1_01 | NPC_CH_SPECIALTY | 1
step | QNO_CH_HWAN_1 | -1 | 4 | SN_CON_QNO_CH_HWAN_1_02 | NPC_CH_WAREHOUSE_M | 1
step | QNO_CH_HORSE_1 | -2 | 3 | SN_TALK_COMMON_ACCEPT | NPC_CH_HORSE | 1
step | QNO_CH_HORSE_1 | 1 | 1 | SN_CON_QNO_CH_HORSE_1_01 | MOB_CH_MANGNYANG_STRONG | 10
step | QNO_CH_HORSE_1 | -1 | 4 | SN_CON_QNO_CH_HORSE_1_02 | NPC_CH_HORSE | 1
step | QNO_CH_ACCESSORY_1 | -2 | 3 | SN_TALK_COMMON_ACCEPT | NPC_CH_ACCESSORY | 1
step | QNO_CH_ACCESSORY_1 | 1 | 1 | SN_CON_QNO_CH_ACCESSORY_1_01 | MOB_CH_MARSHCROW | 10
step | QNO_CH_ACCESSORY_1 | -1 | 4 | SN_CON_QNO_CH_ACCESSORY_1_02 | NPC_CH_ACCESSORY | 1
step | QNO_HERONS_HERMIT_1 | -2 | 3 | SN_TALK_COMMON_ACCEPT | NPC_HERONS_HERMIT | 1
step | QNO_HERONS_HERMIT_1 | 1 | 1 | SN_CON_QNO_HERONS_HERMIT_1_01 | MOB_CH_MARSHCROW | 5
step | QNO_HERONS_HERMIT_1 | -1 | 4 | SN_CON_QNO_HERONS_HERMIT_1_02 | NPC_HERONS_HERMIT | 1
step | QNO_CH_RING_1 | -2 | 3 | SN_TALK_COMMON_ACCEPT | NPC_CH_ACCESSORY | 1
step | QNO_CH_RING_1 | 1 | 4 | SN_CON_QNO_CH_RING_1_01 | NPC_CH_WAREHOUSE_M | 1
step | QNO_CH_RING_1 | -1 | 4 | SN_CON_QNO_CH_RING_1_02 | NPC_CH_ACCESSORY | 1
step | QNO_CH_RING_2 | -2 | 3 | SN_TALK_COMMON_ACCEPT | NPC_CH_ACCESSORY | 1
step | QNO_CH_RING_2 | 1 | 5 | SN_CON_QNO_CH_RING_2_01 | NPC_SANDS_PEDDLER | 1
step | QNO_CH_RING_2 | -1 | 4 | SN_CON_QNO_CH_RING_2_02 | NPC_CH_ACCESSORY | 1
step | QNO_CH_RING_3 | -2 | 3 | SN_TALK_COMMON_ACCEPT | NPC_CH_ACCESSORY | 1
step | QNO_CH_RING_3 | 1 | 1 | SN_CON_QNO_CH_RING_3_01 | MOB_CH_SCARECROW | 20
step | QNO_CH_RING_3 | -1 | 4 | SN_CON_QNO_CH_RING_3_02 | NPC_CH_ACCESSORY | 1
hunt | QNO_CH_POTION_1 | 0 | MOB_CH_REEDHOPPER
hunt | QNO_CA_POTION_1 | 0 | MOB_CH_MANGNYANG
hunt | QNO_CH_HORSE_1 | 0 | MOB_CH_MANGNYANG_STRONG
hunt | QNO_CH_ACCESSORY_1 | 0 | MOB_CH_MARSHCROW
hunt | QNO_CH_POTION_3 | 0 | MOB_CH_TOLLMAN
hunt | QNO_CH_SMITH_2 | 0 | MOB_CH_SCARECROW
area | MOB_CH_MANGNYANG | 6421 | 840 | 60
area | MOB_CH_MANGNYANG_STRONG | 6500 | 830 | 40
area | MOB_CH_REEDHOPPER | 6392 | 966 | 16
area | MOB_CH_REEDHOPPER | 6255 | 1040 | 45
area | MOB_CH_MARSHCROW | 6170 | 1080 | 50
area | MOB_CH_TOLLMAN | 6610 | 1052 | 45
area | MOB_CH_TOLLRIDER | 6640 | 1052 | 30
area | MOB_CH_OUTRIDER | 6648 | 1060 | 20
area | MOB_CH_SCARECROW | 0 | 500 | 6 | 32786
fold | MOB_CH_MANGNYANG | 6369 | 791 | 7
npc | NPC_CH_SMITH | 25000 | 1020 | 604 | 1 | 270
npc | NPC_CH_POTION | 25000 | 742 | 586 | 1 | 270
npc | NPC_CH_ARMOR | 25000 | 930 | 586 | 1 | 270
npc | NPC_CH_WAREHOUSE_M | 25000 | 690 | 604 | 1 | 270
npc | NPC_CH_HORSE | 25000 | 1152 | 604 | 1 | 270
npc | NPC_CH_GUILD_MANAGER | 25000 | 560 | 1004 | 1 | 270
npc | NPC_CH_FORTRESS_MANAGER | 25000 | 600 | 1004 | 1 | 270
npc | NPC_CH_SPECIALTY | 25000 | 624 | 604 | 1 | 270
npc | NPC_CH_ACCESSORY | 25000 | 880 | 586 | 1 | 270
npc | NPC_CH_GACHA_MACHINE | 25000 | 848 | 604 | 1 | 200
npc | NPC_HERONS_HERMIT | 25255 | 1020 | 430 | 1 | 200
npc | NPC_SANDS_WAREHOUSE | 24487 | 690 | 1330 | 1 | 250
npc | NPC_SANDS_PEDDLER | 24487 | 560 | 1350 | 1 | 290
town | RN_CH_JANGAN | 6418 | 1028
town | RN_VALE_SANDS | 6204 | 708
gate | 2 | 32786 | 0 | 0 | -108 | 0
)";

// How the old trader tells of a night: over the river to the quay, where all have come together.
constexpr std::string_view Lanterns = R"(length 21
mode 3           // nobody but those who were there
hide 1
bars 92 700
camera 25000 800 30 620 20 12 0 420
move 9000 760 22 590 10 -24 0 170
also people
also words
at 9500
camera 25000 690 20 560 6 70 0 60
move 9500 860 26 560 12 58 0 190
at 19200
bars 0 700
at 20000
distance 45
end

label people
actor weaver NPC_CH_POTION 25000 640 13 552 180
actor smith NPC_CH_SMITH 25000 900 13 556 200
actor tailor NPC_CH_ARMOR 25000 860 13 556 170
actor scribe NPC_CH_GUILD_MANAGER 25000 580 13 560 180
effect weaver map/lantern.efp
effect smith map/lantern.efp
effect tailor map/lantern.efp
effect scribe map/lantern.efp
go weaver 7000 742 548
go smith 6000 800 546
go tailor 6500 772 552
go scribe 9000 716 552
wait 10000
play smith 1
end

label words
wait 900
caption told c -420 688 840 60 4 F3E7CF SN_SCENE_LANTERNS_1
at 6500
caption told c -420 688 840 60 4 F3E7CF SN_SCENE_LANTERNS_2
at 13000
caption told c -420 688 840 60 4 F2B950 SN_SCENE_LANTERNS_3
at 18800
nocaption told
)";

}  // namespace

// The list starts with the files made from Tables, followed by the walk data, the scene, the text
// index and the texts. Everything is built anew on each call from constants, and no state is kept
// between calls. The names inside the unnamed namespace stay private to this source file, which
// lets the shop tables have a Tables array of their own beside this one.
GameFiles QuestTables() {
  // Walks goes through a writer of its own instead of joining Tables, because its file needs an
  // encoding chosen by hand when the bytes are taken. The writer collects the rows first, so the
  // loop has to be finished before Bytes is called on it further down.
  TableWriter walks;
  // The first word of a row tells what the other columns mean, so row lengths differ: a step row
  // has seven fields, a hunt row four, and an area row five or six. Rows are neither merged nor
  // checked for duplicates, and MOB_CH_REEDHOPPER relies on that with two area rows for two
  // places. In the step rows, goals keep their numbers from questcontentsdata.txt, with -2 before
  // them for the visit where the quest is accepted and -1 after them for the return. The goal
  // counts repeat those in that table, so change both together.
  for (const DataRow& row : DataRows(Walks)) {
    // Row without arguments opens a new row and hands back a reference to fill it through. The
    // reference is fetched again on each pass and is not used after the next Row call, so this
    // loop doesn't depend on earlier rows staying in place while the writer grows.
    TableRow& out = walks.Row();
    // Columns count from 0 and start over with each row. Declared outside the loop over the rows,
    // the counter would run on, and the second row would begin at column 7 behind the seven fields
    // of the first.
    int column = 0;
    // Fields are copied in order and as text, with no look at their meaning. The row "hunt |
    // QNO_CH_POTION_1 | 0 | MOB_CH_REEDHOPPER" fills columns 0 to 3. A list with commas stays
    // whole in one column: the first goal of QSP_ALL_POTION_1 names MOB_CH_MANGNYANG and
    // MOB_CH_MANGNYANG_STRONG together in column 5. A new kind of row, or a further column at the
    // end of one, therefore needs no change to this loop, just a reader that knows it.
    for (const std::string_view field : row) out.Set(column++, field);
  }
  // A std::string is needed because the paths below are joined with +, which gives a new string
  // each time and leaves folder unchanged for the next one. No separator is put in between, so the
  // folder constant has to end with its own.
  const std::string folder(gamedata::TextDataFolder);
  // The tables in this array have bare file names, unlike the entries built by hand below, which
  // put the folder in front themselves. A further plain table needs just a new entry in Tables.
  // When one is edited, mind quest 61: its row in refqusetreward.txt is the one that ends in 1,
  // and its six item rows are the ones with 1 in the fourth column, which goes with the giver's
  // words to choose something. The other quests have 0 in both places.
  GameFiles files = TableFiles(Tables);
  // The encoding is named here, while the index file further down takes the writer's default, so
  // the two don't go out by the same rule. Whoever reads questwalkdata.txt has to expect UTF-8.
  // The path is the folder and the name joined as they are.
  files.push_back({folder + "questwalkdata.txt", walks.Bytes(TableWriter::Encoding::Utf8)});
  // The scene is a script, not a table, so it bypasses the row helpers and keeps its line breaks,
  // blank lines and the remark behind "mode 3", which is part of the string and not a C++ comment.
  // The raw string starts right behind its bracket, so the file begins with "length 21" and not
  // with an empty line as the tables do. Captions are given by key, SN_SCENE_LANTERNS_1 to 3, and
  // their wording in both languages stands in Texts. The script itself can therefore stay plain
  // ASCII and needs no conversion.
  const auto scene = engine::AsBytes(Lanterns);
  // The name has to stay equal to the last field of the QNO_CH_HWAN_1 row in
  // questcontentsdata.txt, which is qno_ch_hwan_1_5 without folder or ending. Rename one alone and
  // the quest points to a scene that isn't in this list. The two iterators copy the whole range of
  // bytes into the new entry, so the entry doesn't refer back to the constant.
  files.push_back({folder + "questscript/qno_ch_hwan_1_5.txt", {scene.begin(), scene.end()}});
  // This file is an index: its single row is the name of the file that holds the texts. The name
  // must match the one given to TextFile on the next line, or the index leads nowhere. To split
  // the texts over several files, add a row here for each of them. The writer is a temporary,
  // which lives until the end of the whole statement, so the chained Bytes call still finds it.
  files.push_back({folder + "textquest.txt", TableWriter().Row({"textquest_vale.txt"}).Bytes()});
  // TextFile takes the bare name, just as the tables do, and the rows of key, English and Korean
  // as one string. The scene's captions travel in this file too, so the scene needs it as much as
  // the quests do.
  files.push_back(TextFile("textquest_vale.txt", Texts));
  // A local list returned by name is moved or built in place, so the file contents aren't copied
  // once more on the way out.
  return files;
}

}  // namespace sample
