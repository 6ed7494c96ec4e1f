# Copies the folders of content/ that the client reads as they are.
foreach(folder ui art text fonts art_assets settings sandbox versions)
  if(EXISTS ${FROM}/${folder})
    file(COPY ${FROM}/${folder} DESTINATION ${TO})
  endif()
endforeach()
file(COPY ${FROM}/music DESTINATION ${TO} FILES_MATCHING PATTERN "*.mp3")
# The practice server's resource server has the same versions, so there is nothing to update.
file(COPY ${FROM}/versions ${FROM}/sandbox/update.html ${FROM}/sandbox/games.html ${FROM}/sandbox/review.html DESTINATION ${TO}/resources)

# In each hall panels and rows are of a wood of its own: list_row_armoury.svg is list_row.svg in blue steel.
set(toned frame_panel frame_well list_row list_shade tab_plinth ShareTitle YellowRound hero_common_slot_bg
          hero_slot_bg skill_slot_bg head_slot_bg armor_slot_bg weapon_slot_bg props_slot_bg hall_table)
set(wood     5A3B24 4A2E1B 482C19 422A19 392213 352114 352012 2C1A0F 26170D 22150C 1D120A 1C110A 1C1009 1A0F08 150C07 120A06
             64432A 4A2F1C 22140B)
set(armoury  305576 26445E 25415A 233D55 1D3346 1B3143 1B3042 162736 13222F 111F2B 0F1A25 0E1923 0E1822 0D171F 0A1219 090F15
             366085 27455F 111E2A)
set(library  295740 214633 1F4331 1E3F2E 193426 183225 173124 13281E 11231A 0F2017 0D1B14 0C1A13 0C1912 0B1711 09130E 07100C
             2E6349 214734 0F1F17)
set(treasury 6F3034 582629 552428 502225 421C1F 3F1B1E 3E1B1D 331618 2D1315 281113 220F10 210E0F 200E0F 1E0D0E 180A0B 140909
             7D363A 59262A 271112)
set(court    5B3969 482D54 452B51 41294C 36223F 34203C 33203B 2A1A30 24172A 211526 1C1221 1B111F 1A101E 180F1C 140C17 110A13
             664077 492E55 201425)
foreach(art ${toned})
  file(READ ${FROM}/art/${art}.svg plain)
  foreach(hall armoury library treasury court)
    set(drawing "${plain}")
    foreach(from to IN ZIP_LISTS wood ${hall})
      string(REPLACE "#${from}" "#${to}" drawing "${drawing}")
    endforeach()
    file(WRITE ${TO}/art/${art}_${hall}.svg "${drawing}")
  endforeach()
endforeach()
