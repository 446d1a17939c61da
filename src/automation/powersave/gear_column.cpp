/*
 * Draws the right column of the status tab: pets first, then equipment, then what runs out with
 * time. Each row gets its place from `Next`, which moves `y_` down by one line, so the order of
 * the calls is the order on the screen. When the room is used up, `Next` returns an empty
 * rectangle and the row is left out. `y_` is never set back, so one object serves for one drawing.
 */
#include "automation/powersave/gear_column.h"

#include <array>

#include "automation/powersave/sleep_numbers.h"
#include "automation/powersave/sleep_status.h"
#include "gamedata/store/game_data_context.h"
#include "hud/kit/short_text.h"
#include "hud/kit/skin_painter.h"

namespace automation {

using engine::Align;
using engine::Color;
using engine::Rect;
using gamedata::ItemWear;

void GearColumn::DrawStatusRows(const SleepStatusData& status) {
  AddPets(status);
  AddGear(status);
  AddTimed(status);
}

// A row that doesn't fit leaves `y_` where it is, so every later request fails as well and the
// column ends there without gaps.
Rect GearColumn::Next() {
  constexpr float X = 0.68f, Width = 0.29f;
  if (y_ + night::LineHeight > night::Bottom) return {};
  const Rect at = paint_.ScreenRect(X, y_, Width, night::LineHeight);
  y_ += night::LineHeight;
  return at;
}

Rect GearColumn::AddHeader(std::string_view key) {
  const Rect at = Next();
  if (at.height > 0)
    paint_.Text(at, skin_.Text(key), 0.023f, {night::Light, true, Align::MiddleLeft});
  return at;
}

void GearColumn::AddNote(std::string_view text, Color ink) {
  const Rect at = Next();
  if (at.height > 0) paint_.Text(at, text, 0.022f, {ink, ink != night::Dim, Align::MiddleLeft});
}

// The value is drawn first, at the right, and the label gets what is left of it. In a row 290 wide
// and 30 high, a value of 80 leaves 290 - 80 - 15 = 195. The width must be measured with the same
// size and flag as the value is drawn with.
void GearColumn::AddRow(std::string_view label, const Amount& value) {
  constexpr float Size = 0.022f;
  Rect at = Next();
  if (at.height <= 0) return;
  paint_.Text(at, value.Text, Size, {value.Ink, true, Align::MiddleRight});
  at.width -= paint_.WidthOf(value.Text, Size, true) + at.height / 2;
  paint_.Text(at, label, Size, {night::Dim, false, Align::MiddleLeft});
}

void GearColumn::AddBarRow(std::string_view label, const Amount& value, double share) {
  const Rect at = Next();
  if (at.height <= 0) return;
  // Cuts a part out of the row by fractions of its width and height. The label ends at 0.41, the
  // bar reaches from 0.42 to 0.70 and the value starts at 0.71, so they don't touch. The bar takes
  // the middle 0.4 of the height.
  const auto part = [&at](float from, float width, float above = 0, float height = 1) {
    return Rect{at.x + from * at.width, at.y + above * at.height, width * at.width,
                height * at.height};
  };
  paint_.Text(part(0, 0.41f), label, 0.022f, {night::Button, false, Align::MiddleLeft});
  paint_.DrawBar(part(0.42f, 0.28f, 0.3f, 0.4f), share, SleepPainter::Gauge::Health);
  paint_.Text(part(0.71f, 0.29f), value.Text, 0.021f, {value.Ink, true, Align::MiddleRight});
}

void GearColumn::AddPets(const SleepStatusData& status) {
  constexpr double Weak = 0.3, Hour = 3600;
  AddHeader("TVM_SLEEP_PET");
  if (status.Pets.empty()) AddNote(skin_.Text("TVM_SLEEP_NO_PET"), night::Dim);
  for (const SleepPetEntry& pet : status.Pets) {
    // A pet whose greatest health is 0 counts as empty instead of dividing by zero, and so shows
    // in the color of alarm. 250 of 1000 gives 0.25, which is below `Weak`, too.
    const double share = pet.MaxHealth == 0 ? 0 : static_cast<double>(pet.Health) / pet.MaxHealth;
    // A local with a name, since `Amount` holds just a view of the text: it has to live until the
    // row is drawn. The same goes for the other short texts here.
    const hud::ShortText health("{} / {}", std::string_view(hud::GroupedNumber(pet.Health)),
                                std::string_view(hud::GroupedNumber(pet.MaxHealth)));
    AddBarRow(pet.Name.empty() ? std::string_view("?") : pet.Name,
              {health, share < Weak ? night::Alarm : night::Button}, share);
    // Ends the rows of this pet, the one for the rent included.
    if (!pet.HasBag) continue;
    const hud::ShortText bag("{} / {}", pet.BagUsed, pet.BagSlots);
    AddRow(skin_.Text("TVM_SLEEP_PET_BAG"), {bag, pet.IsBagFull() ? night::Amber : night::Button});
    if (!pet.RentLeft) continue;
    const hud::ShortText left = ExactDurationText(*pet.RentLeft);
    AddRow(skin_.Text("TVM_SLEEP_PET_RENT"),
           {left, *pet.RentLeft >= Hour ? night::Button : night::Amber});
  }
}

void GearColumn::AddGear(const SleepStatusData& status) {
  constexpr float Wide = 68.0f / 96, High = 0.85f;
  // The picture shares the row of the header, at its right end. A row 40 high gives a picture 34
  // high and about 24 wide, with 3 above and below. Without room the height is 0, and
  // `DrawAvatarPicture` draws nothing.
  const Rect head = AddHeader("TVM_SLEEP_GEAR");
  const float height = High * head.height;
  DrawAvatarPicture(
      {head.Right() - Wide * height, head.y + (head.height - height) / 2, Wide * height, height},
      status);
  const int broken = status.Worn(ItemWear::Broken), worn = status.Worn(ItemWear::NearBreaking);
  if (broken > 0)
    AddNote(texts_.Broken.Of(skin_.Data(), "TVM_SLEEP_GEAR_BROKEN", broken), night::Broken);
  if (worn > 0) AddNote(texts_.Worn.Of(skin_.Data(), "TVM_SLEEP_GEAR_WORN", worn), night::Amber);
  if (broken + worn == 0) AddNote(skin_.Text("TVM_SLEEP_GEAR_OK"), night::Dim);
}

void GearColumn::AddTimed(const SleepStatusData& status) {
  constexpr double Soon = 600;
  AddHeader("TVM_SLEEP_TIME_LEFT");
  if (status.TimedEntries.empty()) AddNote(skin_.Text("TVM_SLEEP_NO_TIMED"), night::Dim);
  for (const SleepTimedEntry& one : status.TimedEntries) {
    const Color usual = one.Kind == SleepTimedEntry::Right::Buff ? night::Button : night::Gold;
    // An entry without a time left passes -1 on and keeps its usual color. One with 599 seconds
    // left turns amber, whatever its kind; with 600 it doesn't yet.
    const hud::ShortText left = ExactDurationText(one.Left.value_or(-1));
    AddRow(one.Name, {left, one.Left && *one.Left < Soon ? night::Amber : usual});
  }
}

// All of him, and over it what is worn out, in the order of the places where it is worn.
void GearColumn::DrawAvatarPicture(Rect at, const SleepStatusData& status) const {
  constexpr std::string_view Folder = "interface/ifcommon/com_re_";
  // The index is the slot in `SlotWear`, so both must keep the same order. The numbers in the
  // names don't follow it: slot 1 is `avatar04`.
  constexpr std::array<std::string_view, 8> Parts{"avatar01", "avatar04", "avatar03", "avatar02",
                                                  "avatar05", "avatar06", "sword",    "shield"};
  if (!paint_.Gui.Repainting() || at.height <= 0) return;
  const engine::PictureLook look{.Color = paint_.Shade({1, 1, 1, 1})};
  skin_.Draw(paint_.Gui, "interface/ifcommon/com_re_avatar", at, look);
  for (std::size_t slot = 0; slot < Parts.size(); ++slot) {
    const ItemWear wear = status.SlotWear[slot];
    if (wear == ItemWear::Fine) continue;
    // Whatever is neither fine nor broken gets the `y` picture. A broken slot 6 gives
    // `interface/ifcommon/com_re_sword_r`, laid over the same rectangle as the whole figure so
    // that they match.
    const char grade = wear == ItemWear::Broken ? 'r' : 'y';
    skin_.Draw(paint_.Gui, hud::ShortText("{}{}_{}", Folder, Parts[slot], grade), at, look);
  }
}

}  // namespace automation
