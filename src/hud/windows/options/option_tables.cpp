/*
 * Holds the rows of four option pages as constant tables, so that a new option is mostly a new
 * entry and no drawing code. Each row ties a name to a place in the option record, through a
 * pointer to a field or through a video entry. The word lists above the tables give the drop-downs
 * their choices, and a list of numbers goes with them where the stored value is not simply the
 * word's position. OptionList reads these rows to choose a control, and the functions at the end
 * hand them out.
 */
#include <array>

#include "hud/windows/options/option_rows.h"

namespace hud {
namespace {

using O = options::OptionValues;
using options::VideoEntry;
using Words = std::string_view;

// Has no list of numbers, so the position is what GraphicsLevel stores: "Automatic" is 0, "Low" is
// 1 and "Custom" is 5. Putting a word in between would change the meaning of the numbers after it.
constexpr std::array<Words, 6> Levels{"Automatic", "Low", "Middle", "High", "Highest", "Custom"};
// Stored by position in the Preset entry, from 0 for "Low" to 4 for "Your own". These numbers are
// one lower than those of the same words in Levels, which begins with "Automatic", so the two
// lists can't stand in for each other.
constexpr std::array<Words, 5> Presets{"Low", "Middle", "High", "War", "Your own"};
// Stored by position: 0 is no shadow, 1 is round and 2 is full.
constexpr std::array<Words, 3> Shadows{"None", "Round", "Full"};
// Runs from near to far, so a higher stored number means a longer sight: "Very near" is 0 and
// "Very far" is 4.
constexpr std::array<Words, 5> Ranges{"Very near", "Near", "Middle", "Far", "Very far"};
// Shared by the rows for water and for picture detail. A word added for one of them appears in the
// other too, with a number that its entry must then understand.
constexpr std::array<Words, 3> Details{"Low", "Middle", "High"};
// Rises from nothing to everything: 0 is "None" and 2 is "All". OthersEffects below runs the other
// way.
constexpr std::array<Words, 3> FightEffects{"None", "Damage only", "All"};
// Words only; what is stored comes from RateNumbers, at the same position.
constexpr std::array<Words, 5> Rates{"No limit", "30", "60", "90", "120"};
// Must be as long as Rates and in the same order, because DrawChoice walks the words and reads the
// number at the same index. Picking "90", at place 3, stores 90, and "No limit" stores 0.
constexpr std::array<int, 5> RateNumbers{0, 30, 60, 90, 120};
// Paired with CrowdNumbers place by place, so a new limit needs an entry in both lists.
constexpr std::array<Words, 4> Crowds{"All players", "10", "25", "50"};
// Here 0 means that all players are shown, not that none are. The other numbers are the limits
// that the words name: "25" at place 2 stores 25.
constexpr std::array<int, 4> CrowdNumbers{0, 10, 25, 50};
// Falls from everything to nothing, so 0 is "All" and 2 is "None". Using FightEffects for this row
// instead would turn its meaning round.
constexpr std::array<Words, 3> OthersEffects{"All", "Fewer", "None"};
// Stored by position in CameraMode: 0 is free, 1 is behind the player and 2 is from above.
constexpr std::array<Words, 3> Cameras{"Free", "Behind you", "From above"};
// Needs TurnNumbers beside it, since its stored values do not begin at 0.
constexpr std::array<Words, 2> Turns{"Right button", "Both buttons"};
// Without these, "Right button" would be stored as 0 and "Both buttons" as 1, each one too low.
constexpr std::array<int, 2> TurnNumbers{1, 2};
// Each in its own tongue: whoever has chosen a wrong one must find back.
constexpr std::array<Words, 11> Languages{"English", "Deutsch",    "Español", "Türkçe",
                                          "Русский", "Tiếng Việt", "ไทย",     "العربية",
                                          "中文",    "日本語",     "한국어"};
// In the order of Languages, not in the order of the numbers: "English" comes first and stores 8,
// "Deutsch" stores 15 and the last one stores 2. Moving a language means moving its number along
// with it. The eleven fit under the 16 choices that DrawChoice can hold.
constexpr std::array<int, 11> LanguageNumbers{8, 15, 13, 12, 11, 9, 10, 14, 5, 7, 2};

// Mixes both kinds of storage: rows with Number write a field of their own, rows with Entry write
// a place in the video settings. An Entry without Choices, such as "Glow", becomes a check box,
// while a Number without Choices, such as "Brightness", becomes a slider. Percent only adds the
// sign to the shown value. OptionList fills the left column first, so these 25 rows make 13 lines,
// and "Moving cloth" starts the right column at the top.
constexpr std::array Graphics{
    OptionRow{.Name = "Language",
              .Note = "Counts from the next start on.",
              .Number = &O::Language,
              .Choices = Languages,
              .Numbers = LanguageNumbers},
    OptionRow{.Name = "Quality",
              .Note = "Sets everything below to what suits this device.",
              .Number = &O::GraphicsLevel,
              .Choices = Levels},
    OptionRow{.Name = "Graphics",
              .Key = "UILM_TEXT_GRAPHIC_QUALITY",
              .NoteKey = "UIIT_STT_VIDIO_TTDESC_03",
              .Entry = VideoEntry::Preset,
              .Choices = Presets},
    OptionRow{.Name = "Shadows",
              .Key = "UIIT_STT_SHADOW_DETAIL",
              .NoteKey = "UIIT_STT_VIDIO_TTDESC_04",
              .Entry = VideoEntry::ShadowDetail,
              .Choices = Shadows},
    OptionRow{.Name = "Sight range",
              .Key = "UIIT_STT_SCENERY_SIGHT_RANGE",
              .NoteKey = "UIIT_STT_VIDIO_TTDESC_05",
              .Entry = VideoEntry::ScenerySightRange,
              .Choices = Ranges},
    OptionRow{.Name = "Water reflection",
              .Key = "UIIT_STT_WATER_REFLECTION",
              .NoteKey = "UIIT_STT_VIDIO_TTDESC_07",
              .Entry = VideoEntry::WaterReflection},
    OptionRow{.Name = "Water detail",
              .Key = "UIIT_STT_WATER_DETAIL",
              .NoteKey = "UIIT_STT_VIDIO_TTDESC_08",
              .Entry = VideoEntry::WaterDetail,
              .Choices = Details},
    OptionRow{.Name = "Metal",
              .Key = "UIIT_STT_METAL_DETAIL",
              .NoteKey = "UIIT_STT_VIDIO_TTDESC_09",
              .Entry = VideoEntry::MetalDetail},
    OptionRow{.Name = "Lights",
              .Key = "UIIT_STT_LIGHT_EFFECT",
              .NoteKey = "UIIT_STT_VIDIO_TTDESC_10",
              .Entry = VideoEntry::LightEffect},
    OptionRow{.Name = "Filtering",
              .Key = "UIIT_STT_FILTERING",
              .NoteKey = "UIIT_STT_VIDIO_TTDESC_15",
              .Entry = VideoEntry::Filtering},
    OptionRow{.Name = "Picture detail",
              .Key = "UIIT_STT_TEXTER_DETAIL",
              .NoteKey = "UIIT_STT_VIDIO_TTDESC_11",
              .Entry = VideoEntry::TextureDetail,
              .Choices = Details},
    OptionRow{.Name = "Lens rings",
              .Key = "UIIT_STT_LENS_FLAIR",
              .NoteKey = "UIIT_STT_VIDIO_TTDESC_12",
              .Entry = VideoEntry::LensFlare},
    OptionRow{.Name = "Glow",
              .Key = "UIIT_STT_BLOOM_EFFECT",
              .NoteKey = "UIIT_STT_VIDIO_TTDESC_13",
              .Entry = VideoEntry::Bloom},
    OptionRow{.Name = "Moving cloth",
              .Key = "UIIT_STT_DYNAMIC_ANIMATION",
              .NoteKey = "UIIT_STT_VIDIO_TTDESC_14",
              .Entry = VideoEntry::DynamicAnimation},
    OptionRow{.Name = "Effects",
              .Key = "UIIT_STT_EFFECT_QUALITY",
              .NoteKey = "UIIT_STT_VIDIO_TTDESC_16",
              .Entry = VideoEntry::EffectQuality,
              .Choices = FightEffects},
    OptionRow{.Name = "Fewer effects in crowds",
              .Key = "UIIT_STT_OPTIMIZE_A_E_EXPRESSION",
              .NoteKey = "UIIT_STT_VIDIO_TTDESC_17",
              .Entry = VideoEntry::Expression},
    OptionRow{.Name = "Resolution",
              .Note = "Fewer points make the game faster and softer.",
              .Number = &O::RenderPercent,
              .Range = {50, 100, 5},
              .Percent = true},
    OptionRow{.Name = "Adapt resolution",
              .Note = "Lowers the resolution while a fight needs it.",
              .Switch = &O::DynamicResolution},
    OptionRow{.Name = "Frames a second",
              .Note = "Fewer frames save the battery.",
              .Number = &O::FpsLimit,
              .Choices = Rates,
              .Numbers = RateNumbers},
    OptionRow{.Name = "Players shown",
              .Note = "The nearest ones stay in view.",
              .Number = &O::MaxPlayers,
              .Choices = Crowds,
              .Numbers = CrowdNumbers},
    OptionRow{.Name = "Effects of others",
              .Note = "What other characters do is drawn with less show.",
              .Number = &O::OtherEffects,
              .Choices = OthersEffects},
    OptionRow{.Name = "Battery saver", .Switch = &O::BatterySaver},
    OptionRow{.Name = "Brightness", .Number = &O::Brightness, .Range = {0, 4}},
    OptionRow{.Name = "Camera", .Number = &O::CameraMode, .Choices = Cameras},
    OptionRow{.Name = "Camera speed", .Number = &O::CameraSensitivity},
};

// The order makes pairs. Eight rows give four lines, so "Music" stands beside "Music off",
// "Sounds" beside "Sounds off" and "Surroundings" beside "Surroundings off". One row more at the
// front or in the middle would shift them apart. Volume and silence are separate fields, so
// switching a sound off leaves its slider where it was.
constexpr std::array Sound{
    OptionRow{.Name = "Music", .Number = &O::Bgm},
    OptionRow{
        .Name = "Sounds", .Note = "Steps, strikes, spells and buttons.", .Number = &O::Effects},
    OptionRow{.Name = "Surroundings", .Note = "Wind, water and birds.", .Number = &O::Environment},
    OptionRow{.Name = "Voices",
              .Note = "What your party says.",
              .Number = &O::VoiceVolume,
              .Waits = "Party calls"},
    OptionRow{.Name = "Music off", .Switch = &O::MuteBgm},
    OptionRow{.Name = "Sounds off", .Switch = &O::MuteEffects},
    OptionRow{.Name = "Surroundings off", .Switch = &O::MuteEnvironment},
    OptionRow{.Name = "Hold to talk",
              .Note = "The party hears you only while you hold the button.",
              .Switch = &O::VoicePushToTalk,
              .Waits = "Party calls"},
};

// Check boxes, save for "Camera turns", which is a drop-down. "Hide the phone's bars" is left out
// on other devices, which makes 27 rows instead of 28. Both counts round to 14 lines, so the right
// column begins with "Warning sound" either way. Rows with Waits are still shown, but grey and
// without effect.
constexpr std::array Display{
    OptionRow{.Name = "Your name", .Switch = &O::OwnName},
    OptionRow{.Name = "Names of players", .Switch = &O::OtherName},
    OptionRow{.Name = "Names of monsters", .Switch = &O::MonsterName},
    OptionRow{.Name = "Names of NPCs", .Switch = &O::NpcName},
    OptionRow{.Name = "Names of guilds", .Switch = &O::GuildName},
    OptionRow{.Name = "Names of items", .Switch = &O::DropNames},
    OptionRow{.Name = "Flags of players", .Switch = &O::OtherFlags},
    OptionRow{.Name = "Fortress marks", .Switch = &O::FortressMark},
    OptionRow{.Name = "Your bars", .Note = "HP over your head.", .Switch = &O::OwnBars},
    OptionRow{.Name = "Bars of the party", .Switch = &O::PartyBars},
    OptionRow{.Name = "Bars of pets", .Switch = &O::CosBars},
    OptionRow{.Name = "Bars of monsters", .Switch = &O::MonsterBars},
    OptionRow{.Name = "Warn at low HP", .Switch = &O::HpWarning},
    OptionRow{.Name = "Warn at low MP", .Switch = &O::MpWarning},
    OptionRow{.Name = "Warning sound", .Switch = &O::WarningSound},
    OptionRow{.Name = "Party invitations",
              .Key = "UIIT_STT_INVITE_PARTY",
              .Note = "Others may ask you to join them.",
              .Switch = &O::PartyInvites},
    OptionRow{.Name = "Exchange requests", .Switch = &O::ExchangeRequests},
    OptionRow{.Name = "Whispers", .Key = "UIIT_STT_GET_WHISPER", .Switch = &O::Whispers},
    OptionRow{.Name = "Game guide", .Key = "UIIT_STT_GAMEEVENTGUIDE", .Switch = &O::GameGuide},
    OptionRow{.Name = "Open the guide by itself", .Switch = &O::OpenGuide, .Waits = "Game guide"},
    OptionRow{.Name = "Beginner's mark",
              .Note = "Others see that you are new, and may help.",
              .Switch = &O::BeginnerMark},
    OptionRow{.Name = "Camera turns",
              .Note = "For the mouse. Fingers always turn it.",
              .Number = &O::CameraRotate,
              .Choices = Turns,
              .Numbers = TurnNumbers},
    OptionRow{.Name = "Long opening",
              .Note = "The camera flies over the land before you log in.",
              .Switch = &O::HighIntro},
    OptionRow{.Name = "Hide the phone's bars",
              .Switch = &O::SystemUiAutohide,
              .Waits = "The phone app",
              .NeedsPhone = true},
    OptionRow{.Name = "Hide fighting pets", .Switch = &O::HideAbilityPets},
    OptionRow{.Name = "Quick party buffs",
              .Note = "What each member is under, beside his bars.",
              .Switch = &O::QuickPartyBuff},
    OptionRow{.Name = "Action shortcuts",
              .Note = "A second tap on a player opens a menu.",
              .Switch = &O::ActionShortcut},
    OptionRow{.Name = "Voice signs", .Switch = &O::VoiceIcons, .Waits = "Party calls"},
};

// Check boxes throughout, each showing its field as it is, without turning it round. Where a name
// begins with "No" or "Hide", a tick therefore takes something away: "No friend requests" sets
// BlockFriendRequests to true. Keep name and field the same way round when adding a row.
constexpr std::array Game{
    OptionRow{.Name = "Show frames and ping", .Switch = &O::ShowStats},
    OptionRow{.Name = "Unlimited zoom", .Switch = &O::InfiniteZoom},
    OptionRow{.Name = "Keep uniques selected", .Switch = &O::KeepUniqueSelected},
    OptionRow{.Name = "No friend requests", .Switch = &O::BlockFriendRequests},
    OptionRow{.Name = "No news of monsters", .Switch = &O::IgnoreMonsterNotice},
    OptionRow{.Name = "Show critical hits", .Switch = &O::CriticalNotice},
    OptionRow{.Name = "No effects on items", .Switch = &O::NoItemEffects},
    OptionRow{.Name = "No effects of skills", .Switch = &O::NoSkillEffects},
    OptionRow{.Name = "Hide gathering pets", .Switch = &O::HidePickPets},
    OptionRow{.Name = "Hide trade pets", .Switch = &O::HideTradePets},
    OptionRow{.Name = "No walking by taps",
              .Note = "Only the stick and the keys move you.",
              .Switch = &O::NoTapWalk},
    OptionRow{.Name = "Play in the background", .Switch = &O::BackgroundPlay},
    OptionRow{.Name = "Small window",
              .Note = "The game goes on in a small picture over other apps.",
              .Switch = &O::PictureInPicture},
    OptionRow{.Name = "No shortcut keys", .Switch = &O::DisableKeyShortcuts},
    OptionRow{.Name = "Alert: unique near", .Switch = &O::AlertUniqueInRange},
    OptionRow{.Name = "Alert: unique appeared",
              .Note = "Of those that you choose below.",
              .Switch = &O::AlertUniqueSpawned},
    OptionRow{.Name = "Alert: under attack", .Switch = &O::AlertUnderAttack},
    OptionRow{.Name = "Alert: attacked on a job", .Switch = &O::AlertUnderAttackJob},
    OptionRow{
        .Name = "Alert: alchemy done", .Switch = &O::AlertAlchemyDone, .Waits = "Auto alchemy"},
};

}  // namespace

// The span looks into a constant table that lives as long as the program, so callers may keep it.
std::span<const OptionRow> GraphicsRows() {
  return Graphics;
}
// OptionList keeps the address of the row last touched between draws, so the rows must stay in
// place. A table built anew for each call would leave that address dangling.
std::span<const OptionRow> SoundRows() {
  return Sound;
}
// Includes the phone's row on every device; OptionList leaves it out while drawing, going by
// IsPhone.
std::span<const OptionRow> DisplayRows() {
  return Display;
}
// The rows are constant and hold no state of the player; current values are found through their
// field pointers.
std::span<const OptionRow> GameRows() {
  return Game;
}

}  // namespace hud
