/*
 * Holds signs as rows of text that AllSigns() parses on first use and joins to those of Signs.
 * Their shapes name no colours but "sign" and "none", so a sign is wholly in the ink that
 * DrawSign() is given, with holes where something was erased. Rows are carried out from top to
 * bottom, so a "none" row has to follow the shape it cuts into. In millstone the disc of radius
 * 12.4 comes first, then the hole of 3.8 and the four notches; put first, they would be painted
 * over.
 */
#include "sample/files/icons/icon.h"

namespace sample {

// Needs the extern declaration in icon.h, because a const at namespace scope is otherwise private
// to its source file. All between the parentheses is data: a // remark in there would be read as a
// shape and throw. Each turn is ended by "turn | 0" before the next drawing part. In blade, "turn
// | 40" tips an upright sword clockwise, taking its point from (16, 0) to about (26.3, 3.7). A
// line or ring spreads half its width to either side, so the 2.4 wide rings of reach, with radius
// 5.2, cover 4 to 6.4 from their centres.
const std::string_view SkillSigns = R"(
= crescent
fill | sign | M5 26Q3.4 8 21 3.6Q26.6 2.6 29 4Q15.4 7.4 13 17.4Q11.8 24 14.6 29Q7.6 30 5 26Z
= two_cuts
fill | sign | M3.4 21.6L15 4.4L19.4 5.4L8.4 23.4ZM12.6 26.6L24.2 9.4L28.6 10.4L17.6 28.4Z
= millstone
disc | sign | 16 | 16 | 12.4
disc | none | 16 | 16 | 3.8
line | none | 2.2 | M16 2V8.4M16 23.6V30M2 16H8.4M23.6 16H30
= reach
ring | sign | 2.4 | 8.6 | 16 | 5.2
ring | sign | 2.4 | 17 | 16 | 5.2
fill | sign | M2 14.6H23V9.8L30.4 16L23 22.2V17.4H2Z
= furrow
fill | sign | M3 20L9 15L13 19.4L18 9L22.6 14.4L29 5V13L23.4 23L18.4 19L13.4 28.6L9 23.4L3 28Z
= aim
ring | sign | 2.8 | 16 | 16 | 8.8
line | sign | 2.6 | M16 3V10M16 22V29M3 16H10M22 16H29
disc | sign | 16 | 16 | 2.4
= hawk
fill | sign | M2 8Q9 7.4 13.2 13.6L16 11L18.8 13.6Q23 7.4 30 8Q27.4 17 20 18.6L18.4 27L16 24.4L13.6 27L12 18.6Q4.6 17 2 8Z
= ice_guard
fill | sign | M16 3L26.4 6.4Q26.8 20 16 28.8Q5.2 20 5.6 6.4Z
line | none | 2.2 | M16 8.4V22.4M10 12L22 18.8M22 12L10 18.8
= cloak
fill | sign | M16 3Q21.6 3.6 22 9Q27 16 27.4 28Q22.4 25 19.4 28.4Q16 25 12.6 28.4Q9.6 25 4.6 28Q5 16 10 9Q10.4 3.6 16 3Z
fill | none | M16 6.6Q19.4 7.6 19 12Q16 15.4 13 12Q12.6 7.6 16 6.6Z
= winged_boot
fill | sign | M11 4H19V15.6Q25.4 17.4 28.6 22V26.6H11Z
fill | sign | M9.2 7.4L2 5Q2.4 9.4 5.4 10.8Q3.4 11.2 2.8 12.8Q5.4 15.6 9.2 15.4Z
= leap
line | sign | 3.6 | M4.4 26.6Q6.4 9.4 19 9.8
fill | sign | M17.4 2.8L29.6 11.6L17 18.4Z
= storm
fill | sign | M8 16.6Q2.6 16 3.6 11.2Q5 7.8 9.4 8.2Q11 2.4 18 3.2Q23.4 3.8 23.8 8.2Q29.4 8.8 29 12.8Q28 16.6 23.4 16.6Z
fill | sign | M18 18L10 25.4H14.8L12.6 31L22 23.4H17.2Z
= owl
fill | sign | M4 3.4L12 7.4H20L28 3.4L26.4 9L16 11.4L5.6 9Z
ring | sign | 2.6 | 10 | 15.4 | 5
ring | sign | 2.6 | 22 | 15.4 | 5
disc | sign | 10 | 15.4 | 1.9
disc | sign | 22 | 15.4 | 1.9
fill | sign | M16 19L19 24L16 29L13 24Z
= ember
disc | sign | 21.6 | 10.4 | 6.8
fill | sign | M16.4 5.4Q8 11 3 29Q17 22.6 27 14.8Z
= trap
fill | sign | M3 18.6Q16 26 29 18.6V23.6Q16 32 3 23.6ZM4.4 18L8 7.4L11.6 20.6ZM12.4 21L16 9.4L19.6 21ZM20.4 20.6L24 7.4L27.6 18Z
= giant
disc | sign | 16 | 7 | 4.4
fill | sign | M3 27Q3 13.4 9.4 12.8H22.6Q29 13.4 29 27H24.4V19.4H22V29H17.4V23H14.6V29H10V19.4H7.6V27Z
= shower
fill | sign | M8 16.6Q2.6 16 3.6 11.2Q5 7.8 9.4 8.2Q11 2.4 18 3.2Q23.4 3.8 23.8 8.2Q29.4 8.8 29 12.8Q28 16.6 23.4 16.6Z
fill | sign | M8.4 19Q11.6 24 8.4 26.4Q5.2 24 8.4 19ZM16 21.6Q19.2 26.6 16 29Q12.8 26.6 16 21.6ZM23.6 19Q26.8 24 23.6 26.4Q20.4 24 23.6 19Z
= breath
line | sign | 3 | M3 11H19Q24 10.6 23.8 7.2Q23 4 19.6 5M3 17H25Q29 17.4 28.4 21Q27 24 23.4 22.6M3 23H14Q18 23.4 17 27.4
= wake
fill | sign | M16 2.6L23.4 11H18.8V18.6H13.2V11H8.6Z
disc | sign | 6.4 | 24.8 | 3.4
fill | sign | M11 22.4H29V27.4H11Z
= blade
turn | 40
fill | sign | M16 0L18.6 4.6V20H13.4V4.6ZM8.6 20.4H23.4V23.4H17.8V31H14.2V23.4H8.6Z
turn | 0
= great_blade
fill | sign | M16 1.6L21 7V20.4H11V7ZM5.6 21H26.4V24.4H18.4V30.6H13.6V24.4H5.6Z
line | none | 1.6 | M16 7V18
= axes
turn | 34
fill | sign | M14.8 3H17.2V30H14.8ZM17.2 4Q25 2.6 27 11.4Q21.4 9.8 17.2 13Z
turn | 0
turn | -34
fill | sign | M14.8 3H17.2V30H14.8ZM14.8 4Q7 2.6 5 11.4Q10.6 9.8 14.8 13Z
turn | 0
= crossbow
fill | sign | M14.6 3.6L16 1L17.4 3.6V30H14.6Z
line | sign | 3.2 | M4 12.4Q16 1.6 28 12.4
line | sign | 1.7 | M4 12.4L16 20.4L28 12.4
= dagger
turn | -40
fill | sign | M16 2L19.6 8V18H12.4V8ZM9.4 18.6H22.6V21.6H18V29H14V21.6H9.4Z
turn | 0
= harp
line | sign | 3 | M7 4.4V27.4H23.4Q29 13 17.4 5Z
line | sign | 1.6 | M11.8 8V24M16.2 8V24M20.6 13V24
= sun
disc | sign | 16 | 16 | 6.4
line | sign | 2.8 | M16 2.4V6.4M16 25.6V29.6M2.4 16H6.4M25.6 16H29.6M6.4 6.4L9.2 9.2M22.8 22.8L25.6 25.6M25.6 6.4L22.8 9.2M9.2 22.8L6.4 25.6
= leaf
fill | sign | M6 25.6Q3 8 27.4 4.4Q29 27 10 25.8L6.4 29.4L4 27Z
line | none | 1.8 | M9 24L21.4 11
= mace
disc | sign | 21 | 11 | 7.4
fill | sign | M12.6 16.4L15.6 19.4L6.4 28.6L3.4 25.6ZM21 1L23 5H19ZM31 11L27 13V9ZM21 21L19 17H23Z
= knife
fill | sign | M29 3Q27.4 14.6 15.6 20.4L11.6 16.4Q17.4 4.6 29 3ZM10.4 17.6L14.4 21.6L7 29L3 25Z
)";

}  // namespace sample
