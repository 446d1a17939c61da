#pragma once

#include <array>
#include <span>
#include <string>
#include <vector>

namespace options {

// Entries of the rows in `OptionValues::Video`.
enum class VideoEntry {
  Preset,  // low, middle, high, war, the player's own
  ShadowDetail,
  ScenerySightRange,
  PlantSightRange,
  WaterReflection,
  WaterDetail,
  MetalDetail,
  LightEffect,
  Filtering,
  TextureDetail,
  LensFlare,
  Bloom,
  DynamicAnimation,
  EffectQuality,
  Unused,
  Expression,
};
inline constexpr int VideoEntries = 16;
// As stored, so perhaps of a wrong length until `EnsureVideoArrays`.
using VideoRows = std::vector<int>;

inline constexpr std::array RenderScales{65, 80, 100};  // per cent
inline constexpr std::array FpsChoices{30, 60, 90, 120};
inline constexpr int PhoneFpsMost = 60;
inline constexpr int CustomGraphicsLevel = 5;

std::span<const int, VideoEntries> VideoPresetTable(int preset);  // 0 to 3
VideoRows PresetRows(int preset);

// Every choice of the player, with its default. `GameOptions` stores and applies them.
struct OptionValues {
  int Bgm = 30;  // music, 0 to 100
  int Effects = 50;
  int Environment = 50;
  bool MuteBgm = false;
  bool MuteEffects = false;
  bool MuteEnvironment = false;
  int VoiceVolume = 100;
  bool VoicePushToTalk = false;
  bool OwnName = true;  // names over heads
  bool OtherName = true;
  bool MonsterName = true;
  bool NpcName = true;
  bool GuildName = true;
  bool HpWarning = false;
  bool MpWarning = false;
  bool WarningSound = false;
  bool OwnBars = true;
  int Revision = 0;      // of the stored record
  bool CosBars = false;  // over pets
  bool PartyBars = false;
  bool MonsterBars = false;
  bool PartyInvites = true;
  bool ExchangeRequests = true;
  bool Whispers = true;
  bool GameGuide = true;
  bool OpenGuide = true;
  bool BeginnerMark = false;
  int CameraRotate = 1;  // 1 or 2
  bool HighIntro = true;
  int Language = 8;
  int Brightness = 2;          // 0 to 4
  int CameraSensitivity = 50;  // 0 to 100
  int CameraMode = 0;          // free, third person, quarter view
  int RenderScaleIndex = 2;    // into `RenderScales`
  int FpsLimit = 0;            // 0: none
  bool SystemUiAutohide = true;
  bool HideAbilityPets = false;
  bool QuickPartyBuff = true;
  bool FortressMark = true;
  bool ActionShortcut = false;
  bool DropNames = false;
  bool VoiceIcons = true;
  bool OtherFlags = true;
  bool ShowStats = true;
  bool InfiniteZoom = false;
  bool KeepUniqueSelected = false;
  bool BlockFriendRequests = false;
  bool IgnoreMonsterNotice = true;
  bool CriticalNotice = true;
  bool NoItemEffects = false;
  bool NoSkillEffects = false;
  bool HidePickPets = false;
  bool HideTradePets = false;
  bool NoTapWalk = false;
  bool BackgroundPlay = true;
  bool PictureInPicture = true;
  bool DisableKeyShortcuts = false;
  bool AlertUniqueInRange = false;
  bool AlertUniqueSpawned = false;
  bool AlertUnderAttack = false;
  bool AlertUnderAttackJob = false;
  bool AlertAlchemyDone = false;
  VideoRows Video = PresetRows(1);          // see `VideoEntry`
  VideoRows VideoUserRows = PresetRows(1);  // the player's own, while a preset is active
  int VideoProfile = 0;                     // 0 or 1; the other one waits in the three fields below
  VideoRows VideoOther = PresetRows(1);
  VideoRows VideoUserOther = PresetRows(1);
  int BrightnessOther = 2;
  int GraphicsLevel = -1;  // 0 automatic, 1 to 4, 5 custom; -1: never given one
  int GraphicsAuto = 0;    // what suits this device, 1 to 4; 0: not known yet
  int RenderPercent = 0;   // 0: by `RenderScaleIndex`
  bool DynamicResolution = true;
  int MaxPlayers = 0;    // drawn at most; 0: all
  int OtherEffects = 0;  // of other characters, 0 to 2
  bool BatterySaver = false;
  bool GraphicsFps = false;  // a graphics level has set the frame rate
  bool GraphicsMigrated = false;

