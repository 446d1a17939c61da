/*
 * Resets and copies groups of options, so that one page can be restored or taken over by itself.
 * The copies run through one template that takes pointers to members, and the larger groups are
 * built from smaller ones: the video page from the video arrays, and those from the graphics
 * fields. A field belongs to a page only through the lists here, so a new option needs an entry in
 * its page's copy list and, where the page has one, in its reset.
 */
#include "options/option_pages.h"

#include <algorithm>

namespace options {
namespace {

using O = OptionValues;

// The fold assigns one member after the other. Each pointer has its own type, so flags, numbers
// and rows can share a call.
template <class... Members>
void Copy(O& to, const O& from, Members... members) {
  ((to.*members = from.*members), ...);
}

void ResetVideoPage(O& values) {
  values.EnsureVideoArrays();
  const auto row = VideoPresetTable(1);
  // The last two entries stay, as do the frame rate, the graphics level and the language.
  std::copy_n(row.begin(), static_cast<int>(VideoEntry::Unused), values.Video.begin());
  values.CameraMode = 0;
  values.Brightness = 2;
  values.CameraSensitivity = 50;
}

void ResetSoundPage(O& values) {
  values.MuteEnvironment = values.MuteBgm = values.MuteEffects = values.VoicePushToTalk = false;
  // The page has its own defaults: a fresh record starts with `Bgm` at 30, not 50.
  values.Environment = values.Bgm = values.Effects = 50;
  values.VoiceVolume = 100;
}

void ResetDisplayPage(O& values, int characterLevel) {
  // These go on whatever a fresh record has; `HpWarning`, for one, is off there.
  for (bool O::*on : {&O::OwnName,      &O::OtherName,    &O::MonsterName,      &O::NpcName,
                      &O::GuildName,    &O::HighIntro,    &O::CosBars,          &O::PartyBars,
                      &O::MonsterBars,  &O::PartyInvites, &O::ExchangeRequests, &O::Whispers,
                      &O::GameGuide,    &O::HpWarning,    &O::MpWarning,        &O::WarningSound,
                      &O::OwnBars,      &O::OpenGuide,    &O::SystemUiAutohide, &O::QuickPartyBuff,
                      &O::FortressMark, &O::VoiceIcons,   &O::OtherFlags})
    values.*on = true;
  // Levels 1 to 19 get the mark, 0 and 20 don't.
  values.BeginnerMark = characterLevel >= 1 && characterLevel < 20;
  values.HideAbilityPets = values.ActionShortcut = values.DropNames = false;
  values.CameraRotate = 1;
}

void CopySoundPage(O& to, const O& from) {
  Copy(to, from, &O::Bgm, &O::Effects, &O::Environment, &O::MuteBgm, &O::MuteEffects,
       &O::MuteEnvironment, &O::VoiceVolume, &O::VoicePushToTalk);
}

// Covers the same fields that `ResetDisplayPage` sets, so copying back from an earlier state
// undoes a reset completely.
void CopyDisplayPage(O& to, const O& from) {
  Copy(to, from, &O::OwnName, &O::OtherName, &O::MonsterName, &O::NpcName, &O::GuildName,
       &O::HpWarning, &O::MpWarning, &O::WarningSound, &O::OwnBars, &O::CosBars, &O::PartyBars,
       &O::MonsterBars, &O::PartyInvites, &O::ExchangeRequests, &O::Whispers, &O::GameGuide,
       &O::OpenGuide, &O::BeginnerMark, &O::CameraRotate, &O::HighIntro, &O::SystemUiAutohide,
       &O::HideAbilityPets, &O::QuickPartyBuff, &O::FortressMark, &O::ActionShortcut, &O::DropNames,
       &O::VoiceIcons, &O::OtherFlags);
}

// `OtherFlags` is also in the display page's list, so copying either page carries it over.
void CopyExtrasPage(O& to, const O& from) {
  Copy(to, from, &O::ShowStats, &O::InfiniteZoom, &O::KeepUniqueSelected, &O::BlockFriendRequests,
       &O::IgnoreMonsterNotice, &O::CriticalNotice, &O::NoItemEffects, &O::NoSkillEffects,
       &O::HidePickPets, &O::HideTradePets, &O::BackgroundPlay, &O::DisableKeyShortcuts,
       &O::PictureInPicture, &O::AlertUniqueInRange, &O::AlertUniqueSpawned, &O::AlertUnderAttack,
       &O::AlertUnderAttackJob, &O::AlertAlchemyDone, &O::OtherFlags, &O::NoTapWalk);
}

// `VideoProfile` says which profile the main rows belong to, so it travels with both sets of rows
// and both brightness values. Copied alone, it would label the wrong rows.
void CopyVideoPage(O& to, const O& from) {
  CopyVideoArrays(to, from);
  Copy(to, from, &O::Brightness, &O::VideoProfile, &O::VideoOther, &O::VideoUserOther,
       &O::BrightnessOther, &O::CameraSensitivity, &O::CameraMode, &O::Language);
}

}  // namespace

void ResetPage(OptionValues& values, OptionPage page, int characterLevel) {
  switch (page) {
    case OptionPage::Video:
      return ResetVideoPage(values);
    case OptionPage::Sound:
      return ResetSoundPage(values);
    case OptionPage::Display:
      return ResetDisplayPage(values, characterLevel);
    case OptionPage::Extras:
      return;
  }
}

void CopyPage(OptionValues& to, const OptionValues& from, OptionPage page) {
  switch (page) {
    case OptionPage::Video:
      return CopyVideoPage(to, from);
    case OptionPage::Sound:
      return CopySoundPage(to, from);
    case OptionPage::Display:
      return CopyDisplayPage(to, from);
    case OptionPage::Extras:
      return CopyExtrasPage(to, from);
  }
}

// The extras stay, except `OtherFlags`, which the display page brings along.
void CopyMainPages(OptionValues& to, const OptionValues& from) {
  CopyVideoPage(to, from);
  CopySoundPage(to, from);
  CopyDisplayPage(to, from);
}

// The frame rate and the scale index are not in this group; `CopyVideoArrays` adds them.
void CopyGraphics(OptionValues& to, const OptionValues& from) {
  Copy(to, from, &O::GraphicsLevel, &O::GraphicsAuto, &O::RenderPercent, &O::DynamicResolution,
       &O::MaxPlayers, &O::OtherEffects, &O::BatterySaver, &O::GraphicsFps);
}

// Takes only the active profile's rows. If `VideoProfile` differs between the two sides, the rows
// of one profile land in the other.
void CopyVideoArrays(OptionValues& to, const OptionValues& from) {
  Copy(to, from, &O::Video, &O::VideoUserRows, &O::FpsLimit, &O::RenderScaleIndex);
  CopyGraphics(to, from);
}

}  // namespace options
