# The sample game that all tests read, written anew when what it is made of has changed.
set(sample_game_for_tests ${CMAKE_BINARY_DIR}/sample-game)
set(sample_game_written ${CMAKE_BINARY_DIR}/sample-game.written)
file(GLOB_RECURSE made_of CONFIGURE_DEPENDS sample/files/*.cpp sample/files/*.h
     src/gamedata/*.h src/gamedata/format_keys.cpp)
# Its graphics and sound libraries forget a little memory, which is no matter here.
add_custom_command(OUTPUT ${sample_game_written}
  COMMAND ${CMAKE_COMMAND} -E rm -rf ${sample_game_for_tests}
  COMMAND ${CMAKE_COMMAND} -E env ASAN_OPTIONS=detect_leaks=0
          ${CMAKE_CROSSCOMPILING_EMULATOR} $<TARGET_FILE:sample-game> ${sample_game_for_tests}
  COMMAND ${CMAKE_COMMAND} -E touch ${sample_game_written}
  DEPENDS ${made_of}
  COMMENT "Writing the sample game for the tests")
add_custom_target(sample-game-for-tests ALL DEPENDS ${sample_game_written})
add_dependencies(sample-game-for-tests sample-game)
