/*
 * Ties the texts of the skill effect tables to the enums and row members of the program. PhaseOf,
 * PlaceOf and SubKeysOf translate the words in cells, while the OfMotions, OfLooks, OfLights and
 * OfSets tables pair each column name with a pointer to the member it fills. The tables hold no
 * row data, so a new column needs a member in its row type and an entry here. Lasts builds on the
 * translated phase and place to tell which rows go on until they are ended.
 */
#include "combat/effects/skill_effect_columns.h"

#include <algorithm>

#include "gamedata/tables/text_table_reader.h"

namespace combat {

namespace {

// One word of the game data and the enum value it stands for. Several words may share a value.
template <class Value>
struct Word {
  std::string_view Text;
  Value Means;
};

// ACT_L and AT_LOOP both mean Lasting. AT_LOOP and AT_STOP also stand among the places below with
// meanings of their own, so a word can only be read together with its column.
constexpr Word<EffectPhase> Phases[] = {
    {"READY", EffectPhase::Ready},       {"WAIT", EffectPhase::Wait},
    {"SHOT", EffectPhase::Shot},         {"ACT_S", EffectPhase::Once},
    {"ACT_L", EffectPhase::Lasting},     {"AT_LOOP", EffectPhase::Lasting},
    {"ACT_OS", EffectPhase::OthersOnce}, {"ACT_OL", EffectPhase::OthersLasting},
    {"AT_MOV", EffectPhase::Moving},     {"AT_STOP", EffectPhase::End},
    {"S_RETURN", EffectPhase::Return}};

// An empty cell is a valid place, the acting body, whereas an empty phase becomes None.
constexpr Word<EffectPlace> Places[] = {{"", EffectPlace::Acting},
                                        {"AT_ONE_FOLLOW", EffectPlace::Acting},
                                        {"AT_LOOP", EffectPlace::ActingLoops},
                                        {"AT_SOURCE", EffectPlace::ActingSource},
                                        {"AT_STOP", EffectPlace::ActingEnd},
                                        {"AT_TARGET", EffectPlace::Target},
                                        {"AT_TARGET_F", EffectPlace::TargetFacing},
                                        {"AT_DMG_POS", EffectPlace::Ground},
                                        {"AT_MOV_OPTION", EffectPlace::FlightAhead},
                                        {"AT_MOV_1TAR", EffectPlace::FlightToOne},
                                        {"AT_MOV_SPLASH", EffectPlace::FlightToAll}};

// Compares the whole text, upper and lower case included, and gives `otherwise` when no word fits.
// Callers name Value themselves because it can't be deduced from an array passed as a span.
template <class Value>
Value Meaning(std::span<const Word<Value>> words, std::string_view text, Value otherwise) {
  const auto found = std::ranges::find(words, text, &Word<Value>::Text);
  return found == words.end() ? otherwise : found->Means;
}

}  // namespace

EffectPhase SkillEffectColumns::PhaseOf(std::string_view word) {
  return Meaning<EffectPhase>(Phases, word, EffectPhase::None);
}

// An unlisted word becomes Unknown, and RowPlayer::Play shows and sounds nothing for such a row.
EffectPlace SkillEffectColumns::PlaceOf(std::string_view word) {
  return Meaning<EffectPlace>(Places, word, EffectPlace::Unknown);
}

// The words add up: "NOR,CRI" sets both the Normal and the Critical bit. Words that aren't known
// here are passed over without a message.
EffectSubKeys SkillEffectColumns::SubKeysOf(std::string_view words) {
  EffectSubKeys keys;
  for (const std::string_view word : gamedata::SplitList(words, ',')) {
    if (word == "NOR") keys.Bits |= EffectSubKeys::Normal;
    if (word == "CRI") keys.Bits |= EffectSubKeys::Critical;
    if (word == "SCT_RUT") keys.Bits |= EffectSubKeys::OnGround;
  }
  return keys;
}

bool SkillEffectSetRow::Lasts() const {
  using enum EffectPhase;
  // Either column is enough: a row with the phase ACT_S still lasts if its place is AT_LOOP.
  return Phase == Lasting || Phase == OthersLasting || Phase == Moving ||
         Attach == EffectPlace::ActingLoops;
}

// The array is static, so the span stays valid after the return; the same holds for the three
// functions below. The type of each member picks the alternative in SkillEffectColumn::To, and a
// member of a type not listed there doesn't compile. Light and DamageEfp are what
// SkillEffectPlayer::ShowOwnHit adds to a blow.
std::span<const SkillEffectColumn<SkillMotionRow>> SkillEffectColumns::OfMotions() {
  using Row = SkillMotionRow;
  static constexpr SkillEffectColumn<Row> All[] = {
      {"Group", &Row::Group},
      {"Name", &Row::Name},
      {"R", &Row::Ready},
      {"W", &Row::Wait},
      {"S", &Row::Shot},
      {"Hide", &Row::Hide},
      {"AniFlag", &Row::AniFlag},
      {"Priority", &Row::Priority},
      {"DamageEfp", &Row::DamageEfp},
      {"DefenseEfp", &Row::DefenseEfp},
      {"ArrowForce", &Row::ArrowForce},
      {"ArrowTail", &Row::ArrowTail},
      {"WaistMode", &Row::WaistMode},
      {"WaistHeight", &Row::WaistHeight},
      {"Light", &Row::Light},
      {"Trail", &Row::Trail},
      {"TrailColor", &Row::TrailColor},
      {"TrailAdd", &Row::TrailAdd},
      {"TrailMs", &Row::TrailMs},
  };
  return All;
}

// ResizeScale and the looks are separate columns, and each is stored in the row as it is named
// here.
std::span<const SkillEffectColumn<SkillLookRow>> SkillEffectColumns::OfLooks() {
  using Row = SkillLookRow;
  static constexpr SkillEffectColumn<Row> All[] = {
      {"Name", &Row::Name}, {"ResizeScale", &Row::ResizeScale}, {"ResizeMs", &Row::ResizeMs},
      {"Look", &Row::Look}, {"GroundLook", &Row::GroundLook},   {"GroundKind", &Row::GroundKind}};
  return All;
}

// Fills the specs that HitLights works with. It divides Red, Green and Blue by 255, ignores a row
// whose Off isn't 0 or whose Seconds aren't above 0, and uses RangeRef only when it is above 0.
std::span<const SkillEffectColumn<HitLightSpec>> SkillEffectColumns::OfLights() {
  using Row = HitLightSpec;
  static constexpr SkillEffectColumn<Row> All[] = {
      {"Name", &Row::Name},   {"Off", &Row::Off},          {"Red", &Row::Red},
      {"Green", &Row::Green}, {"Blue", &Row::Blue},        {"Seconds", &Row::Seconds},
      {"Range", &Row::Range}, {"RangeRef", &Row::RangeRef}};
  return All;
}

// Phase, Attach and SubKey point to enum or flag members, so their cells hold words and not
// numbers. End is in milliseconds like FadeMs and FadeMs2, though its name doesn't say so:
// RowPlayer::Show divides all three by 1000.
std::span<const SkillEffectColumn<SkillEffectSetRow>> SkillEffectColumns::OfSets() {
  using Row = SkillEffectSetRow;
  static constexpr SkillEffectColumn<Row> All[] = {
      {"Set", &Row::Set},
      {"Event", &Row::Event},
      {"Phase", &Row::Phase},
      {"Attach", &Row::Attach},
      {"Bone", &Row::Bone},
      {"X", &Row::X},
      {"Y", &Row::Y},
      {"Z", &Row::Z},
      {"Damage", &Row::Damage},
      {"SubKey", &Row::SubKey},
      {"Control", &Row::Control},
      {"Kind", &Row::Kind},
      {"Effect", &Row::Effect},
      {"Impact", &Row::Impact},
      {"FadeMs", &Row::FadeMs},
      {"FadeMs2", &Row::FadeMs2},
      {"EndMode", &Row::EndMode},
      {"DelayMs", &Row::DelayMs},
      {"TiltMin", &Row::TiltMin},
      {"TiltMax", &Row::TiltMax},
      {"Arc", &Row::Arc},
      {"SpeedMin", &Row::SpeedMin},
      {"SpeedMax", &Row::SpeedMax},
      {"Turn", &Row::Turn},
      {"Travel", &Row::Travel},
      {"Spacing", &Row::Spacing},
      {"NoFollow", &Row::NoFollow},
      {"Motion", &Row::Motion},
      {"Scale", &Row::Scale},
      {"Light", &Row::Light},
      {"StartSound", &Row::StartSound},
      {"ArrivalSound", &Row::ArrivalSound},
      {"End", &Row::End},
      {"Follow", &Row::Follow},
  };
  return All;
}

}  // namespace combat
