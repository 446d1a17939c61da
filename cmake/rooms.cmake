# tornvale_room(NAME [USES rooms...] [LIBRARIES outside libraries...])
#
# A room is the library of one folder. Its sources are reached as "<room>/..." through a folder that
# holds nothing but a link to them, so a room can include only itself and the rooms it uses.
function(tornvale_room name)
  cmake_parse_arguments(ROOM "" "" "USES;LIBRARIES" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS *.cpp)
  list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
  file(GLOB_RECURSE inner CONFIGURE_DEPENDS */CMakeLists.txt)  # rooms of their own
  foreach(list_file ${inner})
    get_filename_component(folder ${list_file} DIRECTORY)
    if(NOT folder STREQUAL CMAKE_CURRENT_SOURCE_DIR)
      list(FILTER sources EXCLUDE REGEX "^${folder}/")
    endif()
  endforeach()
  add_library(${name} STATIC ${sources})
  set_target_properties(${name} PROPERTIES LINKER_LANGUAGE CXX)
  set(door ${CMAKE_BINARY_DIR}/rooms/${name})
  file(MAKE_DIRECTORY ${door})
  file(CREATE_LINK ${CMAKE_CURRENT_SOURCE_DIR} ${door}/${name} SYMBOLIC)
  target_include_directories(${name} PUBLIC ${door})
  target_link_libraries(${name} PUBLIC ${ROOM_USES} ${ROOM_LIBRARIES})
  use_precompiled(${name} precompiled)
endfunction()

# tornvale_words(ROOM FOLDER HEADER NAME): the words of a folder, one text file for each subject and
# language, become the array NAME, which the header declares. Translators can read them too.
function(tornvale_words room folder header name)
  file(GLOB words CONFIGURE_DEPENDS ${folder}/*/*.txt)
  set(embedded ${CMAKE_CURRENT_BINARY_DIR}/word_files.cpp)
  set(embed ${CMAKE_SOURCE_DIR}/cmake/embed_words.cmake)
  add_custom_command(
    OUTPUT ${embedded}
    COMMAND ${CMAKE_COMMAND} -DFOLDER=${CMAKE_CURRENT_SOURCE_DIR}/${folder} -DOUTPUT=${embedded}
      -DHEADER=${header} -DROOM=${room} -DNAME=${name} -P ${embed}
    DEPENDS ${words} ${embed})
  target_sources(${room} PRIVATE ${embedded})
  set_property(SOURCE ${embedded} APPEND PROPERTY
    OBJECT_DEPENDS ${CMAKE_BINARY_DIR}/CMakeFiles/precompiled.dir/cmake_pch.hxx.pch)
endfunction()

# tornvale_tests(NAME ROOM sources...): one test program over a room.
function(tornvale_tests name room)
  add_executable(${name} ${ARGN})
  target_link_libraries(${name} PRIVATE ${room} test-support)
  use_precompiled(${name} precompiled-tests)
  set(environment "TORNVALE_PICTURES=${CMAKE_SOURCE_DIR}/build/pictures;SDL_VIDEODRIVER=offscreen;SDL_AUDIODRIVER=dummy")
  # Whole clients mostly wait, for servers and for walks: their tests run in parts, side by side.
  if(room STREQUAL app)
    foreach(part RANGE 3)
      add_test(NAME ${name}-${part} COMMAND ${name} --gtest_brief=1)
      set_tests_properties(${name}-${part} PROPERTIES ENVIRONMENT
        "${environment};GTEST_TOTAL_SHARDS=4;GTEST_SHARD_INDEX=${part}")
    endforeach()
  else()
    add_test(NAME ${name} COMMAND ${name} --gtest_brief=1)
    set_tests_properties(${name} PROPERTIES ENVIRONMENT "${environment}")
  endif()
endfunction()