  // In the order in which they are stored and described.
  static void Fields(auto& values, auto&& field) {
    field("Bgm", values.Bgm);
    field("Effects", values.Effects);
    field("Environment", values.Environment);
    field("MuteBgm", values.MuteBgm);
    field("MuteEffects", values.MuteEffects);
    field("MuteEnvironment", values.MuteEnvironment);
    field("VoiceVolume", values.VoiceVolume);
    field("VoicePushToTalk", values.VoicePushToTalk);
    field("OwnName", values.OwnName);
    field("OtherName", values.OtherName);
    field("MonsterName", values.MonsterName);
    field("NpcName", values.NpcName);
    field("GuildName", values.GuildName);
    field("HpWarning", values.HpWarning);
    field("MpWarning", values.MpWarning);
    field("WarningSound", values.WarningSound);
    field("OwnBars", values.OwnBars);
    field("Revision", values.Revision);
    field("CosBars", values.CosBars);
    field("PartyBars", values.PartyBars);
    field("MonsterBars", values.MonsterBars);
    field("PartyInvites", values.PartyInvites);
    field("ExchangeRequests", values.ExchangeRequests);
    field("Whispers", values.Whispers);
    field("GameGuide", values.GameGuide);
    field("OpenGuide", values.OpenGuide);
    field("BeginnerMark", values.BeginnerMark);
    field("CameraRotate", values.CameraRotate);
    field("HighIntro", values.HighIntro);
    field("Language", values.Language);
    field("Brightness", values.Brightness);
    field("CameraSensitivity", values.CameraSensitivity);
    field("CameraMode", values.CameraMode);
    field("RenderScaleIndex", values.RenderScaleIndex);
    field("FpsLimit", values.FpsLimit);
    field("SystemUiAutohide", values.SystemUiAutohide);
    field("HideAbilityPets", values.HideAbilityPets);
    field("QuickPartyBuff", values.QuickPartyBuff);
    field("FortressMark", values.FortressMark);
    field("ActionShortcut", values.ActionShortcut);
    field("DropNames", values.DropNames);
    field("VoiceIcons", values.VoiceIcons);
    field("OtherFlags", values.OtherFlags);
    field("ShowStats", values.ShowStats);
    field("InfiniteZoom", values.InfiniteZoom);
    field("KeepUniqueSelected", values.KeepUniqueSelected);
    field("BlockFriendRequests", values.BlockFriendRequests);
    field("IgnoreMonsterNotice", values.IgnoreMonsterNotice);
    field("CriticalNotice", values.CriticalNotice);
    field("NoItemEffects", values.NoItemEffects);
    field("NoSkillEffects", values.NoSkillEffects);
    field("HidePickPets", values.HidePickPets);
    field("HideTradePets", values.HideTradePets);
    field("NoTapWalk", values.NoTapWalk);
    field("BackgroundPlay", values.BackgroundPlay);
    field("PictureInPicture", values.PictureInPicture);
    field("DisableKeyShortcuts", values.DisableKeyShortcuts);
    field("AlertUniqueInRange", values.AlertUniqueInRange);
    field("AlertUniqueSpawned", values.AlertUniqueSpawned);
    field("AlertUnderAttack", values.AlertUnderAttack);
    field("AlertUnderAttackJob", values.AlertUnderAttackJob);
    field("AlertAlchemyDone", values.AlertAlchemyDone);
    field("Video", values.Video);
    field("VideoUserRows", values.VideoUserRows);
    field("VideoProfile", values.VideoProfile);
    field("VideoOther", values.VideoOther);
    field("VideoUserOther", values.VideoUserOther);
    field("BrightnessOther", values.BrightnessOther);
    field("GraphicsLevel", values.GraphicsLevel);
    field("GraphicsAuto", values.GraphicsAuto);
    field("RenderPercent", values.RenderPercent);
    field("DynamicResolution", values.DynamicResolution);
    field("MaxPlayers", values.MaxPlayers);
    field("OtherEffects", values.OtherEffects);
    field("BatterySaver", values.BatterySaver);
    field("GraphicsFps", values.GraphicsFps);
    field("GraphicsMigrated", values.GraphicsMigrated);
  }

  int EffectiveRenderPercent() const;
  static int NearestRenderScaleIndex(int percent);  // the lower one of two
  static int PhoneFpsCap(int fps);
  static bool IsFpsChoiceAllowed(int fps, bool isPhone, int maxScreenRate);
  static int ClampInt(int value, int low, int high);

  void EnsureVideoArrays();
  // Brings every value into its range and old records up to date; true when anything changed.
  bool NormalizeValues();
  void SwitchVideoProfile(int profile);
  void ApplyPlatformDefaults(bool isPhone);
  std::string DescribeFields() const;  // "Bgm=30;Effects=50;..."
};

}  // namespace options
