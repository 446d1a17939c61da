/*
 * Holds the coloured drawings as rows of text that AllThings() parses on first use. Later rows
 * cover earlier ones, so each thing is built from back to front: coin starts with the lower coins
 * and ends with the top one. Named colours change with the ThingLook, while "#" colours, such as
 * the liquids in hp and mp, stay as they are. Only hood, cap, pads, chest, hands, legs, feet and
 * hat use dye or hide, which makes them the ones DrawClothes() can recolour.
 */
#include "sample/files/icons/icon.h"

namespace sample {

// Each name here also becomes icon paths in ItemIcons(), which asks for helm, bag and the clothes
// by name and throws without them. Long things are drawn upright and then turned, so they may
// leave the grid: the sword's point at (16, -2.5) lies 18.5 above the middle, and "turn | 45"
// brings it to about (29.1, 2.9). Dark paths overrun their shapes because Cut() clips them. Each
// "inside" needs its "outside", as in pill, or the clip would go on hiding parts of later shapes.
// Remarks cannot stand within the text, as they would be read as rows.
const std::string_view Things = R"(
= sword
turn | 45
cut | linen | steelD | M16 -2.5L18.6 2V20.5H13.4V2Z | M16 -5H24V22H16Z
cut | gold | goldD | M9.5 20.4H22.5L21.6 23H10.4Z | M16 18H26V26H16Z
cut | leather | leatherD | M14.5 23H17.5V30H14.5Z | M16 20H20V34H16Z
disc | gold | 16 | 31.4 | 2
turn | 0
= blade
turn | 45
cut | linen | steelD | M14 20.5L13.4 3Q16 -3 20.8 -2.6Q18.2 4 18.8 20.5Z | M16.6 -6H26V22H16.2Z
cut | madder | madderD | M10.5 20.4H21.5V22.8H10.5Z | M16 18H26V26H16Z
cut | woodD | | M14.6 22.8H17.4V32H14.6Z
turn | 0
= spear
turn | 45
cut | wood | woodD | M15 8H17V36H15Z | M16 0H20V40H16Z
cut | linen | steelD | M16 -5.5L19.8 3L17.2 9.4H14.8L12.2 3Z | M16 -8H24V14H16Z
cut | madder | madderD | M13.6 9H18.4L19.6 13.5L16 12L12.4 13.5Z | M16 6H24V18H16Z
turn | 0
= bow
turn | -45
line | linen | 0.9 | M10 -1V33
line | #E9DAB4 | 1.5 | M3 16H27
cut | steel | steelD | M33 16L26.6 12.8V19.2Z | M16 16H40V32H16Z
fill | madder | M2 13.4L6.4 15.2H8V16.8H6.4L2 18.6L3.4 16Z
cut | wood | woodD | M9 -2.4L12.4 -1Q24.6 7.4 24.8 16Q24.6 24.6 12.4 33L9 34.4Q20.6 24.4 20.8 16Q20.6 7.6 9 -2.4Z | M0 16H40V40H0Z
cut | gold | goldD | M20.2 12.4H25.4V19.6H20.2Z | M16 16H30V24H16Z
turn | 0
= staff
turn | 45
cut | wood | woodD | M15 7H17.2V36H15Z | M16 0H20V40H16Z
cut | gold | goldD | M12 8.4Q11 2 14 -1L14.6 4.6H17.4L18 -1Q21 2 20 8.4Z | M16 -4H24V12H16Z
cut | teal | tealD | M16 -5L19 -.6L16 4L13 -.6Z | M16 -8H24V8H16Z
turn | 0
= shield
cut | linen | | M16 2.5L27.5 6Q28 20.5 16 29.5Q4 20.5 4.5 6Z
cut | indigo | indigoD | M16 5.2L25 8Q25.2 19.4 16 26.4Q6.8 19.4 7 8Z | M16 0H32V32H16Z | flat
fill | gold | M16 9.5L19.2 15L16 20.5L12.8 15Z
= dagger
turn | 45
cut | linen | steelD | M16 2L18.4 7V18H13.6V7Z | M16 -5H24V22H16Z
cut | gold | goldD | M11 18H21V20.3H11Z | M16 16H26V24H16Z
cut | madder | madderD | M14.4 20.3H17.6V28H14.4Z | M16 18H20V34H16Z
turn | 0
= arrows
turn | 37.3 | -4.5 | 1.3
line | wood | 1.5 | M16 4V29
cut | steel | steelD | M16 0L18.4 5.6H13.6Z | M16 -3H24V9H16Z
fill | linen | M14 23L16 21.4L18 23V29.6L16 28L14 29.6Z
turn | 52.7 | 4.5 | 1.3
line | wood | 1.5 | M16 4V29
cut | steel | steelD | M16 0L18.4 5.6H13.6Z | M16 -3H24V9H16Z
fill | linen | M14 23L16 21.4L18 23V29.6L16 28L14 29.6Z
turn | 45
line | wood | 1.5 | M16 4V29
cut | steel | steelD | M16 0L18.4 5.6H13.6Z | M16 -3H24V9H16Z
fill | madder | M14 23L16 21.4L18 23V29.6L16 28L14 29.6Z
turn | 0
= helm
cut | steel | steelD | M5 21Q4.6 5 16 4.4Q27.4 5 27 21L23.4 25.5V17H18L16 19.5L14 17H8.6V25.5Z | M16 0H32V32H16Z
cut | gold | goldD | M14.6 2H17.4V16.4L16 18.6L14.6 16.4Z | M16 0H20V20H16Z
= chest
cut | dye | dyeD | M9 4L13 6Q16 9 19 6L23 4L29 9.5L25.4 14.4L23.6 13V28H8.4V13L6.6 14.4L3 9.5Z | M16 0H32V32H16Z
fill | linen | M8.4 25.6H23.6V28H8.4Z
fill | leatherD | M8.4 18.4H23.6V20.8H8.4Z
fill | gold | M14.4 17.9H17.6V21.3H14.4Z
= legs
cut | hide | hideD | M8 4H24L25.6 28H18.2L16 13L13.8 28H6.4Z | M16 0H32V32H16Z
fill | woodD | M8 4H24V7.4H8Z
fill | linen | M6.6 25.4H14.1L13.8 28H6.4ZM17.9 25.4H25.4L25.6 28H18.2Z
= hands
cut | hide | hideD | M9.5 27V15L6 11.4L8.2 8.8L12 12V4.6L14.6 4.2L15.4 10.6L16.6 3.6L19.2 4L18.8 10.8L21 5.6L23.4 6.6L21.6 13L24 11L25.4 13L21.5 19.4V27Z | M18 0H32V32H15.5Z
fill | linen | M9.5 22.6H21.5V25.6H9.5Z
= feet
cut | hide | hideD | M10 4H19V17.4L27.6 21.6Q29 24 28 27.4H10Z | M15 0H32V32H20L19 18Z
fill | linen | M10 4H19V7.2H10Z
fill | woodD | M10 25.2H28.2L28 27.4H10Z
= shoulder
cut | steel | steelD | M4.5 24Q5 6 19 5Q28 8 27.6 15.5L22 14.5Q15 15 13.5 26Z | M20 0H32V32H9Z
line | gold | 1.5 | M8 22Q9.4 11.6 20.4 9.6
= hood
cut | dye | dyeD | M16 3Q25.6 4.4 26 15L29.6 28.6H2.4L6 15Q6.4 4.4 16 3Z | M16 0H32V32H16Z
cut | linen | | M16 6.8Q22.8 8.4 22.6 15.4Q21.6 22.4 16 24.4Q10.4 22.4 9.4 15.4Q9.2 8.4 16 6.8Z
fill | #2A1C14 | M16 8.8Q20.9 10 20.7 15.4Q20 20.6 16 22.3Q12 20.6 11.3 15.4Q11.1 10 16 8.8Z
= cap
cut | hide | hideD | M5 20Q4.6 5.4 16 5Q27.4 5.4 27 20L24 25.6L21.6 19.4H10.4L8 25.6Z | M16 0H32V32H16Z
cut | gold | goldD | M5.2 17H26.8V20.6H5.2Z | M16 0H32V32H16Z
= pads
cut | hide | hideD | M4.5 24Q5 6 19 5Q28 8 27.6 15.5L22 14.5Q15 15 13.5 26Z | M20 0H32V32H9Z
line | linen | 1.5 | M8 22Q9.4 11.6 20.4 9.6
= hat
cut | dye | dyeD | M2.6 21.4Q8 18.4 9.6 17.6L11.4 7.6Q16 4.8 20.6 7.6L22.4 17.6Q24 18.4 29.4 21.4Q16 27.6 2.6 21.4Z | M16 0H32V32H16Z
fill | linen | M9.8 16.4L10.4 13.4Q16 15.4 21.6 13.4L22.2 16.4Q16 18.8 9.8 16.4Z
= ring
ring | #08050380 | 4 | 16.6 | 20.2 | 7.6
ring | #FFF6DC | 4.6 | 15.7 | 18.7 | 7.6
ring | gold | 3.6 | 16 | 19 | 7.6
ring | goldD | 3.6 | 16 | 19 | 7.6 | -0.6 | 2.2
cut | teal | tealD | M16 4L20.6 8L16 13.4L11.4 8Z | M16 0H32V16H16Z
= neck
line | #FFF6DC | 2.6 | M5.6 5Q7 18 16 20.5Q25 18 26.4 5
line | gold | 1.7 | M6 5.4Q7.4 18 16 20.8Q24.6 18 26 5.4
cut | madder | madderD | M16 17.6L20.6 22.6L16 29.4L11.4 22.6Z | M16 14H32V32H16Z
= ear
ring | gold | 1.8 | 16 | 8.4 | 4 | -0.5 | 3.8
cut | indigo | indigoD | M16 12L21 19L16 29L11 19Z | M16 8H32V32H16Z
disc | gold | 16 | 12.6 | 1.8
= hp
cut | #E6E4D6 | #B9BDB4 | M12.6 3.6H19.4V10.4Q27 14 27 21Q26.6 28.6 16 28.8Q5.4 28.6 5 21Q5 14 12.6 10.4Z | M18 0H32V32H16Z
inside | M7 17.4Q11 15.4 16 17.2Q21 19 25 16.6Q25.6 18.6 25.4 21Q24.8 27.2 16 27.2Q7.2 27.2 6.6 21Q6.4 19 7 17.4Z
fill | #D9512F | M0 0H32V32H0Z
fill | #98301C | M18 0H32V32H14Q22 26 18 0Z
outside
fill | #FFFFFFA6 | M9 19.4Q9.4 24 12.6 25.4L11.4 25.6Q7.8 24 7.8 19.8Z
cut | wood | woodD | M12 2H20V6H12Z | M16 0H32V8H16Z
= mp
cut | #E6E4D6 | #B9BDB4 | M12.6 3.6H19.4V10.4Q27 14 27 21Q26.6 28.6 16 28.8Q5.4 28.6 5 21Q5 14 12.6 10.4Z | M18 0H32V32H16Z
inside | M7 17.4Q11 15.4 16 17.2Q21 19 25 16.6Q25.6 18.6 25.4 21Q24.8 27.2 16 27.2Q7.2 27.2 6.6 21Q6.4 19 7 17.4Z
fill | #5A8FD0 | M0 0H32V32H0Z
fill | #2F5A96 | M18 0H32V32H14Q22 26 18 0Z
outside
fill | #FFFFFFA6 | M9 19.4Q9.4 24 12.6 25.4L11.4 25.6Q7.8 24 7.8 19.8Z
cut | wood | woodD | M12 2H20V6H12Z | M16 0H32V8H16Z
= vigor
cut | #E6E4D6 | #B9BDB4 | M12.6 3.6H19.4V10.4Q27 14 27 21Q26.6 28.6 16 28.8Q5.4 28.6 5 21Q5 14 12.6 10.4Z | M18 0H32V32H16Z
inside | M7 17.4Q11 15.4 16 17.2Q21 19 25 16.6Q25.6 18.6 25.4 21Q24.8 27.2 16 27.2Q7.2 27.2 6.6 21Q6.4 19 7 17.4Z
fill | #9DB954 | M0 0H32V32H0Z
fill | #637A30 | M18 0H32V32H14Q22 26 18 0Z
outside
fill | #FFFFFFA6 | M9 19.4Q9.4 24 12.6 25.4L11.4 25.6Q7.8 24 7.8 19.8Z
cut | wood | woodD | M12 2H20V6H12Z | M16 0H32V8H16Z
= pill
disc | #08050380 | 11.2 | 21.3 | 6.2
disc | #FFF8E2 | 10.1 | 19.5 | 6.2
disc | plum | 10.5 | 20 | 5.9
inside | M18.5 12V28H2.5Z
disc | plumD | 10.5 | 20 | 5.9
outside
disc | #08050380 | 22.2 | 21.7 | 6.2
disc | #FFF8E2 | 21.1 | 19.9 | 6.2
disc | plum | 21.5 | 20.4 | 5.9
inside | M29.5 12.399999999999999V28.4H13.5Z
disc | plumD | 21.5 | 20.4 | 5.9
outside
disc | #08050380 | 16.7 | 12.7 | 6.2
disc | #FFF8E2 | 15.6 | 10.9 | 6.2
disc | plum | 16 | 11.4 | 5.9
inside | M24 3.4000000000000004V19.4H8Z
disc | plumD | 16 | 11.4 | 5.9
outside
= scroll
cut | linen | cloth | M8 5.5H24L22.4 10V22.4L24 27H8L9.6 22.4V10Z | M18 0H32V32H14Z
cut | clothD | #8E7C5A | M5.4 3.6H26.6V7.6H5.4Z | M16 0H32V10H16Z
cut | clothD | #8E7C5A | M5.4 24.6H26.6V28.6H5.4Z | M16 20H32V32H16Z
line | #9C8660 | 1.2 | M12.4 11.6H19.6M12.4 14.6H19.6
disc | madder | 16 | 19.4 | 2.7
= gem
cut | teal | tealD | M16 2.6L26 12.4L16 29.6L6 12.4Z | M16 0H32V32H16Z
fill | #FFFFFF47 | M16 2.6L20 12.4L16 29.6L12 12.4Z
line | #FFFFFF99 | 0.9 | M6 12.4H26
= tablet
cut | stone | stoneD | M8 4H21L25 8V28.4H8Z | M18 0H32V32H13Z
line | gold | 1.6 | M12.4 10H19M12.4 14L20.4 21M20.4 14L12.4 21
= powder
cut | cloth | clothD | M6 12Q16 8.6 26 12L24 27.4H8Z | M17 0H32V32H16Z
fill | gold | M7.4 12Q16 3.4 24.6 12Q16 14.6 7.4 12Z
line | madder | 1.5 | M7 16.4Q16 19.6 25 16.4
= bale
cut | cloth | clothD | M4.6 11L16 5.4L27.4 11V23L16 28.8L4.6 23Z | M16 16L32 8V32H16Z
fill | linen | M4.6 11L16 5.4L27.4 11L16 16.6Z
line | madder | 1.5 | M10.3 8.2L21.7 13.8V26M21.7 8.2L10.3 13.8V26
= coin
disc | #08050373 | 12.6 | 24 | 6.6
disc | goldD | 12 | 23.4 | 6.5
disc | #FFF3D0 | 11.7 | 21.6 | 6.5
disc | gold | 12 | 22 | 6.2
ring | goldD | 1.1 | 12 | 22 | 4
disc | #08050373 | 21 | 22 | 6.6
disc | goldD | 20.4 | 21.4 | 6.5
disc | #FFF3D0 | 20.1 | 19.6 | 6.5
disc | gold | 20.4 | 20 | 6.2
ring | goldD | 1.1 | 20.4 | 20 | 4
disc | #08050373 | 16.2 | 14 | 6.6
disc | goldD | 15.6 | 13.4 | 6.5
disc | #FFF3D0 | 15.3 | 11.6 | 6.5
disc | gold | 15.6 | 12 | 6.2
ring | goldD | 1.1 | 15.6 | 12 | 4
= hammer
turn | 45
cut | wood | woodD | M14.7 9H17.3V32H14.7Z | M16 0H20V40H16Z
cut | steel | steelD | M7.4 1H24.6V10H7.4Z | M16 -2H32V14H16Z
turn | 0
= egg
cut | linen | cloth | M16 3.4Q25.6 12 25.4 20Q24.6 28.4 16 28.6Q7.4 28.4 6.6 20Q6.4 12 16 3.4Z | M18 0H32V32H14Q24 26 18 0Z
disc | moss | 13 | 14 | 2
disc | moss | 19.5 | 18.5 | 2.5
disc | moss | 12.4 | 22 | 1.7
= letter
cut | linen | cloth | M4 8H28V25H4Z | M4 25L16 16L28 25Z
line | #A8956C | 1.3 | M4.6 8.6L16 18L27.4 8.6
disc | madder | 16 | 17.6 | 3
= food
cut | #D99A4E | #A8662E | M4 17Q5 7 16 7Q27 7 28 17Q28 25.4 16 25.4Q4 25.4 4 17Z | M18 0H32V32H12Q26 24 18 0Z
line | #F4E0B4 | 1.5 | M11 11L14 16M16 10L19 15M21 11L23.6 15
= glaive
turn | 45
cut | wood | woodD | M15 10H17V36H15Z | M16 0H20V40H16Z
cut | linen | steelD | M14.2 10.4L13.6 3.6Q14.6 -4.6 21.8 -6.4Q19.4 -0.6 20 3.4L18.2 10.4Z | M16.6 -8H26V12H16.2Z
cut | gold | goldD | M13.4 10H18.6V13H13.4Z | M16 8H20V16H16Z
turn | 0
= horn
cut | linen | cloth | M5 21Q3.6 6.6 17 4.6Q28.4 4.8 27.6 15Q26.6 23.6 18.4 22.6Q11.8 21.4 13 15.6Q14.4 12 18.2 13.2Q20.4 14.6 18.8 17.2Q23 17.4 22.6 13.2Q21 8.8 15.6 9.8Q9.2 11.8 10.6 19.8Q12.6 26 20.4 26.4L18.6 29.6Q6.6 30 5 21Z | M18 0H32V32H12Q24 20 18 0Z
line | #A8956C | 1.1 | M8 12L11.4 14M12 7L14 10.4M18 5.4L17.6 9.4M24 8L21.4 11M26.6 14L22.8 14.6
= feather
cut | linen | cloth | M27.6 3Q13 4.4 8.4 15.4L6.4 23.6L9.4 21.8Q13 22.4 16.6 20L15.4 17.6L20.4 16.6Q25.6 12 27.6 3Z | M28 2L8 23H32V2Z
line | woodD | 1.3 | M24 6.6Q13 13 4.8 28.6
= wool
cut | linen | cloth | M8 12Q9 5.4 15.4 6.6Q21 3.4 24 9Q29.6 11 27.4 16.8Q29 23 23 24.4Q19.4 29.4 14 26Q7 27.6 6 21.4Q2.4 16 8 12Z | M20 0H32V32H10Q26 22 20 0Z
line | #A8956C | 1.4 | M11 14Q14 10.4 17 13.4M18 18Q21.4 14.6 24 18M10.6 20.4Q13 17.4 16 20.6
= herb
line | mossD | 1.8 | M16 29Q15 20 16.6 9
cut | moss | mossD | M16.4 13Q9.6 12 8 4.4Q15.8 4.6 16.4 13Z | M8 4L17 14H32V4Z
cut | moss | mossD | M16.4 17Q17.8 9.4 25.8 7.6Q25.4 15.8 16.4 17Z | M26 7L16 17H32V7Z
cut | moss | mossD | M15.8 22Q8.4 21.8 5.4 15Q13 13.6 15.8 22Z | M5 14L16 22H32V14Z
cut | moss | mossD | M16 25.6Q18 18.6 26.4 18Q25 25.6 16 25.6Z | M27 17L16 26H32V17Z
= lantern
line | steelD | 1.6 | M11.4 9Q11.4 3.4 16 3.4Q20.6 3.4 20.6 9
cut | steel | steelD | M8.4 8.4H23.6L25 12H7Z | M16 0H32V32H16Z
cut | #FFE6A0 | gold | M9 12H23L21.6 24.6H10.4Z | M17 0H32V32H13Z
fill | #FFF8E0 | M16 14Q19.4 18.4 16 22.6Q12.6 18.4 16 14Z
line | steelD | 1.3 | M12.8 12.4L13.4 24.4M19.2 12.4L18.6 24.4
cut | steel | steelD | M8.6 24.6H23.4V28H8.6Z | M16 0H32V32H16Z
= bell
cut | gold | goldD | M16 4.4Q23.4 5.4 23.4 14.4L26.4 22.6H5.6L8.6 14.4Q8.6 5.4 16 4.4Z | M18 0H32V32H14Q22 20 18 0Z
disc | goldD | 16 | 25.4 | 2.8
line | #FFF3D0 | 1.3 | M7.6 19.4H24.4
disc | madder | 16 | 4.6 | 2.2
= book
cut | madder | madderD | M6 5H24L26 7.4V28H8L6 25.6Z | M16 0H32V32H16Z
fill | linen | M8 25H24.4V26.8H8.6Z
fill | gold | M12 10H20V12H12ZM13.4 14H18.6V15.6H13.4Z
= bag
cut | leather | leatherD | M11 9Q4 16 4.6 22.4Q6 28.8 16 28.8Q26 28.8 27.4 22.4Q28 16 21 9Z | M18 0H32V32H14Q24 22 18 0Z
cut | leather | leatherD | M9.6 3.4L13 5L16 3L19 5L22.4 3.4L20.4 9H11.6Z | M16 0H32V9H16Z
line | gold | 1.8 | M10.6 9.4H21.4
= chest_box
cut | wood | woodD | M4.4 13Q5 5.4 16 5.4Q27 5.4 27.6 13V27H4.4Z | M18 0H32V32H18Z
fill | woodD | M4.4 13.4H27.6V15.4H4.4Z
fill | gold | M8 7.4H10.6V27H8ZM21.4 7.4H24V27H21.4Z
cut | gold | goldD | M13.6 12.6H18.4V18.6H13.6Z | M16 0H32V32H16Z
= ticket
turn | -18
cut | gold | goldD | M3.6 9.6H28.4V13.4Q25.4 16 28.4 18.6V22.4H3.6V18.6Q6.6 16 3.6 13.4Z | M18 0H32V32H14Z
line | linen | 1.4 | M10.4 10.6V21.4
fill | linen | M19.6 11.6L20.9 14.6L24 14.8L21.6 16.8L22.4 20L19.6 18.2L16.8 20L17.6 16.8L15.2 14.8L18.3 14.6Z
turn | 0
= wings
cut | linen | cloth | M15 25Q6 24 2.6 7.4Q7.6 9.6 9 8Q11.4 12.8 13.4 12.4Q13 17.4 15 25Z | M2 6L15 25V32H0Z
cut | linen | cloth | M17 25Q26 24 29.4 7.4Q24.4 9.6 23 8Q20.6 12.8 18.6 12.4Q19 17.4 17 25Z | M30 6L17 25V32H32Z
cut | gold | goldD | M14.2 10H17.8V27L16 29L14.2 27Z | M16 0H32V32H16Z
= stall
cut | wood | woodD | M5.6 14H8V28.4H5.6ZM24 14H26.4V28.4H24Z
cut | madder | madderD | M6 4.6H26L29 14Q27 17 24.4 14.4Q21.6 17 18.8 14.4Q16 17 13.2 14.4Q10.4 17 7.6 14.4Q5 17 3 14Z | M18 0H32V32H18Z
fill | linen | M10 4.6H14L13.2 14.4Q10.4 17 7.6 14.4ZM18 4.6H22L24.4 14.4Q21.6 17 18.8 14.4Z
cut | wood | woodD | M4.6 21H27.4V24.4H4.6Z | M16 0H32V32H16Z
= ram
cut | linen | cloth | M9 12Q9 5 16 5Q23 5 23 12L20.6 24Q19.6 28.4 16 28.4Q12.4 28.4 11.4 24Z | M17 0H32V32H15Z
cut | leather | leatherD | M12.4 22H19.6L18.6 27Q16 29.6 13.4 27Z | M16 16H32V32H16Z
cut | wood | woodD | M10.4 9Q3 7.4 3 14.6Q3.4 20.6 8.6 19.6Q11 18.4 9.4 16.4Q6.4 17 6.4 14Q6.6 11 11 12.6Z | M3 15L12 14V32H0Z
cut | wood | woodD | M21.6 9Q29 7.4 29 14.6Q28.6 20.6 23.4 19.6Q21 18.4 22.6 16.4Q25.6 17 25.6 14Q25.4 11 21 12.6Z | M20 15L30 14V32H18Z
disc | #2A1B12 | 13 | 15.6 | 1.3
disc | #2A1B12 | 19 | 15.6 | 1.3
= hare
cut | linen | cloth | M10.4 14Q6.4 4.6 9.6 2Q14 3.6 14.2 13Z | M11 0L13 14H20V0Z
cut | linen | cloth | M21.6 14Q25.6 4.6 22.4 2Q18 3.6 17.8 13Z | M22 0L20 14H30V0Z
cut | linen | cloth | M16 11.4Q25.4 12 25.4 20.4Q24 28.6 16 28.6Q8 28.6 6.6 20.4Q6.6 12 16 11.4Z | M18 0H32V32H14Q22 24 18 0Z
disc | #2A1B12 | 12 | 19 | 1.5
disc | #2A1B12 | 20 | 19 | 1.5
fill | madder | M14.4 22.6H17.6L16 24.8Z
= horse
cut | wood | woodD | M10 29Q9.4 17 12.4 10.4L12 4.4L16 7.4Q20.6 8 22.6 12.4L28 20.4Q27.6 24.4 23.6 24L19 20.8Q20 25.4 21.6 29Z | M18 6L20 20L16 32H32V4Z
fill | #2A1B12 | M12 4.4L13.4 10Q10.6 17 12.4 29H7.4Q5.4 13.4 10.4 7.4Z
disc | #2A1B12 | 19.4 | 13.4 | 1.3
line | madder | 1.6 | M17.4 9.6L21.4 20.4
= heron
cut | linen | cloth | M12 29Q17.4 22 14.4 14.6Q12.4 6 18.4 4.4Q22.6 4 23.6 8L20.4 10.6Q18.6 12 20 16.4Q22 24 19.6 29Z | M18 4L18 16L18 32H32V0Z
cut | gold | goldD | M22.6 6.6L31 10.2L21.8 10.4Z | M20 8.6H32V14H20Z
disc | #2A1B12 | 20 | 7.2 | 1.1
fill | indigo | M18 4.4Q12 2.4 7.6 6.4Q12.6 5.6 15.4 7.6Z
= crow
cut | steelD | indigoD | M6 28Q5 14 13 9.4Q15.4 5.6 20.4 7.4Q23.6 9 23.4 13Q24.4 22 17.4 28Z | M18 6L16 20L8 32H32V4Z
cut | gold | goldD | M22 9.4L30.4 13L22.8 14.4Z | M20 12H32V18H20Z
disc | linen | 18.8 | 11.4 | 1.5
= cart
cut | wood | woodD | M3 10H26L24 19.6H5Z | M16 0H32V32H16Z
line | woodD | 1.8 | M24.6 17H31
cut | linen | cloth | M5.4 10Q6 4 14 4Q22.6 4 24 10Z | M16 0H32V32H14Z
disc | woodD | 10 | 23 | 5.6
ring | gold | 1.4 | 10 | 23 | 4
disc | gold | 10 | 23 | 1.4
disc | woodD | 20.4 | 23 | 5.6
ring | gold | 1.4 | 20.4 | 23 | 4
disc | gold | 20.4 | 23 | 1.4
= soldier
cut | steel | steelD | M7 18Q6 5 16 4Q26 5 25 18L23.4 27H8.6Z | M16 0H32V32H16Z
fill | #2A1B12 | M9.6 15H22.4V18H17.4V25H14.6V18H9.6Z
fill | gold | M15 3H17V13H15Z
fill | madder | M14.6 4Q15 -.4 20.4 1.4Q18 2.6 17.4 4Z
)";

}  // namespace sample
