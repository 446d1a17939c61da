#include "sample/files/texts/text_rows.h"

namespace sample {

// Messages, questions and announcements.
const std::string_view MessageTexts = R"(
UIIT_MSG_STATE_GET_ITEM_EXPENDABLE | Gained %s (%d). | %s 획득 (%d개).
UIIT_MSG_STATE_GET_SKILL_EXP | Gained %d skill experience. | 스킬 경험치 %d을(를) 얻었습니다.
UIIT_MSG_STATE_REBIRTH_POINT_APPOINT | You will return to this place. | 이곳이 귀환 지점이 되었습니다.
UIIT_MSG_STATE_GAIN_EXP | You gained %d experience. | 경험치 %d을(를) 얻었습니다.
UIIT_MSG_STATE_LOSE_EXP | You lost %d experience. | 경험치 %d을(를) 잃었습니다.
UIIT_MSG_LOGOUT_REMAIN_TIME | Logout in %d seconds. | %d초 후 로그아웃합니다.
UIIT_MSG_LOGOUT_REMAIN_TIME_CANCLE | Logout cancelled. | 로그아웃이 취소되었습니다.
UIIT_MSG_SPECIALTY_ANNOUNCE_SELL_END | Special trader shops with Bargain goods has ended. | 특산품 할인 판매가 끝났습니다.
UIIT_MSG_SPECIALTY_ALLSELL_WINDOW | Sell all trade goods here? | 교역품을 모두 팔까요?
UIIT_MSG_SPECIALTY_TRADESHOP_WINDOW | Open the trade shop? | 교역 상점을 열까요?
UIIT_MSG_FLAGWAR_GAME_JOIN_LEVEL_ERORR | Your level does not allow you to join the flag battle. | 레벨이 맞지 않아 깃발전에 참가할 수 없습니다.
UIIT_MSG_APPEAR_TIGER_GIRL | The Striped Queen was seen on the slopes above the vale! | 골짜기 위 비탈에 줄무늬 여왕이 나타났습니다!
UIIT_MSG_FORT_SMITH_PRODUCT_WINDOW | How many of %s shall the smith make? | %s을(를) 몇 개 제작할까요?
UIIT_MSG_FORT_OFFICIAL_WARAPPLY_COMPLETE | Your guild takes part in the fortress war. | 길드가 요새전에 참가 신청했습니다.
UIIT_MSG_FORT_OFFICIAL_WARAPPLY_CANCEL | Your guild has withdrawn from the fortress war. | 길드가 요새전 참가를 취소했습니다.
UIIT_MSG_FORT_OFFICIAL_UNIONAPPLY_CANCEL | Your union has withdrawn from the fortress war. | 연합이 요새전 참가를 취소했습니다.
UIIT_MSG_FORT_REVIVE_TEXT_01 | Rise at the gate of the keep | 성문에서 부활
UIIT_MSG_FORT_REVIVE_TEXT_NEW_01 | Rise in the courtyard of the keep | 성 안뜰에서 부활
UIIT_MSG_FORT_REVIVE_TEXT_03 | Rise at the command post | 지휘소에서 부활
UIIT_MSG_FORT_REVIVE_TEXT_04 | Rise in town | 마을에서 부활
UIIT_MSG_FORT_REVIVE_PENALTY_TEXT_01 | Rise here with little health | 적은 생명력으로 여기서 부활
UIIT_MSG_FORT_REVIVE_PENALTY_TEXT_02 | Rise here and lose experience | 경험치를 잃고 여기서 부활
UIIT_MSG_FORT_REVIVE_COUNT | You rise in %d seconds. | %d초 후 부활합니다.
UIIT_MSG_FORT_WAR_BEFOREEND | The fortress war ends in %d minutes. | %d분 후 요새전이 끝납니다.
UIIT_MSG_FORT_WAR_BEFOREBEGIN | The fortress war begins in %d minutes. | %d분 후 요새전이 시작됩니다.
UIIT_MSG_FORT_WAR_BEGIN | The fortress war has begun! | 요새전이 시작되었습니다!
UIIT_MSG_FORT_WAR_END | The fortress war is over. | 요새전이 끝났습니다.
UIIT_MSG_FORT_WAR_CONQUER | %s has taken %s! | %s 길드가 %s을(를) 점령했습니다!
UIIT_MSG_FORT_STRUCTURE_STATUS_CANCEL | The work on the structure was stopped. | 구조물 작업이 중단되었습니다.
UIIT_MSG_QUESTION_SILKMALL_ITEM_USE_REVERSE_PORTAL | Choose where the scroll takes you. | 두루마리로 갈 곳을 고르세요.
UIIT_MSG_QUESTION_SILKMALL_ITEM_USE_CANCLE_1 | End this effect? | 이 효과를 끝낼까요?
UIIT_MSG_QUESTION_SILKMALL_ITEM_USE_CANCLE_2 | What is left of its time is lost. | 남은 시간은 사라집니다.
UIIT_MSG_ITEM_USE_REVERSE_PORTAL_RETRUN_TO_LAST_RETURN | To the place you last returned from | 마지막으로 귀환한 곳으로
UIIT_MSG_ITEM_USE_REVERSE_PORTAL_RETRUN_TO_LAST_DEATH | To the place where you last fell | 마지막으로 쓰러진 곳으로
UIIT_MSG_SAFETRADE_PROGRESS_NUMBER | Safe trades today: %d of %d | 오늘의 안전 교역: %d / %d
UIIT_MSG_LETTER_SENDOK | The letter was sent. | 편지를 보냈습니다.
UIIT_MSG_LETTERERR_UNKNOWNLETTER | This letter no longer exists. | 존재하지 않는 편지입니다.
UIIT_MSG_GUILD_RECALL_MESSAGE | Called by your guild | 길드의 부름
UIIT_MSG_GUILD_RECALL_ANSWER | Your guild calls you.\nWill you go there? | 길드가 당신을 부릅니다.\n이동할까요?
UIIT_MSG_GUILD_RECALL_CONFIRM | Call all guild members here? | 길드원을 모두 이곳으로 부를까요?
UIIT_MSG_GUILD_NAME_INPUT | Name of the guild | 길드 이름
UIIT_MSG_GUILD_NAME_GRANT_RESULT | %s is now called "%s". | %s님의 호칭이 "%s"(이)가 되었습니다.
UIIT_MSG_GUILD_NAME_GRANT_INPUT | Nickname for %s | %s님의 호칭
UIIT_MSG_GUILD_BREAK_CONFIRM | Dissolve the guild? This cannot be undone. | 길드를 해산할까요? 되돌릴 수 없습니다.
UIIT_MSG_GUILD_SECESSION_CONFIRM | Leave the guild? | 길드에서 탈퇴할까요?
UIIT_MSG_GUILD_SECESSION_PENALTY | You can join a guild again in %d days %d hours %d minutes. | %d일 %d시간 %d분 후에 다시 길드에 가입할 수 있습니다.
UIIT_MSG_GUILD_CREATE_RESULT | The guild "%s" was founded. | "%s" 길드가 창설되었습니다.
UIIT_MSG_GUILD_GP_SUBSCRIPION_RESULT | You gave %d guild points. | 길드 포인트 %d을(를) 기부했습니다.
UIIT_MSG_GUILD_QUESTION_NAME_CONFIRM | Shall the guild be called "%s"? | 길드 이름을 "%s"(으)로 할까요?
UIIT_MSG_GUILD_QUESTION_NAME_GRANT | Shall {0} be called "{1}"? | {0}님의 호칭을 "{1}"(으)로 할까요?
UIIT_MSG_GUILD_QUESTION_CREATE | Found the guild "%s"? | "%s" 길드를 창설할까요?
UIIT_MSG_GUILD_QUESTION_CREATE_CONFIRM | Founding costs 500,000 gold. | 창설 비용은 500,000골드입니다.
UIIT_MSG_GUILD_QUESTION_EXPULSION_ANYONE | Expel %s from the guild? | %s님을 길드에서 추방할까요?
UIIT_MSG_GUILD_EXPULSION_NOTEXP | Neither the master nor you yourself can be expelled. | 길드장과 자신은 추방할 수 없습니다.
UIIT_MSG_MSGBOX_REPAIR_ITEM | Repair all worn items? | 착용한 아이템을 모두 수리할까요?
UIIT_MSG_MSGBOX_SETREBIRTH_CURPOS | Return to %s from now on? | 앞으로 %s(으)로 귀환할까요?
UIIT_MSG_MSGBOX_SETREBIRTH_ASKCERTIFY | The old place is forgotten. | 이전 귀환 지점은 사라집니다.
UIIT_MSG_GACHA_ANNOUNCE | %s x%d | %s x%d
UIIT_MSG_GACHA_EXCHANGE | You exchanged %s for %d points. | %s을(를) %d포인트로 교환했습니다.
UIIT_MSG_CHAR_SKIN_CHANGE_SUCCESS | Your looks have changed. | 외형이 바뀌었습니다.
UIIT_MSG_FLEAMARKET_SILK_STALL_CONFIRM | This stall takes silk. Continue? | 실크로 거래하는 노점입니다. 계속할까요?
UIIT_MSG_SKILL_USE_FAIL_CANT_ATTACK_TEMPORARILY | You cannot attack for a moment. | 잠시 공격할 수 없습니다.
UIIT_MSG_SKILL_USE_FAIL_CANT_ATTACK_FORTRESS | You cannot attack your own fortress. | 아군 요새는 공격할 수 없습니다.
UIIT_MSG_SKILL_USE_FAIL_CANT_ATTACK_PARTY_MEMBER | You cannot attack a member of your party. | 파티원은 공격할 수 없습니다.
UIIT_MSG_SKILL_USE_FAIL_CANT_ATTACK_PARTYMEMBERS_COS | You cannot attack a pet of your party. | 파티원의 펫은 공격할 수 없습니다.
UIIT_MSG_SKILL_USE_FAIL_CANT_USESKILL_IN_RIDESTATE | This skill cannot be used while riding. | 탑승 중에는 사용할 수 없는 스킬입니다.
UIIT_MSG_SKILL_EXECUTE | [%s] used [%s] skill. | [%s]님이 [%s] 스킬을 사용했습니다.
UIIT_MSG_STRGERR_INVENTORY_FULL | The bag is full. | 가방이 가득 찼습니다.
UIIT_MSG_STRGERR_WAIT_FOR_REUSE_DELAY | This item is not ready yet. | 아직 다시 사용할 수 없습니다.
UIIT_MSG_STRGERR_NOT_ENOUGH_GOLD | You do not have enough gold. | 골드가 부족합니다.
UIIT_MSG_STRGERR_CANNOT_BE_DROPPED | This item cannot be dropped. | 버릴 수 없는 아이템입니다.
UIIT_MSG_STRGERR_CANT_DROP_EQUIPED_ITEM_DIRECTLY | Take the item off before you drop it. | 착용을 해제한 후 버릴 수 있습니다.
UIIT_MSG_STRGERR_CANT_QUICKSELL_CASHITEM | Items from the mall cannot be sold this way. | 상점몰 아이템은 이렇게 팔 수 없습니다.
UIIT_MSG_STRGERR_CANT_SWAP_JOBITEM | A job suit cannot be changed here. | 여기서는 직업복을 바꿀 수 없습니다.
UIIT_MSG_STRGERR_LOCKED_BY_OTHER_ONE | This item belongs to somebody else. | 다른 사람의 아이템입니다.
UIIT_MSG_STRGERR_THERE_IS_NO_ITEM_TO_REPAIR | Nothing needs repair. | 수리할 아이템이 없습니다.
UIIT_MSG_STRGERR_LEVEL | You reached level %d! | %d레벨이 되었습니다!
UIIT_MSG_DROP_WARNING_GOLD | Drop the gold? | 골드를 버릴까요?
UIIT_MSG_DROP_WARNING_2 | Anyone can pick it up. | 누구나 주울 수 있습니다.
UIIT_MSG_DROP_WARNING_1 | Drop this item? | 이 아이템을 버릴까요?
UIIT_MSG_COSPETERR_CANT_TRADE_SHOP | The pet cannot trade here. | 이곳에서는 펫이 거래할 수 없습니다.
UIIT_MSG_COSPETERR_HGP_30LOW | Your pet is hungry. | 펫이 배고픕니다.
UIIT_MSG_COSPETERR_UNSUMMON_FREEBATTLE | Pets are sent away in a free battle. | 자유 대전에서는 펫이 돌아갑니다.
UIIT_MSG_COS_CANNOT_BUY_SPECIALTY_TO_INVENTORY | Trade goods need a transport. | 교역품은 운송 수단이 필요합니다.
UIIT_MSG_COS_CLEAN_CONFIRM1 | Set the pet free? | 펫을 놓아줄까요?
UIIT_MSG_COS_CLEAN_CONFIRM2 | It will not come back. | 다시 돌아오지 않습니다.
UIIT_MSG_COSPET_GAIN_EXP | Your pet gained %d experience. | 펫이 경험치 %d을(를) 얻었습니다.
UIIT_MSG_COSPET_LOST_EXP | Your pet lost %d experience. | 펫이 경험치 %d을(를) 잃었습니다.
UIIT_MSG_MAP_ERR | There is no map of this place. | 이곳의 지도가 없습니다.
UIIT_MSG_NOTIFY | Notice | 알림
UIIT_MSG_ALIAS_CREATE_COMPLETE | Your alias was entered. | 별명이 등록되었습니다.
UIIT_MSG_ALIAS_MODIFY_COMPLETE | Your alias was changed. | 별명이 변경되었습니다.
UIIT_MSG_PARTYGET_GOLD | %d gold went to %s. | %d골드를 %s님이 얻었습니다.
UIIT_MSG_PARTYGET_ITEM_EXPENDABLE | %s (%d) went to %s. | %s (%d개)을(를) %s님이 얻었습니다.
UIIT_MSG_QUEST_ERR_CAPTUREMONSTER_ATTACK | Somebody has caught this creature. | 다른 사람이 잡은 생물입니다.
UIIT_MSG_QUEST_ENTER_INSTANCE | Enter the place of the quest? | 퀘스트 장소에 들어갈까요?
UIIT_MSG_QUEST_INS_DEATH | The dead cannot go there. | 쓰러진 채로는 들어갈 수 없습니다.
UIIT_MSG_QUEST_GIVEUP_WINDOW_1 | Give up this quest? | 이 퀘스트를 포기할까요?
UIIT_MSG_PARTYERR_TIMEOUT | No answer to the party invitation. | 파티 초대에 응답이 없습니다.
UIIT_MSG_PARTYERR_CREATE_PARTY_REFUSED | The party invitation was refused. | 파티 초대를 거절했습니다.
UIIT_MSG_GUILDERR_NOT_ALLOWED_GUILDNAME | This guild name is not allowed. | 사용할 수 없는 길드 이름입니다.
UIIT_MSG_FRIEND_IDINPUT | Name of the new friend | 추가할 친구의 이름
UIIT_MSG_FRIEND_IDDELET | Remove %s from your friends? | %s님을 친구에서 삭제할까요?
UIIT_MSG_FRIEND_CONCLUSION | %s is now your friend. | %s님과 친구가 되었습니다.
UIIT_MSG_FRIEND_REQUEST_01 | would like to be your friend. | 님이 친구가 되고 싶어 합니다.
UIIT_MSG_FRIEND_REQUEST_02 | Accept? | 수락할까요?
UIIT_MSG_FRIEND_SYSCANCEL | The friend request has ended. | 친구 요청이 끝났습니다.
UIIT_MSG_FRIENDERR_REFUSAL | The friend request was refused. | 친구 요청을 거절했습니다.
UIIT_MSG_DEAL_ASKING | You ask %s to exchange. | %s님에게 교환을 신청했습니다.
UIIT_MSG_STGRERR_ITEM_EXCHANGE_SUCCEED | The exchange is complete. | 교환이 완료되었습니다.
UIIT_MSG_EXCHANGE_END | The exchange with %s has ended. | %s님과의 교환이 끝났습니다.
UIIT_MSG_WARENETWORK_USE_CITY | The stall network can be used in towns only. | 노점 네트워크는 마을에서만 이용할 수 있습니다.
UIIT_MSG_WARENETWORK_REGIST_01 | Enter your stall in the stall network? | 노점을 노점 네트워크에 등록할까요?
UIIT_MSG_WARENETWORK_REGIST_02 | Everybody in a town then finds your goods. | 마을에 있는 모두가 당신의 상품을 찾을 수 있습니다.
UIIT_MSG_WARENETWORK_REGIST_03 | Of what is bought there it keeps a hundredth. | 그곳에서 팔린 금액의 100분의 1은 수수료입니다.
UIIT_MSG_WARENETWORK_REGIST_SUCCESS | The stall was entered in the network. | 노점이 네트워크에 등록되었습니다.
UIIT_MSG_WARENETWORK_BUY_SUCCESS | %s sold you %s. | %s님에게서 %s을(를) 샀습니다.
UIIT_MSG_WARENETWORK_CHARGE | Fee: %s gold | 수수료: %s골드
UIIT_MSG_STREET_STORE_SELL_COMMODITY | %s bought your %s. | %s님이 당신의 %s을(를) 샀습니다.
UIIT_MSG_PREMIUM_AVATAR_SHOP_USE | Use your special awning for this stall? | 이 노점에 특별한 차양을 쓸까요?
UIIT_MSG_XMAS_EVENT_COMPENSATION | A gift lies in your bag. | 가방에 선물이 들어 있습니다.
UIIT_MSG_XMAS_EVENT_ERROR_SOCKS | You need an empty stocking. | 빈 양말이 필요합니다.
UIIT_MSG_XMAS_EVENT_ERROR_INVENTORY | Make room in your bag for the gift. | 선물을 받을 자리를 비워 주세요.
UIIT_MSG_JOBGUILD_JOIN_COMPELET | You joined the job guild. | 직업 길드에 가입했습니다.
UIIT_MSG_JOBGUILD_WITHD_COMPELET | You left the job guild. | 직업 길드에서 탈퇴했습니다.
UIIT_MSG_OUTCOM_COMPLETE | You earned %s gold. | %s골드를 벌었습니다.
UIIT_MSG_EVENT_START | The event has begun. | 이벤트가 시작되었습니다.
UIIT_MSG_EVENT_END | The event is over. | 이벤트가 끝났습니다.
UIIT_MSG_GM_PUNISHMENT_CHAT_BLOCK | You may not chat until %d-%d-%d, %s %d:%d. | %d년 %d월 %d일 %s %d시 %d분까지 채팅이 금지됩니다.
UIIT_MSG_GM_PUNISHMENT_TRADE_BLOCK | You may not trade until %d-%d-%d, %s %d:%d. | %d년 %d월 %d일 %s %d시 %d분까지 거래가 금지됩니다.
UIIT_MSG_SERVER_EVENT_WINER | %s wins the event! | %s님이 이벤트에서 우승했습니다!
UIIT_MSG_SERVER_EVENT_CLEAR | The event is won. | 이벤트를 달성했습니다.
UIIT_MSG_SERVER_EVENT_START | The event begins. Good luck! | 이벤트를 시작합니다. 행운을 빕니다!
UIIT_MSG_SERVER_EVENT_END | The event ends here. Thank you! | 이벤트를 마칩니다. 감사합니다!
UIIT_MSG_SERVER_EVENT_CLEAR_RECALL | The event is won. You return to town. | 이벤트를 달성했습니다. 마을로 돌아갑니다.
UIIT_MSG_FORTRESS_DUNGEON_CREATE_COMPLATE_MSG | The way below the fortress is open. | 요새 지하로 가는 길이 열렸습니다.
UIIT_MSG_FORTRESS_DUNGEON_CLOSE_COMPLATE_MSG | The way below the fortress is closed. | 요새 지하로 가는 길이 닫혔습니다.
UIIT_MSG_CANNOT_BUYBACK_ITEM_SELL | This item cannot be bought back. | 다시 살 수 없는 아이템입니다.
UIIT_MSG_YOUNME | {0} and {1} | {0}님과 {1}님
UIIT_MSG_TRANSITION_CANCEL_RESULT | You read no further. | 읽기를 멈췄습니다.
UIIT_MSG_NASRUN_AWAKE_RENEW | The costume has new strength. | 의상이 새 힘을 얻었습니다.
UIIT_MSG_PARTYMATCH_DELETE_COMPLETE | Your party entry was removed. | 파티 등록을 삭제했습니다.
UIIT_MSG_PARTYMATCH_DELETE_COMPLETE2 | The party entry has ended. | 파티 등록이 끝났습니다.
UIIT_MSG_PARTYMATCH_RECORD_COMPLETE | Your party is listed. | 파티를 등록했습니다.
UIIT_MSG_PARTYMATCH_MODIFY_COMPLETE | Your party entry was changed. | 파티 등록을 변경했습니다.
UIIT_MSG_PARTYMATCH_JOIN_COMPLETE_MASTER | You have joined the party. | 파티에 들어갔습니다.
UIIT_MSG_PARTYMATCH_JOIN_NOREPLY | The party leader does not answer. | 파티장이 응답하지 않습니다.
UIIT_MSG_TC_TRAININGCAMP_OPEN | Found an academy for %s gold? | %s골드로 아카데미를 열까요?
UIIT_MSG_TC_ERROR_OPEN_GOLD | You do not have enough gold to open an academy. | 아카데미를 열 골드가 부족합니다.
UIIT_MSG_TC_JOIN_CANCEL | The academy has declined the request. | 아카데미 신청이 거절되었습니다.
UIIT_MSG_TC_JOIN_NOREPLY | The academy does not answer. | 아카데미가 응답하지 않습니다.
UIIT_MSG_CANT_CHATTING | You cannot chat right now. | 지금은 채팅할 수 없습니다.
UIIT_MSG_CIRCULATION_WITHDRAW_SKILL | Take this skill back? The skill points return to you. | 이 스킬을 되돌릴까요? 스킬 포인트를 돌려받습니다.
UIIT_MSG_STATE_SKILL_CURSING_FZ | You are frozen. | 얼어붙었습니다.
UIIT_MSG_STATE_SKILL_CURSING_RELEASE_FZ | You have thawed. | 얼음이 풀렸습니다.
UIIT_MSG_STATE_SKILL_CURSING_FB | Frostbite slows you. | 동상으로 느려집니다.
UIIT_MSG_STATE_SKILL_CURSING_RELEASE_FB | The frostbite is gone. | 동상이 나았습니다.
UIIT_MSG_STATE_SKILL_CURSING_ES | You are shocked. | 감전되었습니다.
UIIT_MSG_STATE_SKILL_CURSING_RELEASE_ES | The shock is over. | 감전이 풀렸습니다.
UIIT_MSG_STATE_SKILL_CURSING_BU | You are burning. | 불이 붙었습니다.
UIIT_MSG_STATE_SKILL_CURSING_RELEASE_BU | The fire is out. | 불이 꺼졌습니다.
UIIT_MSG_STATE_SKILL_CURSING_PS | You are poisoned. | 중독되었습니다.
UIIT_MSG_STATE_SKILL_CURSING_RELEASE_PS | The poison is gone. | 독이 사라졌습니다.
UIIT_MSG_STATE_SKILL_CURSING_ZB | You walk like the dead. | 좀비가 되었습니다.
UIIT_MSG_STATE_SKILL_CURSING_RELEASE_ZB | You live again. | 좀비 상태가 풀렸습니다.
UIIT_MSG_STATE_SKILL_CURSING_SLEEP | You fall asleep. | 잠들었습니다.
UIIT_MSG_STATE_SKILL_CURSING_RELEASE_SLEEP | You wake up. | 잠에서 깼습니다.
UIIT_MSG_STATE_SKILL_CURSING_ROOT | Your feet are held. | 발이 묶였습니다.
UIIT_MSG_STATE_SKILL_CURSING_RELEASE_ROOT | Your feet are free. | 발이 풀렸습니다.
UIIT_MSG_STATE_SKILL_CURSING_SLOW | You feel dull and slow. | 몸이 둔해졌습니다.
UIIT_MSG_STATE_SKILL_CURSING_RELEASE_SLOW | You are quick again. | 다시 빨라졌습니다.
UIIT_MSG_STATE_SKILL_CURSING_FEAR | Fear takes you. | 공포에 빠졌습니다.
UIIT_MSG_STATE_SKILL_CURSING_RELEASE_FEAR | You have courage again. | 용기를 되찾았습니다.
UIIT_MSG_STATE_SKILL_CURSING_MYOPIA | You cannot see far. | 멀리 볼 수 없습니다.
UIIT_MSG_STATE_SKILL_CURSING_RELEASE_MYOPIA | You see clearly again. | 다시 잘 보입니다.
UIIT_MSG_STATE_SKILL_CURSING_BLOOD | You are bleeding. | 피가 납니다.
UIIT_MSG_STATE_SKILL_CURSING_RELEASE_BLOOD | The bleeding has stopped. | 피가 멎었습니다.
UIIT_MSG_STATE_SKILL_CURSING_DN | It grows dark. | 어두워집니다.
UIIT_MSG_STATE_SKILL_CURSING_RELEASE_DN | There is light again. | 다시 밝아졌습니다.
UIIT_MSG_STATE_SKILL_CURSING_STUN | You are stunned. | 기절했습니다.
UIIT_MSG_STATE_SKILL_CURSING_RELEASE_STUN | You have come to. | 정신을 차렸습니다.
UIIT_MSG_STATE_SKILL_CURSING_DISEASE | You are ill. | 병에 걸렸습니다.
UIIT_MSG_STATE_SKILL_CURSING_RELEASE_DISEASE | You are well again. | 병이 나았습니다.
UIIT_MSG_STATE_SKILL_CURSING_CHAOS | You are confused. | 혼란에 빠졌습니다.
UIIT_MSG_STATE_SKILL_CURSING_RELEASE_CHAOS | Your head is clear again. | 혼란이 풀렸습니다.
UIIT_MSG_STATE_SKILL_CURSING_CURSE_PD | Your armour is weaker. | 물리 방어가 약해졌습니다.
UIIT_MSG_STATE_SKILL_CURSING_RELEASE_CURSE_PD | Your armour holds again. | 물리 방어가 돌아왔습니다.
UIIT_MSG_STATE_SKILL_CURSING_CURSE_MD | Your spirit is weaker. | 마법 방어가 약해졌습니다.
UIIT_MSG_STATE_SKILL_CURSING_RELEASE_CURSE_MD | Your spirit is whole again. | 마법 방어가 돌아왔습니다.
UIIT_MSG_STATE_SKILL_CURSING_CURSE_STR | Your arms are weak. | 힘이 약해졌습니다.
UIIT_MSG_STATE_SKILL_CURSING_RELEASE_CURSE_STR | Your arms are strong again. | 힘이 돌아왔습니다.
UIIT_MSG_STATE_SKILL_CURSING_CURSE_INT | Your thoughts are weak. | 지력이 약해졌습니다.
UIIT_MSG_STATE_SKILL_CURSING_RELEASE_CURSE_INT | Your thoughts are clear again. | 지력이 돌아왔습니다.
UIIT_MSG_STATE_SKILL_CURSING_CURSE_HP | Panic: you lose health. | 공황: 체력이 줄어듭니다.
UIIT_MSG_STATE_SKILL_CURSING_RELEASE_CURSE_HP | The panic is over. | 공황이 풀렸습니다.
UIIT_MSG_STATE_SKILL_CURSING_CURSIE_MP | Your mana burns away. | 마나가 타들어 갑니다.
UIIT_MSG_STATE_SKILL_CURSING_RELEASE_CURSIE_MP | Your mana no longer burns. | 마나 연소가 멎었습니다.
UIIT_MSG_STATE_SKILL_CURSING_TIME_BOMB | Something grows inside you. | 몸속에서 무언가 자랍니다.
UIIT_MSG_STATE_SKILL_CURSING_RELEASE_TIME_BOMB | It is gone. | 사라졌습니다.
)";

}  // namespace sample
