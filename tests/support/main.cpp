#include <gmock/gmock.h>
#include <stdlib.h>

// The graphics driver leaks a little at its end. Its libraries stay loaded, so that the leak check
// can tell whose memory that is, and leaves it out. libsndfile
// forgets a little of each broken Ogg file.
extern "C" int dlclose(void*) {
  return 0;
}
// Where a loaded library's thread variables lie by chance 16 bytes into a page, the sanitizer takes
// what stands before them for their place, and the leak check dies on it after the last test.
extern "C" const char* __asan_default_options() {
  return "intercept_tls_get_addr=0";
}
extern "C" const char* __lsan_default_suppressions() {
  return "leak:libgallium\nleak:swrast_dri.so\nleak:libEGL\nleak:libGLX\nleak:libGLESv2\n"
         "leak:libLLVM\nleak:libdrm\nleak:libSDL2\nleak:libdbus-1\n"
         "leak:libvorbis\n";
}

int main(int count, char** arguments) {
  // Whoever ends a test program means it. SDL would only end the frames: the tests would go on, and
  // photograph a black screen.
  setenv("SDL_NO_SIGNAL_HANDLERS", "1", 1);
  testing::InitGoogleMock(&count, arguments);
  return RUN_ALL_TESTS();
}
