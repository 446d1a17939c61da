# Every outside library, found once; rooms name them in their LIBRARIES.
find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(fmt REQUIRED)
find_package(glm REQUIRED)
find_package(OpenSSL REQUIRED)
find_package(CURL REQUIRED)
find_package(ZLIB REQUIRED)
find_package(nlohmann_json REQUIRED)
find_package(Bullet REQUIRED)
pkg_check_modules(SDL2 REQUIRED IMPORTED_TARGET sdl2)
pkg_check_modules(FREETYPE REQUIRED IMPORTED_TARGET freetype2)
pkg_check_modules(HARFBUZZ REQUIRED IMPORTED_TARGET harfbuzz)
pkg_check_modules(ICU REQUIRED IMPORTED_TARGET icu-uc icu-i18n)
pkg_check_modules(RE2 REQUIRED IMPORTED_TARGET re2)
pkg_check_modules(PNG REQUIRED IMPORTED_TARGET libpng)
pkg_check_modules(JPEG REQUIRED IMPORTED_TARGET libjpeg)
pkg_check_modules(SNDFILE REQUIRED IMPORTED_TARGET sndfile)
pkg_check_modules(SPEEXDSP REQUIRED IMPORTED_TARGET speexdsp)
pkg_check_modules(OPUS REQUIRED IMPORTED_TARGET opus)
pkg_check_modules(SRTP REQUIRED IMPORTED_TARGET libsrtp2)
pkg_check_modules(DW REQUIRED IMPORTED_TARGET libdw)
pkg_check_modules(CAIRO REQUIRED IMPORTED_TARGET cairo)
pkg_check_modules(ARCHIVE REQUIRED IMPORTED_TARGET libarchive)
pkg_check_modules(VORBIS REQUIRED IMPORTED_TARGET vorbisenc vorbis ogg)
# Debian's package of these two has nothing that CMake or pkg-config could ask.
find_path(RECAST_INCLUDE DetourNavMesh.h PATH_SUFFIXES recastnavigation REQUIRED)
find_library(RECAST_LIBRARY Recast REQUIRED)
find_library(DETOUR_LIBRARY Detour REQUIRED)
add_library(recast-detour INTERFACE)
target_include_directories(recast-detour SYSTEM INTERFACE ${RECAST_INCLUDE})
target_link_libraries(recast-detour INTERFACE ${RECAST_LIBRARY} ${DETOUR_LIBRARY})
if(TORNVALE_TESTS)
  find_package(GTest REQUIRED)
endif()

# What the engine layer stands on.
add_library(engine-libraries INTERFACE)
target_link_libraries(engine-libraries INTERFACE
  Threads::Threads fmt::fmt glm::glm OpenSSL::Crypto CURL::libcurl ZLIB::ZLIB
  nlohmann_json::nlohmann_json
  PkgConfig::SDL2 PkgConfig::FREETYPE PkgConfig::HARFBUZZ PkgConfig::ICU PkgConfig::RE2
  PkgConfig::PNG PkgConfig::JPEG PkgConfig::SNDFILE PkgConfig::SPEEXDSP PkgConfig::DW)
