# The outside headers that most sources read, compiled once: it halves the time of a build.
#
# The compiler's output names the build folder, so another checkout's differs though it means the
# same. ccache therefore takes the text of a ".sum" file beside it for its contents.
function(precompiled_headers name)
  cmake_parse_arguments(ARG "" "" "HEADERS;LIBRARIES" ${ARGN})
  set(source ${CMAKE_BINARY_DIR}/${name}.cpp)
  file(CONFIGURE OUTPUT ${source} CONTENT "")
  add_library(${name} STATIC ${source})
  target_link_libraries(${name} PRIVATE engine-libraries ${ARG_LIBRARIES})
  target_precompile_headers(${name} PRIVATE ${ARG_HEADERS})
  target_compile_options(${name} PRIVATE "SHELL:-Xclang -fno-pch-timestamp")
  string(SHA256 sum "${ARG_HEADERS} ${CMAKE_CXX_COMPILER_VERSION} ${CMAKE_BUILD_TYPE}")
  file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/CMakeFiles/${name}.dir/cmake_pch.hxx.pch.sum
       CONTENT ${sum})
endfunction()

# The path is relative to the build folder, again so that all checkouts share one cache.
function(use_precompiled target name)
  target_compile_options(${target} PRIVATE
    "SHELL:-include-pch CMakeFiles/${name}.dir/cmake_pch.hxx.pch")
  # An order between targets alone would let sources begin before the headers are ready.
  get_target_property(sources ${target} SOURCES)
  set_property(SOURCE ${sources} APPEND PROPERTY
    OBJECT_DEPENDS ${CMAKE_BINARY_DIR}/CMakeFiles/${name}.dir/cmake_pch.hxx.pch)
  add_dependencies(${target} ${name})
endfunction()

set(common_headers
  <algorithm> <array> <chrono> <deque> <filesystem> <functional> <future> <map> <memory> <optional>
  <set> <span> <string> <string_view> <unordered_map> <variant> <vector> <fmt/format.h>
  <glm/gtc/quaternion.hpp> <glm/mat4x4.hpp>)
precompiled_headers(precompiled HEADERS ${common_headers})
if(TORNVALE_TESTS)
  precompiled_headers(precompiled-tests HEADERS ${common_headers} <gmock/gmock.h>
                      LIBRARIES GTest::gmock)
endif()
